/*
 * Holds whether the payment drawer shows and which transaction it is for. Each reducer replaces
 * one field and leaves the other, so opening the drawer sets no id and closing it clears none: a
 * caller dispatches both where both must change.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** The card-terminal request that a link or a notification brought in. */
type InitiatePaymentPermissionState = {
  showInitiatePaymentDrawer: boolean;
  credit_transaction_id: string | null;
};

const initialState: InitiatePaymentPermissionState = {
  showInitiatePaymentDrawer: false,
  credit_transaction_id: null,
};

const slice = createSlice({
  name: 'InitiatePaymentPermissions',
  initialState,
  reducers: {
    setShowInitiatePaymentPermissionDrawer(state, { payload }: PayloadAction<boolean>) {
      state.showInitiatePaymentDrawer = payload;
    },
    setTransactionIdInitiatePayment(state, { payload }: PayloadAction<string | null>) {
      state.credit_transaction_id = payload;
    },
  },
});

export const { setShowInitiatePaymentPermissionDrawer, setTransactionIdInitiatePayment } = slice.actions;
export default slice.reducer;
