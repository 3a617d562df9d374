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
export function generateTableData(reply: Partial<ReportReply>): { rows: DisplayRow[]; isGrouped: boolean } {
  const { data_columns, data, stats, accordion = [], accordion_columns } = reply;
  const isGrouped = accordion.length > 0;
  const titles = (data_columns ?? []).map(({ header }) => header);
  if (!isGrouped) {
    if (!data_columns || !data) return { rows: [], isGrouped };
    const figures: DisplayRow[] = stats ? [{ values: [], stats, isStats: true }] : [];
    return { rows: [...figures, { values: titles, isTableHeader: true }, ...dataRows(data)], isGrouped };
  }
  if (!accordion_columns) return { rows: [], isGrouped };
  const rows = accordion.flatMap((section): DisplayRow[] => [
    { values: accordion_columns.map(({ header }) => header), isAccordianHeader: true },
    { values: accordion_columns.map((_, index) => section.header?.[index]), isBottomRow: true },
    ...(section.stats?.length ? [{ values: [], stats: section.stats, isStats: true }] : []),
    { values: titles, isAccordianTableHeader: true },
    ...dataRows(section.data ?? []),
  ]);
  return { rows, isGrouped };
}
