/** What a bill can charge besides its goods. */
export const charges = `
CREATE TABLE custom_charges (
  custom_charge_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  side TEXT NOT NULL, -- sale, purchase
  custom_charge_name TEXT NOT NULL COLLATE NOCASE,
  is_active BOOLEAN NOT NULL DEFAULT 1, -- a removed type stays on its bills
  UNIQUE (business_id, side, custom_charge_name)
);
`;
