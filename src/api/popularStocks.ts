/*
 * Reads one page of a company's popular products, and the filters and sort entries for that list.
 * Chosen filters go back typed as plain `object`, so the compiler does not check their shape.
 */
import type { FilterOption, SortEntry } from '@/core/filters';
import type { Amount } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import type { Product } from './stock';

export type PopularProduct = Product & { purchase_transaction_rate?: Amount; /** In percent. */ margin?: Amount };
type CompanyStats = { medicine_company_name?: string; product_count?: number };

export const getPopularStocks = (request: {
  medicine_company_id: number;
  stock_filter: object;
  sort_filter: object;
  search_text: string;
  page_no: number;
}) =>
  fetchAPI<{ popular_stocks: PopularProduct[]; company_stats: CompanyStats }>(apiEndpoints.stock_get_popular_products, request);

/**
 * The flag tells the general filter endpoint which list the choices are for.
 */
export const getPopularStockFilters = () =>
  fetchAPI<{ generic_filters: FilterOption[]; sort_filters: SortEntry[] }>(apiEndpoints.stock_get_stock_filters, {
    for_popular_stocks: true,
  });
