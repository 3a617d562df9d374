/*
 * Writes a short sales history for three customers straight into the tables. The stock of the
 * business is dealt out among them, so each has a fixed set of products, and every visit draws
 * from that set with a seeded generator. Products must be in stock first, or the sales have no
 * lines.
 */
import { repeatableRandom } from './data/catalogue.ts';
import type { Records } from './records.ts';

const CUSTOMERS = ['Savitri Deshmukh', 'Harish Pillai', 'Nazneen Ansari'];
const PRODUCTS_OF_CUSTOMER = 8;
const SALES_TO_CUSTOMER = 5;
const DAYS_BETWEEN_SALES = 24;
const DAY = 24 * 60 * 60 * 1000;

/** Customers who come every few weeks, mostly for the same few products. */
export function addSales(records: Records, business_id: number) {
  const random = repeatableRandom(business_id + 1);
  const stocked = records.rows<{ medicine_id: number; rate: number }>(
    `SELECT medicine_id, coalesce(batch_sale_rate, mrp) AS rate FROM products
     WHERE business_id = ? AND is_stock_in_out ORDER BY medicine_id`,
    business_id,
  );
  CUSTOMERS.forEach((customer_name, index) => {
    const customer_id = records.insert('customers', {
      business_id,
      customer_name,
      customer_mobile_number: `98000000${index + 11}`,
    });
    // The first customer gets places 0, 3, 6 and so on up to 21, so no product is shared.
    const usual = stocked.filter((_, place) => place % CUSTOMERS.length === index).slice(0, PRODUCTS_OF_CUSTOMER);
    // Visits fall 120, 96, 72, 48 and 24 days ago.
    for (let past = SALES_TO_CUSTOMER; past > 0; past--) {
      const day = new Date(Date.now() - past * DAYS_BETWEEN_SALES * DAY);
      const sale_id = records.insert('sales', { customer_id, sale_invoice_date: day.toISOString().slice(0, 10) });
      usual.forEach(({ medicine_id, rate }, place) => {
        // The first ones are bought nearly every time, the last ones now and then.
        if (random() * PRODUCTS_OF_CUSTOMER < place) return;
        // Place 0 is never skipped, while place 7 is bought about once in eight visits.
        records.insert('sale_lines', {
          sale_id,
          medicine_id,
          sale_transaction_quantity: 1 + Math.floor(random() * 4),
          sale_transaction_rate: rate,
          sale_transaction_item_discount: place % 3 === 0 ? 5 : 0,
        });
      });
    }
  });
}
