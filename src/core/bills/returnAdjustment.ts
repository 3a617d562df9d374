import { readAmount, type Amount } from '@/core/values/money';
import type { Identifier } from '@/store/types';

/** A return whose refund is still open, with what the bill at hand takes of it. */
export type OpenReturn = {
  sale_return_id?: Identifier;
  purchase_return_id?: Identifier;
  credit_note_no?: string;
  debit_note_no?: string;
  sale_return_date?: string;
  purchase_return_date?: string;
  refundable_amount?: Amount;
  /** By refunds and other bills. */
  refunded_so_far?: Amount;
  refundable_due?: Amount;
  is_settled?: boolean;
  amount_settled?: Amount;
  /** What stays open after this bill. */
  balance_due?: Amount;
};

// Sums of rupees leave traces of a paisa, which would tick one more return.
const toPaise = (amount: Amount) => Math.round(readAmount(amount) * 100);
const openOf = (row: OpenReturn) => Math.max(0, toPaise(row.refundable_amount) - toPaise(row.refunded_so_far));

const settle = (row: OpenReturn, paise: number): OpenReturn => ({
  ...row,
  is_settled: paise > 0,
  amount_settled: paise / 100,
  balance_due: (openOf(row) - paise) / 100,
});

/** The rows as the back end lists them; those of a saved bill come with what it has taken. */
export const readReturns = (rows: OpenReturn[]): OpenReturn[] =>
  rows.map((row) => ({ ...row, ...(!row.is_settled && { amount_settled: 0 }), balance_due: row.refundable_due }));

/** The same for a bill that is loaded to be changed: ticked is what it has taken. */
export const settledReturns = (rows: OpenReturn[]): OpenReturn[] =>
  rows.map((row) => ({ ...row, is_settled: readAmount(row.amount_settled) > 0, balance_due: row.refundable_due }));

/** In rupees, what all ticked rows take together. */
export const settledSum = (rows: readonly OpenReturn[]) =>
  rows.reduce((sum, row) => sum + (row.is_settled ? toPaise(row.amount_settled) : 0), 0) / 100;

/** Fills the rows in their order: whole ones first, and at most one in part. What is more than all of them is dropped. */
export function spreadOverReturns(rows: OpenReturn[], amount: Amount): OpenReturn[] {
  let rest = toPaise(amount);
  return rows.map((row) => {
    const taken = Math.min(Math.max(0, rest), openOf(row));
    rest -= taken;
    return settle(row, taken);
  });
}

const idOf = (row: OpenReturn) => row.sale_return_id ?? row.purchase_return_id;

/** The rows as they are now, of which a bill takes what it took before, as far as it is still open. */
export const takeAgain = (rows: OpenReturn[], before: OpenReturn[]): OpenReturn[] =>
  rows.map((row) => {
    const taken = before.find((one) => one.is_settled && idOf(one) === idOf(row));
    return settle(row, Math.min(toPaise(taken?.amount_settled), openOf(row)));
  });

/** Ticks a row whole, or unticks it. */
export const toggleReturn = (rows: OpenReturn[], toggled: OpenReturn): OpenReturn[] =>
  rows.map((row) => (row === toggled ? settle(row, row.is_settled ? 0 : openOf(row)) : row));
