/*
 * Holds a shallow copy of one stock record. `selectedMedicine` replaces it whole, so no member of
 * the former record stays, and `resetBusinessData` empties it to `{}`, not to null.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { StockRecord } from './stock';

/** The product whose details, settings or batches are open. */
const slice = createSlice({
  name: 'stock',
  initialState: {} as StockRecord,
  reducers: {
    selectedMedicine: (_, { payload }: PayloadAction<StockRecord>) => ({ ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => ({})),
});

export const { selectedMedicine } = slice.actions;
export default slice.reducer;
