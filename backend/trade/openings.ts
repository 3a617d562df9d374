import { enter, takeBack, today } from '../books.ts';
import type { Records } from '../records.ts';
import type { Party } from './dues.ts';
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
export function enterOpening(records: Records, writer: Writer, party: Party, amount: number, date: string | null) {
  const document = { kind: kindOf(party), id: party.id };
  const entry = { book: party.book, account_id: party.id, amount, bill: document };
  enter(records, { ...document, ...writer, date: date ?? today() }, { entries: [entry] });
}

/** Hands the whole account of a party to another one, or to the cash customer, whose id is 0. */
export function handOverAccount(records: Records, writer: Writer, party: Party, to: number) {
  const { book, id: from } = party;
  const kind = kindOf(party);
  const opening = openingOf(records, party);
  if (opening) {
    const other = to === 0 ? undefined : openingOf(records, { book, id: to });
    takeBack(records, kind, from);
    const date = other && other.entry_date < opening.entry_date ? other.entry_date : opening.entry_date;
    if (to !== 0) enterOpening(records, writer, { book, id: to }, opening.amount + (other?.amount ?? 0), date);
  }
  records.run('UPDATE ledger SET bill_id = ? WHERE bill_kind = ? AND bill_id = ?', to, kind, from);
  records.run('UPDATE ledger SET account_id = ? WHERE book = ? AND account_id = ?', to, book, from);
  records.run('UPDATE payments SET party_id = ? WHERE party_book = ? AND party_id = ?', to, book, from);
}
