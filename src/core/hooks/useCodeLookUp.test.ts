/*
 * Answers look-ups by hand and out of order, to check that `useCodeLookUp` heeds only the newest
 * code and that `settle` asks again after a failure.
 */
import { act, renderHook } from '@testing-library/react-native';

import { showOwnFailure, told } from '../messages';
import { useCodeLookUp, type LookedUp } from './useCodeLookUp';

test('only the answer for the code in the field counts, and a look-up that failed is tried again by the save', async () => {
  const asked: { code: string; answer: (answer: LookedUp<string>) => void }[] = [];
  const lookUp = (code: string) => new Promise<LookedUp<string>>((answer) => asked.push({ code, answer }));
  const onAnswer = jest.fn(({ failure = '' }: LookedUp<string>) => showOwnFailure(failure));
  const { result } = await renderHook(() => useCodeLookUp(lookUp, { code: 'A', found: 'of A' }, onAnswer));

  await act(async () => result.current.enter('B'));
  expect(result.current.found).toBeUndefined();
  await act(async () => result.current.enter('C'));
  await act(async () => asked[1].answer({ failure: 'No connection' }));
  // The answer for B comes after that for C and must be dropped, without a call of `onAnswer`.
  await act(async () => asked[0].answer({ found: 'of B' }));
  expect(result.current).toMatchObject({ code: 'C', failure: 'No connection' });
  expect(result.current.found).toBeUndefined();
  expect(onAnswer).toHaveBeenCalledTimes(1);
  expect(told()?.text).toBe('No connection');

  const settled = result.current.settle();
  // Lets `settle` read the failed answer and start the third look-up, which the next line needs.
  await act(async () => {});
  expect(asked[2].code).toBe('C');
  await act(async () => asked[2].answer({ found: 'of C' }));
  expect(await settled).toEqual({ code: 'C', found: 'of C' });
  // The good answer has no failure, so `onAnswer` passes an empty text and the old message goes.
  expect(told()).toBeUndefined();
});
