/*
 * Corrects additions to stock against a small imitation of the back end, which holds a count of
 * units and remembers the keys it has carried out. Requests or answers get lost and goods are sold
 * between tries, and the count must still end where the last correction puts it. The later tests
 * look at the requests themselves, for a changed pack size and for goods meant for another batch.
 */
import type { Batch, updateBatch } from '@/api/stock';
import { api, reply } from '@test/backEnd';

import { correctAddition } from './correctAddition';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
/**
 * Jest lifts `jest.mock` above the other code, and lets its factory use an outside variable where
 * the name starts with "mock".
 */
let mockKeys = 0;
jest.mock('@/platform/random', () => ({ randomUUID: () => `key ${(mockKeys += 1)}` }));

const PACK = 10;
/**
 * A refusal below has the same status, so the message alone tells the two apart.
 */
const lost = reply(500, {}, 'stock/update_batch: No Internet Connection');
const typed = (packs: number, units = 0): Batch => ({
  batch_no: 'B1', batch_primary_pack: String(PACK), number_of_packs: String(packs), loose_units: String(units),
});

/** 14 packs lay there, 6 were added, and 3 units were sold since. One more is sold after each try. */
const SHELF = 197;

// Each loss is used up by one update, and a resent correction is an update too. With two lost
// answers, the undefined between them lets the resending of the first correction through.
test.each<[string, Batch[], ('answer' | 'request' | 'refusal' | undefined)[], number]>([
  ['more', [typed(7)], [], SHELF + 10],
  ['less', [typed(5, 4)], [], SHELF - 6],
  ['as many, at another rate', [{ ...typed(6), batch_mrp: '9' }], [], SHELF],
  ['again, as the answer was lost', [typed(7), typed(8)], ['answer'], SHELF + 20],
  ['back, as the answer was lost', [typed(7), typed(6)], ['answer'], SHELF],
  ['again, as the first time never arrived', [typed(7), typed(8)], ['request'], SHELF + 20],
  ['again after a refusal', [typed(7), typed(8)], ['refusal'], SHELF + 20],
  ['again, as the form was left after the first time', [typed(7), typed(7)], [], SHELF + 10],
  ['a third time, as two answers were lost', [typed(7), typed(8), typed(5)], ['answer', undefined, 'answer'], SHELF - 10],
])('what was added to a batch is corrected by the difference: %s', async (what, corrections, losses, expected) => {
  let units = SHELF;
  const done = new Set<unknown>();
  api.mockImplementation(async (path, request = {}, _backEnd, { key } = {}) => {
    if (path === 'stock/get_stock_batches') {
      const batch = { batch_id: what, batch_primary_pack: PACK, number_of_packs: Math.floor(units / PACK), loose_units: units % PACK };
      return reply(200, { batches: [batch] });
    }
    const loss = losses.shift();
    if (loss === 'refusal') return reply(500, {}, 'Please try later');
    const { number_of_packs, loose_units, units_before } = request as Parameters<typeof updateBatch>[0];
    // The difference is applied, not the total, so that sales since the shelf was read still
    // count: 20 packs and 7 units against 197 before adds 10.
    if (loss !== 'request' && !done.has(key) && units_before) units += Number(number_of_packs) * PACK + Number(loose_units) - units_before;
    // A lost answer still marks the key as done, so resending moves nothing twice.
    if (loss !== 'request') done.add(key);
    return loss ? lost : reply(200);
  });
  for (const correction of corrections) {
    // The case's name serves as key, so no case finds the count kept for another.
    await correctAddition({ batch_id: what, stock_id: 3 }, correction, typed(6), what);
    units -= 1;
  }
  expect(units).toBe(expected - corrections.length);
});

/** 20 packs of the batch are there. */
async function requestsFor(correction: Batch, first: Batch, of: string) {
  const sent: [string, object][] = [];
  api.mockImplementation(async (path, request = {}) => {
    if (path === 'stock/get_stock_batches') return reply(200, { batches: [{ batch_id: 7, number_of_packs: 20, loose_units: 0 }] });
    sent.push([path, request]);
    return reply(200);
  });
  const answer = await correctAddition({ batch_id: 7, stock_id: 3 }, correction, first, of);
  return { sent, answer };
}

// Both quantities are counted in packs of 12. One pack fewer turns 240 units into 228, which is 19
// packs.
test('with another pack size the packs stay, and the difference counts in the new size', async () => {
  const { sent } = await requestsFor({ ...typed(6), batch_primary_pack: '12' }, typed(6), 'as many');
  expect(sent).toEqual([['stock/update_batch', expect.objectContaining({ batch_primary_pack: '12', is_quantity_unchanged: true })]]);
  const fewer = await requestsFor({ ...typed(5), batch_primary_pack: '12' }, typed(6), 'fewer');
  expect(fewer.sent).toEqual([['stock/update_batch', expect.objectContaining({ number_of_packs: 19, loose_units: 0, units_before: 240 })]]);
});

// A batch that was there before loses just the 6 added packs, 200 - 60 = 140 units. One that the
// addition created is deleted.
test('what was meant for another batch is taken back, to be added there', async () => {
  const other = { ...typed(6), batch_no: 'B2' };
  const { sent, answer } = await requestsFor(other, { ...typed(6), batch_id: 7 }, 'known');
  expect(sent).toEqual([['stock/update_batch', expect.objectContaining({ batch_id: 7, batch_no: 'B1', number_of_packs: 14 })]]);
  expect(answer).toBeUndefined();
  const known = await requestsFor({ ...other, batch_id: 8 }, typed(6), 'new');
  expect(known.sent).toEqual([['stock/delete_batch', { batch_id: 7 }]]);
  expect(known.answer).toBeUndefined();
});
