/*
 * Checks the reports over the back end's own requests: it logs in, fetches the catalogue of
 * reports, and reads each of them as the catalogue describes it. The first test reads the views
 * and then sets totals of one report against other reports, lists and the home screen, so that two
 * ways to the same figure must agree. The second test has filters narrow or be refused, and the
 * third covers exports, mail, stars and permissions. The tests share one server, while `read`,
 * `amountIn` and `paise` turn its replies into comparable numbers.
 */
import assert from 'node:assert/strict';
import { after, beforeEach, test } from 'node:test';
import { inflateSync } from 'node:zlib';

import { today } from './books.ts';
import { cellsOf, startTestServer, type Json } from './testServer.ts';

/**
 * One server serves the whole file and is closed once the last test is over.
 */
const server = await startTestServer();
after(() => server.close());
// The last test blanks a user's address and stars a report. Without the reset, what one test
// leaves behind could decide the outcome of another.
beforeEach(() => server.practice('reset'));

/**
 * Taken from what `openBusiness` resolves to, so that it follows any change of that helper.
 */
type Ask = Awaited<ReturnType<typeof server.openBusiness>>['ask'];

/**
 * Categories only group the reports, so their lists are joined into one. The records stay whole,
 * since `read` needs their endpoint, views and `is_node_api`.
 */
async function readCatalogue(ask: Ask): Promise<Json[]> {
  const { report_categories } = (await ask('node/app/reports/fetch_reports')).data;
  return report_categories.flatMap(({ reports }: Json) => reports as Json[]);
}
/**
 * The argument of `today` counts days back, so `today(6)` to `today()` are seven days, both ends
 * included.
 */
const year = { from_date: today(365), to_date: today() };
/**
 * Keyed by the name of the filter in the catalogue, while the member that is sent can be called
 * otherwise: `medicine` sends `medicines`. Each list has exactly one record, as the back end
 * refuses none or several.
 */
const needed: Json = {
  schedule_drug: { schedule_type: [{ value: 'H1' }] },
  product_age: { product_age: [{ product_age_in_days: '30' }] },
  medicine: { medicines: [{ medicine_id: 3016 }] },
};
/**
 * Without a `view` the report's first one is read, and null is sent where the catalogue names
 * none. `rest` is spread last, so a `view_by_name` in it wins over both: the refusal of "Bill
 * Wise" below relies on that.
 */
const read = async (ask: Ask, report: Json, view?: string, rest: Json = {}): Promise<Json> => {
  const view_by_name = view ?? report.report_view_by[0]?.report_view_by_name ?? null;
  return ask((report.is_node_api ? 'report' : 'python') + report.report_api_endpoint, { view_by_name, ...rest });
};
/**
 * Works on amounts as shown: "-₹1,205.50" becomes -1205.5. A label that is not among the stats
 * makes this throw, so a renamed figure fails the test.
 */
const amountIn = (stats: Json[], label: string) => Number(String(stats.find(({ l }) => l === label)!.v).replace(/[₹,]/g, ''));
/**
 * Whole paise can be added and compared exactly. The rounding is needed as 19.99 * 100 gives
 * 1998.9999999999998.
 */
const paise = (amount: string | number) => Math.round(Number(String(amount).replace(/[₹,]/g, '')) * 100);

void test('every view of every report can be read, and shows what home screen and lists show', async () => {
  for (const mobile_number of ['9000000001', '9000000102']) {
    const { ask } = await server.openBusiness(mobile_number);
    const reports = await readCatalogue(ask);
    const named = (name: string) => reports.find(({ report_name }) => report_name === name)!;
    for (const report of reports) {
      // Filters that open by themselves are the ones without which the report is refused, so the
      // body must carry them.
      const must = report.report_filters.filter((filter: Json) => filter.is_filter_open_automatically);
      // `Object.assign` passes over false and undefined, so a report without a date filter simply
      // gets no dates.
      const body = Object.assign(
        {},
        report.is_report_date_filter && year,
        ...must.map((filter: Json) => needed[filter.report_filter_name]),
      );
      // A report without named views still gets one round, with an undefined name that `read`
      // turns into null.
      const views = report.report_view_by.length > 0 ? report.report_view_by : [{}];
      for (const { report_view_by_name } of views) {
        const { statuscode, message, data } = await read(ask, report, report_view_by_name, body);
        assert.equal(statuscode, 200, `${report.report_name}: ${message}`);
        // A view in sections has its rows inside the accordion, any other directly in `data`.
        // Where there are no sections at all the reply has an empty `data`, so the second way
        // serves then too.
        const rows = data.accordion?.[0]?.data ?? data.data;
        // Three rows are enough to show that cells and headings match in number.
        for (const row of rows.slice(0, 3)) assert.equal(row.length, data.data_columns.length);
      }
    }

    const week = { from_date: today(6), to_date: today() };
    const { sales } = (await ask('python/sale/get_sales', { ...week, page_no: 1, view_by: 'date' })).data;
    // The list gives one amount for each day. Every view of the register must come to this same
    // sum, however it groups the bills.
    const sold = sales.reduce((sum: number, day: Json) => sum + paise(day.sale_invoice_amount), 0);
    for (const { report_view_by_name } of named('Sales Register').report_view_by) {
      const { stats } = (await read(ask, named('Sales Register'), report_view_by_name, week)).data;
      assert.equal(paise(amountIn(stats, 'Total Amount')), sold);
    }
    // The monthly return has what was sold less what came back.
    const inYear = async (report: string, label = 'Total Amount') =>
      amountIn((await read(ask, named(report), undefined, year)).data.stats, label);
    // Must be more than nothing, or the comparison with the monthly return would also pass if
    // returns were never taken off.
    const returned = await inYear('Sale Return Register');
    assert.ok(returned > 0);
    const parts: string[][] = (await read(ask, named('GSTR-3B'), undefined, year)).data.data;
    // Keeps the rows whose first cell starts with "3.1" and drops that cell, so that only amounts
    // remain.
    const outward = parts.filter(([part]) => part.startsWith('3.1')).map(([, ...amounts]) => amounts);
    const supplied = outward.flat().reduce((sum, amount) => sum + paise(amount), 0);
    assert.equal(paise((await inYear('Sales Register')) - returned), supplied);
    // All returns tell the tax office the same of each tax.
    const sums = (rows: string[][]) => [0, 1, 2, 3].map((place) => rows.reduce((sum, row) => sum + paise(row[place]), 0));
    // The number is the column where the four amounts to compare begin: 6 makes cell 6 of a row
    // place 0 in `sums`, and cells after place 3 are ignored.
    for (const [name, firstTax] of [
      ['GSTR-1 Sales', 6],
      ['HSN Summary', 3],
    ] as const) {
      const rows: string[][] = (await read(ask, named(name), undefined, year)).data.data;
      assert.deepEqual(sums(rows.map((row) => row.slice(firstTax))), sums(outward), name);
    }

    // Whatever was paid went through an account, or is a cheque still.
    const { accordion } = (await read(ask, named('Cash And Bank Book'), undefined, year)).data;
    // The book has a section for each account, joined here. Other entries are left out, because
    // they are not among the payments on the other side of the comparison.
    const book = (accordion as Json[])
      .flatMap(({ data }) => data as string[][])
      .filter(([, entry]) => /^(Payment|Expense|Cheque)/.test(entry));
    // The fourth and fifth cells are money in and money out, so a payment made counts as negative.
    const moved = book.reduce((sum, [, , , moneyIn, moneyOut]) => sum + paise(moneyIn) - paise(moneyOut), 0);
    // An open cheque is already in the payment reports but not yet in the book, hence its balance
    // is added to what moved.
    const { open_cheques } = (await ask('python/cash_and_bank/get_pay_accs_summary')).data;
    assert.equal(
      paise(await inYear('Payments Received')) - paise(await inYear('Payments Made')),
      moved + paise(open_cheques.open_cheques_total_balance),
    );

    // These reports are read with no dates and in their first view. Their shown amounts must equal
    // the plain numbers of the home screen without any tolerance.
    const home = (await ask('node/app/dashboard/get_summary', { selected_filter: 'Today' })).data.dashboard_data;
    const figure = async (report: string, label: string) => amountIn((await read(ask, named(report))).data.stats, label);
    assert.equal(await figure('Customer Dues', "You'll Receive"), home.net_receivable);
    assert.equal(await figure('Distributor Dues', "You'll Pay"), home.net_payable);
    assert.equal(await figure('Stock On Hand', 'Stock Value'), home.current_stock_value);
  }
});

void test('filters narrow, and one that is missing, foreign or unknown is refused by its name', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const reports = await readCatalogue(ask);
  const named = (name: string) => reports.find(({ report_name }) => report_name === name)!;
  const sales = named('Sales Register');
  // The view has a row for each customer, so a filter that did nothing would give more than one.
  const ofCustomer = (await read(ask, sales, 'customer_wise', { ...year, customers: [{ customer_id: 5 }] })).data;
  assert.equal(ofCustomer.data.length, 1);
  // Each case is a report, a body and the exact refusal. The fourth sends the heading of a view
  // where its `view_by_name` is due, and the last a branch that is not among the user's own.
  const cases: [Json, Json, string][] = [
    [named('Schedule Drug Register'), year, 'schedule_type must be a list of one record'],
    [
      sales,
      { ...year, product_age: [{ product_age_in_days: '3' }] },
      'product_age must not be sent: Sales Register has no such filter',
    ],
    [sales, {}, 'from_date must be a date as YYYY-MM-DD'],
    [sales, { ...year, view_by_name: 'Bill Wise' }, 'view_by_name must be one of those of Sales Register'],
    [named('Branch Sales'), { ...year, branches: [{ business_id: 3 }] }, 'business_id must be a branch of yours'],
  ];
  for (const [report, body, message] of cases) assert.equal((await read(ask, report, undefined, body)).message, message);
});

/** The letters that the fonts of a PDF bring along, each once: those that it shows and the fonts have. */
const lettersOf = (pdf: Buffer) =>
  Array.from(pdf.toString('latin1').matchAll(/stream\n(.*?)\nendstream/gs), ([, packed]) => {
    // Latin-1 maps each byte to one character and back, so the packed bytes survive the search in
    // a string. Streams without such a table of characters add nothing.
    const [, letters = ''] =
      /beginbfrange\n.*?\[(.*?)\]/s.exec(inflateSync(Buffer.from(packed, 'latin1')).toString('latin1')) ?? [];
    // The codes are hexadecimal: <0041> becomes "A".
    return letters.replace(/<(\w+)> ?/g, (_, code: string) => String.fromCodePoint(parseInt(code, 16)));
  }).join('');

void test('exports render what they are sent, and stars and data keep to whom they belong', async () => {
  const { ask } = await server.openBusiness('9000000002', 0);
  // The rows are uneven on purpose: one lacks its second cell and one has null, and both must come
  // out empty in the spreadsheet. "05 Dec 2026" must turn into day 46361, while "45 Dec 2026" is
  // no day and "0012" would lose its zeros as a number, so both stay text.
  const sent = {
    report_id: 101,
    ...year,
    view_by_name: 'Bill Wise',
    stats: [{ l: 'Bills', v: 1 }],
    data_columns: [
      { header: 'Name', column_name: 'name', is_selected: true },
      { header: 'Left', column_name: 'left', is_selected: true },
    ],
    data: [['<b>M/s A & B</b>', 0], ['आशा'], [null, '₹5.00'], ['05 Dec 2026', '-₹1,205.50'], ['0012', '45 Dec 2026']],
    applied_filters: [{ label: 'Product Age in Days', value: [null] }],
  };
  const page = Buffer.from((await ask('node/app/reports/download_html', sent)).data.base64.base64, 'base64').toString();
  // Markup in a name must appear as text, and a 0 must not be taken for an empty cell.
  assert.match(page, /&#60;b&#62;M\/s A &#38; B&#60;\/b&#62;<\/td><td[^>]*>0<\/td>/);
  assert.match(page, /₹5\.00/);
  const file = async (kind: string): Promise<string> => (await ask(`node/app/reports/download_${kind}`, sent)).data.base64;
  const pdf = lettersOf(Buffer.from(await file('pdf'), 'base64'));
  for (const letter of '₹5.<b>&आशा') assert.ok(pdf.includes(letter), letter);
  // A spreadsheet adds amounts up and sorts days, which it counts from 1900.
  assert.deepEqual(cellsOf(await file('excel')).slice(-9), [0, 'आशा', '', '', 5, 46361, -1205.5, '0012', '45 Dec 2026']);
  // Sent twice with the same body: only the user's address, emptied in between, makes the second
  // one fail.
  const mail = async () => (await ask('node/app/reports/send_email', sent)).statuscode;
  assert.equal(await mail(), 200);
  await ask('python/business/update_user_profile', { business_user_email: '' });
  assert.equal(await mail(), 500);

  // Read before the star is set, so that the record sent is the unstarred one.
  const [first] = await readCatalogue(ask);
  assert.equal((await ask('node/app/reports/add_starred_report', first)).statuscode, 200);
  assert.equal((await readCatalogue(ask))[0].is_starred_report, true);
  // Another user looks at the same report, whose star must not show there.
  const other = await server.openBusiness('9000000102');
  assert.equal((await readCatalogue(other.ask))[0].is_starred_report, false);
  // The assistant gets the catalogue and is refused only when reading a report from it.
  const assistant = await server.openBusiness('9000000101');
  assert.equal((await readCatalogue(assistant.ask)).length > 0, true);
  assert.match((await read(assistant.ask, first, undefined, year)).message, /may not view/);
});
