/*
 * Plays through customer payments against a running server and checks what they do to the
 * customer's due and to the account balances. One server and one business are opened before the
 * first test and shared by all five, with no reset between them, so what one test leaves behind is
 * there for the next. That is why the tests read dues and balances anew at their start and compare
 * later readings with those, not with fixed numbers. Most begin with a customer who owes
 * something, send a payment for his first open bill, and follow it through the details, the due
 * and the accounts.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';

import { monthIn, startTestServer, type Json } from './testServer.ts';

let server: Awaited<ReturnType<typeof startTestServer>>;
let ask: (address: string, body?: Json) => Promise<Json>;
// Both variables are set here and not where they are declared, because the tests below are
// registered before the server is up. The parentheses around the assignment are needed: a
// statement that begins with a brace would be read as a block.
before(async () => {
  server = await startTestServer();
  ({ ask } = await server.openBusiness('9000000001'));
});
after(() => server.close());

/**
 * Asks the server anew at each call, so two calls around a payment give the balances before and
 * after it.
 */
const accounts = async () =>
  (await ask('node/app/cash_and_bank/get_pay_accs', { is_initial_payment: false, is_customer: true })).data
    .payment_accounts as Json[];

/** A customer with open bills, and what a payment of the first of them looks like. */
async function findDebtor() {
  // Asks for one customer's bills after another and stops at the first who has some. Without such
  // a customer it throws, so that a test fails with a clear reason and not at a missing `row`.
  const { customers } = (await ask('node/app/customers/search_customers', { search_text: 'a', show_patient: false })).data;
  for (const { customer_id } of customers as Json[]) {
    const { payment_transactions, party_detail } = (await ask('node/app/payments/get_due_invoices', { customer_id })).data;
    if (payment_transactions.length > 0) return { customer_id, party_detail, row: payment_transactions[0] as Json };
  }
  throw new Error('Nobody owes anything');
}
const due = async (customer_id: number) =>
  (await ask('node/app/payments/get_due_invoices', { customer_id })).data.party_detail.customer_sale_due as number;

void test('a payment lowers the due and fills the account; deleted, it gives both back', async () => {
  const { customer_id, party_detail, row } = await findDebtor();
  // The whole account is kept, as its balance from before the payment is compared further down.
  const bank = (await accounts()).find(({ payment_account_type_id: type }) => type === 2)!;
  const part = 1.25;
  // `changes` go over the bill's line alone, while `payment_amount` stays 1.25. So a changed
  // `amount_settled` makes the two sums differ.
  const request = (changes: Json = {}) => ({
    customer_id,
    payment: {
      business_payment_account_id: bank.business_payment_account_id,
      payment_amount: part,
      payment_date: '2026-01-31 00:30:00',
    },
    payment_transactions: [{ ...row, amount_settled: part, ...changes }],
    return_adjustments: [],
  });
  // Neither request adds up to 1.25, but the second is answered with what is still open on the
  // bill. A line that takes too much is therefore named before the sums are compared.
  assert.match((await ask('node/app/payments/add_payment', request({ amount_settled: 1 }))).message, /add up/);
  assert.match(
    (await ask('node/app/payments/add_payment', request({ amount_settled: 1e7 }))).message,
    new RegExp(`^Only ₹.* of ${row.invoice_no} is still open$`),
  );

  // The reply's data goes back as it is, as the body for reading and for deleting the payment.
  const ids = (await ask('node/app/payments/add_payment', request())).data;
  // Amounts are rounded to two decimals, because a difference of floating point numbers can miss
  // the stored value by a tiny fraction.
  assert.equal(await due(customer_id), Math.round((party_detail.customer_sale_due - part) * 100) / 100);
  const filled = (await accounts()).find((account) => account.business_payment_account_id === bank.business_payment_account_id)!;
  assert.equal(filled.account_balance, Math.round((bank.account_balance + part) * 100) / 100);

  const { data: details } = await ask('node/app/payments/get_payment_details', ids);
  // Half past midnight is a sharp case: a shift by an hour backwards would already show the day
  // before.
  assert.equal(details.payment.payment_date, '2026-01-31 00:30:00');
  const [paid] = details.payment_transactions as Json[];
  // `payable_due` is what the bill still needs after this payment: of 100 open, 98.75 are left.
  assert.deepEqual([paid.amount_settled, paid.payable_due], [part, Math.round((row.balance_due - part) * 100) / 100]);

  await ask('node/app/payments/delete_payment', ids);
  assert.equal(await due(customer_id), party_detail.customer_sale_due);
  assert.match((await ask('node/app/payments/get_payment_details', ids)).message, /does not exist/);
});

void test('a payment can be changed, also to pay more of the same bill than is open beside it, or is left as it was', async () => {
  const { customer_id, party_detail, row } = await findDebtor();
  const [cash] = (await accounts()).filter(({ payment_account_type_id: type }) => type === 1);
  const request = (amount: number) => ({
    customer_id,
    payment: { ...cash, payment_amount: amount },
    payment_transactions: [{ ...row, amount_settled: amount }],
  });
  // With 100 open, this pays 99 and leaves 1. The edits below then try 100, 101 and 2 on the same
  // payment.
  const { payment_in_sales_summary_id } = (await ask('node/app/payments/add_payment', request(row.balance_due - 1))).data;
  const ids = { payment_in_sales_summary_id };
  // The amount, the reply's message, and what is then open on the bill. 100 is accepted although
  // only 1 is open beside the payment, since its own 99 count as free again. 101 is refused and
  // leaves the 100 in place, so 0 stays open. 2 leaves 98. The order matters, as each row starts
  // from the payment that the one before left.
  for (const [amount, message, left] of [
    [row.balance_due, /Success/, 0],
    [row.balance_due + 1, /^Only ₹/, 0],
    [2, /Success/, row.balance_due - 2],
  ]) {
    const reply = await ask('node/app/payments/edit_payment', { ...request(amount), ...ids });
    assert.match(reply.message, message);
    if (reply.statuscode === 200) assert.equal(reply.data.payment_in_sales_summary_id, ids.payment_in_sales_summary_id);
    // A settled bill takes no further payment, not even of 1. As this is refused, the due checked
    // below is not touched by it.
    if (left === 0) {
      const again = await ask('node/app/payments/add_payment', request(1));
      assert.equal(again.message, `${row.invoice_no} is settled already`);
    }
    assert.equal(await due(customer_id), Math.round((party_detail.customer_sale_due - row.balance_due + left) * 100) / 100);
  }
  const [now] = (await accounts()).filter(({ payment_account_type_id: type }) => type === 1);
  // The account has gained 2, the last amount, and not the sum of all that were tried: an edit
  // replaces what the payment had brought before.
  assert.equal(now.account_balance, Math.round((cash.account_balance + 2) * 100) / 100);
  await ask('node/app/payments/delete_payment', ids);
});

void test('credit notes pay bills without any money', async () => {
  const { customer_id, party_detail, row } = await findDebtor();
  await ask('node/app/payments/returns/sync_credit_note', {
    update_credit_note_mode: 'add',
    customer_id,
    credit_note_no: 'CN-T',
    sale_return_date: '2026-01-01',
    sale_return_invoice_amount: 2,
  });
  // The note is looked up among the unpaid returns, because the payment has to send it back with
  // the fields that the server gives it.
  const { return_adjustments } = (await ask('python/sale/get_unpaid_sale_returns', { customer_id })).data;
  const note = (return_adjustments as Json[]).find(({ credit_note_no }) => credit_note_no === 'CN-T')!;
  // In this test `before` is a list of accounts and hides the hook of the same name imported
  // above.
  const before = await accounts();
  // The 2 of the bill are matched by 2 of the note, and the payment names no account of the
  // business.
  const saved = await ask('node/app/payments/add_payment', {
    customer_id,
    payment: { payment_account_display_name: 'Credit Note', is_credit_or_debit_note: true, payment_amount: 2 },
    payment_transactions: [{ ...row, amount_settled: 2 }],
    return_adjustments: [{ ...note, amount_settled: 2 }],
  });
  assert.equal(saved.statuscode, 200, saved.message);
  assert.equal(await due(customer_id), party_detail.customer_sale_due - 2);
  assert.deepEqual(
    (await accounts()).map((account) => account.account_balance),
    before.map((account) => account.account_balance),
  );
  const { data: details } = await ask('node/app/payments/get_payment_details', saved.data);
  // Without money there is no transaction in the details, but the note that was used is listed.
  assert.deepEqual([details.transaction, details.return_adjustments.length], [undefined, 1]);
  const { payments } = (
    await ask('python/customer/get_customer_transactions', { customer_id, page_no: 1, search_text: '', view_by_id: 3 })
  ).data;
  const listed = (payments as Json[]).find(
    (payment) => payment.payment_in_sales_summary_id === saved.data.payment_in_sales_summary_id,
  )!;
  assert.deepEqual([listed.payment_mode, listed.settled_invoice_count], ['Credit Note', 1]);
});

void test('a terminal payment counts once it is collected, and can be ended only before', async () => {
  const { customer_id, party_detail, row } = await findDebtor();
  const terminal = (await accounts()).find(({ payment_account_type_id: type }) => type === 4)!;
  const start = async () =>
    (
      await ask('node/app/payments/add_payment', {
        customer_id,
        payment: { ...terminal, payment_amount: 1 },
        payment_transactions: [{ ...row, amount_settled: 1 }],
      })
    ).data;
  // Asking is what moves a terminal payment on: the first two questions find it waiting, and a
  // later one with `is_accepted` decides it. With `is_accepted` false it goes on waiting.
  const status = async ({ credit_transaction_id }: Json, is_accepted = true) =>
    (await ask('node/app/payments/pos/get_pos_payment_status', { credit_transaction_id, pos_modal: {}, is_accepted })).data
      .pos_modal.transaction_status as string;

  const ended = await start();
  await ask('node/app/payments/pos/terminate_pos_payment', ended);
  assert.equal(await status(ended), 'failed');

  const paid = await start();
  for (const expected of ['unattempted', 'unattempted']) assert.equal(await status(paid), expected);
  assert.equal(await status(paid, false), 'unattempted');
  // Neither the ended payment nor the waiting one has lowered the due. It falls by 1 with the
  // success below.
  assert.equal(await due(customer_id), party_detail.customer_sale_due);
  assert.equal(await status(paid), 'success');
  assert.equal(await due(customer_id), party_detail.customer_sale_due - 1);
  assert.match((await ask('node/app/payments/pos/terminate_pos_payment', paid)).message, /received already/);
  const { payment, transaction } = (await ask('node/app/payments/get_payment_details', paid)).data;
  assert.equal(payment.payment_amount, 1);

  // The money lies in a wallet, from which it can go to the bank.
  const { non_cash_accounts } = (await ask('python/cash_and_bank/get_pay_accs_summary')).data;
  // `findLast` takes the last account of each type. The wallet must hold just the 1 that was
  // collected.
  const [bank, wallet] = [2, 3].map((type) =>
    (non_cash_accounts as Json[]).findLast((account) => account.payment_account_type_id === type)!,
  );
  assert.deepEqual([wallet.payment_account_display_name, wallet.account_balance], [transaction.payment_account_display_name, 1]);
  const moved = await ask('python/cash_and_bank/add_pay_acc_transaction', {
    transaction_debit_account_id: wallet.business_payment_account_id,
    transaction_credit_account_id: bank.business_payment_account_id,
    transaction_amount: '1',
    transaction_date: '2026-12-31 21:00:00',
    is_adjustment_entry: false,
  });
  assert.equal(moved.statuscode, 200, moved.message);

  // Paid in cash while the terminal still waits.
  const late = await start();
  const cash = (await accounts()).find(({ payment_account_type_id: type }) => type === 1)!;
  // The payment that waits reserves nothing. Of a bill of 100, the terminal has brought 1, so cash
  // may pay the remaining 99. When the late payment is then decided, nothing is open for its 1, so
  // it fails and the due stays as the cash left it.
  const rest = row.balance_due - 1;
  const inCash = await ask('node/app/payments/add_payment', {
    customer_id,
    payment: { ...cash, payment_amount: rest },
    payment_transactions: [{ ...row, amount_settled: rest }],
  });
  assert.equal(inCash.statuscode, 200, inCash.message);
  const left = await due(customer_id);
  for (const expected of ['unattempted', 'unattempted', 'failed']) assert.equal(await status(late), expected);
  assert.equal(await due(customer_id), left);
});

void test('a deleted bill takes only its own payments along', async () => {
  const balances = async () => (await accounts()).map(({ account_balance }) => account_balance as number);
  // The bills below are bought without payments, so adding and deleting them must leave each
  // balance as it is. A difference would mean that a payment of something else went along with a
  // bill.
  const before = await balances();
  const line = {
    medicine_id: 1,
    batch_no: 'NEW1',
    batch_expiry_date: monthIn(24),
    batch_mrp: 140,
    batch_primary_pack: 10,
    batch_gst_rate: 12,
    hsn_code: '30049099',
    purchase_transaction_rate: 100,
    purchase_transaction_quantity: 1,
  };
  // One pack for 100 with 12 % tax makes the 112.
  const bill = {
    distributor: { distributor_id: 2 },
    purchase_with_gst: true,
    purchase_invoice_amount: 112,
    return_adjustments: [],
    payments: [],
    products_purchased: [line],
  };
  // Their numbers are those of payments, too, some of them for cash sales.
  for (let count = 0; count < 10; count += 1) {
    const { data } = await ask('python/purchase/add_purchase', { ...bill, purchase_invoice_no: `D ${count}` });
    assert.equal((await ask('python/purchase/delete_purchase', data)).message, 'Success');
  }
  assert.deepEqual(await balances(), before);
});
