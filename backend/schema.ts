/** Columns carry the names that requests and replies use, so that a reply is a view of its records. */
export const schema = `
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
  district_id INTEGER REFERENCES districts -- unknown for a pin code that only a business named
);
CREATE TABLE bank_branches (
  branch_id INTEGER PRIMARY KEY,
  bank_branch_ifsc_code TEXT NOT NULL UNIQUE COLLATE NOCASE,
  bank_name TEXT NOT NULL,
  bank_branch_name TEXT NOT NULL
);

-- The product catalogue
CREATE TABLE medicine_companies (
  medicine_company_id INTEGER PRIMARY KEY,
  medicine_company_name TEXT NOT NULL UNIQUE COLLATE NOCASE,
  medicine_company_image_url TEXT NOT NULL DEFAULT ''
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
  business_drug_license_no TEXT NOT NULL DEFAULT '',
  business_drug_license_form_20_no TEXT NOT NULL DEFAULT '',
  business_drug_license_form_21_no TEXT NOT NULL DEFAULT '',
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
  business_acc_no TEXT NOT NULL DEFAULT '',
  business_current_acc BOOLEAN NOT NULL DEFAULT 0,
  business_acc_holder TEXT NOT NULL DEFAULT '',
  bank_branch_ifsc_code TEXT NOT NULL DEFAULT '' COLLATE NOCASE,
  business_bank_detail_upi TEXT NOT NULL DEFAULT '',
  invoice_show_payment_qr BOOLEAN NOT NULL DEFAULT 0,
  invoice_contact_number TEXT NOT NULL DEFAULT ''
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
  UNIQUE (business_id, user_id)
);

-- Installations of the application, and what they may open
CREATE TABLE installations (
  installation_fingerprint TEXT PRIMARY KEY,
  device_token TEXT NOT NULL UNIQUE,
  device_type TEXT NOT NULL,
  device_name TEXT NOT NULL,
  app_version INTEGER NOT NULL,
  fcm_token TEXT NOT NULL
);
CREATE TABLE verified_installations ( -- passed the one-time password, so an unlock is enough
  installation_fingerprint TEXT NOT NULL,
  user_id INTEGER NOT NULL REFERENCES users,
  PRIMARY KEY (installation_fingerprint, user_id)
) WITHOUT ROWID;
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
LEFT JOIN districts USING (district_id);
`;
