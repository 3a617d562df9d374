import type { OpenReturn } from '@/core/bills/returnAdjustment';
import type { Business } from '@/store/business';
import type { SaleDetail, SaleLine, SaleState } from '@/store/addSale';
import type { Amount, Identifier, Named } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import type { SaleSettings } from './business';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import type { FirstPayment } from './payments';
import { afterSaves } from './saves';
import type { InvoiceSetting } from './settings';
import type { StockBatch } from './stock';

export type SavedSaleReply = { sale_id: Identifier; as_read?: unknown };

/** A saved sale. Each member may be missing or null. */
export type SaleDetails = {
  [Member in keyof Omit<SaleState, 'patient_detail' | 'view_mode'>]?: SaleState[Member] | null;
} & { patient_details?: SaleState['patient_detail'] | null };

export const getSaleDetails = (sale_id: Identifier) => fetchAPI<SaleDetails>(apiEndpoints.sale_get_sale_details, { sale_id });

/** With `sale_id`, what that sale has settled counts as open. */
export const getUnpaidSaleReturns = (query: { customer_id: Identifier | undefined; sale_id?: Identifier }) =>
  fetchAPI<{ return_adjustments: OpenReturn[] }>(apiEndpoints.sale_get_unpaid_sale_returns, query);

type SaleReturnSummary = { sale_return_sum: Amount; sale_return_count: number };

export const getUnpaidSaleReturnsSummary = (customer_id: Identifier) =>
  fetchAPI<SaleReturnSummary>(apiEndpoints.sale_get_unpaid_sale_returns_summary, { customer_id });

/** A bill as it is saved. */
export type SaleRequest = Named<
  SaleDetail,
  'sale_id' | 'sale_with_gst' | 'sale_return_adjustment_amount' | 'custom_charge' | 'custom_charge_id' | 'custom_charge_name'
> & {
  /** 0 in a cash sale. */
  customer_id: Identifier;
  patient_id: Identifier | null | undefined;
  doctor_id: Identifier | undefined;
  /** The prescription; an empty list stands for none. */
  record_id: Identifier | [];
  sale_is_challan: boolean;
  /** "YYYY-MM-DD", like the next. */
  sale_invoice_date: string | null;
  sale_due_date: string | null;
  /** Its lines have it. */
  sale_bill_discount: null;
  sale_invoice_amount: number;
  products_sold: SaleLine[];
  return_adjustments: OpenReturn[];
  challans: [];
  is_fully_paid: boolean | undefined;
  payments: (Partial<FirstPayment> & { payment_account_type_id: number | undefined })[];
  overwrite_warning?: boolean;
  draft_begun_at?: number;
  as_read?: unknown;
};

/** A distributor's sales have paths of their own. */
const savingPaths = {
  retailer: { add: apiEndpoints.sale_add_sale, edit: apiEndpoints.sale_edit_sale },
  distributor: { add: apiEndpoints.sale_add_distribution_sale, edit: apiEndpoints.sale_edit_distribution_sale },
};

export const saveSale = (isDistributor: boolean, deed: 'add' | 'edit', sale: SaleRequest, sent?: RequestOptions) =>
  fetchAPI<SavedSaleReply>(savingPaths[isDistributor ? 'distributor' : 'retailer'][deed], sale, 'python', sent);

type SavedSale = { sale_id?: Identifier; as_read?: unknown; overwrite_warning: boolean };

/** What these batches cost this buyer. A back end that does not know the request leaves a bill as it is. */
export const getSaleOffers = (query: {
  batch_ids: Identifier[];
  customer_id: Identifier | undefined;
  patient_id: Identifier | null | undefined;
  /** The bill that asks, saved or not. */
  sale_id?: Identifier;
  draft_begun_at?: number;
}) => fetchAPI<{ batches: StockBatch[] }>(apiEndpoints.sale_get_sale_offers, query);

export const deleteSale = (isDistributor: boolean, request: SavedSale) =>
  fetchAPI<SavedSaleReply>(
    isDistributor ? apiEndpoints.sale_delete_distribution_sale : apiEndpoints.sale_delete_sale,
    request,
    'python',
    { once: true },
  );

export const generateSaleEInvoice = (request: SavedSale) =>
  fetchAPI<SavedSaleReply>(apiEndpoints.sale_generate_sale_e_invoice, request, 'python', { once: true });

/** The only way to change or delete a sale that the government's e-invoicing knows. */
export const updateEInvoicedSale = (request: SavedSale & { mode: 'edit' | 'delete'; edit_sale_payload?: SaleRequest }) =>
  fetchAPI<SavedSaleReply>(apiEndpoints.sale_update_e_invoiced_sale, request, 'python', {
    once: request.mode === 'delete' || `e-invoice ${request.sale_id}`,
  });

export type SaleDraft = {
  business_user_id: number;
  sale_draft_id?: Identifier;
  record_id?: Identifier;
  sale_detail: Pick<
    SaleState,
    | 'begun_at'
    | 'products_sold'
    | 'customer_detail'
    | 'patient_detail'
    | 'doctor_detail'
    | 'sale_detail'
    | 'initial_payment'
    | 'is_discount_in_percent'
    | 'offered_to'
  >;
};

export const syncSaleDraft = (draft: SaleDraft) =>
  fetchAPI<{ sale_draft_id: Identifier }>(apiEndpoints.sale_sync_sale_draft, draft, 'node', {
    once: draft.sale_draft_id ? undefined : `sale draft ${draft.sale_detail.begun_at}`,
  });

/** What the list of drafts says of one. */
type SaleDraftEntry = {
  sale_draft_id: Identifier;
  customer_name?: string;
  customer_mobile_number?: string;
  sale_invoice_amount?: Amount;
  payable_amount?: Amount;
  sale_invoice_date?: string | number;
};

export const getSaleDrafts = () => fetchAPI<{ drafts: SaleDraftEntry[] }>(apiEndpoints.sale_get_sale_drafts, {}, 'node');

export type KeptSaleDraft = {
  sale_draft_id: Identifier;
  record_id?: Identifier;
  sale_detail: Partial<SaleDraft['sale_detail']>;
};
export const getSaleDraft = (sale_draft_id: Identifier) =>
  fetchAPI<{
    sale_draft: KeptSaleDraft;
    /** Those of its lines, as they are offered to its customer now. */
    batches?: StockBatch[];
    /** What keeps it from being saved as it is. */
    notice?: string;
  }>(apiEndpoints.sale_get_sale_drafts, { sale_draft_id }, 'node');

export const deleteSaleDraft = (sale_draft_id: Identifier) =>
  fetchAPI(apiEndpoints.sale_delete_sale_draft, { sale_draft_id }, 'node');

/** The next numbers of the business's documents. */
export type PrefixSequence = {
  sales_prefix?: string | null;
  sales_seq?: Identifier;
  non_gst_sale_prefix?: string | null;
  non_gst_sale_seq?: Identifier;
  challan_prefix?: string | null;
  challan_seq?: Identifier;
  expense_prefix?: string | null;
  expense_seq?: Identifier;
};

export const getPrefixSequence = () =>
  afterSaves(() => fetchAPI<{ prefix_sequence: PrefixSequence }>(apiEndpoints.business_get_prefix_sequence));

export const getInvoiceSettings = (business: Business) =>
  afterSaves(() => fetchAPI<{ invoice: InvoiceSetting }>(apiEndpoints.business_get_invoice_settings, business));

/** The sale settings with the doctor that new sales start with. */
export const getSaleSettingsAndDoctor = (business: Business) =>
  afterSaves(() =>
    fetchAPI<{ sale_settings: SaleSettings; doctor: SaleState['doctor_detail'] | null }>(
      apiEndpoints.business_get_sale_settings,
      business,
    ),
  );

export { getCustomerDetails, type CustomerDetails } from './customers';
