import type { Product } from '@/api/stock';
import { customMoment } from '@/core/values';

/** How long an item can still be sold, or since when not: it is good until the end of the month on its pack. */
export function expiryCountdown(product: Product, today: string): string {
  const month = customMoment(product.batch_expiry_date || product.earliest_expiry_dt);
  if (!product.is_in_stock || !product.is_stock_in_out || !month?.isValid()) return '-';
  const end = month.startOf('month').add(1, 'month');
  for (const unit of ['years', 'months', 'days'] as const) {
    const count = end.diff(today, unit);
    if (count > 0) return `Expiry In ${count} ${unit}`;
    if (count < 0) return `Expired ${-count} ${unit} ago`;
  }
  return 'Expired';
}
