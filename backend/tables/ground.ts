/** Places, people, businesses, the catalogue and what each business holds of it. */
export const ground = `
-- Places
CREATE TABLE districts (
  district_id INTEGER PRIMARY KEY,
  district_name TEXT NOT NULL,
  state_name TEXT NOT NULL,
  UNIQUE (district_name, state_name)
);
CREATE TABLE pincodes (
  pincode_id INTEGER PRIMARY KEY,
  pincode TEXT NOT NULL UNIQUE,
  district_id INTEGER NOT NULL REFERENCES districts
);
CREATE TABLE bank_branches (
  branch_id INTEGER PRIMARY KEY,
  bank_branch_ifsc_code TEXT NOT NULL UNIQUE COLLATE NOCASE,
  bank_name TEXT NOT NULL,
  bank_branch_name TEXT NOT NULL
);

-- People, businesses and who works where
CREATE TABLE users (
  user_id INTEGER PRIMARY KEY,
  mobile_number TEXT NOT NULL UNIQUE,
  language_id INTEGER NOT NULL DEFAULT 1,
  refused_business_id INTEGER REFERENCES businesses -- the business that had no login left for this user
);
CREATE TABLE business_types (business_type_id INTEGER PRIMARY KEY, business_type_name TEXT NOT NULL);
INSERT INTO business_types VALUES (1, 'Retailer'), (2, 'Distributor');
CREATE TABLE businesses (
  business_id INTEGER PRIMARY KEY,
  business_type_id INTEGER NOT NULL REFERENCES business_types,
  business_name TEXT NOT NULL,
  device_limit INTEGER NOT NULL DEFAULT 20,
  is_banned BOOLEAN NOT NULL DEFAULT 0,
  business_image_url TEXT NOT NULL DEFAULT '',
  business_drug_license_form_20_no TEXT NOT NULL DEFAULT '',
  business_drug_license_form_21_no TEXT NOT NULL DEFAULT '',
  business_drug_license_no TEXT AS ( -- both stand on bills
    concat_ws(', ', nullif(business_drug_license_form_20_no, ''), nullif(business_drug_license_form_21_no, ''))),
  business_cin TEXT NOT NULL DEFAULT '',
  business_fssai TEXT NOT NULL DEFAULT '',
  business_hfr_id TEXT NOT NULL DEFAULT '',
  business_address_line_1 TEXT NOT NULL DEFAULT '',
  business_address_line_2 TEXT NOT NULL DEFAULT '',
  business_pincode_id INTEGER REFERENCES pincodes (pincode_id),
  business_gstin TEXT,
  business_pan TEXT,
  business_gst_registered BOOLEAN NOT NULL DEFAULT 0,
  business_composition_dealer BOOLEAN NOT NULL DEFAULT 0,
  is_registration_chosen BOOLEAN NOT NULL DEFAULT 0, -- one of these two, or that it is not registered
  business_acc_no TEXT NOT NULL DEFAULT '',
  business_current_acc BOOLEAN NOT NULL DEFAULT 0,
  business_acc_holder TEXT NOT NULL DEFAULT '',
  bank_branch_ifsc_code TEXT NOT NULL DEFAULT '' COLLATE NOCASE,
  business_bank_detail_upi TEXT NOT NULL DEFAULT '',
  invoice_show_payment_qr BOOLEAN NOT NULL DEFAULT 1, -- once there is a UPI address
  invoice_contact_number TEXT NOT NULL DEFAULT '',
  online_store_url TEXT NOT NULL DEFAULT '' -- once a store has been set up
);
CREATE TABLE roles (business_user_role_id INTEGER PRIMARY KEY, business_user_role TEXT NOT NULL);
INSERT INTO roles VALUES (1, 'Owner'), (2, 'Admin'), (3, 'Employee'), (4, 'Salesman');
CREATE TABLE business_users (
  business_user_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  user_id INTEGER NOT NULL REFERENCES users,
  business_user_role_id INTEGER NOT NULL REFERENCES roles,
  business_user_name TEXT NOT NULL,
  business_user_email TEXT NOT NULL DEFAULT '',
  business_user_image_url TEXT NOT NULL DEFAULT '',
  is_banned BOOLEAN NOT NULL DEFAULT 0,
  has_left BOOLEAN NOT NULL DEFAULT 0 -- old documents still name who wrote them
);
CREATE UNIQUE INDEX business_users_at_work ON business_users (business_id, user_id) WHERE NOT has_left;
CREATE TABLE user_permissions ( -- what was decided for one user; in all else he may do what his role may
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  permission_mapping TEXT NOT NULL,
  is_permitted BOOLEAN NOT NULL,
  is_permission_locked BOOLEAN NOT NULL DEFAULT 0, -- stays through a change of role
  PRIMARY KEY (business_user_id, permission_mapping)
) WITHOUT ROWID;

-- Installations of the application, and what they may open
CREATE TABLE installations (
  installation_fingerprint TEXT PRIMARY KEY,
  device_token TEXT NOT NULL UNIQUE,
  device_type TEXT NOT NULL,
  device_name TEXT NOT NULL,
  app_version INTEGER NOT NULL,
  fcm_token TEXT NOT NULL
);
CREATE TABLE user_sessions (
  auth_token TEXT PRIMARY KEY,
  user_id INTEGER NOT NULL REFERENCES users,
  installation_fingerprint TEXT NOT NULL,
  device_type TEXT NOT NULL,
  device_name TEXT NOT NULL
) WITHOUT ROWID;
CREATE TABLE user_devices ( -- one login of one installation to one business
  user_device_id INTEGER PRIMARY KEY,
  access_token TEXT NOT NULL UNIQUE,
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  installation_fingerprint TEXT NOT NULL,
  device_type TEXT NOT NULL,
  device_name TEXT NOT NULL,
  last_logged_in TEXT NOT NULL,
  is_logged_out BOOLEAN NOT NULL DEFAULT 0, -- from another device; a device's own log-out removes the login
  is_deleted BOOLEAN NOT NULL DEFAULT 0, -- no longer listed, but the device must still learn of its log-out
  UNIQUE (business_user_id, installation_fingerprint)
);
CREATE TABLE answered_requests ( -- what changed records, so that the same request sent again changes nothing more
  idempotency_key TEXT NOT NULL,
  user_id INTEGER NOT NULL REFERENCES users,
  business_id INTEGER NOT NULL, -- 0 for requests outside any business
  request_digest TEXT NOT NULL,
  reply TEXT NOT NULL,
  answered_at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP,
  PRIMARY KEY (idempotency_key, user_id, business_id)
) WITHOUT ROWID;

CREATE VIEW shop_states AS -- by its GSTIN, and before it has one by its address
SELECT business_id, state_of(business_gstin, state_name) AS shop_state
FROM businesses LEFT JOIN pincodes ON pincode_id = business_pincode_id LEFT JOIN districts USING (district_id);

CREATE VIEW business_entries AS
SELECT b.business_id, b.business_name, b.business_type_id, business_type_name, b.is_banned,
  concat_ws(', ', nullif(business_address_line_1, ''), nullif(business_address_line_2, ''),
    district_name, pincode) AS business_address,
  u.business_user_id, u.business_user_name, u.business_user_email, u.business_user_image_url,
  mobile_number AS business_user_mobile_number, u.business_user_role_id, business_user_role,
  (SELECT max(last_logged_in) FROM user_devices d WHERE d.business_user_id = u.business_user_id)
    AS business_last_logged_in,
  u.user_id
FROM business_users u
JOIN businesses b USING (business_id)
JOIN business_types USING (business_type_id)
JOIN roles USING (business_user_role_id)
JOIN users USING (user_id)
LEFT JOIN pincodes ON pincode_id = business_pincode_id
LEFT JOIN districts USING (district_id)
WHERE NOT has_left;

CREATE TABLE sale_settings (
  business_id INTEGER PRIMARY KEY REFERENCES businesses,
  show_sale_rate BOOLEAN NOT NULL DEFAULT 1,
  show_suggested_retail_price BOOLEAN NOT NULL DEFAULT 0,
  add_scheme_wrt_sale_qty BOOLEAN NOT NULL DEFAULT 0,
  sale_scheme_type TEXT NOT NULL DEFAULT 'f',
  show_zero_qty_batches BOOLEAN NOT NULL DEFAULT 0,
  set_due_date INTEGER NOT NULL DEFAULT 0, -- days from the invoice date
  new_sale_is_credit BOOLEAN NOT NULL DEFAULT 0,
  is_cust_mob_req_for_creation BOOLEAN NOT NULL DEFAULT 0,
  default_doctor_id INTEGER -- of new sales
);
CREATE TABLE invoice_settings (
  business_id INTEGER PRIMARY KEY REFERENCES businesses,
  invoice_setting TEXT NOT NULL DEFAULT '{}', -- JSON: what differs from the defaults
  thermal_invoice TEXT NOT NULL DEFAULT '{}'
);
CREATE TABLE account_settings (
  business_id INTEGER PRIMARY KEY REFERENCES businesses,
  is_pmbjay_business BOOLEAN NOT NULL DEFAULT 0, -- an outlet of the government's generic medicines
  auto_lock_timer_in_seconds INTEGER -- of the desktop application; null: it stays open
);
CREATE TRIGGER settings_of_new_business AFTER INSERT ON businesses
BEGIN
  INSERT INTO sale_settings (business_id) VALUES (new.business_id);
  INSERT INTO invoice_settings (business_id) VALUES (new.business_id);
  INSERT INTO account_settings (business_id) VALUES (new.business_id);
END;

-- The product catalogue, shared by all businesses
CREATE TABLE medicine_companies (
  medicine_company_id INTEGER PRIMARY KEY,
  medicine_company_name TEXT NOT NULL UNIQUE COLLATE NOCASE,
  medicine_company_image_url TEXT NOT NULL DEFAULT '',
  company_is_verified BOOLEAN NOT NULL DEFAULT 0
);
CREATE TABLE compositions (composition_id INTEGER PRIMARY KEY, composition_name TEXT NOT NULL UNIQUE);
CREATE TABLE medicine_forms (
  medicine_form_id INTEGER PRIMARY KEY,
  medicine_form TEXT NOT NULL UNIQUE,
  form_primary_pack INTEGER
);
CREATE TABLE hsn_codes (
  hsn_code_id INTEGER PRIMARY KEY,
  hsn_code TEXT NOT NULL UNIQUE,
  hsn_gst_rate REAL NOT NULL
);
CREATE TABLE medicines (
  medicine_id INTEGER PRIMARY KEY,
  medicine_name TEXT NOT NULL,
  medicine_company_id INTEGER NOT NULL REFERENCES medicine_companies,
  composition_id INTEGER REFERENCES compositions,
  medicine_form_id INTEGER REFERENCES medicine_forms,
  hsn_code_id INTEGER REFERENCES hsn_codes,
  medicine_primary_pack INTEGER NOT NULL,
  mrp REAL NOT NULL,
  price_to_retailer REAL, -- both without GST
  price_to_stockist REAL,
  prescription_type TEXT NOT NULL DEFAULT '',
  medicine_is_verified BOOLEAN NOT NULL DEFAULT 0,
  is_banned BOOLEAN NOT NULL DEFAULT 0,
  pmbjay_drug_code TEXT NOT NULL DEFAULT '',
  pack_barcode INTEGER,
  front_medicine_image_url TEXT NOT NULL DEFAULT '',
  back_medicine_image_url TEXT NOT NULL DEFAULT ''
);
CREATE INDEX medicines_by_barcode ON medicines (pack_barcode);

-- What each business holds
CREATE TABLE distributors (
  distributor_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  distributor_name TEXT NOT NULL,
  distributor_gstin TEXT,
  distributor_mobile_number TEXT,
  distributor_drug_license_no TEXT,
  distributor_email_address TEXT,
  distributor_address TEXT,
  distributor_address_line_1 TEXT,
  distributor_address_line_2 TEXT,
  pincode_id INTEGER REFERENCES pincodes,
  pincode TEXT,
  district_id INTEGER REFERENCES districts,
  is_verified BOOLEAN NOT NULL DEFAULT 0,
  is_composition_dealer BOOLEAN NOT NULL DEFAULT 0,
  purchase_with_gst BOOLEAN NOT NULL DEFAULT 1,
  credit_period INTEGER, -- in days
  is_removed BOOLEAN NOT NULL DEFAULT 0, -- old purchases still name the firm
  merged_into INTEGER REFERENCES distributors -- who remains of the two
);
CREATE TABLE stock_categories (
  business_stock_category_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  category_name TEXT NOT NULL COLLATE NOCASE,
  category_description TEXT NOT NULL DEFAULT '',
  category_discount REAL NOT NULL DEFAULT 0, -- in percent, for products without a discount of their own
  category_image_url TEXT NOT NULL DEFAULT '',
  stock_category_listed_online BOOLEAN NOT NULL DEFAULT 0,
  UNIQUE (business_id, category_name)
);
CREATE TABLE stocks ( -- a product that a business deals in, with the business's own settings for it
  stock_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  medicine_id INTEGER NOT NULL REFERENCES medicines,
  medicine_company_id INTEGER REFERENCES medicine_companies, -- this one and the next three correct the catalogue
  composition_id INTEGER REFERENCES compositions,
  medicine_form_id INTEGER REFERENCES medicine_forms,
  pmbjay_drug_code TEXT,
  business_stock_category_id INTEGER REFERENCES stock_categories,
  stock_location TEXT NOT NULL DEFAULT '',
  barcode INTEGER,
  is_loose_billing_disabled BOOLEAN NOT NULL DEFAULT 0,
  min_sale_discount REAL NOT NULL DEFAULT 0,
  max_sale_discount REAL NOT NULL DEFAULT 0,
  sale_scheme_qty REAL NOT NULL DEFAULT 0,
  sale_scheme_free_qty REAL NOT NULL DEFAULT 0,
  stock_listed_online BOOLEAN NOT NULL DEFAULT 0,
  stock_item_online_discount REAL NOT NULL DEFAULT 0,
  stock_item_discount REAL NOT NULL DEFAULT 0,
  is_item_discount_locked BOOLEAN NOT NULL DEFAULT 0,
  is_shortage_calculation_ignored BOOLEAN NOT NULL DEFAULT 0,
  packs_sold_per_day REAL NOT NULL DEFAULT 0,
  min_stock_in_packs INTEGER,
  max_stock_in_packs INTEGER,
  preferred_distributor_id INTEGER REFERENCES distributors (distributor_id),
  margin_for_sale_rate REAL,
  discount_for_srp REAL,
  front_medicine_image_url TEXT NOT NULL DEFAULT '', -- the business's own; the catalogue's are everybody's
  back_medicine_image_url TEXT NOT NULL DEFAULT '',
  stock_modified_on TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ')),
  UNIQUE (business_id, medicine_id)
);
CREATE INDEX stocks_by_barcode ON stocks (barcode);
CREATE TABLE cart_products ( -- what the business means to order
  business_id INTEGER NOT NULL REFERENCES businesses,
  medicine_id INTEGER NOT NULL REFERENCES medicines,
  PRIMARY KEY (business_id, medicine_id)
) WITHOUT ROWID;
CREATE TABLE batches ( -- what was set of one lies in batch_terms, which all columns from its expiry on follow
  batch_id INTEGER PRIMARY KEY,
  stock_id INTEGER NOT NULL REFERENCES stocks,
  distributor_id INTEGER REFERENCES distributors,
  batch_no TEXT NOT NULL,
  batch_expiry_date TEXT NOT NULL, -- the first day of the month in which it expires
  batch_primary_pack INTEGER NOT NULL,
  quantity INTEGER NOT NULL DEFAULT 0, -- in loose units, the sum of the batch's movements
  batch_mrp REAL NOT NULL,
  batch_net_purchase_rate REAL NOT NULL DEFAULT 0, -- without GST; of packs that came free alone there is none
  purchase_with_gst BOOLEAN NOT NULL DEFAULT 1, -- bought with GST, which then counts as cost
  batch_sale_rate REAL,
  batch_price_to_retailer REAL, -- without GST
  batch_suggested_retail_price REAL,
  batch_gst_rate REAL NOT NULL,
  hsn_code_id INTEGER NOT NULL REFERENCES hsn_codes,
  is_deleted BOOLEAN NOT NULL DEFAULT 0 -- old bills still name the batch; what comes back of their goods brings it back
);
CREATE INDEX batches_by_stock ON batches (stock_id);
`;
