import { withAllMarks, type FilterGroup, type Filters, type SortEntry } from '@/core/filters';
import type { SaleLine } from '@/store/addSale';
import type { Amount, Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type APIResponse, type RequestOptions } from './fetchAPI';

/** A product of the catalogue, or an item of the stock, as the business sees it. */
export type Product = {
  medicine_id?: Identifier;
  medicine_name?: string;
  medicine_company_id?: Identifier;
  medicine_company_name?: string;
  medicine_form_id?: Identifier;
  medicine_form?: string;
  composition_id?: Identifier;
  composition_name?: string;
  /** Units per pack. */
  medicine_primary_pack?: Amount;
  medicine_is_verified?: boolean;
  /** "OTC" needs no prescription. */
  prescription_type?: string;
  front_medicine_image_url?: string;
  back_medicine_image_url?: string;
  mrp?: Amount;
  price_to_retailer?: Amount;
  price_to_stockist?: Amount;
  hsn_gst_rate?: Amount;
  stock_id?: Identifier;
  /** The business deals in the product; `is_stock_in_out` tells whether any of it is left. */
  is_in_stock?: boolean;
  is_stock_in_out?: boolean;
  stock_location?: string;
  /** The range in which a sale may give a discount, in percent; a maximum of 0 is none. */
  min_sale_discount?: Amount;
  max_sale_discount?: Amount;
  /** Sold by the pack only. */
  is_loose_billing_disabled?: boolean;
  /** Of the whole item: what there is of it, in how many batches, and when the first that can be sold expires. */
  number_of_packs?: Amount;
  loose_units?: Amount;
  /** How much of that has expired, in units. */
  expired_qty?: number;
  non_expired_batch_count?: number;
  batch_expiry_date?: string;
  /** Ready to be shown. */
  earliest_expiry?: string;
  earliest_expiry_dt?: string;
  /** All that is left of it. */
  is_expired?: boolean;
  is_in_cart?: boolean;
  business_stock_category_id?: Identifier | null;
  category_name?: string | null;
  /** Of the batch that is sold first; the net rate is the purchase rate with GST. */
  batch_purchase_rate?: Amount;
  batch_net_purchase_rate?: Amount;
  batch_net_rate?: Amount;
  batch_sale_rate?: Amount;
  medicine_company_image_url?: string;
};

/** A batch with its product's members. What was typed is still text. */
export type Batch = Product & {
  batch_id?: Identifier;
  batch_no?: string;
  /** "YYYY-MM-DD", the first day of the month. */
  batch_expiry_date?: string;
  /** Counted from 0, as text. */
  batch_expiry_month?: string;
  batch_expiry_year?: string;
  /** With GST, like the sale rate; the purchase rate and the price to retailer are without. */
  batch_mrp?: Amount;
  batch_sale_rate?: Amount;
  batch_price_to_retailer?: Amount;
  batch_suggested_retail_price?: Amount;
  batch_gst_rate?: Amount;
  /** A text: codes have leading zeros. */
  hsn_code?: string;
  hsn_code_id?: Identifier;
  /** Whether there was GST on its purchase rate. */
  purchase_with_gst?: boolean;
  batch_primary_pack?: Amount;
  /** Of a batch on the shelf: its whole packs and the loose units beside them. */
  stock_qty_packs?: Amount;
  stock_qty_units?: Amount;
  as_read?: object;
};

/** What the back end answers to a save. With 501 it has saved nothing: `as_read` is the batch with the packs that there are now. */
type SavedBatchReply = { batch_detail: Batch; addition_id?: Identifier; warnings: { warning: string }[]; as_read: Batch };

/**
 * With a `batch_id`, the quantity is added to that batch. With the `addition_id` of an earlier reply it takes the place of
 * what was added then, all in one step: nothing else of that is left, and what was sold since stays sold.
 */
export const addNewBatch = (batch: Batch & { addition_id?: Identifier }, sent?: RequestOptions) =>
  fetchAPI<SavedBatchReply>(apiEndpoints.stock_add_new_batch, batch, 'python', sent);

/** The quantity is what was counted, unless it is as in `as_read`. */
export const updateBatch = (batch: Batch) => fetchAPI<SavedBatchReply>(apiEndpoints.stock_update_batch, batch);

/** A batch found by its number; `similarity` is in percent. */
export type FoundBatch = Batch & { batch_purchase_rate?: Amount; in_stock?: boolean; similarity?: number };

export const searchBatchesByMedicine = (request: { search_text: string; medicine_id: Identifier | undefined }) =>
  fetchAPI<{ batches: FoundBatch[] }>(apiEndpoints.stock_search_batches_by_medicine, request);

export type StockCategory = {
  business_stock_category_id: Identifier;
  category_name: string;
  category_description?: string;
  /** In percent, for the products that have none of their own. */
  category_discount?: Amount;
  category_image_url?: string;
  stock_category_listed_online?: boolean;
  as_read?: unknown;
};

export const getStockCategories = () => fetchAPI<{ categories: StockCategory[] }>(apiEndpoints.stock_get_stock_categories);

/** A row of the stock list: a product with what the business holds of it. */
export type StockItem = Product & {
  stock_qty?: number;
  stock_qty_packs?: number | null;
  stock_qty_units?: number;
  expired_batches_count?: number;
  expired_qty_packs?: number;
  stock_mrp?: number;
};

type StocksQuery = {
  page_no: number;
  search_text: string;
  /** Both as the back end offers them. */
  stock_filters: FilterGroup[];
  sort_filter: OpenRecord;
};

export const getStocks = (query: StocksQuery) =>
  fetchAPI<{ stocks: StockItem[] }>(
    apiEndpoints.stock_get_stocks,
    {
      ...query,
      stock_filters: withAllMarks(query.stock_filters),
      search_filter: { search_by: 'medicine', search_by_alias: 'Product' },
    },
    'node',
  );

/** What the whole stock is worth, and how much of it still needs a category. */
export type StockValue = { total_stocks: number; purchase_amount: Amount; total_stocks_wo_category: number };

export const getStockValue = () =>
  fetchAPI<{ stock_value: Partial<StockValue> }>(apiEndpoints.dashboard_get_stock_value, {}, 'node');

/** By what the stock list can be narrowed and ordered. */
export const getStockFilters = async (): Promise<APIResponse<Filters>> => {
  const { data, ...reply } = await fetchAPI<{ generic_filters: FilterGroup[]; sort_filters: SortEntry[] }>(
    apiEndpoints.stock_get_stock_filters,
  );
  return { ...reply, data: { groups: data.generic_filters ?? [], sorts: data.sort_filters ?? [] } };
};

/** A batch on the shelf, with the margin in percent on what it sells for. */
export type StockBatch = Batch & {
  margin?: number;
  is_expired?: boolean;
  /** Loose units for a retailer, packs for a distributor. */
  available_for_sale?: Amount;
  /** In percent, where the customer or the product has a discount of its own. */
  sale_transaction_item_discount?: Amount;
  /** "Buy this many packs, get so many free." */
  sale_scheme_qty?: Amount;
  sale_scheme_free_qty?: Amount;
  transfer_suggested_retail_price?: Amount;
};

type StockBatchesQuery = {
  stock_id: Identifier | undefined;
  is_in_stock?: boolean;
  batch_order?: 'FIFO' | 'LIFO';
  is_stock_transfer?: boolean;
  existing_batches?: OpenRecord[];
  customer_id?: Identifier;
  patient_id?: Identifier | null;
  invoice_date?: string;
  /** The saved sale being changed: what it holds counts as available. */
  sale_id?: Identifier;
  /** In its place for a new one, which may be saved without that the phone knows. */
  draft_begun_at?: number;
  show_zero_qty_batches?: boolean;
  /** Refused if the batch to which this addition went was deleted since. */
  addition_id?: Identifier;
};

export const getStockBatches = (query: StockBatchesQuery) =>
  fetchAPI<{ batches: StockBatch[] }>(apiEndpoints.stock_get_stock_batches, query);

/** What a sale asks for of one batch, to be spread over the others where that is too much. */
type AllocationQuery = Pick<StockBatchesQuery, 'sale_id' | 'draft_begun_at'> & {
  batch_order: 'FIFO' | 'LIFO';
  req_product: OpenRecord;
  existing_batches: OpenRecord[];
};

/** A batch with its share in the quantities of a sale line; one already billed has its whole new one. */
export type BatchShare = StockBatch &
  Pick<SaleLine, 'qty_packs' | 'qty_units' | 'sale_transaction_quantity' | 'sale_transaction_free_quantity'>;

export const allocateBatches = (query: AllocationQuery) =>
  fetchAPI<{ batches: BatchShare[]; allocation_response: string }>(apiEndpoints.stock_allocate_batches, query);
