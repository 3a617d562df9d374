/*
 * Checks the placing of the list as plain arithmetic, then the choice of a record through the
 * rendered dropdown.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { placeList } from './inputs/dropdownPlace';
import { MoleculeDropdown } from './MoleculeDropdown';

// The button is 56 high, so one at 100 ends at 156 and its list starts at 157. In the last case
// 414 + 146 = 560, exactly the lower limit.
test.each([
  ['below its button', 100, 3, { top: 157, height: 146 }],
  ['no higher than 200, with half a row to show that there are more', 100, 9, { top: 157, height: 170 }],
  ['moved up until every row can be reached', 480, 3, { top: 414, height: 146 }],
])('the list lies %s', (_, top, rows, place) => {
  expect(placeList({ top, bottom: top + 56 }, rows, { top: 24, bottom: 560 })).toEqual(place);
});

test('the chosen row is found by its label, and a tap hands back the record itself', async () => {
  const data = [{ qty: 10 }, { qty: 20 }];
  const select = jest.fn();
  // The selected item is a separate object with an equal `qty`, so a match by identity would fail
  // here.
  await render(<MoleculeDropdown data={data} bindLabel="qty" selectedItem={{ qty: 20 }} onSelect={select} />);
  await fireEvent.press(screen.getByRole('button', { name: '20' }));
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('20');
  await fireEvent.press(screen.getByRole('radio', { name: '10' }));
  // `toBe` demands the very object from `data`, not a copy or its label.
  expect(select.mock.calls[0][0]).toBe(data[0]);
  expect(screen.queryByRole('radio')).toBeNull();
});
