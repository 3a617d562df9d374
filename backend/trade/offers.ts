import { productsOf } from '../areas/medicines.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { isRetailShop, showsSoldOut } from './sales.ts';
import { withStockFigures } from './stockFigures.ts';

type Order = 'FIFO' | 'LIFO' | undefined;

type OfferedBatch = {
  batch_id: number;
  batch_no: string;
  batch_primary_pack: number;
  is_expired: boolean;
  quantity: number;
  available_for_sale: number;
  number_of_packs: number;
  loose_units: number;
};

/** For whom a sale is. */
export type Buyer = { customer_id?: number | null; patient_id?: number | null };

type Range = { min_sale_discount: number; max_sale_discount: number };
type Priced = Range & { batch_mrp: number; batch_sale_rate: number };

/** A discount as far as the product allows it. */
export const withinRange = (discount: number, { min_sale_discount, max_sale_discount }: Range) =>
  Math.min(Math.max(discount, min_sale_discount), max_sale_discount || 100);

/** What the shop gives a patient, else his customer, on everything; in percent. */
const discountOf = (records: Records, business_id: number, { customer_id, patient_id }: Buyer) =>
  records.row<{ discount: number }>(
    `SELECT coalesce(nullif((SELECT patient_discount FROM patients p WHERE p.customer_id = c.customer_id AND patient_id = ?), 0),
       customer_discount, 0) AS discount FROM customers c WHERE customer_id = ? AND business_id = ?`,
    patient_id ?? 0,
    customer_id ?? 0,
    business_id,
  )?.discount ?? 0;

/** The buyer's discount as far as the product allows it, where he pays less with it than anybody would. */
function bestDiscount({ batch_mrp, batch_sale_rate, ...range }: Priced, usual: number, buyers: number) {
  const discount = withinRange(buyers, range);
  const usualRate = usual > 0 ? batch_mrp * (1 - usual / 100) : batch_sale_rate;
  return buyers > 0 && batch_mrp * (1 - discount / 100) < usualRate ? discount : usual;
}

/**
 * The batches of an item, the one that a sale proposes first. What `sale_id` has taken is there for it to bill again, also
 * from a batch deleted since; the discount of the item, else of its category, comes with the batches, or a better one that
 * a pharmacy gives the buyer.
 */
export function offeredBatches(
  records: Records,
  business_id: number,
  stock_id: number,
  order: Order,
  sale_id?: number | null,
  buyer: Buyer = {},
) {
  const isRetailer = isRetailShop(records, business_id);
  const buyersDiscount = isRetailer ? discountOf(records, business_id, buyer) : 0;
  return records
    .rows<OfferedBatch & Priced & { own: number; stock_item_discount: number; category_discount: number }>(
      `SELECT b.*, 1 AS is_in_stock, stock_item_discount, coalesce(category_discount, 0) AS category_discount,
         min_sale_discount, max_sale_discount, coalesce((SELECT -sum(units) FROM stock_movements m
           WHERE m.batch_id = b.batch_id AND document_kind = 'sale' AND document_id = ?), 0) AS own
       FROM batch_details b JOIN stocks USING (stock_id) LEFT JOIN stock_categories USING (business_stock_category_id)
       WHERE b.stock_id = ? AND b.business_id = ? AND (NOT b.is_deleted OR quantity <> 0 OR own <> 0)
       ORDER BY quantity + own <= 0, is_expired, b.is_deleted, batch_expiry_date ${order === 'LIFO' ? 'DESC' : ''}, batch_id`,
      sale_id,
      stock_id,
      business_id,
    )
    .map(({ own, stock_item_discount, category_discount, ...batch }) => {
      // That of a whole category makes nothing dearer than the shop sells it.
      const ofCategory = isRetailer ? bestDiscount(batch, 0, category_discount) : category_discount;
      const discount = bestDiscount(batch, stock_item_discount || ofCategory, buyersDiscount);
      return {
        ...batch,
        is_stock_in_out: batch.quantity + own > 0,
        available_for_sale: batch.available_for_sale + (isRetailer ? own : own / batch.batch_primary_pack),
        ...(discount > 0 && { sale_transaction_item_discount: discount }),
      };
    });
}

type Wanted = { batch_id: number; qty_packs: number; qty_units: number; billed: number; free: number };

/** A quantity as it counts in a batch: loose units of a pharmacy, packs of a distributor. */
const quantityOf = ({ qty_packs, qty_units, billed, free }: Wanted, pack: number, isRetailer: boolean) =>
  isRetailer ? qty_packs * pack + qty_units : billed + free;

/** What the open bill takes of a batch. */
const takenOf = ({ batch_id, batch_primary_pack }: OfferedBatch, existing: Wanted[], isRetailer: boolean) =>
  existing.reduce((sum, line) => (line.batch_id === batch_id ? sum + quantityOf(line, batch_primary_pack, isRetailer) : sum), 0);

/**
 * Spreads a quantity over the batches of an item: first from the one asked for, then in the given order. A batch that the
 * bill has already comes with the whole quantity that the bill takes of it then, on however many lines.
 */
export function allocate(
  records: Records,
  business_id: number,
  order: Order,
  wanted: Wanted,
  existing: Wanted[],
  sale_id?: number | null,
) {
  // It can be deleted by now, and the only one.
  const asked = records.row<{ stock_id: number; batch_primary_pack: number; is_loose_billing_disabled: boolean }>(
    'SELECT stock_id, batch_primary_pack, is_loose_billing_disabled FROM batches JOIN stocks USING (stock_id) WHERE batch_id = ? AND business_id = ?',
    wanted.batch_id,
    business_id,
  );
  if (!asked) throw new Refusal('batch_id must be a batch of this business');
  const isRetailer = isRetailShop(records, business_id);
  const batches = offeredBatches(records, business_id, asked.stock_id, order, sale_id);
  const isAsked = ({ batch_id }: OfferedBatch) => batch_id === wanted.batch_id;
  const inOrder = [...batches.filter(isAsked), ...batches.filter((batch) => !isAsked(batch) && !batch.is_expired)];
  let left = quantityOf(wanted, asked.batch_primary_pack, isRetailer);
  let billedLeft = wanted.billed;
  const shares = inOrder.flatMap((batch) => {
    const pack = batch.batch_primary_pack;
    const taken = takenOf(batch, existing, isRetailer);
    const free = Math.min(left, batch.available_for_sale - taken);
    // Some products leave the shop in whole packs only.
    const least = isRetailer && asked.is_loose_billing_disabled ? pack : 1;
    const share = Math.floor(free / least) * least;
    if (share <= 0) return [];
    left -= share;
    if (isRetailer) {
      const units = taken + share;
      return { ...batch, qty_packs: Math.floor(units / pack), qty_units: units % pack };
    }
    const billed = Math.min(billedLeft, share);
    billedLeft -= billed;
    const billedBefore = existing.reduce((sum, line) => (line.batch_id === batch.batch_id ? sum + line.billed : sum), 0);
    return {
      ...batch,
      sale_transaction_quantity: billedBefore + billed,
      sale_transaction_free_quantity: taken - billedBefore + share - billed,
    };
  });
  if (left > 0) {
    const pack = isRetailer ? asked.batch_primary_pack : 1;
    const there = quantityOf(wanted, pack, isRetailer) - left;
    const units = there % pack ? ` and ${there % pack} units` : '';
    throw new Refusal(`Not enough stock: there are ${Math.floor(there / pack)} packs${units}`);
  }
  return shares;
}

/** One pack of the product with a code, from the batch to be sold first, of which the open bill has not taken all. */
export function scannedPack(
  records: Records,
  business_id: number,
  medicineIds: number[],
  existing: Wanted[],
  buyer: Buyer,
  sale_id?: number,
) {
  const [product] = withStockFigures(records, productsOf(records, business_id, medicineIds));
  if (!product) throw new Refusal('No Product Found');
  const batches = product.stock_id === null ? [] : offeredBatches(records, business_id, product.stock_id, 'FIFO', sale_id, buyer);
  const inStock = batches.filter(({ is_stock_in_out }) => is_stock_in_out);
  const isRetailer = isRetailShop(records, business_id);
  const sellable = inStock.filter(({ is_expired }) => !is_expired);
  const leftOf = (offered: OfferedBatch) => offered.available_for_sale - takenOf(offered, existing, isRetailer);
  const batch =
    sellable.find((offered) => leftOf(offered) >= (isRetailer ? offered.batch_primary_pack : 1)) ??
    sellable.find((offered) => leftOf(offered) > 0) ??
    (showsSoldOut(records, business_id) ? sellable[0] : undefined);
  if (!batch) {
    const allocation_status = sellable.length === 0 && inStock.length > 0 ? `${product.medicine_name} is expired` : `${product.medicine_name} is out of stock`;
    return { batches: [], allocation_status };
  }
  return {
    batches: [
      {
        ...product,
        ...batch,
        stock_qty_packs: batch.number_of_packs,
        stock_qty_units: batch.loose_units,
        qty_packs: 1,
        qty_units: 0,
      },
    ],
    allocation_status: `${product.medicine_name} added`,
  };
}
