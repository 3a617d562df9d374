/*
 * Drives a test server through its endpoints to check how bills, payments, notes, merges and
 * deletions move what is open with a customer or distributor. One server is started for the whole
 * run, and its practice reset comes before each test. openShop then opens the business, buys a
 * batch to trade with and returns helpers that build requests, send them and assert the status.
 * Tests chain these helpers and carry ids and as_read from one answer into a later request. Those
 * in the loop run for both kinds of party, while the last test writes to Records in memory
 * instead.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { enter, today } from './books.ts';
import { Records } from './records.ts';
import { sampleRecords } from './sampleRecords.ts';
import { monthIn, startTestServer, type Json } from './testServer.ts';
import { changeOpening } from './trade/openings.ts';
import { statementOf } from './trade/statement.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

/** Customers and distributors are dealt with alike, under other names. */
const names = {
  customer: { bill: 'sale', folder: 'customers', merge: 'merge_customers', returns: 'sale_return', note: 'credit' },
  distributor: {
    bill: 'purchase',
    folder: 'distributor',
    merge: 'merge_distributors',
    returns: 'purchase_return',
    note: 'debit',
  },
} as const;
/** 5 packs at ₹80 with 12 % GST. */
const PRICE = 448;

/**
 * Returns helpers bound to one kind of party. Paths and field names are put together from the
 * party's name and its row in names, so one test body serves both.
 */
async function openShop(party: keyof typeof names) {
  const { ask } = await server.openBusiness('9000000001');
  const { bill, folder, merge, returns, note } = names[party];
  const id = `${party}_id`;
  // Expects success and hands back the data; the server's message becomes the text of a failed
  // assertion.
  const done = async (path: string, body: Json): Promise<Json> => {
    const { statuscode, message, data } = await ask(path, body);
    assert.equal(statuscode, 200, message);
    return data;
  };
  // The counterpart of done: the call has to fail with 500, and its message is returned for
  // comparison. A call that unexpectedly succeeds fails the test.
  const refusal = async (path: string, body: Json) => {
    const { statuscode, message } = await ask(path, body);
    assert.equal(statuscode, 500);
    return message as string;
  };

  const [{ medicine_id }] = (await ask('node/app/medicines/search_medicines', { search_text: 'para' })).data.medicines;
  // 45 free packs beside the 5 paid ones give stock for several sales of 5 packs without raising
  // the bill above PRICE.
  const line = {
    medicine_id,
    batch_no: 'NEW1',
    batch_expiry_date: monthIn(24),
    batch_mrp: 120,
    batch_primary_pack: 10,
    batch_gst_rate: 12,
    hsn_code: '30049099',
    purchase_transaction_rate: 80,
    purchase_transaction_quantity: 5,
    purchase_transaction_free_quantity: 45,
  };
  const purchase = (distributor_id: number) => ({
    distributor: { distributor_id },
    products_purchased: [line],
    purchase_with_gst: true,
    purchase_invoice_no: 'X 1',
    purchase_invoice_amount: PRICE,
    return_adjustments: [],
    overwrite_warning: true,
  });
  // A sale needs a batch_id, which is read from the details of this first purchase. It is from
  // distributor 1, so the parties that the tests add start without bills.
  const { purchase_id } = await done('python/purchase/add_purchase', purchase(1));
  const [{ batch_id }] = (await done('python/purchase/get_purchase_details', { purchase_id })).products_purchased;
  // The rate includes GST: 448 / 5 = 89.6 a pack, and 5 packs make 448 again. A sale thus comes to
  // as much as a purchase, and both are compared with the same PRICE.
  const sale = (customer_id: number) => ({
    customer_id,
    sale_with_gst: true,
    sale_invoice_amount: PRICE,
    return_adjustments: [],
    products_sold: [{ batch_id, qty_packs: 5, sale_transaction_rate: PRICE / 5 }],
  });

  const details = (party_id: number) => done(`python/${party}/get_${party}_details`, { [id]: party_id });
  // Gives path and body as a pair, to be spread into done or refusal. Without known the id is
  // undefined and somebody new is added; with it that party is changed.
  const person = (name: string, opening = 0, known?: number) =>
    [
      `node/app/${folder}/sync_${party}`,
      { [id]: known, [`${party}_name`]: name, district_id: 1, [`${party}_opening_balance`]: opening },
    ] as const;
  return {
    ask,
    done,
    refusal,
    person,
    add: async (name: string, opening?: number): Promise<number> => {
      const added = await done(...person(name, opening));
      // The id stands either at the top of the answer or inside the party's own object.
      return added[id] ?? added[party][id];
    },
    // The payment defaults to an empty object, that is, a bill on which no amount is paid.
    billOf: (party_id: number, payment: Json = {}): Json => ({
      ...(party === 'customer' ? sale(party_id) : purchase(party_id)),
      payments: [payment],
    }),
    on: (deed: 'add' | 'edit' | 'delete') => `python/${bill}/${deed}_${bill}`,
    /** Pays so much of each open bill, the oldest first. */
    pay: async (party_id: number, ...amounts: number[]) => {
      // Amounts are matched with the due list by position, so the first amount settles the first
      // open entry. An opening balance is among these entries too. At least one amount is needed,
      // as reduce has no starting value.
      const { payment_transactions } = await done('node/app/payments/get_due_invoices', { [id]: party_id });
      const ids = await done('node/app/payments/add_payment', {
        [id]: party_id,
        payment: { business_payment_account_id: 1, payment_amount: amounts.reduce((sum, amount) => sum + amount) },
        payment_transactions: amounts.map((amount_settled, place) => ({ ...payment_transactions[place], amount_settled })),
      });
      // The payment is read back for its number, which messages of refusal quote. The ids are
      // returned as well, since deleting the payment takes them.
      const { payment } = await done('node/app/payments/get_payment_details', ids);
      // Those to distributors have no prefix.
      return { ids, number: `${party === 'customer' ? '' : 'Payment '}${payment.payment_invoice_no}` };
    },
    // The party's id in the number keeps the notes of two parties apart.
    addNote: (party_id: number, amount: number) =>
      done(`node/app/payments/returns/sync_${note}_note`, {
        [id]: party_id,
        [`update_${note}_note_mode`]: 'add',
        [`${note}_note_no`]: `N ${party_id}`,
        [`${returns}_date`]: '2026-01-01',
        [`${returns}_invoice_amount`]: amount,
      }),
    details,
    /** What is open between him and the business. */
    open: async (party_id: number): Promise<number> => Math.abs((await details(party_id))[`${party}_total_net`]),
    // A pair like that of person, because some tests expect the deletion to work and others expect
    // it to be refused.
    remove: (party_id: number) => [`node/app/${folder}/delete_${party}`, { [id]: party_id }] as const,
    merge: (stays: number, goes: number) => done(`node/app/${folder}/${merge}`, { [id]: stays, [`merge_${id}`]: goes }),
  };
}

for (const party of ['customer', 'distributor'] as const) {
  const { bill, note } = names[party];

  void test(`what is paid while a bill of a ${party} is changed stands beside its first payment, once, and goes with the bill`, async () => {
    const { done, add, billOf, on, open } = await openShop(party);
    const [first, second] = [await add('Aaa First'), await add('Aab Second')];
    // The order of spreading matters: saved brings the ids of the existing bill over the fresh
    // body, and payments come last so that neither of the two can replace them.
    const save = async (deed: 'add' | 'edit', to: number, paid: number[], saved: Json = {}) =>
      done(on(deed), { ...billOf(to), ...saved, payments: paid.map((payment_amount) => ({ payment_amount })) });
    const saved = await save('add', first, [100]);
    // The second is corrected after a lost answer.
    for (const added of [30, 50]) Object.assign(saved, await save('edit', first, [100, added], saved));
    // The 50 has taken the place of the 30 instead of joining it, so 150 is paid, not 180.
    const { all_payments, initial_payment, added_payments, later_payment_amount, as_read } = await done(
      `python/${bill}/get_${bill}_details`,
      saved,
    );
    assert.deepEqual(
      all_payments.map((payment: Json) => [payment.amount_settled, payment.is_initial_payment]),
      [
        [100, true],
        [50, false],
      ],
    );
    // Money added while the bill was edited counts under added_payments and not as a later
    // payment, which would hold the bill in place.
    assert.deepEqual([initial_payment.payment_amount, added_payments.length, later_payment_amount], [100, 1, 0]);

    // Moving the bill takes its payments along: the first party is left with 0 and the second owes
    // 448 - 110 = 338.
    const moved = await save('edit', second, [100, 10], { ...saved, as_read });
    assert.deepEqual([await open(first), await open(second)], [0, PRICE - 110]);
    // The edit has changed the bill since it was read, so the deletion sends the as_read that the
    // edit returned.
    await done(on('delete'), { ...saved, as_read: moved.as_read });
    assert.equal(await open(second), 0);
  });

  void test(`a bill stays with its ${party} while a later payment hangs on it`, async () => {
    const { done, refusal, add, billOf, on, pay, open } = await openShop(party);
    const [first, second] = [await add('Aaa First'), await add('Aab Second')];
    const saved = await done(on('add'), billOf(first, { payment_amount: 10 }));
    // Same bill and same first payment, but for the other party; saved comes last and makes it an
    // edit.
    const moved = { ...billOf(second, { payment_amount: 10 }), ...saved };
    const { number, ids } = await pay(first, 20.5);
    for (const [path, body] of [
      [on('edit'), moved],
      [on('delete'), saved],
    ] as const) {
      assert.equal(await refusal(path, body), `Please delete the payments of this ${bill} first: ${number} of ₹20.50`);
    }
    // Neither refusal has changed anything: 448 - 10 - 20.5 = 417.5 is still open with the first
    // party.
    assert.deepEqual([await open(first), await open(second)], [PRICE - 30.5, 0]);
    // With the later payment gone the very same edit goes through, and the 10 paid with the bill
    // moves along.
    await done('node/app/payments/delete_payment', ids);
    await done(on('edit'), moved);
    assert.deepEqual([await open(first), await open(second)], [0, PRICE - 10]);
  });

  void test(`a bill of a ${party} that comes to less than was paid on it later names the payments in its way, and no others`, async () => {
    const { done, refusal, add, billOf, on, pay } = await openShop(party);
    const party_id = await add('Aaa First');
    const saved = await done(on('add'), billOf(party_id, { payment_amount: 10 }));
    // The awaits run one after another, so the payments have a fixed order. With the 10 paid at
    // once, 200 + 100 + 138 settle the 448 exactly, and any lowering of the bill leaves too much
    // paid.
    const [first, second, third] = [await pay(party_id, 200), await pay(party_id, 100), await pay(party_id, 138)];
    // The negative charge lowers the total, and payment_amount restates what was paid with the
    // bill.
    const lower = (custom_charge: number, payment_amount: number) =>
      refusal(on('edit'), { ...billOf(party_id, { payment_amount }), ...saved, custom_charge });
    // Named from the newest backwards, until enough is freed. A bill of 348 has 100 too much on
    // it, which the 138 covers alone. At 248 with nothing paid at once, 438 is 190 too much, so
    // the 100 is needed as well, but not the 200.
    const [one, two] = [`${third.number} of ₹138`, `${second.number} of ₹100`];
    assert.equal(
      await lower(-100, 10),
      `${one} has paid this bill. Please delete that payment first, and enter it again afterwards`,
    );
    assert.equal(
      await lower(-200, 0),
      `${two} and ${one} have paid this bill. Please delete those payments first, and enter them again afterwards`,
    );
    // Here 5 is too much, less than the 10 paid with the bill, so lowering that amount is offered
    // as a way out.
    assert.match(await lower(-5, 10), new RegExp(`Please lower the amount paid now, or delete ${first.number} of`));
  });

  void test(`a ${party} who still owes or is owed cannot be deleted, and an opening balance covers what is paid on it`, async () => {
    const { done, refusal, add, person, billOf, on, pay, addNote, open, remove } = await openShop(party);
    const owing = await add('Aaa Owing', 1200);
    const wayOut = `Record a payment or a ${note} note first, or merge`;
    assert.equal(await refusal(...remove(owing)), `₹1,200 is still open. ${wayOut}`);
    await pay(owing, 60);
    // An opening balance may not fall below what was paid on it: 59 is refused, while exactly 60
    // is accepted next and leaves nothing open.
    assert.match(await refusal(...person('Aaa Owing', 59, owing)), /^₹60 of the opening balance is paid already/);
    await done(...person('Aaa Owing', 60, owing));
    // All but 12 is paid with the bill, so the next refusal is about the bill and no longer about
    // the opening balance.
    await done(on('add'), billOf(owing, { payment_amount: PRICE - 12 }));
    assert.equal(await refusal(...remove(owing)), `₹12 is still open. ${wayOut}`);
    await pay(owing, 12);

    // What is open under customer 0 is noted before the deletion and must be the same after it.
    // Distributors have no such check.
    const cashSales = party === 'customer' ? await open(0) : undefined;
    await done(...remove(owing));
    if (party === 'customer') assert.equal(await open(0), cashSales);

    // Money can also be open the other way. A note that is not set off and an opening balance
    // below zero both block the deletion, each with its own advice.
    const returning = await add('Aab Returning');
    await addNote(returning, 7);
    assert.equal(await refusal(...remove(returning)), '₹7 is still open. Set it off against a bill first, or merge');
    const noted = await add('Aad Noted', 100);
    await addNote(noted, 30);
    const { ids } = await pay(noted, 20);
    // The receipt counts the note as well as the payment: 100 - 30 - 20 = 50.
    const receipt = await done('node/app/payments/get_payment_invoice_details', ids);
    assert.equal(receipt.payment.party_due, 50);
    const paidAhead = await add('Aac Ahead', -5);
    assert.equal(await refusal(...remove(paidAhead)), '₹5 is still open. Correct the opening balance first, or merge');
  });

  void test(`the open bill of a merged ${party} is for who remains, that of a deleted one asks for another`, async () => {
    const { ask, done, refusal, person, add, billOf, on, details, open, remove, merge } = await openShop(party);
    // Two merges in a row form a chain, from merged over between to remains. The old id has to
    // lead to the end of it, not to the party in the middle.
    const [remains, between, merged] = [await add('Aaa Remains'), await add('Aab Between'), await add('Aac Merged')];
    const saved = await done(on('add'), billOf(merged));
    const drafted = { [`${party}_detail`]: { [`${party}_id`]: merged, [`${party}_name`]: 'Aac Merged' } };
    await done(`node/${bill}/sync_${bill}_draft`, { business_user_id: 1, [`${bill}_detail`]: drafted });
    await merge(between, merged);
    await merge(remains, between);
    assert.equal((await details(merged))[party][`${party}_name`], 'Aaa Remains');
    assert.match(JSON.stringify(await done(`node/${bill}/get_${bill}_draft`, {})), /Aaa Remains/);
    // Both requests still carry the id that was merged away, as a form opened earlier would. The
    // new bill and the edited one land with who remains: 2 × 448 - 5 = 891.
    await done(on('add'), billOf(merged));
    await done(on('edit'), { ...billOf(merged, { payment_amount: 5 }), ...saved });
    assert.equal(await open(remains), 2 * PRICE - 5);

    // A form that was open meanwhile changes his opening balance only if somebody typed another one.
    const [open5, other] = [await add('Aae Open', 5), await add('Aaf Other', 700)];
    // This is the state of the open form, with an opening balance of 5. The merge then makes it
    // 705, and saving the form with another phone number or date must not bring back the 5.
    const { [party]: read } = await details(open5);
    await merge(open5, other);
    await done(person('')[0], { ...read, [`${party}_mobile_number`]: '9812345670' });
    await done(person('')[0], { ...read, [`${party}_opening_balance_date`]: '2026-01-02' });
    assert.equal(await open(open5), 705);
    // Now the 6 differs from the 5 that was read, so it counts as typed. The server warns first,
    // and sending the same body with the data of that answer confirms it.
    const typed = { ...read, [`${party}_opening_balance`]: 6 };
    const { data } = await ask(person('')[0], typed);
    assert.match(data.warnings[0].warning, /opening balance was changed to 705 meanwhile. Continue makes it 6$/);
    await done(person('')[0], { ...typed, ...data });
    assert.equal(await open(open5), 6);

    const deleted = await add('Aad Deleted');
    await done(...remove(deleted));
    assert.equal(await refusal(on('add'), billOf(deleted)), `Aad Deleted is deleted. Please select another ${party}`);
  });
}

void test('a customer goes only when nobody would miss his goods or money, and what he has paid stays paid', async () => {
  const { done, refusal, add, billOf, on, pay, remove } = await openShop('customer');
  const holding = await add('Aaa Holding');
  // Goods given out on a challan hold the customer although no invoice exists; once the challan is
  // deleted he can go.
  const challan = await done(on('add'), { ...billOf(holding), sale_is_challan: true });
  assert.match(await refusal(...remove(holding)), /is not invoiced yet/);
  await done(on('delete'), challan);
  await done(...remove(holding));

  const paying = await add('Aab Paying', 50);
  const cheque = { payment_amount: 50, payment_account_type_id: 0, cheque: { cheque_no: '000123', cheque_date: '2026-12-01' } };
  // The opening balance of 50 is the first due entry, and the cheque settles it in full. What
  // blocks the deletion afterwards is the uncleared cheque, not an open amount.
  const { payment_transactions } = await done('node/app/payments/get_due_invoices', { customer_id: paying });
  const byCheque = await done('node/app/payments/add_payment', {
    customer_id: paying,
    payment: cheque,
    payment_transactions: [{ ...payment_transactions[0], amount_settled: 50 }],
  });
  assert.match(await refusal(...remove(paying)), /^Cheque 000123 is not cleared yet/);
  await done('node/app/payments/delete_payment', byCheque);
  const { ids } = await pay(paying, 50);
  await done(...remove(paying));
  // Taking the payment back would open the 50 again for a customer who is gone. With a distributor
  // the same step is allowed, as the next test shows.
  assert.match(await refusal('node/app/payments/delete_payment', ids), /nobody would owe it/);

  // What he paid on one bill alone goes with it, but not what paid another one, too.
  const buying = await add('Aac Buying');
  const alone = await done(on('add'), billOf(buying));
  await pay(buying, PRICE);
  // The earlier bill is fully paid by now, so the due list holds just these two new ones, and a
  // single payment of 896 settles both.
  const together = await done(on('add'), billOf(buying));
  await done(on('add'), billOf(buying));
  await pay(buying, PRICE, PRICE);
  await done(...remove(buying));
  await done(on('delete'), alone);
  assert.match(await refusal(on('delete'), together), /^Please delete the payments of this sale first/);
});

void test('a distributor whose payment is taken back is owed again, and is back in the list', async () => {
  const { done, add, billOf, on, pay, remove } = await openShop('distributor');
  const paid = await add('Aaa Paid');
  const saved = await done(on('add'), billOf(paid));
  const { ids } = await pay(paid, PRICE);
  await done(...remove(paid));
  // His old bill can still be corrected.
  await done(on('edit'), { ...billOf(paid), ...saved, purchase_invoice_no: 'X 2' });
  // Gives the balances of the rows found, so an empty list means that he is not listed at all.
  const found = async () =>
    (
      await done('python/distributor/get_distributors', {
        page_no: 1,
        search_text: 'Aaa Paid',
        distributor_filters: [],
        sort_filter: {},
      })
    ).distributors.map(({ total_net }: Json) => total_net);
  assert.deepEqual(await found(), []);
  await done('node/app/payments/delete_payment', ids);
  // What the business owes a distributor is negative here; the open helper drops the sign.
  assert.deepEqual(await found(), [-PRICE]);
  // Paid from a bill that is being made, he can still be bought from.
  await pay(paid, PRICE);
  await done(on('add'), billOf(paid));
});

void test('what was paid into an account deleted since can become less, not more, while the rest of its bill changes', async () => {
  const { done, refusal, add, billOf, on } = await openShop('customer');
  // Takes an account that can be chosen for a customer's first payment. If none has this type,
  // find gives undefined and the test stops here.
  const { payment_accounts } = await done('node/app/cash_and_bank/get_pay_accs', { is_initial_payment: true, is_customer: true });
  const { business_payment_account_id } = payment_accounts.find((account: Json) => account.payment_account_type_id === 3);
  const payment = { business_payment_account_id, payment_amount: 40 };
  const customer = await add('Aaa Paying');
  const saved = await done(on('add'), billOf(customer, payment));
  await done('node/app/cash_and_bank/delete_pay_acc', { business_payment_account_id, overwrite_warning: true });

  // The payment is sent unchanged, so its deleted account does not stand in the way of a new due
  // date.
  const again = await done(on('edit'), { ...billOf(customer, payment), ...saved, sale_due_date: '2039-01-01' });
  const less = await done(on('edit'), { ...billOf(customer, { ...payment, payment_amount: 39 }), ...again });
  // The limit is the amount saved last, 39 by now, and 41 is above it.
  const other = { ...billOf(customer, { ...payment, payment_amount: 41 }), ...less };
  assert.match(await refusal(on('edit'), other), / is deleted. Please choose another account, or leave that payment as it was/);
});

void test('what is written again keeps its place among the documents of its day', () => {
  const records = new Records(':memory:', sampleRecords);
  const account = { book: 'customer', account_id: 9999 } as const;
  const [writer, party, day] = [{ business_id: 1, business_user_id: 1 }, { book: 'customer', id: 9999 } as const, today()];
  // Kind and id stay the same, so the second write of the sale replaces the first instead of
  // adding a document.
  const write = (kind: 'sale' | 'payment', amount: number) =>
    enter(records, { kind, id: 9999, date: day, ...writer }, { entries: [{ ...account, amount }] });
  // The opening balance and the sale are both written a second time after the payment, which is
  // what could push them to the end of the day.
  changeOpening(records, writer, party, 500, day);
  write('sale', 700);
  write('payment', -300);
  changeOpening(records, writer, party, 600, day);
  write('sale', 800);
  const { rows } = statementOf(records, { ...writer, ...account, name: '' }, day, day);
  // Running balances in rupees from amounts in paise: 600, then + 800 = 1400, then - 300 = 1100.
  // Had the sale moved behind the payment, the third figure would be 3.00 instead of 14.00.
  assert.deepEqual(
    rows.map((row) => row[4]),
    ['0.00', '6.00', '14.00', '11.00'],
  );
  records.close();
});
