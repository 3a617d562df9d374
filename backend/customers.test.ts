/*
 * Plays the customer screens against a running test server: saving, finding, merging and
 * converting customers, and the sale routes with their areas. One server serves all the tests and
 * is told to reset before each of them, so a test builds the customers or routes it needs itself.
 * It does so through `openShop`, which opens a business and returns helpers bound to it. What the
 * server should refuse or ask about goes through the bare `ask`, whose reply can then be examined.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { today } from './books.ts';
import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

async function openShop(mobile_number = '9000000001', index = 0) {
  const { ask } = await server.openBusiness(mobile_number, index);
  const details = async (customer_id: number): Promise<Json> =>
    (await ask('python/customer/get_customer_details', { customer_id })).data;
  const search = async (search_text: string, extra: Json = {}): Promise<Json[]> =>
    (await ask('node/app/customers/search_customers', { search_text, show_patient: true, ...extra })).data.customers;
  // Saves a new customer or, with a `customer_id` in it, an existing one. A status other than 200
  // fails the test right here, with the server's message as the reason.
  const add = async (customer: Json): Promise<number> => {
    const reply = await ask('node/app/customers/sync_customer', customer);
    assert.equal(reply.statuscode, 200, reply.message);
    return reply.data.customer_id;
  };
  return { ask, details, search, add };
}

void test('a save replaces the whole record; an opening balance is owed', async () => {
  const { ask, details, search, add } = await openShop();
  // 36 today.
  const born = `${Number(today().slice(0, 4)) - 36}${today().slice(4)}`;
  const zoya = {
    customer_name: 'Zoya Irani',
    customer_mobile_number: '9800012345',
    customer_dob: born,
    customer_gender: 'Female',
    customer_opening_balance: '1200.50',
    customer_opening_balance_date: '2026-04-01',
    customer_discount: '5',
  };
  const customer_id = await add(zoya);
  const { customer, customer_total_net } = await details(customer_id);
  assert.equal(customer_total_net, 1200.5);
  assert.equal(customer.customer_opening_balance, 1200.5);
  assert.equal(customer.customer_opening_balance_date, '2026-04-01');
  // The birthday is today, so the year that it completes already counts.
  assert.deepEqual([customer.customer_age_in_years, customer.customer_age_txt], [36, '36 Yr']);
  assert.equal((await search('zoya i'))[0].customer_id, customer_id);
  // These digits stand in the middle of the number, so the search is not bound to its beginning.
  assert.equal((await search('00123'))[0].customer_id, customer_id);

  // What the form sends back has balances in it, and lacks what was cleared.
  const { customer_opening_balance: _, customer_gender: __, ...cleared } = customer;
  // Balance and gender are missing from this save: the one falls to 0 and the other vanishes,
  // while the discount, which is sent again, stays.
  await add(cleared);
  const changed = await details(customer_id);
  assert.equal(changed.customer_total_net, 0);
  assert.equal(changed.customer.customer_gender, undefined);
  assert.equal(changed.customer.customer_discount, 5);

  const refused = await ask('node/app/customers/sync_customer', { customer_name: 'X', customer_gstin: '27AAXPK' });
  assert.match(refused.message, /Customer GSTIN must be of 15 characters/);
  // Of the right length, so it is not refused like the one above but asked about, and kept in
  // capitals once confirmed.
  const mistyped = { customer_id, customer_name: 'Zoya Irani', customer_gstin: '27aaxpk4821m1z1' };
  const asked = await ask('node/app/customers/sync_customer', mistyped);
  assert.deepEqual([asked.statuscode, asked.data.warnings.length], [501, 1]);
  await add({ ...mistyped, overwrite_warning: true });
  assert.equal((await details(customer_id)).customer.customer_gstin, '27AAXPK4821M1Z1');
  // What was said once is not asked again.
  await add(mistyped);
});

void test('a known person is found however his name and number are written, by whoever looks for him', async () => {
  const { ask, search, add } = await openShop();
  const customer_id = await add({ customer_name: 'Vanya  Rao', customer_mobile_number: '+91 98000-77142' });
  await ask('node/app/customers/sync_patient', { customer_id, patient_name: 'Ona Rao', patient_mobile_number: '9800077143' });
  const page = { page_no: 1, customer_filters: [], sort_filter: {} };
  // With the country code, with a leading 0, as a part of the number and with stray blanks: they
  // all have to lead to the one customer, whose number comes back as its last ten digits.
  for (const typed of ['+91 98000 77142', '098000 77142', '919800077142', '98000 77', ' vanya   rao']) {
    const listed = await ask('node/app/customers/get_customers', { ...page, search_text: typed });
    const everywhere = await ask('node/app/search/global_search', { search_text: typed, search_type_id: 3 });
    // Takes the first hit of each of the three searches. Where one finds nothing, `found?.` lets
    // the comparison fail with the typed text instead of breaking off with a TypeError.
    for (const [found] of [await search(typed), listed.data.customers, everywhere.data.parties]) {
      assert.deepEqual([found?.customer_id, found?.customer_mobile_number], [customer_id, '9800077142'], typed);
    }
  }
  const patients = await ask('node/app/customers/search_patients', { customer_id, search_text: '+91 98000 77143' });
  assert.deepEqual(
    patients.data.patients.map(({ patient_name }: Json) => patient_name),
    ['Ona Rao'],
  );
});

void test('the empty search begins with the cash sale, a merge search has neither it nor the customer himself', async () => {
  const { search } = await openShop();
  const [cash, first] = await search('');
  assert.equal(cash.customer_id, 0);
  const others = await search('', { show_patient: false, merge_customer_id: first.customer_id });
  // `every` is true of an empty list, hence the check of its length.
  assert.ok(others.length > 0 && others.every(({ customer_id }) => customer_id !== 0 && customer_id !== first.customer_id));
});

void test('merged and converted customers hand over what they owe, and nothing gets lost', async () => {
  const { ask, details, search, add } = await openShop();
  const opening = (amount: number) => ({ customer_opening_balance: amount, customer_opening_balance_date: '2026-04-01' });
  // The three amounts differ so that a total tells whose debts are in it: 120 is the first two,
  // 123 all three.
  const [stays, merged, converted] = [
    await add({ customer_name: 'Aaa Stays', ...opening(100) }),
    await add({ customer_name: 'Aab Merged', ...opening(20) }),
    await add({ customer_name: 'Aac Converted', customer_gender: 'Male', customer_dob: '2020-01-01', ...opening(3) }),
  ];
  assert.match(
    (await ask('node/app/customers/merge_customers', { customer_id: stays, merge_customer_id: stays })).message,
    /another/,
  );
  await ask('node/app/customers/merge_customers', { customer_id: stays, merge_customer_id: merged });
  assert.equal((await details(stays)).customer_total_net, 120);
  assert.deepEqual(await search('Aab Merged'), []);

  await ask('node/app/customers/convert_customers_to_patients', {
    customer_id: stays,
    converting_customers: [{ customer_id: converted }],
  });
  const account = await details(stays);
  // The debt of the converted customer passes to the account that he is now a patient of.
  assert.deepEqual([account.customer_total_net, account.patient_count], [123, 1]);
  const [patient] = await search('Aac');
  assert.equal(patient.patient_name, 'Aac Converted');
  assert.deepEqual([patient.customer_id, patient.customer_name], [stays, 'Aaa Stays']);
});

void test('a new route creates its new area, and an area in use stays', async () => {
  const { ask } = await openShop('9000000102');
  const route = async (text = '') => (await ask('node/app/distributor/get_sale_routes', { search_text: text })).data as Json[];
  const sync = (row: Json) => ask('node/app/distributor/sync_sale_route', row);
  assert.equal((await sync({ route_name: 'Zz North', area_name: 'Zz Hazratganj' })).statuscode, 200);
  // The row found stands for the route and for its area, so it serves below to delete either.
  const [added] = await route('zz');
  assert.equal(added.area_name, 'Zz Hazratganj');
  // The name is taken whatever its capitals, and naming another area does not free it.
  assert.match((await sync({ route_name: 'zz north', area_name: 'Else' })).message, /already/);
  assert.match((await ask('node/app/distributor/sync_sale_area', { ...added, is_delete: true })).message, /has routes/);
  // The order matters: the area can be deleted only after its route is gone.
  await sync({ ...added, is_delete: true });
  assert.equal((await ask('node/app/distributor/sync_sale_area', { ...added, is_delete: true })).statuscode, 200);
  assert.deepEqual(await route('zz'), []);
});
