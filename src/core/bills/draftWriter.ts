import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { trackMarketingEvent } from '@/core/marketing';
import { NOT_AVAILABLE, showFailure } from '@/core/messages';
import { waitAtMost } from '@/core/pause';
import { watchSignIn } from '@/core/signIn';
import { reportError } from '@/platform/crashReporter';
import { store } from '@/store';
import type { PurchaseState } from '@/store/addPurchase';
import type { SaleState } from '@/store/addSale';
import { countDraft, type DraftCountName } from '@/store/application';
import { endDraft, forgetEndedDraft, type EndedDraft } from '@/store/endedDrafts';
import type { Identifier, OpenRecord } from '@/store/types';
import { firstBegun, forgetBill, settleBill, unsavedBills, type BillSlice } from '@/store/unsavedBills';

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
  /** The open bill has a draft from now on. */
  keepId: (id: Identifier) => void;
  /** Puts a fresh bill in the place of the open one. */
  beginAfresh: () => void;
  /** Where the number of drafts is kept that the lists of bills show. */
  count: DraftCountName;
  events: { created: string; rewritten: string; removed: string };
};

/** What this run knows of a bill's draft. */
type Known<Draft> = {
  id?: Identifier;
  /** As the drafts have it. */
  written?: Draft;
  /** A first one that may have arrived: sent again as it was, it tells its id. */
  unanswered?: Draft;
  /** The bill is saved: nothing of it is written any more, or it would be found among the drafts and billed again. */
  isSaved?: true;
};

/** Between the tries of what failed; each pause is twice the one before. */
const FIRST_PAUSE = 5000;
const LONGEST_PAUSE = 300_000;
/** On a bad line a write takes a minute and more: whoever wants to read drafts does not wait for its end. */
const LONGEST_WAIT = 3000;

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
 * Keeps the drafts of unsaved bills on the back end. One request is out at a time, and each round writes all that the drafts lack by
 * then, so an older state never ends last and no bill gets two drafts.
 *
 * What a bill is like only the store knows (`store/unsavedBills`), and is asked before each request: after a wait the bill can be
 * saved, or its user have gone, and then nothing of it is found. A bill is named by the moment at which it was first begun, also once
 * it is reopened from its draft. Within, the answer is the message of what failed, which can be empty, or undefined.
 */
export function createDraftWriter<Bill extends SaleState | PurchaseState, Draft>(requests: Requests<Bill, Draft>) {
  const { slice, toDraft, idOf, write, remove, list, keepId, beginAfresh, count, events } = requests;
  const known = new Map<number, Known<Draft>>();
  let last: Promise<unknown> = Promise.resolve();
  let nextRound: Promise<Map<number, string>> | undefined;
  let nextTry: ReturnType<typeof setTimeout> | undefined;
  let writeCount = 0;

  const draftOf = (bill: number) => {
    const draft = known.get(bill) ?? {};
    known.set(bill, draft);
    return draft;
  };
  const openBill = () => store.getState()[slice] as Bill;
  const unsaved = () => (unsavedBills(store.getState(), slice) as Bill[]).filter((bill) => !known.get(firstBegun(bill))?.isSaved);
  /** Those that gave way, whoever has typed them. */
  const left = () => store.getState().leftBills.flatMap((one) => (one.slice === slice ? (one.bill as Bill) : []));
  const find = (bill: number) => unsaved().find((one) => firstBegun(one) === bill);
  const endedDrafts = () => store.getState().endedDrafts.filter((draft) => draft.slice === slice);

  const inTurn = <Answer>(request: () => Promise<Answer>) => {
    const answer = last.then(request);
    // One error must not hold up all that follows.
    last = answer.catch(() => {});
    return answer;
  };

  async function create(bill: number, draft: Draft) {
    const isOpen = watchSignIn();
    const own = draftOf(bill);
    const reply = await write(draft, undefined);
    own.unanswered = isUnanswered(reply) ? draft : undefined;
    if (reply.statusCode !== 200) return reply.message;
    own.id = reply.id;
    if (reply.id === undefined || !isOpen()) return undefined;
    store.dispatch(countDraft({ name: count, by: 1 }));
    void trackMarketingEvent(events.created, { draft_id: reply.id });
    if (firstBegun(openBill()) === bill) keepId(reply.id);
    return undefined;
  }

  /** The drafts have it like this. What was typed since follows in the next round. */
  function settle(bill: number, draft: Draft) {
    draftOf(bill).written = draft;
    writeCount += 1;
    const newest = find(bill);
    if (newest && isSame(toDraft(newest), draft)) store.dispatch(settleBill(slice, newest));
    return undefined;
  }

  async function writeNewest(bill: number): Promise<string | undefined> {
    const found = find(bill);
    if (!found) return undefined;
    const { unanswered, written, id = idOf(found) } = draftOf(bill);
    if (unanswered && id === undefined) return (await create(bill, unanswered)) ?? writeNewest(bill);
    const draft = toDraft(found);
    if (isSame(written, draft)) return settle(bill, draft);
    if (id !== undefined) {
      // Without an answer nobody knows what they have now.
      delete draftOf(bill).written;
      const reply = await write(draft, id);
      if (reply.statusCode === 200) {
        void trackMarketingEvent(events.rewritten, { draft_id: id });
        return settle(bill, draft);
      }
      if (isUnanswered(reply) || !find(bill)) return reply.message;
      const drafts = await list();
      if (drafts.statusCode !== 200 || drafts.ids.includes(id) || !find(bill)) return reply.message;
      // Deleted on another phone or after its time: what is still typed needs a new one.
    }
    return (await create(bill, draft)) ?? settle(bill, draft);
  }

  /** What failed is tried again by itself, all of it as soon as anything is written, and waits in the store as long. */
  function tryAgain(failures: string[], pause: number) {
    clearTimeout(nextTry);
    if (failures.length === 0) return;
    // Told once. Where the back end keeps no drafts nobody waits for them.
    const failure = failures.find((message) => message && message !== NOT_AVAILABLE);
    const isNews = pause > LONGEST_PAUSE && pause <= 2 * LONGEST_PAUSE;
    if (failure && isNews) showFailure(`A bill could not be kept among the drafts. ${failure}`);
    nextTry = setTimeout(() => void writeAll(2 * pause), Math.min(pause, LONGEST_PAUSE));
  }

  /** Whoever asks before it begins shares the next round. */
  function writeAll(pause = FIRST_PAUSE) {
    nextRound ??= inTurn(async () => {
      nextRound = undefined;
      const failures = new Map<number, string>();
      for (const bill of unsaved().map(firstBegun)) {
        const failure = await writeNewest(bill).catch((error: unknown) => {
          reportError(error);
          return '';
        });
        if (failure !== undefined) failures.set(bill, failure);
        // A back end that keeps no drafts need not be asked for each of them.
        if (failure === NOT_AVAILABLE) break;
      }
      tryAgain([...failures.values()], pause);
      return failures;
    });
    return nextRound;
  }

  async function removeDraft(draft: EndedDraft) {
    const { statusCode, message } = await remove(draft.id);
    if (statusCode !== 200) return message;
    store.dispatch(forgetEndedDraft(draft));
    void trackMarketingEvent(events.removed);
    return '';
  }

  return {
    /** Writes an unsaved bill as it stands in the store, and what else the drafts lack. */
    keep: async (bill: number) => (await writeAll()).get(bill) ?? '',
    /** What the phone has of a draft that could not be written yet. Whoever takes it up goes on with that, also a colleague. */
    newest(bill = 0): Draft | undefined {
      const found = find(bill) ?? left().find((one) => firstBegun(one) === bill);
      return found && toDraft(found);
    },
    /** What is read while a draft is written can lack it, or be older: then it is read again. */
    async afterWrites<Reply>(ask: () => Promise<Reply>): Promise<Reply> {
      for (;;) {
        void writeAll();
        await waitAtMost(LONGEST_WAIT, last);
        const before = writeCount;
        const reply = await ask();
        if (writeCount === before) return reply;
      }
    },
    /** The user deletes a draft, and with it what the phone has of its bill. */
    erase: (id: Identifier) =>
      inTurn(async () => {
        // It can be the one whose first write got no answer: only that tells.
        for (const [bill, { unanswered }] of known) {
          const message = unanswered && find(bill) ? await create(bill, unanswered) : undefined;
          if (message !== undefined && draftOf(bill).unanswered) return { statusCode: 500, message, data: {} };
        }
        // Here, too: its bill can still be the open one, and is written again once it is changed.
        known.forEach((draft) => delete draft.written);
        const reply = await remove(id);
        if (reply.statusCode !== 200) return reply;
        const isIts = (bill: Bill) => (known.get(firstBegun(bill))?.id ?? idOf(bill)) === id;
        if (isIts(openBill())) beginAfresh();
        // Also of a colleague, who would bring it back.
        for (const bill of left().filter(isIts)) store.dispatch(forgetBill({ slice, name: firstBegun(bill) }));
        return reply;
      }),
    /** Its draft can still be found where its removal failed, or where it was read just before. */
    isEnded: (bill: number | undefined) =>
      bill !== undefined && Boolean(known.get(bill)?.isSaved || endedDrafts().some((draft) => draft.bill === bill)),
    /** It belongs to a saved bill, and is still to be removed. */
    isLeft: (id: Identifier) => endedDrafts().some((draft) => draft.id === id),
    /** What could not be removed in the last run. */
    removeEnded: () => inTurn(() => Promise.all(endedDrafts().map(removeDraft))),
    /** The bill is saved: its draft goes, also one that is only being written. A bill can be saved again before it is left. */
    end(bill: number, id: Identifier | undefined): Promise<string> {
      const own = draftOf(bill);
      if (own.isSaved) return Promise.resolve('');
      own.isSaved = true;
      store.dispatch(forgetBill({ slice, name: bill }));
      const isOpen = watchSignIn();
      return inTurn(async () => {
        if (own.unanswered && isOpen()) await create(bill, own.unanswered);
        const draft_id = own.id ?? id;
        // The back end removes it, too.
        if (draft_id === undefined || !isOpen()) return '';
        const draft = { slice, bill, id: draft_id };
        // Known until it is gone: else a connection that breaks now would offer a saved bill as an unsaved one.
        store.dispatch(endDraft(draft));
        store.dispatch(countDraft({ name: count, by: -1 }));
        return removeDraft(draft);
      });
    },
  };
}
