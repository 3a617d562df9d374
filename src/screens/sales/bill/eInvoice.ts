import type { SaleState } from '@/store/addSale';

/** How far the registration of an invoice with the government has come. */
export const EInvoiceStatus = { success: 1, pending: 2, required: 3 } as const;

export const isEInvoiced = ({ e_invoice }: SaleState) => Number(e_invoice.e_invoice_status_code) === EInvoiceStatus.success;
