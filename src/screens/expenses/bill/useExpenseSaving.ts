/*
 * Adds, edits and deletes an expense on the back end, by way of the shared useBillSaving. The
 * object expenseKind tells that hook how to read, change, renew and end the open expense, so the
 * state itself stays in the store. A save first puts the payment into the store, then builds the
 * request from there, and hands over the calls that add, edit and read back. Saving and deleting
 * both end in leave, which goes to the lists and then drops the form from the navigation stack.
 */
import { deleteExpense, getExpenseDetails, saveExpense, type ExpenseRequest, type SavedExpenseReply } from '@/api/expenses';
import { useBillSaving, type SavedKind } from '@/core/bills/useBillSaving';
import { deedParty } from '@/core/deeds/openDeeds';
import { changeExpense, currentExpense } from '@/core/expenses/changeExpense';
import { takeSavedExpense } from '@/core/expenses/openExpense';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { INR, isPermissionAllowed } from '@/core/values';
import { forgetScreens, goBack, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { ExpenseModel } from '@/store/addExpense';
import { AddExpenseModes } from '@/store/modes';
import { dropExpense, takeExpenseBack } from '@/store/unfinishedExpenses';

import { expensePayload } from './expensePayload';

const LISTS_PAUSE = 300;

const expenseKind: SavedKind<ExpenseModel> = {
  kind: 'expense',
  current: currentExpense,
  change: changeExpense,
  beginAfresh: () => changeExpense(ExpenseModel()),
  openSaved: takeSavedExpense,
  // An expense that is still open is only marked as done. One that is no longer open is not
  // touched through changeExpense, which works on the open expense; the store is told to take it
  // back instead.
  endDraft: (expense, isOpen) => {
    if (isOpen) changeExpense({ is_done: true });
    else store.dispatch(takeExpenseBack(expense));
  },
  endLeft: (begun_at) => void store.dispatch(dropExpense(begun_at)),
};

/** All that changes what the back end holds of an expense. */
export function useExpenseSaving() {
  const bill = useBillSaving(expenseKind);

  /** The lists take the place of the expense. */
  async function leave(message: string) {
    const openLists = () => (isPermissionAllowed('expense_view') ? openRoute(MoreScreens.ScrViewExpenses) : goBack());
    // The result is tested against undefined, not for truth: undefined leaves the form in the
    // stack, any other result, even false, removes it.
    const isHere = await bill.leave(message, openLists, LISTS_PAUSE);
    if (isHere !== undefined) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAddExpense]);
  }

  function save(paid: Pick<ExpenseModel, 'payment' | 'transaction_records'>) {
    // Must come before currentExpense(), or the request would be built without the payment just
    // entered.
    changeExpense(paid);
    const expense = currentExpense();
    const { party_id, party_name } = expense.expense_detail;
    const request = expensePayload(expense);
    // Read once, before the request goes out, so that finish still goes by the mode the save began
    // in.
    const isEdit = expense.view_mode === AddExpenseModes.edit;
    bill.save<ExpenseRequest, SavedExpenseReply>(expense, {
      request,
      lineOf: ({ expense_amount }) => INR(expense_amount) ?? '',
      party: deedParty('expense party', party_id, `to ${party_name}`),
      isSame: (sent, typed) => JSON.stringify(sent.products) === JSON.stringify(typed.products),
      add: saveExpense,
      edit: saveExpense,
      read: getExpenseDetails,
      finish: async () => {
        if (!isEdit) void trackMarketingEvent(MarketingEvent.Expense_AddExpense_Added);
        await leave(isEdit ? 'Expense Synced' : 'New Expense Created');
      },
    });
  }

  function remove() {
    const { expense_id } = currentExpense().expense_detail;
    // An expense without an id has nothing on the back end to delete.
    if (!expense_id) return;
    bill.act((read) => deleteExpense({ expense_id, ...read }), { finish: () => leave('Expense Deleted') });
  }

  return { isBusy: bill.isBusy, isPerhapsDone: bill.isPerhapsDone, save, remove };
}
