import type { Amount } from '@/store/types';

export type { Amount };

export const RUPEE_SYMBOL = '₹';

/** Text counts from its leading numeric part: "12.5 kg" is 12.5; without one the result is NaN. */
export const readDecimal = (value: Amount): number => (typeof value === 'number' ? value : Number.parseFloat(value ?? ''));

/** An empty amount counts as 0. */
export const readAmount = (value: Amount): number => readDecimal(value) || 0;

/** Typed amounts may have come from a message or a list, with their commas and "₹"; the keyboard adds blanks. */
export const withoutGrouping = (text: string): string => text.replace(/[,\s₹]/g, '');

// The nearest multiple of 10^-decimals to the exact stored value, a tie going away from zero.
// JavaScript engines disagree on which way toFixed takes a tie, so it never gets to see one:
// a stored number is a tie exactly when doubling it `decimals + 1` times gives an odd whole number.
function roundStored(value: number, decimals: number): number {
  // Clear of a tie plain rounding gives the same, and many times faster: a long bill rounds thousands of amounts.
  const scaled = Math.abs(value) * 10 ** decimals;
  if (scaled < 2 ** 40 && Math.abs((scaled % 1) - 0.5) > 0.001) {
    return (Math.sign(value) * Math.round(scaled)) / 10 ** decimals + 0;
  }
  const isTie = Math.abs(value * 2 ** (decimals + 1)) % 2 === 1;
  const decided = isTie ? value + Math.sign(value) * 0.5 * 10 ** -decimals : value;
  return Number(decided.toFixed(decimals)) + 0; // + 0 turns minus zero into zero
}

/**
 * With decimals 0 this is the rule that brings a bill to whole rupees, and not plain rounding:
 * what is half a rupee at two decimals goes down to an even rupee.
 */
export function roundOffDecimals(value: Amount, decimals = 2): number {
  if (decimals !== 0) return roundStored(readDecimal(value), decimals);

  // A sum can miss its half rupee by a trace: 109.96 - 73.5 + 19.04 is a little less than 55.50.
  const amount = roundStored(readDecimal(value), 6);
  const floor = Math.floor(amount);
  if (roundStored(amount, 2) - floor !== 0.5) return roundStored(amount, 0);
  return (floor % 2 === 0 ? floor : Math.round(amount)) + 0;
}

/** Rupees as a percentage of an amount, so exact that it gives them back to the paisa. Of nothing it is 0. */
export function percentOf(rupees: Amount, whole: number): number {
  const percent = (100 * readAmount(rupees)) / whole;
  return Number.isFinite(percent) ? roundOffDecimals(percent, 8) : 0;
}

/** A percentage as it is shown. What was typed stays as it is; one that follows from rupees has more digits than anybody wants. */
export const shownPercent = <Percent extends Amount>(percent: Percent) =>
  typeof percent === 'number' ? roundOffDecimals(percent) : percent;

// Digits of a positive amount, a half going up. It counts the digits as a person reads them (1.005 is
// a half although stored a little below), as number formatting does everywhere.
function toDigits(amount: number, decimals: number): [whole: string, fraction: string] {
  const text = String(amount);
  const plain = !text.includes('e') ? text : amount < 1 ? amount.toFixed(20) : String(BigInt(amount));
  const [whole = '', fraction = ''] = plain.split('.');
  if (fraction.length <= decimals) return [whole, fraction.padEnd(decimals, '0')];

  const kept = BigInt(whole + fraction.slice(0, decimals));
  const rounded = String(fraction.charAt(decimals) >= '5' ? kept + 1n : kept).padStart(decimals + 1, '0');
  const point = rounded.length - decimals;
  return [rounded.slice(0, point), rounded.slice(point)];
}

/**
 * Rupee text with Indian grouping ("₹1,00,000.00"); nothing for an empty amount. Grouped by hand:
 * lists format hundreds of amounts, and a phone's own formatter is slow and may lack the Indian locale.
 */
export function INR(amount: Amount = 0, decimals = 2): string | undefined {
  const value = readDecimal(amount);
  if (Number.isNaN(value)) return undefined;
  const sign = value < 0 ? '-' : '';
  if (!Number.isFinite(value)) return `${sign}${RUPEE_SYMBOL}∞`;

  const [whole, fraction] = toDigits(Math.abs(value), decimals);
  const grouped = whole.slice(0, -3).replace(/(\d)(?=(\d\d)+$)/g, '$1,') + (whole.length > 3 ? ',' : '') + whole.slice(-3);
  const text = decimals > 0 ? `${grouped}.${fraction}` : grouped;
  return (/[1-9]/.test(text) ? sign : '') + RUPEE_SYMBOL + text;
}

/** A number comes back as it is. Text is read as a whole number unless `decimal` is set. */
export function toNumber(value: Amount, decimal: boolean | undefined, zeroOnFailure: true): number;
export function toNumber(value: Amount, decimal?: boolean, zeroOnFailure?: boolean): number | undefined;
export function toNumber(value: Amount, decimal = false, zeroOnFailure = false): number | undefined {
  if (typeof value === 'number') return value;
  const text = value ?? '0';
  const number = decimal ? Number.parseFloat(text) : Number.parseInt(text, 10);
  if (!Number.isNaN(number)) return number;
  return zeroOnFailure ? 0 : undefined;
}

/** A rate that need not be known; one of nothing is none. */
export const rateOrDash = (rate: Amount): string => (readAmount(rate) && INR(rate)) || '-';

/** Commas in threes, for plain counts; money has `INR`. */
export const numberWithCommas = (value: number | string): string => String(value).replace(/(\d)(?=(\d{3})+(?!\d))/g, '$1,');
