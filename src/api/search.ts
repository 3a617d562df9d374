import type { Customer } from '@/store/customer';
import type { Distributor } from '@/store/distributor';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import type { Product } from './stock';

export type FoundBill = {
  /** "Sales", "Purchases", "Payment In" or "Payment Out" */
  txn_type?: string;
  txn_no?: string;
  txn_amount?: Amount;
  txn_date?: string;
  balance_due?: Amount;
  payment_mode?: string | null;
  sale_id?: Identifier;
  purchase_id?: Identifier;
  payment_in_sales_summary_id?: Identifier;
  payment_out_purchase_summary_id?: Identifier;
};

/** A customer or a distributor, by which id is set. */
export type FoundParty = Customer &
  Distributor & {
    party_name?: string;
    net_payable?: Amount;
    last_transaction_on?: string | null;
    party_mobile_number?: string | null;
    customer_age_txt?: string | null;
    distributor_district?: string | null;
  };

export type FoundComposition = {
  composition_id: Identifier;
  composition_name: string;
  is_in_stock?: boolean;
  is_stock_in_out?: boolean;
  prescription_type?: string;
};

export const SearchType = { product: 1, invoice: 2, party: 3, composition: 4 } as const;
export type SearchType = (typeof SearchType)[keyof typeof SearchType];

/** Of the four lists only that of the asked type comes. */
export type Found = {
  medicines?: Product[];
  did_you_mean_suggestions?: { medicine_name: string }[];
  invoices?: FoundBill[];
  parties?: FoundParty[];
  compositions?: FoundComposition[];
};

export const searchAnything = (search_text: string, search_type_id: SearchType) =>
  fetchAPI<Found>(apiEndpoints.mobileapp_global_search, { search_text, search_type_id }, 'node');
