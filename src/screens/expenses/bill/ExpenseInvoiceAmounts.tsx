/*
 * Computes subtotal, taxable sum, GST and rounded total from the store's expense lines and passes
 * them to BillTotals for display. Nothing is kept here, so the figures follow a change of the
 * lines or of the GST choice.
 */
import { BillTotals } from '@/components/bill/BillTotals';
import {
  getExpenseRoundOff,
  getExpenseSubtotal,
  getExpenseTotalAmountRounded,
  getServiceGSTAmountSum,
  getServiceTaxableSum,
} from '@/core/expenses/expenseAmounts';
import { ovStrings } from '@/core/strings';
import { INR } from '@/core/values';
import { useAppSelector } from '@/store';
import { AddExpenseModes } from '@/store/modes';

/** The way from the lines of an expense to what is paid. */
export function ExpenseInvoiceAmounts({ mode }: { mode: AddExpenseModes }) {
  const { bills, expense } = ovStrings;
  const lines = useAppSelector(({ addExpense }) => addExpense.products);
  const withGst = useAppSelector(({ addExpense }) => Boolean(addExpense.expense_detail.expense_with_gst));
  // Shown in view mode only, as the last row; while an expense is entered or corrected,
  // ScrAddExpense shows the same amount in its bottom strip.
  const roundOff = { label: bills.round_off, value: INR(getExpenseRoundOff(lines, withGst)), isSum: true, isLast: true };
  return (
    <BillTotals
      totals={[
        { label: bills.subtotal, value: INR(getExpenseSubtotal(lines)) },
        { label: bills.taxable, value: INR(getServiceTaxableSum(lines)), isShown: withGst },
        { label: `${bills.cgst} + ${bills.sgst}`, value: INR(getServiceGSTAmountSum(lines, withGst)), isShown: withGst },
      ]}
      sumLabel={expense.expense_amount}
      invoiceAmount={getExpenseTotalAmountRounded(lines, withGst)}
      more={mode === AddExpenseModes.view ? [roundOff] : []}
    />
  );
}
