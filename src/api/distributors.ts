import type { FilterGroup, Filters, SortEntry } from '@/core/filters';
import type { PageReply } from '@/core/hooks/usePagedList';
import type { Distributor } from '@/store/distributor';
import type { Amount, Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type APIResponse, type RequestOptions } from './fetchAPI';

export type DistributorRow = { distributor_id: Identifier; distributor_name: string };

type DistributorsQuery = {
  page_no: number;
  search_text: string;
  distributor_filters: OpenRecord[];
  sort_filter: OpenRecord;
};

export const getDistributors = (query: DistributorsQuery) =>
  fetchAPI<{ distributors: DistributorRow[] }>(apiEndpoints.distributor_get_distributors, query);

export const getTotalDistributorCount = () =>
  fetchAPI<{ distributor_total_count: number }>(apiEndpoints.distributor_get_total_count);

/** Each with what is open between him and the business; below 0 the business owes. */
export async function getDistributorsPage(
  { filters, ...query }: { search_text: string; filters: FilterGroup[]; sort_filter: SortEntry | object },
  page_no: number,
): Promise<PageReply<Distributor>> {
  const { data, ...reply } = await fetchAPI<{ distributors: Distributor[] }>(apiEndpoints.distributor_get_distributors, {
    ...query,
    page_no,
    distributor_filters: filters,
  });
  return { ...reply, rows: data.distributors };
}

export async function getDistributorFilters(): Promise<APIResponse<Filters>> {
  const { data, ...reply } = await fetchAPI<{ distributor_filters: FilterGroup[]; sort_filters: SortEntry[] }>(
    apiEndpoints.distributor_get_customer_filters,
  );
  return { ...reply, data: { groups: data.distributor_filters, sorts: data.sort_filters } };
}

/** Amounts in rupees; below 0 the business owes. */
export type DistributorDetails = {
  distributor: Distributor;
  distributor_total_net: Amount;
  distributor_purchase_due: Amount;
  distributor_return_due: Amount;
  /** With a refusal: nothing more is bought from him. A merged distributor brings who remains. */
  is_deleted: boolean;
};

export const getDistributorDetails = (distributor_id: Identifier) =>
  fetchAPI<DistributorDetails>(apiEndpoints.distributor_get_distributor_details, { distributor_id });

/** What is publicly known of the firm with this GSTIN. */
export const harmonizeDistributorGstin = (distributor_gstin: string) =>
  fetchAPI<{ distributor: Distributor }>(apiEndpoints.distributor_harmonize_gstin_details, { distributor_gstin }, 'node');

/** The whole record: what is left out is emptied. `is_auto_assigned`: the business has this firm already. */
export const syncDistributor = (distributor: Distributor, sent?: RequestOptions) =>
  fetchAPI<{ distributor: Distributor; is_auto_assigned: boolean; message: string; as_read: object }>(
    apiEndpoints.distributor_sync_distributor,
    distributor,
    'node',
    sent,
  );

export const searchDistributors = (search: {
  search_text: string;
  district_id?: Identifier;
  /** The distributor for whom another one is sought. */
  merge_distributor_id?: Identifier;
}) =>
  fetchAPI<{ distributors: (Distributor & { distributor_id: Identifier })[] }>(apiEndpoints.distributor_get_master_distributors, {
    ...search,
    hasPurchase: true,
  });

/** The distributor of `distributor_id` stays and takes over all that the other one has. */
export const mergeDistributors = (merge: { distributor_id: Identifier; merge_distributor_id: Identifier }) =>
  fetchAPI(apiEndpoints.distributor_merge_distributor, merge, 'node', { once: true });

export const deleteDistributor = (distributor: Pick<Distributor, 'distributor_id' | 'as_read'>) =>
  fetchAPI(apiEndpoints.distributor_delete_distributor, distributor, 'node', { once: true });

/** A purchase, a delivery challan or the opening balance. What is due is below 0. */
export type PurchaseTransaction = {
  purchase_id?: Identifier;
  distributor_id?: Identifier;
  distributor_name?: string;
  purchase_invoice_no?: string;
  purchase_invoice_date?: string;
  payable_amount?: Amount | null;
  balance_due?: Amount;
  purchase_is_challan?: boolean;
  purchase_type?: string;
  payment_remarks?: string;
  is_opening_balance?: boolean;
};

/** A debit note. */
export type PurchaseReturnTransaction = {
  purchase_return_id?: Identifier;
  distributor_id?: Identifier;
  distributor_name?: string;
  debit_note_no?: string;
  purchase_return_date?: string;
  refundable_amount?: Amount | null;
  balance_due?: Amount;
  payment_remarks?: string;
  /** Made on the phone, which may change it. */
  is_external_entry?: boolean;
};

export type PaymentOutTransaction = {
  payment_out_purchase_summary_id?: Identifier;
  distributor_name?: string;
  payment_invoice_no?: string;
  payment_date?: string;
  payment_amount?: Amount | null;
  payment_type?: string;
  payment_mode?: string;
  settled_invoice_count?: number;
  transaction_utr?: string;
  cheque_no?: string;
};

/** Which of the lists of transactions is shown. */
export const PurTabId = { purchase: 1, returns: 2, payments: 3 } as const;
export type PurTabId = (typeof PurTabId)[keyof typeof PurTabId];

type PageRequest = { page_no: number; search_text: string };

export const getDistributorTransactions = (request: PageRequest & { distributor_id: Identifier; tab: PurTabId }) => {
  const { tab, ...asked } = request;
  return fetchAPI<{
    purchases: PurchaseTransaction[];
    purchase_returns: PurchaseReturnTransaction[];
    payments: PaymentOutTransaction[];
    purchase_count: number;
    purchase_return_count: number;
    payments_count: number;
    // Counted from 0, unlike those of a day.
  }>(apiEndpoints.distributor_get_distributor_transactions, { ...asked, view_by_id: tab - 1 });
};

/** Of all distributors on one day. */
export const getPurchaseTransactionsByDate = (request: PageRequest & { purchase_date: string; view_by_id: PurTabId }) =>
  fetchAPI<{
    transactions: (PurchaseTransaction | PurchaseReturnTransaction | PaymentOutTransaction)[];
    purchase_transaction_count: number;
    purchase_return_transaction_count: number;
    payments_transaction_count: number;
  }>(apiEndpoints.purchase_get_purchase_transactions_by_date, request);

export const getDistributorStatement = (request: {
  distributor_id: Identifier;
  from_date: string;
  to_date: string;
  download_pdf: boolean;
}) => fetchAPI<{ base64: string }>(apiEndpoints.distributor_get_payment_ledger, request);
