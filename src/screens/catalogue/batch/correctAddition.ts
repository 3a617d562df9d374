import { getStockBatches, updateBatch, type Batch, type StockBatch } from '@/api/stock';
import { deleteBatch } from '@/api/stockDetails';
import { currentBusiness, findDeed, isRefused, keepDeed } from '@/core/deeds/openDeeds';
import { refuseChange } from '@/core/deeds/saveDeed';
import { readAmount } from '@/core/values';
import { randomUUID } from '@/platform/random';

/** "6 packs and 4 units of GF85277" */
export function quantityLine({ number_of_packs, loose_units, batch_no }: Batch) {
  const units = readAmount(loose_units) ? ` and ${readAmount(loose_units)} units` : '';
  return `${readAmount(number_of_packs)} packs${units} of ${batch_no}`;
}

type Quantity = Pick<Batch, 'number_of_packs' | 'loose_units'>;
/** For how much an addition counts by now, and the correction that may have changed that. */
type Count = { quantity: Quantity; sent?: { record: Batch; quantity: Quantity } };

/**
 * `first` was added to a batch under this key, and `typed` was meant. Only the difference moves: goods may have been there
 * before, and some sold since. So what the addition counts for is written down, or the next correction would not know what has
 * moved already. All packs are counted in the size typed, which the whole batch has from then on.
 */
async function correctQuantity(saved: Batch, typed: Batch, first: Batch, key: string) {
  const pack = readAmount(typed.batch_primary_pack) || 1;
  const unitsOf = ({ number_of_packs, loose_units }: Quantity) => readAmount(number_of_packs) * pack + readAmount(loose_units);
  const id = `correction of ${key}`;
  const keep = (request: Count, sentUnder = '') =>
    keepDeed({ id, kind: 'corrected batch', business: currentBusiness(), line: '', key: sentUnder, request, tried_at: Date.now() });

  const last = findDeed(id);
  let { quantity, sent } = (last?.request ?? { quantity: first }) as Count;
  if (last && sent) {
    const fate = await updateBatch(sent.record, { key: last.key });
    if (fate.statusCode === 200) ({ quantity } = sent);
    else if (!isRefused(fate, true)) return fate;
  }

  const difference = unitsOf(typed) - unitsOf(quantity);
  let record: Parameters<typeof updateBatch>[0] = { ...typed, batch_id: saved.batch_id };
  if (difference === 0) record.is_quantity_unchanged = true;
  else {
    const { data, ...reply } = await getStockBatches({ stock_id: saved.stock_id });
    if (reply.statusCode !== 200) return { ...reply, data: {} };
    const batch = data.batches?.find(({ batch_id }) => String(batch_id) === String(saved.batch_id));
    const units_before = unitsOf(batch as StockBatch);
    const units = units_before + difference;
    if (units < 0) return refuseChange();
    record = { ...record, number_of_packs: Math.floor(units / pack), loose_units: units % pack, units_before };
  }
  const { number_of_packs, loose_units } = typed;
  sent = { record, quantity: { number_of_packs, loose_units } };
  const sentUnder = randomUUID();
  await keep({ quantity, sent }, sentUnder);
  const reply = await updateBatch(record, { key: sentUnder });
  if (reply.statusCode === 200) await keep({ quantity: sent.quantity });
  else if (isRefused(reply, false)) await keep({ quantity });
  return reply;
}

/** Makes of a saved addition what is typed by now. Where that is for another batch, it is taken back, to be added there. */
export async function correctAddition(saved: Batch, typed: Batch, first: Batch, key: string) {
  if (String(typed.batch_id) === String(first.batch_id)) return correctQuantity(saved, typed, first, key);
  const isNewBatch = first.batch_id === undefined;
  const { data: _, ...reply } = await (isNewBatch
    ? deleteBatch(saved.batch_id)
    : correctQuantity(saved, { ...first, number_of_packs: 0, loose_units: 0 }, first, key));
  return reply.statusCode === 200 ? undefined : { ...reply, data: {} };
}
