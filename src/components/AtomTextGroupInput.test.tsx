/*
 * Drives the field through an owner that stores each change and passes it back, since the field
 * takes its value from outside. The tests cover when typing counts as complete, how the shown text
 * relates to the owner's value, and how the field presents itself when it is required or opens
 * something. Fake timers make the wait before completion exact to the millisecond.
 */
import { useState, type ComponentProps } from 'react';
import { fireEvent, render, screen } from '@testing-library/react-native';

import { passTime } from '@test/passTime';

import { AtomTextGroupInput } from './AtomTextGroupInput';

type Props = ComponentProps<typeof AtomTextGroupInput>;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** An owner that keeps the value, after `keep` has had its say. */
function Owned({ keep = (text) => text, ...props }: Props & { keep?: (text: string) => string | number }) {
  // `inpValue` only starts the state. The stored value and the change handler stand after the
  // spread props and so win over any that a test passes.
  const [value, setValue] = useState(props.inpValue);
  return (
    <AtomTextGroupInput
      componentTitle="Name"
      inpKeyboardType="default"
      {...props}
      inpValue={value}
      onChangeText={(text) => setValue(keep(text))}
    />
  );
}

test('a burst of typing completes once, 400 ms after its last change, in the latest callback', async () => {
  const first = jest.fn();
  const latest = jest.fn();
  await render(<Owned onTypeComplete={first} />);
  // The changes come 100 ms apart, well within the 400 ms, so each has to start the wait anew.
  for (const text of ['m', 'mi', 'miv', 'mivo']) {
    await passTime(100);
    await fireEvent.changeText(screen.getByLabelText('Name'), text);
  }
  // The callback is swapped while the wait is running: a field that kept the one from the time of
  // typing would call `first`.
  await screen.rerender(<Owned onTypeComplete={latest} />);
  await passTime(399);
  expect(latest).not.toHaveBeenCalled();
  await passTime(1);
  expect(latest.mock.calls).toEqual([['mivo']]);
  expect(first).not.toHaveBeenCalled();
});

test('what is typed last is still completed when the field goes', async () => {
  const complete = jest.fn();
  await render(<Owned onTypeComplete={complete} />);
  await fireEvent.changeText(screen.getByLabelText('Name'), '12');
  // The field goes before its 400 ms are over, so the completion can't be left to the timer. The
  // 1000 ms that follow show that it doesn't come a second time.
  await screen.unmount();
  await passTime(1000);
  expect(complete.mock.calls).toEqual([['12']]);
});

test('the field shows what its owner makes of the text, and the unit only at rest', async () => {
  // This owner drops all but digits, so `1x2` comes back as `12`. The start value 0 also shows
  // that a zero is drawn like any other number and not taken for an empty field.
  await render(<Owned inpValue={0} inputSuffix="%" keep={(text) => text.replace(/\D/g, '')} />);
  const field = screen.getByLabelText('Name');
  expect(field).toHaveDisplayValue('0%');
  await fireEvent(field, 'focus');
  expect(field).toHaveDisplayValue('0');
  await fireEvent.changeText(field, '1x2');
  expect(field).toHaveDisplayValue('12');
  await fireEvent(field, 'blur');
  expect(field).toHaveDisplayValue('12%');
});

test('a number field shows what is typed as long as its owner holds that number', async () => {
  // To this owner `12`, `12.` and `12.0` are the same number. A field that drew only the number
  // would swallow the point, and `12.05` could never be typed.
  await render(<Owned inpValue={1} inpKeyboardType="numeric" keep={Number} />);
  const field = screen.getByLabelText('Name');
  for (const [typed, shown] of [
    ['1,2', '12'],
    ['12.', '12.'],
    ['12.0', '12.0'],
    ['12.05', '12.05'],
    ['', ''],
    ['.', '.'],
    ['.5', '.5'],
  ]) {
    await fireEvent.changeText(field, typed);
    expect(field).toHaveDisplayValue(shown);
  }
  // At rest the owner's number replaces the typed text, so `.5` turns into `0.5`.
  await fireEvent(field, 'blur');
  expect(field).toHaveDisplayValue('0.5');
});

test('a required field that is emptied says so until it is filled', async () => {
  await render(<Owned isRequired inpValue="a" />);
  const field = screen.getByLabelText('Name');
  // The message follows from the change itself; no blur is needed.
  await fireEvent.changeText(field, '');
  expect(screen.getByText('cannot be empty')).toBeOnTheScreen();
  await fireEvent.changeText(field, 'b');
  expect(screen.queryByText('cannot be empty')).toBeNull();
});

test('a field that opens something is a button, and none while disabled', async () => {
  const open = jest.fn();
  const field = <AtomTextGroupInput componentTitle="Party" isKeyboardOpenOnClick inpPlaceholder="Search" onPress={open} />;
  await render(field);
  // The button's name joins the title with what the field shows: the placeholder while it is
  // empty, the value once there is one.
  await fireEvent.press(screen.getByRole('button', { name: 'Party, Search' }));
  expect(open).toHaveBeenCalledTimes(1);
  await screen.rerender(
    <AtomTextGroupInput componentTitle="Party" isKeyboardOpenOnClick isDisabled inpValue="Asha" onPress={open} />,
  );
  expect(screen.getByRole('button', { name: 'Party, Asha' })).toBeDisabled();
});
