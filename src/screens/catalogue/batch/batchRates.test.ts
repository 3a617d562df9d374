/*
 * Pins down the figures of a batch form: proposed selling rates, net purchase rate, margin and
 * amount, the record that is saved, and the fields a form opens with. The table tests spread one
 * case's changes over a shared form or context, so a row shows just what sets its result apart.
 * The matchers tell texts from numbers: a rate expected as text, such as '120', was handed on as
 * it was typed.
 */
import type { OpenRecord } from '@/store/types';

import { openingBatch, type BatchContext, type BatchForm } from './batchForm';
import {
  amountText,
  convertForSaving,
  netPurchaseRate,
  profitMargin,
  proposedRates,
  schemePercent,
  untypedRate,
} from './batchRates';

const retailer = { business_type_id: 1 };
const distributor = { business_type_id: 2 };
const including = { gstChoice: 'Including gst' } as const;
const inAmount = { discountKind: 'In Amount' } as const;

const inStock: BatchContext = {
  business: retailer,
  isPurchase: false,
  purchase_with_gst: true,
  gstChoice: 'Excluding gst',
  discountKind: 'In Percent',
  saleSettings: { show_sale_rate: true },
};
const inPurchase = { ...inStock, isPurchase: true };

/**
 * The sale rate is 80 × 1.12 / 0.8 = 112, and the price to retailer 120 × 0.8 / 1.12 = 85.71. The
 * margin is a share of the selling price, hence the division by 0.8.
 */
const batch: BatchForm = { batch_mrp: '120', batch_net_purchase_rate: '80', batch_gst_rate: 12, margin_for_sale_rate: 20 };
/**
 * A batch counts as known where it has both an id and `as_read`. The MRP of 120 in there is the
 * old one, with which a typed MRP is compared.
 */
const sold = (batch_sale_rate: number, batch_price_to_retailer?: number) => ({
  batch_id: 31,
  as_read: { batch_mrp: 120, batch_sale_rate, batch_price_to_retailer },
});
/**
 * Ten packs are paid and twelve received: 100 less 5 % is 95, with GST 106.4, and spread over the
 * free packs 106.4 × 10 / 12 = 88.67.
 */
const line: BatchForm = {
  purchase_transaction_rate: '100',
  purchase_transaction_quantity: '10',
  purchase_transaction_free_quantity: 2,
  purchase_transaction_item_discount: '5',
  batch_gst_rate: '12',
};

// A sale rate above the MRP gives way to it: a purchase rate of 100 would lead to 140. A margin of
// 100 divides by zero, and ends at the MRP too. At a margin of -20 the price to retailer would be
// 128.57, so the purchase rate without GST replaces it. Old rates of a known batch are a floor,
// but when the MRP falls to 95, the sale rate's floor comes down to 95 and the other one's to 0.
test.each<[why: string, changes: BatchForm, context: Partial<BatchContext>, rates: (number | string | undefined)[]]>([
  ['margin on the sale rate, and below the MRP without GST', {}, {}, [112, 85.71]],
  ['GST is not counted twice', { batch_net_purchase_rate: '56' }, including, [70, 85.71]],
  ['texts are compared as numbers', { batch_net_purchase_rate: '60', batch_mrp: '95' }, {}, [84, 67.86]],
  ['never above the MRP', { batch_net_purchase_rate: 100 }, {}, ['120', 85.71]],
  ['the whole MRP as margin', { margin_for_sale_rate: 100 }, {}, ['120', 0]],
  ['no GST rate', { batch_gst_rate: undefined }, {}, ['120', 96]],
  ['no GST rate, typed with it', { batch_gst_rate: '' }, including, ['120', 96]],
  ['the last sale rate wins', { db_sale_rate: 112 }, {}, [112, 85.71]],
  ['but not above this MRP', { db_sale_rate: 130 }, {}, [120, 85.71]],
  ['a lower one does not', { db_sale_rate: '95' }, {}, [112, 85.71]],
  ['a known batch gets dearer', sold(100, 80), {}, [112, 85.71]],
  ['but never cheaper', sold(118, 90), {}, [118, 90]],
  [
    'unless its MRP falls',
    {
      batch_id: 31,
      batch_mrp: '95',
      batch_net_purchase_rate: 60,
      as_read: { batch_mrp: 120, batch_sale_rate: 118, batch_price_to_retailer: 90 },
    },
    {},
    [95, 67.86],
  ],
  ['a loss puts the price above the MRP', { margin_for_sale_rate: -20 }, {}, [74.67, '80']],
  ['and the purchase rate then is without GST', { margin_for_sale_rate: -20 }, including, [66.67, 71.43]],
  ['unknown settings', {}, { saleSettings: undefined }, [undefined, 85.71]],
  ['no margin wanted', { margin_for_sale_rate: 0 }, {}, [undefined, undefined]],
  ['no purchase rate', { batch_net_purchase_rate: '' }, {}, [undefined, undefined]],
  ['no MRP', { batch_mrp: '' }, {}, [undefined, undefined]],
  ['a purchase goes by its own rate', { purchase_transaction_rate: 60 }, { isPurchase: true }, [84, 85.71]],
  ['or by the batch rate while that is empty', {}, { isPurchase: true }, [112, 85.71]],
])('proposed sale rate and price to retailer: %s', (_, changes, context, rates) => {
  const proposed = proposedRates({ ...batch, ...changes }, { ...inStock, ...context });
  expect([proposed.batch_sale_rate, proposed.batch_price_to_retailer]).toEqual(rates);
});

test('the suggested retail price is proposed where the business uses it', () => {
  const context = { ...inStock, saleSettings: { show_suggested_retail_price: true } };
  const suggested = (form: BatchForm) => proposedRates(form, context).batch_suggested_retail_price;
  expect([suggested(batch), suggested({ ...batch, discount_for_srp: '12.5' })]).toEqual(['120', 105]);
  // The key has to be absent: proposals are spread over other changes, where an undefined value
  // would overwrite.
  expect(proposedRates(batch, inStock)).not.toHaveProperty('batch_suggested_retail_price');
});

// oxfmt-ignore
test.each<[why: string, form: BatchForm, context: BatchContext, net: number, margin: number, amount: string]>([
  ['retailer', { ...batch, batch_sale_rate: 112, number_of_packs: '250', loose_units: '5', batch_primary_pack: '10' }, inStock, 89.6, 20, '₹20,040.00'],
  ['distributor', { ...batch, batch_price_to_retailer: 85.71, number_of_packs: 5 }, { ...inStock, business: distributor }, 89.6, 6.66, '₹400.00'],
  ['typed with GST', { ...batch, batch_sale_rate: '70', number_of_packs: 1 }, { ...inStock, ...including }, 80, -14.29, '₹71.43'],
  ['no units per pack yet', { ...batch, loose_units: '5' }, inStock, 89.6, 0, '₹400.00'],
  ['nothing yet', {}, inStock, 0, 0, '₹0.00'],
  ['purchase line', { ...line, batch_sale_rate: '88.67' }, inPurchase, 88.67, 0, '₹1,000.00'],
  ['on a bill without GST', { ...line, batch_sale_rate: 100 }, { ...inPurchase, purchase_with_gst: false }, 79.17, 20.83, '₹1,000.00'],
  ['within a scheme', { ...line, purchase_transaction_scheme: 10 }, inPurchase, 79.8, 0, '₹1,000.00'],
  ['discount in rupees', { ...line, purchase_transaction_item_discount: '50' }, { ...inPurchase, ...inAmount }, 88.67, 0, '₹1,000.00'],
  ['of a rate with GST', { ...line, purchase_transaction_rate: 112, purchase_transaction_item_discount: 50 }, { ...inPurchase, ...including, ...inAmount }, 88.67, 0, '₹1,000.00'],
  ['as many taken back as free', { ...line, purchase_transaction_quantity: -2 }, inPurchase, 106.4, 0, '-₹200.00'],
  ['discount on no packs yet', { ...line, purchase_transaction_quantity: '' }, { ...inPurchase, ...inAmount }, 112, 0, '₹0.00'],
])('net rate, margin and amount: %s', (_, form, context, net, margin, amount) => {
  // Eight decimals forgive the binary noise of 80 × 1.12, but not a missing rounding: 88.67 may
  // not arrive as 88.666.
  expect(netPurchaseRate(form, context)).toBeCloseTo(net, 8);
  // For the retailer the margin is (112 - 89.6) / 112 = 20 %, and 5 loose units in packs of 10
  // make 250.5 packs, worth 20,040 at 80. An empty pack size counts as 1, so there 5 units are
  // worth 400.
  expect([profitMargin(form, context), amountText(form, context)]).toEqual([margin, amount]);
});

// The discount is measured against the rate without GST: 50 rupees off ten packs at 100 are 5 %,
// but off ten at 112 they would be 4.46 %.
test('a saved record holds rates without GST and a discount in percent', () => {
  const form = {
    ...line,
    batch_mrp: '150',
    batch_sale_rate: '130',
    batch_net_purchase_rate: '112',
    purchase_transaction_rate: '112',
    purchase_transaction_item_discount: '50',
  };
  expect(convertForSaving(form, { ...inPurchase, ...including, ...inAmount })).toMatchObject({
    batch_sale_rate: '130',
    batch_net_purchase_rate: 100,
    purchase_transaction_rate: 100,
    purchase_transaction_item_discount: 5,
  });
  expect(convertForSaving(form, inPurchase)).toEqual(form);
});

test('"buy 10, get 2 free" is a scheme of 16.67 %', () => {
  const scheme = { purchase_transaction_scheme_quantity: '10', purchase_transaction_scheme_free_quantity: '2' };
  // Free packs are measured against all that are received, 2 / 12. Against the 10 paid ones it
  // would be 20 %.
  expect(schemePercent(scheme)).toBe(16.67);
});

/**
 * Competing fields differ, so that a result shows its source: GST is 12 in `hsn_gst_rate` but 0 in
 * `batch_gst_rate`, and each of the three prices has its own figure.
 */
const product: BatchForm = {
  medicine_id: 7,
  medicine_primary_pack: 15,
  mrp: 120,
  price_to_retailer: 85.71,
  price_to_stockist: 77.14,
  hsn_gst_rate: 12,
  batch_gst_rate: 0,
  number_of_packs: 40,
};
// A new batch takes MRP, pack size and GST rate from the product and starts without a quantity. A
// correction keeps the record's own 40 packs and gets no MRP from the product.
test.each<[string, Partial<Parameters<typeof openingBatch>[1]>, BatchForm, BatchForm]>([
  [
    'a new batch',
    {},
    product,
    {
      batch_primary_pack: 15,
      batch_mrp: 120,
      batch_net_purchase_rate: 85.71,
      batch_sale_rate: 120,
      batch_gst_rate: 12,
      number_of_packs: undefined,
      loose_units: undefined,
      purchase_transaction_rate: undefined,
    },
  ],
  [
    'a new batch of a product sold before',
    {},
    { ...product, batch_sale_rate: 110, batch_net_purchase_rate: 80 },
    {
      batch_sale_rate: 110,
      batch_net_purchase_rate: 80,
    },
  ],
  ['a new batch of a product sold above its MRP', {}, { ...product, batch_sale_rate: 130 }, { batch_sale_rate: 120 }],
  ['a product without GST', {}, { ...product, hsn_gst_rate: 0 }, { batch_gst_rate: 0 }],
  ['a new line', { isPurchase: true }, product, { purchase_transaction_rate: 85.71, batch_net_purchase_rate: 85.71 }],
  [
    'a new line of a distributor',
    { isPurchase: true, business: distributor },
    product,
    {
      purchase_transaction_rate: undefined,
      batch_net_purchase_rate: 77.14,
      batch_price_to_retailer: 85.71,
    },
  ],
  [
    'a batch to be corrected',
    { primaryMode: 'edit' },
    product,
    {
      batch_primary_pack: 15,
      number_of_packs: 40,
      batch_mrp: undefined,
      batch_gst_rate: 0,
    },
  ],
  [
    'a line to be corrected',
    { isPurchase: true, secondaryMode: 'edit' },
    product,
    {
      batch_primary_pack: undefined,
      number_of_packs: 40,
      batch_mrp: undefined,
    },
  ],
])('the form opens for %s', (_, opening, given, filled) => {
  // A write to the frozen record throws in strict mode. Freezing a copy leaves the shared
  // `product` as it is.
  const form = openingBatch(Object.freeze({ ...given }), {
    business: retailer,
    isPurchase: false,
    primaryMode: 'add',
    secondaryMode: 'add',
    ...opening,
  });
  for (const [name, value] of Object.entries(filled)) expect([name, (form as OpenRecord)[name]]).toEqual([name, value]);
});

/**
 * Empty settings are known ones with the sale rate switched off; undefined ones are still unknown,
 * and then nothing is filled in.
 */
const hidden = { saleSettings: {} };
const locked = { isLocked: true };
// The old rate of 92 stays as it is below both the old MRP of 120 and the new one of 200. It gives
// way to an MRP of 50, and a batch that sold for its full MRP follows the new one. A hidden rate
// is the MRP, whatever was read before.
test.each<[string, Partial<BatchContext>, BatchForm, batch_mrp: string, rate: unknown]>([
  ['a known batch', locked, sold(92), '200', 92],
  ['for no more than its MRP', locked, sold(92), '50', '50'],
  ['one that has sold for its MRP', locked, sold(120), '200', '200'],
  ['a new batch', locked, { batch_sale_rate: 92 }, '200', '200'],
  ['a hidden rate', hidden, sold(92), '200', '200'],
  ['both', { ...hidden, ...locked }, sold(92), '200', '200'],
  ['not that of a distributor', { ...hidden, business: distributor }, sold(92), '200', undefined],
  ['what may be typed', {}, sold(92), '200', undefined],
  ['unknown settings', { saleSettings: undefined }, sold(92), '200', undefined],
])('a sale rate that nobody types: %s', (_, context, form, batch_mrp, rate) => {
  expect(untypedRate({ ...form, batch_mrp }, { ...inStock, ...context }).batch_sale_rate).toBe(rate);
});
