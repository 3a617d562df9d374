/*
 * Fetches the next expense number and writes it into the store while a new expense has none and
 * the screen is in focus. Storing the number turns isMissing false, which ends both the loading
 * state and the asking.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { getPrefixSequence } from '@/api/sales';
import { LOADING_FAILED } from '@/components/bill/useSavedBill';
import { currentExpense } from '@/core/expenses/changeExpense';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { store, useAppSelector } from '@/store';
import { updateExpenseNo } from '@/store/addExpense';
import { updateBusinessProfile } from '@/store/businessProfile';
import { AddExpenseModes } from '@/store/modes';

/** Gives a new expense its number, without which nothing can be entered. */
export function useExpenseNumber() {
  const isFocused = useScreenFocus();
  const isMissing = useAppSelector(
    ({ addExpense }) => addExpense.view_mode === AddExpenseModes.add && !addExpense.expense_detail.expense_no,
  );
  const [tries, setTries] = useState(0);
  const [failure, setFailure] = useState<string>();

  const { ask } = useNewestReply();
  const askForNumber = useEffectEvent(() => {
    // Remembered before the request and compared on reply, so a number asked for one expense does
    // not land in another.
    const { begun_at } = currentExpense();
    void ask(getPrefixSequence(), ({ statusCode, data, message }) => {
      setFailure(statusCode === 200 ? undefined : message || LOADING_FAILED);
      if (statusCode !== 200) return;
      const prefix_sequences = data.prefix_sequence ?? {};
      // Stored before the check below, as the sequences belong to the business profile and not to
      // the expense that asked.
      store.dispatch(updateBusinessProfile({ prefix_sequences }));
      // The user may have begun another one meanwhile.
      if (currentExpense().begun_at !== begun_at || currentExpense().view_mode !== AddExpenseModes.add) return;
      const { expense_prefix, expense_seq = '' } = prefix_sequences;
      // Prefix 'EX-' and sequence 12 give 'EX-12'; without a prefix it is 'Expense/12'.
      store.dispatch(updateExpenseNo(`${expense_prefix || 'Expense/'}${expense_seq}`));
    });
  });
  useEffect(() => {
    if (isFocused && isMissing) askForNumber();
  }, [isFocused, isMissing, tries]);

  return {
    isComing: isMissing && failure === undefined,
    failure: isMissing ? failure : undefined,
    tryAgain: () => {
      setFailure(undefined);
      // A failure alone changes none of the effect's dependencies, so counting up is what makes it
      // ask again.
      setTries(tries + 1);
    },
  };
}
