import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { today } from './books.ts';
import { gstinOf } from './gstin.ts';
import { printedTotals, reportsOf, startTestServer, type Json } from './testServer.ts';
import { purchaseAmount, purchaseWorths, saleAmount, saleWorths, taxesOf } from './trade/billAmounts.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

/** A business with a look at each place that shows its figures. */
async function openShop(mobile_number: string) {
  const { ask } = await server.openBusiness(mobile_number);
  const report = await reportsOf(ask);
  const home = async (): Promise<Json> =>
    (await ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).data.dashboard_data;
  const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
  /** Batches of products that can be sold. */
  const batches = async (): Promise<Json[]> => {
    const { stocks } = (
      await ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} })
    ).data;
    const sound = (stocks as Json[]).filter((stock) => stock.stock_qty_packs > 6 && stock.expired_batches_count === 0);
    return Promise.all(
      sound.map(async ({ stock_id, medicine_name }) => {
        const [batch] = (await ask('python/stock/get_stock_batches', { stock_id })).data.batches;
        return { ...batch, medicine_name };
      }),
    );
  };
  return { ask, report, home, batches, customer_id: customers[1].customer_id as number };
}

/** What an amount or a row of amounts says, in paise. */
const paise = (text: unknown) => Math.round(Number(String(text).replace(/[₹,]/g, '')) * 100);
const sumOf = (rows: Json[], ...columns: string[]) =>
  columns.map((column) => rows.reduce((sum, row) => sum + paise(row[column]), 0));

void test('one bill shows the same GST on the phone, on paper and in each report', async () => {
  for (const mobile_number of ['9000000001', '9000000102']) {
    const { ask, report, batches, customer_id } = await openShop(mobile_number);
    const isRetailer = mobile_number === '9000000001';
    const day = '2020-02-01';
    const products_sold = (await batches()).slice(0, 5).map(({ batch_id, batch_gst_rate, batch_primary_pack }, index) => ({
      batch_id,
      batch_gst_rate,
      batch_primary_pack,
      qty_packs: 1 + (index % 2),
      qty_units: index === 3 ? 7 : 0,
      sale_transaction_quantity: 1 + (index % 2),
      sale_transaction_rate: 17.37 + index * 3.11,
      sale_transaction_item_discount: index,
      sale_scheme_percent: null,
    }));
    const add = async (sale_with_gst: boolean): Promise<Json> => {
      const { data, message } = await ask('python/sale/add_sale', {
        customer_id,
        sale_with_gst,
        sale_is_challan: false,
        sale_invoice_date: day,
        products_sold,
        return_adjustments: [],
        sale_invoice_amount: saleAmount(products_sold, isRetailer, sale_with_gst),
        payments: [{ payment_account_type_id: null }],
        overwrite_warning: true,
      });
      assert.ok(data.sale_id, message);
      return data;
    };
    const totalsOf = async ({ sale_id }: Json) => {
      const { invoice_html, thermal_invoice } = (await ask('python/sale/get_sale_invoice_details', { sale_id, page_size: 'a4' }))
        .data;
      // Quantity by rate, though the sum can have a paisa more or less.
      const lines = Array.from(
        (thermal_invoice as string).matchAll(/(?: x \S+|^  2 packs, 7 units) +(\S+)$/gm),
        ([, price]) => price,
      );
      const prices = products_sold.map(({ qty_packs, qty_units, batch_primary_pack, sale_transaction_rate }) =>
        ((qty_packs + qty_units / batch_primary_pack) * sale_transaction_rate).toFixed(2),
      );
      if (isRetailer) assert.deepEqual(lines, prices);
      // One pack without a discount: an odd paisa of GST is in the bill's total alone.
      const [, first] = /^<tr><td>1<.*>(.+)<\/td><\/tr>$/m.exec(invoice_html)!;
      assert.equal(Number(first), products_sold[0].sale_transaction_rate);
      return Object.fromEntries(Object.entries(printedTotals(invoice_html)).map(([name, amount]) => [name, paise(amount)]));
    };

    const taxed = await add(true);
    // As the phone adds it up: the GST of each line is rounded.
    const taxes = saleWorths(products_sold, isRetailer, true).map((line) => Math.round(line.gst * 100));
    const half = taxes.reduce((sum, tax) => sum + Math.floor(tax / 2), 0);
    const amount = paise(saleAmount(products_sold, isRetailer, true));
    const figures = [amount - 2 * half, half, half, amount];
    assert.ok(
      taxes.some((tax) => tax % 2 === 1),
      'odd paise show where they go',
    );
    const paper = await totalsOf(taxed);
    assert.deepEqual([paper.Taxable, paper.CGST, paper.SGST], figures.slice(0, 3));
    assert.equal(amount + paper['Round Off'], paper.Payable);
    const [entry] = await report('Sales Register', 'bill_wise', day);
    assert.deepEqual(sumOf([entry], 'Total Amount', 'Round Off'), [amount, paper['Round Off']]);
    for (const view of ['bill_wise', 'product_wise', 'line_wise']) {
      const rows = await report('Sales Register', view, day);
      assert.deepEqual(sumOf(rows, 'Taxable Amount', 'GST', 'Total Amount'), [amount - 2 * half, 2 * half, amount], view);
    }
    const columns = ['Taxable Value', 'CGST', 'SGST', 'Total Amount'];
    for (const name of ['HSN Summary', 'GSTR-1 Sales'])
      assert.deepEqual(sumOf(await report(name, null, day), ...columns), figures, name);
    assert.deepEqual(sumOf(await report('GSTR-3B', null, day), ...columns.slice(0, 3)), figures.slice(0, 3));

    // A pharmacy always bills with it.
    if (isRetailer) continue;
    // Without GST the same goods are no tax invoice, and were taxed at no rate.
    const untaxed = await add(false);
    const plain = paise(saleAmount(products_sold, isRetailer, false));
    const plainPaper = await totalsOf(untaxed);
    assert.deepEqual([plainPaper.Total, plainPaper.CGST], [plain, undefined]);
    const unnamed = async () =>
      Promise.all(
        ['HSN Summary', 'GSTR-1 Sales'].map(async (name) =>
          sumOf(
            (await report(name, null, day)).filter((row) => row['GST %'] === '-'),
            ...columns,
          ),
        ),
      );
    assert.deepEqual(await unnamed(), [
      [plain, 0, 0, plain],
      [plain, 0, 0, plain],
    ]);

    // Nor does the bill of a composition dealer name any, though the customer pays the same.
    await ask('node/app/business/update_business_profile', { business_gst_registered: false, business_composition_dealer: true });
    await add(true);
    const both = plain + amount;
    assert.deepEqual(await unnamed(), [
      [both, 0, 0, both],
      [both, 0, 0, both],
    ]);
    assert.deepEqual(sumOf(await report('Sales Register', 'bill_wise', day), 'GST', 'Total Amount'), [2 * half, both + amount]);
  }
});

void test('so does a purchase', async () => {
  const { ask, report, batches } = await openShop('9000000001');
  const day = '2020-02-01';
  const products_purchased = (await batches()).slice(0, 4).map((batch, index) => ({
    ...batch,
    batch_gst_rate: [5, 12, 5, 0][index],
    purchase_transaction_rate: 13.37 + index,
    purchase_transaction_quantity: 1 + index,
    purchase_transaction_free_quantity: 0,
    purchase_transaction_item_discount: 3,
    purchase_transaction_scheme: 0,
  })) as unknown as Parameters<typeof purchaseAmount>[0];
  const bill = [products_purchased, 2.5, true] as const;
  const { distributors } = (
    await ask('python/distributor/get_distributors', {
      page_no: 1,
      search_text: '',
      distributor_filters: [],
      sort_filter: {},
    })
  ).data;
  const { distributor_id } = (distributors as Json[]).find((row) => !row.purchase_igst_applicable)!;
  const bought = await ask('python/purchase/add_purchase', {
    distributor: { distributor_id },
    products_purchased,
    purchase_with_gst: true,
    purchase_invoice_no: 'F 1',
    purchase_invoice_date: day,
    purchase_bill_discount: 2.5,
    purchase_invoice_amount: purchaseAmount(...bill),
    return_adjustments: [],
    overwrite_warning: true,
  });
  assert.equal(bought.statuscode, 200, bought.message);
  const half = taxesOf(purchaseWorths(...bill)).reduce((sum, line) => sum + Math.floor(line.gst / 2), 0);
  const amount = paise(purchaseAmount(...bill));
  for (const view of ['bill_wise', 'product_wise']) {
    const rows = await report('Purchase Register', view, day);
    assert.deepEqual(sumOf(rows, 'Taxable Amount', 'GST', 'Total Amount'), [amount - 2 * half, 2 * half, amount], view);
  }
  const credit = async () => sumOf(await report('GSTR-3B', null, day), 'CGST', 'SGST');
  assert.deepEqual(await credit(), [half, half]);
});

void test('what was booked stays, on paper and in each return, when the shop changes its GST status and a customer his GSTIN', async () => {
  const { ask, report, batches } = await openShop('9000000102');
  const save = async (address: string, body: Json): Promise<Json> => {
    const { statuscode, message, data } = await ask(address, body);
    assert.equal(statuscode, 200, message);
    return data;
  };
  const saveCustomer = (state: string, customer_id?: number) =>
    save('node/app/customers/sync_customer', {
      customer_id,
      customer_name: 'Nila Clinic',
      customer_is_business: true,
      customer_gstin: gstinOf(state, 'AEXPN5526H'),
    });
  const { customer_id } = await saveCustomer('09');
  const [batch] = await batches();
  const { distributors } = await save('python/distributor/get_distributors', {
    page_no: 1,
    search_text: '',
    distributor_filters: [],
    sort_filter: {},
  });
  const { expense_parties } = await save('node/app/expense/get_expense_parties', { search_text: '', expense_with_gst: true });
  const { cash_in_hand } = await save('python/cash_and_bank/get_pay_accs_summary', {});

  /** A sale, a purchase and an expense of ₹100 and their GST; with `ids` they are saved again as they were. */
  const book = async (day: string, ids?: Json, isChallan = false): Promise<Json> => {
    const amount = 100 + batch.batch_gst_rate;
    const mode = ids ? 'edit' : 'add';
    const { purchase_id } = await save(`python/purchase/${mode}_purchase`, {
      purchase_id: ids?.purchase_id,
      distributor: distributors[0],
      purchase_with_gst: true,
      purchase_invoice_no: day,
      purchase_is_challan: isChallan,
      products_purchased: [{ ...batch, purchase_transaction_quantity: 1, purchase_transaction_rate: 100 }],
      purchase_invoice_date: day,
      purchase_invoice_amount: amount,
      return_adjustments: [],
      overwrite_warning: true,
    });
    const { sale_id } = await save(`python/sale/${mode}_distribution_sale`, {
      sale_id: ids?.sale_id,
      customer_id,
      sale_with_gst: true,
      sale_is_challan: isChallan,
      sale_invoice_date: day,
      sale_invoice_amount: amount,
      products_sold: [{ batch_id: batch.batch_id, sale_transaction_quantity: 1, sale_transaction_rate: 100 }],
      return_adjustments: [],
      payments: [{ payment_account_type_id: null }],
      overwrite_warning: true,
    });
    const { expense_id } = await save('node/app/expense/sync_expense', {
      expense_id: ids?.expense_id,
      party_id: expense_parties[0].party_id,
      expense_with_gst: true,
      invoice_no: day,
      expense_amount: 118,
      expense_category_id: 3,
      products: [
        { expense_item_name: 'Bulb', expense_transaction_quantity: 1, expense_transaction_rate: 100, expense_gst_rate: 18 },
      ],
      expense_round_off: 0,
      expense_no: 'Expense/1',
      expense_date: day,
      payment_date: `${day} 10:00:00`,
      transaction_records: [],
      business_payment_account_id: cash_in_hand.business_payment_account_id,
    });
    return { purchase_id, sale_id, expense_id };
  };
  const paperOf = async ({ sale_id }: Json) => {
    const { invoice_html, thermal_invoice } = await save('python/sale/get_sale_invoice_details', { sale_id, page_size: 'a4' });
    return [invoice_html, thermal_invoice] as string[];
  };
  const become = (business_composition_dealer: boolean, state: string) =>
    save('node/app/business/update_business_profile', {
      business_gst_registered: !business_composition_dealer,
      business_composition_dealer,
      business_gstin: gstinOf(state, 'AAXCG3390R'),
    });

  const ids = await book('2020-02-01');
  const look = async () => ({
    paper: await paperOf(ids),
    reports: await Promise.all(
      ['GSTR-3B', 'GSTR-1 Sales', 'HSN Summary', 'Sales Register', 'Purchase Register', 'Expense Items'].map((name) =>
        report(name, name.endsWith('Register') ? 'bill_wise' : null, '2020-01-01', today()),
      ),
    ),
  });
  const before = await look();
  assert.deepEqual(
    before.reports[0].map(({ Details }) => Details.slice(0, 7)),
    ['3.1 (a)', '4 (A)(5'],
  );

  await become(true, '27');
  await saveCustomer('32', customer_id);
  assert.deepEqual(await look(), before);
  // Saved again, a bill follows its customer, but never the shop.
  await saveCustomer('09', customer_id);
  await book('2020-02-01', ids);
  assert.deepEqual(await look(), before);

  // Nor does what a composition dealer has booked become anything else.
  const between = '2019-05-01';
  const others = await book(between);
  const lookBetween = async () => ({ paper: await paperOf(others), taxes: await report('GSTR-3B', null, between) });
  const untaxed = await lookBetween();
  assert.match(untaxed.paper[0], /<h2>Bill of Supply/);
  assert.deepEqual(untaxed.taxes, [
    {
      Details: '3.1 (c) Outward supplies without tax',
      'Taxable Value': `₹${100 + batch.batch_gst_rate}.00`,
      IGST: '₹0.00',
      CGST: '₹0.00',
      SGST: '₹0.00',
    },
  ]);
  await become(false, '09');
  await book(between, others);
  assert.deepEqual(await lookBetween(), untaxed);
  assert.deepEqual(await look(), before);

  // A challan is no invoice yet: it is booked as what the shop is when it becomes one. Expenses have no challans.
  for (const [isComposition, state, day, title, taxes] of [
    [true, '27', '2019-07-01', 'Bill of Supply', { '3.1 (c)': 0, '4 (A)(5': 18 }],
    [false, '09', '2019-08-01', 'Tax Invoice', { '3.1 (a)': batch.batch_gst_rate, '4 (A)(5': batch.batch_gst_rate }],
  ] as const) {
    const challan = await book(day, undefined, true);
    await become(isComposition, state);
    await book(day, challan);
    const [paper] = await paperOf(challan);
    assert.deepEqual([paper.includes(`<h2>${title}`), paper.includes(gstinOf(state, 'AAXCG3390R'))], [true, true]);
    const taxOf = (row: Json) => sumOf([row], 'IGST', 'CGST', 'SGST').reduce((sum, tax) => sum + tax) / 100;
    const rows = await report('GSTR-3B', null, day);
    assert.deepEqual(Object.fromEntries(rows.map((row) => [row.Details.slice(0, 7), taxOf(row)])), taxes);
  }
});

void test('goods that came back are told with the GSTIN and the tax of their bill, also after that was corrected', async () => {
  const { ask, report, batches } = await openShop('9000000102');
  const told = () => report('GSTR-1 Sales', null, today(370), today());
  const before = await told();
  const [note, bill] = before
    .filter((row) => row['Bill No'].startsWith('CN/'))
    .flatMap((one) => before.map((other) => [one, other]))
    .find(([one, other]) => one.Customer === other.Customer && paise(one['Total Amount']) === -paise(other['Total Amount']))!;
  const sale_date = new Date(`${bill.Date} UTC`).toISOString().slice(0, 10);
  const { transactions } = (
    await ask('python/sale/get_sale_transactions_by_date', { sale_date, view_by_id: 1, page_no: 1, search_text: '' })
  ).data;
  const { sale_id } = (transactions as Json[]).find((sale) => sale.sale_invoice_no === bill['Bill No'])!;
  const { sale_detail, customer_detail, products_sold } = (await ask('python/sale/get_sale_details', { sale_id })).data;
  const customer_gstin = gstinOf('32', 'AEXPN5526H');
  await ask('node/app/customers/sync_customer', { ...customer_detail, customer_gstin });
  assert.deepEqual(await told(), before);
  const bought = {
    ...sale_detail,
    products_sold,
    return_adjustments: [],
    payments: [{ payment_account_type_id: null }],
    overwrite_warning: true,
  };
  assert.equal((await ask('python/sale/edit_distribution_sale', bought)).message, 'Success');
  const after = await told();
  for (const { 'Bill No': number } of [bill, note]) {
    const rows = after.filter((row) => row['Bill No'] === number);
    const buyers = new Set(rows.map((row) => `${row.GSTIN} ${row.Customer} ${row['Place of Supply']}`));
    assert.deepEqual(buyers, new Set([`${customer_gstin} ${bill.Customer} Kerala`]));
    const [igst, ...halves] = sumOf(rows, 'IGST', 'CGST', 'SGST');
    assert.deepEqual([igst !== 0, ...halves], [true, 0, 0], number);
  }
  // Without its bill, its goods there or their tax a note would give money for nothing.
  const change = (changes: Json) => {
    // Which also covers what was paid later.
    const changed = { ...bought, custom_charge: 5000, ...changes };
    const sale_invoice_amount = saleAmount(changed.products_sold, false, changed.sale_with_gst);
    return ask('python/sale/edit_distribution_sale', { ...changed, sale_invoice_amount });
  };
  const withFirst = (changes: Json) => ({ products_sold: products_sold.with(0, { ...products_sold[0], ...changes }) });
  for (const refused of [
    await change({ customer_id: 0 }),
    await change({ sale_with_gst: false }),
    await change(withFirst({ sale_transaction_quantity: 1 })),
    await change(withFirst((await batches())[0])),
    await ask('python/sale/delete_sale', { sale_id, delete_challan: false }),
  ])
    assert.match(refused.message, new RegExp(`came back with ${note['Bill No']}`));
  assert.equal((await change(withFirst({ sale_transaction_item_discount: 1 }))).message, 'Success');
});

void test('with its first GSTIN a new shop says whether its earlier bills belong to it: then each return has them, IGST included', async () => {
  for (const [mobile_number, was_registered] of [
    ['9800000011', true],
    ['9800000012', false],
  ] as const) {
    const { auth_token } = await server.signIn(mobile_number);
    await server.node('app/business/add_business', {
      auth_token,
      mobile_number,
      business_name: 'Gomti Pharma',
      is_gst_registered: false,
      business_type: 'Distributor',
      source: 'app',
      business_owners_name: 'Asha',
      business_user_email: 'asha@example.in',
      business_pin_code: '226010',
      business_user_language_id: 1,
    });
    const { ask } = await server.openBusiness(mobile_number);
    const report = await reportsOf(ask);
    const save = async (address: string, body: Json = {}): Promise<Json> => {
      const { statuscode, message, data } = await ask(address, { overwrite_warning: true, return_adjustments: [], ...body });
      assert.equal(statuscode, 200, `${address}: ${message}`);
      return data;
    };

    // From Kerala and to Kerala: the shop sits in Uttar Pradesh, as its pin code tells before it has a GSTIN.
    const there = gstinOf('32', 'AEXPN5526H');
    const { medicines } = await save('node/app/medicines/search_medicines', { search_text: 'mune' });
    const { hsn_codes } = await save('python/medicine/get_hsn_gst_rates');
    const { distributor } = await save('node/app/distributor/harmonize_distributor_gstin', { distributor_gstin: there });
    const buy = async (distributor_gstin: string | null, purchase_invoice_no: string) => {
      const known = await save('node/app/distributor/sync_distributor', { ...distributor, distributor_gstin });
      const { purchase_id } = await save('python/purchase/add_purchase', {
        ...known,
        purchase_with_gst: true,
        purchase_invoice_no,
        purchase_invoice_date: today(2),
        purchase_invoice_amount: 112,
        products_purchased: [
          {
            medicine_id: medicines[0].medicine_id,
            batch_no: purchase_invoice_no,
            batch_expiry_date: '2039-05-01',
            batch_primary_pack: 10,
            batch_mrp: 200,
            batch_gst_rate: 12,
            hsn_code_id: hsn_codes[0].hsn_code_id,
            purchase_transaction_rate: 50,
            purchase_transaction_quantity: 2,
          },
        ],
      });
      return (await save('python/purchase/get_purchase_details', { purchase_id })).products_purchased[0] as Json;
    };
    const { batch_id } = await buy(there, 'K1');
    await buy(null, 'K2');
    const { customer_id } = await save('node/app/customers/sync_customer', {
      customer_name: 'Nila Clinic',
      customer_is_business: true,
      customer_gstin: there,
    });
    const { sale_id } = await save('python/sale/add_distribution_sale', {
      customer_id,
      sale_with_gst: true,
      sale_is_challan: false,
      sale_invoice_date: today(1),
      sale_invoice_amount: 112,
      products_sold: [{ batch_id, sale_transaction_quantity: 1, sale_transaction_rate: 100 }],
      payments: [{ payment_account_type_id: null }],
    });
    const { party } = await save('node/app/expense/sync_expense_party', {
      party_name: 'Nila Print',
      party_gstin: there,
      district_id: distributor.district_id,
    });
    const { cash_in_hand } = await save('python/cash_and_bank/get_pay_accs_summary');
    const spend = () =>
      save('node/app/expense/sync_expense', {
        party_id: party.party_id,
        expense_with_gst: true,
        invoice_no: 'E1',
        expense_amount: 118,
        expense_category_id: 3,
        expense_round_off: 0,
        expense_no: 'Expense/1',
        products: [
          { expense_item_name: 'Labels', expense_transaction_quantity: 1, expense_transaction_rate: 100, expense_gst_rate: 18 },
        ],
        expense_date: today(),
        payment_date: `${today()} 10:00:00`,
        transaction_records: [],
        business_payment_account_id: cash_in_hand.business_payment_account_id,
      });
    await spend();

    const toldOf = async () => {
      const { e_invoice } = await save('python/sale/get_sale_details', { sale_id });
      const returns = [await report('GSTR-1 Sales', null, today(9), today()), await report('GSTR-3B', null, today(9), today())];
      return [e_invoice.e_invoice_status, ...returns.map((rows) => sumOf(rows, 'Taxable Value', 'IGST', 'CGST', 'SGST'))];
    };
    const profileStep = async () =>
      ((await save('node/app/business/account_setup')).setup_account_steps as Json[])[3].subtitle as string;
    const unregistered = [undefined, [0, 0, 0, 0], [0, 0, 0, 0]];
    assert.deepEqual(await toldOf(), unregistered);
    assert.match(await profileStep(), /GST details/);

    const business_gstin = gstinOf('09', 'AAXCG3390R');
    const check = async () =>
      (await save('node/app/api_vendors/validate_gstin', { gstin: business_gstin, for_business: true })).bills_before as Json;
    assert.deepEqual(await check(), { count: 4, since: today(2) });
    const register = { business_gst_registered: true, business_composition_dealer: false, business_gstin };
    await save('node/app/business/update_business_profile', { ...register, was_registered });
    // What went out, and the credit for the purchase and the expense. The one without a GSTIN gives none.
    const registered = ['Required', [10_000, 1200, 0, 0], [10_000 + 10_000 + 10_000, 1200 + 1200 + 1800, 0, 0]];
    assert.deepEqual(await toldOf(), was_registered ? registered : unregistered);
    assert.doesNotMatch(await profileStep(), /GST details/);

    // It is asked, and done, once.
    assert.equal(await check(), undefined);
    await save('node/app/business/update_business_profile', { ...register, was_registered: true });
    assert.deepEqual(await toldOf(), was_registered ? registered : unregistered);

    // Bills keep the GSTIN of who loses his, or is merged into one without.
    const all = { page_no: 1, search_text: '', distributor_filters: [], sort_filter: {} };
    const { distributors } = await save('python/distributor/get_distributors', all);
    const [one, other] = (distributors as Json[]).map(({ distributor_id }) => distributor_id as number).sort((a, b) => a - b);
    await save('node/app/distributor/merge_distributors', { distributor_id: other, merge_distributor_id: one });
    await save('node/app/expense/sync_expense_party', { ...party, party_gstin: null });
    await spend();
    assert.deepEqual(await toldOf(), was_registered ? registered : unregistered);

    // One without a GSTIN counts with that of its party, and with its state: the distributor has moved to the shop's own.
    const moved = { ...distributor, distributor_id: other, distributor_gstin: gstinOf('09', 'AEXPN5526H') };
    await save('node/app/distributor/sync_distributor', moved);
    await save('node/app/expense/sync_expense_party', { ...party, as_read: undefined });
    const [, , input] = await toldOf();
    assert.deepEqual(input, was_registered ? [50_000, 6000, 600, 600] : [10_000, 1800, 0, 0]);
  }
});

void test('a bill that comes to nothing counts like any other, and its free goods are listed', async () => {
  const { ask, report, batches, customer_id } = await openShop('9000000102');
  const [batch] = await batches();
  const count = async () => {
    const { sales } = (await ask('python/sale/get_sales', { from_date: today(), to_date: today(), page_no: 1, view_by: 'date' }))
      .data;
    return (sales[0]?.sale_invoice_count ?? 0) as number;
  };
  const units = async () => (await report('HSN Summary')).reduce((sum, row) => sum + row.Units, 0) as number;
  const free = async (): Promise<number> =>
    (await report('Free Goods Given')).find(({ Product }) => Product === batch.medicine_name)?.['Free Packs'] ?? 0;
  const before = { count: await count(), units: await units(), free: await free() };
  const { statuscode, message, data } = await ask('python/sale/add_distribution_sale', {
    customer_id,
    sale_is_challan: false,
    sale_with_gst: true,
    sale_invoice_date: today(),
    sale_invoice_amount: 0,
    products_sold: [{ batch_id: batch.batch_id, sale_transaction_free_quantity: 3, sale_transaction_rate: 40 }],
    return_adjustments: [],
    payments: [{ payment_account_type_id: null }],
  });
  assert.equal(statuscode, 200, message);
  assert.equal(await count(), before.count + 1);
  assert.equal(await units(), before.units + 3 * batch.batch_primary_pack);
  const bill = (await report('Sales Register', 'bill_wise')).find((row) => row['Bill No'] === data.sale_invoice_no);
  assert.equal(bill?.['Total Amount'], '₹0.00');
  assert.equal(await free(), before.free + 3);
});

void test('a credit note without goods lowers the profit by its amount, as it lowers the sales', async () => {
  const { ask, home, customer_id } = await openShop('9000000001');
  const before = await home();
  const note = { customer_id, credit_note_no: 'CN-T', sale_return_date: today(), sale_return_invoice_amount: 12.5 };
  const sync = async (update_credit_note_mode: string, changes: Json = {}) => {
    const { data } = await ask('node/app/payments/returns/sync_credit_note', { ...note, ...changes, update_credit_note_mode });
    const { sales, profit } = await home();
    return {
      sale_return_id: data.sale_return_id as number,
      lost: [before.sales - sales, before.profit - profit].map((sum) => sum.toFixed(2)),
    };
  };
  const { sale_return_id, lost } = await sync('add');
  assert.deepEqual(lost, ['12.50', '12.50']);
  assert.deepEqual((await sync('edit', { sale_return_id, sale_return_invoice_amount: 7 })).lost, ['7.00', '7.00']);
  assert.deepEqual((await sync('delete', { sale_return_id })).lost, ['0.00', '0.00']);
});
