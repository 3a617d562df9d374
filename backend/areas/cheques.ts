/*
 * Serves the cheque register of a business: the list with its total, a single cheque, clearing or
 * reopening one, and deleting one. Requests about a single cheque first load it through
 * findCheque, which ties the id to the business of the login, and both reading requests shape
 * their rows with toChequeRow. A cheque is either open or cleared: reverting is refused for an
 * open one, deleting for a cleared one. The checks stand here, while clearCheque, revertCheque and
 * deleteCheque make the changes.
 */
import { savesWhole } from '../asRead.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import { boolean, list, nullable, oneOf, optional, record, text, wholeNumber } from '../fields.ts';
import { listPage } from '../listing.ts';
import type { Records } from '../records.ts';
import { Refusal, Reply } from '../reply.ts';
import { AccountType, findAccount, pictureOf } from '../trade/accounts.ts';
import { stateOf } from '../trade/changes.ts';
import { clearCheque, deleteCheque, revertCheque } from '../trade/cheques.ts';
import { keepProofs, moment, shopTime } from '../trade/payments.ts';
import { chequeGroups, chequeSorts, withoutCommas } from './accountEntries.ts';

/**
 * Names the columns that are read here. Other columns stay unknown to the types but still reach
 * the reply through the spread in toChequeRow.
 */
type ChequeRow = Record<string, unknown> & {
  cheque_id: number;
  business_id: number;
  is_credit_cheque: boolean;
  is_cheque_open: boolean;
  payment_id: number;
  payment_date: string;
  transaction_amount: number;
  transaction_id: number | null;
  transaction_date: string | null;
  bank_name: string | null;
};

/**
 * The five fields named in the parameter are taken out of the row because they go out changed:
 * payment_id under another name, bank_name just as a picture, the dates through shopTime. Left in
 * the rest, they would also go out raw.
 */
function toChequeRow(
  records: Records,
  { payment_id, payment_date, transaction_id, transaction_date, bank_name, ...cheque }: ChequeRow,
) {
  // With transaction 7, a received cheque gets credit_transaction_id: 7 and an issued one
  // debit_transaction_id: 7.
  const side = cheque.is_credit_cheque ? 'credit_transaction_id' : 'debit_transaction_id';
  return {
    ...cheque,
    as_read: stateOf(records, cheque.business_id, 'cheque', cheque.cheque_id),
    payment_date: shopTime(payment_date),
    pay_id_type: cheque.is_credit_cheque ? 'piss' : 'pops',
    payment_summary_id: payment_id,
    pay_acc_image_url: pictureOf(bank_name),
    // Also that it has none: a list can be older.
    [side]: transaction_id,
    transaction_date: transaction_date && shopTime(transaction_date),
  };
}

/**
 * The business is part of the condition, so the id of another business's cheque is refused just
 * like one that does not exist.
 */
function findCheque(records: Records, { business_id }: Login, cheque_id: number) {
  const cheque = records.row<ChequeRow>(
    'SELECT * FROM cheque_register WHERE cheque_id = ? AND business_id = ?',
    cheque_id,
    business_id,
  );
  if (!cheque) throw new Refusal('This cheque does not exist any more');
  return cheque;
}

/**
 * Checks the shape, not the calendar: 2024-05-01T18:30:00.000Z passes, while a bare 2024-05-01 or
 * a time ending in +05:30 does not.
 */
const day = (value: unknown) => {
  if (typeof value !== 'string' || !/^\d{4}-\d\d-\d\dT[\d:.]+Z$/.test(value)) throw 'a moment in UTC';
  return value;
};

/** Cheques received and issued, until they are cleared and after. */
export const cheques: Area = {
  // 1 asks for the open cheques, 2 for the cleared ones.
  'python cash_and_bank/get_cheques': forBusiness(
    {
      view_by_id: oneOf(1, 2),
      cheque_filters: list(record),
      sort_filter: record,
      from_date: day,
      to_date: day,
      search_text: text,
    },
    ({ view_by_id, cheque_filters: filters, sort_filter, from_date, to_date, search_text }, { records, login }) => {
      // view_by_id just chooses between fixed words of the SQL; what the client typed goes in as
      // values, in the order of the question marks. Amounts are searched as text with two
      // decimals, so 1250.5 is found as 1250.50. The cheque_id settles the order of cheques with
      // the same came_on.
      const rows = listPage<ChequeRow>(
        records,
        {
          select: '* FROM cheque_register',
          condition: `business_id = ? AND ${view_by_id === 1 ? '' : 'NOT'} is_cheque_open AND came_on BETWEEN ? AND ?`,
          values: [login.business_id, from_date, to_date],
          searched: ['cheque_no', 'cheque_micr', "printf('%.2f', transaction_amount)", 'cheque_party_name'],
          order: 'came_on DESC, cheque_id DESC',
          groups: chequeGroups,
          sorts: chequeSorts,
        },
        { search_text: withoutCommas(search_text), filters, sort_filter },
      );
      // Summed in whole paise, so that fractions of a rupee gather no rounding error. Received
      // cheques add and issued ones subtract: 100.10 received and 40.05 issued make 10010 - 4005 =
      // 6005, sent as 60.05. Without rows the sum is 0.
      const paise = rows.reduce(
        (sum, row) => sum + (row.is_credit_cheque ? 1 : -1) * Math.round(row.transaction_amount * 100),
        0,
      );
      return { cheques: rows.map((row) => toChequeRow(records, row)), cheque_stats: { cheque_amount_sum: paise / 100 } };
    },
  ),

  'python cash_and_bank/get_cheque_detail': forBusiness({ cheque_id: wholeNumber }, ({ cheque_id }, { records, login }) => {
    return { cheque: toChequeRow(records, findCheque(records, login, cheque_id)) };
  }),

  'python cash_and_bank/update_cheque_transaction': savesWhole(
    'cheque',
    {
      update_cheque_mode: oneOf('add', 'delete'),
      cheque_id: wholeNumber,
      business_payment_account_id: nullable(wholeNumber),
      transaction_date: optional(moment),
      transaction_utr: nullable(text),
      transaction_remarks: nullable(text),
      transaction_records: nullable(list(record)),
    },
    (request, { records, login }) => {
      const { cheque_id, update_cheque_mode, business_payment_account_id, transaction_date } = request;
      const cheque = findCheque(records, login, cheque_id);
      // Here 'delete' takes back the clearing, not the cheque, and the account, date and other
      // details of the request are not read.
      if (update_cheque_mode === 'delete') {
        if (cheque.is_cheque_open) throw new Refusal('This cheque is open already');
        revertCheque(records, login, cheque_id);
        return {};
      }
      // Optional among the fields because 'delete' does without it, so clearing has to demand it
      // here.
      if (transaction_date === undefined) throw new Refusal('transaction_date must be a date');
      const account = findAccount(records, login.business_id, business_payment_account_id);
      const isCash = account.payment_account_type_id === AccountType.cash;
      // A bank account will do for both kinds of cheque, cash just for a received one. An issued
      // cheque with a cash account is refused, and so is an account of another type.
      if (account.payment_account_type_id !== AccountType.bank && !(isCash && cheque.is_credit_cheque)) {
        throw new Refusal('business_payment_account_id must be a bank account, or cash for a received cheque');
      }
      // keepProofs is called while the arguments are put together, so it has finished before
      // clearCheque starts; if it throws, the cheque is not touched.
      clearCheque(records, login, cheque_id, {
        business_payment_account_id: account.business_payment_account_id,
        transaction_date,
        transaction_utr: request.transaction_utr ?? '',
        transaction_remarks: request.transaction_remarks ?? '',
        transaction_records: keepProofs(records, login.business_id, request.transaction_records),
      });
      return {};
    },
  ),

  'python cash_and_bank/delete_cheque': savesWhole(
    'cheque',
    { cheque_id: wholeNumber, overwrite_warning: optional(boolean) },
    ({ cheque_id, overwrite_warning }, { records, login }) => {
      const cheque = findCheque(records, login, cheque_id);
      if (!cheque.is_cheque_open) throw new Refusal('Please revert the cheque to open first');
      // Deleting takes two requests: the first gets this warning and changes nothing, the second
      // repeats it with overwrite_warning set to true. Leaving the flag out counts as false.
      if (!overwrite_warning) {
        const warning = 'The payment made via this cheque stays and counts as paid';
        return new Reply(501, 'Please check the cheque', { warnings: [{ warning }] });
      }
      deleteCheque(records, login, cheque_id);
      return {};
    },
  ),
};
