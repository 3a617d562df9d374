import type { BatchShare, StockBatch } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { priced, withDiscount, withOffer, withRate } from '@/core/sales/linePrice';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import type { SaleLine } from '@/store/addSale';

import { fromDetails } from '../bill/savedSale';
import { addAllocated, addLine, replaceLine } from './billLines';
import { withSchemeQuantities } from './freePacks';
import { DiscountType, fits, inPercent, refusalOf, stockForLine, withBatchesAgain, withNumbers, type LineForm } from './saleLine';
import { withOffers } from './saleOffers';

const retail: LineContext = { isRetail: true, amounts: new SalesAnalytics(1), settings: {} };
const trade: LineContext = { isRetail: false, amounts: new SalesAnalytics(2), settings: {} };
const tradeByScheme = { ...trade, settings: { add_scheme_wrt_sale_qty: true, sale_scheme_type: 'f' } };
const limited = { ...retail, isRangeHeld: true };
const locked = { ...limited, isLocked: true };

const batch = { batch_id: 1, batch_no: 'B1', batch_mrp: 100, batch_primary_pack: 10, available_for_sale: 40 };
const product = { medicine_id: 7, medicine_name: 'Mivo', stock_id: 3, hsn_code: '3004' };
const line: LineForm = {
  ...product,
  ...batch,
  typed: { discount: 10 },
  sale_transaction_rate: 90,
  sale_transaction_item_discount: 10,
  product_discount: 10,
};
const batchWith = (batch_sale_rate: number, changes: StockBatch = {}): StockBatch => ({ ...batch, batch_sale_rate, ...changes });
const packs = (qty_packs: LineForm['qty_packs'], qty_units: LineForm['qty_units'] = '') => ({ ...line, qty_packs, qty_units });
/** As a bill was saved with it, before the product had the limits of today. */
const savedAs = (sold: LineForm) =>
  fromDetails({ products_sold: [{ ...sold, sale_line_id: 8, typed: undefined } as SaleLine] }).products_sold![0] as LineForm;
const saved = savedAs(line);
const billed = (sale_transaction_quantity: number | string, sale_transaction_free_quantity: number | string = '') => ({
  ...line,
  sale_transaction_quantity,
  sale_transaction_free_quantity,
});
/** A new line, and what becomes of it when these offers follow on each other. */
const offered = (offers: StockBatch[], context = retail, change: (line: LineForm) => LineForm = (one) => one) => {
  const [first, ...others] = offers;
  const changed = change(withOffer<LineForm>({ ...product, typed: {} }, first, context));
  return others.reduce((one, other) => withOffer(one, other, context), changed);
};
const typing =
  (set: typeof withRate, text: string, context = retail) =>
  (one: LineForm) =>
    set(one, text, context);
const DOUBLED = { batch_mrp: 200 };

// oxfmt-ignore
test.each<[string, Partial<LineForm>, number | string | undefined, number | string | undefined]>([
  ['the rate moves the discount', withRate(line, '87.5', retail), '87.5', 12.5],
  ['the discount moves the rate, and stays as typed', withDiscount(line, '12.', retail), 88, '12.'],
  ['an emptied discount gives the MRP', withDiscount(line, '', retail), 100, ''],
  ['a discount of 0 that comes with the batch', offered([batchWith(80, { sale_transaction_item_discount: 0 })]), 100, 0],
  ['the rate of a batch without a discount', offered([batchWith(80)]), 80, 20],
  ['a batch without a rate, which could not be sold otherwise', offered([batch], locked), 100, 0],
  ['a distributor', offered([{ ...batch, batch_price_to_retailer: 70, sale_transaction_item_discount: 5 }], trade), 70, 5],
  ['a price that nobody typed follows its batch, more than once', offered([batchWith(90), batchWith(80), batchWith(70)]), 70, 30],
  ['a price that nobody typed follows the customer', offered([batchWith(90), batchWith(95, { sale_transaction_item_discount: 16 })]), 84, 16],
  ['and leaves him again', offered([batchWith(90, { sale_transaction_item_discount: 10 }), batchWith(80)]), 80, 20],
  ['a typed price of the batch stays when that costs more', offered([batchWith(90), batchWith(95)], retail, typing(withRate, '90')), '90', 10],
  ['a corrected MRP leaves a typed discount', offered([batchWith(90), batchWith(90, DOUBLED)], retail, typing(withDiscount, '15')), 170, '15'],
  ['a corrected MRP leaves a typed rate that is within it', offered([batchWith(90), batchWith(90, DOUBLED)], retail, typing(withRate, '85')), '85', 57.5],
  ['a corrected MRP takes a typed rate above it along', offered([batchWith(90), batchWith(70, { batch_mrp: 80 })], retail, typing(withRate, '85')), 68, 15],
  ['a batch as it was leaves what is typed', offered([batchWith(90), batchWith(90)], retail, typing(withRate, '110')), '110', -10],
  ['an older draft, which does not say what was typed', withOffer({ ...line, typed: undefined }, batchWith(95), retail), 90, 10],
  ['the only discount of a product', offered([batchWith(100, { min_sale_discount: 10, max_sale_discount: 10 })]), 90, 10],
  ["the shop's own price below the range", offered([batchWith(90, { min_sale_discount: 12, max_sale_discount: 20 })], locked), 90, 10],
  ["the shop's own price above the range", offered([batchWith(90, { max_sale_discount: 5 })], locked), 90, 10],
  ['a price that was typed before discounts were locked', offered([batchWith(90), batchWith(90)], locked, typing(withRate, '85')), 90, 10],
  ['a locked discount of a saved bill above the range', priced({ ...saved, max_sale_discount: 5 }, locked), 90, 10],
  ['a locked discount of a saved bill below the range', priced({ ...saved, min_sale_discount: 15, max_sale_discount: 15 }, locked), 90, 10],
  ['a gift of a saved bill stays for whom discounts are locked', withBatchesAgain({ ...saved, batches: [batchWith(100)] }, [batchWith(200, DOUBLED)], locked), 90, 10],
  ['the rest of a saved line comes from another batch, within the range', addAllocated([], [{ ...batch, batch_id: 2, qty_packs: 1 }] as BatchShare[], { ...saved, max_sale_discount: 5 }, 0, limited)[0], 95, 5],
  ['rupees off 10 packs at 90', inPercent({ ...billed(10), batch_price_to_retailer: 90, sale_transaction_item_discount: '45' }, DiscountType.amount, trade), 90, 5],
])('%s', (_, { sale_transaction_rate, sale_transaction_item_discount, product_discount }, rate, discount) => {
  expect([sale_transaction_rate, sale_transaction_item_discount, product_discount]).toEqual([rate, discount, discount]);
});

/** With a bill discount of 5 % on top. */
const spread = (one: LineForm, context = retail, bill_discount = 5) => priced(one, context, bill_discount);
const higher = { ...batch, ...DOUBLED };
const at70 = { ...batch, batch_price_to_retailer: 70 };

// oxfmt-ignore
test.each<[string, Partial<LineForm>, [rate: number | string, discount: number, own?: number]]>([
  ['another MRP', withOffer(spread(line), higher, retail), [170, 15, 10]],
  ['another price of its batch', offered([batchWith(90), batchWith(80)], retail, spread), [75, 25, 20]],
  ['another price, within the range of the product', offered([90, 80].map((rate) => batchWith(rate, { max_sale_discount: 22 })), limited, (one) => spread(one, limited)), [78, 22, 20]],
  ['a range that leaves less than the own discount', offered([70, 80].map((rate) => batchWith(rate, { max_sale_discount: 15 })), limited, (one) => spread(one, limited)), [80, 20, 20]],
  ['another price of a distributor', offered([at70, { ...at70, batch_price_to_retailer: 60 }], trade, (one) => spread(withDiscount(one, 10, trade), trade)), [60, 15, 10]],
  ['a typed rate, which stays', offered([batchWith(90), higher], retail, (one) => spread(withRate(one, '85', retail))), [75, 62.5, 57.5]],
  ['a typed rate after it is taken off', spread(spread(withRate({ ...line, batch_mrp: 1e4 }, '8765.43', retail)), retail, 0), ['8765.43', 12.35, 12.35]],
  ['a typed rate of a distributor', withRate(spread(offered([at70], trade), trade), '65', trade), ['65', 5]],
  ['another batch', withOffer(spread(line), { ...higher, batch_id: 2 }, retail), [170, 15, 10]],
  ['another batch of a distributor, who gives no other discount', offered([at70, { ...at70, batch_id: 2 }], trade, (one) => spread(one, trade, 15)), [70, 15]],
  ['a batch over which it is spread', addAllocated([], [{ ...higher, batch_id: 2, qty_packs: 1 }] as BatchShare[], spread(line), undefined, retail)[0], [170, 15, 10]],
])('a bill discount stays apart from that of the line: %s', (_, one, figures) => {
  expect([one.sale_transaction_rate, one.sale_transaction_item_discount, one.product_discount].slice(0, figures.length)).toEqual(figures);
});

// Of the batch 1 there is too little, and the rest comes from the batch 2.
const restOf = (context: LineContext, change: (line: LineForm) => LineForm, own: StockBatch, other: StockBatch, at?: number) => {
  const batches = [
    { ...batch, ...own },
    { ...batch, ...other, batch_id: 2 },
  ];
  const asked = { ...offered([batches[0]], context, change), batches };
  return addAllocated([], [{ ...batches[1], qty_packs: 1 }] as BatchShare[], asked, at, context)[0];
};
const asOffered = (one: LineForm) => one;
const at30 = { batch_mrp: 42, batch_price_to_retailer: 30, batch_gst_rate: 12 };
const at18 = { batch_mrp: 25, batch_price_to_retailer: 18, batch_gst_rate: 12 };

// Sold at the MRP; since then somebody else has made the batch dearer.
const savedAtMrp = savedAs({ ...line, ...batchWith(100), sale_transaction_rate: 100, sale_transaction_item_discount: 0 });
const dearer: StockBatch = batchWith(120, { batch_mrp: 120, batch_expiry_date: '2027-07-01' });

// oxfmt-ignore
test.each<[string, Partial<LineForm>, [rate: number | string, discount?: number | string]]>([
  ['its own price', restOf(retail, asOffered, batchWith(90), batchWith(80)), [80, 20]],
  ['its own price as it is now', addAllocated([], [{ ...batchWith(70), batch_id: 2, qty_packs: 1 }] as BatchShare[], { ...offered([batchWith(90)]), batches: [batchWith(90), batchWith(80, { batch_id: 2 })] }, undefined, retail)[0], [70, 30]],
  ['its own price under a bill discount', restOf(retail, spread, batchWith(90), batchWith(80)), [75, 25]],
  ['a typed discount', restOf(retail, typing(withDiscount, '15'), batchWith(90), { ...higher, batch_sale_rate: 150 }), [170, '15']],
  ['a typed discount of 0, although the product gives one', restOf(retail, typing(withDiscount, '0'), batchWith(100, { sale_transaction_item_discount: 7 }), batchWith(80)), [100, '0']],
  ['a typed rate that is within the MRP', restOf(retail, typing(withRate, '65'), batchWith(90), higher), ['65', 67.5]],
  ['that of a changed line, too', restOf(retail, typing(withRate, '65'), batchWith(90), higher, 0), ['65', 67.5]],
  ['that of a changed line of a saved bill', restOf(retail, (line) => withRate(savedAs(line), '65', retail), batchWith(90), higher, 0), ['65', 67.5]],
  ['its own price, for such a line as its batch is offered', restOf(retail, savedAs, batchWith(90), batchWith(80), 0), [80, 20]],
  ['the discount that was agreed on such a line', restOf(retail, (line) => savedAs(withDiscount(line, 15, retail)), batchWith(90), { ...higher, batch_sale_rate: 180 }, 0), [170, 15]],
  ['one that was typed since, as its batch is offered', restOf(retail, (line) => withDiscount(savedAs(withDiscount(line, 15, retail)), '10', retail), batchWith(90), batchWith(80), 0), [90, '10']],
  ['an agreed discount of 0', restOf(retail, (line) => savedAs(withDiscount(line, 0, retail)), batchWith(90), batchWith(80), 0), [100, 0]],
  ['the discount of a typed rate that is not', restOf(retail, typing(withRate, '65'), batchWith(90), { batch_mrp: 60 }), [39, 35]],
  ['its own price, beside a saved line whose batch costs more since', addAllocated([], [{ ...batchWith(80), batch_id: 2, qty_packs: 1 }] as BatchShare[], { ...savedAtMrp, batches: [dearer] }, 0, retail)[0], [80, 20]],
  ['the own price of a distributor', restOf(trade, asOffered, at30, at18), [18]],
  ['that with a typed discount', restOf(trade, typing(withDiscount, '5', trade), at30, at18), [18, '5']],
  ['a typed rate', restOf(trade, typing(withRate, '22', trade), at30, at18), ['22']],
  ['the rate that was agreed on a saved line, and its own discount', restOf(trade, (line) => savedAs(withRate(line, 22, trade)), { ...at30, sale_transaction_item_discount: 5 }, { ...at18, sale_transaction_item_discount: 7 }, 0), [22, 7]],
  ['its own price with the discount that was', restOf(trade, (line) => savedAs(withDiscount(line, 5, trade)), at30, at18, 0), [18, 5]],
  ['no typed rate that is above the MRP with its GST', restOf(trade, typing(withRate, '23', trade), at30, at18), [18]],
  ['a typed rate after the MRP was lowered', offered([{ ...batch, ...at30 }, { ...batch, ...at18 }], trade, typing(withRate, '28', trade)), [18]],
  ['one that is still within it', offered([{ ...batch, ...at30 }, { ...batch, ...at18 }], trade, typing(withRate, '22', trade)), ['22']],
])('another batch or MRP gets %s', (_, one, figures) => {
  expect([one.sale_transaction_rate, one.sale_transaction_item_discount].slice(0, figures.length)).toEqual(figures);
});

const range = (least: number, most: number) => `You can add discount value between range ${least} to ${most}`;
const TOO_FEW = 'Number of Qty/Free cannot be less than 0';
const NOT_WHOLE = 'Qty + Free should be a Whole Number';

test.each<[LineForm, LineContext, string | undefined, { min_sale_discount?: number; max_sale_discount?: number }?]>([
  // What the shop itself asks is nobody's gift.
  [{ ...offered([batchWith(70)]), qty_packs: 1 }, retail, undefined, { max_sale_discount: 20 }],
  [{ ...offered([batchWith(100)]), qty_packs: 1 }, retail, undefined, { min_sale_discount: 12 }],
  [
    { ...offered([batchWith(100)], retail, typing(withDiscount, '3')), qty_packs: 1 },
    retail,
    range(12, 0),
    { min_sale_discount: 12 },
  ],
  [
    { ...offered([batchWith(70)], retail, typing(withDiscount, '31')), qty_packs: 1 },
    retail,
    range(0, 30),
    { max_sale_discount: 20 },
  ],
  [packs('2'), retail, undefined],
  [packs('', '3'), retail, undefined],
  [packs(''), retail, TOO_FEW],
  [packs('-2', '5'), retail, TOO_FEW],
  [packs('1.5', '1.5'), retail, NOT_WHOLE],
  [packs('1.2.3'), retail, NOT_WHOLE],
  [billed('15.5', '1.5'), trade, undefined],
  [billed('2.5'), trade, NOT_WHOLE],
  [{ ...billed('2'), sale_transaction_rate: 0 }, trade, 'Please fill Sale Rate'],
  [{ ...billed('', '2'), sale_transaction_rate: '' }, trade, undefined],
  [{ ...packs('1'), batch_id: undefined }, retail, 'Please fill Batch No'],
  [packs('1'), retail, range(12, 0), { min_sale_discount: 12 }],
  [packs('1'), retail, range(0, 5), { max_sale_discount: 5 }],
  [packs('1'), retail, undefined, { min_sale_discount: 10, max_sale_discount: 10 }],
  [{ ...packs('1'), sale_transaction_item_discount: '101' }, retail, range(0, 100)],
  // 10 % off, rounded to the paisa.
  [{ ...withRate({ ...line, batch_mrp: 72.66 }, 65.39, retail), qty_packs: '2' }, retail, undefined, { max_sale_discount: 10 }],
  [
    { ...withRate({ ...line, batch_mrp: 72.66 }, 65.38, retail), qty_packs: '2' },
    retail,
    range(0, 10),
    { max_sale_discount: 10 },
  ],
  // ₹10 of ₹99.99.
  [{ ...billed('3'), sale_transaction_item_discount: 10.0010001 }, trade, undefined, { max_sale_discount: 10 }],
  [{ ...billed('3'), sale_transaction_item_discount: 10.01 }, trade, range(0, 10), { max_sale_discount: 10 }],
  [{ ...saved, qty_packs: '2' }, retail, undefined, { max_sale_discount: 5 }],
  [{ ...withDiscount(saved, '9', retail), qty_packs: '2' }, retail, range(0, 5), { max_sale_discount: 5 }],
])('refusal %#', (typed, context, message, bounds = {}) => {
  expect(refusalOf(withNumbers({ ...typed, ...bounds }, context), { ...context, isRangeHeld: true })).toBe(message);
});

test('a scheme lowers the price of its batch, or makes the free packs follow from the billed ones', () => {
  const ten = { ...batch, sale_scheme_qty: 10, sale_scheme_free_qty: 2 };
  const lowered = offered([{ ...ten, sale_scheme_qty: 5 }, ten], trade);
  expect(lowered).toMatchObject({ sale_scheme_quantity: 10, sale_scheme_percent: 16.67 });
  const typed = { sale_scheme_quantity: '20', sale_scheme_free_quantity: 2 };
  expect(withOffer({ ...lowered, typed: { scheme: typed } }, ten, trade)).toMatchObject(typed);
  // On a saved bill nobody has typed the scheme that its product had then.
  expect(
    withOffer(savedAs({ ...lowered, typed: undefined } as LineForm), { ...ten, sale_scheme_free_qty: 1 }, trade, true),
  ).toMatchObject({ sale_scheme_free_quantity: 1 });
  // The last scheme of a list counts, whichever of its batches is billed.
  const following = {
    ...billed('25'),
    ...offered([batch], tradeByScheme),
    batches: [ten, batch],
    sale_transaction_quantity: '25',
  };
  expect(following.sale_scheme_percent).toBeUndefined();
  expect(withSchemeQuantities(following, tradeByScheme)).toMatchObject({
    sale_transaction_quantity: '25',
    sale_transaction_free_quantity: 4,
  });
});

test('a scheme that lowers the price of a line gives no free packs on top once those follow, nor in another batch', () => {
  const ten = { ...batch, sale_scheme_qty: 10, sale_scheme_free_qty: 1 };
  const own: LineForm = {
    ...offered([ten], trade),
    sale_transaction_quantity: 20,
    sale_transaction_free_quantity: 0,
    batches: [ten],
  };
  expect(withSchemeQuantities(own, tradeByScheme).sale_transaction_free_quantity).toBe(0);
  const shares = [{ batch_id: 2, sale_transaction_quantity: 4, sale_scheme_qty: 10, sale_scheme_free_qty: 2 }] as BatchShare[];
  expect(addAllocated([], shares, own, undefined, { ...tradeByScheme, isLocked: true })[0].sale_scheme_percent).toBe(16.67);
});

test('a price in rupees goes to a batch with packs of another size as its discount, which a distributor has none of', () => {
  const larger = batchWith(150, { batch_id: 2, batch_mrp: 150, batch_price_to_retailer: 105, batch_primary_pack: 15 });
  expect(withOffer(withRate(line, '90', retail), larger, retail)).toMatchObject({ sale_transaction_rate: 135 });
  const sold = { ...line, typed: {}, product_discount: undefined };
  expect(withOffer(withRate(sold, '63', trade), larger, trade)).toMatchObject({ sale_transaction_rate: 105 });
});

test('a typed scheme goes to another batch, that of a batch does not', () => {
  const scheme = (sale_scheme_free_qty?: number) => ({ sale_scheme_qty: 10, sale_scheme_free_qty });
  const batches = [
    { ...batch, ...scheme(1) },
    { ...batch, batch_id: 2 },
    { ...batch, batch_id: 3, ...scheme(3) },
  ];
  const shares = [1, 2, 3].map((batch_id) => ({ batch_id, sale_transaction_quantity: 4 })) as BatchShare[];
  const two = { sale_scheme_quantity: 10, sale_scheme_free_quantity: 2 };
  const sold = savedAs({ ...line, ...two, sale_scheme_percent: 16.67 });
  const freeOf = (own: LineForm, offered: StockBatch[] = batches) =>
    addAllocated([], shares, { ...own, batches: offered }, 0, trade).map(({ sale_scheme_free_quantity, sale_line_id }) => [
      sale_scheme_free_quantity,
      sale_line_id,
    ]);
  expect(freeOf(withOffer({ ...line, typed: { scheme: two } }, batches[0], trade))).toEqual([
    [2, undefined],
    [2, undefined],
    [2, undefined],
  ]);
  expect(freeOf(withOffer({ ...line, typed: {} }, batches[0], trade))).toEqual([
    [1, undefined],
    [undefined, undefined],
    [3, undefined],
  ]);
  // A saved line does not say who has typed its scheme: another one than its batch has today was agreed.
  expect(freeOf(sold)).toEqual([
    [2, 8],
    [2, undefined],
    [2, undefined],
  ]);
  expect(freeOf(sold, [{ ...batch, ...scheme(2) }, ...batches.slice(1)])).toEqual([
    [2, 8],
    [undefined, undefined],
    [3, undefined],
  ]);
});

test('an edited line can have what its batch has now, with what the saved bill holds', () => {
  const stockOf = (available_for_sale: number, context = retail) =>
    stockForLine(
      { ...withBatchesAgain(line, [{ ...batch, available_for_sale }], context), number_of_packs: 1, loose_units: 2 },
      context,
    );
  expect(stockOf(45)).toEqual({ number_of_packs: 4, loose_units: 5 });
  expect(stockOf(22, trade)).toEqual({ number_of_packs: 22, loose_units: 0 });
  const soldOut = withBatchesAgain(packs(4, 0), [{ ...batch, batch_id: 2 }], retail);
  expect(stockForLine(soldOut, retail)).toEqual({ number_of_packs: 0, loose_units: 0 });
  expect(fits(soldOut, [], retail)).toBe(false);
});

const quantities = (lines: SaleLine[]) => lines.map(({ batch_id, qty_packs, qty_units }) => [batch_id, qty_packs, qty_units]);
const onBill = (batch_id: number, qty_packs: number) => ({ ...packs(qty_packs, 0), batch_id }) as SaleLine;

test('a new line is brought to whole packs, one over its batch stays as typed, and none is billed twice', () => {
  expect(quantities(addLine([], packs(0, 15), retail))).toEqual([[1, 1, 5]]);
  expect(quantities(addLine([onBill(1, 2), onBill(2, 4), onBill(1, 3)], packs(0, 15), retail))).toEqual([[1, 0, 15]]);
  const lines = [onBill(1, 2), onBill(2, 4)];
  const changed = replaceLine(lines, 0, { ...packs(1, 12), batch_id: 2 }, retail);
  expect(quantities(changed)).toEqual([
    [2, 2, 2],
    [2, 4, 0],
  ]);
  expect(changed[1]).toBe(lines[1]);
});

test('what other lines hold of a batch counts as taken', () => {
  expect(fits(packs(4, 0), [], retail)).toBe(true);
  expect(fits(packs(4, 0), [onBill(1, 1)], retail)).toBe(false);
  expect(fits(packs(9, 0), [], { ...retail, settings: { show_zero_qty_batches: true } })).toBe(true);
});

test('an old line keeps its price and takes packs as they are counted now, after the pack size of its batch was corrected', () => {
  // Billed with 10 in a pack, now there are 15.
  const old = (qty_packs: number, qty_units: number) => ({
    ...packs(qty_packs, qty_units),
    current_primary_pack: 15,
    available_for_sale: 40,
  });
  expect(stockForLine(old(1, 0), retail)).toEqual({ number_of_packs: 2, loose_units: 10 });
  expect([old(2, 10), old(2, 11), old(3, 0)].map((line) => fits(line, [], retail))).toEqual([true, false, false]);
  expect(fits(old(1, 0), [onBill(1, 2)], retail)).toBe(false);
  const changed = (line: LineForm) => quantities(replaceLine([onBill(1, 1)], 0, line, retail));
  expect(changed(old(0, 12))).toEqual([[1, 0, 12]]);
  // Beside another line of that batch, what was spread leaves this one 33 units.
  const spread = [{ batch_id: 1, qty_packs: 3, qty_units: 1 }] as BatchShare[];
  const beside = addAllocated([onBill(1, 0), { ...old(0, 13) } as SaleLine], spread, old(3, 0), 0, retail);
  expect(quantities(beside)).toEqual([
    [1, 2, 3],
    [1, 0, 13],
  ]);
});

test('loose units that are typed anew are parts of a pack as it is now; those billed before keep their price', () => {
  const amountOf = (old: LineForm, qty_units: number) => {
    const lines = [{ ...old, sale_transaction_rate: 100 } as SaleLine];
    return retail.amounts.addSaleProductAmount(replaceLine(lines, 0, { ...lines[0], qty_units }, retail)[0]);
  };
  expect(amountOf({ ...packs(2, 0), batch_primary_pack: 1, current_primary_pack: 10 }, 5)).toBe(250);
  expect(amountOf({ ...packs(2, 0), batch_primary_pack: 10, current_primary_pack: 1 }, 5)).toBe(700);
  const billed = { ...packs(2, 5), batch_primary_pack: 10, current_primary_pack: 20 };
  expect(amountOf(billed, 5)).toBe(250);
  const saved = fromDetails({
    products_sold: [{ ...billed, sale_line_id: 8, sale_transaction_rate: 100 } as SaleLine],
  }).products_sold!;
  const amounts = [3, 5].reduce<{ lines: SaleLine[]; told: number[] }>(
    ({ lines, told }, qty_units) => {
      const changed = replaceLine(lines, 0, { ...lines[0], qty_units }, retail);
      return { lines: changed, told: [...told, retail.amounts.addSaleProductAmount(changed[0])] };
    },
    { lines: saved, told: [] },
  );
  expect(amounts.told).toEqual([215, 225]);
});

test('a saved line stays as billed when its batch was corrected, but for what is printed on its packs', () => {
  const { batch_expiry_date } = dearer;
  expect(withBatchesAgain(savedAtMrp, [dearer], retail)).toMatchObject({ ...savedAtMrp, batch_expiry_date, batches: [dearer] });
});

test('every new line of a corrected batch follows it, and one of a saved bill stays', () => {
  const lines = [onBill(1, 2), savedAs(onBill(1, 3)) as SaleLine, onBill(2, 1), onBill(1, 4)];
  const scanned = { ...batch, batch_mrp: 200, qty_packs: 1 };
  const follow = (products_sold: SaleLine[]) => withOffers(products_sold, [scanned], retail);
  const followed = follow(lines);
  expect(followed.map((one) => [one.qty_packs, one.batch_mrp, one.sale_transaction_rate])).toEqual([
    [2, 200, 180],
    [3, 100, 90],
    [1, 100, 90],
    [4, 200, 180],
  ]);
  expect(follow(followed).every((one, index) => one === followed[index])).toBe(true);
});

test('an edited line gives way to the batches over which it was spread, each with a name and a price', () => {
  const lines = [onBill(5, 1), onBill(1, 2), onBill(3, 4)];
  const spread = [
    { batch_id: 2, batch_mrp: 200, qty_packs: 4, qty_units: 0, sale_transaction_item_discount: 3 },
    { batch_id: 3, qty_packs: 6, qty_units: 0 },
    { batch_id: 4, batch_mrp: 100, qty_packs: 1, qty_units: 0 },
  ] as BatchShare[];
  const written = addAllocated(lines, spread, packs(9), 1, retail);
  expect(quantities(written)).toEqual([
    [5, 1, 0],
    [2, 4, 0],
    [3, 6, 0],
    [4, 1, 0],
  ]);
  expect(written.map((one) => one.sale_transaction_rate)).toEqual([90, 180, 90, 90]);
  expect(written.every((one) => one.medicine_name === 'Mivo' && one.sale_transaction_item_discount === 10)).toBe(true);
  expect(written[0]).toBe(lines[0]);
});

test('a product added again with more than its batch has gets the new price everywhere', () => {
  const again = withDiscount(packs(9), 15, retail);
  const spread = [
    { batch_id: 1, qty_packs: 4, qty_units: 0 },
    { batch_id: 2, qty_packs: 5, qty_units: 0 },
  ] as BatchShare[];
  const written = addAllocated([onBill(1, 2), onBill(2, 1)], spread, again, undefined, retail);
  // A saved line keeps its tax when its batch has another one since.
  const taxed = [{ ...spread[0], batch_gst_rate: 18 }];
  expect(addAllocated([onBill(1, 2)], taxed, { ...packs(4), batch_gst_rate: 12 }, 0, retail)[0].batch_gst_rate).toBe(12);
  expect(quantities(written)).toEqual([
    [1, 4, 0],
    [2, 5, 0],
  ]);
  expect(written.map((one) => one.sale_transaction_rate)).toEqual([85, 85]);
});

test('while discounts are locked, each batch over which a quantity is spread has the price that it is offered for', () => {
  const batches = [
    batchWith(90),
    { ...batchWith(80), batch_id: 2 },
    { ...batch, batch_id: 3, sale_transaction_item_discount: 5 },
  ];
  const spread = [1, 2, 3].map((batch_id) => ({ batch_id, qty_packs: 4, qty_units: 0 })) as BatchShare[];
  const written = addAllocated([], spread, { ...packs(12), batches }, undefined, { ...retail, isLocked: true });
  expect(written.map((one) => one.sale_transaction_rate)).toEqual([90, 80, 95]);
});

test('of two lines of one batch each keeps its own price, and together they bill no more than it has', () => {
  const lines = [
    onBill(1, 2),
    { ...onBill(1, 3), sale_transaction_rate: 85 },
    onBill(2, 1),
    { ...onBill(2, 2), sale_transaction_rate: 70 },
  ];
  const spread = [
    { batch_id: 1, qty_packs: 5, qty_units: 0 },
    { batch_id: 2, qty_packs: 9, qty_units: 0 },
  ] as BatchShare[];
  const told = (written: SaleLine[]) => written.map((one) => [one.batch_id, one.qty_packs, one.sale_transaction_rate]);
  const edited = addAllocated(lines, spread, packs(8), 0, retail);
  expect(told(edited)).toEqual([
    [1, 2, 90],
    [1, 3, 85],
    [2, 7, 90],
    [2, 2, 70],
  ]);
});
