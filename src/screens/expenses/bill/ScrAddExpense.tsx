/*
 * Puts together the expense screen for adding, viewing and editing, inside OpenBill. The expense
 * itself lives in the store; this screen holds just the name of the open drawer and passes on what
 * the number, loading and saving hooks report. The save button does not save: it opens the payment
 * drawer, whose onSave leads to saving.save. Answers from other screens come back as route params
 * and are worked into the store or reopen a drawer.
 */
import { useEffect, useState } from 'react';

import { BillViewBar } from '@/components/bill/BillViewBar';
import { OpenBill } from '@/components/bill/OpenBill';
import { RoundOffStrip } from '@/components/bill/RoundOffStrip';
import { useLeaveQuestion } from '@/components/bill/useLeaveQuestion';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { firstBegun } from '@/core/bills/billDeed';
import { changeExpense, changeExpenseParty } from '@/core/expenses/changeExpense';
import { getExpenseRoundOff } from '@/core/expenses/expenseAmounts';
import { addNewExpense } from '@/core/expenses/openExpense';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { INR, isPermissionAllowed } from '@/core/values';
import { MoreScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import { AddExpenseModes } from '@/store/modes';

import { ExpenseDrawers, type ExpenseDrawer } from './ExpenseDrawers';
import { ExpenseForm } from './ExpenseForm';
import { ExpenseLines } from './ExpenseLines';
import { useExpenseNumber } from './useExpenseNumber';
import { useExpenseSaving } from './useExpenseSaving';
import { usePayable } from './usePayable';
import { useSavedExpense } from './useSavedExpense';

type Props = { route: { params?: ParamsByRoute['ScrAddExpense'] } };

/** The expense being entered, looked at or changed. */
export function ScrAddExpense(props: Props) {
  return (
    <OpenBill kind="expense">
      <Expense {...props} />
    </OpenBill>
  );
}

function Expense({ route }: Props) {
  const { expense } = ovStrings;
  const mode = useAppSelector(({ addExpense }) => addExpense.view_mode);
  // Selecting a boolean redraws the screen when the first line arrives or the last one goes, not
  // for each change in a line; 2 lines becoming 3 changes nothing here.
  const hasLines = useAppSelector(({ addExpense }) => addExpense.products.length > 0);
  const [drawer, setDrawer] = useState<ExpenseDrawer | null>(null);
  const isViewed = mode === AddExpenseModes.view;
  const mayViewLists = useAppSelector(() => isPermissionAllowed('expense_view'));

  const number = useExpenseNumber();
  const saved = useSavedExpense(isViewed);
  const saving = useExpenseSaving();

  // void makes the effect return nothing, since React would take a returned value for a cleanup
  // function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Expense_AddExpense_Landed), []);
  useReturnedParams(route.params, ({ new_expense, selectedParty, fromScreen }) => {
    // Takes precedence: a new expense starts afresh, and a party in the same params is then
    // ignored.
    if (new_expense) addNewExpense();
    else if (selectedParty) changeExpenseParty(selectedParty);
    else if (fromScreen === MoreScreens.ScrAddBankAccount || fromScreen === MoreScreens.ScrAddWalletAccount) {
      // Back from adding an account, the user lands in the payment drawer again, which starts from
      // what onKeep stored before leaving.
      setDrawer('payment');
    }
  });

  // arrowAsks and keyAsks are true just while there is something to lose: at least one line, in
  // add or edit mode.
  const leaving = useLeaveQuestion({
    kind: 'expense',
    begun_at: useAppSelector(({ addExpense }) => firstBegun(addExpense)),
    arrowAsks: !isViewed && hasLines,
    keyAsks: !isViewed && hasLines,
    isCorrection: mode === AddExpenseModes.edit,
    isUnanswered: saving.isPerhapsDone,
    isViewed,
    listScreen: mayViewLists ? MoreScreens.ScrViewExpenses : undefined,
    onGivenUp: () => changeExpense({ is_done: true }),
  });

  // No bar while nothing is loaded, and none for an entry without lines, so saving can't be
  // started before there is a line. In view mode the left button deletes once the expense is
  // complete; until then the same button loads it again.
  const bottomBar = saved.isEmpty ? null : isViewed ? (
    <BillViewBar
      left={{ title: expense.delete_expense, onPress: saved.isComplete ? () => setDrawer('delete') : saved.reload }}
      right={{
        title: expense.edit_expense,
        isLoading: saved.isLoading,
        // The switch is handed over as a callback, so saved.edit decides when the mode changes.
        onPress: () => saved.edit(() => changeExpense({ view_mode: AddExpenseModes.edit })),
      }}
    />
  ) : hasLines ? (
    <SaveBar onSave={() => setDrawer('payment')} isBusy={saving.isBusy} />
  ) : null;

  const title = {
    [AddExpenseModes.add]: expense.add_new_expense,
    [AddExpenseModes.edit]: expense.edit_expense,
    [AddExpenseModes.view]: expense.view_expense,
  }[mode];
  return (
    <MoleculeScreen
      title={title}
      helpSection={false}
      onBackPress={leaving.onBackPress}
      answersArrow
      held={saving.isBusy && leaving.held}
      isLoading={number.isComing || (saved.isEmpty && saved.isLoading)}
      bottomStrip={!isViewed && hasLines && <RoundOff />}
      bottomBar={bottomBar}
    >
      {saved.isEmpty ? (
        <MoleculeTryAgain message={saved.failure} onTryAgain={saved.reload} />
      ) : (
        <ExpenseLines
          form={
            <>
              <ExpenseForm open={setDrawer} isPerhapsSaved={leaving.isPerhapsSaved && !saving.isBusy} />
              {number.failure === undefined ? null : <MoleculeTryAgain message={number.failure} onTryAgain={number.tryAgain} />}
            </>
          }
        />
      )}
      <ExpenseDrawers drawer={drawer} onClose={() => setDrawer(null)} saving={saving} />
      <MoleculeConfirmationDrawer {...leaving.leaveDrawer} />
    </MoleculeScreen>
  );
}

/**
 * Its own component with its own selector, so a changed amount redraws this strip without the
 * whole screen. Zero draws nothing.
 */
function RoundOff() {
  const amount = useAppSelector(({ addExpense }) =>
    getExpenseRoundOff(addExpense.products, addExpense.expense_detail.expense_with_gst),
  );
  return amount === 0 ? null : <RoundOffStrip amount={amount} />;
}

/**
 * Calls usePayable here rather than in Expense, which keeps the screen from redrawing with each
 * new total.
 */
const SaveBar = ({ onSave, isBusy }: { onSave: () => void; isBusy: boolean }) => (
  <MoleculeActionBar
    caption={ovStrings.expense.amount_paid}
    amount={INR(usePayable(), 0) ?? ''}
    button={{ title: ovStrings.btn_save, onPress: onSave, isLoading: isBusy }}
  />
);
