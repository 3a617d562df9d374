/*
 * Works out from the shop's books what each screen and report should show, asks the server for the
 * same, and asserts that the two agree. Each async lookup returns named figures whose first entry
 * comes from the books and whose other entries come from answers of the server. Rows of both
 * origins are mostly grouped by the same helper, which reads amounts as paise, so they end in one
 * shape. The exported function starts all lookups together, waits for them, and only then
 * compares, stopping at the first figure that differs.
 */
import assert from 'node:assert/strict';

import { today } from '../books.ts';
import { PAGE_SIZE } from '../listing.ts';
import { cellsOf, printedTotals, type Json } from '../testServer.ts';
import { chanceOf, DAYS, NAMES, rupees, type Shop } from './shop.ts';
import {
  BILLED,
  duesOf,
  listed,
  moneyIn,
  movementsOf,
  only,
  paise,
  PRINTED,
  RATES,
  shelfOf,
  SIDES,
  sum,
  TERMS,
  totalsOf,
  type Books,
  type Side,
} from './shopBooks.ts';

/** What the books say, then what each screen says that shows the same. */
type Figures = Record<string, [expected: unknown, ...shown: unknown[]]>;

/**
 * Worked out anew on each call and used for nearly every dated request, so lists, ledgers and
 * reports cover the same days.
 */
const range = () => ({ from_date: today(DAYS), to_date: today() });

/** The amounts of rows in some columns, added up where rows have the same in the columns of `by`. */
function amountsOf(rows: Json[], by: string[], columns: string[]) {
  // The result is keyed by group, and the strict comparison ignores the order of keys, so rows may
  // arrive in any order.
  const sums: Record<string, number[]> = {};
  for (const row of rows) {
    // Grouping by 'Bill No' and 'GST %' gives keys such as "A1, 12%", so every line of that bill
    // at that rate falls into one sum.
    const key = by.map((name) => row[name] as string | number).join(', ');
    // Builds a new array for each row: a group starts at 0 in each column, so rows of 100 and 250
    // paise leave 350. Some callers pass rows that lack a column, such as Charges on later lines
    // of a bill, so this relies on paise counting a missing value as nothing.
    sums[key] = columns.map((column, place) => (sums[key]?.[place] ?? 0) + paise(row[column]));
  }
  return sums;
}

/** All rows of a list that comes in pages. */
async function allPages(ask: (page_no: number) => Promise<Json[]>, page_no = 1): Promise<Json[]> {
  // Pages are asked for one after another, since only the length of this one tells whether there
  // is a next.
  const rows = await ask(page_no);
  // A page shorter than PAGE_SIZE is the last. A list that exactly fills its pages costs one more
  // request, whose empty answer ends the recursion.
  return rows.length < PAGE_SIZE ? rows : [...rows, ...(await allPages(ask, page_no + 1))];
}

/**
 * Challans stay out of whatever is built on this: the register lines, the GST figures and the
 * totals of the home screen. Code that reads `bills` directly still sees them.
 */
const invoicesOf = (books: Books, side: Side) => Array.from(books[side].bills.values()).filter(({ isChallan }) => !isChallan);

/** Each line of each invoice, under the headings of the reports. */
const linesOf = ({ books, products, hsnCodes }: Shop, side: Side) =>
  invoicesOf(books, side).flatMap((bill) => {
    // `taxes` runs parallel to `bill.lines`: the entry at a place belongs to the line at the same
    // place.
    const { taxes, adjustment, payable } = totalsOf(books, side, bill);
    // Adds every field of every tax line, so a further field in those entries would change the
    // Round Off below.
    const told = sum(taxes.flatMap((line) => Object.values(line)));
    // A purchase shows its GST rate whenever it was billed with GST, a sale only if it is regular
    // too. Otherwise the rate reads '-', which also makes those lines a group of their own
    // wherever 'GST %' is part of the key.
    const namesGst = side === 'purchase' || bill.isRegular;
    return bill.lines.map((line, place): Json => {
      const { medicine_id, batch_no, batch_primary_pack } = books.batches.get(line.batch_id)!;
      const { taxable, igst, cgst, sgst } = taxes[place];
      // Packs become units further down: 2 packs of 10 and 3 loose units make 23. Only the HSN
      // Summary of sales reads Units, so the sale fields named here matter for sales alone.
      const packs = books.isRetailer ? line.qty_packs : line.sale_transaction_quantity + line.sale_transaction_free_quantity;
      // One row serves all reports, hence the same amount under both 'Taxable Amount' and 'Taxable
      // Value'. Charges and Round Off belong to the whole bill and stand on its first line only,
      // or adding up the lines would count them repeatedly. With 9960 paise told by the lines, no
      // charge or adjustment and 10000 payable, Round Off is 40 paise.
      return {
        'Bill No': bill.no,
        Customer: books[side].parties.get(bill.party)!.name,
        Product: products.get(medicine_id),
        Batch: batch_no,
        'HSN Code': hsnCodes.find(({ hsn_code_id }) => hsn_code_id === line.hsn_code_id)!.hsn_code,
        'GST %': bill.withGst && namesGst ? `${line.batch_gst_rate}%` : '-',
        'Taxable Amount': rupees(taxable),
        'Taxable Value': rupees(taxable),
        IGST: rupees(igst),
        CGST: rupees(cgst),
        SGST: rupees(sgst),
        GST: rupees(igst + cgst + sgst),
        'Total Amount': rupees(taxable + igst + cgst + sgst),
        ...(place === 0 && { Charges: rupees(bill.charge), 'Round Off': rupees(payable + adjustment - bill.charge - told) }),
        isClaimed: bill.isRegular,
        Units: packs * batch_primary_pack + line.qty_units,
        'Free Packs': line.sale_transaction_free_quantity ?? line.purchase_transaction_free_quantity,
      };
    });
  });

const amounts = ['Taxable Amount', 'GST', 'Total Amount'];
/**
 * Only for views by bill or customer, because charges and rounding can't be split among products
 * or lines.
 */
const billed = [...amounts, 'Charges', 'Round Off'];
const taxes = ['Taxable Value', 'IGST', 'CGST', 'SGST', 'Total Amount'];
/**
 * `by` and `columns` are applied to the server's rows and to those of linesOf, so each name must
 * be a heading in both. A null view is for reports asked for without one.
 */
type Register = [report: string, view: string | null, by: string[], columns: string[]];
const registers: Record<Side, Register[]> = {
  sale: [
    ['Sales Register', 'bill_wise', ['Bill No', 'Customer'], billed],
    ['Sales Register', 'customer_wise', ['Customer'], billed],
    ['Sales Register', 'product_wise', ['Product'], amounts],
    ['Sales Register', 'line_wise', ['Bill No', 'Product', 'Batch', 'HSN Code', 'GST %'], amounts],
    ['HSN Summary', null, ['HSN Code', 'GST %'], [...taxes, 'Units']],
    ['GSTR-1 Sales', null, ['Bill No', 'GST %'], taxes],
  ],
  purchase: [
    ['Purchase Register', 'bill_wise', ['Bill No'], billed],
    ['Purchase Register', 'product_wise', ['Product'], [...amounts, 'Free Packs']],
  ],
};

async function allParties(shop: Shop, side: Side): Promise<Figures> {
  const { get, report, books } = shop;
  const { party, sign } = NAMES[side];
  // Only the first page is requested, so every party with something owing has to fit on it.
  const all = { page_no: 1, search_text: '', [`${party}_filters`]: [], sort_filter: {} };
  const list = await get(side === 'sale' ? 'node/app/customers/get_customers' : 'python/distributor/get_distributors', all);
  // One search serves both sides: customers and distributors come back together, and rows without
  // the id of the wanted kind are dropped below.
  const found = await get('node/app/search/global_search', { search_text: 'party', search_type_id: 3 });
  const dues = await report(side === 'sale' ? 'Customer Dues' : 'Distributor Dues', 'summary');
  // Parties at zero are dropped from every source, so it makes no difference whether a list still
  // shows them. Names are the keys, so two parties of the same name would collapse into one.
  const owing = (rows: [name: string, net: number][]) => Object.fromEntries(rows.filter(([, net]) => net !== 0));
  return {
    [`what each ${party} owes`]: [
      owing(listed(books, side).map((id) => [books[side].parties.get(id)!.name, sign * duesOf(books, side, id).net])),
      owing((list[`${party}s`] as Json[]).map((row) => [row[`${party}_name`], paise(row.total_net)])),
      owing((found.parties as Json[]).flatMap((row) => (row[`${party}_id`] ? [[row.party_name, paise(row.net_payable)]] : []))),
      owing(dues.map((row) => [row.Customer ?? row.Distributor, paise(row["You'll Receive"]) - paise(row["You'll Pay"])])),
    ],
  };
}

async function oneParty(shop: Shop, side: Side): Promise<Figures> {
  const { get, books, pick } = shop;
  const { party, sign } = NAMES[side];
  const id = pick(listed(books, side));
  // With no party to pick, this side contributes no figures instead of failing.
  if (id === undefined) return {};
  const { net, bills, opening, notes } = duesOf(books, side, id);
  const asked = { [`${party}_id`]: id };
  const profile = await get(`python/${party}/get_${party}_details`, asked);
  const toPay = await get('node/app/payments/get_due_invoices', asked);
  const toSettle = await get(`python/${side}/get_unpaid_${side}_returns`, asked);
  const settled = await get(`python/${side}/get_unpaid_${side}_returns_summary`, asked);
  const { base64 } = await get(`python/${party}/get_payment_ledger`, { ...asked, ...range(), download_pdf: false });
  // Sums what is left on all notes. It is shown with the sign opposite to the bills, since a note
  // lowers what is owed.
  const given = sum(notes.map(({ due }) => due));
  // The opening balance is treated as one more bill, with the party's original opening as its
  // total and the unsettled rest as its due. Whatever is fully settled drops out, as these are
  // compared with the list of invoices still due.
  const openBills = [{ id: '', total: books[side].parties.get(id)!.opening, due: opening }, ...bills].filter(
    ({ due }) => due > 0,
  );
  const openNotes = notes.filter(({ due }) => due > 0);
  return {
    [`what a ${party} owes`]: [
      sign * net,
      paise(profile[`${party}_total_net`]),
      paise(toSettle.party_detail[`${party}_total_net`]),
      paise(cellsOf(base64).at(-1)!),
    ],
    [`the bills of a ${party}`]: [
      sign * (opening + sum(bills.map(({ due }) => due))),
      paise(profile[`${party}_${side}_due`]),
      paise(toPay.party_detail[`${party}_${side}_due`]),
    ],
    [`each open ${side}`]: [
      Object.fromEntries(openBills.map((bill) => [bill.id, [bill.due, bill.total]])),
      amountsOf(toPay.payment_transactions, [`${side}_id`], ['balance_due', 'total_amount']),
    ],
    [`the notes of a ${party}`]: [
      -sign * given,
      paise(profile[`${party}_return_due`]),
      paise(toPay.party_detail[`${party}_${side}_return_due`]),
      -sign * paise(settled[`${side}_return_sum`]),
    ],
    [`each open note on a ${side}`]: [
      Object.fromEntries(openNotes.map((note) => [note.id, [note.due]])),
      amountsOf(toSettle.return_adjustments, [`${side}_return_id`], ['refundable_due']),
    ],
  };
}

async function oneBill({ get, books, pick }: Shop, side: Side): Promise<Figures> {
  // Picks an entry of the map, so id and bill come together; the fallback leaves both undefined
  // when there are no bills. Challans can be picked as well.
  const [id, bill] = pick(books[side].bills) ?? [];
  if (!bill) return {};
  const asked = { [`${side}_id`]: id };
  const details = await get(`python/${side}/get_${side}_details`, asked);
  const { amount, payable, profit, taxes } = totalsOf(books, side, bill);
  // What is still due depends on the party's whole account, so it is looked up there and not in
  // the bill's own totals. A total of 50000 with 20000 due is shown as 30000 paid.
  const { total, due } = duesOf(books, side, bill.party).bills.find((open) => open.id === id)!;
  const detail = details[`${side}_detail`];
  // The fields of a line that are compared. Lines are matched by position, so the server has to
  // return them in the order of the books.
  const billed = side === 'sale' ? BILLED : [...TERMS.slice(0, 3), 'purchase_transaction_rate'];
  // What the shop sells bought goods for is told as it is by now.
  const rates = side === 'sale' ? [] : RATES;
  const figures: Figures = {
    [`a ${side}`]: [
      [amount, payable, total - due, due],
      [`${side}_invoice_amount`, 'payable_amount', 'paid_amount', 'payable_due'].map((name) => paise(detail[name])),
    ],
    [`the lines of a ${side}`]: [
      bill.lines.map((line) => ({ ...only(line, billed), ...only(books.batches.get(line.batch_id)!, rates) })),
      (details[NAMES[side].lines] as Json[]).map((line) => only(line, [...billed, ...rates])),
    ],
  };
  // Profit and the printed invoice are compared for sales only.
  if (side === 'purchase') return figures;
  const { invoice_html } = await get('python/sale/get_sale_invoice_details', { ...asked, page_size: 'a4' });
  const tax = (name: 'taxable' | 'igst' | 'cgst' | 'sgst') => sum(taxes.map((line) => line[name]));
  // Everything the paper might name, in paise. Only the labels found on it are kept, on both sides
  // of the comparison.
  const printed = {
    Taxable: tax('taxable'),
    IGST: tax('igst'),
    CGST: tax('cgst'),
    SGST: tax('sgst'),
    Total: amount,
    Payable: payable,
    Balance: due,
  };
  const paper = printedTotals(invoice_html);
  // Either the taxes are named there, or the total.
  const named = Object.keys(paper).filter((name) => name in printed);
  return {
    ...figures,
    'the profit of a sale': [profit, paise(detail.sale_profit)],
    'a sale on paper': [only(printed, named), Object.fromEntries(named.map((name) => [name, paise(paper[name])]))],
  };
}

async function days({ get, books, day }: Shop, side: Side): Promise<Figures> {
  const chosen = day();
  const { payment, sign } = NAMES[side];
  const { bills, notes, payments } = books[side];
  const list = await get(`python/${side}/get_${side}s`, { page_no: 1, view_by: 'date', ...range() });
  // Bills and notes become rows of one table, so a day with both gives a single entry. Each
  // document carries a 1 that adds up to the count. A challan counts as a bill but adds 0 to the
  // amount. Counts pass through paise like amounts, on both sides alike.
  const perDay = amountsOf(
    [
      ...Array.from(bills.values(), (bill) => ({
        day: bill.day,
        billed: rupees(bill.isChallan ? 0 : totalsOf(books, side, bill).amount),
        bills: 1,
      })),
      ...Array.from(notes.values(), (note) => ({ day: note.day, noted: rupees(note.amount), notes: 1 })),
    ],
    ['day'],
    ['billed', 'bills', 'noted', 'notes'],
  );
  const asked = { [`${side}_date`]: chosen, search_text: '' };
  // The views 1, 2 and 3 yield bills, notes and payments in that order; Promise.all keeps it
  // whichever answer comes first.
  const [billed, noted, paid] = await Promise.all(
    [1, 2, 3].map((view_by_id) =>
      allPages(
        async (page_no) =>
          (await get(`python/${side}/get_${side}_transactions_by_date`, { ...asked, view_by_id, page_no })).transactions,
      ),
    ),
  );
  // Keeps the documents of the chosen day and keys their figures by id, the shape amountsOf gives
  // when grouping by an id column.
  const of = <Document extends { day: string; party: number }>(
    documents: Map<number, Document>,
    figures: (id: number, document: Document) => number[],
  ) =>
    Object.fromEntries(
      Array.from(documents).flatMap(([id, document]) => (document.day === chosen ? [[id, figures(id, document)]] : [])),
    );
  // Works out the party's whole account anew for each document, and expects the document to be
  // listed there even when nothing is left due.
  const dueOf = (kind: 'bills' | 'notes', id: number, party: number) =>
    duesOf(books, side, party)[kind].find((open) => open.id === id)!.due;
  return {
    [`the ${side}s of each day`]: [
      perDay,
      amountsOf(
        list[`${side}s`],
        [`${side}_invoice_date`],
        ['invoice_amount', 'invoice_count', 'return_amount', 'return_count'].map((name) => `${side}_${name}`),
      ),
    ],
    [`each ${side} of a day`]: [
      of(bills, (id, bill) => {
        const { amount, payable } = totalsOf(books, side, bill);
        return [amount, payable, sign * dueOf('bills', id, bill.party)];
      }),
      amountsOf(billed, [`${side}_id`], [`${side}_invoice_amount`, 'payable_amount', 'balance_due']),
    ],
    [`each ${side} note of a day`]: [
      of(notes, (id, { amount, party }) => [amount, -sign * dueOf('notes', id, party)]),
      amountsOf(noted, [`${side}_return_id`], [`${side}_return_amount`, 'balance_due']),
    ],
    [`each ${side} payment of a day`]: [
      of(payments, (_id, payment) => [sum(Object.values(payment.bills))]),
      amountsOf(paid, [payment], ['payment_amount']),
    ],
  };
}

async function reports(shop: Shop, side: Side): Promise<Figures> {
  const { from_date, to_date } = range();
  // Built once and shared by all registers of this side, which differ only in how they group and
  // add these rows.
  const lines = linesOf(shop, side);
  const figures = registers[side].map(async ([name, view, by, columns]) => {
    const rows = await shop.report(name, view, from_date, to_date);
    // The label must differ for each register of a side, since the pairs become keys of one object
    // and a repeated key would hide the earlier figure.
    return [`${name} ${view ?? ''}`, [amountsOf(lines, by, columns), amountsOf(rows, by, columns)]] as [string, Figures[string]];
  });
  // Notes are checked by their sum only, not one by one.
  const returns = await shop.report(
    side === 'sale' ? 'Sale Return Register' : 'Purchase Return Register',
    null,
    from_date,
    to_date,
  );
  return {
    ...Object.fromEntries(await Promise.all(figures)),
    [`all ${side} notes`]: [
      sum(Array.from(shop.books[side].notes.values(), ({ amount }) => amount)),
      sum(returns.map((row) => paise(row.Amount))),
    ],
  };
}

async function taxReturn(shop: Shop): Promise<Figures> {
  const { from_date, to_date } = range();
  const rows = await shop.report('GSTR-3B', null, from_date, to_date);
  const names = ['IGST', 'CGST', 'SGST'];
  // Gives three sums in paise, in the order of `names`, so both sides line up by position.
  const total = (all: Json[]) => names.map((name) => sum(all.map((row) => paise(row[name]))));
  // Details beginning with 3 hold the tax on sales, those beginning with 4 the credit on
  // purchases. The books count a purchase towards the credit only if its bill is regular.
  return {
    'the GST to pay': [total(linesOf(shop, 'sale')), total(rows.filter(({ Details }) => Details.startsWith('3')))],
    'the GST to claim': [
      total(linesOf(shop, 'purchase').filter(({ isClaimed }) => isClaimed)),
      total(rows.filter(({ Details }) => Details.startsWith('4'))),
    ],
  };
}

async function stock({ get, books, report, products }: Shop): Promise<Figures> {
  const { stocks } = await get('node/app/stocks/get_stocks', { page_no: 1, search_text: '', stock_filters: [], sort_filter: {} });
  // One request for each stock of the first page, so the page has to cover all products whose
  // batches are expected.
  const lists = await Promise.all((stocks as Json[]).map(({ stock_id }) => get('python/stock/get_stock_batches', { stock_id })));
  const home = (await get('node/app/dashboard/get_summary', { selected_filter: 'Today' })).dashboard_data;
  const { stock_value } = await get('node/app/dashboard/get_stock_value');
  const shelf = shelfOf(books);
  const names = ['medicine_id', ...PRINTED, ...TERMS];
  const worths: Record<string, number> = {};
  for (const [id, units] of shelf) {
    const batch = books.batches.get(id)!;
    const product = products.get(batch.medicine_id)!;
    // GST is part of the cost only where the batch was bought with it: a rate of 100 at 12% costs
    // 112 a pack. 25 units in packs of 10 are then worth 280.
    const cost = batch.batch_net_purchase_rate * (batch.purchase_with_gst ? 1 + batch.batch_gst_rate / 100 : 1);
    // Empty batches are skipped so that a product without stock gets no entry at all. Worths stay
    // in rupees here and are turned into paise only after adding.
    if (units !== 0) worths[product] = (worths[product] ?? 0) + (units / batch.batch_primary_pack) * cost;
  }
  return {
    'each batch': [
      Object.fromEntries(
        Array.from(books.batches).flatMap(([id, batch]) => {
          const quantity = shelf.get(id);
          // A batch is left out only if it is both deleted and empty. A deleted batch that still
          // has a quantity, or an empty one that was not deleted, must be shown.
          return quantity === 0 && books.deleted.has(id) ? [] : [[id, { ...only(batch, names), quantity }]];
        }),
      ),
      Object.fromEntries(
        lists.flatMap(({ batches }) => (batches as Json[]).map((batch) => [batch.batch_id, only(batch, [...names, 'quantity'])])),
      ),
    ],
    'the worth of each product': [
      Object.fromEntries(Object.entries(worths).map(([name, worth]) => [name, [paise(worth)]])),
      amountsOf(await report('Stock On Hand'), ['Product'], ['Stock Value']),
    ],
    'the worth of the stock': [
      paise(sum(Object.values(worths))),
      paise(home.current_stock_value),
      paise(stock_value.purchase_amount),
    ],
  };
}

async function oneProduct({ get, books, pick }: Shop): Promise<Figures> {
  // Choosing through a batch ensures that the product has at least one.
  const medicine_id = pick(books.batches.values())?.medicine_id;
  if (medicine_id === undefined) return {};
  const asked = { medicine_id, district_id: null, ...range(), show_zero_qty_batches: true, is_in_stock: false };
  const tab = (tab_id: number) =>
    allPages(
      async (page_no) => (await get('python/stock/get_comprehensive_stock_details', { ...asked, tab_id, page_no })).entities,
    );
  const { product } = await get('node/app/medicines/get_medicine_details', { medicine_id });
  const { closing_balance, timelines } = await get('python/stock/get_stock_timeline', asked);
  // Compares a row with its direct predecessor: on one date, -3 followed by +10 counts as late,
  // while +10 followed by -3 does not. The expected number is 0.
  const comesLate = ({ txn_date, txn_qty_change }: Json, at: number) =>
    txn_qty_change > 0 && timelines[at - 1].txn_date === txn_date && timelines[at - 1].txn_qty_change < 0;
  // The tab numbers match the four names by position, so both lists must be changed together.
  const [batches, purchases, sales, timeline] = await Promise.all([0, 2, 3, 5].map((tab_id) => tab(tab_id)));
  const isOwn = ({ batch_id }: { batch_id: number }) => books.batches.get(batch_id)!.medicine_id === medicine_id;
  // Sorted sizes without zeros compare which movements took place, regardless of their order.
  const sizes = (rows: Json[]) => rows.flatMap(({ units }) => (units === 0 ? [] : (units as number))).sort((a, b) => a - b);
  const moved = sizes(movementsOf(books).filter(isOwn));
  // Reads all bills, so goods that left on a challan count as sold here, unlike in the registers.
  const linesIn = (side: Side) =>
    Array.from(books[side].bills.values()).flatMap(({ lines }) => (lines as { batch_id: number }[]).filter(isOwn));
  const units = (rows: Json[], name: string) => sum(rows.map((row) => row[name] as number));
  return {
    'the quantity of a product': [sum(moved), product.stock_qty, closing_balance, units(batches, 'quantity')],
    'what moved it': [moved, sizes(timeline)],
    'what came in only after goods of its day were sold': [0, timelines.filter(comesLate).length],
    'what was bought of it': [
      units(linesIn('purchase'), 'purchase_transaction_quantity'),
      units(purchases, 'purchase_transaction_quantity'),
    ],
    'how often it was sold': [linesIn('sale').length, sales.length],
  };
}

async function money({ get, books, report, accounts }: Shop): Promise<Figures> {
  const { cash_in_hand, non_cash_accounts } = await get('python/cash_and_bank/get_pay_accs_summary');
  // The totals compared with this cover the whole books without a date filter, so all trade has to
  // lie within these 30 days.
  const { dashboard_data: home } = await get('node/app/dashboard/get_summary', { selected_filter: 'Last 30 Days' });
  const statements = await Promise.all(
    accounts.map((business_payment_account_id) =>
      get('python/cash_and_bank/get_pay_acc_statement', {
        page_no: 1,
        business_payment_account_id,
        statement_filters: [],
        sort_filter: {},
        search_text: '',
        ...range(),
      }),
    ),
  );
  const { from_date, to_date } = range();
  const [received, made] = await Promise.all(
    ['Payments Received', 'Payments Made'].map(async (name) =>
      sum((await report(name, 'date_wise', from_date, to_date)).map((row) => paise(row.Amount))),
    ),
  );
  // In the order of `accounts`, which must start with the cash account because the summary's list
  // is put together with cash first. The statements were requested in this order too, and the
  // first row of each has to carry the latest balance.
  const balances = accounts.map((account) => moneyIn(books, account));
  // Notes are taken off in full from profit as well as from amount: a sale of 1000 with a profit
  // of 200 and a note of 100 leaves 900 and 100.
  const total = (side: Side, figure: 'amount' | 'profit') =>
    sum(invoicesOf(books, side).map((bill) => totalsOf(books, side, bill)[figure])) -
    sum(Array.from(books[side].notes.values(), ({ amount }) => amount));
  // Each party is cut off at zero before adding, so one in credit doesn't lower what others owe:
  // nets of 500 and -200 give 500.
  const owed = (side: Side) => sum(listed(books, side).map((id) => Math.max(0, duesOf(books, side, id).net)));
  return {
    'the money in each account': [
      balances,
      [cash_in_hand, ...non_cash_accounts].map((account) => paise(account.account_balance)),
      statements.map(({ transactions }) => paise(transactions[0]?.balance)),
    ],
    'all money': [sum(balances), paise(home.current_balance), received - made],
    'what home sums up': [
      [total('sale', 'amount'), total('purchase', 'amount'), total('sale', 'profit'), owed('sale'), owed('purchase')],
      [home.sales, home.purchase, home.profit, home.net_receivable, home.net_payable].map(paise),
    ],
  };
}

// As the phone reads it: 0 has no sign there.
const sent = (value: unknown) => JSON.parse(JSON.stringify(value)) as unknown;

/** Compares every figure with all places that show it; of parties, bills, days and products one each. */
export async function compareFigures(trading: Shop) {
  // What is looked at changes nothing of what happens next.
  const shop = { ...trading, ...chanceOf(trading.count) };
  // All lookups run at once. Those that draw a party, bill, day or product do so before their
  // first await, so the draws happen in a fixed order however the answers arrive; a draw after an
  // await would depend on timing.
  const found = await Promise.all([
    ...SIDES.flatMap((side) => [allParties, oneParty, oneBill, days, reports].map((look) => look(shop, side))),
    ...[taxReturn, stock, oneProduct, money].map((look) => look(shop)),
  ]);
  // Figures are flattened to pairs and not merged, so a name used by both sides is still checked
  // for each.
  for (const [name, [expected, ...shown]] of found.flatMap((figures) => Object.entries(figures))) {
    // The strict comparison tells 0 from -0, which negating an empty sum produces, so both values
    // go through JSON first. That also drops undefined fields. The figure's name becomes the
    // message of the failure.
    for (const value of shown) assert.deepEqual(sent(value), sent(expected), name);
  }
}
