import { getBusinessProfile } from '@/api/business';
import type { ProfileChanges } from '@/api/settings';
import { store } from '@/store';
import { updateBusinessProfile } from '@/store/businessProfile';

import { watchSignIn } from './signIn';

/** Reads the stored profile of the business again. */
async function updateBusinessProfileData() {
  const isOpen = watchSignIn();
  const { statusCode, data } = await getBusinessProfile();
  if (statusCode === 200 && isOpen()) store.dispatch(updateBusinessProfile({ business_profile: data.profile ?? {} }));
}

const isNewPicture = (value: unknown) => typeof value === 'string' && value.startsWith('data:');

/**
 * What was just saved counts at once, also where the profile cannot be read again: reminders name the number and the
 * payment address. New pictures, which are megabytes, come with the next reading.
 */
export function takeSavedProfile(saved: ProfileChanges) {
  const { business_profile } = store.getState().businessProfile;
  const members = Object.fromEntries(Object.entries(saved).filter(([, value]) => !isNewPicture(value)));
  store.dispatch(updateBusinessProfile({ business_profile: { ...business_profile, ...members } }));
  void updateBusinessProfileData();
}
