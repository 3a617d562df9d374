import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rounded } from './billAmounts.ts';
import type { Writer } from './payments.ts';
import { permissionMap } from './permissions.ts';
import { isRetailShop } from './shop.ts';
import { rupees } from './wholes.ts';

/** Whose discounts are locked sets no selling price, and lowers none. */
export const isPriceLocked = (records: Records, writer: Writer) => permissionMap(records, writer).is_sale_discount_locked;

type Rates = { batch_sale_rate: number | null; batch_price_to_retailer: number | null };
type Entered = { medicine_id: number; batch_mrp: number; batch_primary_pack: number | null };
type Product = { shop_part: number; least_unit_rate: number; medicine_primary_pack: number };

/** What such a user sells a batch for: a known one as so far, a new one for the usual part of its MRP, and for no less than others. */
export function shopRate(records: Records, business_id: number, batch: Entered, known?: Partial<Rates>): Partial<Rates> {
  const rate = isRetailShop(records, business_id) ? 'batch_sale_rate' : 'batch_price_to_retailer';
  if (known) return { [rate]: known[rate] };
  const product = records.row<Product>('SELECT * FROM products WHERE medicine_id = ? AND business_id = ?', batch.medicine_id, business_id);
  if (!product) return {};
  const least = product.least_unit_rate * (batch.batch_primary_pack ?? product.medicine_primary_pack);
  return { [rate]: rounded(Math.max(product.shop_part * batch.batch_mrp, least)) };
}

type Priced = { batch_id: number; medicine_name: string; batch_no: string } &
  Record<'batch_primary_pack' | 'batch_mrp' | 'shop_rate' | 'selling_rate' | 'quantity', number>;

/** What the shop sells each batch for. Its user may add to `told` what else the phone has shown. */
export const pricesOf = (records: Records, batchIds: (number | undefined)[]) =>
  new Map(
    records
      .rows<Priced>(
        'SELECT * FROM shelf_batches JOIN medicines USING (medicine_id) WHERE batch_id IN (SELECT value FROM json_each(?))',
        JSON.stringify(batchIds),
      )
      .map((batch) => [batch.batch_id, { ...batch, told: [batch.shop_rate] }]),
  );

/**
 * Doubts whether the shop may sell these batches for what it does by now, and whether it should, where nobody was told. The MRP is
 * with GST, a distributor's price is not, and can come to a trace of a paisa more.
 */
export const priceDoubts = (records: Records, isLocked: boolean, batchIds: (number | undefined)[], before: ReturnType<typeof pricesOf>) =>
  Array.from(pricesOf(records, batchIds).values()).flatMap((batch) => {
    const { batch_mrp, shop_rate, selling_rate } = batch;
    const former = before.get(batch.batch_id);
    const name = `${batch.medicine_name}, batch ${batch.batch_no},`;
    const isAboveMrp = batch_mrp > 0 && selling_rate - batch_mrp > 0.0095;
    const isCheaper = former && shop_rate / batch.batch_primary_pack < former.shop_rate / former.batch_primary_pack;
    if (isLocked && (isCheaper || (isAboveMrp && !(former && former.batch_mrp <= batch_mrp)))) {
      const told = `${name} sells for ${rupees((former ?? batch).shop_rate)}`;
      throw new Refusal(`${told}. With locked discounts no unit gets cheaper, and no MRP lower than that. The Owner can change it`, 403);
    }
    if (isAboveMrp) return `${name} would sell for ${rupees(selling_rate)} with GST, more than its MRP of ${rupees(batch_mrp)}`;
    const isUntold = batch.quantity > 0 && former && !former.told.includes(shop_rate);
    return isUntold ? `${name} would sell for ${rupees(shop_rate)} instead of ${rupees(former.shop_rate)}` : [];
  });
