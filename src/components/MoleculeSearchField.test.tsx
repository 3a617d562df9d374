/*
 * Drives the search box with fake timers, so that the 500 ms pause before a search can be checked
 * to the millisecond. Text goes in through the field found by its label, and the recorded calls of
 * the callbacks show which texts were reported and in what order. The cases are the pause itself,
 * values coming from the owner, and unmounting.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { passTime } from '@test/passTime';

import { MoleculeSearchField } from './MoleculeSearchField';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const box = () => screen.getByLabelText('Search');
const type = (text: string) => fireEvent.changeText(box(), text);

test('a burst of typing gives one search, and clearing gives one at once', async () => {
  const change = jest.fn();
  const search = jest.fn();
  await render(<MoleculeSearchField onChangeText={change} onTypeComplete={search} />);
  for (const text of ['m', 'mi', 'miv', 'mivo']) {
    await passTime(100);
    await type(text);
  }
  // Each letter comes 100 ms after the one before and restarts the wait, so only the last one
  // counts: nothing at 499 ms, one search at 500.
  await passTime(499);
  expect(search).not.toHaveBeenCalled();
  await passTime(1);
  expect(search.mock.calls).toEqual([['mivo']]);

  await type('mivo 6');
  await fireEvent.press(screen.getByRole('button', { name: 'Clear' }));
  await passTime(1000);
  expect(search.mock.calls).toEqual([['mivo'], ['']]);
  expect(change).toHaveBeenLastCalledWith('');
  expect(box()).toHaveDisplayValue('');
});

test('the echo of a search keeps the letters typed since; any other value replaces them', async () => {
  const search = jest.fn();
  const field = (value: string) => <MoleculeSearchField value={value} onTypeComplete={search} />;
  await render(field(''));
  await type('mi');
  await passTime(500);
  await type('mivo');
  await screen.rerender(field('mi'));
  expect(box()).toHaveDisplayValue('mivo');
  await passTime(500);
  expect(search.mock.calls).toEqual([['mi'], ['mivo']]);

  await type('mivo 6');
  await passTime(200);
  // This is not the last reported text, so it replaces "mivo 6", and the search pending for that,
  // 200 ms into its 500, must go.
  await screen.rerender(field('bravanox'));
  expect(box()).toHaveDisplayValue('bravanox');
  await passTime(1000);
  expect(search).toHaveBeenCalledTimes(2);

  // The text of an earlier search, chosen again from a list of recent ones.
  await screen.rerender(field('mivo'));
  // "mivo" was reported once, but "bravanox" has since become the last known value, so it counts
  // as new.
  expect(box()).toHaveDisplayValue('mivo');
});

test('a search that is pending when the box goes is dropped', async () => {
  const search = jest.fn();
  await render(<MoleculeSearchField onTypeComplete={search} />);
  await type('mi');
  await screen.unmount();
  await passTime(1000);
  expect(search).not.toHaveBeenCalled();
});
