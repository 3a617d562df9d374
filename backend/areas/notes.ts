/*
 * Makes, changes and deletes credit notes for customers and debit notes for distributors with one
 * piece of code. syncNote builds an endpoint for a side from sides, which names the tables and
 * fields, and kinds, which holds the wording and the party lookup. A request is checked against
 * its party, against what is already settled and against the numbers in use before anything is
 * written.
 */
import { savesWhole } from '../asRead.ts';
import { takeBack, toPaise } from '../books.ts';
import type { Area, Endpoint } from '../endpoint.ts';
import { calendarDate, filledText, nullable, number, oneOf, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { findCustomer } from '../trade/customers.ts';
import { findDistributor } from '../trade/distributors.ts';
import { saveNote, sides, type Side } from '../trade/notes.ts';

const kinds = {
  sale: { word: 'Credit Note', mode: 'update_credit_note_mode', findParty: findCustomer },
  purchase: { word: 'Debit Note', mode: 'update_debit_note_mode', findParty: findDistributor },
} as const;

/** What has been set off or paid out of a note made on the phone, in paise. */
function settledOf(records: Records, side: Side, business_id: number, party_id: number, note_id: number) {
  // The note's own ledger entry is left out, so the sum holds only what other documents put
  // against it. The sign is turned so that a settled amount comes out above 0 on either side.
  const { table, id, party, kind, sign } = sides[side];
  const note = records.row<{ is_external_entry: boolean; settled: number }>(
    `SELECT is_external_entry, (SELECT ${-sign} * coalesce(sum(amount), 0) FROM ledger WHERE bill_kind = '${kind}'
       AND bill_id = ${id} AND document_kind <> '${kind}') AS settled
     FROM ${table} WHERE ${id} = ? AND business_id = ? AND ${party} = ?`,
    note_id,
    business_id,
    party_id,
  );
  const { word } = kinds[side];
  // A note of another business or another party is refused like one that does not exist.
  if (!note) throw new Refusal(`This ${word} does not exist any more`);
  if (!note.is_external_entry) throw new Refusal(`This ${word} can only be changed on the Desktop`);
  return note.settled;
}

/** Notes are made, changed and deleted through one request for each side. */
function syncNote(side: Side): Endpoint {
  const names = sides[side];
  const { word, mode: modeName, findParty } = kinds[side];
  // Drops the last letter of the table's name: a table called notes would give
  // note_invoice_amount. A table whose plural is not a plain s would break this.
  const amountName = `${names.table.slice(0, -1)}_invoice_amount`;
  const fields = {
    [modeName]: oneOf('add', 'edit', 'delete'),
    [names.id]: nullable(wholeNumber),
    [names.party]: wholeNumber,
    [names.number]: filledText,
    [names.date]: calendarDate,
    [amountName]: number,
  };
  return savesWhole(names.kind, fields, (request, { records, login }) => {
    const mode = request[modeName];
    // The field names are computed, so TypeScript cannot tell their types; the casts repeat what
    // the checks in fields have settled.
    const id = request[names.id] as number | null;
    const party_id = request[names.party] as number;
    const amount = request[amountName] as number;
    // The result is not used; the call matters only if it refuses the party.
    findParty(records, login.business_id, party_id);
    // Holds for a deletion too, which must send all the fields.
    if (amount <= 0) throw new Refusal('The amount must be above 0');
    if (mode === 'add') {
      if (id !== null) throw new Refusal(`${names.id} must be left out of a new note`);
    } else {
      if (id === null) throw new Refusal(`${names.id} must be a whole number`);
      // Also proves that the note exists, belongs to this party and was made on the phone, so an
      // edit cannot move it to another party.
      const settled = settledOf(records, side, login.business_id, party_id, id);
      if (mode === 'delete') {
        if (settled > 0) throw new Refusal(`This ${word} is settled already and cannot be deleted`);
        // Runs while the note's row is still there; the row goes last.
        takeBack(records, names.kind, id);
        records.run(`DELETE FROM ${names.table} WHERE ${names.id} = ?`, id);
        return {};
      }
      // The amount is turned into paise to match settled: 500 becomes 50000 and is refused against
      // 60000. An amount equal to what is settled passes.
      if (toPaise(amount) < settled) throw new Refusal('More than this amount is settled already');
    }
    const typed = request[names.number] as string;
    // The business numbers these notes itself, whoever they are for.
    const isTaken = records.row(
      `SELECT 1 FROM ${names.table} WHERE business_id = ? AND upper(${names.number}) = upper(?) AND ${names.id} IS NOT ?`,
      login.business_id,
      typed,
      id,
    );
    // IS NOT leaves out the note being edited. For a new note id is null and every row counts,
    // where <> would match none.
    if (isTaken) throw new Refusal(`There is a ${word} ${typed} already`);
    // Marked as an external entry, without which settledOf would refuse later changes.
    const saved_id = saveNote(records, login, side, {
      id: id ?? undefined,
      number: typed,
      party_id,
      date: request[names.date] as string,
      amount,
      is_external_entry: true,
    });
    return { [names.id]: saved_id };
  });
}

export const notes: Area = {
  'node app/payments/returns/sync_credit_note': syncNote('sale'),
  'node app/payments/returns/sync_debit_note': syncNote('purchase'),
};
