/*
 * Turns an expense line into four captioned figures in display order: unit rate, quantity, GST and
 * amount.
 */
import { getExpenseItemAmount } from '@/core/expenses/expenseAmounts';
import { ovStrings } from '@/core/strings';
import { INR, readAmount, type Amount } from '@/core/values';
import type { ExpenseLine } from '@/store/addExpense';

/** An item's row of figures, for `CaptionColumns`. The amount never holds the GST. */
export function itemFigures(line: ExpenseLine, unitRate: Amount = line.expense_transaction_rate) {
  const { expense } = ovStrings;
  // A missing rate and a rate of 0 both show as a dash, 18 as 18%. A unitRate passed in changes
  // only the first column, not the amount.
  const gst = readAmount(line.expense_gst_rate);
  return [
    { caption: expense.unit_rate, value: INR(unitRate) },
    { caption: expense.qty, value: String(line.expense_transaction_quantity ?? '') },
    { caption: expense.gst, value: gst ? `${gst}%` : '-' },
    { caption: expense.amount, value: INR(getExpenseItemAmount(line)) },
  ];
}
