import { randomInt } from 'node:crypto';

import { isGstinSound } from '../gstin.ts';
import type { Records } from '../records.ts';
import { buyerOf, type SavedSale } from './sales.ts';

export const EInvoiceStatus = { success: 1, pending: 2, required: 3 };
const STATUS_NAMES: Record<number, string> = { 1: 'Success', 2: 'Pending', 3: 'Required' };

type Stored = { e_invoice_status_code: number | null; e_invoice: string | null };
type EInvoice = {
  e_invoice_status_code?: number;
  e_invoice_status?: string;
  irn?: string;
  ack_no?: string;
  ack_date?: string;
  e_invoice_errors?: { error: string }[];
};

/** As the screens read it; nothing for a sale that needs no e-invoice. */
export function eInvoiceOf({ e_invoice_status_code: code, e_invoice }: Stored): EInvoice {
  if (code === null) return {};
  return {
    e_invoice_status_code: code,
    e_invoice_status: STATUS_NAMES[code],
    ...(JSON.parse(e_invoice ?? '{}') as EInvoice),
  };
}

/** What the government's service would find wrong. */
function faultsOf(records: Records, sale_id: number, buyer_gstin: string) {
  const { customer_name, pincode } = records.row<Record<string, string>>(
    `SELECT coalesce(customer_name, 'Cash Sale') AS customer_name, pincode
     FROM sales LEFT JOIN customers USING (customer_id) WHERE sale_id = ?`,
    sale_id,
  )!;
  const shortCodes = records.rows<{ hsn_code: string }>(
    `SELECT DISTINCT hsn_code FROM sale_lines JOIN hsn_codes USING (hsn_code_id) WHERE sale_id = ? AND length(hsn_code) < 4`,
    sale_id,
  );
  return [
    ...(isGstinSound(buyer_gstin) ? [] : [`The GSTIN ${buyer_gstin} of ${customer_name} is not valid`]),
    ...(pincode ? [] : [`${customer_name} has no pin code in the address`]),
    ...shortCodes.map(({ hsn_code }) => `HSN code ${hsn_code} is too short: at least 4 digits are needed`),
  ];
}

/** Registers an invoice, or keeps what stands against it. Gives the first of that. */
export function registerInvoice(records: Records, sale: SavedSale): string | undefined {
  const buyer = buyerOf(records, sale.customer_id, sale);
  const faults = faultsOf(records, sale.sale_id, buyer.buyer_gstin ?? '');
  const hex = () =>
    randomInt(2 ** 32)
      .toString(16)
      .padStart(8, '0');
  const answer: EInvoice =
    faults.length > 0
      ? { e_invoice_errors: faults.map((error) => ({ error })) }
      : {
          irn: Array.from({ length: 8 }, hex).join(''),
          ack_no: `1${String(randomInt(10 ** 12)).padStart(14, '0')}`,
          ack_date: new Date().toLocaleString('sv-SE', { timeZone: 'Asia/Kolkata' }),
        };
  const e_invoice_status_code = faults.length > 0 ? EInvoiceStatus.pending : EInvoiceStatus.success;
  records.update('sales', { ...buyer, e_invoice_status_code, e_invoice: JSON.stringify(answer) }, 'sale_id', sale.sale_id);
  return faults[0];
}

/** What the government was told of an invoice. Where that changes, it has to be registered anew. */
export const registeredContent = (records: Records, sale_id: number) =>
  JSON.stringify(
    records.rows(
      `SELECT sale_invoice_date, payable_amount, hsn_code_id, batch_gst_rate, sale_transaction_quantity, taxable, gst
       FROM sales JOIN sale_lines USING (sale_id) WHERE sale_id = ? ORDER BY sale_line_id`,
      sale_id,
    ),
  );
