import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { keepUnderway } from '@/api/repetition';
import { rnPersistor, store } from '@/store';
import { forgetSentBill, keepSentBill } from '@/store/sentBills';
import type { OpenRecord } from '@/store/types';

export type BillKind = 'sale' | 'purchase' | 'expense' | 'payment';

type Addition<Reply extends object> = {
  kind: BillKind;
  /** By which moment the bill is known, also when its draft is reopened. */
  begun_at: number;
  request: OpenRecord;
  add: (bill: OpenRecord) => Promise<APIResponse<Reply>>;
  /** Reads a saved bill. It can have been deleted since. */
  read: (saved: Partial<Reply>) => Promise<APIResponse<object>>;
  /** An earlier save had arrived: the bill is changed to what it is by now. Nothing where it was taken back instead. */
  change: (saved: Partial<Reply>) => Promise<APIResponse<Reply> | undefined>;
};

/** The moment that names a bill from its first line on, however often it is reopened from its draft. */
export const firstBegun = ({ begun_at, first_begun_at }: { begun_at?: number; first_begun_at?: number }) =>
  first_begun_at ?? begun_at ?? 0;

/** Under this name a save is kept until it is answered. */
export const sentBillName = (kind: BillKind, begun_at: number) => `${kind} ${begun_at}`;

/** Sent along, but not part of the bill: the user's word on warnings, and a balance that the first save has changed. */
const BESIDE_THE_BILL = ['overwrite_warning', 'distributor_due_amount'];
const billText = (request: OpenRecord) =>
  JSON.stringify(request, (name, value: unknown) => (BESIDE_THE_BILL.includes(name) ? undefined : value));

/**
 * Adds a new bill or payment, once. After a save without an answer the bill may be among the saved ones already. The same
 * save sent again tells: the back end knows it by its key. What the user has changed since then follows as a change.
 */
export async function addBillOnce<Reply extends object>(addition: Addition<Reply>): Promise<APIResponse<Reply>> {
  const { kind, begun_at, request, add, read, change } = addition;
  const bill = sentBillName(kind, begun_at);
  const keep = (sent: { request: OpenRecord; saved?: OpenRecord }) =>
    store.dispatch(keepSentBill({ ...sent, bill, sent_at: Date.now() }));

  const earlier = store.getState().sentBills[bill];
  let saved = earlier?.saved as Partial<Reply> | undefined;
  if (earlier && !saved && JSON.stringify(earlier.request) !== JSON.stringify(request)) {
    const fate = await add(earlier.request);
    if (isUnanswered(fate)) return fate;
    if (fate.statusCode === 200 && billText(earlier.request) === billText(request)) {
      store.dispatch(forgetSentBill(bill));
      return fate;
    }
    if (fate.statusCode === 200) saved = fate.data;
  }
  if (saved) {
    // From here on only this tells: the back end has answered the first save, and would take it for a new one.
    keep({ request, saved });
    const found = await read(saved);
    if (isUnanswered(found)) return { ...found, data: {} };
    if (found.statusCode === 200) {
      const reply = await change(saved);
      if (reply?.statusCode === 200) store.dispatch(forgetSentBill(bill));
      if (reply) return reply;
    }
  }
  keep({ request });
  const answer = add(request);
  // Once it is on its way: a process that is killed now must know the request again.
  const stored = setTimeout(() => {
    keepUnderway();
    void rnPersistor.flush();
  }, 0);
  const reply = await answer;
  clearTimeout(stored);
  if (!isUnanswered(reply)) store.dispatch(forgetSentBill(bill));
  return reply;
}
