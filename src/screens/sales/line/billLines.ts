import type { BatchShare } from '@/api/stock';
import type { LineContext } from '@/core/sales/lineContext';
import { quantitiesOf, withOffer } from '@/core/sales/linePrice';
import type { SaleLine } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { withFreePacks, withFreePacksMoved } from './freePacks';
import { inWholePacks, packOf, withLooseUnits, withoutTaken, type LineForm } from './saleLine';

const isOf = (batch_id: Identifier | undefined) => (line: { batch_id?: Identifier }) => line.batch_id === batch_id;

/** What stays on the bill, each line in its place, when `line` comes instead of the one being edited or of those with its batch. */
const linesBeside = (lines: SaleLine[], line: LineForm, editedIndex: number | undefined) =>
  lines.map((old, index) =>
    (editedIndex === undefined ? isOf(line.batch_id)(old) : index === editedIndex) ? undefined : old,
  );

/** The same for a quantity that is spread over batches, with the line as it is asked for. */
export const toSpread = (lines: SaleLine[], line: LineForm, editedIndex: number | undefined, context: LineContext) =>
  withFreePacksMoved(line, linesBeside(lines, line, editedIndex), context);

/** The lines with another one in that place, or with none. */
export function withLineAt(lines: SaleLine[], index: number, line: SaleLine | undefined, context: LineContext): SaleLine[] {
  if (!(index in lines)) return lines;
  const after = lines.flatMap((old, at) => (at === index ? (line ?? []) : old));
  return withFreePacks(after, line ?? lines[index], context);
}

/** Adds the line, or puts it in the place of the one that has its batch already: what is typed is the new quantity. */
export function addLine(lines: SaleLine[], line: LineForm, context: LineContext): SaleLine[] {
  const at = lines.findIndex(isOf(line.batch_id));
  const added = (at < 0 ? inWholePacks(line, context) : line) as SaleLine;
  // Two lines can share a batch after a change of one. Both replaced, the quantity would be billed twice.
  const after = linesBeside(lines, line, undefined).flatMap((other, index) => (index === at ? added : (other ?? [])));
  return withFreePacks(at < 0 ? [...lines, added] : after, added, context);
}

/** Puts the changed line in the place from which it came. */
export const replaceLine = (lines: SaleLine[], index: number, line: LineForm, context: LineContext) =>
  withLineAt(lines, index, inWholePacks(withLooseUnits(line, lines[index]), context) as SaleLine, context);

/** An allocated batch brings its quantity, but not always its product and price. A line of that batch keeps its own. */
function allocatedLine(batch: BatchShare, base: LineForm, context: LineContext): LineForm {
  const known = base.batches?.find(isOf(batch.batch_id));
  const line = isOf(base.batch_id)(batch) ? base : withOffer(base, { ...known, ...batch }, context);
  return { ...line, ...quantitiesOf(batch) };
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
  editedIndex: number | undefined,
  context: LineContext,
): SaleLine[] {
  const { others: written } = toSpread(lines, line, editedIndex, context);
  for (const batch of batches) {
    const isTyped = isOf(line.batch_id)(batch);
    const at = isTyped ? -1 : written.findIndex((other) => other && isOf(batch.batch_id)(other));
    const others = written.filter((other, index) => other && index !== at && isOf(batch.batch_id)(other)) as SaleLine[];
    const share = withoutTaken(allocatedLine(batch, written[at] ?? line, context), others, context);
    // It comes in packs as they are now.
    const resized = { ...share, batch_primary_pack: packOf(share) };
    const place = at >= 0 ? at : written.indexOf(undefined);
    written[place < 0 ? written.length : place] = inWholePacks(resized, context) as SaleLine;
  }
  return written.filter((other) => other !== undefined);
}
