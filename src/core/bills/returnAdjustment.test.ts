import { readReturns, settledSum, spreadOverReturns, toggleReturn } from './returnAdjustment';

const open = (...amounts: number[]) =>
  readReturns(amounts.map((refundable_due) => ({ refundable_amount: refundable_due + 10, refunded_so_far: 10, refundable_due })));

test.each([
  [[100, 50], '120', [100, 20], [0, 30]],
  [[100, 50], '200', [100, 50], [0, 0]],
  [[100, 50], '', [0, 0], [100, 50]],
  // Floating sums would leave 0.00000000000003 for the third.
  [[100.1, 200.2, 500], '300.30', [100.1, 200.2, 0], [0, 0, 500]],
])('of returns of %j, %s takes %j', (amounts, typed, taken, left) => {
  const rows = spreadOverReturns(open(...amounts), typed);
  expect(rows.map(({ amount_settled }) => amount_settled)).toEqual(taken);
  expect(rows.map(({ balance_due }) => balance_due)).toEqual(left);
  expect(rows.map(({ is_settled }) => is_settled)).toEqual(taken.map((amount) => amount > 0));
  expect(settledSum(rows)).toBe(Math.round(taken.reduce((sum, amount) => sum + amount, 0) * 100) / 100);
});

test('ticks add up, and take the whole return or none of it', () => {
  let rows = open(100, 50);
  const tick = (index: number) => {
    rows = toggleReturn(rows, rows[index]);
    return settledSum(rows);
  };
  expect([tick(1), tick(0), tick(1)]).toEqual([50, 150, 100]);
  rows = spreadOverReturns(rows, 120);
  expect([tick(1), tick(1)]).toEqual([100, 150]);
});

test('what the saved bill itself has taken stays ticked', () => {
  const rows = readReturns([
    { refundable_amount: 100, refunded_so_far: 20, refundable_due: 50, amount_settled: 30, is_settled: true },
  ]);
  expect(settledSum(rows)).toBe(30);
  expect(toggleReturn(rows, rows[0])[0]).toMatchObject({ amount_settled: 0, balance_due: 80 });
});
