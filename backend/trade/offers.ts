import type { Records } from '../records.ts';
import { billedNow } from './customers.ts';
import { isRetailShop } from './shop.ts';

export type Order = 'FIFO' | 'LIFO' | undefined;

export type OfferedBatch = {
  batch_id: number;
  batch_no: string;
  batch_primary_pack: number;
  batch_expiry_date: string;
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
function discountOf(records: Records, business_id: number, buyer: Buyer) {
  const { customer_id, patient_id } = billedNow(records, {
    customer_id: buyer.customer_id ?? 0,
    patient_id: buyer.patient_id ?? 0,
  });
  const found = records.row<{ discount: number }>(
    `SELECT coalesce((SELECT patient_discount FROM patients p WHERE p.customer_id = c.customer_id AND patient_id = ?),
       customer_discount, 0) AS discount FROM customers c WHERE customer_id = ? AND business_id = ?`,
    patient_id,
    customer_id,
    business_id,
  );
  return found?.discount ?? 0;
}

/** The buyer's discount as far as the product allows it, where he pays less with it than anybody would. */
function bestDiscount({ batch_mrp, batch_sale_rate, ...range }: Priced, usual: number, buyers: number) {
  const discount = withinRange(buyers, range);
  const usualRate = usual > 0 ? batch_mrp * (1 - usual / 100) : batch_sale_rate;
  return buyers > 0 && batch_mrp * (1 - discount / 100) < usualRate ? discount : usual;
}

type Asked = { stock_id: number } | { batch_ids: unknown[] };

/**
 * The batches of an item, or some others, the one that a sale proposes first. What `sale_id` has taken is there for it to bill
 * again, also from a batch deleted since; the discount of the item, else of its category, comes with the batches, or a better
 * one of the buyer.
 */
export function offeredBatches(
  records: Records,
  business_id: number,
  asked: Asked,
  order: Order,
  sale_id?: number | null,
  buyer: Buyer = {},
) {
  const isOfStock = 'stock_id' in asked;
  const isRetailer = isRetailShop(records, business_id);
  const buyersDiscount = discountOf(records, business_id, buyer);
  return records
    .rows<OfferedBatch & Priced & { own: number; stock_item_discount: number; category_discount: number }>(
      `SELECT b.*, 1 AS is_in_stock, stock_item_discount, coalesce(category_discount, 0) AS category_discount,
         min_sale_discount, max_sale_discount, coalesce((SELECT -sum(units) FROM stock_movements m
           WHERE m.batch_id = b.batch_id AND document_kind = 'sale' AND document_id = ?), 0) AS own
       FROM batch_details b JOIN stocks USING (stock_id) LEFT JOIN stock_categories USING (business_stock_category_id)
       WHERE ${isOfStock ? 'b.stock_id = ?' : 'b.batch_id IN (SELECT value FROM json_each(?))'} AND b.business_id = ? AND (NOT b.is_deleted OR quantity <> 0 OR own <> 0)
       ORDER BY quantity + own <= 0, is_expired, b.is_deleted, batch_expiry_date ${order === 'LIFO' ? 'DESC' : ''}, batch_id`,
      sale_id,
      isOfStock ? asked.stock_id : JSON.stringify(asked.batch_ids),
      business_id,
    )
    .map(({ own, stock_item_discount, category_discount, ...batch }) => {
      // A distributor gives each on his price to retailer, whatever the MRP.
      const full = isRetailer ? batch : { ...batch, batch_sale_rate: batch.batch_mrp };
      // That of a whole category makes nothing dearer than the shop sells it.
      const discount = bestDiscount(full, stock_item_discount || bestDiscount(full, 0, category_discount), buyersDiscount);
      return {
        ...batch,
        is_stock_in_out: batch.quantity + own > 0,
        available_for_sale: batch.available_for_sale + (isRetailer ? own : own / batch.batch_primary_pack),
        ...(discount > 0 && { sale_transaction_item_discount: discount }),
      };
    });
}
