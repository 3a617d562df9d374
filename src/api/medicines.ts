import type { Amount, Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import type { Product } from './stock';

/** The open sale, by its id or its draft: what it holds counts as available. */
type AskingSale = { sale_id?: Identifier; draft_begun_at?: number };

type ProductSearch = AskingSale & {
  /** A part of the name, or a barcode. */
  search_text: string;
  existing_batches?: OpenRecord[];
  is_in_stock?: boolean;
  barcode_qty_in_packs?: boolean;
  /** The code of a pack to be billed at once: the reply brings the batch to sell it from, with its quantity. */
  barcode?: string;
  /** For whom the pack is billed. */
  customer_id?: Identifier;
  patient_id?: Identifier | null;
  /** "YYYY-MM-DD" */
  invoice_date?: string;
  context?: 'purchase';
};

export type FoundProducts = {
  medicines: Product[];
  /** Only after a search for a barcode. */
  batches: Product[];
  /** What became of a pack that was to be billed. */
  allocation_status?: string;
  did_you_mean_suggestions: { medicine_name: string }[];
  show_create_new_medicine: boolean;
};

/** Searches the catalogue. */
export const searchMedicines = (search: ProductSearch) =>
  fetchAPI<FoundProducts>(apiEndpoints.medicine_search_medicines, search, 'node');

/** Searches what can be billed. */
export const searchMedicinesForSale = (search: ProductSearch) =>
  fetchAPI<FoundProducts>(apiEndpoints.medicine_search_medicines_for_sale, search);

/** A product of the catalogue as the business holds it. */
export const getMedicineDetails = (medicine_id: Identifier | undefined, sale?: AskingSale) =>
  fetchAPI<{ product: Product }>(apiEndpoints.medicine_get_medicine_details, { medicine_id, ...sale }, 'node');

/** A product with its last sale to a customer. */
export type SoldProduct = Product & {
  sale_invoice_date?: string;
  sale_transaction_rate?: Amount;
  sale_transaction_item_discount?: Amount;
  /** In packs. */
  sale_transaction_quantity?: Amount;
};

export const getMedicinesSoldTo = (customer_id: Identifier, sale: AskingSale) =>
  fetchAPI<{ medicines: SoldProduct[] }>(
    apiEndpoints.medicine_search_medicines,
    { customer_id, context: 'sale', ...sale },
    'node',
  );

/** A product of the catalogue that resembles a typed one, by `score_composite` from 0 to 1. */
export type MedicineSuggestion = Product & { score_composite?: number };

export const getMedicineSuggestions = (product: Product) =>
  fetchAPI<{ medicine_suggestions: MedicineSuggestion[] }>(apiEndpoints.medicine_name_suggestions, product, 'node');

export const addMedicine = (
  product: Product & {
    business_id: Identifier;
    /** A company without an id is looked up or created by its name. */
    medicine_company: { medicine_company_id?: Identifier; medicine_company_name?: string };
  },
) => fetchAPI<{ medicine: Product }>(apiEndpoints.medicine_add_medicine, product, 'node', { once: true });

export type MedicineForm = {
  medicine_form_id: Identifier;
  medicine_form: string;
  /** Its usual units per pack. */
  form_primary_pack?: Amount;
};

export const getMedicineForms = (search_text: string) =>
  fetchAPI<{ medicine_forms: MedicineForm[] }>(apiEndpoints.medicine_get_medicine_forms, { search_text }, 'node');

export type MedicineCompany = {
  medicine_company_id: Identifier;
  medicine_company_name: string;
  company_is_verified?: boolean;
};

export const getMedicineCompanies = (search: { search_text: string; business_id?: Identifier }) =>
  fetchAPI<{ medicine_companies: MedicineCompany[]; show_create_new_medicine_company: boolean }>(
    apiEndpoints.medicine_get_companies,
    search,
    'node',
  );

export const addMedicineCompany = (medicine_company_name: string) =>
  fetchAPI<MedicineCompany>(apiEndpoints.medicine_add_medicine_company, { medicine_company_name }, 'node');

export type Composition = { composition_id: Identifier; composition_name: string };

export const getCompositions = (search: { search_text: string; business_id?: Identifier }) =>
  fetchAPI<{ compositions: Composition[] }>(apiEndpoints.medicine_get_compositions, search);

export type HsnCode = {
  /** A text: codes have leading zeros. */
  hsn_code: string;
  hsn_code_id: Identifier;
  hsn_gst_rate: number | string;
};

type HsnQuery = { search_text?: string; business_id?: number };

/** The HSN codes, all of them without a search text, and the GST rates that exist. */
export const getHsnGstRates = (query: HsnQuery = {}) =>
  fetchAPI<{ hsn_codes: HsnCode[]; hsn_gst_rates: { hsn_gst_rate: number | string }[] }>(
    apiEndpoints.medicine_get_hsn_gst_rates,
    query,
  );
