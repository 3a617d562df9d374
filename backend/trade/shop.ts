import type { Records } from '../records.ts';

export const isRetailShop = (records: Records, business_id: number) =>
  records.row('SELECT 1 FROM businesses WHERE business_id = ? AND business_type_id = 1', business_id) !== undefined;

/** Batches are offered, and sold, though there is nothing left of them. */
export const showsSoldOut = (records: Records, business_id: number) =>
  records.row('SELECT 1 FROM sale_settings WHERE business_id = ? AND show_zero_qty_batches', business_id) !== undefined;

/** A distributor's free packs follow from the billed ones, and the phone sends no scheme. */
export const isSchemeFollowing = (records: Records, business_id: number) =>
  !isRetailShop(records, business_id) &&
  records.row('SELECT 1 FROM sale_settings WHERE business_id = ? AND add_scheme_wrt_sale_qty', business_id) !== undefined;
