import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { gstinOf } from './gstin.ts';
import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

async function openShop() {
  const { ask } = await server.openBusiness('9000000001');
  const details = async (distributor_id: number): Promise<Json> =>
    (await ask('python/distributor/get_distributor_details', { distributor_id })).data;
  const save = async (distributor: Json): Promise<Json> => {
    const reply = await ask('node/app/distributor/sync_distributor', distributor);
    assert.equal(reply.statuscode, 200, reply.message);
    return reply.data;
  };
  const search = async (search_text: string, extra: Json = {}): Promise<Json[]> =>
    (await ask('python/distributor/get_master_distributors', { search_text, hasPurchase: true, ...extra })).data.distributors;
  const list = async (distributor_id: number, view_by_id: number): Promise<Json> =>
    (await ask('python/distributor/get_distributor_transactions', { distributor_id, view_by_id, page_no: 1, search_text: '' }))
      .data;
  return { ask, details, save, search, list };
}

void test('a GSTIN is looked up, saved once, and tells whether IGST applies', async () => {
  const { ask, save } = await openShop();
  const lookUp = (distributor_gstin: string) => ask('node/app/distributor/harmonize_distributor_gstin', { distributor_gstin });
  const gstin = gstinOf('24', 'AABCD1234E');
  const { data } = await lookUp(gstin);
  assert.equal(data.distributor.state_name, 'Gujarat');
  assert.equal(data.distributor.distributor_id, undefined);
  assert.equal((await lookUp(gstinOf('26', 'AABCD1234E'))).data.distributor.district_name, 'Daman');
  assert.match((await lookUp(`${gstin.slice(0, 14)}${gstin.endsWith('A') ? 'B' : 'A'}`)).message, /not valid/);

  // 24 became 27, and its look-up got no answer.
  const mistyped = `27${gstin.slice(2)}`;
  const warning = `GSTIN ${mistyped} may be mistyped: its characters do not fit together`;
  for (const [path, party] of [
    ['distributor/sync_distributor', { distributor_name: 'Navin', district_id: 1, distributor_gstin: mistyped }],
    ['expense/sync_expense_party', { party_name: 'Navin', district_id: 1, party_gstin: mistyped }],
  ] as const) {
    assert.deepEqual((await ask(`node/app/${path}`, party)).data.warnings, [{ warning }]);
    assert.equal((await ask(`node/app/${path}`, { ...party, overwrite_warning: true })).statuscode, 200);
  }

  const { distributor: added } = await save(data.distributor);
  assert.equal(added.purchase_igst_applicable, true);
  // He can have a store next door: the GSTIN on his bills decides.
  const { district_id } = (await ask('node/app/business/get_business_profile')).data.profile;
  assert.equal((await save({ ...added, district_id })).distributor.purchase_igst_applicable, true);
  const again = await save({ ...data.distributor, distributor_name: 'Somebody Else' });
  assert.equal(again.is_auto_assigned, true);
  assert.equal(again.distributor.distributor_id, added.distributor_id);
  assert.equal(again.distributor.distributor_name, added.distributor_name);
  const other = await ask('node/app/distributor/sync_distributor', { ...added, distributor_id: 2, as_read: undefined });
  assert.match(other.message, /has this GSTIN already/);
});

void test('whoever is searched for by name is found in any district; the own one hides nobody from whom the business buys', async () => {
  const { save, search, details } = await openShop();
  const { distributor: own } = await details(1);
  const { distributor: seller } = await details(3);
  await save({ ...seller, district_id: own.district_id + 1 });
  await save({ distributor_name: 'Never Delivered', district_id: own.district_id + 1 });
  const idsIn = async (district_id: number) => (await search('', { district_id })).map(({ distributor_id }) => distributor_id);
  assert.ok((await search(seller.distributor_name, { district_id: own.district_id })).length > 0);
  assert.equal((await search('never', { district_id: own.district_id })).length, 1);
  assert.equal((await idsIn(own.district_id + 1)).length, 2);
});

void test('a distributor is found by his number, however it is written, by whoever looks for him', async () => {
  const { ask, save, search } = await openShop();
  const { distributor } = await save({
    distributor_name: 'Vanya Agencies',
    district_id: 1,
    distributor_mobile_number: '+91 98111-11171',
  });
  const party = { party_name: 'Vanya Rents', party_contact: '98111 11171', district_id: 1 };
  const { party_id } = (await ask('node/app/expense/sync_expense_party', party)).data.party;
  const page = { page_no: 1, distributor_filters: [], sort_filter: {} };
  for (const search_text of ['+91 98111 11171', '098111 11171', '98111 111']) {
    const listed = await ask('python/distributor/get_distributors', { ...page, search_text });
    const everywhere = await ask('node/app/search/global_search', { search_text, search_type_id: 3 });
    for (const found of [await search(search_text), listed.data.distributors, everywhere.data.parties]) {
      assert.deepEqual(
        found.map(({ distributor_id }: Json) => distributor_id),
        [distributor.distributor_id],
        search_text,
      );
    }
    const paid = await ask('node/app/expense/get_expense_parties', { search_text, expense_with_gst: false });
    assert.deepEqual(
      paid.data.expense_parties.map((found: Json) => found.party_id),
      [party_id],
      search_text,
    );
  }
});

void test('a save replaces the whole record; what was owed at the beginning is a bill to pay', async () => {
  const { details, save, list } = await openShop();
  const typed = {
    distributor_name: 'Typed by Hand',
    district_id: 1,
    distributor_mobile_number: '9800012345',
    distributor_gstin: '',
    distributor_opening_balance: 2500,
    distributor_opening_balance_date: '2026-04-01',
  };
  const { distributor } = await save(typed);
  const { distributor_total_net, distributor_purchase_due } = await details(distributor.distributor_id);
  assert.deepEqual(
    [distributor_total_net, distributor_purchase_due, distributor.distributor_opening_balance],
    [-2500, -2500, 2500],
  );
  const { purchases, purchase_count } = await list(distributor.distributor_id, 0);
  assert.equal(purchase_count, 1);
  assert.deepEqual([purchases[0].is_opening_balance, purchases[0].payable_amount, purchases[0].balance_due], [true, 2500, -2500]);

  const { distributor_opening_balance: _, distributor_mobile_number: __, ...cleared } = distributor;
  const { distributor: changed } = await save(cleared);
  assert.equal(changed.distributor_mobile_number, undefined);
  assert.equal((await details(distributor.distributor_id)).distributor_total_net, 0);
});

void test('a merged distributor hands over bills, returns, payments and drafts', async () => {
  const { ask, details, search, list } = await openShop();
  const merge = (distributor_id: number, merge_distributor_id: number) =>
    ask('node/app/distributor/merge_distributors', { distributor_id, merge_distributor_id });
  const [owed, toFirst] = [(await details(2)).distributor_total_net, (await details(1)).distributor_total_net];
  const counts = async (id: number) => {
    const data = await list(id, 2);
    return [data.purchase_count, data.purchase_return_count, data.payments_count];
  };
  const [first, second] = [await counts(1), await counts(2)];
  await ask('node/purchase/sync_purchase_draft', {
    business_user_id: 1,
    purchase_detail: { distributor_detail: { distributor_id: 2 }, products_purchased: [], purchase_detail: {} },
  });

  assert.match((await merge(1, 1)).message, /another distributor/);
  assert.equal((await merge(1, 2)).statuscode, 200);
  const sum = (await details(1)).distributor_total_net;
  assert.equal(Math.round(sum * 100), Math.round((owed + toFirst) * 100));
  // Two opening balances become one bill.
  assert.deepEqual(
    await counts(1),
    first.map((count, index) => count + second[index] - (index === 0 ? 1 : 0)),
  );
  const [draft] = (await ask('node/purchase/get_purchase_draft')).data.drafts;
  assert.equal(draft.purchase_detail.distributor_detail.distributor_id, 1);
  assert.equal(
    (await search('')).some(({ distributor_id }) => distributor_id === 2),
    false,
  );
});

void test('a debit note made on the phone changes the balance until it is deleted; one from the desktop stays', async () => {
  const { ask, details, list } = await openShop();
  const sync = (note: Json) => ask('node/app/payments/returns/sync_debit_note', { distributor_id: 3, ...note });
  const before = (await details(3)).distributor_return_due;
  const note = { debit_note_no: 'R 7', purchase_return_date: '2026-12-01', purchase_return_invoice_amount: 250.5 };
  await sync({ ...note, update_debit_note_mode: 'add' });
  assert.equal((await details(3)).distributor_return_due, before + 250.5);
  const again = await sync({ ...note, distributor_id: 1, debit_note_no: 'r 7', update_debit_note_mode: 'add' });
  assert.equal(again.message, 'There is a Debit Note r 7 already');
  const [row] = (await list(3, 1)).purchase_returns;
  assert.deepEqual([row.balance_due, row.is_external_entry, row.distributor_id], [250.5, true, 3]);
  const { as_read } = (await sync({ ...row, purchase_return_invoice_amount: 100, update_debit_note_mode: 'edit' })).data;
  assert.equal((await details(3)).distributor_return_due, before + 100);
  assert.equal((await sync({ ...row, as_read, update_debit_note_mode: 'delete' })).statuscode, 200);
  assert.equal((await details(3)).distributor_return_due, before);

  const desktop = (await list(1, 1)).purchase_returns.find((found: Json) => !found.is_external_entry);
  assert.match((await sync({ ...desktop, distributor_id: 1, update_debit_note_mode: 'delete' })).message, /Desktop/);
});

void test('the list has the largest debt first when asked, and a statement ends with the balance', async () => {
  const { ask, details } = await openShop();
  const { data: choices } = await ask('python/distributor/get_distributor_filters');
  const sort_filter = choices.sort_filters.find(({ sort_alias }: Json) => sort_alias === 'Balance - High to Low');
  const page = { page_no: 1, search_text: '', distributor_filters: [], sort_filter };
  const rows: Json[] = (await ask('python/distributor/get_distributors', page)).data.distributors;
  const nets = rows.map(({ total_net }) => total_net as number);
  assert.ok(nets[0] < 0 && nets.every((net, index) => index === 0 || net >= nets[index - 1]));
  assert.equal(nets[0], (await details(rows[0].distributor_id)).distributor_total_net);

  const range = { from_date: '2026-01-01 00:00', to_date: '2026-12-31 23:59', download_pdf: true };
  const { data } = await ask('python/distributor/get_payment_ledger', { distributor_id: rows[0].distributor_id, ...range });
  assert.equal(Buffer.from(data.base64, 'base64').subarray(0, 5).toString(), '%PDF-');
});
