/** Money accounts, and what was paid in and out. How a payment was spread over bills stands in the ledger. */
export const payments = `
CREATE TABLE payment_accounts (
  business_payment_account_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  payment_account_type_id INTEGER NOT NULL, -- 1 cash, 2 bank, 3 wallet, 4 card terminal
  payment_account_display_name TEXT NOT NULL,
  -- In lists and on receipts: two accounts at one bank differ in nothing else.
  account_name TEXT AS (payment_account_display_name || iif(bank_account_no = '', '', ' - ' || substr(bank_account_no, -4))),
  account_holder_name TEXT NOT NULL DEFAULT '',
  bank_account_no TEXT NOT NULL DEFAULT '',
  bank_branch_id INTEGER REFERENCES bank_branches,
  is_current_bank_account BOOLEAN,
  upi_address TEXT NOT NULL DEFAULT '',
  opening_balance_date TEXT, -- the balance itself stands in the ledger
  is_deleted BOOLEAN NOT NULL DEFAULT 0
);
CREATE TRIGGER cash_of_new_business AFTER INSERT ON businesses
BEGIN
  INSERT INTO payment_accounts (business_id, payment_account_type_id, payment_account_display_name)
  VALUES (new.business_id, 1, 'Cash');
END;

CREATE TABLE payments (
  -- The summary id of requests and replies. Never given twice: a terminal's payment gets it before it is collected.
  payment_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  is_incoming BOOLEAN NOT NULL,
  party_book TEXT NOT NULL, -- customer, distributor or expense_party, as in the ledger
  party_id INTEGER NOT NULL DEFAULT 0,
  payment_no TEXT NOT NULL DEFAULT '',
  payment_date TEXT NOT NULL, -- a moment, in UTC
  payment_amount INTEGER NOT NULL, -- in paise
  business_payment_account_id INTEGER REFERENCES payment_accounts, -- null by cheque, and by credit or debit notes
  transaction_utr TEXT NOT NULL DEFAULT '',
  transaction_remarks TEXT NOT NULL DEFAULT '',
  transaction_records TEXT NOT NULL DEFAULT '[]', -- JSON, addresses of proof pictures
  initial_bill_kind TEXT, -- the bill that was saved with this payment
  initial_bill_id INTEGER,
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX payments_by_party ON payments (business_id, party_book, party_id, payment_date);
CREATE INDEX payments_by_number ON payments (business_id, payment_no);
CREATE INDEX payments_by_bill ON payments (initial_bill_kind, initial_bill_id);

CREATE TABLE cheques (
  cheque_id INTEGER PRIMARY KEY,
  payment_id INTEGER NOT NULL UNIQUE REFERENCES payments ON DELETE CASCADE,
  cheque_no TEXT NOT NULL,
  cheque_micr TEXT NOT NULL DEFAULT '',
  cheque_date TEXT NOT NULL,
  came_on TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ')), -- when it was taken in, cleared or reverted last
  is_external BOOLEAN NOT NULL DEFAULT 0, -- taken over from elsewhere: its payment cannot be opened
  is_deleted BOOLEAN NOT NULL DEFAULT 0 -- out of the register; its payment stays
);

CREATE TABLE collections ( -- what a card terminal or a QR code is to collect
  credit_transaction_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  payment_id INTEGER NOT NULL, -- of the payment that is saved once it succeeds
  payment TEXT NOT NULL, -- JSON, what is saved then
  transaction_status TEXT NOT NULL DEFAULT 'unattempted',
  times_asked INTEGER NOT NULL DEFAULT 0,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ')),
  ended_at TEXT
);
`;
