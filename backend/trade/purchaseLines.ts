import { restoreBatch, toPaise, toRupees, type Changes } from '../books.ts';
import {
  amount,
  calendarDate,
  emptyOr,
  nullable,
  number,
  optional,
  readFields,
  record,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import { withoutEmpty, type Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { enterTerms, makeBatch, newsIn, only, saidBy, strikeTerms, TAX, type Terms } from './batchTerms.ts';
import { purchaseTaxable, sumOf } from './billAmounts.ts';
import { reratedGoods } from './gstStatus.ts';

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
};
type Line = Read<typeof lineFields>;

const nameOf = (line: { medicine_name?: unknown }) => nullable(text)(line.medicine_name) ?? 'the product';

/** What is missing is named with its product: a bill can have hundreds. */
export function readLine(value: unknown): Line {
  const line = record(value);
  const missing = (['batch_no', 'batch_expiry_date', 'batch_mrp'] as const).find((name) => Number(line[name] ?? 0) === 0);
  if (missing && !line.batch_id) {
    const names = { batch_no: 'Batch No', batch_expiry_date: 'Expiry Date', batch_mrp: 'MRP' };
    throw new Refusal(`Please fill the ${names[missing]} of ${nameOf(line)}`);
  }
  const read = readFields(lineFields, line);
  // Where it is left out the product's own counts; 0 is one that could not be read.
  if (read.batch_primary_pack !== null && read.batch_primary_pack < 1)
    throw new Refusal(`Please fill the Units Per Pack of ${nameOf(line)}`);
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

const PRICES = ['batch_mrp', 'batch_sale_rate', 'batch_price_to_retailer', 'batch_suggested_retail_price'] as const;

/** A line as it is kept, with its batch as it was billed, and what its purchase says of that so far. */
type SavedLine = Read<typeof transactionFields> &
  Record<'batch_id' | 'batch_mrp' | 'batch_gst_rate' | 'batch_net_purchase_rate' | 'hsn_code_id' | 'distributor_id', number> & {
    stock_id: number;
    purchase_with_gst: boolean;
  };
type Batch = Terms & { batch_id: number; stock_id: number; batch_no: string; is_deleted: boolean };

export const linesOf = (records: Records, purchase_id: number | null) =>
  records.rows<SavedLine>(
    `SELECT l.*, p.*, stock_id FROM purchase_lines l JOIN purchases p USING (purchase_id) JOIN batches USING (batch_id)
     WHERE purchase_id = ? ORDER BY purchase_line_id`,
    purchase_id,
  );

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

const pricesIn = (line: Line) => withoutEmpty(Object.fromEntries(PRICES.map((name) => [name, line[name] || null]))) as Terms;

/** What a line says of its batch. What it leaves open is as there, or as in the product of a new one. */
function termsOf(records: Records, line: Line, known?: Batch) {
  const hsn = records.row<{ hsn_code_id: number }>(
    'SELECT hsn_code_id FROM hsn_codes WHERE hsn_code_id = ?1 OR (?1 IS NULL AND hsn_code = ?2)',
    line.hsn_code_id,
    line.hsn_code,
  );
  const hsn_code_id = hsn?.hsn_code_id ?? known?.hsn_code_id;
  if (hsn_code_id === undefined) throw new Refusal(`Please fill the HSN Code of ${nameOf(line)}`);
  const { batch_primary_pack } =
    known ??
    records.row<Terms>(
      'SELECT medicine_primary_pack AS batch_primary_pack FROM medicines WHERE medicine_id = ?',
      line.medicine_id,
    )!;
  const { batch_gst_rate, batch_expiry_date } = line;
  return {
    ...pricesIn(line),
    batch_gst_rate,
    hsn_code_id,
    batch_expiry_date,
    batch_primary_pack: line.batch_primary_pack ?? batch_primary_pack,
  };
}

type Bill = {
  business_id: number;
  purchase_id: number;
  distributor_id: number;
  purchase_with_gst: boolean;
  discount: number;
  /** The lines that it had so far. */
  former: SavedLine[];
  resized: Changes;
  doubts: string[];
};

// Sums such as 2.3 + 0.7 may miss a whole number by a trace.
const packsOf = (line: Line | SavedLine) =>
  Number((line.purchase_transaction_quantity + line.purchase_transaction_free_quantity).toFixed(6));

/** How many packs of which batch a line brings, what it says newly of that, and how it is kept. Where there is no such batch, it is made. */
function readGoods(records: Records, bill: Bill, line: Line, left: SavedLine[]) {
  const packs = packsOf(line);
  if (packs <= 0) throw new Refusal(`Please fill the quantity of ${nameOf(line)}`);
  if (!Number.isInteger(packs)) throw new Refusal(`Qty + Free of ${nameOf(line)} should be a Whole Number`);

  const known = findBatch(records, bill, line);
  const terms = termsOf(records, line, known);
  const stock_id = known?.stock_id ?? stockOf(records, bill.business_id, line.medicine_id);
  if (line.stock_location) records.update('stocks', { stock_location: line.stock_location }, 'stock_id', stock_id);
  const batch_id = known?.batch_id ?? makeBatch(records, { stock_id, batch_no: line.batch_no!.toUpperCase() }, terms);
  // What it was made with it keeps without the purchase, too.
  if (!known) for (const source of [{}, bill]) enterTerms(records, batch_id, terms, bill.resized, source);
  const read = line.batch_id === batch_id ? (line.as_read as Terms | undefined) : undefined;
  const { batch_gst_rate } = line;
  const wasBilledWith = (rate: unknown) => bill.former.some((old) => old.batch_id === batch_id && old.batch_gst_rate === rate);
  // Added again, and given back the rate that it had on this bill. The batch itself keeps that of today.
  const isGivenBack = read && wasBilledWith(batch_gst_rate) && !wasBilledWith(read.batch_gst_rate);
  const news = read ? newsIn(terms, isGivenBack ? { ...read, ...only(terms, TAX) } : read) : {};
  // Whoever has only typed its number was shown nothing of it but the prices to be, and what this bill has said before.
  const said = saidBy(records, batch_id, bill);
  const typed = read ? {} : { ...pricesIn(line), ...only(terms, Object.keys(said) as (keyof Terms)[]) };

  const place = left.findIndex((old) => old.batch_id === batch_id);
  const [old] = place < 0 ? [] : left.splice(place, 1);
  // What was ordered has come, and can be ordered again.
  if (!old)
    records.run('DELETE FROM cart_products WHERE business_id = ? AND medicine_id = ?', bill.business_id, line.medicine_id);
  const isCorrected = !old || packs !== packsOf(old) || Object.keys({ ...news, ...typed }).length > 0;
  if (known?.is_deleted && isCorrected) {
    bill.doubts.push(`Batch ${known.batch_no} was deleted. Its packs come back into the stock`);
    restoreBatch(records, batch_id);
  }
  const billed = {
    ...Object.fromEntries(Object.keys(transactionFields).map((name) => [name, line[name as keyof typeof transactionFields]])),
    batch_mrp: terms.batch_mrp ?? known?.batch_mrp,
    batch_gst_rate: line.batch_gst_rate,
    hsn_code_id: terms.hsn_code_id,
    batch_net_purchase_rate: (old ?? known)?.batch_net_purchase_rate ?? 0,
  };
  // Any other rate than that with which its batch came was typed.
  const from = read ?? known;
  const isTyped = from !== undefined && from.batch_gst_rate !== batch_gst_rate;
  const added = isTyped ? [] : [{ stock_id, medicine_name: nameOf(line), batch_gst_rate }];
  return { batch_id, added, packs, worth: purchaseTaxable(line, bill.discount), news, typed, said, billed };
}

/** Enters what the lines of a purchase say of their batches, and gives the goods. */
export function enterGoods(records: Records, bill: Bill, lines: Line[]) {
  const { distributor_id, purchase_with_gst, former, resized } = bill;
  const left = [...former];
  const goods = lines.map((line) => readGoods(records, bill, line, left));
  const added = goods.flatMap((line) => line.added);
  if (purchase_with_gst) bill.doubts.push(...reratedGoods(former, added));
  const byBatch = Map.groupBy(goods, ({ batch_id }) => batch_id);
  for (const [batch_id, own] of byBatch) {
    const [worth, packs] = [sumOf(own.map((line) => line.worth)), sumOf(own.map((line) => line.packs))];
    // Free packs make their batch cheaper, but where all came free its cost stays.
    const cost = worth > 0 ? { batch_net_purchase_rate: toRupees(toPaise(worth / packs)) } : {};
    for (const { billed } of own) Object.assign(billed, cost);
    const before = former.find((old) => old.batch_id === batch_id);
    const paid = newsIn({ distributor_id, ...(worth > 0 && { ...cost, purchase_with_gst }) }, before);
    // Of several lines the last that costs something has the last word.
    const lines = own.toSorted((one, other) => Number(one.worth > 0) - Number(other.worth > 0));
    const typed = newsIn(Object.assign({}, ...lines.map((line) => line.typed)) as Terms, own[0].said);
    enterTerms(records, batch_id, Object.assign(paid, typed, ...lines.map(({ news }) => news)), resized, bill);
  }
  for (const { batch_id } of left) if (!byBatch.has(batch_id)) strikeTerms(records, batch_id, resized, bill);
  return goods;
}
