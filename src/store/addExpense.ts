import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { AddExpenseModes } from './modes';
import { resetBusinessData } from './resetBusinessData';
import type { Identifier, OpenRecord } from './types';

export type ExpenseDetail = OpenRecord & {
  /** An ISO text in a fresh record. */
  expense_date?: string;
  expense_with_gst?: boolean;
  expense_id?: Identifier;
  expense_no?: string;
  expense_category_id?: Identifier;
  expense_category?: string;
};

export type ExpenseModel = {
  expense_detail: ExpenseDetail;
  products: OpenRecord[];
  payment: OpenRecord;
  transaction_records: OpenRecord[];
  view_mode: AddExpenseModes;
};

/** A fresh expense, dated now. */
export const ExpenseModel = (): ExpenseModel => ({
  expense_detail: { expense_date: new Date().toISOString(), expense_with_gst: false },
  products: [],
  payment: {},
  transaction_records: [],
  view_mode: AddExpenseModes.add,
});

/** A fresh line item of an expense. */
export const ExpenseProductModel = (): OpenRecord => ({});

const slice = createSlice({
  name: 'add-expense',
  initialState: ExpenseModel,
  reducers: {
    updateAddExpense: (state, { payload }: PayloadAction<Partial<ExpenseModel>>) => ({ ...state, ...payload }),
    updateExpenseNo(state, { payload }: PayloadAction<string>) {
      state.expense_detail.expense_no = payload;
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => ExpenseModel()),
});

export const { updateAddExpense, updateExpenseNo } = slice.actions;
export default slice.reducer;
