import { Keyboard } from 'react-native';

import { deleteExpense, getExpenseDetails, saveExpense, type ExpenseRequest, type SavedExpenseReply } from '@/api/expenses';
import { useBillRequest } from '@/components/bill/useBillRequest';
import { begunOf, billDeed, firstBegun } from '@/core/bills/billDeed';
import { deedParty, settleDeed } from '@/core/deeds/openDeeds';
import { saveDeed } from '@/core/deeds/saveDeed';
import { changeExpense, changeExpenseDetail, currentExpense } from '@/core/expenses/changeExpense';
import { useIsShown } from '@/core/hooks/useIsShown';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import type { Messages } from '@/core/messages';
import { INR, isPermissionAllowed } from '@/core/values';
import { forgetScreens, goBack, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { ExpenseModel } from '@/store/addExpense';
import { AddExpenseModes } from '@/store/modes';
import { dropExpense } from '@/store/unfinishedExpenses';

import { expensePayload } from './expensePayload';

const LISTS_PAUSE = 300;

const isStillOpen = (expense: number | undefined) => currentExpense().begun_at === expense;

/** All that changes what the back end holds of an expense. */
export function useExpenseSaving({ showSuccess, showFailure }: Messages) {
  const { isBusy, send } = useBillRequest((message) => showFailure(message || 'Some error has occurred'));
  const stay = useStay();
  const isShown = useIsShown();

  /** The lists take the place of the expense, which is done with: it must not come back as a new one. */
  async function leave(expense: number | undefined) {
    const isHere = await stay(LISTS_PAUSE);
    if (isHere) {
      if (isPermissionAllowed('expense_view')) openRoute(MoreScreens.ScrViewExpenses);
      else goBack();
    }
    if (isHere !== undefined) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAddExpense]);
    if (isStillOpen(expense)) changeExpense(ExpenseModel());
  }

  function save(paid: Pick<ExpenseModel, 'payment' | 'transaction_records'>) {
    // What is typed under the loader would be lost.
    Keyboard.dismiss();
    changeExpense(paid);
    const { begun_at: expense, view_mode, expense_detail } = currentExpense();
    const request = expensePayload(currentExpense());
    const isEdit = view_mode === AddExpenseModes.edit;
    let deed = billDeed('expense', firstBegun(currentExpense()));
    send<SavedExpenseReply>({
      send: () =>
        isEdit
          ? saveExpense(request)
          : saveDeed<ExpenseRequest, SavedExpenseReply>(
              deed,
              {
                kind: 'expense',
                lineOf: ({ expense_amount }) => INR(expense_amount) ?? '',
                party: deedParty('expense party', expense_detail.party_id, `to ${expense_detail.party_name}`),
                add: saveExpense,
                read: (saved) => getExpenseDetails(saved.expense_id ?? 0),
                change: ({ expense_id }) => {
                  if (isStillOpen(expense)) {
                    changeExpense({ view_mode: AddExpenseModes.edit });
                    changeExpenseDetail({ expense_id });
                  }
                  return saveExpense({ ...request, expense_id });
                },
                become: (earlier) => {
                  deed = earlier;
                  const first_begun_at = begunOf(earlier);
                  store.dispatch(dropExpense(first_begun_at));
                  if (isStillOpen(expense)) changeExpense({ first_begun_at });
                  return request;
                },
              },
              request,
              isShown,
            ),
      finish: async () => {
        if (isShown()) settleDeed(deed);
        if (isStillOpen(expense)) changeExpense({ is_done: true });
        else store.dispatch(dropExpense(expense));
        if (!isEdit) void trackMarketingEvent(MarketingEvent.Expense_AddExpense_Added);
        showSuccess(isEdit ? 'Expense Synced' : 'New Expense Created');
        await leave(expense);
      },
    });
  }

  function remove() {
    const { begun_at: expense, expense_detail } = currentExpense();
    const { expense_id } = expense_detail;
    const deed = billDeed('expense', firstBegun(currentExpense()));
    if (!expense_id) return;
    send<SavedExpenseReply>({
      send: () => deleteExpense(expense_id),
      finish: async () => {
        settleDeed(deed);
        showSuccess('Expense Deleted');
        await leave(expense);
      },
    });
  }

  return { isBusy, save, remove };
}
