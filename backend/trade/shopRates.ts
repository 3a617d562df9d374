import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rounded } from './billAmounts.ts';
import { permissionMap } from './permissions.ts';
import { rupees } from './wholes.ts';

type Entered = {
  medicine_id: number;
  batch_id: number | null;
  batch_no: string | null;
  batch_mrp: number;
  batch_gst_rate: number;
  batch_sale_rate: number | null;
};
type Sold = { medicine_name: string; shop_rate: number | null; shop_part: number };

/** What a batch is sold for so far, or else the last one of its product. A line of a saved purchase has the MRP of then. */
const soFar = (records: Records, business_id: number, { medicine_id, batch_id, batch_no }: Entered, purchase_id: number | null) =>
  records.row<Sold>(
    `SELECT medicine_name, shop_rate, coalesce(shop_rate / l.batch_mrp, shop_part) AS shop_part
     FROM batch_details b JOIN medicines USING (medicine_id) LEFT JOIN purchase_lines l ON l.batch_id = b.batch_id AND purchase_id = ?
     WHERE b.batch_id = ? AND business_id = ?`,
    purchase_id, batch_id, business_id,
  ) ??
  records.row<Sold>(
    `SELECT medicine_name, shop_rate, shop_part FROM batch_details JOIN medicines USING (medicine_id)
     WHERE medicine_id = ? AND business_id = ? ORDER BY batch_no = upper(?) DESC, is_deleted, batch_id DESC`,
    medicine_id, business_id, batch_no,
  ) ??
  records.row<Sold>('SELECT * FROM products WHERE medicine_id = ? AND business_id = ?', medicine_id, business_id);

/**
 * Batches as their user may enter them. Where his discounts are locked, he sets no selling price, and lowers none: each batch is
 * sold for what it was so far, a new one for what the last of its product is, and for more where its MRP is higher.
 */
export function withShopRates<Batch extends Entered>(records: Records, login: Login, batches: Batch[], purchase_id: number | null = null): Batch[] {
  if (!permissionMap(records, login).is_sale_discount_locked) return batches;
  const isRetailer = login.business_type_id === 1;
  return batches.map((batch) => {
    const sold = soFar(records, login.business_id, batch, purchase_id);
    if (!sold) return batch;
    const { medicine_name, shop_rate, shop_part } = sold;
    const { batch_mrp, batch_gst_rate } = batch;
    const [least, usual] = [rounded(shop_rate ?? 0), rounded(shop_part * batch_mrp)];
    const price = rounded(least * (isRetailer ? 1 : 1 + batch_gst_rate / 100));
    if (usual < least && batch_mrp > 0 && price > batch_mrp) {
      const told = `${medicine_name} sells for ${rupees(price)}${isRetailer ? '' : ' with GST'}`;
      throw new Refusal(`${told}. With locked discounts it cannot get a lower MRP. The Owner can`, 403);
    }
    // Without one it is sold for its MRP.
    if (isRetailer && batch.batch_sale_rate === null) return batch;
    return { ...batch, [isRetailer ? 'batch_sale_rate' : 'batch_price_to_retailer']: usual > least ? usual : shop_rate };
  });
}
