import type { StockBatch } from '@/api/stock';
import { readAmount, roundOffDecimals, type Amount } from '@/core/values/money';
import { hasOwnScheme } from '@/core/values/scheme';
import type { SaleLine, TypedFigures } from '@/store/addSale';

import type { LineContext } from './lineContext';

/** A line in the making, too: what it lacks is not known yet. */
type Line = Partial<SaleLine>;

/** A line of a saved bill stays as it was billed. */
export const isBilled = ({ sale_line_id }: Line) => sale_line_id !== undefined;

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

const rateOf = ({ batch_mrp }: Line, sale_transaction_item_discount: Amount, { amounts }: LineContext) =>
  amounts.productGetSaleRateFromDiscount({ batch_mrp, sale_transaction_item_discount });
const discountOf = ({ batch_mrp }: Line, sale_transaction_rate: Amount, { amounts }: LineContext) =>
  amounts.productGetDiscountFromSaleRate({ batch_mrp, sale_transaction_rate });

/** For what the line is sold unless somebody types something else. For a retailer a discount comes before a rate. */
function offeredTerms(line: Line, context: LineContext): TypedFigures {
  const { isRetail, isLocked } = context;
  const { offered_discount, batch_sale_rate, batch_mrp, batch_price_to_retailer } = line;
  // A batch can come with a fraction of a paisa.
  const rate = isRetail ? roundOffDecimals(readAmount(batch_sale_rate) || readAmount(batch_mrp)) : batch_price_to_retailer;
  const discount = offered_discount || offered_discount === 0 ? offered_discount : undefined;
  const [least, most] = [readAmount(line.min_sale_discount), readAmount(line.max_sale_discount)];
  const isBelowLeast = () => {
    const given = isRetail ? (discount ?? discountOf(line, rate, context)) : discount;
    return given !== undefined && readAmount(given) < least;
  };
  // Some products have one discount only. And who may change none gives the least there is.
  const isLeast = (isRetail && least !== 0 && least === most) || (isLocked && isBelowLeast());
  return { rate, discount: isLeast ? least : discount };
}

/** The price of a pack without a bill discount. A retailer's rate and discount follow each other. */
function ownPrice(line: Line, typed: TypedFigures, context: LineContext): TypedFigures {
  const offered = offeredTerms(line, context);
  if (!context.isRetail) return { rate: typed.rate ?? offered.rate, discount: typed.discount ?? offered.discount };
  const { rate, discount } = typed.rate === undefined && typed.discount === undefined ? offered : typed;
  return discount === undefined ? { rate, discount: discountOf(line, rate, context) } : { rate: rateOf(line, discount, context), discount };
}

/** A scheme lowers the price, unless free packs follow from the billed ones. A line that has such a price keeps to that kind. */
function schemeOf(line: Line, typed: TypedFigures, { amounts, settings }: LineContext) {
  const { sale_scheme_qty: sale_scheme_quantity = 0, sale_scheme_free_qty: sale_scheme_free_quantity } = line;
  const isOffered = readAmount(sale_scheme_free_quantity) !== 0 && (!settings.add_scheme_wrt_sale_qty || hasOwnScheme(line));
  const scheme = typed.scheme ?? (isOffered ? { sale_scheme_quantity, sale_scheme_free_quantity } : {});
  return {
    sale_scheme_quantity: scheme.sale_scheme_quantity,
    sale_scheme_free_quantity: scheme.sale_scheme_free_quantity,
    sale_scheme_percent: amounts.getSaleSchemePercentage(scheme.sale_scheme_quantity, scheme.sale_scheme_free_quantity) || undefined,
  };
}

/** Whether somebody had a say in its price. */
export const hasSay = ({ typed = {}, bill_discount }: Line) =>
  [typed.rate, typed.discount, typed.scheme, bill_discount].some((figure) => figure !== undefined);

/**
 * The line with its price, which follows from its offer, what was typed and the bill discount, and from nothing else. Whoever
 * changes one of them ends here, and nobody else writes these figures.
 */
export function priced<Priced extends Line>(line: Priced, context: LineContext, bill_discount = line.bill_discount): Priced {
  const { isRetail, isLocked, isRangeHeld } = context;
  const typed = typedOf(line, context);
  // Who has no say sells for what is offered, or what was billed. What was given before is given up with that.
  if (isLocked && !isBilled(line) && hasSay({ typed, bill_discount })) {
    return priced({ ...line, typed: { free: typed.free }, bill_discount: undefined }, context);
  }
  const own = ownPrice(line, typed, context);
  const given = readAmount(own.discount);
  let discount = given;
  if (bill_discount !== undefined) {
    const least = isRangeHeld ? readAmount(line.min_sale_discount) : 0;
    const most = (isRangeHeld && readAmount(line.max_sale_discount)) || 100;
    discount = roundOffDecimals(within(within(given + bill_discount, least, Math.max(most, given)), 0, 100), 6);
  }
  const isOwn = discount === given;
  return {
    ...line,
    typed,
    bill_discount,
    sale_transaction_rate: isOwn || !isRetail ? own.rate : rateOf(line, discount, context),
    sale_transaction_item_discount: isOwn ? own.discount : discount,
    product_discount: own.discount,
    ...schemeOf(line, typed, context),
  };
}

const asOffered = (line: Line, context: LineContext) => priced({ ...line, typed: {}, bill_discount: undefined }, context);

/** What was typed. A saved line does not say so, nor one of an older draft: whatever differs there from its offer was. */
export function typedOf(line: Line, context: LineContext): TypedFigures {
  if (line.typed) return line.typed;
  const { sale_transaction_rate, sale_transaction_item_discount, sale_scheme_quantity, sale_scheme_free_quantity } = line;
  const offered = asOffered(line, context);
  const differs = (name: 'sale_transaction_rate' | 'sale_transaction_item_discount' | 'sale_scheme_percent') =>
    readAmount(line[name]) !== readAmount(offered[name]);
  const isOtherRate = differs('sale_transaction_rate');
  // A retailer's rate follows from his discount, unless that is the rounded one of a typed rate.
  const follows = context.isRetail && rateOf(line, sale_transaction_item_discount, context) === readAmount(sale_transaction_rate);
  const isDiscountTyped = context.isRetail ? isOtherRate && follows : differs('sale_transaction_item_discount');
  return {
    rate: isOtherRate && !follows ? sale_transaction_rate : undefined,
    discount: isDiscountTyped ? sale_transaction_item_discount : undefined,
    scheme: differs('sale_scheme_percent') ? { sale_scheme_quantity, sale_scheme_free_quantity } : undefined,
  };
}

/** The line after some figures were typed: a discount, also one that follows, takes the place of a bill discount. */
export const withTyped = <Typed extends Line>(line: Typed, figures: TypedFigures, context: LineContext): Typed =>
  priced(
    {
      ...line,
      typed: { ...typedOf(line, context), ...figures },
      bill_discount: 'discount' in figures ? undefined : line.bill_discount,
    },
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
  const usual = readAmount((line.billed ?? asOffered(line, context)).sale_transaction_item_discount);
  const least = readAmount(line.min_sale_discount);
  const most = line.max_sale_discount && Math.max(readAmount(line.max_sale_discount), usual);
  const given = readAmount(line.sale_transaction_item_discount);
  const nearest = within(given, context.isRangeHeld ? least : -Infinity, (context.isRangeHeld && readAmount(most)) || 100);
  // A rate at the limit is rounded, and its discount can lie a trace beyond.
  const isAtLimit = context.isRetail && rateOf(line, nearest, context) === readAmount(line.sale_transaction_rate);
  return { least, most: readAmount(most), nearest: given === usual || isAtLimit ? given : nearest };
}

/** What was typed for other figures is no reason to sell above the MRP, nor to give more than the seller may. */
function typedFor(line: Line, former: Line, context: LineContext): TypedFigures {
  const { isRetail } = context;
  const mrp = readAmount(line.batch_mrp);
  // It includes GST, and a distributor's rate does not.
  const most = isRetail ? mrp : roundOffDecimals(mrp / (1 + readAmount(line.batch_gst_rate) / 100));
  const typed = { ...line.typed };
  if (most > 0 && readAmount(typed.rate) > most) {
    typed.rate = !isRetail && readAmount(line.batch_price_to_retailer) > most ? most : undefined;
    if (isRetail) typed.discount = Math.max(0, readAmount(former.product_discount));
  }
  const now = priced({ ...line, typed }, context);
  const { nearest } = discountLimits(now, context);
  if (nearest === readAmount(now.sale_transaction_item_discount)) return typed;
  return isRetail ? { scheme: typed.scheme, free: typed.free, discount: nearest } : { ...typed, discount: nearest };
}

export const quantitiesOf = ({ qty_packs, qty_units, sale_transaction_quantity, sale_transaction_free_quantity }: Line) => ({
  qty_packs, qty_units, sale_transaction_quantity, sale_transaction_free_quantity,
});

/** The line as it is offered from that batch, which can be another one. What was typed stays. */
export function withOffer<Offered extends Line>(line: Offered, batch: StockBatch, context: LineContext): Offered {
  const { sale_transaction_item_discount: offered_discount, ...figures } = batch;
  const isOther = line.batch_id !== batch.batch_id;
  const offered = {
    ...line,
    ...(isOther && { sale_line_id: undefined, billed: undefined }),
    ...figures,
    // Where there is none it can be left out.
    sale_scheme_free_qty: figures.sale_scheme_free_qty,
    // A scanned batch comes with a quantity of its own.
    ...quantitiesOf(line),
    offered_discount,
    typed: typedOf(line, context),
  };
  const isSame = !isOther && readAmount(line.batch_mrp) === readAmount(batch.batch_mrp);
  return priced(isSame ? offered : { ...offered, typed: typedFor(offered, line, context) }, context);
}

/** What a line is billed with of its batch. */
const BATCH = [
  'batch_mrp', 'batch_sale_rate', 'batch_price_to_retailer', 'batch_gst_rate', 'hsn_code_id', 'batch_primary_pack',
] as const;
const LINE = [
  ...BATCH, 'batch_expiry_date', 'offered_discount', 'min_sale_discount', 'max_sale_discount',
  'sale_transaction_rate', 'sale_transaction_item_discount', 'sale_scheme_percent',
] as const;
const agree = (names: readonly (keyof SaleLine | keyof StockBatch)[]) => (one: Line & StockBatch, other: Line & StockBatch) =>
  names.every((name) => (one[name] || 0) === (other[name] || 0));
export const areBilledAlike = agree(BATCH);
export const areSame = agree(LINE);

/** The lines with what their batches are offered for now. Those of a saved bill stay as they were billed. */
export const withOffers = (lines: SaleLine[], batches: StockBatch[], context: LineContext) =>
  lines.map((line) => {
    const batch = batches.find(({ batch_id }) => batch_id === line.batch_id);
    if (!batch || isBilled(line)) return line;
    const offered = withOffer(line, batch, context);
    return areSame(line, offered) ? line : offered;
  });
