import { accounts } from './tables/accounts.ts';
import { books } from './tables/books.ts';
import { charges } from './tables/charges.ts';
import { customers } from './tables/customers.ts';
import { doctors } from './tables/doctors.ts';
import { expenses } from './tables/expenses.ts';
import { ground } from './tables/ground.ts';
import { help } from './tables/help.ts';
import { notices } from './tables/notices.ts';
import { payments } from './tables/payments.ts';
import { purchases } from './tables/purchases.ts';
import { reports } from './tables/reports.ts';
import { referral } from './tables/referral.ts';
import { sales } from './tables/sales.ts';
import { transactions } from './tables/transactions.ts';
import { views } from './tables/views.ts';

/**
 * Columns carry the names that requests and replies use, so that a reply is a view of its records.
 * Each area of trade has a file of its own in tables/; views come last, since they read all of them.
 */
export const schema = [
  ground,
  books,
  charges,
  customers,
  doctors,
  sales,
  purchases,
  payments,
  expenses,
  notices,
  help,
  referral,
  accounts,
  reports,
  transactions,
  views,
].join('\n');
