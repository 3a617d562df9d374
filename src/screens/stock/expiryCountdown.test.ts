/*
 * Pins the wording of expiryCountdown for dates ahead, dates past, a missing date and the turn of
 * the month.
 */
import { expiryCountdown } from './expiryCountdown';

// The first row ends at 2027-01-01, two days after 2026-12-30; the fourth ended at 2026-12-01, 29
// days before it.
test.each([
  ['2026-12-01', 'Expiry In 2 days'],
  ['2027-01-01', 'Expiry In 1 months'],
  ['2028-03-01', 'Expiry In 1 years'],
  ['2026-11-01', 'Expired 29 days ago'],
  ['2024-11-01', 'Expired 2 years ago'],
  [undefined, '-'],
])('a pack that says %s is good until the end of that month', (batch_expiry_date, text) => {
  const product = { is_in_stock: true, is_stock_in_out: true, batch_expiry_date };
  expect(expiryCountdown(product, '2026-12-30')).toBe(text);
  // Without is_stock_in_out the date no longer matters.
  expect(expiryCountdown({ ...product, is_stock_in_out: false }, '2026-12-30')).toBe('-');
});

test('on the first day after it the pack is expired', () => {
  // Without a batch date earliest_expiry_dt is used, and 0 in each unit leaves the bare word.
  const product = { is_in_stock: true, is_stock_in_out: true, earliest_expiry_dt: '2026-12-01' };
  expect(expiryCountdown(product, '2027-01-01')).toBe('Expired');
});
