import type { Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type DistributorRow = OpenRecord & { distributor_id: Identifier; distributor_name: string };

export type DistributorsQuery = {
  page_no: number;
  search_text: string;
  distributor_filters: OpenRecord[];
  sort_filter: OpenRecord;
};

export const getDistributors = (query: DistributorsQuery) =>
  fetchAPI<{ distributors: DistributorRow[] }>(apiEndpoints.distributor_get_distributors, query);
