import { getExpenseTotalAmountRounded } from '@/core/expenses/expenseAmounts';
import { useAppSelector } from '@/store';

/** What the open expense comes to. */
export const usePayable = () =>
  useAppSelector(({ addExpense }) =>
    getExpenseTotalAmountRounded(addExpense.products, addExpense.expense_detail.expense_with_gst),
  );
