import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rounded } from './billAmounts.ts';
import type { Writer } from './payments.ts';
import { permissionMap } from './permissions.ts';
import { isRetailShop } from './shop.ts';
import { rupees } from './wholes.ts';

/** Whose discounts are locked sets no selling price, and lowers none. */
export const isPriceLocked = (records: Records, writer: Writer) => permissionMap(records, writer).is_sale_discount_locked;

/** Half a paisa is lost in rounding. */
const TRACE = 0.0095;

type Entered = { medicine_id: number; batch_mrp: number; batch_primary_pack: number | null };
type Product = { shop_part: number; least_unit_rate: number; medicine_primary_pack: number };
type Rates = Partial<{ batch_sale_rate: number | null; batch_price_to_retailer: number | null; is_usual_rate: boolean }>;
type Known = Rates & { batch_mrp?: number; shop_part?: number };

/**
 * What such a user sells a batch for: a known one as so far, a new one for the usual part of its MRP, and for no less than others. The
 * rate that so followed from an MRP follows the next one, too, until somebody else has set it.
 */
export function shopRate(records: Records, business_id: number, batch: Entered, known?: Known): Rates {
  const rate = isRetailShop(records, business_id) ? 'batch_sale_rate' : 'batch_price_to_retailer';
  const hasOtherMrp = batch.batch_mrp > 0 && batch.batch_mrp !== known?.batch_mrp;
  if (known && !(known.is_usual_rate && hasOtherMrp)) return { [rate]: known[rate], is_usual_rate: known.is_usual_rate };
  const product = records.row<Product>('SELECT * FROM products WHERE medicine_id = ? AND business_id = ?', batch.medicine_id, business_id);
  if (!product) return {};
  const least = product.least_unit_rate * (batch.batch_primary_pack ?? product.medicine_primary_pack);
  const { shop_part } = { ...product, ...known };
  return { [rate]: rounded(Math.max(shop_part * batch.batch_mrp, least)), is_usual_rate: true };
}

type Priced = { batch_id: number; medicine_name: string; batch_no: string; is_usual_rate: boolean } &
  Record<'batch_primary_pack' | 'batch_mrp' | 'shop_rate' | 'selling_rate' | 'quantity' | 'least_unit_rate', number>;

/** What the shop sells each batch for. Its user may add to `told` what else the phone has shown. */
export const pricesOf = (records: Records, batchIds: (number | undefined)[]) =>
  new Map(
    records
      .rows<Priced>(
        `SELECT b.*, medicine_name, least_unit_rate FROM shelf_batches b JOIN products USING (business_id, medicine_id)
         WHERE batch_id IN (SELECT value FROM json_each(?))`,
        JSON.stringify(batchIds),
      )
      .map((batch) => [batch.batch_id, { ...batch, told: [batch.shop_rate] }]),
  );

/**
 * Doubts whether the shop may sell these batches for what it does by now, and whether it should, where nobody was told. The MRP is
 * with GST, a distributor's price is not, and can come to a trace of a paisa more. With locked discounts nothing is sold for less than
 * was set, or where nobody has, than others of the product, in other packs, or above a new MRP.
 */
export function priceDoubts(records: Records, isLocked: boolean, batchIds: (number | undefined)[], before: ReturnType<typeof pricesOf>) {
  const refused: string[] = [];
  const doubts = Array.from(pricesOf(records, batchIds).values()).flatMap((batch) => {
    const { batch_mrp, batch_primary_pack, shop_rate, selling_rate } = batch;
    const former = before.get(batch.batch_id);
    const name = `${batch.medicine_name}, batch ${batch.batch_no},`;
    const isAboveMrp = batch_mrp > 0 && selling_rate - batch_mrp > TRACE;
    const isSet = former?.is_usual_rate === false;
    const isResized = batch_primary_pack !== former?.batch_primary_pack;
    const least = isSet ? former.shop_rate : batch.least_unit_rate * batch_primary_pack;
    const isCheaper = (isResized || shop_rate !== former.shop_rate) && least - shop_rate > TRACE;
    if (isCheaper || (isSet && isResized) || (isAboveMrp && !(former && former.batch_mrp <= batch_mrp))) {
      refused.push(`${name} cannot sell for less than ${rupees(Math.max(shop_rate, least))}`);
    }
    if (isAboveMrp) return `${name} would sell for ${rupees(selling_rate)} with GST, more than its MRP of ${rupees(batch_mrp)}`;
    const isUntold = batch.quantity > 0 && former && !former.told.includes(shop_rate);
    return isUntold ? `${name} would sell for ${rupees(shop_rate)} instead of ${rupees(former.shop_rate)}` : [];
  });
  if (!isLocked || refused.length === 0) return doubts;
  // A phone shows only the beginning where there are many.
  const reason = 'With locked discounts no batch gets a lower price or MRP, nor other packs. The Owner can change it';
  throw new Refusal([reason, ...refused].join('. '), 403);
}
