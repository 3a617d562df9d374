/*
 * Runs the stock endpoints of a test server as a business would use them and checks that the
 * separate views of a product agree: list, record, batches, timeline, statement, bills and
 * reports. `openShop` opens one business and hands out helpers bound to its `ask`, so a test can
 * hold two businesses side by side and see that a change in one stays out of the other. The server
 * is shared by the tests, and its data is reset before each. Within a test the steps build on each
 * other, so their order counts.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';
import { today } from './books.ts';
import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
// The promise is returned, so a test starts only when the reset is done. Without it, batches and
// categories added by one test would be found by the next.
beforeEach(() => server.practice('reset'));

/**
 * The number and the index pick the business. What is left of the reply without `ask` is kept as
 * `user`, to be spread into requests that add or change a batch.
 */
async function openShop(mobile_number = '9000000001', index = 0) {
  const { ask, ...user } = await server.openBusiness(mobile_number, index);
  const stocks = async (query: Json = {}): Promise<Json[]> =>
    (await ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {}, ...query })).data
      .stocks;
  // In this file the rows of tab 0 are read as batches, those of tab 3 as sales and those of tab 5
  // as entries with a balance. `query` is spread last, so that a caller can replace a default.
  const details = async (product: Json, tab_id: number, query: Json = {}): Promise<Json[]> =>
    (
      await ask('python/stock/get_comprehensive_stock_details', {
        medicine_id: product.medicine_id,
        stock_id: product.stock_id,
        tab_id,
        from_date: '2000-01-01',
        to_date: today(),
        show_zero_qty_batches: true,
        is_in_stock: false,
        page_no: 1,
        ...query,
      })
    ).data.entities;
  const statement = async ({ medicine_id }: Json, from_date: string): Promise<Json> =>
    (await ask('python/stock/get_stock_timeline', { medicine_id, from_date, to_date: today() })).data;
  return { ask, user, stocks, details, statement };
}

// Five ways to the same number of units: packs times pack size plus loose units, the sum of the
// batches, the balance of the first timeline entry, the closing balance, and the opening balance
// plus the changes. With 4 packs of 10 and 3 loose units each must give 43.
void test('list, record, batches, timeline and statement tell one quantity', async () => {
  for (const shop of [await openShop(), await openShop('9000000002', 1)]) {
    for (const row of (await shop.stocks({ search_text: 'tablet' })).slice(0, 8)) {
      const { product } = (await shop.ask('node/app/medicines/get_medicine_details', { medicine_id: row.medicine_id })).data;
      const batches = await shop.details(row, 0);
      const [latest] = await shop.details(row, 5);
      const { opening_balance, closing_balance, timelines } = await shop.statement(row, today(60));
      // An entry without a change of quantity counts as 0; otherwise the sum would become NaN.
      const changes = timelines.reduce((sum: number, entry: Json) => sum + (entry.txn_qty_change ?? 0), 0);
      const quantities = [
        product.number_of_packs * product.medicine_primary_pack + product.loose_units,
        batches.reduce((sum, batch) => sum + batch.quantity, 0),
        latest.balance,
        closing_balance,
        opening_balance + changes,
      ];
      // Equal numbers fall together in a set, so it matches the set of the one listed quantity
      // only if all five agree. The name tells which product failed.
      assert.deepEqual(new Set(quantities), new Set([row.stock_qty]), row.medicine_name);
    }
  }
});

void test('a product has the expiry and the prices of the batch that is sold first, not of one that has expired', async () => {
  const { ask, user, stocks, details } = await openShop();
  // No batch may have expired yet, as the expired quantity at the end is to come from the added
  // one alone. If the samples had no such product, `row` would be undefined and the test would
  // fail in the next step.
  const row = (await stocks()).find((stock) => stock.non_expired_batch_count > 1 && !stock.expired_batches_count)!;
  const [first] = await details(row, 0);
  // A copy of the first batch apart from the fields named here; the null `batch_id` makes it a new
  // one. `overwrite_warning` confirms in advance, since an expired batch is otherwise answered
  // with a warning.
  const add = (batch_no: string, batch_expiry_date: string, batch_mrp: number) =>
    ask('python/stock/add_new_batch', {
      ...first,
      ...user,
      batch_id: null,
      batch_no,
      batch_expiry_date,
      batch_mrp,
      number_of_packs: 3,
      loose_units: 0,
      overwrite_warning: true,
    });
  // One batch has an earlier date than the first but has expired, the other expires in 2040. Their
  // odd prices, 7 and 9999, would show up in the product if either were taken for the one sold
  // first.
  await add('OLD', '2024-01-01', 7);
  await add('NEWEST', '2040-01-01', 9999);
  const { product } = (await ask('node/app/medicines/get_medicine_details', { medicine_id: row.medicine_id })).data;
  const { batch_expiry_date, batch_mrp: mrp, batch_sale_rate, batch_purchase_rate, batch_net_rate } = first;
  const expected = {
    batch_expiry_date,
    earliest_expiry_dt: batch_expiry_date,
    mrp,
    batch_sale_rate,
    batch_purchase_rate,
    batch_net_rate,
  };
  // Laying the expected values over the product changes nothing exactly when it has them already.
  // So these fields are compared and the others are left out.
  assert.deepEqual({ ...product, ...expected }, product);
  // The expired quantity is in units: 3 packs of 10 would be 30. The product itself does not count
  // as expired, because other batches can still be sold.
  assert.deepEqual([product.is_expired, product.expired_qty], [false, 3 * first.batch_primary_pack]);
});

void test("a quantity is told in packs of the size that is in stock, in the catalogue's where the batches differ", async () => {
  const { ask, user, stocks, details } = await openShop();
  const row = (await stocks()).find((stock) => stock.non_expired_batch_count === 1 && !stock.expired_batches_count)!;
  const batches = await details(row, 0);
  // Starts from the batch as first read, with its `batch_id`, so it changes that batch unless the
  // caller passes a null one. Loose units are 0 unless given.
  const save = (deed: string, batch: Json) => ask(`python/stock/${deed}`, { ...batches[0], ...user, loose_units: 0, ...batch });
  // Checks that list and record tell the same packs and units before it returns them with the pack
  // size.
  const told = async () => {
    const [listed] = await stocks({ search_text: row.medicine_name });
    const { product } = (await ask('node/app/medicines/get_medicine_details', { medicine_id: row.medicine_id })).data;
    assert.deepEqual([product.number_of_packs, product.loose_units], [listed.stock_qty_packs, listed.stock_qty_units]);
    return [listed.stock_qty_packs, listed.stock_qty_units, product.medicine_primary_pack];
  };
  // 4 packs of 7 and 2 loose units are 30 units, all in one size, so they are told in sevens.
  await save('update_batch', { batch_primary_pack: 7, number_of_packs: 4, loose_units: 2 });
  assert.deepEqual(await told(), [4, 2, 7]);
  const other = { batch_id: null, batch_no: 'OTHER', batch_primary_pack: 3 };
  // A batch of another size with nothing in it does not count as a difference.
  await save('add_new_batch', { ...other, number_of_packs: 0 });
  assert.deepEqual(await told(), [4, 2, 7]);
  // Now 30 units in sevens and 3 in a pack of three make 33 in two sizes. In a catalogue pack of
  // 10 that is 3 packs and 3 units, in one of 15 it is 2 packs and 3 units. `row` was read before
  // the changes and still has the catalogue's size.
  await save('add_new_batch', { ...other, number_of_packs: 1 });
  const pack = row.medicine_primary_pack;
  assert.deepEqual(await told(), [Math.floor(33 / pack), 33 % pack, pack]);
});

void test('a deleted batch is gone from the shelf, with what was left of it, and stays in its old bills', async () => {
  const { ask, stocks, details } = await openShop();
  // Looks for a product whose first listed sale came from a batch that is still on the shelf. One
  // is enough, hence the `return`; the `fail` after the loop keeps the test from passing with
  // nothing checked.
  for (const row of await stocks({ search_text: 'para' })) {
    const [sold] = await details(row, 3);
    const batches = await details(row, 0);
    const batch = batches.find(({ batch_no }) => batch_no === sold?.batch_no);
    if (!batch) continue;
    assert.equal((await ask('python/stock/delete_batch', { batch_id: batch.batch_id })).statuscode, 200);
    assert.equal((await details(row, 0)).length, batches.length - 1);
    // Within this loop the name hides the `after` hook imported above.
    const [after] = await stocks({ search_text: row.medicine_name });
    assert.equal(after.stock_qty, row.stock_qty - batch.quantity);
    // The whole bill is searched as text, so the check does not depend on where in it the batch
    // number stands.
    const bill = (await ask('python/sale/get_sale_details', { sale_id: sold.sale_id })).data;
    assert.ok(JSON.stringify(bill).includes(batch.batch_no));
    assert.match(
      (await ask('python/stock/delete_batch', { batch_id: batch.batch_id })).message,
      /^This batch does not exist any more/,
    );
    return;
  }
  assert.fail('No sold batch among the samples');
});

void test('filters and sorts do what they are called', async () => {
  const { ask, stocks } = await openShop();
  const { generic_filters: groups, sort_filters: sorts } = (await ask('python/stock/get_stock_filters')).data;
  // Sends the server's own filter groups back with a single option selected, as a screen would
  // after one tap.
  const marked = (alias: string) =>
    stocks({
      stock_filters: groups.map((group: Json) => ({
        ...group,
        filter_options: group.filter_options.map((option: Json) => ({ ...option, is_selected: option.filter_alias === alias })),
      })),
    });
  assert.equal(groups[0].filter_options[0].filter_id, 'expired');
  const checks: [string, (row: Json) => boolean][] = [
    ['Expired', (row) => row.expired_batches_count > 0],
    ['In Stock', (row) => row.is_stock_in_out],
    ['Stock Out', (row) => !row.is_stock_in_out],
    ['Without Category', (row) => row.business_stock_category_id === null],
  ];
  for (const [alias, isRight] of checks) {
    // `every` is true for an empty list, so a filter that finds nothing has to fail by its length.
    const rows = await marked(alias);
    assert.ok(rows.length > 0 && rows.every(isRight), alias);
  }
  const sort_filter = sorts.find(({ sort_alias }: Json) => sort_alias === 'Stock Qty - Low to High');
  // Just the first page is compared. `toSorted` makes a copy; sorting in place would compare the
  // list with itself.
  const packs = (await stocks({ sort_filter })).map(({ stock_qty_packs }) => stock_qty_packs);
  assert.deepEqual(
    packs,
    packs.toSorted((a, b) => a - b),
  );
});

void test('a photo belongs to the business, and a change that is none is refused by name', async () => {
  const shop = await openShop();
  const other = await openShop('9000000002');
  const [row] = await shop.stocks();
  // The other business may not have this product. Then both readings are undefined, which is equal
  // as well.
  const before = (await other.stocks({ search_text: row.medicine_name }))[0]?.front_medicine_image_url;
  const update = (changes: Json) => shop.ask('python/stock/update_stocks', { stock_id: row.stock_id, ...changes });
  await update({ front_image: 'data:image/png;base64,iVBORw0KGgo=' });
  assert.match((await shop.stocks())[0].front_medicine_image_url, /\/files\//);
  assert.equal((await other.stocks({ search_text: row.medicine_name }))[0]?.front_medicine_image_url, before);

  assert.match((await update({ barcode: 1e15 })).message, /^barcode must be/);
  // 101 is just above a full discount of 100 percent. An empty text, below, is accepted.
  assert.match((await update({ stock_item_discount: '101' })).message, /^Stock item discount must be/);
  assert.equal((await update({ stock_item_discount: '' })).statuscode, 200);
});

void test('what a business corrects about a product stays its own, and every list reads it', async () => {
  const [shop, other] = [await openShop(), await openShop('9000000002')];
  const shelf = await other.stocks();
  // The product has to be on both shelves, or the lists of the other business would lack it for
  // another reason than the one tested.
  const row = (await shop.stocks({ search_text: 'tablet' })).find((own) =>
    shelf.some(({ medicine_id }) => medicine_id === own.medicine_id),
  )!;
  const { stock_id, medicine_id, medicine_name } = row;
  // A product with another composition lends its company, composition and form, so that the
  // correction can be told from what was there.
  const another = (await shop.stocks({ search_text: 'syrup' })).find((own) => own.composition_id !== row.composition_id)!;
  const { medicine_company_id, composition_id, medicine_form_id } = another;
  const wanted = { medicine_company_id, composition_id, medicine_form_id };
  const seenBy = async ({ ask }: typeof shop) =>
    (await ask('node/app/medicines/search_medicines', { search_text: medicine_name })).data.medicines[0] as Json;
  const before = await seenBy(other);

  // The company goes by one endpoint, composition and form by the other, which takes a value only
  // with its `update_` flag.
  await shop.ask('python/stock/update_stocks', { stock_id, medicine_company_id });
  await shop.ask('node/app/stocks/settings/update_stock_settings', {
    ...wanted,
    stock_ids: [stock_id],
    update_composition_id: true,
    update_medicine_form_id: true,
  });
  const seen = await seenBy(shop);
  assert.deepEqual({ ...seen, ...wanted }, seen);
  assert.deepEqual(await seenBy(other), before);

  // The three readers below ask for the borrowed composition or company. The product turns up
  // there only if the list goes by the corrected values, so it must be found for the one business
  // and not for the other.
  const isThere = (rows: Json[]) => rows.some((found) => found.medicine_id === medicine_id);
  const replacing = async ({ ask }: typeof shop) => {
    const { product_in_stock } = (await ask('python/medicine/get_medicines_with_similarity', { composition_id })).data;
    return isThere(product_in_stock);
  };
  const brand = async ({ ask }: typeof shop) => {
    const asked = { medicine_company_id, page_no: 1, search_text: medicine_name, stock_filter: {}, sort_filter: {} };
    return isThere((await ask('python/stock/get_popular_stocks', asked)).data.popular_stocks);
  };
  const reported = async ({ ask }: typeof shop) => {
    const asked = { view_by_name: 'company_wise', medicine_companies: [{ medicine_company_id }] };
    return JSON.stringify((await ask('report/reports/stock_by_kind', asked)).data).includes(medicine_name);
  };
  for (const read of [replacing, brand, reported]) assert.deepEqual([await read(shop), await read(other)], [true, false]);
});

void test('a category gives its discount to products without one, and frees them when it is deleted', async () => {
  const { ask, stocks } = await openShop();
  const find = async () =>
    (await ask('python/stock/get_stock_categories')).data.categories.find((c: Json) => c.category_name === 'Evening');
  const category = { category_name: 'Evening', category_discount: '5', stock_category_listed_online: true };
  assert.equal((await ask('python/stock/add_stock_category', category)).statuscode, 200);
  // The same name in capitals counts as taken.
  assert.equal((await ask('python/stock/add_stock_category', { ...category, category_name: 'EVENING' })).statuscode, 500);
  const { business_stock_category_id } = await find();
  const [first, second] = await stocks();
  const own = { business_stock_category_id };
  // Both products join the category, then the second gets a discount of its own. That one wins: 5
  // for the first, 3 for the second.
  await ask('python/stock/update_category_for_stocks', { ...own, stocks_to_assign: [first, second] });
  await ask('python/stock/update_stocks', { stock_id: second.stock_id, stock_item_discount: '3' });
  const discountOf = async ({ stock_id }: Json) =>
    (await ask('python/stock/get_stock_batches', { stock_id })).data.batches[0].sale_transaction_item_discount;
  assert.deepEqual([await discountOf(first), await discountOf(second)], [5, 3]);

  await ask('python/stock/delete_stock_category', own);
  // With the category gone its discount goes too, and the product stays in the list without a
  // category.
  assert.deepEqual([await discountOf(first), (await stocks())[0].category_name], [undefined, null]);
  assert.match((await ask('python/stock/delete_stock_category', own)).message, /^This category does not exist any more/);
});
