import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { trackMarketingEvent } from '@/core/marketing';
import { NOT_AVAILABLE, showFailure } from '@/core/messages';
import { store } from '@/store';
import { countDraft, type DraftCountName } from '@/store/application';
import { endDraft, forgetEndedDraft, type EndedDraft } from '@/store/endedDrafts';
import type { Identifier, OpenRecord } from '@/store/types';

// What sales and purchases share beneath their screens. `linePlaces` finds a line also from a card not yet drawn anew,
// `returnAdjustment` sets returns off, `firstPayment` is the payment entered with a bill.

type Requests<Draft> = {
  /** Writes the draft of this id, or a new one. */
  write: (draft: Draft, id: Identifier | undefined) => Promise<APIResponse<object> & { id?: Identifier }>;
  remove: (id: Identifier) => Promise<APIResponse<object>>;
  /** All that are there. */
  list: () => Promise<APIResponse<object> & { ids: Identifier[] }>;
  /** Not once another business is open: what waits would end up among its drafts. */
  isOwn: (draft: Draft) => boolean;
  /** A new draft was written for a bill, which may no longer be the open one. */
  onCreated: (bill: number, id: Identifier) => void;
  /** The user has deleted this draft. Its bill may still be the open one. */
  onErased: (id: Identifier) => void;
  /** Where the open bill is kept. */
  slice: 'addSale' | 'addPurchase';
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
 * A bill is named by the moment at which it was first begun, also once it is reopened from its draft. The answers are the
 * messages of what failed.
 */
export function createDraftWriter<Draft>(requests: Requests<Draft>) {
  const { write, remove, list, isOwn, onCreated, onErased, slice, count, events } = requests;
  const waiting = new Map<number, Draft>();
  const ids = new Map<number, Identifier>();
  /** First drafts that may have arrived: sent again as they were, they tell their ids. */
  const unanswered = new Map<number, Draft>();
  /** Bills that are saved, or whose draft the user has deleted. */
  const ended = new Set<number>();
  const queued = new Set<number>();
  const newest = new Map<number, Draft>();
  let last: Promise<unknown> = Promise.resolve();

  const close = (bill: number) => {
    ended.add(bill);
    newest.delete(bill);
  };

  const afterLast = <Answer>(request: () => Promise<Answer>) => {
    const answer = last.then(request);
    last = answer;
    return answer;
  };

  const leftDrafts = () => store.getState().endedDrafts.filter((draft) => draft.slice === slice);

  async function create(bill: number, draft: Draft) {
    const reply = await write(draft, undefined);
    if (isUnanswered(reply)) unanswered.set(bill, draft);
    else unanswered.delete(bill);
    if (reply.statusCode !== 200) return reply.message;
    if (reply.id === undefined) return '';
    ids.set(bill, reply.id);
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

  /** A failed write is tried again by itself: the bill may give way to another one, and then this is all there is of it. */
  async function writeUntilKept(bill: number, pause: number): Promise<string> {
    const failure = await writeSoon(bill);
    const draft = newest.get(bill);
    if (!failure || draft === undefined) return failure;
    if (pause > LONGEST_PAUSE) {
      newest.delete(bill);
      // Where the back end keeps none nobody waits for them.
      if (failure !== NOT_AVAILABLE) showFailure(`A bill could not be kept among the drafts. ${failure}`);
      return failure;
    }
    const tryAgain = () => {
      if (newest.get(bill) !== draft || queued.has(bill)) return;
      // Its session has ended: it waits for the next one.
      if (!store.getState().passport.access_token) return void setTimeout(tryAgain, pause);
      waiting.set(bill, draft);
      void writeUntilKept(bill, 2 * pause);
    };
    setTimeout(tryAgain, pause);
    return failure;
  }

  async function writeNewest(bill: number) {
    const draft = waiting.get(bill);
    waiting.delete(bill);
    if (!draft || ended.has(bill) || !isOwn(draft)) return '';
    const first = unanswered.get(bill);
    if (first) {
      const failure = await create(bill, first);
      if (unanswered.has(bill)) return failure;
    }
    const id = ids.get(bill);
    if (id === undefined) return create(bill, draft);
    const reply = await write(draft, id);
    if (reply.statusCode !== 200) {
      if (isUnanswered(reply)) return reply.message;
      const drafts = await list();
      if (drafts.statusCode !== 200 || drafts.ids.includes(id)) return reply.message;
      // Deleted on another phone or after its time: what is still typed needs a new one.
      ids.delete(bill);
      return create(bill, draft);
    }
    void trackMarketingEvent(events.rewritten, { draft_id: id });
    return '';
  }

  async function removeEnded(draft: EndedDraft) {
    const { statusCode, message } = await remove(draft.id);
    if (statusCode !== 200) return message;
    store.dispatch(forgetEndedDraft(draft));
    void trackMarketingEvent(events.removed);
    return '';
  }

  return {
    /** A list read while a draft is on its way would lack it. */
    afterWrites: <Reply>(ask: () => Promise<Reply>) => last.then(ask),
    keep(bill: number, draft: Draft, id: Identifier | undefined): Promise<string> {
      // The same again is written already, or will be.
      const isKept = isSame(newest.get(bill), draft);
      if (ended.has(bill) || isKept) return Promise.resolve('');
      if (id !== undefined) ids.set(bill, id);
      newest.set(bill, draft);
      waiting.set(bill, draft);
      return queued.has(bill) ? Promise.resolve('') : writeUntilKept(bill, FIRST_PAUSE);
    },
    /** The user deletes a draft. Nothing of its bill is written any more. */
    erase: (id: Identifier) =>
      afterLast(async () => {
        const reply = await remove(id);
        if (reply.statusCode !== 200) return reply;
        for (const [bill, written] of ids) if (written === id) close(bill);
        onErased(id);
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
      return afterLast(async () => {
        const first = unanswered.get(bill);
        if (first) await create(bill, first);
        const written = ids.get(bill) ?? id;
        if (written === undefined) return '';
        const draft = { slice, bill, id: written };
        // Known until it is gone: else a connection that breaks now would offer a saved bill as an unsaved one.
        store.dispatch(endDraft(draft));
        store.dispatch(countDraft({ name: count, by: -1 }));
        return removeEnded(draft);
      });
    },
  };
}
