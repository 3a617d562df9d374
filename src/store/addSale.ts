import { createSlice, original, type PayloadAction } from '@reduxjs/toolkit';

import type { SettledPayment } from '@/api/payments';
import type { StockBatch } from '@/api/stock';
import type { OpenReturn } from '@/core/bills/returnAdjustment';

import type { PaymentDetails } from './billPayment';
import { BusinessType, isRetailer, type Business } from './business';
import { copyIntoState } from './copyIntoState';
import type { Customer } from './customer';
import { Mode } from './modes';
import { resetBusinessData } from './resetBusinessData';
import type { Amount, Identifier, OpenRecord } from './types';

/** The bill's header. */
export type SaleDetail = {
  sale_id?: Identifier;
  sale_invoice_no?: string;
  /** Milliseconds since 1970 in a fresh sale, a date text in a saved one. */
  sale_invoice_date?: number | string | Date;
  sale_due_date?: number | string | Date;
  /** Which date the bill had then. */
  due_counted_from?: SaleDetail['sale_invoice_date'];
  sale_is_challan?: boolean;
  sale_with_gst?: boolean;
  /** Of a saved sale: it was billed into another state, to this customer. */
  sale_igst_applicable?: boolean;
  /** Of a saved sale: "regular" where its shop could charge GST. */
  gst_status?: string;
  customer_id?: Identifier;
  /** In percent and in rupees; `is_discount_in_percent` says which of them was typed. */
  sale_bill_discount?: Amount;
  sale_bill_discount_amount?: Amount;
  custom_charge_id?: Identifier;
  custom_charge_name?: string;
  custom_charge?: Amount;
  payable_amount?: Amount;
  paid_amount?: Amount;
  payable_due?: Amount;
  sale_return_adjustment_amount?: Amount;
  sale_profit?: Amount;
  /** Of a saved sale: when it was begun on the phone that has saved it. */
  draft_begun_at?: number;
};

/** What was typed on a line. Whatever is missing here follows from its offer: from its batch, its product and who buys. */
export type TypedFigures = {
  /** A retailer's rate and discount follow each other: only a saved line has both. */
  rate?: Amount;
  discount?: Amount;
  scheme?: Pick<SaleLine, 'sale_scheme_quantity' | 'sale_scheme_free_quantity'>;
  /** The free packs were, and stay as they are. */
  free?: boolean;
};

/** A batch of the back end with the quantities and rates billed. Typed quantities are texts. */
export type SaleLine = {
  /** Only of a saved sale. */
  sale_line_id?: Identifier;
  batch_id: Identifier;
  medicine_id?: Identifier;
  stock_id?: Identifier;
  medicine_name?: string;
  medicine_company_name?: string;
  medicine_is_verified?: boolean;
  prescription_type?: string;
  front_medicine_image_url?: string;
  back_medicine_image_url?: string;
  stock_location?: string;
  hsn_code?: string;
  batch_no?: string;
  batch_expiry_date?: string;
  is_expired?: boolean;
  /** Of its batch, for the form that corrects it. */
  as_read?: object;
  /** A retailer's quantities; `batch_primary_pack` units make one pack. */
  qty_packs?: Amount;
  qty_units?: Amount;
  batch_primary_pack?: Amount;
  /** Of the batch as it is now. Where its pack size was corrected, an old line keeps its price, and its goods follow. */
  current_primary_pack?: Amount;
  /** Of a line of a saved sale: what it has given off, in percent, and its rate. */
  saved_discount?: number;
  saved_rate?: number;
  /** A distributor's quantities, billed and free. */
  sale_transaction_quantity?: Amount;
  sale_transaction_free_quantity?: Amount;
  /** Missing on lines of older drafts, whose figures are all their own. */
  typed?: TypedFigures;
  /** In percent: what comes with the batch for whom the bill is, and what a bill discount gives on top of the line's own. */
  offered_discount?: Amount;
  bill_discount?: number;
  /** The price, which `priced` works out. Of one pack: a retailer's with GST and after the discount, a distributor's before both. */
  sale_transaction_rate?: Amount;
  /** In percent: what the line gives, with and without the bill discount. */
  sale_transaction_item_discount?: Amount;
  product_discount?: Amount;
  /** The product's permitted range in percent. */
  min_sale_discount?: Amount;
  max_sale_discount?: Amount;
  /** A distributor's "buy this many, get so many free", and what it is worth in percent. */
  sale_scheme_quantity?: Amount;
  sale_scheme_free_quantity?: Amount;
  sale_scheme_percent?: Amount;
  /** As its batch brought the first two, and as it was bought. */
  sale_scheme_qty?: Amount;
  sale_scheme_free_qty?: Amount;
  purchase_transaction_scheme?: Amount;
  purchase_transaction_scheme_quantity?: Amount;
  purchase_transaction_scheme_free_quantity?: Amount;
  /** The same where the free packs follow from the billed ones: it lowers no amount. */
  temp_transaction_scheme_quantity?: Amount;
  temp_transaction_scheme_free_quantity?: Amount;
  /** All of one pack, and of a saved sale as they were billed. The MRP includes GST. */
  batch_mrp?: Amount;
  batch_gst_rate?: Amount;
  batch_sale_rate?: Amount;
  batch_price_to_retailer?: Amount;
  batch_purchase_rate?: Amount;
  batch_net_rate?: Amount;
  /** Without GST; `purchase_with_gst` says whether the GST was a cost too. */
  batch_net_purchase_rate?: Amount;
  purchase_with_gst?: boolean;
  /** The line came under a delivery challan. */
  is_challan?: boolean;
  /** What the batch can still give: a retailer's in units, a distributor's in packs. */
  available_for_sale?: Amount;
  /** All of the product, for the line's editor. */
  batches?: StockBatch[];
};

/** The payment taken together with a bill, as the bill keeps it. */
export type Payment = PaymentDetails & {
  payment_mode?: string;
  payment_mode_id?: Identifier;
  payment_amount?: Amount;
  payment_reference_no?: string;
  /** What the bill came to when it was entered: of a sale, and of a purchase. */
  payment_in_sales_amount?: Amount;
  payment_total_amount?: Amount;
  /** It was paid on the day of the bill, and moves with that. */
  is_of_bill_day?: boolean;
  is_initial_payment?: boolean;
  is_fully_paid?: boolean;
  is_paid_via_upi?: boolean;
  cheque_date?: string;
};

export type SaleState = {
  /** When the bill was begun. A late reply or a timer knows its own bill by it. */
  begun_at?: number;
  /** Of a reopened draft: when its bill was begun at first. */
  first_begun_at?: number;
  view_mode: Mode;
  /** Of a saved one: sent back with its change, so that the back end knows what the user has seen. */
  as_read?: unknown;
  all_payments: SettledPayment[];
  customer_detail: Partial<Customer> & {
    /** The customer's open returns, with what this sale takes of them. */
    unpaid_settlements?: OpenReturn[];
  };
  patient_detail: {
    patient_name?: string;
    /** 0 is the customer himself, null a business. */
    patient_id?: Identifier | null;
    relationship_name?: string | null;
    patient_gender?: string | null;
    patient_age?: Amount;
  };
  doctor_detail: {
    doctor_id?: Identifier;
    doctor_name?: string;
    doctor_reg_no?: string;
    /** The usual one of the business, whoever the bill is for. */
    is_usual?: boolean;
  };
  e_invoice: {
    e_invoice_status?: string;
    e_invoice_status_code?: Identifier;
    e_invoice_errors?: { error: string }[];
    ack_no?: string;
    ack_date?: string;
    irn?: string;
  };
  /** The payment taken together with the bill. */
  initial_payment: Payment;
  /** What was paid with its changes, each time it had grown. */
  added_payments?: Payment[];
  invoice: OpenRecord;
  products_sold: SaleLine[];
  /** For whom these are priced; missing for nobody in particular. */
  offered_to?: string;
  /** The prescriptions attached to the sale, each with its `record_images`. */
  records: OpenRecord[];
  later_payment_amount?: Amount;
  sale_detail: SaleDetail;
  sale_draft_id?: Identifier;
  /** The drafts have it as it is now: each change ends that. */
  is_drafted?: boolean;
  is_discount_in_percent: boolean;
  /** The prescription record attached to the sale. */
  record_id?: Identifier;
};

/** A fresh sale, whose invoice date is now. */
export const NEW_SALE = (): SaleState => ({
  begun_at: Date.now(),
  view_mode: Mode.add,
  all_payments: [],
  customer_detail: {},
  patient_detail: { patient_name: '' },
  doctor_detail: {},
  e_invoice: {},
  initial_payment: { bank_account_no: undefined, is_of_bill_day: true },
  invoice: {},
  products_sold: [],
  records: [],
  later_payment_amount: undefined,
  sale_detail: { sale_invoice_date: Date.now(), sale_with_gst: true },
  sale_draft_id: undefined,
  is_discount_in_percent: true,
});

/** The scanner hands over some quantities as texts, which must add up and not be joined. */
const sum = (one: Amount = 0, other: Amount = 0) => Number(one) + Number(other);

const slice = createSlice({
  name: 'add-sale',
  initialState: NEW_SALE,
  reducers: {
    addNewSale: () => NEW_SALE(),
    markSaleDrafted: (state) => void (state.is_drafted = true),
    /**
     * Replaces the members that the payload names, whole, and copies the result through JSON: a member named
     * as undefined is removed, dates become ISO texts, and nothing is shared with the caller.
     */
    updateAddSaleState: (state, { payload }: PayloadAction<Partial<SaleState>>) =>
      copyIntoState({ ...(original(state) as SaleState), ...payload, is_drafted: undefined }),
    /** Adds one scanned batch: to its line if it is billed already, else as a new last line. */
    addUpdateProduct(state, { payload }: PayloadAction<{ business: Pick<Business, 'business_type_id'>; batchDetail: SaleLine }>) {
      const { products_sold } = state;
      const { business, batchDetail } = payload;
      delete state.is_drafted;
      const isDistributor = business.business_type_id === BusinessType.distributor;
      const line = products_sold.find(({ batch_id }) => batch_id === batchDetail.batch_id);
      if (!line) {
        products_sold.push({
          ...batchDetail,
          ...(isDistributor && {
            sale_transaction_quantity: batchDetail.qty_packs,
            sale_transaction_free_quantity: batchDetail.qty_units,
            sale_transaction_rate: batchDetail.typed?.rate ?? batchDetail.batch_price_to_retailer,
          }),
        });
      } else if (isDistributor) {
        line.sale_transaction_quantity = sum(line.sale_transaction_quantity, batchDetail.qty_packs);
      } else if (isRetailer(business)) {
        line.qty_packs = sum(line.qty_packs, batchDetail.qty_packs);
        line.qty_units = sum(line.qty_units, batchDetail.qty_units);
      }
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => NEW_SALE()),
});

export const { addNewSale, updateAddSaleState, addUpdateProduct, markSaleDrafted } = slice.actions;
export default slice.reducer;
