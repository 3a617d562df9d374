/** How the answers of the help are used, and the support tickets of the businesses. */
export const help = `
CREATE TABLE faq_counts (
  faq_answer_id INTEGER PRIMARY KEY,
  view_count INTEGER NOT NULL DEFAULT 0,
  helpful_count INTEGER NOT NULL DEFAULT 0,
  not_helpful_count INTEGER NOT NULL DEFAULT 0
);

CREATE TABLE ticket_statuses (
  ticket_status_id INTEGER PRIMARY KEY,
  ticket_status_name TEXT NOT NULL,
  ticket_status_color TEXT NOT NULL
);
INSERT INTO ticket_statuses VALUES
  (1, 'Open', '#3A27B0'), (2, 'Re-opened', '#C2185B'), (3, 'Under Review', '#9F6303'), (4, 'In Progress', '#1B6FB3'),
  (10, 'Resolved', '#008838');
CREATE TABLE ticket_priorities (ticket_priority INTEGER PRIMARY KEY, ticket_priority_name TEXT NOT NULL);
INSERT INTO ticket_priorities VALUES (1, 'Critical'), (2, 'High'), (3, 'Medium'), (4, 'Low');

CREATE TABLE tickets (
  ticket_id INTEGER PRIMARY KEY AUTOINCREMENT,
  business_id INTEGER NOT NULL REFERENCES businesses,
  business_user_id INTEGER NOT NULL REFERENCES business_users,
  ticket_category_id INTEGER NOT NULL,
  ticket_category_name TEXT NOT NULL,
  ticket_priority INTEGER NOT NULL REFERENCES ticket_priorities,
  ticket_status_id INTEGER NOT NULL DEFAULT 1 REFERENCES ticket_statuses,
  ticket_subject TEXT NOT NULL,
  push_update_to_user BOOLEAN NOT NULL,
  assigned_to_member_id INTEGER,
  assigned_to_member_name TEXT,
  created_on TEXT NOT NULL,
  modified_on TEXT NOT NULL
);
CREATE TABLE ticket_comments (
  ticket_comment_id INTEGER PRIMARY KEY,
  ticket_id INTEGER NOT NULL REFERENCES tickets,
  ticket_comment TEXT NOT NULL,
  is_internal_comment BOOLEAN NOT NULL DEFAULT 0,
  is_active BOOLEAN NOT NULL DEFAULT 1,
  member_id INTEGER, -- of the support team; null: the business's own user wrote it
  member_name TEXT,
  business_user_id INTEGER REFERENCES business_users,
  created_on TEXT NOT NULL
);
CREATE TABLE ticket_files (
  ticket_file_id INTEGER PRIMARY KEY,
  ticket_id INTEGER NOT NULL REFERENCES tickets,
  ticket_comment_id INTEGER REFERENCES ticket_comments, -- null: came with the ticket itself
  file_url TEXT NOT NULL,
  file_type TEXT NOT NULL,
  user_file_name TEXT NOT NULL
);
`;
