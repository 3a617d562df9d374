/**
 * What reports select from. Challans are no sales and no purchases yet, in the books neither: their lines have no entry
 * in the ledger and so do not appear.
 */

/**
 * The amount of a bill in the ledger, shared out over its lines to the paisa, so that the lines of any days add up to
 * the bills. `lines` has `bill_id`, `line_id`, the bill's amount as `billed` and a line's own worth as `worth`.
 */
const sharedOut = (lines: string) => `
  SELECT *, coalesce(CAST(round(billed * so_far / whole) - round(billed * lag(so_far, 1, 0.0) OVER bill / whole) AS INTEGER), 0)
    AS amount
  FROM (
    SELECT *, sum(worth) OVER bill AS so_far, sum(worth) OVER (PARTITION BY bill_id) AS whole
    FROM (${lines}) WINDOW bill AS (PARTITION BY bill_id ORDER BY line_id)
  ) WINDOW bill AS (PARTITION BY bill_id ORDER BY line_id)`;

const product = `medicine_id, medicine_name, medicine_primary_pack, medicine_company_id, medicine_company_name,
  prescription_type, hsn_code`;

/** Every product of every bill. */
export const soldLines = `(
  SELECT *, amount - gst AS taxable FROM (${sharedOut(`
    SELECT *, 100 * untaxed + gst AS worth FROM (
      SELECT *, CAST(sale_with_gst * round(untaxed * batch_gst_rate, 6) + 0.5 AS INTEGER) AS gst FROM (
        SELECT sale_id AS bill_id, sale_line_id AS line_id, ledger.amount AS billed, entry_date AS day, sale_invoice_no,
          s.customer_id, coalesce(customer_name, 'Cash Sale') AS customer_name, customer_mobile_number, customer_gstin,
          sale_igst_applicable AS is_interstate,
          coalesce((SELECT patient_name FROM patients WHERE patient_id = s.patient_id), customer_name, '') AS patient_name,
          s.doctor_id, doctor_name, doctor_reg_no, sale_with_gst,
          ${product}, b.batch_no, b.batch_expiry_date, l.batch_mrp, l.batch_gst_rate, l.batch_primary_pack,
          l.sale_transaction_rate, l.sale_transaction_item_discount, l.sale_transaction_free_quantity AS free_packs,
          CAST(round(iif(business_type_id = 1, qty_packs * l.batch_primary_pack + qty_units,
            (sale_transaction_quantity + sale_transaction_free_quantity) * l.batch_primary_pack)) AS INTEGER) AS units,
          iif(business_type_id = 1,
            (qty_packs + qty_units / l.batch_primary_pack) * sale_transaction_rate / (1 + l.batch_gst_rate / 100),
            sale_transaction_quantity * sale_transaction_rate * (1 - sale_transaction_item_discount / 100)
              * (1 - coalesce(sale_scheme_percent, 0) / 100)) AS untaxed
        FROM ledger JOIN sales s ON sale_id = document_id JOIN businesses ON businesses.business_id = s.business_id
        JOIN sale_lines l USING (sale_id) JOIN batches b USING (batch_id)
        JOIN medicines USING (medicine_id) JOIN medicine_companies USING (medicine_company_id)
        LEFT JOIN hsn_codes ON hsn_codes.hsn_code_id = l.hsn_code_id
        LEFT JOIN customers ON customers.customer_id = s.customer_id
        LEFT JOIN doctors ON doctors.doctor_id = s.doctor_id
        WHERE ledger.business_id = ?1 AND book = 'sales' AND document_kind = 'sale'
      )
    )`)}
  )
)`;

/** Every product of every distributor's bill. */
export const boughtLines = `(
  SELECT *, amount - gst AS taxable FROM (
    SELECT *, CAST(purchase_with_gst * round(amount * batch_gst_rate / (100 + batch_gst_rate)) AS INTEGER) AS gst
    FROM (${sharedOut(`
      SELECT purchase_id AS bill_id, purchase_line_id AS line_id, ledger.amount AS billed, entry_date AS day,
        purchase_invoice_no, p.distributor_id, distributor_name, distributor_gstin,
        purchase_igst_applicable AS is_interstate, p.purchase_with_gst,
        ${product}, b.batch_no, b.batch_expiry_date, l.batch_mrp, l.batch_gst_rate, purchase_transaction_rate,
        purchase_transaction_quantity AS packs, purchase_transaction_free_quantity AS free_packs,
        purchase_transaction_quantity * purchase_transaction_rate * (1 - purchase_transaction_item_discount / 100)
          * (1 - purchase_transaction_scheme / 100) * (1 + p.purchase_with_gst * l.batch_gst_rate / 100) AS worth
      FROM ledger JOIN purchases p ON purchase_id = document_id JOIN distributors d ON d.distributor_id = p.distributor_id
      JOIN purchase_lines l USING (purchase_id) JOIN batches b USING (batch_id)
      JOIN medicines USING (medicine_id) JOIN medicine_companies USING (medicine_company_id)
      LEFT JOIN hsn_codes ON hsn_codes.hsn_code_id = b.hsn_code_id
      WHERE ledger.business_id = ?1 AND book = 'purchases' AND document_kind = 'purchase'`)}
    )
  )
)`;

/**
 * The products that came back from customers or went back to distributors, with amounts below zero like the books. A
 * note without goods corrects money alone: its tax is not known, and stays as it was billed.
 */
export const returnedLines = (side: 'sale' | 'purchase') => {
  const party = side === 'sale' ? 'customer' : 'distributor';
  // Retailers sell at prices with GST; all others name theirs without it.
  const tax = `(1 + iif(${side === 'sale' ? 'business_type_id = 1' : '0'}, 0, gst_rate) / 100)`;
  return `(
    SELECT *, amount - gst AS taxable FROM (
      SELECT *, CAST(round(amount * gst_rate / (100 + gst_rate)) AS INTEGER) AS gst FROM (${sharedOut(`
        SELECT *, units * rate / batch_primary_pack * ${tax} AS worth FROM (
          SELECT ${side}_return_id AS bill_id, batch_id AS line_id, ledger.amount AS billed, entry_date AS day,
            coalesce(${side}_igst_applicable, 0) AS is_interstate, business_type_id, units, rate, batch_primary_pack,
            batch_gst_rate AS gst_rate
          FROM ledger JOIN ${side}_returns r ON ${side}_return_id = document_id
          JOIN businesses ON businesses.business_id = r.business_id
          JOIN ${side}_return_lines USING (${side}_return_id) JOIN batches USING (batch_id)
          LEFT JOIN ${party}_records party ON party.${party}_id = r.${party}_id
          WHERE ledger.business_id = ?1 AND book = '${side}s' AND document_kind = '${side}_return'
        )`)}
      )
    )
  )`;
};

/** The batches on the shelf with what they have cost, in paise and not rounded yet. */
export const shelf = `(
  SELECT batch_id, batch_no, batch_expiry_date, quantity AS units, batch_mrp, medicine_id, medicine_name,
    medicine_primary_pack, medicine_company_id, medicine_company_name, medicine_form_id, medicine_form,
    coalesce(nullif(stock_location, ''), '-') AS stock_location,
    business_stock_category_id, coalesce(category_name, '-') AS category_name, hsn_code, batch_gst_rate,
    quantity * 100.0 / batch_primary_pack * batch_net_purchase_rate * iif(purchase_with_gst, 1 + batch_gst_rate / 100, 1) AS cost,
    quantity * 100.0 / batch_primary_pack * batch_mrp AS retail,
    CAST(julianday(date('now', '+5.5 hours')) - julianday(
      (SELECT min(moved_on) FROM stock_movements m WHERE m.batch_id = batches.batch_id AND m.units > 0)) AS INTEGER) AS age
  FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id) JOIN medicine_companies USING (medicine_company_id)
  LEFT JOIN medicine_forms USING (medicine_form_id) LEFT JOIN stock_categories USING (business_stock_category_id)
  LEFT JOIN hsn_codes ON hsn_codes.hsn_code_id = batches.hsn_code_id
  WHERE stocks.business_id = ?1 AND quantity > 0
)`;

/** Money received or paid out. What was settled with notes moved none. */
const payments = (condition: string) => `(
  SELECT payment_id, payment_no, date(payment_date, '+5.5 hours') AS day, payment_amount AS amount, party_book, party_id,
    party_name, coalesce(business_payment_account_id, 0) AS business_payment_account_id,
    coalesce(payment_account_display_name, 'Cheque') AS payment_mode,
    coalesce(nullif(transaction_utr, ''), cheque_no, '-') AS reference
  FROM payments JOIN payment_parties USING (payment_id) LEFT JOIN payment_accounts USING (business_payment_account_id)
  LEFT JOIN cheques USING (payment_id)
  WHERE payments.business_id = ?1 AND payments.payment_account_type_id IS NOT NULL AND ${condition}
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

/** Every item of every expense, with the GST that the party's bill names. */
export const expenseItems = `(
  SELECT *, amount - gst AS taxable FROM (
    SELECT *, CAST(expense_with_gst * round(amount * coalesce(expense_gst_rate, 0) / (100 + coalesce(expense_gst_rate, 0))) AS INTEGER) AS gst
    FROM (${sharedOut(`
  SELECT expense_id AS bill_id, expense_item_id AS line_id, ledger.amount AS billed, entry_date AS day, expense_no,
    coalesce(invoice_no, '-') AS invoice_no, e.expense_category_id, expense_category, e.party_id, party_name, party_gstin,
    payment_mode, expense_with_gst,
    coalesce(substr(party_gstin, 1, 2) <> substr(business_gstin, 1, 2), 0) AS is_interstate, expense_item_name, expense_transaction_quantity AS quantity, expense_transaction_rate, expense_gst_rate,
    expense_transaction_quantity * expense_transaction_rate * (1 + expense_with_gst * coalesce(expense_gst_rate, 0) / 100) AS worth
  FROM ledger JOIN expense_records e ON expense_id = document_id JOIN expense_items USING (expense_id)
  JOIN businesses ON businesses.business_id = e.business_id
  WHERE ledger.business_id = ?1 AND book = 'expenses' AND document_kind = 'expense'`)}
    )
  )
)`;
