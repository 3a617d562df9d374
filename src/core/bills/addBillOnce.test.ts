import { reply } from '@test/backEnd';

import { addBillOnce } from './addBillOnce';

jest.mock('@/api/fetchAPI', () => ({
  ...jest.requireActual<object>('@/api/fetchAPI'),
  fetchAPI: jest.fn(),
}));

const lost = reply(500, {}, 'sale/add_sale: No Internet Connection');
const saved = reply(200, { sale_id: 4 });
const refused = reply(500, {}, 'Too little stock');
const [first, changed] = [{ lines: 1 }, { lines: 2 }];

test.each([
  ['a first save', undefined, changed, [saved], ['add 2'], saved],
  ['a lost one repeated as it was', first, first, [saved], ['add 1'], saved],
  ['a lost one that had arrived, changed since', first, changed, [saved], ['add 1', 'change 2 of 4'], saved],
  ['a lost one that had been refused, changed since', first, changed, [refused, saved], ['add 1', 'add 2'], saved],
  ['a lost one while the connection is still gone', first, changed, [lost], ['add 1'], lost],
])('a bill is added once: %s', async (_, earlier, request, answers, asked, outcome) => {
  const requests: string[] = [];
  let kept: object | undefined = earlier;
  const result = await addBillOnce<{ sale_id: number }>({
    request,
    earlier,
    remember: (bill) => (kept = bill),
    add: async ({ lines }) => {
      requests.push(`add ${String(lines)}`);
      return answers[requests.length - 1];
    },
    change: async ({ sale_id }) => {
      requests.push(`change ${request.lines} of ${sale_id}`);
      return saved;
    },
  });
  expect(requests).toEqual(asked);
  expect(result).toBe(outcome);
  expect(kept).toBe(outcome === lost ? first : undefined);
});
