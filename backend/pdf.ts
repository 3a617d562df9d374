import { fileURLToPath } from 'node:url';
import PDFDocument from 'pdfkit';

/** A heading, lines below it, and a table: enough for statements, receipts and reports. `sheet.ts` takes the same. */
export type Table = {
  title: string;
  notes?: string[];
  /** Widths are shares of the page. */
  columns: { title: string; width: number; isRight?: boolean }[];
  /** A row that is a text runs across the whole table. */
  rows: ((string | number)[] | string)[];
  /** The page grows until the columns have the widths that they name, so that no value is cut. */
  isWide?: boolean;
};

const [PAGE_WIDTH, PAGE_HEIGHT, MARGIN] = [595, 842, 40];
const [TITLE_SIZE, SIZE, LINE] = [14, 9, 16];
const GAP = 6;

// The application's own letters: they have the rupee sign and Hindi, which no reader's standard fonts have.
const font = (name: string) => fileURLToPath(import.meta.resolve(`@expo-google-fonts/poppins/${name}/Poppins_${name}.ttf`));
const fonts = { regular: font('400Regular'), bold: font('600SemiBold') };
type Letters = { size?: number; isBold?: boolean };

const openDocument = () => new PDFDocument({ autoFirstPage: false, font: fonts.regular, info: { Producer: 'Orvanta' } });

const withLetters = (document: PDFKit.PDFDocument, { size = SIZE, isBold = false }: Letters) =>
  document.font(isBold ? fonts.bold : fonts.regular, size);

/** Measures for those who plan a page before there is one. */
const ruler = openDocument();

const widthIn = (text: string) => Math.max(...[true, false].map((isBold) => withLetters(ruler, { isBold }).widthOfString(text)));

const letterWidths = new Map<string, number>();
/** But for pairs of letters that stand closer. A whole text takes too long to measure for thousands of rows. */
function roughWidth(text: string) {
  let width = 0;
  for (const letter of text) {
    if (!letterWidths.has(letter)) letterWidths.set(letter, widthIn(letter));
    width += letterWidths.get(letter)!;
  }
  return width;
}

const MEASURED = 20;

/** What a column needs to show its widest value whole, also in its heading. */
export function naturalWidth(values: (string | number)[]) {
  const rough = Array.from(new Set(values.map(String)), (text) => ({ text, width: roughWidth(text) }));
  const widest = rough.sort((a, b) => b.width - a.width).slice(0, MEASURED);
  return Math.max(0, ...widest.map(({ text }) => widthIn(text))) + GAP;
}

const widthOf = ({ notes = [], columns, rows, isWide }: Table) => {
  if (!isWide) return PAGE_WIDTH;
  const lines = [...notes, ...rows.filter((row) => typeof row === 'string')];
  const needed = Math.max(
    columns.reduce((sum, { width }) => sum + width, 0),
    naturalWidth(lines),
  );
  return Math.max(PAGE_WIDTH, Math.ceil(needed) + 2 * MARGIN);
};

/** The table as a PDF file. */
export function pdfOf(table: Table): Buffer {
  const { columns, notes = [] } = table;
  const document = openDocument();
  const pageWidth = widthOf(table);
  const room = pageWidth - 2 * MARGIN;
  const shares = columns.reduce((sum, { width }) => sum + width, 0);
  let y = 0;

  const write = (value: string | number, x: number, width: number, letters: Letters = {}, isRight = false) =>
    withLetters(document, letters).text(String(value), x, y, {
      width,
      height: LINE,
      ellipsis: true,
      lineBreak: false,
      align: isRight ? 'right' : 'left',
    });
  const writeRow = (cells: (string | number)[], letters?: Letters) => {
    let x = MARGIN;
    columns.forEach(({ width: share, isRight }, index) => {
      const width = (share / shares) * room;
      write(cells[index] ?? '', x, width - GAP, letters, isRight);
      x += width;
    });
  };
  const startPage = () => {
    const isFirst = y === 0;
    document.addPage({ size: [pageWidth, PAGE_HEIGHT], margin: 0 });
    y = MARGIN;
    if (isFirst) {
      write(table.title, MARGIN, room, { size: TITLE_SIZE, isBold: true });
      y += 1.6 * LINE;
      for (const note of notes) {
        write(note, MARGIN, room);
        y += LINE;
      }
      y += LINE / 2;
    }
    writeRow(
      columns.map(({ title }) => title),
      { isBold: true },
    );
    document
      .lineWidth(0.5)
      .moveTo(MARGIN, y + LINE)
      .lineTo(pageWidth - MARGIN, y + LINE)
      .stroke();
    y += 1.3 * LINE;
  };
  startPage();
  for (const row of table.rows) {
    if (y > PAGE_HEIGHT - MARGIN - LINE) startPage();
    if (typeof row === 'string') write(row, MARGIN, room, { isBold: true });
    else writeRow(row);
    y += LINE;
  }
  document.end();
  return document.read() as Buffer;
}
