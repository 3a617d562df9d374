import { dayOf, today, toRupees } from '../books.ts';
import { grouped } from '../pages/html.ts';
import type { Records, Value } from '../records.ts';
import { billedNow } from './customers.ts';
import { whoRemains } from './dues.ts';
import type { Writer } from './payments.ts';

type Text = string | number | null | undefined;
/** A column, and how it is told: "#" stands for what `textOf` makes of its value. Nothing is told of an empty text. */
type Fact = [column: string, told: string, textOf?: (value: never, records: Records) => Text];
type Row = Record<string, Value>;

/** What makes sense only together, as one user has made it. The columns are what he enters, and nothing that follows from it. */
type Whole = {
  id: string;
  table: string;
  facts: Fact[];
  /** The first column names what a line is of. */
  lines?: { table: string; nameOf: (key: never, records: Records) => Text; facts: Fact[] };
  /** An old state, as merges and the like have made it since: nobody has to be asked about them. */
  follow?: (records: Records, head: Row) => Row;
};

const rupees = (amount: number) => amount && `₹${grouped(amount, Number.isInteger(amount) ? 0 : 2)}`;
const either = (yes: string, no: string) => (value: boolean) => (value ? yes : no);
const dayAndMonth = (day: string) =>
  day && new Date(day).toLocaleDateString('en-IN', { timeZone: 'Asia/Kolkata', day: 'numeric', month: 'short' });
const nameIn = (table: string, name: string, id: string) => (value: Value, records: Records) =>
  records.row<{ name: string }>(`SELECT ${name} AS name FROM ${table} WHERE ${id} = ?`, value)?.name;
const hsnCode = nameIn('hsn_codes', 'hsn_code', 'hsn_code_id');
const productOf = nameIn('batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id)', 'medicine_name', 'batch_id');

export const wholes = {
  sale: {
    id: 'sale_id',
    table: 'sales',
    facts: [
      ['sale_is_challan', '#', either('a challan', 'invoiced')],
      ['sale_with_gst', '#', either('with GST', 'without GST')],
      ['customer_id', 'for #', (id: number, records) => (id ? nameIn('customers', 'customer_name', 'customer_id')(id, records) : 'Cash Sale')],
      ['nullif(patient_id, 0) AS patient_id', 'for the patient #', nameIn('patients', 'patient_name', 'patient_id')],
      ['doctor_id', 'by Dr. #', nameIn('doctors', 'doctor_name', 'doctor_id')],
      ['record_id', '#', (id: number | null) => id && 'a prescription'],
      ['sale_invoice_date', 'dated #', dayAndMonth],
      ['sale_due_date', 'due on #', dayAndMonth],
      ['sale_return_adjustment_amount', '# taken from returns', rupees],
      ['custom_charge', '# charged besides', rupees],
    ],
    lines: {
      table: 'sale_lines',
      nameOf: productOf,
      facts: [
        ['batch_id', ''],
        ['iif(qty_packs + qty_units > 0, qty_packs, sale_transaction_quantity)', '# packs'],
        ['qty_units', '# loose units'],
        ['sale_transaction_free_quantity', '# free packs'],
        ['sale_transaction_rate', 'at #', rupees],
        ['sale_transaction_item_discount', '#% off'],
        ['sale_scheme_percent', '#% scheme'],
      ],
    },
    // Who was deleted has left his bills to the cash sales.
    follow: (records, head) => {
      const now = billedNow(records, head as { customer_id: number; patient_id: number | null });
      const isGone = records.row('SELECT 1 FROM customers WHERE customer_id = ? AND is_deleted', now.customer_id);
      return { ...now, patient_id: now.patient_id || null, customer_id: isGone ? 0 : now.customer_id };
    },
  },
  purchase: {
    id: 'purchase_id',
    table: 'purchases',
    facts: [
      ['purchase_is_challan', '#', either('a challan', 'invoiced')],
      ['purchase_with_gst', '#', either('with GST', 'without GST')],
      ['distributor_id', 'from #', nameIn('distributors', 'distributor_name', 'distributor_id')],
      ['purchase_invoice_no', 'numbered #'],
      ['purchase_invoice_date', 'dated #', dayAndMonth],
      ['purchase_due_date', 'due on #', dayAndMonth],
      ['purchase_bill_discount', '#% off the bill'],
      ['purchase_return_adjustment_amount', '# taken from returns', rupees],
      ['custom_charge', '# charged besides', rupees],
    ],
    lines: {
      table: 'purchase_lines',
      nameOf: productOf,
      facts: [
        ['batch_id', ''],
        ['purchase_transaction_quantity', '# packs'],
        ['purchase_transaction_free_quantity', '# free packs'],
        ['purchase_transaction_rate', 'bought at #', rupees],
        ['purchase_transaction_item_discount', '#% off'],
        ['purchase_transaction_scheme', '#% scheme'],
        ['batch_mrp', 'MRP #', rupees],
        ['batch_sale_rate', 'sold at #', rupees],
        ['batch_price_to_retailer', 'sold to retailers at #', rupees],
        ['batch_suggested_retail_price', 'suggested at #', rupees],
        ['hsn_code_id', 'HSN Code #', hsnCode],
        ['batch_gst_rate', '#% GST'],
      ],
    },
    follow: (records, head) => ({
      ...head,
      distributor_id: whoRemains(records, { book: 'distributor', id: Number(head.distributor_id) }).id,
    }),
  },
  expense: {
    id: 'expense_id',
    table: 'expenses',
    facts: [
      ['expense_with_gst', '#', either('with GST', 'without GST')],
      ['party_id', 'to #', nameIn('expense_parties', 'party_name', 'party_id')],
      ['expense_category_id', 'for #', nameIn('expense_categories', 'expense_category', 'expense_category_id')],
      ['expense_date', 'dated #', dayAndMonth],
      ['invoice_no', 'numbered #'],
    ],
    lines: {
      table: 'expense_items',
      nameOf: (name: string) => name,
      facts: [
        ['expense_item_name', ''],
        ['expense_transaction_quantity', '#'],
        ['expense_transaction_rate', 'at #', rupees],
        ['expense_gst_rate', '#% GST'],
        ['expense_hsn_code_id', 'HSN Code #', hsnCode],
      ],
    },
  },
} satisfies Record<string, Whole>;
export type WholeKind = keyof typeof wholes;

export type State = { head: Row; lines: Value[][]; payment: Value[] | null };

/** How its first payment was made. */
const PAYMENT = `payment_amount, payment_date, payments.business_payment_account_id, cheque_no, cheque_micr, cheque_date,
  transaction_utr, transaction_remarks, transaction_records`;

/** As its user has made it. Also goes to the phone, and comes back from there. */
export function stateOf(records: Records, { business_id }: Writer, kind: WholeKind, id: number): State | undefined {
  const { id: idName, table, facts, lines }: Whole = wholes[kind];
  const columns = (of: Fact[]) => of.map(([column]) => column).join(', ');
  const head = records.row<Row>(`SELECT ${columns(facts)} FROM ${table} WHERE ${idName} = ? AND business_id = ?`, id, business_id);
  if (!head) return undefined;
  const payment = records.row<Row>(
    `SELECT ${PAYMENT} FROM payments LEFT JOIN cheques USING (payment_id) WHERE initial_bill_kind = ? AND initial_bill_id = ?`,
    kind,
    id,
  );
  const rows = lines ? records.rows<Row>(`SELECT ${columns(lines.facts)} FROM ${lines.table} WHERE ${idName} = ? ORDER BY rowid`, id) : [];
  return { head, lines: rows.map((line) => Object.values(line)), payment: payment ? Object.values(payment) : null };
}

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** What is told of a value, and what is enough after "instead of". */
type Told = { whole: string; short: string };

function tell(records: Records, [, told, textOf = (value: Text) => value]: Fact, value: Value): Told {
  const short = String(textOf(value as never, records) || '');
  return { short, whole: short && told.replace('#', () => short).replace(/^1 (.+)s$/, '1 $1') };
}

function tellPayment(records: Records, payment: Value[] | null): Told {
  if (!payment) return { whole: '', short: '' };
  const [amount, , account_id, cheque_no] = payment;
  const account = records.row<{ name: string; type: number }>(
    'SELECT account_name AS name, payment_account_type_id AS type FROM payment_accounts WHERE business_payment_account_id = ?',
    account_id,
  );
  const way = !account ? `by cheque ${cheque_no as string}` : account.type === 1 ? 'in cash' : `through ${account.name}`;
  const whole = `${rupees(toRupees(Number(amount)))} paid ${way}`;
  return { whole, short: whole };
}

/** "3 packs instead of 1", "₹580 paid in cash", "no longer 5% off". */
function instead(now: Told, before: Told): string[] {
  if (!now.whole && !before.whole) return [];
  if (!now.whole) return [`no longer ${before.whole}`];
  if (!before.whole) return [now.whole];
  // A remark or a picture.
  return [now.whole === before.whole ? `other details of ${now.whole}` : `${now.whole} instead of ${before.short}`];
}

const differences = (records: Records, facts: Fact[], before: Value[], now: Value[]) =>
  facts.flatMap((fact, place) =>
    isSame(before[place], now[place]) ? [] : instead(tell(records, fact, now[place]), tell(records, fact, before[place])),
  );

/** Lines that stand for the same, also where a product is on several of them. */
function pairsOf(before: Value[][], now: Value[][]) {
  const rest = [...before];
  const pairs = now.map((line) => {
    const place = rest.findIndex(([key]) => key === line[0]);
    return { now: line, before: place < 0 ? [] : rest.splice(place, 1)[0] };
  });
  return [...pairs, ...rest.map((line) => ({ before: line, now: [] }))];
}

/** What has become of a document since it was read, in words. */
export function changesOf(records: Records, kind: WholeKind, read: State, now: State): string[] {
  const { facts, lines, follow = (_: Records, head: Row) => head }: Whole = wholes[kind];
  const pairs = pairsOf(read.lines, now.lines);
  const ofLines = pairs.flatMap(({ before, now: line }) => {
    const [, ...columns] = lines!.facts;
    const changes = differences(records, columns, before.slice(1), line.slice(1));
    if (changes.length === 0) return [];
    const name = String(lines!.nameOf((line[0] ?? before[0]) as never, records));
    if (before.length === 0) return `also ${changes[0]} of ${name}`;
    if (line.length === 0) return `${changes[0]} of ${name}`;
    return (pairs.length > 1 ? `${name}: ` : '') + changes.join(' and ');
  });
  return [
    ...differences(records, facts, Object.values(follow(records, read.head)), Object.values(now.head)),
    ...ofLines,
    ...(isSame(read.payment, now.payment) ? [] : instead(tellPayment(records, now.payment), tellPayment(records, read.payment))),
  ];
}

/** Somebody has saved the document, and whoever has it open still is told so. */
export const noteChange = (records: Records, { business_id, business_user_id }: Writer, kind: WholeKind, id: number) =>
  records.run(
    'INSERT OR REPLACE INTO changes (kind, id, business_id, business_user_id) VALUES (?, ?, ?, ?)',
    kind,
    id,
    business_id,
    business_user_id,
  );

/** "Asha changed this at 4:12 pm", "You changed this on 12 Dec at 4:12 pm". */
export function changerOf(records: Records, { business_user_id }: Writer, kind: WholeKind, id: number) {
  const change = records.row<{ business_user_id: number; name: string; changed_at: string }>(
    `SELECT business_user_id, business_user_name AS name, changed_at FROM changes JOIN business_users USING (business_user_id)
     WHERE kind = ? AND id = ?`,
    kind,
    id,
  );
  if (!change) return 'This was changed meanwhile';
  const moment = new Date(change.changed_at);
  const time = moment.toLocaleTimeString('en-IN', { timeZone: 'Asia/Kolkata', hour: 'numeric', minute: '2-digit', hour12: true });
  const day = dayOf(moment) === today() ? '' : `on ${dayAndMonth(change.changed_at)} `;
  return `${change.business_user_id === business_user_id ? 'You' : change.name} changed this ${day}at ${time.replace(/\s/, ' ')}`;
}
