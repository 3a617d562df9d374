/*
 * Joins the reports of all categories into one list and translates a report into the descriptor
 * that the application reads. The list keeps the order of the spreads below.
 */
import { expenseReports } from './expenses.ts';
import { gstReports } from './gst.ts';
import { moneyReports } from './money.ts';
import { purchaseReports } from './purchases.ts';
import type { Pick, Report } from './report.ts';
import { salesReports } from './sales.ts';
import { stockReports } from './stock.ts';

export const allReports: Report[] = [
  ...salesReports,
  ...purchaseReports,
  ...moneyReports,
  ...expenseReports,
  ...stockReports,
  ...gstReports,
];

/**
 * "Date Wise" becomes "date_wise"; a view without an alias gives an empty text.
 */
export const viewName = (alias = '') => alias.toLowerCase().replaceAll(' ', '_');

/** What the application learns of a report; everything on its screens follows from this. */
export function descriptorOf(report: Report, is_starred_report: boolean) {
  const { id, name, description, onlyFor, filters = [], needed = [], views, hasOwnSpreadsheet } = report;
  // A needed filter is both required and opened at once, as schedule_drug is in the Schedule Drug
  // Register.
  const entries = (kinds: Pick[]) =>
    kinds.map((report_filter_name) => ({
      report_filter_name,
      is_filter_required: needed.includes(report_filter_name),
      is_filter_open_automatically: needed.includes(report_filter_name),
    }));
  // The first view decides for all: without an alias there, no tabs are listed. A report must have
  // at least one view.
  const [{ alias }] = views;
  // The hundreds of the id give the type, so 303 belongs to type 3. A report without `onlyFor` is
  // marked for both kinds of business, and an undefined `hasOwnSpreadsheet` leaves its key out,
  // while false is sent.
  return {
    report_id: id,
    report_name: name,
    report_desc: description,
    is_retailer: onlyFor !== 'distributor',
    is_distributor: onlyFor !== 'retailer',
    is_starred_report,
    report_api_endpoint: `/${report.endpoint}`,
    is_node_api: !report.isPython,
    is_report_date_filter: report.day !== undefined,
    report_filters: entries(filters),
    report_view_by:
      alias === undefined
        ? []
        : views.map((view, index) => ({
            report_view_by_tab_id: index + 1,
            report_view_by_name: viewName(view.alias),
            report_view_by_alias: view.alias,
            report_view_by_filters: entries(view.filters ?? []),
          })),
    only_downloadable: report.onlyDownloadable ?? false,
    ...(hasOwnSpreadsheet !== undefined && { has_dedicated_excel_api: hasOwnSpreadsheet }),
    report_type_id: Math.floor(id / 100),
    report_type_name: report.category,
  };
}
