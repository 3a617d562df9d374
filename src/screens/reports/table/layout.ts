import type { DisplayRow } from './tableRows';

/** Widths at the usual text size: they grow with it, or numbers would be broken. */
export const CELL = 120;
export const STAT = 140;
/** Before the first column. */
export const LEAD = 12;
/** Between the sides of a cell and its text: a GSTIN needs nearly the whole width. */
export const INSET = 4;
export const STAT_INSET = 16;
export const SIZE = 12;
export const LINE = 18;

const LEAST_HEIGHT = 40;
const ABOVE_AND_BELOW = 16;

/** Of the letters from " " to "~" in Poppins, in thousandths of the size. */
const WIDTHS = [
  267, 298, 292, 840, 622, 759, 739, 159, 454, 454, 486, 683, 198, 551, 210, 476, 628, 320, 575, 589, 629, 628, 635, 546, 631,
  630, 213, 264, 555, 723, 539, 524, 1013, 674, 613, 772, 707, 513, 504, 778, 692, 246, 530, 599, 432, 861, 703, 786, 579, 788,
  608, 587, 541, 675, 676, 976, 621, 584, 541, 423, 658, 423, 629, 733, 257, 676, 676, 607, 676, 620, 329, 676, 640, 246, 248,
  515, 246, 1030, 640, 640, 676, 676, 373, 522, 364, 640, 561, 820, 479, 563, 455, 462, 291, 462, 519,
];
const RUPEE = 635;
const OTHER = 1000;
const [SPACE] = WIDTHS;
/** Nearly all letters are narrower. Two lines would still fit into the least height. */
const WIDE = 760;
/** Headings are semi-bold. */
const BOLD = 1.08;

function widthOf(word: string) {
  let width = 0;
  for (let at = 0; at < word.length; at++) {
    const code = word.charCodeAt(at);
    width += WIDTHS[code - 32] ?? (code === 0x20b9 ? RUPEE : OTHER);
  }
  return width;
}

/** How many lines a text takes, rather one too many than one too few. `room` is in thousandths of the size. */
export function linesOf(text: string, room: number): number {
  if (text.length * WIDE <= room) return 1;
  let lines = 1;
  let used = 0;
  for (const word of text.split(' ')) {
    const width = widthOf(word);
    if (used > 0 && used + SPACE + width > room) {
      lines += 1;
      used = 0;
    }
    used += (used > 0 ? SPACE : 0) + width;
    // A word that fits no line is broken.
    lines += Math.max(0, Math.ceil(used / room) - 1);
    used = used % room || used;
  }
  return lines;
}

type Place = { top: number; height: number };
export type PlacedRows = { places: Place[]; height: number };

const gapAbove = ({ isTableHeader, isAccordianHeader, isAccordianTableHeader }: DisplayRow, index: number) =>
  isAccordianHeader ? 24 : isAccordianTableHeader ? 2 : isTableHeader && index > 0 ? 16 : 0;

/**
 * Where every row lies. It is known before any is drawn, so that a table of thousands of rows and many columns needs to
 * draw only the cells in view. `scale` is the phone's text size.
 */
export function placeRows(rows: DisplayRow[], scale: number): PlacedRows {
  const perPoint = 1000 / SIZE / scale;
  const room = (CELL * scale - 2 * INSET) * perPoint;
  const statRoom = (STAT * scale - 2 * STAT_INSET) * perPoint;
  // The same names stand in thousands of cells.
  const known = new Map<string, number>();
  const linesIn = (text: string) => {
    let lines = known.get(text);
    if (lines === undefined) known.set(text, (lines = linesOf(text, room)));
    return lines;
  };
  const linesOfRow = ({ values, stats, isTableHeader, isAccordianHeader, isAccordianTableHeader }: DisplayRow) => {
    if (stats) {
      return Math.max(2, ...stats.map(({ l, v }) => linesOf(l, statRoom) + linesOf(String(v ?? '-'), statRoom / BOLD)));
    }
    const isTitle = isTableHeader || isAccordianHeader || isAccordianTableHeader;
    if (isTitle) return Math.max(1, ...values.map((value) => linesOf(String(value), room / BOLD)));
    let most = 1;
    for (const value of values) {
      if (typeof value === 'string' && value.length * WIDE > room) most = Math.max(most, linesIn(value));
    }
    return most;
  };

  let height = 0;
  const places = rows.map((row, index) => {
    const top = height + gapAbove(row, index);
    const place = { top, height: Math.max(LEAST_HEIGHT, linesOfRow(row) * LINE * scale + ABOVE_AND_BELOW) };
    height = top + place.height;
    return place;
  });
  return { places, height };
}

/** The first row that reaches below a height. */
export function rowAt(places: Place[], height: number): number {
  let [low, high] = [0, places.length - 1];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (places[middle].top + places[middle].height > height) high = middle;
    else low = middle + 1;
  }
  return Math.max(low, 0);
}
