import type { Business, BusinessUser } from '@/store/business';
import type { OpenRecord } from '@/store/types';
import type { PermissionGroup } from '@/store/userPermissions';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import { afterSaves } from './settingsSaves';

type BusinessDetails = {
  business: Business;
  business_user_profile: BusinessUser;
  business_profile: OpenRecord;
};

/** Answered also at the device limit. */
export const getUserAndBusinessDetails = (
  request: { business_id: number; business_user_id: number | undefined },
  options?: RequestOptions,
) => fetchAPI<BusinessDetails>(apiEndpoints.business_get_user_and_business_details, request, 'node', options);

export const getBusinessProfile = () =>
  afterSaves(() => fetchAPI<{ profile: OpenRecord }>(apiEndpoints.business_get_business_profile, {}, 'node'));

/** `user_permissions` is the flat map from permission key to allowed or not. */
export const getUserPermissions = (permission_user_id?: number) =>
  fetchAPI<{ permissions: PermissionGroup[]; user_permissions: Record<string, boolean> }>(
    apiEndpoints.business_get_user_permissions,
    { permission_user_id },
    'node',
  );

export type SaleSettings = {
  /** No customer without a mobile number. */
  is_cust_mob_req_for_creation?: boolean;
  show_sale_rate?: boolean;
  show_suggested_retail_price?: boolean;
  /** Sold-out batches are offered too, and more than a batch holds can be billed from it. */
  show_zero_qty_batches?: boolean;
  /** A distributor's free packs follow from the billed ones, by the rule of `sale_scheme_type`. */
  add_scheme_wrt_sale_qty?: boolean;
  sale_scheme_type?: string;
};

export const getSaleSettings = () =>
  afterSaves(() => fetchAPI<{ sale_settings: SaleSettings }>(apiEndpoints.business_get_sale_settings));
