/*
 * Runs two calculators through tables of cases, one for the price to retailer and one for the sale
 * rate. A row gives a reason, a starting record, at most one typed field and the expected figures
 * in a fixed order, and the callback reads the result's members in that same order. Typed text is
 * expected back as a string and a derived figure as a number, so toEqual tells '20' from 20.
 * Variants of a record are made by spreading it, which leaves the shared ones unchanged for later
 * rows.
 */
import { calculatePtr, type PtrField, type PtrProduct } from './ptrRates';
import { calculateSaleRate, type SaleRateField, type SaleRateProduct } from './saleRates';

/**
 * The numbers come out even: 112 with 12 % GST is 100 without, equal to the price, so the
 * retailer's margin is 0. Against a cost of 80 that price gives a margin of 20 and a markup of 25.
 */
const batch: PtrProduct = { batch_mrp: 112, batch_gst_rate: 12, inp_rate: 80, batch_price_to_retailer: 100 };
/**
 * Chosen so that rounding shows: 70 / 0.85 is 82.3529, and the rounded 82.35 gives a markup of
 * 17.64 where the unrounded price would give 17.65.
 */
const cheap: PtrProduct = { batch_mrp: '100', batch_gst_rate: '12', inp_rate: '70' };
const unpriced: PtrProduct = { ...batch, batch_price_to_retailer: undefined };
/**
 * With it a price of 100 is shown as 112, while the record keeps 100.
 */
const INCLUDING = true;
/**
 * Expected where a division by zero leaves no figure, and for a sale rate that the line lacks and
 * nothing has set.
 */
const none = undefined;

type PtrFigures = (number | string | undefined)[];

// Shown and handed back differ where the price is shown with GST.
test.each<
  [
    why: string,
    product: PtrProduct,
    typed: [PtrField, string] | null,
    isWithGst: boolean,
    shown: PtrFigures,
    handedBack: PtrFigures,
  ]
>([
  // ... PTR, retailer's margin, your margin, your markup | PTR, sale rate of the line
  ['opening', batch, null, false, [100, 0, 20, 25], [100, none]],
  ["the retailer's margin", batch, ['retailers_margin', '20'], false, [80, '20', 0, 0], [80, 80]],
  ['the own margin', batch, ['your_margin', '20'], false, [100, 0, '20', 25], [100, 100]],
  ['the own markup', batch, ['your_markup', '25'], false, [100, 0, 20, '25'], [100, 100]],
  ['the price', batch, ['batch_price_to_retailer', '80.'], false, ['80.', 20, 0, 0], ['80.', '80.']],
  ['the others follow from the rounded price', cheap, ['your_margin', '15'], false, [82.35, 7.77, '15', 17.64], [82.35, 82.35]],
  ['a half-typed number', batch, ['your_margin', '12.'], false, [90.91, 9.09, '12.', 13.64], [90.91, 90.91]],
  ['an emptied percentage', batch, ['your_margin', ''], false, [80, 20, '', 0], [80, 80]],
  ['an emptied price', batch, ['batch_price_to_retailer', ''], false, [0, 100, none, -100], [0, 0]],
  ['typing on after that', batch, ['batch_price_to_retailer', '05'], false, ['5', 95, -1500, -93.75], ['5', '5']],
  ['with GST, untouched', { ...batch, batch_price_to_retailer: 112 }, null, INCLUDING, [112, 0, 20, 25], [100, 100]],
  ['with GST, typed', batch, ['batch_price_to_retailer', '112'], INCLUDING, ['112', 0, 20, 25], [100, 100]],
  ['with GST, worked out', batch, ['your_markup', '25'], INCLUDING, [112, 0, 20, '25'], [100, 100]],
  ['with GST, no price yet', { ...unpriced, sale_transaction_rate: 90 }, null, INCLUDING, [none, 100, none, -100], [none, 90]],
  ['the whole price as margin', batch, ['your_margin', '100'], false, [none, none, '100', none], [none, none]],
  ['no MRP', { ...batch, batch_mrp: '' }, null, false, [100, none, 20, 25], [100, none]],
  ['no purchase rate', { ...batch, inp_rate: 0 }, null, false, [100, 0, 100, none], [100, none]],
  [
    "only the batch's purchase rate",
    { ...batch, inp_rate: 0, batch_purchase_rate: 80 },
    ['your_markup', '25'],
    false,
    [100, 0, 20, '25'],
    [100, 100],
  ],
])('price to retailer: %s', (_, product, typed, isWithGst, shown, handedBack) => {
  // The table's null becomes undefined, the value Typed has for an untouched form.
  const result = calculatePtr(product, typed ? { field: typed[0], text: typed[1] } : undefined, isWithGst);
  const { record, shownPtr } = result;
  // The price is taken from shownPtr and not from the record, as the two differ with GST.
  expect([shownPtr, record.retailers_margin, record.your_margin, record.your_markup]).toEqual(shown);
  // The sale rate follows a newly worked out price only; on a plain opening the line keeps its
  // own, here none.
  expect([record.batch_price_to_retailer, record.sale_transaction_rate]).toEqual(handedBack);
});

/**
 * Has no sale rate, so it opens at the MRP of 120.
 */
const sold: SaleRateProduct = { batch_mrp: 120, batch_net_rate: 80 };

// In the margin row 80 / 0.75 is rounded to 106.67 first, hence a markup of 33.34 and not 33.33.
test.each<[why: string, product: SaleRateProduct, typed: [SaleRateField, string] | null, figures: PtrFigures]>([
  // ... sale rate, customer discount, margin on the sale rate, markup on the net rate
  ['opening without a sale rate', sold, null, [120, 0, 33.33, 50]],
  ['opening with one', { ...sold, batch_sale_rate: '100' }, null, ['100', 16.67, 20, 25]],
  ['the discount', sold, ['discount', '10'], [108, '10', 25.93, 35]],
  ['the margin, through the rounded rate', sold, ['profit_margin', '25'], [106.67, 11.11, '25', 33.34]],
  ['the markup', sold, ['markup', '25'], [100, 16.67, 20, '25']],
  ['the rate', sold, ['batch_sale_rate', '108'], ['108', 10, 25.93, 35]],
  ['a half-typed number', sold, ['discount', '12.'], [105.6, '12.', 24.24, 32]],
  ['an emptied rate', sold, ['batch_sale_rate', ''], ['', 100, none, -100]],
  ['the whole rate as margin', sold, ['profit_margin', '100'], [none, none, '100', none]],
  ['no MRP and no net rate', {}, ['batch_sale_rate', '50'], ['50', none, 100, none]],
])('sale rate: %s', (_, product, typed, figures) => {
  const record = calculateSaleRate(product, typed ? { field: typed[0], text: typed[1] } : undefined);
  expect([record.batch_sale_rate, record.discount, record.profit_margin, record.markup]).toEqual(figures);
});
