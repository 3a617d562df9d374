import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { ExpenseModel, updateAddExpense } from '@/store/addExpense';
import { AddExpenseModes } from '@/store/modes';
import type { Identifier } from '@/store/types';

/** Opens a saved expense to be read. */
export function viewExpense(record?: { expense_id?: Identifier | null }) {
  if (!record?.expense_id) return;
  const fresh = ExpenseModel();
  store.dispatch(
    updateAddExpense({
      ...fresh,
      view_mode: AddExpenseModes.view,
      expense_detail: { ...fresh.expense_detail, expense_id: record.expense_id },
    }),
  );
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrAddExpense);
}
