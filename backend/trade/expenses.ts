import type { Form } from '../asRead.ts';
import { enter, takeBack, toPaise, toRupees } from '../books.ts';
import {
  boolean,
  calendarDate,
  countFromOne,
  emptyOr,
  filledText,
  list,
  nullable,
  number,
  phoneNumber,
  record,
  text,
  wholeNumber,
  readFields,
  type Read,
} from '../fields.ts';
import { gstinDoubts, isGstinSound } from '../gstin.ts';
import type { Records } from '../records.ts';
import { Refusal, refuseDoubts } from '../reply.ts';
import { amountOf, rounded, sharedOut, taxesOf } from './billAmounts.ts';
import { textOrNumber } from './customers.ts';
import { claimDoubts, standingOfShop } from './gstStatus.ts';
import { takeNumber } from './numbers.ts';
import { deletePayment, paymentFields, savePayment, type Writer } from './payments.ts';
import { doubtsOfDay, toWholeRupees } from './sales.ts';

const itemFields = {
  expense_item_name: filledText,
  expense_transaction_quantity: countFromOne,
  expense_transaction_rate: number,
  expense_gst_rate: emptyOr(number),
  hsn_code: emptyOr(text),
  expense_hsn_code_id: emptyOr(wholeNumber),
};

export const expenseFields = {
  expense_id: nullable(wholeNumber),
  products: list((item) => readFields(itemFields, record(item))),
  party_id: wholeNumber,
  expense_with_gst: boolean,
  expense_amount: number,
  expense_round_off: number,
  expense_no: filledText,
  expense_category_id: wholeNumber,
  expense_date: calendarDate,
  invoice_no: emptyOr(text),
  payment_date: paymentFields.payment_date,
  business_payment_account_id: emptyOr(wholeNumber),
  transaction_utr: paymentFields.transaction_utr,
  transaction_remarks: paymentFields.transaction_remarks,
  transaction_records: paymentFields.transaction_records,
  cheque: paymentFields.cheque,
};
export type ExpenseRequest = Read<typeof expenseFields> & { overwrite_warning: boolean | null };
type Item = ExpenseRequest['products'][number];

/** Each figure of a line is rounded, as on the phone. */
const worthsOf = (items: Item[], withGst: boolean) =>
  items.map((item) => {
    const taxable = rounded(item.expense_transaction_quantity * item.expense_transaction_rate);
    return { taxable, gst: rounded(taxable * (withGst ? (item.expense_gst_rate ?? 0) : 0) * 0.01) };
  });

/** What the lines come to, in whole rupees. */
export const expenseAmount = (items: Item[], withGst: boolean) => toWholeRupees(amountOf(worthsOf(items, withGst)));

type SavedExpense = {
  expense_id: number;
  expense_no: string;
  expense_date: string;
  expense_with_gst: boolean;
  expense_igst_applicable: boolean;
  seller_gstin: string | null;
  party_gstin: string | null;
  gst_status: string;
  invoice_no: string | null;
  expense_category_id: number;
  expense_category: string;
  party_id: number;
  payment_id: number;
};

export function findExpense(records: Records, business_id: number, expense_id: number) {
  const expense = records.row<SavedExpense>(
    'SELECT * FROM expense_records WHERE expense_id = ? AND business_id = ?',
    expense_id,
    business_id,
  );
  if (!expense) throw new Refusal('This expense does not exist any more');
  return expense;
}

function check(records: Records, { business_id }: Writer, request: ExpenseRequest) {
  const { products, expense_with_gst, cheque, business_payment_account_id: account } = request;
  findExpenseParty(records, business_id, request.party_id);
  if (!records.row('SELECT 1 FROM expense_categories WHERE expense_category_id = ?', request.expense_category_id)) {
    throw new Refusal('expense_category_id must be a category');
  }
  if (products.length === 0) throw new Refusal('Please add a Product or Service');
  if (expense_with_gst && !request.invoice_no?.trim()) throw new Refusal('Please fill the Invoice Number of the bill');
  if (cheque && account !== null) throw new Refusal('Please choose either an account or a cheque, not both');
  if (!cheque && account === null) {
    throw new Refusal('Please choose the account that paid, or enter the number of the cheque');
  }
  const amount = expenseAmount(products, expense_with_gst);
  if (amount !== request.expense_amount) {
    throw new Refusal(`The items come to ₹${amount}, not to ₹${request.expense_amount}. Please check them`);
  }
  if (amount <= 0) throw new Refusal('An expense has to come to ₹1 or more');
  return toPaise(amount);
}

/** Saves an expense, new or changed, with its payment. Gives its id. */
export function saveExpense(records: Records, writer: Writer, request: ExpenseRequest): number {
  const { business_id } = writer;
  const amount = check(records, writer, request);
  const existing = request.expense_id === null ? undefined : findExpense(records, business_id, request.expense_id);
  const { party_id, expense_with_gst, expense_date } = request;
  const party = findExpenseParty(records, business_id, party_id);
  const billed = existing?.party_id === party_id && existing.seller_gstin !== null ? existing : party;
  // It keeps the GSTIN on its bill, with its state. A mistyped one was never on it.
  const seller = isGstinSound(billed.party_gstin ?? '') ? billed : party;
  const saved = {
    business_id,
    expense_no: existing?.expense_no ?? takeNumber(records, business_id, 'expense'),
    expense_date,
    expense_with_gst,
    expense_igst_applicable: seller.expense_igst_applicable,
    seller_gstin: seller.party_gstin,
    gst_status: (existing ?? standingOfShop(records, business_id)).gst_status,
    invoice_no: expense_with_gst ? request.invoice_no!.trim() : null,
    expense_category_id: request.expense_category_id,
    party_id,
  };
  const expense_id = existing?.expense_id ?? records.insert('expenses', saved);
  if (existing) {
    records.update('expenses', saved, 'expense_id', expense_id);
    records.run('DELETE FROM expense_items WHERE expense_id = ?', expense_id);
  }
  const worths = worthsOf(request.products, expense_with_gst);
  const taxes = taxesOf(worths);
  const paid = sharedOut(
    amount,
    worths.map(({ taxable, gst }) => taxable + gst),
  );
  request.products.forEach((item, index) =>
    records.insert('expense_items', { expense_id, ...item, paid: paid[index], ...taxes[index] }),
  );

  const bill = { kind: 'expense', id: expense_id } as const;
  enter(
    records,
    { ...bill, date: expense_date, ...writer },
    {
      entries: [
        { book: 'expenses', amount },
        { book: 'expense_party', account_id: party_id, amount: -amount, bill },
      ],
    },
  );
  savePayment(records, writer, {
    payment_id: existing?.payment_id,
    is_incoming: false,
    party_book: 'expense_party',
    party_id,
    details: { ...request, payment_amount: toRupees(amount) },
    settled: [{ ...bill, amount }],
    initialBill: bill,
  });
  const sellers = [billed, seller].map(({ expense_igst_applicable, party_gstin }) => [expense_igst_applicable, party_gstin]);
  const doubts = [...doubtsOfDay(expense_date, 'Expense Date'), ...claimDoubts(records, 'party', saved, worths, sellers)];
  refuseDoubts(doubts, request, 'Please check the expense');
  return expense_id;
}

export function deleteExpense(records: Records, business_id: number, expense_id: number) {
  const { payment_id } = findExpense(records, business_id, expense_id);
  deletePayment(records, payment_id);
  takeBack(records, 'expense', expense_id);
  records.run('DELETE FROM expenses WHERE expense_id = ?', expense_id);
}

const expensePartyFields = {
  party_id: nullable(wholeNumber),
  party_name: filledText,
  party_gstin: emptyOr(text),
  party_contact: emptyOr(phoneNumber),
  party_email: emptyOr(text),
  party_address: emptyOr(text),
  pincode: textOrNumber,
  pincode_id: emptyOr(wholeNumber),
  district_id: emptyOr(wholeNumber),
  is_verified: nullable(boolean),
  is_composition_dealer: nullable(boolean),
  overwrite_warning: nullable(boolean),
};

type ExpenseParty = Record<string, unknown> &
  Pick<SavedExpense, 'party_id' | 'party_gstin' | 'expense_igst_applicable'> & { party_name: string };

export function findExpenseParty(records: Records, business_id: number, party_id: number) {
  const party = records.row<ExpenseParty>(
    'SELECT * FROM expense_party_records WHERE party_id = ? AND business_id = ?',
    party_id,
    business_id,
  );
  if (!party) throw new Refusal('party_id must be an expense party of this business');
  return party;
}

export const expensePartyForm: Form<typeof expensePartyFields> = {
  fields: expensePartyFields,
  id: 'party_id',
  find: ({ records, login }, id) => findExpenseParty(records, login.business_id, id),
  together: [
    ['party_gstin', 'is_verified', 'is_composition_dealer'],
    ['pincode', 'pincode_id'],
  ],
};

/** Creates a party or replaces its record. One that the business has already is found by its GSTIN. */
export function saveExpenseParty(records: Records, business_id: number, request: Read<typeof expensePartyFields>) {
  const { party_id, overwrite_warning, ...party } = request;
  const namesake = records.row<ExpenseParty>(
    'SELECT * FROM expense_parties WHERE business_id = ? AND party_gstin = ? AND party_id IS NOT ?',
    business_id,
    party.party_gstin,
    party_id,
  );
  if (namesake && party_id !== null) throw new Refusal(`${namesake.party_name} has this GSTIN already`);
  if (namesake) return { party_id: namesake.party_id, isFound: true };

  const place = records.row<{ district_id: number | null }>('SELECT * FROM pincodes WHERE pincode_id = ?', party.pincode_id);
  if (party.district_id === null && !place) throw new Refusal('district_id or pincode_id must be sent');
  const existing = party_id === null ? undefined : findExpenseParty(records, business_id, party_id);
  refuseDoubts(gstinDoubts(party.party_gstin, existing?.party_gstin), { overwrite_warning }, 'Please check the party');
  const saved = {
    ...party,
    district_id: party.district_id ?? place?.district_id,
    business_id,
    is_verified: party.is_verified ?? false,
    is_composition_dealer: party.is_composition_dealer ?? false,
    modified_on: new Date().toJSON(),
  };
  if (party_id === null) return { party_id: records.insert('expense_parties', saved), isFound: false };
  records.update('expense_parties', saved, 'party_id', party_id);
  return { party_id, isFound: false };
}
