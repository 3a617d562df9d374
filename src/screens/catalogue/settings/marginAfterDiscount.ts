import { readAmount, roundOffDecimals, type Amount } from '@/core/values';

/** What is left of a margin on the selling price once that price comes down; both in percent. */
export function marginAfterDiscount(margin: Amount, discount: Amount): string {
  const [before, off] = [readAmount(margin), readAmount(discount)];
  const after = (before - off) / (1 - off * 0.01);
  return before && Number.isFinite(after) ? `${roundOffDecimals(after)}%` : '';
}
