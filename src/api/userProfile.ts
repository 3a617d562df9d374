import type { Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import { beforeLogOut } from './saves';

/** The signed-in user, as he describes himself. */
export type UserProfile = {
  business_user_language_id?: Identifier;
  business_user_name?: string;
  business_user_mobile_number?: string;
  business_user_image_url?: string | null;
  business_user_email?: string;
  as_read?: unknown;
};

/** Members that are left out keep their values. */
export const updateUserProfile = (profile: UserProfile) =>
  beforeLogOut(fetchAPI<{ as_read: unknown }>(apiEndpoints.business_update_user_profile, profile));

export const getUserProfile = () => fetchAPI<{ user_profile: UserProfile }>(apiEndpoints.business_get_user_profile);
