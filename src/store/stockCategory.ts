import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { StockCategory } from '@/api/stock';

import { resetBusinessData } from './resetBusinessData';

/** The stock category whose products are being chosen. */
const slice = createSlice({
  name: 'customer',
  initialState: {} as Partial<StockCategory>,
  reducers: {
    selectStockCategory: (_, { payload }: PayloadAction<Partial<StockCategory>>) => ({ ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => ({})),
});

export const { selectStockCategory } = slice.actions;
export default slice.reducer;
