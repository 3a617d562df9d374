import type { PrefixSequence } from '@/api/sales';
import type { SaleDetail } from '@/store/addSale';

export type SaleKind = Pick<SaleDetail, 'sale_is_challan' | 'sale_with_gst'>;

/** The number and date of a saved sale with the kind for which they were given. */
export type SavedNumber = SaleKind & { number: string; date: SaleDetail['sale_invoice_date'] };

const joined = (prefix: string | null | undefined, standard: string, next: PrefixSequence['sales_seq']) =>
  `${prefix ?? standard}${next ?? ''}`;

/** The number that the next document of a kind will get. Only a preview: the back end numbers a sale itself. */
export function nextNumber(sequence: PrefixSequence, kind: SaleKind, isDistributor: boolean) {
  if (kind.sale_is_challan) return joined(sequence.challan_prefix, 'Challan/', sequence.challan_seq);
  return isDistributor && !kind.sale_with_gst
    ? joined(sequence.non_gst_sale_prefix, 'NonGSTInv/', sequence.non_gst_sale_seq)
    : joined(sequence.sales_prefix, 'Invoice/', sequence.sales_seq);
}

/** A saved sale keeps its number, and gets it back when its kind is the saved one again. */
export const isSavedKind = (saved: SavedNumber, kind: SaleKind) =>
  saved.sale_is_challan
    ? Boolean(kind.sale_is_challan)
    : !kind.sale_is_challan && Boolean(kind.sale_with_gst) === saved.sale_with_gst;

/**
 * An invoice that is made of a saved challan is of today, unless a day was chosen for it: its tax belongs to this month. As a
 * challan again it has its own date back.
 */
export function dateOfKind(
  saved: SavedNumber,
  { sale_invoice_date: date, ...before }: SaleDetail,
  { sale_is_challan }: SaleKind,
) {
  if (!saved.sale_is_challan || Boolean(sale_is_challan) === Boolean(before.sale_is_challan)) return date;
  if (sale_is_challan) return typeof date === 'number' ? saved.date : date;
  return date === saved.date ? Date.now() : date;
}
