import type { AccountTransaction, EntryIds, EntryRequest } from '@/api/accountEntries';
import { AccountType } from '@/api/payments';
import type { Checks } from '@/core/hooks/useForm';
import { readAmount } from '@/core/values';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Identifier } from '@/store/types';

import type { Direction } from '../directions';

/** A movement between two own accounts as its form holds it. The till is no side of its own: its id is known. */
export type Transfer = {
  direction: Direction;
  from: PaymentAccount;
  to: PaymentAccount;
  form: AccountTransaction;
};

type Id = Identifier | null | undefined;
const isSameId = (one: Id, other: Id) => Boolean(one) && String(one) === String(other);

/** Which ids an entry has, without the empty ones: the back end takes those for ids, too. */
export function entryIds({ transfer_transaction_id, credit_transaction_id, debit_transaction_id }: EntryIds): EntryIds {
  const ids = { transfer_transaction_id, credit_transaction_id, debit_transaction_id };
  return Object.fromEntries(Object.entries(ids).filter(([, id]) => id)) as EntryIds;
}

/** The till decides, not what the statement has called the entry. */
function directionOf(entry: AccountTransaction, cashId: Id): Direction {
  if (isSameId(entry.transaction_credit_account_id, cashId)) return 'bankToCash';
  return isSameId(entry.transaction_debit_account_id, cashId) ? 'cashToBank' : 'accountToAccount';
}

type Start = { txnType?: Direction; selected_account?: PaymentAccount; entry?: AccountTransaction; cashId: Id; now: string };

export function startTransfer({ txnType = 'cashToBank', selected_account = {}, entry, cashId, now }: Start): Transfer {
  const isCash =
    selected_account.payment_account_type_id === AccountType.cash ||
    isSameId(selected_account.business_payment_account_id, cashId);
  const selected = isCash ? {} : selected_account;
  if (!entry) {
    return {
      direction: txnType,
      from: txnType === 'cashToBank' ? {} : selected,
      to: txnType === 'cashToBank' ? selected : {},
      form: {
        cheque_id: '',
        transaction_amount: '',
        transaction_date: now,
        transaction_utr: '',
        transaction_remarks: '',
        is_adjustment_entry: false,
        image_url: '',
        transaction_records: [],
      },
    };
  }
  const side = (id: Id, name?: string): PaymentAccount => {
    const isHeld = isSameId(selected.business_payment_account_id, id);
    const hasBalance = isSameId(entry.business_payment_account_id, id) && entry.account_balance !== undefined;
    return {
      // The entry's own names end in the number of the account, which the one at hand has by itself.
      payment_account_display_name: name,
      ...(isHeld ? selected : { business_payment_account_id: id ?? undefined }),
      ...(hasBalance && { account_balance: entry.account_balance }),
    };
  };
  return {
    direction: directionOf(entry, cashId),
    from: side(entry.transaction_debit_account_id, entry.debit_account_name),
    to: side(entry.transaction_credit_account_id, entry.credit_account_name),
    form: entry,
  };
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === '';
const hasId = ({ business_payment_account_id: id }: PaymentAccount) => Boolean(id);

/** The account that the user chooses beside the till, or from which a transfer comes. */
export const chosenAccount = ({ direction, from, to }: Transfer) => (direction === 'cashToBank' ? to : from);

export const transferChecks: Checks<Transfer> = [
  [({ form }) => !isEmpty(form.transaction_date), 'Enter Valid Date'],
  [({ form }) => !isEmpty(form.transaction_amount), 'Enter Transaction Amount'],
  [(transfer) => transfer.direction === 'accountToAccount' || hasId(chosenAccount(transfer)), 'Select Bank Account'],
  [({ direction, from }) => direction !== 'accountToAccount' || hasId(from), 'Select Transferred From Account'],
  [({ direction, to }) => direction !== 'accountToAccount' || hasId(to), 'Select Transferred To Account'],
];

/**
 * What a bank holds after a deposit (1) or withdrawal (-1). The amount as it was saved is in the balance already, if it
 * was this bank's. Nothing while nobody knows the balance.
 */
export function balanceAfter(
  sign: 1 | -1,
  { business_payment_account_id: id, account_balance }: PaymentAccount,
  amount: AccountTransaction['transaction_amount'],
  saved?: { accountId: Id; amount: AccountTransaction['transaction_amount'] },
): number | undefined {
  const change = sign * readAmount(amount ?? '');
  if (!id) return change;
  if (isEmpty(account_balance)) return undefined;
  const contained = saved && isSameId(saved.accountId, id) ? sign * readAmount(saved.amount ?? '') : 0;
  return readAmount(account_balance ?? '') - contained + change;
}

export const transferRequest = ({ direction, from, to, form }: Transfer, cashId: Id): EntryRequest => ({
  transaction_debit_account_id: direction === 'cashToBank' ? cashId : from.business_payment_account_id,
  transaction_credit_account_id: direction === 'bankToCash' ? cashId : to.business_payment_account_id,
  cheque_id: form.cheque_id ?? '',
  transaction_amount: form.transaction_amount,
  transaction_date: form.transaction_date,
  transaction_utr: form.transaction_utr ?? '',
  transaction_remarks: form.transaction_remarks ?? '',
  is_adjustment_entry: form.is_adjustment_entry ?? false,
  transaction_document_image_url: form.image_url ?? '',
  ...entryIds(form),
  transaction_records: form.transaction_records ?? [],
  as_read: form.as_read,
});
