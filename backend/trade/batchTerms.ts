import { correctPackSize, type Changes } from '../books.ts';
import type { Records, Value } from '../records.ts';

/** What a batch is like, but for its number and product: columns of `batches`, and of the entries in `batch_terms`. */
const TERMS = [
  'batch_primary_pack', 'batch_expiry_date', 'batch_mrp', 'batch_gst_rate', 'hsn_code_id', 'batch_net_purchase_rate', 'purchase_with_gst',
  'batch_sale_rate', 'batch_price_to_retailer', 'batch_suggested_retail_price', 'is_usual_rate', 'distributor_id',
] as const;
export type Terms = Partial<Record<(typeof TERMS)[number], Value>>;
/** A GST rate is that of its code: entered apart, each could outlive the other. */
const TAX: (keyof Terms)[] = ['hsn_code_id', 'batch_gst_rate'];

const only = (terms: Terms, names: (keyof Terms)[]): Terms => Object.fromEntries(names.map((name) => [name, terms[name]]));

/** The purchase that says something. What is said in the stock has none; an addition has an entry of its own, `null` before its first. */
type Source = { purchase_id?: number; entry_id?: number | null };

/**
 * What the entries of a batch come to, or those of one purchase. Of the purchases the latest counts, by the day on the bill. What
 * was set in the stock counts if it was entered after that. So an older bill changes nothing, whenever it is booked or corrected,
 * and one that is the latest replaces a correction made before only in what it says newly.
 */
function termsOf(records: Records, batch_id: number, purchase_id?: number) {
  const entries = records.rows<Terms & { entry_id: number; purchase_id: number | null }>(
    `SELECT e.* FROM batch_terms e LEFT JOIN purchases USING (purchase_id) WHERE batch_id = ?1 AND coalesce(purchase_id = ?2, ?2 IS NULL)
     ORDER BY purchase_invoice_date DESC, purchase_id DESC, entry_id DESC`,
    batch_id,
    purchase_id,
  );
  const valueOf = (name: keyof Terms) => {
    const saying = entries.filter((entry) => entry[name] !== null);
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

/**
 * Enters what is said newly of a batch, or `anew`, and gives the entry. What corrected pack sizes change on the shelf goes into
 * `resized`.
 */
export function enterTerms(
  records: Records, batch_id: number, terms: Terms, resized: Changes, { entry_id, purchase_id }: Source = {}, anew: (keyof Terms)[] = [],
) {
  const said = termsOf(records, batch_id, purchase_id);
  const isNews = (name: keyof Terms) => anew.includes(name) || (terms[name] ?? said[name]) !== said[name];
  const news = TERMS.filter((name) => isNews(name) || (TAX.includes(name) && TAX.some(isNews)));
  const isNeeded = entry_id !== undefined || news.length > 0;
  const id = isNeeded ? records.insert('batch_terms', { entry_id, purchase_id, batch_id, ...only(terms, news) }) : undefined;
  followTerms(records, batch_id, resized);
  return id;
}

/** Takes back what was said by it. */
export function strikeTerms(records: Records, batch_id: number, resized: Changes, { entry_id, purchase_id }: Source) {
  records.run('DELETE FROM batch_terms WHERE batch_id = ? AND (entry_id = ? OR purchase_id = ?)', batch_id, entry_id, purchase_id);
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
  return records.insert('batches', { ...batch, ...only(terms, TERMS.filter((name) => terms[name] !== undefined)) });
}
