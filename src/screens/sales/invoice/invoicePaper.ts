/*
 * Holds what depends on the paper of an invoice: the sizes on offer, the measures of a PDF page,
 * and which HTML of the record belongs to a size.
 */
import type { PageSize, SaleInvoice } from '@/api/saleInvoices';

export const paperSizes: { size: PageSize; label: string; isForRetailers?: boolean }[] = [
  { size: 'a5', label: 'A5' },
  { size: 'a4', label: 'A4' },
  { size: 'a6', label: 'A6', isForRetailers: true },
  { size: '3-inch', label: '3 Inch' },
];

/** In 1/72 inch. A retailer's A4 page stands upright, a distributor's has room for more columns. */
export function pdfPage(size: PageSize | '', isRetailer: boolean) {
  switch (size) {
    case 'a4':
      return isRetailer ? { width: 591, height: 827 } : { width: 827, height: 591 };
    // A5 lies on its side: 595 / 72 is about 8.3 inches wide, 420 / 72 about 5.8 high.
    case 'a5':
      return { width: 595, height: 420 };
    case 'a6':
      return { width: 420, height: 298 };
    case '3-inch':
      return { width: 576, height: 576 };
    default:
      return undefined;
  }
}

/**
 * Every size but '3-inch' shares invoice_html, also '' and undefined.
 */
export const pageOf = (invoice: SaleInvoice, size: PageSize | '' | undefined) =>
  (size === '3-inch' ? invoice.thermal_invoice_html : invoice.invoice_html) ?? '';
