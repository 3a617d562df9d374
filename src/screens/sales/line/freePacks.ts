import { readAmount, roundOffDecimals } from '@/core/values/money';
import { getQtyAndFreeQtyConsideringScheme, hasOwnScheme } from '@/core/values/scheme';
import type { SaleLine } from '@/store/addSale';

import { hasScheme, isFollowed, ownPacksOf, type LineForm, type SchemeContext } from './saleLine';

type Figure = (line: LineForm) => number;
const billedOf: Figure = ({ sale_transaction_quantity }) => readAmount(sale_transaction_quantity);
const freeOf: Figure = ({ sale_transaction_free_quantity }) => readAmount(sale_transaction_free_quantity);
const sumOf = (lines: LineForm[], figure: Figure) => roundOffDecimals(lines.reduce((sum, line) => sum + figure(line), 0), 6);

/** A part of a pack cannot be free alone: the rest of that pack is billed on top. */
const withFree = <Line extends LineForm>(line: Line, free: number): Line => ({
  ...line,
  sale_transaction_quantity: roundOffDecimals(ownPacksOf(line) + Math.ceil(free) - free, 6),
  sale_transaction_free_quantity: free,
});

const hasPacks = (line: LineForm) => billedOf(line) + freeOf(line) > 0;

/** Of one product and with one scheme: their free packs are worked out together. */
const isAlong = (line: LineForm, context: SchemeContext) => (other: LineForm) =>
  other.stock_id === line.stock_id &&
  isFollowed(other, context) &&
  (['temp_transaction_scheme_quantity', 'temp_transaction_scheme_free_quantity'] as const).every(
    (name) => readAmount(other[name]) === readAmount(line[name]),
  );

const earnedBy = (lines: LineForm[], scheme: LineForm, { settings }: SchemeContext) =>
  getQtyAndFreeQtyConsideringScheme(sumOf(lines, ownPacksOf), 0, scheme, settings).free_qty;

/**
 * The lines with as many of the free packs that their product earns as their batches have: on each line first what it earns
 * alone, then the rest, and `changed` before the others. The same lines if they have as many already.
 */
function withEarned(lines: SaleLine[], changed: LineForm, context: SchemeContext): SaleLine[] {
  const isOf = isAlong(changed, context);
  const spread = lines.map((line) => (isOf(line) ? withFree(line, 0) : line));
  const places = [...lines.keys()].filter((place) => isOf(lines[place]));
  places.sort((one, other) => Number(lines[other] === changed) - Number(lines[one] === changed));

  let left = earnedBy(spread.filter(isOf), changed, context);
  const give = (place: number, most: number) => {
    const line = spread[place];
    const ofBatch = spread.filter(({ batch_id }) => batch_id === line.batch_id);
    const there = readAmount(line.available_for_sale) - sumOf(ofBatch, billedOf) - sumOf(ofBatch, freeOf);
    const room = context.settings.show_zero_qty_batches === true ? most : Math.max(0, Math.min(most, Math.floor(there)));
    const free = Math.min(left, room);
    spread[place] = withFree(line, freeOf(line) + free);
    left = roundOffDecimals(left - free, 6);
  };
  places.forEach((place) => give(place, Math.ceil(earnedBy([spread[place]], changed, context))));
  places.forEach((place) => give(place, Math.ceil(left)));
  return [billedOf, freeOf].every((figure) => sumOf(spread, figure) === sumOf(lines, figure)) ? lines : spread;
}

/** On the bill from before its product had a scheme: whatever free packs it has, or has not, were agreed upon. */
const isFromBefore = (line: LineForm) => !hasScheme(line) && !hasOwnScheme(line);

/** Whether nobody has typed free packs of the line's product: they are what its scheme gives. */
const areEarned = (lines: SaleLine[], line: LineForm, context: SchemeContext) =>
  !context.isFreeTyped &&
  isFollowed(line, context) &&
  !lines.some((other) => other.stock_id === line.stock_id && isFromBefore(other)) &&
  withEarned(lines, line, context) === lines;

/** The lines after one was changed, added or deleted: where the free packs of its product were earned before, they are again. */
export function withFreePacks(before: SaleLine[], after: SaleLine[], changed: LineForm, context: SchemeContext): SaleLine[] {
  if (!areEarned(before, changed, context)) return after;
  const lines = withEarned(after, changed, context);
  // Some had only free packs, which came from another batch.
  return lines === after ? after : lines.filter(hasPacks);
}

/** The changed line as it will stand in that place of the bill. */
export const withOwnFreePacks = (lines: SaleLine[], index: number, line: SaleLine, context: SchemeContext): SaleLine =>
  areEarned(lines, line, context)
    ? withEarned(lines.map((old, at) => (at === index ? line : old)), line, context)[index]
    : line;

/**
 * For a line that its batch cannot give alone, so that it is spread: it takes along all free packs that the product earns, and
 * the lines beside it have none until then.
 */
export function withFreePacksMoved(
  before: SaleLine[],
  line: LineForm,
  others: (SaleLine | undefined)[],
  context: SchemeContext,
): { line: LineForm; others: (SaleLine | undefined)[] } {
  if (!areEarned(before, line, context)) return { line, others };
  const isOf = isAlong(line, context);
  const along = others.filter((other) => other !== undefined).filter(isOf);
  const bare = others.map((other) => (other && isOf(other) ? withFree(other, 0) : other));
  return {
    line: withFree(line, earnedBy([line, ...along], line, context)),
    others: bare.map((other) => (other && hasPacks(other) ? other : undefined)),
  };
}
