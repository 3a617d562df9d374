import type { BatchShare } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { priced, withDiscount } from '@/core/sales/linePrice';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { getQtyAndFreeQtyConsideringScheme } from '@/core/values/scheme';
import type { SaleLine } from '@/store/addSale';

import { spread } from '../../../../backend/trade/allocation.ts';
import {
  addAllocated,
  addLine,
  allocatedTo,
  asBilled,
  givingWay,
  replacedText,
  replaceLine,
  toSpread,
  withLineAt,
} from './billLines';
import { ownPacksOf, withFreePacks, withSchemeQuantities } from './freePacks';
import { DiscountType, fits, inPercent, takenBy, type LineForm } from './saleLine';

const retail: LineContext = { isRetail: true, amounts: new SalesAnalytics(1), settings: {} };
const whole: LineContext = { isRetail: false, amounts: new SalesAnalytics(2), settings: { add_scheme_wrt_sale_qty: true } };

const read = (figure: unknown) => Number(figure ?? 0);
const quantityOf = ({ batch_id, ...line }: LineForm) => ({
  batch_id: read(batch_id),
  qty_packs: read(line.qty_packs),
  qty_units: read(line.qty_units),
  billed: read(line.sale_transaction_quantity),
  free: read(line.sale_transaction_free_quantity),
});

/** The lines after one was added, or changed in its place; nothing where the shelf has too little. `stock` names a line out of each batch. */
function saved(lines: SaleLine[], line: LineForm, at: number | undefined, context: LineContext, stock: LineForm[]) {
  const { line: asked, others } = toSpread(lines, line, at, context);
  const beside = others.filter((other) => other !== undefined);
  if (fits(line, beside, context))
    return at === undefined ? addLine(lines, line, context) : replaceLine(lines, at, line, context);
  const existing = beside.filter(({ stock_id }) => stock_id === line.stock_id).map(quantityOf);
  const item = { isRetailer: context.isRetail, batch_primary_pack: read(line.batch_primary_pack) };
  const { shares, left } = spread(stock as never[], quantityOf(asked), existing, item);
  return left > 0 ? undefined : addAllocated(lines, shares as BatchShare[], line, at, context);
}

type Sold = [batch_id: number, packs: number, units: number];
const product = { stock_id: 3, batch_mrp: 100, batch_sale_rate: 100, batch_primary_pack: 10, typed: {} };

// oxfmt-ignore
test.each<[string, Sold[], Sold, Sold[], at: number | undefined, settings?: LineContext['settings']]>([
  ['more of two batches', [[1, 2, 0], [2, 1, 0]], [1, 4, 0], [[1, 2, 0], [2, 2, 0]], undefined],
  ['fewer than from one of them', [[1, 2, 0], [2, 1, 0]], [1, 1, 0], [[1, 1, 0]], undefined],
  ['more than one of them has, from the other', [[1, 2, 0], [2, 1, 0]], [2, 7, 0], [[2, 6, 0], [1, 1, 0]], undefined],
  ['packs of a batch that has only loose units', [[2, 1, 0]], [3, 2, 0], [[1, 2, 0]], undefined],
  ['packs of such a batch, where the shop sells beyond its stock', [[2, 1, 0]], [3, 2, 0], [[2, 1, 0], [3, 2, 0]], undefined, { show_zero_qty_batches: true }],
  ['a pack and loose units', [[2, 1, 0]], [3, 1, 4], [[3, 0, 4], [1, 1, 0]], undefined],
  ['loose units of another batch, which has them', [[2, 1, 0]], [3, 0, 4], [[2, 1, 0], [3, 0, 4]], undefined],
  ['packs of another batch, which has them', [[1, 2, 0]], [2, 6, 0], [[1, 2, 0], [2, 6, 0]], undefined],
  ['more packs than another batch has, which is beside', [[1, 1, 0]], [2, 7, 0], [[1, 2, 0], [2, 6, 0]], undefined],
  ['more loose units than another batch has', [[1, 1, 0]], [3, 0, 5], [[1, 1, 1], [3, 0, 4]], undefined],
  ['all there is, with the last strips cut', [[1, 2, 0]], [3, 9, 0], [[3, 0, 4], [1, 2, 3], [2, 6, 3]], undefined],
  ['in one line, beside which the other stays', [[1, 2, 0], [2, 1, 0]], [1, 4, 0], [[1, 2, 0], [2, 3, 0]], 0],
])('a product on the bill is billed again: %s', (_, billed, typed, expected, at, settings = {}) => {
  const stock = [[1, 23], [2, 63], [3, 4]].map(([batch_id, available_for_sale]) => ({ ...product, batch_id, available_for_sale }));
  const lineOf = ([batch_id, qty_packs, qty_units]: Sold) =>
    priced({ ...stock[batch_id - 1], qty_packs, qty_units }, retail) as SaleLine;
  const other = { ...lineOf([1, 5, 0]), batch_id: 9, stock_id: 4 };
  const after = saved([...billed.map(lineOf), other], lineOf(typed), at, { ...retail, settings }, stock)!;
  expect(after).toContain(other);
  expect(after.filter((line) => line !== other).map((line) => [line.batch_id, line.qty_packs, line.qty_units])).toEqual(expected);
});

test.each([
  [
    'on a line of their own where another one of their batch has another price',
    12,
    [
      [1, 5, 82],
      [2, 1, 88],
      [2, 2, 82],
    ],
  ],
  [
    'on that one where it has the same',
    '18',
    [
      [1, 5, 82],
      [2, 3, 82],
    ],
  ],
])('packs that a line takes of another batch cost what was agreed on it, %s', (_, discount, expected) => {
  const stock = [1, 2].map((batch_id) => ({ ...product, batch_id, available_for_sale: 50, qty_packs: 1, qty_units: 0 }));
  const [line, other] = stock.map((one) => withDiscount(one, discount, retail) as SaleLine);
  const grown = { ...withDiscount(line, 18, retail), qty_packs: 7 };
  const after = saved([line, other], grown, 0, retail, stock)!;
  expect(after.map((one) => [one.batch_id, one.qty_packs, one.sale_transaction_rate])).toEqual(expected);
});

test('rupees off a line are off all that it takes, also of a batch whose line has the same discount', () => {
  const trade = { ...whole, settings: {} };
  const shares = [1, 2].map((batch_id) => ({
    ...product,
    batch_id,
    batch_price_to_retailer: 100,
    sale_transaction_quantity: 10,
  }));
  const lines = shares.map((share) => withDiscount(share, 5, trade) as SaleLine);
  // 10 packs of the second batch are on the bill, and the first line takes another 10.
  const spreadOver = [shares[0], { ...shares[1], sale_transaction_quantity: 20 }];
  const typed = { ...withDiscount(lines[0], '100', trade), sale_transaction_quantity: 20 };
  const own = allocatedTo(lines, spreadOver, inPercent(typed, DiscountType.amount, trade), 0, trade);
  const after = addAllocated(lines, spreadOver, inPercent(typed, DiscountType.amount, trade, own), 0, trade);
  expect(trade.amounts.calculateDiscountSum(after)).toBe(50 + 100);
});

type Told = Partial<Omit<SaleLine, 'batch_id'>> & { batch_id: number };
const priceScheme: LineContext = { ...whole, settings: {} };
const asOffered = { sale_transaction_quantity: 10, batch_price_to_retailer: 10, sale_transaction_rate: 10 };
const agreed = {
  ...asOffered,
  sale_transaction_rate: '9',
  sale_scheme_quantity: 10,
  sale_scheme_free_quantity: '2',
  sale_scheme_percent: 16.67,
};
// oxfmt-ignore
test.each<[string, Told[], Partial<LineForm>, string | undefined, context?: LineContext]>([
  ['with its discount', [{ batch_id: 1, qty_packs: 2, sale_transaction_item_discount: '12' }], {}, '2 packs, 12 % off. What you add takes their place.'],
  ['one pack', [{ batch_id: 1, qty_packs: 1 }], {}, '1 pack. What you add takes its place.'],
  ['on several lines', [{ batch_id: 1, qty_packs: 2, qty_units: 5, sale_transaction_item_discount: 5 }, { batch_id: 2, qty_packs: 1 }], {}, '3 packs 5 units, up to 5 % off. What you add takes their place.'],
  ['of a batch that stays beside the new line', [{ batch_id: 2, qty_packs: 1 }], {}, '1 pack. What you add comes on top.'],
  ['while the new line’s batch has only loose units', [{ batch_id: 2, qty_packs: 1 }], { available_for_sale: 4 }, '1 pack. What you add takes its place.'],
  ['beside such units, once they are typed', [{ batch_id: 2, qty_packs: 1 }], { available_for_sale: 4, qty_units: '3' }, '1 pack. What you add comes on top.'],
  ['with free packs', [{ batch_id: 1, sale_transaction_quantity: 10, sale_transaction_free_quantity: 1 }], {}, '10 packs, 1 free. What you add takes their place.', whole],
  ['with what was agreed for it', [{ batch_id: 1, ...agreed, sale_transaction_item_discount: 5 }], {}, '10 packs at ₹9.00, scheme 10 + 2, 5 % off. What you add takes their place.', priceScheme],
  ['with what is agreed for one of two lines', [{ batch_id: 1, ...agreed }, { batch_id: 2, ...asOffered }], {}, '20 packs at ₹9.00 and ₹10.00, scheme 10 + 2. What you add takes their place.', priceScheme],
  ['at the price of its batch', [{ batch_id: 1, ...asOffered }], {}, '10 packs. What you add takes their place.', priceScheme],
  ['another product', [{ batch_id: 1, stock_id: 4, qty_packs: 1 }], {}, undefined],
])('what becomes of the lines of a product is told before a new one is typed: %s', (_, billed, typed, expected, context = retail) => {
  const shelf = { ...product, available_for_sale: 50 };
  const lines = billed.map((line) => ({ ...shelf, ...line }) as SaleLine);
  expect(replacedText(lines, { ...shelf, batch_id: 1, ...typed }, context)).toBe(expected && `On this bill: ${expected}`);
});

test('what is added for a batch that somebody else has sold takes its place', () => {
  const [gone, offered] = [2, 50].map((available_for_sale, at) => ({
    ...product,
    batch_id: at + 1,
    available_for_sale,
    qty_packs: 3,
  }));
  expect(addLine([gone as SaleLine], offered, retail)).toMatchObject([{ batch_id: 2, qty_packs: 3 }]);
});

type Packs = [billed: number, free: number];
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
    sale_transaction_rate: 1,
  }) as SaleLine;
const packsOf = (lines: LineForm[]) => lines.map(quantityOf).map(({ billed, free }): Packs => [billed, free]);
const sum = (figures: number[]) => figures.reduce((total, figure) => total + figure, 0);
const isOf = (batch_id: number) => (line: SaleLine) => line.batch_id === batch_id;

test.each(['f', 'fh', 'fhq'])('whatever is done to its lines, a product has the free packs that it earns (%s)', (type) => {
  const context = { ...whole, settings: { ...whole.settings, sale_scheme_type: type } };
  let seed = 7;
  const random = (below: number) => (seed = (seed * 48271) % 2147483647) % below;

  /** The lines after a random deed, and how many more packs are billed by it. */
  function changed(lines: SaleLine[], stock: number[]): [SaleLine[], number] {
    const at = random(lines.length + 1);
    const old = lines[at] as SaleLine | undefined;
    const batch_id = Number(old?.batch_id ?? random(stock.length));
    const ofBatch = lines.filter(isOf(batch_id));
    const deed = random(4);
    if (deed === 0 && old) return [withLineAt(lines, at, undefined, context), -ownPacksOf(old)];
    if (deed === 1) {
      if (sum(packsOf(ofBatch).flat()) >= stock[batch_id]) return [lines, 0];
      const [known = lineOf(batch_id, stock[batch_id], [0, 0])] = ofBatch;
      const grown = { ...known, sale_transaction_quantity: Number(known.sale_transaction_quantity) + 1 };
      const after = ofBatch.length > 0 ? lines.map((line) => (line === known ? grown : line)) : [...lines, grown];
      return [withFreePacks(after, grown, context), 1];
    }
    const packs = 1 + random(40);
    const index = deed === 2 && old ? at : undefined;
    const line = asBilled(lines, withSchemeQuantities(lineOf(batch_id, stock[batch_id], [packs, 0]), context), index, context);
    const more = packs - sum(givingWay(lines, line, index, context).map(ownPacksOf));
    const shelf = stock.map((available, id) => lineOf(id, available, [0, 0]));
    const after = saved(lines, line, index, context, shelf);
    // The drawer has shown what the bill gives. A line that is spread takes along all free packs.
    if (after && takenBy([line], 1, context) <= stock[batch_id]) expect(packsOf(after)).toContainEqual(packsOf([line])[0]);
    else if (after) expect(packsOf([line])[0][1]).toBe(sum(packsOf(after).map(([, free]) => free)));
    return after ? [after, more] : [lines, 0];
  }

  for (let bill = 0; bill < 200; bill++) {
    const stock = Array.from({ length: 3 }, () => 5 + random(40));
    const told = [stock.join()];
    let lines: SaleLine[] = [];
    let ordered = 0;
    for (let step = 0; step < 8; step++) {
      const [after, more] = changed(lines, stock);
      lines = after;
      ordered += more;
      const packs = packsOf(lines);
      told.push(packs.map((each) => each.join('+')).join(' '));
      const room = sum(stock.filter((_, batch_id) => lines.some(isOf(batch_id)))) - ordered;
      const free = Math.min(getQtyAndFreeQtyConsideringScheme(ordered, 0, scheme, context.settings).free_qty, room);
      const together = [0, 1].map((figure) => sum(packs.map((each) => each[figure])));
      expect({ told, together }).toEqual({ told, together: [ordered + Math.ceil(free) - free, free] });
      expect(packs.every((each) => Number.isInteger(sum(each)) && sum(each) > 0)).toBe(true);
    }
  }
});
