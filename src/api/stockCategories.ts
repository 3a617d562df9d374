import { withoutLocked } from '@/core/refusals';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import type { Product, StockCategory } from './stock';

/** What the form of a category holds. A new picture is a data address. */
export type CategoryForm = {
  business_stock_category_id?: Identifier;
  category_name: string;
  category_description?: string;
  /** In percent, as typed. */
  category_discount?: Amount;
  category_image_url?: string;
  category_image?: string;
  stock_category_listed_online?: boolean;
  as_read?: unknown;
};

/** A category with an id is changed, one without is new. A discount left out stays as it is. */
export const saveStockCategory = (category: CategoryForm, sent?: RequestOptions) =>
  fetchAPI<{ business_stock_category_id: Identifier }>(
    category.business_stock_category_id ? apiEndpoints.stock_update_stock_category : apiEndpoints.stock_add_stock_category,
    withoutLocked(category, 'category_discount'),
    'python',
    sent,
  );

export const deleteStockCategory = ({ business_stock_category_id, as_read }: StockCategory) =>
  fetchAPI(apiEndpoints.stock_delete_stock_category, { business_stock_category_id, as_read }, 'python', { once: true });

/** All products of the business that are in a category, or all that are not. */
export const getStocksForCategory = (query: {
  business_stock_category_id: Identifier;
  show_unassigned: boolean;
  search_text?: string;
}) => fetchAPI<{ products: Product[] }>(apiEndpoints.stocks_get_stocks_for_category, query);

export const updateCategoryForStocks = (
  change: { business_stock_category_id: Identifier } & ({ stocks_to_assign: Product[] } | { stocks_to_unassign: Product[] }),
) => fetchAPI(apiEndpoints.stocks_update_category_for_stocks, change);
