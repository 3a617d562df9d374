/*
 * Keeps a business's expenses: saving and deleting them, opening one with its party, items and
 * payment, suggesting products and parties while a bill is entered, and listing by party or
 * category. The filters are defined once for expenses and wrapped for parties, and one page
 * builder serves the lists of a party and of a category. Totals by category are taken from the
 * ledger and not from the expenses themselves.
 */
import { savesFields, savesWhole, withAsRead } from '../asRead.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import {
  boolean,
  calendarDate,
  countFromOne,
  list,
  nullable,
  number,
  optional,
  readFields,
  record,
  soughtPerson,
  text,
  wholeNumber,
} from '../fields.ts';
import { listPage, offerChoices, type FilterGroup, type Sort } from '../listing.ts';
import { withoutEmpty, type Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { stateOf } from '../trade/changes.ts';
import { begunAt, saveDrafted } from '../trade/drafts.ts';
import {
  deleteExpense,
  expenseFields,
  expensePartyForm,
  findExpense,
  findExpenseParty,
  saveExpense,
  saveExpenseParty,
} from '../trade/expenses.ts';
import { shopTime } from '../trade/payments.ts';

/**
 * The position of a payment mode is its payment_account_type_id: Cheque 0, Cash 1, Bank Account 2,
 * Digital Wallet 3. Moving one would make it filter by another's type. The conditions are also put
 * into a subquery for the parties below, so they may use only columns of expense_records.
 */
const expenseGroups: FilterGroup[] = [
  {
    alias: 'payment mode',
    options: ['Cheque', 'Cash', 'Bank Account', 'Digital Wallet'].map((alias, type) => ({
      alias,
      condition: `payment_account_type_id = ${type}`,
    })),
  },
  {
    alias: 'bill type',
    options: [
      { alias: 'With GST', condition: 'expense_with_gst' },
      { alias: 'Without GST', condition: 'NOT expense_with_gst' },
    ],
  },
];
/** Of a party those count who have such an expense. */
const partyGroups = expenseGroups.map(({ alias, options }) => ({
  alias,
  options: options.map((option) => ({
    ...option,
    condition: `party_id IN (SELECT party_id FROM expense_records WHERE ${option.condition})`,
  })),
}));

/**
 * Both arguments are put into the SQL as they stand and may be a column or a whole expression.
 * They have to be fixed text from the code, never something from a request.
 */
const sortsBy = (date: string, amount: string): Sort[] => [
  { alias: 'Date: Newest First', order: `${date} DESC` },
  { alias: 'Date: Oldest First', order: `${date} ASC` },
  { alias: 'Amount: High to Low', order: `${amount} DESC` },
  { alias: 'Amount: Low to High', order: `${amount} ASC` },
];
const expenseSorts = sortsBy('expense_date', 'expense_amount');
/**
 * A party's amount is the sum of all its expenses, also of those that a chosen filter does not
 * match. The p in it is the alias that the query of get_expense_by_parties gives the parties;
 * without that alias the sort fails.
 */
const partySorts = sortsBy('latest_expense', '(SELECT sum(expense_amount) FROM expense_records r WHERE r.party_id = p.party_id)');

/**
 * Shared by the three paged lists. The list of parties puts its own search_text after the spread,
 * which makes it replace this one.
 */
const pageFields = {
  search_text: text,
  page_no: countFromOne,
  expense_filters: list(record),
  sort_filter: record,
};

/** The form of a party opens from its row. */
const partyRow = (party: Record<string, unknown>) => withoutEmpty(withAsRead(expensePartyForm, party));

/** The expenses of one party or category. */
const expensePage =
  (of: 'party_id' | 'expense_category_id', searched: string[]) =>
  (
    records: Records,
    { business_id }: Login,
    id: number,
    {
      expense_filters,
      ...asked
    }: {
      search_text: string;
      page_no: number;
      expense_filters: Record<string, unknown>[];
      sort_filter: Record<string, unknown>;
    },
  ) =>
    listPage<object>(
      records,
      {
        select: `expense_id, expense_no, invoice_no, expense_amount, expense_date, payment_mode, expense_category_id,
          expense_category, party_name, party_gstin FROM expense_records`,
        condition: `business_id = ? AND ${of} = ?`,
        values: [business_id, id],
        searched,
        order: 'expense_date DESC, expense_id DESC',
        groups: expenseGroups,
        sorts: expenseSorts,
      },
      { ...asked, filters: expense_filters },
    ).map(withoutEmpty);
/**
 * The first call fixes the column and what is searched; the function it returns takes the request.
 * An id counts only together with the business of the login, so the id of another business's party
 * gives an empty page. coalesce lets an expense without an invoice number be searched as if it
 * were ''.
 */
const ofParty = expensePage('party_id', ['expense_no', "coalesce(invoice_no, '')"]);
/**
 * Within a category the party changes from row to row, so its name is searched here.
 */
const ofCategory = expensePage('expense_category_id', ['party_name', 'expense_no']);

/** How an expense was paid, as the payment drawer holds it. */
function paymentOf(records: Records, payment_id: number) {
  // What is named apart needs treatment of its own; the rest, such as the account and the remarks,
  // stays together in payment. The LEFT JOINs keep a payment that has no account or no cheque.
  // Without an account it is shown as type 0 with the name 'Cheque', in line with the payment
  // modes above. The caller must pass the id of an existing payment.
  const { payment_date, transaction_records, cheque_id, cheque_no, cheque_micr, cheque_date, ...payment } = records.row<
    Record<string, unknown> & { payment_date: string; transaction_records: string }
  >(
    `SELECT payment_date, transaction_records, business_payment_account_id, bank_account_no,
       coalesce(payment_account_type_id, 0) AS payment_account_type_id,
       coalesce(payment_account_display_name, 'Cheque') AS payment_account_display_name, transaction_utr,
       transaction_remarks, cheque_id, cheque_no, cheque_micr, cheque_date
     FROM payments p LEFT JOIN payment_accounts USING (business_payment_account_id) LEFT JOIN cheques USING (payment_id)
     WHERE payment_id = ?`,
    payment_id,
  )!;
  // Converted once because it is sent twice: inside payment, and beside it for the caller to place
  // in the detail.
  const time = shopTime(payment_date);
  // Spreading false adds nothing, so the cheque key is absent when there is no cheque.
  // transaction_records is stored as JSON text and is parsed so that it does not arrive as a
  // string.
  return {
    payment_date: time,
    payment: {
      ...withoutEmpty(payment),
      payment_date: time,
      ...(cheque_id !== null && { cheque: { cheque_id, cheque_no, cheque_micr, cheque_date } }),
    },
    transaction_records: JSON.parse(transaction_records) as unknown,
  };
}

/**
 * In search_expense_products names are grouped without regard to case, so "Tea" and "TEA" are one
 * product. Quantity and rate come from the row at place 1: a bill of the asked kind first, then
 * the newest. latest_expense and times cover the whole group, of both kinds. For a bill without
 * GST the tax columns are sent as NULL. In get_expense_parties the first sort term is 0 for
 * everyone when expense_with_gst is false, which leaves the order to the number of expenses.
 */
export const expenses: Area = {
  'node app/expense/get_expense_metadata': forBusiness({ search_text: nullable(text) }, ({ search_text }, { records }) => ({
    expense_categories: records.rows(
      'SELECT * FROM expense_categories WHERE instr(upper(expense_category), ?) > 0 ORDER BY expense_category_id',
      (search_text ?? '').trim().toUpperCase(),
    ),
  })),

  'node app/expense/sync_expense': savesWhole(
    'expense',
    {
      is_delete: optional(boolean),
      expense_id: nullable(wholeNumber),
      draft_begun_at: nullable(number),
      overwrite_warning: nullable(boolean),
    },
    ({ is_delete, expense_id, ...named }, { records, login, body }) => {
      // Wrapped in a function so that nothing is read or saved until it is called: a request to
      // delete need not carry the fields of an expense, and saveDrafted is handed the saving as a
      // step of its own. overwrite_warning comes after the spread, so the value already checked
      // wins.
      const save = () => ({
        expense_id: saveExpense(records, login, {
          ...readFields(expenseFields, body),
          overwrite_warning: named.overwrite_warning,
        }),
      });
      // A missing is_delete counts as no deletion. An expense without an id is new and goes
      // through saveDrafted together with its draft_begun_at; one with an id is saved directly.
      if (!is_delete) return expense_id === null ? saveDrafted(records, 'expense', login.business_id, named, save) : save();
      // Deleting needs an existing expense, so a null id is refused before anything is touched.
      if (expense_id === null) throw new Refusal('expense_id must be sent');
      deleteExpense(records, login.business_id, expense_id);
      return {};
    },
  ),

  'node app/expense/get_expense_details': forBusiness({ expense_id: wholeNumber }, ({ expense_id }, { records, login }) => {
    // This lookup is bound to the business and has to come first. The payment and the items are
    // then fetched by id alone and rely on the expense having been found here.
    const expense = findExpense(records, login.business_id, expense_id);
    const { expense_no, expense_date, expense_with_gst, invoice_no, expense_category_id, expense_category } = expense;
    // The date goes into expense_detail, while payment and transaction_records are spread at the
    // top level of the reply.
    const { payment_date, ...paid } = paymentOf(records, expense.payment_id);
    const draft_begun_at = begunAt(records, 'expense', login.business_id, expense_id);
    const detail = {
      draft_begun_at,
      expense_id,
      expense_no,
      expense_date,
      expense_with_gst,
      invoice_no,
      expense_category_id,
      expense_category,
    };
    // The detail is spread after the party, so where both have a key, the expense's value is kept.
    // The items follow their ids, which keeps their order the same at each opening.
    return {
      expense_detail: withoutEmpty({
        ...findExpenseParty(records, login.business_id, expense.party_id),
        ...detail,
        payment_date,
      }),
      products: records
        .rows<object>(
          `SELECT expense_item_name, expense_transaction_quantity, expense_transaction_rate, expense_gst_rate, hsn_code,
               expense_hsn_code_id FROM expense_items WHERE expense_id = ? ORDER BY expense_item_id`,
          expense_id,
        )
        .map(withoutEmpty),
      ...paid,
      as_read: stateOf(records, login.business_id, 'expense', expense_id),
    };
  }),

  // What was bought last under each name, preferably on a bill of the same kind.
  'node app/expense/search_expense_products': forBusiness(
    { search_text: text, expense_with_gst: boolean },
    ({ search_text, expense_with_gst }, { records, login: { business_id } }) => ({
      expense_products: records
        .rows<object>(
          `SELECT expense_item_name, expense_transaction_quantity, expense_transaction_rate, latest_expense,
             iif(?1, expense_gst_rate, NULL) AS expense_gst_rate, iif(?1, hsn_code, NULL) AS hsn_code,
             iif(?1, expense_hsn_code_id, NULL) AS expense_hsn_code_id
           FROM (SELECT *, max(expense_date) OVER same AS latest_expense, count(*) OVER same AS times,
               row_number() OVER (PARTITION BY upper(expense_item_name)
                 ORDER BY expense_with_gst = ?1 DESC, expense_date DESC, expense_item_id DESC) AS place
             FROM expense_items JOIN expenses USING (expense_id)
             WHERE business_id = ?2 AND instr(upper(expense_item_name), ?3) > 0
             WINDOW same AS (PARTITION BY upper(expense_item_name)))
           WHERE place = 1 ORDER BY times DESC, expense_item_name LIMIT 50`,
          expense_with_gst,
          business_id,
          search_text.trim().toUpperCase(),
        )
        .map(withoutEmpty),
    }),
  ),

  'node app/expense/sync_expense_party': savesFields(expensePartyForm, (request, { records, login: { business_id } }) => {
    // The save may return a party that existed before, so the party is read again by the returned
    // id and the request is not echoed.
    const { party_id, isFound } = saveExpenseParty(records, business_id, request);
    const party = findExpenseParty(records, business_id, party_id);
    return {
      party: partyRow(party),
      is_auto_assigned: isFound,
      message: isFound ? `${party.party_name} is one of your Parties already` : '',
    };
  }),

  // Whoever is paid most often stands first; a bill with GST comes from a registered party.
  'node app/expense/get_expense_parties': forBusiness(
    { search_text: soughtPerson, expense_with_gst: boolean },
    ({ search_text, expense_with_gst }, { records, login: { business_id } }) => ({
      expense_parties: records
        .rows<Record<string, unknown>>(
          `SELECT * FROM expense_party_records p
           WHERE business_id = ?1 AND (instr(upper(party_name), ?2) > 0 OR instr(upper(party_gstin), ?2) > 0
             OR instr(party_contact, ?2) > 0)
           ORDER BY ?3 AND party_gstin IS NOT NULL DESC,
             (SELECT count(*) FROM expenses e WHERE e.party_id = p.party_id) DESC, party_name COLLATE NOCASE LIMIT ?4`,
          business_id,
          search_text.trim().toUpperCase(),
          expense_with_gst,
          search_text.trim() ? 50 : 15,
        )
        .map(partyRow),
    }),
  ),

  'python expense/get_expense_filters': forBusiness({ by_parties: boolean, for_party: boolean }, ({ by_parties, for_party }) => {
    // The sorts for parties use latest_expense and the alias p, which the lists of single expenses
    // lack, so they are offered only for the list of parties itself. The groups can be the same
    // for both, because partyGroups keeps the aliases and changes only the conditions.
    const { groups, sort_filters } = offerChoices(expenseGroups, by_parties && !for_party ? partySorts : expenseSorts);
    return { generic_filters: groups, sort_filters };
  }),

  'node app/expense/get_expense_by_parties': forBusiness(
    { ...pageFields, search_text: soughtPerson },
    ({ expense_filters, ...asked }, { records, login }) => {
      // A party that has no expense yet has no latest_expense and is left out here, though
      // get_expense_parties still offers it for a new bill.
      const parties = listPage<Record<string, unknown>>(
        records,
        {
          select: '* FROM expense_party_records p',
          condition: 'business_id = ? AND latest_expense IS NOT NULL',
          values: [login.business_id],
          searched: ['party_name', "coalesce(party_contact, '')"],
          order: 'latest_expense DESC, party_id DESC',
          groups: partyGroups,
          sorts: partySorts,
        },
        { ...asked, filters: expense_filters },
      );
      return { expense_parties: parties.map(partyRow) };
    },
  ),

  'node app/expense/get_party_expense_details': forBusiness(
    { ...pageFields, party_id: wholeNumber },
    ({ party_id, ...asked }, { records, login }) => {
      // asked still holds expense_filters; the page builder takes them out and passes them on as
      // filters.
      return { party_expenses: ofParty(records, login, party_id, asked) };
    },
  ),

  'node app/expense/get_category_expense_details': forBusiness(
    { ...pageFields, category_id: wholeNumber },
    ({ category_id, ...asked }, { records, login }) => {
      return { category_expenses: ofCategory(records, login, category_id, asked) };
    },
  ),

  // Out of the books, as the figure on the home screen.
  'node app/expense/get_expense_by_categories': forBusiness(
    { from_date: calendarDate, to_date: calendarDate },
    ({ from_date, to_date }, { records, login }) => {
      // A document_id is an expense_id only where document_kind is 'expense', so the join needs
      // that condition. BETWEEN includes both days. A sum of 15050 becomes 150.5, and a category
      // without entries in the period does not appear.
      return {
        expense_by_categories: records.rows(
          `SELECT expense_category_id, expense_category, sum(amount) / 100.0 AS total_category_expense
           FROM ledger JOIN expenses ON expense_id = document_id JOIN expense_categories USING (expense_category_id)
           WHERE ledger.business_id = ? AND book = 'expenses' AND document_kind = 'expense' AND entry_date BETWEEN ? AND ?
           GROUP BY expense_category_id ORDER BY total_category_expense DESC, expense_category_id`,
          login.business_id,
          from_date,
          to_date,
        ),
      };
    },
  ),
};
