import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { OpenRecord } from './types';

/** The stock category whose products are being chosen. */
const slice = createSlice({
  name: 'customer',
  initialState: {} as OpenRecord,
  reducers: {
    selectStockCategory: (_, { payload }: PayloadAction<OpenRecord>) => ({ ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => ({})),
});

export const { selectStockCategory } = slice.actions;
export default slice.reducer;
