import { restoreBatch, toPaise, toRupees, type Changes } from '../books.ts';
import {
  amount, calendarDate, emptyOr, nullable, number, optional, readFields, record, text, wholeNumber, type Read,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { enterTerms, makeBatch, strikeTerms, type Terms } from './batchTerms.ts';
import { purchaseTaxable, sumOf } from './billAmounts.ts';
import { pricesOf, shopRate } from './shopRates.ts';

/** Kept as they were typed. */
const transactionFields = {
  purchase_transaction_rate: amount,
  purchase_transaction_quantity: amount,
  purchase_transaction_free_quantity: amount,
  purchase_transaction_item_discount: amount,
  purchase_transaction_scheme: amount,
  purchase_transaction_scheme_quantity: emptyOr(number),
  purchase_transaction_scheme_free_quantity: emptyOr(number),
};
const lineFields = {
  ...transactionFields,
  /** Of a line that was read from the saved bill. */
  purchase_line_id: nullable(wholeNumber),
  medicine_id: wholeNumber,
  medicine_name: nullable(text),
  batch_id: nullable(wholeNumber),
  batch_no: nullable(text),
  // A day, or the whole moment that some screens hold.
  batch_expiry_date: (value: unknown) =>
    calendarDate(typeof value === 'string' && value !== '' ? value.slice(0, 10) : value === '' ? null : value),
  batch_mrp: amount,
  batch_primary_pack: emptyOr(wholeNumber),
  batch_gst_rate: amount,
  batch_sale_rate: emptyOr(number),
  batch_price_to_retailer: emptyOr(number),
  batch_suggested_retail_price: emptyOr(number),
  hsn_code: (value: unknown) => (value === undefined || value === null ? null : String(value as string | number)),
  hsn_code_id: nullable(wholeNumber),
  stock_location: nullable(text),
  as_read: optional(record),
  proposed_rates: optional(record),
};
type Line = Read<typeof lineFields> & { is_usual_rate?: boolean };

const nameOf = (line: { medicine_name?: unknown }) => nullable(text)(line.medicine_name) ?? 'the product';

/** What is missing is named with its product: a bill can have hundreds. */
export function readLine(value: unknown): Line {
  const line = record(value);
  const missing = (['batch_no', 'batch_expiry_date', 'batch_mrp'] as const).find((name) => !line[name] || line[name] === '0');
  if (missing && !line.batch_id) {
    const names = { batch_no: 'Batch No', batch_expiry_date: 'Expiry Date', batch_mrp: 'MRP' };
    throw new Refusal(`Please fill the ${names[missing]} of ${nameOf(line)}`);
  }
  const read = readFields(lineFields, line);
  // Where it is left out the product's own counts; 0 is one that could not be read.
  if (read.batch_primary_pack !== null && read.batch_primary_pack < 1) throw new Refusal(`Please fill the Units Per Pack of ${nameOf(line)}`);
  if (Math.max(read.purchase_transaction_item_discount, read.purchase_transaction_scheme) > 100) {
    throw new Refusal(`The discount on ${nameOf(line)} cannot be more than 100 %`);
  }
  return read;
}

/** The item of the product, made with its first batch. */
export function stockOf(records: Records, business_id: number, medicine_id: number) {
  if (!records.row('SELECT 1 FROM medicines WHERE medicine_id = ?', medicine_id)) {
    throw new Refusal('medicine_id must be a product');
  }
  records.run('INSERT OR IGNORE INTO stocks (business_id, medicine_id) VALUES (?, ?)', business_id, medicine_id);
  return records.row<{ stock_id: number }>(
    'SELECT stock_id FROM stocks WHERE business_id = ? AND medicine_id = ?',
    business_id,
    medicine_id,
  )!.stock_id;
}

/** Each batch has one of each on a bill, though it can come on several lines. */
const PRICES = ['batch_mrp', 'batch_sale_rate', 'batch_price_to_retailer', 'batch_suggested_retail_price'] as const;
/** What is printed on the packs of a batch, whoever buys some again. */
const PRINTED = [
  ['batch_primary_pack', 'Units Per Pack', String],
  ['batch_expiry_date', 'Expiry', (day: string) => `${day.slice(5, 7)}/${day.slice(2, 4)}`],
] as const;

/** A line as it is kept, with its batch as it was billed. */
type Billed = Read<typeof transactionFields> &
  Record<(typeof PRICES)[number], number | null> & {
    batch_gst_rate: number;
    batch_net_purchase_rate: number;
    hsn_code_id: number;
    batch_expiry_date: string;
    batch_primary_pack: number;
  };
type SavedLine = Billed & { batch_id: number };
type Batch = Omit<SavedLine, keyof typeof transactionFields> & { stock_id: number; batch_no: string; is_deleted: boolean };

export const linesOf = (records: Records, purchase_id: number | null) =>
  records.rows<SavedLine>('SELECT * FROM purchase_lines WHERE purchase_id = ? ORDER BY purchase_line_id', purchase_id);

/** The batch that a line names, whatever product it has become since, or one of the same number and expiry. */
function findBatch(records: Records, { business_id, former }: Bill, line: Line) {
  // A deleted one is left to the bills that have it: what comes now is another batch.
  const isUsable = ({ batch_id, is_deleted }: Batch) => !is_deleted || former.some((old) => old.batch_id === batch_id);
  const named = line.batch_id
    ? records.row<Batch>('SELECT * FROM batch_details WHERE batch_id = ? AND business_id = ?', line.batch_id, business_id)
    : undefined;
  if (line.batch_id && !named) throw new Refusal('batch_id must be a batch of this business');
  if (named && isUsable(named)) return named;
  line.batch_no ??= named?.batch_no ?? null;
  return records
    .rows<Batch>(
      `SELECT * FROM batch_details WHERE business_id = ? AND medicine_id = ?
       AND batch_no = upper(?) AND substr(batch_expiry_date, 1, 7) = substr(?, 1, 7)`,
      business_id,
      line.medicine_id,
      line.batch_no,
      line.batch_expiry_date,
    )
    .find(isUsable);
}

/** What a line leaves open is as in its batch, the pack size of a new one as in the product. */
function billedOf(records: Records, line: Line, known?: Batch) {
  const hsn = records.row<{ hsn_code_id: number }>(
    'SELECT hsn_code_id FROM hsn_codes WHERE hsn_code_id = ?1 OR (?1 IS NULL AND hsn_code = ?2)',
    line.hsn_code_id,
    line.hsn_code,
  );
  const hsn_code_id = hsn?.hsn_code_id ?? known?.hsn_code_id;
  if (hsn_code_id === undefined) throw new Refusal(`Please fill the HSN Code of ${nameOf(line)}`);
  const { medicine_primary_pack } = records.row<{ medicine_primary_pack: number }>(
    'SELECT medicine_primary_pack FROM medicines WHERE medicine_id = ?',
    line.medicine_id,
  )!;
  return {
    ...Object.fromEntries(Object.keys(transactionFields).map((name) => [name, line[name as keyof typeof transactionFields]])),
    ...Object.fromEntries(PRICES.map((name) => [name, line[name] || (known?.[name] ?? null)])),
    batch_gst_rate: line.batch_gst_rate,
    batch_net_purchase_rate: known?.batch_net_purchase_rate ?? 0,
    hsn_code_id,
    batch_expiry_date: line.batch_expiry_date,
    batch_primary_pack: line.batch_primary_pack ?? known?.batch_primary_pack ?? medicine_primary_pack,
  } as Billed;
}

type Bill = {
  business_id: number;
  purchase_id: number;
  distributor_id: number;
  purchase_with_gst: boolean;
  discount: number;
  /** Who saves it has no say in selling rates. */
  isLocked: boolean;
  /** The lines that it had so far. */
  former: SavedLine[];
  resized: Changes;
  doubts: string[];
};

type Goods = {
  line: Line;
  batch_id: number;
  packs: number;
  worth: number;
  billed: Billed;
  /** What the line was made of; nothing where it has made its batch. */
  before?: Terms;
  /** What was wrong for the batch itself, and which prices were typed over what a saved line had shown. */
  corrected?: Terms;
  repriced?: (typeof PRICES)[number][];
};

// Sums such as 2.3 + 0.7 may miss a whole number by a trace.
const packsOf = (line: Line | SavedLine) =>
  Number((line.purchase_transaction_quantity + line.purchase_transaction_free_quantity).toFixed(6));

/** The goods of a line: how many packs of which batch, which is made where there is none, and the line as it is kept. */
function readGoods(records: Records, bill: Bill, line: Line, left: SavedLine[]): Goods {
  const packs = packsOf(line);
  if (packs <= 0) throw new Refusal(`Please fill the quantity of ${nameOf(line)}`);
  if (!Number.isInteger(packs)) throw new Refusal(`Qty + Free of ${nameOf(line)} should be a Whole Number`);

  const known = findBatch(records, bill, line);
  const stock_id = known?.stock_id ?? stockOf(records, bill.business_id, line.medicine_id);
  if (line.stock_location) records.update('stocks', { stock_location: line.stock_location }, 'stock_id', stock_id);
  const billed = billedOf(records, line, known);
  const batch_id = known?.batch_id ?? makeBatch(records, { stock_id, batch_no: line.batch_no!.toUpperCase() }, billed);
  const goods = { line, batch_id, packs, worth: purchaseTaxable(line, bill.discount), billed };
  if (!known) return goods;

  const place = left.findIndex((old) => old.batch_id === batch_id);
  const [old] = place < 0 ? [] : left.splice(place, 1);
  // Read from the shelf, not from the saved bill, a line was added anew, or the first save got no answer.
  const isNew = !old || (line.batch_id && line.purchase_line_id === null);
  for (const [name, title, tell] of isNew ? PRINTED : []) {
    const [printed, typed] = [known, billed].map((batch) => tell(batch[name] as never));
    if (typed !== printed) bill.doubts.push(`${title} of batch ${known.batch_no} is ${printed}, not ${typed}. Continue keeps ${printed}`);
    Object.assign(billed, { [name]: known[name] });
  }
  if (!old) return { ...goods, before: known };

  billed.batch_net_purchase_rate = old.batch_net_purchase_rate;
  const before: SavedLine = { ...old, ...line.as_read };
  const changed = (['batch_expiry_date', 'batch_primary_pack', 'hsn_code_id'] as const).filter((name) => billed[name] !== before[name]);
  const corrected: Terms = Object.fromEntries(changed.map((name) => [name, billed[name]]));
  // A code comes with its rate.
  if (corrected.hsn_code_id) corrected.batch_gst_rate = billed.batch_gst_rate;
  const repriced = PRICES.filter((name) => billed[name] !== before[name]);
  const isCorrected = packs !== packsOf(old) || corrected.batch_expiry_date || repriced.length > 0;
  if (known.is_deleted && (line.purchase_line_id === null || isCorrected)) {
    bill.doubts.push(`Batch ${known.batch_no} was deleted. Its packs come back into the stock`);
    restoreBatch(records, batch_id);
  }
  // It shows what the shop asks by now, but the purchase still says what it did.
  for (const name of PRICES) if (!repriced.includes(name)) billed[name] = before[name] = old[name];
  return { ...goods, before, corrected, repriced };
}

/** What was typed in a line weighs more than what the form had proposed there, above all for free packs. */
function weightOf({ line, worth, billed, before }: Goods, name: (typeof PRICES)[number]) {
  if (billed[name] === before?.[name]) return 0;
  return Number(line.proposed_rates?.[name]) === billed[name] ? 1 + Math.sign(worth) : 3;
}

/** Gives the lines with a batch one cost, which free packs make lower, and one price. What that says of the batch: */
function shareTerms(lines: Goods[], { distributor_id, purchase_with_gst }: Bill): Terms {
  const [worth, packs] = [sumOf(lines.map((line) => line.worth)), sumOf(lines.map((line) => line.packs))];
  // Packs that all came free leave its cost as it was.
  const cost = worth > 0 ? { batch_net_purchase_rate: toRupees(toPaise(worth / packs)) } : {};
  const shared = PRICES.map((name) => {
    const [heaviest] = lines.toReversed().sort((one, other) => weightOf(other, name) - weightOf(one, name));
    return [name, heaviest.billed[name]];
  });
  for (const { billed } of lines) Object.assign(billed, cost, Object.fromEntries(shared));
  const { billed } = lines.findLast((line) => line.worth > 0) ?? lines[0];
  return { ...billed, is_usual_rate: lines[0].line.is_usual_rate ?? false, distributor_id, batch_net_purchase_rate: undefined, ...(worth > 0 && { ...cost, purchase_with_gst }) };
}

/** Enters what the lines of a purchase say of their batches, and gives the goods, and what all its batches were sold for. */
export function enterGoods(records: Records, bill: Bill, lines: Line[]) {
  const priced = lines.map((line) => {
    if (!bill.isLocked) return line;
    const known = findBatch(records, bill, line);
    // A saved line shows the MRP of then.
    const { batch_mrp } = bill.former.find(({ batch_id }) => batch_id === known?.batch_id) ?? known ?? line;
    return { ...line, ...shopRate(records, bill.business_id, line, known && { ...known, batch_mrp: batch_mrp ?? 0 }) };
  });
  const left = [...bill.former];
  const goods = priced.map((line) => readGoods(records, bill, line, left));
  const byBatch = Map.groupBy(goods, ({ batch_id }) => batch_id);
  const batches = [...byBatch.keys(), ...left.map(({ batch_id }) => batch_id)];
  const prices = pricesOf(records, batches);
  for (const [batch_id, own] of byBatch) {
    const isMade = !own[0].before;
    const terms = shareTerms(own, bill);
    // What it has made stays so without it, and no purchase changes what is printed on packs that others have brought, too.
    if (isMade) enterTerms(records, batch_id, terms, bill.resized);
    const repriced = own.flatMap((goods) => goods.repriced ?? []);
    enterTerms(records, batch_id, { ...terms, batch_primary_pack: undefined, batch_expiry_date: undefined }, bill.resized, bill, repriced);
    // Goods are like that whoever has billed them last.
    for (const { corrected } of own) if (corrected) enterTerms(records, batch_id, corrected, bill.resized);
    if (isMade) prices.delete(batch_id);
  }
  // The phone tells what a line changes if it knows the batch.
  for (const line of lines) if (line.batch_id) prices.get(line.batch_id)?.told.push(line.batch_sale_rate!, line.batch_price_to_retailer!);
  for (const { batch_id } of left) if (!byBatch.has(batch_id)) strikeTerms(records, batch_id, bill.resized, bill);
  return { goods, batches, prices };
}
