import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { SettledPayment } from '@/api/payments';
import type { OpenReturn } from '@/core/bills/returnAdjustment';

import type { Payment } from './addSale';
import type { Distributor } from './distributor';
import { Mode } from './modes';
import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier } from './types';

/** The bill's header. */
export type PurchaseDetail = {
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
  /** Which date the bill had then. */
  due_counted_from?: PurchaseDetail['purchase_invoice_date'];
  purchase_id?: Identifier;
  paid_amount?: Amount;
  payable_due?: Amount;
  purchase_igst_applicable?: boolean;
  purchase_invoice_amount?: Amount;
  purchase_invoice_date?: number | string | Date;
  purchase_invoice_no?: string;
  purchase_is_challan?: boolean;
  purchase_return_adjustment_amount?: Amount;
  purchase_round_off?: Amount;
  purchase_tcs_amount?: Amount;
  purchase_with_gst?: boolean;
  /** The user has said himself whether the bill has GST: who sends it changes nothing of that. */
  is_gst_chosen?: boolean;
  ref_business_distributor_id?: Identifier;
  /** As that of a sale. */
  draft_begun_at?: number;
};

/** A product with its batch as the distributor billed it. A typed figure is still text; a missing one counts as 0. */
export type PurchaseLine = {
  medicine_id?: Identifier;
  medicine_name?: string;
  medicine_company_name?: string;
  medicine_is_verified?: boolean;
  prescription_type?: string;
  front_medicine_image_url?: string;
  back_medicine_image_url?: string;
  stock_location?: string;
  hsn_code?: string;
  hsn_code_id?: Identifier;
  /** Missing in a line that brings a new batch. */
  batch_id?: Identifier;
  batch_no?: string;
  batch_expiry_date?: string;
  batch_primary_pack?: Amount;
  batch_mrp?: Amount;
  batch_gst_rate?: Amount;
  batch_sale_rate?: Amount;
  batch_price_to_retailer?: Amount;
  /** Of one pack, without GST and before any discount. */
  purchase_transaction_rate?: Amount;
  /** In packs. The free ones never enter an amount. */
  purchase_transaction_quantity?: Amount;
  purchase_transaction_free_quantity?: Amount;
  /** Both in percent. */
  purchase_transaction_item_discount?: Amount;
  purchase_transaction_scheme?: Amount;
  /** "Buy this many, get so many free." */
  purchase_transaction_scheme_quantity?: Amount;
  purchase_transaction_scheme_free_quantity?: Amount;
  /** Percentages that the business wants for the product: a margin on the sale rate, and a discount off the MRP. */
  margin_for_sale_rate?: Amount;
  discount_for_srp?: Amount;
  batch_suggested_retail_price?: Amount;
  /** The day of the bill that has set the selling rate of the batch last. */
  priced_on?: string;
  /** What its batch said when the line was made or read: only what differs from that changes the batch. */
  as_read?: PurchaseLine;
};

export type PurchaseState = {
  /** When the bill was begun. A late reply or a timer knows its own bill by it. */
  begun_at?: number;
  /** Of a reopened draft: when its bill was begun at first. */
  first_begun_at?: number;
  all_payments: SettledPayment[];
  distributor_detail: Partial<Distributor> & {
    /** Below 0 it is the business that owes. */
    distributor_due_amount?: Amount;
    /** The distributor's open returns, with what this purchase takes of them. */
    unpaid_settlements?: OpenReturn[];
  };
  /** The payment given together with the bill. */
  initial_payment: Payment;
  /** As that of a sale. */
  added_payments?: Payment[];
  products_purchased: PurchaseLine[];
  purchase_detail: PurchaseDetail;
  column_settings: { credit_period?: Amount };
  view_mode: Mode;
  /** As that of a sale. */
  as_read?: unknown;
  /** The sale's flag is called `is_discount_in_percent`. */
  is_discount_percent: boolean;
  later_payment_amount?: Amount;
  purchase_draft_id?: Identifier;
  /** As that of a sale. */
  is_drafted?: boolean;
  /** How the distributor's CSV file was read, when the lines come from one. */
  purchase_csv_import_method_id?: Identifier;
};

/** A fresh purchase, whose invoice date is now. */
export const purchaseModel = (): PurchaseState => ({
  begun_at: Date.now(),
  all_payments: [],
  distributor_detail: {},
  initial_payment: { is_of_bill_day: true },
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
  later_payment_amount: undefined,
});

const slice = createSlice({
  name: 'add-purchase',
  initialState: purchaseModel,
  reducers: {
    addNewPurchase: () => purchaseModel(),
    /** Replaces the members that the payload names, whole. They become the state itself: hand over a copy. */
    updatePurchase: (state, { payload }: PayloadAction<Partial<PurchaseState>>) => ({
      ...state,
      ...payload,
      is_drafted: undefined,
    }),
    markPurchaseDrafted: (state) => void (state.is_drafted = true),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => purchaseModel()),
});

export const { addNewPurchase, markPurchaseDrafted, updatePurchase } = slice.actions;
export default slice.reducer;
