import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { trackMarketingEvent } from '@/core/marketing';
import { NOT_AVAILABLE, showFailure } from '@/core/messages';
import { watchSignIn } from '@/core/signIn';
import { store } from '@/store';
import type { PurchaseState } from '@/store/addPurchase';
import type { SaleState } from '@/store/addSale';
import { countDraft, type DraftCountName } from '@/store/application';
import { endDraft, forgetEndedDraft, type EndedDraft } from '@/store/endedDrafts';
import { forgetLeftBill, markDrafted, unsavedBills, type BillSlice } from '@/store/leftBills';
import type { Identifier, OpenRecord } from '@/store/types';

import { firstBegun } from './billDeed';

// What sales and purchases share beneath their screens. `linePlaces` finds a line also from a card not yet drawn anew,
// `returnAdjustment` sets returns off, `firstPayment` is the payment entered with a bill.

type Requests<Bill, Draft> = {
  /** Where the open bill is kept. */
  slice: BillSlice;
  toDraft: (bill: Bill) => Draft;
  /** That of the draft which the bill knows of. */
  idOf: (bill: Bill) => Identifier | undefined;
  /** Writes the draft of this id, or a new one. */
  write: (draft: Draft, id: Identifier | undefined) => Promise<APIResponse<object> & { id?: Identifier }>;
  remove: (id: Identifier) => Promise<APIResponse<object>>;
  /** All that are there. */
  list: () => Promise<APIResponse<object> & { ids: Identifier[] }>;
  /** A new draft was written for a bill, which may no longer be the open one. */
  onCreated: (bill: number, id: Identifier) => void;
  /** The user has deleted this draft. Its bill may still be the open one. */
  onErased: (id: Identifier) => void;
  /** Where the number of drafts is kept that the lists of bills show. */
  count: DraftCountName;
  events: { created: string; rewritten: string; removed: string };
};

/** Between the tries of a write that failed; each pause is twice the one before. */
const FIRST_PAUSE = 5000;
const LONGEST_PAUSE = 300_000;

/**
 * Whether both would be written as the same text. What a change has left alone are the same objects, so that a long bill
 * is compared without writing it out.
 */
function isSame(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  if ('toJSON' in one || Array.isArray(one) !== Array.isArray(other)) return JSON.stringify(one) === JSON.stringify(other);
  const names = Object.keys({ ...one, ...other });
  return names.every((name) => isSame((one as OpenRecord)[name], (other as OpenRecord)[name]));
}

/**
 * Keeps the drafts of unsaved bills on the back end. One request is out at a time, and the next one takes along all
 * that changed meanwhile, so an older state never ends last and no bill gets two drafts. Once a bill is saved
 * nothing of it is written any more, or it would be found among the drafts and billed again.
 *
 * What is to be written stands in the store, and is looked for there before each request: after a wait the bill can be saved, or
 * its user have gone, and then nothing of it is found.
 *
 * A bill is named by the moment at which it was first begun, also once it is reopened from its draft. The answers are the
 * messages of what failed.
 */
export function createDraftWriter<Bill extends SaleState | PurchaseState, Draft>(requests: Requests<Bill, Draft>) {
  const { slice, toDraft, idOf, write, remove, list, onCreated, onErased, count, events } = requests;
  const ids = new Map<number, Identifier>();
  const written = new Map<number, Draft>();
  /** First drafts that may have arrived: sent again as they were, they tell their ids. */
  const unanswered = new Map<number, Draft>();
  /** Bills that are saved, or whose draft the user has deleted. */
  const ended = new Set<number>();
  const queued = new Set<number>();
  const retries = new Map<number, ReturnType<typeof setTimeout>>();
  let last: Promise<unknown> = Promise.resolve();

  const unsaved = () => unsavedBills(store.getState(), slice) as Bill[];
  const find = (bill: number) => (ended.has(bill) ? undefined : unsaved().find((one) => firstBegun(one) === bill));

  const forgetLeft = (bill: number, newest?: Bill) => {
    for (const left of store.getState().leftBills) {
      if (left.slice === slice && firstBegun(left.bill) === bill && left.bill !== newest)
        store.dispatch(forgetLeftBill(left.bill));
    }
  };

  const close = (bill: number) => {
    ended.add(bill);
    written.delete(bill);
    forgetLeft(bill);
  };

  const afterLast = <Answer>(request: () => Promise<Answer>) => {
    const answer = last.then(request);
    last = answer;
    return answer;
  };

  const leftDrafts = () => store.getState().endedDrafts.filter((draft) => draft.slice === slice);

  async function create(bill: number, draft: Draft) {
    const isOpen = watchSignIn();
    const reply = await write(draft, undefined);
    if (isUnanswered(reply)) unanswered.set(bill, draft);
    else unanswered.delete(bill);
    if (reply.statusCode !== 200) return reply.message;
    if (reply.id === undefined) return '';
    ids.set(bill, reply.id);
    if (!isOpen()) return '';
    store.dispatch(countDraft({ name: count, by: 1 }));
    void trackMarketingEvent(events.created, { draft_id: reply.id });
    onCreated(bill, reply.id);
    return '';
  }

  const writeSoon = (bill: number) => {
    queued.add(bill);
    return afterLast(() => {
      queued.delete(bill);
      return writeNewest(bill);
    });
  };

  /** A failed write is tried again by itself. What is given up waits in the store until the drafts are listed, or for the next start. */
  async function writeUntilKept(bill: number, pause: number): Promise<string> {
    clearTimeout(retries.get(bill));
    const failure = await writeSoon(bill);
    if (!failure || queued.has(bill)) return failure;
    if (pause <= LONGEST_PAUSE) {
      clearTimeout(retries.get(bill));
      retries.set(
        bill,
        setTimeout(() => void writeUntilKept(bill, 2 * pause), pause),
      );
    } else if (failure === NOT_AVAILABLE) {
      // Where the back end keeps none nobody waits for them.
      forgetLeft(bill);
    } else showFailure(`A bill could not be kept among the drafts. ${failure}`);
    return failure;
  }

  /** The drafts have it like this. */
  function settle(bill: Bill, draft: Draft) {
    written.set(firstBegun(bill), draft);
    for (const one of [bill, find(firstBegun(bill))]) {
      if (!one || !isSame(toDraft(one), draft)) continue;
      store.dispatch(one === store.getState()[slice] ? markDrafted(slice) : forgetLeftBill(one));
    }
    return '';
  }

  async function writeNewest(bill: number): Promise<string> {
    const found = find(bill);
    if (!found) return '';
    const first = unanswered.get(bill);
    if (first) return (await create(bill, first)) || writeNewest(bill);
    const draft = toDraft(found);
    const id = ids.get(bill);
    if (id === undefined) return (await create(bill, draft)) || settle(found, draft);
    const reply = await write(draft, id);
    if (reply.statusCode === 200) {
      void trackMarketingEvent(events.rewritten, { draft_id: id });
      return settle(found, draft);
    }
    if (isUnanswered(reply) || !find(bill)) return reply.message;
    const drafts = await list();
    if (drafts.statusCode !== 200 || drafts.ids.includes(id)) return reply.message;
    // Deleted on another phone or after its time: what is still typed needs a new one.
    ids.delete(bill);
    return writeNewest(bill);
  }

  async function removeEnded(draft: EndedDraft) {
    const { statusCode, message } = await remove(draft.id);
    if (statusCode !== 200) return message;
    store.dispatch(forgetEndedDraft(draft));
    void trackMarketingEvent(events.removed);
    return '';
  }

  /** Writes an unsaved bill as it stands in the store. */
  function keep(bill: number): Promise<string> {
    const found = find(bill);
    if (found || ended.has(bill)) forgetLeft(bill, found);
    if (!found) return Promise.resolve('');
    const id = idOf(found);
    if (id !== undefined) ids.set(bill, id);
    const draft = toDraft(found);
    if (isSame(written.get(bill), draft)) return Promise.resolve(settle(found, draft));
    return queued.has(bill) ? Promise.resolve('') : writeUntilKept(bill, FIRST_PAUSE);
  }

  return {
    keep,
    /** What the phone has of a draft that could not be written yet. Whoever takes it up goes on with that. */
    newest(bill = 0): Draft | undefined {
      const found = find(bill);
      return found && toDraft(found);
    },
    /** A list read while a draft is on its way would lack it. */
    afterWrites<Reply>(ask: () => Promise<Reply>) {
      for (const bill of unsaved()) void keep(firstBegun(bill));
      return last.then(ask);
    },
    /** The user deletes a draft. Nothing of its bill is written any more. */
    erase: (id: Identifier) =>
      afterLast(async () => {
        const reply = await remove(id);
        if (reply.statusCode !== 200) return reply;
        onErased(id);
        for (const bill of unsaved()) if (idOf(bill) === id) close(firstBegun(bill));
        for (const [bill, own] of ids) if (own === id) close(bill);
        return reply;
      }),
    /** Its draft can still be found where its removal failed, or where it was read just before. */
    isEnded: (bill: number | undefined) =>
      bill !== undefined && (ended.has(bill) || leftDrafts().some((draft) => draft.bill === bill)),
    /** It belongs to a saved bill, and is still to be removed. */
    isLeft: (id: Identifier) => leftDrafts().some((draft) => draft.id === id),
    /** What could not be removed in the last run. */
    removeLeft: () => afterLast(() => Promise.all(leftDrafts().map(removeEnded))),
    /** The bill is saved: its draft goes, also one that is only being written. A bill can be saved again before it is left. */
    end(bill: number, id: Identifier | undefined): Promise<string> {
      if (ended.has(bill)) return Promise.resolve('');
      close(bill);
      const isOpen = watchSignIn();
      return afterLast(async () => {
        const first = unanswered.get(bill);
        if (first && isOpen()) await create(bill, first);
        const own = ids.get(bill) ?? id;
        // The back end removes it, too.
        if (own === undefined || !isOpen()) return '';
        const draft = { slice, bill, id: own };
        // Known until it is gone: else a connection that breaks now would offer a saved bill as an unsaved one.
        store.dispatch(endDraft(draft));
        store.dispatch(countDraft({ name: count, by: -1 }));
        return removeEnded(draft);
      });
    },
  };
}
