/*
 * Shows a business its dealings with distributors: purchases, purchase returns and payments, for
 * one distributor or for one day, and a ledger statement as a file. Both list endpoints hand the
 * same description of three lists to transactionPage and differ in the condition and in how the
 * caller numbers the lists. The statement does not use those lists: it is made from the
 * distributor's account and then turned into a PDF or a sheet.
 */
import { today } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, calendarDate, emptyOr, filledText, oneOf, text, wholeNumber } from '../fields.ts';
import { pdfOf } from '../pdf.ts';
import { sheetOf } from '../sheet.ts';
import { findDistributor } from '../trade/distributors.ts';
import { statementOf } from '../trade/statement.ts';
import { ofDay, transactionPage, type TransactionLists } from '../trade/transactions.ts';

/**
 * The order of the lists matters. The index of a request picks by position and the counts are
 * named by position below, so index 1 means purchase_returns and counts[1] is the number of
 * returns. Whoever moves or inserts a list must change both endpoints.
 */
const purchaseLists: TransactionLists = {
  lists: [
    {
      key: 'purchases',
      view: 'purchase_transactions',
      date: 'purchase_invoice_date',
      number: 'purchase_invoice_no',
      id: 'purchase_id',
    },
    {
      key: 'purchase_returns',
      view: 'purchase_return_transactions',
      date: 'purchase_return_date',
      number: 'debit_note_no',
      id: 'purchase_return_id',
    },
    {
      key: 'payments',
      view: 'payment_out_transactions',
      date: 'payment_date',
      number: 'payment_invoice_no',
      id: 'payment_out_purchase_summary_id',
    },
  ],
  dueDate: 'purchase_due_date',
  sign: -1,
};

const page = { page_no: wholeNumber, search_text: text };

export const distributorTransactions: Area = {
  // The lists are counted from 0 here, and from 1 by date.
  'python distributor/get_distributor_transactions': forBusiness(
    { distributor_id: wholeNumber, view_by_id: oneOf(0, 1, 2), ...page },
    ({ distributor_id, view_by_id, ...asked }, { records, login: { business_id } }) => {
      // The row itself is not needed. The call stops the request when the business has no such
      // distributor; the ledger below relies on the same by destructuring the result without a
      // test.
      findDistributor(records, business_id, distributor_id);
      const { rows, counts, key } = transactionPage(
        records,
        purchaseLists,
        { condition: () => 'business_id = ? AND distributor_id = ?', values: [business_id, distributor_id] },
        { ...asked, index: view_by_id },
      );
      // The rows go under the key of the chosen list, so view_by_id 2 answers with payments. The
      // three counts are sent whichever list was chosen.
      return { [key]: rows, purchase_count: counts[0], purchase_return_count: counts[1], payments_count: counts[2] };
    },
  ),

  'python purchase/get_purchase_transactions_by_date': forBusiness(
    { purchase_date: calendarDate, view_by_id: oneOf(1, 2, 3), ...page },
    ({ purchase_date, view_by_id, ...asked }, { records, login: { business_id } }) => {
      // Positions start at 0, hence the subtraction: view_by_id 3 becomes index 2, the payments.
      // Unlike above, the rows are called transactions for each of the lists.
      const { rows, counts } = transactionPage(records, purchaseLists, ofDay(business_id, purchase_date), {
        ...asked,
        index: view_by_id - 1,
      });
      return {
        transactions: rows,
        purchase_transaction_count: counts[0],
        purchase_return_transaction_count: counts[1],
        payments_transaction_count: counts[2],
      };
    },
  ),

  'python distributor/get_payment_ledger': forBusiness(
    { distributor_id: wholeNumber, from_date: filledText, to_date: emptyOr(filledText), download_pdf: boolean },
    ({ distributor_id, from_date, to_date, download_pdf }, { records, login: { business_id } }) => {
      const { distributor_name } = findDistributor(records, business_id, distributor_id);
      const account = { business_id, book: 'distributor', account_id: distributor_id, name: distributor_name } as const;
      // Without a to_date the statement runs up to today.
      const statement = statementOf(records, account, from_date, to_date ?? today());
      // Either maker yields bytes, which base64 turns into text that fits in the reply's field.
      return { base64: (download_pdf ? pdfOf(statement) : sheetOf(statement)).toString('base64') };
    },
  ),
};
