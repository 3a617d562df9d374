import type { ImportedProduct, MappingCandidate, ProductMapping } from '@/api/purchaseImport';
import { readPrintedDate } from '@/core/values';
import type { Identifier } from '@/store/types';

/** A product of a distributor's bill or file, with the product of the catalogue that it is mapped to. */
export type ImportRow = ImportedProduct &
  ProductMapping & {
    /** Stays with the row while others before it go. */
    key?: number;
  };

export const mappedId = ({ main_mapping }: ImportRow): Identifier | undefined => main_mapping?.medicine_id ?? main_mapping?.value;

export const candidateOf = (product: {
  medicine_id?: Identifier;
  medicine_name?: string;
  medicine_company_name?: string;
}): MappingCandidate => ({
  value: product.medicine_id,
  label: product.medicine_name,
  medicine_company_name: product.medicine_company_name,
});

/** A line of the purchase to be, which the user may correct first. */
export type CheckedLine = ImportedProduct & {
  /** Both, once the expiry was entered here. */
  batch_expiry_month?: string;
  batch_expiry_year?: string;
};

/** As "YYYY-MM-DD": what was entered here, else what the bill says. */
export const expiryOf = (row: CheckedLine): string | undefined =>
  row.batch_expiry_month && row.batch_expiry_year
    ? row.batch_expiry_date
    : readPrintedDate(row.batch_expiry_date, row.batch_expiry_date_format);
