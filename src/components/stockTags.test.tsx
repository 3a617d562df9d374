/*
 * Renders three small stock components with a few props each, and checks the words or the
 * accessibility label that they show.
 */
import { render, screen } from '@testing-library/react-native';

import { TagInStock } from './TagInStock';
import { TagMedicineRX } from './TagMedicineRX';
import { TransactionPacksUnits } from './TransactionPacksUnits';

// Expiry goes before stock: the last two rows read Expired with the stock flags and without them.
test.each([
  [{}, 'Not In Stock'],
  [{ is_in_stock: false, is_stock_in_out: true }, 'Not In Stock'],
  [{ is_in_stock: true, is_stock_in_out: true }, 'In Stock'],
  [{ is_in_stock: true, is_stock_in_out: false }, 'Stock Out'],
  [{ is_in_stock: true, is_stock_in_out: true, is_expired: true }, 'Expired'],
  [{ is_expired: true }, 'Expired'],
])('%j is tagged %s', async (product, label) => {
  await render(<TagInStock {...product} />);
  expect(screen.getByText(label)).toBeOnTheScreen();
});

// A count of null drops out of the text, so null and 5 read "5 Units", while `show_zero_packs`
// brings "0 Packs" back.
test.each([
  [{ stock_qty_packs: 3, stock_qty_units: 4 }, '3 Packs, 4 Units'],
  [{ stock_qty_packs: 0, stock_qty_units: 0 }, '0 Packs'],
  [{ stock_qty_packs: null, stock_qty_units: 5 }, '5 Units'],
  [{ stock_qty_packs: null, stock_qty_units: 0, show_zero_packs: true }, '0 Packs'],
])('%j reads %s', async (quantity, text) => {
  await render(<TransactionPacksUnits {...quantity} />);
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test('only what is sold freely has no prescription class', async () => {
  await render(
    <>
      <TagMedicineRX tag="OTC" />
      <TagMedicineRX tag="H1" />
    </>,
  );
  // Two tags are drawn and one label is found, so OTC has none.
  expect(screen.getAllByLabelText('On prescription')).toHaveLength(1);
  expect(screen.getByText('H1')).toBeOnTheScreen();
});
