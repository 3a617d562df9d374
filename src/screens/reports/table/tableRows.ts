import type { ReportReply, ReportStat, ReportValue } from '@/api/reports';

export type DisplayRow = {
  values: ReportValue[];
  /** Figures above a table: the row then has these in place of values. */
  stats?: ReportStat[];
  isStats?: boolean;
  isTableHeader?: boolean;
  /** The titles of a section's own line. */
  isAccordianHeader?: boolean;
  isAccordianTableHeader?: boolean;
  /** It closes a block. */
  isBottomRow?: boolean;
};

const dataRows = (data: ReportValue[][]): DisplayRow[] =>
  data.map((values, index) => ({ values, isBottomRow: index === data.length - 1 }));

/** All rows of a report, in their order: one table, or one for each section. */
export function generateTableData(reply: Partial<ReportReply>): DisplayRow[] {
  const { data_columns, data, stats, accordion = [], accordion_columns } = reply;
  const titles = (data_columns ?? []).map(({ header }) => header);
  if (accordion.length === 0) {
    if (!data_columns || !data) return [];
    const figures: DisplayRow[] = stats ? [{ values: [], stats, isStats: true }] : [];
    return [...figures, { values: titles, isTableHeader: true }, ...dataRows(data)];
  }
  if (!accordion_columns) return [];
  return accordion.flatMap((section): DisplayRow[] => [
    { values: accordion_columns.map(({ header }) => header), isAccordianHeader: true },
    { values: accordion_columns.map((_, index) => section.header?.[index]), isBottomRow: true },
    ...(section.stats?.length ? [{ values: [], stats: section.stats, isStats: true }] : []),
    { values: titles, isAccordianTableHeader: true },
    ...dataRows(section.data ?? []),
  ]);
}
