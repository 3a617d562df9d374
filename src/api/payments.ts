import type { Payment as InitialPayment } from '@/store/addSale';
import type { PaymentDetails } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Amount, Identifier, Named } from '@/store/types';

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

/** An open invoice or note with the part of the payment that is set against it. A ticked one is sent as it stands. */
export type SettlementRow = {
  invoice_no?: string;
  /** "YYYY-MM-DD", like the dates of notes. */
  invoice_date?: string;
  /** Missing in the opening balance. */
  sale_id?: Identifier;
  purchase_id?: Identifier;
  sale_return_id?: Identifier;
  purchase_return_id?: Identifier;
  credit_note_no?: string;
  debit_note_no?: string;
  sale_return_date?: string;
  purchase_return_date?: string;
  total_amount?: Amount;
  amount_paid?: Amount;
  /** What was open before this payment; of a note, what it still gives. */
  balance_due?: Amount;
  refundable_due?: Amount;
  is_selected?: boolean;
  amount_settled?: number;
  /** What stays open. */
  curr_balance_due?: number;
  /** Nothing of the amount is left for it. */
  is_disabled?: boolean;
};

export const getDueInvoices = (party: PartyId) =>
  fetchAPI<{ payment_transactions: SettlementRow[]; party_detail: PartyDetail }>(
    apiEndpoints.payments_get_due_invoices,
    party,
    'node',
  );

/** The credit notes of a customer or debit notes of a distributor that still give money. */
export const getUnpaidNotes = (party: PartyId) =>
  fetchAPI<{ return_adjustments: SettlementRow[]; party_detail: PartyDetail }>(
    'customer_id' in party ? apiEndpoints.sale_get_unpaid_sale_returns : apiEndpoints.purchase_get_unpaid_purchase_returns,
    party,
  );

export type SavedPaymentReply = {
  payment_in_sales_summary_id: Identifier;
  payment_out_purchase_summary_id: Identifier;
  /** Names what a card terminal has to collect. */
  credit_transaction_id: Identifier;
};

/** What is paid together with a bill. */
export type FirstPayment = Named<
  InitialPayment,
  | 'payment_amount'
  | 'payment_date'
  | 'business_payment_account_id'
  | 'transaction_utr'
  | 'transaction_remarks'
  | 'transaction_records'
  | 'cheque'
>;

export type NewPayment = Partial<Record<'customer_id' | 'distributor_id', Identifier>> & {
  payment: PaymentDetails & { payment_amount: number | undefined; is_credit_or_debit_note?: boolean };
  payment_transactions: SettlementRow[];
  return_adjustments?: SettlementRow[];
};

export const addPayment = (request: NewPayment, sent?: RequestOptions) =>
  fetchAPI<SavedPaymentReply>(apiEndpoints.payment_add_payment, request, 'node', sent);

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

/** An invoice or note as a saved payment lists what it has paid, or used. */
export type SettledBill = {
  sale_id?: Identifier;
  purchase_id?: Identifier;
  sale_return_id?: Identifier;
  purchase_return_id?: Identifier;
  sale_invoice_no?: string;
  purchase_invoice_no?: string;
  credit_note_no?: string;
  debit_note_no?: string;
  sale_invoice_date?: string;
  purchase_invoice_date?: string;
  sale_return_date?: string;
  purchase_return_date?: string;
  payable_amount?: Amount;
  previous_paid?: Amount;
  amount_settled?: Amount;
  payable_due?: Amount;
  is_opening_balance?: boolean;
  /** Of a note. */
  refundable_amount?: Amount;
  previous_refunded?: Amount;
  refundable_due?: Amount;
};

/** What was paid on a bill, as the saved bill lists it. */
export type SettledPayment = {
  /** One of the two, after the kind of the bill. */
  payment_in_sales_summary_id?: Identifier;
  payment_out_purchase_summary_id?: Identifier;
  pay_acc_img_url?: string;
  payment_account_type_id?: number;
  pay_acc_header?: string;
  pay_acc_footer?: string | null;
  payment_date?: string;
  /** What a purchase calls the date. */
  transaction_date?: string;
  payment_invoice_no?: string;
  amount_settled?: Amount;
  /** Taken together with the bill. */
  is_initial_payment?: boolean;
};

export type SavedPayment = {
  payment: Payment;
  /** Missing when notes have paid. */
  transaction: PaymentTransaction;
  party_detail: PartyDetail;
  payment_transactions: SettledBill[];
  return_adjustments: SettledBill[];
  as_read?: unknown;
};

export const getPaymentDetails = (ids: PaymentIds) =>
  fetchAPI<SavedPayment>(apiEndpoints.payment_get_payment_details, ids, 'node');

/** Makes a saved payment what is typed by now. Its bills are due again before they, or others, are paid. */
export const changePayment = (ids: PaymentIds, request: NewPayment) =>
  fetchAPI<SavedPaymentReply>(apiEndpoints.payment_edit_payment, { ...request, ...ids }, 'node');

export const deletePayment = (payment: PaymentIds & Pick<SavedPayment, 'as_read'>) =>
  fetchAPI(apiEndpoints.payment_delete_payment, payment, 'node', { once: true });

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
  payment_transactions: SettledBill[];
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
export type PosPayment = {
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
  pos_modal: PosPayment;
  transaction_detail: { created_on?: string; credit_transaction_id?: Identifier };
  next_status_check_gap_in_secs: number;
  /** The address of a picture. */
  qr_code: string;
};

export const getCollectionStatus = (request: {
  credit_transaction_id: Identifier;
  pos_modal: PosPayment;
  /** False while the user has not accepted a request yet. */
  is_accepted: boolean;
}) => fetchAPI<CollectionStatus>(apiEndpoints.partners_get_pos_transaction_status, request, 'node');

export const terminateCollection = (credit_transaction_id: Identifier) =>
  fetchAPI(apiEndpoints.partners_terminate_cf_order, { credit_transaction_id }, 'node');
