import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { rounded } from './billAmounts.ts';
import { permissionMap } from './permissions.ts';

type Rates = Record<'batch_sale_rate' | 'batch_price_to_retailer' | 'batch_suggested_retail_price', number | null>;
type Priced = Rates & { batch_mrp: number };
type Entered = Priced & { medicine_id: number; batch_id: number | null; batch_no: string | null; batch_gst_rate: number };

/**
 * Batches as their user may enter them. Where his discounts are locked, he sets no selling price: each batch is sold for the same
 * part of its MRP as so far, a new one as the last of its product.
 */
export function withShopRates<Batch extends Entered>(records: Records, login: Login, batches: Batch[]): Batch[] {
  if (!permissionMap(records, login).is_sale_discount_locked) return batches;
  return batches.map((batch) => {
    const { medicine_id, batch_id, batch_no, batch_mrp, batch_gst_rate } = batch;
    const known =
      records.row<Priced>(
        `SELECT batches.* FROM batches JOIN stocks USING (stock_id) WHERE business_id = ? AND (medicine_id = ? OR batch_id = ?)
         ORDER BY batch_id = ? DESC, batch_no = upper(?) DESC, batch_id DESC`,
        login.business_id, medicine_id, batch_id, batch_id, batch_no,
      ) ??
      records.row<Priced>('SELECT mrp AS batch_mrp, price_to_retailer AS batch_price_to_retailer FROM medicines WHERE medicine_id = ?', medicine_id);
    if (!known) return batch;
    const part = (batch_mrp || known.batch_mrp) / known.batch_mrp;
    const rates = {
      batch_sale_rate: known.batch_sale_rate ?? known.batch_mrp,
      batch_price_to_retailer: known.batch_price_to_retailer ?? known.batch_mrp / (1 + batch_gst_rate / 100),
      batch_suggested_retail_price: known.batch_suggested_retail_price ?? known.batch_mrp,
    };
    // What is left open stays as it is.
    const typed = (Object.keys(rates) as (keyof Rates)[]).filter((name) => batch[name] !== null);
    return { ...batch, ...Object.fromEntries(typed.map((name) => [name, rounded(rates[name] * part)])) };
  });
}
