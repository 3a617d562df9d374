/*
 * Drives the range drawer as a user would and checks what `onPress` receives on confirming. The
 * native range dialog is replaced by a stub that stores its props in `mockDialog`, so a test can
 * answer it with dates of its own. The second test rerenders with changed visibility to see when
 * an unconfirmed choice is dropped.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { MoleculeDateRangeSelector } from './MoleculeDateRangeSelector';

type Dialog = { onConfirm: (range: { startDate: Date; endDate: Date }) => void };
/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock".
 */
let mockDialog: Dialog | undefined;
jest.mock('@/platform/datePicker', () => ({
  RangeDialog: (props: Dialog) => {
    mockDialog = props;
    return null;
  },
}));

const onPress = jest.fn();
const drawer = (isModalVisible: boolean, selectedRange?: object) => (
  <MoleculeDateRangeSelector isModalVisible={isModalVisible} selectedRange={selectedRange} onPress={onPress} />
);
const confirm = () => fireEvent.press(screen.getByRole('button', { name: 'Confirm' }));

test('a preset or an own range is handed over on confirming', async () => {
  await render(drawer(true));
  await confirm();
  // With no range given and nothing chosen, confirming is still allowed and hands over an empty
  // option.
  expect(onPress).toHaveBeenLastCalledWith({});
  await fireEvent.press(screen.getByRole('radio', { name: /This month/ }));
  await confirm();
  expect(onPress).toHaveBeenLastCalledWith(expect.objectContaining({ option_id: 3, isCustom: false }));

  await fireEvent.press(screen.getByText('Custom'));
  // The title beside the custom radio button is plain text, so a tap on it opens no dialog.
  expect(mockDialog).toBeUndefined();
  await fireEvent.press(screen.getByRole('radio', { name: 'Custom' }));
  // Months count from zero, so 2 is March, as the expected text 05/03/2026 shows.
  const range = { startDate: new Date(2026, 2, 5), endDate: new Date(2026, 2, 9) };
  await act(async () => mockDialog?.onConfirm(range));
  expect(screen.getByText('05/03/2026 - 09/03/2026')).toBeOnTheScreen();
  await confirm();
  // The end date must reach the last millisecond of 9 March, or records from that day would fall
  // outside the range.
  const lastMoment = new Date(2026, 2, 9, 23, 59, 59, 999);
  expect(onPress).toHaveBeenLastCalledWith(
    expect.objectContaining({ option_id: 6, from_date: range.startDate, to_date: lastMoment }),
  );
});

test('a choice that was not confirmed is gone at the next opening; two bare dates are an own range', async () => {
  // A new object on each call, so the rerender below proves that ranges are compared by their
  // values and not by identity.
  const given = () => ({ from_date: '2026-03-05', to_date: '2026-03-09' });
  await render(drawer(true, given()));
  expect(screen.getByRole('radio', { checked: true, name: 'Custom' })).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('radio', { name: /Today/ }));
  await screen.rerender(drawer(true, given()));
  expect(screen.getByRole('radio', { checked: true, name: /Today/ })).toBeOnTheScreen();
  // Closing and reopening restores the given range, whereas the plain rerender above kept the
  // unconfirmed choice.
  await screen.rerender(drawer(false, given()));
  await screen.rerender(drawer(true, given()));
  expect(screen.getByRole('radio', { checked: true, name: 'Custom' })).toBeOnTheScreen();
  await confirm();
  expect(onPress).toHaveBeenLastCalledWith(
    expect.objectContaining({ from_date: new Date(2026, 2, 5), to_date: new Date(2026, 2, 9, 23, 59, 59, 999) }),
  );
});
