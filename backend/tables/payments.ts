/** Money accounts, and what was paid in and out. How a payment was spread over bills stands in the ledger. */
export const payments = `
CREATE TABLE payment_accounts (
  business_payment_account_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  payment_account_type_id INTEGER NOT NULL, -- 1 cash, 2 bank, 3 wallet, 4 card terminal
  payment_account_display_name TEXT NOT NULL,
  bank_account_no TEXT NOT NULL DEFAULT '',
  upi_address TEXT NOT NULL DEFAULT '',
  is_deleted BOOLEAN NOT NULL DEFAULT 0
);
CREATE TRIGGER cash_of_new_business AFTER INSERT ON businesses
BEGIN
  INSERT INTO payment_accounts (business_id, payment_account_type_id, payment_account_display_name)
  VALUES (new.business_id, 1, 'Cash');
END;

CREATE TABLE payments (
  payment_id INTEGER PRIMARY KEY, -- the summary id of requests and replies
  business_id INTEGER NOT NULL REFERENCES businesses,
  is_incoming BOOLEAN NOT NULL,
  party_book TEXT NOT NULL, -- customer, distributor or expense_party, as in the ledger
  party_id INTEGER NOT NULL DEFAULT 0,
  payment_no TEXT NOT NULL DEFAULT '',
  payment_date TEXT NOT NULL, -- a moment, in UTC
  payment_amount INTEGER NOT NULL, -- in paise
  payment_account_type_id INTEGER, -- 0 by cheque
  business_payment_account_id INTEGER REFERENCES payment_accounts,
  transaction_utr TEXT NOT NULL DEFAULT '',
  transaction_remarks TEXT NOT NULL DEFAULT '',
  transaction_records TEXT NOT NULL DEFAULT '[]', -- JSON, addresses of proof pictures
  initial_bill_kind TEXT, -- the bill that was saved with this payment
  initial_bill_id INTEGER,
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX payments_by_party ON payments (business_id, party_book, party_id, payment_date);
CREATE INDEX payments_by_bill ON payments (initial_bill_kind, initial_bill_id);

CREATE TABLE cheques (
  cheque_id INTEGER PRIMARY KEY,
  payment_id INTEGER NOT NULL UNIQUE REFERENCES payments ON DELETE CASCADE,
  cheque_no TEXT NOT NULL,
  cheque_micr TEXT NOT NULL DEFAULT '',
  cheque_date TEXT NOT NULL
);
`;
