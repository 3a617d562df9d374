/*
 * Counts and lists customers, and turns the replies into the shapes that the paged list and the
 * filters expect. Only `data` is reshaped; the other members of a reply are passed on as they
 * came.
 */
import type { FilterGroup, Filters, SortEntry } from '@/core/filters';
import type { PageReply } from '@/core/hooks/usePagedList';
import type { Customer } from '@/store/customer';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type APIResponse } from './fetchAPI';

/** A customer with what is open between him and the business; above 0 he owes. */
export type ListedCustomer = Customer;

export const getTotalCustomerCount = () => fetchAPI<{ customer_total_count: number }>(apiEndpoints.customer_get_total_count);

export async function getCustomersPage(
  { filters, ...query }: { search_text: string; filters: FilterGroup[]; sort_filter: SortEntry | object },
  page_no: number,
): Promise<PageReply<ListedCustomer>> {
  // `filters` is taken out of the query because the back end knows it as `customer_filters`; the
  // search text and sort go along unchanged.
  const { data, ...reply } = await fetchAPI<{ customers: ListedCustomer[] }>(
    apiEndpoints.customer_get_customers,
    { ...query, page_no, customer_filters: filters },
    'node',
  );
  return { ...reply, rows: data.customers };
}

export async function getCustomerFilters(): Promise<APIResponse<Filters>> {
  const { data, ...reply } = await fetchAPI<{ customer_filters: FilterGroup[]; sort_filters: SortEntry[] }>(
    apiEndpoints.customer_get_customer_filters,
  );
  return { ...reply, data: { groups: data.customer_filters, sorts: data.sort_filters } };
}
