/*
 * Checks, through the field's events alone, which codes `Otp` reports and in what order, beginning
 * with the empty one on mounting.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { Otp } from './Otp';

test('every change is reported, without the spaces of a pasted code, and a press on a cell clears from there on', async () => {
  const isOtpFilled = jest.fn();
  await render(<Otp isOtpFilled={isOtpFilled} />);
  const field = screen.getByLabelText('Enter OTP');
  await fireEvent.changeText(field, ' 123 456');
  // A cell with its gap takes 48 or 56, so 130 falls on the third cell and two digits stay.
  await fireEvent(field, 'press', { nativeEvent: { locationX: 130 } });
  await fireEvent.changeText(field, '129');
  await fireEvent(field, 'press', { nativeEvent: { locationX: 3 } });
  expect(isOtpFilled.mock.calls.flat()).toEqual(['', '123456', '12', '129', '']);
});
