import assert from 'node:assert/strict';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { after, beforeEach, test } from 'node:test';
import { startTestServer, type Json } from './testServer.ts';

const webRoot = mkdtempSync(path.join(tmpdir(), 'web-'));
writeFileSync(path.join(webRoot, 'index.html'), 'the page');
writeFileSync(path.join(webRoot, 'reader.wasm'), '');
const server = await startTestServer(webRoot);
const { post, node, newPhone, signIn, practice } = server;
after(() => server.close());

beforeEach(() => practice('reset'));

void test('an unlock needs the token of an earlier sign-in with that number on that phone', async () => {
  const authenticate = newPhone();
  assert.equal((await authenticate('9000000001')).statuscode, 500);
  assert.equal((await authenticate('9000000001', '111111')).statuscode, 500);
  const { statuscode, data } = await authenticate('9000000001', '123456');
  assert.equal(statuscode, 200);
  const { auth_token } = data;
  assert.equal((await authenticate('9000000001')).statuscode, 500);
  assert.equal((await authenticate('9000000002', undefined, auth_token)).statuscode, 500);
  assert.equal((await newPhone()('9000000001', undefined, auth_token)).statuscode, 500);
  assert.equal((await authenticate('9000000001', undefined, auth_token)).statuscode, 200);
  await node('authenticate/logout_device', { auth_token });
  assert.equal((await authenticate('9000000001', undefined, auth_token)).statuscode, 500);
  assert.equal((await authenticate('9812345670', '123456')).statuscode, 202);
});

void test('a user opens only their own businesses, and only with known tokens', async () => {
  const { auth_token, businesses, open } = await signIn('9000000002');
  assert.deepEqual(
    businesses.map((entry: Json) => [entry.business_type_name, entry.business_user_role]),
    [
      ['Retailer', 'Owner'],
      ['Distributor', 'Admin'],
    ],
  );
  const stranger = await signIn('9000000001');
  assert.equal((await open(stranger.businesses[0].business_id)).statuscode, 500);

  const { access_token } = (await open(businesses[1].business_id)).data;
  const permissions = await node('app/business_user/get_user_permissions', { auth_token, access_token });
  assert.equal(permissions.data.user_permissions.purchase_view, true);
  for (const [statuscode, body] of [
    [409, {}],
    [409, { auth_token: 'unknown', access_token }],
    [409, { auth_token, access_token: 'unknown' }],
    [401, { auth_token, access_token: '' }],
    [500, { auth_token: stranger.auth_token, access_token }],
  ] as const) {
    const refused = await node('app/business/get_business_profile', body);
    assert.deepEqual([refused.statuscode, 'data' in refused], [statuscode, false]);
  }
});

void test('a new user registers a business, which then opens with its place', async () => {
  const { auth_token, businesses, open } = await signIn('9812345670');
  assert.deepEqual(businesses, []);
  const form = {
    auth_token,
    mobile_number: 9812345670,
    business_name: 'Test Medicals',
    is_gst_registered: false,
    business_type: 'Distributor',
    business_owners_name: 'Test Owner',
    business_user_email: 'owner@example.in',
    business_pin_code: '110001',
    source: 'Play Store App',
    business_referral_code: '',
    business_user_language_id: 2,
  };
  for (const [wrong, message] of [
    [{ business_user_email: 'owner@in' }, /^Business user email must/],
    [{ business_pin_code: '012345' }, /^Pincode Not Found$/],
  ] as const)
    assert.match((await node('app/business/add_business', { ...form, ...wrong })).message, message);
  const { data } = await node('app/business/add_business', form);
  assert.equal(data.business_users.business_user_role_id, 1);
  const { access_token } = (await open(data.business_id)).data;
  const { profile } = (await node('app/business/get_business_profile', { auth_token, access_token })).data;
  assert.deepEqual(
    [profile.business_type_id, profile.pincode, profile.district_name, profile.state_name, profile.has_multi_businesses],
    [2, '110001', 'New Delhi', 'Delhi', false],
  );
  const { invoice } = (await post('backend/python/business/get_invoice_settings', { auth_token, access_token })).data;
  const remarks = Object.entries(invoice).filter(([name]) => name.startsWith('invoice_remarks_'));
  assert.deepEqual([...new Set(remarks.map(([, text]) => text))], [''], 'nothing is promised that nobody typed');
  assert.equal(invoice.invoice_show_payment_qr, true);
});

void test('the device limit: refused, another device logged out, opened; the other one learns of it', async () => {
  const { auth_token, businesses, open } = await signIn('9000000003');
  const { business_id } = businesses[0];
  assert.equal((await open(business_id)).statuscode, 401);
  const details = await node('app/business/get_user_and_business_details', { auth_token, business_id });
  assert.equal(details.data.business.business_user_role_id, 1);

  const listed = async () =>
    (await node('authenticate/get_users_devices', { auth_token, business_id, is_max_logins_reached: true })).data;
  const { devices, show_contact_owner } = await listed();
  assert.equal(show_contact_owner, false);
  const { user_device_id } = devices[2].devices[0];
  const logOut = (is_delete: boolean | null) =>
    node('authenticate/logout', { auth_token, logout_device_id: user_device_id, is_delete });
  assert.equal((await logOut(true)).statuscode, 500);
  assert.equal((await logOut(null)).statuscode, 200);
  const { access_token } = (await open(business_id)).data;

  const employee = await signIn('9000000105');
  assert.equal((await employee.open(business_id)).statuscode, 401);
  const employeeView = await node('authenticate/get_users_devices', {
    auth_token: employee.auth_token,
    business_id,
    is_max_logins_reached: true,
  });
  assert.equal(employeeView.data.show_contact_owner, true);

  const own = (await listed()).devices[0].devices.find((device: Json) => device.is_current_device);
  await node('authenticate/logout', { auth_token, logout_device_id: own.user_device_id, is_delete: null });
  const next = await node('app/business/get_business_profile', { auth_token, access_token });
  assert.deepEqual([next.statuscode, next.data], [409, { is_soft_logged_out: true }]);
});

void test('a phone that was only logged out unlocks again, one whose login was deleted needs a one-time password', async () => {
  const [authenticate, owner] = [newPhone(), await signIn('9000000001')];
  const [{ business_id }] = owner.businesses;
  let { auth_token } = (await authenticate('9000000101', '123456')).data;
  await node('authenticate/get_business_user_access', { auth_token, business_id });
  const { devices } = (await node('authenticate/get_users_devices', { auth_token, business_id })).data;
  const { user_device_id } = devices
    .flatMap((user: Json) => user.devices as Json[])
    .find((device: Json) => device.is_current_device);
  const end = (is_delete: boolean) =>
    node('authenticate/logout', { auth_token: owner.auth_token, logout_device_id: user_device_id, is_delete });

  await end(false);
  const unlocked = await authenticate('9000000101', undefined, auth_token);
  assert.equal(unlocked.statuscode, 200);
  ({ auth_token } = unlocked.data);
  await end(true);
  assert.match((await authenticate('9000000101', undefined, auth_token)).message, /login on this phone was deleted/);
  assert.equal((await node('authenticate/get_user_businesses', { auth_token })).statuscode, 409);
  assert.equal((await authenticate('9000000101', '123456')).statuscode, 200);
});

void test('wrong back ends, unknown paths and malformed fields are refused by name', async () => {
  const number = { mobile_number: 9000000001 };
  const cases: [string, Json, RegExp][] = [
    ['backend/python/authenticate/otp/send_login_otp', number, /belongs to the back end node,/],
    ['backend/node/authenticate/nothing', {}, /node does not know authenticate\/nothing/],
    ['backend/other/events/sync_event', {}, /no back end "other"/],
    ['backend/node/authenticate/otp/send_login_otp', { mobile_number: '9000000001', device_type: 4 }, /^device_type must be/],
    ['backend/node/authenticate/otp/send_login_otp', { ...number, is_whatsapp_opted: 'yes' }, /^Is whatsapp opted must/],
  ];
  for (const [address, body, message] of cases) {
    const reply = await post(address, body);
    assert.equal(reply.statuscode, 500);
    assert.match(reply.message, message);
  }
  assert.equal((await post('backend/node/authenticate/otp/send_login_otp', [])).message, 'The body must be a JSON object');
  assert.equal((await post('backend/node//authenticate/otp/send_login_otp', number)).statuscode, 200);
});

void test('tests can plan replies and read what was sent', async () => {
  const path = 'events/get_all_events';
  await practice('next_reply', { path, statuscode: 403, data: { access_token: 'new' }, message: 'Renewed' });
  await practice('next_reply', { path, delay_ms: 80 });
  await practice('next_reply', { path, is_broken: true });
  assert.deepEqual(await node(path), { statuscode: 403, data: { access_token: 'new' }, message: 'Renewed' });
  const start = Date.now();
  assert.equal((await node(path)).data.events.length, 192);
  assert.ok(Date.now() - start >= 75);
  await assert.rejects(node(path, { mark: 3 }));
  assert.equal((await node(path)).statuscode, 200);
  const { requests } = (await practice('requests')).data;
  assert.deepEqual(
    requests.map((request: Json) => request.statuscode),
    [403, 200, undefined, 200],
  );
  assert.deepEqual(requests[2], { back_end: 'node', path, body: { mark: 3 } });

  const fromPage = await fetch(`${server.url}/practice/requests`, { method: 'POST', headers: { origin: server.url } });
  assert.equal(((await fromPage.json()) as Json).statuscode, 500);
});

void test('every path that is no file answers with the page, and none leaves the folder', async () => {
  const outside = `..%2f${path.basename(webRoot)}%2f..%2f..%2fetc%2fpasswd`;
  for (const address of ['', 'home/view', outside, '%2e%2e%2f%2e%2e%2fetc%2fpasswd', '%', '%00']) {
    assert.equal(await (await fetch(`${server.url}/${address}`)).text(), 'the page', address);
  }
  const wasm = await fetch(`${server.url}/reader.wasm`);
  assert.equal(wasm.headers.get('content-type'), 'application/wasm');
});
