import { taxes } from './books.ts';

/** What was bought, and from whom. */
export const purchases = `
CREATE TABLE purchases (
  purchase_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  distributor_id INTEGER NOT NULL REFERENCES distributors,
  purchase_invoice_no TEXT NOT NULL, -- the distributor's own number
  purchase_invoice_date TEXT NOT NULL,
  purchase_due_date TEXT,
  purchase_is_challan BOOLEAN NOT NULL,
  purchase_with_gst BOOLEAN NOT NULL,
  seller_gstin TEXT, -- on the bill; of one without, the distributor's own counts, and his state
  purchase_igst_applicable BOOLEAN NOT NULL, -- billed from another state
  gst_status TEXT NOT NULL,
  -- Amounts in rupees, as sent and worked out again; the ledger has them in paise.
  purchase_bill_discount REAL, -- in percent, also where rupees were typed
  is_discount_percent BOOLEAN NOT NULL,
  purchase_invoice_amount REAL NOT NULL,
  purchase_return_adjustment_amount REAL NOT NULL,
  custom_charge REAL NOT NULL,
  custom_charge_id INTEGER,
  payable_amount REAL NOT NULL,
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX purchases_by_date ON purchases (business_id, purchase_invoice_date);
CREATE INDEX purchases_by_distributor ON purchases (distributor_id, purchase_invoice_date);

CREATE TABLE purchase_lines (
  purchase_line_id INTEGER PRIMARY KEY,
  purchase_id INTEGER NOT NULL REFERENCES purchases ON DELETE CASCADE,
  batch_id INTEGER NOT NULL REFERENCES batches, -- which can move to another product
  purchase_transaction_rate REAL NOT NULL, -- of one pack, without GST
  purchase_transaction_quantity REAL NOT NULL, -- in packs
  purchase_transaction_free_quantity REAL NOT NULL,
  purchase_transaction_item_discount REAL NOT NULL, -- in percent, like the next one
  purchase_transaction_scheme REAL NOT NULL,
  purchase_transaction_scheme_quantity REAL,
  purchase_transaction_scheme_free_quantity REAL,
  batch_mrp REAL NOT NULL, -- the batch's own figures as they were billed
  batch_gst_rate REAL NOT NULL,
  hsn_code_id INTEGER NOT NULL REFERENCES hsn_codes,
  batch_net_purchase_rate REAL NOT NULL,${taxes}
);
CREATE INDEX purchase_lines_by_purchase ON purchase_lines (purchase_id);
CREATE INDEX purchase_lines_by_batch ON purchase_lines (batch_id);

CREATE TABLE purchase_returns ( -- debit notes, also those without goods
  purchase_return_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  distributor_id INTEGER NOT NULL REFERENCES distributors,
  debit_note_no TEXT NOT NULL,
  purchase_return_date TEXT NOT NULL,
  purchase_return_amount REAL NOT NULL,
  is_external_entry BOOLEAN NOT NULL DEFAULT 0, -- made on the phone, which may change it
  remarks TEXT NOT NULL DEFAULT '',
  gst_status TEXT NOT NULL, -- this and the next one as on the bill whose goods went back
  is_interstate BOOLEAN NOT NULL DEFAULT 0,
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX purchase_returns_by_distributor ON purchase_returns (business_id, distributor_id, purchase_return_date);
CREATE TABLE purchase_return_lines (
  purchase_return_id INTEGER NOT NULL REFERENCES purchase_returns ON DELETE CASCADE,
  batch_id INTEGER NOT NULL REFERENCES batches,
  units INTEGER NOT NULL,
  rate REAL NOT NULL, -- of one pack${taxes},
  PRIMARY KEY (purchase_return_id, batch_id)
) WITHOUT ROWID;

CREATE TABLE purchase_drafts (
  purchase_draft_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  purchase_detail TEXT NOT NULL, -- JSON, as the application sent it
  modified_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);

CREATE TABLE purchase_csv_import_methods ( -- a distributor's files whose columns are known
  purchase_csv_import_method_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  distributor_id INTEGER NOT NULL REFERENCES distributors,
  heading TEXT NOT NULL, -- the file's first row
  UNIQUE (business_id, distributor_id, heading)
);

CREATE VIEW distributor_records AS -- what the business owes is negative in the ledger
SELECT d.*, district_name, state_name, -opening.amount / 100.0 AS distributor_opening_balance,
  opening.entry_date AS distributor_opening_balance_date,
  coalesce(state_of(distributor_gstin, state_name) <> shop_state, 0) AS purchase_igst_applicable,
  -- A payment taken back can leave one owed again who was deleted: then he stands in the lists once more.
  is_removed AND NOT EXISTS (SELECT 1 FROM ledger WHERE business_id = d.business_id AND book = 'distributor'
    AND account_id = distributor_id GROUP BY bill_kind, bill_id HAVING sum(amount) <> 0) AS is_deleted
FROM distributors d
JOIN shop_states s ON s.business_id = d.business_id
LEFT JOIN districts USING (district_id)
LEFT JOIN ledger opening ON document_kind = 'opening_distributor' AND document_id = distributor_id;
`;
