/*
 * Plays two phones of one shop against each other on a test server, to see that neither saves over
 * work of the other that it has not seen. The usual course is to read a record with its `as_read`,
 * let the other phone change it, and then save or delete with the older `as_read`. `wholes` drives
 * this for records that are asked about as one piece, with status 501 and warnings, and `fields`
 * for records that are merged field by field. The tests beside these two loops take what fits
 * neither, such as cheques, pictures and rights. All share one server, which is reset before each
 * test, so whoever needs a shop opens it anew.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { profileForm } from './areas/businessProfile.ts';
import type { Form } from './asRead.ts';
import { today } from './books.ts';
import { Records } from './records.ts';
import { monthIn, startTestServer, type Json } from './testServer.ts';
import { batchForm } from './trade/batches.ts';
import { saleAmount } from './trade/billAmounts.ts';
import { customerForm } from './trade/customers.ts';
import { distributorForm } from './trade/distributors.ts';
import { doctorForm } from './trade/doctors.ts';
import { expensePartyForm } from './trade/expenses.ts';
import { patientForm } from './trade/patients.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

type Ask = (path: string, body?: Json) => Promise<Json>;

/** The owner's phone, and that of his employee, who may do what these tests need. */
async function openShop() {
  const [owner, employee] = [await server.openBusiness('9000000001'), await server.openBusiness('9000000101')];
  // The last test counts on `purchase_view` being granted here: it expects to read it as true
  // before it takes it away.
  const permissions = ['purchase_view', 'expense_view', 'cash_and_bank_view', 'stock_edit'].map((permission_mapping) => ({
    permission_mapping,
    is_permitted: true,
  }));
  await owner.ask('node/app/business_user/update_user_permissions', {
    permission_user_id: employee.business_user_id,
    permissions: [{ permissions }],
  });
  const { customer_id } = (await owner.ask('node/app/customers/sync_customer', { customer_name: 'Ravi Kumar' })).data;
  const { stocks } = (
    await owner.ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} })
  ).data;
  // The largest sale below is 4 packs, which a stock of more than 20 leaves room for. No expired
  // batches, so that no warning about expiry mixes with those that are compared. If no stock fits,
  // the destructuring throws and the test ends here.
  const { stock_id } = stocks.find((stock: Json) => stock.stock_qty_packs > 20 && stock.expired_batches_count === 0);
  const [batch] = (await owner.ask('python/stock/get_stock_batches', { stock_id })).data.batches;
  const { non_cash_accounts } = (await owner.ask('python/cash_and_bank/get_pay_accs_summary')).data;
  // The two names rest on the order of the reply alone: the first account that is not cash is the
  // bank, the second the wallet.
  const [bank, wallet] = (non_cash_accounts as Json[]).map((account) => account.business_payment_account_id as number);
  return { owner, employee, customer_id, batch, bank, wallet };
}
type Shop = Awaited<ReturnType<typeof openShop>>;

/**
 * Takes the data out of a reply that must have succeeded. A question comes with 501, so wrapping a
 * save in this also proves that nothing was asked. The message and data go into the failure text,
 * to show the warnings that got in the way.
 */
const done = async (reply: Promise<Json>): Promise<Json> => {
  const { statuscode, message, data } = await reply;
  assert.equal(statuscode, 200, `${message} ${JSON.stringify(data)}`);
  return data;
};

/**
 * One kind of record that is asked about as a whole. The loop over `wholes` takes the same steps
 * with each kind, so what differs between them has to be told here.
 */
type Whole = {
  add: string;
  /**
   * Left out where one path both adds and changes; the loop then uses `add` for both.
   */
  edit?: string;
  remove: string;
  /**
   * What the deleting call carries besides the ids. Where saving and deleting share a path, this
   * is what makes it a deletion.
   */
  removal?: Json;
  /** Gives it as its form reads it, with `as_read`. */
  read: (ask: Ask, ids: Json, shop: Shop) => Promise<Json>;
  /** As it is made, as the other phone changes it, and as that does again. */
  versions: (shop: Shop) => Json[] | Promise<Json[]>;
  /** What the change of the other phone is called. */
  told: RegExp;
};

/** What names a record, in the replies to its saves. */
const idsOf = (saved: Json) => Object.fromEntries(Object.entries(saved).filter(([name]) => name.endsWith('_id')));
/**
 * Makes a `read` for kinds whose details come with `as_read` at the top of the reply. Those that
 * lie deeper, or only in a list, have a `read` of their own.
 */
const detailsOf = (path: string) => (ask: Ask, ids: Json) => done(ask(path, ids));

const cash = (payment_amount: number) => [{ payment_amount, payment_account_type_id: 1, payment_date: today() }];
/**
 * The amount comes from the program's own `saleAmount` and the very line that is sent, so it
 * follows the number of packs. The default `[{}]` leaves the sale unpaid. `more` is spread last
 * and can replace anything before it, such as the date.
 */
const sold = ({ batch, customer_id }: Shop, qty_packs: number, payments: Json[] = [{}], more: Json = {}): Json => {
  // Sold at its MRP without discount, so that two versions of a sale differ by their packs and not
  // by their prices.
  const line = { ...batch, qty_packs, qty_units: 0, sale_transaction_rate: batch.batch_mrp, sale_transaction_item_discount: 0 };
  return {
    customer_id,
    sale_with_gst: true,
    sale_invoice_date: today(),
    sale_invoice_amount: saleAmount([line as never], true, true),
    products_sold: [line],
    return_adjustments: [],
    payments,
    ...more,
  };
};
/**
 * The amount is the rate of 100 with 12% GST, times the quantity: 5 packs make 560, and 7 make
 * 784. The batch expires two years ahead, so a bill raises no doubt about expiry unless `more`
 * brings other products.
 */
const bought = (purchase_transaction_quantity: number, more: Json = {}): Json => ({
  distributor: { distributor_id: 2 },
  purchase_with_gst: true,
  purchase_invoice_no: 'X 1',
  purchase_invoice_date: today(),
  purchase_invoice_amount: purchase_transaction_quantity * 112,
  return_adjustments: [],
  payments: null,
  products_purchased: [
    {
      medicine_id: 1,
      batch_no: 'NEW1',
      batch_expiry_date: monthIn(24),
      batch_mrp: 140,
      batch_primary_pack: 10,
      batch_gst_rate: 12,
      hsn_code: '30049099',
      purchase_transaction_rate: 100,
      purchase_transaction_quantity,
    },
  ],
  ...more,
});
/**
 * With one item, no GST and no rounding, the rate is the whole amount. So one change of `rate`
 * shows twice in the warning, once as the price and once as the payment.
 */
const spent = (rate: number, more: Json = {}): Json => ({
  products: [{ expense_item_name: 'Tea', expense_transaction_quantity: 1, expense_transaction_rate: rate }],
  party_id: 1,
  expense_with_gst: false,
  expense_amount: rate,
  expense_round_off: 0,
  expense_no: '1',
  expense_category_id: 3,
  expense_date: today(),
  payment_date: `${today()} 10:00:00`,
  business_payment_account_id: 1,
  ...more,
});

/**
 * Shared by two kinds in the table, and used by later tests that need a sale.
 */
const sale = {
  add: 'python/sale/add_sale',
  edit: 'python/sale/edit_sale',
  remove: 'python/sale/delete_sale',
  read: detailsOf('python/sale/get_sale_details'),
};
/**
 * Names no customer: the loop adds `customer_id` to each version.
 */
const noted = (sale_return_invoice_amount: number) => ({
  credit_note_no: 'N 1',
  sale_return_date: today(),
  sale_return_invoice_amount,
});
const moved = (transaction_credit_account_id: number, transaction_amount: number) => ({
  transaction_debit_account_id: 1,
  transaction_credit_account_id,
  transaction_amount,
  transaction_date: today(),
  is_adjustment_entry: false,
});
/**
 * The content is just the word "page", not a real picture. What matters is that it is sent as a
 * `data:` address, as a new upload is.
 */
const page = { record_image_base64: `data:image/png;base64,${Buffer.from('page').toString('base64')}` };

const wholes: Record<string, Whole> = {
  'a sale': {
    ...sale,
    // The colleague's version has a payment and the first one has none. Saving the first again or
    // deleting the sale both leave 1 - 0 = 1 payment lost, so the same ending, "Continue deletes
    // that payment", is right for both calls.
    versions: (shop) => [sold(shop, 1), sold(shop, 3, cash(50)), sold(shop, 4, cash(60.5))],
    told: /^Nilesh Gaikwad changed Invoice\/\d+ at \d+:\d\d [ap]m: 3 packs instead of 1, ₹50 paid in cash\. Continue deletes that payment$/,
  },
  'a challan that was invoiced': {
    ...sale,
    // The second version differs in five ways besides its payment: it is no longer a challan, and
    // has another date, a due date, other packs and a charge. Three are named, the packs and the
    // charge are only counted as "2 other changes", and the payment follows. The third version
    // drops the payment again.
    versions: (shop) => [
      sold(shop, 1, [{}], { sale_is_challan: true }),
      sold(shop, 3, cash(50), { sale_invoice_date: '2026-12-02', sale_due_date: '2039-01-01', custom_charge: 5 }),
      sold(shop, 2),
    ],
    // The money is named, however much has changed besides.
    told: /: invoiced instead of a challan, dated 2 Dec .*, due on 1 Jan, 2 other changes, ₹50 paid in cash\. Continue deletes that payment$/,
  },
  'a purchase': {
    add: 'python/purchase/add_purchase',
    edit: 'python/purchase/edit_purchase',
    remove: 'python/purchase/delete_purchase',
    read: detailsOf('python/purchase/get_purchase_details'),
    // The loop holds the warnings of an edit and of a deletion against one pattern. `lossOf` ends
    // that of an edit with "Continue saves yours instead" and adds nothing for a deletion that
    // loses no payment, so the ending is optional here.
    versions: () => [bought(5), bought(7, { purchase_invoice_date: '2026-12-02' }), bought(8)],
    told: /: dated 2 Dec instead of \d+ \w+, 7 packs instead of 5(\. Continue saves yours instead)?$/,
  },
  'an expense': {
    add: 'node/app/expense/sync_expense',
    remove: 'node/app/expense/sync_expense',
    removal: { is_delete: true },
    read: detailsOf('node/app/expense/get_expense_details'),
    // The pattern is open at its end because the two calls end differently: an edit still leaves
    // one payment, while a deletion takes away the one that the colleague changed.
    versions: () => [spent(30), spent(300), spent(31)],
    told: /: at ₹300 instead of ₹30, ₹300 paid in cash instead of ₹30 paid in cash/,
  },
  'a credit note': {
    add: 'node/app/payments/returns/sync_credit_note',
    remove: 'node/app/payments/returns/sync_credit_note',
    removal: { ...noted(1), update_credit_note_mode: 'delete' },
    // The note is looked up among the customer's transactions, whose rows carry `as_read`. If it
    // is not in the list, this gives undefined, and the loop fails on reading `as_read` from it.
    read: async (ask, ids, { customer_id }) => {
      const list = await done(
        ask('python/customer/get_customer_transactions', { customer_id, view_by_id: 2, page_no: 1, search_text: '' }),
      );
      return list.sale_returns.find((row: Json) => row.sale_return_id === ids.sale_return_id);
    },
    versions: () => [noted(50), noted(70), noted(80)],
    told: /: ₹70 instead of ₹50(\. Continue saves yours instead)?$/,
  },
  'a transfer': {
    add: 'python/cash_and_bank/add_pay_acc_transaction',
    edit: 'python/cash_and_bank/edit_pay_acc_transaction',
    remove: 'python/cash_and_bank/delete_pay_acc_transaction',
    read: async (ask, ids) => (await done(ask('python/cash_and_bank/get_pay_acc_transaction_detail', ids))).transaction,
    // The second version changes the receiving account alone, which is what the warning must name.
    // The third goes back to the bank with another amount, so it differs from both others.
    versions: ({ bank, wallet }) => [moved(bank, 50), moved(wallet, 50), moved(bank, 70)],
    told: /: to .+ instead of .+/,
  },
  'a prescription': {
    add: 'node/app/sales/records/sync_prescription_records',
    remove: 'node/app/sales/records/sync_prescription_records',
    removal: { is_delete: true },
    read: detailsOf('node/app/sales/records/get_record_images'),
    // The third version has the same pages as the second, and the loop still expects a question
    // after it: pages that are sent afresh count as a change, even with the same content.
    versions: () => [{ records: [page] }, { records: [page, page] }, { records: [page, page] }],
    told: /: 2 pages instead of 1(\. Continue saves yours instead)?$/,
  },
  'a payment': {
    add: 'node/app/payments/add_payment',
    edit: 'node/app/payments/edit_payment',
    remove: 'node/app/payments/delete_payment',
    read: detailsOf('node/app/payments/get_payment_details'),
    // A payment needs a bill to settle, so an unpaid sale is made first. The loop calls this once
    // for each test, so the three versions settle parts of the same sale.
    versions: async (shop) => {
      const { sale_id } = await done(shop.owner.ask(sale.add, sold(shop, 1)));
      return [10, 20, 30].map((amount_settled) => ({
        payment: { payment_amount: amount_settled, business_payment_account_id: 1, payment_date: today() },
        payment_transactions: [{ sale_id, amount_settled }],
      }));
    },
    told: /: ₹20 instead of ₹10(\. Continue saves yours instead)?$/,
  },
};

// Each kind becomes a test of its own, so one that fails does not hide the others.
for (const [name, { add, edit = add, remove, removal, read, versions, told }] of Object.entries(wholes)) {
  void test(`${name} is not overwritten or deleted by who has not seen its last change`, async () => {
    const shop = await openShop();
    const [one, other]: Ask[] = [shop.owner.ask, shop.employee.ask];
    const { customer_id } = shop;
    // `customer_id` stands first, so that a version which names its own customer keeps it.
    const [made, changed, changedAgain] = (await versions(shop)).map((version) => ({ customer_id, ...version }));
    // `overwrite_warning` answers other doubts about the content beforehand, which would otherwise
    // stop the preparation with 501. The mode is meant for the credit note, and the other kinds
    // are sent it as well.
    const added = await done(one(add, { ...made, update_credit_note_mode: 'add', overwrite_warning: true }));
    const ids = idsOf(added);
    const readBy = async (ask: Ask) => (await read(ask, ids, shop)).as_read as Json;
    // The ids are put over the content, in `toSave` by spreading it after the version and in
    // `toRemove` by standing last, so that both calls reach the record just made.
    const [toSave, toRemove] = [
      { ...ids, update_credit_note_mode: 'edit' },
      { customer_id, ...removal, ...ids },
    ];
    const seen = await readBy(one);
    // A save answers with the same `as_read` as a fresh read, so a form that stays open can go on
    // with the one from its reply.
    assert.deepEqual(added.as_read, seen);
    // The colleague reads just before he saves, so his `as_read` is up to date and `done` can
    // insist that he is asked nothing.
    const changeBy = async (content: Json) =>
      done(other(edit, { ...content, ...toSave, as_read: await readBy(other), overwrite_warning: true }));
    await changeBy(changed);

    const questions: Json[] = [];
    // Both calls are made with and without `overwrite_warning`. That flag answers other doubts,
    // but must not answer this one: only a newer `as_read` does. None of the four may change
    // anything, or the later ones would meet another record.
    for (const [path, body] of [
      [edit, { ...made, ...toSave }],
      [remove, toRemove],
    ] as const) {
      for (const overwrite_warning of [false, true]) {
        const { statuscode, data } = await one(path, { ...body, as_read: seen, overwrite_warning });
        assert.equal(statuscode, 501);
        assert.match(data.warnings[0].warning, told);
        questions.push(data);
      }
    }
    // Read after all four refused calls. That each question brings exactly this state shows that
    // its `as_read` is current, and that what was tried for the question has been undone.
    const now = await readBy(one);
    for (const { as_read } of questions) assert.deepEqual(as_read, now);

    // Whoever has seen the first change has not seen the next.
    await changeBy(changedAgain);
    // `now` was true until the second change. Having answered one question does not cover what
    // came after it, not even with `overwrite_warning` set.
    const next = await one(edit, { ...made, ...toSave, as_read: now, overwrite_warning: true });
    assert.equal(next.statuscode, 501);
    // The `as_read` of the question is the answer to it: sent back unchanged, it says that the
    // user has seen the state which he now replaces.
    const kept = await done(one(edit, { ...made, ...toSave, as_read: next.data.as_read, overwrite_warning: true }));
    // His own changes are nothing to ask about.
    const own = await done(one(edit, { ...changed, ...toSave, as_read: kept.as_read, overwrite_warning: true }));
    await done(one(remove, { ...toRemove, as_read: own.as_read, overwrite_warning: true }));
    // A record that is gone gives a plain refusal, not a question: there is nothing left that
    // "Continue" could save over.
    assert.equal((await one(edit, { ...made, ...toSave, as_read: own.as_read })).statuscode, 500, 'deleted');
  });
}

void test('a cheque that a colleague has cleared, or reverted, is not moved to another account unseen', async () => {
  const { owner, employee, customer_id, batch, bank, ...shop } = await openShop();
  const cheque = { cheque_no: '000123', cheque_date: today() };
  await done(
    owner.ask(
      sale.add,
      sold({ owner, employee, customer_id, batch, bank, ...shop }, 1, [
        { payment_amount: 20, payment_account_type_id: 0, cheque },
      ]),
    ),
  );
  const days = { from_date: '2020-01-01T00:00:00Z', to_date: '2039-01-01T00:00:00Z' };
  // The cheque is found by its number. View 1 gives it while it is open and view 2 once it is
  // cleared, so a caller has to ask for the state in which he expects it.
  const find = async (view_by_id: 1 | 2) => {
    const { cheques } = await done(
      owner.ask('python/cash_and_bank/get_cheques', {
        view_by_id,
        cheque_filters: [],
        sort_filter: {},
        search_text: '000123',
        ...days,
      }),
    );
    return cheques[0] as Json;
  };
  // Mode "add" clears the cheque into an account and "delete" reverts that. `as_read` is taken
  // from the row that was found, so passing an older row plays a screen that was not refreshed.
  const change = (ask: Ask, mode: string, { cheque_id, as_read }: Json, business_payment_account_id?: number) =>
    ask('python/cash_and_bank/update_cheque_transaction', {
      update_cheque_mode: mode,
      cheque_id,
      as_read,
      business_payment_account_id,
      transaction_date: today(),
    });
  const open = await find(1);
  // The owner holds `open` from before this, so his own clearing into account 1 would move the
  // money out of the bank unseen.
  await done(change(employee.ask, 'add', open, bank));
  const asked = await change(owner.ask, 'add', open, 1);
  assert.match(
    `${asked.statuscode} ${asked.data.warnings[0].warning}`,
    /^501 Nilesh .*: cleared through .*\. Continue saves yours instead$/,
  );
  // A cleared cheque cannot be deleted, so `savesWhole` passes on that refusal, with who changed
  // it in front, instead of a question whose "Continue" would fail.
  const removed = await owner.ask('python/cash_and_bank/delete_cheque', open);
  assert.match(
    `${removed.statuscode} ${removed.message}`,
    /^500 Nilesh .* changed this at .*m\. Please revert the cheque/,
    'nothing to ask',
  );

  const cleared = await find(2);
  await done(change(employee.ask, 'delete', cleared));
  // The colleague has reverted it already, so nothing is left to revert, and this is refused
  // rather than asked about.
  assert.equal((await change(owner.ask, 'delete', cleared)).statuscode, 500);
  // `asked.data` puts the `as_read` of the earlier question over that of `open`. It describes the
  // cleared cheque, which has been reverted since, so this old answer does not count and the
  // question comes again.
  assert.equal((await change(owner.ask, 'add', { ...open, ...asked.data }, 1)).statuscode, 501);
  await done(change(owner.ask, 'add', await find(1), 1));
});

void test('all doubts about a bill come at once, the same done on both phones is none, and a merge or a deleted prescription asks nothing', async () => {
  const shop = await openShop();
  const [one, other, { customer_id }] = [shop.owner.ask, shop.employee.ask, shop];
  // An expiry in the past gives the bill a doubt of its own, besides the colleague's change.
  const bill = bought(5, {
    products_purchased: bought(5).products_purchased.map((line: Json) => ({ ...line, batch_expiry_date: '2020-01-01' })),
  });
  const { purchase_id, as_read } = await done(one('python/purchase/add_purchase', { ...bill, overwrite_warning: true }));
  // Sent without `as_read`, so there is nothing to compare and no question about changes.
  await done(
    other('python/purchase/edit_purchase', { ...bill, purchase_id, purchase_invoice_no: 'X 2', overwrite_warning: true }),
  );
  // Without `overwrite_warning` the save is tried and undone first, which brings out the doubt
  // about expiry. Both then come in one reply, the colleague's change first.
  const { data } = await one('python/purchase/edit_purchase', { ...bill, purchase_id, as_read });
  // Who, what and when, and the text before the batch, are cut off, so that the comparison holds
  // at any time of day.
  assert.deepEqual(
    data.warnings.map(({ warning }: Json) => warning.replace(/.* at .*m: |.* (?=\(batch)/, '')),
    ['numbered X 2 instead of X 1. Continue saves yours instead', '(batch NEW1) is Expired'],
  );

  const sold1 = await done(one(sale.add, sold(shop, 1)));
  const paid = { ...sold(shop, 1, cash(50)), sale_id: sold1.sale_id };
  await done(other(sale.edit, paid));
  // `sold1.as_read` is out of date, but the trial save ends in just the state that the colleague
  // has left. Nothing of his would be lost, so it is saved without a question.
  const same = await done(one(sale.edit, { ...paid, as_read: sold1.as_read }));
  const remains = (await done(one('node/app/customers/sync_customer', { customer_name: 'Ravi' }))).customer_id;
  await done(other('node/app/customers/merge_customers', { customer_id: remains, merge_customer_id: customer_id }));
  // `paid` still names the customer who was merged into the other one. The bill now belongs to the
  // other, but that is no change to ask its user about.
  const merged = await done(one(sale.edit, { ...paid, as_read: same.as_read }));

  const { record_id } = await done(
    one('node/app/sales/records/sync_prescription_records', { customer_id: remains, records: [page] }),
  );
  const treated = await done(one(sale.edit, { ...paid, record_id, as_read: merged.as_read }));
  await done(other('node/app/sales/records/sync_prescription_records', { customer_id: remains, record_id, is_delete: true }));
  // The form still names the prescription that the colleague has deleted. The bill has to be saved
  // all the same, without a question.
  await done(one(sale.edit, { ...paid, record_id, as_read: treated.as_read }));
});

/**
 * One kind of record that is merged field by field. What the two phones type is sent on top of the
 * whole form, as a screen would send it.
 */
type Fields = {
  save: string;
  /** What makes one, where there is none yet. */
  made?: (shop: Shop) => Json;
  /** As its form sends it back. */
  read: (ask: Ask, ids: Json, shop: Shop) => Promise<Json>;
  /** Two fields, each with what is typed there on the other phone and on this one. */
  typed: [other: Json, own: Json];
};

/**
 * Makes a `read` that picks the record out of a list. An empty `key` means that the reply is
 * itself the list. `body` is spread last, so a kind can put its own search text in place of the
 * empty one.
 */
const among =
  (key: string, path: string, body: Json = {}) =>
  async (ask: Ask, ids: Json, { customer_id }: Shop) => {
    const data = await done(ask(path, { customer_id, search_text: '', ...body }));
    // Only the first id from the reply to the save is used, so that has to be the record's own.
    const [[id, value]] = Object.entries(ids);
    return ((key ? data[key] : data) as Json[]).find((row) => row[id] === value)!;
  };

/**
 * Some pairs in `typed` lie close together on purpose, such as the holder and the number of one
 * bank account: typed on different phones, both must hold.
 */
const fields: Record<string, Fields> = {
  'a customer': {
    save: 'node/app/customers/sync_customer',
    made: () => ({ customer_name: 'Meena', customer_opening_balance: 50 }),
    read: async (ask, ids) => (await done(ask('python/customer/get_customer_details', ids))).customer,
    typed: [
      { customer_mobile_number: '9812345670', customer_opening_balance: 70, business_acc_holder: 'M Rao' },
      { credit_limit: 5000, business_acc_no: '0012' },
    ],
  },
  'a distributor': {
    save: 'node/app/distributor/sync_distributor',
    made: () => ({ distributor_name: 'Amit Agencies', district_id: 1 }),
    read: async (ask, ids) => (await done(ask('python/distributor/get_distributor_details', ids))).distributor,
    typed: [
      { distributor_mobile_number: '9812345670', distributor_opening_balance: 70, district_id: 2 },
      { distributor_email_address: 'a@example.in', distributor_address: 'Shop 5' },
    ],
  },
  'a patient': {
    save: 'node/app/customers/sync_patient',
    made: ({ customer_id }) => ({ customer_id, patient_name: 'Anu' }),
    read: among('patients', 'node/app/customers/search_patients'),
    typed: [{ patient_mobile_number: '9812345670' }, { patient_gender: 'Female' }],
  },
  'an expense party': {
    save: 'node/app/expense/sync_expense_party',
    made: () => ({ party_name: 'Tea Stall', district_id: 1 }),
    read: among('expense_parties', 'node/app/expense/get_expense_parties', { expense_with_gst: false, search_text: 'Tea Stall' }),
    typed: [{ party_contact: '9812345670' }, { party_email: 'a@example.in' }],
  },
  'a wallet': {
    save: 'node/app/cash_and_bank/edit_pay_acc',
    // The wallet is there already, so no `made` gives its id. The saves get it from the form that
    // was read.
    read: async (ask, _, { wallet }) =>
      (await done(ask('python/cash_and_bank/get_pay_acc_detail', { business_payment_account_id: wallet }))).account,
    typed: [{ opening_balance: 700, upi_address: 'counter@practice' }, { payment_account_display_name: 'Counter' }],
  },
  'a batch': {
    save: 'python/stock/update_batch',
    // The row comes from the list of the stock's batches, and `business_user_id` is put beside it,
    // since the form sends that along as well.
    read: async (ask, _, { batch: { batch_id, stock_id }, owner: { business_user_id } }) => {
      const { batches } = await done(ask('python/stock/get_stock_batches', { stock_id }));
      const found = batches.find((row: Json) => row.batch_id === batch_id);
      return { ...found, business_user_id };
    },
    typed: [{ batch_mrp: 9000, batch_expiry_date: '2039-06-01' }, { batch_suggested_retail_price: 800 }],
  },
  'a category': {
    save: 'python/stock/update_stock_category',
    made: () => ({
      category_name: 'Baby Care',
      stock_category_listed_online: false,
      category_image_url: page.record_image_base64,
    }),
    read: among('categories', 'python/stock/get_stock_categories'),
    typed: [{ category_discount: 7 }, { category_description: 'Food and creams' }],
  },
  'a sales route': {
    save: 'node/app/distributor/sync_sale_route',
    // Nothing is typed on this phone at first. So the step for another field checks that an old
    // form leaves the colleague's new name alone.
    made: () => ({ route_name: 'North', area_name: 'Town' }),
    read: among('', 'node/app/distributor/get_sale_routes'),
    typed: [{ route_name: 'South' }, {}],
  },
  'the business profile': {
    save: 'node/app/business/update_business_profile',
    read: async (ask) => (await done(ask('node/app/business/get_business_profile'))).profile,
    typed: [
      { business_cin: 'C1', business_acc_holder: 'M Rao', business_address_line_1: 'Shop 5' },
      { business_name: 'New Name', business_acc_no: '0012', business_address_line_2: 'First floor' },
    ],
  },
  'the receipt printer': {
    save: 'python/business/update_thermal_invoice_settings',
    read: async (ask) => (await done(ask('python/business/get_thermal_invoice_settings'))).thermal_invoice,
    typed: [{ invoice_thermal_auto_cut_paper: false }, { invoice_thermal_receipt_copies: 3 }],
  },
};

for (const [
  name,
  {
    save,
    made,
    read,
    typed: [others, own],
  },
] of Object.entries(fields)) {
  void test(`two who change different fields of ${name} lose nothing, and what is typed last holds`, async () => {
    const shop = await openShop();
    // Who may do all that his colleagues may.
    const [one, other]: Ask[] = [shop.owner.ask, (await server.openBusiness('9000000001')).ask];
    const added = made && (await done(one(save, made(shop))));
    // Some replies hold the id one level down, under `distributor` or `party`. Spreading one that
    // is missing adds nothing, so one expression serves all kinds.
    const ids = added ? idsOf({ ...added, ...added.distributor, ...added.party }) : {};
    // Compares only the fields that are typed in the test, so that other values which a save may
    // change play no part.
    const now = async () => {
      const record = await read(one, ids, shop);
      return Object.fromEntries(Object.keys({ ...others, ...own }).map((field) => [field, record[field]]));
    };
    // Read before the colleague saves and used to the end of the test: it keeps the old values of
    // his fields, like a screen left open.
    const form = await read(one, ids, shop);
    const before = await now();
    await done(other(save, { ...(await read(other, ids, shop)), ...others }));
    // The old form goes back untouched. It matches its own `as_read`, so nothing in it counts as
    // typed and the colleague's values stay, though the form holds others.
    await done(one(save, form));
    assert.deepEqual(await now(), { ...before, ...others }, 'nothing typed');
    // The reply's `as_read` describes the form as it stands, with the old values in the
    // colleague's fields. Sent with the same form again, it keeps those from being taken for
    // typed.
    const { as_read } = await done(one(save, { ...form, ...own }));
    assert.deepEqual(await now(), { ...others, ...own }, 'another field typed');
    // The form is still open, and shows what it did.
    await done(one(save, { ...form, ...own, as_read }));
    assert.deepEqual(await now(), { ...others, ...own }, 'saved again');
    // The colleague's fields are put back to what the open form still shows. For the customer the
    // balance goes 50, 70, 50, and then 70 is typed here: the record holds the 50 that this form
    // knows, so it is saved without a question.
    const again = Object.fromEntries(Object.keys(others).map((field) => [field, before[field]]));
    await done(other(save, { ...(await read(other, ids, shop)), ...again }));
    await done(one(save, { ...form, ...own, ...others, as_read }));
    assert.deepEqual(await now(), { ...own, ...others }, 'the same field typed');
  });
}

// What is typed in a field that nobody reads is lost, and its save says "Success".
const withoutField: [table: string, form: Form, columns: string[]][] = [
  ['customers', customerForm, ['business_id', 'is_deleted', 'merged_into', 'merged_patient_id']],
  ['patients', patientForm, ['is_deleted']],
  ['doctors', doctorForm, ['added_by']],
  ['distributors', distributorForm, ['business_id', 'credit_period', 'is_removed', 'merged_into']],
  ['expense_parties', expensePartyForm, ['business_id', 'is_active', 'created_on', 'modified_on']],
  [
    'businesses',
    profileForm,
    [
      'business_id',
      'business_type_id',
      'device_limit',
      'is_banned',
      'is_registration_chosen',
      'invoice_contact_number',
      'online_store_url',
    ],
  ],
  ['batches', batchForm, ['stock_id', 'distributor_id', 'quantity', 'purchase_with_gst', 'is_deleted']],
];

void test('a form reads all columns of its table but those for which it has no field', () => {
  // A database in memory is enough, since only the columns of its tables are looked at.
  const records = new Records(':memory:');
  for (const [table, { fields }, columns] of withoutField) {
    // The names come in the order of the table, and the comparison minds the order, so the lists
    // above have to keep it. A new column fails here until its form has a field for it or it is
    // listed.
    const all = records.rows<{ name: string }>('SELECT name FROM pragma_table_info(?)', table).map(({ name }) => name);
    assert.deepEqual(
      all.filter((name) => !(name in fields)),
      columns,
      table,
    );
  }
  records.close();
});

void test('what was read of another record says nothing of what was typed', async () => {
  const {
    owner: { ask },
    customer_id,
  } = await openShop();
  // This customer is there only to supply an `as_read` that belongs to another record.
  const { customer_id: other, as_read } = await done(ask('node/app/customers/sync_customer', { customer_name: 'Meena' }));
  assert.notEqual(other, customer_id);
  // The typed name equals the one in the foreign `as_read`. Were the two compared, it would pass
  // for untyped and the old name would stay. As the ids differ, the whole form counts as typed.
  await done(ask('node/app/customers/sync_customer', { customer_id, customer_name: 'Meena', as_read }));
  assert.equal((await done(ask('python/customer/get_customer_details', { customer_id }))).customer.customer_name, 'Meena');
});

void test('a picture that still stands in the form does not come back over the next one', async () => {
  const { owner } = await openShop();
  // All photos of a camera begin alike.
  const photo = (text: string) =>
    `data:image/jpeg;base64,${Buffer.from(`the same long head of every such file ${text}`).toString('base64')}`;
  const save = async (category: Json) =>
    done(owner.ask('python/stock/update_stock_category', { stock_category_listed_online: false, ...category }));
  const read = async (id: number) => {
    const { categories } = await done(owner.ask('python/stock/get_stock_categories'));
    return (categories as Json[]).find(({ business_stock_category_id }) => business_stock_category_id === id)!;
  };
  const { business_stock_category_id: id } = await save({ category_name: 'Baby Care' });
  const form: Json = { ...(await read(id)), category_image_url: photo('one') };
  // The returned `as_read` holds a digest of this picture, not the picture itself. The long common
  // beginning of the photos makes sure that they are told apart by their whole content.
  const { as_read } = await save(form);
  await save({ ...(await read(id)), category_image_url: photo('two') });
  const { category_image_url: second } = await read(id);
  // The form still carries the first photo, and its digest matches `as_read`. So it is not taken
  // for typed: the second photo stays and only the description is new.
  await save({ ...form, category_description: 'Food', as_read });
  const now = await read(id);
  assert.deepEqual([now.category_image_url, now.category_description], [second, 'Food']);
  // Now the picture really is typed, while the record holds one that this form has never seen, so
  // it has to ask. The two saves come from the same user, which makes no difference.
  const third = { ...form, category_image_url: photo('three') };
  const { data } = await owner.ask('python/stock/update_stock_category', { ...third, as_read });
  assert.deepEqual(data.warnings, [{ warning: 'Category image was changed meanwhile. Continue saves yours instead' }]);
  // `data` brings the `as_read` of the question, whose `kept` holds the picture that stands there
  // now. With it the change counts as seen.
  await save({ ...third, ...data });
  assert.notEqual((await read(id)).category_image_url, second);
});

void test('a typed field that somebody else has changed since it was read is asked about, with all other doubts, and his own change is not', async () => {
  const { owner, employee, batch } = await openShop();
  const { ask, business_user_id } = owner;
  // Without its id and its `as_read`, the copy is added as a new batch.
  const { batch_id: _, as_read: __, ...copy } = batch;
  const add = { ...copy, business_user_id, batch_no: 'new1', batch_mrp: 500, batch_sale_rate: 500, number_of_packs: 1 };
  const { batch_id, ...added } = await done(ask('python/stock/add_new_batch', add));
  // It is kept in capitals.
  const form = { ...add, batch_id, batch_no: 'new2', batch_mrp: 510 };
  // The form says "new2" while the record holds "NEW2". `kept` in the reply remembers the stored
  // form, so his own number is not mistaken later for somebody else's change.
  const { as_read } = await done(ask('python/stock/update_batch', { ...form, as_read: added.as_read }));
  const theirs = { ...form, as_read, business_user_id: employee.business_user_id };
  await done(employee.ask('python/stock/update_batch', { ...theirs, batch_mrp: 520 }));

  const typed = { ...form, batch_mrp: 490, overwrite_warning: true };
  const change = 'MRP was changed to 520 meanwhile. Continue makes it 490';
  // Without `overwrite_warning` two warnings come, the changed price first. The same save with the
  // flag, further down, brings only the one about the price.
  const { statuscode, data } = await ask('python/stock/update_batch', { ...typed, overwrite_warning: false, as_read });
  assert.deepEqual([statuscode, data.warnings.length, data.warnings[0].warning], [501, 2, change]);
  // His word on the price says nothing of a change that he has not seen.
  await done(employee.ask('python/stock/update_batch', { ...theirs, as_read: undefined, batch_mrp: 530 }));
  // `data.as_read` has seen the price of 520, but it is 530 by now. The flag answers the other
  // doubt and not this one, so he is asked again with the new figure.
  const next = await ask('python/stock/update_batch', { ...typed, as_read: data.as_read });
  assert.deepEqual(next.data.warnings, [{ warning: change.replace('520', '530') }]);
  await done(ask('python/stock/update_batch', { ...typed, as_read: next.data.as_read }));
});

void test('a right that one admin took away stays so when another one saves his list', async () => {
  const { owner, employee } = await openShop();
  const permission_user_id = employee.business_user_id;
  // `as_read` holds the rights by name, and `permissions` in groups. Both are from before any
  // change, and the list below is built from them each time.
  const { permissions, as_read } = await done(owner.ask('node/app/business_user/get_user_permissions', { permission_user_id }));
  // Sends the full list as it was first read, with only `changes` replaced, as a screen with all
  // its switches would. So the second save again says that `purchase_view` is permitted.
  const save = (changes: Json, more: Json = {}) => {
    const decided = permissions
      .flatMap((group: Json) => group.permissions)
      .map((permission: Json) => ({
        ...permission,
        is_permitted: changes[permission.permission_mapping] ?? permission.is_permitted,
      }));
    return done(
      owner.ask('node/app/business_user/update_user_permissions', {
        permission_user_id,
        permissions: [{ permissions: decided }],
        ...more,
      }),
    );
  };
  await save({ purchase_view: false });
  // The list and its `as_read` agree on `purchase_view`, so that right was not decided here and
  // stays taken away. Only `expense_view` differs from what was read, and it alone is changed.
  await save({ expense_view: false }, { as_read });
  const { user_permissions: now } = await done(owner.ask('node/app/business_user/get_user_permissions', { permission_user_id }));
  assert.deepEqual([as_read.purchase_view, now.purchase_view, now.expense_view], [true, false, false]);
});
