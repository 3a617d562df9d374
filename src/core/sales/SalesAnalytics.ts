import { readAmount, roundOffDecimals, type Amount } from '@/core/values/money';

/** The amounts of a sale bill. */
export class SalesAnalytics {
  /** What "buy S, get F free" is worth: the share of free packs in all packs handed over. */
  getSaleSchemePercentage(quantity: Amount, freeQuantity: Amount) {
    const [billed, free] = [readAmount(quantity), readAmount(freeQuantity)];
    return billed && free && billed + free ? roundOffDecimals(100 * (1 - billed / (billed + free))) : 0;
  }
}
