import { withoutLocked } from '@/core/refusals';
import type { Customer } from '@/store/customer';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

/**
 * What a search for customers finds: a customer, a patient with the fields of the customer he belongs to, or the cash
 * sale, whose `customer_id` is 0.
 */
export type FoundCustomer = Customer & {
  customer_id: Identifier;
  patient_id?: Identifier | null;
  patient_name?: string;
  patient_mobile_number?: string;
  patient_gender?: string;
  patient_age_in_years?: Amount;
  relationship_name?: string;
};

export const searchCustomers = (search: {
  search_text: string;
  show_patient: boolean;
  /** The customer for whom another one is sought. */
  merge_customer_id?: Identifier;
}) => fetchAPI<{ customers: FoundCustomer[] }>(apiEndpoints.customer_search_customers, search, 'node');

/** The customer of `customer_id` stays and takes over all that the other one has. */
export const mergeCustomers = (merge: { customer_id: Identifier; merge_customer_id: Identifier }) =>
  fetchAPI(apiEndpoints.customer_merge_customer, merge, 'node', { once: true });

/** Makes customers patients of the customer of `customer_id`. */
export const convertCustomersToPatients = (conversion: {
  customer_id: Identifier;
  converting_customers: { customer_id: Identifier }[];
}) => fetchAPI(apiEndpoints.convert_customer_to_patient, conversion, 'node', { once: 'conversion' });

/** Amounts in rupees; above 0 the customer owes. Without an id they are those of the cash sales. */
export type CustomerDetails = {
  customer: Customer;
  customer_total_net: Amount;
  customer_sale_due: Amount;
  customer_return_due: Amount;
  patient_count: number;
  /** With a refusal: nobody can be billed any more. A merged customer brings who remains. */
  is_deleted: boolean;
};

/** His dues are without those of the sale that was begun then. */
export const getCustomerDetails = (customer_id: Identifier | undefined, own: { draft_begun_at?: number } = {}) =>
  fetchAPI<CustomerDetails>(apiEndpoints.customer_get_customer_details, { customer_id, ...own });

/** The whole record: what is left out is emptied, but for the discount, which stays. Without an id a customer is created. */
export const syncCustomer = (customer: Customer, sent?: RequestOptions) =>
  fetchAPI<{ customer_id: Identifier; existing_customer: Customer; as_read: object }>(
    apiEndpoints.customer_sync_customer,
    withoutLocked(customer, 'customer_discount'),
    'node',
    sent,
  );

export type SalesRoute = {
  route_id?: Identifier;
  route_name?: string;
  area_id?: Identifier;
  area_name?: string;
  as_read?: unknown;
};
/** `is_new`: nobody has saved it yet. */
export type SalesArea = { area_id?: Identifier; area_name?: string; is_new?: boolean; as_read?: unknown };

export const getSalesRoutes = (search_text: string) =>
  fetchAPI<SalesRoute[]>(apiEndpoints.sales_get_sale_routes, { search_text }, 'node');

export const syncSalesRoute = (route: SalesRoute & { is_delete?: boolean }, sent?: RequestOptions) =>
  fetchAPI<{ route_id: Identifier }>(apiEndpoints.sales_sync_sale_routes, route, 'node', sent);

export const getSalesAreas = (search_text: string) =>
  fetchAPI<SalesArea[]>(apiEndpoints.sales_get_sale_areas, { search_text }, 'node');

export const syncSalesArea = (area: SalesArea & { is_delete?: boolean }, sent?: RequestOptions) =>
  fetchAPI<{ area_id: Identifier }>(apiEndpoints.sales_sync_sale_area, area, 'node', sent);

/** Who a sale or return was for. */
type PatientFields = {
  patient_name?: string;
  relationship_name?: string;
  patient_mobile_number?: string;
  patient_gender?: string;
  patient_age?: Amount;
};
export type EInvoiceFields = { e_invoice?: { e_invoice_status_code?: number; e_invoice_status?: string } };

/** A sale, a delivery challan or the opening balance. */
export type SaleTransaction = PatientFields &
  EInvoiceFields & {
    sale_id?: Identifier;
    customer_id?: Identifier;
    customer_name?: string;
    customer_mobile_number?: string;
    sale_invoice_no?: string;
    sale_invoice_date?: string;
    sale_invoice_amount?: Amount;
    payable_amount?: Amount;
    balance_due?: Amount;
    sale_profit?: Amount;
    sale_is_challan?: boolean;
    sale_type?: string;
    payment_remarks?: string;
    is_opening_balance?: boolean;
  };

/** A credit note. */
export type SaleReturnTransaction = PatientFields &
  EInvoiceFields & {
    sale_return_id?: Identifier;
    customer_id?: Identifier;
    customer_name?: string;
    credit_note_no?: string;
    sale_return_date?: string;
    refundable_amount?: Amount;
    balance_due?: Amount;
    payment_remarks?: string;
    /** Made on the phone, which may change it. */
    is_external_entry?: boolean;
  };

export type PaymentTransaction = {
  payment_in_sales_summary_id?: Identifier;
  customer_name?: string;
  payment_invoice_no?: string;
  payment_date?: string;
  payment_amount?: Amount;
  payment_mode?: string;
  transaction_utr?: string;
};

/** Which of the lists of transactions is asked for. */
export const TabId = { sales: 1, returns: 2, payments: 3, quotation: 4 } as const;
export type TabId = (typeof TabId)[keyof typeof TabId];

type PageRequest = { page_no: number; search_text: string; view_by_id: TabId };

export const getCustomerTransactions = (request: PageRequest & { customer_id: Identifier }) =>
  fetchAPI<{
    sales: SaleTransaction[];
    sale_returns: SaleReturnTransaction[];
    payments: PaymentTransaction[];
    sale_count: number;
    sale_return_count: number;
    payment_count: number;
  }>(apiEndpoints.customer_get_customer_transactions, request);

/** Of all customers on one day. */
export const getSaleTransactionsByDate = (request: PageRequest & { sale_date: string }) =>
  fetchAPI<{
    transactions: (SaleTransaction | SaleReturnTransaction | PaymentTransaction)[];
    sale_transaction_count: number;
    sale_transaction_return_count: number;
    sale_transaction_payments_count: number;
  }>(apiEndpoints.sale_get_sale_transactions_by_date, request);

export const getCustomerStatement = (request: {
  customer_id: Identifier;
  from_date: string;
  to_date: string;
  download_pdf: boolean;
}) => fetchAPI<{ base64: string }>(apiEndpoints.customer_get_payment_ledger, request);

export const deleteCustomer = (customer: Pick<Customer, 'customer_id' | 'as_read'>) =>
  fetchAPI(apiEndpoints.customer_delete_customer, customer, 'node', { once: true });
