/*
 * Pins the days that the periods cover around 10 March 2026: number 3, for instance, runs from 3
 * to 10 March and number 6 fills the whole of February.
 */
import { daysOf, lastSixMonths } from './periods';

test.each([
  [1, '2026-03-10', '2026-03-10'],
  [2, '2026-03-09', '2026-03-09'],
  [3, '2026-03-03', '2026-03-10'],
  [4, '2026-02-08', '2026-03-10'],
  [5, '2026-03-01', '2026-03-31'],
  [6, '2026-02-01', '2026-02-28'],
  [9, '2026-03-10', '2026-03-10'],
])('the period %s covers %s to %s', (id, from, to) => {
  // Half past midnight: in UTC it is still the day before.
  expect(daysOf({ id }, new Date(2026, 2, 10, 0, 30))).toEqual({ from, to });
});

// February 2026 has no 31st, so the start falls back to its last day.
test('six months before the end of August is the end of February', () => {
  expect(lastSixMonths(new Date(2026, 7, 31))).toEqual({ from: '2026-02-28', to: '2026-08-31' });
});
