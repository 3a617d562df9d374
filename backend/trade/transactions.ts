import { today, toRupees } from '../books.ts';
import { listPage } from '../listing.ts';
import { withoutEmpty, type Records, type Value } from '../records.ts';
import { stateOf } from './changes.ts';

const DAY = 24 * 60 * 60 * 1000;

/** How the payment of a bill stands, in words. `due` counts without its sign. */
function remarksOn(due: number, dueDate: string | null) {
  if (due <= 0) return { payment_status: 'Paid', payment_remarks: '' };
  if (!dueDate) return { payment_status: 'Due', payment_remarks: 'Payment is due' };
  const days = Math.round((Date.parse(dueDate) - Date.parse(today())) / DAY);
  const counted = `${Math.abs(days)} ${Math.abs(days) === 1 ? 'day' : 'days'}`;
  if (days < 0) return { payment_status: 'Overdue', payment_remarks: `Overdue by ${counted}` };
  return { payment_status: 'Due', payment_remarks: days === 0 ? 'Due today' : `Due in ${counted}` };
}

type List = { key: string; view: string; date: string; number: string; id: string };

/**
 * Bills, returns and payments, in this order: where each list comes from. The dates and numbers by which it is found
 * have one name each.
 */
export type TransactionLists = {
  lists: readonly [List, List, List];
  /** Of the bills. */
  dueDate: string;
  /** What turns the due on a bill into a number above 0. */
  sign: 1 | -1;
};

export type TransactionRow = Record<string, unknown> & { balance_due?: number };

// A view of two tables has forgotten which of its columns are flags.
const isFlag = (name: string) => /_is_challan$|_with_gst$/.test(name);

/** For `transactionPage`. An opening balance is no document of its day, and has no id. */
export const ofDay = (business_id: number, day: string) => ({
  condition: ({ date, id }: List) => `business_id = ? AND ${date} = ? AND ${id} IS NOT NULL`,
  values: [business_id, day],
});

/** The transactions of one party, or of one day: a page of the list with this index, and the counts of all three. */
export function transactionPage(
  records: Records,
  { lists, dueDate, sign }: TransactionLists,
  of: { condition: (list: List) => string; values: Value[] },
  asked: { index: number; page_no: number; search_text: string },
) {
  const list = lists[asked.index];
  const rows = listPage<TransactionRow>(
    records,
    {
      select: `* FROM ${list.view}`,
      condition: of.condition(list),
      values: of.values,
      searched: [list.number],
      order: `${list.date} DESC, ${list.id} DESC`,
    },
    asked,
  );
  const counts = lists.map(
    (counted) =>
      records.row<{ count: number }>(
        `SELECT count(*) AS count FROM ${counted.view} WHERE ${of.condition(counted)}`,
        ...of.values,
      )!.count,
  );
  const remarksOf = (row: TransactionRow, due: number) =>
    asked.index === 0
      ? remarksOn(sign * due, row[dueDate] as string | null)
      : { payment_remarks: due === 0 ? '' : 'Refund is due' };
  const toReply = (row: TransactionRow) => {
    const { balance_due: due } = row;
    for (const name of Object.keys(row)) if (isFlag(name)) row[name] = row[name] !== 0;
    const remarks = due === undefined ? {} : { balance_due: toRupees(due), ...remarksOf(row, due) };
    // The forms of notes open from their rows.
    const note = row.is_external_entry ? (list.id === 'sale_return_id' ? 'sale_return' : 'purchase_return') : undefined;
    const as_read = note && stateOf(records, Number(row.business_id), note, Number(row[list.id]));
    return withoutEmpty({ ...row, ...remarks, as_read });
  };
  return { rows: rows.map(toReply), counts, key: list.key };
}
