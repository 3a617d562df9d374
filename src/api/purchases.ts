/*
 * Reads, saves and deletes purchases and their drafts; each function makes one `fetchAPI` call and
 * keeps nothing. Purchases are saved and deleted on 'python' and drafts live on 'node', while the
 * other reads name no back end and take the default of `fetchAPI`. A draft is first synced without
 * an id, and the `purchase_draft_id` of the reply belongs in its later syncs. `as_read` travels
 * with a saved purchase and is handed back when it is edited or deleted.
 */
import type { OpenReturn } from '@/core/bills/returnAdjustment';
import type { PurchaseDetail, PurchaseState } from '@/store/addPurchase';
import type { Amount, Identifier, Named } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import type { FirstPayment } from './payments';

export type SavedPurchaseReply = { purchase_id: Identifier; as_read?: unknown };

/** A bill as it is saved. */
export type PurchaseRequest = Named<
  PurchaseDetail,
  | 'purchase_id'
  | 'purchase_with_gst'
  | 'purchase_is_challan'
  | 'purchase_invoice_no'
  | 'purchase_bill_discount'
  | 'purchase_return_adjustment_amount'
  | 'custom_charge'
  | 'custom_charge_id'
> & {
  /**
   * The state calls this `distributor_detail`, and keeps the bill's own fields inside
   * `purchase_detail`. A request is therefore put together from the state and cannot be the state
   * itself.
   */
  distributor: PurchaseState['distributor_detail'];
  products_purchased: PurchaseState['products_purchased'];
  /** "YYYY-MM-DD", like the next. */
  purchase_invoice_date: string | null;
  purchase_due_date: string | null;
  purchase_invoice_amount: number;
  /** The bill discount was typed in percent, and not in rupees. */
  is_discount_percent: boolean;
  /**
   * An array even when no return is set against the bill; the type allows neither null nor
   * undefined.
   */
  return_adjustments: OpenReturn[];
  /**
   * Has to be named even when undefined, so that a caller cannot forget it unnoticed.
   */
  payments: FirstPayment[] | undefined;
  purchase_csv_import_method_id: Identifier | undefined;
  overwrite_warning?: boolean;
  draft_begun_at?: number;
  as_read?: unknown;
};

/**
 * Both paths take the same `PurchaseRequest`, so only the deed decides between adding and editing,
 * not whether `purchase_id` is set.
 */
const savingPaths = { add: apiEndpoints.purchase_add_purchase, edit: apiEndpoints.purchase_edit_purchase };

export const savePurchase = (deed: 'add' | 'edit', purchase: PurchaseRequest, sent?: RequestOptions) =>
  fetchAPI<SavedPurchaseReply>(savingPaths[deed], purchase, 'python', sent);

/**
 * Unlike in `PurchaseRequest`, `as_read` is not optional here: a caller that leaves it out does
 * not compile, though its value may be undefined.
 */
export const deletePurchase = (purchase: { purchase_id: Identifier | undefined; as_read: unknown }) =>
  fetchAPI(apiEndpoints.purchase_delete_purchase, purchase, 'python', { once: true });

/** A saved purchase. Each member may be missing or null. */
export type PurchaseDetails = { [Member in keyof Omit<PurchaseState, 'view_mode'>]?: PurchaseState[Member] | null };

export const getPurchaseDetails = (purchase_id: Identifier) =>
  fetchAPI<PurchaseDetails>(apiEndpoints.purchase_get_purchase_details, { purchase_id });

/** What was agreed with a distributor for his bills. */
export const getPurchaseColumnSettings = (distributor_id: Identifier) =>
  fetchAPI<{ is_settings_found: boolean; column_settings: PurchaseState['column_settings'] }>(
    apiEndpoints.purchase_get_purchase_column_settings,
    { distributor_id },
  );

/** With `purchase_id`, what that purchase has settled counts as open. */
type ReturnsQuery = { distributor_id: Identifier | undefined; purchase_id?: Identifier };

export const getUnpaidPurchaseReturns = (query: ReturnsQuery) =>
  fetchAPI<{ return_adjustments: OpenReturn[] }>(apiEndpoints.purchase_get_unpaid_purchase_returns, query);

/**
 * Gives only the sum and the count. Ask with the same query as `getUnpaidPurchaseReturns`,
 * `purchase_id` included, or the two can disagree about which returns are open.
 */
export const getUnpaidPurchaseReturnsSummary = (query: ReturnsQuery) =>
  fetchAPI<{ purchase_return_sum: Amount; purchase_return_count: number }>(
    apiEndpoints.purchase_get_unpaid_purchase_returns_summary,
    query,
  );

/** Whether another purchase of the distributor has this number already, in the same financial year. */
export const checkDuplicateBill = (bill: {
  purchase_id: Identifier | null;
  purchase_invoice_no: string;
  purchase_invoice_date: string | null;
  distributor_id: Identifier;
}) => fetchAPI<{ is_duplicate: boolean }>(apiEndpoints.purchase_check_duplicate_bill, bill);

export type PurchaseDraft = {
  business_user_id: number;
  purchase_draft_id?: Identifier;
  /**
   * Only these six members of the state are kept. Others, such as `column_settings`, are not in a
   * draft and have to come from elsewhere when it is resumed.
   */
  purchase_detail: Pick<
    PurchaseState,
    'begun_at' | 'products_purchased' | 'distributor_detail' | 'purchase_detail' | 'initial_payment' | 'is_discount_percent'
  >;
};

/**
 * Without an id the request is named after the moment the draft was begun: `begun_at` 1500 gives
 * "purchase draft 1500". Repeated first syncs of one draft thus share a name, so `begun_at` must
 * not change between them. With an id no name is given, since the id already tells which draft is
 * meant.
 */
export const syncPurchaseDraft = (draft: PurchaseDraft) =>
  fetchAPI<{ purchase_draft_id: Identifier }>(apiEndpoints.purchase_sync_purchase_draft, draft, 'node', {
    once: draft.purchase_draft_id ? undefined : `purchase draft ${draft.purchase_detail.begun_at}`,
  });

export const deletePurchaseDraft = (purchase_draft_id: Identifier) =>
  fetchAPI(apiEndpoints.purchase_delete_purchase_draft, { purchase_draft_id }, 'node');

/** A purchase that was begun and never saved, with what a list says of it. */
type ListedPurchaseDraft = PurchaseDraft & {
  purchase_draft_id: Identifier;
  basic_draft_detail?: {
    distributor_name?: string;
    purchase_invoice_amount?: Amount;
    payable_amount?: Amount;
    purchase_invoice_date?: string | number;
  };
};

export const getPurchaseDrafts = () =>
  fetchAPI<{ drafts: ListedPurchaseDraft[] }>(apiEndpoints.purchase_get_purchase_drafts, {}, 'node');

/**
 * Uses the same endpoint as `getPurchaseDrafts`; with an id the reply holds a single
 * `purchase_draft` in place of the list `drafts`.
 */
export const getPurchaseDraft = (purchase_draft_id: Identifier) =>
  fetchAPI<{ purchase_draft: PurchaseDraft }>(apiEndpoints.purchase_get_purchase_drafts, { purchase_draft_id }, 'node');
