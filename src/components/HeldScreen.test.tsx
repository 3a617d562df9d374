/*
 * Checks what a screen does while an answer is long in coming, with fake timers on either side of
 * the limit of ten seconds. One test follows a held save through both ways back, the other the
 * note on a loading screen.
 */
import { DeviceEventEmitter } from 'react-native';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { passTime } from '@test/passTime';
import { renderScreen } from '@test/renderScreen';

import { heldBySave } from './HeldScreen';
import { MoleculeScreen } from './MoleculeScreen';

// The clock moves only by passTime, so a wait of ten seconds costs no real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a save keeps the user until it takes long; then he is asked, and the answer ends the question', async () => {
  const leave = jest.fn();
  const onBackPress = jest.fn();
  const draw = (isSaving: boolean) => (
    <MoleculeScreen title="Add Sale" onBackPress={onBackPress} held={isSaving && { ...heldBySave('sale'), leave }} />
  );
  const { rerender } = await renderScreen(draw(true));
  const question = () => screen.queryByText(/^This sale may be saved already, as no answer came/);
  const pressArrow = () => fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  // One millisecond short of the limit, both the arrow and the hardware key must be swallowed
  // without a question.
  await passTime(9_999);
  await pressArrow();
  await act(async () => DeviceEventEmitter.emit('hardwareBackPress'));
  expect(question()).toBeNull();

  await passTime(1);
  expect(screen.getByText(/^This sale is still being saved/)).toBeOnTheScreen();
  await pressArrow();
  expect(question()).toBeOnTheScreen();
  // The save has ended while the question was open: it must vanish with the hold, and neither way
  // out may have been taken.
  await rerender(draw(false));
  expect(question()).toBeNull();
  expect([leave, onBackPress].map((way) => way.mock.calls.length)).toEqual([0, 0]);

  // A new hold starts its wait from zero, so the full ten seconds must pass again before the back
  // key asks.
  await rerender(draw(true));
  await passTime(10_000);
  await act(async () => DeviceEventEmitter.emit('hardwareBackPress'));
  await fireEvent.press(screen.getByRole('button', { name: 'Yes, go back' }));
  expect(leave).toHaveBeenCalledTimes(1);
});

test('whoever waits for pictures to get through is told after a while that they are still on their way', async () => {
  await renderScreen(<MoleculeScreen title="Prescription" isLoading />);
  const note = () => screen.queryByText(/^No answer has come yet/);
  await passTime(9_999);
  expect(note()).toBeNull();
  await passTime(1);
  expect(note()).toBeOnTheScreen();
});
