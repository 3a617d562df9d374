/*
 * Adds, edits and deletes credit notes made on the phone, through one request whose mode says
 * which. Editing and deleting first load the note with findNote, which also tells how much of it
 * is settled: that bars a delete and sets the lowest amount for an edit. Adding and editing then
 * end in the same saveNote. The request's amount is in rupees, the settled sum in paise.
 */
import { takeBack, toPaise } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { calendarDate, filledText, nullable, number, oneOf, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { findCustomer } from '../trade/customers.ts';
import { saveNote } from '../trade/notes.ts';

type Note = { is_external_entry: boolean; settled: number };

/** A note made on the phone, with what has been set off or paid out of it, in paise. */
function findNote(records: Records, business_id: number, customer_id: number, sale_return_id: number) {
  // Ledger entries with document_kind 'sale_return' are the note's own and are left out; what
  // other documents entered against it makes up settled. With no such entries the sum would be
  // NULL, so coalesce makes it 0.
  const note = records.row<Note>(
    `SELECT is_external_entry, (SELECT coalesce(sum(amount), 0) FROM ledger WHERE bill_kind = 'sale_return'
       AND bill_id = sale_return_id AND document_kind <> 'sale_return') AS settled
     FROM sale_returns WHERE sale_return_id = ? AND business_id = ? AND customer_id = ?`,
    sale_return_id,
    business_id,
    customer_id,
  );
  if (!note) throw new Refusal('sale_return_id must be a credit note of the customer');
  if (!note.is_external_entry) throw new Refusal('This Credit Note can only be changed on the Desktop');
  return note;
}

export const creditNotes: Area = {
  'node app/payments/returns/sync_credit_note': forBusiness(
    {
      update_credit_note_mode: oneOf('add', 'edit', 'delete'),
      sale_return_id: nullable(wholeNumber),
      customer_id: wholeNumber,
      credit_note_no: filledText,
      sale_return_date: calendarDate,
      sale_return_invoice_amount: number,
    },
    (request, { records, login }) => {
      const { update_credit_note_mode: mode, sale_return_id, customer_id, sale_return_invoice_amount: amount } = request;
      const { business_id } = login;
      findCustomer(records, business_id, customer_id);
      if (amount <= 0) throw new Refusal('sale_return_invoice_amount must be above 0');
      if (mode === 'add') {
        if (sale_return_id !== null) throw new Refusal('sale_return_id must be left out of a new note');
      } else {
        if (sale_return_id === null) throw new Refusal('sale_return_id must be a whole number');
        const { settled } = findNote(records, business_id, customer_id, sale_return_id);
        if (mode === 'delete') {
          if (settled > 0) throw new Refusal('This Credit Note is settled already and cannot be deleted');
          // Runs while the note's row still exists, and only after the settled check: a refused
          // delete leaves both ledger and note as they were.
          takeBack(records, 'sale_return', sale_return_id);
          records.run('DELETE FROM sale_returns WHERE sale_return_id = ?', sale_return_id);
          return {};
        }
        // Compared in paise: with 30000 settled, an edit to 300 rupees passes and one to 299.99 is
        // refused.
        if (toPaise(amount) < settled) throw new Refusal('More than this amount is settled already');
      }
      // A new note goes in without an id. The is_external_entry flag is what later lets findNote
      // accept the note for an edit or a delete.
      saveNote(records, login, 'sale', {
        id: sale_return_id ?? undefined,
        number: request.credit_note_no,
        party_id: customer_id,
        date: request.sale_return_date,
        amount,
        is_external_entry: true,
      });
      return {};
    },
  ),
};
