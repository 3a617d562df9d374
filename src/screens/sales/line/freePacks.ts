import type { LineContext } from '@/core/sales/lineContext';
import { areSame, typedOf } from '@/core/sales/linePrice';
import { readAmount, roundOffDecimals } from '@/core/values/money';
import { getQtyAndFreeQtyConsideringScheme, hasOwnScheme } from '@/core/values/scheme';
import type { SaleLine } from '@/store/addSale';

import type { LineForm } from './saleLine';

/** The scheme from which a distributor's free packs follow, while the settings say that they do. */
export type SaleScheme = Pick<SaleLine, 'temp_transaction_scheme_quantity' | 'temp_transaction_scheme_free_quantity'>;
export const hasScheme = (scheme: SaleScheme) => readAmount(scheme.temp_transaction_scheme_free_quantity) !== 0;

/** That of an edited line: the one that it was billed with, or else today's. Nothing while its batches are still to come. */
export function followedScheme(line: LineForm, { isRetail, settings }: LineContext): SaleScheme | undefined {
  if (isRetail || !settings.add_scheme_wrt_sale_qty) return {};
  const { batches, temp_transaction_scheme_quantity, temp_transaction_scheme_free_quantity } = line;
  const today = (batches ?? [line]).findLast(({ sale_scheme_free_qty }) => readAmount(sale_scheme_free_qty) !== 0);
  if (!today) return batches && {};
  return hasScheme(line)
    ? { temp_transaction_scheme_quantity, temp_transaction_scheme_free_quantity }
    : {
        temp_transaction_scheme_quantity: today.sale_scheme_qty ?? 0,
        temp_transaction_scheme_free_quantity: today.sale_scheme_free_qty,
      };
}

/** A line whose own scheme lowers its price gets none on top. */
const isFollowed = (line: LineForm, { isRetail, settings }: LineContext) =>
  !isRetail && Boolean(settings.add_scheme_wrt_sale_qty) && hasScheme(line) && !hasOwnScheme(line);

/** The billed and free packs that the scheme makes of the billed ones, which were typed. */
export function withSchemeQuantities(line: LineForm, context: LineContext): LineForm {
  const following = { ...line, ...followedScheme(line, context) };
  if (!isFollowed(following, context)) return line;
  const { qty, free_qty } = getQtyAndFreeQtyConsideringScheme<number | string>(
    line.sale_transaction_quantity ?? 0,
    line.sale_transaction_free_quantity ?? 0,
    following,
    context.settings,
  );
  const typed = { ...typedOf(line), free: false };
  return { ...following, typed, sale_transaction_quantity: qty, sale_transaction_free_quantity: free_qty };
}

type Figure = (line: LineForm) => number;
const billedOf: Figure = ({ sale_transaction_quantity }) => readAmount(sale_transaction_quantity);
const freeOf: Figure = ({ sale_transaction_free_quantity }) => readAmount(sale_transaction_free_quantity);
const sumOf = (lines: LineForm[], figure: Figure) =>
  roundOffDecimals(
    lines.reduce((sum, line) => sum + figure(line), 0),
    6,
  );

/** The packs that were typed: where only a part of a pack is free, the rest of it was billed on top. */
export const ownPacksOf: Figure = (line) => Math.max(0, billedOf(line) - (Math.ceil(freeOf(line)) - freeOf(line)));

/** A part of a pack cannot be free alone: the rest of that pack is billed on top. */
const withFree = <Line extends LineForm>(line: Line, free: number): Line => ({
  ...line,
  sale_transaction_quantity: roundOffDecimals(ownPacksOf(line) + Math.ceil(free) - free, 6),
  sale_transaction_free_quantity: free,
});

const hasPacks = (line: LineForm) => billedOf(line) + freeOf(line) > 0;

/** Of one product and with one scheme: their free packs are worked out together. */
const isAlong = (line: LineForm, context: LineContext) => (other: LineForm) =>
  other.stock_id === line.stock_id &&
  isFollowed(other, context) &&
  (['temp_transaction_scheme_quantity', 'temp_transaction_scheme_free_quantity'] as const).every(
    (name) => readAmount(other[name]) === readAmount(line[name]),
  );

const earnedBy = (lines: LineForm[], scheme: LineForm, { settings }: LineContext) =>
  getQtyAndFreeQtyConsideringScheme(sumOf(lines, ownPacksOf), 0, scheme, settings).free_qty;

/** Whether nobody has typed free packs of the line's product: they are what its scheme gives. */
const areEarned = (lines: LineForm[], line: LineForm, context: LineContext) =>
  isFollowed(line, context) && !lines.some((other) => other.typed?.free && isAlong(line, context)(other));

/**
 * The lines with as many of the free packs that their product earns as their batches have: on each line first what it earns
 * alone, then the rest, and `changed` before the others. The same lines if they have as many already.
 */
function withEarned(lines: SaleLine[], changed: LineForm, context: LineContext): SaleLine[] {
  if (!areEarned(lines, changed, context)) return lines;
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

/** The lines after one was changed, added or deleted: the others have their share in the free packs of its product. */
export function withFreePacks(lines: SaleLine[], changed: LineForm, context: LineContext): SaleLine[] {
  const earned = withEarned(lines, changed, context);
  return earned === lines ? lines : withoutEmpty(earned, context);
}

/** The changed line as it will stand in that place of the bill. */
export const withOwnFreePacks = (before: SaleLine[], index: number, line: SaleLine, context: LineContext) =>
  withEarned(
    before.map((old, at) => (at === index ? line : old)),
    line,
    context,
  )[index];

/** The lines as they are offered now. Under a new price only what was typed or earned by a scheme is free. */
export function repriced(before: SaleLine[], offered: SaleLine[], context: LineContext): SaleLine[] {
  const lines = offered.map((line, index) => {
    if (areSame(before[index], line)) return before[index];
    const isGiven = line.typed?.free || isFollowed(line, context);
    return isGiven || freeOf(line) === 0 ? line : withFree(line, 0);
  });
  const changed = lines.filter((line, index) => line !== before[index]);
  return changed.reduce((all, line) => withEarned(all, line, context), lines);
}

/** Some had only free packs, which came from another batch. */
export const withoutEmpty = (lines: SaleLine[], { isRetail }: LineContext) => (isRetail ? lines : lines.filter(hasPacks));

/**
 * For a line that its batch cannot give alone, so that it is spread: it takes along all free packs that the product earns, and
 * the lines beside it have none until then.
 */
export function withFreePacksMoved(
  line: LineForm,
  others: (SaleLine | undefined)[],
  context: LineContext,
): { line: LineForm; others: (SaleLine | undefined)[] } {
  const beside = others.filter((other) => other !== undefined);
  if (!areEarned([line, ...beside], line, context)) return { line, others };
  const isOf = isAlong(line, context);
  const bare = others.map((other) => (other && isOf(other) ? withFree(other, 0) : other));
  return {
    line: withFree(line, earnedBy([line, ...beside.filter(isOf)], line, context)),
    others: bare.map((other) => (other && hasPacks(other) ? other : undefined)),
  };
}

/** The lines of a saved bill: free packs that their scheme gives follow from the billed ones again, any others are their own. */
export function withFreeAsEarned(saved: SaleLine[], context: LineContext): SaleLine[] {
  const lines = saved.map((line) => ({ ...line, typed: { ...line.typed, free: false } }));
  return lines.map((line, index) => (withEarned(lines, line, context) === lines ? line : saved[index]));
}
