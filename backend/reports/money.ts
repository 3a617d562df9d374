/*
 * Defines the reports on payments, accounts and dues. Both payment registers share their views
 * through paymentViews, and both dues reports take source, conditions and views from `dues`. Dues
 * have no `day`, so they show balances as they stand, not those of a range.
 */
import type { Column, Pick, Report, View } from './report.ts';
import { openBills, paymentsIn, paymentsOut } from './sources.ts';

/**
 * One row of the source is one payment, so count(*) counts payments, over the whole table or
 * within a section.
 */
const stats: Column[] = [
  ['Payments', 'count(*)', 'number'],
  ['Total Amount', 'sum(amount)', 'money'],
];
const columns: Column[] = [
  ['Payment No', 'payment_no'],
  ['Date', 'day', 'day'],
  ['Party', 'party_name'],
  ['Payment Mode', 'payment_mode'],
  ['Reference', 'reference'],
  ['Amount', 'amount', 'money'],
];
/**
 * `day` has no time in it; the id puts the later of two payments on one day first.
 */
const order = 'day DESC, payment_id DESC';
/**
 * Account Wise names the account above each section and so drops that column. It is found by its
 * header text, which must stay the same here and in `columns`. Cheques without an account have key
 * 0 in the source and share one section.
 */
const paymentViews = (...filters: Pick[]): View[] => [
  { alias: 'Date Wise', filters, columns, order, stats },
  {
    alias: 'Account Wise',
    filters,
    columns: columns.filter(([header]) => header !== 'Payment Mode'),
    order,
    stats,
    sections: { key: 'business_payment_account_id', columns: [['Account', 'payment_mode']], order: 'payment_mode' },
  },
];

/**
 * Entries carry a sign: 500, -200 and 300 give 800 in and 200 out. The minus shows money out as a
 * positive figure.
 */
const moneyMoved: Column[] = [
  ['Money In', 'sum(amount) FILTER (WHERE amount > 0)', 'money'],
  ['Money Out', '-sum(amount) FILTER (WHERE amount < 0)', 'money'],
];

/**
 * Serves customers and distributors alike: a due above zero is to be received, one below zero to
 * be paid, whichever the party is. Only the source, the filter and the title differ.
 */
const dues = (party: 'customer' | 'distributor'): Partial<Report> & { source: string; views: View[] } => {
  const title = party === 'customer' ? 'Customer' : 'Distributor';
  // With two arguments max compares values within one row. Bills of 70000 and -20000 make 50000 to
  // receive and 0 to pay, so a party never has both.
  const owed: Column[] = [
    ["You'll Receive", 'max(sum(due), 0)', 'money'],
    ["You'll Pay", 'max(-sum(due), 0)', 'money'],
  ];
  // Nets each party first. If one owes 500 and another is owed 200, the totals are 500 and 200;
  // one sum over all bills would leave 300 and hide both.
  const parties = `(SELECT party_id, party_name, mobile, sum(due) AS due, count(*) AS bills FROM ${openBills(party)} GROUP BY party_id)`;
  // Only an aggregate also stands above a table without rows.
  const total: Column[] = [
    ["You'll Receive", `max((SELECT sum(due) FROM ${parties} WHERE due > 0))`, 'money'],
    ["You'll Pay", `max((SELECT -sum(due) FROM ${parties} WHERE due < 0))`, 'money'],
  ];
  // Summary nets the open bills of a party into one row, the largest balance first in either
  // direction. Bill Wise lists them one by one and uses `owed` for the net figure of each section.
  return {
    source: openBills(party),
    conditions: { [party]: 'party_id = ?' },
    views: [
      {
        alias: 'Summary',
        filters: [party],
        columns: [
          [title, 'party_name'],
          ['Mobile No', "coalesce(nullif(mobile, ''), '-')"],
          ['Open Bills', 'count(*)', 'number'],
          ...owed,
        ],
        group: 'party_id',
        order: 'abs(sum(due)) DESC',
        stats: total,
      },
      {
        alias: 'Bill Wise',
        filters: [party],
        columns: [
          ['Bill No', 'bill_no'],
          ['Date', 'day', 'day'],
          ["You'll Receive", 'max(due, 0)', 'money'],
          ["You'll Pay", 'max(-due, 0)', 'money'],
        ],
        order: 'day, bill_id',
        stats: owed,
        sections: {
          key: 'party_id',
          columns: [
            [title, 'party_name'],
            ['Mobile No', "coalesce(nullif(mobile, ''), '-')"],
          ],
          order: 'party_name',
        },
      },
    ],
  };
};

/**
 * The payment registers check party_book beside party_id, because a customer and a distributor can
 * have the same id. Their views bring their own filters, while the account book, with its single
 * view, names its filter on the report.
 */
export const moneyReports: Report[] = [
  {
    id: 301,
    name: 'Payments Received',
    description: 'What customers paid, by date or by account',
    category: 'Payments',
    endpoint: 'reports/payments_received',
    source: paymentsIn,
    day: 'day',
    conditions: { customer: "party_book = 'customer' AND party_id = ?", payment_mode: 'business_payment_account_id = ?' },
    views: paymentViews('customer', 'payment_mode'),
  },
  {
    id: 302,
    name: 'Payments Made',
    description: 'What was paid to distributors and for expenses',
    category: 'Payments',
    endpoint: 'reports/payments_made',
    source: paymentsOut,
    day: 'day',
    conditions: {
      distributor: "party_book = 'distributor' AND party_id = ?",
      payment_account: 'business_payment_account_id = ?',
    },
    views: paymentViews('distributor', 'payment_account'),
  },
  {
    id: 303,
    name: 'Cash And Bank Book',
    description: 'Every entry of every account',
    category: 'Payments',
    endpoint: 'reports/cash_and_bank_book',
    isPython: true,
    source: `(
      SELECT account_entries.*, account_name FROM account_entries JOIN payment_accounts USING (business_payment_account_id)
      WHERE account_entries.business_id = ?1
    )`,
    day: 'entry_date',
    conditions: { payment_account: 'business_payment_account_id = ?' },
    filters: ['payment_account'],
    views: [
      {
        columns: [
          ['Date', 'entry_date', 'day'],
          ['Entry', 'txn_type'],
          ['Details', 'txn_narration_header'],
          ['Money In', 'max(amount, 0)', 'money'],
          ['Money Out', 'max(-amount, 0)', 'money'],
        ],
        order: 'entry_date DESC, entry_id DESC',
        stats: moneyMoved,
        sections: {
          key: 'business_payment_account_id',
          columns: [['Account', 'account_name']],
          order: 'business_payment_account_id',
        },
      },
    ],
  },
  {
    id: 401,
    name: 'Customer Dues',
    description: 'Who owes how much, and on which bills',
    category: 'Party',
    endpoint: 'reports/customer_dues',
    ...dues('customer'),
  },
  {
    id: 402,
    name: 'Distributor Dues',
    description: 'Whom you owe how much, and on which bills',
    category: 'Party',
    endpoint: 'reports/distributor_dues',
    ...dues('distributor'),
  },
];
