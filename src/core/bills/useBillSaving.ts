import { Keyboard } from 'react-native';

import { timeOuts } from '@/api/apiEndpoints';
import type { APIResponse } from '@/api/fetchAPI';
import { begunOf, findDeed, findDeeds, keepDeed, settleDeed } from '@/core/deeds/openDeeds';
import { saveDeed, type Deed } from '@/core/deeds/saveDeed';
import { useIsShown } from '@/core/hooks/useIsShown';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useSending, type Sending } from '@/core/hooks/useSending';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { Mode } from '@/store/modes';
import type { Identifier, OpenRecord } from '@/store/types';

import { billDeed, firstBegun, type BillKind } from './billDeed';

type Draft = { draft_begun_at: number };
type OpenBill = { begun_at?: number; first_begun_at?: number; view_mode: Mode; as_read?: unknown };

/** What sale, purchase and expense have of their own while they are saved. */
export type SavedKind<Bill extends OpenBill> = {
  kind: Exclude<BillKind, 'payment'>;
  /** The open bill at this moment. */
  current: () => Bill;
  change: (change: Partial<Bill>) => void;
  /** The next way to the screen finds a fresh bill. */
  beginAfresh: () => void;
  /** Makes a saved one the open bill, as it is now. */
  openSaved: (id: Identifier) => void;
  /** The bill is saved: what else is kept of it goes. Tells what went wrong. */
  endDraft: (bill: Bill, isOpen: boolean) => Promise<string> | void;
  /** The same bill was begun before: what was left of that goes, too. */
  endLeft: (first_begun_at: number) => void;
};

/** What tells the bill from the others: `lineOf` from those of its party. */
type Named<Request extends object, Reply extends object> = Pick<
  Deed<Request, Reply>,
  'lineOf' | 'party' | 'isSame' | 'add' | 'typedOf'
>;

/** Only where the bill that was sent is still the open one. */
type Finishing<Reply extends object> = Pick<Sending<Reply>, 'finish' | 'finishWithNote'>;

type Save<Request extends object, Reply extends object> = Finishing<Reply> &
  Named<Request, Reply> & {
    request: Request;
    /** Changes a saved bill. */
    edit: (request: Request) => Promise<APIResponse<Reply>>;
    read: (id: Identifier) => Promise<APIResponse<object>>;
    /** Its money is still to come: until then whoever types the same bill again is asked. */
    isUnpaid?: (sent: Request) => boolean;
  };

/**
 * All that changes what the back end holds of the open bill. A new one is added once, also where its answer is lost, and it is
 * left and opened again. What follows the answer concerns only the bill that was sent: another one can be open by then.
 */
export function useBillSaving<Bill extends OpenBill>({
  kind,
  current,
  change,
  beginAfresh,
  openSaved,
  endDraft,
  endLeft,
}: SavedKind<Bill>) {
  const { isBusy, isPerhapsDone, send } = useSending();
  const stay = useStay();
  const isShown = useIsShown();
  const showOwnFailure = useOwnFailure();
  const [idName, detailName] = [`${kind}_id`, `${kind}_detail`];
  const idIn = (record: unknown) => (record as OpenRecord | undefined)?.[idName] as Identifier | undefined;
  const detailOf = (bill: Bill) => (bill as OpenRecord)[detailName] as OpenRecord;
  const isStillOpen = ({ begun_at }: Bill) => current().begun_at === begun_at;

  /** What an answer leads to. Another bill that was begun meanwhile stays as it is. */
  const followed = <Reply extends object>(bill: Bill, { finish, finishWithNote }: Finishing<Reply>) => {
    const ifOpen = (follow: typeof finish) => (reply: APIResponse<Reply>) => (isStillOpen(bill) ? follow(reply) : undefined);
    return {
      finish: ifOpen(finish),
      finishWithNote: finishWithNote && ifOpen(finishWithNote),
      openAgain: (reply: object) => {
        if (isStillOpen(bill)) openSaved(idIn(reply) ?? idIn(detailOf(bill)) ?? 0);
      },
    };
  };

  /** Whatever is saved from here on changes what was saved now. */
  const keepSaved = (saved: object, also: Partial<OpenBill> = {}) => {
    const detail = detailOf(current());
    const { as_read } = saved as OpenRecord;
    change({ ...also, as_read, [detailName]: { ...detail, [idName]: idIn(saved) ?? idIn(detail) } } as Partial<Bill>);
  };

  /** Also where the saved bill was opened again from its list. */
  const settle = (bill = current(), id = idIn(detailOf(bill))) => {
    const name = billDeed(kind, firstBegun(bill));
    for (const deed of findDeeds(kind)) if (deed.id === name || (id && idIn(deed.saved) === id)) settleDeed(deed.id, true);
  };

  function save<Request extends object, Reply extends object>(bill: Bill, own: Save<Request, Reply>) {
    // What is typed under the loader would be lost.
    Keyboard.dismiss();
    const { request, edit, read, lineOf, party, isSame, add, typedOf, isUnpaid = () => false } = own;
    const first_begun_at = firstBegun(bill);
    const name = billDeed(kind, first_begun_at);
    /** Whether it is of the open bill. */
    const isOwn = (sent: object) => (sent as Draft).draft_begun_at === first_begun_at && isStillOpen(bill);

    const addOnce = () =>
      saveDeed<Request, Reply>(
        name,
        {
          kind,
          isWhole: true,
          lineOf,
          party,
          isSame,
          add,
          typedOf,
          endLeft: (form) => endLeft(begunOf(form)),
          read: (saved) => read(idIn(saved) ?? 0),
          change: (saved, changed) => {
            const isOpen = isOwn(changed);
            if (isOpen) keepSaved(saved, { view_mode: Mode.edit });
            // The next press sends what the open bill has: by that one it is known whether this got an answer.
            return edit({ ...changed, [idName]: idIn(saved), ...(isOpen && { as_read: current().as_read }) });
          },
        },
        { ...request, draft_begun_at: first_begun_at },
        (sent) => isShown() && !isUnpaid(sent as Request),
      );
    const changeSaved = async () => {
      // Its first save got no answer: if this gets none either, it is known again as it is now.
      const open = findDeed(name);
      const { as_read } = bill;
      if (open) await keepDeed({ ...open, state: 'changed', line: lineOf(request), typed: request, as_read });
      return edit({ ...request, as_read });
    };
    const follow = followed(bill, own);
    send<Reply>({
      ...follow,
      send: () => (bill.view_mode === Mode.edit ? changeSaved() : addOnce()),
      finish: (reply) => {
        const isOpen = isStillOpen(bill);
        const { sent = request } = reply.asSent ?? {};
        const isToBePaid = isUnpaid(sent as Request);
        if (isShown() && !isToBePaid) settle(bill, idIn(reply.data));
        void endDraft(bill, isOpen)?.then((failure) => failure && showOwnFailure(failure));
        if (isToBePaid && reply.asSent) {
          // Its money can have come meanwhile, and else is taken there.
          showFailure(`${reply.asSent.word}. Please check whether it is paid`);
          return follow.openAgain(reply.data);
        }
        if (isToBePaid && !isShown()) showFailure(`The ${kind} is saved, but it is not paid yet`);
        if (isOpen) keepSaved(reply.data);
        return follow.finish(reply);
      },
    });
  }

  /** Deletes the saved bill, or does something else with it as it is. */
  function act<Reply extends object>(
    ask: (request: { as_read: unknown }) => Promise<APIResponse<Reply>>,
    finishing: Finishing<Reply>,
  ) {
    const bill = current();
    send<Reply>({ ...followed(bill, finishing), isNoSave: true, send: () => ask({ as_read: bill.as_read }) });
  }

  /**
   * The message needs a moment: it goes with this screen. Then the bill is done with: it must not come back as a new one.
   * False where the user has gone elsewhere by then, undefined where the screen is gone.
   */
  async function leave(message: string, openNext: () => void, pause: number = timeOuts.successNavigationTimeout) {
    const bill = current();
    if (isShown()) settle(bill);
    const isHere = await stay(pause, message);
    if (isHere) openNext();
    if (isStillOpen(bill)) beginAfresh();
    return isHere;
  }

  return { isBusy, isPerhapsDone, isShown, save, act, leave, settle };
}
