/*
 * Reads and changes the entries of the business's own accounts with requests sent through
 * `fetchAPI`. A statement page brings rows that carry the ids of `EntryIds`; with these one entry
 * is read in full, and the same ids go along when it is saved again or deleted. The filters that a
 * statement query can hold come from a request of their own, which is the one reply reshaped here.
 * Nothing is kept between calls.
 */
import type { FilterGroup, Filters, SortEntry } from '@/core/filters';
import type { ProofPicture } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Amount, Identifier, Named } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import type { NamedPayment } from './payments';

/** An entry of one of the business's own accounts is known by its movement, or by either side of it. */
export type EntryIds = {
  /**
   * All three are optional, so the compiler also accepts an object with none of them. Whoever asks
   * for an entry has to fill in at least one.
   */
  transfer_transaction_id?: Identifier;
  credit_transaction_id?: Identifier;
  debit_transaction_id?: Identifier;
};

export type StatementRow = EntryIds &
  NamedPayment & {
    txn_type?: string;
    txn_color?: string;
    business_user_name?: string;
    pay_accs_txn_img_url_mobile?: string;
    /** Above 0 when the money came in. */
    amount?: number;
    transaction_amount?: number;
    /** Of the account, after the entry. */
    balance?: number;
    txn_narration_header?: string;
    txn_narration_footer?: string;
    transaction_utr?: string;
    transaction_date?: string;
    txn_time?: string;
    transaction_remarks?: string;
    is_opening_balance_entry?: boolean;
    is_adjustment_entry?: boolean;
    cheque_id?: Identifier;
    expense_id?: Identifier;
  };

export type StatementQuery = {
  business_payment_account_id: Identifier;
  statement_filters: FilterGroup[];
  /**
   * `object` lets `{}` pass too, so the compiler does not insist on the members of a sort entry.
   */
  sort_filter: SortEntry | object;
  from_date: string;
  to_date: string;
  search_text: string;
};

export const getAccountStatement = (page_no: number, query: StatementQuery) =>
  fetchAPI<{ transactions: StatementRow[]; show_opening_closing_balance: boolean; opening_balance: number }>(
    apiEndpoints.cash_and_bank_get_payment_account_statement,
    { page_no, ...query },
  );

/**
 * The flag counts twice, in the request and in the choice of groups: true sends `for_cheques:
 * true` and returns `cheque_filters` as `groups`, false returns `statement_filters`. The sorts are
 * taken either way, and the other members of the reply stay beside the new `data`.
 */
export async function getAccountFilters(for_cheques: boolean) {
  const { data, ...reply } = await fetchAPI<{
    statement_filters: FilterGroup[];
    cheque_filters: FilterGroup[];
    sort_filters: SortEntry[];
  }>(apiEndpoints.cash_and_bank_get_payment_accounts_filters, { for_cheques });
  const filters: Partial<Filters> = {
    groups: for_cheques ? data.cheque_filters : data.statement_filters,
    sorts: data.sort_filters,
  };
  return { ...reply, data: filters };
}

/** A movement of money on the business's own accounts: a deposit, withdrawal, transfer, adjustment or cleared cheque. */
export type AccountTransaction = EntryIds &
  PaymentAccount & {
    business_payment_account_transaction_id?: Identifier;
    transaction_debit_account_id?: Identifier;
    transaction_credit_account_id?: Identifier;
    debit_account_name?: string;
    credit_account_name?: string;
    transaction_amount?: Amount;
    transaction_date?: string;
    transaction_utr?: string;
    transaction_remarks?: string;
    is_adjustment_entry?: boolean;
    cheque_id?: Identifier;
    image_url?: string;
    transaction_records?: ProofPicture[];
    /**
     * Comes with a transaction that was read and is accepted again by saving and deleting. As
     * `unknown` it can be handed on but not looked into.
     */
    as_read?: unknown;
  };

export const getAccountTransaction = (ids: EntryIds) =>
  fetchAPI<{ transaction: AccountTransaction }>(apiEndpoints.cash_and_bank_get_payment_account_transaction_detail, ids);

/** An entry as it is saved. The ids are those of one that is changed. */
export type EntryRequest = EntryIds &
  Named<
    AccountTransaction,
    | 'transaction_amount'
    | 'transaction_date'
    | 'transaction_utr'
    | 'transaction_remarks'
    | 'is_adjustment_entry'
    | 'transaction_records'
    | 'as_read'
  > & {
    /** An adjustment has one of the two accounts. */
    transaction_debit_account_id: Identifier | null | undefined;
    /**
     * Both account keys must be written out, even if one holds null or undefined, so a side cannot
     * be forgotten unnoticed.
     */
    transaction_credit_account_id: Identifier | null | undefined;
    cheque_id?: Identifier;
    business_payment_account_transaction_id?: Identifier;
    transaction_document_image_url?: string;
  };

/**
 * `isNew` picks only the endpoint. The body is the same for both, so the ids of a changed entry
 * must already be in `transaction`.
 */
export const saveAccountTransaction = (isNew: boolean, transaction: EntryRequest, sent?: RequestOptions) =>
  fetchAPI<EntryIds>(
    isNew
      ? apiEndpoints.cash_and_bank_add_payment_account_transaction
      : apiEndpoints.cash_and_bank_edit_payment_account_transaction,
    transaction,
    'python',
    sent,
  );

export const deleteAccountTransaction = (entry: EntryIds & Pick<AccountTransaction, 'as_read'>) =>
  fetchAPI(apiEndpoints.cash_and_bank_delete_payment_account_transaction, entry, 'python', { once: true });
