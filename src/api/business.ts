import { ofSignIn } from '@/core/signIn';
import type { Business, BusinessUser } from '@/store/business';
import type { Amount, Identifier } from '@/store/types';
import type { PermissionGroup } from '@/store/userPermissions';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import { afterSaves } from './saves';

/** The business as its profile describes it. Any member may be missing. */
export type BusinessRecord = {
  business_type_id?: number;
  has_multi_businesses?: boolean;
  business_name?: string | null;
  business_image_url?: string | null;
  business_drug_license_form_20_no?: string | null;
  business_drug_license_form_21_no?: string | null;
  /** As it is printed. */
  business_drug_license_no?: string | null;
  business_cin?: string | null;
  business_fssai?: string | null;
  business_hfr_id?: string | null;
  business_address_line_1?: string | null;
  business_address_line_2?: string | null;
  pincode?: Identifier | null;
  business_pincode_id?: number | null;
  district_id?: number;
  district_name?: string;
  state_name?: string;
  business_gstin?: string | null;
  business_pan?: string | null;
  business_gst_registered?: boolean | null;
  business_composition_dealer?: boolean | null;
  business_acc_no?: string | null;
  business_current_acc?: boolean | null;
  business_acc_holder?: string | null;
  business_branch_id?: number | null;
  bank_branch_ifsc_code?: string | null;
  bank_name?: string | null;
  bank_branch_name?: string | null;
  business_bank_detail_upi?: string | null;
  invoice_show_payment_qr?: boolean;
  invoice_contact_number?: string | null;
  as_read?: unknown;
};

type BusinessDetails = {
  business: Business;
  business_user_profile: BusinessUser;
  business_profile: BusinessRecord;
};

/** Answered also at the device limit. */
export const getUserAndBusinessDetails = (
  request: { business_id: number; business_user_id: number | undefined },
  options?: RequestOptions,
) => ofSignIn(() => fetchAPI<BusinessDetails>(apiEndpoints.business_get_user_and_business_details, request, 'node', options));

export const getBusinessProfile = () =>
  afterSaves(() => fetchAPI<{ profile: BusinessRecord }>(apiEndpoints.business_get_business_profile, {}, 'node'));

/** `user_permissions` is the flat map from permission key to allowed or not. */
export const getUserPermissions = (permission_user_id?: number) =>
  ofSignIn(() =>
    fetchAPI<{ permissions: PermissionGroup[]; user_permissions: Record<string, boolean>; as_read: unknown }>(
      apiEndpoints.business_get_user_permissions,
      { permission_user_id },
      'node',
    ),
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
  /** How many days after its date a bill on credit is due, and whether a new one starts as such. */
  set_due_date?: Amount;
  new_sale_is_credit?: boolean;
};

export const getSaleSettings = () =>
  afterSaves(() => fetchAPI<{ sale_settings: SaleSettings }>(apiEndpoints.business_get_sale_settings));
