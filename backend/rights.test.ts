import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { endpoints } from './areas/index.ts';
import { permissionGroups } from './data/permissions.ts';
import { figures, rights } from './rights.ts';
import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

const permissions = Object.values(permissionGroups).flatMap((group) => group.map(([permission]) => permission));

/** The pharmacy's employee with these rights and no others, beside its owner. */
async function employ(...given: string[]) {
  const [owner, employee] = [await server.openBusiness('9000000001'), await server.openBusiness('9000000101')];
  const decided = permissions.map((permission_mapping) => ({ permission_mapping, is_permitted: given.includes(permission_mapping) }));
  const { statuscode } = await owner.ask('node/app/business_user/update_user_permissions', {
    permission_user_id: employee.business_user_id,
    permissions: [{ permissions: decided }],
  });
  assert.equal(statuscode, 200);
  return { owner, employee };
}

void test('every path has its right, and every right is one that a user can have', () => {
  const paths = Object.keys(endpoints).map((key) => key.split(' ')[1]);
  assert.deepEqual(Object.keys(rights).sort(), paths.sort());
  const named = [...Object.values(rights), ...figures.map(({ right }) => right)].flatMap((rule) =>
    typeof rule === 'function' || (typeof rule === 'object' && 'right' in rule) ? [] : rule,
  );
  assert.deepEqual(named.filter((name) => ![...permissions, 'owner', 'manager'].includes(name)), []);
});

void test('without any right nothing is done or opened, and each refusal says why', async () => {
  const { employee } = await employ();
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
  ];
  for (const [path, body, reason] of cases) {
    const { statuscode, message } = await employee.ask(path, body);
    assert.equal(statuscode, 403, path);
    assert.match(message, reason);
  }
});

void test('without any right home is answered, racks are set right, and an own expense is corrected', async () => {
  const { owner, employee } = await employ();
  for (const path of ['node/app/dashboard/get_fast_moving_stocks', 'python/stock/get_expiring_stocks', 'node/app/payments/get_top_dues']) {
    const { statuscode, data } = await employee.ask(path, { view_by_id: 1 });
    assert.deepEqual([statuscode, Object.values(data as object).flat()], [200, []], path);
  }
  assert.equal((await employee.ask('python/stock/update_stocks', { stock_id: 1, stock_location: 'A1' })).statuscode, 200);

  const parties = await employee.ask('node/app/expense/get_expense_parties', { search_text: '', expense_with_gst: false });
  const accounts = await employee.ask('node/app/cash_and_bank/get_pay_accs', { is_initial_payment: true, is_customer: false });
  const expense = {
    products: [{ expense_item_name: 'Tea', expense_transaction_quantity: 2, expense_transaction_rate: 15 }],
    party_id: parties.data.expense_parties[0].party_id,
    business_payment_account_id: accounts.data.payment_accounts[0].business_payment_account_id,
    expense_with_gst: false, expense_amount: 30, expense_round_off: 0, expense_no: '1', expense_category_id: 1,
    expense_date: '2026-01-05',
  };
  const save = (shop: typeof owner, body: Json) => shop.ask('node/app/expense/sync_expense', { ...expense, ...body });
  const { expense_id } = (await save(employee, {})).data;
  assert.equal((await save(employee, { expense_id, expense_date: '2026-01-06' })).statuscode, 200);
  assert.equal((await save(employee, { expense_id, is_delete: true })).statuscode, 403);
  await save(owner, { expense_id });
  assert.equal((await save(employee, { expense_id })).statuscode, 403);
});

void test('replies leave out the figures that a user may not see', async () => {
  const { owner, employee } = await employ('sale_view', 'stock_view');
  const stocks = await owner.ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} });
  const { stock_id, medicine_id } = stocks.data.stocks[0] as Json;
  const cases: [string, Json, string[]][] = [
    ['node/app/cash_and_bank/get_pay_accs', { is_initial_payment: true, is_customer: true }, ['account_balance', 'opening_balance']],
    ['python/stock/get_stock_batches', { stock_id }, ['batch_net_purchase_rate', 'batch_purchase_rate', 'batch_net_rate', 'margin']],
    ['python/sale/get_sale_details', { sale_id: 1 }, ['sale_profit', 'profit', 'batch_net_purchase_rate']],
    ['node/app/medicines/get_medicine_details', { medicine_id }, ['batch_net_purchase_rate', 'batch_net_rate']],
  ];
  for (const [path, body, names] of cases) {
    const [whole, part] = [await owner.ask(path, body), await employee.ask(path, body)];
    assert.equal(part.statuscode, 200);
    const without = JSON.stringify(whole.data, (name, value: unknown) => (names.includes(name) ? undefined : value));
    assert.notEqual(JSON.stringify(whole.data), without, path);
    for (const name of names) assert.ok(!JSON.stringify(part.data).includes(`"${name}"`), `${path}: ${name}`);
  }
  // Customers' dues belong to selling.
  const customers = { page_no: 1, search_text: '', customer_filters: [], sort_filter: {} };
  const listed = await employee.ask('node/app/customers/get_customers', customers);
  assert.ok((listed.data.customers as Json[]).some(({ total_net }) => total_net > 0));
});
