/*
 * Checks the rules of a sale bill that need no screen: its number and date, the request made from
 * it, the recognition of a sale typed twice, the loading of a saved one and the naming of people.
 * Most of the payload cases start from one shared line and bill() and change just the members they
 * are about. Saved sales go through fromDetails and, in one case, on into salePayload, so that
 * loading and sending are tested as a pair.
 */
import { NEW_SALE, type SaleState } from '@/store/addSale';
import { BusinessType } from '@/store/business';

import { partyText, relationshipText } from './partyTexts';
import { dateOfKind, isSavedKind, nextNumber } from './saleNumber';
import { goodsText, isAdjustmentTooHigh, salePayload, withPayment } from './salePayload';
import { fromDetails } from './savedSale';

/**
 * There is no non_gst_sale_prefix here, so nextNumber falls back to its standard one and gives
 * "NonGSTInv/3".
 */
const sequence = { sales_prefix: 'SLV-', sales_seq: 7, non_gst_sale_seq: 3, challan_prefix: '', challan_seq: 12 };

test.each([
  ['an invoice', {}, true, 'SLV-7'],
  ['a distributor’s invoice without GST', { sale_with_gst: false }, true, 'NonGSTInv/3'],
  ['a pharmacy’s, which has one series', { sale_with_gst: false }, false, 'SLV-7'],
  ['a challan, whatever its GST', { sale_with_gst: false, sale_is_challan: true }, true, '12'],
])('the number of %s', (_, kind, isDistributor, number) => {
  // GST is on unless the case turns it off, because kind is spread last.
  expect(nextNumber(sequence, { sale_with_gst: true, ...kind }, isDistributor)).toBe(number);
});

test('a changed sale gets its own number back with its own kind', () => {
  const invoice = { number: 'SLV-5', date: '2026-05-01', sale_is_challan: false, sale_with_gst: true };
  expect(isSavedKind(invoice, { sale_with_gst: true })).toBe(true);
  expect(isSavedKind(invoice, { sale_with_gst: false })).toBe(false);
  expect(isSavedKind(invoice, { sale_with_gst: true, sale_is_challan: true })).toBe(false);
  // Among challans GST makes no difference, so a saved challan stays of its kind with GST turned
  // off.
  expect(isSavedKind({ ...invoice, sale_is_challan: true }, { sale_with_gst: false, sale_is_challan: true })).toBe(true);
});

test('an invoice made of a saved challan is of today unless a day was chosen, and the challan has its own day back', () => {
  const challan = { number: '12', date: '2026-04-27', sale_is_challan: true, sale_with_gst: true };
  // Gives the sale the opposite kind first, so that each call is a change of kind, which is what
  // dateOfKind looks for.
  const become = (sale_invoice_date: string | number, sale_is_challan: boolean, saved = challan) =>
    dateOfKind(saved, { sale_invoice_date, sale_is_challan: !sale_is_challan }, { sale_is_challan });
  // A date taken from the clock is a number, whereas saved and chosen days are texts here. That
  // difference is how dateOfKind later knows which dates it may take back.
  const today = become('2026-04-27', false) as number;
  expect(Date.now() - today).toBeLessThan(1000);
  // Back as a challan, the number gives way to the saved 27 April. A chosen 30 April is a text
  // that differs from the saved day, so it stays in both directions.
  expect([become(today, true), become('2026-04-30', false), become('2026-04-30', true)]).toEqual([
    '2026-04-27',
    '2026-04-30',
    '2026-04-30',
  ]);
  // Chosen for the invoice, it stays whatever else is said of that.
  expect(dateOfKind(challan, { sale_invoice_date: '2026-04-27' }, { sale_with_gst: false })).toBe('2026-04-27');
  // The saved sale was an invoice, so its date is returned before any change of kind is looked at.
  expect(become('2026-04-27', true, { ...challan, sale_is_challan: false })).toBe('2026-04-27');
});

/**
 * 1.5 packs at 90 make the 135 that the cases below expect. The batches and the scheme quantity
 * are there to see whether they reach the request.
 */
const line = {
  batch_id: 3,
  batch_primary_pack: 10,
  qty_packs: 1,
  qty_units: 5,
  batch_mrp: 100,
  batch_gst_rate: 12,
  sale_transaction_rate: 90,
  sale_scheme_quantity: 10,
  batches: [{ batch_id: 3 }],
};
const bill = (changes: Partial<SaleState> = {}): SaleState => ({ ...NEW_SALE(), products_sold: [line], ...changes });
const retail = { type: BusinessType.retailer, schemeFollowsQuantity: false };
/**
 * The total is what the bill comes to and payment_amount is what is paid now, so 35 is a part
 * payment and 0 is credit.
 */
const cash = { payment_total_amount: 135, payment_amount: 135, business_payment_account_id: 1, payment_account_type_id: 1 };
const cheque = { cheque_no: '000123', cheque_micr: '', cheque_date: '2026-05-01' };
const due = { sale_due_date: '2026-05-09' };

test.each([
  ['paid in full', cash, null, [{ payment_amount: 135, business_payment_account_id: 1, payment_account_type_id: 1 }]],
  ['paid in part', { ...cash, ...due, payment_amount: 35 }, '2026-05-09', [expect.objectContaining({ payment_amount: 35 })]],
  ['on credit', { ...cash, ...due, payment_amount: 0 }, '2026-05-09', [{ payment_account_type_id: 1 }]],
  ['by card terminal', { ...cash, payment_account_type_id: 4 }, null, [{ payment_account_type_id: 4 }]],
  [
    'by cheque',
    { ...cash, business_payment_account_id: undefined, payment_account_type_id: 0, cheque },
    null,
    [expect.objectContaining({ cheque })],
  ],
  ['from an account, after a cheque', { ...cash, cheque }, null, [expect.not.objectContaining({ cheque })]],
  ['a challan, whose payment replaces an older one', {}, null, [{}]],
])('the payment of a bill: %s', (_, form, sale_due_date, payments) => {
  // An older payment is already on the bill, to show that withPayment replaces it instead of
  // adding a second one.
  const before = bill({ initial_payment: { payment_amount: 9, payment_account_type_id: 1 } });
  // toMatchObject is strict about the number of payments but compares only the members that are
  // stated, so [{}] means exactly one payment of whatever content. A bill without a due date sends
  // null.
  expect(salePayload(withPayment(before, form), retail)).toMatchObject({ sale_due_date, payments });
});

test('a bill goes out with its local day, its amount, the returns set off, and no batch lists', () => {
  // Month 4 is May. East of Greenwich, UTC is still on 8 May at this moment, so a day cut from the
  // UTC time would be wrong there.
  const justAfterMidnight = new Date(2026, 4, 9, 0, 30).getTime();
  const sale = bill({
    customer_detail: {
      customer_id: 4,
      unpaid_settlements: [
        { id: 1, is_settled: true },
        { id: 2, is_settled: false },
      ] as object[],
    },
    sale_detail: { sale_invoice_date: justAfterMidnight, sale_with_gst: true, sale_return_adjustment_amount: 135.01 },
  });
  const payload = salePayload(sale, retail);
  expect(payload).toMatchObject({
    customer_id: 4,
    sale_invoice_date: '2026-05-09',
    sale_invoice_amount: 135,
    return_adjustments: [{ id: 1 }],
    record_id: [],
  });
  expect(payload.products_sold[0]).not.toHaveProperty('batches');
  expect(payload.products_sold[0]).toHaveProperty('sale_scheme_quantity');
  // The returns exceed the bill by 0.01. At exactly 135 they would still be allowed.
  expect(isAdjustmentTooHigh(payload)).toBe(true);
  // The scheme has a quantity but no percentage, so it is dropped where free packs follow from the
  // billed ones. The retail request above keeps it.
  expect(
    salePayload(bill(), { type: BusinessType.distributor, schemeFollowsQuantity: true }).products_sold[0],
  ).not.toHaveProperty('sale_scheme_quantity');
});

test('a sale typed again is known by its products and packs, from whatever batches and at whatever price', () => {
  const sold = { ...line, medicine_id: 7 };
  const other = { ...sold, medicine_id: 8, qty_units: 0 };
  const of = (...products_sold: SaleState['products_sold']) => goodsText({ products_sold });
  // The 5 units come from batch 4 and the full pack from batch 3 at another price, with the other
  // product in between. Together they are again 1 pack and 5 units.
  const spread = [{ ...sold, batch_id: 4, qty_packs: 0 }, other, { ...sold, qty_units: 0, sale_transaction_rate: 80 }];
  expect(of(...spread)).toBe(of(sold, other));
  expect(of(sold, { ...other, qty_packs: 2 })).not.toBe(of(sold, other));
});

test('a loaded sale lacks nothing that a new one has, and its scheme lowers its profit only where it lowers its price', () => {
  const details = {
    e_invoice: null,
    customer_detail: { customer_id: 2 },
    later_payment_amount: 50,
    products_sold: [{ ...line, sale_transaction_item_discount: 10, sale_scheme_free_quantity: 1 }],
  };
  const sale = fromDetails(details);
  // The null e_invoice becomes an object, so code such as isEInvoiced can read its members without
  // a check.
  expect(sale).toMatchObject({ e_invoice: {}, all_payments: [], patient_detail: { patient_name: '' }, later_payment_amount: 50 });
  expect(sale.products_sold?.[0]).toMatchObject({
    product_discount: 10,
    temp_transaction_scheme_quantity: 10,
    temp_transaction_scheme_free_quantity: 1,
  });
  // A scheme without a percentage moves to the temp_transaction_scheme members, from which the
  // card can still show it.
  expect(sale.products_sold?.[0]).not.toHaveProperty('sale_scheme_quantity');
});

test('a typed scheme stays on its saved bill also where free packs have come to follow from the billed ones', () => {
  const typed = { sale_scheme_quantity: 10, sale_scheme_free_quantity: 1, sale_scheme_percent: 9.09 };
  const saved = fromDetails({ products_sold: [{ ...line, ...typed }] });
  // The percentage of 9.09, one free pack in eleven, makes the difference to the scheme above: it
  // marks this one as the line's own, so neither loading nor sending removes it.
  const payload = salePayload({ ...bill(), ...saved }, { type: BusinessType.distributor, schemeFollowsQuantity: true });
  expect(payload.products_sold[0]).toMatchObject(typed);
});

// An age of 0 counts as unknown and is left out. Without a name and a gender there is no text at
// all, even when the age is known.
test.each([
  [{ name: 'Lakshmi', gender: 'female', age: 52 }, 'Lakshmi (F | 52Y)'],
  [{ name: 'Lakshmi', gender: 'female', age: 0 }, 'Lakshmi (F)'],
  [{ name: 'Asha Medicals' }, 'Asha Medicals'],
  [{ age: 4 }, ''],
])('a person as the bill names him', (person, text) => expect(partyText(person)).toBe(text));

test('only a relative of an individual is explained', () => {
  const [wife, asha] = [{ patient_name: 'Lakshmi', relationship_name: 'Wife' }, { customer_name: 'Ravi' }];
  expect(relationshipText(wife, asha)).toBe("Lakshmi is Ravi's Wife");
  expect(relationshipText({ ...wife, relationship_name: 'Self' }, asha)).toBe('');
  // A business has no relatives, so the relationship is left out even though the patient has one.
  expect(relationshipText(wife, { ...asha, customer_is_business: true })).toBe('');
});
