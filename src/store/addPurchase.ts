import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { Payment } from './addSale';
import type { DistributorModal } from './distributor';
import { Mode } from './modes';
import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier, OpenRecord } from './types';

/** The bill's header. */
export type PurchaseDetail = OpenRecord & {
  counter_user_id?: Identifier;
  created_on?: string;
  custom_charge?: Amount;
  custom_charge_id?: Identifier;
  custom_charge_name?: string;
  payable_amount?: Amount;
  /** In percent; `purchase_bill_discount_amount` is the same discount in rupees. */
  purchase_bill_discount?: Amount;
  purchase_bill_discount_amount?: Amount;
  purchase_due_date?: number | string | Date;
  purchase_id?: Identifier;
  purchase_igst_applicable?: boolean;
  purchase_invoice_amount?: Amount;
  purchase_invoice_date?: number | string | Date;
  purchase_invoice_no?: string;
  purchase_is_challan?: boolean;
  purchase_return_adjustment_amount?: Amount;
  purchase_round_off?: Amount;
  purchase_tcs_amount?: Amount;
  purchase_with_gst?: boolean;
  ref_business_distributor_id?: Identifier;
};

export type PurchaseState = {
  all_payments: OpenRecord[];
  distributor_detail: Partial<DistributorModal>;
  /** The payment given together with the bill. */
  initial_payment: Payment;
  products_purchased: OpenRecord[];
  purchase_detail: PurchaseDetail;
  column_settings: OpenRecord & { credit_period?: Amount };
  view_mode: Mode;
  /** The sale's flag is called `is_discount_in_percent`. */
  is_discount_percent: boolean;
  paid_so_far?: Amount;
  later_payment_amount?: Amount;
};

/** A fresh purchase, whose invoice date is now. */
export const purchaseModel = (): PurchaseState => ({
  all_payments: [],
  distributor_detail: {},
  initial_payment: {},
  products_purchased: [],
  purchase_detail: {
    counter_user_id: undefined,
    created_on: undefined,
    custom_charge: undefined,
    custom_charge_id: undefined,
    custom_charge_name: undefined,
    payable_amount: undefined,
    purchase_bill_discount: undefined,
    purchase_bill_discount_amount: undefined,
    purchase_due_date: undefined,
    purchase_id: undefined,
    purchase_igst_applicable: false,
    purchase_invoice_amount: 0,
    purchase_invoice_date: Date.now(),
    purchase_invoice_no: '',
    purchase_is_challan: false,
    purchase_return_adjustment_amount: undefined,
    purchase_round_off: 0,
    purchase_tcs_amount: 0,
    purchase_with_gst: true,
    ref_business_distributor_id: undefined,
  },
  column_settings: {},
  view_mode: Mode.add,
  is_discount_percent: true,
  paid_so_far: undefined,
  later_payment_amount: undefined,
});

const slice = createSlice({
  name: 'add-purchase',
  initialState: purchaseModel,
  reducers: {
    addNewPurchase: () => purchaseModel(),
    /** Replaces the members that the payload names, whole. They become the state itself: hand over a copy. */
    updatePurchase: (state, { payload }: PayloadAction<Partial<PurchaseState>>) => ({ ...state, ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => purchaseModel()),
});

export const { addNewPurchase, updatePurchase } = slice.actions;
export default slice.reducer;
