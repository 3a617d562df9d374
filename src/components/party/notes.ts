/*
 * Fills, checks and saves the form of a customer's credit note or a distributor's debit note, and
 * finds a saved note again. `noteSides` gives the field names and the request for either kind of
 * party, and the functions take their names from it, so one body serves both. A form starts from a
 * note, is checked for its first problem, and is then sent together with the note it came from.
 */
import type { RequestOptions } from '@/api/fetchAPI';
import { syncCreditNote, syncDebitNote } from '@/api/notes';
import { getUnpaidNotes } from '@/api/payments';
import { readAmong } from '@/core/deeds/saveDeed';
import { readDecimal } from '@/core/values';
import type { Amount, Identifier } from '@/store/types';

export type NoteParty = 'customer' | 'distributor';
type NoteMode = 'add' | 'edit' | 'delete';

/** A credit or debit note as its list has it. */
export type Note = {
  /**
   * `TransactionTab` opens the drawers only for a note that has this set; for others it shows a
   * message.
   */
  is_external_entry?: boolean;
  credit_note_no?: string;
  debit_note_no?: string;
  sale_return_date?: string;
  purchase_return_date?: string;
  sale_return_invoice_amount?: Amount;
  purchase_return_invoice_amount?: Amount;
  sale_return_id?: Identifier;
  purchase_return_id?: Identifier;
  /**
   * Goes out with each save as it came in, also when a form replaces the other fields.
   */
  as_read?: unknown;
};

/** A customer's credit notes and a distributor's debit notes differ in their names only. */
export const noteSides = {
  customer: {
    word: 'Credit',
    number: 'credit_note_no',
    date: 'sale_return_date',
    amount: 'sale_return_invoice_amount',
    id: 'sale_return_id',
    party: 'customer_id',
    mode: 'update_credit_note_mode',
    sync: syncCreditNote,
  },
  distributor: {
    word: 'Debit',
    number: 'debit_note_no',
    date: 'purchase_return_date',
    amount: 'purchase_return_invoice_amount',
    id: 'purchase_return_id',
    party: 'distributor_id',
    mode: 'update_debit_note_mode',
    sync: syncDebitNote,
  },
} as const;

export type NoteForm = { number?: string; date?: string; amount?: string };

export function startNoteForm(entity_type: NoteParty, note: Note): NoteForm {
  const side = noteSides[entity_type];
  // A missing amount and 0 both start as an empty field, while "120.50" starts as "120.5".
  const amount = Number(note[side.amount] ?? 0);
  return {
    number: note[side.number],
    date: note[side.date],
    amount: amount === 0 ? '' : String(amount),
  };
}

/** What keeps the note from being saved. */
export function noteProblem({ number, date, amount }: NoteForm, word: string) {
  if (!number?.trim()) return `Please Enter ${word} Note No`;
  if (!date) return `Please Enter ${word} Note Date`;
  // An amount that reads as 0 is refused just like an empty one.
  if (!readDecimal(amount)) return `Please Enter ${word} Note Amount`;
  return undefined;
}

export function saveNote(
  entity_type: NoteParty,
  entity_id: Identifier,
  note: Note,
  mode: NoteMode,
  form?: NoteForm,
  sent?: RequestOptions,
) {
  const side = noteSides[entity_type];
  // Puts the typed values under the names of this side: for a customer `number` becomes
  // `credit_note_no`. Without a form the note itself is sent.
  const typed = form && { [side.number]: form.number, [side.date]: form.date, [side.amount]: readDecimal(form.amount) };
  // The id, party and mode follow the spread, so they win over the same names in the note. Options
  // in `sent` replace the `once` of a delete altogether; they are not merged with it.
  return side.sync(
    { ...(typed ?? note), as_read: note.as_read, [side.id]: note[side.id], [side.party]: entity_id, [side.mode]: mode },
    sent ?? (mode === 'delete' ? { once: true } : undefined),
  );
}

/** Looks for a saved note by its id: its number can have been corrected since. */
export const readNote = (entity_type: NoteParty, entity_id: Identifier, note: Note) =>
  readAmong(getUnpaidNotes(entity_type === 'customer' ? { customer_id: entity_id } : { distributor_id: entity_id }), {
    [noteSides[entity_type].id]: note[noteSides[entity_type].id],
  });
