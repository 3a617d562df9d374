/*
 * Checks the sums of a purchase bill, then what opening a bill and naming its distributor leave in
 * the store. The sums come from tables, with amounts given partly as numbers and partly as
 * strings. The last two tests work on the real store, so each of them first puts the open purchase
 * into a known state. Navigation is mocked and tells whether and where a screen was asked for.
 */
import { navigateToStackThenPage } from '@/navigation/navigation';
import { store } from '@/store';
import { updatePurchase, type PurchaseLine } from '@/store/addPurchase';

import { changePurchase, changePurchaseDetail, currentPurchase } from './changePurchase';
import { PurchaseWay, startPurchase, viewPurchase } from './openPurchase';
import { changePurchaseDistributor } from './purchaseDistributor';
import { PurchasesAnalytics } from './PurchasesAnalytics';

jest.mock('@/navigation/navigation');

const amounts = new PurchasesAnalytics();

const billed = (rate: number | string, quantity: number | string, others?: PurchaseLine): PurchaseLine => ({
  purchase_transaction_rate: rate,
  purchase_transaction_quantity: quantity,
  ...others,
});
/**
 * With 5 % off the bill: 100 × 10 = 1000, less 10 % is 900, less 5 % is 855. GST of 12 % on that
 * is 102.6, so the invoice is 957.6, rounded to 958. The discounts are 100 + 45 = 145.
 */
const sample = billed(100, '10', { purchase_transaction_item_discount: '10', batch_gst_rate: 12 });
/**
 * The bill comes to 34894.11, of which 250 is about 0.716 %. A percentage rounded to 0.72 would
 * take off 251.24, so the decimals have to be kept.
 */
const odd = [billed(1746.13, 17), billed(5209.9, 1)];
const schemed = billed(1369.87, 20, { purchase_transaction_scheme: 9.09 });
/**
 * Turns rupees into a percentage, puts that into the line and measures how far the taxable sum
 * falls. The same rupees must come back, also where a scheme has already lowered the value.
 */
const rupeesOff = (line: PurchaseLine, rupees: number) =>
  amounts.calculateTaxableSum([line], 0) -
  amounts.calculateTaxableSum(
    [{ ...line, purchase_transaction_item_discount: amounts.productDiscountPercentage(line, rupees) }],
    0,
  );
/**
 * One piece without discount, adjustment, charge or GST, so the payable is the rate itself. Halves
 * go to the even rupee: 956.5 gives 956, where Math.round would give 957.
 */
const ofPayable = (payable: number) => [[billed(payable, 1)], 0, 0, 0, false] as const;

test.each<[name: string, result: number, expected: number]>([
  // A line of 1000, 10 % off, on a bill with 5 % off
  ['price', amounts.productPrice(sample), 1000],
  ['taxable value', amounts.calculateTaxableSum([sample], 5), 855],
  ['GST', amounts.calculateGSTSum([sample], 5, true), 102.6],
  ['GST of a bill without', amounts.calculateGSTSum([sample], 5, false), 0],
  ['invoice', amounts.calculateInvoiceSum([sample], 5, true), 957.6],
  ['invoice without GST', amounts.calculateInvoiceSum([sample], 5, undefined), 855],
  ['payable in rupees', amounts.calculatePayableRounded([sample], 5, 0, 0, true), 958],
  ['round-off', amounts.calculatePayableRoundOff([sample], 5, 0, 0, true), 0.4],
  ['all discounts', amounts.calculateDiscountSum([sample], 5), 145],
  ['all discounts in percent', amounts.calculateDiscountSumPercentage([sample], 5), 14.5],
  ['bill discount in rupees', amounts.calculateBillDiscountAmount([sample], 5), 45],
  ['bill discount back in percent', amounts.calculateBillDiscountPercentage([sample], '45'), 5],
  ['adjustment and charge', amounts.calculatePayable([sample], 5, '57.60', 20, true), 920],
  ['half a rupee, to even', amounts.calculatePayableRounded(...ofPayable(956.5)), 956],
  ['half a rupee, up to even', amounts.calculatePayableRounded(...ofPayable(957.5)), 958],
  ['below half', amounts.calculatePayableRoundOff(...ofPayable(957.49)), -0.49],
  ['above half', amounts.calculatePayableRoundOff(...ofPayable(957.51)), 0.49],
  ['negative payable', amounts.calculatePayableRounded([billed(10, 1)], 0, 12.5, 0, false), -2],
  ['no lines', amounts.calculatePayableRoundOff([], 5, 0, 0, true), 0],
  ['no lines, in percent', amounts.calculateDiscountSumPercentage([], 5), 0],
  ['only free packs', amounts.calculateInvoiceSum([billed(80, '', { purchase_transaction_free_quantity: 5 })], 0, true), 0],
  ['percent of nothing', amounts.calculateBillDiscountPercentage([billed(80, 0)], 45), 0],
  ['250 rupees off a bill', amounts.calculateDiscountSum(odd, amounts.calculateBillDiscountPercentage(odd, '250')), 250],
  ['100 rupees off a line with a scheme', rupeesOff(schemed, 100), 100],
  ['item discount in rupees', amounts.productDiscountPercentage(billed(100, 10), '50'), 5],
  ['the same within a scheme', amounts.productDiscountPercentage(billed(100, 10, { purchase_transaction_scheme: 20 }), 50), 6.25],
  ['item discount on nothing', amounts.productDiscountPercentage(billed('', 10), 50), 0],
])('%s', (_, result, expected) => expect(result).toBeCloseTo(expected, 8));

// The share of free pieces in the whole delivery, to two decimals: 1 of 10 + 1 is 9.09, 2 of 12 is
// 16.67. An empty quantity counts as zero, and no pieces at all give 0, not NaN.
test.each([
  [10, 1, 9.09],
  ['10', '2', 16.67],
  [10, 0, 0],
  ['', 3, 100],
  [0, 0, 0],
])(
  'buy %j, get %j free is worth %d %%',
  (purchase_transaction_scheme_quantity, purchase_transaction_scheme_free_quantity, expected) => {
    const line = { purchase_transaction_scheme_quantity, purchase_transaction_scheme_free_quantity };
    expect(amounts.productScheme(line)).toBe(expected);
  },
);

// The margin is a share of the selling price: (120 − 100.8) / 120 = 16 %. Type 2 sells at the
// price to retailer plus GST: 110 × 1.12 = 123.2 leaves 18.18 %. A GST rate of 0 counts as known,
// while a missing one gives a margin of 0.
test.each<[business_type_id: number, netRate: number, line: PurchaseLine, margin: number]>([
  [1, 100.8, { batch_sale_rate: '120' }, 16],
  [1, 100.8, {}, 0],
  [1, 0, { batch_sale_rate: 120 }, 0],
  [2, 100.8, { batch_price_to_retailer: 110, batch_gst_rate: 12 }, 18.18],
  [2, 100.8, { batch_price_to_retailer: '85.71', batch_gst_rate: 0 }, -17.61],
  [2, 100.8, { batch_price_to_retailer: 110 }, 0],
  [2, 100.8, { batch_gst_rate: 12 }, 0],
  [3, 100.8, { batch_sale_rate: 120 }, 0],
])('business type %d buying at %d and selling at %j earns %d %%', (business_type_id, netRate, line, margin) => {
  expect(amounts.productProfitMargin(line, netRate, { business_type_id })).toBe(margin);
});

test('a saved purchase opens without anything of the one before', () => {
  const draft = { purchase_draft_id: 7, products_purchased: [{ medicine_id: 1 }] };
  store.dispatch(updatePurchase(draft));
  // Without an id it returns before it touches store or navigation, so the draft is still there
  // for the next call to clear away.
  viewPurchase({});
  expect(navigateToStackThenPage).not.toHaveBeenCalled();

  viewPurchase({ purchase_id: 31 });
  const { addPurchase } = store.getState();
  expect(addPurchase).toMatchObject({ view_mode: 'view', products_purchased: [], purchase_detail: { purchase_id: 31 } });
  expect(addPurchase).not.toHaveProperty('purchase_draft_id');
  expect(navigateToStackThenPage).toHaveBeenCalledWith('PurchaseStack', 'ScrAddPurchase', false, {});
});

test('a bill has no GST where its sender can charge none, wherever it is begun, until its user says otherwise', () => {
  const hasGst = () => currentPurchase().purchase_detail.purchase_with_gst;
  const registered = { distributor_id: 7, distributor_gstin: '09AAXPK4821M1Z5' };
  // Replies leave out what is empty.
  const unregistered = { distributor_id: 8 };
  const from = (distributor_detail: object) => {
    startPurchase(PurchaseWay.manual, { distributor_detail });
    return hasGst();
  };
  expect([from(registered), from(unregistered), from({ ...registered, is_composition_dealer: true })]).toEqual([
    true,
    false,
    false,
  ]);

  // The wrong one was chosen, and is corrected with the goods on the bill.
  changePurchase({ products_purchased: [sample] });
  changePurchaseDistributor(unregistered);
  expect(hasGst()).toBe(false);
  changePurchaseDistributor(registered);
  expect(hasGst()).toBe(true);
  // The flag makes the difference here: GST was on already, but from now on the distributor no
  // longer decides it.
  changePurchaseDetail({ purchase_with_gst: true, is_gst_chosen: true });
  changePurchaseDistributor(unregistered);
  expect(hasGst()).toBe(true);
});
