/** How a payment was made that went through no account. */
export const WITHOUT_ACCOUNT =
  "CASE WHEN cheque_id IS NOT NULL THEN 'Cheque' WHEN is_incoming THEN 'Credit Note' ELSE 'Debit Note' END";
/**
 * An account's name wins even when the payment also has a cheque; the words of the CASE come only
 * where account_name is null. A query that uses this text needs account_name, cheque_id and
 * is_incoming in scope, so both payment views join payment_accounts and cheques. These have to
 * stay left joins: an inner one would drop the payments without an account or a cheque, for which
 * the fallback is there. An outgoing payment with neither account nor cheque reads "Debit Note",
 * an incoming one "Credit Note", and either of them "Cheque" once a cheque row names it.
 */
export const PAYMENT_MODE = `coalesce(account_name, ${WITHOUT_ACCOUNT})`;

/** The bills that a payment has paid. What its notes gave has the other sign. */
const settledCount = (sign: '<' | '>') =>
  `(SELECT count(*) FROM ledger WHERE document_kind = 'payment' AND document_id = payment_id
    AND bill_id IS NOT NULL AND amount ${sign} 0)`;

/** What a sale is called, in lists and on paper. */
export const SALE_TYPE = `CASE WHEN sale_is_challan THEN 'Delivery Challan' WHEN names_gst THEN 'Tax Invoice'
  WHEN gst_status = 'unregistered' THEN 'Invoice' ELSE 'Bill of Supply' END AS sale_type`;

/** Bills, returns and payments of both sides as their lists show them. Dues stay in paise. */
export const transactions = `
CREATE VIEW sale_transactions AS
SELECT s.*, coalesce(customer_name, 'Cash Sale') AS customer_name, customer_mobile_number, 0 AS is_opening_balance,
  patient_name, relationship_name, patient_mobile_number, patient_gender, patient_age,
  (SELECT coalesce(sum(amount), 0) FROM ledger WHERE bill_kind = 'sale' AND bill_id = sale_id) AS balance_due
FROM (
  SELECT business_id, sale_id, customer_id, patient_id, sale_invoice_no, sale_invoice_date, sale_due_date, sale_invoice_amount,
    payable_amount, sale_profit, sale_is_challan, sale_with_gst, e_invoice, e_invoice_status_code, ${SALE_TYPE}
  FROM sales
) s
LEFT JOIN customers USING (customer_id)
LEFT JOIN patient_records people ON people.customer_id = s.customer_id AND people.patient_id = nullif(s.patient_id, 0)
UNION ALL
SELECT o.business_id, NULL, customer_id, NULL, 'Opening Balance', entry_date, NULL, amount / 100.0, amount / 100.0, NULL,
  0, 0, NULL, NULL, '', customer_name, customer_mobile_number, 1, NULL, NULL, NULL, NULL, NULL,
  (SELECT sum(amount) FROM ledger WHERE bill_kind = 'opening_customer' AND bill_id = customer_id)
FROM ledger o JOIN customers ON customer_id = document_id WHERE document_kind = 'opening_customer';

CREATE VIEW sale_return_transactions AS
SELECT r.business_id, sale_return_id, r.customer_id, credit_note_no, sale_return_date, sale_return_amount,
  sale_return_amount AS refundable_amount, sale_return_amount AS sale_return_invoice_amount, is_external_entry,
  coalesce(customer_name, 'Cash Sale') AS customer_name,
  patient_name, relationship_name, patient_mobile_number, patient_gender, patient_age,
  (SELECT coalesce(sum(amount), 0) FROM ledger WHERE bill_kind = 'sale_return' AND bill_id = sale_return_id) AS balance_due
FROM sale_returns r
LEFT JOIN customers USING (customer_id)
LEFT JOIN patient_records people ON people.customer_id = r.customer_id AND people.patient_id = nullif(r.patient_id, 0);

CREATE VIEW payment_transactions AS
SELECT p.business_id, payment_id AS payment_in_sales_summary_id, party_id AS customer_id, payment_no AS payment_invoice_no,
  date(payment_date, '+5.5 hours') AS payment_date, payment_amount / 100.0 AS payment_amount, 'Payment' AS payment_type,
  ${PAYMENT_MODE} AS payment_mode, ${PAYMENT_MODE} AS payment_account_display_name,
  nullif(transaction_utr, '') AS transaction_utr, cheque_no,
  coalesce(customer_name, 'Cash Sale') AS customer_name,
  ${settledCount('<')} AS settled_invoice_count
FROM payments p
LEFT JOIN payment_accounts USING (business_payment_account_id)
LEFT JOIN cheques USING (payment_id)
LEFT JOIN customers ON customer_id = party_id
WHERE is_incoming AND party_book = 'customer';

CREATE VIEW purchase_transactions AS
SELECT p.business_id, purchase_id, p.distributor_id, purchase_invoice_no, purchase_invoice_date, purchase_due_date,
  purchase_invoice_amount, payable_amount, purchase_is_challan, p.purchase_with_gst, distributor_name,
  0 AS is_opening_balance,
  CASE WHEN purchase_is_challan THEN 'Delivery Challan' WHEN p.purchase_with_gst THEN 'Tax Invoice' ELSE 'Bill of Supply' END
    AS purchase_type,
  (SELECT coalesce(sum(amount), 0) FROM ledger WHERE bill_kind = 'purchase' AND bill_id = purchase_id) AS balance_due
FROM purchases p JOIN distributors USING (distributor_id)
UNION ALL
SELECT o.business_id, NULL, distributor_id, 'Opening Balance', entry_date, NULL, -amount / 100.0, -amount / 100.0, 0, 0,
  distributor_name, 1, '',
  (SELECT sum(amount) FROM ledger WHERE bill_kind = 'opening_distributor' AND bill_id = distributor_id)
FROM ledger o JOIN distributors ON distributor_id = document_id WHERE document_kind = 'opening_distributor';

CREATE VIEW purchase_return_transactions AS
SELECT r.business_id, purchase_return_id, r.distributor_id, debit_note_no, purchase_return_date, purchase_return_amount,
  purchase_return_amount AS refundable_amount, purchase_return_amount AS purchase_return_invoice_amount,
  is_external_entry, distributor_name,
  (SELECT coalesce(sum(amount), 0) FROM ledger WHERE bill_kind = 'purchase_return' AND bill_id = purchase_return_id)
    AS balance_due
FROM purchase_returns r JOIN distributors USING (distributor_id);

CREATE VIEW payment_out_transactions AS
SELECT p.business_id, payment_id AS payment_out_purchase_summary_id, party_id AS distributor_id,
  payment_no AS payment_invoice_no, date(payment_date, '+5.5 hours') AS payment_date,
  payment_amount / 100.0 AS payment_amount, 'Payment' AS payment_type,
  ${PAYMENT_MODE} AS payment_mode,
  nullif(transaction_utr, '') AS transaction_utr, cheque_no, distributor_name,
  ${settledCount('>')} AS settled_invoice_count
FROM payments p
LEFT JOIN payment_accounts USING (business_payment_account_id)
LEFT JOIN cheques USING (payment_id)
JOIN distributors ON distributors.distributor_id = party_id
WHERE NOT is_incoming AND party_book = 'distributor';
`;
