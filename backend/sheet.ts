import { crc32, deflateRawSync } from 'node:zlib';

import type { Table } from './pdf.ts';

type Entry = { name: string; content: string };

/** A zip archive, which is what a spreadsheet file is. */
function zip(entries: Entry[]): Buffer {
  const parts: Buffer[] = [];
  const directory: Buffer[] = [];
  let place = 0;
  for (const { name, content } of entries) {
    const bytes = Buffer.from(content);
    const packed = deflateRawSync(bytes);
    const facts = Buffer.alloc(26);
    facts.writeUInt16LE(20, 0); // the version that can read it
    facts.writeUInt16LE(8, 4); // deflated
    facts.writeUInt16LE(33, 8); // 1 January 1980
    facts.writeUInt32LE(crc32(bytes), 10);
    facts.writeUInt32LE(packed.length, 14);
    facts.writeUInt32LE(bytes.length, 18);
    facts.writeUInt16LE(name.length, 22);
    const local = Buffer.concat([Buffer.from('PK\x03\x04'), facts, Buffer.from(name), packed]);
    const rest = Buffer.alloc(14);
    rest.writeUInt32LE(place, 10);
    directory.push(Buffer.concat([Buffer.from('PK\x01\x02'), Buffer.from([20, 0]), facts, rest, Buffer.from(name)]));
    parts.push(local);
    place += local.length;
  }
  const listing = Buffer.concat(directory);
  const end = Buffer.alloc(18);
  end.writeUInt16LE(entries.length, 4);
  end.writeUInt16LE(entries.length, 6);
  end.writeUInt32LE(listing.length, 8);
  end.writeUInt32LE(place, 12);
  return Buffer.concat([...parts, listing, Buffer.from('PK\x05\x06'), end]);
}

const escaped = (text: string) =>
  text
    .replaceAll('&', '&amp;')
    .replaceAll('<', '&lt;')
    .replaceAll('>', '&gt;')
    .replace(/[^\P{Cc}\t\n]/gu, ' ');

/** Spreadsheets count the days from here. */
const DAY_0 = Date.UTC(1899, 11, 30);
const daysUntil = (day: string) => (Date.parse(`${day} UTC`) - DAY_0) / 86_400_000;
const numberIn = (text: string) => Number(text.replace(/[₹,%]/g, ''));

/**
 * Amounts, rates and days come as they are read elsewhere. As numbers they can be added up and sorted, and their format
 * shows the same text again: nothing is lost where one of them is a remark that somebody typed.
 */
const numbers: [look: RegExp, format: string, read: (text: string) => number][] = [
  [/^-?₹[\d,]+\.\d\d$/, '[$₹]#,##0.00', numberIn],
  [/^-?[\d,]+\.\d\d$/, '#,##0.00', numberIn],
  [/^\d+(\.\d+)?%$/, 'General\\%', numberIn],
  [/^\d\d [A-Z][a-z]{2} \d{4}$/, 'dd mmm yyyy', daysUntil],
  [/^[A-Z][a-z]{2} \d{4}$/, 'mmm yyyy', (month) => daysUntil(`01 ${month}`)],
  [/^\d\d-\d\d-\d{4}$/, 'dd-mm-yyyy', (day) => daysUntil(day.split('-').reverse().join('-'))],
];

/** "A" to "Z", then "AA". */
const columnName = (index: number): string =>
  (index < 26 ? '' : columnName(Math.floor(index / 26) - 1)) + String.fromCharCode(65 + (index % 26));

function cell(place: string, value: string | number) {
  if (typeof value === 'number') return `<c r="${place}"><v>${value}</v></c>`;
  const kind = numbers.findIndex(([look, , read]) => look.test(value) && Number.isFinite(read(value)));
  return kind < 0
    ? `<c r="${place}" t="inlineStr"><is><t xml:space="preserve">${escaped(value)}</t></is></c>`
    : `<c r="${place}" s="${kind + 1}"><v>${numbers[kind][2](value)}</v></c>`;
}

const XML = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>\n';
const MAIN = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';
const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
const PACKAGE = 'http://schemas.openxmlformats.org/package/2006';
const SHEET_TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml';
/** Those below it are the reader's own. */
const FIRST_FORMAT = 164;

/** The first style is that of a cell without a format. Programs that read spreadsheets refuse one that lacks any of these parts. */
const STYLES = `${XML}<styleSheet xmlns="${MAIN}"><numFmts count="${numbers.length}">${numbers
  .map(([, format], index) => `<numFmt numFmtId="${FIRST_FORMAT + index}" formatCode="${format}"/>`)
  .join(
    '',
  )}</numFmts><fonts><font/></fonts><fills><fill><patternFill patternType="none"/></fill></fills><borders><border/></borders><cellStyleXfs><xf/></cellStyleXfs><cellXfs><xf/>${numbers
  .map((_, index) => `<xf numFmtId="${FIRST_FORMAT + index}" applyNumberFormat="1"/>`)
  .join('')}</cellXfs><cellStyles><cellStyle name="Normal" xfId="0"/></cellStyles></styleSheet>`;

/** The table as a spreadsheet (.xlsx). */
export function sheetOf({ title, notes = [], columns, rows, isWide }: Table): Buffer {
  const lines = [
    [title],
    ...notes.map((note) => [note]),
    [],
    columns.map((column) => column.title),
    ...rows.map((row) => [row].flat()),
  ];
  // In letters, of which a column has 255 at most. Those of a wide table are measured for print.
  const lettersOf = ({ width }: (typeof columns)[number]) => Math.min(isWide ? width / 5 : width, 255);
  const widths = columns.map(
    (column, index) => `<col min="${index + 1}" max="${index + 1}" width="${lettersOf(column)}" customWidth="1"/>`,
  );
  const relations = (targets: Record<string, string>) =>
    `${XML}<Relationships xmlns="${PACKAGE}/relationships">${Object.entries(targets)
      .map(([type, target], index) => `<Relationship Id="rId${index + 1}" Type="${OFFICE}/${type}" Target="${target}"/>`)
      .join('')}</Relationships>`;
  return zip([
    {
      name: '[Content_Types].xml',
      content: `${XML}<Types xmlns="${PACKAGE}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${SHEET_TYPE}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${SHEET_TYPE}.worksheet+xml"/><Override PartName="/xl/styles.xml" ContentType="${SHEET_TYPE}.styles+xml"/></Types>`,
    },
    { name: '_rels/.rels', content: relations({ officeDocument: 'xl/workbook.xml' }) },
    { name: 'xl/_rels/workbook.xml.rels', content: relations({ worksheet: 'worksheets/sheet1.xml', styles: 'styles.xml' }) },
    { name: 'xl/styles.xml', content: STYLES },
    {
      name: 'xl/workbook.xml',
      content: `${XML}<workbook xmlns="${MAIN}" xmlns:r="${OFFICE}"><sheets><sheet name="Sheet1" sheetId="1" r:id="rId1"/></sheets></workbook>`,
    },
    {
      name: 'xl/worksheets/sheet1.xml',
      content: `${XML}<worksheet xmlns="${MAIN}"><cols>${widths.join('')}</cols><sheetData>${lines
        .map(
          (line, row) =>
            `<row r="${row + 1}">${line.map((value, column) => cell(columnName(column) + (row + 1), value)).join('')}</row>`,
        )
        .join('')}</sheetData></worksheet>`,
    },
  ]);
}
