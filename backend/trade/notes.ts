import { enter, inPacks, toPaise, toRupees, type Entry } from '../books.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import type { Taxes } from './billAmounts.ts';
import { standingOfShop } from './gstStatus.ts';
import { takeNumber } from './numbers.ts';
import type { Writer } from './payments.ts';

/** Returns of both sides: a credit note for what customers bring back, a debit note for what goes back. */
export const sides = {
  sale: {
    table: 'sale_returns',
    lines: 'sale_return_lines',
    id: 'sale_return_id',
    party: 'customer_id',
    number: 'credit_note_no',
    date: 'sale_return_date',
    amount: 'sale_return_amount',
    series: 'credit_note',
    kind: 'sale_return',
    book: 'customer',
    totals: 'sales',
    /** What a note does to what the party owes. */
    sign: -1,
  },
  purchase: {
    table: 'purchase_returns',
    lines: 'purchase_return_lines',
    id: 'purchase_return_id',
    party: 'distributor_id',
    number: 'debit_note_no',
    date: 'purchase_return_date',
    amount: 'purchase_return_amount',
    series: 'debit_note',
    kind: 'purchase_return',
    book: 'distributor',
    totals: 'purchases',
    sign: 1,
  },
} as const;
export type Side = keyof typeof sides;

type Note = {
  id?: number;
  /** The next one of the series if it is left out. */
  number?: string;
  party_id: number;
  date: string;
  /** In rupees. */
  amount: number;
  remarks?: string;
  /** A note made on the phone moves no goods. */
  is_external_entry: boolean;
  goods?: ({ batch_id: number; units: number; rate: number; gst_rate?: number | null; hsn_code_id?: number } & Taxes)[];
  /** The bill whose goods came back. */
  sale_id?: number;
  /** What the business had earned by the goods, in paise. Without goods, a customer's note costs it the whole amount. */
  profit?: number;
  patient_id?: number;
};

/** A note stands with the tax office as its bill does. Others are of today. */
const standingOf = (records: Records, business_id: number, sale_id?: number) =>
  records.row<Record<string, Value>>('SELECT sale_id AS returned_sale_id, gst_status FROM sales WHERE sale_id = ?', sale_id) ?? {
    gst_status: standingOfShop(records, business_id).gst_status,
  };

/** Saves a return, new or changed. Gives its id. */
export function saveNote(records: Records, writer: Writer, side: Side, note: Note): number {
  const names = sides[side];
  const saved = {
    business_id: writer.business_id,
    [names.party]: note.party_id,
    [names.date]: note.date,
    [names.amount]: note.amount,
    is_external_entry: note.is_external_entry,
    remarks: note.remarks ?? '',
    business_user_id: writer.business_user_id,
    ...(side === 'sale' && { patient_id: note.patient_id }),
    ...(note.number && { [names.number]: note.number }),
  };
  let { id } = note;
  if (id === undefined) {
    id = records.insert(names.table, {
      [names.number]: note.number ?? takeNumber(records, writer.business_id, names.series),
      ...standingOf(records, writer.business_id, note.sale_id),
      ...saved,
    });
  } else {
    records.update(names.table, saved, names.id, id);
    records.run(`DELETE FROM ${names.lines} WHERE ${names.id} = ?`, id);
  }
  for (const line of note.goods ?? []) records.insert(names.lines, { [names.id]: id, ...line });
  const paise = toPaise(note.amount);
  const entries: Entry[] = [
    { book: names.book, account_id: note.party_id, amount: names.sign * paise, bill: { kind: names.kind, id } },
    { book: names.totals, amount: -paise },
    { book: 'profit', amount: side === 'sale' ? -(note.profit ?? paise) : 0 },
  ];
  // What a customer returns comes onto the shelf, what a distributor takes back leaves it.
  const movements = (note.goods ?? []).map(({ batch_id, units }) => inPacks(records, batch_id, -names.sign * units));
  enter(records, { kind: names.kind, id, date: note.date, ...writer }, { entries, movements });
  return id;
}

type OpenNote = { id: number; number: string; date: string; total: number; due: number; settled: number };

/** The party's notes that still give money, in paise; what the bill itself has taken counts as open. */
const openNotes = (records: Records, business_id: number, side: Side, party_id: number, bill_id?: number | null) => {
  const { table, id, number, date, amount, party, kind, sign } = sides[side];
  return records.rows<OpenNote>(
    `SELECT ${id} AS id, ${number} AS number, ${date} AS date, round(${amount} * 100) AS total,
       ${sign} * coalesce(sum(amount), 0) AS due,
       ${-sign} * coalesce(sum(amount) FILTER (WHERE document_kind = '${side}' AND document_id = ?3), 0) AS settled
     FROM ${table} LEFT JOIN ledger ON bill_kind = '${kind}' AND bill_id = ${id}
     WHERE ${table}.business_id = ?1 AND ${party} = ?2
     GROUP BY ${id} HAVING due + settled > 0 ORDER BY ${date}, ${id}`,
    business_id,
    party_id,
    bill_id ?? 0,
  );
};

/** The same as the screens read them, under the names of their side. */
export const noteRows = (records: Records, business_id: number, side: Side, party_id: number, bill_id?: number | null) => {
  const names = sides[side];
  return openNotes(records, business_id, side, party_id, bill_id).map(({ id, number, date, total, due, settled }) => ({
    [names.id]: id,
    [names.number]: number,
    [names.date]: date,
    refundable_amount: toRupees(total),
    refunded_so_far: toRupees(total - due - settled),
    refundable_due: toRupees(due),
    // As the rows of bills name them, beside which notes are settled.
    total_amount: toRupees(total),
    amount_paid: toRupees(total - due - settled),
    amount_settled: toRupees(settled),
    is_settled: settled > 0,
  }));
};

export const notesSummary = (records: Records, business_id: number, side: Side, party_id: number, bill_id?: number | null) => {
  const rows = openNotes(records, business_id, side, party_id, bill_id);
  return { count: rows.length, sum: toRupees(rows.reduce((sum, { due, settled }) => sum + due + settled, 0)) };
};

/** What a bill takes from notes, checked against what they still give: the entries that write it down. */
export function settleNotes(
  records: Records,
  writer: Writer,
  side: Side,
  bill: { party_id: number; id: number; isChallan: boolean; adjustment: number; rows: { id: number; amount: number }[] },
): Entry[] {
  const { book, kind, sign } = sides[side];
  const settled = bill.rows.map(({ id, amount }) => ({ id, paise: toPaise(amount) }));
  const sum = settled.reduce((total, { paise }) => total + paise, 0);
  if (sum !== toPaise(bill.adjustment)) {
    throw new Refusal(`${side}_return_adjustment_amount must be the sum of return_adjustments`);
  }
  if (sum === 0) return [];
  const open = openNotes(records, writer.business_id, side, bill.party_id, bill.id);
  for (const { id, paise } of settled) {
    const found = open.find((candidate) => candidate.id === id);
    if (!found || paise < 0 || paise > found.due + found.settled) {
      const { table, id: key, number } = sides[side];
      const note = records.row<{ name: string }>(
        `SELECT ${number} AS name FROM ${table} WHERE ${key} = ? AND business_id = ?`,
        id,
        writer.business_id,
      );
      const left = found ? toRupees(found.due + found.settled) : 0;
      throw new Refusal(`Return ${note?.name ?? id} still gives only ₹${left.toFixed(2)}. Take no more of it`);
    }
  }
  const account = { book, account_id: bill.party_id };
  const entries: Entry[] = settled.map(({ id, paise }) => ({ ...account, amount: -sign * paise, bill: { kind, id } }));
  // Nobody owes a challan yet: what the notes give it stays on account, and the party's balance as it is.
  return bill.isChallan ? [...entries, { ...account, amount: sign * sum }] : entries;
}
