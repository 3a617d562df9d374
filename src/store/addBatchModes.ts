import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { RootStack } from '@/navigation/routes';

/** Which flow opened the batch drawer, by its tab. */
type AddBatchModesState = { currentStack: 'StockStack' | 'PurchaseStack' | 'SalesStack' };

const initialState: AddBatchModesState = { currentStack: RootStack.StockStack };

const slice = createSlice({
  name: 'Passport',
  initialState,
  reducers: {
    updateAddBatchState: (_, { payload }: PayloadAction<AddBatchModesState>) => ({ ...payload }),
  },
});

export const { updateAddBatchState } = slice.actions;
export default slice.reducer;
