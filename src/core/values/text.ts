import { readDecimal, toNumber, type Amount } from './money';

/** Tests that a field is filled in, and that its text begins as a number or has the shape "YYYY-MM-DD". */
export function checkValidField(value: Amount, kind: 'string' | 'numeric' | 'date' = 'string'): boolean {
  const text = String(value ?? '');
  if (text.trim() === '') return false;
  if (kind === 'numeric') return !Number.isNaN(readDecimal(text));
  if (kind === 'date') {
    const [year, month, day] = text.split('-');
    return year?.length === 4 && month?.length === 2 && day?.length === 2;
  }
  return true;
}

export function formatStringFromCount(word: string, count: Amount, suffix = 's'): string {
  if (!word) return '';
  return toNumber(count, false, true) > 1 ? word + (suffix || 's') : word;
}

export function getNumberOfPacksText(count: number): string {
  if (count === 0) return '';
  return Math.abs(count) === 1 ? `${count}  pack` : `${count} packs`;
}

const firstCharacters = (text: string, count: number) => Array.from(text).slice(0, count).join('');

export const getInitialLetters = (text: string | null | undefined): string | null =>
  text ? firstCharacters(text, 2).toUpperCase() : null;

export function getNameInitials(text: string | null | undefined): string {
  if (!text) return '';
  const pieces = text.split(/\s+/);
  if (pieces.length === 1) return getInitialLetters(text) ?? '';
  return firstCharacters(pieces.map((piece) => firstCharacters(piece, 1)).join(''), 2);
}

export const toTitleCase = (text: string | null | undefined): string =>
  (text ?? '').replace(
    /(\w)(\S*)/g,
    (_, first: string, rest: string) => first.toUpperCase() + rest.replace(/[A-Z]+/g, (letters) => letters.toLowerCase()),
  );

export const removeUnderScoresFromSearchText = (text: string | null | undefined): string =>
  (text ?? '').replace(/^_+|_+$/gm, '').replace(/_+/g, ' ');

/**
 * "+91 98765-43210", "098765 43210" and "9876543210" are one number, kept and found as the last. What is no number stays
 * as it is. Copied numbers bring marks that nobody sees.
 */
export function toPlainNumber(number: string | number): string {
  const plain = String(number)
    .replace(/[\s()\u2000-\u206f-]/g, '')
    .replace(/^(\+91|(00)?91(?=\d{10}$))/, '')
    .replace(/^0(?=[6-9]\d{9}$)/, '');
  return /^\d+$/.test(plain) ? plain : String(number);
}

const randomBetween = (least: number, most: number) => least + Math.floor(Math.random() * (most - least + 1));

export function getRandomColor({ saturation, lightness }: { saturation?: number; lightness?: number } = {}): string {
  const hue = randomBetween(0, 359);
  return `hsl(${hue}, ${saturation ?? randomBetween(30, 99)}%, ${lightness ?? randomBetween(10, 74)}%)`;
}

/** Background and text colour of one hue. */
export function getRandomBGAndTextColor({ saturation }: { saturation?: number } = {}): [string, string] {
  const colour = `hsl(${randomBetween(0, 359)}, ${saturation ?? randomBetween(30, 99)}%`;
  return [`${colour}, 90%)`, `${colour}, 25%)`];
}

const UPI_ADDRESS = /^[a-z0-9._-]+@[a-z0-9.-]+$/i;

/**
 * The payee's address in a scanned payment code. Only a whole, well-formed address counts:
 * a shortened one could be another person's.
 */
export function getUpiIdFromScannedData(scanned: { data?: string | null } | null | undefined): string | null {
  const value = /(?:^|[?&])pa=([^&#]*)/i.exec(scanned?.data ?? '')?.[1];
  if (!value) return null;
  try {
    const address = decodeURIComponent(value);
    return UPI_ADDRESS.test(address) ? address : null;
  } catch {
    return null; // a broken escape such as "%4"
  }
}
