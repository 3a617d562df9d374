import { readAmount, roundOffDecimals, toNumber } from '@/core/values';
import type { ExpenseLine } from '@/store/addExpense';

/** The figures of an expense. Each is rounded where it stands in a bill, so that cards, totals and request agree. */

const sumOf = (lines: ExpenseLine[], read: (line: ExpenseLine) => number) =>
  roundOffDecimals(lines.reduce((sum, line) => sum + read(line), 0));

/** What a line comes to without GST; `isRateWithGst` tells that its rate still holds it. */
export function getExpenseItemAmount(line: ExpenseLine = {}, isRateWithGst = false): number {
  const amount = readAmount(line.expense_transaction_quantity) * readAmount(line.expense_transaction_rate);
  return roundOffDecimals(isRateWithGst ? amount / (1 + readAmount(line.expense_gst_rate) * 0.01) : amount);
}

const getServiceItemTaxable = (line: ExpenseLine) => getExpenseItemAmount(line);

/** None on an expense without GST, whatever rates its lines carry. */
const getServiceItemGSTAmount = (line: ExpenseLine, withGst = false) =>
  withGst ? roundOffDecimals(getServiceItemTaxable(line) * readAmount(line.expense_gst_rate) * 0.01) : 0;

export const getExpenseTotalAmount = (lines: ExpenseLine[] = [], withGst = false) =>
  sumOf(lines, (line) => getServiceItemTaxable(line) + getServiceItemGSTAmount(line, withGst));

export const getServiceTaxableSum = (lines: ExpenseLine[] = []) => sumOf(lines, getServiceItemTaxable);

export const getServiceGSTAmountSum = (lines: ExpenseLine[] = [], withGst = false) =>
  sumOf(lines, (line) => getServiceItemGSTAmount(line, withGst));

/** What is paid: whole rupees. */
export const getExpenseTotalAmountRounded = (lines: ExpenseLine[] = [], withGst = false) =>
  roundOffDecimals(getExpenseTotalAmount(lines, withGst), 0);

export const getExpenseSubtotal = (lines: ExpenseLine[] = []) => sumOf(lines, (line) => getExpenseItemAmount(line));

export const getExpenseRoundOff = (lines: ExpenseLine[] = [], withGst = false) =>
  roundOffDecimals(getExpenseTotalAmountRounded(lines, withGst) - getExpenseTotalAmount(lines, withGst));

export const getExpenseTotalQuantity = (lines?: ExpenseLine[]) =>
  Array.isArray(lines) ? lines.reduce((sum, line) => sum + toNumber(line.expense_transaction_quantity, false, true), 0) : 0;
