import { correctPackSize, toPaise, toRupees, type Changes } from '../books.ts';
import {
  amount, calendarDate, emptyOr, nullable, number, optional, readFields, record, text, wholeNumber, type Read,
} from '../fields.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import { purchaseTaxable, sumOf } from './billAmounts.ts';

const lineFields = {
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
  purchase_transaction_rate: amount,
  purchase_transaction_quantity: amount,
  purchase_transaction_free_quantity: amount,
  purchase_transaction_item_discount: amount,
  purchase_transaction_scheme: amount,
  purchase_transaction_scheme_quantity: emptyOr(number),
  purchase_transaction_scheme_free_quantity: emptyOr(number),
  as_read: optional(record),
  proposed_rates: optional(record),
};
type Line = Read<typeof lineFields>;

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

/** What a purchase says of a batch, in its line or its header, and the batch takes over. Packs that came free say nothing of its cost. */
const COST = ['batch_net_purchase_rate', 'purchase_with_gst'] as const;
const PRICES = [
  'distributor_id', 'batch_mrp', 'batch_gst_rate', 'batch_sale_rate', 'batch_price_to_retailer', 'batch_suggested_retail_price',
  'hsn_code_id', 'batch_expiry_date',
] as const;
type Terms = Partial<Record<(typeof COST | typeof PRICES)[number], Value>>;

/** Gives the batch what has changed of its terms; all of them, where there were none before. */
function changeTerms(records: Records, batch_id: number, terms: Terms, before: Terms | undefined, names: readonly (keyof Terms)[]) {
  const changed = names.filter((name) => !before || terms[name] !== before[name]);
  if (changed.length === 0) return;
  records.update('batches', Object.fromEntries(changed.map((name) => [name, terms[name]])), 'batch_id', batch_id);
}

const latestTerms = (records: Records, batch_id: number, names: typeof COST | typeof PRICES) =>
  records.row<Terms & { purchase_id: number }>(
    `SELECT purchase_id, ${names.join(', ')} FROM purchase_lines JOIN purchases USING (purchase_id)
     WHERE batch_id = ? ${names === COST ? 'AND taxable > 0' : ''}
     ORDER BY purchase_invoice_date DESC, purchase_id DESC, taxable = 0, purchase_line_id DESC LIMIT 1`,
    batch_id,
  );

const ownTerms = (records: Records, batch_id: number, names: typeof COST | typeof PRICES) =>
  records.row<Terms>(`SELECT ${names.join(', ')} FROM batches WHERE batch_id = ?`, batch_id)!;

/**
 * How a batch was when a purchase took over from an earlier one, or from the shelf: it can have been corrected in the stock.
 * `said` is what the earlier one said then.
 */
type Left = Record<string, { said?: Terms; terms: Terms }>;
const leftOf = (records: Records, batch_id: number) =>
  JSON.parse(records.row<{ terms_left: string }>('SELECT terms_left FROM batches WHERE batch_id = ?', batch_id)!.terms_left) as Left;
const keyOf = (names: typeof COST | typeof PRICES, purchase_id = 0) => `${names[0]} ${purchase_id}`;

/**
 * Changes a purchase with these batches, and lets them follow: a batch has the prices of its latest purchase. When that is gone,
 * it is as that one had found it, but for what the one before says otherwise by now. What was set in the stock meanwhile stays.
 * `change` gives the purchase, if it is still there; the batches of `made` are its own.
 */
export function followLatest(records: Records, batchIds: number[], change: () => number | void, made: number[] = []) {
  const before = Array.from(new Set(batchIds)).flatMap((batch_id) =>
    [COST, PRICES].map((names) => ({
      batch_id, names, former: latestTerms(records, batch_id, names), found: ownTerms(records, batch_id, names),
    })),
  );
  const purchase_id = change();
  for (const { batch_id, names, former, found } of before) {
    const latest = latestTerms(records, batch_id, names);
    if (latest && latest.purchase_id === former?.purchase_id) {
      changeTerms(records, batch_id, latest, former, names);
    } else if (latest && latest.purchase_id === purchase_id) {
      if (!made.includes(batch_id)) {
        const terms_left = { ...leftOf(records, batch_id), [keyOf(names, former?.purchase_id)]: { said: former, terms: found } };
        records.update('batches', { terms_left: JSON.stringify(terms_left) }, 'batch_id', batch_id);
      }
      changeTerms(records, batch_id, latest, undefined, names);
    } else if (former) {
      const left = leftOf(records, batch_id)[keyOf(names, latest?.purchase_id)];
      const isLeft = (name: keyof Terms) => left && latest?.[name] === left.said?.[name];
      const now = ownTerms(records, batch_id, names);
      const untouched = names.filter((name) => now[name] === former[name] && (latest || left));
      const terms = Object.fromEntries(untouched.map((name) => [name, isLeft(name) ? left.terms[name] : latest?.[name]]));
      changeTerms(records, batch_id, terms, now, untouched);
    }
  }
}

/** A batch as a line of a purchase has billed it. */
type Billed = {
  batch_mrp: number;
  batch_gst_rate: number;
  batch_net_purchase_rate: number;
  batch_sale_rate: number | null;
  batch_price_to_retailer: number | null;
  batch_suggested_retail_price: number | null;
  hsn_code_id: number;
  batch_expiry_date: string;
  batch_primary_pack: number;
};
type Batch = Billed & { batch_id: number; stock_id: number; batch_no: string; is_deleted: boolean };

export const linesOf = (records: Records, purchase_id: number | null) =>
  records.rows<Billed & { batch_id: number }>(
    'SELECT * FROM purchase_lines WHERE purchase_id = ? ORDER BY purchase_line_id',
    purchase_id,
  );

/**
 * The batch that a line names, whatever product it has become since, or one of the same number and expiry. A deleted one is
 * left to the lines that have it: what comes now is another batch.
 */
function findBatch(records: Records, business_id: number, line: Line, former: Bill['former']) {
  const isUsable = ({ batch_id, is_deleted }: Batch) =>
    !is_deleted || (line.purchase_line_id !== null && former.some((old) => old.batch_id === batch_id));
  const named = line.batch_id
    ? records.row<Batch>(
        'SELECT batches.* FROM batches JOIN stocks USING (stock_id) WHERE batch_id = ? AND business_id = ?',
        line.batch_id,
        business_id,
      )
    : undefined;
  if (line.batch_id && !named) throw new Refusal('batch_id must be a batch of this business');
  if (named && isUsable(named)) return named;
  line.batch_no ??= named?.batch_no ?? null;
  return records
    .rows<Batch>(
      `SELECT batches.* FROM batches JOIN stocks USING (stock_id) WHERE business_id = ? AND medicine_id = ?
       AND batch_no = upper(?) AND substr(batch_expiry_date, 1, 7) = substr(?, 1, 7)`,
      business_id,
      line.medicine_id,
      line.batch_no,
      line.batch_expiry_date,
    )
    .find(isUsable);
}

/** What a line leaves open is as in its batch, the pack size of a new one as in the product. */
function billedOf(records: Records, line: Line, known?: Batch): Billed {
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
    batch_mrp: line.batch_mrp || (known?.batch_mrp ?? 0),
    batch_gst_rate: line.batch_gst_rate,
    batch_net_purchase_rate: known?.batch_net_purchase_rate ?? 0,
    batch_sale_rate: line.batch_sale_rate || (known?.batch_sale_rate ?? null),
    batch_price_to_retailer: line.batch_price_to_retailer || (known?.batch_price_to_retailer ?? null),
    batch_suggested_retail_price: line.batch_suggested_retail_price || (known?.batch_suggested_retail_price ?? null),
    hsn_code_id,
    batch_expiry_date: line.batch_expiry_date,
    batch_primary_pack: line.batch_primary_pack ?? known?.batch_primary_pack ?? medicine_primary_pack,
  };
}

type Bill = {
  distributor_id: number;
  purchase_with_gst: boolean;
  discount: number;
  /** The lines that it had so far. One that is there again is taken out. */
  former: ReturnType<typeof linesOf>;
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
  before?: Billed;
};

/** The goods of a line: how many packs of which batch, which is made or corrected, and the line as it is kept. */
export function readGoods(
  records: Records,
  business_id: number,
  line: Line,
  { discount, former, resized, doubts, ...bill }: Bill,
): Goods {
  // Sums such as 2.3 + 0.7 may miss a whole number by a trace.
  const packs = Number((line.purchase_transaction_quantity + line.purchase_transaction_free_quantity).toFixed(6));
  if (packs <= 0) throw new Refusal(`Please fill the quantity of ${nameOf(line)}`);
  if (!Number.isInteger(packs)) throw new Refusal(`Qty + Free of ${nameOf(line)} should be a Whole Number`);

  const known = findBatch(records, business_id, line, former);
  const stock_id = known?.stock_id ?? stockOf(records, business_id, line.medicine_id);
  if (line.stock_location) records.update('stocks', { stock_location: line.stock_location }, 'stock_id', stock_id);
  const billed = billedOf(records, line, known);
  const worth = purchaseTaxable(line, discount);
  if (!known) {
    const batch_no = line.batch_no!.toUpperCase();
    const batch_id = records.insert('batches', { ...billed, ...bill, stock_id, batch_no });
    records.run(
      'UPDATE medicines SET hsn_code_id = ? WHERE medicine_id = ? AND hsn_code_id IS NULL',
      billed.hsn_code_id,
      line.medicine_id,
    );
    return { line, batch_id, packs, worth, billed };
  }

  const { batch_id, batch_no, batch_primary_pack } = known;
  const askPackSize = () => {
    if (billed.batch_primary_pack === batch_primary_pack) return;
    doubts.push(`Batch ${batch_no} has ${batch_primary_pack} Units Per Pack, not ${billed.batch_primary_pack}`);
    billed.batch_primary_pack = batch_primary_pack;
  };
  let before: Billed = known;
  const place = former.findIndex((old) => old.batch_id === batch_id);
  // Read from the shelf, not from the saved bill: it was added anew, or the first save got no answer.
  const isAddedAgain = Boolean(line.batch_id && line.as_read) && line.purchase_line_id === null;
  if (place >= 0) {
    // What is corrected in a saved line was wrong for the batch, too. Only its prices can be those of a later bill.
    const [old] = former.splice(place, 1);
    const read: typeof old = { ...old, ...line.as_read };
    before = read;
    billed.batch_net_purchase_rate = old.batch_net_purchase_rate;
    changeTerms(records, batch_id, billed, read, ['batch_expiry_date']);
    // A code comes with its rate.
    if (billed.hsn_code_id !== old.hsn_code_id) changeTerms(records, batch_id, billed, undefined, ['hsn_code_id', 'batch_gst_rate']);
    if (isAddedAgain) {
      askPackSize();
    } else if (billed.batch_primary_pack !== read.batch_primary_pack) {
      correctPackSize(records, batch_id, billed.batch_primary_pack, resized);
    }
  } else askPackSize();
  return { line, batch_id, packs, worth, billed, before };
}

const SELLING_RATES = ['batch_sale_rate', 'batch_price_to_retailer', 'batch_suggested_retail_price'] as const;
const SHARED = ['batch_mrp', 'batch_expiry_date', ...SELLING_RATES] as const;
type Shared = (typeof SHARED)[number];

/** What was typed in a line weighs most, then what was proposed for a new MRP. What was proposed for free packs is nothing. */
function weightOf({ line, worth, billed, before }: Goods, name: Shared) {
  if (billed[name] === before?.[name]) return 0;
  // The rates of an imported line were worked out from its own.
  const isImported = !line.as_read && worth === 0 && SELLING_RATES.some((rate) => rate === name);
  const isProposed = isImported || Number(line.proposed_rates?.[name]) === billed[name];
  if (!isProposed) return 3;
  return billed.batch_mrp === before?.batch_mrp ? Math.sign(worth) : 2;
}

/**
 * A batch can come on several lines, as where its free packs have one of their own: it has one cost, which these make lower,
 * and one price. Packs that all came free leave its cost as it was.
 */
export function shareTerms(goods: Goods[]) {
  for (const lines of Map.groupBy(goods, ({ batch_id }) => batch_id).values()) {
    const [worth, packs] = [sumOf(lines.map((line) => line.worth)), sumOf(lines.map((line) => line.packs))];
    const cost = worth > 0 && { batch_net_purchase_rate: toRupees(toPaise(worth / packs)) };
    const deciding = SHARED.map((name) => {
      const weights = lines.map((line) => weightOf(line, name));
      const most = Math.max(...weights);
      return { name, decided: most > 0 ? lines[weights.lastIndexOf(most)].billed : undefined };
    });
    for (const { billed, before = billed } of lines) {
      Object.assign(billed, cost, ...deciding.map(({ name, decided = before }) => ({ [name]: decided[name] })));
    }
  }
}
