import type { StockBatch } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { isSaved } from '@/core/sales/linePrice';
import { readAmount } from '@/core/values/money';
import type { SaleLine } from '@/store/addSale';

import { allocatedLine } from '../line/billLines';
import { inWholePacks, packOf, takenBy, withLooseUnits, type LineForm } from '../line/saleLine';

/**
 * A batch that a scan has brought, with its price and scheme, or with what was typed on the first line of its product. What a saved line
 * has can be the price of its day, or of another buyer.
 */
export function toScannedLine(scanned: StockBatch & LineForm, context: LineContext, lines: SaleLine[]) {
  const billed = lines.find((line) => line.stock_id === scanned.stock_id && !isSaved(line));
  const { sale_transaction_item_discount: discount } = scanned;
  const isGiven = !context.isRetail || typeof discount === 'number';
  const offered = { ...scanned, sale_transaction_item_discount: isGiven ? discount : undefined };
  return allocatedLine(offered, billed ?? { typed: {} }, context) as SaleLine;
}

const counted = (count: unknown, unit: string) => (readAmount(count as number) ? [`${String(count)} ${unit}`] : []);

/** "2 packs 5 units"; a distributor's free packs are named. */
export const quantityText = (line: LineForm, { isRetail }: LineContext) =>
  (isRetail
    ? [...counted(line.qty_packs, 'packs'), ...counted(line.qty_units, 'units')]
    : [...counted(line.sale_transaction_quantity, 'packs'), ...counted(line.sale_transaction_free_quantity, 'free')]
  ).join(' ');

/** What there is of the line's batch. On a line that was found by search the other two figures are of the whole item. */
export const stockText = ({ number_of_packs, loose_units, stock_qty_packs, stock_qty_units }: LineForm) =>
  (number_of_packs == null
    ? [...counted(stock_qty_packs, 'packs'), ...counted(stock_qty_units, 'units')]
    : [...counted(number_of_packs, 'packs'), ...counted(loose_units, 'units')]
  ).join(' ');

/** The line with another quantity, within what its batch can give `beside` the bill's other lines; or why that cannot be. */
export function withQuantity(
  line: SaleLine,
  first: number,
  second: number,
  context: LineContext,
  beside: SaleLine[],
): SaleLine | string {
  const pack = packOf(line);
  const ofBatch = beside.filter(({ batch_id }) => batch_id === line.batch_id);
  const available = readAmount(line.available_for_sale) - takenBy(ofBatch, pack, context);
  if (available <= 0) return 'There are no available quantity';
  const changed = (
    context.isRetail
      ? { ...line, qty_packs: first, qty_units: second }
      : { ...line, sale_transaction_quantity: first, sale_transaction_free_quantity: second }
  ) as LineForm;
  if (takenBy([changed], pack, context) > available) {
    return context.isRetail
      ? `Available ${Math.floor(available / pack)} packs and ${available % pack} units`
      : `Available ${available} Qty`;
  }
  return inWholePacks(withLooseUnits(changed, line), context) as SaleLine;
}
