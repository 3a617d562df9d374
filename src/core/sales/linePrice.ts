import type { StockBatch } from '@/api/stock';
import { readAmount, roundOffDecimals, type Amount } from '@/core/values/money';
import { hasOwnScheme } from '@/core/values/scheme';
import type { SaleLine, TypedFigures } from '@/store/addSale';

import type { LineContext } from './lineContext';
import { saleRateOf } from './saleRate';

/** A line in the making, too: what it lacks is not known yet. */
type Line = Partial<SaleLine>;

/** A line of a saved bill keeps its price and the figures of its batch, whoever buys, until another batch is chosen for it. */
export const isSaved = ({ saved_discount }: Line) => saved_discount !== undefined;

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

const rateOf = ({ batch_mrp }: Line, sale_transaction_item_discount: Amount, { amounts }: LineContext) =>
  amounts.productGetSaleRateFromDiscount({ batch_mrp, sale_transaction_item_discount });
const discountOf = ({ batch_mrp }: Line, sale_transaction_rate: Amount, { amounts }: LineContext) =>
  amounts.productGetDiscountFromSaleRate({ batch_mrp, sale_transaction_rate });

/** A retailer's rate and discount follow each other. */
const inBoth = (line: Line, { rate, discount }: TypedFigures, context: LineContext): TypedFigures => ({
  rate: rate ?? rateOf(line, discount, context),
  discount: discount ?? discountOf(line, rate, context),
});

/** For what a pack is sold unless somebody types something else. */
function offeredTerms(line: Line, context: LineContext): TypedFigures {
  const { offered_discount, batch_price_to_retailer } = line;
  const discount = offered_discount || offered_discount === 0 ? offered_discount : undefined;
  if (!context.isRetail) return { rate: batch_price_to_retailer, discount };
  const least = readAmount(line.min_sale_discount);
  if (least !== 0 && least === readAmount(line.max_sale_discount)) return inBoth(line, { discount: least }, context);
  if (discount !== undefined) return inBoth(line, { discount }, context);
  // A batch can come with a fraction of a paisa.
  return inBoth(line, { rate: roundOffDecimals(saleRateOf(line)) }, context);
}

/** The price of a pack without a bill discount. */
function ownPrice(line: Line, typed: TypedFigures, context: LineContext): TypedFigures {
  const offered = offeredTerms(line, context);
  if (!context.isRetail) return { rate: typed.rate ?? offered.rate, discount: typed.discount ?? offered.discount };
  return typed.rate === undefined && typed.discount === undefined ? offered : inBoth(line, typed, context);
}

/** A scheme lowers the price, unless free packs follow from the billed ones. A line that has such a price keeps to that kind. */
function pricedScheme(line: Line, typed: TypedFigures, { amounts, settings }: LineContext) {
  const { sale_scheme_qty: sale_scheme_quantity = 0, sale_scheme_free_qty: sale_scheme_free_quantity } = line;
  const isOffered = readAmount(sale_scheme_free_quantity) !== 0 && (!settings.add_scheme_wrt_sale_qty || hasOwnScheme(line));
  const scheme = typed.scheme ?? (isOffered ? { sale_scheme_quantity, sale_scheme_free_quantity } : {});
  return {
    sale_scheme_quantity: scheme.sale_scheme_quantity,
    sale_scheme_free_quantity: scheme.sale_scheme_free_quantity,
    sale_scheme_percent:
      amounts.getSaleSchemePercentage(scheme.sale_scheme_quantity, scheme.sale_scheme_free_quantity) || undefined,
  };
}

/** What was typed. All figures of a line that does not say so are its own: of a saved bill, or of an older draft. */
export const typedOf = ({ typed, ...line }: Line): TypedFigures =>
  typed ?? {
    rate: line.sale_transaction_rate,
    discount: line.sale_transaction_item_discount,
    scheme: { sale_scheme_quantity: line.sale_scheme_quantity, sale_scheme_free_quantity: line.sale_scheme_free_quantity },
    free: true,
  };

/**
 * The line with its price, which follows from its offer, what was typed and the bill discount, and from nothing else. Whoever
 * changes one of them ends here. Only a line of a saved bill comes with its own figures (`savedSale`), and `addUpdateProduct` gives a
 * distributor's scanned line its rate by the same rule.
 */
export function priced<Priced extends Line>(line: Priced, context: LineContext, bill_discount = line.bill_discount): Priced {
  const { isRetail, isLocked, isRangeHeld } = context;
  let typed = typedOf(line);
  // Where discounts are locked, those given before are given up, but for what was billed.
  if (isLocked && !isSaved(line)) {
    typed = { ...typed, discount: undefined, ...(isRetail && { rate: undefined }) };
    bill_discount = undefined;
  }
  const own = ownPrice(line, typed, context);
  const given = readAmount(own.discount);
  let discount = given;
  if (bill_discount !== undefined) {
    const least = isRangeHeld ? readAmount(line.min_sale_discount) : 0;
    const most = (isRangeHeld && readAmount(line.max_sale_discount)) || 100;
    discount = roundOffDecimals(within(within(given + bill_discount, least, Math.max(most, given)), 0, 100), 8);
  }
  const isOwn = discount === given;
  return {
    ...line,
    typed,
    bill_discount,
    sale_transaction_rate: isOwn || !isRetail ? own.rate : rateOf(line, discount, context),
    sale_transaction_item_discount: isOwn ? own.discount : discount,
    product_discount: own.discount,
    ...pricedScheme(line, typed, context),
  };
}

/** The line after some figures were typed: a discount, also one that follows, takes the place of a bill discount. */
export const withTyped = <Typed extends Line>(line: Typed, figures: TypedFigures, context: LineContext): Typed =>
  priced(
    { ...line, ...('discount' in figures && { bill_discount: undefined }), typed: { ...typedOf(line), ...figures } },
    context,
  );
/** A retailer's rate and discount each take the place of the other. */
export const withRate = <Typed extends Line>(line: Typed, rate: Amount, context: LineContext) =>
  withTyped(line, context.isRetail ? { rate, discount: undefined } : { rate }, context);
export const withDiscount = <Typed extends Line>(line: Typed, discount: Amount, context: LineContext) =>
  withTyped(line, context.isRetail ? { rate: undefined, discount } : { discount }, context);

/**
 * Between which discounts the seller may choose, and the nearest one that he may give in the place of the line's. What the shop
 * asks by itself, and what a saved bill has given, is nobody's gift.
 */
export function discountLimits(line: Line, context: LineContext) {
  const offered = priced({ ...line, typed: {}, bill_discount: undefined }, context);
  const usual = readAmount(offered.sale_transaction_item_discount);
  const least = readAmount(line.min_sale_discount);
  const most = line.max_sale_discount && Math.max(readAmount(line.max_sale_discount), usual);
  const given = readAmount(line.sale_transaction_item_discount);
  const nearest = within(given, context.isRangeHeld ? least : -Infinity, (context.isRangeHeld && readAmount(most)) || 100);
  // A rate at the limit is rounded, and its discount can lie a trace beyond. So can one that was typed in rupees.
  const isAtLimit = context.isRetail
    ? rateOf(line, nearest, context) === readAmount(line.sale_transaction_rate)
    : roundOffDecimals(given) === nearest;
  const isSpared = [usual, line.saved_discount].includes(given);
  return { least, most: readAmount(most), nearest: isSpared || isAtLimit ? given : nearest };
}

/** The line with a discount that its seller may give: the present one can be somebody else's, or of another batch. */
export function withinLimits<Limited extends Line>(line: Limited, context: LineContext): Limited {
  const { nearest: discount } = discountLimits(line, context);
  if (discount === readAmount(line.sale_transaction_item_discount)) return line;
  return priced({ ...line, typed: { ...line.typed, ...(context.isRetail && { rate: undefined }), discount } }, context);
}

export const quantitiesOf = ({ qty_packs, qty_units, sale_transaction_quantity, sale_transaction_free_quantity }: Line) => ({
  qty_packs,
  qty_units,
  sale_transaction_quantity,
  sale_transaction_free_quantity,
});

/** A line of a saved bill has all its figures, typed or not: another discount than the saved one was typed since. */
function typedDiscountOf(line: Line) {
  const { discount } = typedOf(line);
  return readAmount(discount) === line.saved_discount ? undefined : discount;
}
function isRateTyped(line: Line) {
  const { rate } = typedOf(line);
  return rate !== undefined && readAmount(rate) !== line.saved_rate;
}

const packSize = ({ batch_primary_pack }: Line) => readAmount(batch_primary_pack) || 1;

/**
 * What counts of a line's figures for `other`, its batch as it is now or another one. A line on the bill takes its discount in percent to
 * another batch, and has the price of that. On one that is being added stays what was typed, but for a rate above a lower MRP, or for a
 * pack of another size.
 */
function takenAlong(line: Line, other: Line, isMoved: boolean, { isRetail }: LineContext): TypedFigures {
  const { rate, ...own } = typedOf(line);
  const { discount, ...typed }: TypedFigures = isSaved(line) ? { discount: typedDiscountOf(line), free: own.free } : own;
  const price = readAmount(rate) * (isRetail ? 1 : 1 + readAmount(other.batch_gst_rate) / 100);
  const mrp = readAmount(other.batch_mrp);
  const isTooDear = mrp < readAmount(line.batch_mrp) && price > mrp;
  const isOfOtherPacks = rate !== undefined && other.batch_id !== line.batch_id && packSize(other) !== packSize(line);
  if (!isMoved && !isTooDear && !isOfOtherPacks) return typedOf(line);
  return { ...typed, discount: discount ?? (Math.max(0, readAmount(line.product_discount)) || undefined) };
}

/** The line as it is offered from that batch. `isMoved` says that it is on the bill already, out of another one. */
export function withOffer<Offered extends Line>(
  line: Offered,
  batch: StockBatch,
  context: LineContext,
  isMoved = false,
): Offered {
  const { sale_transaction_item_discount: offered_discount, ...figures } = batch;
  // Where there is none it can be left out.
  const { sale_scheme_qty = line.sale_scheme_qty, sale_scheme_free_qty } = figures;
  const isFollowing = !context.isRetail && context.settings.add_scheme_wrt_sale_qty;
  const offered = {
    ...line,
    ...figures,
    sale_scheme_free_qty,
    temp_transaction_scheme_quantity: isFollowing ? sale_scheme_qty : undefined,
    temp_transaction_scheme_free_quantity: isFollowing ? sale_scheme_free_qty : undefined,
    // A scanned batch comes with a quantity of its own.
    ...quantitiesOf(line),
    ...((isMoved || line.batch_id !== batch.batch_id) && {
      saved_discount: undefined,
      saved_rate: undefined,
      sale_line_id: undefined,
    }),
    offered_discount,
    typed: takenAlong(line, { ...line, ...figures }, isMoved, context),
  };
  // What is typed stays until the line is billed: how many percent some rupees are, and whether they may be given, is known only then.
  const isTyped = typedDiscountOf(line) !== undefined || isRateTyped(line);
  return isTyped ? priced(offered, context) : withinLimits(priced(offered, context), context);
}

/**
 * What holds for all packs of a line, out of whichever batches they come: what was typed. A saved line does not say whether that came with
 * its batch: there it is what was typed since, and what the batch is not offered for today.
 */
export function agreedOn(line: Line, context: LineContext): TypedFigures {
  const typed = typedOf(line);
  if (!isSaved(line)) return typed;
  const { rate, discount, scheme, free } = typed;
  const bare = {
    ...line,
    typed: {},
    saved_discount: undefined,
    bill_discount: undefined,
    sale_transaction_item_discount: undefined,
  };
  const own = line.batches?.find(({ batch_id }) => batch_id === line.batch_id);
  const offered = withOffer(bare, own ?? bare, context);
  const isAgreed = (name: 'sale_transaction_rate' | 'product_discount' | 'sale_scheme_percent') =>
    readAmount(line[name]) !== readAmount(offered[name]);
  // A retailer's rate follows from the discount, unless it was typed in its place.
  const isOwnRate = context.isRetail ? discount === undefined : isRateTyped(line) || isAgreed('sale_transaction_rate');
  return {
    rate: isOwnRate ? rate : undefined,
    discount: typedDiscountOf(line) ?? (isAgreed('product_discount') ? discount : undefined),
    scheme: isAgreed('sale_scheme_percent') ? scheme : undefined,
    free,
  };
}

/** What a line is billed with of its batch. */
const BATCH = ['batch_mrp', 'batch_gst_rate', 'hsn_code_id', 'batch_primary_pack'] as const;
export const areBilledAlike = (one: StockBatch, other: StockBatch) =>
  BATCH.every((name) => (one[name] || 0) === (other[name] || 0));

/** Whether the lines agree in every figure. What they carry beside their own is read anew where it is needed. */
export const areSame = (one: Line, other: Line) =>
  Boolean(one.typed?.free) === Boolean(other.typed?.free) &&
  (Object.keys({ ...one, ...other }) as (keyof SaleLine)[]).every(
    (name) => typeof (other[name] ?? one[name]) === 'object' || (one[name] || 0) === (other[name] || 0),
  );
