/*
 * Describes, as data, the records that a user makes in one go: where each is stored, under which
 * ids it is known, and which columns he enters. Each fact pairs a column with a wording and, where
 * needed, a function that turns the stored value into readable text. The helpers before `wholes`
 * supply those functions, some by looking up a name in the records. Columns, tables and names are
 * pieces of SQL, so an expression or a subquery can take the place of a plain name. Sales and
 * purchases also carry `follow`, which brings an old state up to what holds now.
 */
import { toRupees } from '../books.ts';
import type { Records, Value } from '../records.ts';
import { grouped, percentText } from '../texts.ts';
import { billedNow } from './customers.ts';
import { whoRemains } from './dues.ts';
import { paymentIdNames } from './payments.ts';

/**
 * The helpers below give an empty text, null or undefined where there is nothing to tell, so
 * whoever fills a "#" has to expect all three.
 */
type Text = string | number | null | undefined;
/** A column, and how it is told: "#" stands for what `textOf` makes of its value. Without a text it counts among "other details". */
export type Fact = [column: string, told?: string, textOf?: (value: never, records: Records) => Text];
/**
 * One row by column names, such as the head that `follow` receives and gives back.
 */
export type Row = Record<string, Value>;

/** What makes sense only together, as one user has made it. The columns are what he enters, and nothing that follows from it. */
export type Whole = {
  /** Under which requests and replies name it. The first is also its column, unless `key` is. */
  ids: readonly string[];
  /**
   * Needed where the ids are not columns: a movement comes in under three names, for transfer,
   * credit and debit, and all of them are looked up in transaction_id.
   */
  key?: string;
  /**
   * Anything that can stand after FROM. The cheque uses a subquery here, because its
   * transaction_records lie in account_transactions.
   */
  table: string;
  /** How the user knows it, who can be at another one by the time he is told of it: an expression of its columns. */
  name?: string;
  /**
   * The text functions get the value of the column first and the records second; those that look
   * up names need the second.
   */
  facts: Fact[];
  /** The first column names what a line is of. */
  lines?: { table: string; nameOf: (key: never, records: Records) => Text; facts: Fact[] };
  /** How an old state reads after merges and the like: nobody has to be asked about them. */
  follow?: (records: Records, head: Row) => Row;
};

/**
 * A rate of 0 reads like none at all: both give an empty text.
 */
export const percent = (rate: number | null) => (rate ? percentText(rate) : '');
/**
 * Whole amounts go without decimals, others with two: 1250 asks for 0 decimals, 1250.5 for 2. Zero
 * and null give an empty text.
 */
export const rupees = (amount: number | null) => (amount ? `₹${grouped(amount, Number.isInteger(amount) ? 0 : 2)}` : '');
/**
 * For `amount` of a movement and `payment_amount`, which are converted to rupees first. The other
 * amounts in `wholes` go to `rupees` as they are, so a new fact has to pick the one that fits its
 * column.
 */
const ofPaise = (amount: number) => rupees(toRupees(amount));
/**
 * A date without a time is parsed as midnight UTC, which is 05:30 in Kolkata, so the day stays the
 * same: 2025-03-05 is told as the 5th of March. The year is not told, and null passes through.
 */
export const dayAndMonth = (day: string | null) =>
  day && new Date(day).toLocaleDateString('en-IN', { timeZone: 'Asia/Kolkata', day: 'numeric', month: 'short' });
/**
 * Moments are told in Indian time whatever the zone of the server: 08:30 UTC becomes 2:00 pm.
 * Runtimes differ in the kind of space they put before am and pm; the replacement makes it the
 * same one everywhere.
 */
export const clockTime = (moment: string) =>
  new Date(moment)
    .toLocaleTimeString('en-IN', { timeZone: 'Asia/Kolkata', hour: 'numeric', minute: '2-digit', hour12: true })
    .replace(/\s/, ' ');
/**
 * Null counts as no.
 */
const either = (yes: string, no: string) => (value: boolean | null) => (value ? yes : no);
/**
 * Builds a text function that looks a name up by id. Table, name and id become part of the SQL and
 * therefore must be literals from this code; the value itself is bound. An id without a row gives
 * undefined instead of failing.
 */
const nameIn = (table: string, name: string, id: string) => (value: Value, records: Records) =>
  records.row<{ name: string }>(`SELECT ${name} AS name FROM ${table} WHERE ${id} = ?`, value)?.name;
const customerName = nameIn('customers', 'customer_name', 'customer_id');
const distributorName = nameIn('distributors', 'distributor_name', 'distributor_id');
const accountName = nameIn('payment_accounts', 'account_name', 'business_payment_account_id');
const hsnCode = nameIn('hsn_codes', 'hsn_code', 'hsn_code_id');
/**
 * The lines of sales and purchases hold a batch_id, and the name of the medicine is two joins away
 * from it: by the stock of the batch, then by the medicine of that stock.
 */
const productOf = nameIn('batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id)', 'medicine_name', 'batch_id');

/**
 * Shared by movements, cheques and payments. They have no text, so a change in them counts among
 * the "other details".
 */
const DETAILS: Fact[] = [['transaction_utr'], ['transaction_remarks'], ['transaction_records']];

/**
 * In a sale line the packs come from qty_packs as soon as qty_packs and qty_units add up to more
 * than 0, otherwise from sale_transaction_quantity. So 0 packs with 5 loose units read as 0 packs,
 * and the older-looking total is not mixed in.
 */
export const wholes = {
  sale: {
    ids: ['sale_id'],
    table: 'sales',
    name: 'sale_invoice_no',
    facts: [
      ['sale_is_challan', '#', either('a challan', 'invoiced')],
      ['sale_with_gst', '#', either('with GST', 'without GST')],
      ['customer_id', 'for #', (id: number | null, records) => (id ? customerName(id, records) : 'Cash Sale')],
      ['patient_id', 'for the patient #', nameIn('patients', 'patient_name', 'patient_id')],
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
        ['batch_id'],
        ['iif(qty_packs + qty_units > 0, qty_packs, sale_transaction_quantity)', '# packs'],
        ['qty_units', '# loose units'],
        ['sale_transaction_free_quantity', '# free packs'],
        ['sale_transaction_rate', 'at #', rupees],
        ['sale_transaction_item_discount', '# off', percent],
        ['sale_scheme_percent', '# scheme', percent],
      ],
    },
    follow: (records, head) => {
      // Customer and patient are brought up to date first, so the check below looks for the
      // customer who holds the bill now and not for the one in the old state.
      const now = billedNow(records, head as { customer_id: number; patient_id: number | null });
      // `condition` ends with the name of a column, which the "= ?" completes. An id that finds no
      // row becomes null, and a null id stays null, since it equals nothing in SQL.
      const ifThere = (id: Value, condition: string) => (records.row(`SELECT 1 FROM ${condition} = ?`, id) ? id : null);
      return {
        ...now,
        // Who was deleted has left his bills to the cash sales.
        customer_id: ifThere(now.customer_id, 'customers WHERE NOT is_deleted AND customer_id'),
        record_id: ifThere(head.record_id, 'prescriptions WHERE record_id'),
      };
    },
  },
  purchase: {
    ids: ['purchase_id'],
    table: 'purchases',
    name: "'bill ' || purchase_invoice_no",
    facts: [
      ['purchase_is_challan', '#', either('a challan', 'invoiced')],
      ['purchase_with_gst', '#', either('with GST', 'without GST')],
      ['distributor_id', 'from #', distributorName],
      ['purchase_invoice_no', 'numbered #'],
      ['purchase_invoice_date', 'dated #', dayAndMonth],
      ['purchase_due_date', 'due on #', dayAndMonth],
      ['purchase_bill_discount', '# off the bill', percent],
      ['purchase_return_adjustment_amount', '# taken from returns', rupees],
      ['custom_charge', '# charged besides', rupees],
    ],
    lines: {
      table: 'purchase_lines',
      nameOf: productOf,
      facts: [
        ['batch_id'],
        ['purchase_transaction_quantity', '# packs'],
        ['purchase_transaction_free_quantity', '# free packs'],
        ['purchase_transaction_rate', 'bought at #', rupees],
        ['purchase_transaction_item_discount', '# off', percent],
        ['purchase_transaction_scheme', '# scheme', percent],
        ['batch_mrp', 'MRP #', rupees],
        ['hsn_code_id', 'HSN Code #', hsnCode],
        ['batch_gst_rate', '# GST', percent],
      ],
    },
    // After a merge the old distributor_id may point to one who was merged away; whoRemains gives
    // the id that took its place. Everything else in the head stays as it was.
    follow: (records, head) => ({
      ...head,
      distributor_id: whoRemains(records, { book: 'distributor', id: Number(head.distributor_id) }).id,
    }),
  },
  expense: {
    ids: ['expense_id'],
    table: 'expenses',
    name: "(SELECT 'the expense to ' || party_name FROM expense_parties p WHERE p.party_id = expenses.party_id)",
    facts: [
      ['expense_with_gst', '#', either('with GST', 'without GST')],
      ['party_id', 'to #', nameIn('expense_parties', 'party_name', 'party_id')],
      ['expense_category_id', 'for #', nameIn('expense_categories', 'expense_category', 'expense_category_id')],
      ['expense_date', 'dated #', dayAndMonth],
      ['invoice_no', 'numbered #'],
    ],
    lines: {
      table: 'expense_items',
      // The first column of these lines is the name itself, so there is nothing to look up.
      nameOf: (name: string) => name,
      facts: [
        ['expense_item_name'],
        ['expense_transaction_quantity', '#'],
        ['expense_transaction_rate', 'at #', rupees],
        ['expense_gst_rate', '# GST', percent],
        ['expense_hsn_code_id', 'HSN Code #', hsnCode],
      ],
    },
  },
  sale_return: {
    ids: ['sale_return_id'],
    table: 'sale_returns',
    facts: [
      ['sale_return_amount', '#', rupees],
      ['sale_return_date', 'dated #', dayAndMonth],
      ['credit_note_no', 'numbered #'],
    ],
  },
  purchase_return: {
    ids: ['purchase_return_id'],
    table: 'purchase_returns',
    facts: [
      ['purchase_return_amount', '#', rupees],
      ['purchase_return_date', 'dated #', dayAndMonth],
      ['debit_note_no', 'numbered #'],
    ],
  },
  movement: {
    ids: ['transfer_transaction_id', 'credit_transaction_id', 'debit_transaction_id'],
    key: 'transaction_id',
    table: 'account_transactions',
    facts: [
      ['amount', '#', ofPaise],
      ['transaction_debit_account_id', 'from #', accountName],
      ['transaction_credit_account_id', 'to #', accountName],
      ['transaction_date', 'dated #', dayAndMonth],
      ...DETAILS,
    ],
  },
  cheque: {
    ids: ['cheque_id'],
    table: '(SELECT r.*, transaction_records FROM cheque_register r LEFT JOIN account_transactions USING (cheque_id))',
    facts: [
      ['cheque_no', 'numbered #'],
      ['transaction_amount', '#', rupees],
      ['business_payment_account_id', 'cleared through #', accountName],
      ['transaction_date'],
      ...DETAILS,
    ],
  },
  prescription: {
    ids: ['record_id'],
    table: 'prescriptions',
    facts: [
      ['(SELECT count(*) FROM prescription_pages p WHERE p.record_id = prescriptions.record_id) AS count', '# pages'],
      ['(SELECT group_concat(record_image_url) FROM prescription_pages p WHERE p.record_id = prescriptions.record_id) AS pages'],
    ],
  },
  payment: {
    ids: paymentIdNames,
    key: 'payment_id',
    table: 'payments',
    facts: [
      ['payment_amount', '#', ofPaise],
      ['business_payment_account_id', 'through #', accountName],
      ['payment_date', 'dated #', dayAndMonth],
      ...DETAILS,
    ],
  },
} satisfies Record<string, Whole>;
/**
 * `satisfies` checks each entry against Whole and still keeps the keys, so this is the union of
 * the names above. Annotating `wholes` as a Record<string, Whole> would widen it to string.
 */
export type WholeKind = keyof typeof wholes;
