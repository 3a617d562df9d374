import type { Records } from '../records.ts';

/**
 * With what a document is booked. A saved one keeps it. But a new shop counts as unregistered until its profile has its
 * GSTIN: what it booked before can be put right by saving it again.
 */
export function gstStatusOf(records: Records, business_id: number, booked?: { gst_status: string }) {
  if (booked && booked.gst_status !== 'unregistered') return booked.gst_status;
  return records.row<{ gst_status: string }>(
    `SELECT CASE WHEN business_gst_registered THEN 'regular' WHEN business_composition_dealer THEN 'composition'
       ELSE 'unregistered' END AS gst_status FROM businesses WHERE business_id = ?`,
    business_id,
  )!.gst_status;
}
