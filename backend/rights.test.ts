/*
 * Checks over HTTP-like requests what an employee may do, change and see, compared with the owner
 * of the business. One server serves the whole run and its data is reset before each test, so
 * tests can write freely. Most tests first have the owner set the employee's rights, then send a
 * table of requests and compare status, message or fields of the reply. The first test instead
 * compares the table of rights with the endpoints, and the last ones look at ids of another
 * business and at drawing a page.
 */
import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, beforeEach, test } from 'node:test';

import { findBrowser } from '../scripts/lib/browser.ts';
import { endpoints } from './areas/index.ts';
import { today } from './books.ts';
import { permissionGroups } from './data/permissions.ts';
import { figures, rights } from './rights.ts';
import { startTestServer, type Json } from './testServer.ts';

/**
 * Started once, before the tests are registered, and shared by them all.
 */
const server = await startTestServer();
after(() => server.close());
// Tests change records and also count on fixed ids such as stock_id 1, so none may start from what
// another has left.
beforeEach(() => server.practice('reset'));

/**
 * The first item of each entry is the permission's name. The flat list serves both to decide every
 * right of an employee and to check the names used in the rules.
 */
const permissions = Object.values(permissionGroups).flatMap((group) => group.map(([permission]) => permission));

/** The pharmacy's employee with these rights and no others, beside its owner. */
async function employ(...given: string[]) {
  const [owner, employee] = [await server.openBusiness('9000000001'), await server.openBusiness('9000000101')];
  // Every permission is sent, with false for those not given, so a right from an earlier call is
  // taken back. A misspelt name in given matches nothing and is simply not granted.
  const decided = permissions.map((permission_mapping) => ({
    permission_mapping,
    is_permitted: given.includes(permission_mapping),
  }));
  const { statuscode } = await owner.ask('node/app/business_user/update_user_permissions', {
    permission_user_id: employee.business_user_id,
    permissions: [{ permissions: decided }],
  });
  // Were this change refused, the employee would keep other rights, and a later 403 or 200 would
  // prove nothing.
  assert.equal(statuscode, 200);
  return { owner, employee };
}

// Guards the table of rights in both directions: a new endpoint without a rule fails here, and so
// does a rule left behind for a path that is gone.
void test('every path has its right, and every right is one that a user can have', () => {
  // The path is what follows the first space in an endpoint's key. The same path under two keys
  // would appear twice and fail the comparison, since rights can hold it only once.
  const paths = Object.keys(endpoints).map((key) => key.split(' ')[1]);
  assert.deepEqual(Object.keys(rights).sort(), paths.sort());
  // Rules that are functions, or objects with a right of their own, add no names here. A plain
  // name adds one entry, and a list of two names is flattened into two.
  const named = [...Object.values(rights), ...figures.map(({ right }) => right)].flatMap((rule) =>
    typeof rule === 'function' || (typeof rule === 'object' && 'right' in rule) ? [] : rule,
  );
  // Comparing the unknown names with an empty list makes a failure print them. Owner and manager
  // are accepted although they are not permissions that can be granted.
  assert.deepEqual(
    named.filter((name) => ![...permissions, 'owner', 'manager'].includes(name)),
    [],
  );
});

// Refusal must not depend on a complete request: many bodies are empty or hold only an id, and
// still the answer has to be 403 with its reason.
void test('without any right nothing is done or opened, and each refusal says why', async () => {
  const { employee } = await employ();
  // The right can depend on the body and not only on the path: tab 3 asks for sales while tabs 2
  // and 4 ask for purchases. The stock update is refused here because it brings a barcode; with
  // the location alone it passes in a later test.
  const cases: [string, Json, RegExp][] = [
    ['python/cash_and_bank/add_pay_acc_transaction', {}, /view cash and bank/],
    ['node/app/cash_and_bank/delete_pay_acc', { business_payment_account_id: 2 }, /view cash and bank/],
    ['node/app/expense/sync_expense', { is_delete: true, expense_id: 1 }, /view expenses/],
    ['node/app/expense/get_expense_details', { expense_id: 1 }, /view expenses/],
    ['node/app/distributor/delete_distributor', { distributor_id: 1 }, /view purchases/],
    ['python/sale/update_e_invoiced_sale', { sale_id: 1, mode: 'delete' }, /view sales/],
    ['python/sale/get_sales', {}, /view sales by date/],
    ['node/app/payments/get_due_invoices', { distributor_id: 1 }, /view purchases/],
    ['node/app/payments/delete_payment', { payment_out_purchase_summary_id: 1 }, /view purchases/],
    ['python/stock/update_batch', {}, /edit stocks/],
    ['python/stock/update_stocks', { stock_id: 1, stock_location: 'A1', barcode: 12345678 }, /edit stocks/],
    ['node/app/stocks/settings/update_stock_settings', { stock_ids: [1], update_max_sale_discount: true }, /edit stocks/],
    ['node/app/business/update_business_profile', { business_bank_detail_upi: 'me@practice' }, /Only Owner and Admin/],
    ['python/referral/sync_referral_user_bank_details', {}, /Only Owner and Admin/],
    ['python/business/update_invoice_settings', { invoice_show_payment_qr: false }, /Only Owner and Admin/],
    ['python/business/update_invoice_settings', { invoice_show_bank_det: true }, /Only Owner and Admin/],
    ['python/stock/get_comprehensive_stock_details', { tab_id: 2 }, /view purchases/],
    ['python/stock/get_comprehensive_stock_details', { tab_id: 3 }, /view sales/],
    ['python/stock/get_comprehensive_stock_details', { tab_id: 4 }, /view purchases/],
  ];
  for (const [path, body, reason] of cases) {
    const { statuscode, message } = await employee.ask(path, body);
    assert.equal(statuscode, 403, path);
    // The reason is checked as well, so that a refusal for some other right does not pass for the
    // expected one.
    assert.match(message, reason);
  }
});

// Each right is tried alone against both directions, which makes four requests. The second round
// takes the first right back, because employ decides all permissions anew.
void test('a payment between a customer and a distributor needs the right of both', async () => {
  for (const given of ['sale_view', 'purchase_view']) {
    const { employee } = await employ(given);
    for (const ids of [
      { payment_in_sales_summary_id: 1, distributor_id: 1 },
      { payment_out_purchase_summary_id: 1, customer_id: 1 },
    ]) {
      assert.equal((await employee.ask('node/app/payments/edit_payment', ids)).statuscode, 403);
    }
  }
});

// The counterpart of the refusals: what must go on working for an employee who has no right at
// all.
void test('without any right home is answered, racks are set right, and an own expense is corrected', async () => {
  const { owner, employee } = await employ();
  const found = await employee.ask('python/medicine/search_medicines_for_sale', { search_text: 'para' });
  // The JSON is one line, so .* reaches its end: an "mrp" must be found after which none of the
  // three stock fields follows.
  assert.match(JSON.stringify(found.data), /"mrp"(?!.*"(stock_qty|number_of_packs|batch_expiry_date)")/);
  // The same employee asks twice: about the owner he gets 403, about himself 200.
  const permissionsOf = ({ business_user_id }: typeof owner) =>
    employee.ask('node/app/business_user/get_user_permissions', { permission_user_id: business_user_id });
  assert.deepEqual([(await permissionsOf(owner)).statuscode, (await permissionsOf(employee)).statuscode], [403, 200]);
  for (const path of [
    'node/app/dashboard/get_fast_moving_stocks',
    'python/stock/get_expiring_stocks',
    'node/app/payments/get_top_dues',
  ]) {
    const { statuscode, data } = await employee.ask(path, { view_by_id: 1 });
    // Home gets status 200 with empty lists instead of a refusal. Flattening the values turns { a:
    // [], b: [] } into [], while a single row in any list would show up in the comparison.
    assert.deepEqual([statuscode, Object.values(data as object).flat()], [200, []], path);
  }
  assert.equal((await employee.ask('python/stock/update_stocks', { stock_id: 1, stock_location: 'A1' })).statuscode, 200);
  // Some screens send all settings back.
  const { invoice } = (await employee.ask('python/business/get_invoice_settings')).data;
  // Sent back just as they were read, the settings pass, though single settings in the test of
  // refusals get 403 on the same path.
  assert.equal((await employee.ask('python/business/update_invoice_settings', invoice)).statuscode, 200);

  const parties = await employee.ask('node/app/expense/get_expense_parties', { search_text: '', expense_with_gst: false });
  const accounts = await employee.ask('node/app/cash_and_bank/get_pay_accs', { is_initial_payment: true, is_customer: false });
  // The sums agree, 2 at 15 making 30 with no rounding, and party and account come from replies,
  // so that a refusal below can only be about rights.
  const expense = {
    products: [{ expense_item_name: 'Tea', expense_transaction_quantity: 2, expense_transaction_rate: 15 }],
    party_id: parties.data.expense_parties[0].party_id,
    business_payment_account_id: accounts.data.payment_accounts[0].business_payment_account_id,
    expense_with_gst: false,
    expense_amount: 30,
    expense_round_off: 0,
    expense_no: '1',
    expense_category_id: 1,
    expense_date: '2026-01-05',
  };
  // Fields of body override the common expense: without expense_id a new one is saved, with it
  // that one is corrected, and with is_delete it is to be deleted.
  const save = (shop: typeof owner, body: Json) => shop.ask('node/app/expense/sync_expense', { ...expense, ...body });
  const { expense_id } = (await save(employee, {})).data;
  assert.equal((await save(employee, { expense_id, expense_date: '2026-01-06' })).statuscode, 200);
  // Even his own expense he may correct but not delete.
  assert.equal((await save(employee, { expense_id, is_delete: true })).statuscode, 403);
  // Once the owner has saved the expense it no longer counts as the employee's own, so the same
  // correction that passed before is refused.
  await save(owner, { expense_id });
  assert.equal((await save(employee, { expense_id })).statuscode, 403);
});

// Rights are not set through employ here, so the employee has those that the reset leaves him.
void test('a new employee finds the cash bills of the day, which stand in the list of no customer', async () => {
  const { ask } = await server.openBusiness('9000000101');
  const asked = { sale_date: today(), view_by_id: 1, search_text: '', page_no: 1 };
  const { transactions } = (await ask('python/sale/get_sale_transactions_by_date', asked)).data;
  assert.ok((transactions as Json[]).some(({ customer_name }) => customer_name === 'Cash Sale'));
});

// The lock forbids a change of discount, not the saving of a record that has one: sending the
// stored value back, or leaving it out, must pass.
void test('with locked discounts nobody sets what a customer or patient gets on every bill', async () => {
  const { owner, employee } = await employ('sale_view', 'is_sale_discount_locked');
  const [customers, patients] = ['node/app/customers/sync_customer', 'node/app/customers/sync_patient'];
  const customer: Json = { customer_name: 'Asha', customer_mobile_number: '9811111111' };
  // The owner sets 5 here and 7.5 for the patient below, the stored values against which the
  // employee's requests are measured.
  const { customer_id } = (await owner.ask(customers, { ...customer, customer_discount: 5 })).data;
  const patient: Json = { customer_id, patient_name: 'Ravi', patient_mobile_number: '' };
  const { patient_id } = (await owner.ask(patients, { ...patient, patient_discount: 7.5 })).data;
  // The cases run in order on the same records. A '5' sent as text equals the stored 5 and passes,
  // 95 is a change and fails, and so does 0 for the patient who has 7.5. Without an id, an empty
  // or absent discount passes.
  const cases: [string, Json, number][] = [
    [customers, { ...customer, customer_discount: '' }, 200],
    [customers, { ...customer, customer_discount: 95 }, 403],
    [customers, { ...customer, customer_id, customer_discount: '5', customer_address: 'Pune' }, 200],
    [customers, { ...customer, customer_id, customer_discount: 95 }, 403],
    [patients, { ...patient }, 200],
    [patients, { ...patient, patient_discount: 95 }, 403],
    [patients, { ...patient, patient_id, patient_discount: 7.5 }, 200],
    [patients, { ...patient, patient_id, patient_discount: 0 }, 403],
    // Left out it stays.
    [customers, { ...customer, customer_id, customer_address: 'Nashik' }, 200],
    [patients, { ...patient, patient_id, patient_address: 'Nashik' }, 200],
  ];
  for (const [path, body, status] of cases) {
    const { statuscode, message } = await employee.ask(path, body);
    assert.equal(statuscode, status, JSON.stringify(body));
    if (status === 403) assert.match(message, /Discount Locked/);
  }
  // Shows that the last two saves took the new address and kept the discounts. Only two rows are
  // compared, since the cases also save a patient without a patient_id, who may add a further row.
  const found = (await owner.ask('node/app/customers/search_patients', { customer_id, search_text: '' })).data.patients as Json[];
  assert.deepEqual(found.map((one) => [one.patient_discount, one.patient_address]).slice(0, 2), [
    [5, 'Nashik'],
    [7.5, 'Nashik'],
  ]);
});

// Here the discount can change by many routes: on the stock itself, through its limits or scheme,
// and through the category it belongs to. The owner prepares known values first, then each route
// is tried with the same value and with another.
void test('with locked discounts whoever keeps the stock changes no discount of it', async () => {
  const { owner, employee } = await employ('stock_view', 'stock_edit', 'is_sale_discount_locked');
  const [settings, details] = ['node/app/stocks/settings/update_stock_settings', 'python/stock/update_stocks'];
  const [add, change, remove, assign] = [
    'add_stock_category',
    'update_stock_category',
    'delete_stock_category',
    'update_category_for_stocks',
  ].map((name) => `python/stock/${name}`);
  // Each value goes with an update flag, and a value without its flag is left unused. That is why
  // a case below can carry max_sale_discount 90 without its flag and still pass.
  const range = { update_min_sale_discount: true, min_sale_discount: 2, update_max_sale_discount: true, max_sale_discount: 20 };
  const scheme = { update_sale_scheme: true, sale_scheme_qty: 10, sale_scheme_free_qty: 1 };
  const category = { category_name: 'Syrups', category_discount: 5, stock_category_listed_online: false };
  // Stock 3 is left out on purpose of the later case: the same scheme saved for 1 and 3 is no
  // change for 1 but one for 3, and the whole request is refused.
  await owner.ask(settings, { stock_ids: [1, 2], ...range, ...scheme });
  await owner.ask(details, { stock_id: 1, stock_item_discount: 4, is_item_discount_locked: true });
  const { business_stock_category_id } = (await owner.ask(add, category)).data;
  // A second category with another discount, 60 against 5, so that a move between the two is a
  // change of discount.
  const { business_stock_category_id: other } = (
    await owner.ask(add, { ...category, category_name: 'Salves', category_discount: 60 })
  ).data;
  // Stock 1 must be in the first category before the cases run: keeping it there passes, while
  // moving it to the other, clearing it or deleting the category would change its discount.
  await owner.ask(details, { stock_id: 1, business_stock_category_id });
  const { stocks } = (
    await owner.ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} })
  ).data;
  // Assigning goes by medicine_id and not by stock_id. A stock other than 1 is taken, as stock 1
  // already has a category; the list must hold at least one more.
  const products = [{ medicine_id: (stocks as Json[]).find(({ stock_id }) => stock_id !== 1)!.medicine_id as number }];
  // The order matters, because the category is renamed to Tonics and then to Elixirs, the name
  // looked up at the end. Clearing a limit with an empty text counts as a change. Taking products
  // out of a category they are not in changes nothing and passes.
  const cases: [string, Json, number][] = [
    [settings, { stock_ids: [1, 2], ...range, ...scheme, max_sale_discount: '20' }, 200],
    // Only what is flagged is changed.
    [settings, { stock_ids: [1], update_barcode: true, barcode: '', max_sale_discount: 90 }, 200],
    [settings, { stock_ids: [1], ...range, max_sale_discount: 90 }, 403],
    [settings, { stock_ids: [1], ...range, min_sale_discount: '' }, 403],
    [settings, { stock_ids: [1, 3], ...scheme }, 403],
    [settings, { stock_ids: [1], update_stock_item_online_discount: true, stock_item_online_discount: 90 }, 403],
    [details, { stock_id: 1, stock_item_discount: '4', is_item_discount_locked: true, barcode: 12345678 }, 200],
    [details, { stock_id: 1, stock_item_discount: 90 }, 403],
    [details, { stock_id: 1, is_item_discount_locked: false }, 403],
    [add, { ...category, category_name: 'Drops', category_discount: '' }, 200],
    [add, { ...category, category_name: 'Creams', category_discount: 90 }, 403],
    [change, { ...category, business_stock_category_id, category_name: 'Tonics' }, 200],
    [change, { ...category, business_stock_category_id, category_discount: 90 }, 403],
    [change, { ...category, business_stock_category_id, category_name: 'Elixirs', category_discount: undefined }, 200],
    // A product has the discount of its category.
    [details, { stock_id: 1, business_stock_category_id }, 200],
    [details, { stock_id: 1, business_stock_category_id: other }, 403],
    [settings, { stock_ids: [1], update_business_stock_category_id: true, business_stock_category_id: null }, 403],
    [settings, { stock_ids: [1], update_business_stock_category_id: true, business_stock_category_id }, 200],
    [assign, { business_stock_category_id: other, stocks_to_assign: products }, 403],
    [assign, { business_stock_category_id: other, stocks_to_unassign: products }, 200],
    [remove, { business_stock_category_id }, 403],
  ];
  for (const [path, body, status] of cases) {
    const { statuscode, message } = await employee.ask(path, body);
    assert.equal(statuscode, status, `${path} ${JSON.stringify(body)}: ${message}`);
    if (status === 403) assert.match(message, /Discount Locked/);
  }
  const { categories } = (await owner.ask('python/stock/get_stock_categories')).data;
  // The rename to Elixirs carried an undefined discount, which JSON leaves out; the stored 5 must
  // have stayed.
  assert.equal((categories as Json[]).find(({ category_name }) => category_name === 'Elixirs')?.category_discount, 5);
});

// Two sides of the same rights: batches can be read for correction, while the timeline shows
// movements without telling with whom they were made.
void test('whoever keeps the stock reads a batch again to correct what he added, and nobody reads parties in a timeline', async () => {
  const { owner, employee } = await employ('stock_view', 'stock_edit');
  const stocks = await owner.ask('node/app/stocks/get_stocks', {
    page_no: 1,
    search_text: '',
    stock_filters: [],
    sort_filter: {},
  });
  const { stock_id, medicine_id } = stocks.data.stocks[0] as Json;
  assert.equal((await employee.ask('python/stock/get_stock_batches', { stock_id })).statuscode, 200);
  // The dates span a century so that every movement of the product falls within them.
  const asked = {
    medicine_id,
    tab_id: 5,
    from_date: '2000-01-01',
    to_date: '2100-01-01',
    page_no: 1,
    show_zero_qty_batches: false,
    is_in_stock: false,
  };
  // Both ask the same question, and Promise.all keeps the order of its input, so whole is the
  // owner's reply and part the employee's.
  const [whole, part] = await Promise.all(
    [owner, employee].map(
      async ({ ask }) => (await ask('python/stock/get_comprehensive_stock_details', asked)).data.entities as Json[],
    ),
  );
  const kinds = new Set(whole.map(({ txn_type }) => txn_type));
  // Without purchases and sales in the owner's timeline, the check for hidden parties would pass
  // on nothing.
  assert.ok(kinds.has('Purchase') && kinds.has('Sale'));
  // Rows are not dropped for the employee; only their details are blanked.
  assert.equal(part.length, whole.length);
  // Collects rows that still tell a bill number or a party. An empty name or '-' counts as hidden.
  assert.deepEqual(
    part.filter(({ party_name, invoice_no }) => invoice_no || (party_name && party_name !== '-')),
    [],
  );
});

void test('replies leave out the figures that a user may not see', async () => {
  const { owner, employee } = await employ('sale_view', 'stock_view', 'dashboard_view');
  const stocks = await owner.ask('node/app/stocks/get_stocks', {
    page_no: 1,
    search_text: '',
    stock_filters: [],
    sort_filter: {},
  });
  const { stock_id, medicine_id } = stocks.data.stocks[0] as Json;
  const [{ batch_id }] = (await owner.ask('python/stock/get_stock_batches', { stock_id })).data.batches as Json[];
  // Each case lists fields that the owner sees and the employee must not. One path may stand in
  // several cases, because a case only proves that at least one of its fields was in the owner's
  // reply; a field that needs its own proof gets its own case.
  const cases: [string, Json, string[]][] = [
    [
      'node/app/cash_and_bank/get_pay_accs',
      { is_initial_payment: true, is_customer: true },
      ['account_balance', 'opening_balance'],
    ],
    [
      'python/stock/get_stock_batches',
      { stock_id },
      ['batch_net_purchase_rate', 'batch_purchase_rate', 'batch_net_rate', 'margin'],
    ],
    ['python/stock/get_stock_batches', { stock_id }, ['batch_price_to_retailer']],
    ['python/stock/get_stock_batches', { stock_id }, ['distributor_id']],
    ['python/sale/get_sale_offers', { batch_ids: [batch_id] }, ['distributor_id']],
    [
      'node/app/stocks/settings/get_stock_settings',
      { stock_ids: [stock_id] },
      ['last_purchased_distributor_id', 'last_purchased_distributor_name', 'preferred_distributor_id', 'distributor_name'],
    ],
    ['node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} }, ['price_to_retailer']],
    ['node/app/dashboard/get_stock_value', {}, ['purchase_amount']],
    ['node/app/dashboard/get_summary', { selected_filter: 'Today' }, ['net_payable']],
    [
      'node/app/expense/search_expense_products',
      { search_text: '', expense_with_gst: false },
      ['latest_expense', 'expense_transaction_rate', 'expense_transaction_quantity'],
    ],
    ['node/app/expense/get_expense_parties', { search_text: '', expense_with_gst: false }, ['latest_expense']],
    ['python/sale/get_sale_details', { sale_id: 1 }, ['sale_profit', 'profit', 'batch_net_purchase_rate']],
    ['node/app/medicines/get_medicine_details', { medicine_id }, ['batch_net_purchase_rate', 'batch_net_rate']],
    ['node/app/medicines/get_medicine_details', { medicine_id }, ['price_to_stockist']],
    ['node/app/medicines/get_medicine_details', { medicine_id }, ['margin_for_sale_rate']],
    ['python/medicine/get_medicines_with_similarity', { medicine_id, composition_id: null }, ['price_to_retailer_deviation']],
  ];
  for (const [path, body, names] of cases) {
    const [whole, part] = [await owner.ask(path, body), await employee.ask(path, body)];
    assert.equal(part.statuscode, 200);
    // The replacer drops the listed fields at every depth. If the text stays the same, the owner's
    // reply had none of them and the case would prove nothing.
    const without = JSON.stringify(whole.data, (name, value: unknown) => (names.includes(name) ? undefined : value));
    assert.notEqual(JSON.stringify(whole.data), without, path);
    // The quotes belong to the search: "profit" must not be found inside "sale_profit".
    for (const name of names) assert.ok(!JSON.stringify(part.data).includes(`"${name}"`), `${path}: ${name}`);
  }
  const { batch_expiry_date, is_stock_in_out } = (await employee.ask('node/app/medicines/get_medicine_details', { medicine_id }))
    .data.product;
  // Not too much may be left out either: the expiry date is held back without rights, but must be
  // here for one who sees the stock.
  assert.ok(batch_expiry_date && is_stock_in_out);
  // A bill that he has begun shows its profit to whoever goes on with it.
  const { batches } = (await employee.ask('python/stock/get_stock_batches', { stock_id })).data;
  // The batch is copied as the employee received it, without its purchase rate. That the owner
  // then finds a rate above 0 in the draft shows that it was filled in on the server.
  const draft = { business_user_id: employee.business_user_id, sale_detail: { products_sold: batches.slice(0, 1) } };
  const { sale_draft_id } = (await employee.ask('node/sale/sync_sale_draft', draft)).data;
  const [line] = (await owner.ask('node/sale/get_sale_draft', { sale_draft_id })).data.sale_draft.sale_detail.products_sold;
  assert.ok(line.batch_net_purchase_rate > 0);
  // Customers' dues belong to selling.
  const customers = { page_no: 1, search_text: '', customer_filters: [], sort_filter: {} };
  const listed = await employee.ask('node/app/customers/get_customers', customers);
  assert.ok((listed.data.customers as Json[]).some(({ total_net }) => total_net > 0));
});

// Ids come from the first business and the requests from the second, whose replies must not reveal
// whom an id belongs to.
void test('the ids of another business tell no names', async () => {
  const [{ ask }, stranger] = [await server.openBusiness('9000000001'), await server.openBusiness('9000000002')];
  const list = { page_no: 1, search_text: '', sort_filter: {}, customer_filters: [], distributor_filters: [] };
  const { customer_id } = (await ask('node/app/customers/get_customers', list)).data.customers[0] as Json;
  const { distributor_id } = (await ask('python/distributor/get_distributors', list)).data.distributors[0] as Json;
  const category = { category_name: 'Own', category_discount: 0, stock_category_listed_online: false };
  const { business_stock_category_id } = (await ask('python/stock/add_stock_category', category)).data;
  const { stocks } = (await stranger.ask('node/app/stocks/get_stocks', { ...list, stock_filters: [] })).data;
  // The stock is the stranger's own, so the only foreign id in each stock case is the distributor
  // or category under test.
  const { stock_id } = stocks[0] as Json;

  const settings = 'node/app/stocks/settings/update_stock_settings';
  const payment = { payment_amount: 0, payment_account_type_id: 4, business_payment_account_id: 1 };
  // Foreign ids are answered as invalid or as not existing. The payment of 0 is turned down for
  // its amount, in words that say nothing of the customer.
  const cases: [string, Json, RegExp][] = [
    ['node/app/payments/add_payment', { customer_id, payment, payment_transactions: [] }, /above 0/],
    [
      settings,
      { stock_ids: [stock_id], update_preferred_distributor_id: true, preferred_distributor_id: distributor_id },
      /distributor_id must/,
    ],
    [settings, { stock_ids: [stock_id], update_business_stock_category_id: true, business_stock_category_id }, /does not exist/],
    ['python/stock/update_stocks', { stock_id, business_stock_category_id }, /does not exist/],
    ['python/purchase/check_duplicate_bill', { distributor_id, purchase_invoice_no: '1' }, /distributor_id must/],
  ];
  for (const [path, body, reason] of cases) assert.match((await stranger.ask(path, body)).message, reason);
  // The kind is put into the paths and the key of the body, so one loop covers sale and purchase
  // drafts.
  for (const [kind, party] of [
    ['sale', { customer_id }],
    ['purchase', { distributor_id }],
  ] as const) {
    // The party goes under both keys, so each kind of draft finds the foreign id whichever of the
    // two it reads.
    const detail = { customer_detail: party, distributor_detail: party };
    await stranger.ask(`node/${kind}/sync_${kind}_draft`, { business_user_id: 1, [`${kind}_detail`]: detail });
    // Any field ending in _name with a text other than one starting with Cash Sale fails; a null
    // has no quote after the colon and passes.
    assert.doesNotMatch(JSON.stringify((await stranger.ask(`node/${kind}/get_${kind}_draft`, {})).data), /_name":"(?!Cash Sale)/);
  }
});

// Needs a real browser and is skipped where none is found. A second local server stands for
// everything a page must not reach.
void test(
  'a drawn page shows the pictures kept here, opens nothing else, and has a size that can be drawn',
  { skip: !findBrowser() },
  async (context) => {
    const { ask } = await server.openBusiness('9000000001');
    let connections = 0;
    const inner = createServer((_, response) => response.end('secret')).listen(0);
    // Counts connections and not requests, because a preconnect opens one without asking for
    // anything.
    inner.on('connection', () => (connections += 1));
    // Runs even when an assertion fails. Open connections are ended first, since close waits for
    // them and could hold up the run.
    context.after(() => {
      inner.closeAllConnections();
      inner.close();
    });
    const address = `http://127.0.0.1:${(inner.address() as AddressInfo).port}`;
    const draw = async (picture: string) => {
      // Each kind of link is a way for a browser to fetch something ahead, and each gets a path of
      // its own on the inner server.
      const ahead = ['prefetch', 'preload', 'preconnect', 'dns-prefetch', 'modulepreload', 'icon', 'stylesheet', 'manifest'];
      const links = ahead.map((rel) => `<link rel="${rel}" as="image" href="${address}/${rel}">`).join('');
      // The image has a path under /files/ like the pictures kept here, but on another port, so a
      // matching path alone must not let it through.
      const frames = `${links}<iframe src="${address}/page"></iframe><img src="${address}/files/x">`;
      return (await ask('node/node/snapshot', { html: `<body><div><img src="${picture}">${frames}</div></body>` }))
        .data as string;
    };
    // The two pages differ only in the picture's address, so different drawings mean that the kept
    // picture was really shown.
    assert.notEqual(await draw(`${server.url}/files/banner-bill-scan`), await draw(`${server.url}/files/none`));
    // Counted after both drawings, which carried all the links, the frame and the image.
    assert.equal(connections, 0);
    // A page 400000 pixels high must get a plain message about its size instead of a drawing.
    const high = await ask('node/node/snapshot', { html: '<body><div style="height: 400000px">Long</div></body>' });
    assert.match(high.message, /too large/);
  },
);
