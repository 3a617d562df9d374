import { productsOf } from '../areas/medicines.ts';
import type { Records } from '../records.ts';

const NOTHING = {
  stock_qty: 0, number_of_packs: 0, loose_units: 0, stock_qty_packs: 0, stock_qty_units: 0,
  non_expired_batch_count: 0, expired_batches_count: 0, expired_qty: 0, expired_qty_packs: 0,
};

/**
 * Products with what there is of them and what it costs. Rows and records of the application read the quantities under
 * two pairs of names.
 */
export function withStockFigures<Product extends { stock_id: number | null }>(records: Records, products: Product[]) {
  const figures = records.rows<{ stock_id: number }>(
    `SELECT stock_id, sum(quantity) AS stock_qty,
       sum(quantity) / medicine_primary_pack AS number_of_packs, sum(quantity) % medicine_primary_pack AS loose_units,
       sum(quantity) / medicine_primary_pack AS stock_qty_packs, sum(quantity) % medicine_primary_pack AS stock_qty_units,
       count(*) FILTER (WHERE quantity > 0 AND NOT is_expired) AS non_expired_batch_count,
       count(*) FILTER (WHERE quantity > 0 AND is_expired) AS expired_batches_count,
       coalesce(sum(quantity) FILTER (WHERE quantity > 0 AND is_expired), 0) AS expired_qty,
       coalesce(sum(quantity) FILTER (WHERE quantity > 0 AND is_expired) / medicine_primary_pack, 0) AS expired_qty_packs,
       min(is_expired) FILTER (WHERE quantity > 0) = 1 AS is_expired,
       min(batch_expiry_date) FILTER (WHERE quantity > 0) AS batch_expiry_date,
       min(batch_expiry_date) FILTER (WHERE quantity > 0) AS earliest_expiry_dt,
       strftime('%m/', min(batch_expiry_date) FILTER (WHERE quantity > 0))
         || substr(min(batch_expiry_date) FILTER (WHERE quantity > 0), 3, 2) AS earliest_expiry,
       max(batch_mrp) AS stock_mrp
     FROM shelf_batches WHERE stock_id IN (SELECT value FROM json_each(?)) GROUP BY stock_id`,
    JSON.stringify(products.flatMap(({ stock_id }) => stock_id ?? [])),
  );
  const byId = new Map(figures.map((figure) => [figure.stock_id, figure]));
  return products.map((product) => ({ ...product, ...(product.stock_id !== null && (byId.get(product.stock_id) ?? NOTHING)) }));
}

/** Whole product records, as every screen that leads to the product's sheet needs them. */
export const productRecords = (records: Records, business_id: number, medicineIds: number[]) =>
  withStockFigures(records, productsOf(records, business_id, medicineIds));
