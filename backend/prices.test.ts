/*
 * Checks which prices and discounts the server accepts from an employee, with his employer beside
 * him to change settings and to do what he may not. `openShop` logs both in and returns helpers:
 * `offer` reads a batch, `bill` makes a sale of it, and `save` sends that as either of them. The
 * tests mostly compare status codes, 200 for accepted and 403 for refused. The records are reset
 * before each test, but within a test bills, limits and prices build on one another, so the order
 * of the steps counts.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { startTestServer, type Json } from './testServer.ts';
import { saleAmount } from './trade/billAmounts.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

/** Somebody whose discounts are locked, the owner beside him, and an item with a batch to sell. */
async function openShop(owner: string, seller: string, isRetailer: boolean) {
  const [boss, { ask, business_user_id }] = [await server.openBusiness(owner), await server.openBusiness(seller)];
  const list = { page_no: 1, search_text: '', stock_filters: [], customer_filters: [], sort_filter: {} };
  // Takes the first batch of the item. The customer matters, since the discount offered with the
  // batch depends on him.
  const offer = async (stock_id: number, customer_id = 0): Promise<Json> =>
    (await ask('python/stock/get_stock_batches', { stock_id, customer_id, invoice_date: '2026-12-30' })).data.batches[0];
  const { stocks } = (await ask('node/app/stocks/get_stocks', list)).data;
  // One test saves many bills of the same item, so it needs some packs in stock, and no expired
  // batches among them.
  const { stock_id } = stocks.find((stock: Json) => stock.number_of_packs > 9 && !stock.expired_batches_count) as Json;
  const { customers } = (await ask('node/app/customers/get_customers', list)).data;

  /** What the seller's own phone would send for one pack. */
  const bill = (batch: Json, changes: Json, rest: Json = {}): Json => {
    // Later fields win: the batch first, then one pack without discount, then what the test
    // changes.
    const line = {
      ...batch,
      qty_packs: 1,
      qty_units: 0,
      sale_transaction_quantity: 1,
      sale_transaction_item_discount: 0,
      sale_scheme_percent: null,
      ...changes,
    };
    // The amount is worked out from the finished line, so a changed price comes with a sum that
    // suits it, and a refusal is about the price. `rest` comes last and can replace each of these
    // fields.
    return {
      customer_id: 0,
      sale_with_gst: true,
      sale_is_challan: true,
      products_sold: [line],
      return_adjustments: [],
      payments: [],
      sale_invoice_amount: saleAmount([line as never], isRetailer, true),
      ...rest,
    };
  };
  const kind = isRetailer ? 'sale' : 'distribution_sale';
  // A `sale_id` in the body makes it a correction of that bill, otherwise a new bill is added.
  const save = (by: typeof ask, body: Json) => by(`python/sale/${body.sale_id ? 'edit' : 'add'}_${kind}`, body);
  return { boss, ask, business_user_id, offer, stock_id, customers: customers as Json[], bill, save };
}

void test('with locked discounts a pharmacy sells at what the batch is offered for, or was billed with', async () => {
  const { boss, ask, offer, stock_id, customers, bill, save } = await openShop('9000000001', '9000000101', true);
  const [customer] = customers;
  const { customer_id } = customer;
  // The owner gives this customer 10 %, which the next offer for him must show.
  await boss.ask('node/app/customers/sync_customer', { ...customer, customer_discount: 10 });
  const batch = await offer(stock_id);
  const rate: number = batch.batch_sale_rate;
  assert.equal((await offer(stock_id, customer_id)).sale_transaction_item_discount, 10);
  const patient = { customer_id, patient_name: 'Ona', patient_discount: 20 };
  const { patient_id } = (await boss.ask('node/app/customers/sync_patient', patient)).data;
  // The price after a discount on the MRP, rounded to two decimals: 10 % off 200 gives 180.
  const at = (percent: number) => ({ sale_transaction_rate: Math.round(batch.batch_mrp * (100 - percent)) / 100 });

  const refusal = /^Your discounts are locked: The discount on .* cannot be more than [\d.]+ %$/;
  // What is changed in the line, what in the bill, and the reason for a refusal, or null where it
  // must be accepted. The same 10 % is refused without a customer and accepted with the one who
  // has it. 20 % needs the patient, and falls back to the customer's 10 when `patient_id` is 0.
  const cases: [Json, Json, RegExp | null][] = [
    [{ sale_transaction_rate: rate }, {}, null],
    [{ sale_transaction_rate: 1 }, {}, refusal],
    [{ sale_transaction_rate: batch.batch_mrp }, {}, null],
    [at(10), {}, refusal],
    [at(10), { customer_id }, null],
    // Of each only what he gets himself, whoever was chosen before.
    [at(20), { customer_id, patient_id }, null],
    [at(20), { customer_id, patient_id: 0 }, refusal],
    [{ sale_transaction_rate: rate }, { custom_charge: -20 }, /A charge cannot be below/],
  ];
  for (const [line, rest, reason] of cases) {
    const { statuscode, message } = await save(ask, bill(batch, line, rest));
    assert.equal(statuscode, reason ? 403 : 200, `${JSON.stringify([line, rest])}: ${message}`);
    if (reason) assert.match(message, reason);
  }

  // All at once: whoever chooses another customer late has a whole bill to look through.
  const wrong = bill(batch, { sale_transaction_rate: 1 }, { custom_charge: -20 });
  // The pattern finds the heading, the charge and the line's discount once each and in this order,
  // so one reply names both faults of the bill. `doubts` is undefined, as a refusal brings no
  // data.
  const { data: doubts, message: reasons } = await save(ask, wrong);
  assert.deepEqual(
    [doubts, (reasons as string).match(/ locked|charge|discount on/g)],
    [undefined, [' locked', 'charge', 'discount on']],
  );

  // A saved line keeps its price, whoever gets the bill. It becomes no cheaper, and gives its price to no other batch.
  const { sale_id } = (await save(boss.ask, bill(batch, { sale_transaction_rate: 7 }, { custom_charge: -2 }))).data;
  // The employee corrects the bill that the owner saved at 7, with a number of packs and a price
  // of his choice.
  const corrected = async (packs: number, sale_transaction_rate: number, rest: Json = {}) =>
    (await save(ask, bill(batch, { qty_packs: packs, sale_transaction_rate }, { sale_id, ...rest }))).statuscode as number;
  // Without its id and under another number, the copy becomes a second batch of the same item.
  const other = { ...batch, batch_id: undefined, batch_no: 'OTHER', number_of_packs: 9, business_user_id: boss.business_user_id };
  const { batch_id } = (await boss.ask('python/stock/add_new_batch', other)).data.batch_detail;
  const moved = bill(batch, { batch_id, sale_transaction_rate: 7 }, { sale_id });
  // A price of 6 is below the saved 7, and the other batch has no saved price to lean on. Both are
  // refused, so the bill is still the owner's when the next line corrects it.
  assert.deepEqual([await corrected(1, 6), (await save(ask, moved)).statuscode], [403, 403]);
  // The owner's charge of -2 may stay as well, although the employee could not give one of -20 on
  // a new bill.
  assert.deepEqual([await corrected(2, 7, { custom_charge: -2 }), await corrected(1, 7, { customer_id })], [200, 200]);
});

void test("with locked discounts a distributor's salesman sets price, scheme and free packs, but no discount beyond the customer's", async () => {
  const { boss, ask, offer, stock_id, customers, bill, save } = await openShop('9000000102', '9000000103', false);
  const batch = await offer(stock_id);
  const sale_transaction_rate: number = batch.batch_price_to_retailer;
  // Starts from the batch's price to retailers, which `line` can replace, and sends the bill as
  // the employee unless `by` says otherwise.
  const sell = async (line: Json, rest: Json = {}, by = ask) =>
    await save(by, bill(batch, { sale_transaction_rate, ...line }, rest));
  // A lower price, a scheme and free packs are all open to him. The discount field below is what
  // the lock is about.
  for (const open of [
    { sale_transaction_rate: sale_transaction_rate - 1 },
    { sale_scheme_quantity: 10, sale_scheme_free_quantity: 10, sale_scheme_percent: 50 },
    { sale_transaction_quantity: 2, sale_transaction_free_quantity: 2 },
  ])
    assert.equal((await sell(open)).statuscode, 200);
  assert.match(
    (await sell({ sale_transaction_item_discount: 3 })).message,
    /^Your discounts are locked: The discount on .* cannot be more than 0 %$/,
  );
  // `data` has the id of the owner's bill. Given as `rest`, it turns the next attempts into
  // corrections of it, where 3 % may stay but not become 4.
  const { data } = await sell({ sale_transaction_item_discount: 3 }, {}, boss.ask);
  const again = async (discount: number) => (await sell({ sale_transaction_item_discount: discount }, data)).statuscode as number;
  assert.deepEqual([await again(4), await again(3)], [403, 200]);

  const { customer_id } = customers[0];
  await boss.ask('node/app/customers/sync_customer', { ...customers[0], customer_discount: 8 });
  // The product's limit, and the discount that then reaches a customer with 8 %. A limit of 0 does
  // not cut anything, so he gets 8. With 6 he gets 6, the smaller of the two.
  for (const [max_sale_discount, given] of [
    [0, 8],
    [6, 6],
  ]) {
    await boss.ask('node/app/stocks/settings/update_stock_settings', {
      stock_ids: [stock_id],
      update_max_sale_discount: true,
      max_sale_discount,
    });
    // Without a customer the offer names no discount at all, not a 0.
    assert.deepEqual(
      [await offer(stock_id), await offer(stock_id, customer_id)].map((each) => each.sale_transaction_item_discount),
      [undefined, given],
    );
    const sells = async (discount: number) =>
      (await sell({ sale_transaction_item_discount: discount }, { customer_id })).statuscode as number;
    // One percent more than was offered is refused: 9 in the first round, 7 in the second.
    assert.deepEqual([await sells(given), await sells(given + 1)], [200, 403]);
  }
});

void test("whoever may give discounts keeps to the product's limit, unless he may ignore it", async () => {
  const { boss, ask, business_user_id, offer, stock_id, bill, save } = await openShop('9000000001', '9000000101', true);
  const allow = (permission_mapping: string, is_permitted: boolean) =>
    boss.ask('node/app/business_user/update_user_permissions', {
      permission_user_id: business_user_id,
      permissions: [{ permissions: [{ permission_mapping, is_permitted }] }],
    });
  // From here on the lock is off, so what holds the employee back is the limit of 20 % set next.
  await allow('is_sale_discount_locked', false);
  await boss.ask('node/app/stocks/settings/update_stock_settings', {
    stock_ids: [stock_id],
    update_max_sale_discount: true,
    max_sale_discount: 20,
  });
  const batch = await offer(stock_id);
  // The price is reckoned from the MRP read at the start, also after `correct` has changed the
  // batch.
  const sell = (percent: number, rest: Json = {}, by = ask) =>
    save(by, bill(batch, { sale_transaction_rate: Math.round(batch.batch_mrp * (100 - percent)) / 100 }, rest));
  assert.equal((await sell(20)).statuscode, 200);
  assert.match((await sell(21)).message, /cannot be more than 20 %/);

  // A saved bill is measured by its own MRP, and may go on giving what it gave.
  const [{ sale_id }, { sale_id: generous }] = [(await sell(0)).data, (await sell(50, {}, boss.ask)).data];
  // Changes the MRP in the stock, with a sale rate equal to it, so that the shop itself gives no
  // discount.
  const correct = async (batch_mrp: number) => {
    const corrected = {
      ...(await offer(stock_id)),
      batch_mrp,
      batch_sale_rate: batch_mrp,
      business_user_id: boss.business_user_id,
      overwrite_warning: true,
    };
    assert.equal((await boss.ask('python/stock/update_batch', corrected)).message, 'Success');
  };
  // With an MRP of 100 at first, the bill at 80 gives 20 %. Measured by the new 200 it would be 60
  // % and refused.
  await correct(2 * batch.batch_mrp);
  assert.equal((await sell(20, { sale_id })).statuscode, 200);
  assert.match((await sell(21, { sale_id })).message, /cannot be more than 20 %/);
  // The owner's bill gave 50 %, so 40 passes in spite of the limit. From then on the bill gives
  // 40, and 41 is already too much: what was given up does not come back.
  assert.equal((await sell(40, { sale_id: generous })).statuscode, 200);
  assert.match((await sell(41, { sale_id: generous })).message, /cannot be more than 40 %/);
  // 20.004 % are 20 on the phone.
  await correct(4999);
  const costs = async (sale_transaction_rate: number) =>
    (await save(ask, bill({ ...batch, batch_mrp: 4999 }, { sale_transaction_rate }))).statuscode as number;
  // A price of 3999 gives 1000 of 4999, which is 20.004 % and passes as 20. One less gives 20.02 %
  // and is refused.
  assert.deepEqual([await costs(3999), await costs(3998)], [200, 403]);
  // Puts the MRP back, and with it the sale rate, before the shop gets a price of its own.
  await correct(batch.batch_mrp);
  // The shop's own price is no gift of his; a bill discount on top of it would be.
  const priced = {
    ...(await offer(stock_id)),
    batch_sale_rate: Math.round(batch.batch_mrp * 70) / 100,
    business_user_id: boss.business_user_id,
    overwrite_warning: true,
  };
  assert.equal((await boss.ask('python/stock/update_batch', priced)).message, 'Success');
  // The batch now costs 70 % of its MRP. Selling at that is 30 % off and accepted beyond the limit
  // of 20, but 31 % goes below the shop's price.
  assert.equal((await sell(30)).statuscode, 200);
  assert.equal((await sell(31)).statuscode, 403);
  // His own limit is locked, the owner has none.
  assert.equal((await sell(21, {}, boss.ask)).statuscode, 200);
});

void test('a pharmacy that hides sale rates sells each batch for its MRP, whoever has entered that', async () => {
  const { boss, ask, business_user_id, offer, stock_id, bill, save } = await openShop('9000000001', '9000000101', true);
  // He needs these two to enter stock and purchases, which the lock on his discounts does not give
  // him.
  const permissions = ['stock_edit', 'purchase_view'].map((permission_mapping) => ({ permission_mapping, is_permitted: true }));
  await boss.ask('node/app/business_user/update_user_permissions', {
    permission_user_id: business_user_id,
    permissions: [{ permissions }],
  });
  // Reads the batch as the employee sees it, or undefined while there is none of that number.
  const find = async (batch_no: string) =>
    ((await ask('python/stock/get_stock_batches', { stock_id })).data.batches as Json[]).find(
      (found) => found.batch_no === batch_no,
    )!;
  // Without its id the rest serves as a pattern for batches under new numbers.
  const { batch_id: _, as_read: __, ...batch } = await offer(stock_id);
  const { distributors } = (
    await boss.ask('python/distributor/get_distributors', {
      page_no: 1,
      search_text: '',
      distributor_filters: [],
      sort_filter: {},
    })
  ).data;
  const rest = { distributor: distributors[0], purchase_invoice_amount: 50, return_adjustments: [] };
  let bills = 0;
  /** As the phone sends it: its rate follows the MRP. */
  const buy = async (by: typeof ask, batch_no: string, batch_mrp: number) => {
    const line = {
      batch_no,
      batch_mrp,
      batch_sale_rate: batch_mrp,
      batch_gst_rate: 0,
      purchase_transaction_rate: 50,
      purchase_transaction_quantity: 1,
    };
    // A number that the stock knows gets its batch's id, so the purchase adds to that batch. For
    // an unknown one the id is undefined and a new batch comes of it.
    const products_purchased = [{ ...batch, batch_id: (await find(batch_no))?.batch_id, ...line }];
    const { statuscode } = await by('python/purchase/add_purchase', {
      ...rest,
      purchase_invoice_no: `H${bills++}`,
      products_purchased,
    });
    // The rate is read again after the purchase, so the pair tells both whether it was accepted
    // and what it did to the price.
    return [statuscode, (await find(batch_no))?.batch_sale_rate];
  };
  // Far from the 100 entered as the sale rate below, so the two cannot be mixed up.
  const dear = 10 * batch.batch_mrp;
  await boss.ask('python/stock/add_new_batch', {
    ...batch,
    business_user_id: boss.business_user_id,
    batch_no: 'H1',
    batch_mrp: dear,
    batch_sale_rate: 100,
    number_of_packs: 1,
  });
  const { sale_setting } = (await boss.ask('node/app/business/get_sale_settings')).data.mobile_section;
  const hidden = (sale_setting as Json[]).find(({ binding_key }) => binding_key === 'show_sale_rate')!;
  // The options exclude one another, so the others are switched off along with choosing this one.
  for (const option of hidden.options) option.is_selected = option.label === 'Hide';
  await boss.ask('node/app/business/sync_sale_settings', { sale_setting: [hidden] });
  // H1 was entered with a rate of 100 before the setting changed, and still it is now offered for
  // its MRP.
  assert.equal((await find('H1')).batch_sale_rate, dear);
  // So a bill at the MRP has no typed price.
  const sold = bill(await find('H1'), { sale_transaction_rate: dear });
  const { data: sale } = await save(ask, sold);
  assert.equal((await ask('python/sale/get_sale_details', sale)).data.products_sold[0].batch_sale_rate, dear);
  // The rate has to follow the MRP up, whoever buys. The next purchases bring it down again and
  // open a batch H2, which costs its MRP of 60 from the start.
  for (const by of [ask, boss.ask]) assert.deepEqual(await buy(by, 'H1', dear + 10), [200, dear + 10]);
  assert.deepEqual(
    [await buy(ask, 'H1', dear), await buy(ask, 'H2', 60)],
    [
      [200, dear],
      [200, 60],
    ],
  );
});

// The same steps run for a pharmacy and for a distributor, whose stock has its price in another
// field and follows another rule.
for (const [owner, seller, isRetailer] of [
  ['9000000001', '9000000101', true],
  ['9000000102', '9000000103', false],
] as const) {
  void test(`with locked discounts a ${isRetailer ? "pharmacy's stock gets no sale rate" : "distributor's stock gets any price"}, and any MRP`, async () => {
    const { boss, ask, business_user_id, offer, stock_id, bill, save } = await openShop(owner, seller, isRetailer);
    const permissions = ['stock_edit', 'purchase_view'].map((permission_mapping) => ({ permission_mapping, is_permitted: true }));
    await boss.ask('node/app/business_user/update_user_permissions', {
      permission_user_id: business_user_id,
      permissions: [{ permissions }],
    });
    const { batch_id: _, ...batch } = await offer(stock_id);
    const rate = isRetailer ? 'batch_sale_rate' : 'batch_price_to_retailer';
    // Read as the owner, whoever made the change, so that both are measured alike.
    const read = async (batch_no: string) =>
      ((await boss.ask('python/stock/get_stock_batches', { stock_id })).data.batches as Json[]).find(
        (found) => found.batch_no === batch_no,
      )!;
    /** Which price comes of what somebody enters. */
    const enter = async (by: typeof boss, batch_no: string, batch_mrp: number, typed: number) => {
      // Decides between changing a batch and adding one. For a new batch `known` is undefined, and
      // spreading it adds nothing, so the pattern's values stay.
      const known = await read(batch_no);
      const record = {
        ...batch,
        number_of_packs: 1,
        batch_gst_rate: 0,
        ...known,
        batch_no,
        batch_mrp,
        [rate]: typed,
        business_user_id: by.business_user_id,
        overwrite_warning: true,
      };
      const { statuscode, message } = await by.ask(`python/stock/${known ? 'update_batch' : 'add_new_batch'}`, record);
      assert.equal(statuscode, 200, message);
      return (await read(batch_no))[rate] as number;
    };
    // Has the shape of `boss` but sends as the employee, so `enter` works for either.
    const employee = { ...boss, ask, business_user_id };
    assert.equal(await enter(boss, 'OLD1', 81, 75), 75);
    // The batch, the MRP and rate that the employee enters, and the rate a pharmacy then has. The
    // owner's 75 stays while the MRP allows it, at 81 and 90. An MRP of 70 pulls it down to 70,
    // one of 7 to 7, and the next 70 brings it up again. The new batch gets its MRP of 81. The 10
    // or 5 that he types counts for a distributor alone. Each row starts from the one before.
    for (const [batch_no, batch_mrp, typed, price] of [
      ['OLD1', 81, 10, 75],
      ['OLD1', 90, 10, 75],
      ['OLD1', 70, 10, 70],
      // A slip of the finger can be put right.
      ['OLD1', 7, 5, 7],
      ['OLD1', 70, 10, 70],
      ['NEW1', 81, 10, 81],
    ] as const)
      assert.equal(await enter(employee, batch_no, batch_mrp, typed), isRetailer ? price : typed);
    // His typed 10 did not become the price of NEW1, so selling at 10 is refused like other low
    // prices.
    if (isRetailer) assert.equal((await save(ask, bill(await read('NEW1'), { sale_transaction_rate: 10 }))).statuscode, 403);

    // What he buys sells for what he types.
    const line = {
      ...batch,
      ...(await read('OLD1')),
      batch_mrp: 60,
      [rate]: 55,
      purchase_transaction_rate: 50,
      purchase_transaction_quantity: 1,
    };
    const { distributors } = (
      await boss.ask('python/distributor/get_distributors', {
        page_no: 1,
        search_text: '',
        distributor_filters: [],
        sort_filter: {},
      })
    ).data;
    const purchase = {
      distributor: distributors[0],
      purchase_invoice_no: 'Q2',
      purchase_invoice_amount: 50,
      return_adjustments: [],
      products_purchased: [line],
    };
    assert.equal((await ask('python/purchase/add_purchase', purchase)).message, 'Success');
    const { batch_mrp, [rate]: price } = await read('OLD1');
    // Both kinds of shop end with the typed 55. In a purchase the lock does not hold the rate
    // back, as it does for a pharmacy when stock is edited.
    assert.deepEqual([batch_mrp, price], [60, 55]);
  });
}
