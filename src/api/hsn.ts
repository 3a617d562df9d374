import type { Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export type HsnCode = {
  /** A text: codes have leading zeros. */
  hsn_code: string;
  hsn_code_id: Identifier;
  hsn_gst_rate: number | string;
};

export type HsnQuery = { search_text?: string; business_id?: number };

/** The HSN codes, all of them without a search text, and the GST rates that exist. */
export const getHsnGstRates = (query: HsnQuery = {}) =>
  fetchAPI<{ hsn_codes: HsnCode[]; hsn_gst_rates: { hsn_gst_rate: number | string }[] }>(
    apiEndpoints.medicine_get_hsn_gst_rates,
    query,
  );
