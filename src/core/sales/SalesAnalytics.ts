import { readDecimal, roundOffDecimals, type Amount } from '@/core/values/money';

const read = (value: Amount) => readDecimal(value) || 0;

/** The amounts of a sale bill. */
export class SalesAnalytics {
  /** What "buy S, get F free" is worth: the share of free packs in all packs handed over. */
  getSaleSchemePercentage(quantity: Amount, freeQuantity: Amount) {
    const [billed, free] = [read(quantity), read(freeQuantity)];
    return billed && free && billed + free ? roundOffDecimals(100 * (1 - billed / (billed + free))) : 0;
  }
}
