/*
 * Keeps the picked distributor as one flat record that begins blank. `Distributor` is both the
 * record's type and the maker of a blank one, called for the initial state and again at a reset of
 * the business data. Picking swaps the record whole and no action merges, so a caller that wants
 * to change one member has to hand over the others too.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier } from './types';

/** A distributor of the business, as the back end sends and takes it. */
export type Distributor = {
  business_id?: Identifier;
  is_composition_dealer?: boolean;
  distributor_gstin?: string;
  distributor_id?: Identifier;
  distributor_name?: string;
  pincode?: string;
  pincode_id?: Identifier;
  last_activity_dt?: string;
  last_added_dt?: string;
  last_transaction?: string;
  last_transaction_dt?: string;
  purchase_due?: Amount;
  ref_business_distributor_id?: Identifier;
  return_due?: Amount;
  total_net?: Amount;
  created_on?: string;
  distributor_address?: string;
  /**
   * Held beside `distributor_address` and not derived from it: nothing here joins the lines or
   * splits the address, so writing one form leaves the other as it was.
   */
  distributor_address_line_1?: string;
  distributor_address_line_2?: string;
  distributor_drug_license_no?: string;
  distributor_email_address?: string;
  distributor_mobile_number?: string;
  distributor_opening_balance?: Amount;
  distributor_opening_balance_date?: string;
  /** Goes back with a save, unseen: the back end knows by it what was typed. */
  as_read?: object;
  district_id?: Identifier;
  district_name?: string;
  /**
   * True in a blank record, so a new distributor starts out active. In a picked record that lacks
   * it the value is undefined, which a plain truth test takes for inactive.
   */
  is_active?: boolean;
  is_retail_business?: boolean;
  is_verified?: boolean;
  last_purchase_date?: string;
  ov_business_id?: Identifier;
  modified_on?: string;
  purchase_count?: Amount;
  state_id?: Identifier;
  state_name?: string;
  purchase_with_gst?: boolean;
  distributor_purchase_due?: Amount;
  purchase_igst_applicable?: boolean;
};

/** A blank distributor: where a form starts. Its member names are also those of the save request. */
export const Distributor = (): Distributor => ({
  business_id: undefined,
  is_composition_dealer: undefined,
  distributor_gstin: undefined,
  distributor_id: undefined,
  distributor_name: undefined,
  pincode: undefined,
  pincode_id: undefined,
  last_activity_dt: undefined,
  last_added_dt: undefined,
  last_transaction: undefined,
  last_transaction_dt: undefined,
  purchase_due: undefined,
  ref_business_distributor_id: undefined,
  return_due: undefined,
  total_net: undefined,
  created_on: undefined,
  distributor_address: undefined,
  distributor_address_line_1: undefined,
  distributor_address_line_2: undefined,
  distributor_drug_license_no: undefined,
  distributor_email_address: undefined,
  distributor_mobile_number: undefined,
  distributor_opening_balance: undefined,
  distributor_opening_balance_date: undefined,
  district_id: undefined,
  district_name: undefined,
  is_active: true,
  is_retail_business: undefined,
  is_verified: undefined,
  last_purchase_date: undefined,
  ov_business_id: undefined,
  modified_on: undefined,
  purchase_count: undefined,
  state_id: undefined,
  state_name: undefined,
  purchase_with_gst: undefined,
  distributor_purchase_due: undefined,
  purchase_igst_applicable: false,
});

/**
 * With {distributor_id: 5, purchase_due: 80} held, selecting {distributor_id: 5} leaves no
 * purchase_due at all, neither 80 nor a default.
 */
const slice = createSlice({
  name: 'distributor',
  initialState: Distributor,
  reducers: {
    /** The picked distributor, whole: blank values do not fill what the payload lacks. */
    selectDistributor: (_, { payload }: PayloadAction<Distributor>) => ({ ...payload }),
  },
  // Makes a new blank record whatever the payload of the reset says, so the pick is lost even
  // within the same business.
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => Distributor()),
});

export const { selectDistributor } = slice.actions;
export default slice.reducer;
