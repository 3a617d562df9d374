import { dayOf, dueOf, enter, takeBack, toPaise, type BillKind, type Entry } from '../books.ts';
import { emptyOr, filledText, list, nullable, number, record, text, wholeNumber, type Read } from '../fields.ts';
import { keepFile } from '../files.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { checkCheque, forgetCheque, keepCheque } from './cheques.ts';
import { rupeeText } from './dues.ts';
import { takeNumber } from './numbers.ts';

/** Who writes, and for which business. */
export type Writer = { business_id: number; business_user_id: number; business_user_role_id?: number };

/** Under which a payment is asked for: by what it was for. */
export const paymentIdNames = [
  'payment_in_sales_summary_id',
  'payment_out_purchase_summary_id',
  'payment_out_sale_return_summary_id',
  'payment_in_purchase_return_summary_id',
  'payment_in_cust_ord_summary_id',
] as const;

/** A day, or a moment as a date's text or in milliseconds: bills hand over all three. */
export function moment(value: unknown): string {
  const date = typeof value === 'string' || typeof value === 'number' ? new Date(value) : new Date(NaN);
  if (Number.isNaN(date.getTime())) throw 'a date';
  // A text without a zone is the time where the shop is, and a day its midnight.
  const [, day, time] = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d(?::\d\d)?))?$/.exec(String(value)) ?? [];
  return (day ? new Date(`${day}T${time ?? '00:00'}+05:30`) : date).toJSON();
}

/** A moment as the shop's clock shows it: "2026-12-05 14:05:00". */
export const shopTime = (iso: string) =>
  new Date(iso).toLocaleString('sv-SE', { timeZone: 'Asia/Kolkata', dateStyle: 'short', timeStyle: 'medium' });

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
  /** Tells a card terminal alone, which collects the money first. The phone leaves it out of other payments. */
  payment_account_type_id: nullable(wholeNumber),
  business_payment_account_id: nullable(wholeNumber),
  transaction_utr: nullable(text),
  transaction_remarks: nullable(text),
  transaction_records: nullable(list(record)),
  cheque: (value: unknown) => (value === undefined || value === null ? null : chequeFields(value)),
};

export type PaymentRequest = Read<typeof paymentFields>;
export type PaymentDetails = Omit<PaymentRequest, 'payment_account_type_id'>;

type Settled = { kind: BillKind; id: number; amount: number };
export type PaymentToSave = {
  payment_id?: number;
  /** From `reservePaymentId`: the payment is new, but already has its id. */
  isReserved?: boolean;
  is_incoming: boolean;
  party_book: 'customer' | 'distributor' | 'expense_party';
  party_id: number;
  details: PaymentDetails;
  /** What each bill gets, in paise; together the amount of the payment. */
  settled: Settled[];
  /** Credit or debit notes that pay in place of money, with what each gives. */
  notes?: Settled[];
  /** The bill that is saved together with this payment. */
  initialBill?: { kind: BillKind; id: number };
};

/**
 * Where the money lies afterwards: in an account, or in the drawer of cheques until it is cleared. A payment that went
 * into an account deleted since stays there as it was.
 */
function placeOf(
  records: Records,
  writer: Writer,
  { details, notes, payment_id }: PaymentToSave,
): { book: 'money' | 'cheques' | 'notes'; id: number | null } {
  if (notes) return { book: 'notes', id: null };
  if (details.cheque && details.business_payment_account_id === null) return { book: 'cheques', id: null };
  const account = records.row<{ business_payment_account_id: number; name: string; is_deleted: boolean; has_payment: boolean }>(
    `SELECT business_payment_account_id, payment_account_display_name AS name, is_deleted,
       EXISTS (SELECT 1 FROM payments p WHERE payment_id = ?3 AND payment_amount >= ?4
         AND p.business_payment_account_id = a.business_payment_account_id) AS has_payment
     FROM payment_accounts a
     WHERE business_id = ?1 AND (business_payment_account_id = ?2 OR (?2 IS NULL AND payment_account_type_id = 1))`,
    writer.business_id,
    details.business_payment_account_id,
    payment_id,
    toPaise(details.payment_amount ?? 0),
  );
  if (!account) throw new Refusal('This account does not exist any more');
  if (account.is_deleted && !account.has_payment) {
    throw new Refusal(`${account.name} is deleted. Please choose another account, or leave that payment as it was`);
  }
  return { book: 'money', id: account.business_payment_account_id };
}

/** Proof pictures, new and known ones, as the records hold them. */
export const keepProofs = (records: Records, business_id: number, pictures: Record<string, unknown>[] | null) =>
  JSON.stringify(
    (pictures ?? []).map((picture) => ({
      ...picture,
      transaction_record_image_url: keepFile(records, business_id, String(picture.transaction_record_image_url)),
    })),
  );

/** Saves a payment, new or changed, with what it does to dues and accounts. Gives its id. */
export function savePayment(records: Records, writer: Writer, payment: PaymentToSave): number {
  const { is_incoming, party_book, party_id, details, settled, notes, initialBill } = payment;
  const amount = toPaise(details.payment_amount ?? 0);
  if (amount <= 0) throw new Refusal('The amount must be above 0');
  if (settled.reduce((sum, bill) => sum + bill.amount, 0) !== amount) {
    throw new Refusal('The settled amounts must add up to the payment');
  }
  if (notes && notes.reduce((sum, note) => sum + note.amount, 0) !== amount) {
    throw new Refusal('What the notes give must add up to the payment');
  }
  const place = placeOf(records, writer, payment);
  const date = details.payment_date ?? new Date().toJSON();
  const saved = {
    business_id: writer.business_id,
    is_incoming,
    party_book,
    party_id,
    payment_date: date,
    payment_amount: amount,
    business_payment_account_id: place.id,
    transaction_utr: details.transaction_utr ?? '',
    transaction_remarks: details.transaction_remarks ?? '',
    transaction_records: keepProofs(records, writer.business_id, details.transaction_records),
    initial_bill_kind: initialBill?.kind,
    initial_bill_id: initialBill?.id,
    business_user_id: writer.business_user_id,
  };
  let { payment_id } = payment;
  if (payment_id === undefined || payment.isReserved) {
    const payment_no = takeNumber(records, writer.business_id, is_incoming ? 'payment_in' : 'payment_out');
    payment_id = records.insert('payments', { payment_id, ...saved, payment_no });
  } else {
    checkCheque(records, payment_id, amount, place.book === 'cheques' ? details.cheque : undefined);
    records.update('payments', saved, 'payment_id', payment_id);
  }
  const sign = is_incoming ? 1 : -1;
  const cheque_id = details.cheque && place.book === 'cheques' ? keepCheque(records, writer, payment_id, details.cheque) : 0;
  const entryOf = ({ kind, id, amount: part }: Settled, direction: number): Entry => ({
    book: party_book,
    account_id: party_id,
    amount: direction * part,
    bill: { kind, id },
  });
  const entries = [...settled.map((bill) => entryOf(bill, -sign)), ...(notes ?? []).map((note) => entryOf(note, sign))];
  if (place.book !== 'notes') entries.push({ book: place.book, account_id: place.id ?? cheque_id, amount: sign * amount });
  enter(records, { kind: 'payment', id: payment_id, date: dayOf(new Date(date)), ...writer }, { entries });
  return payment_id;
}

/** The id of a payment that is still to be collected. */
export function reservePaymentId(records: Records, { business_id }: Writer): number {
  const nothing = { business_id, is_incoming: true, party_book: 'customer', payment_date: '', payment_amount: 0 };
  const payment_id = records.insert('payments', nothing);
  records.run('DELETE FROM payments WHERE payment_id = ?', payment_id);
  return payment_id;
}

export function deletePayment(records: Records, payment_id: number) {
  forgetCheque(records, payment_id);
  takeBack(records, 'payment', payment_id);
  records.run('DELETE FROM payments WHERE payment_id = ?', payment_id);
}

type Bill = { kind: 'sale' | 'purchase'; id: number };

/** Paid together with the bill, or with a later change of it. */
const ownPayments = (records: Records, { kind, id }: Bill) =>
  records
    .rows<{ payment_id: number }>(
      'SELECT payment_id FROM payments WHERE initial_bill_kind = ? AND initial_bill_id = ? ORDER BY payment_id',
      kind,
      id,
    )
    .map(({ payment_id }) => payment_id);

/**
 * What is paid together with a bill and its changes, each payment in the place of the former one: sent again after a lost answer,
 * nothing is paid twice. A challan has none (null).
 */
export function saveBillPayments(
  records: Records,
  writer: Writer,
  bill: Bill,
  party: { book: 'customer' | 'distributor'; id: number },
  payments: PaymentRequest[] | null,
) {
  const former = ownPayments(records, bill);
  const amounts = (payments ?? []).map(({ payment_amount }) => toPaise(payment_amount ?? 0));
  former.forEach((payment_id, place) => !(amounts[place] > 0) && deletePayment(records, payment_id));
  payments?.forEach((details, place) => {
    if (!(amounts[place] > 0)) return;
    savePayment(records, writer, {
      payment_id: former[place],
      is_incoming: party.book === 'customer',
      party_book: party.book,
      party_id: party.id,
      details,
      settled: [{ ...bill, amount: amounts[place] }],
      initialBill: bill,
    });
  });
  const due = dueOf(records, bill.kind, bill.id);
  const excess = party.book === 'customer' ? -due : due;
  if (excess > 0)
    refuseExcess(
      records,
      bill,
      excess,
      amounts.reduce((sum, amount) => sum + amount, 0),
    );
}

/** More was paid on a bill than it comes to by now, `paidNow` of it with the bill itself. Names what helps. */
function refuseExcess(records: Records, bill: Bill, excess: number, paidNow: number): never {
  const later = laterPayments(records, bill);
  // The latest go first, and no more than have to.
  const paidAfter = (place: number) => later.slice(place + 1).reduce((sum, { settled }) => sum + settled, 0);
  const inTheWay = later.filter((_, place) => excess - paidNow > paidAfter(place));
  if (inTheWay.length === 0) {
    const ways = ['lower the amount paid now', ...later.map((payment) => `delete ${nameOf(payment)}`)];
    throw new Refusal(`More than this ${bill.kind} comes to would be paid. Please ${ways.join(', or ')}`);
  }
  const [have, those, them] = inTheWay.length === 1 ? ['has', 'that payment', 'it'] : ['have', 'those payments', 'them'];
  throw new Refusal(
    `${inTheWay.map(nameOf).join(' and ')} ${have} paid this bill. Please delete ${those} first, and enter ${them} again afterwards`,
  );
}

/** Doubts whether a paid invoice is to become a challan. Payments of their own stand in its way. */
export function challanDoubts(records: Records, bill: Bill) {
  refuseWhilePaid(records, bill);
  const { paid } = records.row<{ paid: number | null }>(
    'SELECT sum(payment_amount) AS paid FROM payments WHERE initial_bill_kind = ? AND initial_bill_id = ?',
    bill.kind,
    bill.id,
  )!;
  return paid ? [`A challan has no payment: the ${rupeeText(paid)} that were paid are deleted`] : [];
}

type LaterPayment = { payment_no: string; payment_amount: number; settled: number };
/** One without a prefix, as of most that go out, is a bare number. */
const nameOf = ({ payment_no, payment_amount }: LaterPayment) =>
  `${/^\d/.test(payment_no) ? 'Payment ' : ''}${payment_no} of ${rupeeText(payment_amount)}`;

/** Payments of their own that settle a bill, with what each has paid of it. */
const laterPayments = (records: Records, { kind, id }: Bill) =>
  records.rows<LaterPayment>(
    `SELECT payment_no, payment_amount, abs(sum(amount)) AS settled FROM ledger JOIN payments ON payment_id = document_id
     WHERE document_kind = 'payment' AND bill_kind = ? AND bill_id = ? AND initial_bill_id IS NULL
     GROUP BY payment_id ORDER BY payment_id`,
    kind,
    id,
  );

/**
 * Before a sale loses goods that came back with a credit note, or `all` that this was given for: they would have been another
 * customer's, have cost less, or come onto the shelf twice.
 */
export function refuseWhileReturned(records: Records, sale_id: number, all: boolean) {
  const note = records.row<{ number: string }>(
    `SELECT credit_note_no AS number
     FROM sale_returns CROSS JOIN stock_movements back ON document_kind = 'sale_return' AND document_id = sale_return_id
     WHERE returned_sale_id = ?1 GROUP BY batch_id HAVING ?2 OR sum(units) > (
       SELECT coalesce(-sum(units), 0) FROM stock_movements sold
       WHERE document_kind = 'sale' AND document_id = ?1 AND sold.batch_id = back.batch_id)`,
    sale_id,
    all,
  );
  if (note) throw new Refusal(`Goods of this sale came back with ${note.number}. Please delete that on the Desktop first`);
}

/** Before a bill is deleted or goes to another party: payments of their own are not the bill's to take along. */
export function refuseWhilePaid(records: Records, bill: Bill) {
  // First, so that nobody deletes payments in vain.
  if (bill.kind === 'sale') refuseWhileReturned(records, bill.id, true);
  const later = laterPayments(records, bill);
  if (later.length > 0)
    throw new Refusal(`Please delete the payments of this ${bill.kind} first: ${later.map(nameOf).join(', ')}`);
}

/**
 * Before a bill is deleted. What a card terminal took for a cash sale, or a deleted customer paid on this one alone, goes with
 * it: by itself nobody would owe it again.
 */
export function deleteBillPayments(records: Records, bill: Bill) {
  const ofNobody = records.rows<{ payment_id: number }>(
    `SELECT document_id AS payment_id FROM ledger WHERE document_kind = 'payment' AND book = 'customer' AND account_id = 0
       AND document_id IN (SELECT document_id FROM ledger WHERE document_kind = 'payment' AND bill_kind = ? AND bill_id = ?)
     GROUP BY document_id HAVING count(*) = 1`,
    bill.kind,
    bill.id,
  );
  for (const { payment_id } of ofNobody) deletePayment(records, payment_id);
  refuseWhilePaid(records, bill);
  for (const payment_id of ownPayments(records, bill)) deletePayment(records, payment_id);
}
