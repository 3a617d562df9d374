import { currentBusiness, keepDeed } from '@/core/deeds/openDeeds';
import { reply } from '@test/backEnd';

import { billDeed } from './billDeed';
import { renewReturns } from './draftReturns';

test('a reopened draft sets off only what is still open of its returns, unless its own save may have used them', async () => {
  const row = (sale_return_id: number, refunded_so_far: number) => ({
    sale_return_id,
    refundable_amount: 210.1,
    refunded_so_far,
  });
  const returns = [
    { ...row(1, 0), is_settled: true, amount_settled: 210.1 },
    { ...row(2, 0), is_settled: true, amount_settled: 50 },
    row(3, 0),
  ];
  const load = jest.fn(async () => reply(200, { return_adjustments: [row(1, 200), row(2, 0), row(3, 0)] }));
  const draft = { kind: 'sale', begun_at: 5, returns, load } as const;

  const renewed = await renewReturns(draft);
  expect(renewed?.amount).toBe(60.1);
  expect(renewed?.unpaid_settlements?.map(({ amount_settled }) => amount_settled)).toEqual([10.1, 50, 0]);

  expect(renewed?.notice).toBe('Returns were used meanwhile: ₹60.10 is set off here, no longer ₹260.10');
  load.mockResolvedValueOnce(reply(200, { return_adjustments: returns }));
  expect((await renewReturns(draft))?.notice).toBeUndefined();

  load.mockResolvedValueOnce(reply(500, {}, 'No Internet Connection'));
  expect(await renewReturns(draft)).toEqual({ failure: 'No Internet Connection' });

  load.mockClear();
  expect(await renewReturns({ ...draft, returns: [] })).toBeUndefined();
  const deed = { kind: 'sale', business: currentBusiness(), line: '', key: '', request: {}, tried_at: Date.now() };
  await keepDeed({ ...deed, id: billDeed('sale', 5) });
  expect(await renewReturns(draft)).toBeUndefined();
  expect(load).not.toHaveBeenCalled();
});
