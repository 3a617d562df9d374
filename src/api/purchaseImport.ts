import type { PurchaseLine } from '@/store/addPurchase';
import type { Distributor } from '@/store/distributor';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/** A line of a distributor's bill or file, as the back end has read it. */
export type ImportedProduct = PurchaseLine & {
  /** What the distributor calls the product. */
  csv_medicine_name?: string;
  /** How `batch_expiry_date` is to be read. */
  batch_expiry_date_format?: string | null;
};

export type DetectedInvoice = {
  products?: ImportedProduct[] | null;
  purchase_invoice_no?: string | null;
  purchase_invoice_date?: string | null;
  invoice_date_format?: string | null;
  purchase_is_challan?: boolean | null;
  distributor_details?: Distributor | null;
};

/** The pages of a bill, or one PDF, as Base64 texts without "data:". */
export type BillFile = { img_base_64: string[] } | { pdf_base_64: string };

export const detectInvoice = (file: BillFile) =>
  fetchAPI<{ invoice: DetectedInvoice | null }>(apiEndpoints.purchase_invoice_detect, file, 'node');

/** A product of the catalogue that an imported one may be. */
export type MappingCandidate = {
  /** The product's id; `medicine_id` wins over it. */
  value?: Identifier;
  label?: string;
  medicine_id?: Identifier;
  medicine_company_name?: string;
  medicine_is_verified?: boolean;
  front_medicine_image_url?: string;
  back_medicine_image_url?: string;
  stock_location?: string;
  is_in_stock?: boolean;
};

export type ProductMapping = {
  main_mapping?: MappingCandidate | null;
  mappings?: MappingCandidate[] | null;
  /** The product is there for sure, so that none has to be created. */
  close_mapping?: boolean;
  similarity?: Amount;
};

/** Answered position by position. */
export const showFuzzyMappings = (medicines: ImportedProduct[]) =>
  fetchAPI<ProductMapping[]>(apiEndpoints.medicine_show_fuzzy_mappings, { medicines }, 'node');

/** What the business has settled for a product, with the batch of that number and expiry if it is known. */
export type PurchaseStockDetails = PurchaseLine & {
  medicine_primary_pack?: Amount;
  /** What the product was last sold for, for a file that does not say it. */
  price_to_retailer?: Amount;
};

/** Answered position by position, also for the same product twice. */
export const getStockDetailsForPurchase = (medicines: Pick<PurchaseLine, 'medicine_id' | 'batch_no' | 'batch_expiry_date'>[]) =>
  fetchAPI<{ medicines: PurchaseStockDetails[] }>(apiEndpoints.stock_get_stock_details_for_purchase, { medicines });

/** Whether the back end knows how to read the distributor's files. */
export const getDistributorCsvMethod = (distributor_id: Identifier) =>
  fetchAPI<{ method_found: boolean }>(apiEndpoints.distributor_get_distributor_csv_method, { distributor_id });

export type CsvDetail = {
  /** When false the file is being mapped, and can be read some minutes later. */
  is_auto_mapping_successful: boolean;
  purchase_csv_import_method_id: Identifier;
  products: ImportedProduct[];
  invoice_no: string | null;
  invoice_date: string | null;
  invoice_date_format: string | null;
};

export const getPurchaseDetailFromCsv = (distributor_id: Identifier | undefined, csv: string) =>
  fetchAPI<CsvDetail>(apiEndpoints.distributor_get_purchase_detail_from_csv, { distributor_id, csv });
