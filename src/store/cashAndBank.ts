import { createSlice, original, type PayloadAction } from '@reduxjs/toolkit';

import { copyIntoState } from './copyIntoState';
import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier } from './types';

/** A cash, bank or wallet account, a card terminal, or the row that stands for a cheque, which has no id. */
export type PaymentAccount = {
  business_payment_account_id?: Identifier;
  payment_account_type_id?: number;
  payment_account_display_name?: string;
  payment_account_desc?: string;
  /** Of an SVG picture. */
  pay_accs_image_url?: string;
  account_balance?: Amount;
  account_holder_name?: string;
  bank_account_no?: string;
  upi_address?: string;
  last_transaction_dt?: string;
  as_read?: unknown;
};

type CashAndBankState = {
  /** The cash-in-hand account, one side of every transfer between cash and bank. */
  business_cash_payment_id?: Identifier;
  selected_acc_for_account_statement?: PaymentAccount;
};

const CASH_AND_BANK = (): CashAndBankState => ({});

const slice = createSlice({
  name: 'cash-and-bank',
  initialState: CASH_AND_BANK,
  reducers: {
    /** Replaces the members that the payload names and copies the result through JSON. */
    updateCashAndBankState: (state, { payload }: PayloadAction<CashAndBankState>) =>
      copyIntoState({ ...original(state), ...payload }),
    updateCashAndBankAccountForStatement: (state, { payload }: PayloadAction<PaymentAccount>) =>
      copyIntoState({ ...original(state), selected_acc_for_account_statement: payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => CASH_AND_BANK()),
});

export const { updateCashAndBankState, updateCashAndBankAccountForStatement } = slice.actions;
export default slice.reducer;
