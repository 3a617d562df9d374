import { correctPackSize, type Changes } from '../books.ts';
import { withoutEmpty, type Records, type Value } from '../records.ts';
import { rupees } from './wholes.ts';

/** What a batch is like, but for its number and product: columns of `batches`, and of the entries in `batch_terms`. */
const TERMS = [
  'batch_primary_pack',
  'batch_expiry_date',
  'batch_mrp',
  'batch_gst_rate',
  'hsn_code_id',
  'batch_net_purchase_rate',
  'purchase_with_gst',
  'batch_sale_rate',
  'batch_price_to_retailer',
  'batch_suggested_retail_price',
  'distributor_id',
] as const;
export type Terms = Partial<Record<(typeof TERMS)[number], Value>>;
/** On the packs themselves, whoever has bought some of them when. */
const PRINTED: (keyof Terms)[] = ['batch_primary_pack', 'batch_expiry_date'];
/** A GST rate is that of its code: entered apart, each could outlive the other. */
export const TAX: (keyof Terms)[] = ['hsn_code_id', 'batch_gst_rate'];

export const only = (terms: Terms, names: readonly (keyof Terms)[]): Terms =>
  Object.fromEntries(names.map((name) => [name, terms[name]]));

/** What a record says of its batch. */
export const termsIn = (record: Terms) => only(record, TERMS);

/** What is said otherwise than it was read, or than it was before. What is left out says nothing. */
export function newsIn(terms: Terms, before: Terms = {}) {
  const isNew = (name: keyof Terms) => (terms[name] ?? before[name]) !== before[name];
  return only(
    terms,
    TERMS.filter((name) => isNew(name) || (TAX.includes(name) && TAX.some(isNew))),
  );
}

/** What a purchase has said of a batch so far. */
export const saidBy = (records: Records, batch_id: number, { purchase_id }: { purchase_id: number }): Terms =>
  Object.assign(
    {},
    ...records
      .rows<Terms>('SELECT * FROM batch_terms WHERE batch_id = ? AND purchase_id = ? ORDER BY entry_id', batch_id, purchase_id)
      .map((entry) => withoutEmpty(termsIn(entry))),
  );

/** The purchase that says something. What is said in the stock has none; an addition has an entry of its own, `null` before its first. */
type Source = { purchase_id?: number; entry_id?: number | null };

/**
 * What the entries of a batch come to. Of the purchases the latest counts, by the day on the bill. What was set in the stock
 * counts if it was entered after that. So an older bill changes nothing, whenever it is booked or corrected, and one that is the
 * latest replaces a correction made before only in what it says newly. Pack size and expiry are as they were said last.
 */
function termsOf(records: Records, batch_id: number) {
  const entries = records.rows<Terms & { entry_id: number; purchase_id: number | null }>(
    `SELECT e.* FROM batch_terms e LEFT JOIN purchases USING (purchase_id) WHERE batch_id = ?
     ORDER BY purchase_invoice_date DESC, purchase_id DESC, entry_id DESC`,
    batch_id,
  );
  const valueOf = (name: keyof Terms) => {
    const saying = entries.filter((entry) => entry[name] !== null);
    if (PRINTED.includes(name)) return saying.sort((one, other) => other.entry_id - one.entry_id)[0]?.[name];
    return (saying.find((entry) => entry.purchase_id === null && entry.entry_id > saying[0].entry_id) ?? saying[0])?.[name];
  };
  return Object.fromEntries(TERMS.map((name) => [name, valueOf(name)])) as Terms;
}

const COLUMNS = TERMS.slice(1);
const FOLLOW = `UPDATE batches SET ${COLUMNS.map((name) => `${name} = coalesce(?, ${name})`).join(', ')} WHERE batch_id = ?`;

/** Brings a batch to what its entries say. What nobody says any more stays. */
function followTerms(records: Records, batch_id: number, resized: Changes) {
  const terms = termsOf(records, batch_id);
  records.run(FOLLOW, ...COLUMNS.map((name) => terms[name]), batch_id);
  if (terms.batch_primary_pack) correctPackSize(records, batch_id, Number(terms.batch_primary_pack), resized);
}

/** Enters what is said newly of a batch, and gives the entry. What corrected pack sizes change on the shelf goes into `resized`. */
export function enterTerms(
  records: Records,
  batch_id: number,
  news: Terms,
  resized: Changes,
  { entry_id, purchase_id }: Source = {},
) {
  const isNeeded = entry_id !== undefined || Object.keys(news).length > 0;
  const id = isNeeded ? records.insert('batch_terms', { entry_id, purchase_id, batch_id, ...termsIn(news) }) : undefined;
  followTerms(records, batch_id, resized);
  return id;
}

/** Takes back what was said by it. */
export function strikeTerms(records: Records, batch_id: number, resized: Changes, { entry_id, purchase_id }: Source) {
  records.run(
    'DELETE FROM batch_terms WHERE batch_id = ? AND (entry_id = ? OR purchase_id = ?)',
    batch_id,
    entry_id,
    purchase_id,
  );
  followTerms(records, batch_id, resized);
}

type NewBatch = { stock_id: number; batch_no: string };

/** A new batch, whose terms have to be entered, too. */
export function makeBatch(records: Records, batch: NewBatch, terms: Terms) {
  // A product that was created without an HSN code takes it from its first batch.
  records.run(
    'UPDATE medicines SET hsn_code_id = ? WHERE hsn_code_id IS NULL AND medicine_id = (SELECT medicine_id FROM stocks WHERE stock_id = ?)',
    terms.hsn_code_id,
    batch.stock_id,
  );
  return records.insert('batches', {
    ...batch,
    ...only(
      terms,
      TERMS.filter((name) => terms[name] !== undefined),
    ),
  });
}

/** For what a pharmacy sells a pack: never above its MRP, which can be lower than the one it was priced for. */
export const saleRateOf = ({ batch_sale_rate, batch_mrp }: { batch_sale_rate: number | null; batch_mrp: number }) =>
  Math.min(batch_sale_rate || batch_mrp, batch_mrp);

type Priced = { medicine_name: string; batch_no: string; selling_rate: number; batch_mrp: number; batch_net_rate: number };
/** With GST a distributor's price can come to a trace of a paisa more or less. */
const isMore = (one: number, other: number) => one - other > 0.0095;

/** Doubts whether batches may sell for more than is printed on them, or for less than they have cost, which not everybody may know. */
export const mispriced = (records: Records, batches: { batch_id: number }[]) =>
  records
    .rows<Priced>(
      `SELECT medicine_name, batch_no, selling_rate, batch_mrp, batch_net_rate FROM shelf_batches JOIN medicines USING (medicine_id)
       WHERE batch_id IN (SELECT value FROM json_each(?)) AND selling_rate > 0`,
      JSON.stringify(batches.map(({ batch_id }) => batch_id)),
    )
    .flatMap(({ medicine_name, batch_no, selling_rate, batch_mrp, batch_net_rate }) => {
      const price = `${medicine_name}, batch ${batch_no}, would sell for ${rupees(selling_rate)} with GST`;
      return [
        ...(batch_mrp > 0 && isMore(selling_rate, batch_mrp) ? [`${price}, more than its MRP of ${rupees(batch_mrp)}`] : []),
        ...(isMore(batch_net_rate, selling_rate) ? [`${price}, less than it has cost`] : []),
      ];
    });
