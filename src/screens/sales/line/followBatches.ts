import type { StockBatch } from '@/api/stock';
import { changeLines } from '@/core/sales/changeLines';
import { currentSale } from '@/core/sales/changeSale';

import { withBatchesOfToday } from './billLines';
import type { LineContext } from './saleLine';

/** Batches have come as they are now: new lines of the open bill, which may hold older figures of them, follow. */
export function followBatches(batches: StockBatch[], context: LineContext) {
  const { products_sold } = currentSale();
  const lines = withBatchesOfToday(products_sold, batches, context);
  if (lines.some((line, index) => line !== products_sold[index])) changeLines(() => lines);
}
