import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { today } from './books.ts';
import { gstinOf } from './gstin.ts';
import { monthIn, startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

async function openShop() {
  const { ask, business_user_id } = await server.openBusiness('9000000001');
  const [product] = (await ask('node/app/medicines/search_medicines', { search_text: 'para' })).data.medicines;
  const line = {
    medicine_id: product.medicine_id,
    medicine_name: product.medicine_name,
    batch_no: 'new1',
    batch_expiry_date: monthIn(24),
    batch_mrp: '120',
    batch_primary_pack: 10,
    batch_gst_rate: 12,
    hsn_code: '30049099',
    purchase_transaction_rate: '80.',
    purchase_transaction_quantity: '5',
    purchase_transaction_free_quantity: '1',
  };
  // 5 packs at 80 with 12 % GST.
  const bill = {
    distributor: { distributor_id: 2 },
    products_purchased: [line],
    purchase_with_gst: true,
    purchase_invoice_no: 'X 1',
    purchase_invoice_date: '2026-12-01',
    purchase_invoice_amount: 448,
    return_adjustments: [],
  };
  const due = async (distributor_id: number) =>
    (await ask('python/purchase/get_unpaid_purchase_returns', { distributor_id })).data.party_detail.distributor_total_net;
  const batches = async (): Promise<Json[]> => {
    const [{ stock_id }] = (await ask('node/app/medicines/search_medicines', { search_text: product.medicine_name })).data
      .medicines;
    return (await ask('python/stock/get_stock_batches', { stock_id })).data.batches;
  };
  const batch = async () => (await batches()).find(({ batch_no }) => batch_no === 'NEW1');
  /** The line as the phone makes it of batch NEW1, once that is there. */
  const picked = async (changes: Json = {}): Promise<Json> => {
    const asked = { search_text: 'NEW1', medicine_id: product.medicine_id };
    const [found] = (await ask('python/stock/search_batches_by_medicine', asked)).data.batches;
    return { ...line, ...found, ...changes };
  };
  const packs = async () => (await batch())?.number_of_packs;
  const save = async (changes: Json = {}): Promise<Json> => {
    const purchase: Json = { ...bill, ...changes };
    const { statuscode, message, data } = await ask(
      `python/purchase/${purchase.purchase_id ? 'edit' : 'add'}_purchase`,
      purchase,
    );
    assert.equal(statuscode, 200, message);
    return { purchase_id: data.purchase_id };
  };
  /** The purchase as the phone sends it again, with what was changed in its first line. */
  const saved = async (purchase: Json, lineChanges: Json = {}) => {
    const { purchase_detail, products_purchased } = (await ask('python/purchase/get_purchase_details', purchase)).data;
    const [first, ...others] = products_purchased;
    return { ...bill, ...purchase_detail, products_purchased: [{ ...first, ...lineChanges }, ...others], payments: null };
  };
  /** Batch NEW1 corrected in the stock, where nobody has counted it anew. */
  const correctBatch = async (changes: Json) => {
    const found = await batch();
    const corrected = { ...found, batch_sale_rate: 100, business_user_id, ...changes };
    const { statuscode, message } = await ask('python/stock/update_batch', corrected);
    assert.equal(statuscode, 200, message);
  };
  return { ask, business_user_id, line, bill, due, batches, batch, picked, packs, save, saved, correctBatch };
}

void test('a purchase brings goods and debts; an edit and a deletion take them back, unless they are sold', async () => {
  const { ask, bill, line, due, packs, save, saved: read } = await openShop();
  const before = await due(2);
  const saved = await save({ payments: [{ payment_amount: 48, payment_account_type_id: 1 }] });
  assert.deepEqual([await packs(), await due(2)], [6, before - 400]);

  const fewer = {
    ...bill,
    ...saved,
    products_purchased: [{ ...line, purchase_transaction_quantity: 2 }],
    purchase_invoice_amount: 179.2,
  };
  assert.equal((await ask('python/purchase/edit_purchase', { ...fewer, overwrite_warning: true })).statuscode, 200);
  assert.deepEqual([await packs(), await due(2)], [3, before - 179]);

  const { data } = await ask('python/purchase/get_purchase_details', saved);
  assert.deepEqual(
    [data.purchase_detail.payable_due, data.initial_payment, data.products_purchased[0].batch_no],
    [179, {}, 'NEW1'],
  );
  const [{ batch_id }] = data.products_purchased;
  await save(await read(saved, { batch_expiry_date: monthIn(30) }));
  const corrected = await ask('python/purchase/get_purchase_details', saved);
  assert.equal(corrected.data.products_purchased[0].batch_expiry_date, monthIn(30));
  const sold = await ask('python/sale/add_sale', {
    customer_id: 1,
    sale_with_gst: true,
    sale_invoice_date: '2026-12-02',
    sale_invoice_amount: 12,
    return_adjustments: [],
    payments: [{}],
    products_sold: [{ batch_id, qty_units: 1, sale_transaction_rate: 120 }],
  });
  assert.match((await ask('python/purchase/delete_purchase', saved)).message, /Not enough stock/);
  await ask('python/sale/delete_sale', { sale_id: sold.data.sale_id });
  assert.equal((await ask('python/purchase/delete_purchase', saved)).statuscode, 200);
  assert.equal(await due(2), before);
  // A phone that still knows the deleted one would change the next in its place.
  assert.notEqual((await ask('python/purchase/add_purchase', bill)).data.purchase_id, saved.purchase_id);
});

void test('returns come off a purchase, doubts are asked about, and wrong bills are refused', async () => {
  const { ask, bill, line } = await openShop();
  const [first] = (await ask('python/purchase/get_unpaid_purchase_returns', { distributor_id: 1 })).data.return_adjustments;
  const add = async (changes: Json): Promise<Json> => ask('python/purchase/add_purchase', { ...bill, ...changes });
  const withReturn = {
    distributor: { distributor_id: 1 },
    purchase_return_adjustment_amount: 100,
    return_adjustments: [{ ...first, amount_settled: 100 }],
  };
  const { data } = await add(withReturn);
  const open = async (purchase_id?: number) =>
    (await ask('python/purchase/get_unpaid_purchase_returns', { distributor_id: 1, purchase_id })).data.return_adjustments[0];
  assert.deepEqual([(await open()).refunded_so_far, (await open(data.purchase_id)).refunded_so_far], [100, 0]);

  const doubts = async (changes: Json) =>
    (await add({ ...withReturn, ...changes })).data.warnings.map(({ warning }: Json) => warning) as string[];
  const expired = { products_purchased: [{ ...line, batch_expiry_date: '2020-01-01' }] };
  assert.deepEqual(await doubts(expired), [`${line.medicine_name} (batch new1) is Expired`, 'Invoice Number Already Exists']);
  // In another financial year the distributor numbers from 1 again.
  assert.deepEqual(await doubts({ purchase_invoice_date: today(-366) }), ['Invoice Date is in Future']);
  const { distributor } = (await ask('python/distributor/get_distributor_details', { distributor_id: 1 })).data;
  await ask('node/app/distributor/sync_distributor', { ...distributor, distributor_gstin: null });
  const unclaimed = 'The distributor has no GSTIN: the GST of this bill is not claimed back';
  assert.deepEqual(await doubts({ purchase_invoice_no: 'X 7' }), [unclaimed]);
  await add({ purchase_invoice_no: 'M 1', purchase_invoice_date: '2020-03-31' });
  const isKnown = async (purchase_invoice_date: string): Promise<boolean> =>
    (await ask('python/purchase/check_duplicate_bill', { distributor_id: 2, purchase_invoice_no: 'm 1', purchase_invoice_date }))
      .data.is_duplicate;
  assert.deepEqual(await Promise.all(['2019-03-31', '2019-04-01', '2020-01-01', '2020-04-01'].map(isKnown)), [
    false,
    true,
    true,
    false,
  ]);
  const cases: [Json, RegExp][] = [
    [{ purchase_invoice_amount: 400 }, /must be 448/],
    [{ products_purchased: [{ ...line, batch_mrp: '' }] }, /fill the MRP of/],
    [{ products_purchased: [{ ...line, batch_primary_pack: 0 }] }, /fill the Units Per Pack of/],
    [
      { products_purchased: [{ ...line, purchase_transaction_free_quantity: 0.5 }] },
      /^Qty \+ Free of .* should be a Whole Number/,
    ],
    [{ purchase_bill_discount: 2500, purchase_invoice_amount: -10752 }, /Bill Discount/],
    [{ purchase_return_adjustment_amount: 448 }, /Adjustment cannot be more/],
    [{ ...withReturn, return_adjustments: [], overwrite_warning: true }, /sum of return_adjustments/],
    [
      {
        ...withReturn,
        purchase_return_adjustment_amount: 300,
        return_adjustments: [{ ...first, amount_settled: 300 }],
        overwrite_warning: true,
      },
      new RegExp(`^Return ${first.debit_note_no} still gives only ₹200.00`),
    ],
    // The bill would become dearer, and the return worth more.
    [
      {
        ...withReturn,
        purchase_return_adjustment_amount: -100,
        return_adjustments: [{ ...first, amount_settled: -100 }],
        overwrite_warning: true,
      },
      /^Return .* still gives only/,
    ],
  ];
  for (const [changes, message] of cases) assert.match((await add(changes)).message, message);
});

void test('a saved bill gets the corrected GSTIN of its distributor when it is saved again, and its user is asked', async () => {
  const { ask, bill } = await openShop();
  const right = gstinOf('27', 'AABCD1234E');
  const mistyped = `24${right.slice(2)}`;
  const correct = async (distributor_gstin: string) => {
    const { distributor } = (await ask('python/distributor/get_distributor_details', { distributor_id: 2 })).data;
    await ask('node/app/distributor/sync_distributor', { ...distributor, distributor_gstin, overwrite_warning: true });
  };
  await correct(mistyped);
  const { purchase_id } = (await ask('python/purchase/add_purchase', bill)).data;
  const onBill = async () => {
    const { purchase_detail, distributor_detail } = (await ask('python/purchase/get_purchase_details', { purchase_id })).data;
    return [purchase_detail.seller_gstin, distributor_detail.purchase_igst_applicable];
  };
  const again = (overwrite_warning = false): Promise<Json> =>
    ask('python/purchase/edit_purchase', { ...bill, purchase_id, overwrite_warning });
  await correct(right);
  const change = `CGST and SGST instead of IGST, GSTIN ${right} instead of ${mistyped}`;
  assert.deepEqual((await again()).data.warnings, [
    { warning: `The distributor has changed since, and this bill changes, too: ${change}` },
  ]);
  assert.deepEqual(await onBill(), [mistyped, true]);
  await again(true);
  assert.deepEqual(await onBill(), [right, false]);
  // Whoever moves has billed with the old one.
  await correct(gstinOf('24', 'AABCD1234E'));
  assert.equal((await again()).statuscode, 200);
  assert.deepEqual(await onBill(), [right, false]);
});

void test('a day counts what its list shows: a challan without its money, an opening balance not at all', async () => {
  const { ask, bill } = await openShop();
  const day = '2020-04-05';
  const saved = [
    ask('python/purchase/add_purchase', { ...bill, purchase_invoice_date: day }),
    ask('python/purchase/add_purchase', {
      ...bill,
      purchase_invoice_date: day,
      purchase_invoice_no: 'X 2',
      purchase_is_challan: true,
    }),
    ask('node/app/distributor/sync_distributor', {
      district_id: 1,
      distributor_name: 'Old Debts',
      distributor_opening_balance: 2500,
      distributor_opening_balance_date: day,
    }),
  ];
  for (const { statuscode, message } of await Promise.all(saved)) assert.equal(statuscode, 200, message);
  const { purchases } = (
    await ask('python/purchase/get_purchases', { page_no: 1, view_by: 'date', from_date: day, to_date: day })
  ).data;
  const listed = { purchase_date: day, view_by_id: 1, page_no: 1, search_text: '' };
  const { purchase_transaction_count } = (await ask('python/purchase/get_purchase_transactions_by_date', listed)).data;
  const [{ purchase_invoice_count, purchase_invoice_amount }] = purchases;
  assert.deepEqual([purchase_invoice_count, purchase_transaction_count, purchase_invoice_amount], [2, 2, 448]);
});

void test('a product that is added again to a saved bill is asked about where its GST rate has changed since', async () => {
  const { ask, bill, line, batch, save, saved, picked, correctBatch } = await openShop();
  const purchase = await save();
  await correctBatch({ batch_gst_rate: 18 });
  const [known, another] = [await picked(), { ...line, batch_no: 'new2', batch_gst_rate: 18 }];
  const warning = `${line.medicine_name} was billed with 12% GST, and what is added would have 18% now`;
  for (const products_purchased of [[known], [another], [known, another]]) {
    const changed = { ...bill, ...purchase, products_purchased, purchase_invoice_amount: products_purchased.length * 472 };
    assert.deepEqual((await ask('python/purchase/edit_purchase', changed)).data.warnings, [{ warning }]);
  }
  // Given back, the old rate is that of the bill alone.
  await save({ ...purchase, products_purchased: [{ ...known, batch_gst_rate: 12 }] });
  assert.equal((await batch())!.batch_gst_rate, 18);
  // Nobody is asked about what stays, or was typed.
  await save(await saved(purchase));
  await save({ ...(await saved(purchase, { batch_gst_rate: 5 })), purchase_invoice_amount: 420 });
  // Also not where it is corrected to what the stock has already.
  await correctBatch({ batch_gst_rate: 18 });
  await save({ ...(await saved(purchase, { batch_gst_rate: 18 })), purchase_invoice_amount: 472 });
});

void test('a challan keeps the returns set off against it, until it is an invoice or deleted', async () => {
  const { ask, bill } = await openShop();
  const { data: bought } = await ask('python/purchase/add_purchase', bill);
  const [{ batch_id }] = (await ask('python/purchase/get_purchase_details', bought)).data.products_purchased;
  const sale = {
    customer_id: 1,
    sale_with_gst: true,
    sale_invoice_date: '2026-12-02',
    sale_invoice_amount: 120,
    payments: [{}],
    products_sold: [{ batch_id, qty_units: 10, sale_transaction_rate: 120 }],
  };
  const kinds = [
    {
      side: 'purchase',
      note: 'debit_note',
      party: 'distributor',
      id: 2,
      content: { ...bill, overwrite_warning: true },
      owed: -448,
    },
    { side: 'sale', note: 'credit_note', party: 'customer', id: 1, content: sale, owed: 120 },
  ];
  for (const { side, note, party, id, content, owed } of kinds) {
    const { data: given } = await ask(`node/app/payments/returns/sync_${note}`, {
      [`${party}_id`]: id,
      [`update_${note}_mode`]: 'add',
      [`${note}_no`]: 'N 1',
      [`${side}_return_date`]: '2026-01-01',
      [`${side}_return_invoice_amount`]: 50,
    });
    /** What the return has given to others and to this bill, and the party's balance. */
    const state = async (saved: Json = {}) => {
      const { data } = await ask(`python/${side}/get_unpaid_${side}_returns`, { [`${party}_id`]: id, ...saved });
      const row = (data.return_adjustments as Json[]).find((open) => open[`${side}_return_id`] === given[`${side}_return_id`]);
      return [row?.refunded_so_far, row?.amount_settled, data.party_detail[`${party}_total_net`]];
    };
    const [, , net] = await state();
    const challan = {
      ...content,
      [`${side}_is_challan`]: true,
      [`${side}_return_adjustment_amount`]: 50,
      return_adjustments: [{ ...given, amount_settled: 50 }],
    };
    const { data } = await ask(`python/${side}/add_${side}`, challan);
    const saved = { [`${side}_id`]: data[`${side}_id`] };
    assert.deepEqual(
      [await state(), await state(saved)],
      [
        [undefined, undefined, net],
        [0, 50, net],
      ],
    );
    assert.match((await ask(`python/${side}/add_${side}`, challan)).message, /still gives only ₹0.00/);
    for (const isChallan of [true, false]) {
      const edited = await ask(`python/${side}/edit_${side}`, { ...challan, ...saved, [`${side}_is_challan`]: isChallan });
      assert.equal(edited.statuscode, 200, edited.message);
      assert.deepEqual(await state(saved), [0, 50, isChallan ? net : net + owed]);
    }
    await ask(`python/${side}/edit_${side}`, { ...challan, ...saved });
    await ask(`python/${side}/delete_${side}`, saved);
    assert.deepEqual(await state(), [0, 0, net]);
  }
});

void test('a corrected pack size counts all goods anew, and what is deleted then leaves nothing behind', async () => {
  const { ask, line, batch, save, saved, correctBatch } = await openShop();
  const bought = await save({ products_purchased: [{ ...line, batch_primary_pack: 1 }] });
  const { batch_id } = (await batch())!;
  const saveSale = async (path: string, sale_invoice_amount: number, sale: Json) => {
    const terms = { customer_id: 1, sale_with_gst: true, return_adjustments: [], payments: [{}] };
    const { statuscode, message, data } = await ask(`python/sale/${path}`, { ...terms, sale_invoice_amount, ...sale });
    assert.equal(statuscode, 200, message);
    return { sale_id: data.sale_id };
  };
  const sell = (qty_packs: number, qty_units: number, amount: number) =>
    saveSale('add_sale', amount, { products_sold: [{ batch_id, qty_packs, qty_units, sale_transaction_rate: 120 }] });
  const shelf = async () => {
    const { number_of_packs, loose_units } = (await batch())!;
    return [number_of_packs, loose_units];
  };
  const sales = [await sell(2, 0, 240)];
  assert.deepEqual(await shelf(), [4, 0]);
  const openBill = await saved(bought);
  await correctBatch({ batch_primary_pack: 10 });
  assert.deepEqual(await shelf(), [4, 0]);
  sales.push(await sell(0, 3, 36));
  const corrected = await saved(bought);
  assert.equal(corrected.products_purchased[0].batch_primary_pack, 10);
  for (const read of [openBill, corrected]) await save({ ...read, purchase_invoice_no: 'X 9' });
  assert.deepEqual(await shelf(), [3, 7]);
  // A slip of the finger is taken back whole, also from a bill that was saved meanwhile: it costs what it did.
  await correctBatch({ batch_primary_pack: 100 });
  const { sale_id } = sales[1];
  const { products_sold } = (await ask('python/sale/get_sale_details', { sale_id })).data;
  await saveSale('edit_sale', 36, { sale_id, products_sold });
  assert.deepEqual(await shelf(), [3, 97]);
  await correctBatch({ batch_primary_pack: 10 });
  assert.deepEqual(await shelf(), [3, 7]);

  for (const sale of sales) await ask('python/sale/delete_sale', sale);
  assert.equal((await ask('python/purchase/delete_purchase', bought)).statuscode, 200);
  assert.equal(await batch(), undefined);
});

void test('a deleted batch comes back when its line of a purchase is corrected, and else stays deleted with what was left of it', async () => {
  const { ask, line, batches, save, saved } = await openShop();
  const ofNumber = async () => (await batches()).filter(({ batch_no }) => batch_no === 'NEW1');
  const shelf = async () => (await ofNumber()).map(({ quantity }) => quantity as number).sort((a, b) => b - a);
  const deleteBatch = async () => ask('python/stock/delete_batch', { batch_id: (await ofNumber()).at(-1)!.batch_id });
  const edit = async (purchase: Json, changes: Json, overwrite_warning = true) => {
    const { products_purchased, ...bill } = await saved(purchase, { purchase_transaction_free_quantity: 0, ...changes });
    const purchase_invoice_amount = (products_purchased[0].purchase_transaction_quantity * 896) / 10;
    return ask('python/purchase/edit_purchase', { ...bill, products_purchased, purchase_invoice_amount, overwrite_warning });
  };
  const remove = async (purchase: Json) => (await ask('python/purchase/delete_purchase', purchase)).message;
  const sell = async (purchase: Json, qty_packs: number) => {
    const [{ batch_id }] = (await ask('python/purchase/get_purchase_details', purchase)).data.products_purchased;
    const { statuscode, message, data } = await ask('python/sale/add_sale', {
      customer_id: 1,
      sale_with_gst: true,
      sale_invoice_amount: 120 * qty_packs,
      return_adjustments: [],
      payments: [{}],
      products_sold: [{ batch_id, qty_packs, sale_transaction_rate: 120 }],
    });
    assert.equal(statuscode, 200, message);
    return data as Json;
  };

  const bought = await save();
  const second = await save({ purchase_invoice_no: 'X 2' });
  await deleteBatch();
  // What is bought now is another batch.
  const another = await save({ purchase_invoice_no: 'X 3' });
  await save({ ...(await saved(bought)), purchase_invoice_no: 'X 9' });
  assert.deepEqual([await remove(second), await shelf()], ['Success', [60]]);
  for (const changes of [{ purchase_transaction_quantity: 12 }, { batch_expiry_date: monthIn(50) }, { batch_sale_rate: 95 }]) {
    const asked = await edit(bought, changes, false);
    assert.deepEqual(
      [asked.statuscode, asked.data.warnings],
      [501, [{ warning: 'Batch NEW1 was deleted. Its packs come back into the stock' }]],
    );
    assert.equal((await edit(bought, changes)).message, 'Success');
    assert.deepEqual(await shelf(), [120, 60]);
    await ask('python/stock/delete_batch', (await saved(bought)).products_purchased[0]);
  }
  // A line with another number takes the goods out of the batch.
  await save({ ...bought, purchase_invoice_no: 'X 9', products_purchased: [{ ...line, batch_no: 'right1' }] });
  assert.deepEqual([await remove(bought), await shelf()], ['Success', [60]]);

  const sale = await sell(another, 2);
  await deleteBatch();
  assert.match((await edit(another, { purchase_transaction_quantity: 1 })).message, /^Not enough stock/);
  assert.match(await remove(another), /^Not enough stock/);
  await ask('python/sale/delete_sale', sale);
  assert.deepEqual(await shelf(), [20]);
  assert.deepEqual([await remove(another), await shelf()], ['Success', []]);

  // What is entered again after its batch was deleted by mistake is there.
  const again = await save({ purchase_invoice_no: 'X 4' });
  await deleteBatch();
  await save({ ...again, purchase_invoice_no: 'X 4', overwrite_warning: true });
  assert.deepEqual([await shelf(), await remove(again)], [[60], 'Success']);

  // What was sold beyond it is not missing once more.
  const { sale_setting } = (await ask('node/app/business/get_sale_settings')).data.mobile_section;
  const beyondStock = sale_setting.find((entry: Json) => entry.binding_key === 'show_zero_qty_batches');
  for (const option of beyondStock.options) option.is_selected = option.label === 'Show';
  await ask('node/app/business/sync_sale_settings', { sale_setting: [beyondStock] });
  const short = await save({ purchase_invoice_no: 'X 5' });
  await sell(short, 8);
  assert.deepEqual(await shelf(), [-20]);
  await deleteBatch();
  await save({ ...(await saved(short)), purchase_invoice_no: 'X 6' });
  assert.deepEqual(await shelf(), []);
});

void test('a batch has the prices of its latest purchase, until they are changed in the stock', async () => {
  const { ask, picked, batch, save, saved, correctBatch } = await openShop();
  const prices = async () => {
    const { batch_mrp, batch_gst_rate, batch_net_purchase_rate } = (await batch())!;
    return [batch_mrp, batch_gst_rate, batch_net_purchase_rate];
  };
  const buy = async (day: string, batch_mrp: number, batch_gst_rate: number, purchase_transaction_rate: number) =>
    save({
      products_purchased: [
        await picked({
          batch_mrp,
          batch_gst_rate,
          batch_sale_rate: 85,
          purchase_transaction_rate,
          purchase_transaction_free_quantity: 0,
        }),
      ],
      purchase_invoice_no: day,
      purchase_invoice_date: day,
      purchase_invoice_amount: purchase_transaction_rate * (5 + batch_gst_rate / 20),
      overwrite_warning: true,
    });
  const first = await buy('2026-10-05', 120, 12, 80);
  const second = await buy('2026-11-05', 100, 5, 70);
  assert.deepEqual(await prices(), [100, 5, 70]);

  await save({ ...(await saved(first)), purchase_invoice_no: 'X 2' });
  await save(await saved(first, { batch_mrp: 150 }));
  await buy('2026-09-05', 90, 18, 60);
  assert.deepEqual(await prices(), [100, 5, 70]);

  await correctBatch({ batch_mrp: 105, batch_sale_rate: 85 });
  await save({ ...(await saved(second)), purchase_invoice_no: 'X 3' });
  assert.deepEqual(await prices(), [105, 5, 70]);
  await save(await saved(second, { batch_mrp: 110 }));
  assert.deepEqual(await prices(), [110, 5, 70]);
  // Without it what was corrected in the stock counts again, also beside an older purchase.
  await ask('python/purchase/delete_purchase', { ...second, overwrite_warning: true });
  assert.deepEqual(await prices(), [105, 12, 80]);
});

void test('goods that were there before their only purchase are as before without it, and what they cost follows who was paid', async () => {
  const { ask, business_user_id, line, bill, batch, save, saved, correctBatch } = await openShop();
  const terms = async () => {
    const { batch_mrp, batch_sale_rate, batch_net_purchase_rate, batch_net_rate } = (await batch())!;
    return [batch_mrp, batch_sale_rate, batch_net_purchase_rate, batch_net_rate];
  };
  const { hsn_code_id } = (await ask('python/medicine/get_hsn_gst_rates')).data.hsn_codes.find(
    ({ hsn_code }: Json) => hsn_code === line.hsn_code,
  );
  const { business_id } = (await ask('node/app/business/get_business_profile')).data.profile;
  const added = await ask('python/stock/add_new_batch', {
    ...line,
    hsn_code_id,
    business_id,
    business_user_id,
    batch_mrp: 100,
    batch_sale_rate: 95,
    batch_net_purchase_rate: 60,
    number_of_packs: 20,
  });
  assert.equal(added.statuscode, 200, added.message);
  const buy = (purchase_invoice_no: string, changes: Json = {}) =>
    save({
      purchase_invoice_no,
      products_purchased: [{ ...line, batch_sale_rate: 110, purchase_transaction_free_quantity: 0 }],
      overwrite_warning: true,
      ...changes,
    });
  const mistaken = await buy('X 1');
  assert.deepEqual(await terms(), [120, 110, 80, 89.6]);
  await correctBatch({ batch_sale_rate: 105 });
  const asked = await ask('python/purchase/delete_purchase', mistaken);
  const warning = `${line.medicine_name}, batch NEW1, would sell for ₹105 with GST, more than its MRP of ₹100`;
  assert.deepEqual([asked.statuscode, asked.data.warnings], [501, [{ warning }]]);
  assert.deepEqual(await terms(), [120, 105, 80, 89.6]);
  await ask('python/purchase/delete_purchase', { ...mistaken, overwrite_warning: true });
  assert.deepEqual(await terms(), [100, 105, 60, 67.2]);
  // So are those of an earlier one that were corrected since.
  const earlier = await buy('X 1');
  await correctBatch({ batch_mrp: 130, batch_sale_rate: 125 });
  const later = await buy('X 9', { purchase_invoice_date: '2026-12-09' });
  assert.deepEqual(await terms(), [120, 110, 80, 89.6]);
  await ask('python/purchase/delete_purchase', { ...later, overwrite_warning: true });
  assert.deepEqual(await terms(), [130, 125, 80, 89.6]);
  await ask('python/purchase/delete_purchase', earlier);
  assert.deepEqual(await terms(), [130, 125, 60, 67.2]);

  const paid = await buy('X 2', { purchase_with_gst: false, purchase_invoice_amount: 400 });
  const free = { ...line, purchase_transaction_quantity: 0, purchase_transaction_free_quantity: 2 };
  await buy('X 3', { purchase_invoice_date: '2026-12-05', products_purchased: [free], purchase_invoice_amount: 0 });
  assert.deepEqual(await terms(), [120, 110, 80, 80]);
  await save({ ...(await saved(paid, { purchase_transaction_rate: 70 })), purchase_invoice_amount: 350 });
  assert.deepEqual(await terms(), [120, 110, 70, 70]);
  await correctBatch({ batch_sale_rate: 110 });
  assert.deepEqual(await terms(), [120, 110, 70, 70]);
  await correctBatch({ batch_net_purchase_rate: 60 });
  assert.deepEqual((await terms()).slice(2), [60, 67.2]);

  const doubled = { ...bill, products_purchased: [{ ...line, purchase_transaction_item_discount: 125 }, line, line] };
  assert.match((await ask('python/purchase/add_purchase', doubled)).message, /cannot be more than 100 %/);
});

void test('free packs on a line of their own make their batch cheaper, and set no price but a typed one', async () => {
  const { line, batch, picked, save, saved } = await openShop();
  const terms = async () => {
    const { batch_net_purchase_rate, batch_mrp, batch_price_to_retailer } = (await batch())!;
    return [batch_net_purchase_rate, batch_mrp, batch_price_to_retailer];
  };
  const paid = { purchase_transaction_free_quantity: 0 };
  const free = { purchase_transaction_quantity: 0, purchase_transaction_free_quantity: 3 };
  await save({ products_purchased: [{ ...line, ...paid, batch_sale_rate: 110, batch_price_to_retailer: 90 }] });
  // In either order.
  const both = [
    await picked({ ...paid, batch_mrp: 130, batch_price_to_retailer: 92 }),
    await picked({ ...free, batch_price_to_retailer: 88 }),
  ];
  for (const products_purchased of [both, both.toReversed()]) {
    const typed = await save({ purchase_invoice_no: `X ${products_purchased === both}`, products_purchased });
    assert.deepEqual(await terms(), [50, 130, 92]);
    await save(await saved(typed, { batch_price_to_retailer: 95 }));
    assert.deepEqual(await terms(), [50, 130, 95]);
  }
  const gift = (changes: Json) => ({
    purchase_invoice_no: 'X 3',
    products_purchased: [changes],
    purchase_invoice_amount: 0,
    overwrite_warning: true,
  });
  await save(gift(await picked(free)));
  assert.deepEqual(await terms(), [50, 130, 95]);
  await save(gift(await picked({ ...free, batch_mrp: 140 })));
  assert.deepEqual(await terms(), [50, 140, 95]);
});

void test('what is typed in a line of the tax, pack or expiry of its batch reaches that; a number typed anew changes none of it', async () => {
  const { ask, line, batch, picked, save, saved, correctBatch } = await openShop();
  const { hsn_codes } = (await ask('python/medicine/get_hsn_gst_rates')).data;
  const taxOf = (gst: number) => {
    const { hsn_code, hsn_code_id } = hsn_codes.find(({ hsn_gst_rate }: Json) => hsn_gst_rate === gst);
    return { hsn_code, hsn_code_id, batch_gst_rate: gst };
  };
  const state = async () => {
    const { hsn_code, batch_gst_rate, batch_expiry_date, quantity } = (await batch())!;
    return [hsn_code, batch_gst_rate, batch_expiry_date, quantity];
  };
  const bought = await save();
  await save({ purchase_invoice_no: 'X 2', products_purchased: [await picked({ batch_expiry_date: monthIn(27) })] });
  await correctBatch({ batch_primary_pack: 12 });
  await save(await saved(bought, { batch_primary_pack: 10 }));
  assert.deepEqual(await state(), [line.hsn_code, 12, monthIn(27), 120]);
  // Also by an older bill.
  const corrected = await saved(bought, { ...taxOf(5), batch_primary_pack: 15, batch_expiry_date: monthIn(30) });
  await save({ ...corrected, purchase_invoice_date: '2026-10-01', purchase_invoice_amount: 420 });
  const now = [taxOf(5).hsn_code, 5, monthIn(30)];
  assert.deepEqual(await state(), [...now, 180]);

  await save({ purchase_invoice_no: 'X 3', products_purchased: [{ ...line, batch_expiry_date: monthIn(30) }] });
  assert.deepEqual(await state(), [...now, 270]);
  // A code comes with its rate, and goes with it.
  const [mistyped, meant] = (hsn_codes as Json[]).filter(({ hsn_gst_rate }) => hsn_gst_rate === 18);
  const products_purchased = [await picked({ ...mistyped, batch_gst_rate: 18 })];
  const mistaken = await save({ purchase_invoice_no: 'X 4', purchase_invoice_amount: 472, products_purchased });
  assert.deepEqual(await state(), [mistyped.hsn_code, 18, monthIn(30), 360]);
  await correctBatch({ hsn_code: meant.hsn_code, hsn_code_id: meant.hsn_code_id });
  await ask('python/purchase/delete_purchase', mistaken);
  assert.deepEqual(await state(), [meant.hsn_code, 18, monthIn(30), 270]);
});

void test('a new batch is corrected with its bill, also where the phone has no answer to that yet', async () => {
  const { line, batch, save, correctBatch } = await openShop();
  const free = { ...line, batch_mrp: 110, purchase_transaction_quantity: 0, purchase_transaction_free_quantity: 3 };
  const bought = await save({ products_purchased: [line, free] });
  await correctBatch({ batch_mrp: 130 });
  const corrected = { ...line, batch_primary_pack: 15, batch_gst_rate: 5 };
  await save({ ...bought, products_purchased: [corrected, free], purchase_invoice_amount: 420 });
  const { batch_primary_pack, batch_gst_rate, batch_mrp } = (await batch())!;
  // What a colleague has set in the stock stays.
  assert.deepEqual([batch_primary_pack, batch_gst_rate, batch_mrp], [15, 5, 130]);
});

void test('a purchase brings back no price that its lines had only read', async () => {
  const { ask, business_user_id, picked, batch, save, saved, correctBatch } = await openShop();
  const prices = async () => {
    const { batch_mrp, batch_sale_rate } = (await batch())!;
    return [batch_mrp, batch_sale_rate];
  };
  const bought = await save({ products_purchased: [await picked({ batch_sale_rate: 110 })] });
  const [made, open] = [await picked(), await saved(bought)];
  await correctBatch({ batch_mrp: 150, batch_sale_rate: 140 });
  const draft = { business_user_id, purchase_draft_id: null, purchase_detail: { products_purchased: [made] } };
  const { data: kept } = await ask('node/purchase/sync_purchase_draft', draft);
  const { products_purchased } = (await ask('node/purchase/get_purchase_draft', kept)).data.purchase_draft.purchase_detail;
  await save({ purchase_invoice_no: 'X 2', products_purchased });
  const [line] = open.products_purchased;
  await save({ ...open, products_purchased: [{ ...line, batch_expiry_date: monthIn(30) }] });
  assert.deepEqual([await prices(), (await batch())!.batch_expiry_date], [[150, 140], monthIn(30)]);
  await save({ purchase_invoice_no: 'X 3', products_purchased: [{ ...made, batch_sale_rate: '125' }] });
  assert.deepEqual(await prices(), [150, 125]);
});

void test('a typed price holds until a later bill or the stock says another, and comes back without them', async () => {
  const { ask, bill, line, batch, picked, save, saved, correctBatch } = await openShop();
  const rate = async () => (await batch())!.batch_sale_rate as number;
  const buy = async (purchase_invoice_date: string, changes: Json) => {
    const products_purchased = [await picked(changes)];
    return save({ purchase_invoice_no: purchase_invoice_date, purchase_invoice_date, products_purchased });
  };
  await buy('2026-12-05', { batch_sale_rate: 90 });
  assert.equal((await picked()).priced_on, '2026-12-05');
  await buy('2026-12-06', { batch_sale_rate: 110 });
  await buy('2026-10-01', { batch_sale_rate: 80 });
  assert.equal(await rate(), 110);
  const bought = await buy('2026-12-07', { batch_sale_rate: 100 });
  // One that says no price is not the one to be looked at.
  await buy('2026-12-08', {});
  assert.deepEqual([await rate(), (await picked()).priced_on], [100, '2026-12-07']);

  await correctBatch({ batch_sale_rate: 95 });
  for (const [changes, lineChanges, result] of [
    [{ purchase_invoice_no: 'X 9' }, {}, 95],
    [{}, { batch_sale_rate: 100 }, 100],
    [{ purchase_invoice_date: '2026-09-01' }, {}, 95],
    [{ purchase_invoice_date: '2026-12-08' }, {}, 100],
    [{ products_purchased: [{ ...line, batch_no: 'OTHER' }] }, {}, 95],
    [{ products_purchased: [await picked({ batch_sale_rate: 105 })] }, {}, 105],
  ] as const) {
    await save({ ...(await saved(bought, lineChanges)), ...changes });
    assert.equal(await rate(), result, JSON.stringify([changes, lineChanges]));
  }
  await ask('python/purchase/delete_purchase', bought);
  assert.equal(await rate(), 95);

  // 5 packs at 80 with 12 % GST, and one free.
  for (const [batch_sale_rate, reason] of [
    [121, 'more than its MRP of ₹120'],
    [74, 'less than it has cost'],
  ] as const) {
    const products_purchased = [await picked({ batch_sale_rate })];
    const doubtful = { ...bill, purchase_invoice_no: 'X 5', purchase_invoice_date: '2026-12-09', products_purchased };
    const warning = `${line.medicine_name}, batch NEW1, would sell for ₹${batch_sale_rate} with GST, ${reason}`;
    assert.deepEqual((await ask('python/purchase/add_purchase', doubtful)).data.warnings, [{ warning }]);
  }
});

void test('a batch whose first bill was a mistake keeps the price with which that has made it', async () => {
  const { ask, batch, picked, save } = await openShop();
  const first = await save({ products_purchased: [await picked({ batch_sale_rate: 110 })] });
  await save({ purchase_invoice_no: 'X 2', products_purchased: [await picked()] });
  await ask('python/purchase/delete_purchase', first);
  const mistaken = await save({
    purchase_invoice_no: 'X 3',
    products_purchased: [await picked({ batch_mrp: 1200, batch_sale_rate: 1100 })],
  });
  await ask('python/purchase/delete_purchase', mistaken);
  const { batch_mrp, batch_sale_rate } = (await batch())!;
  assert.deepEqual([batch_mrp, batch_sale_rate], [120, 110]);
});
