import { today } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { productsOf } from './medicines.ts';

const SHOWN = 12;
const SOON = 90;

/** Whole product records, each with what its own row adds. */
function withProducts<Row extends { medicine_id: number }>(records: Records, business_id: number, rows: Row[]) {
  const products = productsOf(records, business_id, [...new Set(rows.map(({ medicine_id }) => medicine_id))]);
  const byId = new Map(products.map((product) => [product.medicine_id, product]));
  return rows.map((row) => ({ ...byId.get(row.medicine_id), ...row }));
}

export const homeStocks: Area = {
  // What sold most in the last 30 days and has less left than was sold.
  'node app/dashboard/get_fast_moving_stocks': forBusiness({}, (_, { records, login: { business_id } }) => ({
    fast_moving_stocks: withProducts(
      records,
      business_id,
      records.rows<{ medicine_id: number }>(
        `SELECT medicine_id, sold AS qty_sold, in_stock AS stock_qty_units,
           100.0 * in_stock / (in_stock + sold) AS current_qty_percent
         FROM (
           SELECT medicine_id, stock_id, coalesce(sum(sold), 0) AS sold, sum(max(quantity, 0)) AS in_stock
           FROM stocks JOIN batches USING (stock_id) LEFT JOIN (
             SELECT batch_id, -sum(units) AS sold FROM stock_movements
             WHERE document_kind = 'sale' AND moved_on >= ? GROUP BY batch_id
           ) USING (batch_id) WHERE business_id = ? GROUP BY stock_id
         ) WHERE sold > in_stock ORDER BY sold DESC, medicine_id LIMIT ${SHOWN}`,
        today(30),
        business_id,
      ),
    ),
  })),

  // A batch expires with the last day of its month.
  'python stock/get_expiring_stocks': forBusiness({}, (_, { records, login: { business_id } }) => ({
    expiring_stocks: withProducts(
      records,
      business_id,
      records.rows<{ medicine_id: number }>(
        `SELECT medicine_id, batch_id, batch_no, batch_mrp AS mrp, quantity / batch_primary_pack AS batch_balance_packs,
           quantity % batch_primary_pack AS batch_balance_units,
           CAST(julianday(batch_expiry_date, '+1 month', '-1 day') - julianday(?) AS INTEGER) AS expiry_int
         FROM batches JOIN stocks USING (stock_id)
         WHERE business_id = ? AND quantity > 0 AND expiry_int <= ${SOON}
         ORDER BY expiry_int < 0, expiry_int, batch_id LIMIT ${SHOWN}`,
        today(),
        business_id,
      ),
    ),
  })),
};
