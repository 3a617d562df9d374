/*
 * Tests how products are found and how batches are added, corrected, moved, sold and deleted,
 * through requests to a test server. `openShop` opens a business and gives a valid batch form,
 * `newBatch`, which the tests spread and change in single fields, so that an expected result can
 * be worked out from its numbers. In the replies 200 means done, 501 a question that can be
 * confirmed by sending the form again, and 500 a refusal. The tests share one server, whose data
 * is reset before each, and inside a test every step starts from the shelf that the last one left.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';
import { monthIn, startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

/**
 * Amounts are mostly texts, as a form sends them, and an empty one stands for no loose units. Many
 * expectations below follow from these values: 5 packs of 10 at an MRP of 120, bought at 80 plus
 * 12% GST.
 */
async function openShop(mobile_number = '9000000001', index = 0) {
  const { ask, business_id, business_user_id } = await server.openBusiness(mobile_number, index);
  const search = async (search_text: string) => (await ask('node/app/medicines/search_medicines', { search_text })).data;
  const batchesOf = async (stock_id: number): Promise<Json[]> =>
    (await ask('python/stock/get_stock_batches', { stock_id })).data.batches;
  // The id of the code is looked up by its number, so the tests do not rely on how the samples are
  // numbered.
  const { hsn_codes } = (await ask('python/medicine/get_hsn_gst_rates')).data;
  const newBatch = {
    business_id,
    business_user_id,
    batch_no: 'test1',
    batch_expiry_date: monthIn(12),
    batch_primary_pack: '10',
    batch_mrp: '120',
    batch_net_purchase_rate: '80',
    batch_sale_rate: '112',
    batch_price_to_retailer: '85.71',
    batch_gst_rate: 12,
    // Small shops use the short ones.
    hsn_code_id: hsn_codes.find((code: Json) => code.hsn_code === '3004').hsn_code_id,
    number_of_packs: '5',
    loose_units: '',
  };
  return { ask, search, batchesOf, newBatch };
}

void test("a customer's history names the usual products, each with its last sale; no other business's customer", async () => {
  const { ask } = await openShop();
  const historyOf = (customer_id: number) => ask('node/app/medicines/search_medicines', { customer_id, context: 'sale' });
  const { medicines } = (await historyOf(1)).data;
  assert.ok(medicines.length > 1);
  // A product sold several times must appear once, so there are as many different ids as rows.
  assert.equal(new Set(medicines.map((product: Json) => product.medicine_id)).size, medicines.length);
  const [usual] = medicines;
  assert.ok(usual.medicine_name && usual.sale_transaction_rate > 0 && usual.sale_transaction_quantity > 0);
  // The default sort compares as text, which puts dates in order if they are written with the year
  // first. The first product has to be among those sold last.
  const lastSale = medicines
    .map((product: Json) => product.sale_invoice_date)
    .sort()
    .at(-1);
  assert.equal(usual.sale_invoice_date, lastSale);
  // An id that the business does not have is refused by name and not answered with an empty
  // history.
  assert.match((await historyOf(100000)).message, /customer_id must be a customer of the business/);
});

void test('every business has the everyday medicines on its shelves, under their common names', async () => {
  for (const shop of [await openShop(), await openShop('9000000002', 0), await openShop('9000000002', 1)]) {
    for (const beginning of ['para', 'amox', 'cetir', 'panto']) {
      const [first] = (await shop.search(beginning)).medicines;
      // The message is the name that was found, which tells more than a bare false.
      assert.ok(first.medicine_name.startsWith(beginning.toUpperCase()) && first.is_stock_in_out, first.medicine_name);
    }
  }
});

void test('products are found by parts of their name, by code and by a similar name', async () => {
  const { ask, search } = await openShop();
  const { stocks } = (
    await ask('node/app/stocks/get_stocks', {
      page_no: 1,
      search_text: '',
      stock_filters: [],
      sort_filter: {},
    })
  ).data;
  // A page holds 20 products, and the samples have enough to fill it.
  assert.equal(stocks.length, 20);
  const [{ medicine_id, medicine_name, barcode }] = stocks;
  // The first two words of the name. A product called PARACETAMOL 500 would be searched for as
  // "parac 500": parts of words are enough, in small letters too.
  const [brand, strength] = medicine_name.toLowerCase().split(' ');

  const found = await search(`${brand.slice(0, 5)} ${strength}`);
  const row = found.medicines.find((product: Json) => product.medicine_id === medicine_id);
  // A new product may be created even though the search has found some.
  assert.deepEqual([row.is_in_stock, found.show_create_new_medicine], [true, true]);
  // A row must not have these keys at all; `in` also catches one whose value is null.
  for (const typed of ['batch_id', 'batch_no', 'number_of_packs', 'loose_units', 'stock_qty_packs']) {
    assert.ok(!(typed in row), `${typed} would be taken over as typed`);
  }
  // A barcode leads to batches, not just to the product.
  assert.equal((await search(String(barcode))).batches[0].medicine_id, medicine_id);

  // Two letters too many match nothing, but the similar name is suggested.
  const misspelt = await search(`${brand}zz`);
  assert.deepEqual(misspelt.medicines, []);
  assert.equal(misspelt.did_you_mean_suggestions[0].medicine_name.toLowerCase(), brand);
  // Characters with a meaning in search patterns are taken literally: they neither fail nor match
  // everything.
  assert.deepEqual((await search('(%')).medicines, []);
});

void test('a created product is found, gets batches, and these are added to, corrected and moved', async () => {
  const { ask, search, batchesOf, newBatch } = await openShop();
  const form = { medicine_name: 'Test Syrup', medicine_company_name: 'Test Maker', medicine_primary_pack: 10, mrp: '120' };
  const { medicine } = (
    await ask('node/app/medicines/add_medicine', {
      ...form,
      business_id: newBatch.business_id,
      medicine_company: { medicine_company_name: 'Test Maker' },
    })
  ).data;
  // The form that created the product is compared with it, so the likeness is the full 1.
  const suggestions = (await ask('node/app/medicines/get_medicine_suggestions', form)).data.medicine_suggestions;
  assert.deepEqual([suggestions[0].medicine_id, suggestions[0].score_composite], [medicine.medicine_id, 1]);
  // A product without a batch is found but not in stock. The same question after the first batch
  // must give true.
  const isListed = async () => (await search('test syr')).medicines[0].is_stock_in_out;
  assert.equal(await isListed(), false);

  const batch = { ...newBatch, medicine_id: medicine.medicine_id };
  const { batch_detail } = (await ask('python/stock/add_new_batch', batch)).data;
  const { stock_id, batch_id } = batch_detail;
  // 80 plus 12% GST is 89.6. Sold at 112 that leaves 22.4, which is 20% of the sale rate.
  assert.deepEqual([batch_detail.batch_net_rate, batch_detail.margin], [89.6, 20]);
  assert.equal(await isListed(), true);

  const quantities = async () =>
    (await batchesOf(stock_id)).map(({ number_of_packs, loose_units }) => [number_of_packs, loose_units]);
  // Adding with the id of a batch puts the packs on top: 5 and 5 make 10, with 7 loose units.
  // `update_batch` below sets the count instead, so 2 packs replace all of it.
  await ask('python/stock/add_new_batch', { ...batch, batch_id, loose_units: 7 });
  assert.deepEqual(await quantities(), [[10, 7]]);
  await ask('python/stock/update_batch', { ...batch, batch_id, number_of_packs: 2 });
  assert.deepEqual(await quantities(), [[2, 0]]);
  // The shelf changes between the opening of a form and its save.
  const [read] = await batchesOf(stock_id);
  // Each case gives the shelf at the time of the save, what was typed, the question expected and
  // the count that is left. The form was read at 2 packs of 10, so 20 units. With 0 packs and 9
  // units there, 11 are missing: 1 pack and 1 unit were sold. If no count was typed, as in the
  // first case, the shelf keeps its own and nothing is asked.
  for (const [there, typed, question, left] of [
    [[7, 0], {}, undefined, [7, 0]],
    [[7, 0], { number_of_packs: 7 }, '5 packs came in', [7, 0]],
    [[2, 3], { number_of_packs: 4 }, '3 units came in', [4, 0]],
    [[0, 9], { number_of_packs: 1 }, '1 pack and 1 unit were sold', [1, 0]],
    [[1, 0], { loose_units: 4 }, '1 pack was sold', [2, 4]],
  ] as const) {
    // Stands for somebody else's change: the count, and a sale rate of 111 in place of the 112
    // that the form has read.
    await ask('python/stock/update_batch', {
      ...batch,
      batch_id,
      number_of_packs: there[0],
      loose_units: there[1],
      batch_sale_rate: 111,
    });
    const form = { ...batch, ...read, ...typed, batch_mrp: 130 };
    // `overwrite_warning` alone does not answer this question, because the user has not yet seen
    // the new count.
    const first = await ask('python/stock/update_batch', { ...form, overwrite_warning: true });
    if (question) {
      assert.deepEqual(
        [first.statuscode, first.data.warnings],
        [501, [{ warning: `${question} meanwhile. Please count again` }]],
      );
      // The question comes before anything is written, so the shelf is as the other change left
      // it.
      assert.deepEqual(await quantities(), [there]);
      // The reply tells the state that was asked about. Sent back with the form, it shows that the
      // user knows of it, and the save goes through.
      const { as_read } = first.data;
      assert.equal((await ask('python/stock/update_batch', { ...form, overwrite_warning: true, as_read })).statuscode, 200);
    }
    const [saved] = await batchesOf(stock_id);
    // The MRP was changed in the form and is saved as 130. The sale rate was not, so the 111 stays
    // although the form still says 112.
    assert.deepEqual([saved?.number_of_packs, saved?.loose_units, saved?.batch_mrp, saved?.batch_sale_rate], [...left, 130, 111]);
  }
  await ask('python/stock/update_batch', { ...batch, batch_id, number_of_packs: 6 });

  const [other] = (await search('tablet')).medicines;
  // With the id of another product the batch moves there, and the count is set to the 5 packs of
  // `batch`.
  await ask('python/stock/update_batch', { ...batch, batch_id, medicine_id: other.medicine_id });
  assert.deepEqual(await quantities(), []);
  assert.ok((await batchesOf(other.stock_id)).some((moved) => moved.batch_id === batch_id));

  // `read` still has 2 packs while 5 are there, so the deletion has to be confirmed with the
  // `as_read` of the reply.
  const more = await ask('python/stock/delete_batch', read);
  assert.match(`${more.statuscode} ${more.data.warnings[0].warning}`, /^501 More has come in since: 5 packs in place of 2/);
  assert.equal((await ask('python/stock/delete_batch', { batch_id, as_read: more.data.as_read })).statuscode, 200);
  // Once the batch is deleted a late save cannot bring it back, whether it says what was read or
  // not.
  for (const as_read of [read?.as_read, undefined]) {
    assert.match((await ask('python/stock/update_batch', { ...batch, ...read, as_read })).message, /does not exist any more/);
  }
  // Packs that are there after all are entered.
  assert.equal(
    (await ask('python/stock/add_new_batch', { ...batch, ...read })).data.batch_detail.number_of_packs,
    read?.number_of_packs,
  );
});

void test('what was added is corrected in one step: the wrong batch is as before, and what was sold stays sold', async () => {
  const { ask, search, batchesOf, newBatch } = await openShop();
  const [{ medicine_id, stock_id }] = (await search('tablet')).medicines;
  // `addition_id` stands for the act of adding and not for the batch. Sent again with it, an
  // addition is corrected; without it, another one is made. `data` may be missing in a refusal.
  const add = async (batch: Json) => {
    const { statuscode, message, data } = await ask('python/stock/add_new_batch', { ...newBatch, medicine_id, ...batch });
    return { statuscode, message, addition_id: data?.addition_id, batch_id: data?.batch_detail.batch_id };
  };
  // Fails at once with the server's message, since the counts expected later rest on the sale.
  const sell = async (batch_id: number, qty_packs: number) => {
    const sold = await ask('python/sale/add_sale', {
      customer_id: 1,
      sale_with_gst: true,
      sale_invoice_amount: 120 * qty_packs,
      return_adjustments: [],
      payments: [{}],
      products_sold: [{ batch_id, qty_packs, sale_transaction_rate: 120 }],
    });
    assert.equal(sold.statuscode, 200, sold.message);
  };
  // Pack size, MRP and count are all wrong here, so a correction has to take back each of them.
  const mistaken = { batch_primary_pack: 15, batch_mrp: 145, number_of_packs: 6 };

  // 2 packs are sold between each addition and its corrections.
  for (const [name, toNew, corrections, expected] of [
    ['MORE', false, [{ number_of_packs: 7 }], ['MORE: 10+0 of 10 at 120']],
    ['LESS', false, [{ number_of_packs: 5, loose_units: 4 }], ['LESS: 8+4 of 10 at 120']],
    ['RATE', false, [{ ...mistaken, batch_mrp: 150 }], ['RATE: 9+0 of 15 at 150']],
    ['TWICE', false, [{ number_of_packs: 7 }, { number_of_packs: 7 }, mistaken], ['TWICE: 9+0 of 15 at 145']],
    ['OTHER', false, [{ batch_id: null, batch_no: 'RIGHT' }], ['OTHER: 3+0 of 10 at 120', 'RIGHT: 5+0 of 10 at 120']],
    ['BACK', false, [{ batch_id: null, batch_no: 'GONE' }, {}], ['BACK: 8+0 of 10 at 120']],
    ['PICKED', true, [{ number_of_packs: 6 }], ['PICKED: 5+0 of 10 at 120', 'NEW PICKED: 4+0 of 10 at 120']],
    ['NAMED', true, [{ batch_id: null, batch_no: 'BETTER' }], ['NAMED: 5+0 of 10 at 120', 'BETTER: 3+0 of 10 at 120']],
  ] as const) {
    // Batches of the samples and of earlier rounds are left out of the comparison by their ids.
    const known = new Set((await batchesOf(stock_id)).map(({ batch_id }) => batch_id));
    // The batch as it was before the mistake: 5 packs of 10 at 120. If all is taken back from it,
    // this has to remain, less what was sold.
    const { batch_id: before } = await add({ batch_no: name });
    // The mistake goes either into a batch of its own or on top of the one that was there, which
    // then has 11 packs.
    const first = await add(toNew ? { ...mistaken, batch_no: `new ${name}` } : { ...mistaken, batch_no: name, batch_id: before });
    await sell(first.batch_id, 2);
    // A correction replaces the addition and does not add to it. MORE has 5 and 7 packs less 2
    // sold, so 10. TWICE ends with the last one: 5 and 6 less 2 are 9. In OTHER the addition goes
    // to RIGHT with 5 packs, and the old batch keeps 5 less 2, at its old price and pack size.
    for (const correction of corrections) {
      // `correction` comes last, so its null `batch_id` replaces the id and sends the addition to
      // the batch number given.
      const typed = { batch_no: toNew ? `new ${name}` : name, batch_id: first.batch_id, ...correction };
      const corrected = await add({ ...typed, addition_id: first.addition_id });
      // The id of the addition stays the same, which is why a second correction can use it again.
      assert.deepEqual([corrected.statuscode, corrected.addition_id], [200, first.addition_id], corrected.message);
    }
    const shelf = (await batchesOf(stock_id)).filter(({ batch_id }) => !known.has(batch_id));
    const texts = shelf.map(
      (batch) =>
        `${batch.batch_no}: ${batch.number_of_packs}+${batch.loose_units} of ${batch.batch_primary_pack} at ${batch.batch_mrp}`,
    );
    // Both lists are sorted, as the order of the batches is not what is tested.
    assert.deepEqual(texts.sort(), [...expected].sort());
  }

  const { batch_id } = await add({ batch_no: 'right one' });
  const unsold = await add({ batch_no: 'unsold' });
  // Nothing of this addition was sold, so it moves in full: the right batch has 5 and 5 packs, and
  // the other one disappears.
  await add({ batch_no: 'right one', batch_id, addition_id: unsold.addition_id });
  const shelf = await batchesOf(stock_id);
  assert.equal(shelf.find((batch) => batch.batch_id === batch_id)?.number_of_packs, 10);
  assert.ok(!shelf.some((batch) => batch.batch_id === unsold.batch_id));

  const wrong = await add({ batch_no: 'wrong' });
  await sell(wrong.batch_id, 2);
  // Packs sold under a number can only be renamed.
  const { addition_id } = wrong;
  // 2 of these packs are sold. Moving all 5 to a batch that exists would leave the wrong one at 2
  // below 0, so it is refused.
  assert.match((await add({ batch_no: 'right one', batch_id, addition_id })).message, /^Not enough stock of .* WRONG/);
  await ask('python/stock/delete_batch', { batch_id: wrong.batch_id });
  // With its batch deleted the addition can be neither read nor corrected.
  assert.match((await ask('python/stock/get_stock_batches', { stock_id, addition_id })).message, /does not exist any more/);
  assert.match((await add({ addition_id })).message, /does not exist any more/);
});

void test('a batch below 0 lowers the worth of the stock and can get another MRP and pack size; what is typed for it cannot be below 0', async () => {
  const { ask, search, batchesOf, newBatch } = await openShop();
  const { medicine_id, stock_id } = (await search('tablet')).medicines[0];
  const add = { ...newBatch, medicine_id, number_of_packs: 1 };
  const worth = async () => (await ask('node/app/dashboard/get_stock_value')).data.stock_value.purchase_amount;
  // Read before the batch is added, so the difference below covers both its coming in and its
  // sale.
  const before = await worth();
  const { batch_id } = (await ask('python/stock/add_new_batch', add)).data.batch_detail;
  const { sale_setting } = (await ask('node/app/business/get_sale_settings')).data.mobile_section;
  const beyondStock = sale_setting.find((entry: Json) => entry.binding_key === 'show_zero_qty_batches');
  // One option is selected and the rest are cleared. The setting has to be saved before the sale,
  // which takes more than there is.
  for (const option of beyondStock.options) option.is_selected = option.label === 'Show';
  await ask('node/app/business/sync_sale_settings', { sale_setting: [beyondStock] });
  const sold = await ask('python/sale/add_sale', {
    customer_id: 1,
    sale_with_gst: true,
    sale_invoice_amount: 360,
    return_adjustments: [],
    payments: [{}],
    products_sold: [{ batch_id, qty_packs: 3, sale_transaction_rate: 120 }],
  });
  assert.equal(sold.statuscode, 200, sold.message);
  // 1 pack came in and 3 were sold, which leaves 2 below 0. At 80 plus 12% GST they lower the
  // worth by 2 times 89.6, so 179.20. Rounding to two places hides the small errors of decimal
  // numbers.
  assert.equal((before - (await worth())).toFixed(2), '179.20');
  // -2 is what the batch has already, so it may be sent back along with the other changes. Another
  // number below 0, such as -3, counts as typed and is refused.
  const change = { ...add, batch_id, batch_mrp: 130, batch_primary_pack: 15, number_of_packs: -2 };
  assert.match((await ask('python/stock/update_batch', { ...change, number_of_packs: -3 })).message, /must not be less than 0/);
  const changed = await ask('python/stock/update_batch', change);
  assert.equal(changed.statuscode, 200, changed.message);
  const batch = (await batchesOf(stock_id)).find((found) => found.batch_id === batch_id);
  assert.deepEqual([batch?.batch_mrp, batch?.batch_primary_pack, batch?.number_of_packs], [130, 15, -2]);
});

void test('a product is offered at the rates of its newest batch, not at some of the catalogue', async () => {
  const { ask, search, newBatch } = await openShop('9000000002', 1);
  const { medicine_id } = (await search('tablet')).medicines[0];
  await ask('python/stock/add_new_batch', { ...newBatch, medicine_id });
  // Found again by its id, as its place in the results may be another one now.
  const { mrp, price_to_retailer } = (await search('tablet')).medicines.find((found: Json) => found.medicine_id === medicine_id);
  assert.deepEqual([mrp, price_to_retailer], [120, 85.71]);
});

void test('a batch is refused for an expiry or a price that was not confirmed, and for numbers that are none', async () => {
  const { ask, search, newBatch } = await openShop();
  const { medicine_id } = (await search('tablet')).medicines[0];
  let count = 0;
  // Each call has a batch number of its own, or the question about a batch that is in stock
  // already would come before the one tested. `changes` is spread last and can replace it.
  const add = (changes: Json) =>
    ask('python/stock/add_new_batch', { ...newBatch, medicine_id, batch_no: `test${++count}`, ...changes });
  const expired = await add({ batch_expiry_date: monthIn(-1) });
  assert.deepEqual([expired.statuscode, expired.data.warnings], [501, [{ warning: 'Batch is Expired' }]]);
  assert.equal((await add({ batch_expiry_date: monthIn(-1), overwrite_warning: true })).statuscode, 200);
  // A batch can still be sold in the month in which it expires.
  assert.equal((await add({ batch_expiry_date: monthIn(0) })).statuscode, 200);

  // A sale rate equal to the MRP of 120 passes, a hundredth more has to be confirmed.
  for (const [typed, statuscode] of [
    [{ batch_sale_rate: 120 }, 200],
    [{ batch_sale_rate: 120.01 }, 501],
    [{ batch_sale_rate: 120.01, overwrite_warning: true }, 200],
    // Of a pharmacy nobody buys at that price.
    [{ batch_price_to_retailer: 130 }, 200],
    [{ batch_no: 'az5', loose_units: 4 }, 200],
  ] as const)
    assert.equal((await add(typed)).statuscode, statuscode, JSON.stringify(typed));
  // Capitals make no difference: this is the batch added as az5 with 5 packs and 4 loose units.
  const again = await add({ batch_no: 'AZ5' });
  assert.deepEqual(
    [again.statuscode, again.data.warnings],
    [501, [{ warning: 'AZ5 is in stock already, with 5 packs and 4 units' }]],
  );

  // What was typed is refused in words.
  for (const [wrong, message] of [
    [{ batch_mrp: '1,200' }, /^MRP must/],
    [{ batch_net_purchase_rate: '' }, /^Purchase rate must/],
    [{ batch_primary_pack: '0' }, /^Please enter 1 or more Units Per Pack/],
    [{ batch_sale_rate: null }, /^Please enter the sale rate/],
    [{ batch_gst_rate: null }, /^batch_gst_rate must/],
    [{ batch_expiry_date: '2027-02-30' }, /^Batch expiry date must/],
    [{ hsn_code_id: 99999 }, /^hsn_code_id must/],
    [{ hsn_code: '99999999' }, /^Please add a Valid Batch HSN Code/],
    [{ hsn_code: '' }, /^Please add a Valid Batch HSN Code/],
    [{ overwrite_warning: { nativeEvent: {} } }, /^overwrite_warning must/],
  ] as const) {
    const refused = await add(wrong);
    // A wrong value is refused with 500. It is no question, so no confirmation could let it
    // through.
    assert.equal(refused.statuscode, 500);
    assert.match(refused.message, message);
  }
  const distributor = await openShop('9000000002', 1);
  // With GST it comes to 120, the MRP.
  for (const [batch_price_to_retailer, message] of [
    ['', /^Please enter the price to retailer/],
    ['107.16', /check the batch/],
    ['107.14', /^Success/],
  ] as const) {
    // 107.14 plus 12% is 119.9968, rounded 120.00, and passes. 107.16 comes to 120.02, above the
    // MRP, and is questioned. The sale rate of 500 is let through for this business, which goes by
    // the price to retailer.
    const batch = { ...distributor.newBatch, medicine_id, batch_sale_rate: 500, batch_price_to_retailer };
    assert.match((await distributor.ask('python/stock/add_new_batch', batch)).message, message);
  }
});

void test('settings change only what is flagged, and an item moves to another product with its batches', async () => {
  const { ask, search, batchesOf } = await openShop();
  const [first, second] = (await search('tablet')).medicines;
  const stock_ids = [first.stock_id];
  const read = async () => (await ask('node/app/stocks/settings/get_stock_settings', { stock_ids })).data[0];
  const update = (changes: Json) => ask('node/app/stocks/settings/update_stock_settings', { stock_ids, ...changes });
  const settings = await read();
  // The location is changed too but has no flag, so it must stay as it was. An empty discount is
  // saved as 0.
  const changed = { ...settings, max_sale_discount: '12', min_sale_discount: '', stock_location: 'Z9' };
  assert.equal((await update({ ...changed, update_max_sale_discount: true, update_min_sale_discount: true })).statuscode, 200);
  // The time of the change is the one field that may differ, so it is taken from a new reading.
  assert.deepEqual(await read(), {
    ...settings,
    max_sale_discount: 12,
    min_sale_discount: 0,
    stock_modified_on: (await read()).stock_modified_on,
  });
  // The lowest discount of 20 would be above the highest, which is 12 by now.
  assert.equal((await update({ min_sale_discount: '20', update_min_sale_discount: true })).statuscode, 500);
  // Its code would sell the one for the other.
  const taken = { barcode: second.barcode, update_barcode: true };
  assert.match((await update(taken)).message, new RegExp(second.medicine_name));
  assert.match(
    (await ask('python/stock/update_stocks', { stock_id: first.stock_id, barcode: second.barcode })).message,
    /barcode is that of/,
  );

  // Both shelves are counted before the move, because afterwards the second has the batches of
  // both.
  const moved = await batchesOf(first.stock_id);
  const before = await batchesOf(second.stock_id);
  // `medicine_id` is the product that the item goes to, `secondary_medicine_id` the one it leaves.
  await update({
    medicine_id: second.medicine_id,
    secondary_medicine_id: first.medicine_id,
    update_switch_medicine_id: true,
  });
  assert.equal((await batchesOf(second.stock_id)).length, moved.length + before.length);
  assert.equal((await search(first.medicine_name)).medicines[0].is_in_stock, false);
});

void test('bought and sold goods go to another product with their item, and their bills can still be changed', async () => {
  const { ask, search } = await openShop();
  const [first, second] = (await search('para')).medicines;
  const year = { from_date: monthIn(-13), to_date: monthIn(1), page_no: 1, show_zero_qty_batches: true, is_in_stock: true };
  // Tab 2 gives the purchases of a product and tab 3 its sales. The dates reach from 13 months
  // back to next month, to take in the sample bills.
  const tab = async (tab_id: number, { medicine_id }: Json): Promise<Json[]> =>
    (await ask('python/stock/get_comprehensive_stock_details', { ...year, medicine_id, tab_id })).data.entities;
  // Opened before, the bills still name the old product.
  const bills = await Promise.all(
    Object.entries({ purchase: 2, sale: 3 }).map(async ([kind, tab_id]) => {
      // The name of the field depends on the kind: `purchase_id` or `sale_id`.
      const id = { [`${kind}_id`]: (await tab(tab_id, first))[0][`${kind}_id`] };
      const { initial_payment, distributor_detail, ...bill } = (await ask(`python/${kind}/get_${kind}_details`, id)).data;
      // Sends the bill as it was read, with the payment and the distributor under the names that
      // an edit expects. It is called only after the switch, so its lines still have the id of the
      // old product.
      const save = () =>
        ask(`python/${kind}/edit_${kind}`, {
          ...bill[`${kind}_detail`],
          ...bill,
          distributor: distributor_detail,
          payments: [initial_payment],
          return_adjustments: [],
          overwrite_warning: true,
        });
      return { id, tab_id, save };
    }),
  );

  const switched = await ask('node/app/stocks/settings/update_stock_settings', {
    stock_ids: [first.stock_id],
    medicine_id: second.medicine_id,
    secondary_medicine_id: first.medicine_id,
    update_switch_medicine_id: true,
  });
  assert.equal(switched.statuscode, 200, switched.message);
  // Saving an old form must not bring the goods back: the first product has no bills left, and the
  // second has this one.
  for (const { id, tab_id, save } of bills) {
    const saved = await save();
    assert.equal(saved.statuscode, 200, saved.message);
    assert.deepEqual(await tab(tab_id, first), []);
    const [[name, value]] = Object.entries(id);
    assert.ok((await tab(tab_id, second)).some((row) => row[name] === value));
  }
});

void test('a save sent again with its key is done once, for one user and business', async () => {
  const shop = await openShop();
  const { medicine_id } = (await shop.search('a')).medicines[0];
  const headers = { 'idempotency-key': '0b5e7f0c-3f0e-4c3a-9d8e-0d1c2b3a4f5e' };
  // The same key goes with each call, whatever the business or the changes. So the cases below
  // differ only in who asks and what is sent.
  const add = ({ ask, newBatch }: typeof shop, changes: Json = {}) =>
    ask('python/stock/add_new_batch', { ...newBatch, medicine_id, batch_id: null, ...changes }, headers);

  // Nothing was written: the next try with the same key counts.
  assert.match((await add(shop, { batch_no: '' })).message, /^Batch number must be filled in/);
  assert.equal((await add(shop, { batch_expiry_date: monthIn(-2) })).statuscode, 501);

  // The next answer gets lost on its way, so the call fails for the sender although the batch was
  // written. The repeat has to give the answer that was missed and not add 5 more packs.
  await server.practice('next_reply', { path: 'stock/add_new_batch', is_answer_lost: true });
  await assert.rejects(add(shop));
  const first = await add(shop);
  assert.equal(first.statuscode, 200);
  // Another `app_version` does not make it another request: the same answer comes back.
  assert.deepEqual(await add(shop, { app_version: 102 }), first);
  const batches = await shop.batchesOf(first.data.batch_detail.stock_id);
  // After three calls that reached the server with a complete form there is one batch of this
  // number, the one in the answer.
  assert.deepEqual(
    batches.filter(({ batch_no }) => batch_no === 'TEST1').map(({ batch_id }) => batch_id),
    [first.data.batch_detail.batch_id],
  );
  // With other contents the key would give the answer of another save, so it is refused.
  assert.match((await add(shop, { number_of_packs: '6' })).message, /^Idempotency-Key must be a new one/);

  // The same key from another business is a save of its own, with a batch of its own.
  const other = await add(await openShop('9000000002'));
  assert.equal(other.statuscode, 200);
  assert.notEqual(other.data.batch_detail.batch_id, first.data.batch_detail.batch_id);
  // Whoever asks is checked before a kept answer is given, even if the key is known.
  assert.equal((await add(shop, { auth_token: 'unknown' })).statuscode, 409);
});

void test('a list asked again with its key is read anew', async () => {
  const { ask, search, newBatch } = await openShop();
  const { medicine_id } = (await search('a')).medicines[0];
  const headers = { 'idempotency-key': '0b5e7f0c-3f0e-4c3a-9d8e-0d1c2b3a4f5f' };
  // Both calls send the same key and the same question. If the first answer were kept as for a
  // save, the batch added in between, without the key, would not be seen.
  const found = async () =>
    (await ask('python/stock/search_batches_by_medicine', { search_text: 'test1', medicine_id }, headers)).data.batches;
  assert.equal((await found()).length, 0);
  await ask('python/stock/add_new_batch', { ...newBatch, medicine_id, batch_id: null });
  assert.equal((await found()).length, 1);
});
