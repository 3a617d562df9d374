/*
 * Checks that the quiz ignores double taps and that shuffling loses nothing.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { shuffled, UploadModal } from './UploadModal';

test('a second tap before the next question counts as none, and the score comes once', async () => {
  // The last answer starts at time 0, so the clock must already be past the 350 ms lock for the
  // first tap to count.
  jest.useFakeTimers({ now: 10_000 });
  const onPress = jest.fn();
  await render(<UploadModal isModalVisible onPress={onPress} />);
  for (let question = 1; question <= 4; question++) {
    await fireEvent.press(screen.getByText('Approve'));
    await fireEvent.press(screen.getByText('Approve'));
    // Longer than the lock, so the next round's first tap counts.
    await act(() => jest.advanceTimersByTime(500));
  }
  // Only the picture on the white ground can be approved.
  expect(onPress.mock.calls).toEqual([[1]]);
  jest.useRealTimers();
});

test('the questions come in any order, each once', () => {
  // With 0 each entry from the end swaps with the first: 4231, 3241, 2341.
  expect(shuffled([1, 2, 3, 4], () => 0)).toEqual([2, 3, 4, 1]);
  expect(new Set(shuffled([1, 2, 3, 4]))).toEqual(new Set([1, 2, 3, 4]));
});
