import { toPaise, toRupees, type BillKind } from '../books.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { grouped } from '../texts.ts';

export type Party = { book: 'customer' | 'distributor'; id: number };

export const rupeeText = (paise: number) => `₹${grouped(toRupees(paise), paise % 100 ? 2 : 0)}`;

/** Where the number of each kind of document stands. */
const documents: Partial<Record<BillKind, { table: string; id: string; number: string; date: string }>> = {
  sale: { table: 'sales', id: 'sale_id', number: 'sale_invoice_no', date: 'sale_invoice_date' },
  purchase: { table: 'purchases', id: 'purchase_id', number: 'purchase_invoice_no', date: 'purchase_invoice_date' },
  sale_return: { table: 'sale_returns', id: 'sale_return_id', number: 'credit_note_no', date: 'sale_return_date' },
  purchase_return: { table: 'purchase_returns', id: 'purchase_return_id', number: 'debit_note_no', date: 'purchase_return_date' },
};

/** What a bill or note is called; nothing if it is deleted. */
function numberOf(records: Records, kind: BillKind, id: number) {
  const document = documents[kind];
  if (!document) return 'Opening Balance';
  const { table, id: idName, number } = document;
  return records.row<{ name: string }>(`SELECT ${number} AS name FROM ${table} WHERE ${idName} = ?`, id)?.name;
}

/** How a bill or note calls itself in rows: its id, number and date under the names of its kind. */
export function nameBill(records: Records, kind: BillKind, id: number, date: string): Record<string, unknown> {
  const document = documents[kind];
  const name = numberOf(records, kind, id);
  if (document) return { [document.id]: id, [document.number]: name, [document.date]: date };
  const bill = kind === 'opening_customer' ? 'sale' : 'purchase';
  return { is_opening_balance: true, [`${bill}_invoice_no`]: name, [`${bill}_invoice_date`]: date };
}

const billKinds = { customer: ['sale', 'opening_customer'], distributor: ['purchase', 'opening_distributor'] } as const;
const noteKinds = { customer: 'sale_return', distributor: 'purchase_return' } as const;
/** Above 0 the party has to pay. */
const signs = { customer: 1, distributor: -1 };

/** Phones still know a party who was merged into another one by his old id: who remains is meant. */
export const whoRemains = (records: Records, { book, id }: Party): Party => ({
  book,
  id:
    records.row<{ id: number }>(`SELECT merged_into AS id FROM ${book}s WHERE ${book}_id = ? AND merged_into IS NOT NULL`, id)
      ?.id ?? id,
});

/** The bill screens tell it before the payment is entered: they know it by `is_deleted`. */
export const goneParty = (word: Party['book'], name: string) =>
  new Refusal(`${name} is deleted. Please select another ${word}`, 500, { is_deleted: true });

/** Before a party is deleted: what is open would be owed by nobody, or to nobody. */
export function refuseWhileOpen(records: Records, business_id: number, { book, id }: Party) {
  const open = records.rows<{ bill_kind: BillKind | null; due: number }>(
    `SELECT bill_kind, ${signs[book]} * sum(amount) AS due FROM ledger WHERE business_id = ? AND book = ? AND account_id = ?
     GROUP BY bill_kind, bill_id HAVING due <> 0`,
    business_id,
    book,
    id,
  );
  const waysOut: [typeof open, string][] = [
    [open.filter(({ due }) => due > 0), `Record a payment or a ${book === 'customer' ? 'credit' : 'debit'} note first`],
    [open.filter(({ bill_kind }) => bill_kind === `opening_${book}`), 'Correct the opening balance first'],
    [open, 'Set it off against a bill first'],
  ];
  const [left, wayOut] = waysOut.find(([rows]) => rows.length > 0) ?? [];
  if (!left) return;
  const amount = Math.abs(left.reduce((sum, { due }) => sum + due, 0));
  throw new Refusal(`${rupeeText(amount)} is still open. ${wayOut}, or merge`);
}

type OpenBill = { bill_kind: BillKind; bill_id: number; due: number; total: number; date: string };

/** The bills on which something is still to be paid, oldest first, in paise. */
export const openBills = (records: Records, business_id: number, { book, id }: Party) =>
  records.rows<OpenBill>(
    `SELECT bill_kind, bill_id, ${signs[book]} * sum(amount) AS due,
       ${signs[book]} * sum(amount) FILTER (WHERE document_kind = bill_kind AND document_id = bill_id) AS total,
       min(entry_date) FILTER (WHERE document_kind = bill_kind AND document_id = bill_id) AS date
     FROM ledger WHERE business_id = ? AND book = ? AND account_id = ? AND bill_kind IN (?, ?)
     GROUP BY bill_kind, bill_id HAVING due > 0 ORDER BY date, bill_id`,
    business_id,
    book,
    id,
    ...billKinds[book],
  );

export function dueInvoices(records: Records, business_id: number, party: Party) {
  return openBills(records, business_id, party).map(({ bill_kind, bill_id, due, total, date }) => {
    const named = nameBill(records, bill_kind, bill_id, date);
    return {
      sale_id: named.sale_id,
      purchase_id: named.purchase_id,
      is_opening_balance: named.is_opening_balance,
      invoice_no: named.sale_invoice_no ?? named.purchase_invoice_no,
      invoice_date: date,
      total_amount: toRupees(total),
      amount_paid: toRupees(total - due),
      balance_due: toRupees(due),
    };
  });
}

/** The party with its dues, signed from the business's side. */
export function partyDetail(records: Records, business_id: number, { book, id }: Party) {
  const sumOf = (...kinds: string[]) =>
    toRupees(
      records.row<{ sum: number }>(
        `SELECT coalesce(sum(amount), 0) AS sum FROM ledger WHERE business_id = ? AND book = ? AND account_id = ?
           AND bill_kind IN (SELECT value FROM json_each(?))`,
        business_id,
        book,
        id,
        JSON.stringify(kinds),
      )!.sum,
    );
  const dues = { bills: sumOf(...billKinds[book]), notes: sumOf(noteKinds[book]) };
  if (book === 'customer') {
    const customer = records.row<{ customer_name: string; customer_mobile_number: string; customer_email?: string }>(
      'SELECT * FROM customers WHERE customer_id = ? AND business_id = ?',
      id,
      business_id,
    );
    if (!customer && id !== 0) throw new Refusal('customer_id must be a customer of this business');
    return {
      customer_id: id,
      customer_sale_due: dues.bills,
      customer_sale_return_due: dues.notes,
      party_name: customer?.customer_name ?? 'Cash Sale',
      party_footer: customer?.customer_mobile_number ?? '',
      party_mobile_number: customer?.customer_mobile_number,
      party_email: customer?.customer_email,
    };
  }
  const distributor = records.row<
    Record<'distributor_name', string> &
      Record<'district_name' | 'distributor_mobile_number' | 'distributor_email_address', string | null>
  >(
    `SELECT distributor_name, district_name, distributor_mobile_number, distributor_email_address FROM distributors LEFT JOIN districts USING (district_id)
     WHERE distributor_id = ? AND business_id = ?`,
    id,
    business_id,
  );
  if (!distributor) throw new Refusal('distributor_id must be a distributor of this business');
  return {
    distributor_id: id,
    distributor_purchase_due: dues.bills,
    distributor_purchase_return_due: dues.notes,
    party_name: distributor.distributor_name,
    party_footer: distributor.district_name ?? '',
    party_mobile_number: distributor.distributor_mobile_number,
    party_email: distributor.distributor_email_address,
  };
}

type SettledRow = {
  sale_id?: number | null;
  purchase_id?: number | null;
  sale_return_id?: number | null;
  purchase_return_id?: number | null;
  invoice_no?: string | null;
  amount_settled: number;
};

/** What a row of a payment settles, checked against what is open on it. */
export function readSettled(records: Records, business_id: number, { book, id }: Party, row: SettledRow, isNote: boolean) {
  const kind: BillKind = isNote ? noteKinds[book] : (row.sale_id ?? row.purchase_id) ? billKinds[book][0] : billKinds[book][1];
  const bill_id = (isNote ? (row.sale_return_id ?? row.purchase_return_id) : (row.sale_id ?? row.purchase_id)) ?? id;
  const { due } = records.row<{ due: number | null }>(
    `SELECT ${isNote ? -signs[book] : signs[book]} * sum(amount) AS due FROM ledger
     WHERE business_id = ? AND book = ? AND account_id = ? AND bill_kind = ? AND bill_id = ?`,
    business_id,
    book,
    id,
    kind,
    bill_id,
  )!;
  const amount = toPaise(row.amount_settled);
  if (amount <= 0) throw new Refusal('amount_settled must be above 0');
  // Another phone can have settled or deleted it since this one has read what is open. Of invoices the form finds others.
  const advice = isNote ? '. Please take it out of the payment' : '';
  if (due === null) throw new Refusal(`${row.invoice_no ?? 'One of the invoices'} is deleted${advice}`);
  if (amount > due) {
    const name = numberOf(records, kind, bill_id);
    throw new Refusal(due > 0 ? `Only ${rupeeText(due)} of ${name} is still open` : `${name} is settled already${advice}`);
  }
  return { kind, id: bill_id, amount };
}
