import { getStockBatches, updateBatch, type Batch, type StockBatch } from '@/api/stock';
import { currentBusiness, findDeed, isRefused, keepDeed } from '@/core/deeds/openDeeds';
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

/** For how many units an addition counts by now, and the correction that may have changed that. */
type Count = { units: number; sent?: { record: Batch; units: number } };

/**
 * `first` was added to a batch under this key, and `typed` was meant. Only the difference moves: goods may have been there
 * before, and some sold since. So what the addition counts for is written down, or the next correction would not know what has
 * moved already.
 */
export async function correctAddition(saved: Batch, typed: Batch, first: Batch, key: string) {
  const id = `correction of ${key}`;
  const keep = (request: Count, sentUnder = '') =>
    keepDeed({ id, kind: 'corrected batch', business: currentBusiness(), line: '', key: sentUnder, request, tried_at: Date.now() });

  const last = findDeed(id);
  let { units: counted, sent } = (last?.request ?? { units: unitsOf(first) }) as Count;
  if (last && sent) {
    const fate = await updateBatch(sent.record, { key: last.key });
    if (fate.statusCode === 200) counted = sent.units;
    else if (!isRefused(fate, true)) return fate;
  }

  const wanted = unitsOf(typed);
  let record: Parameters<typeof updateBatch>[0] = { ...typed, batch_id: saved.batch_id };
  if (wanted === counted) record.is_quantity_unchanged = true;
  else {
    const { data, ...reply } = await getStockBatches({ stock_id: saved.stock_id });
    if (reply.statusCode !== 200) return { ...reply, data: {} };
    const batch = data.batches?.find(({ batch_id }) => String(batch_id) === String(saved.batch_id));
    const units_before = unitsOf(batch as StockBatch);
    const units = units_before + wanted - counted;
    if (units < 0) return refuseChange();
    const pack = readAmount(typed.batch_primary_pack) || 1;
    record = { ...record, number_of_packs: Math.floor(units / pack), loose_units: units % pack, units_before };
  }
  sent = { record, units: wanted };
  const sentUnder = randomUUID();
  await keep({ units: counted, sent }, sentUnder);
  const reply = await updateBatch(record, { key: sentUnder });
  if (reply.statusCode === 200) await keep({ units: wanted });
  else if (isRefused(reply, false)) await keep({ units: counted });
  return reply;
}
