import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { Payment } from './addSale';
import type { ProofPicture } from './billPayment';
import type { ExpensePartyModel } from './expenses';
import { AddExpenseModes } from './modes';
import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier } from './types';

/** The members of the party that is paid stand among those of the expense. */
export type ExpenseDetail = ExpensePartyModel & {
  /** An ISO text in a fresh record. */
  expense_date?: string;
  expense_with_gst?: boolean;
  expense_id?: Identifier;
  expense_no?: string;
  expense_category_id?: Identifier;
  expense_category?: string;
  /** Of the party's own bill. */
  invoice_no?: string;
  /** Of a saved expense. */
  payment_date?: string;
  /** As that of a sale. */
  draft_begun_at?: number;
};

/** A product or service that was paid for. Its name tells it apart from the others, in whatever case. */
export type ExpenseLine = {
  expense_item_name?: string;
  expense_transaction_quantity?: Amount;
  /** As typed; a saved expense has only the rate without GST. */
  temp_unit_rate?: Amount;
  /** The typed rate holds the GST. */
  including_gst?: boolean;
  /** Of one, without GST. */
  expense_transaction_rate?: Amount;
  /** In percent. */
  expense_gst_rate?: Amount;
  hsn_code?: string;
  expense_hsn_code_id?: Identifier;
};

export type ExpenseModel = {
  /** When the expense was begun. A late reply knows its own expense by it. */
  begun_at?: number;
  /** Entered again, and said to be the same: when it was begun at first. */
  first_begun_at?: number;
  /** The business and its user: another one, on the same phone, neither sees nor saves it. */
  entered_by?: string;
  expense_detail: ExpenseDetail;
  products: ExpenseLine[];
  /** `payment_date` only once a time was chosen. */
  payment: Payment;
  transaction_records: ProofPicture[];
  view_mode: AddExpenseModes;
  /** As that of a sale. */
  as_read?: unknown;
  /** Saved, or given up by the user. Any other new one that is put aside can be gone on with. */
  is_done?: boolean;
};

/** A fresh expense, dated now. */
export const ExpenseModel = (): ExpenseModel => ({
  begun_at: Date.now(),
  first_begun_at: undefined,
  entered_by: undefined,
  expense_detail: { expense_date: new Date().toISOString(), expense_with_gst: false },
  products: [],
  payment: {},
  transaction_records: [],
  view_mode: AddExpenseModes.add,
  is_done: false,
});

/** A fresh line item of an expense. */
export const ExpenseProductModel = (): ExpenseLine => ({});

const slice = createSlice({
  name: 'add-expense',
  initialState: ExpenseModel,
  reducers: {
    updateAddExpense: (state, { payload }: PayloadAction<Partial<ExpenseModel>>) => ({ ...state, ...payload }),
    updateExpenseNo(state, { payload }: PayloadAction<string>) {
      state.expense_detail.expense_no = payload;
    },
  },
  extraReducers: (builder) =>
    builder.addCase(resetBusinessData, (state, { payload }) => (payload?.isSameBusiness ? state : ExpenseModel())),
});

export const { updateAddExpense, updateExpenseNo } = slice.actions;
export default slice.reducer;
