import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { gstinOf } from './gstin.ts';
import { Records } from './records.ts';
import { startTestServer, type Json } from './testServer.ts';
import { emptied, kept } from './trade/reset.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

const DISTRIBUTOR = '9000000102';
const PICTURE = 'data:image/png;base64,iVBORw0KGgo=';

async function openShop(mobile_number?: string) {
  const { ask } = await server.openBusiness(mobile_number ?? '9000000001');
  const save = async (address: string, body: Json) => {
    const reply = await ask(address, body);
    assert.equal(reply.statuscode, 200, reply.message);
  };
  const read = async (address: string, body?: Json): Promise<Json> => (await ask(address, body)).data;
  const page = () => read('python/sale/get_sale_invoice_details', { sale_id: 1, page_size: '' });
  return { ask, save, read, page };
}

void test('invoice settings change only what is named, and the page obeys them', async () => {
  const { ask, save, read, page } = await openShop();
  const update = (body: Json) => save('python/business/update_invoice_settings', body);
  assert.doesNotMatch((await page()).invoice_html, /HSN|You Saved|Bank Details/);
  await update({
    invoice_show_hsn_code: true,
    invoice_show_bank_det: true,
    invoice_theme_color: '#228B22',
    invoice_print_copies: 3,
    invoice_header_logo_url: PICTURE,
    invoice_remarks_return_policy: 'Whole <b>strips</b> only',
    invoice_contact_number: '020 2553',
  });
  await update({ invoice_show_proprietor: true });
  const { invoice_html } = await page();
  for (const shown of [
    'HSN',
    'A/c No: 004512098761',
    '#228B22',
    'Whole &#60;b&#62;strips',
    'Phone: 020 2553',
    'Proprietor: Asha Kulkarni',
    'D.L. No: MH-PZ3-118204, MH-PZ3-118205',
  ]) {
    assert.ok(invoice_html.includes(shown), shown);
  }
  assert.equal(invoice_html.split('<section>').length - 1, 3);
  const { invoice } = await read('python/business/get_invoice_settings');
  assert.match(invoice.invoice_header_logo_url, /\/files\//);
  assert.equal((await read('node/app/business/get_business_profile')).profile.invoice_contact_number, '020 2553');

  for (const [wrong, message] of [
    [{ invoice_theme_color: 'red;}body{display:none' }, /Invoice theme color must be a colour/],
    [{ invoice_print_copies: 4 }, /invoice_print_copies must be one of 1, 2, 3/],
    [{ invoice_page_size: 'a3' }, /Invoice page size must be one of/],
    [{ invoice_show_hsn_code: 'yes' }, /Invoice show HSN code must be true or false/],
  ] as const) {
    assert.match((await ask('python/business/update_invoice_settings', wrong)).message, message);
  }
});

void test('a receipt follows the printer: width, copies, paper at its end, and what it takes for a command', async () => {
  const { save, page } = await openShop();
  await save('python/business/update_invoice_settings', { invoice_remarks_return_policy: 'Returns <7> days' });
  await save('python/business/update_thermal_invoice_settings', {
    invoice_thermal_paper_width_mm: 58,
    invoice_thermal_receipt_copies: 2,
    invoice_thermal_extra_lines_at_print_end: 3,
  });
  const { thermal_invoice } = await page();
  assert.equal(thermal_invoice.split('Thank you').length, 3);
  assert.match(thermal_invoice, /Returns ‹7> days/);
  assert.ok(thermal_invoice.endsWith('\n\n\n\n'));
  assert.ok(thermal_invoice.split('\n').every((line: string) => line.length <= 32));
});

void test('the next number of every series is a free one, with the chosen prefix', async () => {
  const { ask, save, read } = await openShop();
  const next = async () =>
    (await read('python/business/get_prefix_sequence')) as { prefix_sequence: Json; prefixes_sequences: Json[] };
  const { prefixes_sequences } = await next();
  const row = (name: string) => prefixes_sequences.find((entry) => entry.name === name)!;
  assert.ok(!row('Sales Invoice without GST'));
  assert.equal(row('Payment Out').prefix_key, undefined);
  await save('python/business/update_prefix_sequence', {
    prefixes_sequences: [
      { ...row('Sales Invoice'), prefix_value: '', seq_value: 7 },
      { ...row('Delivery Challan'), prefix_value: 'DC-' },
    ],
  });
  const changed = (await next()).prefix_sequence;
  assert.deepEqual([changed.sales_prefix, changed.sales_seq, changed.challan_prefix], ['', 7, 'DC-']);
  const refuse = async (change: Json, name = 'Expense') =>
    (await ask('python/business/update_prefix_sequence', { prefixes_sequences: [{ ...row(name), ...change }] })).message;
  assert.equal(
    await refuse({ seq_value: 5 }, 'Sales Invoice'),
    'Invoice/5 is in use. With another prefix you can begin with 1 again',
  );
  assert.match(await refuse({ seq_value: null }), /next number of Expense/);
  assert.match(await refuse({ seq_value: 1e21 }), /Expense may have 16 characters/);
  assert.match(await refuse({ prefix_value: 'E & Co' }), /letters, digits/);
  assert.match(await refuse({ prefix_value: 'Expenses-of-2026/' }), /16 characters/);
  assert.equal(await refuse({ prefix_value: 'INV/2026-27/', seq_value: 1 }), 'Success');
  assert.match(await refuse({ prefix_value: 'INV/2026-27/A', seq_value: 1 }), /16 characters .* leave 4 /);
  // Whoever had so many bills will have them again.
  assert.equal(await refuse({ prefix_value: 'INV/', seq_value: 12_345 }), 'Success');
  assert.match(await refuse({ prefix_value: 'INV/2027-28/', seq_value: 1 }), /16 characters .* leave 5 /);
});

void test('sale settings: one record behind the list and the flat map; only owners change the doctor', async () => {
  const { ask, save, read } = await openShop(DISTRIBUTOR);
  const entries = async (): Promise<Json[]> => (await read('node/app/business/get_sale_settings')).mobile_section.sale_setting;
  const choose = async (binding_key: string, label: string) =>
    (await entries()).map((entry) =>
      entry.binding_key === binding_key
        ? { ...entry, options: entry.options.map((option: Json) => ({ ...option, is_selected: option.label === label })) }
        : entry,
    );
  const isSchemeTypeShown = async () =>
    (await entries()).find(({ binding_key }) => binding_key === 'sale_scheme_type')!.is_visible_for_distributor;
  assert.equal(await isSchemeTypeShown(), false);
  await save('node/app/business/sync_sale_settings', {
    sale_setting: await choose('add_scheme_wrt_sale_qty', 'Yes'),
    doctor: {},
  });
  assert.equal(await isSchemeTypeShown(), true);
  await save('node/app/business/sync_sale_settings', {
    sale_setting: await choose('set_due_date', '30 Days'),
    doctor: { doctor_id: 3 },
  });
  const { sale_settings, doctor } = await read('python/business/get_sale_settings');
  assert.deepEqual([sale_settings.add_scheme_wrt_sale_qty, sale_settings.set_due_date, doctor.doctor_id], [true, 30, 3]);
  // Another phone changes one setting, and names nothing else.
  const zero = (await choose('show_zero_qty_batches', 'Show')).filter(
    ({ binding_key }) => binding_key === 'show_zero_qty_batches',
  );
  await save('node/app/business/sync_sale_settings', { sale_setting: zero });
  const after = await read('python/business/get_sale_settings');
  assert.deepEqual(after, { sale_settings: { ...sale_settings, show_zero_qty_batches: true }, doctor });
  const none = await choose('set_due_date', 'Never');
  assert.match(
    (await ask('node/app/business/sync_sale_settings', { sale_setting: none, doctor: {} })).message,
    /must have one of/,
  );

  const salesman = await openShop('9000000103');
  await salesman.save('node/app/business/sync_sale_settings', { sale_setting: await entries(), doctor: {} });
  assert.equal((await read('python/business/get_sale_settings')).doctor.doctor_id, 3);
});

void test('the profile refuses what would stand wrongly on bills, keeps what is not named, and takes any place and bank', async () => {
  const { ask, save, read } = await openShop();
  const address = 'node/app/business/update_business_profile';
  const profile = async (): Promise<Json> => ({
    ...(await read('node/app/business/get_business_profile')).profile,
    as_read: undefined,
  });
  const before = await profile();
  for (const [change, message] of [
    [{ business_name: '  ' }, /Please enter business name/],
    [{ business_gst_registered: true, business_gstin: '27AAXPK4821M1Z' }, /valid GST Number/],
    [{ pincode: '226001', business_pincode_id: before.business_pincode_id }, /must be that of pincode/],
    [
      { bank_branch_ifsc_code: 'SGMT0411004', business_branch_id: before.business_branch_id },
      /must be that of bank_branch_ifsc_code/,
    ],
  ] as const) {
    assert.match((await ask(address, change)).message, message);
  }
  assert.deepEqual(await profile(), before);
  const business_gstin = gstinOf('27', 'AAXCG3390R');
  await save(address, {
    business_gst_registered: true,
    business_gstin,
    business_pan: 'AAXCG3390R',
    business_composition_dealer: false,
  });
  assert.deepEqual(await profile(), { ...before, business_gstin, business_pan: 'AAXCG3390R' });

  const [pincode, bank_branch_ifsc_code] = ['411099', 'ABCD0123456'];
  const { pincodes } = await read('python/geography/get_pincodes', { search_text: pincode });
  const { ifsccodes } = await read('python/geography/get_ifsc_codes', { search_text: bank_branch_ifsc_code });
  const branch = { bank_branch_ifsc_code, business_branch_id: ifsccodes[0].branch_id };
  await save(address, { pincode, business_pincode_id: pincodes[0].pincode_id, ...branch });
  const { district_name, ...own } = await profile();
  assert.deepEqual([own.pincode, district_name, own.bank_branch_ifsc_code], [pincode, 'Pune', bank_branch_ifsc_code]);
  // Each lies beside another state, from where it would be billed with IGST.
  for (const [search_text, state_name] of [
    ['247001', 'Uttar Pradesh'],
    ['396191', 'Gujarat'],
    ['160062', 'Punjab'],
    ['012345', undefined],
  ]) {
    assert.equal((await read('python/geography/get_pincodes', { search_text })).pincodes[0]?.state_name, state_name);
  }
});

void test('the reset leaves the business, its people and settings, and nothing of its trade', async () => {
  const employee = await openShop('9000000101');
  assert.match((await employee.ask('node/app/business/reset_business_acc_data')).message, /Only the Owner/);
  const { save, read } = await openShop();
  const { prefix_sequence } = await read('python/business/get_prefix_sequence');
  const other = await openShop(DISTRIBUTOR);
  const customersOf = async (shop: typeof other): Promise<Json[]> =>
    (await shop.read('node/app/customers/search_customers', { search_text: '', show_patient: false })).customers;
  const count = (await customersOf(other)).length;
  await save('node/app/business/reset_business_acc_data', {});
  assert.deepEqual(
    (await customersOf({ ...other, read })).map(({ customer_id }) => customer_id),
    [0],
  );
  assert.equal((await customersOf(other)).length, count);
  assert.equal((await read('node/app/business/get_business_profile')).profile.business_name, 'Sahyadri Corner Medicals');
  // Numbers that stand on paper already do not come again.
  assert.deepEqual((await read('python/business/get_prefix_sequence')).prefix_sequence, prefix_sequence);

  // A new table has to say on which side it stands.
  const records = new Records(':memory:');
  const tables = records.rows<{ name: string }>(
    `SELECT t.name FROM sqlite_schema t JOIN pragma_table_info(t.name) c WHERE t.type = 'table' AND c.name = 'business_id'`,
  );
  assert.deepEqual(tables.map(({ name }) => name).sort(), [...kept, ...emptied].sort());
  records.close();
});
