/*
 * Checks over the running test server how users are added, given rights, changed and removed, and
 * how they edit their own profile. The tests share one server, whose practice data is reset before
 * each of them, so they do not depend on their order. Each signs in through openBusiness and then
 * sends the requests that a phone would. Refusals are recognised by their message, successes by
 * the status code and by what a later request reads.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { startTestServer, type Json } from './testServer.ts';

/**
 * Started once for all tests; the `after` hook closes it.
 */
const server = await startTestServer();
after(() => server.close());
// Users, roles and decisions left by one test would change the next: NEW, for example, can be
// added again only because he is gone after the reset.
beforeEach(() => server.practice('reset'));

const OWNER = '9000000001';
const EMPLOYEE = '9000000101';
/**
 * Belongs to nobody in the business until a test adds it.
 */
const NEW = '9812345670';

const update = 'node/app/business_user/update_user_permissions';
const permissions = 'node/app/business_user/get_user_permissions';
/**
 * The mobile number differs from NEW on purpose. The first test uses that to show which of the two
 * numbers counts.
 */
const newUser = {
  business_user_name: 'Ravi Patil',
  business_user_mobile_number: '9812345671',
  business_user_email: 'ravi+shop@example.in',
  business_user_role_id: 3,
};
/**
 * Confirms the code for NEW and adds the user in one request. `details` replaces single fields of
 * newUser, and another `code` tries a wrong one. Only the first test asks for a code to be sent
 * beforehand; the others rely on the default being accepted without that.
 */
const addUser = (shop: Awaited<ReturnType<typeof server.openBusiness>>, details: Json = {}, code = '123456') =>
  shop.ask('node/app/business_user/verify_add_user_otp', {
    mobile_number: NEW,
    mobile_number_otp: code,
    new_user_details: { ...newUser, ...details },
  });
/**
 * Without a permission_user_id the reply is about whoever asks, so this reads the user's own
 * rights.
 */
const may = async (shop: Awaited<ReturnType<typeof server.openBusiness>>) =>
  (await shop.ask(permissions)).data.user_permissions as Record<string, boolean>;

void test('a new user is who answered the code, once, and signs in to the business', async () => {
  const owner = await server.openBusiness(OWNER);
  assert.equal(
    (await owner.ask('python/business/send_add_user_otp', { ...newUser, business_user_mobile_number: NEW })).statuscode,
    200,
  );
  // The refused attempts come before the one that works, which shows that none of them adds the
  // user or spoils the right code for later.
  assert.match((await addUser(owner, {}, '000000')).message, /Incorrect OTP/);
  assert.match((await addUser(owner, { business_user_role_id: 4 })).message, /Only distributors/);
  assert.match((await addUser(owner, { business_user_role_id: 1 })).message, /business_user_role_id must be/);
  assert.match((await addUser(owner, { business_user_name: '   ' })).message, /Please enter user name/);
  assert.equal((await addUser(owner)).statuscode, 200);
  // The same request again: the number is taken now, and the refusal names who has it.
  assert.match((await addUser(owner)).message, /belongs to Ravi Patil already/);

  const added = await server.openBusiness(NEW);
  assert.equal(added.business_id, owner.business_id);
  assert.equal((await may(added)).purchase_view, false);
  // The number inside new_user_details was never confirmed by a code, so it opens no business.
  assert.deepEqual((await server.signIn('9812345671')).businesses, []);
});

void test('a decision counts for one user; a new role brings its own; neither changes what is locked', async () => {
  const [owner, employee] = [await server.openBusiness(OWNER), await server.openBusiness(EMPLOYEE)];
  await addUser(owner);
  // Has role 3 like the employee by default, but gets no decisions of his own. He shows below that
  // what is decided for one user does not reach another.
  const colleague = await server.openBusiness(NEW);
  const change = (body: Json) => owner.ask(update, { permission_user_id: employee.business_user_id, ...body });

  // The groups are sent back in the shape in which they were read, with three of them switched on.
  const groups = (await owner.ask(permissions, { permission_user_id: employee.business_user_id })).data.permissions as Json[];
  for (const permission of groups.flatMap((group) => group.permissions as Json[])) {
    // With "View Sales" off and on the screen ticks all of its group.
    if (['purchase_view', 'expense_view', 'sale_discount_limit_ignore'].includes(permission.permission_mapping))
      permission.is_permitted = true;
  }
  assert.equal((await change({ permissions: groups })).statuscode, 200);
  // This one was switched on as well, but it is locked: the request succeeds and the permission
  // stays off.
  assert.equal((await may(employee)).sale_discount_limit_ignore, false);
  const page = { search_text: '', page_no: 1, expense_filters: [], sort_filter: {} };
  assert.equal((await employee.ask('node/app/expense/get_expense_by_parties', page)).statuscode, 200);
  assert.match((await colleague.ask('node/app/expense/get_expense_by_parties', page)).message, /You may not view expenses/);
  assert.match((await change({ permissions: [] })).message, /permissions must be/);
  // The status tells a phone that its user's rights have changed.
  await change({ permissions: [{ permissions: [{ permission_mapping: 'sale_view', is_permitted: false }] }] });
  // Deleting a sale is refused for want of the right to view sales, so taking away sale_view
  // closes more than the lists.
  const sold = await employee.ask('python/sale/delete_sale', { sale_id: 1 });
  assert.deepEqual([sold.statuscode, sold.message], [403, 'You may not view sales. The Owner can allow it']);

  // Role 2 brings dashboard_view, while the locked permission stays off through the change of role
  // too.
  assert.equal((await change({ update_business_user_role_id: 2 })).statuscode, 200);
  const { dashboard_view, sale_discount_limit_ignore } = await may(employee);
  assert.deepEqual([dashboard_view, sale_discount_limit_ignore], [true, false]);
  // Back in role 3 purchase_view is off, although it was granted above: the first change of role
  // had deleted that decision.
  await change({ update_business_user_role_id: 3 });
  assert.equal((await may(employee)).purchase_view, false);
});

void test('only an owner manages users, and nobody an owner', async () => {
  const [owner, employee] = [await server.openBusiness(OWNER), await server.openBusiness(EMPLOYEE)];
  // Signs in to a business to which the employee does not belong.
  const stranger = await server.openBusiness('9000000002');
  // All three kinds of change meet the same refusals. The empty list of permissions, invalid in
  // itself, shows that the question of who may change whom is settled before the content is
  // checked.
  for (const body of [{ is_delete: true }, { update_business_user_role_id: 3 }, { permissions: [] }]) {
    const change = (shop: typeof owner, permission_user_id: number) => shop.ask(update, { ...body, permission_user_id });
    assert.match((await change(employee, employee.business_user_id)).message, /Only the Owner/);
    assert.match((await change(owner, owner.business_user_id)).message, /Nobody can change an Owner/);
    assert.match((await change(stranger, employee.business_user_id)).message, /permission_user_id must be a user/);
  }
  assert.match((await addUser(employee)).message, /Only the Owner/);
});

void test('a removed user is logged out, leaves the list, and can begin anew', async () => {
  const owner = await server.openBusiness(OWNER);
  const removed = (await addUser(owner)).data.business_user_id as number;
  // Signed in before the removal, so this phone holds a token that was good until then.
  const phone = await server.openBusiness(NEW);
  await owner.ask(update, { permission_user_id: removed, is_delete: true });
  const next = await phone.ask('node/app/business/get_business_profile');
  // 409 without data is what the old token gets from now on.
  assert.deepEqual([next.statuscode, next.data], [409, undefined]);
  assert.deepEqual((await server.signIn(NEW)).businesses, []);
  const listed = (await owner.ask('node/authenticate/get_users_devices')).data.devices as Json[];
  assert.deepEqual(
    listed.map((user) => user.business_user_name),
    ['Asha Kulkarni', 'Nilesh Gaikwad'],
  );
  // Adding the same number again makes a new user with another id, and does not revive the former
  // one.
  assert.notEqual((await addUser(owner)).data.business_user_id, removed);
  // The old phone stays logged out even though its number belongs to a user again.
  assert.equal((await phone.ask('node/app/business/get_business_profile')).statuscode, 409);
});

void test('a profile changes only what is named, and never the number that signs in', async () => {
  const { ask } = await server.openBusiness(OWNER);
  const save = (body: Json) => ask('python/business/update_user_profile', body);
  // as_read is blanked so that it takes no part in the comparisons of two readings.
  const read = async (): Promise<Json> => ({
    ...(await ask('python/business/get_user_profile')).data.user_profile,
    as_read: undefined,
  });
  // Naming the language alone must leave the name as it was.
  await save({ business_user_language_id: 2 });
  const before = await read();
  assert.deepEqual([before.business_user_name, before.business_user_language_id], ['Asha Kulkarni', 2]);
  // The whole profile goes back with two fields changed. The picture is sent as a data URL and
  // comes back as the address of a stored file.
  await save({ ...before, business_user_name: 'Asha Rao', business_user_image_url: 'data:image/jpeg;base64,/9j/4AAQ' });
  const { business_user_image_url, ...rest } = await read();
  assert.match(business_user_image_url, /\/files\//);
  // The address of the picture cannot be known beforehand, so it is checked by its pattern and
  // taken out of this comparison.
  assert.deepEqual({ ...rest, business_user_image_url: '' }, { ...before, business_user_name: 'Asha Rao' });
  assert.match((await save({ business_user_name: ' ' })).message, /enter your name/);
  assert.match((await save({ business_user_mobile_number: NEW })).message, /business_user_mobile_number must be/);
});
