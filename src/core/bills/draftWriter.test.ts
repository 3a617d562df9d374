import { NOT_AVAILABLE, told } from '@/core/messages';
import { reportError } from '@/platform/crashReporter';
import { store } from '@/store';
import { purchaseModel, updatePurchase, type PurchaseState } from '@/store/addPurchase';
import { setDraftCount } from '@/store/application';
import { forgetBillsOfBusiness } from '@/store/unsavedBills';
import { openAs } from '@test/openAs';

import { createDraftWriter } from './draftWriter';

jest.mock('@/core/marketing', () => ({ trackMarketingEvent: async () => {} }));
jest.mock('@/platform/crashReporter', () => ({ reportError: jest.fn() }));

const beginAfresh = () => store.dispatch(updatePurchase(purchaseModel()));

beforeEach(() => {
  openAs(1);
  beginAfresh();
  store.dispatch(forgetBillsOfBusiness(1));
});

/** Of any form: the writer knows it by `toDraft` alone. */
const type = (bill: number, draft: unknown, purchase_draft_id?: number) =>
  store.dispatch(
    updatePurchase({
      ...purchaseModel(),
      begun_at: bill,
      products_purchased: [{}],
      purchase_draft_id,
      column_settings: { draft } as object,
    }),
  );
const kind = {
  slice: 'addPurchase',
  count: 'purchase_draft_count',
  toDraft: ({ column_settings }: PurchaseState) => (column_settings as { draft: unknown }).draft,
  idOf: ({ purchase_draft_id }: PurchaseState) => purchase_draft_id,
  events: { created: 'Added', rewritten: 'Edited', removed: 'Saved' },
} as const;

const turn = () => new Promise((resolve) => setTimeout(resolve, 0));

const refusal = { statusCode: 500, message: 'No' };
type Answer = { statusCode?: number; message?: string; id?: number; ids?: number[] };

/** A back end whose answers are given by hand, in the order of the requests. */
function slowBackEnd() {
  const asked: unknown[] = [];
  const answers: ((reply: Answer) => void)[] = [];
  const ask = (request: unknown) => {
    asked.push(request);
    return new Promise<any>((resolve) => {
      answers.push((reply) => resolve({ data: {}, statusCode: 200, message: '', ...reply }));
    });
  };
  const keepId = jest.fn();
  const writer = createDraftWriter<PurchaseState, unknown>({
    ...kind,
    write: (draft, id) => ask([draft, id]),
    remove: (id) => ask(['remove', id]),
    list: () => ask('list'),
    keepId,
    beginAfresh,
  });
  const keep = (bill: number, draft?: unknown, id?: number) => {
    type(bill, draft, id);
    return writer.keep(bill);
  };
  const answer = async (reply = {}) => {
    answers.shift()?.(reply);
    await turn();
  };
  return { writer, keep, asked, answer, keepId };
}

test('what changes during a write goes out together after it, into the same draft', async () => {
  const { keep, asked, answer, keepId } = slowBackEnd();
  void keep(1, 'a');
  await turn();
  void keep(1, 'ab');
  void keep(1, 'abc');
  await turn();
  expect(asked).toEqual([['a', undefined]]);
  await answer({ id: 7 });
  expect(keepId).toHaveBeenCalledWith(7);
  expect(asked.slice(1)).toEqual([['abc', 7]]);
});

test('what would be written as it stands already is not written again', async () => {
  const line = { batch_no: 'A', batch_mrp: 10 };
  const draft = { lines: [line, { ...line }], day: new Date(0) };
  const changes = [{ lines: [line, { ...line, batch_mrp: 11 }] }, { lines: [line] }, { day: new Date(1) }, { remarks: '' }];
  for (const change of changes) {
    const { keep, asked, answer } = slowBackEnd();
    void keep(1, draft);
    await turn();
    await answer({ id: 7 });
    void keep(1, { ...draft, lines: [line, { ...line }], remarks: undefined }, 7);
    await turn();
    expect(asked).toHaveLength(1);
    void keep(1, { ...draft, ...change }, 7);
    await turn();
    expect(asked).toHaveLength(2);
  }
});

test('after a new start only what the drafts lack is written, and is what a draft is taken up with', async () => {
  const first = slowBackEnd();
  void first.keep(1, 'a');
  await turn();
  await first.answer({ id: 7 });

  // A colleague can have changed or deleted it meanwhile.
  const { writer, keep, asked } = slowBackEnd();
  void writer.keep(1);
  await turn();
  expect([asked, writer.newest(1)]).toEqual([[], undefined]);
  void keep(1, 'ab', 7);
  await turn();
  expect([asked, writer.newest(1)]).toEqual([[['ab', 7]], 'ab']);
});

test('a draft that is only being written when its bill is saved goes too, and nothing follows', async () => {
  const count = () => store.getState().application.draft_counts?.purchase_draft_count;
  store.dispatch(setDraftCount({ purchase_draft_count: 2 }));
  const { writer, keep, asked, answer } = slowBackEnd();
  void keep(1, 'a');
  await turn();
  void keep(1, 'ab');
  const ended = writer.end(1, undefined);
  void keep(1, 'abc');
  await answer({ id: 7 });
  await answer({ statusCode: 500, message: 'No' });
  expect(await ended).toBe('No');
  expect([count(), writer.isLeft(7)]).toEqual([2, true]);
  // At the next start.
  void writer.removeEnded();
  await turn();
  await answer();
  expect(writer.isLeft(7)).toBe(false);
  // It is saved again, paid in another way.
  void writer.end(1, 7);
  await turn();
  await answer();
  expect(count()).toBe(2);
  expect(asked).toEqual([
    ['a', undefined],
    ['remove', 7],
    ['remove', 7],
  ]);

  // The next bill has drafts again.
  void keep(2, 'x');
  await turn();
  expect(asked.at(-1)).toEqual(['x', undefined]);
});

test('after a failed first write the next one creates the draft', async () => {
  const { keep, asked, answer } = slowBackEnd();
  const failed = keep(1, 'a');
  await turn();
  await answer({ statusCode: 500, message: 'No' });
  expect(await failed).toBe('No');
  void keep(1, 'ab');
  await turn();
  expect(asked.at(-1)).toEqual(['ab', undefined]);
});

test('whoever looks for a draft that failed finds it, as it is tried again first', async () => {
  const { writer, keep, asked, answer } = slowBackEnd();
  void keep(1, 'a');
  await turn();
  await answer(refusal);
  const list = jest.fn(async () => {});
  void writer.afterWrites(list);
  await turn();
  expect([asked.length, list.mock.calls.length]).toEqual([2, 0]);
  await answer({ id: 7 });
  expect(list).toHaveBeenCalled();
});

test('a first draft whose answer was lost is not written twice, and goes with its bill', async () => {
  const { writer, keep, asked, answer } = slowBackEnd();
  void keep(1, 'a');
  await turn();
  await answer({ statusCode: 500, message: 'sale/sync_sale_draft: No Internet Connection' });
  void keep(1, 'ab');
  await turn();
  await answer({ id: 7 });
  expect(asked.slice(1)).toEqual([
    ['a', undefined],
    ['ab', 7],
  ]);
  await answer();

  void keep(2, 'x');
  await turn();
  await answer({ statusCode: 500, message: 'sale/sync_sale_draft: No Internet Connection' });
  void writer.end(2, undefined);
  await turn();
  await answer({ id: 8 });
  expect(asked.slice(4)).toEqual([
    ['x', undefined],
    ['remove', 8],
  ]);
});

test('a draft that the user deletes stays deleted, though its bill was just being written', async () => {
  const { writer, keep, asked, answer } = slowBackEnd();
  void keep(1, 'a', 7);
  await turn();
  const erased = writer.erase(7);
  void keep(1, 'ab', 7);
  await answer();
  await answer();
  expect(await erased).toMatchObject({ statusCode: 200 });
  expect(store.getState().addPurchase.products_purchased).toEqual([]);
  await turn();
  expect(asked).toEqual([
    ['a', 7],
    ['remove', 7],
  ]);
});

test('a bill whose draft is gone gets a new one; a refused one keeps its own', async () => {
  const { keep, asked, answer, keepId } = slowBackEnd();
  const refused = keep(1, 'a', 7);
  await turn();
  await answer(refusal);
  await answer({ ids: [7] });
  expect(await refused).toBe('No');

  const kept = keep(1, 'ab', 7);
  await turn();
  await answer(refusal);
  await answer({ ids: [6] });
  await answer({ id: 8 });
  expect(await kept).toBe('');
  expect(keepId).toHaveBeenCalledWith(8);
  expect(asked.slice(2)).toEqual([['ab', 7], 'list', ['ab', undefined]]);
});

test.each([
  ['the refusal of its draft', []],
  ['the list of those that are there', [refusal]],
])('a bill is not written for whoever signs in before %s has come, but once its user is back', async (_, replies) => {
  const { writer, keep, asked, answer } = slowBackEnd();
  void keep(1, 'a', 7);
  await turn();
  for (const reply of replies) await answer(reply);
  const before = asked.length;
  openAs(2);
  await answer({ ...refusal, ...(before > 1 && { statusCode: 200, ids: [] }) });
  void writer.keep(1);
  void writer.afterWrites(async () => {});
  await turn();
  expect(asked).toHaveLength(before);

  openAs(1);
  void writer.keep(1);
  await turn();
  expect(asked.at(-1)).toEqual(['a', 7]);
});

test('a colleague on the same phone goes on with what was typed last, and that is not written over his', async () => {
  const { writer, keep, asked, answer } = slowBackEnd();
  type(1, 'ab', 7);
  openAs(2);
  expect(writer.newest(1)).toBe('ab');
  void keep(1, 'abc', 7);
  await turn();
  await answer();
  openAs(1);
  void writer.keep(1);
  await turn();
  expect(asked).toEqual([['abc', 7]]);
});

test('a write that failed is tried again by itself, unless the bill has changed since', async () => {
  jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick'] });
  const asked: unknown[] = [];
  let [statusCode, message] = [500, 'No'];
  const writer = createDraftWriter<PurchaseState, unknown>({
    ...kind,
    write: async (draft) => {
      asked.push(draft);
      return { data: {}, statusCode, message, id: 7 } as never;
    },
    remove: async () => ({ data: {}, statusCode: 200, message: '' }) as never,
    list: async () => ({ statusCode: 200, ids: [7] }) as never,
    keepId: () => {},
    beginAfresh,
  });
  const keep = (bill: number, draft: string) => {
    type(bill, draft);
    return writer.keep(bill);
  };
  expect(await keep(1, 'a')).toBe('No');
  expect(await keep(1, 'ab')).toBe('No');
  statusCode = 200;
  await jest.advanceTimersByTimeAsync(60_000);
  expect(asked).toEqual(['a', 'ab', 'ab']);

  // Five minutes later it is given up, which is no news where the back end keeps no drafts.
  statusCode = 404;
  for (message of [NOT_AVAILABLE, 'No']) {
    void keep(1, message);
    await jest.advanceTimersByTimeAsync(316_000);
    expect(told()?.text).toBe(message === 'No' ? 'A bill could not be kept among the drafts. No' : undefined);
  }
  jest.useRealTimers();
});

test('a bill that is changed back after a write without an answer is written again', async () => {
  const { keep, asked, answer } = slowBackEnd();
  void keep(1, '4 packs');
  await turn();
  await answer({ id: 7 });
  void keep(1, '3 packs', 7);
  await turn();
  await answer({ statusCode: 500, message: 'x: No Internet Connection' });
  void keep(1, '4 packs', 7);
  await turn();
  expect(asked).toEqual([
    ['4 packs', undefined],
    ['3 packs', 7],
    ['4 packs', 7],
  ]);
});

test('an error over one bill is reported, and the others are written', async () => {
  const { writer, asked } = slowBackEnd();
  type(1, 'a');
  store.dispatch(updatePurchase({ ...purchaseModel(), begun_at: 2, products_purchased: [{}], column_settings: null as never }));
  void writer.keep(2);
  await turn();
  expect([asked, jest.mocked(reportError).mock.calls.length]).toEqual([[['a', undefined]], 1]);
});

test('drafts are read after some seconds also where a write gets no answer, and once more if it is written meanwhile', async () => {
  jest.useFakeTimers();
  const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
  const { writer, keep, asked, answer } = slowBackEnd();
  void keep(1, 'a');
  const read = jest.fn(async () => 'drafts');
  const reply = writer.afterWrites(read);
  await pass(2900);
  expect(read).not.toHaveBeenCalled();
  await pass(200);
  expect([read.mock.calls.length, await reply]).toEqual([1, 'drafts']);

  const slow = writer.afterWrites(() => read().then(() => new Promise((resolve) => setTimeout(resolve, 1000))));
  await pass(3000);
  void answer({ id: 7 });
  await pass(5000);
  await slow;
  expect([asked.length, read.mock.calls.length]).toEqual([1, 3]);
  jest.useRealTimers();
});
