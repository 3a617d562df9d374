/*
 * Reads the details of the open expense from the back end and hands them to useSavedBill, which
 * takes them in through changeExpense. The id comes from the store, not from an argument, so the
 * expense must be the open one before the read begins.
 */
import { getExpenseDetails } from '@/api/expenses';
import { LOADING_FAILED, useSavedBill } from '@/components/bill/useSavedBill';
import { asSaved } from '@/core/bills/firstPayment';
import { changeExpense, currentExpense } from '@/core/expenses/changeExpense';
import type { ExpenseModel } from '@/store/addExpense';
import { AddExpenseModes } from '@/store/modes';

async function readExpense() {
  const { begun_at, expense_detail } = currentExpense();
  const { expense_id } = expense_detail;
  if (expense_id === undefined) return { isWanted: () => false };
  // The store is read again at each call and compared with the begun_at from before the request.
  // An answer that arrives after another expense was opened, or after viewing turned into editing,
  // is thus not wanted.
  const isWanted = () => currentExpense().begun_at === begun_at && currentExpense().view_mode === AddExpenseModes.view;
  const { statusCode, data, message } = await getExpenseDetails(expense_id);
  if (statusCode !== 200) return { isWanted, failure: message || LOADING_FAILED };
  // The date of payment comes with the details of the expense, so it is put beside the payment for
  // asSaved. One inside data.payment wins, being spread later.
  const { expense_date, payment_date } = data.expense_detail ?? {};
  const bill: Partial<ExpenseModel> = {
    expense_detail: { ...data.expense_detail, expense_id },
    products: data.products ?? [],
    payment: asSaved({ payment_date, ...data.payment }, expense_date),
    transaction_records: data.transaction_records ?? [],
    as_read: data.as_read,
  };
  return { isWanted, bill };
}

export const useSavedExpense = (isViewed: boolean) =>
  useSavedBill<ExpenseModel>({ kind: 'expense', isViewed, read: readExpense, take: changeExpense });
