import type { Records } from '../records.ts';
import { withOwnGoods } from './askingBill.ts';
import { productsOf } from './products.ts';

const NOTHING = {
  stock_qty: 0,
  number_of_packs: 0,
  loose_units: 0,
  stock_qty_packs: 0,
  stock_qty_units: 0,
  non_expired_batch_count: 0,
  expired_batches_count: 0,
  expired_qty: 0,
  expired_qty_packs: 0,
};

const SHELF = `(SELECT *, quantity + coalesce(own, 0) AS there FROM shelf_batches LEFT JOIN (
  SELECT batch_id, -sum(units) AS own FROM stock_movements WHERE document_kind = 'sale' AND document_id = ?2 GROUP BY batch_id
) USING (batch_id))`;

/**
 * Products with what there is of them. Their expiry and prices are those of the batch that is sold first; only where all
 * have expired, of an expired one. Rows and records of the application read the quantities under two pairs of names.
 * What the sale that asks has taken is there for it to bill again.
 */
export function withStockFigures<Product extends { stock_id: number | null }>(
  records: Records,
  products: Product[],
  sale_id?: number,
) {
  const stockIds = JSON.stringify(products.flatMap(({ stock_id }) => stock_id ?? []));
  const figures = records.rows<{ stock_id: number }>(
    `SELECT stock_id, sum(there) AS stock_qty,
       sum(there) / medicine_primary_pack AS number_of_packs, sum(there) % medicine_primary_pack AS loose_units,
       sum(there) / medicine_primary_pack AS stock_qty_packs, sum(there) % medicine_primary_pack AS stock_qty_units,
       count(*) FILTER (WHERE there > 0 AND NOT is_expired) AS non_expired_batch_count,
       count(*) FILTER (WHERE there > 0 AND is_expired) AS expired_batches_count,
       coalesce(sum(there) FILTER (WHERE there > 0 AND is_expired), 0) AS expired_qty,
       coalesce(sum(there) FILTER (WHERE there > 0 AND is_expired) / medicine_primary_pack, 0) AS expired_qty_packs,
       min(is_expired) FILTER (WHERE there > 0) = 1 AS is_expired,
       max(batch_mrp) AS stock_mrp
     FROM ${SHELF} WHERE stock_id IN (SELECT value FROM json_each(?1)) GROUP BY stock_id`,
    stockIds,
    sale_id,
  );
  const first = records.rows<{ stock_id: number }>(
    `SELECT stock_id, batch_expiry_date, batch_expiry_date AS earliest_expiry_dt,
       strftime('%m/', batch_expiry_date) || substr(batch_expiry_date, 3, 2) AS earliest_expiry, batch_mrp AS mrp,
       batch_mrp AS stock_mrp, batch_net_purchase_rate, batch_purchase_rate, batch_net_rate, batch_sale_rate,
       batch_price_to_retailer, CASE business_type_id WHEN 1 THEN price_to_retailer ELSE batch_price_to_retailer END
         AS price_to_retailer
     FROM (SELECT *, row_number() OVER (PARTITION BY stock_id ORDER BY is_expired, batch_expiry_date, batch_id) AS place
       FROM ${SHELF} WHERE there > 0 AND stock_id IN (SELECT value FROM json_each(?1)))
     JOIN businesses USING (business_id) JOIN medicines USING (medicine_id) WHERE place = 1`,
    stockIds,
    sale_id,
  );
  const byId = new Map(figures.map((figure) => [figure.stock_id, figure]));
  for (const batch of first) byId.set(batch.stock_id, { ...byId.get(batch.stock_id), ...batch });
  const figured = products.map((product) => ({
    ...product,
    ...(product.stock_id !== null && (byId.get(product.stock_id) ?? NOTHING)),
  }));
  return withOwnGoods(records, figured, sale_id);
}

/** Whole product records, as every screen that leads to the product's sheet needs them. */
export const productRecords = (records: Records, business_id: number, medicineIds: number[], sale_id?: number) =>
  withStockFigures(records, productsOf(records, business_id, medicineIds), sale_id);
