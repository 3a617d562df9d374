/*
 * Asks a running test server for a pharmacy's dashboard figures, dues, search results, strips and
 * set-up steps, and checks that they agree with one another. The tests share one server and speak
 * to it through the ask of an opened business. Two mobile numbers recur: an owner who sees
 * purchases and an employee who does not. Within a test the order of requests counts, since later
 * answers have to show what earlier ones have changed.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';

import { today } from './books.ts';
import { monthIn, startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());

/**
 * Adds in whole hundredths, so that binary fractions do not pile up: 0.1 and 0.2 become 10 + 20 =
 * 30, which gives 0.3. A missing or null field counts as 0, and so does an empty list.
 */
const sumOf = (rows: Json[], field: string) =>
  rows.reduce((sum, row) => sum + Math.round(100 * Number(row[field] ?? 0)), 0) / 100;

void test('each figure of the day is the sum of the list behind it', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const figures = async (selected_filter: string): Promise<Json> =>
    (await ask('node/app/dashboard/get_summary', { selected_filter })).data.dashboard_data;
  // Takes the first page alone, so the comparison below holds as long as the days of the week fit
  // on it.
  const days = async (side: 'sale' | 'purchase'): Promise<Json[]> => {
    const asked = { view_by: 'date', from_date: today(7), to_date: today(), page_no: 1 };
    return (await ask(`python/${side}/get_${side}s`, asked)).data[`${side}s`];
  };
  const week = await figures('Last 7 Days');
  for (const [side, figure] of [
    ['sale', 'sales'],
    ['purchase', 'purchase'],
  ] as const) {
    const listed = await days(side);
    // Returns are listed as positive amounts of their own: 100 billed and 20 returned make a net
    // figure of 80.
    const net = sumOf(listed, `${side}_invoice_amount`) - sumOf(listed, `${side}_return_amount`);
    assert.equal(week[figure].toFixed(2), net.toFixed(2), side);
  }
  // Without this, a week with no bills would pass the comparison above with zeros on both sides.
  assert.ok(week.sales > 0);
  const { top_debitors } = (await ask('node/app/payments/get_top_dues', { view_by_id: 1 })).data;
  assert.ok(top_debitors.length === 3 && top_debitors[0].net_payable >= top_debitors[2].net_payable);
  // Others than the three listed may owe money as well, so the whole can be more than their sum.
  assert.ok(week.net_receivable >= sumOf(top_debitors, 'net_payable'));

  const employee = await server.openBusiness('9000000101');
  assert.notEqual((await employee.ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).statuscode, 200);
});

void test('who may not view purchases learns of no distributor, his bills or his dues', async () => {
  const owner = await server.openBusiness('9000000001');
  const employee = await server.openBusiness('9000000101');
  // Gives five answers in a fixed order: debtors, creditors, a customer among the parties, a
  // distributor by name, and a purchase or outgoing payment among the bills.
  const seen = async ({ ask }: typeof owner) => {
    const find = async (search_type_id: number, search_text: string): Promise<Json> =>
      (await ask('node/app/search/global_search', { search_text, search_type_id })).data;
    const dues = async (view_by_id: number): Promise<Json> => (await ask('node/app/payments/get_top_dues', { view_by_id })).data;
    return [
      (await dues(1)).top_debitors.length > 0,
      (await dues(2)).top_creditors.length > 0,
      (await find(3, 'a')).parties.some((row: Json) => row.customer_id),
      (await find(3, 'medico')).parties.length > 0,
      (await find(2, 'a')).invoices.some((row: Json) => row.txn_type === 'Purchases' || row.txn_type === 'Payment Out'),
    ];
  };
  // The owner's answers prove that there is something to find; without them a false for the
  // employee would say nothing.
  assert.deepEqual(await seen(owner), [true, true, true, true, true]);
  assert.deepEqual(await seen(employee), [true, false, true, false, false]);
});

void test('one search finds bills, payments, people, firms and compositions; signs of patterns are plain text', async () => {
  const { ask } = await server.openBusiness('9000000001');
  // The type decides which list the answer holds: 1 medicines, 2 invoices, 3 parties, 4
  // compositions.
  const find = async (search_type_id: number, search_text: string): Promise<Json> =>
    (await ask('node/app/search/global_search', { search_text, search_type_id })).data;
  const { sales } = (await ask('python/sale/get_sales', { view_by: 'date', from_date: today(30), to_date: today(), page_no: 1 }))
    .data;
  assert.ok(sales.length > 0);
  const { invoices } = await find(2, 'invoice/');
  assert.ok(invoices.some((row: Json) => row.txn_type === 'Sales' && row.sale_id && row.txn_amount > 0));
  // A set keeps one entry for each way of payment, however many bills are found, and is compared
  // without regard to order.
  const modes = async (number: string) => new Set(((await find(2, number)).invoices as Json[]).map((row) => row.payment_mode));
  assert.deepEqual(
    [await modes('challan/'), await modes('pi/')],
    [new Set(['']), new Set(['Cash', 'Cheque'])],
    'nobody pays a challan',
  );
  const { top_debitors } = (await ask('node/app/payments/get_top_dues', { view_by_id: 1 })).data;
  const [debtor] = top_debitors;
  // The search has to name the same person and the same debt as the list of dues does.
  const [found] = (await find(3, debtor.customer_mobile_number)).parties;
  assert.deepEqual([found.customer_id, found.net_payable], [debtor.customer_id, debtor.net_payable]);
  assert.ok((await find(3, 'medico')).parties.every((row: Json) => row.distributor_id && !row.customer_id));
  assert.ok((await find(4, 'a')).compositions.length > 0);
  // As a pattern of SQL this sign would match every number; as plain text it is in none of them.
  assert.deepEqual((await find(2, '%')).invoices, []);
  assert.ok((await find(1, 'zzzzzz')).medicines.length === 0);
});

void test('the strips hold whole product records; a product stays in the cart until it is bought', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const fast = async (): Promise<Json[]> => (await ask('node/app/dashboard/get_fast_moving_stocks')).data.fast_moving_stocks;
  const [first] = await fast();
  assert.ok(first.medicine_name && first.stock_id && first.qty_sold > first.stock_qty_units && !first.is_in_cart);
  // The record goes back just as the strip gave it, so it has to hold what the cart needs.
  await ask('node/app/orderbook/cart/sync_cart', { autofill_prices_qty: true, products: [first] });
  assert.equal((await fast())[0].is_in_cart, true);
  const { medicine_id, hsn_code_id } = first;
  const line = { medicine_id, hsn_code_id, batch_no: 'B1', batch_expiry_date: monthIn(24), batch_mrp: 9, batch_gst_rate: 12 };
  await ask('python/purchase/add_purchase', {
    distributor: { distributor_id: 2 },
    products_purchased: [{ ...line, purchase_transaction_rate: 5, purchase_transaction_quantity: 1 }],
    purchase_invoice_no: 'X 1',
    purchase_invoice_amount: 5,
    return_adjustments: [],
  });
  // Looks at the first row again, so the product must still lead the strip after a purchase of
  // one.
  assert.equal((await fast())[0].is_in_cart, false);
  const { expiring_stocks } = (await ask('python/stock/get_expiring_stocks')).data;
  assert.ok(expiring_stocks.length > 0 && expiring_stocks.every((row: Json) => row.medicine_name && row.expiry_int <= 90));
});

void test('the set-up says what of a step is left', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const { profile } = (await ask('node/app/business/get_business_profile')).data;
  // Each call starts from the profile read above, not from what the call before has saved.
  const saveWith = async (changes: Json): Promise<Json> => {
    await ask('node/app/business/update_business_profile', { ...profile, as_read: undefined, ...changes });
    const { setup_account_steps } = (await ask('node/app/business/account_setup')).data;
    return (setup_account_steps as Json[]).find(({ title }) => title === 'Complete your business profile')!;
  };
  const open = await saveWith({ business_address_line_1: '' });
  assert.deepEqual([open.is_complete, open.subtitle], [false, 'Still to add for your bills: address']);
  // With no changes the address read at the start is written back, which closes the step again.
  assert.equal((await saveWith({})).is_complete, true);
});

void test('the set-up can be finished: a look at the desktop page is its last step, and the survey follows', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const steps = async (): Promise<Json> => (await ask('node/app/business/account_setup')).data;
  const { completed_step_count, total_step_count } = await steps();
  assert.equal(completed_step_count, total_step_count - 1);
  // Opening the page itself leaves a row in desktop_visits; the page's later requests for codes
  // leave none.
  await fetch(`${server.url}/desktop`);
  assert.equal((await steps()).completed_step_count, total_step_count);
  assert.equal((await ask('python/mobileapp/getting_started')).data.nps_visibility, true);
});
