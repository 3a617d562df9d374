import dayjs from 'dayjs';

import type { APIRequest } from '@/api/fetchAPI';
import type { ReportDates, ReportDescriptor, ReportFilter, ReportReply, ReportViewBy } from '@/api/reports';
import { toTitleCase } from '@/core/values';
import type { Identifier } from '@/store/types';

import { isFilterKind, ReportDropdownFilterActions, type FilterKind } from './reportFilters';

/** A typed value has no label. */
export type Pick = { value?: Identifier; label?: string };
/** In the order in which the user first picked. */
export type Picks = Partial<Record<FilterKind, Pick>>;

/** What the filter screen settles and the view shows. */
export type ReportSelection = {
  /** Days as "YYYY-MM-DD", both taken in. */
  selected_date_range: ReportDates;
  selected_report_option: ReportViewBy;
  selected_report_dropdown_filter: Picks;
  selected_report: ReportDescriptor;
};

export const NO_VIEW_BY: ReportViewBy = {
  report_view_by_tab_id: 0,
  report_view_by_name: '',
  report_view_by_alias: '',
  report_view_by_filters: [],
};

/** The filters that stand on the screen. An unknown kind has no field. */
export const filtersOf = ({ report_filters = [] }: ReportDescriptor, { report_view_by_filters = [] }: ReportViewBy) =>
  [...report_filters, ...report_view_by_filters].filter(({ report_filter_name }) => isFilterKind(report_filter_name));

/** The picks that count. Of one whose filter another grouping hides, the user sees nothing: it waits until the filter is back. */
export function kindsOf({ selected_report, selected_report_option, selected_report_dropdown_filter: picks }: ReportSelection) {
  const shown = filtersOf(selected_report, selected_report_option).map(({ report_filter_name }) => report_filter_name);
  return (Object.keys(picks) as FilterKind[]).filter((kind) => shown.includes(kind));
}

/** The label of the filter that the report still needs; of several the last one. */
export function missingFilter({
  selected_report,
  selected_report_option,
  selected_report_dropdown_filter: picks,
}: ReportSelection) {
  const isMissing = ({ report_filter_name: kind, is_filter_open_automatically }: ReportFilter) =>
    is_filter_open_automatically && isFilterKind(kind) && !picks[kind]?.value;
  const asked = [...(selected_report_option.report_view_by_filters ?? []), ...(selected_report.report_filters ?? [])];
  const missing = asked.findLast(isMissing);
  return missing && ReportDropdownFilterActions[missing.report_filter_name as FilterKind].report_view_label;
}

export function dataRequest(selection: ReportSelection): APIRequest {
  const { selected_report, selected_report_option, selected_report_dropdown_filter: picks } = selection;
  const request: APIRequest = {
    ...(selected_report.is_report_date_filter && selection.selected_date_range),
    view_by_name: selected_report_option.report_view_by_name || null,
  };
  for (const kind of kindsOf(selection)) {
    const { report_payload_array_key, report_payload_value_key } = ReportDropdownFilterActions[kind];
    request[report_payload_array_key] = [{ [report_payload_value_key]: picks[kind]?.value }];
  }
  return request;
}

/** What stands on the screen, for the back end to make a file of it. */
export function exportRequest(selection: ReportSelection, reply: Partial<ReportReply>): APIRequest {
  const { selected_report, selected_report_option, selected_report_dropdown_filter: picks } = selection;
  const { data_columns = [], data, stats, accordion, accordion_columns } = reply;
  const kinds = kindsOf(selection);
  return {
    report_id: selected_report.report_id,
    data_columns: data_columns.map((column) => ({ ...column, is_selected: true })),
    ...selection.selected_date_range,
    view_by_name: selected_report_option.report_view_by_alias || null,
    ...(accordion?.length ? { accordion, accordion_columns } : { data, stats }),
    ...(kinds.length > 0 && {
      applied_filters: kinds.map((kind) => ({
        label: ReportDropdownFilterActions[kind].report_view_label,
        value: [picks[kind]?.label ?? null],
      })),
    }),
  };
}

/** The name of a report's file, without its ending. */
export function getDownloadReportName(selection: Omit<ReportSelection, 'selected_report_dropdown_filter'>) {
  const { from_date, to_date } = selection.selected_date_range;
  const words = [
    selection.selected_report.report_name,
    selection.selected_report_option.report_view_by_alias,
    ...[from_date, to_date].map((day) => dayjs(day).format('DD_MM_YYYY')),
  ];
  return toTitleCase(words.filter(Boolean).join(' ')).replace(/\s+/g, '_');
}
