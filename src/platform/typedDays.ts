export const DAY_FORMAT = 'DD/MM/YYYY';

/** Puts the slashes in while a day is typed. A separator of the user's own ends a number of one digit. */
export function withSlashes(typed: string) {
  const digits = typed
    .replace(/(^|\D)(\d)(?=\D)/g, (_, before: string, digit: string) => `${before}0${digit}`)
    .replace(/\D/g, '');
  return [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4, 8)].filter(Boolean).join('/');
}

/** Nothing for a day that no calendar has: `Date` alone makes the 1st of December of a 31st of November. */
export function readDay(typed: string): Date | undefined {
  const [day, month, year] = typed.split('/').map(Number);
  if (typed.length !== DAY_FORMAT.length) return undefined;
  const date = new Date(year, month - 1, day);
  return date.getFullYear() === year && date.getMonth() === month - 1 && date.getDate() === day ? date : undefined;
}

/** Why one day, or the first and the last of a range, cannot be taken as typed. */
export function findTypingProblem(typed: string[]): string | undefined {
  const [first, last] = typed.map(readDay);
  if (typed.some((text) => text && text.length < DAY_FORMAT.length) || !typed[0]) return `Date format must be ${DAY_FORMAT}`;
  if (typed.some((text) => text && !readDay(text))) return 'There is no such day';
  return first && last && last < first ? 'The range must not end before it begins' : undefined;
}
