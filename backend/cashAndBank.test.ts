/*
 * Plays the cash and bank screens against a test server, and the rules for cleared cheques
 * straight against records in memory. Server and business are opened once, so a test finds the
 * money where the tests before it have left it, and compares with balances read at its own start.
 * Reading them through `balances` also checks the accounts against the home screen and the newest
 * statement rows, which makes even a bare call to it a check.
 */
import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';

import { balanceOf, today } from './books.ts';
import { Records } from './records.ts';
import { sampleRecords } from './sampleRecords.ts';
import { startTestServer, type Json } from './testServer.ts';
import { deleteCheque, revertCheque } from './trade/cheques.ts';
import { deletePayment, savePayment } from './trade/payments.ts';

let server: Awaited<ReturnType<typeof startTestServer>>;
let ask: (address: string, body?: Json) => Promise<Json>;
before(async () => {
  server = await startTestServer();
  // The parentheses are needed: a statement that begins with a brace would be read as a block, not
  // as an assignment to the `ask` declared above.
  ({ ask } = await server.openBusiness('9000000001'));
});
after(() => server.close());

const own = (path: string, body?: Json) => ask(`python/cash_and_bank/${path}`, body);
/**
 * Rupees are added as floating-point numbers here, so 0.1 + 0.2 gives 0.30000000000000004;
 * rounding to paise makes it 0.3 and fit for an exact comparison.
 */
const rounded = (amount: number) => Math.round(amount * 100) / 100;

/** What the accounts hold, which has to be what the home screen and the statements say. */
async function balances() {
  const { cash_in_hand, non_cash_accounts, open_cheques } = (await own('get_pay_accs_summary')).data;
  // Cash names its balance differently, so it is copied to `account_balance` for the loops below.
  // It has to stay in front, since the accounts are taken apart by position at the end.
  const all = [{ ...cash_in_hand, account_balance: cash_in_hand.total_balance }, ...non_cash_accounts] as Json[];
  const { dashboard_data } = (await ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).data;
  assert.equal(dashboard_data.current_balance, rounded(all.reduce((sum, account) => sum + account.account_balance, 0)));
  for (const { business_payment_account_id, account_balance } of all) {
    // The first row has to be the newest one. An account without a row in the last year would fail
    // here, as `newest` would be undefined.
    const [newest] = (await statement(business_payment_account_id)).transactions;
    assert.equal(newest.balance, account_balance);
  }
  const [cash, bank, savings, wallet] = all;
  return { cash, bank, savings, wallet, cheques: open_cheques.open_cheques_total_balance as number };
}
const statement = async (business_payment_account_id: number, changes: Json = {}) =>
  (
    await own('get_pay_acc_statement', {
      page_no: 1,
      business_payment_account_id,
      statement_filters: [],
      sort_filter: {},
      from_date: today(365),
      to_date: today(),
      search_text: '',
      ...changes,
    })
  ).data;

/**
 * A null side stands for money that comes from or goes to no account, which makes the movement an
 * adjustment. `changes` comes last and can contradict that, as one of the refused requests below
 * does.
 */
const movement = (from: Json | null, to: Json | null, transaction_amount: number | string, changes: Json = {}) => ({
  transaction_debit_account_id: from?.business_payment_account_id ?? '',
  transaction_credit_account_id: to?.business_payment_account_id ?? '',
  transaction_amount,
  transaction_date: `${today()} 23:59:00`,
  is_adjustment_entry: from === null || to === null,
  transaction_records: [],
  ...changes,
});

void test('money moves between accounts, is corrected and taken back, and every figure follows', async () => {
  // Within this test the name hides the imported hook. The comparison at the end also shows that
  // the refused requests entered nothing.
  const before = await balances();
  const { cash, bank, savings } = before;
  for (const [request, refusal] of [
    [movement(cash, bank, 0), /above 0/],
    [movement(cash, cash, 5), /comes from/],
    [movement(cash, null, 5, { is_adjustment_entry: false }), /both be sent/],
  ] as const) {
    assert.match((await own('add_pay_acc_transaction', request)).message, refusal);
  }
  await own('add_pay_acc_transaction', movement(cash, bank, '500.10', { transaction_utr: 'SLIP7' }));
  const [row] = (await statement(bank.business_payment_account_id, { search_text: 'slip7' })).transactions;
  assert.deepEqual([row.txn_type, row.amount, row.balance], ['Cash Deposited', 500.1, rounded(bank.account_balance + 500.1)]);

  const ids = { transfer_transaction_id: row.transfer_transaction_id };
  const { transaction } = (await own('get_pay_acc_transaction_detail', ids)).data;
  assert.deepEqual([transaction.transaction_date, transaction.account_balance], [`${today()} 23:59:00`, row.balance]);
  // The edit must replace the transfer and not add to it: cash ends 300 below its start, not
  // 800.10, and the bank is back where it was.
  await own('edit_pay_acc_transaction', { ...movement(cash, savings, 300), ...ids });
  const moved = await balances();
  assert.deepEqual(
    [moved.cash.account_balance, moved.bank.account_balance, moved.savings.account_balance],
    [rounded(cash.account_balance - 300), bank.account_balance, savings.account_balance + 300],
  );
  assert.match((await own('delete_pay_acc_transaction')).message, /must be sent/);
  await own('delete_pay_acc_transaction', ids);
  assert.deepEqual(await balances(), before);
});

void test('a deletion that leaves an account below zero, or its entries behind, is asked about', async () => {
  const { wallet, bank } = await balances();
  await own('add_pay_acc_transaction', movement(null, wallet, 50));
  const [adjustment] = (await statement(wallet.business_payment_account_id)).transactions;
  // This empties the wallet. Had it held 200, then 250 go to the bank, and without the adjustment
  // of 50 it would stand at -50, hence the question.
  await own('add_pay_acc_transaction', movement(wallet, bank, wallet.account_balance + 50));
  const ids = { credit_transaction_id: adjustment.credit_transaction_id };
  assert.equal((await own('delete_pay_acc_transaction', ids)).statuscode, 501);
  assert.equal((await own('delete_pay_acc_transaction', { ...ids, overwrite_warning: true })).statuscode, 200);

  const account = { business_payment_account_id: wallet.business_payment_account_id };
  assert.equal((await ask('node/app/cash_and_bank/delete_pay_acc', account)).statuscode, 501);
  await ask('node/app/cash_and_bank/delete_pay_acc', { ...account, overwrite_warning: true });
  // Only the checks inside are wanted: home screen and statements have to agree after the wallet
  // is deleted too.
  await balances();
  const [row] = (await statement(bank.business_payment_account_id)).transactions;
  assert.equal(row.txn_narration_header, wallet.payment_account_display_name);
});

/**
 * The day's limits are those of India, sent in UTC: 1 April begins at 18:30 on 31 March and ends a
 * millisecond before 18:30 on 1 April.
 */
const listCheques = async (view_by_id: 1 | 2) =>
  (
    await own('get_cheques', {
      view_by_id,
      cheque_filters: [],
      sort_filter: {},
      search_text: '',
      from_date: new Date(`${today()}T00:00+05:30`).toJSON(),
      to_date: new Date(`${today()}T23:59:59.999+05:30`).toJSON(),
    })
  ).data;

void test('a cheque becomes money once it is cleared, and a cheque again when that is reverted', async () => {
  const before = await balances();
  const { cash, bank, savings } = before;
  const isReceived = ({ is_credit_cheque }: Json) => is_credit_cheque;
  const cheque = ((await listCheques(1)).cheques as Json[]).find(isReceived)!;
  const { cheque_id, transaction_amount: amount } = cheque;
  const clear = (account: Json) =>
    own('update_cheque_transaction', {
      update_cheque_mode: 'add',
      cheque_id,
      business_payment_account_id: account.business_payment_account_id,
      transaction_date: `${today(40)} 10:00:00`,
    });
  // Clearing again moves the money instead of adding it: only the last account, savings, may end
  // up with the amount.
  await clear(cash);
  await clear(bank);
  await clear(savings);
  const cleared = await balances();
  assert.deepEqual(
    [cleared.cheques, cleared.cash.account_balance, cleared.bank.account_balance, cleared.savings.account_balance],
    [rounded(before.cheques - amount), cash.account_balance, bank.account_balance, savings.account_balance + amount],
  );
  // It stands among what was cleared today, though its money came earlier.
  assert.ok((await listCheques(2)).cheques.some((row: Json) => row.cheque_id === cheque_id));

  // In this request 'delete' takes back the clearing, not the cheque, which has to be open again
  // afterwards.
  await own('update_cheque_transaction', { update_cheque_mode: 'delete', cheque_id });
  assert.deepEqual(await balances(), before);
  const { cheques, cheque_stats } = (await listCheques(1)) as { cheques: Json[]; cheque_stats: Json };
  // The total nets both directions: 1000 received and 300 written make 700.
  assert.equal(
    cheque_stats.cheque_amount_sum,
    cheques.reduce((sum, row) => sum + (isReceived(row) ? 1 : -1) * row.transaction_amount, 0),
  );

  assert.equal((await own('delete_cheque', { cheque_id })).statuscode, 501);
  await own('delete_cheque', { cheque_id, overwrite_warning: true });
  assert.equal((await balances()).cheques, rounded(before.cheques - amount));
  // The cheque has left the total already, so deleting its payment must not take the amount off a
  // second time.
  await ask('node/app/payments/delete_payment', { payment_in_sales_summary_id: cheque.payment_summary_id });
  assert.equal((await balances()).cheques, rounded(before.cheques - amount));
});

void test('a payment keeps its cleared cheque when it is saved again, and is neither changed nor deleted while the bank has moved its money', () => {
  const records = new Records(':memory:', sampleRecords);
  type Cleared = {
    cheque_id: number;
    payment_id: number;
    party_id: number;
    account_id: number;
    bill_id: number;
    payment_amount: number;
  };
  // Finds a cheque that a purchase was paid with and that is cleared: the debit account is the one
  // its money has left.
  const cleared = records.row<Cleared>(
    `SELECT cheque_id, payment_id, party_id, transaction_debit_account_id AS account_id, bill_id, payment_amount
     FROM account_transactions JOIN cheques USING (cheque_id) JOIN payments p USING (payment_id)
     JOIN ledger ON document_kind = 'payment' AND document_id = payment_id AND bill_kind = 'purchase'
     WHERE p.business_id = 1 AND transaction_debit_account_id IS NOT NULL`,
  )!;
  const { cheque_id, payment_id, party_id, account_id, bill_id } = cleared;
  // In the book 'cheques' the cheque's own id takes the place of the account, so the second figure
  // is what this one cheque still has open.
  const held = () => [balanceOf(records, 1, 'money', account_id), balanceOf(records, 1, 'cheques', cheque_id)];
  const [before] = held();
  const bill = { kind: 'purchase', id: bill_id } as const;
  const cheque = records.row<{ cheque_no: string; cheque_micr: string; cheque_date: string }>(
    'SELECT cheque_no, cheque_micr, cheque_date FROM cheques WHERE cheque_id = ?',
    cheque_id,
  )!;
  const writer = { business_id: 1, business_user_id: 1 };
  // `amount` is in paise, which is how the bill is settled; the details take it in rupees.
  const save = (amount: number) =>
    savePayment(records, writer, {
      payment_id,
      party_id,
      is_incoming: false,
      party_book: 'distributor',
      settled: [{ ...bill, amount }],
      initialBill: bill,
      details: {
        payment_amount: amount / 100,
        payment_date: null,
        business_payment_account_id: null,
        transaction_utr: null,
        transaction_remarks: null,
        transaction_records: null,
        cheque,
      },
    });
  save(cleared.payment_amount);
  // Though the payment is saved again, its amount may neither come back as an open cheque nor
  // leave the account twice.
  assert.deepEqual(held(), [before, 0]);
  assert.throws(() => save(cleared.payment_amount - 100), /is cleared/);
  assert.throws(() => deletePayment(records, payment_id), /is cleared/);
  // Taken out of the register it is no money, whatever its payment comes to.
  revertCheque(records, writer, cheque_id);
  deleteCheque(records, writer, cheque_id);
  // The change of one rupee that was refused above goes through now that the clearing is gone.
  save(cleared.payment_amount - 100);
  assert.equal(held()[1], 0);
  records.close();
});
