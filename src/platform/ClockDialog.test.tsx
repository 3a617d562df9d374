/*
 * Types into the hour field of the dialog and checks what Ok hands over, or what the field holds.
 * The clock face is replaced by nothing, since each test goes to the typed fields first.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { ClockDialog } from './ClockDialog';

jest.mock('react-native-paper-dates', () => ({ TimePicker: () => null }));

const MORNING = 9;
const AFTERNOON = 15;

test.each([
  [MORNING, '8', 8],
  [MORNING, '10', 10],
  [MORNING, '12', 0],
  [AFTERNOON, '12', 12],
  [AFTERNOON, '08', 20],
  [MORNING, '14', 14],
  [MORNING, '24', 4],
  [MORNING, '98', 8],
  [MORNING, '', 9],
])('at %i o’clock "%s" is typed: it takes the place of the hour, and is one of the same day', async (hours, keys, expected) => {
  const onConfirm = jest.fn();
  await render(<ClockDialog hours={hours} minutes={10} onConfirm={onConfirm} onDismiss={jest.fn()} />);
  await fireEvent.press(screen.getByLabelText('Type in time'));
  await fireEvent(screen.getByLabelText('Hour'), 'focus');
  // One key at a time, added to what the field shows by then: "98" arrives as "9" and then "98",
  // which is above 23 and leaves "8".
  for (const key of keys) {
    const hour = screen.getByLabelText('Hour');
    await fireEvent.changeText(hour, `${hour.props.value}${key}`);
  }
  await fireEvent.press(screen.getByText('Ok'));
  expect(onConfirm).toHaveBeenCalledWith({ hours: expected, minutes: 10 });
});

test.each([
  ['9', '89'],
  ['10', '810'],
  ['10', '180'],
])('another tap into the field can leave the caret anywhere in "%s": 8 begins anew there, too', async (typed, text) => {
  await render(<ClockDialog hours={MORNING} minutes={10} onConfirm={jest.fn()} onDismiss={jest.fn()} />);
  await fireEvent.press(screen.getByLabelText('Type in time'));
  // The first text stands for what was typed, the second for the same with an 8 put before or
  // within it.
  for (const shown of [typed, text]) await fireEvent.changeText(screen.getByLabelText('Hour'), shown);
  expect(screen.getByLabelText('Hour').props.value).toBe('8');
});
