/*
 * Checks the arithmetic and the bill rules of sales against worked figures. The first part gives a
 * few shared lines to SalesAnalytics, as a retailer and as a distributor, and compares prices,
 * tax, discounts, rounding and profit. The rest covers where the kind of business comes from,
 * which batches count as taken, opening a saved sale, changing its customer and spreading a bill
 * discount. Tests that dispatch share one store and leave their changes in it, so their order
 * matters.
 */
import { navigateToStackThenPage } from '@/navigation/navigation';
import { store } from '@/store';
import { NEW_SALE, updateAddSaleState, type SaleLine, type SaleState } from '@/store/addSale';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updateBusinessProfile } from '@/store/businessProfile';

import { billDiscountOf, withSpreadDiscount, withTypedDiscount } from './billDiscount';
import { getExistingBatches } from './existingBatches';
import { viewSale } from './openSale';
import { changeSaleCustomer } from './saleCustomer';
import { SalesAnalytics, type SaleAmountsLine } from './SalesAnalytics';

// Jest lifts this above the imports, so openSale gets the mocked function too: viewSale runs
// without a navigator, and its calls can be checked.
jest.mock('@/navigation/navigation');

const [retailer, distributor] = [{ business_type_id: 1 }, { business_type_id: 2 }];
/**
 * The kind is given outright here; the test of the profile leaves it out, so that the store
 * decides.
 */
const [retail, trade] = [new SalesAnalytics(1), new SalesAnalytics(2)];
/** Of a distributor who charges no GST. */
const covering = new SalesAnalytics(2, true);
const percent = { type: 'Percent' };

// One pack and five units, 10 % off the MRP. Typed figures are texts.
const tablets: SaleAmountsLine = {
  batch_primary_pack: 10,
  qty_packs: 1,
  qty_units: '5',
  batch_mrp: 100,
  batch_gst_rate: 12,
  sale_transaction_item_discount: '10',
  sale_transaction_rate: '90.00',
  batch_net_rate: 70,
  batch_net_purchase_rate: 62.5,
  purchase_with_gst: true,
};
/**
 * Ten packs are billed and two are free, so 12 leave the shelf but only 10 × 50 = 500 is charged.
 * The scheme comes off first and the line's discount off the rest: 500 × 0.9091 × 0.95 = 431.8225.
 * With 12 % GST that is 483.64, and less the cost of all 12 packs, 360, it leaves 123.64.
 */
const cartons: SaleAmountsLine = {
  sale_transaction_rate: 50,
  sale_transaction_quantity: '10',
  sale_transaction_free_quantity: 2,
  sale_scheme_quantity: 10,
  sale_scheme_free_quantity: 1,
  sale_scheme_percent: 9.09,
  sale_transaction_item_discount: 5,
  batch_gst_rate: 12,
  batch_net_rate: 30,
  batch_net_purchase_rate: 30,
  purchase_with_gst: false,
};
/**
 * Of 11 packs one is free, so the scheme is worth 1 / 11 = 9.09 %, not 10 %.
 */
const scheme = { sale_scheme_quantity: '10', sale_scheme_free_quantity: '1' };
/**
 * The GST rates differ on purpose: rupees off the bill have to come out right across lines that
 * are taxed differently.
 */
const shelf = [60, 62, 75].map((sale_transaction_rate, at) => ({
  sale_transaction_rate,
  sale_transaction_quantity: [10, 10, 30][at],
  batch_gst_rate: [5, 12, 18][at],
}));
/**
 * One percentage is worked out for the whole shelf and put on each line. For 500 rupees off 600 +
 * 620 + 2250 = 3470 it is about 14.41 %, and the discounts of the lines must add up to 500 again.
 */
const withRupeesOff = (amounts: SalesAnalytics, rupees: number) => {
  const sale_transaction_item_discount = amounts.calculateBillDiscountPercentage(shelf, rupees);
  return shelf.map((line) => ({ ...line, sale_transaction_item_discount }));
};
/**
 * One pack without GST or other deductions, so the sum before rounding is exactly the number
 * given. The const assertion makes it a tuple, which TypeScript needs to spread it into fixed
 * parameters.
 */
const ofPayable = (payable: number) =>
  [[{ sale_transaction_rate: payable, sale_transaction_quantity: 1 }], 0, 0, 0, false] as const;

// The results are worked out while the table is built, so an error thrown by one stops the whole
// file and not just its case. Compared to 8 places, 133.93 has to be rounded already, whereas the
// taxable amount has to be unrounded. For the tablets, 1.5 packs at 90 make 135 with GST, or 135 /
// 1.12 = 120.54 without; the cost of 1.5 × 70 = 105 leaves 30. The payable case is 135 − 35 + 20 =
// 120.
test.each<[name: string, result: number, expected: number]>([
  ['units', retail.productQuantity(tablets), 15],
  ['rate from discount', retail.productGetSaleRateFromDiscount(tablets), 90],
  ['discount from rate', retail.productGetDiscountFromSaleRate(tablets), 10],
  ['discount from rate without an MRP', retail.productGetDiscountFromSaleRate({ sale_transaction_rate: 5 }), 0],
  ['price', retail.productPrice(tablets), 133.93],
  ['taxable', retail.productTaxable(tablets), 120.53571428571429],
  ['GST', retail.productGSTAmount(tablets, 0, true), 14.46],
  ['GST of a bill without', retail.productGSTAmount(tablets, 0, false), 0],
  ['discount', retail.productDiscountAmount(tablets), 13.39],
  ['base of the bill discount', retail.productPriceWrtOverallDiscount(tablets), 150],
  ['shown amount', retail.addSaleProductAmount(tablets), 135],
  ['taxable sum', retail.calculateTaxableSum([tablets]), 120.54],
  ['invoice', retail.calculateInvoiceSum([tablets], 50, true), 135],
  ['invoice without GST', retail.calculateInvoiceSum([tablets], 0, undefined), 120.54],
  ['payable', retail.calculatePayableRounded([tablets], 0, '35', 20, true), 120],
  ['round-off of a whole amount', retail.calculatePayableRoundOff([tablets], 0, 0, 0, true), 0],
  ['margin', retail.productProfitMargin(tablets, retailer, true, 0, percent), 22.22],
  ['margin in rupees', retail.productProfitMargin(tablets, retailer, true, 0, percent, true), 30],
  ['profit', retail.calculateProfit([tablets], '', false, true), 30],
  ['profit with 5 % off the bill', retail.calculateProfit([tablets], '5', false, true), 23.25],
  ['profit of a challan line', retail.calculateProfit([{ ...tablets, is_challan: true }], 5, false, true), 30],
  ['profit, one cost unknown', retail.calculateProfit([tablets, { ...tablets, batch_net_purchase_rate: null }], 0), 0],
  ['bill discount in rupees', retail.calculateBillDiscountAmount([tablets], '10'), 15],
  ['bill discount in percent', retail.calculateBillDiscountPercentage([tablets], '20'), 13.33333333],
  ['bill discount on nothing', retail.calculateBillDiscountPercentage([], 20), 0],
  ['a line without its pack size', retail.addSaleProductAmount({ qty_packs: 2, sale_transaction_rate: 90 }), 180],

  ['packs', trade.productQuantity(cartons), 12],
  ['distributor price', trade.productPrice(cartons), 500],
  ['distributor shown amount', trade.addSaleProductAmount(cartons), 500],
  ['distributor taxable', trade.productTaxable(cartons), 431.8225],
  ['distributor GST', trade.productGSTAmount(cartons, 0, true), 51.82],
  ['distributor discount', trade.productDiscountAmount(cartons), 68.18],
  ['distributor invoice', trade.calculateInvoiceSum([cartons], 0, true), 483.64],
  ['distributor payable', trade.calculatePayableRounded([cartons], 0, 0, 0, true), 484],
  ['distributor round-off', trade.calculatePayableRoundOff([cartons], 0, 0, 0, true), 0.36],
  ['distributor margin', trade.productProfitMargin(cartons, distributor, true, 0, percent), 25.56],
  ['distributor margin without GST', trade.productProfitMargin(cartons, distributor, false, 0, percent), 16.63],
  ['distributor margin in rupees', trade.productProfitMargin(cartons, distributor, true, 0, percent, true), 123.64],
  ['distributor profit', trade.calculateProfit([cartons], 0, false, true), 123.64],
  ['distributor profit with 5 % off the bill', trade.calculateProfit([cartons], 5, false, true), 99.46],
  ['profit of no packs', trade.calculateProfit([{ batch_net_purchase_rate: 30, sale_transaction_rate: 50 }], 0), 0],
  ['margin of no packs', trade.productProfitMargin({ batch_net_rate: 30 }, distributor, true, 0, percent), 0],
  ['500 rupees off several lines', trade.calculateDiscountSum(withRupeesOff(trade, 500)), 500],
  ['the same off prices that cover the GST', covering.calculateDiscountSum(withRupeesOff(covering, 500)), 500],
  // But for the GST of each line, which is rounded.
  [
    'and off what is paid',
    Math.round(
      covering.calculateInvoiceSum(shelf, 0, true) - covering.calculateInvoiceSum(withRupeesOff(covering, 500), 0, true),
    ),
    500,
  ],
  ['rupees off a line', trade.productDiscountPercentage({ ...cartons, sale_scheme_percent: 0 }, '50'), 10],
  ['rupees off after a scheme', trade.productDiscountPercentage({ ...cartons, sale_scheme_percent: 20 }, 50), 12.5],
  ['rupees off nothing', trade.productDiscountPercentage({}, 50), 0],
  ['10 + 1', trade.getSaleSchemePercentage(scheme.sale_scheme_quantity, scheme.sale_scheme_free_quantity), 9.09],
  ['5 + 0', trade.getSaleSchemePercentage(5, ''), 0],

  ['half a rupee, down to even', trade.calculatePayableRounded(...ofPayable(1234.5)), 1234],
  ['half a rupee, up to even', trade.calculatePayableRounded(...ofPayable(1235.5)), 1236],
  ['its round-off', trade.calculatePayableRoundOff(...ofPayable(1234.5)), -0.5],
  ['above half', trade.calculatePayableRoundOff(...ofPayable(1234.51)), 0.49],
  ['negative', trade.calculatePayableRounded([], 0, 2.5, 0, true), -2],
])('%s', (_, result, expected) => expect(result).toBeCloseTo(expected, 8));

const syrup = { batch_mrp: 193.5, batch_gst_rate: 5, qty_packs: 1, sale_transaction_rate: 193.5 };
/**
 * 8 % below the MRP: 193.5 × 0.92 = 178.02.
 */
const reduced = { ...syrup, sale_transaction_rate: 178.02 };
// 5 % off leave half a paisa.
const carton = { sale_transaction_rate: 107.5, sale_transaction_quantity: 1, sale_transaction_item_discount: 5 };

// Subtotal less discount has to give the taxable sum to the paisa, which fails if each figure is
// rounded by itself. The carton leaves 102.125, shown as 102.13, so its discount is 5.37 and not
// 5.38. Lines are added before rounding: three syrups make 552.86, while three times the rounded
// 184.29 would be 552.87.
test.each([
  ['a line', retail, [tablets], [133.93, 13.39, 120.54]],
  ['another one', retail, [reduced], [184.29, 14.75, 169.54]],
  ['several lines', retail, [reduced, reduced, reduced], [552.86, 44.23, 508.63]],
  ['several lines without a discount', retail, [syrup, syrup, syrup], [552.86, 0, 552.86]],
  ['a distributor', trade, [cartons], [500, 68.18, 431.82]],
  ['half a paisa', trade, [carton], [107.5, 5.37, 102.13]],
])('subtotal, discount and taxable sum agree: %s', (_, amounts, lines: SaleAmountsLine[], expected) =>
  expect([amounts.calculateSubtotal(lines), amounts.calculateDiscountSum(lines), amounts.calculateTaxableSum(lines)]).toEqual(
    expected,
  ),
);

// Packs and units are summed apart over the lines, typed texts included, and a part that is zero
// is left out. The distributor's free pack is not counted, hence '1 pack' and not 2.
test.each([
  [retail, [{ qty_packs: 2 }, { qty_packs: '1', qty_units: 3 }], '3 packs 3 units'],
  [retail, [{ qty_packs: 3, qty_units: 1 }], '3 packs 1 unit'],
  [retail, [{ qty_units: 4 }], '4 units'],
  [trade, [{ sale_transaction_quantity: 1, sale_transaction_free_quantity: 1 }], '1 pack'],
  [retail, undefined, ''],
])('quantity text %#', (amounts, lines, text) => expect(amounts.addSaleQuantityString(lines)).toBe(text));

test('the profile decides the kind of business once it is there', () => {
  // A new calculator each time, so that it sees the store as it is by then. Only a distributor
  // counts sale_transaction_quantity; a retailer counts packs and units and does not arrive at 7.
  const isDistributor = () => new SalesAnalytics().productQuantity({ sale_transaction_quantity: 7 }) === 7;
  expect(isDistributor()).toBe(false);
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, ...distributor } }));
  expect(isDistributor()).toBe(true);
  // The business in the store still says distributor, so this shows that the profile wins over it.
  store.dispatch(updateBusinessProfile({ business_profile: retailer }));
  expect(isDistributor()).toBe(false);
});

test('only other batches of the same product count as taken', () => {
  const line = (stock_id: number, batch_id: number) => ({ stock_id, batch_id, qty_packs: batch_id, batch_no: 'B' });
  // Batch 21 is of another product and batch 12 is the line asked about, which leaves 11 and 13.
  const products_sold = [line(1, 11), line(2, 21), line(1, 12), line(1, 13)];
  const taken = getExistingBatches(line(1, 12), { products_sold });
  expect(taken.map(({ batch_id }) => batch_id)).toEqual([11, 13]);
  expect(taken[0]).not.toHaveProperty('batch_no');
});

test('a saved sale opens without anything of the bill before', () => {
  // Neither record_id nor sale_draft_id belongs to a fresh bill, so an update alone would leave
  // them behind.
  store.dispatch(updateAddSaleState({ record_id: 7, sale_draft_id: 3, products_sold: [{ batch_id: 1 }] }));
  // An id of 0 counts as no sale: viewSale returns before it touches the store or navigates. This
  // has to come before the sale that does open, as the mock remembers its calls.
  viewSale({ sale_id: 0 });
  expect(navigateToStackThenPage).not.toHaveBeenCalled();

  viewSale({ sale_id: 31 });
  const { addSale } = store.getState();
  // The empty array has to match in length too, so the line of the former bill must be gone.
  expect(addSale).toMatchObject({ view_mode: 'view', products_sold: [], sale_detail: { sale_id: 31 } });
  expect(addSale).not.toHaveProperty('record_id');
  expect(addSale).not.toHaveProperty('sale_draft_id');
  expect(navigateToStackThenPage).toHaveBeenCalledWith('SalesStack', 'ScrAddSales', false, {});
});

test('what belonged to the former customer leaves the bill with him', () => {
  const sale = () => store.getState().addSale;
  const asha = { customer_id: 5, customer_name: 'Asha', customer_gender: 'Female', customer_age_in_years: 41 };
  // Puts on the bill what hangs on a customer, plus an invoice number that does not. It reads the
  // store when called, so the customer of that moment is kept.
  const attach = () =>
    store.dispatch(
      updateAddSaleState({
        record_id: 9,
        customer_detail: { ...sale().customer_detail, unpaid_settlements: [{ sale_return_id: 1 }] },
        sale_detail: {
          ...sale().sale_detail,
          sale_return_adjustment_amount: 120,
          sale_due_date: '2026-05-09',
          sale_invoice_no: 'A1',
        },
      }),
    );
  // A customer who comes without a patient becomes his own: id 0, related as 'Self', with his
  // gender and age.
  changeSaleCustomer(asha);
  expect(sale().patient_detail).toEqual({
    patient_id: 0,
    patient_name: 'Asha',
    relationship_name: 'Self',
    patient_gender: 'Female',
    patient_age: 41,
  });

  attach();
  // The same id with a corrected name is still the same customer, so his credit notes and the
  // amount set off against them remain.
  changeSaleCustomer({ ...asha, customer_name: 'Asha Rao' });
  expect(sale()).toMatchObject({ sale_detail: { sale_return_adjustment_amount: 120 } });
  expect(sale().customer_detail).toMatchObject({ customer_name: 'Asha Rao', unpaid_settlements: [{ sale_return_id: 1 }] });

  // Attached afresh because changeSaleCustomer clears record_id on each call; otherwise the check
  // below that it is gone would prove nothing.
  attach();
  changeSaleCustomer({ customer_id: 6, patient_id: 3, patient_name: 'Ravi', relationship_name: 'Son' });
  expect(sale().patient_detail).toEqual({ patient_id: 3, patient_name: 'Ravi', relationship_name: 'Son' });
  // The customer change sends undefined for these fields. toHaveProperty also finds a key that
  // holds undefined, so the keys themselves must be gone from the store.
  expect(sale()).not.toHaveProperty('record_id');
  expect(sale().customer_detail).not.toHaveProperty('unpaid_settlements');
  expect(sale().sale_detail).not.toHaveProperty('sale_return_adjustment_amount');
  expect(sale().sale_detail).not.toHaveProperty('sale_due_date');
  expect(sale().sale_detail.sale_invoice_no).toBe('A1');

  // A business is nobody's patient, which is told by a null id; 0 is for a customer who is his own
  // patient and for a cash sale.
  changeSaleCustomer({ customer_id: 7, customer_name: 'City Clinic', customer_is_business: true });
  expect(sale().patient_detail).toEqual({ patient_id: null, patient_name: '', relationship_name: '' });

  attach();
  // Without an argument the bill becomes a cash sale. Customer 0 does not count as the same
  // customer, so the amount set off goes in any case.
  changeSaleCustomer();
  expect(sale().customer_detail).toEqual({ customer_id: 0 });
  expect(sale().patient_detail).toEqual({ patient_id: 0, patient_name: '', relationship_name: '' });
  expect(sale().sale_detail).not.toHaveProperty('sale_return_adjustment_amount');
});

describe('bill discount', () => {
  // Lines default to one pack with an MRP of 100, so a discount of 15 % also means a rate of 85,
  // and rupees are easy to follow.
  const sale = (detail: SaleState['sale_detail'], lines: Partial<SaleLine>[], inPercent = true): SaleState => ({
    ...NEW_SALE(),
    sale_detail: detail,
    products_sold: lines.map((line, index) => ({
      batch_id: index,
      batch_mrp: 100,
      batch_primary_pack: 10,
      qty_packs: 1,
      ...line,
    })),
    is_discount_in_percent: inPercent,
  });
  // Spreads a bill discount over a single line and gives that line back. With ignoresRanges the
  // line's minimum and maximum are not held.
  const spread = (percent: string, line: Partial<SaleLine>, ignoresRanges = false) => {
    const context = { isRetail: true, amounts: retail, settings: {}, isRangeHeld: !ignoresRanges };
    return withSpreadDiscount(sale({ sale_bill_discount: percent }, [line]), context).products_sold[0];
  };
  // The typed discount is the line's own, to which that of the bill is added.
  const at = (discount: number | string, changes: Partial<SaleLine> = {}) => ({ ...changes, typed: { discount } });

  test('20 rupees off stay 20 rupees when the bill grows', () => {
    const typed = { ...sale({}, [{}]), ...withTypedDiscount(sale({}, [{}]), '20', false) };
    expect(typed.sale_detail).toMatchObject({ sale_bill_discount: 20, sale_bill_discount_amount: '20' });
    // Ten packs are worth 1000, so the 20 rupees, which were 20 % of one pack, are now 2 %, and
    // each line sells at 98. What was typed is kept, and the percentage follows from it.
    const grown = sale(typed.sale_detail, Array(10).fill({}), false);
    expect(billDiscountOf(grown)).toEqual({ percent: 2, rupees: '20' });
    expect(
      withSpreadDiscount(grown, { isRetail: true, amounts: retail, settings: {} }).products_sold[0]?.sale_transaction_rate,
    ).toBe(98);
    // Typed as a percentage, it is the rupees that follow: 10 % of two packs is 20. The typed text
    // comes back as it was.
    expect(billDiscountOf(sale({ sale_bill_discount: '10' }, [{}, {}]))).toEqual({ percent: '10', rupees: 20 });
    // An emptied field clears both figures to null, so no old percentage is left to be spread.
    expect(withTypedDiscount(grown, '', false).sale_detail).toMatchObject({
      sale_bill_discount: null,
      sale_bill_discount_amount: null,
    });
  });

  // Both discounts are added, not applied one after the other: 5 and 10 give 15, not 14.5. The sum
  // is then held to the line's range, 12 at most in the first case, and cannot pass 100. A maximum
  // of 0 sets no limit, as the result of 4 shows. An empty bill discount brings the line back to
  // its own 5, whatever bill_discount it still carries. Where the line's own discount is beyond
  // the maximum already, it stays and the bill adds nothing.
  test.each<[billDiscount: string, line: Partial<SaleLine>, ignoresRanges: boolean, discount: number]>([
    ['10', at(5, { min_sale_discount: 0, max_sale_discount: 12 }), false, 12],
    ['10', at('5', { min_sale_discount: 2, max_sale_discount: 20 }), false, 15],
    ['10', at(5), false, 15],
    ['10', at(5, { max_sale_discount: 12 }), true, 15],
    ['', at(5, { bill_discount: 10 }), false, 5],
    // The shop's own price is beyond the limit of who sells it.
    ['1', { typed: {}, batch_sale_rate: 80, max_sale_discount: 10 }, false, 20],
    ['1', { typed: {}, min_sale_discount: 4, max_sale_discount: 0 }, false, 4],
    // Of a saved bill, from before the limit.
    ['5', { sale_transaction_rate: 50, sale_transaction_item_discount: 50, max_sale_discount: 20, sale_line_id: 8 }, false, 50],
    ['80', at(30), false, 100],
    ['80', at(30), true, 100],
  ])('%s %% on %j (free: %s) gives %d %%', (percent, line, ignoresRanges, discount) => {
    const first = spread(percent, line, ignoresRanges);
    // With an MRP of 100 the rate is what the discount leaves, so both fields are checked by one
    // number.
    expect(first).toMatchObject({ sale_transaction_item_discount: discount, sale_transaction_rate: 100 - discount });
    // Pressed again it starts from the line's own discount, not from the last result.
    expect(spread(percent, { ...first }, ignoresRanges)).toMatchObject({ sale_transaction_item_discount: discount });
  });
});
