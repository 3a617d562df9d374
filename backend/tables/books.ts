/** What each line of a document is worth, in paise. Over its lines it comes to what the phone shows of the document. */
export const taxes = `
  taxable INTEGER NOT NULL,
  gst INTEGER NOT NULL`;

/**
 * What a line is told to the tax office with; whether its document names GST, and is one between two states, are conditions
 * in SQL. CGST and SGST have to be equal: an odd paisa is no tax, and belongs to the taxable value.
 */
export function toldOf(namesGst: string, isInterstate: string) {
  const gst = `iif(${namesGst}, iif(${isInterstate}, gst, gst / 2 * 2), 0)`;
  const half = `iif(${isInterstate}, 0, ${gst} / 2)`;
  return `taxable + gst - ${gst} AS taxable, iif(${isInterstate}, ${gst}, 0) AS igst, ${half} AS cgst, ${half} AS sgst, ${gst} AS gst,
    taxable + gst AS amount`;
}

/**
 * Each document keeps what the shop was when it was booked: "regular", "composition" or "unregistered". Only a regular one
 * charges GST, and gets back what it paid.
 */
export const isRegular = "gst_status = 'regular'";

/** What every document writes: who owes what, and what lies on the shelf. Balances and quantities are sums of these. */
export const books = `
CREATE TABLE ledger (
  entry_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  -- customer, distributor, expense_party: above 0 the party owes the business
  -- money: what an account holds; cheques: received (above 0) or given, and not cleared yet
  -- sales, purchases, expenses, profit: what the document adds to the total of its day
  book TEXT NOT NULL CHECK (book IN ('customer', 'distributor', 'expense_party', 'money', 'cheques',
    'sales', 'purchases', 'expenses', 'profit')),
  account_id INTEGER NOT NULL DEFAULT 0, -- whose account; 0 is the cash customer, or a book without accounts
  amount INTEGER NOT NULL, -- in paise
  entry_date TEXT NOT NULL,
  document_kind TEXT NOT NULL, -- what wrote the entry: a document is written again whole when it changes
  document_id INTEGER NOT NULL,
  bill_kind TEXT, -- the bill, note or opening balance whose due the entry changes
  bill_id INTEGER
);
CREATE INDEX ledger_by_document ON ledger (document_kind, document_id);
CREATE INDEX ledger_by_bill ON ledger (bill_kind, bill_id, amount);
CREATE INDEX ledger_by_account ON ledger (business_id, book, account_id, entry_date, amount);

CREATE TABLE stock_movements (
  movement_id INTEGER PRIMARY KEY,
  batch_id INTEGER NOT NULL REFERENCES batches,
  packs REAL NOT NULL, -- as the bill has them; above 0 they came in
  loose_units INTEGER NOT NULL,
  units INTEGER NOT NULL, -- both in loose units, by the batch's pack size
  document_kind TEXT NOT NULL, -- "addition" for what the batch drawer adds, "correction" for what it sets, "deletion" for what was left of a deleted batch
  document_id INTEGER NOT NULL DEFAULT 0,
  moved_on TEXT NOT NULL,
  business_user_id INTEGER REFERENCES business_users,
  created_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX movements_by_batch ON stock_movements (batch_id, moved_on);
CREATE INDEX movements_by_document ON stock_movements (document_kind, document_id);
-- Lists of thousands of batches read their quantities, so the sum is kept beside them. Nothing else may write it.
CREATE TRIGGER movement_added AFTER INSERT ON stock_movements
BEGIN UPDATE batches SET quantity = quantity + new.units WHERE batch_id = new.batch_id; END;
CREATE TRIGGER movement_changed AFTER UPDATE OF units ON stock_movements
BEGIN UPDATE batches SET quantity = quantity + new.units - old.units WHERE batch_id = new.batch_id; END;
CREATE TRIGGER movement_removed AFTER DELETE ON stock_movements
BEGIN UPDATE batches SET quantity = quantity - old.units WHERE batch_id = old.batch_id; END;

CREATE TABLE batch_terms ( -- what was set of a batch, where a column is not NULL, and by whom
  entry_id INTEGER PRIMARY KEY AUTOINCREMENT, -- of packs added in the stock this is their addition_id
  batch_id INTEGER NOT NULL REFERENCES batches,
  purchase_id INTEGER REFERENCES purchases, -- NULL: it was set in the stock
  entered_on TEXT NOT NULL DEFAULT (date('now', '+5.5 hours')),
  batch_primary_pack INTEGER, batch_expiry_date TEXT, batch_mrp REAL, batch_gst_rate REAL, hsn_code_id INTEGER REFERENCES hsn_codes,
  batch_net_purchase_rate REAL, purchase_with_gst BOOLEAN, batch_sale_rate REAL, batch_price_to_retailer REAL,
  batch_suggested_retail_price REAL, distributor_id INTEGER REFERENCES distributors
);
CREATE INDEX terms_by_batch ON batch_terms (batch_id);
CREATE INDEX terms_by_purchase ON batch_terms (purchase_id);

CREATE TABLE changes ( -- who has saved a document last, and when
  kind TEXT NOT NULL, -- a key of trade/wholes.ts
  id INTEGER NOT NULL,
  business_id INTEGER NOT NULL REFERENCES businesses,
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  changed_at TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ')),
  PRIMARY KEY (kind, id)
) WITHOUT ROWID;

CREATE TABLE files ( -- pictures and documents of the users
  file_key TEXT PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  media_type TEXT NOT NULL,
  content BLOB NOT NULL
);
`;
