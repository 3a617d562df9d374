/*
 * Describes the expense reports as data: which source they read, which filters they know, and how
 * each view selects, groups and sorts. The source has a row for each item of an expense, so the
 * views either group these rows or show them singly. Column and stat definitions are shared, which
 * keeps totals alike across views.
 */
import type { Column, Report, View } from './report.ts';
import { expenseItems } from './sources.ts';

/**
 * `money` takes paise.
 */
const total: Column = ['Total Amount', 'sum(paid)', 'money'];
/**
 * Counts bills and not rows: one bill with three items is one expense.
 */
const stats: Column[] = [['Expenses', 'count(DISTINCT bill_id)', 'number'], total];
/**
 * Gives a view with one row for each `group`, the largest sum first. `name` is shown, while
 * `group` is an id, so two parties with the same name stay apart.
 */
const summary = (header: string, name: string, group: string): View => ({
  alias: `${header} Wise`,
  filters: ['expense_category'],
  columns: [[header, name], ['Expenses', 'count(DISTINCT bill_id)', 'number'], total],
  group,
  order: 'sum(paid) DESC',
  stats,
});

/**
 * In the items' view a rate is multiplied by 100 because `money` expects paise: 12.5 rupees become
 * 1250. A missing GST rate is made 0 there, or it would show as "-".
 */
export const expenseReports: Report[] = [
  {
    id: 701,
    name: 'Expense Register',
    description: 'What was spent, by date, category or party',
    category: 'Expenses',
    endpoint: 'reports/expense_register',
    source: expenseItems,
    day: 'day',
    conditions: { expense_category: 'expense_category_id = ?' },
    views: [
      {
        alias: 'Date Wise',
        filters: ['expense_category'],
        columns: [
          ['Expense No', 'expense_no'],
          ['Date', 'day', 'day'],
          ['Party', 'party_name'],
          ['Category', 'expense_category'],
          ['Payment Mode', 'payment_mode'],
          total,
        ],
        group: 'bill_id',
        order: 'day DESC, bill_id DESC',
        stats,
      },
      summary('Category', 'expense_category', 'expense_category_id'),
      summary('Party', 'party_name', 'party_id'),
    ],
  },
  {
    id: 702,
    name: 'Expense Items',
    description: 'Each thing and service that was paid for',
    category: 'Expenses',
    endpoint: 'reports/expense_items',
    source: expenseItems,
    day: 'day',
    conditions: { expense: 'expense_category_id = ?' },
    filters: ['expense'],
    views: [
      {
        columns: [
          ['Product Or Service', 'expense_item_name'],
          ['Date', 'day', 'day'],
          ['Party', 'party_name'],
          ['Bill No', 'invoice_no'],
          ['Quantity', 'quantity', 'number'],
          ['Rate', 'expense_transaction_rate * 100', 'money'],
          ['GST %', 'coalesce(expense_gst_rate, 0)', 'percent'],
          ['Total Amount', 'paid', 'money'],
        ],
        order: 'day DESC, bill_id DESC, line_id',
        stats,
      },
    ],
  },
];
