import type { FilterGroup, SortEntry } from '@/core/filters';
import type { Identifier, Named } from '@/store/types';

import type { AccountTransaction, EntryIds } from './accountEntries';
import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import type { NamedPayment } from './payments';

export type ChequeRow = EntryIds &
  NamedPayment & {
    cheque_id: Identifier;
    /** Text: leading zeros belong to it. */
    cheque_no?: string;
    /** Written on the cheque. */
    cheque_date?: string;
    cheque_party_name?: string;
    business_user_name?: string;
    /** Received, as against issued. */
    is_credit_cheque?: boolean;
    is_cheque_open?: boolean;
    /** Its payment cannot be opened. */
    is_external_cheque?: boolean;
    expense_id?: Identifier;
    payment_invoice_no?: string;
    transaction_amount?: number;
    /** The account through which it was cleared. */
    payment_account_type_id?: number;
    payment_account_display_name?: string;
    bank_account_no?: string;
    pay_acc_image_url?: string;
    transaction_date?: string;
    transaction_utr?: string;
    transaction_remarks?: string;
    as_read?: unknown;
  };

/** The two states of a cheque, as the list of them is asked for. */
export const EChequeMode = { open: 1, closed: 2 } as const;
export type EChequeMode = (typeof EChequeMode)[keyof typeof EChequeMode];

export const getCheques = (query: {
  view_by_id: EChequeMode;
  cheque_filters: FilterGroup[];
  sort_filter: SortEntry | object;
  /** Moments in UTC. */
  from_date: string;
  to_date: string;
  search_text: string;
}) =>
  fetchAPI<{ cheques: ChequeRow[]; cheque_stats: { cheque_amount_sum: number } }>(apiEndpoints.cash_and_bank_get_cheques, query);

export const getCheque = (cheque_id: Identifier) =>
  fetchAPI<{ cheque: ChequeRow }>(apiEndpoints.cash_and_bank_get_cheque_details, { cheque_id });

type ReadCheque = Pick<ChequeRow, 'cheque_id' | 'as_read'>;

type Clearing = Named<
  AccountTransaction,
  'business_payment_account_id' | 'transaction_date' | 'transaction_utr' | 'transaction_remarks' | 'transaction_records'
> &
  ReadCheque;

/** Clears a cheque, or puts its clearing in the place of the former one. */
export const clearCheque = (clearing: Clearing) =>
  fetchAPI(apiEndpoints.cash_and_bank_update_cheque_transaction, { ...clearing, update_cheque_mode: 'add' });

export const revertCheque = ({ cheque_id, as_read }: ReadCheque) =>
  fetchAPI(apiEndpoints.cash_and_bank_update_cheque_transaction, { cheque_id, as_read, update_cheque_mode: 'delete' });

export const deleteCheque = ({ cheque_id, as_read }: ReadCheque) =>
  fetchAPI(apiEndpoints.cash_and_bank_delete_cheque, { cheque_id, as_read }, 'python', { once: true });
