import type { StockBatch } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { discountLimits, isSaved, withDiscount, withOffer } from '@/core/sales/linePrice';
import { readAmount, type Amount } from '@/core/values/money';
import type { SaleLine } from '@/store/addSale';

/** The line as it is edited: product, batch, and what is typed. The bill gets this whole record. */
export type LineForm = Partial<SaleLine> & StockBatch & { purchase_transaction_rate?: Amount };

export const DiscountType = { percent: 'Percent', amount: 'Amount' } as const;
export type DiscountType = (typeof DiscountType)[keyof typeof DiscountType];

/** An edited line with its product's batches as they are now. The list leaves out what is sold out. */
function withStockOf(offered: StockBatch[], line: LineForm): LineForm {
  const batch = offered.find(({ batch_id }) => batch_id === line.batch_id);
  return { ...line, batches: offered, available_for_sale: batch ? batch.available_for_sale : 0 };
}

/** The line after its batches were read again: a saved one keeps its price, any other follows its own. */
export function withBatchesAgain(line: LineForm, offered: StockBatch[], context: LineContext): LineForm {
  const batch = offered.find(({ batch_id }) => batch_id === line.batch_id);
  if (!batch) return withStockOf(offered, line);
  const { batch_no, batch_expiry_date, is_expired } = batch;
  return withStockOf(
    offered,
    isSaved(line) ? { ...line, batch_no, batch_expiry_date, is_expired } : withOffer(line, batch, context),
  );
}

/** How many loose units the shelf gives for a pack of the line. */
export const packOf = ({ current_primary_pack, batch_primary_pack }: Partial<SaleLine>) =>
  readAmount(current_primary_pack) || readAmount(batch_primary_pack) || 1;

/** What lines of one batch take from the shelf: a retailer's in units, a distributor's in packs. */
export const takenBy = (lines: Partial<SaleLine>[], pack: number, { amounts }: LineContext) =>
  lines.reduce((sum, line) => sum + amounts.productQuantity({ ...line, batch_primary_pack: pack }), 0);

/** How much of its batch a line can have. The batch's own stock leaves out what the saved bill holds. */
export function stockForLine(line: LineForm, { isRetail }: LineContext): Pick<LineForm, 'number_of_packs' | 'loose_units'> {
  if (line.available_for_sale == null) return line;
  const available = readAmount(line.available_for_sale);
  const pack = packOf(line);
  return isRetail
    ? { number_of_packs: Math.trunc(available / pack), loose_units: available % pack }
    : { number_of_packs: available, loose_units: 0 };
}

/** Only one discount is possible. */
export const isDiscountFixed = ({ min_sale_discount, max_sale_discount }: LineForm, { isRetail }: LineContext) =>
  isRetail && readAmount(min_sale_discount) !== 0 && readAmount(min_sale_discount) === readAmount(max_sale_discount);

/** A distributor's discount in rupees becomes what it is in percent of all that is `billed` for the line, out of whichever batches. */
export const inPercent = (line: LineForm, type: DiscountType, context: LineContext, billed: LineForm[] = [line]): LineForm =>
  context.isRetail || type === DiscountType.percent
    ? line
    : withDiscount(line, context.amounts.calculateBillDiscountPercentage(billed, line.sale_transaction_item_discount), context);

/** Unlike the reading of amounts, this one does not take "1.2.3" for 1.2. */
const readQuantity = (typed: Amount) => (typed === '' || typed == null ? 0 : Number(typed));

const quantityNames = (isRetail: boolean) =>
  isRetail ? (['qty_packs', 'qty_units'] as const) : (['sale_transaction_quantity', 'sale_transaction_free_quantity'] as const);

/** The line with its quantities as numbers. */
export function withNumbers(line: LineForm, { isRetail }: LineContext): LineForm {
  const [first, second] = quantityNames(isRetail);
  return { ...line, [first]: readQuantity(line[first]), [second]: readQuantity(line[second]) };
}

/** The line with what other lines leave of its quantities. */
export const withoutTaken = (line: LineForm, others: LineForm[], { isRetail }: LineContext): LineForm => {
  const left = quantityNames(isRetail).map((name) => [
    name,
    others.reduce((rest, other) => rest - readAmount(other[name]), readAmount(line[name])),
  ]);
  return { ...line, ...(Object.fromEntries(left) as Partial<LineForm>) };
};

/**
 * The line instead of `old`. Money of what was billed keeps the pack size of then; loose units that are typed since are parts
 * of a pack as it is now.
 */
export const withLooseUnits = <Line extends LineForm>(line: Line, old: Partial<SaleLine>): Line =>
  readAmount(line.qty_units) === readAmount(old.qty_units) ? line : { ...line, batch_primary_pack: packOf(line) };

/** Loose units that fill a pack become one; but not at the price of a pack that had another size when it was billed. */
export function inWholePacks(line: LineForm, context: LineContext): LineForm {
  const pack = packOf(line);
  const wasCorrected = pack !== (readAmount(line.batch_primary_pack) || 1);
  // What other lines take can leave packs and less than no units.
  if (!context.isRetail || (wasCorrected && readAmount(line.qty_units) >= 0)) return line;
  const units = takenBy([line], pack, context);
  return { ...line, qty_packs: Math.floor(units / pack), qty_units: units % pack };
}

/** Why the line cannot be billed; nothing if it can. The quantities are numbers and the discount is in percent, however it was `typedIn`. */
export function refusalOf(line: LineForm, context: LineContext, typedIn?: DiscountType): string | undefined {
  const { isRetail } = context;
  const [first, second] = quantityNames(isRetail).map((name) => line[name] as number);
  if (!line.medicine_id) return 'Please fill Product Name';
  if (!line.batch_no || !line.batch_id) return 'Please fill Batch No';
  if (!line.hsn_code) return 'Please fill HSN Code';
  if (!readAmount(line.batch_mrp)) return 'Please fill MRP';
  if (!readAmount(line.sale_transaction_rate) && (isRetail || first > 0)) return 'Please fill Sale Rate';

  const discount = readAmount(line.sale_transaction_item_discount);
  const { least, most, nearest } = discountLimits(line, context);
  if (nearest !== discount) {
    const range = `${least} to ${discount > 100 ? most || 100 : most}`;
    return `You can add discount value between range ${range}${typedIn === DiscountType.amount ? ' %' : ''}`;
  }

  if (first < 0 || second < 0 || first + second <= 0) return 'Number of Qty/Free cannot be less than 0';
  const isWhole = isRetail ? Number.isInteger(first) && Number.isInteger(second) : Number.isInteger(first + second);
  return isWhole ? undefined : 'Qty + Free should be a Whole Number';
}

/** Whether the chosen batch can give it all. `others` are lines that stay on the bill beside this one. */
export function fits(line: LineForm, others: SaleLine[], context: LineContext) {
  const ofBatch = [line, ...others.filter(({ batch_id }) => batch_id === line.batch_id)];
  const isShort = takenBy(ofBatch, packOf(line), context) > readAmount(line.available_for_sale);
  return context.settings.show_zero_qty_batches === true || !isShort;
}
