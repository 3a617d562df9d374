/*
 * Pins down the arithmetic and the rules of a purchase bill, from the typed line to the payload.
 * Some tests call plain functions with a bill built here; others change the shared store and read
 * it back with currentPurchase. Where the back end is asked, the test sets the reply before the
 * call. One line, worth 900 after its discount, runs through nearly all the figures.
 */
import { changePurchase, changePurchaseLines, currentPurchase } from '@/core/purchases/changePurchase';
import { changePurchaseDistributor } from '@/core/purchases/purchaseDistributor';
import { store } from '@/store';
import { addNewPurchase, purchaseModel, type PurchaseLine, type PurchaseState } from '@/store/addPurchase';
import { BusinessType } from '@/store/business';
import { answer, api, pathsAsked, reply } from '@test/backEnd';

import { purchaseLineFigures, purchaseLineMargin, rateChange } from './CardProductPurchase';
import { purchasePayload, withPayment } from './purchasePayload';
import { completeReturns } from './settledReturns';
import { fromDetails } from './useSavedPurchase';

// Only fetchAPI is replaced, the rest of its module stays real. Jest lifts this call above the
// imports, so the modules loaded there already get the mock.
jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));

// The store and the mock outlive a test: without this a bill or a recorded call would leak into
// the next one.
beforeEach(() => {
  api.mockClear();
  store.dispatch(addNewPurchase());
});

/**
 * 10 packs at 100 make 1000, less 10% 900, and with 12% GST 1008. Two free packs bring the count
 * to 12, so a pack really costs 900 / 12 = 75 before GST.
 */
const line: PurchaseLine = {
  medicine_id: 3,
  purchase_transaction_rate: '100',
  purchase_transaction_quantity: 10,
  purchase_transaction_free_quantity: 2,
  purchase_transaction_item_discount: 10,
  batch_gst_rate: 12,
  batch_sale_rate: 120,
};
/**
 * The changes replace whole members: a purchase_detail given here should come from detail, or the
 * defaults of the model are lost.
 */
const bill = (changes: Partial<PurchaseState> = {}): PurchaseState => ({
  ...purchaseModel(),
  products_purchased: [line],
  ...changes,
});
const detail = (changes: PurchaseState['purchase_detail']) => ({ ...purchaseModel().purchase_detail, ...changes });

const cash = { payment_total_amount: 957, payment_amount: 957, business_payment_account_id: 1 };
const cheque = { cheque_no: '000123', cheque_micr: '', cheque_date: '2026-05-01' };
const due = { purchase_due_date: '2026-05-09' };
const proof = { transaction_records: [{ transaction_record_image_url: 'data:image/png;base64,AA' }] };

// Columns: name, payment form, expected due day, expected payments. A cheque counts only without
// an account id, and a paid amount of 0 or none sends no payments.
test.each([
  ['paid in full, with its proof', { ...cash, ...proof }, null, [expect.objectContaining({ payment_amount: 957, ...proof })]],
  ['paid in part', { ...cash, ...due, payment_amount: 35 }, '2026-05-09', [expect.objectContaining({ payment_amount: 35 })]],
  ['on credit', { ...cash, ...due, payment_amount: 0 }, '2026-05-09', undefined],
  ['by cheque', { ...cash, business_payment_account_id: undefined, cheque }, null, [expect.objectContaining({ cheque })]],
  ['from an account, after a cheque', { ...cash, cheque }, null, [expect.not.objectContaining({ cheque })]],
  ['a challan, whose payment replaces an older one', { payment_mode_id: 1, payment_total_amount: 957 }, null, undefined],
])('the payment of a bill: %s', (_, form, purchase_due_date, payments) => {
  // Each case starts with an older payment of 9 on another account, which the form's payment has
  // to replace, not join.
  const before = bill({ initial_payment: { payment_amount: 9, business_payment_account_id: 4 } });
  const payload = purchasePayload(withPayment(before, form));
  expect(payload.purchase_due_date).toBe(purchase_due_date);
  expect(payload.payments).toEqual(payments);
});

// Half past midnight local time still has to give 9 May: a day taken in UTC would be 8 May east of
// Greenwich. The month 4 is May, as Date counts from 0.
test('a bill goes out with its local day, its amount before returns and charge, and the returns set off', () => {
  const payload = purchasePayload(
    bill({
      distributor_detail: {
        distributor_id: 4,
        unpaid_settlements: [
          { purchase_return_id: 1, is_settled: true },
          { purchase_return_id: 2, is_settled: false },
        ],
      },
      purchase_detail: detail({
        purchase_invoice_date: new Date(2026, 4, 9, 0, 30).getTime(),
        purchase_bill_discount: '5',
        purchase_return_adjustment_amount: 300,
        custom_charge: 50,
      }),
      purchase_csv_import_method_id: 0,
    }),
  );
  // 1000 less 10% is 900, less the bill's 5% is 855, plus 12% GST is 957.60; the adjustment of 300
  // and the charge of 50 stay out. toMatchObject compares array lengths, so the return that is not
  // settled must be missing.
  expect(payload).toMatchObject({
    purchase_id: undefined,
    purchase_invoice_date: '2026-05-09',
    purchase_invoice_amount: 957.6,
    return_adjustments: [{ purchase_return_id: 1 }],
    purchase_csv_import_method_id: undefined,
  });
  const undated = bill({ purchase_detail: detail({ purchase_invoice_date: 'invalid date' }) });
  expect(purchasePayload(undated).purchase_invoice_date).toBeNull();
});

test('a line tells what was typed, and what a pack really costs', () => {
  const told = (others: PurchaseLine, withGst = true) =>
    purchaseLineFigures({ ...line, ...others }, withGst).map(({ value, note }) => [value, note || '']);
  expect(told({})).toEqual([
    ['10 packs', '2 free'],
    ['₹100.00', '-10% disc'],
    ['-', ''],
    ['₹1,000.00', '12% gst'],
  ]);
  expect(told({ purchase_transaction_quantity: '1', purchase_transaction_item_discount: '' }, false)).toEqual([
    ['1  pack', '2 free'],
    ['₹100.00', '-'],
    ['-', ''],
    ['₹100.00', ''],
  ]);
  const scheme = { purchase_transaction_scheme_quantity: '10', purchase_transaction_scheme: 9.09 };
  expect(told(scheme)[2]).toEqual(['10 + 0', '-9.09%']);

  const margin = (bill5: { purchase_bill_discount?: number; purchase_with_gst?: boolean }, others: PurchaseLine = {}) => {
    const { label, amount, isLoss } = purchaseLineMargin({ ...line, ...others }, bill5, BusinessType.retailer);
    return [label, amount, isLoss];
  };
  // With 5% off the bill 855 remain, with GST 957.60; over 12 packs that is 79.80, and (120 -
  // 79.80) / 120 = 33.5%.
  expect(margin({ purchase_bill_discount: 5, purchase_with_gst: true })).toEqual(['Net Rate: ₹79.80', '33.5%', false]);
  expect(margin({ purchase_bill_discount: 5 })).toEqual(['Net Rate: ₹71.25', '40.63%', false]);
  // With quantity 0 the net rate is the rate less its 10%, 90, and the free packs do not count.
  expect(margin({}, { purchase_transaction_quantity: 0 })).toEqual(['Net Rate: ₹90.00', '25%', false]);
  // The margin is a share of the sale rate: (50 - 75) / 50 = -50%.
  expect(margin({}, { batch_sale_rate: 50 })).toEqual(['Net Rate: ₹75.00', '-50%', true]);
  expect(margin({}, { batch_sale_rate: undefined })).toEqual(['Net Rate: ₹75.00', '-', false]);
});

test('a line tells the price that it changes: of a new batch none, nor where a later bill has set it', () => {
  const as_read = { batch_sale_rate: 129.5, batch_price_to_retailer: 90 };
  // The batch was read at 129.50 and the line now says 120. priced_on is held against the bill's
  // day: on the same day the change is told, on the day before it is not, and with either day
  // missing it is told.
  const known = { ...line, batch_id: 31, batch_price_to_retailer: '85.7', as_read, priced_on: '2026-12-05' };
  const changeOf = (others: PurchaseLine, businessType: number = BusinessType.retailer, day?: string) =>
    rateChange({ ...known, ...others }, { businessType, day });
  const told = 'Sale rate ₹129.50 → ₹120.00';
  expect([changeOf({}), changeOf({}, 1, '2026-12-05'), changeOf({ priced_on: undefined }, 1, '2026-12-04')]).toEqual([
    told,
    told,
    told,
  ]);
  expect(changeOf({}, BusinessType.distributor)).toBe('Price to retailer ₹90.00 → ₹85.70');
  // No change is told when the rates are equal as numbers ('120.0' and 120), when nothing was read
  // before, or when the batch has no id.
  for (const others of [{ as_read: { batch_sale_rate: '120.0' } }, { as_read: undefined }, { batch_id: undefined }])
    expect(changeOf(others)).toBe(false);
  expect(changeOf({}, 1, '2026-12-04')).toBe(false);
});

test('another distributor takes his returns with him, the lines stay', () => {
  const settled = [{ purchase_return_id: 1, is_settled: true }];
  const before = {
    products_purchased: [line],
    distributor_detail: { distributor_id: 1, unpaid_settlements: settled },
    purchase_detail: detail({ purchase_invoice_no: 'A1', purchase_return_adjustment_amount: 300 }),
    column_settings: { credit_period: 21 },
  };
  changePurchase(before);
  changePurchaseDistributor({ distributor_id: 1, distributor_name: 'Same', distributor_gstin: '09AAXPK4821M1Z5' });
  expect(currentPurchase()).toMatchObject({ ...before, distributor_detail: { unpaid_settlements: settled } });
  changePurchaseDistributor({ distributor_id: 2 });
  expect(currentPurchase()).toMatchObject({ products_purchased: [line], column_settings: {} });
  expect(currentPurchase().purchase_detail).toMatchObject({
    purchase_invoice_no: 'A1',
    purchase_return_adjustment_amount: undefined,
  });
  expect(currentPurchase().distributor_detail.unpaid_settlements).toBeUndefined();
});

test('the discount as typed stays when lines go, and untouched lines stay the same objects', () => {
  const other = { ...line, purchase_transaction_item_discount: 0 };
  const typed = detail({ purchase_bill_discount: 5, purchase_bill_discount_amount: 95 });
  changePurchase({ products_purchased: [line, other], purchase_detail: typed, is_discount_percent: false });
  changePurchaseLines(([first]) => [first]);
  // In rupees the discount stays 95, which was 5% of 900 + 1000. With only the 900 left that is 95
  // / 900 = 10.55555556%.
  expect(currentPurchase().purchase_detail).toMatchObject({
    purchase_bill_discount: 10.55555556,
    purchase_bill_discount_amount: 95,
  });
  // Identity matters, not only equality: useLineKeys finds a card's key by the line object.
  expect(currentPurchase().products_purchased[0]).toBe(line);
  changePurchaseLines(() => []);
  expect(currentPurchase().purchase_detail.purchase_bill_discount).toBe(0);
});

test('before a save what comes off the bill is what its returns give', async () => {
  const rows = [
    { purchase_return_id: 1, refundable_due: 300, amount_settled: 100 },
    { purchase_return_id: 2, refundable_due: 200, amount_settled: 0 },
  ];
  const adjusted = {
    distributor_detail: { distributor_id: 1 },
    purchase_detail: detail({ purchase_id: 7, purchase_return_adjustment_amount: 250 }),
  };
  expect(await completeReturns()).toBeUndefined();
  expect(pathsAsked()).toEqual([]);

  changePurchase(adjusted);
  answer({ 'purchase/get_unpaid_purchase_returns': reply(500, {}, 'Not now') });
  expect(await completeReturns()).toBe('Not now');
  expect(currentPurchase()).toMatchObject(adjusted);

  answer({ 'purchase/get_unpaid_purchase_returns': reply(200, { return_adjustments: rows }) });
  expect(await completeReturns()).toBeUndefined();
  expect(currentPurchase().purchase_detail.purchase_return_adjustment_amount).toBe(100);
  // The rows carry no is_settled, yet purchasePayload sends only those marked true: the mark has
  // to come from loading. The return with 0 settled is dropped.
  expect(purchasePayload(currentPurchase()).return_adjustments).toMatchObject([{ purchase_return_id: 1, amount_settled: 100 }]);
});

test('a loaded purchase knows its discount in rupees and how it was typed, and lacks nothing that the screen reads', () => {
  expect(fromDetails({}).is_discount_percent).toBe(true);
  const loaded = fromDetails({
    products_purchased: [line],
    purchase_detail: { purchase_id: 7, purchase_bill_discount: 5 },
    is_discount_percent: false,
    all_payments: null,
    later_payment_amount: 50,
  });
  // 5% of the line's 900 is 45. A null list of payments becomes an empty one.
  expect(loaded).toMatchObject({
    purchase_detail: { purchase_id: 7, purchase_bill_discount_amount: 45 },
    all_payments: [],
    initial_payment: {},
    later_payment_amount: 50,
    is_discount_percent: false,
  });
});
