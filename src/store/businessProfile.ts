import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { BusinessRecord, SaleSettings } from '@/api/business';
import type { PrefixSequence } from '@/api/sales';
import type { InvoiceSetting } from '@/api/settings';

import { resetBusinessData } from './resetBusinessData';
import type { OpenRecord } from './types';

type BusinessProfileState = {
  business_profile: BusinessRecord;
  invoice_setting: InvoiceSetting;
  sale_setting: SaleSettings;
  /** Prefixes and next numbers of the business's documents. */
  prefix_sequences: PrefixSequence;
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
    /** Each member that the payload names replaces the old one whole. The others stay the same objects: screens watch them. */
    updateBusinessProfile: (
      { business_profile, prefix_sequences, sale_setting, invoice_setting },
      { payload }: PayloadAction<Partial<BusinessProfileState> & OpenRecord>,
    ) => ({ business_profile, prefix_sequences, sale_setting, invoice_setting, ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const { updateBusinessProfile } = slice.actions;
export default slice.reducer;
