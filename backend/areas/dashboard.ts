import { today, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { oneOf } from '../fields.ts';
import type { Records } from '../records.ts';
import { moneyInAccounts } from '../trade/accounts.ts';
import { valueOfStock } from '../trade/stockValue.ts';

/** First and last day of a month, counted back from the current one. */
function month(back: number) {
  const [year, number] = today().split('-').map(Number);
  const day = (months: number, date: number) => new Date(Date.UTC(year, number - 1 + months, date)).toISOString().slice(0, 10);
  return [day(-back, 1), day(1 - back, 0)];
}

/** The days of a period, as the lists behind the figures count them: seven days back take in eight. */
const periods: Record<string, () => string[]> = {
  Today: () => [today(), today()],
  Yesterday: () => [today(1), today(1)],
  'Last 7 Days': () => [today(7), today()],
  'Last 30 Days': () => [today(30), today()],
  'This Month': () => month(0),
  'Last Month': () => month(1),
};

const totalOf = (records: Records, business_id: number, book: string, days: string[]) =>
  records.row<{ total: number }>(
    'SELECT coalesce(sum(amount), 0) AS total FROM ledger WHERE business_id = ? AND book = ? AND entry_date BETWEEN ? AND ?',
    business_id,
    book,
    ...days,
  )!.total;

/**
 * The balances on one side of 0: what one party owes does not pay what the business owes another. Nobody owes what a cash
 * sale still waits for.
 */
const owed = (records: Records, business_id: number, book: string, side: '>' | '<') =>
  records.row<{ total: number }>(
    `SELECT coalesce(abs(sum(balance)), 0) AS total FROM (SELECT sum(amount) AS balance FROM ledger
       WHERE business_id = ? AND book = ? AND account_id <> 0 GROUP BY account_id HAVING balance ${side} 0)`,
    business_id,
    book,
  )!.total;

export const dashboard: Area = {
  'node app/dashboard/get_summary': forBusiness(
    { selected_filter: oneOf(...Object.keys(periods)) },
    ({ selected_filter }, { records, login }) => {
      const { business_id } = login;
      const days = periods[selected_filter]();
      const total = (book: string) => totalOf(records, business_id, book, days);
      return {
        dashboard_data: {
          current_stock_value: valueOfStock(records, business_id),
          current_balance: toRupees(moneyInAccounts(records, business_id)),
          sales: toRupees(total('sales')),
          purchase: toRupees(total('purchases')),
          expense: toRupees(total('expenses')),
          profit: toRupees(total('profit') - total('expenses')),
          net_receivable: toRupees(owed(records, business_id, 'customer', '>')),
          net_payable: toRupees(owed(records, business_id, 'distributor', '<')),
        },
      };
    },
  ),

  // 1 asks for the customers who owe the most, 2 for the distributors who wait for the most.
  'node app/payments/get_top_dues': forBusiness({ view_by_id: oneOf(1, 2) }, ({ view_by_id }, { records, login }) => {
    const [party, list, sign] = view_by_id === 1 ? ['customer', 'top_debitors', 1] : ['distributor', 'top_creditors', -1];
    const dues = records.rows<object>(
      `SELECT p.*, net_payable FROM (
           SELECT account_id, sum(amount) / 100.0 AS net_payable FROM ledger WHERE business_id = ? AND book = '${party}'
           GROUP BY account_id HAVING ${sign} * sum(amount) > 0) AS dues
         JOIN ${view_by_id === 1 ? 'customer_records' : 'distributors'} p ON ${party}_id = account_id
         ORDER BY ${sign} * net_payable DESC LIMIT 3`,
      login.business_id,
    );
    return { [list as string]: dues };
  }),
};
