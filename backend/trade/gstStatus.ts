import type { Records } from '../records.ts';

/** What a shop is to the tax office today. Each document keeps what it was booked with, also one that is saved again. */
export const standingOfShop = (records: Records, business_id: number) =>
  records.row<{ gst_status: string; seller_gstin: string | null }>(
    `SELECT CASE WHEN business_gst_registered THEN 'regular' WHEN business_composition_dealer THEN 'composition'
       ELSE 'unregistered' END AS gst_status, business_gstin AS seller_gstin FROM businesses WHERE business_id = ?`,
    business_id,
  )!;
