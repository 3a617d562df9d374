import { isRegular, toldOf } from '../tables/books.ts';
import { soldUnits } from '../tables/sales.ts';
import type { Column } from './report.ts';

/**
 * What reports select from. Challans are no sales and no purchases yet, in the books neither: their lines have no entry
 * in the ledger and so do not appear.
 */

const product = `medicine_id, medicine_name, medicine_primary_pack, medicine_company_id, medicine_company_name,
  prescription_type`;

/**
 * What a bill charges besides its goods, and what makes whole rupees of it. Each line has its part, so that a register only
 * adds up.
 */
const extrasOf = (side: 'sale' | 'purchase', bill: string) => {
  const lines = `(SELECT count(*) FROM ${side}_lines WHERE ${side}_id = ${bill}.${side}_id)`;
  const payable = `payable_amount + coalesce(${side}_return_adjustment_amount, 0) - coalesce(custom_charge, 0)`;
  return `custom_charge * 100.0 / ${lines} AS charge, (${payable} - ${side}_invoice_amount) * 100.0 / ${lines} AS round_off`;
};
export const besidesGoods: Column[] = [
  ['Charges', 'sum(charge)', 'money'],
  ['Round Off', 'sum(round_off)', 'money'],
];

/** Every product of every bill. */
export const soldLines = `(
  SELECT sale_id AS bill_id, sale_line_id AS line_id, entry_date AS day, sale_invoice_no,
    s.customer_id, coalesce(customer_name, 'Cash Sale') AS customer_name, customer_mobile_number, buyer_gstin, place_of_supply,
    coalesce((SELECT patient_name FROM patients WHERE patient_id = s.patient_id), customer_name, '') AS patient_name,
    s.doctor_id, doctor_name, doctor_reg_no,
    ${product}, hsn_codes.hsn_code, batch_no, batch_expiry_date, l.batch_mrp, b.batch_primary_pack,
    -- A bill that names no GST is taxed at no rate, not even at 0 %.
    iif(names_gst, l.batch_gst_rate, NULL) AS gst_rate,
    l.sale_transaction_rate, l.sale_transaction_free_quantity AS free_packs,
    ${soldUnits} AS units, s.gst_status,
    ${toldOf('names_gst', 'sale_igst_applicable')}, ${extrasOf('sale', 's')}
  FROM ledger JOIN sales s ON sale_id = document_id
  JOIN sale_lines l USING (sale_id) JOIN batches b USING (batch_id) JOIN products USING (stock_id)
  LEFT JOIN hsn_codes ON hsn_codes.hsn_code_id = l.hsn_code_id
  LEFT JOIN customers ON customers.customer_id = s.customer_id
  LEFT JOIN doctors ON doctors.doctor_id = s.doctor_id
  WHERE ledger.business_id = ?1 AND book = 'sales' AND document_kind = 'sale'
)`;

/** Every product of every distributor's bill. */
export const boughtLines = `(
  SELECT purchase_id AS bill_id, purchase_line_id AS line_id, entry_date AS day,
    purchase_invoice_no, p.distributor_id, distributor_name, distributor_gstin,
    coalesce(seller_gstin, distributor_gstin) AS seller_gstin, ${product},
    purchase_transaction_quantity AS packs, purchase_transaction_free_quantity AS free_packs, gst_status,
    ${toldOf('1', 'iif(seller_gstin IS NULL, d.purchase_igst_applicable, p.purchase_igst_applicable)')}, ${extrasOf('purchase', 'p')}
  FROM ledger JOIN purchases p ON purchase_id = document_id JOIN distributor_records d ON d.distributor_id = p.distributor_id
  JOIN purchase_lines USING (purchase_id) JOIN batches USING (batch_id) JOIN products USING (stock_id)
  WHERE ledger.business_id = ?1 AND book = 'purchases' AND document_kind = 'purchase'
)`;

/**
 * The products that came back from customers or went back to distributors, with amounts below zero like the books. A note without goods corrects money alone:
 * its tax is not known, and stays as it was billed. `more` are columns of its own.
 */
export function returnedLines(side: 'sale' | 'purchase', ...more: string[]) {
  const names = [`${side}_return_id`, 'gst_status', 'is_interstate', ...more].join(', ');
  const ofBill = `(SELECT sale_id AS returned_sale_id, sale_igst_applicable AS is_interstate, buyer_gstin, place_of_supply FROM sales)`;
  return `(
    SELECT entry_date AS day, ${names}, ${toldOf(isRegular, 'is_interstate')}
    FROM ledger JOIN (SELECT ${names}, -taxable AS taxable, -gst AS gst
      FROM ${side}_return_lines JOIN ${side}_returns USING (${side}_return_id)
        ${side === 'sale' ? `JOIN ${ofBill} USING (returned_sale_id)` : ''}) ON ${side}_return_id = document_id
    WHERE ledger.business_id = ?1 AND book = '${side}s' AND document_kind = '${side}_return'
  )`;
}

/**
 * The batches on the shelf with what they have cost, in paise and not rounded yet. Of one that was sold before it was booked
 * in there is less than nothing.
 */
export const shelf = `(
  SELECT batch_id, batch_no, batch_expiry_date, batch_primary_pack, quantity AS units, batch_mrp, medicine_id, medicine_name,
    medicine_primary_pack, medicine_company_id, medicine_company_name, medicine_form_id, medicine_form,
    coalesce(nullif(stock_location, ''), '-') AS stock_location,
    business_stock_category_id, coalesce(category_name, '-') AS category_name, hsn_codes.hsn_code, batch_gst_rate,
    quantity * 100.0 / batch_primary_pack * batches.batch_net_purchase_rate * iif(purchase_with_gst, 1 + batch_gst_rate / 100, 1) AS cost,
    quantity * 100.0 / batch_primary_pack * batch_mrp AS retail,
    CAST(julianday(date('now', '+5.5 hours')) - julianday(
      (SELECT min(moved_on) FROM stock_movements m WHERE m.batch_id = batches.batch_id AND m.units > 0)) AS INTEGER) AS age
  FROM batches JOIN products USING (stock_id) LEFT JOIN hsn_codes ON hsn_codes.hsn_code_id = batches.hsn_code_id
  WHERE products.business_id = ?1 AND quantity <> 0
)`;

/** Money received or paid out. What was settled with notes moved none. */
const payments = (condition: string) => `(
  SELECT payment_id, payment_no, date(payment_date, '+5.5 hours') AS day, payment_amount AS amount, party_book, party_id,
    party_name, coalesce(business_payment_account_id, 0) AS business_payment_account_id,
    coalesce(account_name, 'Cheque') AS payment_mode,
    coalesce(nullif(transaction_utr, ''), cheque_no, '-') AS reference
  FROM payments JOIN payment_parties USING (payment_id) LEFT JOIN payment_accounts USING (business_payment_account_id)
  LEFT JOIN cheques USING (payment_id)
  WHERE payments.business_id = ?1 AND coalesce(business_payment_account_id, cheque_id) IS NOT NULL AND ${condition}
)`;
export const paymentsIn = payments('is_incoming');
export const paymentsOut = payments('NOT is_incoming');

/** What is open on each bill and note of a party; what it paid ahead has no number. */
export const openBills = (party: 'customer' | 'distributor') => `(
  SELECT account_id AS party_id, ${party}_name AS party_name, ${party}_mobile_number AS mobile, bill_kind, bill_id,
    sum(amount) AS due, min(entry_date) AS day,
    CASE bill_kind WHEN 'sale' THEN (SELECT sale_invoice_no FROM sales WHERE sale_id = bill_id)
      WHEN 'sale_return' THEN (SELECT credit_note_no FROM sale_returns WHERE sale_return_id = bill_id)
      WHEN 'purchase' THEN (SELECT purchase_invoice_no FROM purchases WHERE purchase_id = bill_id)
      WHEN 'purchase_return' THEN (SELECT debit_note_no FROM purchase_returns WHERE purchase_return_id = bill_id)
      WHEN 'opening_${party}' THEN 'Opening Balance' ELSE 'On Account' END AS bill_no
  FROM ledger JOIN ${party}s ON ${party}_id = account_id
  WHERE ledger.business_id = ?1 AND book = '${party}' GROUP BY account_id, bill_kind, bill_id HAVING sum(amount) <> 0
)`;

/** Every item of every expense, with the GST that the party's bill names and its part of the whole rupees that were paid. */
export const expenseItems = `(
  SELECT expense_id AS bill_id, expense_item_id AS line_id, entry_date AS day, expense_no,
    coalesce(invoice_no, '-') AS invoice_no, e.expense_category_id, expense_category, e.party_id, party_name, party_gstin, payment_mode,
    expense_item_name, expense_transaction_quantity AS quantity, expense_transaction_rate, expense_gst_rate,
    gst_status, ${toldOf('1', 'is_interstate')}, paid
  FROM ledger JOIN expense_records e ON expense_id = document_id JOIN expense_items USING (expense_id)
  WHERE ledger.business_id = ?1 AND book = 'expenses' AND document_kind = 'expense'
)`;
