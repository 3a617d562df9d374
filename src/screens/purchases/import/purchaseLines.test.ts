/*
 * Checks how purchaseLineOf makes a purchase line from an imported row, the stock details of its
 * product and the terms of the business, and when validateBillScanAddBatch accepts a product. Two
 * tables hold the cases for the rates and for the checks, and each case lays its few changes over
 * a shared sample, so that its result can be traced to them. The test between them varies one row
 * step by step to show whose value wins. The validation cases also write to the store, because the
 * validator reads the business from there.
 */
import type { PurchaseStockDetails } from '@/api/purchaseImport';
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';

import type { CheckedLine, ImportRow } from './importRow';
import { purchaseLineOf, type Terms } from './purchaseLines';
import { validateBillScanAddBatch } from './validateBillScanAddBatch';

// Jest moves this call ahead of the imports, so a module loaded by them that asks for AppScanQr
// already gets a component that draws nothing and an empty set of code types.
jest.mock('@/components/AppScanQr', () => ({ AppScanQr: () => null, BarCodeTypes: {} }));

const terms: Terms = { business: { business_type_id: 1 }, saleSettings: { show_sale_rate: true }, purchase_with_gst: true };
/**
 * The mapping's value 7 becomes the medicine_id of the line, and its label the medicine_name in
 * place of the printed one.
 */
const billed: ImportRow = {
  csv_medicine_name: 'MIVO-650 TAB',
  purchase_transaction_rate: 100,
  batch_mrp: 200,
  batch_gst_rate: '12',
  main_mapping: { value: 7, label: 'MIVO 650MG TABLET', stock_location: 'B12' },
};
/**
 * With the sample this gives a sale rate of 100 * 1.12 / 0.8 = 140 and a price to retailer of 200
 * * 0.8 / 1.12 = 142.86. For a bill without GST the first becomes 100 / 0.8 = 125.
 */
const margin = { margin_for_sale_rate: 20 };
/**
 * The batch_id is what makes purchaseLineOf treat the batch as known. Its rates are then kept,
 * unless there are both a margin and a purchase rate to work out new ones.
 */
const sold = (batch_sale_rate: number, batch_price_to_retailer: number) => {
  const rates = { batch_sale_rate, batch_price_to_retailer };
  return { ...rates, batch_id: 31, as_read: { ...rates, batch_mrp: 200, batch_gst_rate: 5 } };
};

// A margin of -10 shows the fallback: 200 * 1.1 = 220 lies above the MRP, so the price is the
// larger of the last one and the cost, here 100. As strings '95' would rank above '120', and the
// sale rate would be cut to the MRP. With a hidden sale rate sellingRates leaves the 190 alone;
// the 200 comes from untypedRate, whose result is spread last.
test.each<
  [why: string, row: ImportRow, details: PurchaseStockDetails, terms: Partial<Terms>, saleRate: unknown, priceToRetailer: unknown]
>([
  ['margin on the rate with GST', {}, margin, {}, 140, 142.86],
  ['bill without GST', {}, margin, { purchase_with_gst: false }, 125, 142.86],
  ['never above the MRP', { purchase_transaction_rate: 150, batch_mrp: 160 }, margin, {}, 160, 114.29],
  ['texts are compared as numbers', { batch_mrp: '120', batch_sale_rate: '95' }, {}, {}, '95', 100],
  ['hidden sale rate', { batch_sale_rate: 190 }, margin, { saleSettings: {} }, 200, 142.86],
  ['that of a known batch', {}, sold(170, 120), { saleSettings: {} }, 200, 120],
  ['unknown settings', { batch_sale_rate: 190 }, margin, { saleSettings: undefined }, 190, 142.86],
  ['no sale rate', {}, {}, {}, 200, 100],
  ['no sale rate of a distributor', { batch_price_to_retailer: 130 }, {}, { business: { business_type_id: 2 } }, undefined, 130],
  ['his usual price', {}, { price_to_retailer: 125 }, { business: { business_type_id: 2 } }, undefined, 125],
  ['but not below what it costs', {}, { price_to_retailer: 95 }, { business: { business_type_id: 2 } }, undefined, 100],
  ['a loss puts the price above the MRP', { batch_gst_rate: 0 }, { margin_for_sale_rate: -10 }, {}, 90.91, 100],
  ['the whole price as margin', {}, { margin_for_sale_rate: '100' }, {}, 200, 0],
  ['no GST rate', { batch_gst_rate: null }, margin, {}, 125, 160],
  ['a known batch', { batch_sale_rate: 190 }, sold(170, 120), {}, 170, 120],
  ['its new price to retailer', { batch_price_to_retailer: 110 }, sold(170, 120), {}, 170, 110],
  ['also beside a margin', { batch_price_to_retailer: 110 }, { ...margin, ...sold(130, 120) }, {}, 140, 110],
  ['for no more than its MRP', { batch_mrp: 150 }, sold(170, 120), {}, 150, 120],
  ['a known one gets dearer', {}, { ...margin, ...sold(130, 120) }, {}, 140, 142.86],
  ['but never cheaper', {}, { ...margin, ...sold(170, 150) }, {}, 170, 150],
  ['nor by free packs', { purchase_transaction_rate: 0 }, { ...margin, ...sold(130, 145) }, {}, 130, 145],
])('selling rates of a line: %s', (_, changes, details, others, saleRate, priceToRetailer) => {
  // An explicit undefined or null in a case replaces the sample's value when spread, which is how
  // the settings become unknown and the GST rate goes missing.
  const line = purchaseLineOf({ ...billed, ...changes }, details, { ...terms, ...others });
  expect([line.batch_sale_rate, line.batch_price_to_retailer]).toEqual([saleRate, priceToRetailer]);
});

test('a line has the chosen product, the figures of the bill, and what only the stock details know', () => {
  // The empty location and the undefined prescription type must not blot out what the mapping or
  // the stock details know.
  const row: ImportRow = {
    ...billed,
    mappings: [],
    close_mapping: true,
    similarity: 90,
    batch_expiry_date: '05/27',
    batch_expiry_date_format: 'MM/YY',
    purchase_transaction_item_discount: '2.555',
    stock_location: '',
    prescription_type: undefined,
  };
  // The id 99 must lose to the mapped 7. The discount of 10 turns the MRP of 200 into a suggested
  // price of 180.
  const details = {
    medicine_id: 99,
    medicine_primary_pack: 15,
    prescription_type: 'H1',
    stock_location: 'C1',
    discount_for_srp: 10,
  };
  const line = purchaseLineOf(row, details, terms);
  expect(line).toMatchObject({
    medicine_id: 7,
    medicine_name: 'MIVO 650MG TABLET',
    prescription_type: 'H1',
    stock_location: 'B12',
    batch_expiry_date: '2027-05-01',
    purchase_transaction_item_discount: 2.56,
    purchase_transaction_scheme: 0,
    batch_suggested_retail_price: 180,
    batch_primary_pack: 15,
  });
  for (const name of ['main_mapping', 'mappings', 'close_mapping', 'similarity', 'value', 'label']) {
    expect(line).not.toHaveProperty(name);
  }
  // A pack of 0 stays 0, since only null and undefined fall through to the 15 of the stock
  // details.
  for (const batch_primary_pack of [10, 0]) {
    expect(purchaseLineOf({ ...row, batch_primary_pack }, details, terms).batch_primary_pack).toBe(batch_primary_pack);
  }
  expect(purchaseLineOf({ ...row, stock_location: 'D4' }, details, terms).stock_location).toBe('D4');
  // Without its format the printed date cannot be read, and as these details have no expiry date
  // either, the line ends with an empty one.
  const unread = { ...row, batch_expiry_date_format: null, hsn_code: '' };
  expect(purchaseLineOf(unread, details, terms).batch_expiry_date).toBe('');
  const code = { hsn_code: '3004', hsn_code_id: 4 };
  expect(purchaseLineOf({ ...unread, hsn_code_id: null! }, { ...details, ...code }, terms)).toMatchObject(code);
  const known = { batch_id: 31, batch_expiry_date: '2027-06-01', batch_primary_pack: 20, hsn_code: '3004' };
  expect(purchaseLineOf(unread, { ...details, ...known }, terms)).toMatchObject(known);
  // However the bill puts them, nobody has typed them.
  const other = { ...row, batch_primary_pack: 1, hsn_code: '3005', hsn_code_id: 9 };
  // The code and its id go together: this batch has no id, so the bill's 9 is dropped instead of
  // being paired with 3004. The GST rate of the bill does get through, and as a number it also
  // replaces the 5 in as_read.
  expect(purchaseLineOf(other, { ...details, ...known, as_read: { batch_gst_rate: 5 } }, terms)).toMatchObject({
    batch_primary_pack: 20,
    hsn_code: '3004',
    hsn_code_id: undefined,
    batch_gst_rate: '12',
    as_read: { batch_gst_rate: 12 },
  });
});

/**
 * Passes as it stands for a retailer whose sale rates are hidden. It has no sale rate and no price
 * to retailer, so the cases that need one must add it or expect the message.
 */
const good: CheckedLine = {
  batch_no: 'A1',
  batch_expiry_date: '05/27',
  batch_expiry_date_format: 'MM/YY',
  batch_mrp: '120',
  hsn_code: '3004',
  batch_primary_pack: 10,
  purchase_transaction_quantity: '10',
  purchase_transaction_free_quantity: 2,
};
// In the order of the checks: a product that fails several of them reports the first.
test.each<[changes: CheckedLine, business_type_id: number, showsSaleRate: boolean, message: string | null]>([
  [{}, 1, false, null],
  [{ batch_no: '', batch_mrp: '' }, 1, false, 'Please add Batch Number'],
  [{ batch_expiry_date_format: undefined }, 1, false, 'Please fill Batch Expiry Date'],
  [{ batch_expiry_date: '13/27' }, 1, false, 'Please fill Batch Expiry Date'],
  [{ batch_expiry_date: '2027-05-01', batch_expiry_month: '4', batch_expiry_year: '2027' }, 1, false, null],
  [{ batch_expiry_date: '', batch_expiry_month: '', batch_expiry_year: '' }, 1, false, 'Please fill Batch Expiry Date'],
  [{ batch_mrp: '0' }, 1, false, null],
  [{ batch_mrp: 0 }, 1, false, 'Please add Batch MRP'],
  [{ batch_price_to_retailer: ' ' }, 2, false, 'Please add Price to Retailer'],
  [{ batch_price_to_retailer: ' ' }, 1, false, null],
  [{}, 1, true, 'Please add Batch Sale Rate'],
  [{ batch_price_to_retailer: 5 }, 2, true, null],
  [{ hsn_code: ' ' }, 1, false, 'Please add a Valid Batch HSN Code'],
  [{ batch_primary_pack: undefined }, 1, false, 'Please fill Units Per Pack'],
  [
    { purchase_transaction_quantity: '', purchase_transaction_free_quantity: 0 },
    1,
    false,
    'Number of Qty/Free cannot be less than 0',
  ],
  [
    { purchase_transaction_quantity: 2.5, purchase_transaction_free_quantity: 0 },
    1,
    false,
    'Qty + Free should be a Whole Number',
  ],
  [{ purchase_transaction_quantity: '2.5', purchase_transaction_free_quantity: '0.5' }, 1, false, null],
  [
    { purchase_transaction_scheme_quantity: 10, purchase_transaction_scheme_free_quantity: 1.5 },
    1,
    false,
    'Please fill valid Qty Scheme/Free',
  ],
])('%j of business type %d, sale rates shown: %s', (changes, business_type_id, show_sale_rate, message) => {
  const { business } = initialBusinessState;
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...business, business_type_id } }));
  // The screen name switches on the checks of quantities and schemes, which are skipped for other
  // screens.
  const verdict = validateBillScanAddBatch({ ...good, ...changes }, { fromScreen: 'ScrAddPurchase' }, { show_sale_rate });
  expect(verdict).toEqual(message ? { is_valid: false, message } : { is_valid: true });
});
