/*
 * Holds a save open by hand to check that `useBusy` drops a second press and takes presses again
 * once the first has ended.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useBusy } from './useBusy';

test('a second press while the first one runs does nothing', async () => {
  const ends: (() => void)[] = [];
  const save = jest.fn((_id: number) => new Promise<void>((end) => ends.push(end)));
  const { result } = await renderHook(() => useBusy(save));
  await act(async () => {
    // Both come before the redraw that would show the spinner.
    result.current[1](1);
    result.current[1](2);
  });
  expect(result.current[0]).toBe(true);
  expect(save.mock.calls).toEqual([[1]]);

  // Ending the first save clears the running mark, so 3 goes through.
  await act(async () => ends[0]());
  expect(result.current[0]).toBe(false);
  await act(async () => result.current[1](3));
  expect(save.mock.calls).toEqual([[1], [3]]);
});
