import type { Records } from '../records.ts';

/** What a shop is to the tax office today. Each document keeps what it was booked with, also one that is saved again. */
export const standingOfShop = (records: Records, business_id: number) =>
  records.row<{ gst_status: string; seller_gstin: string | null }>(
    `SELECT CASE WHEN business_gst_registered THEN 'regular' WHEN business_composition_dealer THEN 'composition'
       ELSE 'unregistered' END AS gst_status, business_gstin AS seller_gstin FROM businesses WHERE business_id = ?`,
    business_id,
  )!;

/** Nobody gets back the GST of a bill without a GSTIN. Entered later, that of the party would bring it into returns filed long ago. */
export const unclaimed = (party: string, bill: { gst_status: string; seller_gstin: string | null }, lines: { gst: number }[]) =>
  bill.gst_status === 'regular' && !bill.seller_gstin && lines.some(({ gst }) => gst > 0)
    ? [`The ${party} has no GSTIN: the GST of this bill is not claimed back`]
    : [];
