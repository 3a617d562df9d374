import { beginSignIn, ofSignIn } from '@/core/signIn';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import { beforeLogOut } from './saves';

/** A business and the user's membership of it in one flat record. */
export type BusinessEntry = {
  business_id: number;
  business_name: string;
  /** A `BusinessType`. */
  business_type_id: number;
  business_type_name?: string;
  business_address?: string;
  business_user_id: number;
  business_user_name: string;
  business_user_mobile_number?: string;
  business_user_role?: string;
  /** A `UserRole`. */
  business_user_role_id: number;
  business_last_logged_in?: string;
  is_banned: boolean;
};

export type UserDevice = {
  user_device_id?: number;
  /** "mobile" or "desktop", in any letter case */
  device_type: string;
  device_name?: string;
  last_logged_in?: string;
  is_logged_in: boolean;
  is_logged_out: boolean;
  is_current_device: boolean;
  business_user_id: number | string;
  business_user_role_id?: number | string;
};

export type DeviceUser = {
  business_user_id: number;
  business_user_name: string;
  business_user_mobile_number: string;
  business_user_role_id: number | string;
  devices?: UserDevice[] | null;
};

/** A resend carries the number alone. */
export const sendLoginOtp = (request: {
  mobile_number: number | string;
  is_whatsapp_opted?: boolean;
  device_type?: 'mobile';
  mobile_user_auth?: { local_cache: Record<string, unknown> };
}) => fetchAPI<{ back_to_login_screen: boolean }>(apiEndpoints.authenticate_send_login_otp, request, 'node');

type DeviceUserRequest = {
  mobile_number?: number | string;
  /** Absent on an unlock, which the back end accepts from a known installation. */
  mobile_number_otp?: string;
  business_user_language_id: number;
  installation_fingerprint: string;
  device_type: 'mobile';
  device_token: string;
  device_name: string;
};

/**
 * 200 for a known user, 202 for one without a business. Sent again after a lost answer it has the key of the first time: by then
 * the back end may have renewed the token with which an unlock proves who it is.
 */
export const authenticateDeviceUser = (request: DeviceUserRequest) => {
  beginSignIn();
  return ofSignIn(() =>
    fetchAPI<{ auth_token: string }>(apiEndpoints.authenticate_authenticate_device_user, request, 'node', { once: 'sign-in' }),
  );
};

export const getUserBusinesses = (auth_token: string | undefined) =>
  fetchAPI<{ businesses: BusinessEntry[] }>(apiEndpoints.authenticate_get_user_businesses, { auth_token }, 'node');

/** 401 when the business has reached its device limit. */
export const getBusinessUserAccess = (request: { auth_token: string | undefined; business_id: number }) =>
  ofSignIn(() =>
    fetchAPI<{ access_token: string; is_orvanta_user: boolean }>(
      apiEndpoints.authenticate_get_business_user_access,
      request,
      'node',
    ),
  );

/** Logs this device out. */
export const logoutThisDevice = () => fetchAPI(apiEndpoints.business_logout_device, {}, 'node');

export const getUserDevices = (request: { is_max_logins_reached?: true } = {}) =>
  fetchAPI<{ show_contact_owner: boolean; devices: DeviceUser[] }>(apiEndpoints.business_get_user_devices, request, 'node');

/** Ends another device's login; `is_delete` removes the entry of one that is logged out already. */
export const logoutUserDevice = (request: { logout_device_id: number; is_delete: true | null }) =>
  beforeLogOut(fetchAPI(apiEndpoints.business_logout, request, 'node'));
