/*
 * Checks that an age names only its largest unit, rounded down, and that a date ahead counts as
 * zero seconds.
 */
import { getTimeDiff } from './ageText';

const now = Date.parse('2026-03-01T12:00:00Z');

test.each([
  [86_400 + 3_661, '1 day ago'],
  [2 * 86_400, '2 day ago'],
  [7_200, '2 hour ago'],
  [3_599, '59 min ago'],
  [59, '59 sec ago'],
  [0, '0 sec ago'],
  [-500, '0 sec ago'],
])('%i seconds are "%s"', (seconds, text) => {
  expect(getTimeDiff(new Date(now - 1000 * seconds).toISOString(), now)).toBe(text);
});
