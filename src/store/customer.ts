/*
 * Holds the picked customer as one flat record, blank until there is one. `Customer` names both
 * the type and the function that makes a blank record, which serves as the initial state and again
 * when the business data is reset. One action swaps the record whole; the other merges a saved
 * record in, and only when its id is that of the customer already held. A blank record has its
 * unset members as undefined, while a picked one has just the members that its payload had.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier } from './types';

/** A customer of the business, as the back end sends and takes it. */
export type Customer = {
  customer_reference_no?: string;
  customer_discount?: Amount;
  customer_address?: string;
  customer_district?: string;
  customer_district_id?: Identifier;
  customer_state?: string;
  customer_state_id?: Identifier;
  customer_pincode?: string;
  customer_shipping_address?: string;
  customer_billing_address?: string;
  customer_business_address?: string;
  customer_age_txt?: string;
  customer_age?: Amount;
  customer_age_in_years?: Amount;
  customer_age_in_months?: Amount;
  customer_dob?: string;
  customer_gender?: string;
  customer_gstin?: string;
  /**
   * Can be a number in one record and a text in another, so `takeSavedCustomer` compares both as
   * texts: 7 and '7' match. Two missing ids match as well, so a blank record takes in a payload
   * without an id.
   */
  customer_id?: Identifier;
  customer_is_business?: boolean;
  customer_mobile_number?: string;
  customer_name?: string;
  customer_opening_balance?: Amount;
  customer_opening_balance_date?: string;
  /** Goes back with a save, unseen: the back end knows by it what was typed. */
  as_read?: object;
  customer_since_txt?: string;
  is_composition_dealer?: boolean;
  last_activity_dt?: string;
  last_added_dt?: string;
  last_sale_date?: string;
  last_transaction?: string;
  last_transaction_dt?: string;
  loyalty_points?: Amount;
  ref_partner_buyer_id?: Identifier;
  return_due?: Amount;
  sale_due?: Amount;
  total_net?: Amount;
  wallet_balance?: Amount;
  cash_discount_above_order_threshold_value?: Amount;
  cash_discount_below_order_threshold_value?: Amount;
  counter_user_id?: Identifier;
  credit_days?: Amount;
  credit_limit?: Amount;
  customer_drug_license_no?: string;
  customer_email?: string;
  customer_fssai?: string;
  customer_pan?: string;
  /**
   * Null in a blank record, where its neighbours are undefined: a JSON text keeps a null but drops
   * an undefined member, so the two are not interchangeable.
   */
  dist_sales_route_id?: Identifier | null;
  mail_invoice_csv?: boolean;
  order_threshold_value_for_discount?: Amount;
  pincode_id?: Identifier;
  pincode?: string;
  customer_return_due?: Amount;
  customer_sale_due?: Amount;
  customer_total_net?: Amount;
  /**
   * False in a blank record but undefined in a picked one whose payload lacks it, so a reader has
   * to cope with both.
   */
  sale_igst_applicable?: boolean;
};

/** A blank customer: where a form starts. Its member names are also those of the save request. */
export const Customer = (): Customer => ({
  customer_reference_no: undefined,
  customer_discount: 0,
  customer_address: undefined,
  customer_district: undefined,
  customer_district_id: undefined,
  customer_state: undefined,
  customer_state_id: undefined,
  customer_pincode: undefined,
  customer_shipping_address: undefined,
  customer_billing_address: undefined,
  customer_business_address: undefined,
  customer_age_txt: undefined,
  customer_age: undefined,
  customer_age_in_years: undefined,
  customer_age_in_months: undefined,
  customer_dob: undefined,
  customer_gender: undefined,
  customer_gstin: undefined,
  customer_id: undefined,
  customer_is_business: false,
  customer_mobile_number: undefined,
  customer_name: undefined,
  customer_opening_balance: 0,
  customer_opening_balance_date: undefined,
  customer_since_txt: undefined,
  is_composition_dealer: false,
  last_activity_dt: undefined,
  last_added_dt: undefined,
  last_sale_date: undefined,
  last_transaction: undefined,
  last_transaction_dt: undefined,
  loyalty_points: undefined,
  ref_partner_buyer_id: undefined,
  return_due: undefined,
  sale_due: undefined,
  total_net: undefined,
  wallet_balance: undefined,
  cash_discount_above_order_threshold_value: undefined,
  cash_discount_below_order_threshold_value: undefined,
  counter_user_id: undefined,
  credit_days: undefined,
  credit_limit: undefined,
  customer_drug_license_no: undefined,
  customer_email: undefined,
  customer_fssai: undefined,
  customer_pan: undefined,
  dist_sales_route_id: null,
  mail_invoice_csv: false,
  order_threshold_value_for_discount: undefined,
  pincode_id: undefined,
  pincode: undefined,
  customer_return_due: undefined,
  customer_sale_due: undefined,
  customer_total_net: undefined,
  sale_igst_applicable: false,
});

/**
 * In `takeSavedCustomer` the payload is spread last and wins. With {customer_id: 7, sale_due: 50}
 * held, a payload of {customer_id: '7', customer_name: 'A'} leaves sale_due at 50 and turns the id
 * into '7'. A member that is present as undefined still overwrites the old value. For another id
 * the same state goes back, so selectors see no change.
 */
const slice = createSlice({
  name: 'customer',
  initialState: Customer,
  reducers: {
    /** The picked customer, whole: blank values do not fill what the payload lacks. */
    selectCustomer: (_, { payload }: PayloadAction<Customer>) => ({ ...payload }),
    /** His profile loads him anew, but a sale can be begun there before. */
    takeSavedCustomer: (customer, { payload }: PayloadAction<Customer>) =>
      String(customer.customer_id) === String(payload.customer_id) ? { ...customer, ...payload } : customer,
  },
  // Does not look at the payload of the reset: the pick goes even when the business stays the
  // same, unlike the ended drafts.
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => Customer()),
});

export const { selectCustomer, takeSavedCustomer } = slice.actions;
export default slice.reducer;
