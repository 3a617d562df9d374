/** The referral programme. Its wallet is no part of a shop's books. */
export const referral = `
CREATE TABLE referrals (
  referred_business_id INTEGER PRIMARY KEY REFERENCES businesses,
  business_id INTEGER NOT NULL REFERENCES businesses -- whose key the other one registered with
);
CREATE TABLE referral_entries ( -- amounts in paise; balance and earnings are sums over them
  referral_entry_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  referred_business_id INTEGER REFERENCES businesses, -- of a deposit
  credit INTEGER NOT NULL DEFAULT 0,
  debit INTEGER NOT NULL DEFAULT 0,
  invoice_no TEXT,
  invoice_amount INTEGER,
  transaction_date TEXT NOT NULL
);
CREATE TABLE referral_links (
  business_id INTEGER PRIMARY KEY REFERENCES businesses,
  firebase_referral_key TEXT NOT NULL
);
CREATE TABLE referral_user_banks (
  referral_user_bank_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  bank_account_no TEXT NOT NULL,
  is_current_account BOOLEAN NOT NULL,
  bank_account_holder_name TEXT NOT NULL,
  pan TEXT NOT NULL,
  branch_id INTEGER NOT NULL REFERENCES bank_branches,
  UNIQUE (business_id, bank_account_no)
);
`;
