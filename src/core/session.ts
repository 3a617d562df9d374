import { getBusinessProfile, getUserAndBusinessDetails, getUserPermissions } from '@/api/business';
import { isUnanswered, setDetailsReader, setPermissionsReader } from '@/api/fetchAPI';
import { getBanners, getBlogs, getPopularCompanies, getVideoLinks } from '@/api/home';
import { authenticateDeviceUser, getBusinessUserAccess, logoutThisDevice, type BusinessEntry } from '@/api/session';
import { rootNavigate, startTabsAfresh, tabsAreDue } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { deviceName } from '@/platform/device';
import { rnPersistor, store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updateBusinessProfile } from '@/store/businessProfile';
import { loginDevice, logoutDevice, setIsAuthenticated, updatePasscode } from '@/store/device';
import { updateBlogs, updatePopularCompanies, updatePromotionBanners, updateTriviaBanners, updateYTVideoIds } from '@/store/home';
import { updatePassport } from '@/store/passport';
import { openedBusiness, resetBusinessData } from '@/store/resetBusinessData';
import type { Identifier } from '@/store/types';
import { updateUserPermission, updateUserPermissionsObject } from '@/store/userPermissions';

import { forgetIdentityCheck, markIdentityChecked } from './identityCheck';
import { showFailure } from './messages';
import { trackMarketingEvent } from './marketing';
import { MarketingEvent } from './marketingEvents';
import { numberOfPasscode } from './passcode';
import { watchSignIn } from './signIn';

const storedBusinessId = () => store.getState().business.business.business_id;

/**
 * Authenticates the device's user: with a one-time password, or without one on an installation that the back end
 * knows. 200 is a user with a business, 202 one without.
 */
export async function authenticateUser(request: { mobile_number?: Identifier; mobile_number_otp?: string } = {}) {
  const { application, device } = store.getState();
  const { data, statusCode, message } = await authenticateDeviceUser({
    ...request,
    business_user_language_id: application.languageDetails.language_id ?? 1,
    installation_fingerprint: device.installation_fingerprint,
    device_type: 'mobile',
    device_token: device.device_token,
    device_name: deviceName(),
  });
  if (statusCode === 200 || statusCode === 202) {
    store.dispatch(updatePassport({ auth_token: data.auth_token, access_token: '' }));
    markIdentityChecked();
    keepSignedIn(request.mobile_number, statusCode === 202);
  } else {
    void trackMarketingEvent(MarketingEvent.Login_Authentication_Failed);
  }
  return { data, statusCode, message };
}

/**
 * Keeps the number that was just accepted, and none before: the registration and the next MPIN belong to it. On a used
 * phone another user would otherwise register a branch of the former user's business, under that user's name.
 */
function keepSignedIn(business_user_mobile_number: Identifier | undefined, isNewUser: boolean) {
  const stored = store.getState().business;
  const former = stored.business_user.business_user_mobile_number;
  const isFormer = !former || String(former) === String(business_user_mobile_number);
  const business = isNewUser || !isFormer ? initialBusinessState : stored;
  const business_user = { ...business.business_user, business_user_mobile_number };
  store.dispatch(updateBusiness({ ...business, business_user }));
  if (isNewUser) store.dispatch(logoutDevice());
}

/** Renews the sign-in after the right MPIN or fingerprint, and leads on. False where its user stays, and can try again. */
export async function deviceMpinandFingerPrintLoginFlow() {
  const mobile_number = numberOfPasscode(store.getState().device.passcode);
  const { statusCode, message } = mobile_number ? await authenticateUser({ mobile_number }) : { statusCode: 500, message: '' };
  if (statusCode === 200 || statusCode === 202) {
    rootNavigate(LandingScreens.ScrChooseBusiness);
    if (statusCode === 202) rootNavigate(LandingScreens.ScrBusinessType);
    return true;
  }
  showFailure(message);
  if (statusCode !== 500 || isUnanswered({ statusCode, message })) return false;
  emptyMpin();
  rootNavigate(LandingScreens.ScrLogin);
  return true;
}

/**
 * Without the MPIN neither a token nor an earlier proof of identity may stay: a link would lead past the missing lock
 * into the business, or to a new MPIN.
 */
function emptyMpin() {
  store.dispatch(updatePasscode(''));
  store.dispatch(updatePassport({ access_token: undefined, auth_token: undefined }));
  store.dispatch(logoutDevice());
  forgetIdentityCheck();
}

/** For a user who cannot unlock any more. Only a one-time password opens the sign-in again, also on the back end's side. */
export function forgetMpin() {
  void logoutThisDevice(); // carries the credentials that the next line clears
  emptyMpin();
}

type OpeningOptions = {
  /** The business to store; without it the stored one was opened. */
  entry?: BusinessEntry;
  /** False after a registration, where the celebration logs the device in when it ends. */
  logsIn?: boolean;
};

/** Stores a business to which the back end has granted access. The tabs show as soon as the last line has run. */
export function openBusiness(
  access: { access_token?: string; is_orvanta_user?: boolean },
  { entry, logsIn = true }: OpeningOptions = {},
) {
  const lastId = store.getState().device.last_business_id;
  store.dispatch(openedBusiness(entry ?? store.getState().business.business));
  const isSameAsLast = store.getState().device.last_business_id === lastId;
  if (!isSameAsLast) startTabsAfresh();

  store.dispatch(updatePassport({ access_token: access.access_token }));
  const { business } = store.getState();
  store.dispatch(
    updateBusiness({
      ...business,
      ...(entry && {
        business: { ...entry },
        business_user: { ...entry },
        is_orvanta_user: access.is_orvanta_user ?? false,
      }),
      business_settings: isSameAsLast ? business.business_settings : {},
    }),
  );
  void fetchBusinessAndUserDetails(true);
  store.dispatch(setIsAuthenticated(true));
  if (logsIn) store.dispatch(loginDevice());
  // The home screen changes the store for seconds, and a write waits for quiet: killed meanwhile, the application
  // would ask for a new sign-in.
  void rnPersistor.flush();
}

/** Asks for access to the stored business, after another device was logged out to make room. */
export async function checkBusinessUserAccess() {
  const { auth_token } = store.getState().passport;
  const { data, statusCode, message } = await getBusinessUserAccess({ auth_token, business_id: storedBusinessId() });
  if (statusCode === 200) openBusiness(data);
  return { statusCode, message };
}

/** Re-reads the business and its user: the stored ones, or those of an explicit id. */
export async function fetchBusinessAndUserDetails(loadsHome = false, business_id: number | null = null, isReread = false) {
  const { data, statusCode } = await getUserAndBusinessDetails(
    {
      business_id: business_id ?? storedBusinessId(),
      business_user_id: store.getState().business.business.business_user_id,
    },
    { isReread },
  );
  if (statusCode === 200) {
    const { business } = store.getState();
    store.dispatch(
      updateBusiness({
        ...business,
        business: data.business ?? business.business,
        business_user: data.business_user_profile ?? business.business_user,
      }),
    );
    store.dispatch(updateBusinessProfile({ business_profile: data.business_profile ?? {} }));
    if (loadsHome) void getHomeAPIs();
  }
  return { data, statusCode };
}

setDetailsReader((business_id) => fetchBusinessAndUserDetails(false, business_id, true));

/** Reads what the user may see and do in the open business. */
export async function fetchBusinessUserPermissions() {
  const { data, statusCode } = await getUserPermissions(store.getState().business.business_user.business_user_id);
  if (statusCode === 200) {
    store.dispatch(updateUserPermission(data.permissions ?? []));
    store.dispatch(updateUserPermissionsObject(data.user_permissions ?? {}));
  }
  return { statusCode };
}

let readingRights: Promise<unknown> | undefined;

/**
 * The same with his role, which decides, too: whenever the More menu is in front, the application comes back to the front,
 * or the back end or the phone itself refuses something for a missing right. The home screen reads both one after the other.
 */
export async function fetchUserRights() {
  // During a sign-in the answer would be that of the session before, and lead out of it.
  if (!tabsAreDue()) return;
  readingRights ??= Promise.all([fetchBusinessUserPermissions(), fetchBusinessAndUserDetails()]).finally(() => {
    readingRights = undefined;
  });
  await readingRights;
}

setPermissionsReader(fetchUserRights);

/** Fills the home screen's lists, one request after the other. A list whose request fails keeps its content. */
export async function getHomeAPIs() {
  const isOpen = watchSignIn();

  const banners = await getBanners();
  if (banners.statusCode === 401) return;

  const profile = await getBusinessProfile();
  if (!isOpen()) return;
  if (profile.statusCode === 200) {
    store.dispatch(updateBusinessProfile({ business_profile: profile.data.profile ?? {} }));
  }
  if (banners.statusCode === 200) {
    store.dispatch(updatePromotionBanners(banners.data.promotions ?? []));
    store.dispatch(updateTriviaBanners(banners.data.trivias ?? []));
  }

  const blogs = await getBlogs();
  if (!isOpen()) return;
  if (blogs.statusCode === 200) store.dispatch(updateBlogs(blogs.data.blogs ?? []));

  const companies = await getPopularCompanies();
  if (!isOpen()) return;
  if (companies.statusCode === 200) {
    store.dispatch(updatePopularCompanies(companies.data.popular_companies ?? []));
  }

  const videos = await getVideoLinks();
  if (!isOpen()) return;
  if (videos.statusCode === 200) store.dispatch(updateYTVideoIds(videos.data));
}

/** The user's own log-out. The root shows the sign-in as soon as it has run. */
export function logOut() {
  forgetMpin();
  endSession();
}

/** Leaves nothing for the next user to find but what belongs to the phone itself. */
export function endSession() {
  store.dispatch(updateBusiness(initialBusinessState));
  store.dispatch(setIsAuthenticated(false));
  emptyMpin();
  store.dispatch(resetBusinessData());
}
