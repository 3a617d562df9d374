/*
 * Turns a report's description into SQL and its rows into the cells that a screen shows. A request
 * goes through `readView` for the columns and `readPicks` for the filters, then `readRows` joins
 * both with the report's source and formats the result. All queries for one reply share the same
 * conditions and bound values, so totals and rows cover the same records. The spreadsheet takes
 * the same path with the first view and the dates alone.
 */
import { toPaise, toRupees } from '../books.ts';
import { calendarDate, filledText, readFields, record, wholeNumber } from '../fields.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import { grouped } from '../texts.ts';
import { viewName } from './index.ts';
import { picks, type Column, type Format, type Pick, type Report, type View } from './report.ts';

type Cell = string | number;
type Body = Record<string, unknown>;
type Business = { business_id: number; branches: number[] };

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
/**
 * Days are text as YYYY-MM-DD: in "2026-12-05" the month "12" picks index 11, "Dec".
 */
const monthOf = (day: string) => MONTHS[Number(day.slice(5, 7)) - 1];

/** "05 Dec 2026" */
export const dayText = (day: string) => `${day.slice(8, 10)} ${monthOf(day)} ${day.slice(0, 4)}`;

/**
 * Two decimals at most: 2.346 becomes 2.35, and null becomes 0.
 */
const rounded = (value: Cell | null) => Math.round(Number(value) * 100) / 100;
/** The worth of goods comes with fractions of a paisa, and is rounded as on the home screen. */
const money = (value: Cell | null) => toRupees(toPaise(toRupees(Number(value))));

/** How values read on the screen. What is added up over nothing is 0. */
const shown: Record<Format, (value: Cell | null) => Cell> = {
  text: (value) => value ?? '',
  day: (value) => dayText(String(value)),
  month: (value) => `${monthOf(String(value))} ${String(value).slice(0, 4)}`,
  // The minus stands before the ₹, and is judged after rounding, so an amount that rounds to
  // nothing has none.
  money: (value) => `${money(value) < 0 ? '-' : ''}₹${grouped(Math.abs(money(value)))}`,
  number: rounded,
  // What has no rate is not taxed at 0 %.
  percent: (value) => (value === null ? '-' : `${rounded(value)}%`),
};

/**
 * These filters are read as text, all others as whole numbers.
 */
const textPicks: Pick[] = ['schedule_drug', 'stock_location'];

/** The request's filters as conditions. One that the report does not know would leave figures under a wrong heading. */
function readPicks(report: Report, body: Body, branches: number[]) {
  const { conditions = {}, needed = [] } = report;
  const kinds = Object.keys(conditions) as Pick[];
  // Goes through every filter there is, not only this report's, to find one that was sent in vain.
  for (const [member] of Object.values(picks)) {
    if (body[member] !== undefined && !kinds.some((kind) => picks[kind][0] === member)) {
      throw new Refusal(`${member} must not be sent: ${report.name} has no such filter`);
    }
  }
  // A missing filter is left out if the report can do without it. A needed one goes on to the
  // check of the list, which refuses it by name.
  return kinds.flatMap((kind) => {
    const [member, name] = picks[kind];
    const sent = body[member];
    if (sent === undefined && !needed.includes(kind)) return [];
    if (!Array.isArray(sent) || sent.length !== 1) throw new Refusal(`${member} must be a list of one record`);
    const fields = { [name]: textPicks.includes(kind) ? filledText : wholeNumber };
    const value = readFields(fields, record(sent[0]))[name];
    // Without this, a business id from the request would reach the query unchecked.
    if (kind === 'branches' && !branches.includes(Number(value))) throw new Refusal(`${name} must be a branch of yours`);
    return { condition: conditions[kind]!, value };
  });
}

function readView({ name, views }: Report, sent: unknown): View {
  // A missing or null name is compared as an empty one, which suits a view without an alias.
  const view = views.find(({ alias }) => viewName(alias) === (sent ?? ''));
  if (!view) throw new Refusal(`view_by_name must be one of those of ${name}`);
  return view;
}

const columnsOf = (columns: Column[]) => columns.map(([header]) => ({ header, column_name: viewName(header) }));
/**
 * Numbered names keep columns apart that would otherwise share one, as a row is an object and
 * would hold only one of them. They also keep the order that `cells` relies on.
 */
const selectOf = (columns: Column[]) => columns.map(([, expression], index) => `${expression} AS c${index}`).join(', ');

/** Reads one view of a report. */
function readRows(records: Records, report: Report, view: View, business: Business, body: Body) {
  // The business, or the JSON list of branches, is always value 1, so the numbering of conditions
  // starts at 2.
  const values: Value[] = [report.isOverBranches ? JSON.stringify(business.branches) : business.business_id];
  const conditions = ['1'];
  const add = (condition: string, ...given: Value[]) => {
    // `push` gives the new length, which is the number of the value just added: after the business
    // alone, "day BETWEEN ? AND ?" becomes "day BETWEEN ?2 AND ?3". A condition needs one given
    // value for each question mark, since a lacking one is bound as null.
    conditions.push(condition.replaceAll('?', () => `?${values.push(given.shift())}`));
  };
  // A report without a day ignores dates that are sent.
  if (report.day) {
    const { from_date, to_date } = readFields({ from_date: calendarDate, to_date: calendarDate }, body);
    if (from_date > to_date) throw new Refusal('to_date must not be before from_date');
    add(`${report.day} BETWEEN ? AND ?`, from_date, to_date);
  }
  for (const { condition, value } of readPicks(report, body, business.branches)) add(condition, value);
  // The brackets keep an OR inside one condition from undoing the others.
  const source = `FROM ${report.source} WHERE ${conditions.map((condition) => `(${condition})`).join(' AND ')}`;

  // Goes by position: `from` skips leading values that belong to other columns, and a column
  // without a format is text.
  const cells = (columns: Column[], row: object, from = 0) =>
    (Object.values(row) as (Cell | null)[])
      .slice(from, from + columns.length)
      .map((value, index) => shown[columns[index][2] ?? 'text'](value));
  const read = (columns: Column[], rest: string) =>
    records.rows<object>(`SELECT ${selectOf(columns)} ${source} ${rest}`, ...values);
  const named = (columns: Column[], row: object, from?: number) =>
    cells(columns, row, from).map((v, index) => ({ l: columns[index][0], v }));

  const { columns, stats = [], sections, group, order } = view;
  const data_columns = columnsOf(columns);
  // Without sections the stats are a query of their own with no grouping. Sums and counts then
  // give exactly one row, even if nothing matched.
  if (!sections) {
    const data = read(columns, `${group ? `GROUP BY ${group}` : ''} ORDER BY ${order}`).map((row) => cells(columns, row));
    return { data_columns, data, ...(stats.length > 0 && { stats: named(stats, read(stats, '')[0]) }) };
  }
  // The key comes first in both queries below, which is why `cells` starts from 1 there.
  const key: Column = ['', sections.key];
  const rows = new Map<unknown, Cell[][]>();
  const grouping = group ? `GROUP BY ${sections.key}, ${group}` : '';
  // Rows are collected by section in the order of the view, since the sections themselves are
  // sorted by another rule.
  for (const row of read([key, ...columns], `${grouping} ORDER BY ${order}`)) {
    const [id] = Object.values(row) as unknown[];
    if (!rows.has(id)) rows.set(id, []);
    rows.get(id)!.push(cells(columns, row, 1));
  }
  // One row for each section, holding the key, then its columns, then its stats: with two section
  // columns the stats start at 3.
  const heads = read([key, ...sections.columns, ...stats], `GROUP BY ${sections.key} ORDER BY ${sections.order}`);
  return {
    data_columns,
    accordion_columns: columnsOf(sections.columns),
    accordion: heads.map((row) => ({
      header: cells(sections.columns, row, 1),
      ...(stats.length > 0 && { stats: named(stats, row, 1 + sections.columns.length) }),
      data: rows.get(Object.values(row)[0]) ?? [],
    })),
    // Without a section the table is an empty one.
    ...(heads.length === 0 && { data: [] }),
  };
}

export const reportData = (records: Records, report: Report, business: Business, body: Body) =>
  readRows(records, report, readView(report, body.view_by_name), business, body);

/** A report's own spreadsheet knows the dates alone, and shows the first view. */
export const sheetData = (records: Records, report: Report, business: Business, { from_date, to_date }: Body) =>
  readRows(records, { ...report, needed: [] }, report.views[0], business, { from_date, to_date });
