import { isRegular, taxes } from './books.ts';

/**
 * The loose units that a line `l` took of its batch `b`, like the movement that it made: packs follow a corrected pack
 * size, loose units do not.
 */
export const soldUnits = `CAST(round((sale_transaction_quantity + sale_transaction_free_quantity
  - qty_units * 1.0 / l.batch_primary_pack) * b.batch_primary_pack) + qty_units AS INTEGER)`;

/** What was sold, and what came back. */
export const sales = `
CREATE TABLE number_series ( -- the next number of each kind of document
  business_id INTEGER NOT NULL REFERENCES businesses,
  series TEXT NOT NULL, -- a key of numberSeries in trade/numbers.ts
  prefix TEXT, -- null: the application's own default
  next_number INTEGER NOT NULL DEFAULT 1,
  PRIMARY KEY (business_id, series)
) WITHOUT ROWID;

CREATE TABLE sales (
  sale_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  customer_id INTEGER NOT NULL DEFAULT 0, -- 0: a cash sale
  patient_id INTEGER, -- 0: the customer in person
  doctor_id INTEGER,
  record_id INTEGER, -- the prescription
  sale_is_challan BOOLEAN NOT NULL,
  sale_with_gst BOOLEAN NOT NULL,
  seller_gstin TEXT, -- both as they were billed
  buyer_gstin TEXT,
  buyer_state TEXT, -- by his GSTIN or else his address
  place_of_supply TEXT AS (coalesce(buyer_state, state_of(seller_gstin, NULL))) STORED, -- without it the shop's own
  sale_igst_applicable BOOLEAN AS (coalesce(place_of_supply <> state_of(seller_gstin, NULL), 0)) STORED,
  gst_status TEXT NOT NULL,
  names_gst BOOLEAN AS (sale_with_gst AND ${isRegular}), -- on its paper; else the prices cover it
  series TEXT NOT NULL,
  sale_invoice_no TEXT NOT NULL,
  sale_invoice_date TEXT NOT NULL,
  sale_due_date TEXT,
  -- Amounts in rupees, as sent and worked out again; the ledger has them in paise.
  sale_invoice_amount REAL NOT NULL,
  sale_return_adjustment_amount REAL,
  custom_charge REAL,
  custom_charge_id INTEGER,
  custom_charge_name TEXT,
  payable_amount REAL NOT NULL,
  sale_profit REAL NOT NULL,
  e_invoice_status_code INTEGER, -- 1 done, 2 pending, 3 required
  e_invoice TEXT, -- JSON: what the government's service answered
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX sales_by_date ON sales (business_id, sale_invoice_date);
CREATE INDEX sales_by_number ON sales (business_id, sale_invoice_no);
CREATE INDEX sales_by_customer ON sales (customer_id, sale_invoice_date);
CREATE INDEX sales_by_prescription ON sales (record_id) WHERE record_id IS NOT NULL;

CREATE TABLE sale_lines (
  sale_line_id INTEGER PRIMARY KEY,
  sale_id INTEGER NOT NULL REFERENCES sales ON DELETE CASCADE,
  batch_id INTEGER NOT NULL REFERENCES batches, -- which can move to another product
  qty_packs REAL, -- a retailer's quantities
  qty_units REAL,
  sale_transaction_quantity REAL NOT NULL, -- in packs, for a retailer with the loose units as a fraction
  sale_transaction_free_quantity REAL NOT NULL DEFAULT 0,
  sale_transaction_rate REAL NOT NULL,
  sale_transaction_item_discount REAL NOT NULL DEFAULT 0, -- in percent
  sale_scheme_quantity REAL,
  sale_scheme_free_quantity REAL,
  sale_scheme_percent REAL,
  batch_mrp REAL NOT NULL, -- the batch's own figures as they were billed
  batch_gst_rate REAL NOT NULL,
  hsn_code_id INTEGER NOT NULL REFERENCES hsn_codes,
  batch_primary_pack INTEGER NOT NULL,
  batch_net_purchase_rate REAL NOT NULL,
  purchase_with_gst BOOLEAN NOT NULL,
  profit REAL NOT NULL,${taxes}
);
CREATE INDEX lines_by_sale ON sale_lines (sale_id);
CREATE INDEX lines_by_batch ON sale_lines (batch_id);

CREATE TABLE sale_returns ( -- credit notes, also those without goods
  sale_return_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  customer_id INTEGER NOT NULL DEFAULT 0,
  patient_id INTEGER,
  credit_note_no TEXT NOT NULL,
  sale_return_date TEXT NOT NULL,
  sale_return_amount REAL NOT NULL,
  is_external_entry BOOLEAN NOT NULL DEFAULT 0, -- made on the phone, which may change it
  remarks TEXT NOT NULL DEFAULT '',
  returned_sale_id INTEGER REFERENCES sales, -- the bill whose goods came back, and with which they are told to the tax office
  gst_status TEXT NOT NULL,
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX returns_by_customer ON sale_returns (business_id, customer_id, sale_return_date);
CREATE INDEX returns_by_sale ON sale_returns (returned_sale_id);
CREATE TABLE sale_return_lines (
  sale_return_id INTEGER NOT NULL REFERENCES sale_returns ON DELETE CASCADE,
  batch_id INTEGER NOT NULL REFERENCES batches,
  units INTEGER NOT NULL,
  rate REAL NOT NULL, -- of one pack
  gst_rate REAL, -- null where the bill named no GST
  hsn_code_id INTEGER NOT NULL REFERENCES hsn_codes, -- as on the bill${taxes},
  PRIMARY KEY (sale_return_id, batch_id)
) WITHOUT ROWID;

CREATE TABLE sale_drafts (
  sale_draft_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  record_id INTEGER,
  sale_detail TEXT NOT NULL, -- JSON, as the application sent it
  modified_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE TABLE saved_bills ( -- by the moment at which each was begun on a phone, so that no draft of it comes back
  kind TEXT NOT NULL, -- "sale", "purchase" or "expense"
  business_id INTEGER NOT NULL REFERENCES businesses,
  begun_at INTEGER NOT NULL,
  bill_id INTEGER NOT NULL,
  PRIMARY KEY (kind, business_id, begun_at)
) WITHOUT ROWID;
`;
