/*
 * Draws the paged list over a back end that the test answers by hand, so that replies can come
 * late, out of order or as refusals. A request is noted in `asked` under its query and page
 * number, as 'a2', and its index there is the order of asking. Where a return to the screen
 * matters, the list is drawn inside `Screen`, and `cover` and `uncover` take its focus and give it
 * back.
 */
import type { ReactNode } from 'react';
import { act, renderHook } from '@testing-library/react-native';

import { screenAround } from '@test/screenAround';

import { hideMessage, told } from '../messages';
import { usePagedList, type PageReply } from './usePagedList';

type Reply = PageReply<string, { count: number }>;

/** A back end whose replies come when the test says so. */
function openBackEnd() {
  const asked: { key: string; answer: (reply: Reply) => Promise<void> }[] = [];
  const loadPage = (query: string, pageNo: number) =>
    new Promise<Reply>((resolve) => {
      // Answering inside `act` lets the redraw, and a request that follows from the reply, happen
      // before the next line of the test.
      asked.push({ key: `${query}${pageNo}`, answer: (reply) => act(async () => resolve(reply)) });
    });
  return { asked, loadPage, keys: () => asked.map(({ key }) => key) };
}

/**
 * 20 rows are a full page, `PAGE_SIZE`, and so promise more; a smaller `length` ends the list.
 */
const page = (name: string, length = 20): Reply => ({
  statusCode: 200,
  message: '',
  rows: Array.from({ length }, (_, index) => `${name}${index}`),
});
const refusal: Reply = { statusCode: 500, message: 'Try later' };

beforeEach(hideMessage);

const start = (backEnd: ReturnType<typeof openBackEnd>, wrapper?: (props: { children: ReactNode }) => ReactNode) =>
  renderHook(({ query }: { query: string | null }) => usePagedList(backEnd.loadPage, query), {
    initialProps: { query: 'a' as string | null },
    wrapper: wrapper as never,
  });

test('a late reply to an older search never replaces a newer one', async () => {
  const backEnd = openBackEnd();
  const { result, rerender } = await start(backEnd);
  await rerender({ query: 'b' });
  await backEnd.asked[1].answer(page('b', 3));
  await backEnd.asked[0].answer(page('a'));
  expect(result.current).toMatchObject({ rows: ['b0', 'b1', 'b2'], loading: null, hasMore: false });

  await rerender({ query: 'c' });
  expect(result.current).toMatchObject({ rows: [], loading: 'first' });
  await backEnd.asked[2].answer(refusal);
  expect(result.current).toMatchObject({ rows: [], loading: null, failed: 'first' });
  expect(told()?.text).toBe('Try later');
  await act(async () => result.current.refresh());
  await backEnd.asked[3].answer(page('c', 0));
  expect(result.current).toMatchObject({ rows: [], loading: null, failed: null });
  expect(told()).toBeUndefined();
});

test('pages follow each other, each asked for once, until one is not full', async () => {
  const backEnd = openBackEnd();
  const { result } = await start(backEnd);
  // Before the first page is there this call is dropped, not remembered; otherwise 'a2' would
  // follow the first reply by itself.
  await act(async () => result.current.loadNext());
  await backEnd.asked[0].answer(page('x'));
  await act(async () => {
    result.current.loadNext();
    // The second call finds `isLoading` already set, though `pending` is not yet redrawn, and so
    // notes a wish for one more page. The empty reply ends the list, and the wish lapses.
    result.current.loadNext();
  });
  expect(result.current.loading).toBe('next');
  await backEnd.asked[1].answer(page('y', 0));
  expect(result.current).toMatchObject({ loading: null, hasMore: false });
  expect(result.current.rows).toHaveLength(20);
  await act(async () => result.current.loadNext());
  expect(backEnd.keys()).toEqual(['a1', 'a2']);
});

test('a failed page is not the end of the list, and is asked for again only after a pause', async () => {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  const backEnd = openBackEnd();
  const { result } = await start(backEnd);
  await backEnd.asked[0].answer(page('x'));
  await act(async () => result.current.loadNext());
  await backEnd.asked[1].answer(refusal);
  expect(result.current).toMatchObject({ loading: null, hasMore: true, failed: 'next' });
  expect(result.current.rows).toHaveLength(20);
  // The clock still stands at 0, before `retryAt`, so the end of the list asks for nothing;
  // `tryAgain` below does not wait for the pause.
  await act(async () => result.current.loadNext());
  expect(backEnd.keys()).toEqual(['a1', 'a2']);
  await act(async () => result.current.tryAgain());
  expect(result.current).toMatchObject({ loading: 'next', failed: null });
  await backEnd.asked[2].answer(refusal);
  clock.mockReturnValue(3000);
  await act(async () => result.current.loadNext());
  await backEnd.asked[3].answer(page('y', 5));
  expect(backEnd.keys()).toEqual(['a1', 'a2', 'a2', 'a2']);
  expect(result.current.rows).toHaveLength(25);
  clock.mockRestore();
});

test('a refresh takes over from the next page, and a failed one leaves the rows alone', async () => {
  const backEnd = openBackEnd();
  const { result } = await start(backEnd);
  await backEnd.asked[0].answer(page('x'));
  await act(async () => result.current.loadNext());
  await act(async () => result.current.refresh());
  await backEnd.asked[1].answer(page('old'));
  expect(result.current.loading).toBe('refresh');
  await backEnd.asked[2].answer(page('new', 2));
  expect(result.current.rows).toEqual(['new0', 'new1']);
  // A refresh loads into an empty list and not into the shown one, so after a refusal the two rows
  // are still in the state as they were.
  await act(async () => result.current.refresh());
  await backEnd.asked[3].answer(refusal);
  expect(result.current).toMatchObject({ rows: ['new0', 'new1'], loading: null });
});

test('coming back to the screen renews all shown pages at once, and the next one that was on its way follows', async () => {
  const { Screen, cover, uncover } = screenAround();
  const backEnd = openBackEnd();
  const { result } = await start(backEnd, Screen);
  await backEnd.asked[0].answer(page('x'));
  await act(async () => result.current.loadNext());

  await cover();
  await act(async () => result.current.loadNext());
  // The return takes over from 'a2', asks for page 1 again and notes that a next page is wanted.
  // The first 'a2' is then ignored when it is answered, and a second one goes out after 'X'.
  await uncover();
  expect(result.current).toMatchObject({ rows: page('x').rows, loading: 'next' });
  await backEnd.asked[1].answer(page('old'));
  await backEnd.asked[2].answer(page('X'));
  await backEnd.asked[3].answer(page('Y'));
  expect(result.current.rows[0]).toBe('X0');

  await cover();
  await uncover();
  // Pages 1 and 2 are being renewed silently, so this wish is noted, and 'a3' goes out once both
  // are in. Until then the renewed page 1 is not shown either.
  await act(async () => result.current.loadNext());
  await backEnd.asked[4].answer(page('X'));
  expect(result.current).toMatchObject({ rows: [...page('X').rows!, ...page('Y').rows!], loading: null });
  await backEnd.asked[5].answer(page('Y'));
  await backEnd.asked[6].answer(page('Z', 3));
  expect(backEnd.keys()).toEqual(['a1', 'a2', 'a1', 'a2', 'a1', 'a2', 'a3']);
  expect(result.current.rows).toHaveLength(43);
});

test('far down in a long list a return renews what the user looks at, and the rest when he gets there', async () => {
  const { Screen, cover, uncover } = screenAround();
  const backEnd = openBackEnd();
  const { result } = await start(backEnd, Screen);
  for (const name of ['a', 'b', 'c', 'd']) {
    await backEnd.asked.at(-1)!.answer(page(name));
    await act(async () => result.current.loadNext());
  }
  await backEnd.asked[4].answer(page('e', 5));
  // Rows 65 to 75 lie on page 4, as 65 / 20 and 75 / 20 both round down to 3. The return therefore
  // asks for 'a4' alone and leaves pages 1, 2, 3 and 5 marked as old.
  await act(async () => result.current.lookAt(65, 75));
  await cover();
  await uncover();
  await backEnd.asked[5].answer(page('D'));
  const [a, b, c, D, e] = [page('a'), page('b'), page('c'), page('D'), page('e', 5)].map(({ rows }) => rows!);
  expect(result.current).toMatchObject({ rows: [...a, ...b, ...c, ...D, ...e], loading: null, hasMore: false });
  // A row that has moved from one page to another is looked for on the renewed one.
  expect(result.current.newness[60]).toBeGreaterThan(Math.max(result.current.newness[0], result.current.newness[80]));

  // Rows 35 to 45 lie on pages 2 and 3, both still old, so they are asked for together. Page 3
  // comes back with 3 rows, which cuts off pages 4 and 5 and leaves 20 + 20 + 3.
  await act(async () => result.current.lookAt(35, 45));
  await backEnd.asked[6].answer(page('B'));
  // The list has become shorter meanwhile.
  await backEnd.asked[7].answer(page('C', 3));
  await act(async () => result.current.lookAt(35, 42));
  expect(result.current.rows).toEqual([...a, ...page('B').rows!, ...page('C', 3).rows!]);
  expect(backEnd.keys()).toEqual(['a1', 'a2', 'a3', 'a4', 'a5', 'a4', 'a2', 'a3']);
});

test('a page renewed at one return is old again after the next, also where nothing else has changed', async () => {
  const { Screen, cover, uncover } = screenAround();
  const backEnd = openBackEnd();
  const { result } = await start(backEnd, Screen);
  await backEnd.asked[0].answer(page('a'));
  await act(async () => result.current.loadNext());
  await backEnd.asked[1].answer(page('b'));
  await act(async () => result.current.loadNext());
  await backEnd.asked[2].answer(page('c', 5));
  for (const [place, again] of [
    [22, 'b'],
    [2, 'a'],
  ] as const) {
    // In the second round page 1 is old from the first return, so this look already asks for it;
    // the return then asks again, and the last request is the one to answer.
    await act(async () => result.current.lookAt(place, place));
    await cover();
    await uncover();
    await backEnd.asked.at(-1)!.answer(page(again));
  }
  // The second return has marked page 2 as old again, though its reply brought the same rows. If
  // `withNews` did not compare the lists of old pages, the former state would stay, with page 2 as
  // fresh, and nothing would be asked here.
  await act(async () => result.current.lookAt(22, 22));
  expect(backEnd.keys().at(-1)).toBe('a2');
});

test('a renewal that fails is repeated by itself, and told only if that fails, too', async () => {
  jest.useFakeTimers();
  const backEnd = openBackEnd();
  const { result } = await start(backEnd);
  await backEnd.asked[0].answer(page('x'));
  const pass = () => act(async () => jest.advanceTimersByTimeAsync(5000));
  await act(async () => result.current.reload());
  await backEnd.asked[1].answer(refusal);
  await pass();
  expect(told()).toBeUndefined();
  await backEnd.asked[2].answer(refusal);
  expect(told()?.text).toBe('Could not refresh. Try later');
  await pass();
  expect(backEnd.keys()).toEqual(['a1', 'a1', 'a1']);
  // No third try comes by itself, but page 1 is still marked as old, so looking at it asks again,
  // now that the pause is over.
  await act(async () => result.current.lookAt(0, 8));
  await backEnd.asked[3].answer(page('X'));
  expect(result.current.rows[0]).toBe('X0');
  jest.useRealTimers();
});

test('a hidden list asks for nothing, nor does one whose sorting is still to come; the first page brings its figures', async () => {
  const { Screen, cover, uncover } = screenAround();
  const backEnd = openBackEnd();
  const { result, rerender } = await start(backEnd, Screen);
  await rerender({ query: null });
  // This reply belongs to a search that was given up: the change to null has already moved the
  // request number on.
  await backEnd.asked[0].answer(page('a'));
  expect(result.current).toMatchObject({ rows: [], loading: 'first' });
  await cover();
  await rerender({ query: 'b' });
  expect(backEnd.keys()).toEqual(['a1']);
  await uncover();
  await backEnd.asked[1].answer({ ...page('b'), head: { count: 21 } });
  await act(async () => result.current.loadNext());
  // This page brings no `head`; the count stays, as only a reply for page 1 replaces it.
  await backEnd.asked[2].answer(page('B', 1));
  expect(result.current.head).toEqual({ count: 21 });
  expect(backEnd.keys()).toEqual(['a1', 'b1', 'b2']);
});
