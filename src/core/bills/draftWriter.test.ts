import { NOT_AVAILABLE, told } from '@/core/messages';
import { store } from '@/store';
import { setDraftCount } from '@/store/application';
import { updatePassport } from '@/store/passport';

import { createDraftWriter } from './draftWriter';

jest.mock('@/core/marketing', () => ({ trackMarketingEvent: async () => {} }));

const turn = () => new Promise((resolve) => setTimeout(resolve, 0));

const events = { created: 'Added', rewritten: 'Edited', removed: 'Saved' };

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
  const onCreated = jest.fn();
  const onErased = jest.fn();
  const writer = createDraftWriter<unknown>({
    write: (draft, id) => ask([draft, id]),
    remove: (id) => ask(['remove', id]),
    list: () => ask('list'),
    isOwn: () => true,
    onCreated,
    onErased,
    slice: 'addSale',
    count: 'sale_draft_count',
    events,
  });
  const answer = async (reply = {}) => {
    answers.shift()?.(reply);
    await turn();
  };
  return { writer, asked, answer, onCreated, onErased };
}

test('what changes during a write goes out together after it, into the same draft', async () => {
  const { writer, asked, answer, onCreated } = slowBackEnd();
  void writer.keep(1, 'a', undefined);
  await turn();
  void writer.keep(1, 'ab', undefined);
  void writer.keep(1, 'abc', undefined);
  await turn();
  expect(asked).toEqual([['a', undefined]]);
  await answer({ id: 7 });
  expect(onCreated).toHaveBeenCalledWith(1, 7);
  expect(asked.slice(1)).toEqual([['abc', 7]]);
});

test('what would be written as it stands already is not written again', async () => {
  const line = { batch_no: 'A', batch_mrp: 10 };
  const draft = { lines: [line, { ...line }], day: new Date(0) };
  const changes = [{ lines: [line, { ...line, batch_mrp: 11 }] }, { lines: [line] }, { day: new Date(1) }, { remarks: '' }];
  for (const change of changes) {
    const { writer, asked, answer } = slowBackEnd();
    void writer.keep(1, draft, undefined);
    await turn();
    await answer({ id: 7 });
    void writer.keep(1, { ...draft, lines: [line, { ...line }], remarks: undefined }, 7);
    await turn();
    expect(asked).toHaveLength(1);
    void writer.keep(1, { ...draft, ...change }, 7);
    await turn();
    expect(asked).toHaveLength(2);
  }
});

test('a draft that is only being written when its bill is saved goes too, and nothing follows', async () => {
  const count = () => store.getState().application.draft_counts?.sale_draft_count;
  store.dispatch(setDraftCount({ sale_draft_count: 2 }));
  const { writer, asked, answer } = slowBackEnd();
  void writer.keep(1, 'a', undefined);
  await turn();
  void writer.keep(1, 'ab', undefined);
  const ended = writer.end(1, undefined);
  void writer.keep(1, 'abc', undefined);
  await answer({ id: 7 });
  await answer({ statusCode: 500, message: 'No' });
  expect(await ended).toBe('No');
  expect([count(), writer.isLeft(7)]).toEqual([2, true]);
  // At the next start.
  void writer.removeLeft();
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
  void writer.keep(2, 'x', undefined);
  await turn();
  expect(asked.at(-1)).toEqual(['x', undefined]);
});

test('after a failed first write the next one creates the draft', async () => {
  const { writer, asked, answer } = slowBackEnd();
  const failed = writer.keep(1, 'a', undefined);
  await turn();
  await answer({ statusCode: 500, message: 'No' });
  expect(await failed).toBe('No');
  void writer.keep(1, 'ab', undefined);
  await turn();
  expect(asked.at(-1)).toEqual(['ab', undefined]);
});

test('a first draft whose answer was lost is not written twice, and goes with its bill', async () => {
  const { writer, asked, answer } = slowBackEnd();
  void writer.keep(1, 'a', undefined);
  await turn();
  await answer({ statusCode: 500, message: 'sale/sync_sale_draft: No Internet Connection' });
  void writer.keep(1, 'ab', undefined);
  await turn();
  await answer({ id: 7 });
  expect(asked.slice(1)).toEqual([
    ['a', undefined],
    ['ab', 7],
  ]);
  await answer();

  void writer.keep(2, 'x', undefined);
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
  const { writer, asked, answer, onErased } = slowBackEnd();
  void writer.keep(1, 'a', 7);
  await turn();
  const erased = writer.erase(7);
  void writer.keep(1, 'ab', 7);
  await answer();
  await answer();
  expect(await erased).toMatchObject({ statusCode: 200 });
  expect(onErased).toHaveBeenCalledWith(7);
  await turn();
  expect(asked).toEqual([
    ['a', 7],
    ['remove', 7],
  ]);
});

test('a bill whose draft is gone gets a new one; a refused one keeps its own', async () => {
  const { writer, asked, answer, onCreated } = slowBackEnd();
  const refusal = { statusCode: 500, message: 'No' };
  const refused = writer.keep(1, 'a', 7);
  await turn();
  await answer(refusal);
  await answer({ ids: [7] });
  expect(await refused).toBe('No');

  const kept = writer.keep(1, 'ab', 7);
  await turn();
  await answer(refusal);
  await answer({ ids: [6] });
  await answer({ id: 8 });
  expect(await kept).toBe('');
  expect(onCreated).toHaveBeenCalledWith(1, 8);
  expect(asked.slice(2)).toEqual([['ab', 7], 'list', ['ab', undefined]]);
});

test('a write that failed is tried again by itself, unless the bill has changed since', async () => {
  jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick'] });
  const asked: string[] = [];
  let [statusCode, message] = [500, 'No'];
  const writer = createDraftWriter<string>({
    write: async (draft) => {
      asked.push(draft);
      return { data: {}, statusCode, message, id: 7 } as never;
    },
    remove: async () => ({ data: {}, statusCode: 200, message: '' }) as never,
    list: async () => ({ statusCode: 200, ids: [7] }) as never,
    isOwn: () => true,
    onCreated: () => {},
    onErased: () => {},
    slice: 'addSale',
    count: 'sale_draft_count',
    events,
  });
  expect(await writer.keep(1, 'a', undefined)).toBe('No');
  expect(await writer.keep(1, 'ab', undefined)).toBe('No');
  statusCode = 200;
  // Not while nobody is signed in.
  await jest.advanceTimersByTimeAsync(3_600_000);
  expect(asked).toEqual(['a', 'ab']);
  store.dispatch(updatePassport({ access_token: 'shop' }));
  await jest.advanceTimersByTimeAsync(60_000);
  expect(asked).toEqual(['a', 'ab', 'ab']);

  // Five minutes later it is given up, which is no news where the back end keeps no drafts.
  statusCode = 404;
  for (message of [NOT_AVAILABLE, 'No']) {
    void writer.keep(1, message, undefined);
    await jest.advanceTimersByTimeAsync(316_000);
    expect(told()?.text).toBe(message === 'No' ? 'A bill could not be kept among the drafts. No' : undefined);
  }
  jest.useRealTimers();
});
