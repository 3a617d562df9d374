/*
 * Builds three product lists for the business that is logged in: what sells faster than its stock
 * lasts, which batches expire, and what is popular from one company. The first two pick rows in
 * SQL and pass them to withProducts, which lays each row over the full product record. The third
 * lets listPage filter, sort and cut the page, then reads the full records for the ids it got. The
 * filter group and sorts it uses are the same objects that popularChoices offers, so what is
 * offered and what is applied stay in step.
 */
import { today } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { record, text, wholeNumber } from '../fields.ts';
import { listPage, offerChoices, type FilterGroup, type Sort } from '../listing.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { productRecords } from '../trade/stockFigures.ts';

/**
 * The expiring list gives half of this to each of its two queries, 6 and 6, so keep it even: an
 * odd number would put a fraction into LIMIT.
 */
const SHOWN = 12;
/**
 * Days ahead that still count as expiring, the 90th included.
 */
const SOON = 90;

/**
 * The conditions use units and stock_id as get_popular_stocks selects them. Each product meets
 * exactly one: units is null without batches, which coalesce counts as 0, and a product without
 * stock_id has no units to sum.
 */
const popularFilters: FilterGroup = {
  alias: '',
  options: [
    { alias: 'In Stock', condition: 'units > 0' },
    { alias: 'Stock Out', condition: 'stock_id IS NOT NULL AND coalesce(units, 0) <= 0' },
    { alias: 'Not In Stock', condition: 'stock_id IS NULL' },
  ],
};
/**
 * Margin is highest where the price is the smallest share of the MRP, so the ratio sorts upwards:
 * 80 of 100 comes before 90 of 100.
 */
const popularSorts: Sort[] = [
  { alias: 'Margin - High to Low', order: 'price_to_retailer / mrp' },
  { alias: 'MRP - Low to High', order: 'mrp' },
  { alias: 'MRP - High to Low', order: 'mrp DESC' },
  { alias: 'Name - A to Z', order: 'medicine_name' },
];

/** The choices for a brand's products: a plain list, without groups. */
export function popularChoices() {
  // One group goes in, so the first group that comes back is the whole list of filters.
  const { groups, sort_filters } = offerChoices([popularFilters], popularSorts);
  return { generic_filters: groups[0].filter_options, sort_filters };
}

/** Whole product records, each with what its own row adds. */
function withProducts<Row extends { medicine_id: number }>(records: Records, business_id: number, rows: Row[]) {
  // Several expiring batches can belong to one product, so each id is asked for once.
  const products = productRecords(records, business_id, [...new Set(rows.map(({ medicine_id }) => medicine_id))]);
  const byId = new Map(products.map((product) => [product.medicine_id, product]));
  // The row is spread last, so its values win over product fields of the same name. The order of
  // the rows is kept, and a row without a product record stays as it is.
  return rows.map((row) => ({ ...byId.get(row.medicine_id), ...row }));
}

/**
 * For fast movers, sales are negative movements, hence the minus, and a batch below zero counts as
 * 0. With 30 sold and 10 left, current_qty_percent is 100 * 10 / 40 = 25; sold > in_stock keeps
 * the divisor above 0. For expiry, is_expired takes one day off, so on the day the difference is 0
 * a batch marked expired gets -1 and joins the first query, while another gets 0 and joins the
 * second.
 */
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

  // A batch expires with the last day of its month, which is still one to sell it, as its product's sheet counts.
  'python stock/get_expiring_stocks': forBusiness({}, (_, { records, login: { business_id } }) => ({
    expiring_stocks: withProducts(
      records,
      business_id,
      // Some of what has expired, the latest first, and some of what comes next.
      [`< 0 ORDER BY expiry_int DESC`, `BETWEEN 0 AND ${SOON} ORDER BY expiry_int`].flatMap((expiring) =>
        records.rows<{ medicine_id: number }>(
          `SELECT medicine_id, batch_id, batch_no, quantity / batch_primary_pack AS batch_balance_packs,
             quantity % batch_primary_pack AS batch_balance_units,
             CAST(julianday(batch_expiry_date, '+1 month') - julianday(?) AS INTEGER) - is_expired AS expiry_int
           FROM shelf_batches
           WHERE business_id = ? AND quantity > 0 AND expiry_int ${expiring}, batch_id LIMIT ${SHOWN / 2}`,
          today(),
          business_id,
        ),
      ),
    ),
  })),

  'python stock/get_popular_stocks': forBusiness(
    { medicine_company_id: wholeNumber, page_no: wholeNumber, search_text: text, stock_filter: record, sort_filter: record },
    ({ medicine_company_id, stock_filter, ...asked }, { records, login: { business_id } }) => {
      // The company is looked up for everyone, but its products are counted for this business, so
      // a company with none still gives a row, with 0.
      const company = records.row<{ medicine_company_name: string; product_count: number }>(
        `SELECT medicine_company_name, (SELECT count(*) FROM products p WHERE p.business_id = ?
           AND p.medicine_company_id = c.medicine_company_id) AS product_count
         FROM medicine_companies c WHERE medicine_company_id = ?`,
        business_id,
        medicine_company_id,
      );
      if (!company) throw new Refusal('medicine_company_id must be a company');
      // Never sold products have no times_sold and come last, as SQLite puts nulls at the end of a
      // descending order. The closing medicine_id settles ties, so that a product does not move
      // between pages. The single stock_filter is wrapped as the one group that listPage is given.
      const page = listPage<{ medicine_id: number }>(
        records,
        {
          select: `medicine_id FROM (SELECT *, (SELECT sum(quantity) FROM batches b WHERE b.stock_id = products.stock_id)
            AS units FROM products)
            LEFT JOIN (SELECT medicine_id, count(*) AS times_sold FROM sale_lines JOIN batches USING (batch_id)
            JOIN stocks USING (stock_id) GROUP BY medicine_id) USING (medicine_id)`,
          condition: 'business_id = ? AND medicine_company_id = ?',
          values: [business_id, medicine_company_id],
          searched: ['medicine_name'],
          // By how often any shop has sold them.
          order: 'times_sold DESC, medicine_name, medicine_id',
          groups: [popularFilters],
          sorts: popularSorts,
        },
        { ...asked, filters: [{ filter_alias: popularFilters.alias, filter_options: [stock_filter] }] },
      );
      const products = productRecords(
        records,
        business_id,
        page.map(({ medicine_id }) => medicine_id),
      );
      // A price of 80 at an MRP of 100 gives a margin of 20. If either is missing or 0 the margin
      // is 0, which also avoids dividing by 0.
      return {
        company_stats: company,
        popular_stocks: products.map((product) => ({
          ...product,
          purchase_transaction_rate: product.price_to_retailer,
          margin: product.mrp && product.price_to_retailer ? 100 * (1 - product.price_to_retailer / product.mrp) : 0,
        })),
      };
    },
  ),
};
