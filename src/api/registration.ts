/*
 * Lists the languages on offer and adds a new business with its owner. `addBusiness` answers with
 * the `auth_token` and the new entry, but stores neither, so signing in with them is left to the
 * caller.
 */
import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import type { BusinessEntry } from './session';

export type Language = {
  language_id: number;
  /** Spelt so by the back end. */
  langauge_code: string;
  language_name_in_english: string;
  language_name_in_vernacular: string;
  is_indian: boolean;
};

export const getMasterLanguages = () => fetchAPI<{ languages: Language[] }>(apiEndpoints.business_get_language);

export type NewBusiness = {
  /**
   * May be a number or a text, so bring it to one form before comparing. The key is required even
   * when its value is undefined, as with `business_referral_code`.
   */
  mobile_number: number | string | undefined;
  business_name: string;
  is_gst_registered: boolean;
  business_type: 'Retailer' | 'Distributor';
  business_owners_name: string;
  business_user_email: string;
  business_pin_code: string;
  source: string;
  business_referral_code: string | undefined;
  business_user_language_id: number;
};

/** `business_users` is one record: the new business with its owner. */
export const addBusiness = (request: NewBusiness, sent?: RequestOptions) =>
  fetchAPI<{ auth_token: string; business_id: number; business_users: BusinessEntry }>(
    apiEndpoints.business_add_business,
    request,
    'node',
    sent,
  );
