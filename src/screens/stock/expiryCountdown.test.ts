import { expiryCountdown } from './expiryCountdown';

const now = new Date(2026, 11, 30, 18, 45);

test.each([
  ['2026-12-01', 'Expiry In 2 days'],
  ['2027-01-01', 'Expiry In 1 months'],
  ['2028-03-01', 'Expiry In 1 years'],
  ['2026-11-01', 'Expired 29 days ago'],
  ['2024-11-01', 'Expired 2 years ago'],
  [undefined, '-'],
])('a pack that says %s is good until the end of that month', (batch_expiry_date, text) => {
  const product = { is_in_stock: true, is_stock_in_out: true, batch_expiry_date };
  expect(expiryCountdown(product, now)).toBe(text);
  expect(expiryCountdown({ ...product, is_stock_in_out: false }, now)).toBe('-');
});

test('on the first day after it the pack is expired', () => {
  const product = { is_in_stock: true, is_stock_in_out: true, earliest_expiry_dt: '2026-12-01' };
  expect(expiryCountdown(product, new Date(2027, 0, 1, 9))).toBe('Expired');
});
