import type { HsnCode } from '@/api/medicines';
import { getExpenseItemAmount } from '@/core/expenses/expenseAmounts';
import { firstFailure } from '@/core/hooks/useForm';
import { readAmount, readDecimal, roundOffDecimals, toNumber } from '@/core/values';
import type { ExpenseLine } from '@/store/addExpense';

/** A saved line has lost what was typed: its rate stands for it, which is without GST, however it was entered. */
export const toForm = (line: ExpenseLine = {}): ExpenseLine =>
  line.temp_unit_rate ? line : { ...line, temp_unit_rate: line.expense_transaction_rate, including_gst: false };

const wholeQuantity = ({ expense_transaction_quantity }: ExpenseLine) => toNumber(expense_transaction_quantity, false, true);

/** The unit rate without GST, through the amount of the line, in whatever order the entries came. */
function unitRateOf(form: ExpenseLine, withGst: boolean): number {
  const quantity = wholeQuantity(form);
  if (quantity === 0) return 0;
  const typed = { ...form, expense_transaction_quantity: quantity, expense_transaction_rate: form.temp_unit_rate };
  return roundOffDecimals(getExpenseItemAmount(typed, withGst && form.including_gst === true) / quantity);
}

/** The line as the expense keeps it. */
export const fromForm = (form: ExpenseLine, withGst: boolean): ExpenseLine => ({
  ...form,
  expense_transaction_quantity: wholeQuantity(form),
  expense_transaction_rate: unitRateOf(form, withGst),
});

export const findProblem = (line: ExpenseLine) =>
  firstFailure(line, [
    [({ expense_transaction_quantity }) => Boolean(expense_transaction_quantity), 'Please add quantity'],
    [({ expense_transaction_rate }) => Boolean(expense_transaction_rate), 'Please add unit rate'],
  ]);

/** What a known HSN code says; an unknown or half-typed one leaves the rate as it is. */
export function taxOf(hsn_code: string | undefined, codes: HsnCode[]): Partial<ExpenseLine> | undefined {
  const found = codes.find((code) => code.hsn_code === hsn_code);
  return found && { expense_hsn_code_id: found.hsn_code_id, expense_gst_rate: readDecimal(found.hsn_gst_rate) || 0 };
}

const nameOf = ({ expense_item_name = '' }: ExpenseLine) => expense_item_name.toLowerCase();

/** A name stands once in an expense: an edit replaces its figures, an item added again only adds to its quantity. */
export function withLine(lines: ExpenseLine[], line: ExpenseLine, isEdit: boolean): ExpenseLine[] {
  const index = lines.findIndex((other) => nameOf(other) === nameOf(line));
  if (index < 0) return [...lines, line];
  const known = lines[index];
  const { expense_item_name: _, ...entered } = line;
  const expense_transaction_quantity = Math.trunc(
    readAmount(known.expense_transaction_quantity) + readAmount(line.expense_transaction_quantity),
  );
  const changed = isEdit ? { ...known, ...entered } : { ...known, expense_transaction_quantity };
  return lines.map((other) => (other === known ? changed : other));
}
