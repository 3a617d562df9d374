/** Who prescribes, and what was prescribed. */
export const doctors = `
CREATE TABLE specializations (
  specialization_id INTEGER PRIMARY KEY,
  specialization_name TEXT NOT NULL UNIQUE
);
CREATE TABLE doctors ( -- shared by all businesses
  doctor_id INTEGER PRIMARY KEY,
  district_id INTEGER NOT NULL REFERENCES districts,
  doctor_name TEXT NOT NULL, -- without a title
  doctor_reg_no TEXT NOT NULL DEFAULT '' COLLATE NOCASE,
  hospital_name TEXT NOT NULL DEFAULT '',
  doctor_address TEXT NOT NULL DEFAULT '',
  mobile_no TEXT NOT NULL DEFAULT '',
  specialization_id INTEGER REFERENCES specializations,
  added_by INTEGER REFERENCES businesses -- may correct him
);
CREATE UNIQUE INDEX doctors_by_registration ON doctors (district_id, doctor_reg_no) WHERE doctor_reg_no <> '';
CREATE TABLE doctor_commissions ( -- what a business shares with a doctor
  business_id INTEGER NOT NULL REFERENCES businesses,
  doctor_id INTEGER NOT NULL REFERENCES doctors,
  is_commission_on_profit BOOLEAN NOT NULL,
  commission REAL NOT NULL, -- in percent
  PRIMARY KEY (business_id, doctor_id)
) WITHOUT ROWID;

CREATE TABLE prescriptions (
  record_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  customer_id INTEGER NOT NULL REFERENCES customers,
  patient_id INTEGER NOT NULL DEFAULT 0, -- 0: the customer
  uploaded_date TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE INDEX prescriptions_by_patient ON prescriptions (customer_id, patient_id, uploaded_date);
CREATE TABLE prescription_pages (
  record_image_id INTEGER PRIMARY KEY,
  record_id INTEGER NOT NULL REFERENCES prescriptions ON DELETE CASCADE,
  place INTEGER NOT NULL,
  record_image_url TEXT NOT NULL
);
CREATE INDEX pages_by_prescription ON prescription_pages (record_id, place);

CREATE VIEW doctor_records AS
SELECT doctor_id, district_id, doctor_name, doctor_reg_no, hospital_name, doctor_address, mobile_no, specialization_id,
  specialization_name, district_name
FROM doctors JOIN districts USING (district_id) LEFT JOIN specializations USING (specialization_id);
`;
