/*
 * Checks that expired units are taken off the stock shown.
 */
import { screen } from '@testing-library/react-native';

import { renderScreen } from '@test/renderScreen';

import { LineProduct } from './LineProduct';

// With 10 units to a pack, 1241 * 10 + 2 - 35 = 12377, which is 1237 packs and 7 units. In the
// second row 3 * 10 - 30 leaves nothing.
test.each([
  [{ number_of_packs: 1241, loose_units: 2, expired_qty: 35 }, '1237 Packs, 7 Units', 'In Stock'],
  [{ number_of_packs: 3, loose_units: 0, expired_qty: 30, is_expired: true }, '0 Packs', 'Expired'],
])('what has expired is no stock to sell: %j', async (stock, quantity, tag) => {
  const product = { is_in_stock: true, is_stock_in_out: true, medicine_primary_pack: 10, ...stock };
  await renderScreen(<LineProduct product={product} />);
  expect(screen.getByText(quantity)).toBeTruthy();
  expect(screen.getByText(tag)).toBeTruthy();
});
