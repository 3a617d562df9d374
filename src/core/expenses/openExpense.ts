import { firstBegun } from '@/core/bills/billDeed';
import { currentBusiness } from '@/core/deeds/openDeeds';
import { ifAllowed } from '@/core/refusals';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { ExpenseModel, type ExpenseDetail } from '@/store/addExpense';
import type { ExpenseCategoryModel, ExpensePartyModel } from '@/store/expenses';
import { AddExpenseModes } from '@/store/modes';
import type { Identifier } from '@/store/types';
import { putExpenseAside, takeExpenseBack } from '@/store/unfinishedExpenses';

import { changeExpense, currentExpense } from './changeExpense';

/** There is one open expense. A new one that was being entered when the application ended must outlast the next. */
function putOpenAside() {
  const open = currentExpense();
  const { expense_category_id, invoice_no } = open.expense_detail;
  const isEntered = open.products.length > 0 || Boolean(expense_category_id || invoice_no);
  if (open.view_mode === AddExpenseModes.add && !open.is_done && isEntered) store.dispatch(putExpenseAside(open));
}

const show = () => navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrAddExpense);

function take(view_mode: AddExpenseModes, detail: Partial<ExpenseDetail>) {
  putOpenAside();
  const fresh = ExpenseModel();
  changeExpense({ ...fresh, view_mode, entered_by: currentBusiness(), expense_detail: { ...fresh.expense_detail, ...detail } });
}

/** Makes a saved expense the open one, to be read; the screen loads it. */
export const takeSavedExpense = (expense_id: Identifier) => take(AddExpenseModes.view, { expense_id });

/** Begins an expense, of the given category or to the given party if there is one. */
export function addNewExpense(category?: ExpenseCategoryModel, party?: ExpensePartyModel) {
  take(AddExpenseModes.add, {
    ...party,
    ...(category && {
      expense_category_id: category.expense_category_id,
      expense_category: category.expense_category,
    }),
  });
  show();
}

/** Goes on with the expense that was broken off last, if there is one, or begins another. */
export function enterExpense() {
  putOpenAside();
  const isOwn = ({ entered_by }: ExpenseModel) => entered_by === undefined || entered_by === currentBusiness();
  const brokenOff = store.getState().unfinishedExpenses.findLast(isOwn);
  if (!brokenOff) return addNewExpense();
  store.dispatch(takeExpenseBack(brokenOff));
  // A save of it can still be on its way, whose answer must not end what is typed from here on.
  changeExpense({ ...ExpenseModel(), ...brokenOff, begun_at: Date.now(), first_begun_at: firstBegun(brokenOff) });
  show();
}

/** Opens a saved expense to be read. */
export function viewExpense(record?: { expense_id?: Identifier | null }) {
  const { expense_id } = record ?? {};
  if (!expense_id) return;
  ifAllowed('expense_view', () => {
    takeSavedExpense(expense_id);
    show();
  })();
}
