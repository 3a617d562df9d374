import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import { createTurn } from './saves';
import type { Product, StockBatch } from './stock';

/** The lists of everything about a product, by the ids that the back end gives them. */
export const DetailTab = { batches: 0, substitutes: 1, purchases: 2, sales: 3, distributors: 4, timeline: 5 } as const;
export type DetailTab = (typeof DetailTab)[keyof typeof DetailTab];

export type StockPurchase = {
  purchase_id?: Identifier;
  distributor_name?: string;
  distributor_gstin?: string | null;
  is_verified?: boolean;
  purchase_invoice_date?: string;
  purchase_invoice_no?: string;
  purchase_type?: string;
  batch_no?: string;
  batch_expiry_date?: string;
  batch_mrp?: Amount;
  batch_purchase_rate?: Amount;
  batch_net_rate?: Amount;
  purchase_transaction_quantity?: Amount;
  purchase_transaction_free_quantity?: Amount;
  /** In percent. */
  margin?: number | null;
};

export type StockSale = {
  sale_id?: Identifier;
  customer_name?: string;
  customer_mobile_number?: string | null;
  sale_invoice_date?: string;
  sale_invoice_no?: string;
  sale_type?: string;
  batch_no?: string;
  batch_expiry_date?: string;
  batch_mrp?: Amount;
  net_sale_rate?: Amount;
  sale_transaction_item_discount?: Amount;
  number_of_packs?: number | null;
  loose_units?: number | null;
  profit?: number;
  profit_percentage?: number | null;
};

/** One movement of the stock, in loose units, with the document behind it. */
export type StockEvent = {
  party_name?: string;
  party_type?: string | null;
  party_mobile_number?: string | null;
  txn_type?: string;
  txn_type_color?: string;
  invoice_no?: string | null;
  batch_no?: string;
  batch_expiry_date?: string;
  /** Ready to be shown. */
  txn_date?: string;
  credit?: number;
  debit?: number;
  balance?: number;
  sale_id?: Identifier | null;
  purchase_id?: Identifier | null;
  sale_return_id?: Identifier | null;
  purchase_return_id?: Identifier | null;
};

export type StockSubstitute = Product & {
  batch_id?: Identifier;
  batch_primary_pack?: Amount;
  batch_sale_rate_per_unit?: Amount;
  /** Ready to be shown. */
  expiring_in?: string | null;
  /** In percent; below 0 it costs more. */
  costlier?: number;
};

export type StockDistributor = {
  distributor_id?: Identifier;
  distributor_name?: string;
  is_verified?: boolean;
  distributor_address?: string | null;
  distributor_mobile_number?: string | null;
  distributor_gstin?: string | null;
  credit_days?: number | null;
  last_updated?: string | null;
};

export type DetailRow = StockBatch & StockPurchase & StockSale & StockEvent & StockSubstitute & StockDistributor;

export type DetailQuery = {
  medicine_id: Identifier;
  stock_id?: Identifier;
  tab_id: DetailTab;
  district_id?: Identifier;
  /** "YYYY-MM-DD" */
  from_date: string;
  to_date: string;
  show_zero_qty_batches: boolean;
  is_in_stock: boolean;
};

export const getStockDetails = (query: DetailQuery, page_no: number) =>
  fetchAPI<{ entities: DetailRow[] }>(apiEndpoints.stock_get_comprehensive_stock_details, { ...query, page_no });

export const deleteBatch = ({ batch_id, as_read }: StockBatch) =>
  fetchAPI(apiEndpoints.stock_delete_batch, { batch_id, as_read }, 'python', { once: true });

/** A product that can be sold in place of another one. Above 0 the deviations say how much cheaper it is, in percent. */
export type Substitute = Product & {
  stock_qty_packs?: number | null;
  stock_qty_units?: number | null;
  sale_rate?: Amount;
  sale_rate_per_unit?: Amount;
  net_rate?: Amount;
  sale_rate_deviation?: number;
  price_to_retailer_deviation?: number;
};

type Substitutes = { product: Substitute; product_in_stock: Substitute[]; product_not_in_stock: Substitute[] };

/** For a product, or for a composition alone. */
export const getSubstitutes = (query: { medicine_id?: Identifier; composition_id: Identifier | null; invoice_date?: string }) =>
  fetchAPI<Substitutes>(apiEndpoints.medicine_get_medicines_with_similarity, query);

export type StatementEntry = {
  txn_id?: Identifier | null;
  txn_type?: string | null;
  added_by?: string | null;
  invoice_no?: string | null;
  txn_date?: string | null;
  batch_no?: string | null;
  /** In loose units; above 0 they came in. */
  txn_qty_change?: Amount;
  balance?: Amount;
};

/** All movements of some days. The first and the last entry stand for the balances. */
export const getStockStatement = (query: { medicine_id: Identifier | undefined; from_date: string; to_date: string }) =>
  fetchAPI<{ timelines: StatementEntry[]; opening_balance: number; closing_balance: number }>(
    apiEndpoints.stock_get_stock_timeline,
    query,
  );

/** The batches of an item, those that can be sold (0) or the expired ones (1). */
export const getProductBatches = (query: { stock_id: Identifier; is_zero_quantity: boolean; view_by_id: 0 | 1 }) =>
  fetchAPI<{ batches: StockBatch[]; non_expired_batches_count: number | null; expired_batches_count: number | null }>(
    apiEndpoints.stock_get_stock_product_details,
    query,
  );

// Not that of the settings: a bill would wait for a photo of a product.
const { saveInTurn } = createTurn();

/** One change of an item. Sent again by itself, it must not take the place of what somebody else has changed since. */
export const updateStock = (stock_id: Identifier, changes: Partial<StockChanges>) =>
  saveInTurn(() => {
    const once = `${Object.keys(changes).join()} of stock ${stock_id}`;
    return fetchAPI(apiEndpoints.stock_update_stocks, { stock_id, ...changes }, 'python', { once });
  });

export type StockChanges = Pick<
  Product,
  | 'category_name'
  | 'business_stock_category_id'
  | 'medicine_company_id'
  | 'medicine_company_name'
  | 'stock_location'
  | 'medicine_form_id'
  | 'medicine_form'
  | 'composition_id'
> & {
  stock_listed_online: boolean;
  barcode: number;
  /** In percent, as typed. */
  stock_item_discount: Amount;
  stock_item_online_discount: Amount;
  is_item_discount_locked: boolean;
  /** New photos as data addresses. */
  front_image: string;
  back_image: string;
};
