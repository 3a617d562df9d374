/*
 * Checks the searches behind two pickers, one for charge types and one for districts, through
 * requests to a running server. The records are reset before each test, so a charge saved in one
 * is not found in the next.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';
import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

void test('charge types belong to a business and a side, a name comes once, and a removed one can come back', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const other = await server.openBusiness('9000000002');
  // Asks as the first business unless `from` is given, which lets the same search run for another
  // one.
  const find = async (side: string, search_text = '', from = ask): Promise<Json> =>
    (await from(`python/${side}/get_custom_charges`, { search_text })).data;
  // One address does it all: a change without an id adds a charge type, one with an id and
  // `is_active` false removes it.
  const sync = (side: string, change: object) => ask(`python/${side}/sync_custom_charge`, change);

  assert.ok((await find('purchase')).frequent_custom_charges.length > 0);
  assert.equal((await sync('sale', { custom_charge_name: ' Ice Box ', is_active: true })).statuscode, 200);
  const [iceBox] = (await find('sale', 'ice b')).custom_charges;
  // The keys are compared as a whole, so a further field such as `is_active` in the list would
  // fail here.
  assert.deepEqual(Object.keys(iceBox), ['custom_charge_id', 'custom_charge_name']);
  assert.equal(iceBox.custom_charge_name, 'Ice Box');
  assert.match((await sync('sale', { custom_charge_name: 'ICE BOX', is_active: true })).message, /already exists/);
  assert.deepEqual((await find('purchase', 'ice b')).custom_charges, []);
  assert.deepEqual((await find('sale', 'ice b', other.ask)).custom_charges, []);

  // The id comes from the sale side, so the purchase side does not know it, and the charge type
  // stays until the next line removes it.
  assert.match((await sync('purchase', { ...iceBox, is_active: false })).message, /does not exist any more/);
  assert.equal((await sync('sale', { ...iceBox, is_active: false })).statuscode, 200);
  assert.deepEqual((await find('sale', 'ice b')).custom_charges, []);
  // Saved without an id and in other letters, the name still brings back the old id instead of a
  // second entry.
  await sync('sale', { custom_charge_name: 'Ice box', is_active: true });
  assert.equal((await find('sale', 'ice b')).custom_charges[0].custom_charge_id, iceBox.custom_charge_id);
});

void test('districts are found by a part of their name, those that begin with it first', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const { districts } = (await ask('python/geography/get_districts', { search_text: 'luck' })).data;
  assert.deepEqual([districts[0].district_name, districts[0].state_name], ['Lucknow', 'Uttar Pradesh']);
});
