import { dayOf, today, toRupees } from '../books.ts';
import type { Records, Value } from '../records.ts';
import type { Writer } from './payments.ts';
import { clockTime, dayAndMonth, rupees, wholes, type Fact, type Row, type Whole } from './wholes.ts';

export type WholeKind = keyof typeof wholes;
/** With its id: what was read of another record is never the same. */
export type State = { id: number; head: Row; lines: Value[][]; payments: Value[][] };

/** The id of the record that a request or reply is about. */
export const idOf = (kind: WholeKind, record: Record<string, unknown>) =>
  Number(wholes[kind].ids.map((name) => record[name]).find(Boolean) ?? 0);

/** How a bill was paid when it was saved. */
const PAYMENT = `payment_amount, payment_date, payments.business_payment_account_id, cheque_no, cheque_micr, cheque_date,
  transaction_utr, transaction_remarks, transaction_records`;

const columns = (facts: Fact[]) => facts.map(([column]) => column).join(', ');
/** No discount is one of 0. */
const plain = (row: Row): Row => Object.fromEntries(Object.entries(row).map(([name, value]) => [name, value || null]));

/** A whole as its user has made it. Also goes to the phone, and comes back from there. */
export function stateOf(records: Records, business_id: number, kind: WholeKind, id: number): State | undefined {
  const { ids, key = ids[0], table, facts, lines }: Whole = wholes[kind];
  const head = records.row<Row>(`SELECT ${columns(facts)} FROM ${table} WHERE ${key} = ? AND business_id = ?`, id, business_id);
  if (!head) return undefined;
  const payments = records.rows<Row>(
    `SELECT ${PAYMENT} FROM payments LEFT JOIN cheques USING (payment_id) WHERE initial_bill_kind = ? AND initial_bill_id = ?
     ORDER BY payments.payment_id`,
    kind,
    id,
  );
  const rows = lines
    ? records.rows<Row>(`SELECT ${columns(lines.facts)} FROM ${lines.table} WHERE ${key} = ? ORDER BY rowid`, id)
    : [];
  return {
    id,
    head: plain(head),
    lines: rows.map((line) => Object.values(plain(line))),
    payments: payments.map((payment) => Object.values(plain(payment))),
  };
}

export const isEqual = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** What is told of a value, and what is enough of it after "instead of". */
type Told = { whole: string; short: string };

function tell(records: Records, [, told = '', textOf = (value: string | number) => value]: Fact, value: Value): Told {
  const short = String(textOf(value as never, records) ?? '');
  return { short, whole: short && told.replace('#', () => short).replace(/^1 (.+)s$/, '1 $1') };
}

function tellPayment(records: Records, [amount, , account_id, cheque_no]: Value[]) {
  const account = records.row<{ name: string; type: number }>(
    'SELECT account_name AS name, payment_account_type_id AS type FROM payment_accounts WHERE business_payment_account_id = ?',
    account_id,
  );
  const way = !account ? `by cheque ${cheque_no as string}` : account.type === 1 ? 'in cash' : `through ${account.name}`;
  return `${rupees(toRupees(Number(amount)))} paid ${way}`;
}

/** "3 packs instead of 1", "₹580 paid in cash", "no longer 5% off". */
function instead(now: Told, before: Told): string[] {
  if (now.whole === before.whole) return [];
  if (!now.whole) return [`no longer ${before.whole}`];
  return [before.whole ? `${now.whole} instead of ${before.short}` : now.whole];
}

/** Each value that is told otherwise than before. */
export const differences = (records: Records, facts: Fact[], before: Value[], now: Value[]) =>
  facts.flatMap((fact, place) => instead(tell(records, fact, now[place]), tell(records, fact, before[place])));

/** Lines that stand for the same, also where a product is on several of them. */
function pairsOf(before: Value[][], now: Value[][]) {
  const rest = [...before];
  const pairs = now.map((line) => {
    const place = rest.findIndex(([key]) => key === line[0]);
    return { now: line, before: place < 0 ? [] : rest.splice(place, 1)[0] };
  });
  return [...pairs, ...rest.map((line) => ({ before: line, now: [] }))];
}

function differencesOfLines(records: Records, { facts, nameOf }: Whole['lines'] & object, read: Value[][], now: Value[][]) {
  const pairs = pairsOf(read, now);
  return pairs.flatMap(({ before, now: line }) => {
    const changes = differences(records, facts.slice(1), before.slice(1), line.slice(1));
    if (changes.length === 0) return [];
    const name = nameOf((line[0] ?? before[0]) as never, records);
    if (before.length === 0) return `also ${changes[0]} of ${name}`;
    if (line.length === 0) return `${changes[0]} of ${name}`;
    return (pairs.length > 1 ? `${name}: ` : '') + changes.join(' and ');
  });
}

/** As many as are read before "Continue" is pressed, besides the payment. */
const MOST = 4;

/** What has become of a whole since it was read, in words. */
export function changesOf(records: Records, kind: WholeKind, read: State, now: State): string[] {
  const { facts, lines, follow }: Whole = wholes[kind];
  const before = follow ? { ...read, head: plain(follow(records, read.head)) } : read;
  if (isEqual(before, now)) return [];
  const changes = [
    ...differences(records, facts, Object.values(before.head), Object.values(now.head)),
    ...(lines ? differencesOfLines(records, lines, before.lines, now.lines) : []),
  ];
  if (changes.length > MOST) changes.splice(MOST - 1, Infinity, `${changes.length - MOST + 1} other changes`);
  const [money, moneyBefore] = [now, before].map(({ payments }) => {
    const whole = payments.map((payment) => tellPayment(records, payment)).join(' and ');
    return { whole, short: whole };
  });
  const told = [...changes, ...instead(money, moneyBefore)];
  return told.length > 0 ? told : ['other details'];
}

/** Somebody has saved it, and whoever has it open still is told so. */
export const noteChange = (records: Records, { business_id, business_user_id }: Writer, kind: WholeKind, id: number) =>
  records.run(
    'INSERT OR REPLACE INTO changes (kind, id, business_id, business_user_id) VALUES (?, ?, ?, ?)',
    kind,
    id,
    business_id,
    business_user_id,
  );

/** "Asha changed Invoice/78 at 4:12 pm", "You changed this on 12 Dec at 4:12 pm". */
export function changerOf(records: Records, { business_user_id }: Writer, kind: WholeKind, id: number) {
  const { ids, key = ids[0], table, name = "'this'" }: Whole = wholes[kind];
  const subject = records.row<{ name: string }>(`SELECT ${name} AS name FROM ${table} WHERE ${key} = ?`, id)!.name;
  const change = records.row<{ business_user_id: number; name: string; changed_at: string }>(
    `SELECT business_user_id, business_user_name AS name, changed_at FROM changes JOIN business_users USING (business_user_id)
     WHERE kind = ? AND id = ?`,
    kind,
    id,
  );
  if (!change) return `Meanwhile somebody changed ${subject}`;
  const { changed_at, name: colleague } = change;
  const day = dayOf(new Date(changed_at)) === today() ? '' : `on ${dayAndMonth(changed_at)} `;
  return `${change.business_user_id === business_user_id ? 'You' : colleague} changed ${subject} ${day}at ${clockTime(changed_at)}`;
}
