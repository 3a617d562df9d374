/*
 * Works out on which side an adjustment stands, what the account holds without and with it, and
 * the request that stores it. An edited adjustment is already part of the account's balance, so
 * `balanceBefore` has to take it out before `balanceWith` puts the typed amount on top; calling
 * the second on the raw balance would count it twice. `undefined` travels through both and means
 * that no figure can be shown. `adjustmentRequest` writes the same side that `adjustmentType`
 * later reads back.
 */
import type { AccountTransaction, EntryIds, EntryRequest, StatementRow } from '@/api/accountEntries';
import type { Checks } from '@/core/hooks/useForm';
import { readAmount } from '@/core/values';
import type { PaymentAccount } from '@/store/cashAndBank';
import { AdjustmentMode } from '@/store/modes';
import type { Amount, Identifier } from '@/store/types';

import { entryIds } from './transferRules';

/** A saved adjustment is known by the side on which it stands. */
export function adjustmentType(details: EntryIds = {}, entry?: AccountTransaction): AdjustmentMode {
  // With no entry the answer is `addMoney`. For an entry, an id on either credit field is enough;
  // `||` lets the empty string that `adjustmentRequest` leaves on the unused side fall through to
  // `reduceMoney`.
  const isCredit = !entry || details.credit_transaction_id || entry.transaction_credit_account_id;
  return isCredit ? AdjustmentMode.addMoney : AdjustmentMode.reduceMoney;
}

/**
 * Zero is not empty: a balance of 0 is a known balance, and an amount of 0 passes the check below.
 */
const isEmpty = (value: Amount) => value === undefined || value === null || value === '';
const signOf = (type: AdjustmentMode) => (type === AdjustmentMode.addMoney ? 1 : -1);

/** What the account held without the saved adjustment. Nothing while nobody knows its balance. */
export function balanceBefore({ account_balance }: PaymentAccount, saved?: { type: AdjustmentMode; amount: Amount }) {
  if (isEmpty(account_balance)) return undefined;
  // Subtracting the signed amount undoes either kind: 1250 with 250 added gives 1000, and 750 with
  // 250 taken away gives 750 + 250 = 1000.
  return readAmount(account_balance) - (saved ? signOf(saved.type) * readAmount(saved.amount) : 0);
}

/** What it will hold; nothing before there is an amount. */
export const balanceWith = (before: number | undefined, type: AdjustmentMode, amount: Amount) =>
  before === undefined || isEmpty(amount) ? undefined : before + signOf(type) * readAmount(amount);

export const adjustmentChecks: Checks<AccountTransaction> = [
  [({ transaction_date }) => !isEmpty(transaction_date), 'Enter date '],
  [({ transaction_remarks }) => Boolean(transaction_remarks?.trim()), 'Enter Adjustment Name'],
  [({ transaction_amount }) => !isEmpty(transaction_amount), 'Enter Adjustment Amount'],
];

export function adjustmentRequest(
  form: AccountTransaction,
  type: AdjustmentMode,
  id?: Identifier,
  details?: StatementRow,
): EntryRequest {
  // The id goes to one side only, and the other gets an empty string.
  const isCredit = type === AdjustmentMode.addMoney;
  return {
    ...(details && entryIds(details)),
    transaction_debit_account_id: isCredit ? '' : id,
    transaction_credit_account_id: isCredit ? id : '',
    transaction_amount: form.transaction_amount,
    transaction_date: form.transaction_date,
    transaction_utr: form.transaction_utr ?? '',
    transaction_remarks: form.transaction_remarks,
    is_adjustment_entry: form.is_adjustment_entry ?? true,
    business_payment_account_transaction_id: form.business_payment_account_transaction_id ?? '',
    transaction_records: form.transaction_records ?? [],
    as_read: form.as_read,
  };
}
