/** How far the registration of an invoice with the government has come. */
export const EInvoiceStatus = { success: 1, pending: 2, required: 3 } as const;
