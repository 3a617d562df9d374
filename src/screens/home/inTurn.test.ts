/*
 * Exercises inTurn with requests that stay open until the test answers them. The numbers in sent
 * show which requests really started and in what order, while the replies show what each asker
 * got. Store and queue are shared by both tests, so each begins by opening business 1.
 */
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updatePassport } from '@/store/passport';

import { inTurn } from './inTurn';

/**
 * Sets the token too, since the log-out case before may have removed it.
 */
const open = (business_id: number) => {
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, business_id } }));
  store.dispatch(updatePassport({ access_token: 'token' }));
};

/**
 * Notes the number only when the request is really sent. The answer is stored as a function, so
 * the request keeps its place until the test calls it.
 */
const ask = (sent: number[], answers: (() => void)[], number: number) =>
  inTurn(() => {
    sent.push(number);
    return new Promise<number>((resolve) => answers.push(() => resolve(number)));
  });

test.each<[string, () => void]>([
  ['another business', () => open(2)],
  ['a log-out', () => store.dispatch(updatePassport({ access_token: undefined }))],
])('three requests run at a time, in order; %s drops those that wait, and what is asked then goes at once', async (_, end) => {
  open(1);
  const sent: number[] = [];
  const answers: (() => void)[] = [];
  const replies = [1, 2, 3, 4, 5].map((number) => ask(sent, answers, number));
  // Sending starts in a microtask, so nothing has been sent before this.
  await Promise.resolve();
  expect(sent).toEqual([1, 2, 3]);
  answers[1]();
  expect(await replies[1]).toBe(2);
  // The reply arrives just before the place is freed, so the fourth request needs one more
  // microtask.
  await Promise.resolve();
  expect(sent).toEqual([1, 2, 3, 4]);

  end();
  // Nobody waits for the last one's answers.
  void ask(sent, answers, 6);
  await Promise.resolve();
  expect(sent).toEqual([1, 2, 3, 4, 6]);
  // Request 5 was never sent and so has no answer here; its reply is undefined. Answering 2 again
  // does nothing, as its promise is already settled.
  answers.forEach((answer) => answer());
  expect(await Promise.all(replies)).toEqual([1, 2, 3, 4, undefined]);
});

// Requests 1 to 3 are never answered. If they took up places again after the return, 5, 6 and 7
// could not all go out.
test('back in the first business, nobody waits for what hung there either', async () => {
  const sent: number[] = [];
  open(1);
  for (const number of [1, 2, 3]) void ask(sent, [], number);
  await Promise.resolve();
  open(2);
  void ask(sent, [], 4);
  await Promise.resolve();
  open(1);
  for (const number of [5, 6, 7]) void ask(sent, [], number);
  await Promise.resolve();
  expect(sent).toEqual([1, 2, 3, 4, 5, 6, 7]);
});
