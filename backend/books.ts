import type { Records } from './records.ts';
import { Refusal } from './reply.ts';

/**
 * The books behind the screens. Whatever changes what somebody owes, what an account holds or what lies on the
 * shelf writes its entries here, in the transaction that writes the document, and every screen sums them up.
 */
export type Book =
  | 'customer'
  | 'distributor'
  | 'expense_party'
  | 'money'
  | 'cheques'
  | 'sales'
  | 'purchases'
  | 'expenses'
  | 'profit';

/** A document can be written again: its old entries and movements then give way to the new ones. */
type DocumentKind =
  | 'opening_customer'
  | 'opening_distributor'
  | 'opening_account'
  | 'sale'
  | 'sale_return'
  | 'purchase'
  | 'purchase_return'
  | 'payment'
  | 'expense'
  | 'transfer'
  | 'clearing'
  | 'addition'
  | 'deletion';

export type BillKind = Exclude<DocumentKind, 'payment' | 'transfer' | 'clearing' | 'opening_account' | 'addition' | 'deletion'>;

export type Entry = {
  book: Book;
  /** 0, the cash customer or a book without accounts, where it is left out. */
  account_id?: number;
  /** In paise. */
  amount: number;
  /** The bill, note or opening balance whose due the entry changes. */
  bill?: { kind: BillKind; id: number };
};
/** As bills count: how many units that is depends on the batch, whose pack size can be corrected later. */
type Movement = { batch_id: number; packs: number; loose_units?: number };

type Document = { kind: DocumentKind; id: number; business_id: number; date: string; business_user_id?: number };
type Content = {
  entries?: Entry[];
  movements?: Movement[];
  mayFallShort?: boolean;
  /** What corrected pack sizes have changed on the shelf just before. */
  resized?: Changes;
};

/** Typed amounts carry rounding noise, so that 1.005 is a little less. */
export const toPaise = (rupees: number) => Math.round(Number((rupees * 100).toFixed(6)));
export const toRupees = (paise: number) => paise / 100;

const HOUR = 60 * 60 * 1000;

/** The day where the shops are: India is five and a half hours ahead, all year. */
export const dayOf = (moment: Date) => new Date(moment.getTime() + 5.5 * HOUR).toISOString().slice(0, 10);
export const today = (daysAgo = 0) => dayOf(new Date(Date.now() - daysAgo * 24 * HOUR));

/** A batch can be sold until the end of the month on it. The same in SQL: what expires before `THIS_MONTH`. */
export const isExpired = (expiryDate: string, day = today()) => expiryDate.slice(0, 7) < day.slice(0, 7);
export const THIS_MONTH = "date('now', '+5.5 hours', 'start of month')";

/** Loose units that batches have gained or lost. */
export type Changes = Map<number, number>;

const add = (changes: Changes, batch_id: number, units: number) => changes.set(batch_id, (changes.get(batch_id) ?? 0) + units);

/** A batch that was sold before it was booked in may stand below 0, yet nothing may take more from it. */
export function refuseShortages(records: Records, changes: Changes) {
  const lowered = Array.from(changes).flatMap(([batch_id, units]) => (units < 0 ? batch_id : []));
  if (lowered.length === 0) return;
  const short = records.row<{ medicine_name: string; batch_no: string }>(
    `SELECT medicine_name, batch_no FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id)
     WHERE quantity < 0 AND batch_id IN (SELECT value FROM json_each(?))`,
    JSON.stringify(lowered),
  );
  if (short) throw new Refusal(`Not enough stock of ${short.medicine_name}, batch ${short.batch_no}`);
}

function strike(records: Records, kind: DocumentKind, id: number, changes: Changes = new Map()): Changes {
  records.run('DELETE FROM ledger WHERE document_kind = ? AND document_id = ?', kind, id);
  const moved = records.rows<{ batch_id: number; units: number }>(
    'SELECT batch_id, units FROM stock_movements WHERE document_kind = ? AND document_id = ?',
    kind,
    id,
  );
  for (const { batch_id, units } of moved) add(changes, batch_id, -units);
  if (moved.length > 0) records.run('DELETE FROM stock_movements WHERE document_kind = ? AND document_id = ?', kind, id);
  return changes;
}

const packSizeOf = (records: Records, batch_id: number) =>
  records.row<{ size: number }>('SELECT batch_primary_pack AS size FROM batches WHERE batch_id = ?', batch_id)!.size;

/** For goods of which no bill says how many packs they were. */
export function inPacks(records: Records, batch_id: number, units: number): Movement {
  const size = packSizeOf(records, batch_id);
  return { batch_id, packs: Math.trunc(units / size), loose_units: units % size };
}

/** In loose units. */
export const quantityOf = (records: Records, batch_id: number) =>
  records.row<{ quantity: number }>('SELECT quantity FROM batches WHERE batch_id = ?', batch_id)!.quantity;

/** Deletes a batch with what is left of it. */
export function deleteBatch(records: Records, batch_id: number, business_user_id: number) {
  strike(records, 'deletion', batch_id);
  const units = -quantityOf(records, batch_id);
  if (units !== 0) {
    records.insert('stock_movements', {
      ...inPacks(records, batch_id, units),
      units,
      document_kind: 'deletion',
      document_id: batch_id,
      moved_on: today(),
      business_user_id,
    });
  }
  records.update('batches', { is_deleted: true }, 'batch_id', batch_id);
}

/** A batch is there again, with what was left of it. */
export function restoreBatch(records: Records, batch_id: number) {
  strike(records, 'deletion', batch_id);
  records.update('batches', { is_deleted: false }, 'batch_id', batch_id);
}

/** A batch that nothing has brought any more was a mistake: neither stock nor prices know it. */
const forgetBatches = (records: Records, changes: Changes) =>
  records.run(
    `UPDATE batches SET is_deleted = 1 WHERE batch_id IN (SELECT value FROM json_each(?))
     AND NOT EXISTS (SELECT 1 FROM stock_movements m WHERE m.batch_id = batches.batch_id)`,
    JSON.stringify(Array.from(changes.keys())),
  );

/** What a purchase never brought was not there to be deleted with its batch. */
function correctDeletions(records: Records, changes: Changes) {
  for (const [batch_id, units] of changes) {
    // Above 0 it has written off packs that were sold and never bought: these are still missing.
    records.run(
      `UPDATE stock_movements SET (units, packs, loose_units) = (
         SELECT rest, rest / batch_primary_pack, rest % batch_primary_pack
         FROM (SELECT min(stock_movements.units - ?1, max(stock_movements.units, 0)) AS rest), batches WHERE batch_id = ?2
       ) WHERE document_kind = 'deletion' AND document_id = ?2`,
      units,
      batch_id,
    );
  }
}

/** Enters a new or changed document. Refused if it takes more from a batch than there is, unless it may. */
export function enter(
  records: Records,
  document: Document,
  { entries = [], movements = [], mayFallShort = false, resized }: Content,
) {
  const { kind, id, business_id, date, business_user_id } = document;
  // Written again, it keeps its place among the others of its day.
  const places = records.rows<{ entry_id: number }>(
    'SELECT entry_id FROM ledger WHERE document_kind = ? AND document_id = ? ORDER BY entry_id',
    kind,
    id,
  );
  const changes = strike(records, kind, id, resized);
  for (const { book, account_id = 0, amount, bill } of entries) {
    if (!Number.isSafeInteger(amount)) throw new Error(`${kind} ${id}: ${amount} is no amount in paise`);
    // Free goods are worth nothing, and yet their bill counts among those of its day.
    if (amount === 0 && book !== 'sales' && book !== 'purchases') continue;
    records.run(
      `INSERT INTO ledger (entry_id, business_id, book, account_id, amount, entry_date, document_kind, document_id, bill_kind, bill_id)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
      places.shift()?.entry_id,
      business_id,
      book,
      account_id,
      amount,
      date,
      kind,
      id,
      bill?.kind,
      bill?.id,
    );
  }
  for (const { batch_id, packs, loose_units = 0 } of movements) {
    // Sums such as 2.3 + 0.7 packs may miss a whole number by a trace.
    const units = Math.round(packs * packSizeOf(records, batch_id) + loose_units);
    if (units === 0) continue;
    add(changes, batch_id, units);
    records.run(
      `INSERT INTO stock_movements (batch_id, packs, loose_units, units, document_kind, document_id, moved_on, business_user_id)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
      batch_id,
      packs,
      loose_units,
      units,
      kind,
      id,
      date,
      business_user_id,
    );
  }
  if (kind === 'purchase') correctDeletions(records, changes);
  if (kind === 'purchase' || kind === 'addition') forgetBatches(records, changes);
  if (!mayFallShort) refuseShortages(records, changes);
}

/** Takes back all that a document has entered, `resized` with it. Refused if goods that it brought are sold already. */
export function takeBack(records: Records, kind: DocumentKind, id: number, resized?: Changes) {
  const changes = strike(records, kind, id, resized);
  if (kind === 'purchase') {
    correctDeletions(records, changes);
    forgetBatches(records, changes);
  }
  refuseShortages(records, changes);
}

/** What a user sets by hand, as by counting the shelf. */
export function correctStock(records: Records, batch_id: number, units: number, business_user_id?: number, moved_on = today()) {
  if (units === 0) return;
  records.insert('stock_movements', {
    ...inPacks(records, batch_id, units),
    units,
    document_kind: 'correction',
    moved_on,
    business_user_id,
  });
  refuseShortages(records, new Map([[batch_id, units]]));
}

/**
 * Corrects how many units are in a pack of the batch. Bills name packs and loose units, so all that came and went is
 * counted anew; what that does to the shelf is added to `changes`, to be checked once all is entered.
 */
export function correctPackSize(records: Records, batch_id: number, size: number, changes: Changes) {
  if (packSizeOf(records, batch_id) === size) return;
  const before = quantityOf(records, batch_id);
  records.update('batches', { batch_primary_pack: size }, 'batch_id', batch_id);
  records.run('UPDATE stock_movements SET units = round(packs * ? + loose_units) WHERE batch_id = ?', size, batch_id);
  // What was short before is so in packs of any size.
  if (before >= 0) add(changes, batch_id, quantityOf(records, batch_id) - before);
}

const sumOf = (records: Records, condition: string, ...values: (string | number)[]) =>
  records.row<{ sum: number }>(`SELECT coalesce(sum(amount), 0) AS sum FROM ledger WHERE ${condition}`, ...values)!.sum;

/** What is still open on a bill, in paise: above 0 the party has to pay it, below 0 the business. */
export const dueOf = (records: Records, kind: BillKind, id: number) => sumOf(records, 'bill_kind = ? AND bill_id = ?', kind, id);

/** What a party owes or an account holds, in paise. */
export const balanceOf = (records: Records, business_id: number, book: Book, account_id = 0) =>
  sumOf(records, 'business_id = ? AND book = ? AND account_id = ?', business_id, book, account_id);
