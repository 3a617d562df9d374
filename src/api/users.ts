import type { PermissionGroup } from '@/store/userPermissions';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import { beforeLogOut } from './saves';

export type NewUser = {
  business_user_name: string;
  business_user_mobile_number: string;
  business_user_email: string;
  /** A `UserRole`, but for the owner's. */
  business_user_role_id: number;
};

/** Asks the new user for his consent: the code goes to his phone. */
export const sendAddUserOtp = (user: NewUser) => fetchAPI(apiEndpoints.business_send_add_user_otp, user);

export const verifyAddUserOtp = (new_user_details: NewUser, mobile_number_otp: string, sent?: RequestOptions) =>
  fetchAPI<{ business_user_id: number }>(
    apiEndpoints.business_verify_add_user_otp,
    { mobile_number: new_user_details.business_user_mobile_number, mobile_number_otp, new_user_details },
    'node',
    sent,
  );

type Change =
  | { permissions: PermissionGroup[]; as_read: unknown }
  | { update_business_user_role_id: number }
  | { is_delete: true };

/** One change of a colleague at a time: all permissions, the role, or that he leaves. */
export const updateColleague = (permission_user_id: number, change: Change) =>
  beforeLogOut(fetchAPI(apiEndpoints.business_update_user_permissions, { permission_user_id, ...change }, 'node'));
