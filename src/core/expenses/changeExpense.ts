import { store } from '@/store';
import { updateAddExpense, type ExpenseDetail, type ExpenseLine, type ExpenseModel } from '@/store/addExpense';
import { ExpensePartyModel } from '@/store/expenses';

/** The open expense at this moment: replies and other screens write into it too. */
export const currentExpense = () => store.getState().addExpense;

/** Changes the open expense as it is now. Lines that stay must stay the same objects, or all of them are drawn again. */
export const changeExpense = (change: Partial<ExpenseModel>) => void store.dispatch(updateAddExpense(change));

export const changeExpenseDetail = (detail: Partial<ExpenseDetail>) =>
  changeExpense({ expense_detail: { ...currentExpense().expense_detail, ...detail } });

export const changeExpenseLines = (change: (lines: ExpenseLine[]) => ExpenseLine[]) =>
  changeExpense({ products: change(currentExpense().products) });

/** The whole party takes the place of the last one: what the new one lacks must not stay from before. */
export const changeExpenseParty = (party: ExpensePartyModel) => changeExpenseDetail({ ...ExpensePartyModel(), ...party });
