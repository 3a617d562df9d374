/** How often the answers of the help were opened and voted on; their texts are the same for everybody. */
export const help = `
CREATE TABLE faq_counts (
  faq_answer_id INTEGER PRIMARY KEY,
  view_count INTEGER NOT NULL DEFAULT 0,
  helpful_count INTEGER NOT NULL DEFAULT 0,
  not_helpful_count INTEGER NOT NULL DEFAULT 0
);
`;
