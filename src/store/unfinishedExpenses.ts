import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { ExpenseModel } from './addExpense';
import { resetBusinessData } from './resetBusinessData';

const initialState: ExpenseModel[] = [];

/** Expenses that another one replaced while they were being entered. The last is the latest. */
const slice = createSlice({
  name: 'unfinishedExpenses',
  initialState,
  reducers: {
    putExpenseAside: (state, { payload }: PayloadAction<ExpenseModel>) => [...(state as ExpenseModel[]), payload],
    takeExpenseBack: (state, { payload }: PayloadAction<ExpenseModel>) =>
      state.filter(({ begun_at }) => begun_at !== payload.begun_at),
    /** It was saved after all, or entered again. */
    dropExpense: (state, { payload }: PayloadAction<number | undefined>) =>
      state.filter(({ begun_at, first_begun_at }) => ![begun_at, first_begun_at].includes(payload)),
  },
  extraReducers: (builder) =>
    builder.addCase(resetBusinessData, (state, { payload }) => (payload?.isSameBusiness ? state : initialState)),
});

export const { dropExpense, putExpenseAside, takeExpenseBack } = slice.actions;
export default slice.reducer;
