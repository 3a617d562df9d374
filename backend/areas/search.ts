import { forBusiness, type Area } from '../endpoint.ts';
import { filledText, oneOf, soughtPerson } from '../fields.ts';
import type { Records } from '../records.ts';
import { PAYMENT_MODE } from '../tables/transactions.ts';
import { permissionMap } from '../trade/permissions.ts';
import { searchProducts } from './medicines.ts';

const ROWS = 50;

/** For a LIKE: what the user typed stands for itself. */
const pattern = (text: string) => `%${text.trim().replace(/[\\%_]/g, '\\$&')}%`;

/** The sides of the trade that the user may view, 1 or 0: what he may not open is not found either. */
type Sides = { sales: number; purchases: number };

/** Bills of both sides and payments by their numbers, the newest first. */
const findBills = (records: Records, business_id: number, text: string, { sales, purchases }: Sides) =>
  records.rows(
    `WITH asked(business_id, text, sees_sales, sees_purchases) AS (SELECT ?, ?, ?, ?)
     SELECT *, iif(is_challan, '', (SELECT group_concat(DISTINCT ${PAYMENT_MODE})
         FROM payments LEFT JOIN payment_accounts USING (business_payment_account_id) LEFT JOIN cheques USING (payment_id)
         WHERE payment_id IN (SELECT coalesce(payment_in_sales_summary_id, payment_out_purchase_summary_id) UNION ALL
           SELECT document_id FROM ledger l
           WHERE document_kind = 'payment' AND l.bill_kind = found.bill_kind AND l.bill_id = found.bill_id))) AS payment_mode
     FROM (SELECT * FROM (
       SELECT 'Sales' AS txn_type, 'sale' AS bill_kind, sale_id AS bill_id, sale_is_challan AS is_challan, sale_id, NULL AS purchase_id,
         NULL AS payment_in_sales_summary_id, NULL AS payment_out_purchase_summary_id,
         sale_invoice_no AS txn_no, sale_invoice_amount AS txn_amount, sale_invoice_date AS txn_date,
         (SELECT coalesce(sum(amount), 0) / 100.0 FROM ledger WHERE bill_kind = 'sale' AND bill_id = sale_id) AS balance_due
       FROM asked JOIN sales USING (business_id) WHERE sees_sales AND sale_invoice_no LIKE text ESCAPE '\\'
       UNION ALL
       SELECT 'Purchases', 'purchase', purchase_id, purchase_is_challan, NULL, purchase_id, NULL, NULL,
         purchase_invoice_no, purchase_invoice_amount, purchase_invoice_date,
         (SELECT coalesce(-sum(amount), 0) / 100.0 FROM ledger WHERE bill_kind = 'purchase' AND bill_id = purchase_id)
       FROM asked JOIN purchases USING (business_id) WHERE sees_purchases AND purchase_invoice_no LIKE text ESCAPE '\\'
       UNION ALL
       SELECT iif(is_incoming, 'Payment In', 'Payment Out'), NULL, NULL, 0, NULL, NULL,
         iif(is_incoming, payment_id, NULL), iif(is_incoming, NULL, payment_id),
         payment_no, payment_amount / 100.0, date(payment_date, '+5.5 hours'), 0
       FROM asked JOIN payments USING (business_id)
       WHERE payment_no LIKE text ESCAPE '\\'
         AND (sees_sales AND party_book = 'customer' OR sees_purchases AND party_book = 'distributor')
     ) ORDER BY txn_date DESC, txn_no DESC LIMIT ${ROWS}) AS found ORDER BY txn_date DESC, txn_no DESC`,
    business_id,
    pattern(text),
    sales,
    purchases,
  );

const findParties = (records: Records, business_id: number, text: string, { sales, purchases }: Sides) =>
  records.rows(
    `WITH asked(business_id, text, sees_sales, sees_purchases) AS (SELECT ?, ?, ?, ?)
     SELECT *, (SELECT sum(amount) / 100.0 FROM ledger l WHERE l.business_id = found.business_id AND l.book = found.book
         AND l.account_id = party_id) AS net_payable,
       (SELECT max(entry_date) FROM ledger l WHERE l.business_id = found.business_id AND l.book = found.book
         AND l.account_id = party_id) AS last_transaction_on
     FROM (
       SELECT business_id, 'customer' AS book, customer_id AS party_id, customer_id, NULL AS distributor_id,
         customer_name AS party_name, customer_name, NULL AS distributor_name,
         customer_mobile_number AS party_mobile_number, customer_mobile_number,
         customer_gender, customer_age_txt,
         NULL AS distributor_district, NULL AS distributor_gstin
       FROM asked JOIN customer_records USING (business_id) WHERE sees_sales AND NOT is_deleted
         AND (customer_name LIKE text ESCAPE '\\' OR customer_mobile_number LIKE text ESCAPE '\\' OR customer_gstin LIKE text ESCAPE '\\')
       UNION ALL
       SELECT business_id, 'distributor', distributor_id, NULL, distributor_id, distributor_name, NULL, distributor_name,
         NULL, NULL, NULL, NULL, district_name, distributor_gstin
       FROM asked JOIN distributor_records USING (business_id) WHERE sees_purchases AND NOT is_deleted
         AND (distributor_name LIKE text ESCAPE '\\' OR distributor_mobile_number LIKE text ESCAPE '\\'
           OR distributor_gstin LIKE text ESCAPE '\\')
     ) AS found ORDER BY party_name LIMIT ${ROWS}`,
    business_id,
    pattern(text),
    sales,
    purchases,
  );

const findCompositions = (records: Records, business_id: number, text: string) =>
  records.rows(
    `SELECT composition_id, composition_name, max(is_in_stock) AS is_in_stock, max(is_stock_in_out) AS is_stock_in_out,
       max(prescription_type) AS prescription_type
     FROM products WHERE business_id = ? AND composition_name LIKE ? ESCAPE '\\'
     GROUP BY composition_id ORDER BY composition_name LIMIT ${ROWS}`,
    business_id,
    pattern(text),
  );

export const search: Area = {
  'node app/search/global_search': forBusiness(
    { search_text: filledText, search_type_id: oneOf(1, 2, 3, 4) },
    ({ search_text, search_type_id }, { records, login }) => {
      const { business_id } = login;
      const { sale_view, purchase_view } = permissionMap(records, login);
      const sides = { sales: Number(sale_view), purchases: Number(purchase_view) };
      if (search_type_id === 2) return { invoices: findBills(records, business_id, search_text, sides) };
      if (search_type_id === 3) return { parties: findParties(records, business_id, soughtPerson(search_text), sides) };
      if (search_type_id === 4) return { compositions: findCompositions(records, business_id, search_text) };
      const { medicines, did_you_mean_suggestions } = searchProducts(records, business_id, { search_text });
      return { medicines, did_you_mean_suggestions };
    },
  ),
};
