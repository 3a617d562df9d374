import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

type Series = {
  name: string;
  /** The application's own, until the business chooses another. Without one the documents bear bare numbers. */
  prefix?: string;
  /** Where the documents stand that already have a number. */
  table: string;
  column: string;
  isForDistributors?: boolean;
};

const ofSales = { table: 'sales', column: 'sale_invoice_no' };
const ofPayments = { table: 'payments', column: 'payment_no' };

/** Every kind of document that the business numbers itself, in the order in which the settings list them. */
export const numberSeries = {
  sales: { name: 'Sales Invoice', prefix: 'Invoice/', ...ofSales },
  non_gst_sale: { name: 'Sales Invoice without GST', prefix: 'NonGSTInv/', ...ofSales, isForDistributors: true },
  challan: { name: 'Delivery Challan', prefix: 'Challan/', ...ofSales },
  credit_note: { name: 'Sales Return', prefix: 'CN/', table: 'sale_returns', column: 'credit_note_no' },
  debit_note: { name: 'Purchase Return', prefix: 'DN/', table: 'purchase_returns', column: 'debit_note_no' },
  payment_in: { name: 'Payment In', prefix: 'PI/', ...ofPayments },
  payment_out: { name: 'Payment Out', ...ofPayments },
  expense: { name: 'Expense', prefix: 'Expense/', table: 'expenses', column: 'expense_no' },
} satisfies Record<string, Series>;
export type SeriesKey = keyof typeof numberSeries;

/** The number that the next document gets. One that is in use, by whatever series, gives way to the next free one. */
export function nextNumber(records: Records, business_id: number, key: SeriesKey) {
  const { prefix: standard, table, column }: Series = numberSeries[key];
  const row = records.row<{ prefix: string | null; next_number: number }>(
    'SELECT prefix, next_number FROM number_series WHERE business_id = ? AND series = ?',
    business_id,
    key,
  );
  const prefix = row?.prefix ?? standard;
  let number = row?.next_number ?? 1;
  const isTaken = () =>
    records.row(`SELECT 1 FROM ${table} WHERE business_id = ? AND ${column} = ?`, business_id, `${prefix ?? ''}${number}`);
  while (isTaken()) number += 1;
  return { prefix, number };
}

function store(records: Records, business_id: number, series: SeriesKey, next_number: number) {
  records.run(
    `INSERT INTO number_series (business_id, series, next_number) VALUES (?, ?, ?)
     ON CONFLICT DO UPDATE SET next_number = excluded.next_number`,
    business_id,
    series,
    next_number,
  );
}

/** The next number of a series, which is then used up. */
export function takeNumber(records: Records, business_id: number, series: SeriesKey) {
  const { prefix, number } = nextNumber(records, business_id, series);
  store(records, business_id, series, number + 1);
  return `${prefix ?? ''}${number}`;
}

/** What the tax authorities allow on an invoice. */
const LONGEST_NUMBER = 16;
/** Of them a prefix leaves at least so many digits for the number. */
const FEWEST_DIGITS = 4;

/** Sets what the next document of a series is called. Texts name the series: several are saved together. */
export function setSeries(
  records: Records,
  business_id: number,
  series: SeriesKey,
  next: { prefix: string; number: number | null },
) {
  const { name, prefix: standard }: Series = numberSeries[series];
  const { number } = next;
  const prefix = next.prefix.trim();
  if (number === null || number < 1 || !Number.isInteger(number)) throw new Refusal(`Please enter the next number of ${name}`);
  if (!/^[A-Za-z0-9/-]*$/.test(prefix)) {
    throw new Refusal(`The prefix of ${name} may hold letters, digits, "/" and "-" only`);
  }
  // Whoever begins with 1 again will need as many as before.
  const reached = Math.max(number, nextNumber(records, business_id, series).number);
  const digits = Math.max(FEWEST_DIGITS, String(reached).length);
  if (!Number.isSafeInteger(number) || prefix.length + digits > LONGEST_NUMBER) {
    throw new Refusal(
      `Prefix and number of ${name} may have ${LONGEST_NUMBER} characters together. Please leave ${digits} for the number`,
    );
  }
  store(records, business_id, series, number);
  if (standard !== undefined) {
    records.run('UPDATE number_series SET prefix = ? WHERE business_id = ? AND series = ?', prefix, business_id, series);
  }
  if (nextNumber(records, business_id, series).number !== number) {
    const wayOut = standard === undefined ? '' : '. With another prefix you can begin with 1 again';
    throw new Refusal(`${prefix}${number} is in use${wayOut}`);
  }
}
