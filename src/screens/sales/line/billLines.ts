import type { BatchShare } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { agreedOn, priced, quantitiesOf, withinLimits, withOffer } from '@/core/sales/linePrice';
import { INR, readAmount, roundOffDecimals } from '@/core/values/money';
import { hasOwnScheme } from '@/core/values/scheme';
import type { SaleLine } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { withFreePacks, withFreePacksMoved, withOwnFreePacks } from './freePacks';
import { fits, inWholePacks, packOf, stockForLine, withLooseUnits, withoutTaken, type LineForm } from './saleLine';

const isOf = (batch_id: Identifier | undefined) => (line: { batch_id?: Identifier }) => line.batch_id === batch_id;

/** Somebody else has sold its batch since, and the bill was refused for that. */
const isSoldOut = (line: SaleLine, context: LineContext) => line.available_for_sale != null && !fits(line, [], context);

/**
 * Which lines give way to `line`: the one being edited, or else all of its product, as what is typed is the new quantity of that.
 * Another batch than theirs stands beside them, unless it has only loose units for the packs that are typed, or comes for one
 * that is sold out.
 */
export function givingWay(lines: SaleLine[], line: LineForm, editedIndex: number | undefined, context: LineContext) {
  if (editedIndex !== undefined) return lines.slice(editedIndex, editedIndex + 1);
  const isShort = readAmount(line.qty_packs) > 0 && !fits(line, [], context);
  const hasOnlyUnits = isShort && !stockForLine(line, context).number_of_packs;
  const ofProduct = lines.filter(({ stock_id }) => stock_id === line.stock_id);
  const isReplacing = ofProduct.some((old) => isOf(line.batch_id)(old) || isSoldOut(old, context));
  return isReplacing || hasOnlyUnits ? ofProduct : [];
}

/** The prices and schemes of a distributor's lines, where one is agreed: its batch does not come with it, and a new line is without. */
function agreedText(lines: SaleLine[], context: LineContext) {
  const listed = (name: 'sale_transaction_rate' | 'sale_scheme_percent', textOf: (line: SaleLine) => string | undefined) => {
    const offered = (line: SaleLine) => priced({ ...line, typed: {} }, context)[name];
    const isAgreed = lines.some((line) => readAmount(line[name]) !== readAmount(offered(line)));
    return isAgreed ? [...new Set(lines.flatMap((line) => textOf(line) ?? []))].join(' and ') : '';
  };
  const rates = listed('sale_transaction_rate', (line) => INR(line.sale_transaction_rate));
  const schemes = listed('sale_scheme_percent', (line) =>
    hasOwnScheme(line) ? `${line.sale_scheme_quantity} + ${line.sale_scheme_free_quantity}` : undefined,
  );
  return `${rates && ` at ${rates}`}${schemes && `, scheme ${schemes}`}`;
}

/**
 * What is said of the product's lines before a new one is added: they give way to it, or it comes beside them. Until its quantity
 * is typed that counts as packs.
 */
export function replacedText(lines: SaleLine[], line: LineForm, context: LineContext) {
  const billed = lines.filter(({ stock_id }) => stock_id === line.stock_id);
  if (billed.length === 0) return undefined;
  const isTyped = readAmount(line.qty_packs) > 0 || readAmount(line.qty_units) > 0;
  const isReplaced = givingWay(lines, isTyped ? line : { ...line, qty_packs: 1 }, undefined, context).length > 0;
  const free = billed.reduce((sum, old) => sum + readAmount(old.sale_transaction_free_quantity), 0);
  const discounts = billed.map((old) => roundOffDecimals(readAmount(old.sale_transaction_item_discount)));
  const most = Math.max(...discounts);
  const isSame = discounts.every((discount) => discount === most);
  const quantity = [context.amounts.addSaleQuantityString(billed), free > 0 && `${free} free`].filter(Boolean).join(', ');
  const agreed = context.isRetail ? '' : agreedText(billed, context);
  const off = most > 0 ? `, ${isSame ? '' : 'up to '}${most} % off` : '';
  const place = `takes ${/^1 \w+$/.test(quantity) ? 'its' : 'their'} place`;
  return `On this bill: ${quantity}${agreed}${off}. What you add ${isReplaced ? place : 'comes on top'}.`;
}

/** What stays on the bill when `line` comes, each in its place. */
function linesBeside(lines: SaleLine[], line: LineForm, editedIndex: number | undefined, context: LineContext) {
  const replaced = givingWay(lines, line, editedIndex, context);
  return lines.map((old) => (replaced.includes(old) ? undefined : old));
}

/** The same for a quantity that is spread over batches, with the line as it is asked for. */
export const toSpread = (lines: SaleLine[], line: LineForm, editedIndex: number | undefined, context: LineContext) =>
  withFreePacksMoved(line, linesBeside(lines, line, editedIndex, context), context);

/** The line as the bill will hold it: the free packs of a product are worked out for all its lines together. */
export function asBilled(lines: SaleLine[], line: LineForm, editedIndex: number | undefined, context: LineContext): LineForm {
  const beside = linesBeside(lines, line, editedIndex, context).filter((other) => other !== undefined);
  return fits(line, beside, context)
    ? withOwnFreePacks([...beside, line as SaleLine], beside.length, line as SaleLine, context)
    : toSpread(lines, line, editedIndex, context).line;
}

/** The lines with another one in that place, or with none. */
export function withLineAt(lines: SaleLine[], index: number, line: SaleLine | undefined, context: LineContext): SaleLine[] {
  if (!(index in lines)) return lines;
  const after = lines.flatMap((old, at) => (at === index ? (line ?? []) : old));
  return withFreePacks(after, line ?? lines[index], context);
}

/** Adds the line, or puts it in the first place of those that give way to it. */
export function addLine(lines: SaleLine[], line: LineForm, context: LineContext): SaleLine[] {
  const beside = linesBeside(lines, line, undefined, context);
  const at = beside.indexOf(undefined);
  const added = (at < 0 ? inWholePacks(line, context) : line) as SaleLine;
  const after = beside.flatMap((other, index) => (index === at ? added : (other ?? [])));
  return withFreePacks(at < 0 ? [...lines, added] : after, added, context);
}

/** Puts the changed line in the place from which it came. */
export const replaceLine = (lines: SaleLine[], index: number, line: LineForm, context: LineContext) =>
  withLineAt(lines, index, inWholePacks(withLooseUnits(line, lines[index]), context) as SaleLine, context);

/** An allocated batch brings its quantity, but not always its product and price. A line of that batch keeps its own. */
export function allocatedLine(batch: BatchShare, base: LineForm, context: LineContext): LineForm {
  const known = base.batches?.find(isOf(batch.batch_id));
  const agreed = { ...base, typed: agreedOn(base, context), saved_discount: undefined };
  const line = isOf(base.batch_id)(batch) ? base : withinLimits(withOffer(agreed, { ...known, ...batch }, context), context);
  return { ...line, ...quantitiesOf(batch) };
}

const PRICE = ['sale_transaction_rate', 'sale_transaction_item_discount', 'sale_scheme_percent'] as const;
const costsAs = (one: LineForm) => (other: LineForm) => PRICE.every((name) => readAmount(one[name]) === readAmount(other[name]));

type Allocation = [
  lines: SaleLine[],
  batches: BatchShare[],
  line: LineForm,
  editedIndex: number | undefined,
  context: LineContext,
];

/**
 * Bills the batches over which a quantity was spread, at first in the places that are free. Each comes with all that the bill takes of
 * it then. What `line` takes costs what was agreed on that, `own`: it joins another line of its batch only where that costs the same.
 */
function allocate(...[lines, batches, line, editedIndex, context]: Allocation) {
  const { others: written } = toSpread(lines, line, editedIndex, context);
  const own: LineForm[] = [];
  for (const batch of batches) {
    const ofBatch = written.filter((other) => other !== undefined).filter(isOf(batch.batch_id));
    const taken = withoutTaken(allocatedLine(batch, line, context), ofBatch, context);
    own.push(taken);
    const joined = isOf(line.batch_id)(batch) ? undefined : ofBatch.find(costsAs(taken));
    const others = ofBatch.filter((other) => other !== joined);
    const share = joined ? withoutTaken({ ...joined, ...quantitiesOf(batch) }, others, context) : taken;
    // It comes in packs as they are now.
    const billed = inWholePacks({ ...share, batch_primary_pack: packOf(share) }, context) as SaleLine;
    const place = written.indexOf(joined);
    written[place < 0 ? written.length : place] = billed;
  }
  return { lines: written.filter((other) => other !== undefined), own };
}

export const addAllocated = (...allocation: Allocation) => allocate(...allocation).lines;
/** What of it is billed for the line itself. */
export const allocatedTo = (...allocation: Allocation) => allocate(...allocation).own;
