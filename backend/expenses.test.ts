import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';

import { today } from './books.ts';
import { gstinOf } from './gstin.ts';
import { startTestServer, type Json } from './testServer.ts';

let server: Awaited<ReturnType<typeof startTestServer>>;
let ask: (address: string, body?: Json, headers?: Record<string, string>) => Promise<Json>;
before(async () => {
  server = await startTestServer();
  ({ ask } = await server.openBusiness('9000000001'));
});
after(() => server.close());

const own = (path: string, body?: Json) => ask(`node/app/expense/${path}`, body);
const rounded = (amount: number) => Math.round(amount * 100) / 100;

const accounts = async () => (await ask('python/cash_and_bank/get_pay_accs_summary')).data;
/** What was spent today, which the lists and the home screen have to tell alike, and what is left of the money. */
async function figures() {
  const { dashboard_data } = (await ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).data;
  const { expense_by_categories } = (await own('get_expense_by_categories', { from_date: today(), to_date: today() })).data;
  const listed = (expense_by_categories as Json[]).reduce((sum, row) => sum + row.total_category_expense, 0);
  assert.equal(rounded(listed), dashboard_data.expense);
  const { cash_in_hand, non_cash_accounts, open_cheques } = await accounts();
  return {
    spent: dashboard_data.expense,
    cash: cash_in_hand.total_balance,
    bank: non_cash_accounts[0].account_balance,
    cheques: open_cheques.open_cheques_total_balance,
  };
}

const line = {
  expense_item_name: 'LED Bulb',
  expense_transaction_quantity: 1,
  expense_transaction_rate: 99.99,
  expense_gst_rate: 18,
};
const partyWith = async (isRegistered: boolean): Promise<number> =>
  ((await own('get_expense_parties', { search_text: '', expense_with_gst: isRegistered })).data.expense_parties as Json[]).find(
    ({ party_gstin }) => Boolean(party_gstin) === isRegistered,
  )!.party_id;
async function request(changes: Json = {}) {
  return {
    products: [line],
    party_id: await partyWith(false),
    expense_with_gst: false,
    expense_amount: 100,
    expense_round_off: 0.01,
    expense_no: 'Expense/1',
    expense_category_id: 3,
    expense_date: today(),
    payment_date: `${today()} 00:00:00`,
    business_payment_account_id: (await accounts()).cash_in_hand.business_payment_account_id,
    transaction_records: [],
    ...changes,
  };
}

void test('an expense leaves the account that paid it, moves with its changes, and gives the money back', async () => {
  const before = await figures();
  const bank = (await accounts()).non_cash_accounts[0].business_payment_account_id;
  const cheque = { cheque_no: '000123', cheque_micr: '', cheque_date: today() };
  const byCheque = { business_payment_account_id: '', cheque };

  const { expense_id } = (await own('sync_expense', await request())).data;
  assert.deepEqual(await figures(), { ...before, spent: before.spent + 100, cash: before.cash - 100 });

  const taxCredit = async () => {
    const days = { from_date: today(), to_date: today(), view_by_name: null };
    const rows: string[][] = (await ask('python/report/get_gstr3b', days)).data.data;
    const amounts = rows.filter(([part]) => part.startsWith('4')).flatMap(([, , ...taxes]) => taxes);
    return rounded(amounts.reduce((sum, tax) => sum + Number(tax.replace(/[₹,]/g, '')), 0));
  };
  const creditBefore = await taxCredit();
  const withGst = { expense_id, expense_with_gst: true, invoice_no: 'A7', expense_amount: 118, overwrite_warning: true };
  await own('sync_expense', await request({ ...withGst, party_id: await partyWith(true), business_payment_account_id: bank }));
  assert.equal(await taxCredit(), rounded(creditBefore + 18));
  // Who has no GSTIN has paid in none of it.
  await own('sync_expense', await request({ ...withGst, business_payment_account_id: bank }));
  assert.equal(await taxCredit(), creditBefore);
  assert.deepEqual(await figures(), { ...before, spent: before.spent + 118, bank: rounded(before.bank - 118) });

  await own('sync_expense', await request({ ...withGst, ...byCheque }));
  assert.deepEqual(await figures(), { ...before, spent: before.spent + 118, cheques: rounded(before.cheques - 118) });

  const clear = async (update_cheque_mode: 'add' | 'delete') => {
    const { payment } = (await own('get_expense_details', { expense_id })).data;
    return ask('python/cash_and_bank/update_cheque_transaction', {
      update_cheque_mode,
      cheque_id: payment.cheque.cheque_id,
      business_payment_account_id: bank,
      transaction_date: `${today()} 10:00:00`,
    });
  };
  await clear('add');
  assert.match((await own('sync_expense', { is_delete: true, expense_id })).message, /cleared/);
  // The same cheque stays cleared through an edit; neither its amount changes nor the way of payment.
  await own('sync_expense', await request({ ...withGst, ...byCheque, transaction_remarks: 'Shelf' }));
  assert.deepEqual(await figures(), { ...before, spent: before.spent + 118, bank: rounded(before.bank - 118) });
  const another = { ...withGst, ...byCheque, cheque: { ...cheque, cheque_no: '000124' } };
  const more = { ...withGst, ...byCheque, products: [line, line], expense_amount: 236 };
  for (const changes of [withGst, another, more]) {
    assert.match((await own('sync_expense', await request(changes))).message, /cleared/);
  }
  assert.deepEqual(await figures(), { ...before, spent: before.spent + 118, bank: rounded(before.bank - 118) });
  await clear('delete');
  await own('sync_expense', await request(another));
  assert.deepEqual(await figures(), { ...before, spent: before.spent + 118, cheques: rounded(before.cheques - 118) });

  // One taken out of the register stays out through an edit; the cheque that comes instead is there.
  const { cheque_id } = (await own('get_expense_details', { expense_id })).data.payment.cheque;
  await ask('python/cash_and_bank/delete_cheque', { cheque_id, overwrite_warning: true });
  await own('sync_expense', await request({ ...another, cheque: { ...another.cheque, cheque_micr: '411002003' } }));
  assert.equal((await figures()).cheques, before.cheques);
  await own('sync_expense', await request({ ...another, cheque: { ...cheque, cheque_no: '000125' } }));
  assert.equal((await figures()).cheques, rounded(before.cheques - 118));

  await own('sync_expense', { is_delete: true, expense_id });
  assert.deepEqual(await figures(), before);
  assert.equal((await own('get_expense_details', { expense_id })).statuscode, 500);
});

void test('refuses what does not add up, and numbers each expense once', async () => {
  const cheque = { cheque_no: '7', cheque_date: today() };
  for (const [changes, message] of [
    [{ expense_amount: 118 }, /come to ₹100, not to ₹118/],
    [{ cheque }, /not both/],
    [{ business_payment_account_id: '' }, /the account that paid/],
    [{ expense_with_gst: true, expense_amount: 118 }, /Invoice Number/],
    [{ products: [], expense_amount: 0 }, /Product or Service/],
    [{ products: [{ ...line, expense_transaction_rate: 0.4 }], expense_amount: 0 }, /₹1 or more/],
  ] as const) {
    assert.match((await own('sync_expense', await request(changes))).message, message);
  }
  const next = async () => (await ask('python/business/get_prefix_sequence')).data.prefix_sequence.expense_seq;
  const proposed = await next();
  const numberOf = async (body: Json) => {
    const { expense_id } = (await own('sync_expense', body)).data;
    return (await own('get_expense_details', { expense_id })).data.expense_detail.expense_no;
  };
  const body = await request({ expense_no: `Expense/${proposed}` });
  assert.deepEqual([await numberOf(body), await numberOf(body)], [`Expense/${proposed}`, `Expense/${proposed + 1}`]);
  assert.equal(await next(), proposed + 2);
});

void test('a day to come is asked about, and GST that nobody gets back', async () => {
  const unclaimed = 'The party has no GSTIN: the GST of this bill is not claimed back';
  const withGst = { expense_with_gst: true, invoice_no: 'A8', expense_amount: 118 };
  const doubts = async (changes: Json) => {
    const { data } = await own('sync_expense', await request(changes));
    return ((data.warnings ?? []) as Json[]).map(({ warning }) => warning as string);
  };
  assert.deepEqual(await doubts({ ...withGst, expense_date: today(-1) }), ['Expense Date is in Future', unclaimed]);
  assert.deepEqual(await doubts({ ...withGst, party_id: await partyWith(true) }), []);
  // Who pays a share of his turnover gets nothing back anyway.
  const become = (business_gst_registered: boolean) =>
    ask('node/app/business/update_business_profile', {
      business_gst_registered,
      business_composition_dealer: !business_gst_registered,
    });
  await become(false);
  assert.deepEqual(await doubts(withGst), []);
  await become(true);
});

void test('expenses are found by party and by category, narrowed, ordered and in pages', async () => {
  const { generic_filters, sort_filters } = (
    await ask('python/expense/get_expense_filters', { by_parties: true, for_party: true })
  ).data;
  const page = { search_text: '', page_no: 1, expense_filters: [], sort_filter: {} };
  const { expense_parties } = (await own('get_expense_by_parties', { ...page, search_text: 'tea stall' })).data;
  assert.equal(expense_parties.length, 1);
  const { party_id, party_contact } = expense_parties[0];
  const byNumber = (await own('get_expense_by_parties', { ...page, search_text: `+91 ${party_contact}` })).data;
  assert.deepEqual(byNumber.expense_parties, expense_parties);
  const rows = async (changes: Json): Promise<Json[]> =>
    (await own('get_party_expense_details', { ...page, party_id, ...changes })).data.party_expenses;
  const third = await rows({ page_no: 3 });
  assert.ok(third.length >= 5 && third.length < 20);
  const sorted = await rows({ sort_filter: sort_filters.find((sort: Json) => sort.sort_alias === 'Amount: High to Low') });
  assert.deepEqual(
    sorted.map((row) => row.expense_amount),
    sorted.map((row) => row.expense_amount).sort((a, b) => b - a),
  );
  const mark = (alias: string) =>
    (generic_filters as Json[]).map((group) => ({
      ...group,
      filter_options: group.filter_options.map((option: Json) => ({ ...option, is_selected: option.filter_alias === alias })),
    }));
  assert.equal((await rows({ expense_filters: mark('Digital Wallet') })).length, 0);
  const category = async (alias: string): Promise<Json[]> =>
    (await own('get_category_expense_details', { ...page, category_id: 7, expense_filters: mark(alias) })).data.category_expenses;
  assert.ok((await category('Cheque')).every((row) => row.payment_mode === 'Cheque'));
  assert.equal((await category('Without GST')).length, 0);

  const employee = await server.openBusiness('9000000101');
  assert.match((await employee.ask('node/app/expense/get_expense_by_parties', page)).message, /may not view/);
});

void test('a party is known again by its GSTIN', async () => {
  const party = { party_name: 'Suvarna Signs', party_gstin: gstinOf('27', 'AAGFS7788K'), district_id: 1 };
  const first = (await own('sync_expense_party', party)).data;
  const second = (await own('sync_expense_party', { ...party, party_name: 'Signs' })).data;
  assert.deepEqual([second.is_auto_assigned, second.party], [true, first.party]);
  assert.match(second.message, /Suvarna Signs/);
  const other = (await own('sync_expense_party', { party_name: 'Unregistered', district_id: 1 })).data.party;
  assert.match((await own('sync_expense_party', { ...other, party_gstin: party.party_gstin })).message, /has this GSTIN/);
});

void test('a saved expense gets the corrected GSTIN of its party when it is saved again, and its user is asked', async () => {
  const right = gstinOf('27', 'AABCE1234E');
  const mistyped = `24${right.slice(2)}`;
  const save = (party: Json) =>
    own('sync_expense_party', { party_name: 'Konkan Press', district_id: 1, overwrite_warning: true, ...party });
  const { party } = (await save({ party_gstin: mistyped })).data;
  const bill = { party_id: party.party_id, expense_with_gst: true, invoice_no: 'KP/1', expense_amount: 118 };
  const { expense_id } = (await own('sync_expense', await request(bill))).data;
  await save({ ...party, party_gstin: right });
  const again = async (overwrite_warning = false) =>
    own('sync_expense', await request({ ...bill, expense_id, overwrite_warning }));
  const page = { search_text: '', page_no: 1, expense_filters: [], sort_filter: {} };
  const onBill = async () =>
    (await own('get_party_expense_details', { ...page, party_id: party.party_id })).data.party_expenses[0].party_gstin;
  const change = `CGST and SGST instead of IGST, GSTIN ${right} instead of ${mistyped}`;
  assert.deepEqual((await again()).data.warnings, [
    { warning: `The party has changed since, and this bill changes, too: ${change}` },
  ]);
  assert.equal(await onBill(), mistyped);
  await again(true);
  assert.equal(await onBill(), right);
});
