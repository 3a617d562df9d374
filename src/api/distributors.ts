import type { FilterGroup, Filters, SortEntry } from '@/core/filters';
import type { PageReply } from '@/core/hooks/usePagedList';
import type { DistributorModal } from '@/store/distributor';
import type { Amount, Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type APIResponse } from './fetchAPI';

export type DistributorRow = OpenRecord & { distributor_id: Identifier; distributor_name: string };

export type DistributorsQuery = {
  page_no: number;
  search_text: string;
  distributor_filters: OpenRecord[];
  sort_filter: OpenRecord;
};

export const getDistributors = (query: DistributorsQuery) =>
  fetchAPI<{ distributors: DistributorRow[] }>(apiEndpoints.distributor_get_distributors, query);

export const getTotalDistributorCount = () =>
  fetchAPI<{ distributor_total_count: number }>(apiEndpoints.distributor_get_total_count);

/** Each with what is open between him and the business; below 0 the business owes. */
export async function getDistributorsPage(
  { filters, ...query }: { search_text: string; filters: FilterGroup[]; sort_filter: SortEntry | object },
  page_no: number,
): Promise<PageReply<DistributorModal>> {
  const { data, ...reply } = await fetchAPI<{ distributors: DistributorModal[] }>(
    apiEndpoints.distributor_get_distributors,
    { ...query, page_no, distributor_filters: filters },
  );
  return { ...reply, rows: data.distributors };
}

export async function getDistributorFilters(): Promise<APIResponse<Filters>> {
  const { data, ...reply } = await fetchAPI<{ distributor_filters: FilterGroup[]; sort_filters: SortEntry[] }>(
    apiEndpoints.distributor_get_customer_filters,
  );
  return { ...reply, data: { groups: data.distributor_filters, sorts: data.sort_filters } };
}

/** Amounts in rupees; below 0 the business owes. */
export type DistributorDetails = {
  distributor: DistributorModal;
  distributor_total_net: Amount;
  distributor_purchase_due: Amount;
  distributor_return_due: Amount;
};

export const getDistributorDetails = (distributor_id: Identifier) =>
  fetchAPI<DistributorDetails>(apiEndpoints.distributor_get_distributor_details, { distributor_id });

/** What is publicly known of the firm with this GSTIN. */
export const harmonizeDistributorGstin = (distributor_gstin: string) =>
  fetchAPI<{ distributor: DistributorModal }>(
    apiEndpoints.distributor_harmonize_gstin_details,
    { distributor_gstin },
    'node',
  );

/** The whole record: what is left out is emptied. `is_auto_assigned`: the business has this firm already. */
export const syncDistributor = (distributor: DistributorModal) =>
  fetchAPI<{ distributor: DistributorModal; is_auto_assigned: boolean; message: string }>(
    apiEndpoints.distributor_sync_distributor,
    distributor,
    'node',
  );

export const searchDistributors = (search: {
  search_text: string;
  district_id?: Identifier;
  /** The distributor for whom another one is sought. */
  merge_distributor_id?: Identifier;
}) =>
  fetchAPI<{ distributors: (DistributorModal & { distributor_id: Identifier })[] }>(
    apiEndpoints.distributor_get_master_distributors,
    { ...search, hasPurchase: true },
  );

/** The distributor of `distributor_id` stays and takes over all that the other one has. */
export const mergeDistributors = (merge: { distributor_id: Identifier; merge_distributor_id: Identifier }) =>
  fetchAPI(apiEndpoints.distributor_merge_distributor, merge, 'node');

export const deleteDistributor = (distributor_id: Identifier) =>
  fetchAPI(apiEndpoints.distributor_delete_distributor, { distributor_id }, 'node');
