/*
 * Pins down the rules by which an expense is entered and sent: the unit rate worked out for a
 * line, the merging of lines with the same name, the payload for the back end, and the form of a
 * party. The functions are called directly with plain objects, without a screen or a request.
 * Several expectations hold an exact rounding or an order of checks, so a change in either shows
 * up here.
 */
import { asSaved } from '@/core/bills/firstPayment';
import { ExpenseModel, type ExpenseLine } from '@/store/addExpense';
import type { Payment } from '@/store/addSale';

import { expensePayload } from './bill/expensePayload';
import { findProblem, fromForm, taxOf, toForm, withLine } from './line/expenseLine';
import {
  enterGstin,
  findProblem as findPartyProblem,
  fromAddress,
  toForm as toPartyForm,
  toRequest,
  withRegistered,
} from './party/partyForm';

describe('the rate that a line keeps', () => {
  // Quantity and rate are strings, as an input gives them; the GST rate may be a number or a
  // string.
  const entered = (quantity: string, rate: string, gst: number | string, including_gst: boolean): ExpenseLine => ({
    expense_transaction_quantity: quantity,
    temp_unit_rate: rate,
    expense_gst_rate: gst,
    including_gst,
  });

  // The amount of the line is rounded before it is divided. For 2 at 10 with 5% included, 20 /
  // 1.05 gives 19.05, and half of that rounds to 9.53; dividing 10 by 1.05 directly would give
  // 9.52. For 3 at 10 it is 28.57 / 3, so 9.52. Without GST on the expense, the typed 118 stays
  // 118 although including_gst is set.
  test.each([
    [entered('3', '10', 5, true), true, 9.52],
    [entered('2', '10', '5', true), true, 9.53],
    [entered('1', '118', 18, true), true, 100],
    [entered('1', '118', 18, true), false, 118],
    [entered('4', '99.99', 18, false), true, 99.99],
  ])('%o, with GST %s', (form, withGst, rate) => {
    expect(fromForm(form, withGst).expense_transaction_rate).toBe(rate);
  });

  test('follows from all entries, whichever is missing is named', () => {
    expect(findProblem(fromForm(entered('', '10', 5, false), true))).toBe('Please add quantity');
    expect(findProblem(fromForm(entered('2', '', 5, false), true))).toBe('Please add unit rate');
    expect(findProblem(fromForm(entered('2', '1', 5, false), true))).toBeUndefined();
    // A saved line has no typed rate any more.
    const saved = { expense_transaction_quantity: 2, expense_transaction_rate: 100, expense_gst_rate: 18, including_gst: true };
    // The line had GST included when typed, but its saved rate of 100 is already without it. If
    // toForm left including_gst on, GST would be taken off a second time and the rate would fall
    // below 85.
    expect(fromForm(toForm(saved), true)).toMatchObject({ temp_unit_rate: 100, expense_transaction_rate: 100 });
  });

  test('comes with the GST of a known HSN code only', () => {
    // The rate arrives as the string '0.25' and must leave taxOf as a number.
    const codes = [{ hsn_code: '7102', hsn_code_id: 4, hsn_gst_rate: '0.25' }];
    expect(taxOf('7102', codes)).toEqual({ expense_hsn_code_id: 4, expense_gst_rate: 0.25 });
    // Only the whole code counts: '710' is the beginning of '7102' and still finds nothing, so the
    // rate on the form is left alone.
    expect(taxOf('710', codes)).toBeUndefined();
  });
});

test('an item stands once: added again it adds its quantity, edited it is replaced, and the others stay the same', () => {
  const rent = { expense_item_name: 'Office Rent', expense_transaction_quantity: 2, expense_transaction_rate: 10 };
  const tea = { expense_item_name: 'Tea', expense_transaction_quantity: 1, expense_transaction_rate: 5 };
  const again = { expense_item_name: 'office rent', expense_transaction_quantity: 3, expense_transaction_rate: 99 };
  // The names differ only in case, so they are one item. The quantity becomes 2 + 3 = 5, while the
  // rate stays 10 and the 99 of the second entry is dropped.
  const added = withLine([rent, tea], again, false);
  expect(added).toEqual([{ ...rent, expense_transaction_quantity: 5 }, tea]);
  // The very same object, not an equal copy: lines that are not concerned keep their identity.
  expect(added[1]).toBe(tea);
  // An edit takes the new quantity and rate, but the spelling already in the expense stays.
  expect(withLine([rent, tea], again, true)[0]).toEqual({ ...again, expense_item_name: 'Office Rent' });
  expect(withLine([rent], tea, false)).toEqual([rent, tea]);
});

test('an expense is sent with one way of payment, its own day, and the invoice number only with GST', () => {
  const fresh = ExpenseModel();
  const cheque = { cheque_no: '12', cheque_micr: '', cheque_date: '2026-01-02' };
  const expense = {
    ...fresh,
    // One o'clock at night in India is still yesterday in UTC.
    expense_detail: { ...fresh.expense_detail, expense_date: new Date(2026, 0, 5, 1).toJSON(), invoice_no: 'A1' },
    payment: { business_payment_account_id: 3, cheque },
  };
  // Given both an account and a cheque, the account wins and the cheque is left out. The day is
  // the local one, 5 January, with the hour kept in the payment date.
  const sent = expensePayload(expense);
  expect(sent).toMatchObject({ expense_date: '2026-01-05', payment_date: '2026-01-05 01:00:00', business_payment_account_id: 3 });
  expect([sent.cheque, sent.invoice_no]).toEqual([undefined, undefined]);

  const withGst = { ...expense.expense_detail, expense_with_gst: true, expense_date: '2026-01-06' };
  const byCheque = expensePayload({ ...expense, expense_detail: withGst, payment: { cheque } });
  // A date without a time gives a payment at midnight of that day.
  expect(byCheque).toMatchObject({ cheque, invoice_no: 'A1', payment_date: '2026-01-06 00:00:00' });
  expect(expensePayload({ ...expense, payment: { cheque: { ...cheque, cheque_no: '' } } }).cheque).toBeUndefined();
  // A chosen time is one of the day of the expense. So is a saved payment, unless it was made on another day.
  const payment = { payment_date: '2026-01-05 14:05:00' };
  // The expense is dated 6 January here, so a result on the 5th means that the payment kept its
  // own day.
  const paidOn = (paid: Payment) => expensePayload({ ...expense, expense_detail: withGst, payment: paid }).payment_date;
  expect([payment, asSaved(payment, '2026-01-05'), asSaved(payment, '2026-01-04')].map(paidOn)).toEqual([
    '2026-01-06 14:05:00',
    '2026-01-06 14:05:00',
    '2026-01-05 14:05:00',
  ]);
});

describe('the form of a party', () => {
  const pune = { district_id: 1, district_name: 'Pune' };
  // Has the full 15 characters; slice(1) below makes a number that is one too short.
  const gstin = '27AAGFT4008L1Z0';

  test('is taken for one of the neighbourhood, and names what is missing', () => {
    const form = toPartyForm({ party_name: 'Tea Stall' }, pune);
    expect(form).toMatchObject({ ...pune, isRegistered: false });
    // The third argument alone makes the party a registered one.
    expect(toPartyForm({ party_name: 'Signs' }, pune, true)).toMatchObject({ isRegistered: true });
    expect(findPartyProblem(form)).toBeUndefined();
    // Both the number and the name are missing here, and the number is asked for first.
    expect(findPartyProblem({ ...form, isRegistered: true, party_name: ' ' })).toBe('Please fill Party GSTIN');
    expect(findPartyProblem({ ...form, isRegistered: true, party_gstin: gstin.slice(1) })).toMatch('15 Characters');
    expect(findPartyProblem({ ...form, district_id: undefined })).toBe('Please fill District of Party');
    // A name of spaces only counts as missing.
    expect(findPartyProblem({ ...form, district_id: undefined, pincode_id: 3, party_name: ' ' })).toBe('Please fill Party Name');
  });

  test('follows the register, whose mark goes with the number', () => {
    // The name, contact and district typed here are what a later change of the number has to bring
    // back.
    const typed = { ...toPartyForm({ party_name: 'X', party_contact: '98' }, pune), isRegistered: true };
    const found = withRegistered(typed, {
      distributor_gstin: gstin,
      distributor_name: 'Signs',
      district_id: 7,
      district_name: 'Thane',
      is_verified: true,
    });
    // The register's name and district replace the typed ones; the contact, of which it says
    // nothing, stays.
    expect(found).toMatchObject({ party_name: 'Signs', party_contact: '98', district_id: 7, is_verified: true });
    // Another number is another firm: what the register said goes, and what was typed over it stays.
    const other = { party_gstin: gstin.slice(1), is_verified: false };
    expect(enterGstin(found, gstin.slice(1))).toMatchObject({ ...other, ...pune, party_name: 'X' });
    // The name no longer equals the one from the register, so it was typed by hand and the change
    // leaves it out.
    expect(enterGstin({ ...found, party_name: 'Signs and Co' }, gstin.slice(1))).not.toHaveProperty('party_name');
    // One character too many changes nothing at all: the entry is refused, not cut.
    expect(enterGstin(found, `${gstin}1`)).toEqual({});
    // The number stays on the form when the party is switched to unregistered, but it is not sent,
    // and neither is its mark.
    expect(toRequest({ ...found, isRegistered: false })).toMatchObject({ party_gstin: undefined, is_verified: false });
    // An answer with a name but no number turns the party into an unregistered one.
    expect(withRegistered(typed, { distributor_name: 'Signs' }).isRegistered).toBe(false);
  });

  test('keeps its district beside another PIN code', () => {
    const form = toPartyForm({ party_name: 'X' }, pune);
    const address = { address_line: 'Lane 4', pincode: '226001', pincode_id: 8, district_name: 'Lucknow', district_id: null };
    // The form already has Pune, so the address gives its line and PIN code but not Lucknow.
    expect(fromAddress(form, address, true)).toEqual({ party_address: 'Lane 4', pincode: '226001', pincode_id: 8 });
    expect(fromAddress({ ...form, district_id: undefined }, address, true).district_name).toBe('Lucknow');
  });
});
