import { forgetIdentityCheck, isIdentityChecked, markIdentityChecked } from '@/core/identityCheck';
import { tellUser } from '@/core/userQuestion';
import { rootNavigate } from '@/navigation/navigation';
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { loginDevice, setDeviceToken } from '@/store/device';
import { updatePassport } from '@/store/passport';

import { API_BASE_URL_POINTERS, type BackEnd } from './config';
import { fetchAPI, setDetailsReader, setPermissionsReader, type APIRequest, type RequestOptions } from './fetchAPI';

jest.mock('@/platform/random', () => ({ randomUUID: () => crypto.randomUUID() }));

jest.mock('@/navigation/navigation', () => {
  const rootNavigate = jest.fn();
  return { rootNavigate, interruptWith: rootNavigate };
});
jest.mock('@/core/userQuestion', () => ({ tellUser: jest.fn() }));
jest.mock('./config', () => ({
  ...jest.requireActual('./config'),
  PROD_BASE_URLS: { python: 'https://a/', node: 'https://b/', node_crm: 'https://c/', report: 'https://d/' },
}));

const sent = jest.fn<Promise<unknown>, [url: string, options: { body: string; headers: Record<string, string> }]>();
const reply = (body: unknown, ok = true) => ({ ok, status: ok ? 200 : 502, json: async () => body });
const lastBody = () => JSON.parse(sent.mock.lastCall![1].body) as object;

const signIn = (access_token: string | undefined, business: object = {}) => {
  store.dispatch(updatePassport({ access_token, auth_token: 'user' }));
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, ...business } }));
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
  [
    'a temporary business',
    '',
    { business_id: 7, temp_business_id: 9 },
    {},
    { access_token: '', auth_token: 'user', business_id: 9 },
  ],
  ['a business token', 'shop', { business_id: 7 }, { a: 1 }, { access_token: 'shop', auth_token: 'user', a: 1 }],
  [
    'own members',
    'shop',
    { business_id: 7 },
    { access_token: undefined, auth_token: null, business_id: 8 },
    { auth_token: null, business_id: 8 },
  ],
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
  [
    'a path that nobody knows',
    async () => ({ ok: false, status: 404 }),
    { data: {}, statusCode: 404, message: 'This is not available yet' },
  ],
  ['no JSON', async () => ({ ok: true, json: () => Promise.reject(new SyntaxError('<')) }), noConnection],
  ['null', async () => reply(null), noConnection],
  ['no status', async () => reply({}), { data: {}, statusCode: undefined, message: '' }],
  [
    'an empty list as null',
    async () => reply({ statuscode: 200, data: { rows: null, count: 0 } }),
    { data: { count: 0 }, statusCode: 200, message: '' },
  ],
  ['a picture', async () => reply({ statuscode: 200, data: 'iVBOR' }), { data: 'iVBOR', statusCode: 200, message: '' }],
  [
    'a refusal',
    async () => reply({ statuscode: 500, message: 'Closed', data: null }),
    { data: {}, statusCode: 500, message: 'Closed' },
  ],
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
  expect(order).toEqual(['read', 'ScrMaxLogins']);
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
  expect(isIdentityChecked()).toBe(screen === 'ScrMaxLogins');
});

test.each([401, 409])('%s leads nowhere where no business was open, but for the choice of one', async (statuscode) => {
  setDetailsReader(async () => {});
  sent.mockResolvedValue(reply({ statuscode }));
  // A closing screen after the log-out, then a draft during the next sign-in.
  for (const [token, path] of [
    [undefined, 'authenticate/get_users_devices'],
    ['', 'sale/sync_sale_draft'],
  ] as const) {
    signIn(token);
    await fetchAPI(path);
    expect(rootNavigate).not.toHaveBeenCalled();
  }
  await fetchAPI('authenticate/get_business_user_access');
  expect(rootNavigate).toHaveBeenCalledTimes(1);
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

describe('the key by which a back end knows a repeated request again', () => {
  const lost = () => Promise.reject(new TypeError('Failed'));
  const answered = async () => reply({ statuscode: 500 });
  const starting = async () => ({ ok: false, status: 404 });
  const keyOf = async (answer: () => Promise<unknown>, request: APIRequest, options?: RequestOptions) => {
    sent.mockImplementation(answer);
    await fetchAPI('cheque/delete', request, 'python', options);
    return sent.mock.lastCall![1].headers['Idempotency-Key'];
  };

  test('is the one of its deed, or a fresh one', async () => {
    expect(await keyOf(lost, { id: 5 }, { key: 'mine' })).toBe('mine');
    const key = await keyOf(lost, { id: 5 });
    expect(key).toMatch(/^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/);
    expect(await keyOf(lost, { id: 5 })).not.toBe(key);
  });

  test('stays with what is pressed again until it is answered, unless it was undone in between', async () => {
    const once = { once: true } as const;
    const key = await keyOf(lost, { id: 5 }, once);
    expect(await keyOf(lost, { id: 6 }, once)).not.toBe(key);
    expect(await keyOf(starting, { id: 5 }, once)).toBe(key);
    expect(await keyOf(answered, { id: 5 }, once)).toBe(key);
    expect(await keyOf(lost, { id: 5 }, once)).not.toBe(key);

    // The doubts were answered before the answer to that was lost: the same goes out, with the user's word.
    const agreed = await keyOf(lost, { id: 7, overwrite_warning: true }, once);
    expect(await keyOf(lost, { id: 7 }, once)).toBe(agreed);
    expect(lastBody()).toMatchObject({ id: 7, overwrite_warning: true });

    const invoice = { once: 'e-invoice 5' };
    const adding = await keyOf(lost, { id: 5, mode: 'add' }, invoice);
    expect(await keyOf(lost, { id: 5, mode: 'add' }, invoice)).toBe(adding);
    await keyOf(answered, { id: 5, mode: 'delete' }, invoice);
    expect(await keyOf(lost, { id: 5, mode: 'add' }, invoice)).not.toBe(adding);
  });
});

describe('a saved record, changed as it was read', () => {
  const goesOn = jest.mocked(tellUser);
  const state = (version: string) => ({ version });
  const doubts = (version?: string) => {
    const as_read = version && state(version);
    return reply({ statuscode: 501, message: 'Please check', data: { as_read, warnings: [{ warning: 'Changed' }] } });
  };
  const lost = new TypeError('Failed');
  const saved = (version: string) => reply({ statuscode: 200, data: { as_read: state(version) } });
  /** As the form has read it. */
  let as_read = state('one');
  beforeEach(() => {
    as_read = state('one');
  });
  const change = (name: string) => fetchAPI('sale/edit_sale', { name, as_read });
  const remove = () => fetchAPI('sale/delete_sale', { id: 5, as_read }, 'python', { once: true });
  const answers = (...replies: unknown[]) => {
    for (const next of replies) sent.mockImplementationOnce(async () => (next === lost ? Promise.reject(lost) : next));
  };
  /** What was sent, and the place of the first request with the same key. */
  const requests = () => {
    const keys = sent.mock.calls.map(([, { headers }]) => headers['Idempotency-Key']);
    return sent.mock.calls.map(([url, { body }], index) => {
      const { name, as_read: sentState, overwrite_warning } = JSON.parse(body) as APIRequest;
      return [name ?? url.split('/').at(-1), (sentState as typeof as_read).version, overwrite_warning, keys.indexOf(keys[index])];
    });
  };

  test('is overwritten only with what the user was told, and again if it has changed since', async () => {
    answers(doubts('two'), doubts('three'), saved('four'));
    goesOn.mockResolvedValue('right');
    await expect(change('A')).resolves.toMatchObject({ statusCode: 200 });
    expect(requests()).toEqual([
      ['A', 'one', undefined, 0],
      ['A', 'two', true, 1],
      ['A', 'three', true, 2],
    ]);
    expect(goesOn.mock.calls).toEqual([
      ['Sale Warnings', ['Changed'], true],
      ['Sale Warnings', ['Changed'], true],
    ]);

    goesOn.mockResolvedValue('left');
    answers(doubts('two'), reply({ statuscode: 500, message: 'No', data: { warnings: [{ warning: 'Corrected' }] } }));
    await expect(change('A')).resolves.toMatchObject({
      statusCode: 501,
      message: '',
      answer: 'check',
      data: { as_read: state('two') },
    });
    await expect(change('A')).resolves.toMatchObject({ statusCode: 500, message: '', answer: 'check' });
    expect(goesOn).toHaveBeenLastCalledWith('Sale Warnings', ['Corrected'], false);
    expect(sent).toHaveBeenCalledTimes(5);
  });

  test('is changed once, and nobody is asked about his own change whose answer was lost', async () => {
    goesOn.mockResolvedValue('right');
    answers(doubts('two'), lost, saved('three'));
    for (const name of ['A', 'A']) await change(name);
    // Pressed again, it is the same request, with the word that was given.
    expect(requests()).toEqual([
      ['A', 'one', undefined, 0],
      ['A', 'two', true, 1],
      ['A', 'two', true, 1],
    ]);

    sent.mockClear();
    answers(lost, lost, { ok: false, status: 404 }, saved('two'), saved('four'));
    for (const name of ['A', 'B', 'B', 'B']) await change(name);
    // What is typed since builds on what that one has made.
    const first = ['A', 'three', undefined, 0];
    expect(requests()).toEqual([first, first, first, first, ['B', 'two', undefined, 4]]);

    // So does what the form saves later, whether or not it has taken over the new state.
    sent.mockClear();
    answers(saved('five'), lost, saved('six'), lost, lost, saved('seven'));
    for (const name of ['C', 'D']) await change(name);
    await remove();
    await remove();
    await change('E');
    await remove();
    // But nobody who goes on typing wants his deletion to be repeated. Pressed again later, it is of what he has made by then.
    expect(requests()).toEqual([
      ['C', 'four', undefined, 0],
      ['D', 'five', undefined, 1],
      ['D', 'five', undefined, 1],
      ['delete_sale', 'six', undefined, 3],
      ['delete_sale', 'six', undefined, 3],
      ['E', 'six', undefined, 5],
      ['delete_sale', 'seven', undefined, 6],
    ]);

    // What was given up with its form is no matter of the next one, which has read the same.
    sent.mockClear();
    answers(lost, saved('two'));
    await change('F');
    as_read = state('one');
    await change('G');
    expect(requests()).toEqual([
      ['F', 'seven', undefined, 0],
      ['G', 'one', undefined, 1],
    ]);
  });

  test('what has a key of its own is sent anew by its owner', async () => {
    goesOn.mockResolvedValue('right');
    answers(doubts());
    await expect(fetchAPI('stock/add_new_batch', {}, 'python', { key: 'mine' })).resolves.toMatchObject({
      answer: 'continue',
      message: '',
    });
    expect(goesOn).toHaveBeenLastCalledWith('Warnings', ['Changed'], true);
    expect(sent).toHaveBeenCalledTimes(1);

    // Also where more of the same batch is added as it was read: nobody else knows whether both are meant.
    sent.mockClear();
    answers(lost, saved('two'));
    for (const name of ['6 packs', '7 packs']) await fetchAPI('stock/add_new_batch', { name, as_read }, 'python', { key: name });
    expect(requests()).toEqual([
      ['6 packs', 'one', undefined, 0],
      ['7 packs', 'one', undefined, 1],
    ]);
  });
});

test('a stalled answer ends as a lost connection after a minute, that to a long request later', async () => {
  jest.useFakeTimers();
  sent.mockImplementation(async () => ({ ok: true, json: () => new Promise(() => {}) }));
  const result = jest.fn();
  void fetchAPI('sale/x').then(result);
  await jest.advanceTimersByTimeAsync(59_000);
  expect(result).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1000);
  expect(result).toHaveBeenCalledWith(noConnection);

  // A photographed bill takes a slow line more than that alone.
  result.mockClear();
  void fetchAPI('sale/x', { img_base_64: 'x'.repeat(11_000_000) }).then(result);
  await jest.advanceTimersByTimeAsync(150_000);
  expect(result).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(result).toHaveBeenCalled();
  jest.useRealTimers();
});

test.each([401, 409])('%s ends only the session that asked, and only once', async (statuscode) => {
  const answers: (() => void)[] = [];
  sent.mockImplementation(() => new Promise((resolve) => answers.push(() => resolve(reply({ statuscode })))));
  setDetailsReader(async () => {});
  const answerAll = async (requests: Promise<unknown>[]) => {
    answers.splice(0).forEach((answer) => answer());
    await Promise.all(requests);
  };

  const late = fetchAPI('late');
  signIn('next');
  await answerAll([late]);
  expect(rootNavigate).not.toHaveBeenCalled();
  expect(store.getState().passport.access_token).toBe('next');

  await answerAll([fetchAPI('a'), fetchAPI('b')]);
  expect(rootNavigate).toHaveBeenCalledTimes(1);
  signIn('next');
  await answerAll([fetchAPI('again')]);
  expect(rootNavigate).toHaveBeenCalledTimes(2);
});

test.each([
  ['a refusal', { statuscode: 500, message: 'No' }],
  ['a question', { statuscode: 501, message: 'Please check', data: { warnings: [{ warning: 'Twice' }] } }],
])('%s to somebody who has gone is told to nobody', async (_, body) => {
  let arrive = () => {};
  sent.mockReturnValue(new Promise((resolve) => void (arrive = () => resolve(reply(body)))));
  const answer = fetchAPI('x');
  store.dispatch(updatePassport({ access_token: 'shop', auth_token: 'another user' }));
  arrive();
  expect(await answer).toMatchObject({ statusCode: body.statuscode, message: '' });
  expect(tellUser).not.toHaveBeenCalled();
  expect(sent).toHaveBeenCalledTimes(1);
});

test('a missing right lets the phone read its permissions again, but not for an event or that reading itself', async () => {
  const read = jest.fn(async () => {});
  setPermissionsReader(read);
  sent.mockResolvedValue(reply({ statuscode: 403, message: 'You may not view sales' }));
  await fetchAPI('events/sync_event');
  await fetchAPI('app/business_user/get_user_permissions');
  await fetchAPI('app/business/get_user_and_business_details');
  expect(read).not.toHaveBeenCalled();
  await expect(fetchAPI('sale/add_sale')).resolves.toEqual({ data: {}, statusCode: 403, message: 'You may not view sales' });
  expect(read).toHaveBeenCalledTimes(1);
});
