import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { Identifier } from './types';

export const BusinessType = { retailer: 1, distributor: 2 } as const;

export const isRetailer = (business: { business_type_id: number }) => business.business_type_id === BusinessType.retailer;

/** A smaller role outranks a larger one. */
export const UserRole = { owner: 1, admin: 2, employee: 3, salesman: 4 } as const;

/** The chosen business as the back end gives it. */
export type Business = {
  business_id: number;
  /** A `BusinessType`. */
  business_type_id: number;
  /** A `UserRole`. */
  business_user_role_id: number;
  business_name: string;
  is_banned: boolean;
  temp_business_id?: number;
  business_user_id?: number;
  business_reports_view?: boolean;
};

/** The signed-in user of that business. */
export type BusinessUser = {
  business_user_id: number;
  business_user_name: string;
  is_banned: boolean;
  /** A number while it is being signed in, a text from the back end. */
  business_user_mobile_number?: Identifier;
  business_user_email?: string;
  has_multi_businesses?: boolean;
};

export type BusinessSettings = { is_pmbjay_business?: boolean };

export type BusinessState = {
  is_orvanta_user: boolean;
  business: Business;
  business_user: BusinessUser;
  business_settings: BusinessSettings;
};

export const initialBusinessState: BusinessState = {
  is_orvanta_user: false,
  business: {
    business_id: 0,
    business_type_id: 1,
    business_user_role_id: 1,
    business_name: '',
    is_banned: false,
  },
  business_user: { business_user_id: 0, business_user_name: '', is_banned: false },
  business_settings: {},
};

const slice = createSlice({
  name: 'BusinessProfile',
  initialState: initialBusinessState,
  reducers: {
    /** Takes the whole state: members that the payload lacks are gone. */
    updateBusiness: (_, { payload }: PayloadAction<BusinessState>) => ({ ...payload }),
  },
});

export const { updateBusiness } = slice.actions;
export default slice.reducer;
