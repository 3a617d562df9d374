import type { BatchShare, StockBatch } from '@/api/stock';
import { isBilled } from '@/core/sales/billedLine';
import { readAmount } from '@/core/values/money';
import type { SaleLine } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { withFreePacks, withFreePacksMoved } from './freePacks';
import {
  hasScheme, inWholePacks, isBilledAlike, packOf, quantitiesOf, schemeInPlaceOf, withCorrected, withLooseUnits,
  withoutTaken, withPriceOfRest, type LineContext, type LineForm, type SaleScheme, type SchemeContext,
} from './saleLine';

const isOf = (batch_id: Identifier | undefined) => (line: { batch_id?: Identifier }) => line.batch_id === batch_id;

/** The lines with what was corrected in their batches since. */
export const withBatchesOfToday = (lines: SaleLine[], batches: StockBatch[], context: LineContext) =>
  lines.map((line) => {
    const batch = batches.find(isOf(line.batch_id));
    if (!batch || isBilled(line) || isBilledAlike(line, batch)) return line;
    // A scanned batch comes with a quantity of its own.
    return { ...withCorrected(line, batch, context, true), ...quantitiesOf(line, context) } as SaleLine;
  });

/** The scheme from which the free packs were worked out stays with the line. */
export function withSchemeOf(line: LineForm, scheme: SaleScheme, { isRetail, settings }: LineContext): LineForm {
  if (isRetail || !settings.add_scheme_wrt_sale_qty || !hasScheme(scheme)) return line;
  return {
    ...line,
    temp_transaction_scheme_quantity: scheme.temp_transaction_scheme_quantity ?? 0,
    temp_transaction_scheme_free_quantity: scheme.temp_transaction_scheme_free_quantity ?? 0,
  };
}

/** What stays on the bill, each line in its place, when `line` comes instead of the one being edited or of those with its batch. */
const linesBeside = (lines: SaleLine[], line: LineForm, editedIndex: number | undefined) =>
  lines.map((old, index) =>
    (editedIndex === undefined ? isOf(line.batch_id)(old) : index === editedIndex) ? undefined : old,
  );

/** The same for a quantity that is spread over batches, with the line as it is asked for. */
export const toSpread = (lines: SaleLine[], line: LineForm, scheme: SaleScheme, editedIndex: number | undefined, context: LineContext) =>
  withFreePacksMoved(lines, withSchemeOf(line, scheme, context), linesBeside(lines, line, editedIndex), context);

/** The lines with another one in that place, or with none. */
export function withLineAt(lines: SaleLine[], index: number, line: SaleLine | undefined, context: SchemeContext): SaleLine[] {
  if (!(index in lines)) return lines;
  const after = lines.flatMap((old, at) => (at === index ? (line ?? []) : old));
  return withFreePacks(lines, after, line ?? lines[index], context);
}

/** Adds the line, or puts it in the place of the one that has its batch already: what is typed is the new quantity. */
export function addLine(lines: SaleLine[], line: LineForm, scheme: SaleScheme, context: LineContext): SaleLine[] {
  const at = lines.findIndex(isOf(line.batch_id));
  const added = withSchemeOf(line, scheme, context) as SaleLine;
  if (at < 0) {
    const last = inWholePacks(added, context) as SaleLine;
    return withFreePacks(lines, [...lines, last], last, context);
  }
  // Two lines can share a batch after a change of one. Both replaced, the quantity would be billed twice.
  const after = linesBeside(lines, line, undefined).flatMap((other, index) => (index === at ? added : (other ?? [])));
  return withFreePacks(lines, after, added, context);
}

/** Puts the changed line in the place from which it came. */
export function replaceLine(lines: SaleLine[], index: number, line: LineForm, scheme: SaleScheme, context: LineContext) {
  const changed = inWholePacks(withSchemeOf(withLooseUnits(line, lines[index]), scheme, context), context) as SaleLine;
  return withLineAt(lines, index, changed, context);
}

/** An allocated batch brings its quantity, but not always its product and price. A line of that batch keeps its own. */
function allocatedLine(batch: LineForm, base: LineForm, context: LineContext): LineForm {
  if (isOf(base.batch_id)(batch)) return { ...base, ...quantitiesOf(batch, context) };
  const other = { ...base, ...batch, sale_line_id: undefined };
  if (readAmount(batch.sale_transaction_rate)) return other;
  const known = base.batches?.find(isOf(batch.batch_id));
  // As it is now; but only the batches of the line know of its customer's discount.
  const offered = known ? { ...known, ...batch, sale_transaction_item_discount: known.sale_transaction_item_discount } : batch;
  return withPriceOfRest({ ...other, ...schemeInPlaceOf(base, offered, context) }, base, offered, context);
}

/**
 * Bills the batches over which a quantity was spread. The line being edited goes, or those of the batch that is added
 * again: the first batch that needs a line takes the free place. Every other line keeps its price, and only the first one
 * of a batch grows: each batch comes with all that the bill takes of it then.
 */
export function addAllocated(
  lines: SaleLine[],
  batches: BatchShare[],
  line: LineForm,
  scheme: SaleScheme,
  editedIndex: number | undefined,
  context: LineContext,
): SaleLine[] {
  const { others: written } = toSpread(lines, line, scheme, editedIndex, context);
  for (const batch of batches) {
    const isTyped = isOf(line.batch_id)(batch);
    const at = isTyped ? -1 : written.findIndex((other) => other && isOf(batch.batch_id)(other));
    const others = written.filter((other, index) => other && index !== at && isOf(batch.batch_id)(other)) as SaleLine[];
    const base = written[at] ?? withSchemeOf(line, scheme, context);
    const share = withoutTaken(allocatedLine(batch, base, context), others, context);
    // It comes in packs as they are now.
    const resized = { ...share, batch_primary_pack: packOf(share) };
    const place = at >= 0 ? at : written.indexOf(undefined);
    written[place < 0 ? written.length : place] = inWholePacks(resized, context) as SaleLine;
  }
  return written.filter((other) => other !== undefined);
}
