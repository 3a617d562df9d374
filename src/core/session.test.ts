import { rootNavigate } from '@/navigation/navigation';
import { store } from '@/store';
import { setDraftCount } from '@/store/application';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { loginDevice, logoutDevice, setFcmToken, setIsAuthenticated, updatePasscode } from '@/store/device';
import { updatePassport } from '@/store/passport';
import { answer, api, pathsAsked, reply } from '@test/backEnd';

import { isIdentityChecked, markIdentityChecked } from './identityCheck';
import { hideMessage } from './messages';
import {
  authenticateUser,
  checkBusinessUserAccess,
  deviceMpinandFingerPrintLoginFlow,
  fetchBusinessAndUserDetails,
  getHomeAPIs,
  logOut,
  openBusiness,
} from './session';

jest.mock('@/navigation/navigation', () => ({ rootNavigate: jest.fn(), startTabsAfresh: jest.fn() }));
jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));

const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

const entry = (business_id: number) => ({
  business_id,
  business_name: `Shop ${business_id}`,
  business_type_id: 2,
  business_user_id: 70 + business_id,
  business_user_name: 'Asha',
  business_user_role_id: 1,
  is_banned: false,
});
const storeBusiness = (business_id: number) =>
  store.dispatch(
    updateBusiness({
      ...initialBusinessState,
      business: entry(business_id),
      business_user: { ...initialBusinessState.business_user, business_user_mobile_number: '9000000001' },
      business_settings: { is_pmbjay_business: true },
    }),
  );

const check = `scrypt$2048$${'0'.repeat(32)}$${'0'.repeat(64)}$9000000009`;
const DETAILS = 'app/business/get_user_and_business_details';
const SIGN_IN = 'authenticate/authenticate_device_user';

beforeEach(() => {
  api.mockReset();
  jest.mocked(rootNavigate).mockReset();
  answer({});
  store.dispatch(logoutDevice());
  store.dispatch(setIsAuthenticated(false));
  store.dispatch(updatePassport({ access_token: 'shop', auth_token: 'user' }));
  store.dispatch(updatePasscode(check));
  storeBusiness(1);
});
afterEach(hideMessage);

const renewed = { passcode: check, auth_token: 'new', access_token: '', isChecked: true };
const asBefore = { passcode: check, auth_token: 'user', access_token: 'shop', isChecked: true };
const forgotten = { passcode: '', auth_token: undefined, access_token: undefined, isChecked: false };
test.each([
  [200, 'Success', true, ['ScrChooseBusiness'], renewed],
  [202, 'Success', true, ['ScrChooseBusiness', 'ScrBusinessType'], renewed],
  [500, 'Please login with a one-time password', true, ['ScrLogin'], forgotten],
  [500, `${SIGN_IN}: No Internet Connection`, false, [], asBefore],
  [403, 'Not now', false, [], asBefore],
])('an unlock answered %i "%s" leads on (%s) to %j', async (statusCode, message, leadsOn, screens, expected) => {
  markIdentityChecked(); // earlier in this run
  answer({ [SIGN_IN]: reply(statusCode, { auth_token: 'new' }, message) });
  expect(await deviceMpinandFingerPrintLoginFlow()).toBe(leadsOn);
  expect(api.mock.calls[0][1]).toMatchObject({ mobile_number: '9000000009', business_user_language_id: 1 });
  expect(jest.mocked(rootNavigate).mock.calls.map(([name]) => name)).toEqual(screens);
  const { device, passport } = store.getState();
  expect({ passcode: device.passcode, ...passport, isChecked: isIdentityChecked() }).toEqual(expected);
});

test.each([
  ['a new user', 202, 9000000005, 0],
  ['another user', 200, 9000000005, 0],
  ['the same user', 200, 9000000001, 1],
])('%s who signs in on a used phone', async (_who, statusCode, mobile_number, business_id) => {
  store.dispatch(loginDevice());
  answer({ [SIGN_IN]: reply(statusCode, { auth_token: 'new' }) });
  await authenticateUser({ mobile_number, mobile_number_otp: '123456' });
  const { business, device } = store.getState();
  expect(business).toMatchObject({ business: { business_id }, business_user: { business_user_mobile_number: mobile_number } });
  expect(device.logged_in).toBe(statusCode === 200);
});

test('opening a business: all is in place before the tabs show, and only another one starts afresh', () => {
  openBusiness({ access_token: 'one' }, { entry: entry(1) });
  store.dispatch(setDraftCount({ sale_draft_count: 3 }));
  api.mockClear();

  openBusiness({ access_token: 'one again' }, { entry: entry(1) });
  expect(store.getState().application.draft_counts).toEqual({ sale_draft_count: 3 });

  store.dispatch(logoutDevice());
  const seen: unknown[] = [];
  const stopWatching = store.subscribe(() => {
    const { device, business, passport } = store.getState();
    if (device.logged_in) seen.push([business.business.business_id, passport.access_token, device.isAuthenticated]);
  });
  openBusiness({ access_token: 'two', is_orvanta_user: true }, { entry: entry(2) });
  stopWatching();

  expect(seen).toEqual([[2, 'two', true]]);
  expect(store.getState().application.draft_counts).toBeUndefined();
  expect(store.getState().business).toMatchObject({ is_orvanta_user: true, business_settings: {} });
  expect(api).toHaveBeenLastCalledWith(DETAILS, { business_id: 2, business_user_id: 72 }, 'node', expect.anything());
});

test.each([
  [200, { access_token: 'fresh', logged_in: true }],
  [401, { access_token: 'shop', logged_in: false }],
])('access to the stored business answered %i', async (statusCode, expected) => {
  answer({ 'authenticate/get_business_user_access': reply(statusCode, { access_token: 'fresh' }) });
  await expect(checkBusinessUserAccess()).resolves.toMatchObject({ statusCode });
  const { device, passport, business } = store.getState();
  expect({ access_token: passport.access_token, logged_in: device.logged_in }).toEqual(expected);
  expect(business.business.business_name).toBe('Shop 1');
});

test.each([
  ['the stored business, unchanged', null, 1, 'Fresh'],
  ['the stored business, another one opened meanwhile', null, 2, 'Shop 2'],
  ['an explicit business', 1, 1, 'Fresh'],
  ['an explicit business, another one opened meanwhile', 1, 2, 'Shop 2'],
])('details of %s', async (_, explicitId, idOnReply, name) => {
  api.mockImplementation(async () => {
    storeBusiness(idOnReply);
    return reply(200, { business: { ...entry(1), business_name: 'Fresh' } }) as never;
  });
  await fetchBusinessAndUserDetails(false, explicitId);
  expect(store.getState().business.business.business_name).toBe(name);
});

test('the home lists come one after the other; a failed one keeps its content, a 401 ends them', async () => {
  answer({
    'mobileapp/get_banners': reply(200, { promotions: [{ id: 1 }] }),
    'medicine/get_popular_companies': reply(200, { popular_companies: [{ id: 2 }] }),
    'helpandsupport/get_video_links': reply(200, { ScrHome: 'film' }),
  });
  await getHomeAPIs();
  const loaded = store.getState().home;
  expect(loaded).toMatchObject({
    promotion_banners: [{ id: 1 }],
    blogs: [],
    popular_companies: [{ id: 2 }],
    yt_video_ids: { ScrHome: 'film' },
  });

  answer({});
  await getHomeAPIs();
  expect(store.getState().home).toEqual(loaded);

  api.mockClear();
  answer({ 'mobileapp/get_banners': reply(401) });
  await getHomeAPIs();
  expect(pathsAsked()).toEqual(['mobileapp/get_banners']);
});

test('the own log-out tells the back end who leaves, then forgets the user but not the phone', async () => {
  openBusiness({ access_token: 'one' }, { entry: entry(1) });
  store.dispatch(setDraftCount({ sale_draft_count: 3 }));
  store.dispatch(setFcmToken('push'));
  let tokens: unknown;
  api.mockImplementation(async (path) => {
    if (path === 'authenticate/logout_device') tokens = store.getState().passport;
    return reply(200, { business: entry(1) }) as never;
  });

  logOut();

  expect(tokens).toEqual({ access_token: 'one', auth_token: 'user' });
  await settle();
  const { passport, device, business, application } = store.getState();
  expect(passport).toEqual({});
  expect(business).toEqual(initialBusinessState);
  expect(application.draft_counts).toBeUndefined();
  expect(device).toMatchObject({ logged_in: false, isAuthenticated: false, passcode: '', fcm_token: 'push' });
});
