import { forgetIdentityCheck, markIdentityChecked } from '@/core/identityCheck';
import { rootNavigate } from '@/navigation/navigation';
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { loginDevice, setDeviceToken } from '@/store/device';
import { updatePassport } from '@/store/passport';

import { API_BASE_URL_POINTERS, type BackEnd } from './config';
import { fetchAPI, setDetailsReader, type APIRequest } from './fetchAPI';

jest.mock('@/navigation/navigation', () => ({ rootNavigate: jest.fn() }));
jest.mock('./config', () => ({
  ...jest.requireActual('./config'),
  PROD_BASE_URLS: { python: 'https://a/', node: 'https://b/', node_crm: 'https://c/', report: 'https://d/' },
}));

const sent = jest.fn<Promise<unknown>, [url: string, options: { body: string }]>();
const reply = (body: unknown, ok = true) => ({ ok, status: ok ? 200 : 502, json: async () => body });
const lastBody = () => JSON.parse(sent.mock.lastCall![1].body) as object;

const signIn = (access_token: string | undefined, business: object = {}) => {
  store.dispatch(updatePassport({ access_token, auth_token: 'user' }));
  store.dispatch(
    updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, ...business } }),
  );
};

beforeEach(() => {
  jest.clearAllMocks();
  global.fetch = sent as never;
  sent.mockResolvedValue(reply({ statuscode: 200 }));
  signIn('shop', { business_id: 7 });
  markIdentityChecked();
});

test.each<[string, string | undefined, object, APIRequest, object]>([
  ['no business yet', undefined, {}, {}, { auth_token: 'user', business_id: null }],
  ['user token only', '', { business_id: 7 }, {}, { access_token: '', auth_token: 'user', business_id: 7 }],
  ['a temporary business', '', { business_id: 7, temp_business_id: 9 }, {}, { access_token: '', auth_token: 'user', business_id: 9 }],
  ['a business token', 'shop', { business_id: 7 }, { a: 1 }, { access_token: 'shop', auth_token: 'user', a: 1 }],
  ['own members', 'shop', { business_id: 7 }, { access_token: undefined, auth_token: null, business_id: 8 }, { auth_token: null, business_id: 8 }],
])('%s: the body holds the standard members below the own ones', async (_, token, business, request, expected) => {
  signIn(token, business);
  await fetchAPI('p', request);
  expect(lastBody()).toEqual({ app_version: 101, ...expected });
});

test.each<[BackEnd | undefined, string, string]>([
  [undefined, 'sale/get_sales', 'https://a/sale/get_sales'],
  [API_BASE_URL_POINTERS.node, 'app/x', 'https://b/app/x'],
  [API_BASE_URL_POINTERS.node_crm, 'crm/x', 'https://c/crm/x'],
  [API_BASE_URL_POINTERS.report, 'r', 'https://d/r'],
  ['other' as BackEnd, '/stock/x', 'https://a//stock/x'],
])('back end %s, path %s: asks %s', async (backEnd, path, url) => {
  await fetchAPI(path, {}, backEnd);
  expect(sent.mock.lastCall![0]).toBe(url);
});

const noConnection = { data: {}, statusCode: 500, message: 'sale/x: No Internet Connection' };
test.each<[string, () => Promise<unknown>, object]>([
  ['no connection', () => Promise.reject(new TypeError('Failed')), noConnection],
  ['an HTTP error', async () => reply({ statuscode: 200 }, false), noConnection],
  ['no JSON', async () => ({ ok: true, json: () => Promise.reject(new SyntaxError('<')) }), noConnection],
  ['null', async () => reply(null), noConnection],
  ['no status', async () => reply({}), { data: {}, statusCode: undefined, message: '' }],
  ['a refusal', async () => reply({ statuscode: 500, message: 'Closed', data: null }), { data: {}, statusCode: 500, message: 'Closed' }],
])('%s becomes a result', async (_, answer, expected) => {
  sent.mockImplementation(answer);
  await expect(fetchAPI('sale/x')).resolves.toEqual(expected);
});

test('401 re-reads the details of the refused business once, then opens the device limit', async () => {
  sent.mockResolvedValue(reply({ statuscode: 401, message: 'Full', data: { secret: 1 } }));
  const order: string[] = [];
  const readDetails = jest.fn(async () => {
    await fetchAPI('details', {}, 'node', { isReread: true });
    order.push('read');
  });
  jest.mocked(rootNavigate).mockImplementation((name) => void order.push(name));
  setDetailsReader(readDetails);

  const result = await fetchAPI('access', { business_id: 8 });

  expect(result).toEqual({ data: {}, statusCode: 401, message: 'Full' });
  expect(readDetails.mock.calls).toEqual([[8]]);
  expect(sent).toHaveBeenCalledTimes(2);
  expect(order).toEqual(['ScrMaxLogins', 'read', 'ScrMaxLogins']);
});

test.each([
  [{ is_soft_logged_out: true }, 'ScrMaxLogins', { logged_in: true, token: 'shop', device_token: 'd' }],
  [undefined, 'ScrLogin', { logged_in: false, token: undefined, device_token: '' }],
])('409 with data %j opens %s after its changes to the store', async (data, screen, expected) => {
  store.dispatch(loginDevice());
  store.dispatch(setDeviceToken('d'));
  sent.mockResolvedValue(reply({ statuscode: 409, message: 'Out', data }));
  let whenOpened: unknown;
  jest.mocked(rootNavigate).mockImplementation(() => {
    const { device, passport } = store.getState();
    whenOpened = { logged_in: device.logged_in, token: passport.access_token, device_token: device.device_token };
  });

  await expect(fetchAPI('x')).resolves.toEqual({ data: {}, statusCode: 409, message: 'Out' });

  expect(rootNavigate).toHaveBeenCalledWith(screen);
  expect(whenOpened).toEqual(expected);
  expect(store.getState().passport.auth_token).toBe('user');
});

test.each([
  [401, {}],
  [409, { is_soft_logged_out: true }],
])('%s opens no device limit while the application is locked', async (statuscode, data) => {
  forgetIdentityCheck();
  sent.mockResolvedValue(reply({ statuscode, message: 'Full', data }));
  await expect(fetchAPI('events/sync_event')).resolves.toMatchObject({ statusCode: statuscode });
  expect(rootNavigate).not.toHaveBeenCalled();
});
