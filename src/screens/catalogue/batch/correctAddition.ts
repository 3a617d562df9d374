import { isUnanswered } from '@/api/fetchAPI';
import { getStockBatches, updateBatch, type Batch, type StockBatch } from '@/api/stock';
import { currentBusiness, findDeed, keepDeed, settleDeed } from '@/core/deeds/openDeeds';
import { refuseChange } from '@/core/deeds/saveDeed';
import { readAmount } from '@/core/values';
import { randomUUID } from '@/platform/random';

/** "6 packs and 4 units of GF85277" */
export function quantityLine({ number_of_packs, loose_units, batch_no }: Batch) {
  const units = readAmount(loose_units) ? ` and ${readAmount(loose_units)} units` : '';
  return `${readAmount(number_of_packs)} packs${units} of ${batch_no}`;
}

const unitsOf = ({ number_of_packs, loose_units, batch_primary_pack }: Batch) =>
  readAmount(number_of_packs) * (readAmount(batch_primary_pack) || 1) + readAmount(loose_units);

/** What was sent last to correct an addition, which then counts as `units` in place of `unitsBefore`. */
type Correction = { record?: Batch; units: number; unitsBefore: number };

/**
 * `first` was added to a batch, and `typed` was meant. Only the difference moves: goods may have been there before, and some
 * sold since. So each correction is written down until it is answered, or the next one would not know what has moved already.
 */
export async function correctAddition(saved: Batch, typed: Batch, first: Batch) {
  const id = `batch ${saved.batch_id}: ${quantityLine(first)}`;
  const keep = (request: Correction, key = '') =>
    keepDeed({ id, kind: 'corrected batch', business: currentBusiness(), line: '', key, request, tried_at: Date.now() });

  let counted = unitsOf(first);
  const last = findDeed(id);
  if (last) {
    const { record, units, unitsBefore } = last.request as Correction;
    const fate = record && (await updateBatch(record, { key: last.key }));
    if (fate && isUnanswered(fate)) return fate;
    counted = !fate || fate.statusCode === 200 ? units : unitsBefore;
  }

  const wanted = unitsOf(typed);
  let record: Batch = { ...typed, batch_id: saved.batch_id, ...(wanted === counted && { is_quantity_unchanged: true }) };
  if (wanted !== counted) {
    const { data, ...reply } = await getStockBatches({ stock_id: saved.stock_id });
    if (reply.statusCode !== 200) return { ...reply, data: {} };
    const batch = data.batches?.find(({ batch_id }) => String(batch_id) === String(saved.batch_id));
    const units = unitsOf(batch as StockBatch) + wanted - counted;
    if (units < 0) return refuseChange();
    const pack = readAmount(typed.batch_primary_pack) || 1;
    record = { ...record, number_of_packs: Math.floor(units / pack), loose_units: units % pack };
  }
  const key = randomUUID();
  await keep({ record, units: wanted, unitsBefore: counted }, key);
  const reply = await updateBatch(record, { key });
  if (reply.statusCode === 200) settleDeed(id);
  else if (!isUnanswered(reply)) await keep({ units: counted, unitsBefore: counted });
  return reply;
}
