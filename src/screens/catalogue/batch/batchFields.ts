/*
 * Lists the names of the fields to type in, top to bottom, for the given flow, business and state
 * of the scheme section.
 */
import { isRetailer } from '@/store/business';

import type { BatchContext } from './batchForm';

/** The fields that take numbers, in the order in which they stand. */
export function batchFields(context: BatchContext, isSchemeOpen: boolean) {
  // A locked selling rate cannot be a stop on the way, nor can a retailer's sale rate that the
  // settings hide or that have yet to arrive. A retailer's stock then runs expiry, hsn, mrp,
  // purchase, unit, packs, loose.
  const hasSellingRate = !context.isLocked && (!isRetailer(context.business) || context.saleSettings?.show_sale_rate);
  const rates = ['mrp', 'purchase', ...(hasSellingRate ? ['selling'] : [])];
  const scheme = isSchemeOpen ? ['scheme', 'schemeFree', 'schemePercent'] : [];
  return context.isPurchase
    ? ['expiry', 'hsn', 'unit', 'billed', 'free', ...rates, 'discount', ...scheme]
    : ['expiry', 'hsn', ...rates, 'unit', 'packs', ...(isRetailer(context.business) ? ['loose'] : [])];
}
