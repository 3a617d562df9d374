/*
 * Holds the two choices made for an expense: the party that is paid and the category. Each is set
 * by its own action and replaced whole, so the order of picking does not matter. Selecting
 * nothing, or a record without members, puts a blank model back, so both choices are objects and
 * their members can be read without a null test. Starting a new expense and resetting the business
 * data both clear the two together.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { Identifier } from './types';

/** Who is paid by an expense. */
export type ExpensePartyModel = {
  party_id?: Identifier;
  business_id?: Identifier;
  party_name?: string;
  party_gstin?: string;
  party_email?: string;
  pincode?: string;
  pincode_id?: Identifier;
  district_name?: string;
  district_id?: Identifier;
  state_name?: string;
  party_contact?: string;
  party_address?: string;
  is_active?: boolean;
  is_verified?: boolean;
  is_composition_dealer?: boolean;
  created_on?: string;
  modified_on?: string;
  as_read?: unknown;
};

export const ExpensePartyModel = (): ExpensePartyModel => ({
  party_id: undefined,
  business_id: undefined,
  party_name: undefined,
  party_gstin: undefined,
  party_email: undefined,
  pincode: undefined,
  pincode_id: undefined,
  district_name: undefined,
  district_id: undefined,
  state_name: undefined,
  party_contact: undefined,
  party_address: undefined,
  is_active: undefined,
  is_verified: undefined,
  is_composition_dealer: undefined,
  created_on: undefined,
  modified_on: undefined,
});

export type ExpenseCategoryModel = { expense_category_id?: Identifier; expense_category?: string };

export const ExpenseCategoryModel = (): ExpenseCategoryModel => ({
  expense_category_id: undefined,
  expense_category: undefined,
});

type ExpensesState = { selectedParty: ExpensePartyModel; selectedCategory: ExpenseCategoryModel };

const freshState = (): ExpensesState => ({
  selectedParty: ExpensePartyModel(),
  selectedCategory: ExpenseCategoryModel(),
});

/**
 * The test for a missing record comes first because Object.keys throws on null. Keys are counted,
 * not values: {} is empty, but {party_name: undefined} has one key and is not.
 */
const isEmpty = (record?: object | null) => !record || Object.keys(record).length === 0;

const slice = createSlice({
  name: 'expenseParty',
  initialState: freshState,
  reducers: {
    addNewExpense: () => freshState(),
    selectExpenseParty(state, { payload }: PayloadAction<ExpensePartyModel | null | undefined>) {
      // The truth test narrows the type, which `isEmpty` cannot do as it returns a plain boolean.
      // The payload is not merged with a blank model, so members it lacks stay absent.
      state.selectedParty = payload && !isEmpty(payload) ? payload : ExpensePartyModel();
    },
    selectExpenseCategory(state, { payload }: PayloadAction<ExpenseCategoryModel | null | undefined>) {
      state.selectedCategory = payload && !isEmpty(payload) ? payload : ExpenseCategoryModel();
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => freshState()),
});

export const { addNewExpense, selectExpenseParty, selectExpenseCategory } = slice.actions;
export default slice.reducer;
