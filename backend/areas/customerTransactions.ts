/*
 * Shows the sales, returns and payments of a customer or of a day, and exports a customer's ledger
 * as a file. Both lists use transactionPage with saleLists: it gives the rows of the list asked
 * for and the counts of all three, and withEInvoice then reworks each row. The two differ in their
 * condition and in the names in the reply. The ledger takes another path: statementOf builds the
 * statement, and pdfOf or sheetOf makes the file that goes out as base64.
 */
import { today } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, calendarDate, emptyOr, filledText, oneOf, text, wholeNumber } from '../fields.ts';
import { pdfOf } from '../pdf.ts';
import { sheetOf } from '../sheet.ts';
import { cashCustomer, findCustomer } from '../trade/customers.ts';
import { eInvoiceOf } from '../trade/eInvoices.ts';
import { statementOf } from '../trade/statement.ts';
import { ofDay, transactionPage, type TransactionLists, type TransactionRow } from '../trade/transactions.ts';

/**
 * The order of the lists matters: view_by_id 1, 2 and 3 become index 0, 1 and 2, and the replies
 * take counts[0] to counts[2] as sales, returns and payments. Moving a list would put its count
 * under a wrong name.
 */
const saleLists: TransactionLists = {
  lists: [
    { key: 'sales', view: 'sale_transactions', date: 'sale_invoice_date', number: 'sale_invoice_no', id: 'sale_id' },
    {
      key: 'sale_returns',
      view: 'sale_return_transactions',
      date: 'sale_return_date',
      number: 'credit_note_no',
      id: 'sale_return_id',
    },
    {
      key: 'payments',
      view: 'payment_transactions',
      date: 'payment_date',
      number: 'payment_invoice_no',
      id: 'payment_in_sales_summary_id',
    },
  ],
  dueDate: 'sale_due_date',
  sign: 1,
};

/**
 * Replaces the two raw columns with the one field eInvoiceOf makes. The defaults let rows that
 * lack these columns pass as well, with null for both.
 */
const withEInvoice = ({ e_invoice = null, e_invoice_status_code = null, ...row }: TransactionRow) => ({
  ...row,
  e_invoice: eInvoiceOf({ e_invoice, e_invoice_status_code } as Parameters<typeof eInvoiceOf>[0]),
});

const asked = { page_no: wholeNumber, search_text: text, view_by_id: oneOf(1, 2, 3) };

export const customerTransactions: Area = {
  'python customer/get_customer_transactions': forBusiness(
    { customer_id: wholeNumber, ...asked },
    ({ customer_id, view_by_id, ...request }, { records, login: { business_id } }) => {
      // 0 is the cash customer, who is not looked up.
      if (customer_id !== 0) findCustomer(records, business_id, customer_id);
      const { rows, counts, key } = transactionPage(
        records,
        saleLists,
        { condition: () => 'business_id = ? AND customer_id = ?', values: [business_id, customer_id] },
        { ...request, index: view_by_id - 1 },
      );
      return { [key]: rows.map(withEInvoice), sale_count: counts[0], sale_return_count: counts[1], payment_count: counts[2] };
    },
  ),

  'python sale/get_sale_transactions_by_date': forBusiness(
    { sale_date: calendarDate, ...asked },
    ({ sale_date, view_by_id, ...request }, { records, login: { business_id } }) => {
      // The day takes the place of the customer in the condition, and the rows come under
      // transactions whichever list was asked for.
      const { rows, counts } = transactionPage(records, saleLists, ofDay(business_id, sale_date), {
        ...request,
        index: view_by_id - 1,
      });
      return {
        transactions: rows.map(withEInvoice),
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
      // Without a to_date the statement runs up to today.
      const statement = statementOf(records, account, from_date, to_date ?? today());
      return { base64: (download_pdf ? pdfOf(statement) : sheetOf(statement)).toString('base64') };
    },
  ),
};
