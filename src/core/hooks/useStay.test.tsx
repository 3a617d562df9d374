/*
 * Checks the three answers of `useStay` with fake timers, by covering or unmounting the screen
 * during the pause of 1200 milliseconds.
 */
import { renderHook } from '@testing-library/react-native';

import { passTime } from '@test/passTime';
import { screenAround } from '@test/screenAround';

import { useStay } from './useStay';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each<[boolean | undefined, string]>([
  [true, 'the user is still there'],
  [false, 'he has looked elsewhere'],
  [undefined, 'the form is gone, and another one can be in its place'],
])('%s: %s', async (expected) => {
  const { Screen, cover, uncover } = screenAround();
  const { result, unmount } = await renderHook(() => useStay(), { wrapper: Screen });
  const answer = result.current(1200);
  if (expected === false) await cover();
  // Runs in the covered case too: coming back before the pause ends must not turn false into true.
  await uncover();
  if (expected === undefined) await unmount();
  await passTime(1200);
  expect(await answer).toBe(expected);
});
