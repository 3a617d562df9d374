import type { Records, Value } from '../records.ts';
import { differences } from './changes.ts';
import type { Fact } from './wholes.ts';

/** What a shop is to the tax office today. Each document keeps what it was booked with, also one that is saved again. */
export const standingOfShop = (records: Records, business_id: number) =>
  records.row<{ gst_status: string; seller_gstin: string | null }>(
    `SELECT CASE WHEN business_gst_registered THEN 'regular' WHEN business_composition_dealer THEN 'composition'
       ELSE 'unregistered' END AS gst_status, business_gstin AS seller_gstin FROM businesses WHERE business_id = ?`,
    business_id,
  )!;

/** What a bill names of its party. */
const PARTY: Fact[] = [
  ['is_interstate', '#', (isIgst: boolean) => (isIgst ? 'IGST' : 'CGST and SGST')],
  ['gstin', 'GSTIN #'],
  ['state', '#'],
];

/** The month of a saved bill can have been told to the tax office long ago, before its party was corrected. */
export function partyDoubts(records: Records, party: string, [before, now]: Value[][]) {
  const changes = differences(records, PARTY, before, now);
  return changes.length > 0 ? [`The ${party} has changed since, and this bill changes, too: ${changes.join(', ')}`] : [];
}

type Bill = { gst_status: string; seller_gstin: string | null };

/** Nobody gets back the GST of a bill without a GSTIN. Entered later, that of the party would bring it into returns filed long ago. */
export function claimDoubts(records: Records, party: string, bill: Bill, lines: { gst: number }[], sellers: Value[][]) {
  if (bill.gst_status !== 'regular' || !lines.some(({ gst }) => gst > 0)) return [];
  const unclaimed = `The ${party} has no GSTIN: the GST of this bill is not claimed back`;
  return [...partyDoubts(records, party, sellers), ...(bill.seller_gstin ? [] : [unclaimed])];
}

/** A product on a bill, and with which GST rate. */
export type TaxedGoods = { stock_id: number; medicine_name: string; batch_gst_rate: number };

/** What is added to a saved bill, again or besides, has the rate of today: one that its product has not had there yet is doubtful. */
export function reratedGoods(before: Omit<TaxedGoods, 'medicine_name'>[], added: TaxedGoods[]) {
  const doubts = added.flatMap(({ stock_id, medicine_name, batch_gst_rate }) => {
    const rates = before.filter((old) => old.stock_id === stock_id).map((old) => old.batch_gst_rate);
    if (rates.length === 0 || rates.includes(batch_gst_rate)) return [];
    return `${medicine_name} was billed with ${rates[0]}% GST, and what is added would have ${batch_gst_rate}% now`;
  });
  return Array.from(new Set(doubts));
}
