import { answer, api, reply } from '@test/backEnd';

import { correctAddition } from './correctAddition';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));

const saved = { batch_id: 7, stock_id: 3 };
const typed = (number_of_packs: string, loose_units = '') => ({ batch_no: 'B1', batch_primary_pack: '10', number_of_packs, loose_units });

test.each([
  // 14 packs were there, 6 were added, and 3 units were sold since.
  ['more', typed('7'), { number_of_packs: 20, loose_units: 7 }],
  ['less', typed('5', '4'), { number_of_packs: 19, loose_units: 1 }],
  ['another rate', { ...typed('6'), batch_mrp: '9' }, { batch_mrp: '9', is_quantity_unchanged: true }],
])('what was added to a batch is corrected by the difference: %s', async (_, correction, expected) => {
  answer({
    'stock/get_stock_batches': reply(200, { batches: [{ batch_id: 7, batch_primary_pack: 10, number_of_packs: 19, loose_units: 7 }] }),
    'stock/update_batch': reply(200, {}),
  });
  expect((await correctAddition(saved, correction, typed('6'))).statusCode).toBe(200);
  expect(api.mock.calls.find(([path]) => path === 'stock/update_batch')?.[1]).toMatchObject({ ...expected, batch_id: 7 });
  api.mockClear();
});
