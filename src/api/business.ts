import type { Business, BusinessUser } from '@/store/business';
import type { OpenRecord } from '@/store/types';
import type { PermissionGroup } from '@/store/userPermissions';

import { apiEndpoints } from './apiEndpoints';
import { API_BASE_URL_POINTERS } from './config';
import { fetchAPI, type RequestOptions } from './fetchAPI';

const { node } = API_BASE_URL_POINTERS;

export type BusinessDetails = {
  business: Business;
  business_user_profile: BusinessUser;
  business_profile: OpenRecord;
};

/** Answered also at the device limit. */
export const getUserAndBusinessDetails = (
  request: { business_id: number; business_user_id: number | undefined },
  options?: RequestOptions,
) => fetchAPI<BusinessDetails>(apiEndpoints.business_get_user_and_business_details, request, node, options);

export const getBusinessProfile = () =>
  fetchAPI<{ profile: OpenRecord }>(apiEndpoints.business_get_business_profile, {}, node);

/** `user_permissions` is the flat map from permission key to allowed or not. */
export const getUserPermissions = (permission_user_id?: number) =>
  fetchAPI<{ permissions: PermissionGroup[]; user_permissions: Record<string, boolean> }>(
    apiEndpoints.business_get_user_permissions,
    { permission_user_id },
    node,
  );
