/*
 * Builds the report endpoints of the area, partly from data: each entry of allReports yields a
 * data endpoint and, where it is marked so, a spreadsheet endpoint. The fixed endpoints beside
 * them list the reports, star them and export a table that the application sends along. Files
 * travel as base64 text inside the JSON answer. Report ids sent to the fixed endpoints pass
 * through findReport, which refuses unknown ones.
 */
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import { boolean, calendarDate, text, wholeNumber } from '../fields.ts';
import { naturalWidth, pdfOf, type Table } from '../pdf.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { branchesOf } from '../reports/branches.ts';
import { dayText, reportData, sheetData } from '../reports/data.ts';
import { exportFields, pageOf, tableOf } from '../reports/exports.ts';
import { allReports, descriptorOf } from '../reports/index.ts';
import type { Report } from '../reports/report.ts';
import { sheetOf } from '../sheet.ts';

/**
 * Throws instead of returning undefined, so callers that need no report still call it as a check
 * on the id.
 */
const findReport = (report_id: number): Report => {
  const report = allReports.find(({ id }) => id === report_id);
  if (!report) throw new Refusal('report_id must be a known report');
  return report;
};

/**
 * Reports get the login's own business and the ids of its branches, so a report can span several
 * shops without trusting ids from the request.
 */
const businessOf = (records: Records, login: Login) => ({
  business_id: login.business_id,
  branches: branchesOf(records, login).map(({ business_id }) => business_id),
});

/**
 * The "!" relies on the login naming an existing business; without that row this throws a plain
 * TypeError, not a Refusal.
 */
const nameOf = (records: Records, business_id: number) =>
  records.row<{ business_name: string }>('SELECT business_name FROM businesses WHERE business_id = ?', business_id)!
    .business_name;

/**
 * Text is encoded as UTF-8 before it becomes base64; a Buffer is taken byte for byte.
 */
const base64 = (file: Buffer | string) => Buffer.from(file).toString('base64');

/**
 * Both dates are required, but this set is asked for just by spreadsheets of reports that have a
 * day.
 */
const dates = { from_date: calendarDate, to_date: calendarDate };

/** A report's data, and its spreadsheet where it has one of its own. */
const endpointsOf = (report: Report): Area => ({
  [`${report.isPython ? 'python' : 'report'} ${report.endpoint}`]: forBusiness({}, (_, { records, login, body }) => {
    // The body is handed on as sent: no fields are declared here because each report has its own.
    return reportData(records, report, businessOf(records, login), body);
  }),
  ...(report.hasOwnSpreadsheet !== undefined && {
    [`python ${report.endpoint}_excel`]: forBusiness(
      report.day ? dates : {},
      (asked: { from_date?: string; to_date?: string }, { records, login }) => {
        // A report without rows may leave data out; the default still gives a sheet with headers.
        const { data_columns, data = [] } = sheetData(records, report, businessOf(records, login), asked);
        // Cells belong to columns by position, so each row must follow the order of data_columns.
        // The width is measured over the header and every cell below it.
        const columns = data_columns.map(({ header }, index) => ({
          title: header,
          width: naturalWidth([header, ...data.map((row) => row[index])]),
        }));
        // The business name comes first, then the period for a report with a day, as two dates
        // joined by "to". The order of the values in asked decides which date stands first.
        const notes = [
          nameOf(records, login.business_id),
          ...(report.day
            ? [
                Object.values(asked)
                  .map((day) => dayText(day!))
                  .join(' to '),
              ]
            : []),
        ];
        return { excel_base64: base64(sheetOf({ title: report.name, notes, columns, rows: data, isWide: true })) };
      },
    ),
  }),
});

/**
 * Turns a writer of one format into a whole endpoint. PDF, spreadsheet and page share the field
 * checks, the report lookup and the table, so they cannot differ in content, just in the wrapping
 * that the writer returns.
 */
const render = (write: (table: Table) => object) =>
  forBusiness(exportFields, (sent, { records, login }) => {
    // The rows come from the request itself; the report supplies what tableOf needs to lay them
    // out.
    return write(tableOf(findReport(sent.report_id), nameOf(records, login.business_id), sent));
  });

/**
 * Makes the endpoint for either direction. The argument decides, not the is_starred_report that is
 * sent.
 */
const changeStar = (isStarred: boolean) =>
  forBusiness({ report_id: wholeNumber, report_name: text, is_starred_report: boolean }, ({ report_id }, { records, login }) => {
    // Without this check a star could be stored for a report that does not exist.
    findReport(report_id);
    // Both statements take the business first and the report second, so one parameter list serves
    // them. Repeating a request does no harm: a duplicate insert is ignored and a delete may match
    // nothing.
    records.run(
      isStarred
        ? 'INSERT OR IGNORE INTO starred_reports (business_id, report_id) VALUES (?, ?)'
        : 'DELETE FROM starred_reports WHERE business_id = ? AND report_id = ?',
      login.business_id,
      report_id,
    );
    return {};
  });

/**
 * The generated endpoints are spread first, so a fixed one below would win if both had the same
 * key.
 */
export const reports: Area = {
  ...Object.assign({}, ...allReports.map(endpointsOf)),

  // Whoever may not see reports still gets their list: the application shows it and opens nothing.
  'node app/reports/fetch_reports': forBusiness({}, (_, { records, login: { business_id } }) => {
    const starred = records
      .rows<{ report_id: number }>('SELECT report_id FROM starred_reports WHERE business_id = ?', business_id)
      .map(({ report_id }) => report_id);
    // Map.groupBy keeps the order in which categories first appear in allReports, so that array
    // sets the order of the list on screen.
    return {
      report_categories: Array.from(
        Map.groupBy(allReports, ({ category }) => category),
        ([report_category_name, members]) => ({
          report_category_name,
          reports: members.map((report) => descriptorOf(report, starred.includes(report.id))),
        }),
      ),
    };
  }),

  'node app/reports/add_starred_report': changeStar(true),
  'node app/reports/remove_starred_report': changeStar(false),

  'node app/reports/download_pdf': render((table) => ({ base64: base64(pdfOf(table)) })),
  'node app/reports/download_excel': render((table) => ({ base64: base64(sheetOf(table)) })),
  'node app/reports/download_html': render((table) => ({ base64: { base64: base64(pageOf(table)) } })),

  // Nothing leaves this machine.
  'node app/reports/send_email': forBusiness(exportFields, ({ report_id }, { records, login }) => {
    // Called for its refusal alone.
    findReport(report_id);
    // Picks one user, lowest role id first and then lowest user id, so the choice is the same on
    // each call.
    const owner = records.row<{ business_user_email: string }>(
      'SELECT business_user_email FROM business_users WHERE business_id = ? ORDER BY business_user_role_id, business_user_id LIMIT 1',
      login.business_id,
    );
    // Covers a business without users as well as a null or empty address.
    if (!owner?.business_user_email) throw new Refusal('The business has no e-mail address. Please add one to the profile');
    return {};
  }),

  'python stock/get_stock_locations': forBusiness({ search_text: text }, ({ search_text }, { records, login }) => ({
    stock_locations: records.rows(
      `SELECT DISTINCT stock_location AS stock_location_name FROM stocks
       WHERE business_id = ? AND stock_location <> '' AND instr(upper(stock_location), ?) > 0 ORDER BY stock_location`,
      login.business_id,
      search_text.trim().toUpperCase(),
    ),
  })),
};
