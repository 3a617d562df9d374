import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { ExpenseModel, type ExpenseDetail } from '@/store/addExpense';
import type { ExpenseCategoryModel, ExpensePartyModel } from '@/store/expenses';
import { AddExpenseModes } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { changeExpense } from './changeExpense';

function open(view_mode: AddExpenseModes, detail: Partial<ExpenseDetail>) {
  const fresh = ExpenseModel();
  changeExpense({ ...fresh, view_mode, expense_detail: { ...fresh.expense_detail, ...detail } });
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrAddExpense);
}

/** Begins an expense, of the given category or to the given party if there is one. */
export const addNewExpense = (category?: ExpenseCategoryModel, party?: ExpensePartyModel) =>
  open(AddExpenseModes.add, {
    ...party,
    ...(category && {
      expense_category_id: category.expense_category_id,
      expense_category: category.expense_category,
    }),
  });

/** Opens a saved expense to be read. */
export function viewExpense(record?: { expense_id?: Identifier | null }) {
  if (record?.expense_id) open(AddExpenseModes.view, { expense_id: record.expense_id });
}
