import type { SaleSettings } from '@/api/business';
import type { StockBatch } from '@/api/stock';
import { withBillDiscount } from '@/core/sales/billDiscount';
import { isBilled, rangeOf, type DiscountRange } from '@/core/sales/billedLine';
import type { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { readAmount, readDecimal, roundOffDecimals, type Amount } from '@/core/values/money';
import { getQtyAndFreeQtyConsideringScheme, hasOwnScheme } from '@/core/values/scheme';
import type { SaleLine } from '@/store/addSale';

/** The line as it is edited: product, batch, and what is typed. The bill gets this whole record. */
export type LineForm = Partial<SaleLine> & StockBatch & { purchase_transaction_rate?: Amount };

export const DiscountType = { percent: 'Percent', amount: 'Amount' } as const;
export type DiscountType = (typeof DiscountType)[keyof typeof DiscountType];

/** The scheme from which a distributor's free packs follow, while the settings say that they do. */
export type SaleScheme = {
  temp_transaction_scheme?: number;
  temp_transaction_scheme_quantity?: Amount;
  temp_transaction_scheme_free_quantity?: Amount;
};

/** Everything besides the line on which its figures depend. */
export type LineContext = {
  isRetail: boolean;
  amounts: SalesAnalytics;
  settings: SaleSettings;
  /** The user sells each batch at its own price, and the back end refuses any other. */
  isLocked?: boolean;
  /** The user keeps to the limits of each product's discount. */
  isRangeHeld?: boolean;
  /** The line's free packs were typed just now. */
  isFreeTyped?: boolean;
};

/** On what free packs depend. */
export type SchemeContext = Pick<LineContext, 'isRetail' | 'settings' | 'isFreeTyped'>;

const discountOf = (discount: Amount) => ({ sale_transaction_item_discount: discount, product_discount: discount });

/** A retailer's rate and discount follow each other. */
export const withRate = (line: LineForm, given: Amount, { amounts }: LineContext): LineForm => {
  // A batch can come with a fraction of a paisa. What is typed stays as it is.
  const rate = typeof given === 'number' ? roundOffDecimals(given) : given;
  const priced = { ...line, sale_transaction_rate: rate };
  return { ...priced, ...discountOf(amounts.productGetDiscountFromSaleRate(priced)), product_rate: rate };
};
/** The line with its discounts as they are. */
const withRateOfDiscount = (line: LineForm, { isRetail, amounts }: LineContext): LineForm =>
  isRetail
    ? { ...line, sale_transaction_rate: amounts.productGetSaleRateFromDiscount(line), product_rate: undefined }
    : line;
export const withDiscount = (line: LineForm, discount: Amount, context: LineContext): LineForm =>
  withRateOfDiscount({ ...line, ...discountOf(discount) }, context);

/**
 * What a batch sells for. It replaces whatever rate and discount the line had, also where the batch has none: a product
 * can come with those of its last sale. An attached discount of 0 is a discount, and makes the rate the MRP.
 */
export function priceOf(batch: StockBatch, context: LineContext) {
  const { sale_transaction_item_discount: discount, batch_mrp } = batch;
  const priced = !context.isRetail
    ? { ...discountOf(discount), sale_transaction_rate: batch.batch_price_to_retailer }
    : typeof discount === 'number' || discount
      ? withDiscount({ batch_mrp }, discount, context)
      : withRate({ batch_mrp }, batch.batch_sale_rate, context);
  return priceFieldsOf(isDiscountHeld(priced, batch, context) ? withinRange(priced, batch, context) : priced);
}

/** What a batch sells for in the place of the line. */
export const priceInPlaceOf = (line: LineForm, batch: StockBatch, context: LineContext) =>
  withBillPartOf(line, { ...priceOf(batch, context), batch_mrp: batch.batch_mrp }, context);

/** The line's new price: what a bill discount has added to the old one stays on top. */
function withBillPartOf(line: LineForm, priced: LineForm, context: LineContext) {
  const { min_sale_discount, max_sale_discount } = line;
  const given = readAmount(line.sale_transaction_item_discount);
  const percent = given - readAmount(line.product_discount);
  if (percent <= 0) return priceFieldsOf(priced);
  const range = { min_sale_discount, max_sale_discount };
  // A typed rate below what the range allows is refused, and keeps the bill discount until then.
  const isTypedBeyond = typeof priced.product_rate === 'string' && !isWithin(readAmount(priced.product_discount), range);
  const ignoresRange = isTypedBeyond || !isWithin(given, range);
  return priceFieldsOf(withBillDiscount({ ...priced, ...range }, percent, ignoresRange, context));
}

const schemeOf = ({ sale_scheme_quantity, sale_scheme_free_quantity, sale_scheme_percent }: LineForm) => ({
  sale_scheme_quantity,
  sale_scheme_free_quantity,
  sale_scheme_percent,
});
const isSame = (one: object, other: object) => {
  const figures = [one, other].map((record) => Object.values(record).map((value) => readAmount(value as Amount)));
  return figures[0].join() === figures[1].join();
};

/** The scheme that the line has from another batch. Who may give one keeps what he typed, as he does with a discount. */
export function schemeInPlaceOf(line: LineForm, batch: StockBatch, context: LineContext) {
  // Where free packs follow by now, batches come without a scheme that lowers the price. A line that has one keeps to that kind.
  const read = (one: StockBatch) =>
    schemeOf(hasOwnScheme(line) ? readSchemes([one], { ...context, settings: {} }).batches[0] : one);
  const own = line.batches?.find(({ batch_id }) => batch_id === line.batch_id) ?? {};
  const isTyped = !context.isLocked && !isSame(schemeOf(line), read(own));
  return isTyped ? schemeOf(line) : read(batch);
}

const BILLED = [
  'batch_mrp', 'batch_sale_rate', 'batch_price_to_retailer', 'batch_gst_rate', 'hsn_code_id', 'batch_primary_pack',
] as const;
const hasFiguresOf = (one: StockBatch, other: StockBatch) =>
  BILLED.every((name) => readAmount(one[name]) === readAmount(other[name]));

/** Whether a batch is still billed with the same figures, and sold until the same month. */
export const isBilledAlike = (one: StockBatch, other: StockBatch) =>
  one.batch_expiry_date === other.batch_expiry_date && hasFiguresOf(one, other);

const withoutDiscount = (batch: StockBatch): StockBatch => ({ ...batch, sale_transaction_item_discount: undefined });

/**
 * What the line's own batch was offered for when the line got its price. The line itself says so where it has no batches,
 * which only the editor loads, and where it was billed before they were.
 */
function lastOfferOf(line: LineForm, other: StockBatch): StockBatch {
  const { batch_id, batches, batch_mrp, batch_sale_rate, batch_price_to_retailer } = line;
  const known = batches?.find((batch) => batch.batch_id === batch_id);
  return known && !isBilled(line) ? known : { ...(known ?? other), batch_mrp, batch_sale_rate, batch_price_to_retailer };
}

/** The price of `batch` for a line with that of its `last` offer; nothing if another one was typed. */
function untypedPriceOf(line: LineForm, last: StockBatch, batch: StockBatch, context: LineContext) {
  const isPriceOf = (one: StockBatch) => isSame(figuresOf(line), figuresOf(priceInPlaceOf(line, one, context)));
  if (isPriceOf(last)) return priceInPlaceOf(line, batch, context);
  // What was typed is a text, also where it comes to the same.
  const isTyped = [line.product_discount, line.product_rate].some((figure) => typeof figure === 'string');
  // It was added before a customer with a discount was chosen.
  return !isTyped && isPriceOf(withoutDiscount(last)) ? priceInPlaceOf(line, withoutDiscount(batch), context) : undefined;
}

/** A distributor can type a discount and leave the rate as it is. */
const hasRateOf = ({ sale_transaction_rate }: LineForm, batch: StockBatch, { isRetail }: LineContext) =>
  !isRetail && readAmount(sale_transaction_rate) === readAmount(batch.batch_price_to_retailer);

/** What was typed for other figures is no reason to sell above the MRP. That includes GST, and a distributor's rate does not. */
function withinMrp(line: LineForm, context: LineContext): LineForm {
  const { batch_mrp, batch_gst_rate, batch_price_to_retailer, sale_transaction_rate } = line;
  const tax = context.isRetail ? 0 : readAmount(batch_gst_rate);
  const most = roundOffDecimals(readAmount(batch_mrp) / (1 + tax / 100));
  if (most === 0 || readAmount(sale_transaction_rate) <= most) return line;
  if (context.isRetail) return withDiscount(line, 0, context);
  return { ...line, sale_transaction_rate: Math.min(readAmount(batch_price_to_retailer) || most, most) };
}

/** A line with what was typed for `line`, whose MRP is another: a rate stays if it lies within this one, else its discount does. */
function withTypedPrice(other: LineForm, line: LineForm, context: LineContext): LineForm {
  const { batch_mrp } = other;
  const { product_rate: rate } = line;
  const isRateTyped = context.isRetail && typeof rate === 'string' && readAmount(rate) <= readAmount(batch_mrp);
  if (!isRateTyped) return withinMrp(withRateOfDiscount(other, context), context);
  return { ...other, ...withBillPartOf(line, withRate({ batch_mrp }, rate, context), context) };
}

/** The price of the line for the rest of its quantity, which comes from another batch. `rest` is that line without a price. */
export function withPriceOfRest(rest: LineForm, line: LineForm, batch: StockBatch, context: LineContext): LineForm {
  if (context.isLocked) return { ...rest, ...priceOf(batch, context) };
  const last = lastOfferOf(line, batch);
  const own = untypedPriceOf(line, last, batch, context);
  if (own) return { ...rest, ...own };
  const typed = { ...rest, ...priceFieldsOf(line) };
  if (hasRateOf(line, last, context)) typed.sale_transaction_rate = batch.batch_price_to_retailer;
  const isOtherMrp = readAmount(rest.batch_mrp) !== readAmount(line.batch_mrp);
  const priced = isOtherMrp ? withTypedPrice(typed, line, context) : withinMrp(typed, context);
  return context.isRangeHeld ? withinRange(priced, line, context) : priced;
}

/**
 * The line with new figures of its own batch, whose price it takes if it had the old one. What was typed stays: a scheme, a
 * discount, and a rate within the new MRP. A line that is on the bill (`isAdded`) gets no discount of a customer who was
 * chosen after it.
 */
export function withCorrected(line: LineForm, batch: StockBatch, context: LineContext, isAdded = false): LineForm {
  const last = lastOfferOf(line, batch);
  const { sale_transaction_item_discount } = isAdded ? batch : last;
  const isSchemeTyped = !isSame(schemeOf(line), schemeOf(last));
  // The next correction is compared with this one.
  const batches = line.batches?.map((one) => (one.batch_id === batch.batch_id ? { ...one, ...batch } : one));
  const corrected: LineForm = { ...line, ...batch, batches, ...priceFieldsOf(line), ...(isSchemeTyped && schemeOf(line)) };
  const own =
    untypedPriceOf(line, { ...last, sale_transaction_item_discount }, batch, context) ??
    // His own discount gives way where everybody pays less by now.
    (readAmount(last.sale_transaction_item_discount) > 0 ? untypedPriceOf(line, last, batch, context) : undefined);
  if (own) return { ...corrected, ...own };
  // Nobody may give this price again.
  if (context.isLocked && isBilled(line)) return line;
  if (hasRateOf(line, last, context)) return { ...corrected, sale_transaction_rate: batch.batch_price_to_retailer };
  return readAmount(line.batch_mrp) === readAmount(batch.batch_mrp) ? corrected : withTypedPrice(corrected, line, context);
}

/** An edited line with its product's batches as they are now. The list leaves out what is sold out. */
export function withStockOf(offered: StockBatch[], line: LineForm): LineForm {
  const batch = offered.find(({ batch_id }) => batch_id === line.batch_id);
  return { ...line, batches: offered, available_for_sale: batch ? batch.available_for_sale : 0 };
}

/**
 * The line after its batches were read again. A new one follows its own. One of a saved bill stays as it was billed, unless a
 * figure of its batch has changed since they were read for it before: the user has corrected that from here.
 */
export function withBatchesAgain(line: LineForm, offered: StockBatch[], context: LineContext): LineForm {
  const [last, batch] = [line.batches, offered].map((list) => list?.find(({ batch_id }) => batch_id === line.batch_id));
  if (!batch) return withStockOf(offered, line);
  const { batch_no, batch_expiry_date, is_expired } = batch;
  const stays = isBilled(line) && (!last || hasFiguresOf(last, batch));
  const next = stays ? { ...line, batch_no, batch_expiry_date, is_expired } : withCorrected(line, batch, context, true);
  return withStockOf(offered, next);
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

const figuresOf = ({ sale_transaction_rate, sale_transaction_item_discount, product_discount }: LineForm) => ({
  sale_transaction_rate,
  sale_transaction_item_discount,
  product_discount,
});
const priceFieldsOf = (line: LineForm) => ({ ...figuresOf(line), product_rate: line.product_rate });

/** The batches of a list with their schemes where a line carries them: in the batch, or in a record of its own. */
export function readSchemes(batches: StockBatch[], { amounts, settings }: LineContext) {
  let scheme: SaleScheme | undefined;
  const read = batches.map((batch) => {
    const { sale_scheme_qty = 0, sale_scheme_free_qty } = batch;
    if (!readAmount(sale_scheme_free_qty)) return batch;
    const percent = amounts.getSaleSchemePercentage(sale_scheme_qty, sale_scheme_free_qty);
    if (settings.add_scheme_wrt_sale_qty) {
      scheme = {
        temp_transaction_scheme: percent,
        temp_transaction_scheme_quantity: sale_scheme_qty,
        temp_transaction_scheme_free_quantity: sale_scheme_free_qty,
      };
      return batch;
    }
    return {
      ...batch,
      sale_scheme_quantity: sale_scheme_qty,
      sale_scheme_free_quantity: sale_scheme_free_qty,
      sale_scheme_percent: percent,
    };
  });
  return { batches: read, scheme };
}

export const hasScheme = (scheme: SaleScheme) => readAmount(scheme.temp_transaction_scheme_free_quantity) !== 0;

/** Whether free packs follow from the billed ones; `scheme` can be a line, too. */
export const isFollowed = (scheme: SaleScheme & Pick<SaleLine, 'sale_scheme_percent'>, { isRetail, settings }: SchemeContext) =>
  !isRetail && Boolean(settings.add_scheme_wrt_sale_qty) && hasScheme(scheme) && !hasOwnScheme(scheme);

/**
 * The billed and free packs that the scheme makes of the billed ones. A line whose own scheme lowers its price, from the time
 * before the settings let free packs follow, gets none on top.
 */
export function withSchemeQuantities(line: LineForm, scheme: SaleScheme, context: SchemeContext): LineForm {
  if (!isFollowed(scheme, context) || hasOwnScheme(line)) return line;
  const { qty, free_qty } = getQtyAndFreeQtyConsideringScheme<number | string>(
    line.sale_transaction_quantity ?? 0,
    line.sale_transaction_free_quantity ?? 0,
    scheme,
    context.settings,
  );
  return { ...line, sale_transaction_quantity: qty, sale_transaction_free_quantity: free_qty };
}

/** The packs that were typed: where only a part of a pack is free, the rest of it was billed on top. */
export const ownPacksOf = ({ sale_transaction_quantity, sale_transaction_free_quantity }: LineForm) => {
  const free = readAmount(sale_transaction_free_quantity);
  return Math.max(0, readAmount(sale_transaction_quantity) - (Math.ceil(free) - free));
};

const isWithin = (discount: number, range: DiscountRange) => {
  const most = readAmount(range.max_sale_discount);
  return discount >= readAmount(range.min_sale_discount) && (most === 0 || discount <= most);
};

/** The user has no say in the discount, or only one is possible. */
export function isDiscountHeld(line: LineForm, product: DiscountRange, { isRetail, isLocked }: LineContext) {
  const { min_sale_discount, max_sale_discount } = rangeOf(line, product);
  const isFixed = readAmount(min_sale_discount) !== 0 && readAmount(min_sale_discount) === readAmount(max_sale_discount);
  return Boolean(isLocked) || (isRetail && isFixed);
}

/** For a discount that the user cannot change: outside of its range it could never be billed. */
export function withinRange(line: LineForm, product: DiscountRange, context: LineContext): LineForm {
  const range = rangeOf(line, product);
  const discount = readDecimal(line.sale_transaction_item_discount);
  if (Number.isNaN(discount)) return line;
  const most = readAmount(range.max_sale_discount) || 100;
  const nearest = Math.min(Math.max(discount, readAmount(range.min_sale_discount)), most);
  return nearest === discount ? line : withDiscount(line, nearest, context);
}

/** The same beneath a bill discount, which goes beyond the range where the user may ignore that. */
export function withOwnWithinRange(line: LineForm, product: DiscountRange, context: LineContext): LineForm {
  if (context.isRangeHeld) return withinRange(line, product, context);
  const { product_discount } = line;
  const own = withinRange({ ...line, sale_transaction_item_discount: product_discount }, product, context);
  return own.product_discount === product_discount ? line : { ...line, ...withBillPartOf(line, own, context) };
}

/** A distributor's discount in rupees becomes what it is in percent. */
export const inPercent = (line: LineForm, type: DiscountType, { isRetail, amounts }: LineContext): LineForm =>
  isRetail || type === DiscountType.percent
    ? line
    : { ...line, ...discountOf(amounts.productDiscountPercentage(line, line.sale_transaction_item_discount)) };

/** Unlike the reading of amounts, this one does not take "1.2.3" for 1.2. */
const readQuantity = (typed: Amount) => (typed === '' || typed == null ? 0 : Number(typed));

const quantityNames = (isRetail: boolean) =>
  isRetail
    ? (['qty_packs', 'qty_units'] as const)
    : (['sale_transaction_quantity', 'sale_transaction_free_quantity'] as const);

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

/** The quantities typed so far, for a line that is made anew. */
export const quantitiesOf = (line: LineForm, { isRetail }: LineContext): Partial<LineForm> =>
  Object.fromEntries(quantityNames(isRetail).map((name) => [name, line[name]]));

/**
 * The line instead of `old`. Money of what was billed keeps the pack size of then; loose units that are typed since are parts
 * of a pack as it is now.
 */
export function withLooseUnits<Line extends LineForm>(line: Line, old: Partial<SaleLine>): Line {
  const hasUnitsOf = ({ qty_units }: Partial<SaleLine>) => readAmount(line.qty_units) === readAmount(qty_units);
  const billed = isBilled(line) ? line.billed : undefined;
  if (billed && hasUnitsOf(billed)) return { ...line, batch_primary_pack: billed.batch_primary_pack };
  return hasUnitsOf(old) ? line : { ...line, batch_primary_pack: packOf(line) };
}

/** Loose units that fill a pack become one; but not at the price of a pack that had another size when it was billed. */
export function inWholePacks(line: LineForm, context: LineContext): LineForm {
  const pack = packOf(line);
  const wasCorrected = pack !== (readAmount(line.batch_primary_pack) || 1);
  // What other lines take can leave packs and less than no units.
  if (!context.isRetail || (wasCorrected && readAmount(line.qty_units) >= 0)) return line;
  const units = takenBy([line], pack, context);
  return { ...line, qty_packs: Math.floor(units / pack), qty_units: units % pack };
}

/** Why the line cannot be billed; nothing if it can. The quantities are numbers and the discount is in percent. */
export function refusalOf(line: LineForm, product: DiscountRange, context: LineContext): string | undefined {
  const { isRetail, isRangeHeld } = context;
  const [first, second] = quantityNames(isRetail).map((name) => line[name] as number);
  if (!line.medicine_id) return 'Please fill Product Name';
  if (!line.batch_no || !line.batch_id) return 'Please fill Batch No';
  if (!line.hsn_code) return 'Please fill HSN Code';
  if (!readAmount(line.batch_mrp)) return 'Please fill MRP';
  if (!readAmount(line.sale_transaction_rate) && (isRetail || first > 0)) return 'Please fill Sale Rate';

  const range = rangeOf(line, product);
  const [least, most] = [readAmount(range.min_sale_discount), readAmount(range.max_sale_discount)];
  const given = line.sale_transaction_item_discount;
  const discount = readAmount(given);
  // A rate at the limit is rounded, and its discount can lie a trace beyond.
  const nearest = withinRange(line, product, context);
  const hasRateOfNearest = isRetail && readAmount(nearest.sale_transaction_rate) === readAmount(line.sale_transaction_rate);
  const isOutside = given != null && isRangeHeld && !isWithin(discount, range) && !hasRateOfNearest;
  if (isOutside || discount > 100) {
    return `You can add discount value between range ${least} to ${discount > 100 ? most || 100 : most}`;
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
