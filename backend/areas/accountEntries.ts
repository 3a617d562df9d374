/*
 * Lists the statement of one money account, and reads, saves and deletes the movements behind its
 * entries. A statement row carries ids made by movementIds, and the detail, edit and delete
 * requests take the same ids back and find the movement through findByIds. Amounts are read from
 * the database in paise, positive for credit and negative for debit, and leave through toRupees. A
 * movement that belongs to a cleared cheque can be read here, but edit and delete refuse it.
 */
import { savesWhole } from '../asRead.ts';
import { toRupees } from '../books.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import {
  boolean,
  calendarDate,
  countFromOne,
  emptyOr,
  list,
  nullable,
  number,
  optional,
  record,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import { listPage, offerChoices, type FilterGroup, type Sort } from '../listing.ts';
import type { Records } from '../records.ts';
import { Refusal, Reply } from '../reply.ts';
import { findAccount } from '../trade/accounts.ts';
import { deleteMovement, doubtsAboutDeletion, findMovement, saveMovement } from '../trade/accountTransactions.ts';
import { stateOf } from '../trade/changes.ts';
import { keepProofs, moment, shopTime } from '../trade/payments.ts';

/**
 * The condition is raw SQL over the columns of the listed rows. Each one is written in this code,
 * so no text from a request gets into it.
 */
const option = (alias: string, condition: string) => ({ alias, condition });

/**
 * The sign of amount decides between credit and debit. The type names go between single quotes
 * into the SQL, so they must equal txn_type letter by letter and hold no apostrophe.
 */
const statementGroups: FilterGroup[] = [
  { alias: 'credit or debit', options: [option('Credit', 'amount > 0'), option('Debit', 'amount < 0')] },
  {
    alias: 'transaction type',
    options: [
      'Payment In',
      'Payment Out',
      'Expense',
      'Cash Deposited',
      'Cash Withdrawal',
      'Account Transfer',
      'Adjustment',
      'Cheque Deposit',
      'Cheque Withdrawal',
    ].map((type) => option(type, `txn_type = '${type}'`)),
  },
];
/**
 * Amounts are ordered without their sign: otherwise "High to Low" would put a debit of 900 below a
 * credit of 5.
 */
const statementSorts: Sort[] = [
  { alias: 'Newest First', order: 'moment DESC' },
  { alias: 'Oldest First', order: 'moment ASC' },
  { alias: 'Amount: High to Low', order: 'abs(amount) DESC' },
  { alias: 'Amount: Low to High', order: 'abs(amount) ASC' },
];

/**
 * The first source takes only what neither of the other two takes: no expense and not external.
 */
export const chequeGroups: FilterGroup[] = [
  { alias: 'cheque type', options: [option('Received', 'is_credit_cheque'), option('Issued', 'NOT is_credit_cheque')] },
  {
    alias: 'source',
    options: [
      option('Customers and Distributors', 'expense_id IS NULL AND NOT is_external_cheque'),
      option('Expenses', 'expense_id IS NOT NULL'),
      option('External', 'is_external_cheque'),
    ],
  },
];
export const chequeSorts: Sort[] = [
  { alias: 'Cheque Date: Newest First', order: 'cheque_date DESC' },
  { alias: 'Cheque Date: Oldest First', order: 'cheque_date ASC' },
  { alias: 'Amount: High to Low', order: 'transaction_amount DESC' },
  { alias: 'Amount: Low to High', order: 'transaction_amount ASC' },
];

/** Grouping commas are how people copy an amount from the screen. */
export const withoutCommas = (text: string) => text.replace(/(?<=\d),(?=\d)/g, '');

/**
 * One entry of the account. amount is signed, and running is the balance after it, both in paise.
 * An entry from a payment has a payment_id. One from a cleared cheque can have a transaction_id
 * and a cheque_id together, so transaction_id alone does not prove a plain movement.
 */
type EntryRow = {
  txn_type: string;
  amount: number;
  running: number;
  moment: string;
  is_opening_balance_entry: boolean;
  is_adjustment_entry: boolean;
  cheque_id: number | null;
  cheque_no: string | null;
  transaction_id: number | null;
  payment_id: number | null;
  is_incoming: boolean | null;
  expense_id: number | null;
  transaction_remarks: string;
} & Record<string, unknown>;

/**
 * Types that are left out, such as Account Transfer and Adjustment, get the picture "landmark" in
 * toStatementRow.
 */
const pictures: Record<string, string> = {
  'Payment In': 'user',
  'Payment Out': 'truck',
  Expense: 'wallet',
  'Cash Deposited': 'banknote',
  'Cash Withdrawal': 'banknote',
  'Cheque Deposit': 'file-text',
  'Cheque Withdrawal': 'file-text',
};

/** The ids by which the forms read, change and delete an entry. Only what has two sides is a transfer. */
const movementIds = (id: number, isTransfer: boolean, isCredit: boolean) => ({
  ...(isTransfer && { transfer_transaction_id: id }),
  ...((isTransfer || isCredit) && { credit_transaction_id: id }),
  ...((isTransfer || !isCredit) && { debit_transaction_id: id }),
});

/** What a payment was for. */
function billsOf(records: Records, payment_id: number): string {
  // bill_kind lets at most one of the three joins match a ledger row, so coalesce picks the number
  // of that one bill. Rows of the payment that settle no bill are left out.
  const bills = records.rows<{ number: string | null }>(
    `SELECT coalesce(sale_invoice_no, purchase_invoice_no, expense_no) AS number FROM ledger
     LEFT JOIN sales ON bill_kind = 'sale' AND sale_id = bill_id
     LEFT JOIN purchases ON bill_kind = 'purchase' AND purchase_id = bill_id
     LEFT JOIN expenses ON bill_kind = 'expense' AND expense_id = bill_id
     WHERE document_kind = 'payment' AND document_id = ? AND bill_id IS NOT NULL`,
    payment_id,
  );
  // Two ledger rows with a bill give "Settled against 2 invoices", one gives its number, and a
  // payment without bills gives an empty text.
  if (bills.length > 1) return `Settled against ${bills.length} invoices`;
  return bills[0]?.number ? `Bill No: ${bills[0].number}` : '';
}

/**
 * Turns an entry into the row the statement shows. Keys that do not apply are left out of the row,
 * not sent as null.
 */
function toStatementRow(records: Records, row: EntryRow) {
  const { transaction_id, payment_id, cheque_id, txn_type, amount, is_adjustment_entry } = row;
  const isCredit = amount > 0;
  // A cleared cheque has a transaction_id too, but is coloured by its direction like a payment,
  // and gets one id instead of three.
  const isMovement = transaction_id !== null && cheque_id === null;
  const time = shopTime(row.moment);
  // The first that applies wins: the cheque number, then the remarks of a movement, then the bills
  // of a payment. An adjustment skips its remarks here, which are still sent as
  // transaction_remarks.
  const footer =
    row.cheque_no !== null
      ? `Cheque No: ${row.cheque_no}`
      : isMovement && !is_adjustment_entry
        ? row.transaction_remarks
        : payment_id === null
          ? ''
          : billsOf(records, payment_id);
  // With transaction_id 7, a transfer gets all three ids as 7, while an adjustment of +500 gets
  // only credit_transaction_id 7 and one of -500 only debit_transaction_id 7.
  return {
    txn_type,
    txn_color: isMovement ? '#3D4152' : isCredit ? '#008A32' : '#D33C3C',
    business_user_name: row.business_user_name ?? '',
    pay_accs_txn_img_url_mobile: `practice-file:entry-${pictures[txn_type] ?? 'landmark'}`,
    amount: toRupees(amount),
    transaction_amount: toRupees(Math.abs(amount)),
    balance: toRupees(row.running),
    txn_narration_header: row.txn_narration_header,
    txn_narration_footer: footer,
    transaction_utr: row.transaction_utr,
    transaction_date: time,
    txn_time: time,
    transaction_remarks: row.transaction_remarks,
    is_opening_balance_entry: row.is_opening_balance_entry,
    is_adjustment_entry,
    ...(cheque_id !== null && { cheque_id }),
    ...(row.expense_id !== null && { expense_id: row.expense_id }),
    ...(transaction_id !== null && movementIds(transaction_id, isMovement && !is_adjustment_entry, isCredit)),
    ...(payment_id !== null && { pay_id_type: row.is_incoming ? 'piss' : 'pops', payment_summary_id: payment_id }),
  };
}

/**
 * Shared by detail, edit and delete. Each may be empty, because an adjustment has only one of
 * them.
 */
const idFields = {
  transfer_transaction_id: emptyOr(wholeNumber),
  credit_transaction_id: emptyOr(wholeNumber),
  debit_transaction_id: emptyOr(wholeNumber),
};
type Ids = Read<typeof idFields>;

/**
 * The first id that is not null is used, and the others are not compared with it: in what
 * movementIds gives out, they are all the same number. The search is bound to the business of the
 * login.
 */
function findByIds(records: Records, { business_id }: Login, ids: Ids) {
  const id = ids.transfer_transaction_id ?? ids.credit_transaction_id ?? ids.debit_transaction_id;
  if (id === null) throw new Refusal('transfer_transaction_id, credit_transaction_id or debit_transaction_id must be sent');
  return findMovement(records, business_id, id);
}

/**
 * Either account may be empty, as an adjustment touches only one. The amount is passed on as it
 * was sent, with no conversion to paise here.
 */
const moveFields = {
  ...idFields,
  transaction_debit_account_id: emptyOr(wholeNumber),
  transaction_credit_account_id: emptyOr(wholeNumber),
  transaction_amount: number,
  transaction_date: moment,
  transaction_utr: nullable(text),
  transaction_remarks: nullable(text),
  is_adjustment_entry: boolean,
  transaction_document_image_url: nullable(text),
  transaction_records: nullable(list(record)),
};

/**
 * Makes the handler for adding (true) or editing (false). Both read the same fields and end in
 * saveMovement, which gets a transaction_id only for an edit.
 */
const save = (isNew: boolean) =>
  savesWhole('movement', moveFields, (request, { records, login }) => {
    // Ids sent along with a new movement are ignored.
    const existing = isNew ? undefined : findByIds(records, login, request);
    if (existing?.cheque_id) throw new Refusal('A cleared cheque is changed in the list of cheques');
    // An adjustment stays an adjustment and a transfer a transfer: the kind decides which ids the
    // forms hold for the entry.
    if (existing && existing.is_adjustment_entry !== request.is_adjustment_entry) {
      throw new Refusal('is_adjustment_entry must be that of the transaction');
    }
    // keepProofs runs while this argument is being built, so the proofs are dealt with before the
    // movement is saved. Texts sent as null become empty texts.
    const id = saveMovement(records, login, {
      transaction_id: existing?.transaction_id,
      transaction_debit_account_id: request.transaction_debit_account_id,
      transaction_credit_account_id: request.transaction_credit_account_id,
      is_adjustment_entry: request.is_adjustment_entry,
      transaction_amount: request.transaction_amount,
      transaction_date: request.transaction_date,
      transaction_utr: request.transaction_utr ?? '',
      transaction_remarks: request.transaction_remarks ?? '',
      image_url: request.transaction_document_image_url ?? '',
      transaction_records: keepProofs(records, login.business_id, request.transaction_records),
    });
    // There is no signed amount here, so the credit side is told by its account: an adjustment
    // with only a debit account returns only debit_transaction_id.
    return movementIds(id, !request.is_adjustment_entry, request.transaction_credit_account_id !== null);
  });

/** The statement of an account, and the entries that are no payments. */
export const accountEntries: Area = {
  'python cash_and_bank/get_pay_acc_filters': forBusiness({ for_cheques: boolean }, ({ for_cheques }) => {
    const { groups, sort_filters } = for_cheques
      ? offerChoices(chequeGroups, chequeSorts)
      : offerChoices(statementGroups, statementSorts);
    return { [for_cheques ? 'cheque_filters' : 'statement_filters']: groups, sort_filters };
  }),

  'python cash_and_bank/get_pay_acc_statement': forBusiness(
    {
      page_no: countFromOne,
      business_payment_account_id: wholeNumber,
      statement_filters: list(record),
      sort_filter: record,
      from_date: calendarDate,
      to_date: calendarDate,
      search_text: text,
    },
    (request, { records, login }) => {
      const { page_no, business_payment_account_id: id, statement_filters: filters, sort_filter, from_date, to_date } = request;
      findAccount(records, login.business_id, id);
      const search_text = withoutCommas(request.search_text);
      // The running balance is summed inside, over the whole account, and the dates are applied
      // outside. Entries of +500, -200 and +100 run 500, 300, 400, and a period with only the last
      // two still shows 300 and 400. With the dates inside, it would start from zero. entry_id
      // settles equal moments in the sum and in the default order alike. The search sees 150000
      // paise as "1500.00", which is why commas are taken out of the search text first.
      const rows = listPage<EntryRow>(
        records,
        {
          select: `* FROM (SELECT *, sum(amount) OVER (ORDER BY moment, entry_id) AS running FROM account_entries
            WHERE business_id = ? AND business_payment_account_id = ?)`,
          condition: 'entry_date BETWEEN ? AND ?',
          values: [login.business_id, id, from_date, to_date],
          searched: ['transaction_utr', "printf('%.2f', abs(amount) / 100.0)", 'txn_narration_header'],
          order: 'moment DESC, entry_id DESC',
          groups: statementGroups,
          sorts: statementSorts,
        },
        { page_no, search_text, filters, sort_filter },
      );
      // An opening balance only adds up with a complete list in the default order, so a search, a
      // chosen sort or a selected filter drops it. JSON.stringify writes no spaces, so this text
      // finds a selected option at any depth.
      const isWhole =
        search_text.trim() === '' && !sort_filter.sort_alias && !JSON.stringify(filters).includes('"is_selected":true');
      // Strictly before from_date, because the list itself includes that day. Without earlier
      // entries the sum is 0.
      const before = records.row<{ sum: number }>(
        `SELECT coalesce(sum(amount), 0) AS sum FROM ledger
         WHERE business_id = ? AND book = 'money' AND account_id = ? AND entry_date < ?`,
        login.business_id,
        id,
        from_date,
      )!.sum;
      return {
        transactions: rows.map((row) => toStatementRow(records, row)),
        ...(isWhole && { show_opening_closing_balance: true, opening_balance: toRupees(before) }),
      };
    },
  ),

  'python cash_and_bank/get_pay_acc_transaction_detail': forBusiness(idFields, (ids, { records, login }) => {
    // amount is taken out here so that the paise do not slip into the reply with the rest of
    // found.
    const { transaction_id, amount, ...found } = findByIds(records, login, ids);
    const { transaction_debit_account_id: debit, transaction_credit_account_id: credit, cheque_id } = found;
    // Deleted accounts are included, so an old movement keeps the names of both sides. A null id
    // matches no row and gives an empty name.
    const nameOf = (id: number | null) =>
      records.row<{ name: string }>('SELECT account_name AS name FROM payment_accounts WHERE business_payment_account_id = ?', id)
        ?.name ?? '';
    // A deleted account has no type here, so it is passed over when the account to show is chosen.
    // If neither side is left, the account's details are left out of the reply.
    const typeOf = (id: number | null) =>
      records.row<{ type: number }>(
        'SELECT payment_account_type_id AS type FROM payment_accounts WHERE business_payment_account_id = ? AND NOT is_deleted',
        id,
      )?.type;
    // Of a deposit or withdrawal, the bank: the cash account is known.
    const concerned = [debit, credit].find((id) => (typeOf(id) ?? 0) > 1) ?? [debit, credit].find((id) => typeOf(id));
    const cheque =
      cheque_id === null
        ? undefined
        : records.row<object>(
            `SELECT cheque_no, cheque_date, is_credit_cheque, is_cheque_open, is_external_cheque, transaction_amount
           FROM cheque_register WHERE cheque_id = ?`,
            cheque_id,
          );
    // The order of the spreads counts: a later one replaces keys of the same name, so the
    // movement's own values win over those of the account. as_read is the state of the cheque if
    // there is one, otherwise of the movement.
    return {
      transaction: {
        ...(concerned && findAccount(records, login.business_id, concerned)),
        ...found,
        business_payment_account_transaction_id: transaction_id,
        ...movementIds(transaction_id, debit !== null && credit !== null, credit !== null),
        debit_account_name: nameOf(debit),
        credit_account_name: nameOf(credit),
        transaction_amount: toRupees(amount),
        transaction_date: shopTime(found.transaction_date),
        transaction_records: JSON.parse(found.transaction_records) as unknown,
        ...cheque,
        as_read:
          cheque_id === null
            ? stateOf(records, login.business_id, 'movement', transaction_id)
            : stateOf(records, login.business_id, 'cheque', cheque_id),
      },
    };
  }),

  'python cash_and_bank/add_pay_acc_transaction': save(true),
  'python cash_and_bank/edit_pay_acc_transaction': save(false),

  'python cash_and_bank/delete_pay_acc_transaction': savesWhole(
    'movement',
    { ...idFields, overwrite_warning: optional(boolean) },
    ({ overwrite_warning, ...ids }, { records, login }) => {
      const movement = findByIds(records, login, ids);
      if (movement.cheque_id) throw new Refusal('A cleared cheque is reverted in the list of cheques');
      const doubts = doubtsAboutDeletion(records, login.business_id, movement);
      // The first request deletes nothing and returns the doubts as warnings. Sent again with
      // overwrite_warning, it goes through.
      if (doubts.length > 0 && !overwrite_warning) {
        return new Reply(501, 'Please check the balance', { warnings: doubts.map((warning) => ({ warning })) });
      }
      deleteMovement(records, movement.transaction_id);
      return {};
    },
  ),
};
