import { dayOf, enter, takeBack, takeNumber, toPaise, type BillKind, type Entry } from '../books.ts';
import {
  emptyOr, filledText, list, nullable, number, record, text, wholeNumber, type Read,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

/** Who writes, and for which business. */
export type Writer = { business_id: number; business_user_id: number };

/** A day, or a moment as a date's text or in milliseconds: bills hand over all three. */
export function moment(value: unknown): string {
  const date = typeof value === 'string' || typeof value === 'number' ? new Date(value) : new Date(NaN);
  if (Number.isNaN(date.getTime())) throw 'a date';
  // A day without a time is midnight where the shop is.
  return typeof value === 'string' && value.length === 10 ? new Date(`${value}T00:00+05:30`).toJSON() : date.toJSON();
}

const chequeFields = (value: unknown) => {
  const { cheque_no, cheque_micr, cheque_date } = record(value);
  const number = emptyOr(text)(cheque_no);
  if (number === null) return null;
  if (!/^\d{1,6}$/.test(number)) throw 'a cheque with a number of at most 6 digits';
  return { cheque_no: number, cheque_micr: emptyOr(text)(cheque_micr) ?? '', cheque_date: filledText(cheque_date) };
};

/** How money changes hands: the same in a bill's first payment and in a payment of its own. */
export const paymentFields = {
  payment_amount: emptyOr(number),
  payment_date: emptyOr(moment),
  payment_account_type_id: nullable(wholeNumber),
  business_payment_account_id: nullable(wholeNumber),
  transaction_utr: nullable(text),
  transaction_remarks: nullable(text),
  transaction_records: nullable(list(record)),
  cheque: (value: unknown) => (value === undefined || value === null ? null : chequeFields(value)),
};

export type PaymentRequest = Read<typeof paymentFields>;

type Settled = { kind: BillKind; id: number; amount: number };
type PaymentToSave = {
  payment_id?: number;
  is_incoming: boolean;
  party_book: 'customer' | 'distributor' | 'expense_party';
  party_id: number;
  details: PaymentRequest;
  /** What each bill gets, in paise; together the amount of the payment. */
  settled: Settled[];
  /** The bill that is saved together with this payment. */
  initialBill?: { kind: BillKind; id: number };
};

/** Where the money lies afterwards: in an account, or in the drawer of cheques until it is cleared. */
function placeOf(records: Records, writer: Writer, details: PaymentRequest): { book: 'money' | 'cheques'; id: number | null } {
  if (details.cheque && details.business_payment_account_id === null) return { book: 'cheques', id: null };
  const account = records.row<{ business_payment_account_id: number }>(
    `SELECT business_payment_account_id FROM payment_accounts
     WHERE business_id = ? AND NOT is_deleted AND (business_payment_account_id = ?2 OR (?2 IS NULL AND payment_account_type_id = 1))`,
    writer.business_id,
    details.business_payment_account_id,
  );
  if (!account) throw new Refusal('business_payment_account_id must be an account of the business');
  return { book: 'money', id: account.business_payment_account_id };
}

/** Saves a payment, new or changed, with what it does to dues and accounts. Gives its id. */
export function savePayment(records: Records, writer: Writer, payment: PaymentToSave): number {
  const { is_incoming, party_book, party_id, details, settled, initialBill } = payment;
  const amount = toPaise(details.payment_amount ?? 0);
  if (amount <= 0) throw new Refusal('payment_amount must be above 0');
  if (settled.reduce((sum, bill) => sum + bill.amount, 0) !== amount) {
    throw new Refusal('The settled amounts must add up to the payment');
  }
  const place = placeOf(records, writer, details);
  const date = details.payment_date ?? new Date().toJSON();
  const saved = {
    business_id: writer.business_id,
    is_incoming,
    party_book,
    party_id,
    payment_date: date,
    payment_amount: amount,
    payment_account_type_id: place.book === 'cheques' ? 0 : details.payment_account_type_id,
    business_payment_account_id: place.book === 'money' ? place.id : null,
    transaction_utr: details.transaction_utr ?? '',
    transaction_remarks: details.transaction_remarks ?? '',
    transaction_records: JSON.stringify(details.transaction_records ?? []),
    initial_bill_kind: initialBill?.kind,
    initial_bill_id: initialBill?.id,
    business_user_id: writer.business_user_id,
  };
  let { payment_id } = payment;
  if (payment_id === undefined) {
    const series = is_incoming ? 'payment_in' : 'payment_out';
    const payment_no = takeNumber(records, writer.business_id, series, is_incoming ? 'PI/' : 'PO/');
    payment_id = records.insert('payments', { ...saved, payment_no });
  } else {
    records.update('payments', saved, 'payment_id', payment_id);
    records.run('DELETE FROM cheques WHERE payment_id = ?', payment_id);
  }
  const sign = is_incoming ? 1 : -1;
  const cheque_id = details.cheque && place.book === 'cheques' ? records.insert('cheques', { payment_id, ...details.cheque }) : 0;
  const entries: Entry[] = settled.map((bill) => ({
    book: party_book,
    account_id: party_id,
    amount: -sign * bill.amount,
    bill: { kind: bill.kind, id: bill.id },
  }));
  entries.push({ book: place.book, account_id: place.id ?? cheque_id, amount: sign * amount });
  enter(records, { kind: 'payment', id: payment_id, date: dayOf(new Date(date)), ...writer }, { entries });
  return payment_id;
}

export function deletePayment(records: Records, payment_id: number) {
  takeBack(records, 'payment', payment_id);
  records.run('DELETE FROM payments WHERE payment_id = ?', payment_id);
}
