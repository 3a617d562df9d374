import { dayOf, enter, takeBack } from '../books.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import type { Writer } from './payments.ts';

type Written = { cheque_no: string; cheque_micr: string; cheque_date: string };
type Kept = {
  cheque_id: number;
  is_deleted: boolean;
  is_incoming: boolean;
  payment_amount: number;
  transaction_date: string | null;
  account_id: number | null;
};

/** Enters where the money of a cheque is by now: an open one is still a cheque, a deleted one nothing at all. */
function enterCheque(records: Records, writer: Writer, cheque_id: number) {
  const cheque = records.row<Kept>(
    `SELECT c.cheque_id, is_deleted, is_incoming, payment_amount, transaction_date,
       coalesce(transaction_credit_account_id, transaction_debit_account_id) AS account_id
     FROM cheques c JOIN payments USING (payment_id) LEFT JOIN account_transactions USING (cheque_id) WHERE c.cheque_id = ?`,
    cheque_id,
  )!;
  const { is_deleted, is_incoming, payment_amount, transaction_date, account_id } = cheque;
  if (!is_deleted && account_id === null) return takeBack(records, 'clearing', cheque_id);
  const amount = is_incoming ? payment_amount : -payment_amount;
  const date = dayOf(transaction_date ? new Date(transaction_date) : new Date());
  enter(
    records,
    { kind: 'clearing', id: cheque_id, date, ...writer },
    {
      entries: [
        { book: 'cheques', account_id: cheque_id, amount: -amount },
        ...(account_id === null ? [] : [{ book: 'money' as const, account_id, amount }]),
      ],
    },
  );
}

/** The cheque of a payment that is being saved. One that is cleared already stays so. */
export function keepCheque(records: Records, writer: Writer, payment_id: number, written: Written): number {
  const known = records.row<{ cheque_id: number }>('SELECT cheque_id FROM cheques WHERE payment_id = ?', payment_id);
  if (!known) return records.insert('cheques', { payment_id, ...written });
  records.update('cheques', written, 'cheque_id', known.cheque_id);
  enterCheque(records, writer, known.cheque_id);
  return known.cheque_id;
}

/** The bank has moved the money of a cleared cheque: the books must not lose or change it unasked. */
function refuseCleared(records: Records, payment_id: number) {
  const isCleared = records.row('SELECT 1 FROM cheque_register WHERE payment_id = ? AND NOT is_cheque_open', payment_id);
  if (isCleared) throw new Refusal('The cheque of this payment is cleared. Please revert it to open first');
}

/**
 * Before its payment is saved anew. A cheque that was cleared stays so, and must not be corrected; one taken out of the register
 * stays out. That of another number is another one, and another way of payment needs none.
 */
export function checkCheque(records: Records, payment_id: number, amount: number, cheque?: Written | null) {
  const kept = records.row<Written & { payment_amount: number }>(
    'SELECT cheque_no, cheque_micr, cheque_date, payment_amount FROM cheques JOIN payments USING (payment_id) WHERE payment_id = ?',
    payment_id,
  );
  if (!kept) return;
  if (kept.cheque_no !== cheque?.cheque_no) return forgetCheque(records, payment_id);
  const isSame =
    kept.cheque_micr === cheque.cheque_micr &&
    kept.cheque_date.slice(0, 10) === cheque.cheque_date.slice(0, 10) &&
    kept.payment_amount === amount;
  if (!isSame) refuseCleared(records, payment_id);
}

/** Before its payment is deleted, or made in another way or by another cheque. */
export function forgetCheque(records: Records, payment_id: number) {
  const known = records.row<{ cheque_id: number }>('SELECT cheque_id FROM cheques WHERE payment_id = ?', payment_id);
  if (!known) return;
  refuseCleared(records, payment_id);
  takeBack(records, 'clearing', known.cheque_id);
  records.run('DELETE FROM cheques WHERE cheque_id = ?', known.cheque_id);
}

const cameNow = () => ({ came_on: new Date().toJSON() });

type Clearing = {
  business_payment_account_id: number;
  transaction_date: string;
  transaction_utr: string;
  transaction_remarks: string;
  transaction_records: string;
};

/** Clears a cheque through an account, or puts its clearing in the place of the former one. */
export function clearCheque(records: Records, writer: Writer, cheque_id: number, clearing: Clearing) {
  const { business_payment_account_id: account, ...details } = clearing;
  const { business_id, business_user_id } = writer;
  const cheque = records.row<{ is_incoming: boolean; transaction_id: number | null }>(
    `SELECT is_incoming, transaction_id FROM cheques JOIN payments USING (payment_id)
     LEFT JOIN account_transactions USING (cheque_id) WHERE cheque_id = ?`,
    cheque_id,
  )!;
  const saved = {
    ...details,
    business_id,
    business_user_id,
    transaction_credit_account_id: cheque.is_incoming ? account : null,
    transaction_debit_account_id: cheque.is_incoming ? null : account,
  };
  if (cheque.transaction_id) records.update('account_transactions', saved, 'transaction_id', cheque.transaction_id);
  else {
    records.insert('account_transactions', { ...saved, cheque_id });
    records.update('cheques', cameNow(), 'cheque_id', cheque_id);
  }
  enterCheque(records, writer, cheque_id);
}

export function revertCheque(records: Records, writer: Writer, cheque_id: number) {
  records.run('DELETE FROM account_transactions WHERE cheque_id = ?', cheque_id);
  records.update('cheques', cameNow(), 'cheque_id', cheque_id);
  enterCheque(records, writer, cheque_id);
}

/** Takes an open cheque out of the register. What it has paid stays paid. */
export function deleteCheque(records: Records, writer: Writer, cheque_id: number) {
  records.update('cheques', { is_deleted: true }, 'cheque_id', cheque_id);
  enterCheque(records, writer, cheque_id);
}
