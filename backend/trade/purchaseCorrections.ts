import { record } from '../fields.ts';
import type { Records, Value } from '../records.ts';
import { differences } from './changes.ts';
import { isRetailShop } from './shop.ts';
import { percent, rupees, type Fact } from './wholes.ts';

type Line = Record<string, unknown>;

/** Typed amounts are texts. */
const typedRupees = (amount: unknown) => rupees(Number(amount));

/** What a line takes over from the batch that is picked for it. */
const TAKEN_OVER: Fact[] = [
  ['batch_mrp', 'MRP #', typedRupees],
  ['batch_gst_rate', 'GST #', (rate) => percent(Number(rate))],
  ['hsn_code', 'HSN Code #'],
  ['batch_primary_pack', 'Units Per Pack #'],
  ['batch_expiry_date', 'Expiry #', (day?: string) => day?.slice(0, 7)],
  ['batch_sale_rate', 'Sale Rate #', typedRupees],
  ['batch_price_to_retailer', 'Price to Retailer #', typedRupees],
  ['batch_suggested_retail_price', 'Suggested Retail Price #', typedRupees],
];
const NAMES = TAKEN_OVER.map(([name]) => name);

const only = (batch: Line, names: string[]): Line => Object.fromEntries(names.map((name) => [name, batch[name]]));

/** Goes with a batch into the line that is made of it: what differs from it there was typed. */
const asRead = (batch: Line) => only(batch, NAMES);

/** A missing price is sent as an empty text, typed ones are texts, too. */
const isSame = (one: unknown, other: unknown) => (one ?? '') === (other ?? '') || Number(one ?? 0) === Number(other ?? 0);

/**
 * What was corrected in the batches of new lines since these were made: for each line what changes in it, or null, and in
 * `warnings` the same for the user. What was typed stays.
 */
export function correctionsOf(records: Records, business_id: number, lines: Line[]) {
  const batches = records.rows<Line & { batch_id: number }>(
    'SELECT * FROM batch_details WHERE business_id = ? AND batch_id IN (SELECT value FROM json_each(?))',
    business_id,
    JSON.stringify(lines.map(({ batch_id }) => batch_id ?? null)),
  );
  const byId = new Map(batches.map((batch) => [batch.batch_id, batch]));
  // Each kind of business sees the price for which it sells.
  const unseen = isRetailShop(records, business_id) ? 'batch_price_to_retailer' : 'batch_sale_rate';
  const seen = TAKEN_OVER.filter(([name]) => name !== unseen);
  const seenIn = (line: Line) => seen.map(([name]) => line[name] as Value);
  const warnings: { warning: string }[] = [];
  const corrected_lines = lines.map((line) => {
    const batch = byId.get(Number(line.batch_id));
    if (!batch || !line.as_read) return null;
    const read = record(line.as_read);
    const corrected = NAMES.filter((name) => name in read && isSame(line[name], read[name]) && !isSame(read[name], batch[name]));
    if (corrected.length === 0) return null;
    const now = only(batch, corrected);
    if ('hsn_code' in now) now.hsn_code_id = batch.hsn_code_id;
    const told = differences(records, seen, seenIn(line), seenIn({ ...line, ...now }));
    if (told.length > 0) warnings.push({ warning: `${String(line.medicine_name)}, batch ${String(batch.batch_no)}: ${told.join(', ')}` });
    return { ...now, ...only(batch, ['shop_rate', 'shop_part']), as_read: asRead(batch) };
  });
  return { corrected_lines, warnings };
}
