import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { Product } from '@/api/stock';

import { resetBusinessData } from './resetBusinessData';

/** A product or stock record of the back end. */
export type StockRecord = Product;

/** The product opened in the stock screens. The store holds it twice, as `stock` and as `stocks`. */
const slice = createSlice({
  name: 'stock',
  initialState: {} as StockRecord,
  reducers: {
    selectStock: (_, { payload }: PayloadAction<StockRecord>) => ({ ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => ({})),
});

export const { selectStock } = slice.actions;
export default slice.reducer;
