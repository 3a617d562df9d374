import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';

import { purchaseAmount, saleAmount } from '../backend/trade/billAmounts.ts';

// The back end refuses a bill that comes to another amount than its lines. These have lines with GST or a worth of half
// a paisa, which binary numbers hold a little above or below.
const line = {
  batch_gst_rate: 12, batch_primary_pack: 10, qty_packs: 0, qty_units: 0, sale_transaction_quantity: 0,
  sale_transaction_rate: 0, sale_transaction_item_discount: 0, sale_scheme_percent: 0,
};

test.each([
  ['3 packs', 1, 1, { qty_packs: 3, sale_transaction_rate: 60.34 }, 181.01],
  ['4 units of 6', 1, 1, { batch_primary_pack: 6, qty_units: 4, sale_transaction_rate: 1185.03 }, 790.01],
  ['loose units, 28 %', 1, 1, { batch_gst_rate: 28, batch_primary_pack: 15, qty_packs: 2, qty_units: 14, sale_transaction_rate: 1216.2 }, 3567.51],
  ['30 lines', 1, 30, { qty_packs: 3, sale_transaction_rate: 60.34 }, 5430.45],
  ['14 packs of a distributor', 2, 30, { batch_gst_rate: 5, sale_transaction_quantity: 14, sale_transaction_rate: 107.5, sale_transaction_item_discount: 2 }, 46459.2],
])('a sale of %s comes to the same amount on the phone and in the practice back end', (_, type, count, changes, amount) => {
  const lines = Array.from({ length: count }, () => ({ ...line, ...changes }));
  expect(new SalesAnalytics(type).calculateInvoiceSum(lines, 0, true)).toBe(amount);
  expect(saleAmount(lines, type === 1, true)).toBe(amount);
});

test('so does a purchase', () => {
  const bought = {
    batch_gst_rate: 5, purchase_transaction_quantity: 14, purchase_transaction_rate: 132.45,
    purchase_transaction_item_discount: 0, purchase_transaction_scheme: 0,
  };
  expect(new PurchasesAnalytics().calculateInvoiceSum([bought], 0, true)).toBe(1947.01);
  expect(purchaseAmount([bought], 0, true)).toBe(1947.01);
});
