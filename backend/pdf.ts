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
const [SIZE, LINE] = [9, 16];
const GAP = 6;
/** Bold letters are a little wider than the widths below. */
const BOLD = 1.06;

/** Of the letters from " " to "~" in Helvetica, in thousandths of the size. */
const WIDTHS = [
  278, 278, 355, 556, 556, 889, 667, 191, 333, 333, 389, 584, 278, 333, 278, 278, 556, 556, 556, 556, 556, 556, 556, 556,
  556, 556, 278, 278, 584, 584, 584, 556, 1015, 667, 667, 722, 722, 667, 611, 778, 722, 278, 500, 667, 556, 833, 722, 778,
  667, 778, 722, 667, 611, 722, 667, 944, 667, 667, 611, 278, 278, 278, 469, 556, 333, 556, 556, 500, 556, 556, 278, 556,
  556, 222, 222, 500, 222, 833, 556, 556, 556, 556, 333, 500, 278, 556, 500, 722, 500, 500, 500, 334, 260, 334, 584,
];

const widthOf = (text: string, size: number) =>
  Array.from(text).reduce((sum, letter) => sum + (WIDTHS[letter.charCodeAt(0) - 32] ?? 600), 0) * (size / 1000);

/** The fonts that every reader has know no rupee sign and no Indian script. */
const plain = (value: string | number) =>
  String(value).replaceAll('₹', 'Rs. ').replace(/[‘’]/g, "'").replace(/[–—]/g, '-').replace(/[^ -~]/gu, '?');

/** What a column needs to show its longest value whole. */
export const naturalWidth = (values: (string | number)[]) =>
  values.reduce<number>((widest, value) => Math.max(widest, widthOf(plain(value), SIZE) * BOLD), 0) + GAP;

const pageWidth = ({ notes = [], columns, rows, isWide }: Table) => {
  const lines = [...notes, ...rows.filter((row) => typeof row === 'string')];
  const needed = Math.max(columns.reduce((sum, { width }) => sum + width, 0), naturalWidth(lines));
  return isWide ? Math.max(PAGE_WIDTH, Math.ceil(needed) + 2 * MARGIN) : PAGE_WIDTH;
};

const fitted = (text: string, size: number, width: number) => {
  if (widthOf(text, size) <= width) return text;
  let cut = text;
  while (cut && widthOf(`${cut}...`, size) > width) cut = cut.slice(0, -1);
  return `${cut}...`;
};

const draw = (text: string, x: number, y: number, size = SIZE, isBold = false) =>
  `BT /${isBold ? 'F2' : 'F1'} ${size} Tf ${x.toFixed(1)} ${y.toFixed(1)} Td (${text.replace(/[\\()]/g, '\\$&')}) Tj ET`;

function drawRow({ columns }: Table, cells: (string | number)[], [pageEnd, y]: [number, number], isBold = false) {
  const shares = columns.reduce((sum, { width }) => sum + width, 0);
  let x = MARGIN;
  return columns.map(({ width: share, isRight }, index) => {
    const width = (share / shares) * (pageEnd - 2 * MARGIN);
    const text = fitted(plain(cells[index] ?? ''), SIZE, width - GAP);
    const at = isRight ? x + width - widthOf(text, SIZE) * (isBold ? BOLD : 1) : x;
    x += width;
    return draw(text, at, y, SIZE, isBold);
  });
}

function drawPages(table: Table): string[] {
  const pages: string[][] = [];
  const pageEnd = pageWidth(table);
  let y = 0;
  const startPage = () => {
    pages.push([]);
    y = PAGE_HEIGHT - MARGIN - SIZE;
    if (pages.length === 1) {
      pages[0].push(draw(fitted(plain(table.title), 14, pageEnd - 2 * MARGIN), MARGIN, y - 4, 14, true));
      y -= 1.6 * LINE;
      for (const note of table.notes ?? []) {
        pages[0].push(draw(fitted(plain(note), SIZE, pageEnd - 2 * MARGIN), MARGIN, y));
        y -= LINE;
      }
      y -= LINE / 2;
    }
    pages.at(-1)!.push(...drawRow(table, table.columns.map(({ title }) => title), [pageEnd, y], true));
    pages.at(-1)!.push(`0.5 w ${MARGIN} ${(y - 5).toFixed(1)} m ${pageEnd - MARGIN} ${(y - 5).toFixed(1)} l S`);
    y -= 1.2 * LINE;
  };
  startPage();
  for (const row of table.rows) {
    if (y < MARGIN) startPage();
    if (typeof row === 'string') pages.at(-1)!.push(draw(plain(row), MARGIN, y, SIZE, true));
    else pages.at(-1)!.push(...drawRow(table, row, [pageEnd, y]));
    y -= LINE;
  }
  return pages.map((page) => page.join('\n'));
}

/** The table as a PDF file. */
export function pdfOf(table: Table): Buffer {
  const pages = drawPages(table);
  const width = pageWidth(table);
  const font = (name: string) => `<< /Type /Font /Subtype /Type1 /BaseFont /${name} /Encoding /WinAnsiEncoding >>`;
  const firstPage = 5;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, index) => `${firstPage + 2 * index} 0 R`).join(' ')}] >>`,
    font('Helvetica'),
    font('Helvetica-Bold'),
    ...pages.flatMap((content, index) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${PAGE_HEIGHT}] /Contents ${firstPage + 2 * index + 1} 0 R
/Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return place;
  });
  const end = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`;
  file += places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
  file += `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${end}\n%%EOF\n`;
  return Buffer.from(file, 'latin1');
}
