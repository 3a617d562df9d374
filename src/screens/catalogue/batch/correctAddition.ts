import { getStockBatches, updateBatch, type Batch, type StockBatch } from '@/api/stock';
import { refuseChange, saveDeed } from '@/core/deeds/saveDeed';
import { readAmount } from '@/core/values';

/** "6 packs and 4 units of GF85277" */
export function quantityLine({ number_of_packs, loose_units, batch_no }: Batch) {
  const units = readAmount(loose_units) ? ` and ${readAmount(loose_units)} units` : '';
  return `${readAmount(number_of_packs)} packs${units} of ${batch_no}`;
}

const unitsOf = ({ number_of_packs, loose_units, batch_primary_pack }: Batch) =>
  readAmount(number_of_packs) * (readAmount(batch_primary_pack) || 1) + readAmount(loose_units);

export async function findBatch(saved: Batch = {}) {
  const reply = await getStockBatches({ stock_id: saved.stock_id });
  const batch = reply.data.batches?.find(({ batch_id }) => String(batch_id) === String(saved.batch_id));
  return { ...reply, batch };
}

/**
 * `first` was added to a batch, and `typed` was meant. Only the difference moves: goods may have been there before, and some
 * sold since. The new quantity is sent once, too: counted again after a lost answer the difference would move twice.
 */
export async function correctAddition(saved: Batch, typed: Batch, first: Batch) {
  const record = { ...typed, batch_id: saved.batch_id };
  if (quantityLine(typed) === quantityLine(first)) return updateBatch({ ...record, is_quantity_unchanged: true });
  const { batch, ...reply } = await findBatch(saved);
  if (reply.statusCode !== 200) return { ...reply, data: {} };
  const units = unitsOf(batch as StockBatch) + unitsOf(typed) - unitsOf(first);
  if (units < 0) return refuseChange();
  const pack = readAmount(typed.batch_primary_pack) || 1;
  return saveDeed(
    `batch ${saved.batch_id}: ${quantityLine(first)}, ${quantityLine(typed)}`,
    {
      kind: 'corrected batch',
      lineOf: quantityLine,
      add: updateBatch,
      read: () => findBatch(saved),
      change: async () => ({ statusCode: 200, message: '', data: {} }),
    },
    { ...record, number_of_packs: Math.floor(units / pack), loose_units: units % pack },
  );
}
