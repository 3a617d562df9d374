import type { Records } from '../records.ts';
import { standingOfShop } from './gstStatus.ts';
import { taxStandingOf, type SavedSale } from './sales.ts';

/** The bills of a shop that has never had a GSTIN, if there are any. */
export const billsBeforeGstin = (records: Records, business_id: number) =>
  records.row<{ count: number; since: string }>(
    `SELECT count(*) AS count, min(day) AS since FROM businesses JOIN (
       SELECT business_id, gst_status, sale_invoice_date AS day FROM sales WHERE NOT sale_is_challan
       UNION ALL SELECT business_id, gst_status, purchase_invoice_date FROM purchases WHERE NOT purchase_is_challan
       UNION ALL SELECT business_id, gst_status, expense_date FROM expenses
     ) USING (business_id)
     WHERE business_id = ? AND business_gstin IS NULL HAVING min(gst_status) = 'unregistered'`,
    business_id,
  );

/** The shop was registered all the time: what it has booked until now stands with the tax office as it does itself. */
export function registerEarlierBills(records: Records, business_id: number) {
  const standing = standingOfShop(records, business_id);
  for (const sale of records.rows<SavedSale>('SELECT * FROM sales WHERE business_id = ?', business_id)) {
    records.update('sales', taxStandingOf(records, business_id, sale, { ...sale, ...standing }), 'sale_id', sale.sale_id);
  }
  for (const table of ['purchases', 'expenses', 'sale_returns', 'purchase_returns']) {
    records.run(`UPDATE ${table} SET gst_status = ? WHERE business_id = ?`, standing.gst_status, business_id);
  }
}
