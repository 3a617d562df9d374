import type { PaymentDetails } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

export const AccountType = { cheque: 0, cash: 1, bank: 2, wallet: 3, cardTerminal: 4 } as const;

/** Whose accounts are asked for: those for a bill or a party, those of some types, or those that a text finds. */
export type PaymentAccountsQuery =
  | { is_initial_payment: boolean; is_customer: boolean }
  | { payment_account_types: { payment_account_type_id: number }[]; exclude_payment_account_id?: Identifier }
  | { search_text: string };

export const getPaymentAccounts = (query: PaymentAccountsQuery) =>
  fetchAPI<{ payment_accounts: PaymentAccount[] }>(apiEndpoints.cash_and_bank_get_payment_accounts, query, 'node');

/** The party of a payment, with its dues as seen from the business: below 0 the business owes it. */
export type PartyDetail = {
  customer_id?: Identifier;
  customer_sale_due?: number;
  customer_sale_return_due?: number;
  distributor_id?: Identifier;
  distributor_purchase_due?: number;
  distributor_purchase_return_due?: number;
  party_name?: string;
  /** A second line under the name. */
  party_footer?: string;
};

export type PartyId = { customer_id: Identifier } | { distributor_id: Identifier };

export const getDueInvoices = (party: PartyId) =>
  fetchAPI<{ payment_transactions: OpenRecord[]; party_detail: PartyDetail }>(
    apiEndpoints.payments_get_due_invoices,
    party,
    'node',
  );

/** The credit notes of a customer or debit notes of a distributor that still give money. */
export const getUnpaidNotes = (party: PartyId) =>
  fetchAPI<{ return_adjustments: OpenRecord[]; party_detail: PartyDetail }>(
    'customer_id' in party ? apiEndpoints.sale_get_unpaid_sale_returns : apiEndpoints.purchase_get_unpaid_purchase_returns,
    party,
  );

export type SavedPaymentReply = {
  payment_in_sales_summary_id: Identifier;
  payment_out_purchase_summary_id: Identifier;
  /** Names what a card terminal has to collect. */
  credit_transaction_id: Identifier;
};

type PaymentToAdd = { payment: OpenRecord; payment_transactions: OpenRecord[]; return_adjustments?: OpenRecord[] };

export const addPayment = (
  request: PaymentToAdd & Partial<Record<'customer_id' | 'distributor_id', Identifier>>,
  sent?: RequestOptions,
) => fetchAPI<SavedPaymentReply>(apiEndpoints.payment_add_payment, request, 'node', sent);

export const paymentIdNames = {
  payment_in_sales_summary_id: 'piss',
  payment_out_purchase_summary_id: 'pops',
  payment_out_sale_return_summary_id: 'posrs',
  payment_in_purchase_return_summary_id: 'piprs',
  payment_in_cust_ord_summary_id: 'picos',
} as const;

export type PaymentIds = { [Name in keyof typeof paymentIdNames]?: Identifier };

/** How other records name a payment: by one of its ids, or by an id with the code of its kind. */
export type NamedPayment = PaymentIds & { pay_id_type?: string; payment_summary_id?: Identifier };

/** A payment as it was saved. */
export type Payment = PaymentIds & {
  payment_invoice_no?: string;
  payment_date?: string;
  payment_amount?: number;
  /** Set for a customer's payment, 0 included. */
  customer_id?: Identifier;
  distributor_id?: Identifier;
};

type PaymentTransaction = PaymentDetails & {
  credit_transaction_id?: Identifier;
  debit_transaction_id?: Identifier;
  cheque_no?: string;
  cheque_micr?: string;
  cheque_date?: string;
};

export type SavedPayment = {
  payment: Payment;
  /** Missing when notes have paid. */
  transaction: PaymentTransaction;
  party_detail: PartyDetail;
  payment_transactions: OpenRecord[];
  return_adjustments: OpenRecord[];
};

export const getPaymentDetails = (ids: PaymentIds) =>
  fetchAPI<SavedPayment>(apiEndpoints.payment_get_payment_details, ids, 'node');

export const deletePayment = (ids: PaymentIds) => fetchAPI(apiEndpoints.payment_delete_payment, ids, 'node', { once: true });

/** The payment as its receipt tells of it. */
export type ReceiptPayment = {
  is_payment_in?: boolean;
  payment_invoice_no?: string;
  payment_date?: string;
  payment_amount?: number;
  payment_receipt_url?: string;
  party_name?: string;
  party_mobile_number?: string;
  party_email?: string;
  /** After the payment. */
  party_due?: number;
};

type PaymentReceipt = {
  /** A page, or the PDF file that was asked for. */
  base64: string;
  payment: ReceiptPayment;
  payment_transactions: OpenRecord[];
};

export const getPaymentReceipt = (
  request: Pick<PaymentIds, 'payment_in_sales_summary_id' | 'payment_out_purchase_summary_id'> & {
    is_pdf?: true;
    is_email?: true;
  },
) => fetchAPI<PaymentReceipt>(apiEndpoints.payment_get_payment_invoice_details, request, 'node');

export const EOvPosTrxnStatus = {
  /** Nothing is paid yet. */
  unattempted: 'unattempted',
  status_awaited: 'status_awaited',
  success: 'success',
  failed: 'failed',
} as const;

/** What a card terminal or a QR code collects. Its times are texts to be shown as they come. */
export type PosModal = {
  /** Of `EOvPosTrxnStatus`; anything else counts as in progress. */
  transaction_status?: string;
  transaction_amount?: number;
  merchant_name?: string;
  merchant_id?: Identifier;
  customer_name?: string;
  txn_no?: string;
  txn_type?: string;
  transaction_created_on?: string;
  partner_transaction_id?: string;
  transaction_rrn?: string;
  transaction_approved_on?: string;
  transaction_failed_on?: string;
};

type CollectionStatus = {
  pos_modal: PosModal;
  transaction_detail: { created_on?: string; credit_transaction_id?: Identifier };
  next_status_check_gap_in_secs: number;
  /** The address of a picture. */
  qr_code: string;
};

export const getCollectionStatus = (request: {
  credit_transaction_id: Identifier;
  pos_modal: PosModal;
  /** False while the user has not accepted a request yet. */
  is_accepted: boolean;
}) => fetchAPI<CollectionStatus>(apiEndpoints.partners_get_pos_transaction_status, request, 'node');

export const terminateCollection = (credit_transaction_id: Identifier) =>
  fetchAPI(apiEndpoints.partners_terminate_cf_order, { credit_transaction_id }, 'node');
