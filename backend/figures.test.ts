import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';

import { today } from './books.ts';
import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());
beforeEach(() => server.practice('reset'));

/** A business with a look at each place that shows its figures. */
async function openShop(mobile_number: string) {
  const { ask } = await server.openBusiness(mobile_number);
  const { report_categories } = (await ask('node/app/reports/fetch_reports')).data;
  const reports = (report_categories as Json[]).flatMap((category) => category.reports as Json[]);
  const day = { from_date: today(), to_date: today() };
  /** The rows of a report about today, each by the headings of its columns. */
  const report = async (name: string, view_by_name: string | null = null): Promise<Json[]> => {
    const { is_node_api, report_api_endpoint } = reports.find(({ report_name }) => report_name === name)!;
    const { data } = await ask((is_node_api ? 'report' : 'python') + report_api_endpoint, { ...day, view_by_name });
    return (data.data as Json[][]).map((row) => Object.fromEntries(row.map((cell, index) => [data.data_columns[index].header, cell])));
  };
  const home = async (): Promise<Json> =>
    (await ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).data.dashboard_data;
  const { customers } = (await ask('node/app/customers/search_customers', { search_text: '', show_patient: false })).data;
  return { ask, day, report, home, customer_id: customers[1].customer_id as number };
}

void test('a bill that comes to nothing counts like any other, and its free goods are listed', async () => {
  const { ask, day, report, customer_id } = await openShop('9000000102');
  const { stocks } = (await ask('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} })).data;
  const { stock_id, medicine_name } = stocks.find((stock: Json) => stock.stock_qty_packs > 6 && stock.expired_batches_count === 0);
  const [batch] = (await ask('python/stock/get_stock_batches', { stock_id })).data.batches;
  const count = async () => {
    const { sales } = (await ask('python/sale/get_sales', { ...day, page_no: 1, view_by: 'date' })).data;
    return (sales[0]?.sale_invoice_count ?? 0) as number;
  };
  const units = async () => (await report('HSN Summary')).reduce((sum, row) => sum + row.Units, 0) as number;
  const free = async (): Promise<number> =>
    (await report('Free Goods Given')).find(({ Product }) => Product === medicine_name)?.['Free Packs'] ?? 0;
  const before = { count: await count(), units: await units(), free: await free() };
  const { statuscode, message, data } = await ask('python/sale/add_distribution_sale', {
    customer_id, sale_is_challan: false, sale_with_gst: true, sale_invoice_date: today(), sale_invoice_amount: 0,
    products_sold: [{ batch_id: batch.batch_id, sale_transaction_free_quantity: 3, sale_transaction_rate: 40 }],
    return_adjustments: [], payments: [{ payment_account_type_id: null }],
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
    return { sale_return_id: data.sale_return_id as number, lost: [before.sales - sales, before.profit - profit].map((sum) => sum.toFixed(2)) };
  };
  const { sale_return_id, lost } = await sync('add');
  assert.deepEqual(lost, ['12.50', '12.50']);
  assert.deepEqual((await sync('edit', { sale_return_id, sale_return_invoice_amount: 7 })).lost, ['7.00', '7.00']);
  assert.deepEqual((await sync('delete', { sale_return_id })).lost, ['0.00', '0.00']);
});
