import type { Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type APIRequest } from './fetchAPI';

/** A filter of a report. `report_filter_name` names its kind. */
export type ReportFilter = {
  report_filter_name: string;
  is_filter_required?: boolean;
  /** The report does not open without it. */
  is_filter_open_automatically?: boolean;
};

/** One of the groupings in which a report can be shown. */
export type ReportViewBy = {
  report_view_by_tab_id: number;
  report_view_by_name: string;
  report_view_by_alias: string;
  report_view_by_filters?: ReportFilter[];
};

/** All that the application knows of a report: the back end defines them. */
export type ReportDescriptor = {
  report_id: number;
  report_name: string;
  report_desc?: string;
  report_category_name?: string;
  is_retailer?: boolean;
  is_distributor?: boolean;
  is_starred_report?: boolean;
  /** Begins with a "/" that does not belong to the path. */
  report_api_endpoint: string;
  /** Its data come from the back end "report". */
  is_node_api?: boolean;
  is_report_date_filter?: boolean;
  report_filters?: ReportFilter[];
  report_view_by?: ReportViewBy[];
  only_downloadable?: boolean;
  /** Absent: the common spreadsheet. false: also one of its own. true: only one of its own. */
  has_dedicated_excel_api?: boolean;
};

export type ReportCategory = { report_category_name: string; reports?: ReportDescriptor[] };

type ReportColumn = { header: string; column_name: string };
export type ReportValue = string | number | null | undefined;
export type ReportStat = { l: string; v?: ReportValue };
type ReportSection = { header?: ReportValue[]; stats?: ReportStat[]; data?: ReportValue[][] };

/** A table, or one for each section. Values belong to the columns by their place. */
export type ReportReply = {
  data_columns: ReportColumn[];
  data: ReportValue[][];
  stats: ReportStat[];
  accordion: ReportSection[];
  accordion_columns: ReportColumn[];
};

export type ReportDates = { from_date: string; to_date: string };

export const getReports = () => fetchAPI<{ report_categories: ReportCategory[] }>(apiEndpoints.reports_fetch_reports, {}, 'node');

/** Stars the report or takes its star: it is sent with the star that it has. */
export const changeReportStar = (report: ReportDescriptor, isAdded: boolean) =>
  fetchAPI(isAdded ? apiEndpoints.reports_add_starred_reports : apiEndpoints.reports_remove_starred_reports, report, 'node');

const pathOf = ({ report_api_endpoint }: ReportDescriptor) => report_api_endpoint.slice(1);

export const getReportData = (report: ReportDescriptor, request: APIRequest) =>
  fetchAPI<ReportReply>(pathOf(report), request, report.is_node_api ? 'report' : 'python');

const exportPaths = {
  pdf: apiEndpoints.report_download_pdf,
  excel: apiEndpoints.report_download_excel,
  email: apiEndpoints.report_send_email,
};

/** Renders what is sent; an e-mail goes to the address of the business. */
export const exportReport = (kind: keyof typeof exportPaths, request: APIRequest) =>
  fetchAPI<{ base64: string }>(exportPaths[kind], request, 'node');

export const getReportPage = (request: APIRequest) =>
  fetchAPI<{ base64: { base64?: string } }>(apiEndpoints.report_download_html, request, 'node');

/** The spreadsheet that some reports have of their own. */
export const getReportSpreadsheet = (report: ReportDescriptor, dates: ReportDates) =>
  fetchAPI<{ excel_base64: string }>(`${pathOf(report)}_excel`, dates);

export const getGstr3bSpreadsheet = (dates: ReportDates) =>
  fetchAPI<{ excel_base64: string }>(apiEndpoints.report_get_gstr3b_excel, dates);

export type Branch = { business_id: Identifier; business_name: string; business_address?: string };

/** The businesses whose sales a report can compare. */
export const searchBranches = (search_text: string) =>
  fetchAPI<{ customers: Branch[] }>(
    apiEndpoints.customer_search_customers,
    { search_text, is_stock_transfer: true, for_reports: true },
    'node',
  );

export type StockLocation = { stock_location_name: string };
export type MasterCategory = { category_id: Identifier; category_name: string };

export const searchStockLocations = (search_text: string) =>
  fetchAPI<{ stock_locations: StockLocation[] }>(apiEndpoints.stock_get_stock_locations, { search_text });

export const searchStockCategories = (search_text: string) =>
  fetchAPI<{ master_categories: MasterCategory[] }>(apiEndpoints.stocks_get_stock_categories, { search_text });
