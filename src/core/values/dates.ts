import dayjs, { type Dayjs } from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';

dayjs.extend(customParseFormat);

const ENGLISH_MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];
let monthNames: string[] | undefined;

// Formatters are slow to make on a phone, so the twelve names are asked for once. English has its own
// list because some phones write "Sept".
function shortMonthName(month: number): string {
  if (!monthNames) {
    const formatter = new Intl.DateTimeFormat(undefined, { month: 'short' });
    monthNames = formatter.resolvedOptions().locale.startsWith('en')
      ? ENGLISH_MONTHS
      : ENGLISH_MONTHS.map((_, index) => formatter.format(new Date(2000, index, 1)));
  }
  return monthNames[month] ?? '';
}

/** The local midnight of the first "YYYY-MM-DD" in the text, never through UTC. */
export function getDateStampFromYYYYMMDD(text: string | null | undefined): Date | undefined {
  const found = /([1-9]\d{3})-(0[1-9]|1[0-2])-([12]\d|0[1-9]|3[01])/.exec(text ?? '');
  return found ? new Date(Number(found[1]), Number(found[2]) - 1, Number(found[3])) : undefined;
}

/** "2024-01-05" as "05-Jan-2024". */
export function getDateFromYYYYMMDD(text: string | null | undefined): string | undefined {
  const date = getDateStampFromYYYYMMDD(text);
  if (!date) return undefined;
  const day = String(date.getDate()).padStart(2, '0');
  return `${day}-${shortMonthName(date.getMonth())}-${date.getFullYear()}`;
}

export const customMoment = (value: string | Date | null | undefined): Dayjs | null => (value ? dayjs(value) : null);

/** The local day as "YYYY-MM-DD", today if no moment is given. */
export const localDay = (moment: Date | number | string = new Date()): string => dayjs(moment).format('YYYY-MM-DD');

const toCapitalized = (word: string) => word[0].toUpperCase() + word.slice(1).toLowerCase();
const withoutZeros = (date: string) =>
  date
    .trim()
    .toLowerCase()
    .replace(/\b0+(?=\d)/g, '');

/** The day that a bill names, as "YYYY-MM-DD"; `pattern` tells how to read it. Nothing for a day that does not exist. */
export function readPrintedDate(text: string | null | undefined, pattern: string | null | undefined): string | undefined {
  if (!text || !pattern) return undefined;
  // Days and months need two digits to be read, and month names their capital letter.
  const clean = text
    .trim()
    .replace(/\b\d\b/g, '0$&')
    .replace(/[a-z]+/gi, toCapitalized);
  const date = dayjs(clean, pattern);
  // 31/02 would be read as a day in March.
  const isSame = date.isValid() && withoutZeros(date.format(pattern)) === withoutZeros(text);
  return isSame ? date.format('YYYY-MM-DD') : undefined;
}
