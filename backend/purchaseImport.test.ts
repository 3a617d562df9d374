import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { startTestServer, type Json } from './testServer.ts';
import { cellsOf, patternOf, unitsOf } from './trade/csvBill.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

void test('any picture gives a bill whose products can be mapped, but for one that nobody knows', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const { invoice } = (await ask('node/invoice/detect', { img_base_64: ['QQ==', 'Qg=='] })).data;
  assert.equal(invoice.products.length, 12);
  assert.match(invoice.products[0].batch_expiry_date, /^\d\d\/\d\d$/);
  assert.ok(invoice.distributor_details.distributor_id);

  const { data: mappings } = await ask('node/app/medicines/show_fuzzy_mappings', { medicines: invoice.products });
  assert.deepEqual(
    mappings.map((row: Json) => row.csv_medicine_name),
    invoice.products.map((row: Json) => row.csv_medicine_name),
  );
  const unmapped = mappings.filter((row: Json) => !row.main_mapping);
  assert.equal(unmapped.length, 2);

  const medicine_id = mappings[0].main_mapping.value;
  const { data } = await ask('python/stock/get_stock_details_for_purchase', { medicines: [{ medicine_id }, { medicine_id }] });
  const told = [medicine_id, false, invoice.products[0].hsn_code];
  assert.deepEqual(
    data.medicines.map((row: Json) => [row.medicine_id, 'batch_sale_rate' in row, row.hsn_code]),
    [told, told],
  );
  assert.match((await ask('node/invoice/detect', { img_base_64: ['QQ=='], pdf_base_64: 'QQ==' })).message, /not both/);

  // A batch that is there comes with what the shop sells it for.
  const [known] = (await ask('python/stock/search_batches_by_medicine', { search_text: '', medicine_id })).data.batches;
  const asked = [
    { batch_no: ` ${known.batch_no.toLowerCase()}` },
    { batch_no: 'UNKNOWN' },
    { batch_no: known.batch_no, batch_expiry_date: '2020-01-01' },
  ].map((named) => ({ medicine_id, ...named }));
  const { medicines } = (await ask('python/stock/get_stock_details_for_purchase', { medicines: asked })).data;
  const terms = ({ batch_id, batch_sale_rate, priced_on, as_read }: Json) => [batch_id, batch_sale_rate, priced_on, as_read];
  assert.deepEqual(medicines.map(terms), [known, {}, {}].map(terms));
  assert.match((await ask('node/invoice/detect', { img_base_64: ['data:image/png;base64,QQ=='] })).message, /without "data:"/);
});

void test('of products with one name, that of the maker whose goods the business has is meant', async () => {
  const { ask, business_id, business_user_id } = await server.openBusiness('9000000001');
  const csv_medicine_name = 'Etoricoxib 60mg Tablet';
  const answer = async (): Promise<Json> =>
    (await ask('node/app/medicines/show_fuzzy_mappings', { medicines: [{ csv_medicine_name }] })).data[0];
  const { main_mapping, mappings } = await answer();
  const other = (mappings as Json[]).find(({ label, value }) => label === main_mapping.label && value !== main_mapping.value)!;
  const { hsn_codes } = (await ask('python/medicine/get_hsn_gst_rates', { search_text: '3004' })).data;
  await ask('python/stock/add_new_batch', {
    business_id,
    business_user_id,
    medicine_id: other.value,
    batch_no: 'E1',
    batch_expiry_date: '2099-01-01',
    batch_primary_pack: 10,
    batch_mrp: 90,
    batch_net_purchase_rate: 60,
    batch_sale_rate: 90,
    batch_price_to_retailer: 60,
    batch_gst_rate: 12,
    hsn_code_id: hsn_codes[0].hsn_code_id,
    number_of_packs: 5,
    loose_units: '',
  });
  assert.equal((await answer()).main_mapping.value, other.value);
});

void test('a file with a new heading row is read at its next upload', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const csv = Buffer.from(
    'Item Name,Batch,Exp,MRP,Rate,Qty,HSN,Bill No,Bill Date\r\n"DOLO, 650 ""TAB""",A1,05/27,"1,200.50",80,10,30049069, X1 ,03/04/2026\r\n\r\nZINC,B2,,90,70,5,,,\r\n',
  ).toString('base64');
  const upload = async () => (await ask('python/distributor/get_purchase_detail_from_csv', { distributor_id: 1, csv })).data;
  const isKnown = async () =>
    (await ask('python/distributor/get_distributor_csv_method', { distributor_id: 1 })).data.method_found;
  assert.equal(await isKnown(), false);
  assert.deepEqual(await upload(), { is_auto_mapping_successful: false });
  assert.equal(await isKnown(), true);
  const detail = await upload();
  assert.deepEqual([detail.invoice_no, detail.invoice_date, detail.invoice_date_format], ['X1', '03/04/2026', 'DD/MM/YYYY']);
  const [first, second] = detail.products;
  assert.deepEqual(
    [first.csv_medicine_name, first.batch_mrp, first.batch_expiry_date_format, first.batch_gst_rate, Boolean(first.hsn_code_id)],
    ['DOLO, 650 "TAB"', 1200.5, 'MM/YY', 5, true],
  );
  assert.deepEqual([second.batch_expiry_date_format, second.hsn_code_id], [null, null]);
  const picture = Buffer.from([0x89, 0x50, 0, 0]).toString('base64');
  assert.match(
    (await ask('python/distributor/get_purchase_detail_from_csv', { distributor_id: 1, csv: picture })).message,
    /upload a CSV file/,
  );
});

void test('cells, dates and packs of distributors’ files', () => {
  assert.deepEqual(cellsOf('a,,"b\nc"\n,\nd,"e,f"'), [
    ['a', '', 'b\nc'],
    ['d', 'e,f'],
  ]);
  const dates = ['2026-04-03', '3-4-2026', '03.04.26', '05-2027', '5/27', 'May-27', '3-Apr-2026', 'soon', ''];
  assert.deepEqual(dates.map(patternOf), [
    'YYYY-MM-DD',
    'DD-MM-YYYY',
    'DD.MM.YY',
    'MM-YYYY',
    'MM/YY',
    'MMM-YY',
    'DD-MMM-YYYY',
    null,
    null,
  ]);
  const ten = ['10', '10.00', '1x10', '1 X 10 TAB', '1*10', "10'S", '10S', '10 Tablets', '10x1'];
  assert.deepEqual(
    ten.map(unitsOf),
    ten.map(() => 10),
  );
  assert.deepEqual(['100ML', '1x30 gm', '1 VIAL', '5x2ml'].map(unitsOf), [1, 1, 1, 5]);
  assert.deepEqual(['10x10', '1 STRIP', '2.5', '-10', 'BOX'].map(unitsOf), [0, 0, 0, 0, 0]);
});
