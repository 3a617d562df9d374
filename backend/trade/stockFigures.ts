import { productsOf } from '../areas/medicines.ts';
import type { Records } from '../records.ts';

const NOTHING = {
  stock_qty: 0, number_of_packs: 0, loose_units: 0, stock_qty_packs: 0, stock_qty_units: 0,
  non_expired_batch_count: 0, expired_batches_count: 0, expired_qty: 0, expired_qty_packs: 0,
};

/**
 * Products with what there is of them. Their expiry and prices are those of the batch that is sold first; only where all
 * have expired, of an expired one. Rows and records of the application read the quantities under two pairs of names.
 */
export function withStockFigures<Product extends { stock_id: number | null }>(records: Records, products: Product[]) {
  const stockIds = JSON.stringify(products.flatMap(({ stock_id }) => stock_id ?? []));
  const figures = records.rows<{ stock_id: number }>(
    `SELECT stock_id, sum(quantity) AS stock_qty,
       sum(quantity) / medicine_primary_pack AS number_of_packs, sum(quantity) % medicine_primary_pack AS loose_units,
       sum(quantity) / medicine_primary_pack AS stock_qty_packs, sum(quantity) % medicine_primary_pack AS stock_qty_units,
       count(*) FILTER (WHERE quantity > 0 AND NOT is_expired) AS non_expired_batch_count,
       count(*) FILTER (WHERE quantity > 0 AND is_expired) AS expired_batches_count,
       coalesce(sum(quantity) FILTER (WHERE quantity > 0 AND is_expired), 0) AS expired_qty,
       coalesce(sum(quantity) FILTER (WHERE quantity > 0 AND is_expired) / medicine_primary_pack, 0) AS expired_qty_packs,
       min(is_expired) FILTER (WHERE quantity > 0) = 1 AS is_expired,
       max(batch_mrp) AS stock_mrp
     FROM shelf_batches WHERE stock_id IN (SELECT value FROM json_each(?)) GROUP BY stock_id`,
    stockIds,
  );
  const first = records.rows<{ stock_id: number }>(
    `SELECT stock_id, batch_expiry_date, batch_expiry_date AS earliest_expiry_dt,
       strftime('%m/', batch_expiry_date) || substr(batch_expiry_date, 3, 2) AS earliest_expiry, batch_mrp AS mrp,
       batch_mrp AS stock_mrp, batch_net_purchase_rate, batch_purchase_rate, batch_net_rate, batch_sale_rate,
       batch_price_to_retailer, CASE business_type_id WHEN 1 THEN price_to_retailer ELSE batch_price_to_retailer END
         AS price_to_retailer
     FROM (SELECT *, row_number() OVER (PARTITION BY stock_id ORDER BY is_expired, batch_expiry_date, batch_id) AS place
       FROM shelf_batches WHERE quantity > 0 AND stock_id IN (SELECT value FROM json_each(?)))
     JOIN businesses USING (business_id) JOIN medicines USING (medicine_id) WHERE place = 1`,
    stockIds,
  );
  const byId = new Map(figures.map((figure) => [figure.stock_id, figure]));
  for (const batch of first) byId.set(batch.stock_id, { ...byId.get(batch.stock_id), ...batch });
  return products.map((product) => ({ ...product, ...(product.stock_id !== null && (byId.get(product.stock_id) ?? NOTHING)) }));
}

/** Whole product records, as every screen that leads to the product's sheet needs them. */
export const productRecords = (records: Records, business_id: number, medicineIds: number[]) =>
  withStockFigures(records, productsOf(records, business_id, medicineIds));
