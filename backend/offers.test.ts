/*
 * Checks which batches, quantities and discounts the server offers to a bill, by way of
 * allocation, the list of batches, search and scanned codes. Most tests let openShop find a
 * suitable item, change its stock or settings through ordinary requests and compare the next
 * answers with numbers worked out from the batches first read. These batches are a snapshot: they
 * keep the quantities from before the test's own sales and changes. The sample data is reset
 * before each test.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { startTestServer, type Json } from './testServer.ts';
import { saleAmount } from './trade/billAmounts.ts';

const server = await startTestServer();
after(() => server.close());
// The tests sell, expire and delete batches, so each has to begin with fresh stock and not with
// what the one before left.
beforeEach(() => server.practice('reset'));

/**
 * Batches are offered for the same day on which sellWhole bills them.
 */
const invoice_date = '2026-12-30';

/** An item with at least two batches that can be sold, of the sample pharmacy or the sample distributor. */
async function openShop(mobile_number: string) {
  // The rest of what openBusiness gives is spread into the requests that update a batch.
  const { ask, ...user } = await server.openBusiness(mobile_number);
  const offered = async (stock_id: number, changes: Json = {}): Promise<Json[]> =>
    (await ask('python/stock/get_stock_batches', { stock_id, invoice_date, ...changes })).data.batches;
  // The loop ends only with a find, so the sample data must hold such an item for each number used
  // here.
  for (let page_no = 1; ; page_no++) {
    const request = { page_no, search_text: '', stock_filters: [], sort_filter: {} };
    for (const { stock_id } of (await ask('node/app/stocks/get_stocks', request)).data.stocks) {
      const batches = await offered(stock_id);
      const whole = batches.filter((batch) => !batch.is_expired && batch.number_of_packs > 1);
      // All batches have to qualify, not just two, so that the tests can take the first and the
      // second without a further look. An item with three batches, one of them expired, has 2
      // against 3 and is passed over.
      if (whole.length > 1 && whole.length === batches.length) return { ask, user, offered, stock_id, batches };
    }
  }
}

/** Bills all there is of some batches to the customer 1. */
async function sellWhole(ask: (path: string, body: Json) => Promise<Json>, batches: Json[]): Promise<number> {
  // Packs and loose units are both taken: of a batch with 5 packs and 3 units nothing stays
  // behind. The rest of the batch's record goes along unchanged.
  const products_sold = batches.map((batch) => ({
    ...batch,
    qty_packs: batch.number_of_packs,
    qty_units: batch.loose_units,
    sale_transaction_rate: batch.batch_mrp,
  }));
  const sold = await ask('python/sale/add_sale', {
    customer_id: 1,
    sale_is_challan: true,
    sale_with_gst: true,
    sale_invoice_date: invoice_date,
    sale_invoice_amount: saleAmount(products_sold as never, true, true),
    products_sold,
    return_adjustments: [],
    payments: [],
  });
  // Stops here with the server's own message, before a test goes on with a bill that does not
  // exist.
  assert.equal(sold.statuscode, 200, sold.message);
  return sold.data.sale_id;
}

void test('a quantity is spread from the chosen batch on; one already billed comes with its whole new quantity', async () => {
  const { ask, user, batches } = await openShop('9000000001');
  const [first, second] = batches;
  // The chosen batch is the second, so the order of the shares shows that spreading begins there
  // and not at the head of the list.
  const allocate = async (units: number, existing_batches: Json[] = []) =>
    (await ask('python/stock/allocate_batches', {
      batch_order: 'FIFO',
      req_product: { batch_id: second.batch_id, qty_packs: 0, qty_units: units, stock_batches: batches },
      existing_batches,
    })) as Json;
  // Counts in units, so that the split into packs does not matter: 2 packs of 10 and 3 units are
  // 23.
  const shares = (reply: Json) =>
    reply.data.batches.map((batch: Json) => [batch.batch_id, batch.qty_packs * batch.batch_primary_pack + batch.qty_units]);

  const units: number = second.available_for_sale;
  // Three more than the second batch holds: it gives all it has, and the first one gives the 3.
  assert.deepEqual(shares(await allocate(units + 3)), [
    [second.batch_id, units],
    [first.batch_id, 3],
  ]);
  // The bill has the first batch on two lines with one unit each. The answer names it once with 5,
  // the 2 already billed and the 3 new ones, so a caller replaces its lines and does not add to
  // them.
  const billed = [1, 1].map((qty_units) => ({ batch_id: first.batch_id, qty_packs: 0, qty_units }));
  assert.deepEqual(shares(await allocate(units + 3, billed)), [
    [second.batch_id, units],
    [first.batch_id, 5],
  ]);
  assert.match((await allocate(1e6)).message, /Not enough stock/);

  // What has expired is sold only by who asks for it.
  const expired = { ...user, ...first, batch_expiry_date: '2025-01-01', overwrite_warning: true };
  assert.equal((await ask('python/stock/update_batch', expired)).statuscode, 200);
  // One unit beyond the second batch would have to come from the expired first one, so the request
  // is refused as a whole.
  assert.match((await allocate(units + 1)).message, /Not enough stock/);
  // Puts the old expiry date back, because the steps below need the first batch again.
  assert.equal((await ask('python/stock/update_batch', { ...user, ...first, as_read: undefined })).statuscode, 200);

  // A pack from which the bill takes one unit is no whole one any more.
  await ask('node/app/stocks/settings/update_stock_settings', {
    stock_ids: [second.stock_id],
    update_is_loose_billing_disabled: true,
    is_loose_billing_disabled: true,
  });
  // A billed unit comes from the loose ones if there are any, else it opens a pack. With 5 packs
  // and no loose unit 4 stay whole; with 3 loose units all 5 do.
  const [pack, whole] = [second.batch_primary_pack, second.number_of_packs - (second.loose_units > 0 ? 0 : 1)];
  const opened = [{ batch_id: second.batch_id, qty_packs: 0, qty_units: 1 }];
  // With packs of 10 and 4 whole ones, 50 units are asked for. The second batch gives 40 besides
  // its billed unit, which makes 41, and the first gives the last pack of 10.
  assert.deepEqual(shares(await allocate((whole + 1) * pack, opened)), [
    [second.batch_id, 1 + whole * pack],
    [first.batch_id, pack],
  ]);

  await ask('python/stock/delete_batch', { batch_id: second.batch_id });
  // The request still names the deleted batch. The other one steps in, and the answer has to say
  // so.
  const moved = await allocate(pack);
  assert.deepEqual(shares(moved), [[first.batch_id, pack]]);
  assert.equal(moved.data.allocation_response, `Billed from another batch: ${first.batch_no}`);
});

void test('a patient gets his discount, else his customer does, within the limits and only where it makes the goods cheaper', async () => {
  const { ask, user, offered, stock_id, batches } = await openShop('9000000001');
  const [first] = batches;
  const customer = { customer_name: 'Vanya', customer_discount: 10 };
  const { customer_id } = (await ask('node/app/customers/sync_customer', customer)).data;
  const patient = { customer_id, patient_name: 'Ona', patient_discount: 20 };
  const { patient_id } = (await ask('node/app/customers/sync_patient', patient)).data;
  // A share of 0.85 sets the sale rate 15 percent below the printed price; the rate is rounded to
  // hundredths.
  const sellAt = (share: number) =>
    ask('python/stock/update_batch', {
      ...user,
      ...first,
      as_read: undefined,
      batch_sale_rate: Math.round(first.batch_mrp * share * 100) / 100,
    });
  const limit = (max_sale_discount: number) =>
    ask('node/app/stocks/settings/update_stock_settings', {
      stock_ids: [stock_id],
      max_sale_discount,
      update_max_sale_discount: true,
    });
  const discountFor = async (buyer: Json) => (await offered(stock_id, buyer))[0].sale_transaction_item_discount;
  // Four buyers in a fixed order: nobody, the customer, the customer with patient 0, and the
  // customer with his patient. A 0 has to count as no patient.
  const discounts = () =>
    Promise.all([{}, { customer_id }, { customer_id, patient_id: 0 }, { customer_id, patient_id }].map(discountFor));

  await sellAt(1);
  // The patient's 20 takes the place of his customer's 10; the two are not added.
  assert.deepEqual(await discounts(), [undefined, 10, 10, 20]);
  // Whoever becomes his patient gets no more than before.
  const { customer_id: friend } = (await ask('node/app/customers/sync_customer', { customer_name: 'Friend' })).data;
  await ask('node/app/customers/convert_customers_to_patients', { customer_id, converting_customers: [{ customer_id: friend }] });
  // The friend now belongs to a customer with 10 percent, but that discount does not pass to him.
  assert.equal(await discountFor({ customer_id: friend }), undefined);
  await sellAt(0.85);
  // At a printed price of 100 the goods already sell for 85. The customer's 10 percent would make
  // them 90 and falls away; the patient's 20 percent makes 80 and stays.
  assert.deepEqual(await discounts(), [undefined, undefined, undefined, 20]);
  await limit(16);
  // The limit cuts 20 to 16, and 84 is still less than 85.
  assert.deepEqual(await discounts(), [undefined, undefined, undefined, 16]);
  const category = { category_name: 'Evening', category_discount: 10, stock_category_listed_online: false };
  const { business_stock_category_id } = (await ask('python/stock/add_stock_category', category)).data;
  await ask('python/stock/update_stocks', { stock_id, business_stock_category_id });
  // The category's 10 percent fails against the reduced rate just as the customer's did.
  assert.deepEqual(await discounts(), [undefined, undefined, undefined, 16]);
  await sellAt(1);
  // Back at the printed price the category's discount reaches even a sale without a customer.
  assert.deepEqual(await discounts(), [10, 10, 10, 16]);
  await ask('python/stock/update_stocks', { stock_id, stock_item_discount: 12 });
  // The item's own 12 now stands where the 10 of category or customer stood; the patient keeps his
  // 16.
  assert.deepEqual(await discounts(), [12, 12, 12, 16]);

  const { product } = (await ask('node/app/medicines/get_medicine_details', { medicine_id: first.medicine_id })).data;
  const scan = { search_text: String(product.barcode), barcode: String(product.barcode), customer_id, patient_id };
  assert.equal((await ask('python/medicine/search_medicines_for_sale', scan)).data.batches[0].sale_transaction_item_discount, 16);
});

void test('a distributor bills packs: the billed ones first, then the free ones, on top of those that the bill has', async () => {
  const { ask, batches } = await openShop('9000000102');
  const [first, second] = batches;
  const packs: number = first.available_for_sale;
  const { data } = await ask('python/stock/allocate_batches', {
    batch_order: 'FIFO',
    req_product: { batch_id: first.batch_id, sale_transaction_quantity: packs - 1, sale_transaction_free_quantity: 3 },
    existing_batches: [{ batch_id: second.batch_id, sale_transaction_quantity: 1, sale_transaction_free_quantity: 1 }],
  });
  // Say the first batch has 10 packs, and 9 billed and 3 free ones are wanted. It gives 9 and 1.
  // The 2 free packs left over join the second batch's 1 and 1, which makes 1 and 3.
  assert.deepEqual(
    data.batches.map((batch: Json) => [batch.batch_id, batch.sale_transaction_quantity, batch.sale_transaction_free_quantity]),
    [
      [first.batch_id, packs - 1, 1],
      [second.batch_id, 1, 3],
    ],
  );
});

void test('a sale is offered what can be sold, first what expires first, and what it holds itself', async () => {
  const { ask, offered, stock_id, batches } = await openShop('9000000001');
  const [first] = batches;
  const expiries = batches.map((batch) => batch.batch_expiry_date as string);
  // Dates written year first sort rightly as text. The sorted copy matters: sorting in place would
  // compare the list with itself.
  assert.deepEqual(expiries, expiries.toSorted());
  const lifo = await offered(stock_id, { batch_order: 'LIFO' });
  assert.equal(lifo[0].batch_expiry_date, expiries.at(-1));

  const sale_id = await sellWhole(ask, [first]);
  const ids = (list: Json[]) => list.map(({ batch_id }) => batch_id as number);
  assert.ok(!ids(await offered(stock_id)).includes(first.batch_id));
  assert.ok(ids(await offered(stock_id, { show_zero_qty_batches: true })).includes(first.batch_id));
  // With its own sale_id a bill sees what it has taken as still available, so that it can be
  // edited without losing its lines.
  const own = async () =>
    (await offered(stock_id, { sale_id })).find(({ batch_id }) => batch_id === first.batch_id)?.available_for_sale as number;
  assert.equal(await own(), first.available_for_sale);

  await ask('python/stock/delete_batch', { batch_id: first.batch_id });
  // Even a deleted batch stays open to the bill that already holds it.
  assert.equal(await own(), first.available_for_sale);
  const allocate = async (qty_units: number) => {
    const req_product = { batch_id: first.batch_id, qty_packs: 0, qty_units };
    return ids(
      (await ask('python/stock/allocate_batches', { batch_order: 'FIFO', req_product, existing_batches: [], sale_id })).data
        .batches,
    );
  };
  assert.deepEqual(await allocate(first.available_for_sale), [first.batch_id]);
  // One unit more than the bill has taken goes on to the next batch.
  assert.deepEqual(await allocate(first.available_for_sale + 1), [first.batch_id, batches[1].batch_id]);
});

void test('the last packs of a product are found by the bill that has taken them, and by no other', async () => {
  const { ask, batches } = await openShop('9000000001');
  const { medicine_id } = batches[0];
  const { medicine_name: search_text } = (await ask('node/app/medicines/get_medicine_details', { medicine_id })).data.product;
  // Nothing of the product is left now except for this one bill.
  const sale_id = await sellWhole(ask, batches);
  for (const [path, request] of [
    ['python/medicine/search_medicines_for_sale', { search_text, is_in_stock: true }],
    ['node/app/medicines/search_medicines', { customer_id: 1, context: 'sale' }],
  ] as const) {
    const isFound = async (bill: Json) =>
      ((await ask(path, { ...request, ...bill })).data.medicines as Json[]).find((found) => found.medicine_id === medicine_id)
        ?.is_stock_in_out;
    // A false is not the same as undefined here: without the bill the product must still be
    // listed, but marked as out of stock.
    assert.deepEqual([await isFound({}), await isFound({ sale_id })], [false, true], path);
  }
});

void test('a scanned code brings one pack of a whole batch, or the units that are left, or says why not', async () => {
  const { ask, user, batches } = await openShop('9000000001');
  const { product } = (await ask('node/app/medicines/get_medicine_details', { medicine_id: batches[0].medicine_id })).data;
  assert.equal(product.non_expired_batch_count, batches.length);
  const scan = (barcode: string, existing_batches: Json[] = [], bill: Json = {}) =>
    ask('python/medicine/search_medicines_for_sale', {
      search_text: barcode,
      barcode,
      is_in_stock: true,
      existing_batches,
      ...bill,
    });
  const { data } = await scan(String(product.barcode));
  assert.equal(data.batches.length, 1);
  assert.deepEqual([data.batches[0].batch_id, data.batches[0].qty_packs], [batches[0].batch_id, 1]);
  assert.equal(data.batches[0].medicine_name, product.medicine_name);
  assert.notEqual((await scan('12345678')).statuscode, 200);
  const billed = batches.map(({ batch_id, number_of_packs }) => ({ batch_id, qty_packs: number_of_packs, qty_units: 0 }));
  // All packs of the first batch are on the bill, so the whole pack comes from the second, even if
  // loose units of the first are left.
  assert.equal((await scan(String(product.barcode), billed.slice(0, 1))).data.batches[0].batch_id, batches[1].batch_id);
  const all = billed.map((taken, index) => ({ ...taken, qty_units: batches[index].loose_units }));
  const used = await scan(String(product.barcode), all);
  assert.match(`${used.statuscode} ${used.message}`, /^500 .* is out of stock$/);
  // Leaves three units unbilled. Without loose units the count goes below zero: 5 packs and -3
  // units also stand for three less than everything.
  const last = { ...all[0], qty_units: all[0].qty_units - 3 };
  const { qty_packs, qty_units } = (await scan(String(product.barcode), [last, ...all.slice(1)])).data.batches[0];
  assert.deepEqual([qty_packs, qty_units], [0, 3]);
  await ask('node/app/stocks/settings/update_stock_settings', {
    stock_ids: [batches[0].stock_id],
    update_is_loose_billing_disabled: true,
    is_loose_billing_disabled: true,
  });
  // Three units are still there, but with loose billing off they cannot be sold.
  assert.match((await scan(String(product.barcode), [last, ...all.slice(1)])).message, /is out of stock$/);

  // The shop's own code can be short, or begin with zeros.
  const name = (stock_id: number) =>
    ask('node/app/stocks/settings/update_stock_settings', { stock_ids: [stock_id], update_barcode: true, barcode: 1234567 });
  assert.equal((await name(batches[0].stock_id)).statuscode, 200);
  assert.match((await name(batches[0].stock_id + 1)).message, /^This barcode is that of/);
  // The code was saved as a number of seven digits; a scanner's leading zero must not keep it from
  // being found.
  assert.equal((await scan('01234567')).data.batches[0].medicine_id, product.medicine_id);

  for (const batch of batches) {
    const expired = { ...user, ...batch, as_read: undefined, batch_expiry_date: '2025-01-01', overwrite_warning: true };
    assert.equal((await ask('python/stock/update_batch', expired)).statuscode, 200);
  }
  // The bill's date decides, not today's: a batch dated 1 January can be sold through the 31st and
  // no longer on 1 February.
  const scanOn = async (invoice_date: string) => (await scan('01234567', [], { invoice_date })).message;
  assert.equal(await scanOn('2025-01-31'), 'Success');
  assert.match(await scanOn('2025-02-01'), / is expired$/);
});
