import { dueOf, enter, takeBack, today } from '../books.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rupeeText, type Party } from './dues.ts';
import type { Writer } from './payments.ts';

type Opening = { amount: number; entry_date: string };

const kindOf = ({ book }: Party) => `opening_${book}` as const;

const openingOf = (records: Records, party: Party) =>
  records.row<Opening>(
    'SELECT amount, entry_date FROM ledger WHERE document_kind = ? AND document_id = ?',
    kindOf(party),
    party.id,
  );

/** What was open when the party's account began, in paise: a due like that of a bill. */
function enterOpening(records: Records, writer: Writer, party: Party, amount: number, date: string | null) {
  const document = { kind: kindOf(party), id: party.id };
  const entry = { book: party.book, account_id: party.id, amount, bill: document };
  enter(records, { ...document, ...writer, date: date ?? today() }, { entries: [entry] });
}

/** The same as a user enters it: what is paid on it already would be more than there was to pay. */
export function changeOpening(records: Records, writer: Writer, party: Party, amount: number, date: string | null) {
  const { amount: before = 0 } = openingOf(records, party) ?? {};
  const paid = before - dueOf(records, kindOf(party), party.id);
  const isLess = paid > 0 ? amount < paid : amount > paid;
  if (amount !== before && paid !== 0 && isLess) {
    throw new Refusal(
      `${rupeeText(Math.abs(paid))} of the opening balance is paid already. Enter no less, or delete the payment`,
    );
  }
  enterOpening(records, writer, party, amount, date);
}

/**
 * Hands the whole account of a party to another one, or to the cash customer, whose id is 0. To him an opening balance
 * goes as it is: it is settled.
 */
export function handOverAccount(records: Records, writer: Writer, party: Party, to: number) {
  const { book, id: from } = party;
  const kind = kindOf(party);
  const opening = to === 0 ? undefined : openingOf(records, party);
  if (opening) {
    const other = openingOf(records, { book, id: to });
    takeBack(records, kind, from);
    const date = other && other.entry_date < opening.entry_date ? other.entry_date : opening.entry_date;
    enterOpening(records, writer, { book, id: to }, opening.amount + (other?.amount ?? 0), date);
  }
  if (to !== 0) {
    records.run('UPDATE ledger SET bill_id = ? WHERE bill_kind = ? AND bill_id = ?', to, kind, from);
  }
  records.run('UPDATE ledger SET account_id = ? WHERE book = ? AND account_id = ?', to, book, from);
  records.run('UPDATE payments SET party_id = ? WHERE party_book = ? AND party_id = ?', to, book, from);
}
