import { today, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, calendarDate, emptyOr, filledText, oneOf, text, wholeNumber } from '../fields.ts';
import { listPage } from '../listing.ts';
import { pdfOf } from '../pdf.ts';
import type { Records, Value } from '../records.ts';
import { sheetOf } from '../sheet.ts';
import { cashCustomer, findCustomer } from '../trade/customers.ts';
import { statementOf } from '../trade/statement.ts';
import { eInvoiceOf } from './sales.ts';

type Row = Record<string, unknown> & {
  balance_due: number;
  sale_due_date: string | null;
  e_invoice: string | null;
  e_invoice_status_code: number | null;
};

const DAY = 24 * 60 * 60 * 1000;

/** How the payment of a bill stands, in words. */
function remarksOn(due: number, dueDate: string | null) {
  if (due <= 0) return { payment_status: 'Paid', payment_remarks: '' };
  if (!dueDate) return { payment_status: 'Due', payment_remarks: 'Payment is due' };
  const days = Math.round((Date.parse(dueDate) - Date.parse(today())) / DAY);
  const counted = `${Math.abs(days)} ${Math.abs(days) === 1 ? 'day' : 'days'}`;
  if (days < 0) return { payment_status: 'Overdue', payment_remarks: `Overdue by ${counted}` };
  return { payment_status: 'Due', payment_remarks: days === 0 ? 'Due today' : `Due in ${counted}` };
}

/** Where each list comes from; the dates and numbers by which it is found have one name each. */
const lists = {
  1: { key: 'sales', view: 'sale_transactions', date: 'sale_invoice_date', number: 'sale_invoice_no', id: 'sale_id' },
  2: { key: 'sale_returns', view: 'sale_return_transactions', date: 'sale_return_date', number: 'credit_note_no', id: 'sale_return_id' },
  3: { key: 'payments', view: 'payment_transactions', date: 'payment_date', number: 'payment_invoice_no', id: 'payment_in_sales_summary_id' },
} as const;

const withoutNull = (row: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(row).filter(([, value]) => value !== null));

const flags = ['sale_is_challan', 'sale_with_gst'];

function toReply(row: Row) {
  const { e_invoice, e_invoice_status_code, ...rest } = row;
  const due = 'balance_due' in row ? { balance_due: toRupees(row.balance_due), ...remarksOn(row.balance_due, row.sale_due_date) } : {};
  for (const flag of flags) if (flag in rest) rest[flag] = rest[flag] !== 0;
  return withoutNull({ ...rest, ...due, e_invoice: eInvoiceOf({ e_invoice, e_invoice_status_code: e_invoice_status_code ?? null }) });
}

/** The transactions of one customer, or of one day. */
function transactions(
  records: Records,
  of: { condition: (list: (typeof lists)[1 | 2 | 3]) => string; values: Value[] },
  asked: { view_by_id: 1 | 2 | 3; page_no: number; search_text: string },
) {
  const list = lists[asked.view_by_id];
  const rows = listPage<Row>(
    records,
    {
      select: `* FROM ${list.view}`,
      condition: of.condition(list),
      values: of.values,
      searched: [list.number],
      order: `${list.date} DESC, ${list.id} DESC`,
    },
    asked,
  );
  const counts = Object.values(lists).map(
    (counted) =>
      records.row<{ count: number }>(`SELECT count(*) AS count FROM ${counted.view} WHERE ${of.condition(counted)}`, ...of.values)!.count,
  );
  return { rows: rows.map(toReply), counts, key: list.key };
}

const asked = { page_no: wholeNumber, search_text: text, view_by_id: oneOf(1, 2, 3) };

export const customerTransactions: Area = {
  'python customer/get_customer_transactions': forBusiness(
    { customer_id: wholeNumber, ...asked },
    ({ customer_id, ...request }, { records, login: { business_id } }) => {
      if (customer_id !== 0) findCustomer(records, business_id, customer_id);
      const { rows, counts, key } = transactions(
        records,
        { condition: () => 'business_id = ? AND customer_id = ?', values: [business_id, customer_id] },
        request,
      );
      return { [key]: rows, sale_count: counts[0], sale_return_count: counts[1], payment_count: counts[2] };
    },
  ),

  'python sale/get_sale_transactions_by_date': forBusiness(
    { sale_date: calendarDate, ...asked },
    ({ sale_date, ...request }, { records, login: { business_id } }) => {
      const { rows, counts } = transactions(
        records,
        { condition: ({ date }) => `business_id = ? AND ${date} = ?`, values: [business_id, sale_date] },
        request,
      );
      return {
        transactions: rows,
        sale_transaction_count: counts[0],
        sale_transaction_return_count: counts[1],
        sale_transaction_payments_count: counts[2],
      };
    },
  ),

  'python customer/get_payment_ledger': forBusiness(
    { customer_id: wholeNumber, from_date: filledText, to_date: emptyOr(filledText), download_pdf: boolean },
    ({ customer_id, from_date, to_date, download_pdf }, { records, login: { business_id } }) => {
      const { customer_name } = customer_id ? findCustomer(records, business_id, customer_id) : cashCustomer;
      const account = { business_id, book: 'customer', account_id: customer_id, name: customer_name } as const;
      const statement = statementOf(records, account, from_date, to_date ?? today());
      return { base64: (download_pdf ? pdfOf(statement) : sheetOf(statement)).toString('base64') };
    },
  ),
};
