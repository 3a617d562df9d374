export const DATE_TYPES = { DD_MM_YYYY: 'DD/MM/YYYY', MM_YY: 'MM/YY' } as const;

export type DateFormat = (typeof DATE_TYPES)[keyof typeof DATE_TYPES];
export type Segment = 'day' | 'month' | 'year';
export type Segments = Record<Segment, string>;

export const NO_DATE: Segments = { day: '', month: '', year: '' };

const DATE = /^([1-9]\d{3})-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;
const PASTED = /^\s*(?:(\d{1,2})[/. -])?(\d{1,2})[/. -](\d{4}|\d{2})\s*$/;

const yearLength = (format: DateFormat) => (format === DATE_TYPES.MM_YY ? 2 : 4);

/** A day or month of one digit as it is written. */
export const withZero = (number: string) => number && number.padStart(2, '0');

type Typed = {
  segments: Segments;
  /** Where the focus goes on. */
  moveTo?: Segment;
  /** `moveTo` already holds what was typed ahead, which the next character must not replace. */
  isAhead?: boolean;
};

/** The segments after `text` was typed or pasted into one of them; null when the change is refused. */
export function typeSegment(old: Segments, segment: Segment, text: string, format: DateFormat): Typed | null {
  const pasted = PASTED.exec(text);
  if (pasted) {
    const [, day = '', month = '', year = ''] = pasted;
    if (Number(month) > 12 || Number(day) > 31) return null;
    const century = String(new Date().getFullYear()).slice(0, 2);
    return {
      segments: {
        day: day ? day.padStart(2, '0') : old.day,
        month: month.padStart(2, '0'),
        year: (year.length === 2 ? century + year : year).slice(-yearLength(format)),
      },
      moveTo: 'year',
    };
  }

  const digits = text.replace(/\D/g, '');
  // One too many stays in view, and makes it no date: dropped, it would leave another year than was meant.
  if (segment === 'year') return { segments: { ...old, year: digits } };
  const most = segment === 'day' ? 31 : 12;
  // Fast typing outruns the move to the next segment, so digits beyond two belong to that one. So does the second one
  // after a digit that begins no number of two, as in 82, or that a slash has ended. 13 is a slip: nobody means January.
  const isEnded = /^[1-9][/. -]/.test(text);
  const ownLength = isEnded || Number(digits[0]) * 10 > most ? 1 : 2;
  const ahead = digits.slice(ownLength);
  const own = isEnded || ahead ? withZero(digits.slice(0, ownLength)) : digits;
  if (Number(own) > most) return null;
  const segments = { ...old, [segment]: own };
  const next = segment === 'day' ? 'month' : 'year';
  if (ahead) {
    const typedAhead = typeSegment(segments, next, ahead, format);
    return typedAhead && { ...typedAhead, moveTo: typedAhead.moveTo ?? next, isAhead: true };
  }
  if (own.length === 2) return { segments, moveTo: next };
  const isEmptied = segment === 'month' && text === '' && format === DATE_TYPES.DD_MM_YYYY;
  return { segments, moveTo: isEmptied ? 'day' : undefined };
}

/** "YYYY-MM-DD", or null while the segments form no date. A two-digit year is one of this century. */
export function composeDate(segments: Segments, format: DateFormat, monthsDay = '01'): string | null {
  const { year } = segments;
  const [day, month] = [segments.day, segments.month].map(withZero);
  const century = String(new Date().getFullYear()).slice(0, 2);
  const text = format === DATE_TYPES.MM_YY ? `${century}${year}-${month}-${monthsDay}` : `${year}-${month}-${day}`;
  return DATE.test(text) ? text : null;
}

export function splitDate(date: string, format: DateFormat): Segments | null {
  const found = DATE.exec(date);
  if (!found) return null;
  const [, year = '', month = '', day = ''] = found;
  return { year: year.slice(-yearLength(format)), month, day };
}
