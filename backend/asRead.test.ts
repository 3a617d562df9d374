import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { today } from './books.ts';
import { startTestServer, type Json } from './testServer.ts';
import { saleAmount } from './trade/billAmounts.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

type Ask = (path: string, body?: Json) => Promise<Json>;

/** The owner's phone, and that of his employee, who may do what these tests need. */
async function openShop() {
  const [owner, employee] = [await server.openBusiness('9000000001'), await server.openBusiness('9000000101')];
  const permissions = ['purchase_view', 'expense_view', 'cash_and_bank_view', 'stock_edit'].map((permission_mapping) => ({
    permission_mapping, is_permitted: true,
  }));
  await owner.ask('node/app/business_user/update_user_permissions', {
    permission_user_id: employee.business_user_id, permissions: [{ permissions }],
  });
  const { customer_id } = (await owner.ask('node/app/customers/sync_customer', { customer_name: 'Ravi Kumar' })).data;
  const { stocks } = (await owner.ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} })).data;
  const { stock_id } = stocks.find((stock: Json) => stock.stock_qty_packs > 20 && stock.expired_batches_count === 0);
  const [batch] = (await owner.ask('python/stock/get_stock_batches', { stock_id })).data.batches;
  return { owner, employee, customer_id, batch };
}
type Shop = Awaited<ReturnType<typeof openShop>>;

const done = async (reply: Promise<Json>): Promise<Json> => {
  const { statuscode, message, data } = await reply;
  assert.equal(statuscode, 200, `${message} ${JSON.stringify(data)}`);
  return data;
};

type Whole = {
  id: string;
  add: string;
  edit: string;
  read: string;
  remove: string;
  removal?: Json;
  /** As it is made, as the other phone changes it, and as that does again. */
  versions: (shop: Shop) => Json[];
  told: RegExp;
};

const cash = (payment_amount: number) => [{ payment_amount, payment_account_type_id: 1, payment_date: today() }];
const sold = ({ batch, customer_id }: Shop, qty_packs: number, payments: Json[] = [{}], more: Json = {}): Json => {
  const line = { ...batch, qty_packs, qty_units: 0, sale_transaction_rate: batch.batch_mrp, sale_transaction_item_discount: 0 };
  return {
    customer_id, sale_with_gst: true, sale_invoice_date: today(), sale_invoice_amount: saleAmount([line as never], true, true),
    products_sold: [line], return_adjustments: [], payments, ...more,
  };
};
const bought = (purchase_transaction_quantity: number, more: Json = {}): Json => ({
  distributor: { distributor_id: 2 }, purchase_with_gst: true, purchase_invoice_no: 'X 1', purchase_invoice_date: today(),
  purchase_invoice_amount: purchase_transaction_quantity * 112, return_adjustments: [], payments: null, ...more,
  products_purchased: [{
    medicine_id: 1, batch_no: 'NEW1', batch_expiry_date: '2039-05-01', batch_mrp: 140, batch_primary_pack: 10, batch_gst_rate: 12,
    hsn_code: '30049099', purchase_transaction_rate: 100, purchase_transaction_quantity,
  }],
});
const spent = (rate: number, more: Json = {}): Json => ({
  products: [{ expense_item_name: 'Tea', expense_transaction_quantity: 1, expense_transaction_rate: rate }], party_id: 1,
  expense_with_gst: false, expense_amount: rate, expense_round_off: 0, expense_no: '1', expense_category_id: 3, expense_date: today(),
  payment_date: `${today()} 10:00:00`, business_payment_account_id: 1, ...more,
});

const wholes: Record<string, Whole> = {
  'a sale': {
    id: 'sale_id', add: 'python/sale/add_sale', edit: 'python/sale/edit_sale', read: 'python/sale/get_sale_details', remove: 'python/sale/delete_sale',
    versions: (shop) => [sold(shop, 1), sold(shop, 3, cash(50)), sold(shop, 4, cash(60.5))],
    told: /^Nilesh Gaikwad changed this at \d+:\d\d [ap]m: 3 packs instead of 1, ₹50 paid in cash\. Continue deletes that payment$/,
  },
  'a challan that was invoiced': {
    id: 'sale_id', add: 'python/sale/add_sale', edit: 'python/sale/edit_sale', read: 'python/sale/get_sale_details', remove: 'python/sale/delete_sale',
    versions: (shop) => [sold(shop, 1, [{}], { sale_is_challan: true }), sold(shop, 1, cash(50)), sold(shop, 2)],
    told: /: invoiced instead of a challan, ₹50 paid in cash\. Continue deletes that payment$/,
  },
  'a purchase': {
    id: 'purchase_id', add: 'python/purchase/add_purchase', edit: 'python/purchase/edit_purchase', read: 'python/purchase/get_purchase_details',
    remove: 'python/purchase/delete_purchase',
    versions: () => [bought(5), bought(7, { purchase_invoice_date: '2026-12-02' }), bought(8)],
    told: /: dated 2 Dec instead of \d+ \w+, 7 packs instead of 5(\. Continue undoes that)?$/,
  },
  'an expense': {
    id: 'expense_id', add: 'node/app/expense/sync_expense', edit: 'node/app/expense/sync_expense', read: 'node/app/expense/get_expense_details',
    remove: 'node/app/expense/sync_expense', removal: { is_delete: true },
    versions: () => [spent(30), spent(300), spent(31)],
    told: /^Nilesh Gaikwad .*m: at ₹300 instead of ₹30, ₹300 paid in cash instead of ₹30 paid in cash/,
  },
};

for (const [name, { id, add, edit, read, remove, removal, versions, told }] of Object.entries(wholes)) {
  void test(`${name} is not overwritten or deleted by who has not seen its last change`, async () => {
    const shop = await openShop();
    const [one, other]: Ask[] = [shop.owner.ask, shop.employee.ask];
    const [made, changed, changedAgain] = versions(shop);
    const added = await done(one(add, { ...made, overwrite_warning: true }));
    const ids = { [id]: added[id] };
    const readBy = async (ask: Ask) => (await done(ask(read, ids))).as_read as Json;
    const seen = await readBy(one);
    assert.deepEqual(added.as_read, seen);
    const changeBy = async (content: Json) => done(other(edit, { ...content, ...ids, as_read: await readBy(other), overwrite_warning: true }));
    await changeBy(changed);

    const [keeps, deletes] = [[edit, { ...made, ...ids }], [remove, { ...removal, ...ids }]] as const;
    const questions: Json[] = [];
    for (const [path, body] of [keeps, deletes]) {
      for (const overwrite_warning of [false, true]) {
        const { statuscode, data } = await one(path, { ...body, as_read: seen, overwrite_warning });
        assert.equal(statuscode, 501);
        assert.match(data.warnings[0].warning, told);
        questions.push(data);
      }
    }
    const now = await readBy(one);
    for (const { as_read } of questions) assert.deepEqual(as_read, now);

    // Whoever has seen the first change has not seen the next.
    await changeBy(changedAgain);
    const next = await one(edit, { ...made, ...ids, as_read: now, overwrite_warning: true });
    assert.equal(next.statuscode, 501);
    const kept = await done(one(edit, { ...made, ...ids, as_read: next.data.as_read, overwrite_warning: true }));
    // His own changes are nothing to ask about, nor is the same typed on both phones.
    const own = await done(one(edit, { ...changed, ...ids, as_read: kept.as_read, overwrite_warning: true }));
    await done(one(edit, { ...changed, ...ids, as_read: kept.as_read, overwrite_warning: true }));
    await done(one(remove, { ...removal, ...ids, as_read: own.as_read }));
    assert.notEqual((await one(edit, { ...made, ...ids, as_read: own.as_read })).statuscode, 501);
  });
}

type Fields = {
  id: string;
  save: string;
  /** Makes one, and gives what its form sends back. */
  add: (ask: Ask, shop: Shop) => Promise<Json>;
  read: (ask: Ask, ids: Json) => Promise<Json>;
  /** Two fields, each with what is typed there on the other phone and on this one. */
  typed: [other: Json, own: Json];
};

const fields: Record<string, Fields> = {
  'a customer': {
    id: 'customer_id', save: 'node/app/customers/sync_customer',
    add: (ask) => done(ask('node/app/customers/sync_customer', { customer_name: 'Meena', customer_opening_balance: 50 })),
    read: async (ask, ids) => (await done(ask('python/customer/get_customer_details', ids))).customer,
    typed: [{ customer_mobile_number: '9812345670', customer_opening_balance: 70 }, { credit_limit: 5000 }],
  },
  'a distributor': {
    id: 'distributor_id', save: 'node/app/distributor/sync_distributor',
    add: async (ask) => (await done(ask('node/app/distributor/sync_distributor', { distributor_name: 'Amit Agencies', district_id: 1 }))).distributor,
    read: async (ask, ids) => (await done(ask('python/distributor/get_distributor_details', ids))).distributor,
    typed: [{ distributor_mobile_number: '9812345670', distributor_opening_balance: 70 }, { distributor_email_address: 'a@example.in' }],
  },
};

for (const [name, { id, save, add, read, typed: [others, own] }] of Object.entries(fields)) {
  void test(`two who change different fields of ${name} lose nothing, and of the same one the last holds`, async () => {
    const shop = await openShop();
    const [one, other]: Ask[] = [shop.owner.ask, shop.employee.ask];
    const ids = { [id]: (await add(one, shop))[id] };
    const now = async () => {
      const record = await read(one, ids);
      return Object.fromEntries(Object.keys({ ...others, ...own }).map((field) => [field, record[field]]));
    };
    const form = await read(one, ids);
    const before = await now();
    await done(other(save, { ...(await read(other, ids)), ...others }));
    await done(one(save, form));
    assert.deepEqual(await now(), { ...before, ...others }, 'nothing typed');
    const { as_read } = await done(one(save, { ...form, ...own }));
    assert.deepEqual(await now(), { ...others, ...own }, 'another field typed');
    // The form is still open, and shows what it did.
    await done(one(save, { ...form, ...own, as_read }));
    assert.deepEqual(await now(), { ...others, ...own }, 'saved again');
    const again = Object.fromEntries(Object.keys(others).map((field) => [field, before[field]]));
    await done(other(save, { ...(await read(other, ids)), ...own, ...again }));
    await done(one(save, { ...form, ...others, as_read }));
    assert.deepEqual(await now(), { ...before, ...others }, 'the same field typed');
  });
}
