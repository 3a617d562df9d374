/*
 * Turns a report that the application has already shown into one table and, for printing, into an
 * HTML page. exportFields describes the body that is accepted, tableOf lays the value read from it
 * out as a Table with notes above, and pageOf writes such a table as HTML. Cells are taken as
 * sent, so a column's alignment is judged from their text.
 */
import {
  boolean,
  calendarDate,
  list,
  nullable,
  number,
  optional,
  readFields,
  record,
  text,
  wholeNumber,
  type Read,
  type Reader,
} from '../fields.ts';
import { naturalWidth, type Table } from '../pdf.ts';
import { escaped } from '../texts.ts';
import { dayText } from './data.ts';
import type { Report } from './report.ts';

type Cell = string | number;
/**
 * A missing value becomes an empty text instead of failing, so the cells after it keep their
 * places.
 */
const cell: Reader<Cell> = (value) =>
  value === null || value === undefined ? '' : typeof value === 'number' ? number(value) : text(value);
const row = list(cell);
const columns = list((column) => readFields({ header: text, column_name: text, is_selected: optional(boolean) }, record(column)));
const stats = optional(list((stat) => readFields({ l: text, v: cell }, record(stat))));

/** A report as the screen shows it: it is rendered, not read again. */
export const exportFields = {
  report_id: wholeNumber,
  data_columns: columns,
  from_date: calendarDate,
  to_date: calendarDate,
  view_by_name: nullable(text),
  accordion: optional(list((section) => readFields({ header: row, stats, data: list(row) }, record(section)))),
  accordion_columns: optional(columns),
  data: optional(list(row)),
  stats,
  applied_filters: optional(list((filter) => readFields({ label: text, value: row }, record(filter)))),
};
type Exported = Read<typeof exportFields>;

/**
 * Matches a whole cell such as "-₹1,250.50", "12%" or "40". An empty cell, a lone "-" and
 * "12/2025" do not match.
 */
const figure = /^-?₹?[\d,]+(\.\d+)?%?$/;

const statLine = (shown: Exported['stats'] = []) => shown.map(({ l, v }) => `${l}: ${v}`).join(', ');

/** One table for every kind of file. A row that is a text stands above the rows that it is about. */
export function tableOf(report: Report, business_name: string, sent: Exported): Table {
  const { from_date, to_date, view_by_name, accordion, accordion_columns = [], applied_filters = [] } = sent;
  // Holds places in the columns as sent: with the second of three deselected it is [0, 2]. A
  // column without the flag stays.
  const kept = sent.data_columns.flatMap(({ is_selected }, index) => (is_selected === false ? [] : index));
  // Fills up a short row, so that each picked row has one cell for each kept column.
  const pick = (values: Cell[]) => kept.map((index) => values[index] ?? '');
  // Sections, where sent, win over plain data. Each gives a text row, perhaps a second one with
  // its stats, and then its picked rows.
  const rows: Table['rows'] = accordion
    ? accordion.flatMap((section) => [
        accordion_columns.map(({ header }, index) => `${header}: ${section.header[index] ?? ''}`).join(', '),
        ...(section.stats?.length ? [statLine(section.stats)] : []),
        ...section.data.map(pick),
      ])
    : (sent.data ?? []).map(pick);
  // Text rows must go first: an index into one would give a single letter.
  const cells = rows.filter((line) => typeof line !== 'string');
  return {
    title: report.name,
    notes: [
      business_name,
      // A report that takes no dates shows how things stand, whatever range the application sends.
      ...(report.day ? [`${dayText(from_date)} to ${dayText(to_date)}`] : []),
      ...(view_by_name ? [`Type: ${view_by_name}`] : []),
      ...applied_filters.map(({ label, value }) => `${label}: ${value.join(', ')}`),
      ...(sent.stats?.length ? [statLine(sent.stats)] : []),
    ],
    columns: kept.map((place, index) => {
      // `place` counts the columns sent, `index` those kept. With [0, 2] the last column has place
      // 2 but index 1.
      const { header } = sent.data_columns[place];
      const values = cells.map((line) => line[index]);
      // `every` is true of an empty list, so the length is checked too. One blank cell keeps a
      // column on the left.
      return {
        title: header,
        width: naturalWidth([header, ...values]),
        isRight: values.length > 0 && values.every((value) => figure.test(String(value))),
      };
    }),
    rows,
    isWide: true,
  };
}

/**
 * The header group makes browsers repeat the headings on each printed page.
 */
const STYLE = `body{font:12px sans-serif;margin:24px}h1{font-size:18px;margin:0 0 8px}p{margin:2px 0}
table{border-collapse:collapse;width:100%;margin-top:12px}th,td{border:1px solid #bbb;padding:4px 6px;text-align:left}
th{background:#eee}.n{text-align:right;white-space:nowrap}.s{font-weight:bold;background:#f6f6f6}thead{display:table-header-group}`;

/** The table as a page to print. */
export function pageOf({ title, notes = [], columns: heads, rows }: Table): string {
  // Walks the heads, not the values, so headings and cells share their number and alignment.
  const line = (tag: string, values: Cell[]) =>
    `<tr>${heads.map(({ isRight }, index) => `<${tag}${isRight ? ' class="n"' : ''}>${escaped(values[index])}</${tag}>`).join('')}</tr>`;
  const body = rows.map((values) =>
    typeof values === 'string' ? `<tr><td class="s" colspan="${heads.length}">${escaped(values)}</td></tr>` : line('td', values),
  );
  return `<!doctype html><html><head><meta charset="utf-8"><title>${escaped(title)}</title><style>${STYLE}</style></head><body>
<h1>${escaped(title)}</h1>${notes.map((note) => `<p>${escaped(note)}</p>`).join('')}
<table><thead>${line(
    'th',
    heads.map((head) => head.title),
  )}</thead><tbody>${body.join('\n')}</tbody></table></body></html>`;
}
