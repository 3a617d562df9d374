import { withAsRead } from '../asRead.ts';
import { deleteBatch, today } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, calendarDate, nullable, oneOf, optional, record, wholeNumber } from '../fields.ts';
import { dateText, PAGE_SIZE } from '../listing.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { soldUnits } from '../tables/sales.ts';
import { netRateOf } from '../tables/views.ts';
import { batchForm } from '../trade/batches.ts';
import { isRetailShop } from '../trade/shop.ts';
import { productRecords } from '../trade/stockFigures.ts';
import { substitutesOf } from '../trade/substitutes.ts';

type Row = Record<string, unknown>;
type Asked = {
  medicine_id: number;
  district_id: number | null;
  from_date: string;
  to_date: string;
  show_zero_qty_batches: boolean;
  is_in_stock: boolean;
  page_no: number;
};
type Tab = (records: Records, business_id: number, asked: Asked) => object[];

const page = (page_no: number) => `LIMIT ${PAGE_SIZE} OFFSET ${(page_no - 1) * PAGE_SIZE}`;

const stockIdOf = (records: Records, business_id: number, medicine_id: number) =>
  records.row<{ stock_id: number }>(
    'SELECT stock_id FROM stocks WHERE business_id = ? AND medicine_id = ?',
    business_id,
    medicine_id,
  )?.stock_id;

const batches: Tab = (records, business_id, { medicine_id, show_zero_qty_batches, page_no }) =>
  records
    .rows<Row>(
      `SELECT *, 1 AS is_in_stock, quantity > 0 AS is_stock_in_out FROM shelf_batches
     WHERE business_id = ? AND medicine_id = ? AND (quantity <> 0 OR ?)
     ORDER BY quantity <= 0, is_expired, batch_expiry_date, batch_id ${page(page_no)}`,
      business_id,
      medicine_id,
      show_zero_qty_batches,
    )
    .map((batch) => withAsRead(batchForm, batch));

/** How long a pack can still be sold: until the end of the month on it. */
const EXPIRING_IN = `SELECT CASE
    WHEN months IS NULL THEN NULL
    WHEN expiry < date(day, 'start of month') THEN 'Expired'
    WHEN months > 0 THEN 'in ' || months || ' months'
    ELSE 'in ' || CAST(julianday(expiry, 'start of month', '+1 month') - julianday(day) AS INTEGER) || ' days' END AS text
  FROM (
    SELECT expiry, day, (strftime('%Y', expiry) - strftime('%Y', day)) * 12 + strftime('%m', expiry) - strftime('%m', day)
      + (strftime('%d', day) = '01') AS months
    FROM (SELECT ? AS expiry, ? AS day)
  )`;

const substitutes: Tab = (records, business_id, { medicine_id, is_in_stock, page_no }) => {
  const [own] = productRecords(records, business_id, [medicine_id]) as { composition_id?: number | null }[];
  const found = substitutesOf(records, business_id, own?.composition_id ?? null, medicine_id).substitutes;
  return found
    .filter((product) => !is_in_stock || product.is_stock_in_out)
    .slice((page_no - 1) * PAGE_SIZE, page_no * PAGE_SIZE)
    .map((product) => {
      const cheaper = isRetailShop(records, business_id) ? product.sale_rate_deviation : product.price_to_retailer_deviation;
      return {
        ...product,
        batch_sale_rate: product.sale_rate,
        batch_sale_rate_per_unit: product.sale_rate_per_unit,
        batch_primary_pack: product.medicine_primary_pack,
        expiring_in: records.row<{ text: string | null }>(EXPIRING_IN, product.earliest_expiry_dt ?? null, today())?.text,
        ...(cheaper < 0 && { costlier: cheaper }),
      };
    });
};

const purchases: Tab = (records, business_id, { medicine_id, from_date, to_date, page_no }) =>
  records.rows(
    `SELECT purchase_line_id, p.purchase_id, p.distributor_id, p.distributor_name, distributor_gstin, is_verified, purchase_invoice_date,
       purchase_invoice_no, purchase_type, batch_no, b.batch_expiry_date, l.batch_mrp,
       l.purchase_transaction_rate AS batch_purchase_rate, net_rate AS batch_net_rate,
       purchase_transaction_quantity, nullif(purchase_transaction_free_quantity, 0) AS purchase_transaction_free_quantity,
       CASE WHEN selling_rate > 0 THEN round((1 - net_rate / selling_rate) * 100, 2) END AS margin
     FROM (SELECT l.*, ${netRateOf('l', 'p')} AS net_rate FROM purchase_lines l JOIN purchases p USING (purchase_id)) l
     JOIN purchase_transactions p USING (purchase_id)
     JOIN distributors d ON d.distributor_id = p.distributor_id
     JOIN batch_details b USING (batch_id)
     WHERE p.business_id = ? AND b.medicine_id = ? AND purchase_invoice_date BETWEEN ? AND ?
     ORDER BY purchase_invoice_date DESC, purchase_line_id DESC ${page(page_no)}`,
    business_id,
    medicine_id,
    from_date,
    to_date,
  );

const sales: Tab = (records, business_id, { medicine_id, from_date, to_date, page_no }) => {
  const isRetailer = isRetailShop(records, business_id);
  return records.rows(
    `SELECT *, units / batch_primary_pack AS number_of_packs, nullif(units % batch_primary_pack, 0) AS loose_units,
       CASE WHEN revenue <> 0 THEN round(profit / revenue * 100, 2) END AS profit_percentage
     FROM (
       SELECT sale_line_id, s.sale_id, s.customer_id, s.customer_name, customer_mobile_number, sale_invoice_date, sale_invoice_no,
         sale_type, batch_no, b.batch_expiry_date, l.batch_mrp, b.batch_primary_pack, profit,
         ${isRetailer ? 'sale_transaction_rate' : 'round(sale_transaction_rate * (1 - sale_transaction_item_discount / 100), 2)'}
           AS net_sale_rate,
         sale_transaction_item_discount,
         ${isRetailer ? 'sale_transaction_rate * sale_transaction_quantity' : '(taxable + gst) / 100.0'} AS revenue,
         ${soldUnits} AS units
       FROM sale_lines l JOIN sale_transactions s USING (sale_id)
       JOIN batches b USING (batch_id) JOIN stocks USING (stock_id)
       WHERE s.business_id = ? AND medicine_id = ? AND sale_invoice_date BETWEEN ? AND ?
     ) ORDER BY sale_invoice_date DESC, sale_line_id DESC ${page(page_no)}`,
    business_id,
    medicine_id,
    from_date,
    to_date,
  );
};

/** Whose goods the business knows from the product's maker; most have it. */
const distributors: Tab = (records, business_id, { medicine_id, district_id, page_no }) =>
  records.rows(
    `SELECT d.*, credit_period AS credit_days, concat_ws(', ', nullif(distributor_address_line_1, ''),
         nullif(distributor_address_line_2, ''), district_name, state_name) AS distributor_address,
       (SELECT max(purchase_invoice_date) FROM purchases p WHERE p.distributor_id = d.distributor_id) AS last_updated
     FROM distributor_records d WHERE business_id = ? AND NOT is_deleted AND district_id IS ?
       AND EXISTS (SELECT 1 FROM batches b JOIN products USING (stock_id) WHERE b.distributor_id = d.distributor_id
         AND medicine_company_id = (SELECT medicine_company_id FROM products WHERE business_id = ? AND medicine_id = ?))
     ORDER BY distributor_name, distributor_id ${page(page_no)}`,
    business_id,
    district_id,
    business_id,
    medicine_id,
  );

const TYPE_COLORS = `CASE txn_type WHEN 'Sale' THEN '#2E7D32' WHEN 'Purchase' THEN '#5E35B1'
  WHEN 'Stock Update' THEN '#455A64' ELSE '#B23B00' END`;

/**
 * The balance of a day counts all movements before it, whatever is listed. Within a day goods come in before others leave:
 * a corrected purchase writes its movements anew, and what was sold of it would seem never to have been there.
 */
const movements = (columns: string) =>
  `SELECT ${columns} FROM (
     SELECT *, sum(units) OVER (ORDER BY moved_on, units < 0, movement_id) AS balance FROM stock_timeline WHERE stock_id = ?
   ) WHERE moved_on BETWEEN ? AND ?`;

const timeline: Tab = (records, business_id, { medicine_id, from_date, to_date, page_no }) =>
  records.rows(
    `${movements(`*, ${dateText('moved_on')} AS txn_date, max(units, 0) AS credit, max(-units, 0) AS debit,
       ${TYPE_COLORS} AS txn_type_color`)} ORDER BY moved_on DESC, units >= 0, movement_id DESC ${page(page_no)}`,
    stockIdOf(records, business_id, medicine_id),
    from_date,
    to_date,
  );

const tabs: Record<number, Tab> = { 0: batches, 1: substitutes, 2: purchases, 3: sales, 4: distributors, 5: timeline };

/** Everything about one product of the stock. */
export const stockDetails: Area = {
  'python stock/get_comprehensive_stock_details': forBusiness(
    {
      medicine_id: wholeNumber,
      stock_id: nullable(wholeNumber),
      tab_id: oneOf(0, 1, 2, 3, 4, 5),
      district_id: nullable(wholeNumber),
      from_date: calendarDate,
      to_date: calendarDate,
      show_zero_qty_batches: boolean,
      is_in_stock: boolean,
      page_no: wholeNumber,
    },
    ({ tab_id, ...asked }, { records, login: { business_id } }) => ({ entities: tabs[tab_id](records, business_id, asked) }),
  ),

  'python stock/get_stock_product_details': forBusiness(
    { stock_id: wholeNumber, is_zero_quantity: boolean, view_by_id: oneOf(0, 1) },
    ({ stock_id, is_zero_quantity, view_by_id }, { records, login: { business_id } }) => {
      const all = records.rows<{ is_expired: boolean }>(
        `SELECT *, 1 AS is_in_stock, quantity > 0 AS is_stock_in_out FROM shelf_batches
         WHERE business_id = ? AND stock_id = ? AND (quantity <> 0 OR ?) ORDER BY batch_expiry_date, batch_id`,
        business_id,
        stock_id,
        is_zero_quantity,
      );
      const expired = all.filter(({ is_expired }) => is_expired);
      return {
        batches: view_by_id === 1 ? expired : all.filter(({ is_expired }) => !is_expired),
        expired_batches_count: expired.length,
        non_expired_batches_count: all.length - expired.length,
      };
    },
  ),

  'python stock/delete_batch': forBusiness(
    { batch_id: wholeNumber, as_read: optional(record) },
    ({ batch_id, as_read }, { records, login }) => {
      const batch = records.row<Row>(
        'SELECT * FROM shelf_batches WHERE batch_id = ? AND business_id = ?',
        batch_id,
        login.business_id,
      );
      if (!batch) throw new Refusal('This batch does not exist any more');
      const [there, read] = [batch, as_read ?? batch].map(
        (of) => Number(of.number_of_packs) + Number(of.loose_units) / Number(of.batch_primary_pack),
      );
      if (there > read) {
        const warning = `More has come in since: ${Math.floor(there)} packs in place of ${Math.floor(read)}. Continue deletes them all`;
        throw new Refusal('Please check the batch', 501, {
          warnings: [{ warning }],
          as_read: withAsRead(batchForm, batch).as_read,
        });
      }
      deleteBatch(records, batch_id, login.business_user_id);
      return {};
    },
  ),

  // The first and the last entry stand for the two balances.
  'python stock/get_stock_timeline': forBusiness(
    { medicine_id: wholeNumber, from_date: calendarDate, to_date: calendarDate },
    ({ medicine_id, from_date, to_date }, { records, login: { business_id } }) => {
      const stock_id = stockIdOf(records, business_id, medicine_id);
      const before = (condition: string, day: string) =>
        records.row<{ units: number }>(
          `SELECT coalesce(sum(units), 0) AS units FROM stock_movements JOIN batches USING (batch_id)
           WHERE stock_id = ? AND moved_on ${condition} ?`,
          stock_id,
          day,
        )!.units;
      const opening_balance = before('<', from_date);
      const closing_balance = before('<=', to_date);
      const moved = records.rows(
        `${movements(`iif(document_id = 0, NULL, document_id) AS txn_id, txn_type, added_by, invoice_no, batch_no,
           moved_on AS txn_date, units AS txn_qty_change, balance, movement_id`)} ORDER BY moved_on, units < 0, movement_id`,
        stock_id,
        from_date,
        to_date,
      );
      return {
        opening_balance,
        closing_balance,
        timelines: [
          { txn_type: 'Opening Balance', txn_date: from_date, balance: opening_balance },
          ...moved,
          { txn_type: 'Closing Balance', txn_date: to_date, balance: closing_balance },
        ],
      };
    },
  ),

  'python medicine/get_medicines_with_similarity': forBusiness(
    { medicine_id: optional(wholeNumber), composition_id: nullable(wholeNumber), invoice_date: optional(calendarDate) },
    ({ medicine_id, composition_id }, { records, login: { business_id } }) => {
      const composition = records.row<{ composition_id: number | null }>(
        `SELECT c.composition_id, composition_name FROM compositions c
         WHERE c.composition_id = coalesce((SELECT composition_id FROM products WHERE business_id = ? AND medicine_id = ?), ?)`,
        business_id,
        medicine_id,
        composition_id,
      );
      const { product, substitutes: all } = substitutesOf(records, business_id, composition?.composition_id ?? null, medicine_id);
      if (!product && !composition) throw new Refusal('medicine_id must be a product');
      return {
        product: product ?? {
          ...composition,
          is_in_stock: all.some((record) => (record as { is_in_stock?: boolean }).is_in_stock),
          is_stock_in_out: all.some(({ is_stock_in_out }) => is_stock_in_out),
        },
        product_in_stock: all.filter(({ is_stock_in_out }) => is_stock_in_out),
        product_not_in_stock: all.filter(({ is_stock_in_out }) => !is_stock_in_out),
      };
    },
  ),
};
