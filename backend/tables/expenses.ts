import { taxes } from './books.ts';

/** What the business spends besides its goods: to whom, for what, and the lines of each bill. */
export const expenses = `
CREATE TABLE expense_categories (
  expense_category_id INTEGER PRIMARY KEY,
  expense_category TEXT NOT NULL
);

CREATE TABLE expense_parties (
  party_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  party_name TEXT NOT NULL,
  party_gstin TEXT,
  party_contact TEXT,
  party_email TEXT,
  party_address TEXT,
  pincode TEXT,
  pincode_id INTEGER REFERENCES pincodes,
  district_id INTEGER REFERENCES districts,
  is_verified BOOLEAN NOT NULL DEFAULT 0,
  is_composition_dealer BOOLEAN NOT NULL DEFAULT 0,
  is_active BOOLEAN NOT NULL DEFAULT 1,
  created_on TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ')),
  modified_on TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX expense_parties_by_business ON expense_parties (business_id, party_gstin);

CREATE TABLE expenses ( -- paid as a whole when it is entered: the amount is that of its payment
  expense_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  expense_no TEXT NOT NULL,
  expense_date TEXT NOT NULL,
  expense_with_gst BOOLEAN NOT NULL,
  seller_gstin TEXT, -- on the bill; of one without, the party's own counts, and its state
  expense_igst_applicable BOOLEAN NOT NULL, -- billed from another state
  gst_status TEXT NOT NULL,
  invoice_no TEXT, -- on the party's bill, of an expense with GST
  expense_category_id INTEGER NOT NULL REFERENCES expense_categories,
  party_id INTEGER NOT NULL REFERENCES expense_parties,
  UNIQUE (business_id, expense_no)
);
CREATE INDEX expenses_by_party ON expenses (party_id, expense_date);
CREATE INDEX expenses_by_category ON expenses (business_id, expense_category_id, expense_date);

CREATE TABLE expense_items (
  expense_item_id INTEGER PRIMARY KEY, -- in the order of the lines
  expense_id INTEGER NOT NULL REFERENCES expenses ON DELETE CASCADE,
  expense_item_name TEXT NOT NULL,
  expense_transaction_quantity INTEGER NOT NULL,
  expense_transaction_rate REAL NOT NULL, -- without GST
  expense_gst_rate REAL,
  hsn_code TEXT,
  expense_hsn_code_id INTEGER REFERENCES hsn_codes (hsn_code_id),
  paid INTEGER NOT NULL, -- in paise: its part of the whole rupees that were paid${taxes}
);
CREATE INDEX expense_items_by_expense ON expense_items (expense_id);

CREATE VIEW expense_party_records AS
SELECT p.*, district_name, state_name,
  (SELECT max(expense_date) FROM expenses e WHERE e.party_id = p.party_id) AS latest_expense,
  coalesce(state_of(party_gstin, NULL) <> shop_state, 0) AS expense_igst_applicable
FROM expense_parties p JOIN shop_states USING (business_id) LEFT JOIN districts USING (district_id);

CREATE VIEW expense_records AS
SELECT e.*, expense_category, party_name, coalesce(seller_gstin, party_gstin) AS party_gstin,
  iif(seller_gstin IS NULL, party.expense_igst_applicable, e.expense_igst_applicable) AS is_interstate,
  payment_id, payment_amount / 100.0 AS expense_amount,
  coalesce(payment_account_type_id, 0) AS payment_account_type_id, coalesce(account_name, 'Cheque') AS payment_mode
FROM expenses e
JOIN expense_categories USING (expense_category_id)
JOIN expense_party_records party USING (party_id)
JOIN payments p ON initial_bill_kind = 'expense' AND initial_bill_id = expense_id
LEFT JOIN payment_accounts USING (business_payment_account_id);
`;
