/** What the inbox of a user holds. */
export const notices = `
CREATE TABLE notices (
  user_notification_id INTEGER PRIMARY KEY,
  business_id INTEGER NOT NULL REFERENCES businesses,
  business_user_id INTEGER REFERENCES business_users, -- null: for everybody in the business
  title TEXT NOT NULL,
  subtitle TEXT NOT NULL,
  body TEXT NOT NULL,
  banner_image_url TEXT NOT NULL DEFAULT '',
  press_action_url TEXT NOT NULL DEFAULT '',
  btn_1_label TEXT NOT NULL DEFAULT '',
  btn_1_action_url TEXT NOT NULL DEFAULT '',
  btn_2_label TEXT NOT NULL DEFAULT '',
  btn_2_action_url TEXT NOT NULL DEFAULT '',
  ticket_id INTEGER,
  pops_up BOOLEAN NOT NULL DEFAULT 0,
  created_on TEXT NOT NULL DEFAULT (strftime('%Y-%m-%dT%H:%M:%fZ'))
);
CREATE TABLE notice_readers (
  user_notification_id INTEGER NOT NULL REFERENCES notices ON DELETE CASCADE,
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  is_dismissed BOOLEAN NOT NULL,
  PRIMARY KEY (user_notification_id, business_user_id)
) WITHOUT ROWID;

CREATE TABLE desktop_visits ( -- of the page that plays the desktop application, which asks for no sign-in
  visited_at TEXT NOT NULL DEFAULT CURRENT_TIMESTAMP
);

CREATE TABLE desktop_codes ( -- on the bill that is open there
  barcode TEXT NOT NULL
);

CREATE TABLE recommendation_scores (
  business_user_id INTEGER PRIMARY KEY REFERENCES business_users,
  nps INTEGER NOT NULL,
  given_on TEXT NOT NULL DEFAULT (date('now', '+5.5 hours'))
);
`;
