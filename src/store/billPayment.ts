import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { addNewPurchase } from './addPurchase';
import { addNewSale } from './addSale';
import { resetBusinessData } from './resetBusinessData';
import type { Identifier } from './types';

export type Cheque = { cheque_no?: string; cheque_micr?: string; cheque_date?: string };

/** A proof of payment: the address of a saved picture, the data address of a new one. */
export type ProofPicture = { transaction_record_image_url: string };

/** How something was paid. */
export type PaymentDetails = {
  /** Missing in a payment by cheque. */
  business_payment_account_id?: Identifier;
  payment_account_type_id?: number;
  payment_account_display_name?: string;
  bank_account_no?: string;
  /** Milliseconds, a day or a time in text. */
  payment_date?: number | string;
  transaction_utr?: string;
  transaction_remarks?: string;
  cheque?: Cheque;
  transaction_records?: ProofPicture[];
};

/** The first payment of a bill, as its drawer hands it over. */
export type BillPaymentForm = PaymentDetails & {
  /** What the bill comes to. */
  payment_total_amount?: number;
  /** What is paid now: 0 on credit. */
  payment_amount?: number;
  sale_invoice_date?: number | string;
  purchase_invoice_date?: number | string;
  sale_due_date?: string;
  purchase_due_date?: string;
  /** Beside what was paid together with the saved bill: a payment of its own. */
  is_added?: boolean;
  payment_mode_id?: Identifier;
  is_fully_paid?: boolean;
  is_paid_via_upi?: boolean;
  cheque_date?: string;
};

export type BillKind = 'sale' | 'purchase';

/** What the user has chosen. All else follows from the bill, which can grow while the drawer is closed. */
export type BillPaymentDraft = {
  /** The bill and its party: for another one it no longer holds. */
  bill: string;
  isPaid?: boolean;
  /** The amount typed was all that was left to pay, and is so of a bill that has grown since. */
  isAll?: boolean;
  form: Partial<BillPaymentForm>;
};

type State = { [Kind in BillKind]?: BillPaymentDraft };

const initialState = (): State => ({});

/**
 * What was entered in the payment drawer of the open bill. It outlasts the drawer, since the user may leave it to add
 * an account, and a save may be refused.
 */
const slice = createSlice({
  name: 'bill-payment',
  initialState,
  reducers: {
    keepBillPayment: (state, { payload }: PayloadAction<{ kind: BillKind; draft: BillPaymentDraft }>) => ({
      ...state,
      [payload.kind]: payload.draft,
    }),
  },
  extraReducers: (builder) =>
    builder
      .addCase(addNewSale, ({ purchase }) => ({ purchase }))
      .addCase(addNewPurchase, ({ sale }) => ({ sale }))
      .addCase(resetBusinessData, initialState),
});

export const { keepBillPayment } = slice.actions;
export default slice.reducer;
