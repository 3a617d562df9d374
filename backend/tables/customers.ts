/** Who buys, and for whom. What they owe stands in the ledger. */
export const customers = `
CREATE TABLE sales_areas (
  area_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  area_name TEXT NOT NULL COLLATE NOCASE,
  UNIQUE (business_id, area_name)
);
CREATE TABLE sales_routes ( -- on which a distributor supplies its customers
  route_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  route_name TEXT NOT NULL COLLATE NOCASE,
  area_id INTEGER NOT NULL REFERENCES sales_areas,
  UNIQUE (business_id, route_name)
);

CREATE TABLE customers (
  customer_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  customer_name TEXT NOT NULL,
  customer_mobile_number TEXT NOT NULL DEFAULT '',
  customer_is_business BOOLEAN NOT NULL DEFAULT 0,
  customer_drug_license_no TEXT,
  customer_gender TEXT,
  customer_dob TEXT, -- ages are worked out from it
  customer_gstin TEXT,
  customer_pan TEXT,
  is_composition_dealer BOOLEAN NOT NULL DEFAULT 0,
  customer_discount REAL, -- in percent
  customer_reference_no TEXT,
  customer_address TEXT,
  customer_address_line_1 TEXT,
  customer_address_line_2 TEXT,
  pincode_id INTEGER REFERENCES pincodes,
  pincode TEXT,
  customer_district TEXT,
  customer_state TEXT,
  customer_email TEXT,
  mail_invoice_csv BOOLEAN NOT NULL DEFAULT 0,
  credit_limit INTEGER,
  credit_days INTEGER, -- 0: at the end of each month
  customer_fssai TEXT,
  fssai_expiry_date TEXT,
  total_discount BOOLEAN,
  discount_on_value BOOLEAN,
  cash_discount_below_order_threshold_value REAL,
  cash_discount_above_order_threshold_value REAL,
  order_threshold_value_for_discount REAL,
  dist_sales_route_id INTEGER REFERENCES sales_routes (route_id),
  business_acc_no TEXT,
  confirm_business_acc_no TEXT,
  business_current_acc BOOLEAN,
  business_acc_holder TEXT,
  bank_branch_ifsc_code TEXT,
  bank_name TEXT,
  bank_branch_name TEXT,
  business_bank_detail_upi TEXT,
  is_deleted BOOLEAN NOT NULL DEFAULT 0,
  merged_into INTEGER REFERENCES customers, -- who remains of the two
  merged_patient_id INTEGER REFERENCES patients -- as whom he went on there, when he became a patient
);
CREATE INDEX customers_by_business ON customers (business_id, customer_name);

CREATE TABLE relationships (relationship_id INTEGER PRIMARY KEY, relationship_name TEXT NOT NULL UNIQUE);
INSERT INTO relationships (relationship_name) VALUES ('Wife'), ('Husband'), ('Son'), ('Daughter'), ('Father'), ('Mother'),
  ('Brother'), ('Sister'), ('Grandfather'), ('Grandmother'), ('Grandson'), ('Granddaughter'), ('Uncle'), ('Aunt'),
  ('Friend'), ('Neighbour'), ('Other');
CREATE TABLE patients ( -- for whom a customer buys, beside himself
  patient_id INTEGER PRIMARY KEY,
  customer_id INTEGER NOT NULL REFERENCES customers,
  patient_name TEXT NOT NULL,
  patient_mobile_number TEXT NOT NULL DEFAULT '',
  patient_gender TEXT,
  patient_dob TEXT,
  relationship_id INTEGER REFERENCES relationships,
  patient_discount REAL,
  patient_reference_no TEXT,
  patient_address TEXT,
  is_deleted BOOLEAN NOT NULL DEFAULT 0 -- old sales still name them
);
CREATE INDEX patients_by_customer ON patients (customer_id);

CREATE VIEW customer_records AS
SELECT c.*, pincode AS customer_pincode, age / 12 AS customer_age_in_years, age % 12 AS customer_age_in_months,
  iif(age >= 12, (age / 12) || ' Yr', NULL) AS customer_age_txt, customer_district AS district_name,
  opening.amount / 100.0 AS customer_opening_balance, opening.entry_date AS customer_opening_balance_date,
  route_id, route_name, area_id, area_name,
  coalesce(state_of(customer_gstin, customer_state) <> state_of(business_gstin, NULL), 0) AS sale_igst_applicable
FROM (
  SELECT *, (strftime('%Y', 'now', '+5.5 hours') - strftime('%Y', customer_dob)) * 12
    + strftime('%m', 'now', '+5.5 hours') - strftime('%m', customer_dob)
    - (strftime('%d', 'now', '+5.5 hours') < strftime('%d', customer_dob)) AS age
  FROM customers
) c
JOIN businesses b ON b.business_id = c.business_id
LEFT JOIN ledger opening ON document_kind = 'opening_customer' AND document_id = customer_id
LEFT JOIN sales_routes ON route_id = dist_sales_route_id
LEFT JOIN sales_areas USING (area_id);

CREATE VIEW patient_records AS -- a customer who is a person is his own patient, with the id 0
SELECT customer_id, 0 AS patient_id, customer_name AS patient_name, customer_mobile_number AS patient_mobile_number,
  customer_gender AS patient_gender, customer_dob AS patient_dob, customer_age_in_years AS patient_age,
  customer_age_in_months AS patient_age_in_months, customer_discount AS patient_discount,
  customer_reference_no AS patient_reference_no, customer_address AS patient_address, NULL AS relationship_id,
  'Self' AS relationship_name, 0 AS is_deleted
FROM customer_records WHERE NOT customer_is_business
UNION ALL
SELECT customer_id, patient_id, patient_name, patient_mobile_number, patient_gender, patient_dob, age / 12, age % 12,
  patient_discount, patient_reference_no, patient_address, relationship_id, relationship_name, is_deleted
FROM (
  SELECT *, (strftime('%Y', 'now', '+5.5 hours') - strftime('%Y', patient_dob)) * 12
    + strftime('%m', 'now', '+5.5 hours') - strftime('%m', patient_dob)
    - (strftime('%d', 'now', '+5.5 hours') < strftime('%d', patient_dob)) AS age
  FROM patients
) LEFT JOIN relationships USING (relationship_id);
`;
