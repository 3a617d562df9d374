import { withoutGrouping } from '@/core/values/money';
import { toPlainNumber } from '@/core/values/text';

import type { FieldValue } from './requiredCheck';

export type NumberRules = {
  /** How many digits may follow the point; 0 takes whole numbers only. Without it there is no limit. */
  decimals?: number;
  /** The figure can be below zero. */
  isSigned?: boolean;
  maxCharacterCount?: number;
};

/** No other code is counted to ten. */
const MOBILE_LENGTH = 10;

/**
 * What a number field makes of a text typed or pasted into it, `before` being what it held: no grouping, no blanks,
 * nothing that is no part of a number. "12." stays, for there is more to come.
 */
export function typedNumber(text: string, before: string, rules: NumberRules): string {
  const { decimals, isSigned, maxCharacterCount } = rules;
  const given = maxCharacterCount === MOBILE_LENGTH ? toPlainNumber(text.replace(/[^\d+]/g, '')) : text;
  // A copied price brings its "Rs.".
  const plain = withoutGrouping(given).replace(/^[^\d.-]+\.?/, '');
  // What is counted is a code: the number of a phone, a place or a cheque has no point.
  const isCode = maxCharacterCount !== undefined && decimals === undefined;
  const sign = isSigned && plain.startsWith('-') ? '-' : '';
  const [whole = '', ...rest] = plain.replace(isCode ? /\D/g : /[^\d.]/g, '').split('.');
  const fraction = rest.join('');
  const number = sign + (rest.length === 0 || decimals === 0 ? whole : `${whole}.${fraction.slice(0, decimals)}`);

  const isCut =
    rest.length > (decimals === 0 ? 0 : 1) ||
    fraction.length > (decimals ?? Infinity) ||
    number.length > (maxCharacterCount ?? Infinity);
  // One key too many must not push out what stands behind it.
  if (isCut && text.length === before.length + 1) return before;
  return number.slice(0, maxCharacterCount);
}

/**
 * Whether an owner that keeps numbers still holds the one that was typed: its 12 must not take the point from "12.".
 * Zeros in front of a whole number go.
 */
export const standsFor = (typed: string, value: FieldValue) =>
  typeof value !== 'string' && !/^-?0\d/.test(typed) && (Number(typed) || 0) === (value || 0);
