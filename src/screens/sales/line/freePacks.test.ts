import type { BatchShare } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import type { SaleLine } from '@/store/addSale';

import { addAllocated, addLine, replaceLine, withLineAt } from './billLines';
import { withFreeAsEarned, withFreePacks, withSchemeQuantities } from './freePacks';
import { withOffers } from './saleOffers';

type Packs = [billed: number, free: number];
const whole: LineContext = {
  isRetail: false,
  amounts: new SalesAnalytics(2),
  settings: { add_scheme_wrt_sale_qty: true, sale_scheme_type: 'f' },
};
const scheme = { temp_transaction_scheme_quantity: 10, temp_transaction_scheme_free_quantity: 1 };
const lineOf = (batch_id: number, available_for_sale: number, [billed, free]: Packs) =>
  ({
    ...scheme,
    sale_scheme_qty: 10,
    sale_scheme_free_qty: 1,
    stock_id: 3,
    batch_id,
    available_for_sale,
    sale_transaction_quantity: billed,
    sale_transaction_free_quantity: free,
  }) as SaleLine;
const packsOf = (lines: SaleLine[]) =>
  lines.map((line) => [line.sale_transaction_quantity, line.sale_transaction_free_quantity] as Packs);

/** As a saved bill brings them. */
const billOf = (packs: Packs[], stock: number[] = []) =>
  withFreeAsEarned(
    packs.map((each, index) => ({ ...lineOf(index + 1, stock[index] ?? 100, each), typed: { free: true } })),
    whole,
  );

/** As the editor brings it: with the free packs that the line earns alone, unless they are typed. */
const edited = (index: number, billed: number, free?: number) => (lines: SaleLine[]) => {
  const line = { ...lines[index], sale_transaction_quantity: billed, sale_transaction_free_quantity: free };
  const changed = free === undefined ? withSchemeQuantities(line, whole) : { ...line, typed: { free: true } };
  return replaceLine(lines, index, changed, whole);
};
/** A saved line for which its batch has too little. */
const spread = (lines: SaleLine[], ...packs: Packs[]) => {
  const shares = packs.map((each, index) => lineOf(index + 1, 100, each)) as BatchShare[];
  return addAllocated(lines, shares, { ...lines[0], saved_discount: 0 }, 0, whole);
};
const deleted = (index: number) => (lines: SaleLine[]) => withLineAt(lines, index, undefined, whole);
const added = (billed: number, batch_id: number) => (lines: SaleLine[]) =>
  addLine(lines, withSchemeQuantities(lineOf(batch_id, 100, [billed, 0]), whole), whole);
const scanned = ([line, ...others]: SaleLine[]) => {
  const grown = { ...line, sale_transaction_quantity: Number(line.sale_transaction_quantity) + 1 };
  return withFreePacks([grown, ...others], grown, whole);
};

// oxfmt-ignore
test.each<[string, Packs[], (lines: SaleLine[]) => SaleLine[], Packs[], number[]?]>([
  ['deleted beside a free pack that both earned', [[5, 0], [6, 1]], deleted(0), [[6, 0]]],
  ['reduced beside a free pack that both earned', [[9, 0], [11, 2]], edited(0, 1), [[1, 0], [11, 1]]],
  ['reduced, which earned one alone', [[15, 1], [5, 1]], edited(0, 10), [[10, 1], [5, 0]]],
  ['increased', [[20, 0], [10, 3]], edited(1, 12), [[20, 0], [12, 3]], [20]],
  ['deleted, which had the free packs of the other', [[31, 0], [1, 3]], deleted(1), [[31, 3]]],
  ['deleted, where the other batch has no more', [[31, 0], [1, 3]], deleted(1), [[31, 2]], [33]],
  ['reduced beside free packs alone', [[85, 5], [0, 3]], edited(0, 20), [[20, 2]], [90]],
  ['reduced beside one that is billed, too', [[90, 0], [15, 10]], edited(0, 20), [[20, 2], [15, 1]], [90]],
  ['deleted beside free packs alone', [[85, 5], [0, 3]], deleted(0), [], [90]],
  ['spread over two batches, and reduced', [[10, 1]], (lines) => edited(0, 5)(spread(lines, [60, 0], [90, 15])), [[5, 0], [90, 9]]],
  ['added again', [[85, 5], [0, 3]], added(9, 1), [[9, 0]], [90]],
  ['added from another batch', [[5, 0]], added(6, 2), [[5, 0], [6, 1]]],
  ['repriced', [[5, 1], [6, 0]], edited(1, 6), [[5, 1], [6, 0]]],
  ['given fewer free packs', [[5, 0], [6, 1]], edited(1, 6, 0), [[5, 0], [6, 0]]],
  ['given fewer beside free packs alone', [[85, 5], [0, 3]], edited(0, 85, 4), [[85, 4], [0, 3]], [90]],
  ['scanned', [[9, 0], [10, 1]], scanned, [[10, 1], [10, 1]]],
  ['scanned after some were typed', [[9, 5]], scanned, [[10, 5]]],
  ['reduced beside typed free packs', [[85, 5], [0, 10]], edited(0, 20), [[20, 2], [0, 10]]],
  ['deleted beside typed free packs', [[5, 0], [6, 3]], deleted(0), [[6, 3]]],
])('the free packs of a product after a line was %s', (_, packs, change, expected, stock = []) => {
  const lines = billOf(packs, stock);
  expect(packsOf(change(lines))).toEqual(expected);
});

test('a line with a lower price, another scheme or another product has its own free packs', () => {
  const others = [{ sale_scheme_percent: 9 }, { temp_transaction_scheme_quantity: 5 }, { stock_id: 4 }].map((own, index) => ({
    ...lineOf(index + 2, 100, [9, 0]),
    ...own,
  }));
  expect(packsOf(edited(0, 11)([lineOf(1, 100, [1, 0]), ...others]))).toEqual([
    [11, 1],
    [9, 0],
    [9, 0],
    [9, 0],
  ]);
});

test.each<[string, Packs]>([
  ['typed', [10, 2]],
  ['none', [10, 0]],
])('a line from before its product had a scheme keeps its free packs while only its price changes: %s', (_, packs) => {
  const old: SaleLine = {
    ...lineOf(1, 100, packs),
    temp_transaction_scheme_quantity: undefined,
    temp_transaction_scheme_free_quantity: undefined,
  };
  const repriced = (lines: SaleLine[], sale_transaction_rate: number) =>
    replaceLine(lines, 0, { ...lines[0], sale_transaction_rate }, whole);
  expect(packsOf(repriced(repriced([old], 8), 9))).toEqual([packs]);
});

// oxfmt-ignore
test.each<[string, Packs[], number, Packs[], Partial<LineContext>?]>([
  ['gives more', [[12, 1], [8, 1]], 2, [[12, 4], [8, 0]]],
  ['ends', [[12, 1], [8, 1]], 0, [[12, 0], [8, 0]]],
  ['ends beside typed free packs', [[12, 3]], 0, [[12, 3]]],
  ['lowers the price instead', [[12, 1], [8, 1]], 1, [[12, 0], [8, 0]], { settings: {} }],
  ['lowers the price, and free packs were typed', [[12, 3]], 1, [[12, 3]], { settings: {} }],
])('a bill whose scheme changed meanwhile has the free packs that it gives now: it %s', (_, packs, sale_scheme_free_qty, expected, changes = {}) => {
  const products_sold = billOf(packs);
  const offers = packs.map((each, index) => ({ batch_id: index + 1, sale_scheme_qty: 10, sale_scheme_free_qty }));
  expect(packsOf(withOffers(products_sold, offers, { ...whole, ...changes }))).toEqual(expected);
});
