import type { Records, Value } from './records.ts';

export const PAGE_SIZE = 20;

/** The choices of a list as the application shows them; `condition` and `order` are SQL and stay here. */
export type FilterGroup = { alias: string; options: { alias: string; condition: string; id?: string }[] };
export type Sort = { alias: string; order: string };

type Marked = Record<string, unknown> & { is_selected?: unknown };
type List = {
  /** Columns and tables, without condition and order. */
  select: string;
  condition: string;
  values: Value[];
  /** Columns in which a typed text is looked for. */
  searched: string[];
  /** The order without a chosen sort; it should end with an id, so that pages never overlap. */
  order: string;
  groups?: FilterGroup[];
  sorts?: Sort[];
};
/** Without `page_no` all rows are asked for. */
type Asked = {
  page_no?: number;
  search_text?: string | null;
  filters?: Record<string, unknown>[];
  sort_filter?: Record<string, unknown>;
};

/** Groups and sorts as the filter drawers take them and send them back. */
export const offerChoices = (groups: FilterGroup[], sorts: Sort[]) => ({
  groups: groups.map(({ alias, options }, index) => ({
    filter_id: index + 1,
    filter_alias: alias,
    filter_options: options.map((option, place) => ({ filter_id: option.id ?? place + 1, filter_alias: option.alias })),
  })),
  sort_filters: sorts.map(({ alias }, index) => ({ sort_alias: alias, sort_by: `sort_${index + 1}`, sort_order: 'asc' })),
});

const isMarked = ({ is_selected }: Marked) => is_selected === true;

const markedConditions = (groups: FilterGroup[], filters: Record<string, unknown>[]) =>
  filters.flatMap((group) => {
    const known = groups.find(({ alias }) => alias === group.filter_alias);
    const marked = ((group.filter_options ?? []) as Marked[]).filter(isMarked);
    return marked.flatMap((option) => known?.options.find(({ alias }) => alias === option.filter_alias)?.condition ?? []);
  });

/** A day as lists name it: "05 Dec 2026". */
export const dateText = (column: string) =>
  `strftime('%d ', ${column}) || substr('JanFebMarAprMayJunJulAugSepOctNovDec', strftime('%m', ${column}) * 3 - 2, 3)
    || strftime(' %Y', ${column})`;

/** One page of a list, or all of it, with the user's search, filters and sort. */
export function listPage<Row>(records: Records, list: List, asked: Asked): Row[] {
  const words = (asked.search_text ?? '').trim().toUpperCase().split(/\s+/).filter(Boolean).slice(0, 8);
  const matches = words.map(() => `(${list.searched.map((column) => `instr(upper(${column}), ?) > 0`).join(' OR ')})`);
  const wanted = words.flatMap((word) => list.searched.map(() => word));
  const conditions = [list.condition, ...markedConditions(list.groups ?? [], asked.filters ?? []), ...matches];
  const sort = list.sorts?.find(({ alias }) => alias === asked.sort_filter?.sort_alias);
  const page = asked.page_no === undefined ? '' : `LIMIT ${PAGE_SIZE} OFFSET ${(asked.page_no - 1) * PAGE_SIZE}`;
  return records.rows<Row>(
    `SELECT ${list.select} WHERE ${conditions.map((condition) => `(${condition})`).join(' AND ')}
     ORDER BY ${sort ? `${sort.order}, ` : ''}${list.order} ${page}`,
    ...list.values,
    ...wanted,
  );
}

/**
 * Bills and returns day by day, the newest first, for the sales or the purchases. A challan is no money yet, but it
 * counts: the day's own list has it, too.
 */
export const dayFigures = (
  records: Records,
  business_id: number,
  side: 'sale' | 'purchase',
  { page_no, from_date, to_date }: { page_no: number; from_date: string; to_date: string },
) =>
  records.rows(
    `SELECT entry_date AS ${side}_invoice_date,
       coalesce(sum(amount) FILTER (WHERE document_kind = '${side}'), 0) / 100.0 AS ${side}_invoice_amount,
       count(*) FILTER (WHERE document_kind = '${side}') AS ${side}_invoice_count,
       -coalesce(sum(amount) FILTER (WHERE document_kind = '${side}_return'), 0) / 100.0 AS ${side}_return_amount,
       count(*) FILTER (WHERE document_kind = '${side}_return') AS ${side}_return_count
     FROM (
       SELECT business_id, entry_date, document_kind, amount FROM ledger WHERE book = '${side}s'
       UNION ALL SELECT business_id, ${side}_invoice_date, '${side}', 0 FROM ${side}s WHERE ${side}_is_challan
     ) WHERE business_id = ? AND entry_date BETWEEN ? AND ?
     GROUP BY entry_date ORDER BY entry_date DESC LIMIT ${PAGE_SIZE} OFFSET ?`,
    business_id,
    from_date,
    to_date,
    (page_no - 1) * PAGE_SIZE,
  );
