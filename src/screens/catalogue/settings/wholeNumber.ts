import { withoutGrouping } from '@/core/values';

/** The whole number with which a text begins, if it can be kept exactly. An emptied field stays empty. */
export function readWholeNumber(text: string): number | '' | undefined {
  if (text === '') return '';
  const digits = /^\d{1,15}(?!\d)/.exec(withoutGrouping(text))?.[0];
  return digits === undefined ? undefined : Number(digits);
}
