import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { today } from './books.ts';
import { gstinOf } from './gstin.ts';
import { Records } from './records.ts';
import { sampleRecords } from './sampleRecords.ts';
import { monthIn, printedTotals, startTestServer, type Json } from './testServer.ts';
import { saleAmount } from './trade/billAmounts.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

async function openShop(mobile_number = '9000000001') {
  const { ask, business_user_id } = await server.openBusiness(mobile_number);
  const { stocks } = (
    await ask('node/app/stocks/get_stocks', {
      page_no: 1,
      search_text: '',
      stock_filters: [],
      sort_filter: {},
    })
  ).data;
  const batchOf = async (stock_id: number): Promise<Json> =>
    (await ask('python/stock/get_stock_batches', { stock_id })).data.batches[0];
  const { stock_id } = stocks.find((stock: Json) => stock.stock_qty_packs > 6 && stock.expired_batches_count === 0);
  const batch = await batchOf(stock_id);
  const due = async (customer_id: number) =>
    (await ask('python/customer/get_customer_details', { customer_id })).data.customer_total_net as number;
  return { ask, business_user_id, batch, left: async () => (await batchOf(stock_id)).quantity as number, due };
}

const customer_id = 1;
const unpaid = [{ payment_account_type_id: null }];

/** A retailer's sale of packs and loose units at the batch's MRP. */
function billOf(batch: Json, qty_packs: number, qty_units = 0): Json {
  const gst = batch.batch_gst_rate / 100;
  const units = qty_packs * batch.batch_primary_pack + qty_units;
  const taxable = (units * batch.batch_mrp) / batch.batch_primary_pack / (1 + gst);
  return {
    customer_id,
    sale_is_challan: false,
    sale_with_gst: true,
    sale_invoice_date: '2026-12-01',
    sale_invoice_amount: Math.round((taxable + Math.round(taxable * gst * 100) / 100) * 100) / 100,
    products_sold: [{ batch_id: batch.batch_id, qty_packs, qty_units, sale_transaction_rate: batch.batch_mrp }],
    return_adjustments: [],
    payments: unpaid,
  };
}

void test('a cash sale that nobody has paid yet is owed by no customer', async () => {
  const { ask, batch } = await openShop();
  const receivable = async () =>
    (await ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).data.dashboard_data.net_receivable as number;
  const before = await receivable();
  const saved = await ask('python/sale/add_sale', {
    ...billOf(batch, 1),
    customer_id: 0,
    payments: [{ payment_account_type_id: 4 }],
  });
  assert.equal(saved.statuscode, 200, saved.message);
  assert.equal(await receivable(), before);
});

void test('a sale moves stock and dues; an edit first gives back what it took, a deletion all of it', async () => {
  const { ask, batch, left, due } = await openShop();
  const before = { units: await left(), due: await due(customer_id) };
  const bill = billOf(batch, 2);
  const { data: saved } = await ask('python/sale/add_sale', bill);
  const payable = Math.round(bill.sale_invoice_amount);
  assert.equal(await left(), before.units - 2 * batch.batch_primary_pack);
  assert.equal(await due(customer_id), before.due + payable);

  const smaller = billOf(batch, 1);
  const paid = Math.round(smaller.sale_invoice_amount) - 1;
  const edited = await ask('python/sale/edit_sale', {
    ...smaller,
    sale_id: saved.sale_id,
    payments: [{ payment_amount: String(paid), payment_account_type_id: 1 }],
  });
  assert.equal(edited.statuscode, 200, edited.message);
  assert.equal(await left(), before.units - batch.batch_primary_pack);
  assert.equal(await due(customer_id), before.due + 1);
  const { data: details } = await ask('python/sale/get_sale_details', { sale_id: saved.sale_id });
  assert.equal(details.sale_detail.sale_invoice_no, saved.sale_invoice_no);
  assert.deepEqual([details.sale_detail.payable_due, details.initial_payment.payment_amount], [1, paid]);
  assert.equal(details.products_sold[0].available_for_sale, before.units, 'what the sale holds can be billed again');

  await ask('python/sale/delete_sale', { sale_id: saved.sale_id });
  assert.deepEqual([await left(), await due(customer_id)], [before.units, before.due]);
});

void test('whoever comes to owe more than his credit limit is asked about, and nobody else is', async () => {
  const { ask, batch } = await openShop();
  const { customer_id: id } = (await ask('node/app/customers/sync_customer', { customer_name: 'Udayan', credit_limit: 1 })).data;
  const sell = async (changes: Json): Promise<Json> =>
    ask(`python/sale/${changes.sale_id ? 'edit' : 'add'}_sale`, { ...billOf(batch, 2), ...changes, customer_id: id });
  const payment_amount = Math.round(billOf(batch, 2).sale_invoice_amount);
  const { statuscode, data } = await sell({});
  const warning = `Udayan then owes ₹${payment_amount.toLocaleString('en-IN')}. The credit limit is ₹1`;
  assert.deepEqual([statuscode, data.warnings], [501, [{ warning }]]);

  const { sale_id } = (await sell({ overwrite_warning: true })).data;
  const others = [
    { payments: [{ payment_amount, payment_account_type_id: 1 }] },
    { payments: [{ payment_account_type_id: 4 }] },
    { sale_is_challan: true },
    { sale_id },
    { ...billOf(batch, 1), sale_id },
  ];
  for (const changes of others) assert.equal((await sell(changes)).message, 'Success', JSON.stringify(changes));
  assert.equal((await sell({ sale_id })).statuscode, 501);
});

void test('what expired before the day of the bill is asked about, a day to come, and a price above the MRP', async () => {
  for (const mobile_number of ['9000000001', '9000000102']) {
    const { ask, business_user_id, batch } = await openShop(mobile_number);
    const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
    const gone = { ...batch, business_user_id, batch_expiry_date: monthIn(-1), overwrite_warning: true };
    assert.equal((await ask('python/stock/update_batch', gone)).message, 'Success');
    const doubts = async (sale_invoice_date: string, price: number) => {
      const sale_transaction_rate = mobile_number === '9000000001' ? price : price / (1 + batch.batch_gst_rate / 100);
      const line = { ...batch, qty_packs: 2, qty_units: 0, sale_transaction_quantity: 2, sale_transaction_rate };
      const figures = { ...line, sale_transaction_item_discount: 0, sale_scheme_percent: null };
      const sale_invoice_amount = saleAmount([figures as never], mobile_number === '9000000001', true);
      const bill = { sale_invoice_date, products_sold: [line], sale_invoice_amount, customer_id: customers[1].customer_id };
      const { data } = await ask('python/sale/add_sale', { ...billOf(batch, 2), ...bill });
      return data.warnings?.[0].warning as string | undefined;
    };
    const mrp: number = batch.batch_mrp;
    assert.equal(await doubts(monthIn(-1), mrp), undefined);
    assert.match((await doubts(monthIn(0), mrp))!, / is Expired$/);
    assert.match((await doubts(monthIn(-1), 10 * mrp))!, / would be sold for ₹[\d,.]+, more than its MRP of ₹/);
    assert.equal(await doubts(today(-1), mrp), 'Invoice Date is in Future');
  }
});

void test('a bill keeps what it was billed with, whatever becomes of its batches', async () => {
  for (const mobile_number of ['9000000001', '9000000102']) {
    const { ask, business_user_id, batch } = await openShop(mobile_number);
    const isRetailer = mobile_number === '9000000001';
    const kind = isRetailer ? 'sale' : 'distribution_sale';
    const line = { ...batch, qty_packs: 2, qty_units: 1, sale_transaction_quantity: 2, sale_transaction_rate: 43.99 };
    const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
    const billWith = (billed: Json): Json => ({
      ...billOf(batch, 1),
      customer_id: customers[1].customer_id,
      products_sold: [billed],
      sale_invoice_amount: saleAmount(
        [{ sale_transaction_item_discount: 0, sale_scheme_percent: null, ...billed } as never],
        isRetailer,
        true,
      ),
    });
    const added = await ask(`python/sale/add_${kind}`, billWith(line));
    assert.equal(added.statuscode, 200, added.message);
    const { sale_id } = added.data;
    const read = async () => {
      const { sale_detail, products_sold } = (await ask('python/sale/get_sale_details', { sale_id })).data;
      return { sale_detail, line: products_sold[0] as Json };
    };
    const sold = await read();

    const { hsn_codes } = (await ask('python/medicine/get_hsn_gst_rates', { search_text: '' })).data;
    const { hsn_code, hsn_code_id } = hsn_codes.find((hsn: Json) => hsn.hsn_code_id !== batch.hsn_code_id);
    const corrected = await ask('python/stock/update_batch', {
      ...batch,
      business_user_id,
      hsn_code,
      hsn_code_id,
      batch_gst_rate: batch.batch_gst_rate + 6,
      batch_mrp: batch.batch_mrp + 10,
      batch_sale_rate: batch.batch_mrp + 9,
      batch_price_to_retailer: batch.batch_price_to_retailer + 1,
      batch_net_purchase_rate: batch.batch_net_purchase_rate + 1,
    });
    assert.equal(corrected.statuscode, 200, corrected.message);

    const edited = await ask(`python/sale/edit_${kind}`, { ...billWith(sold.line), sale_id, sale_due_date: '2027-01-01' });
    assert.equal(edited.statuscode, 200, edited.message);
    const { sale_detail, line: kept } = await read();
    assert.deepEqual(sale_detail, { ...sold.sale_detail, sale_due_date: '2027-01-01' });
    const figures = ['batch_gst_rate', 'hsn_code', 'batch_mrp', 'batch_net_purchase_rate', 'purchase_with_gst', 'profit'];
    for (const name of figures) assert.equal(kept[name], sold.line[name], name);

    // A new bill was begun with the old figures: its draft comes with those of today, before anybody pays.
    const openMeanwhile = await ask(`python/sale/add_${kind}`, billWith(line));
    assert.match(openMeanwhile.message, /^.+ \(batch \S+\) was corrected meanwhile/);
    const drafted = async (products_sold: Json[]) => {
      const { sale_draft_id } = (await ask('node/sale/sync_sale_draft', { business_user_id, sale_detail: { products_sold } }))
        .data;
      const { batches, notice } = (await ask('node/sale/get_sale_draft', { sale_draft_id })).data;
      return [(batches as Json[]).map(({ batch_id, batch_mrp }) => [batch_id, batch_mrp]), notice];
    };
    const offered = [[batch.batch_id, batch.batch_mrp + 10]];
    assert.deepEqual(await drafted([line]), [offered, undefined]);
    const named = { ...line, ...corrected.data.batch_detail, medicine_name: 'Mivo' };
    const tooMuch = { ...named, qty_packs: 1e5, sale_transaction_quantity: 1e5 };
    assert.deepEqual(await drafted([named, tooMuch]), [offered, `Not enough stock of Mivo, batch ${batch.batch_no}`]);

    // Chosen again, or besides, the batch is billed as it is now.
    const again = { sale_transaction_item_discount: 0, sale_scheme_percent: null, ...line, ...corrected.data.batch_detail };
    const save = async (products_sold: Json[], overwrite_warning = false) => {
      const sale_invoice_amount = saleAmount(products_sold as never, isRetailer, true);
      const { message, data } = await ask(`python/sale/edit_${kind}`, {
        ...billWith(again),
        sale_id,
        products_sold,
        sale_invoice_amount,
        overwrite_warning,
      });
      return data?.warnings?.[0].warning ?? message;
    };
    const rates = [0, 6].map((more) => `${batch.batch_gst_rate + more}%`);
    for (const lines of [[again], [sold.line, again]])
      assert.match(await save(lines), new RegExp(` billed with ${rates[0]} GST, and what is added would have ${rates[1]} now$`));
    assert.equal(await save([sold.line, again], true), 'Success');
    assert.equal(await save([again]), 'Success');
    assert.equal((await read()).line.batch_gst_rate, batch.batch_gst_rate + 6);
  }
});

void test('loose units added to an old bill are parts of a pack as it is now, at the price that was billed', async () => {
  const { ask, business_user_id, batch } = await openShop();
  const { sale_id } = (await ask('python/sale/add_sale', billOf(batch, 2))).data;
  const [line] = (await ask('python/sale/get_sale_details', { sale_id })).data.products_sold as Json[];
  const batch_primary_pack = batch.batch_primary_pack * 2;
  const resized = await ask('python/stock/update_batch', {
    ...batch,
    business_user_id,
    batch_primary_pack,
    batch_mrp: batch.batch_mrp + 10,
  });
  assert.equal(resized.statuscode, 200, resized.message);
  const changed = { ...line, qty_units: batch.batch_primary_pack, batch_primary_pack };
  const sale_invoice_amount = saleAmount([changed as never], true, true);
  assert.equal(sale_invoice_amount, Number((2.5 * line.sale_transaction_rate).toFixed(2)));
  const edited = await ask('python/sale/edit_sale', {
    ...billOf(batch, 2),
    sale_id,
    products_sold: [changed],
    sale_invoice_amount,
  });
  assert.equal(edited.statuscode, 200, edited.message);
});

void test('under its invoice loose units from two batches are counted as the packs that they make up', async () => {
  const { ask, batch } = await openShop();
  const size: number = batch.batch_primary_pack;
  for (const [quantities, total] of [
    [
      [
        [1, size - 1],
        [0, 1],
      ],
      2,
    ],
    [
      [
        [2, 0],
        [0, 1],
      ],
      '2 packs, 1 unit',
    ],
  ] as const) {
    const products_sold = quantities.map(([qty_packs, qty_units]) => ({
      ...batch,
      qty_packs,
      qty_units,
      sale_transaction_rate: batch.batch_mrp,
    }));
    const { data } = await ask('python/sale/add_sale', {
      ...billOf(batch, 2),
      products_sold,
      sale_invoice_amount: saleAmount(products_sold as never, true, true),
    });
    const invoice = await ask('python/sale/get_sale_invoice_details', { ...data, page_size: '' });
    assert.equal(invoice.data.sale_detail.total_qty, total);
  }
});

void test('a bill keeps the scheme from which its free packs follow, which lowers neither price nor profit', async () => {
  const { ask, batch } = await openShop('9000000102');
  const giveFree = (sale_scheme_free_qty: number) =>
    ask('node/app/stocks/settings/update_stock_settings', {
      stock_ids: [batch.stock_id],
      update_sale_scheme: true,
      sale_scheme_qty: 10,
      sale_scheme_free_qty,
    });
  const follow = (value: boolean) =>
    ask('node/app/business/sync_sale_settings', {
      sale_setting: [{ binding_key: 'add_scheme_wrt_sale_qty', options: [{ value, is_selected: true }] }],
    });
  const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
  const line = { ...batch, sale_transaction_quantity: 20, sale_transaction_free_quantity: 2, sale_transaction_rate: 43.99 };
  const figures = { qty_packs: 0, qty_units: 0, sale_transaction_item_discount: 0, sale_scheme_percent: null };
  const save = async (kind: string, sent: Json) => {
    const saved = await ask(`python/sale/${kind}_distribution_sale`, {
      ...billOf(batch, 1),
      customer_id: customers[1].customer_id,
      products_sold: [{ ...line, ...sent }],
      sale_id: sent.sale_id,
      sale_invoice_amount: saleAmount([{ ...line, ...figures } as never], false, true),
    });
    assert.equal(saved.statuscode, 200, saved.message);
    const { sale_id } = saved.data;
    const { sale_detail, products_sold } = (await ask('python/sale/get_sale_details', { sale_id })).data;
    const [{ sale_line_id, sale_scheme_quantity: billed, sale_scheme_free_quantity: free }] = products_sold;
    return { old: { sale_id, sale_line_id }, told: [billed, free, sale_detail.sale_profit] };
  };
  const plain = await save('add', {});
  const profit = plain.told[2];
  await giveFree(1);
  await follow(true);
  assert.deepEqual((await save('edit', plain.old)).told, [null, null, profit]);
  const sold = await save('add', {});
  assert.deepEqual(sold.told, [10, 1, profit]);
  await giveFree(2);
  const again = await save('edit', sold.old);
  assert.deepEqual(again.told, [10, 1, profit]);
  await follow(false);
  const unfollowed = await save('edit', again.old);
  assert.deepEqual(unfollowed.told, [10, 1, profit]);
  await follow(true);
  assert.deepEqual((await save('edit', { sale_id: sold.old.sale_id })).told, [10, 2, profit]);
});

void test('a sale into another state is billed with IGST: by the GSTIN of the customer as he is at the save, else by his address', async () => {
  const { ask, batch } = await openShop();
  const unpaidBill = billOf(batch, 1);
  const bill = {
    ...unpaidBill,
    payments: [{ payment_account_type_id: 1, payment_amount: Math.round(unpaidBill.sale_invoice_amount) }],
  };
  const [here, there, island] = ['27', '32', '31'].map((state) => gstinOf(state, 'AEXPN5526H'));
  const other = gstinOf('32', 'AAPFK1000Q');
  const syncCustomer = async (known: Json, customer?: number): Promise<number> =>
    (
      await ask('node/app/customers/sync_customer', {
        customer_id: customer,
        customer_name: 'Nila Clinic',
        customer_is_business: true,
        sale_igst_applicable: known.customer_gstin === here,
        overwrite_warning: true,
        ...known,
      })
    ).data.customer_id;
  /** Says what was asked about. */
  const sell = async (customer: number, sale_id?: number) => {
    const sale = { ...bill, customer_id: customer, sale_id };
    const save = (overwrite_warning: boolean) =>
      ask(`python/sale/${sale_id ? 'edit' : 'add'}_sale`, { ...sale, overwrite_warning });
    const { data } = await save(false);
    return { ...(data.sale_id ? data : (await save(true)).data), doubts: (data.warnings ?? []) as Json[] } as Json;
  };
  const toldOf = async (sale_id: number) => {
    const { sale_detail } = (await ask('python/sale/get_sale_details', { sale_id })).data;
    const { invoice_html, thermal_invoice } = (await ask('python/sale/get_sale_invoice_details', { sale_id, page_size: '' }))
      .data;
    const [tax] = /IGST|CGST/.exec(invoice_html as string)!;
    for (const paper of [invoice_html, thermal_invoice]) {
      assert.equal(/Place of Supply: (\w+)/.exec(paper)?.[1], tax === 'IGST' ? sale_detail.place_of_supply : undefined);
    }
    return [tax, sale_detail.buyer_gstin, sale_detail.place_of_supply];
  };

  const customer = await syncCustomer({});
  const { sale_id } = await sell(customer);
  let told = ['CGST', null, 'Maharashtra'];
  for (const [known, ...expected] of [
    [{ customer_gstin: there }, 'IGST', there, 'Kerala'],
    [{ customer_gstin: here, customer_state: 'Kerala' }, 'CGST', here, 'Maharashtra'],
    [{ customer_state: 'Kerala' }, 'IGST', null, 'Kerala'],
    [{ customer_gstin: island }, 'IGST', island, 'Lakshadweep'],
    // A mistyped one decides nothing, unless its first two digits name a state.
    [{ customer_gstin: `O${there.slice(1)}` }, 'CGST', `O${there.slice(1)}`, 'Maharashtra'],
    [{ customer_gstin: there.replace('AEX', 'AXE') }, 'IGST', there.replace('AEX', 'AXE'), 'Kerala'],
    [{ customer_gstin: there }, 'IGST', there, 'Kerala'],
    [{ customer_gstin: other }, 'IGST', other, 'Kerala'],
    [{ customer_gstin: other, customer_email: 'nila@example.in' }, 'IGST', other, 'Kerala'],
  ] as [Json, ...(string | null)[]][]) {
    await syncCustomer(known, customer);
    assert.deepEqual(await toldOf(sale_id), told, 'what was booked stays until the bill is saved again');
    const { doubts } = await sell(customer, sale_id);
    const isAsked = (now: string | null) => JSON.stringify(doubts).includes(now ?? 'no longer GSTIN');
    assert.deepEqual(
      expected.map(isAsked),
      expected.map((now, place) => now !== told[place]),
    );
    told = expected;
    assert.deepEqual(await toldOf(sale_id), told);
  }
  // A deleted one is corrected no more, and his bills still name him.
  assert.equal((await ask('node/app/customers/delete_customer', { customer_id: customer })).message, 'Success');
  await sell(0, sale_id);
  assert.deepEqual(await toldOf(sale_id), told);
  await sell(customer_id, sale_id);
  assert.deepEqual(await toldOf(sale_id), ['CGST', null, 'Maharashtra']);
});

void test('an e-invoice stays pending until what stands against it is put right', async () => {
  const { ask, batch } = await openShop('9000000102');
  const { sales } = (
    await ask('python/sale/get_sales', {
      view_by: 'date',
      from_date: '2000-01-01',
      to_date: '2100-01-01',
      page_no: 1,
    })
  ).data;
  const ofDays = await Promise.all(
    (sales as Json[]).map(
      async ({ sale_invoice_date: sale_date }): Promise<Json[]> =>
        (await ask('python/sale/get_sale_transactions_by_date', { sale_date, view_by_id: 1, page_no: 1, search_text: '' })).data
          .transactions,
    ),
  );
  const known = ofDays.flat().find(({ e_invoice }) => e_invoice.e_invoice_status_code === 3)!;
  const { customer_detail: customer } = (await ask('python/sale/get_sale_details', { sale_id: known.sale_id })).data;
  const saveWith = (changes: Json) =>
    ask('node/app/customers/sync_customer', { ...customer, ...changes, overwrite_warning: true });

  await saveWith({ customer_gstin: '09AAAAAAAAAA1Z5', pincode: '' });
  const bill = {
    ...billOf(batch, 1),
    customer_id: customer.customer_id,
    sale_invoice_amount: 100 + batch.batch_gst_rate,
    products_sold: [{ batch_id: batch.batch_id, sale_transaction_quantity: 1, sale_transaction_rate: 100 }],
    overwrite_warning: true,
  };
  const { sale_id } = (await ask('python/sale/add_distribution_sale', bill)).data;
  const untaxed = { ...bill, sale_with_gst: false, sale_invoice_amount: 100 };
  const { sale_id: untaxed_id } = (await ask('python/sale/add_distribution_sale', untaxed)).data;
  const read = async (): Promise<Json> => (await ask('python/sale/get_sale_details', { sale_id })).data;
  const refused = await ask('python/sale/generate_sale_e_invoice', { sale_id });
  assert.deepEqual([refused.statuscode, /GSTIN/.test(refused.message)], [201, true]);
  const { e_invoice: pending } = await read();
  assert.deepEqual([pending.e_invoice_status, pending.e_invoice_errors.length, pending.irn], ['Pending', 2, undefined]);

  await saveWith({ customer_gstin: '' });
  assert.match((await ask('python/sale/generate_sale_e_invoice', { sale_id })).message, /needs no e-invoice/);
  await saveWith({ pincode: '226010', customer_drug_license_no: 'UP-1/20B' });
  // The bill then names another buyer than was billed.
  const [{ warning }] = (await ask('python/sale/generate_sale_e_invoice', { sale_id })).data.warnings;
  const isAnother = new RegExp(`too: GSTIN ${customer.customer_gstin} instead of 09AAAAAAAAAA1Z5`);
  assert.match(warning, isAnother);
  const again = { ...untaxed, sale_id: untaxed_id, overwrite_warning: false };
  assert.match(JSON.stringify((await ask('python/sale/edit_distribution_sale', again)).data.warnings), isAnother);
  assert.equal((await ask('python/sale/generate_sale_e_invoice', { sale_id, overwrite_warning: true })).statuscode, 200);
  const { e_invoice: done } = await read();
  assert.deepEqual([done.e_invoice_status, done.e_invoice_errors, done.irn.length], ['Success', undefined, 64]);
  const { invoice_html, thermal_invoice } = (await ask('python/sale/get_sale_invoice_details', { sale_id, page_size: '' })).data;
  for (const paper of [invoice_html, thermal_invoice.replaceAll('\n', '')]) {
    for (const told of [done.irn, customer.customer_gstin, customer.customer_district, '226010'])
      assert.ok(paper.includes(told), told);
  }
  assert.match(invoice_html, /D\.L\. No: UP-1\/20B/);
  /** Whoever has the bill open since before sends it as one that is not registered. */
  const change = async (changes: Json, knowsOfIt = true) => {
    const products_sold = [{ batch_id: batch.batch_id, sale_transaction_quantity: 1, sale_transaction_rate: 100 }];
    const edit_sale_payload = {
      ...billOf(batch, 1),
      customer_id: customer.customer_id,
      sale_invoice_amount: 100 + batch.batch_gst_rate,
      products_sold,
      ...changes,
    };
    const reply = knowsOfIt
      ? ask('python/sale/update_e_invoiced_sale', { sale_id, mode: 'edit', edit_sale_payload, overwrite_warning: true })
      : ask('python/sale/edit_distribution_sale', { ...edit_sale_payload, sale_id, overwrite_warning: true });
    return (await reply).message as string;
  };
  const registration = async () => (await read()).e_invoice.irn as string;
  assert.equal(await change({ sale_due_date: '2026-12-20' }), 'Success');
  assert.equal(await registration(), done.irn);
  // What it comes to is registered anew.
  for (const [custom_charge, knowsOfIt] of [
    [20, true],
    [30, false],
  ] as const) {
    const before = await registration();
    assert.equal(await change({ custom_charge }, knowsOfIt), 'Success');
    assert.notEqual(await registration(), before);
  }
  assert.match(await change({ sale_is_challan: true }), /is registered/);
  // Its buyer stays, and all else can be corrected.
  await saveWith({ customer_gstin: gstinOf('32', 'AEXPN5526H'), pincode: '226010' });
  const before = await registration();
  assert.equal(await change({ custom_charge: 40 }), 'Success');
  assert.notEqual(await registration(), before);
  assert.equal((await read()).sale_detail.buyer_gstin, customer.customer_gstin);
  assert.match(await change({ customer_id: 0 }), /is registered/);
});

void test('only who may charge GST names it on paper; the sums are the same, and a tax invoice stays one', async () => {
  for (const mobile_number of ['9000000001', '9000000102']) {
    const { ask, batch } = await openShop(mobile_number);
    const { business_gstin } = (await ask('node/app/business/get_business_profile')).data.profile;
    const line = { batch_id: batch.batch_id, qty_packs: 2, sale_transaction_quantity: 2, sale_transaction_rate: 100 };
    const figures = { ...batch, ...line, qty_units: 0, sale_transaction_item_discount: 0, sale_scheme_percent: null };
    const sale_invoice_amount = saleAmount([figures as never], mobile_number === '9000000001', true);
    const bill = { ...billOf(batch, 2), products_sold: [line], sale_invoice_amount, overwrite_warning: true };
    const sell = async (gst: Json, sale_id?: number): Promise<number> => {
      await ask('node/app/business/update_business_profile', { business_gstin, business_composition_dealer: false, ...gst });
      const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
      return (
        await ask(`python/sale/${sale_id ? 'edit' : 'add'}_sale`, { ...bill, sale_id, customer_id: customers[1].customer_id })
      ).data.sale_id;
    };
    const paperOf = async (sale_id: number) => {
      const { invoice_html, thermal_invoice } = (await ask('python/sale/get_sale_invoice_details', { sale_id, page_size: '' }))
        .data;
      const [, title] = /<h2>(.*?)<\/h2>/.exec(invoice_html)!;
      assert.match(thermal_invoice, new RegExp(`\n *${title}\n`));
      for (const paper of [invoice_html, thermal_invoice]) {
        assert.equal(/Composition taxable person, not\s+eligible/.test(paper), title === 'Bill of Supply');
      }
      const [, lineAmount] = /<td class="n">([^<]*)<\/td><\/tr>\s*<\/tbody>/.exec(invoice_html)!;
      const [, payable] = /<b>₹([^<]*)<\/b>/.exec(invoice_html)!;
      return [title, /GST<\/t|[CS]GST/.test(invoice_html), payable, lineAmount];
    };
    const [first, payable] = [await sell({ business_gst_registered: true }), Math.round(sale_invoice_amount).toFixed(2)];
    const composition = await sell({ business_gst_registered: false, business_composition_dealer: true });
    assert.deepEqual((await paperOf(composition)).slice(0, 3), ['Bill of Supply', false, payable]);
    const unregistered = await sell({ business_gst_registered: false });
    assert.deepEqual(await paperOf(unregistered), ['Invoice', false, payable, sale_invoice_amount.toFixed(2)]);
    assert.deepEqual((await paperOf(first)).slice(0, 3), ['Tax Invoice', true, payable]);
    await sell({ business_gst_registered: true }, unregistered);
    assert.deepEqual((await paperOf(unregistered)).slice(0, 3), ['Invoice', false, payable]);
  }
});

void test('a sale names doctor, patient and prescription, and never those of another customer', async () => {
  const { ask, batch } = await openShop();
  const patient = async (customer: number): Promise<Json | undefined> =>
    (await ask('node/app/customers/search_patients', { customer_id: customer, search_text: '' })).data.patients[1];
  let owner = 1;
  while (!(await patient(owner))) owner += 1;
  const { patient_id, patient_name } = (await patient(owner))!;
  const person = { customer_id: owner, patient_id };
  const records = [{ record_image_base64: 'data:image/jpeg;base64,/9j/4AAQ' }];
  const { record_id } = (await ask('node/app/sales/records/sync_prescription_records', { ...person, records })).data;
  const { doctors } = (await ask('python/doctor/search_doctors', { search_text: '' })).data;
  const doctor = doctors.find(({ mobile_no }: Json) => mobile_no);

  const bill = { ...billOf(batch, 1), ...person, doctor_id: doctor.doctor_id, record_id };
  const { sale_id } = (await ask('python/sale/add_sale', bill)).data;
  const details = async () => (await ask('python/sale/get_sale_details', { sale_id })).data;
  const saved = await details();
  assert.deepEqual(
    [saved.doctor_detail.doctor_name, saved.patient_details.patient_name, saved.record_id],
    [doctor.doctor_name, patient_name, record_id],
  );
  const history = { ...person, from_date: '2000-01-01T00:00:00.000Z', to_date: '2100-01-01T00:00:00.000Z' };
  const found = await ask('node/app/customers/get_customer_prescription_history', {
    ...history,
    search_text: `+91 ${doctor.mobile_no}`,
  });
  assert.deepEqual(
    found.data.prescription_list.map((row: Json) => row.record_id),
    [record_id],
  );
  const refusals = [{ customer_id: owner + 1 }, { customer_id: owner + 1, patient_id: 0 }, { patient_id: 0 }];
  for (const strangers of refusals) {
    assert.match((await ask('python/sale/add_sale', { ...bill, ...strangers })).message, /(must be a|no) .* of this/);
  }

  // A patient who is deleted since stays on the old bill; an empty list takes the prescription off.
  await ask('node/app/customers/delete_patient', person);
  assert.equal((await ask('python/sale/edit_sale', { ...bill, sale_id, record_id: [], doctor_id: undefined })).statuscode, 200);
  const edited = await details();
  assert.deepEqual([edited.doctor_detail, edited.patient_details.patient_name, edited.record_id], [{}, patient_name, undefined]);
});

void test('sales are refused for a wrong amount, missing goods, an unknown payer and returns that are not there', async () => {
  const { ask, batch, left } = await openShop();
  const units = await left();
  const add = async (changes: Json) => (await ask('python/sale/add_sale', { ...billOf(batch, 1), ...changes })) as Json;
  const tooMany = billOf(batch, units);
  const withoutGst = Math.round((batch.batch_mrp * 10000) / (100 + batch.batch_gst_rate)) / 100;
  const cases: [Json, RegExp][] = [
    [{ sale_invoice_amount: 1 }, /sale_invoice_amount must be/],
    // The customer would be spared the GST.
    [{ sale_with_gst: false, sale_invoice_amount: withoutGst }, /sale_with_gst must be true/],
    [tooMany, /Not enough stock/],
    [{ customer_id: 0 }, /select a customer/],
    [{ custom_charge: -1e6 }, /The bill comes to less than ₹0/],
    [{ sale_return_adjustment_amount: 5 }, /sum of return_adjustments/],
    [{ sale_return_adjustment_amount: 5, return_adjustments: [{ sale_return_id: 1e6, amount_settled: 5 }] }, /still gives/],
  ];
  for (const [changes, message] of cases) assert.match((await add(changes)).message, message);
  assert.equal(await left(), units);
});

void test("a distributor's paper names scheme and discount, so that its customer can work it out again", async () => {
  const { ask, batch } = await openShop('9000000102');
  const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
  const line = {
    sale_transaction_quantity: 2,
    sale_transaction_rate: 43.99,
    sale_transaction_item_discount: 7.58,
    sale_scheme_percent: 9.09,
  };
  const sell = async (sale_is_challan: boolean) => {
    const sold = await ask('python/sale/add_distribution_sale', {
      ...billOf(batch, 1),
      sale_is_challan,
      customer_id: customers[1].customer_id,
      sale_invoice_amount: saleAmount([{ qty_packs: 0, qty_units: 0, ...batch, ...line } as never], false, true),
      products_sold: [{ batch_id: batch.batch_id, ...line }],
    });
    assert.equal(sold.statuscode, 200, sold.message);
    return (await ask('python/sale/get_sale_invoice_details', { sale_id: sold.data.sale_id, page_size: '' })).data;
  };
  const data = await sell(false);
  const nameTotals = (paper: Json) => Object.keys(printedTotals(paper.invoice_html)).join();
  assert.match(nameTotals(data), /Payable,Paid,Balance/);
  assert.match(nameTotals(await sell(true)), /Net Amount$/);
  assert.match(data.invoice_html, /<th class="n">Sch %<\/th>[^]*<td class="n">9\.09%<\/td>/);
  assert.match(data.thermal_invoice, /2 x 43\.99 +87\.98\n +less 9\.09%, 7\.58% +-14\.06\n/);
  assert.equal(data.sale_detail.sale_invoice_date, '01-12-2026');
  const mail = async () =>
    (await ask('python/sale/email_distribution_sale_invoice', { sale_id: data.sale_detail.sale_id, email_send_flag: true }))
      .message;
  assert.match(await mail(), /has no e-mail address/);
  await ask('node/app/customers/sync_customer', { ...customers[1], customer_email: 'asha@example.in' });
  assert.equal(await mail(), 'Success');

  const columns = { invoice_ret_is_qty_in_packs: false, invoice_dist_show_item_discount_value: true };
  await ask('python/business/update_invoice_settings', columns);
  const inUnits = (await ask('python/sale/get_sale_invoice_details', { sale_id: data.sale_detail.sale_id, page_size: '' })).data;
  const [, units, rate] = /(\d+) x (\S+) +87\.98\n/.exec(inUnits.thermal_invoice)!.map(Number);
  assert.equal(units, 2 * batch.batch_primary_pack);
  assert.equal(rate, Math.round((100 * 43.99) / batch.batch_primary_pack) / 100);
  // Of what the scheme leaves: that is what was typed, if it was rupees.
  assert.match(inUnits.invoice_html, /<th class="n">Disc<\/th>[^]*<td class="n">6\.06<\/td>/);
});

void test('a bill has one draft, also when its first one is sent twice', async () => {
  const { ask, business_user_id } = await openShop();
  for (const kind of ['sale', 'purchase']) {
    const id = `${kind}_draft_id`;
    const send = async (content: Json): Promise<number> =>
      (await ask(`node/${kind}/sync_${kind}_draft`, { business_user_id, [`${kind}_detail`]: content })).data[id];
    const first = await send({ begun_at: 5 });
    assert.equal(await send({ begun_at: 5, customer_detail: { customer_name: 'Asha' } }), first);
    const others = [await send({ begun_at: 6 }), await send({}), await send({})];
    assert.equal(new Set([first, ...others]).size, 4);
    const { drafts } = (await ask(`node/${kind}/get_${kind}_draft`, {})).data;
    assert.equal(drafts.length, 4);
  }
});

void test('the drafts name their parties as they are by now', async () => {
  const { ask, business_user_id } = await openShop();
  for (const [kind, party] of [
    ['sale', 'customer'],
    ['purchase', 'distributor'],
  ]) {
    const [id, name] = [`${party}_id`, `${party}_name`];
    const now = (await ask(`python/${party}/get_${party}_details`, { [id]: 1 })).data[party][name];
    const content = { [`${party}_detail`]: { [id]: 1, [name]: 'Former Name' } };
    await ask(`node/${kind}/sync_${kind}_draft`, { business_user_id, [`${kind}_detail`]: content });
    const [draft] = (await ask(`node/${kind}/get_${kind}_draft`, {})).data.drafts;
    assert.equal((draft.basic_draft_detail ?? draft)[name], now);
  }
});

void test('a saved bill leaves no draft, takes none, and is not sold again from another phone', async () => {
  const { ask, business_user_id, batch } = await openShop();
  const keep = (sale_draft_id?: number) =>
    ask('node/sale/sync_sale_draft', { business_user_id, sale_draft_id, sale_detail: { begun_at: 5 } });
  const drafts = async () => (await ask('node/sale/get_sale_draft', {})).data.drafts.length as number;
  const { sale_draft_id } = (await keep()).data;
  const bill = { ...billOf(batch, 1), draft_begun_at: 5 };
  const offered = async (draft_begun_at: number) => {
    const { batches } = (await ask('python/stock/get_stock_batches', { stock_id: batch.stock_id, draft_begun_at })).data;
    return (batches as Json[]).find(({ batch_id }) => batch_id === batch.batch_id)!.available_for_sale as number;
  };
  const before = await offered(5);
  const { sale_id } = (await ask('python/sale/add_sale', bill)).data;
  assert.equal(await drafts(), 0);
  // A phone that heard no answer can bill the same packs again, or change their number.
  assert.deepEqual([await offered(5), await offered(6)], [before, before - batch.batch_primary_pack]);
  for (const id of [sale_draft_id, undefined]) assert.equal((await keep(id as number | undefined)).statuscode, 200);
  assert.equal(await drafts(), 0);

  assert.deepEqual((await ask('python/sale/add_sale', bill)).data.warnings, [{ warning: 'This bill is saved already' }]);
  await ask('python/sale/delete_sale', { sale_id, overwrite_warning: false });
  assert.equal((await ask('python/sale/add_sale', bill)).statuscode, 200);
});

void test('the same goods for the same customer within the hour are asked about: they can have been typed on two phones', async () => {
  const { ask, batch } = await openShop();
  const sell = async (draft_begun_at: number, packs: number, changes: Json = {}) =>
    ask('python/sale/add_sale', { ...billOf(batch, packs), draft_begun_at, ...changes });
  assert.equal((await sell(1, 2)).statuscode, 200);
  const { sale_invoice_no } = (await sell(2, 1)).data;
  const { statuscode, data } = await sell(3, 1);
  assert.equal(statuscode, 501);
  assert.match(data.warnings[0].warning, new RegExp(`was billed the same goods at \\d+:\\d+ [ap]m: ${sale_invoice_no}$`));
  assert.equal((await sell(4, 1, { customer_id: 2 })).statuscode, 200);
  assert.equal((await sell(3, 1, { overwrite_warning: true })).statuscode, 200);
});

void test('the books of the sample shops agree with their documents', () => {
  const records = new Records(':memory:', sampleRecords);
  const count = (sql: string) => records.row<{ count: number }>(`SELECT count(*) AS count FROM ${sql}`)!.count;
  assert.ok(count('sales') > 4000);
  const disagreements = {
    'quantity of a batch': `(SELECT quantity, coalesce(sum(units), 0) AS moved FROM batches LEFT JOIN stock_movements
      USING (batch_id) GROUP BY batch_id) WHERE quantity <> moved OR quantity < 0`,
    'payable amount of a sale': `(SELECT payable_amount, coalesce(sum(amount), 0) AS entered FROM sales
      LEFT JOIN ledger ON document_kind = 'sale' AND document_id = sale_id AND bill_kind = 'sale'
      WHERE NOT sale_is_challan GROUP BY sale_id) WHERE round(payable_amount * 100) <> entered`,
    'payable amount of a purchase': `(SELECT payable_amount, -coalesce(sum(amount), 0) AS entered FROM purchases
      LEFT JOIN ledger ON document_kind = 'purchase' AND document_id = purchase_id AND bill_kind = 'purchase'
      WHERE NOT purchase_is_challan GROUP BY purchase_id) WHERE round(payable_amount * 100) <> entered`,
    'lines of a sale': `(SELECT sale_invoice_amount AS billed, sum(taxable + gst) AS entered FROM sales
      JOIN sale_lines USING (sale_id) GROUP BY sale_id) WHERE round(billed * 100) <> entered`,
    'lines of a purchase': `(SELECT purchase_invoice_amount AS billed, sum(taxable + gst) AS entered FROM purchases
      JOIN purchase_lines USING (purchase_id) GROUP BY purchase_id) WHERE round(billed * 100) <> entered`,
    'items of an expense': `(SELECT expense_amount, sum(paid) AS entered FROM expense_records
      JOIN expense_items USING (expense_id) GROUP BY expense_id) WHERE round(expense_amount * 100) <> entered`,
    'amount of a payment': `(SELECT payment_amount, sum(abs(amount)) AS entered FROM payments
      LEFT JOIN ledger ON document_kind = 'payment' AND document_id = payment_id AND book IN ('money', 'cheques')
      GROUP BY payment_id) WHERE payment_amount <> entered`,
    'payment spread over bills': `(SELECT payment_id, payment_amount, sum(amount) AS settled FROM payments
      LEFT JOIN ledger ON document_kind = 'payment' AND document_id = payment_id AND bill_id IS NOT NULL
      GROUP BY payment_id) WHERE payment_amount <> abs(settled)`,
    'entry without its document': `ledger WHERE document_kind = 'sale' AND document_id NOT IN (SELECT sale_id FROM sales)`,
  };
  for (const [what, sql] of Object.entries(disagreements)) assert.equal(count(sql), 0, what);
  records.close();
});
