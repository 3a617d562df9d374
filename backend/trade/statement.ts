import { toRupees, type Book } from '../books.ts';
import type { Table } from '../pdf.ts';
import type { Records } from '../records.ts';

type Row = { document_kind: string; document_id: number; entry_date: string; amount: number };

/** What each kind of document is called, and where its number stands. */
const documents: Record<string, { title: string; number?: [column: string, table: string, id: string] }> = {
  opening_customer: { title: 'Opening Balance' },
  opening_distributor: { title: 'Opening Balance' },
  sale: { title: 'Sale', number: ['sale_invoice_no', 'sales', 'sale_id'] },
  sale_return: { title: 'Credit Note', number: ['credit_note_no', 'sale_returns', 'sale_return_id'] },
  purchase: { title: 'Purchase', number: ['purchase_invoice_no', 'purchases', 'purchase_id'] },
  purchase_return: { title: 'Debit Note', number: ['debit_note_no', 'purchase_returns', 'purchase_return_id'] },
  payment: { title: 'Payment', number: ['payment_no', 'payments', 'payment_id'] },
};

function particulars(records: Records, { document_kind, document_id }: Row) {
  const { title, number } = documents[document_kind] ?? { title: document_kind };
  if (!number) return title;
  const [column, table, id] = number;
  const found = records.row<{ text: string }>(`SELECT ${column} AS text FROM ${table} WHERE ${id} = ?`, document_id);
  return `${title} ${found?.text ?? ''}`.trim();
}

const shownDay = (day: string) => day.slice(0, 10).split('-').reverse().join('-');
const shown = (paise: number) => toRupees(paise).toLocaleString('en-IN', { minimumFractionDigits: 2 });

type Account = { business_id: number; book: Book; account_id: number; name: string };

/** What one party owed at the beginning, each document since, and what is owed after it. */
export function statementOf(records: Records, account: Account, from_date: string, to_date: string): Table {
  const { business_id, book, account_id, name } = account;
  const entries = (condition: string, ...days: string[]) =>
    records.rows<Row>(
      `SELECT document_kind, document_id, min(entry_date) AS entry_date, sum(amount) AS amount FROM ledger
       WHERE business_id = ? AND book = ? AND account_id = ? AND ${condition}
       GROUP BY document_kind, document_id HAVING sum(amount) <> 0 ORDER BY entry_date, min(entry_id)`,
      business_id,
      book,
      account_id,
      ...days,
    );
  const [from, to] = [from_date.slice(0, 10), to_date.slice(0, 10)];
  let balance = entries('entry_date < ?', from).reduce((sum, { amount }) => sum + amount, 0);
  const rows: Table['rows'] = [[shownDay(from), 'Balance brought forward', '', '', shown(balance)]];
  for (const row of entries('entry_date BETWEEN ? AND ?', from, to)) {
    balance += row.amount;
    rows.push([
      shownDay(row.entry_date),
      particulars(records, row),
      row.amount > 0 ? shown(row.amount) : '',
      row.amount < 0 ? shown(-row.amount) : '',
      shown(balance),
    ]);
  }
  const { business_name } = records.row<{ business_name: string }>(
    'SELECT business_name FROM businesses WHERE business_id = ?',
    business_id,
  )!;
  return {
    title: business_name,
    notes: [`Statement of ${name}`, `${shownDay(from)} to ${shownDay(to)}`],
    columns: [
      { title: 'Date', width: 12 },
      { title: 'Particulars', width: 36 },
      { title: 'Debit', width: 16, isRight: true },
      { title: 'Credit', width: 16, isRight: true },
      { title: 'Balance', width: 18, isRight: true },
    ],
    rows,
  };
}
