/** What moves money between the business's own accounts, and the entries of those accounts as statements show them. */
export const accounts = `
CREATE TABLE account_transactions ( -- deposits, withdrawals, transfers, adjustments, cleared cheques
  transaction_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  transaction_debit_account_id INTEGER REFERENCES payment_accounts, -- money leaves it
  transaction_credit_account_id INTEGER REFERENCES payment_accounts, -- money reaches it
  cheque_id INTEGER UNIQUE REFERENCES cheques ON DELETE CASCADE,
  is_adjustment_entry BOOLEAN NOT NULL DEFAULT 0,
  amount INTEGER, -- in paise; a cleared cheque has that of its payment
  transaction_date TEXT NOT NULL, -- a moment, in UTC
  transaction_utr TEXT NOT NULL DEFAULT '',
  transaction_remarks TEXT NOT NULL DEFAULT '',
  image_url TEXT NOT NULL DEFAULT '',
  transaction_records TEXT NOT NULL DEFAULT '[]', -- JSON, addresses of proof pictures
  business_user_id INTEGER REFERENCES business_users
);

-- Who has paid or been paid
CREATE VIEW payment_parties AS
SELECT payment_id, CASE party_book
  WHEN 'customer' THEN coalesce((SELECT customer_name FROM customers WHERE customer_id = party_id), 'Cash Sale')
  WHEN 'distributor' THEN (SELECT distributor_name FROM distributors WHERE distributor_id = party_id)
  ELSE (SELECT party_name FROM expense_parties WHERE expense_parties.party_id = payments.party_id) END AS party_name
FROM payments;

CREATE VIEW account_entries AS
SELECT entry_id, l.business_id, l.account_id AS business_payment_account_id, l.amount, l.entry_date,
  coalesce(t.transaction_date, p.payment_date, strftime('%Y-%m-%dT%H:%M:%fZ', l.entry_date, '-330 minutes')) AS moment,
  CASE
    WHEN document_kind = 'opening_account' THEN 'Opening Balance'
    WHEN c.cheque_id IS NOT NULL THEN iif(l.amount > 0, 'Cheque Deposit', 'Cheque Withdrawal')
    WHEN t.is_adjustment_entry THEN 'Adjustment'
    WHEN debit.payment_account_type_id = 1 THEN 'Cash Deposited'
    WHEN credit.payment_account_type_id = 1 THEN 'Cash Withdrawal'
    WHEN t.transaction_id IS NOT NULL THEN 'Account Transfer'
    WHEN p.party_book = 'expense_party' THEN 'Expense'
    ELSE iif(l.amount > 0, 'Payment In', 'Payment Out') END AS txn_type,
  document_kind = 'opening_account' AS is_opening_balance_entry, coalesce(t.is_adjustment_entry, 0) AS is_adjustment_entry,
  c.cheque_id, cheque_no, t.transaction_id, p.payment_id, p.is_incoming,
  CASE WHEN p.initial_bill_kind = 'expense' THEN p.initial_bill_id END AS expense_id,
  coalesce(t.transaction_utr, p.transaction_utr, '') AS transaction_utr,
  coalesce(t.transaction_remarks, p.transaction_remarks, '') AS transaction_remarks,
  coalesce(iif(l.account_id = debit.business_payment_account_id, credit.account_name, debit.account_name),
    (SELECT party_name FROM payment_parties WHERE payment_id = p.payment_id),
    nullif(t.transaction_remarks, ''), 'Opening Balance') AS txn_narration_header,
  (SELECT business_user_name FROM business_users WHERE business_user_id = coalesce(t.business_user_id, p.business_user_id))
    AS business_user_name
FROM ledger l
LEFT JOIN cheques c ON document_kind = 'clearing' AND c.cheque_id = document_id
LEFT JOIN payments p ON p.payment_id = CASE document_kind WHEN 'payment' THEN document_id ELSE c.payment_id END
LEFT JOIN account_transactions t ON t.transaction_id = CASE document_kind
  WHEN 'transfer' THEN document_id
  WHEN 'clearing' THEN (SELECT transaction_id FROM account_transactions WHERE cheque_id = document_id) END
LEFT JOIN payment_accounts debit ON debit.business_payment_account_id = t.transaction_debit_account_id
LEFT JOIN payment_accounts credit ON credit.business_payment_account_id = t.transaction_credit_account_id
WHERE book = 'money';

CREATE VIEW cheque_register AS
SELECT c.cheque_id, cheque_no, cheque_micr, cheque_date, came_on, is_external AS is_external_cheque, p.business_id,
  p.is_incoming AS is_credit_cheque, t.transaction_id IS NULL AS is_cheque_open,
  iif(t.transaction_id IS NULL, 'open', 'closed') AS cheque_status,
  p.payment_id, payment_no AS payment_invoice_no, p.payment_date, payment_amount / 100.0 AS transaction_amount,
  CASE WHEN p.initial_bill_kind = 'expense' THEN p.initial_bill_id END AS expense_id,
  (SELECT party_name FROM payment_parties WHERE payment_id = p.payment_id) AS cheque_party_name,
  (SELECT business_user_name FROM business_users WHERE business_user_id = p.business_user_id) AS business_user_name,
  t.transaction_id, t.transaction_date, coalesce(t.transaction_utr, '') AS transaction_utr,
  coalesce(t.transaction_remarks, p.transaction_remarks) AS transaction_remarks,
  a.business_payment_account_id, a.payment_account_type_id, payment_account_display_name, bank_account_no, bank_name,
  bank_branch_name, bank_branch_ifsc_code
FROM cheques c JOIN payments p USING (payment_id)
LEFT JOIN account_transactions t USING (cheque_id)
LEFT JOIN payment_accounts a
  ON a.business_payment_account_id = coalesce(t.transaction_credit_account_id, t.transaction_debit_account_id)
LEFT JOIN bank_branches ON branch_id = bank_branch_id
WHERE NOT c.is_deleted;
`;
