import { withTyped } from '@/core/sales/linePrice';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { store } from '@/store';
import { addNewSale, addUpdateProduct, type SaleLine } from '@/store/addSale';

import { stockText, toScannedLine, withQuantity } from './scannedLine';

const retail = { isRetail: true, amounts: new SalesAnalytics(1), settings: {} };
const trade = { isRetail: false, amounts: new SalesAnalytics(2), settings: {} };
const line = (available_for_sale: number) => ({ batch_id: 1, batch_primary_pack: 10, available_for_sale }) as SaleLine;

test.each([
  [40, 1, 15, retail, { qty_packs: 2, qty_units: 5 }],
  [20, 1, 15, retail, 'Available 2 packs and 0 units'],
  [0, 1, 0, retail, 'There are no available quantity'],
  [11, 10, 2, trade, 'Available 11 Qty'],
  [12, 10, 2, trade, { sale_transaction_quantity: 10, sale_transaction_free_quantity: 2 }],
])('of %d, %d and %d: case %#', (available, first, second, context, expected) => {
  const result = withQuantity(line(available), first, second, context, []);
  if (typeof expected === 'string') expect(result).toBe(expected);
  else expect(result).toMatchObject(expected);
});

test('what another line has of the same batch is not there', () => {
  const other = { ...line(40), qty_packs: 2, qty_units: 5 };
  expect(withQuantity(line(40), 2, 0, retail, [other, { ...other, batch_id: 2 }])).toBe('Available 1 packs and 5 units');
});

test('only a number that comes with a scanned batch is its discount', () => {
  const batch = { batch_id: 1, batch_mrp: 100, batch_sale_rate: 80, batch_price_to_retailer: 70 };
  expect(toScannedLine({ ...batch, sale_transaction_item_discount: 0 }, retail, [])).toMatchObject({
    sale_transaction_rate: 100,
  });
  expect(toScannedLine({ ...batch, sale_transaction_item_discount: '0' }, retail, [])).toMatchObject({
    sale_transaction_rate: 80,
    product_discount: 20,
  });
  expect(toScannedLine(batch, trade, [])).toMatchObject({ sale_transaction_rate: 70 });
});

test('a scanned pack has the only discount that its product allows, and its scheme', () => {
  const batch = { batch_id: 1, batch_mrp: 100, batch_sale_rate: 100, sale_scheme_qty: 2, sale_scheme_free_qty: 1 };
  const fixed = { ...batch, min_sale_discount: 10, max_sale_discount: 10 };
  expect(toScannedLine(fixed, retail, [])).toMatchObject({ sale_transaction_rate: 90, product_discount: 10 });
  expect(toScannedLine(batch, trade, [])).toMatchObject({ sale_scheme_quantity: 2, sale_scheme_percent: 33.33 });
});

test.each([
  ['a pharmacy', 1, retail, { discount: '18' }, { qty_packs: 1, sale_transaction_rate: 82 }, { sale_transaction_rate: 100 }],
  [
    'a distributor',
    2,
    trade,
    { rate: '60', discount: '8', scheme: { sale_scheme_quantity: 10, sale_scheme_free_quantity: 1 } },
    { sale_transaction_quantity: 1, sale_transaction_rate: '60', sale_transaction_item_discount: '8', sale_scheme_percent: 9.09 },
    { sale_transaction_rate: 70, sale_scheme_percent: undefined },
  ],
])(
  'a scanned pack of another batch costs what was typed first on the bill of %s, but not what a saved line has',
  (_, business_type_id, context, typed, agreed, offered) => {
    const batches = [1, 2, 3].map((batch_id) => ({ batch_id, stock_id: 3, batch_mrp: 100, batch_price_to_retailer: 70 }));
    const billed = withTyped({ ...batches[0], typed: {} } as SaleLine, typed, context);
    const saved = { ...billed, saved_discount: 18 };
    const other = withTyped({ ...batches[1], typed: {} } as SaleLine, { discount: 5 }, context);
    for (const [lines, expected] of [
      [[saved, billed, other], agreed],
      [[saved], offered],
    ] as const) {
      store.dispatch(addNewSale());
      const batchDetail = toScannedLine({ ...batches[2]!, qty_packs: 1, qty_units: 0 }, context, [...lines]);
      store.dispatch(addUpdateProduct({ business: { business_type_id }, batchDetail }));
      expect(store.getState().addSale.products_sold).toMatchObject([{ batch_id: 3, ...expected }]);
    }
  },
);

test('the stock is that of the batch, not that of the whole product', () => {
  const wholeItem = { stock_qty_packs: 43, stock_qty_units: 8 };
  expect(stockText({ ...wholeItem, number_of_packs: 14, loose_units: 5 })).toBe('14 packs 5 units');
  expect(stockText({ ...wholeItem, number_of_packs: 144 })).toBe('144 packs');
  expect(stockText({ stock_qty_packs: 6, stock_qty_units: 0 })).toBe('6 packs');
});
