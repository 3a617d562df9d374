import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { OpenRecord } from './types';

export type BusinessProfileState = {
  business_profile: OpenRecord;
  invoice_setting: OpenRecord;
  sale_setting: OpenRecord;
  /** Prefixes and next numbers of the business's documents. */
  prefix_sequences: OpenRecord;
};

const initialState: BusinessProfileState = {
  business_profile: {},
  invoice_setting: {},
  sale_setting: {},
  prefix_sequences: {},
};

const slice = createSlice({
  name: 'BusinessProfile',
  initialState,
  reducers: {
    /** Each member that the payload names replaces the old one whole. */
    updateBusinessProfile: (state, { payload }: PayloadAction<Partial<BusinessProfileState> & OpenRecord>) => ({
      business_profile: { ...state.business_profile },
      prefix_sequences: { ...state.prefix_sequences },
      sale_setting: { ...state.sale_setting },
      invoice_setting: { ...state.invoice_setting },
      ...payload,
    }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const { updateBusinessProfile } = slice.actions;
export default slice.reducer;
