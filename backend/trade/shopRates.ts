import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rounded } from './billAmounts.ts';
import type { Writer } from './payments.ts';
import { permissionMap } from './permissions.ts';
import { rupees } from './wholes.ts';

type Entered = {
  medicine_id: number;
  batch_id: number | null;
  batch_no: string | null;
  batch_mrp: number;
  batch_primary_pack: number | null;
  batch_sale_rate: number | null;
  batch_price_to_retailer: number | null;
};

/**
 * Batches as their user may enter them. Where his discounts are locked, he sets no selling price: a known batch is sold for what it
 * was so far, a new one for the usual part of its MRP, and for no less than its product is sold for.
 */
export function withShopRates<Batch extends Entered>(records: Records, login: Login, batches: Batch[]): Batch[] {
  if (!permissionMap(records, login).is_sale_discount_locked) return batches;
  const { business_id, business_type_id } = login;
  const rate = business_type_id === 1 ? 'batch_sale_rate' : 'batch_price_to_retailer';
  return batches.map((batch) => {
    const { medicine_id, batch_id, batch_no, batch_mrp, batch_primary_pack } = batch;
    const known = records.row<{ shop_rate: number }>(
      `SELECT shop_rate FROM batch_details WHERE business_id = ?1 AND (batch_id = ?2 OR (medicine_id = ?3 AND batch_no = upper(?4) AND NOT is_deleted))
       ORDER BY batch_id IS ?2 DESC`,
      business_id, batch_id, medicine_id, batch_no,
    );
    if (known) return batch[rate] === null ? batch : { ...batch, [rate]: known.shop_rate };
    const product = records.row<{ least_unit_rate: number; shop_part: number; medicine_primary_pack: number }>(
      'SELECT * FROM products WHERE medicine_id = ? AND business_id = ?', medicine_id, business_id,
    );
    if (!product) return batch;
    const least = product.least_unit_rate * (batch_primary_pack ?? product.medicine_primary_pack);
    return { ...batch, [rate]: rounded(Math.max(product.shop_part * batch_mrp, least)) };
  });
}

type Priced = {
  batch_id: number;
  medicine_name: string;
  batch_no: string;
  batch_primary_pack: number;
  batch_mrp: number;
  shop_rate: number;
  selling_rate: number;
  quantity: number;
};

/** What the shop sells each batch for. Its user may add to `told` what else the phone has shown. */
export const pricesOf = (records: Records, batchIds: (number | undefined)[]) =>
  new Map(
    records
      .rows<Priced>(
        `SELECT batch_id, medicine_name, batch_no, batch_primary_pack, batch_mrp, shop_rate, selling_rate, quantity
         FROM shelf_batches JOIN medicines USING (medicine_id) WHERE batch_id IN (SELECT value FROM json_each(?))`,
        JSON.stringify(batchIds),
      )
      .map((batch) => [batch.batch_id, { ...batch, told: [batch.shop_rate] }]),
  );

/**
 * Doubts whether the shop may sell these batches for what it does by now, and whether it should, where nobody was told. Who has
 * locked discounts lowers no price, nor an MRP below it. The MRP is with GST, a distributor's price is not, and can come to a trace
 * of a paisa more.
 */
export function priceDoubts(records: Records, writer: Writer, batchIds: (number | undefined)[], before: ReturnType<typeof pricesOf>) {
  const isLocked = permissionMap(records, writer).is_sale_discount_locked;
  return Array.from(pricesOf(records, batchIds).values()).flatMap((batch) => {
    const { batch_id, batch_mrp, shop_rate, selling_rate } = batch;
    const former = before.get(batch_id);
    const isAboveMrp = batch_mrp > 0 && selling_rate - batch_mrp > 0.0095;
    const [unit, formerUnit] = [batch, former ?? batch].map((sold) => sold.shop_rate / sold.batch_primary_pack);
    const isLowered = unit < formerUnit || (isAboveMrp && !(former && former.batch_mrp <= batch_mrp));
    const isUntold = batch.quantity > 0 && former && !former.told.includes(shop_rate);
    if (!isAboveMrp && !isUntold && !(isLocked && isLowered)) return [];
    const reason = isAboveMrp
      ? `${rupees(selling_rate)} with GST, more than its MRP of ${rupees(batch_mrp)}`
      : shop_rate === former!.shop_rate
        ? `${rupees(rounded(unit))} a unit instead of ${rupees(rounded(formerUnit))}`
        : `${rupees(shop_rate)} instead of ${rupees(former!.shop_rate)}`;
    const doubt = `${batch.medicine_name}, batch ${batch.batch_no}, would sell for ${reason}`;
    if (isLocked && isLowered) throw new Refusal(`${doubt}. With locked discounts you cannot change that. The Owner can`, 403);
    return doubt;
  });
}
