/*
 * Moves money between a business's own payment accounts, or corrects the balance of one of them,
 * and keeps the books in step. Each saved movement is a row of account_transactions together with
 * money entries of kind "transfer" under the same id. Saving checks everything first, then writes
 * the row, then the entries, since these need the row's id. Deleting takes back both, and before
 * that a caller can ask which balance would fall below zero. Amounts come in as rupees and are
 * stored and counted in paise.
 */
import { balanceOf, dayOf, enter, takeBack, toPaise, toRupees } from '../books.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { findAccounts } from './accounts.ts';
import type { Writer } from './payments.ts';

/**
 * What is sent to be saved. Without a transaction_id it is a new movement. The amount is in
 * rupees, and a null account is the side that an adjustment does not have.
 */
type MovementToSave = {
  transaction_id?: number;
  transaction_debit_account_id: number | null;
  transaction_credit_account_id: number | null;
  is_adjustment_entry: boolean;
  transaction_amount: number;
  transaction_date: string;
  transaction_utr: string;
  transaction_remarks: string;
  image_url: string;
  transaction_records: string;
};
/**
 * A movement as it was stored. Count with amount, which is in paise: saveMovement writes that
 * column and leaves transaction_amount out of the row.
 */
type Movement = MovementToSave & { transaction_id: number; amount: number; cheque_id: number | null };

/**
 * The business is part of the search, so the id of another business's movement is refused just
 * like one that does not exist.
 */
export function findMovement(records: Records, business_id: number, transaction_id: number) {
  const found = records.row<Movement>(
    'SELECT * FROM account_transactions WHERE transaction_id = ? AND business_id = ?',
    transaction_id,
    business_id,
  );
  if (!found) throw new Refusal('This transaction does not exist any more');
  return found;
}

/** Saves a deposit, withdrawal, transfer or adjustment, new or changed. Gives its id. */
export function saveMovement(
  records: Records,
  writer: Writer,
  { transaction_id, transaction_amount, ...movement }: MovementToSave,
) {
  const { transaction_debit_account_id: debit, transaction_credit_account_id: credit, is_adjustment_entry } = movement;
  const { business_id, business_user_id } = writer;
  const amount = toPaise(transaction_amount);
  // Tested in paise, so it is the stored figure that has to be above 0. The direction comes from
  // the two accounts, not from a sign.
  if (amount <= 0) throw new Refusal('The amount has to be above 0');
  const sides = [debit, credit].filter((id) => id !== null);
  // An adjustment names one account, on either side; deposits, withdrawals and transfers name two.
  // With accounts 3 and 7 there are two sides, which is refused for an adjustment and right for
  // the rest.
  if (sides.length !== (is_adjustment_entry ? 1 : 2)) {
    throw new Refusal(
      is_adjustment_entry
        ? 'An adjustment must be of one account'
        : 'transaction_debit_account_id and transaction_credit_account_id must both be sent',
    );
  }
  // An adjustment passes here, as one of its sides is null and the other is not.
  if (debit === credit) throw new Refusal('Money cannot be transferred to the account that it comes from');
  const known = findAccounts(records, business_id).map((account) => account.business_payment_account_id);
  // An old entry may still name an account that has been deleted since.
  const before = transaction_id === undefined ? undefined : findMovement(records, business_id, transaction_id);
  known.push(before?.transaction_debit_account_id ?? 0, before?.transaction_credit_account_id ?? 0);
  // For a changed movement the list also holds the two accounts it had before, so its amount or
  // date can still be corrected. A new movement gets no such exception.
  if (sides.some((id) => !known.includes(id))) throw new Refusal('Both accounts must be accounts of the business');

  // The owner and the user come last in the object, so those of the writer win over fields of the
  // same name in what was sent.
  const saved = { ...movement, amount, business_id, business_user_id };
  // An insert gives the id that the entries below and the caller need, so the row has to be
  // written before the entries.
  if (transaction_id === undefined) transaction_id = records.insert('account_transactions', saved);
  else records.update('account_transactions', saved, 'transaction_id', transaction_id);
  // The debit side is where the money leaves, the credit side where it arrives. ₹500 from account
  // 3 to account 7 gives -50000 for 3 and 50000 for 7, which add up to nothing; an adjustment
  // gives one entry and so changes the total.
  const entry = (account_id: number | null, amount: number) =>
    account_id === null ? [] : [{ book: 'money' as const, account_id, amount }];
  // Kind and id tie the entries to their row. deleteMovement takes them back by the same pair, so
  // the two places must agree on "transfer".
  enter(
    records,
    { kind: 'transfer', id: transaction_id, date: dayOf(new Date(movement.transaction_date)), ...writer },
    {
      entries: [...entry(debit, -amount), ...entry(credit, amount)],
    },
  );
  return transaction_id;
}

/** What would be odd about the accounts without an entry. */
export function doubtsAboutDeletion(
  records: Records,
  business_id: number,
  { transaction_credit_account_id: id, amount }: Movement,
) {
  // Deleting gives money back to the debited account and takes it from the credited one, so just
  // the latter can fall short. An adjustment that took money out has no credited account and
  // raises no doubt.
  if (id === null) return [];
  const left = balanceOf(records, business_id, 'money', id) - amount;
  const { name } = records.row<{ name: string }>(
    'SELECT account_name AS name FROM payment_accounts WHERE business_payment_account_id = ?',
    id,
  )!;
  // With 30000 paise in the account and a movement of 50000, left is -20000 and the text names
  // ₹-200. A balance of exactly 0 raises no doubt. This returns a text and stops nothing by
  // itself.
  return left < 0 ? [`${name} would stand at ₹${toRupees(left).toLocaleString('en-IN')}`] : [];
}

/**
 * Searches by the id alone, so the caller has to know already that the movement belongs to the
 * business, as findMovement establishes.
 */
export function deleteMovement(records: Records, transaction_id: number) {
  // The entries have to go along with the row: left behind, they would have no movement to explain
  // them.
  takeBack(records, 'transfer', transaction_id);
  records.run('DELETE FROM account_transactions WHERE transaction_id = ?', transaction_id);
}
