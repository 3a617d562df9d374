/** Reports themselves stand in reports/: their figures are sums over the records of trade. */
export const reports = `
CREATE TABLE starred_reports (
  business_id INTEGER NOT NULL REFERENCES businesses,
  report_id INTEGER NOT NULL,
  PRIMARY KEY (business_id, report_id)
) WITHOUT ROWID;
`;
