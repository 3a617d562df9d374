import { readAmount } from '@/core/values/money';
import type { SaleLine } from '@/store/addSale';

/** A line of a saved bill stays as it was billed. */
export const isBilled = ({ sale_line_id }: Partial<SaleLine>) => sale_line_id !== undefined;

export type DiscountRange = Pick<SaleLine, 'min_sale_discount' | 'max_sale_discount'>;

/** What the line may give. A saved bill may go on giving what it gave, whatever the product's limits say since. */
export function rangeOf(line: Partial<SaleLine>, product: DiscountRange = line): DiscountRange {
  const { min_sale_discount, max_sale_discount } = product;
  if (!isBilled(line) || !line.billed) return { min_sale_discount, max_sale_discount };
  const billed = readAmount(line.billed.sale_transaction_item_discount);
  const most = readAmount(max_sale_discount);
  return {
    min_sale_discount: Math.min(readAmount(min_sale_discount), billed),
    // 0 is no limit.
    max_sale_discount: most && Math.max(most, billed),
  };
}
