/*
 * Keeps the list of money accounts: cash, banks, wallets and terminals. It sums them up, offers
 * them for payments, and adds, changes and deletes them. Adding and editing share one handler,
 * made by save. Where the user should think again, the reply is a 501 with warnings and nothing is
 * stored; the same request with overwrite_warning then goes through. Balances from findAccounts
 * are already in rupees, while sums taken straight from the ledger are in paise.
 */
import { savesFields, withAsRead, type Form } from '../asRead.ts';
import { today, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import {
  boolean,
  calendarDate,
  emptyOr,
  filledText,
  list,
  nullable,
  number,
  optional,
  readFields,
  record,
  text,
  wholeNumber,
} from '../fields.ts';
import { Refusal, Reply } from '../reply.ts';
import { AccountType, findAccount, findAccounts, pictureOf, saveAccount, upiAppOf } from '../trade/accounts.ts';
import { findBranch } from '../trade/places.ts';

/** Rows that are no accounts, and have no id: paying by cheque, and by what is open on notes. */
const cheque = {
  payment_account_type_id: AccountType.cheque,
  payment_account_display_name: 'Cheque',
  payment_account_desc: 'Counts in an account once it is cleared',
};
/**
 * The kind of note follows the party: a customer settles with credit notes, anyone else with debit
 * notes.
 */
const note = (isCustomer: boolean) => ({
  payment_account_display_name: isCustomer ? 'Credit Note' : 'Debit Note',
  payment_account_desc: `Settle invoices with ${isCustomer ? 'credit' : 'debit'} notes`,
});

/**
 * Banks and wallets share these fields, so most may be empty here, and save checks what the type
 * needs.
 */
const accountFields = {
  business_payment_account_id: emptyOr(wholeNumber),
  payment_account_type_id: wholeNumber,
  payment_account_display_name: emptyOr(text),
  account_holder_name: emptyOr(text),
  bank_branch_id: emptyOr(wholeNumber),
  bank_branch_ifsc_code: emptyOr(text),
  bank_account_no: emptyOr(text),
  is_current_bank_account: nullable(boolean),
  upi_address: emptyOr(text),
  opening_balance: emptyOr(number),
  opening_balance_date: emptyOr(calendarDate),
  overwrite_warning: nullable(boolean),
};

/**
 * Used both for saving and for the detail request, whose as-read state is made from the same
 * fields. The account number and its branch are grouped because together they name one bank
 * account.
 */
const accountForm: Form<typeof accountFields> = {
  fields: accountFields,
  id: 'business_payment_account_id',
  find: ({ records, login }, id) => findAccount(records, login.business_id, id),
  together: [['bank_account_no', 'bank_branch_id', 'bank_branch_ifsc_code']],
};

/**
 * Makes the handler for adding (true) or editing (false). An edit looks up the account within the
 * business of the login first.
 */
const save = (isNew: boolean) =>
  savesFields(accountForm, (request, { records, login }) => {
    const { business_payment_account_id, payment_account_type_id: type, overwrite_warning, opening_balance } = request;
    const existing = isNew ? undefined : findAccount(records, login.business_id, business_payment_account_id);
    // The type is fixed once an account exists: a bank cannot become a wallet.
    if (existing && existing.payment_account_type_id !== type) {
      throw new Refusal('payment_account_type_id must be that of the account');
    }
    if (type === AccountType.bank) {
      if (!request.bank_account_no) throw new Refusal('Please enter the account number');
      // Deleted accounts do not count as twins. On an edit this can find the account itself, which
      // is why only a new account gets the warning.
      const twin = records.row<{ payment_account_display_name: string }>(
        `SELECT payment_account_display_name FROM payment_accounts
         WHERE business_id = ? AND bank_account_no = ? AND NOT is_deleted`,
        login.business_id,
        request.bank_account_no,
      );
      if (isNew && twin && !overwrite_warning) {
        const warning = `${twin.payment_account_display_name} has the same account number`;
        return new Reply(501, 'Please check the account', { warnings: [{ warning }] });
      }
    } else if (type !== AccountType.wallet) {
      // Only banks and wallets are saved here, so cash and terminals end in this refusal.
      throw new Refusal('payment_account_type_id must be 2 or 3');
    } else if (!request.payment_account_display_name) {
      throw new Refusal('Please Enter Wallet Display Name');
    }
    // The name "Bank Account" is only ever used for a bank, since a wallet without a name was
    // refused above. An empty opening balance counts as 0, and an empty date as today.
    const id = saveAccount(
      records,
      login,
      {
        id: existing?.business_payment_account_id,
        payment_account_type_id: type,
        payment_account_display_name: request.payment_account_display_name ?? 'Bank Account',
        account_holder_name: request.account_holder_name ?? '',
        bank_account_no: request.bank_account_no ?? '',
        bank_branch_id: request.bank_branch_id,
        is_current_bank_account: request.is_current_bank_account,
        upi_address: request.upi_address ?? '',
        opening_balance_date: request.opening_balance_date ?? today(),
      },
      opening_balance ?? 0,
    );
    return { business_payment_account_id: id };
  });

export const cashAndBank: Area = {
  'python cash_and_bank/get_pay_accs_summary': forBusiness({}, (_, { records, login }) => {
    const accounts = findAccounts(records, login.business_id, 'payment_account_type_id IN (1, 2, 3)');
    // This relies on findAccounts putting cash first: in another order, a bank would be shown as
    // cash in hand.
    const [cash, ...non_cash_accounts] = accounts;
    // Cheques that are still open stand in a ledger book of their own, so they are in no account's
    // balance. Without any, the sum is 0.
    const { sum } = records.row<{ sum: number }>(
      "SELECT coalesce(sum(amount), 0) AS sum FROM ledger WHERE business_id = ? AND book = 'cheques'",
      login.business_id,
    )!;
    return {
      cash_in_hand: { ...cash, total_balance: cash.account_balance },
      open_cheques: { open_cheques_total_balance: toRupees(sum) },
      non_cash_accounts,
    };
  }),

  'node app/cash_and_bank/delete_pay_acc': forBusiness(
    { business_payment_account_id: wholeNumber, overwrite_warning: optional(boolean) },
    ({ business_payment_account_id: id, overwrite_warning }, { records, login: { business_id } }) => {
      const {
        payment_account_type_id,
        payment_account_display_name: name,
        account_balance,
      } = findAccount(records, business_id, id);
      if (payment_account_type_id === AccountType.cash) throw new Refusal('Cash cannot be deleted');
      const { count } = records.row<{ count: number }>(
        "SELECT count(*) AS count FROM ledger WHERE business_id = ? AND book = 'money' AND account_id = ?",
        business_id,
        id,
      )!;
      // An account without entries in the money book is deleted without a question.
      if (count > 0 && !overwrite_warning) {
        // The Indian grouping writes 125000 as ₹1,25,000. At a balance of zero this second warning
        // is left out.
        const balance = `It holds ₹${account_balance.toLocaleString('en-IN')}, which will not count any more`;
        const warnings = [`${name} has ${count} transactions`, ...(account_balance === 0 ? [] : [balance])];
        return new Reply(501, 'Please check the account', { warnings: warnings.map((warning) => ({ warning })) });
      }
      // The row is only marked, and its ledger entries stay, so old movements can still show the
      // account's name.
      records.update('payment_accounts', { is_deleted: true }, 'business_payment_account_id', id);
      return {};
    },
  ),

  'node app/cash_and_bank/get_pay_accs': forBusiness(
    {
      is_initial_payment: optional(boolean),
      is_customer: optional(boolean),
      payment_account_types: optional(list((row) => readFields({ payment_account_type_id: wholeNumber }, record(row)))),
      exclude_payment_account_id: nullable(wholeNumber),
      search_text: optional(text),
    },
    (request, { records, login: { business_id } }) => {
      const { is_initial_payment, is_customer, payment_account_types, exclude_payment_account_id, search_text } = request;
      // The request has three uses, and the first that fits decides: a list of types, a search
      // text, or the choices for a payment. An empty list of types still counts as a list and
      // finds no account.
      if (payment_account_types) {
        // As one JSON text, any number of types fits into a single placeholder.
        const types = JSON.stringify(payment_account_types.map((row) => row.payment_account_type_id));
        // IS NOT also works with null: with no account to exclude, every id differs from null and
        // stays. With <> the comparison would be null and no row would be left.
        const wanted = 'payment_account_type_id IN (SELECT value FROM json_each(?)) AND business_payment_account_id IS NOT ?';
        return { payment_accounts: findAccounts(records, business_id, wanted, types, exclude_payment_account_id) };
      }
      if (search_text !== undefined) {
        // A terminal holds nothing: what it collects goes to a wallet.
        const matches = `payment_account_type_id <> 4
          AND instr(lower(payment_account_display_name || bank_account_no || upi_address), lower(?)) > 0`;
        return { payment_accounts: findAccounts(records, business_id, matches, search_text.trim()) };
      }
      // Optional among the fields because the two uses above do without them, but needed from here
      // on.
      if (is_initial_payment === undefined || is_customer === undefined) {
        throw new Refusal('is_initial_payment and is_customer must be true or false');
      }
      // A terminal takes money and gives none.
      const accounts = findAccounts(records, business_id, 'payment_account_type_id <> 4 OR ?', is_customer);
      // Cheque and note come after the real accounts. An initial payment is offered no note.
      return { payment_accounts: [...accounts, cheque, ...(is_initial_payment ? [] : [note(is_customer)])] };
    },
  ),

  'python cash_and_bank/get_pay_acc_detail': forBusiness(
    { business_payment_account_id: wholeNumber },
    ({ business_payment_account_id: id }, { records, login }) => ({
      account: withAsRead(accountForm, findAccount(records, login.business_id, id)),
    }),
  ),

  'node app/cash_and_bank/add_pay_acc': save(true),
  'node app/cash_and_bank/edit_pay_acc': save(false),

  'python cash_and_bank/search_wallet_by_upi': forBusiness({ upi_address: text }, ({ upi_address }) => {
    const upi_app_name = upiAppOf(upi_address);
    if (!upi_app_name) throw new Refusal('No application has this UPI address');
    return { upi_app_name, upi_app_image_url: pictureOf(upi_app_name) };
  }),

  'python geography/search_bank_by_ifsc_code': forBusiness({ ifsc: filledText }, ({ ifsc }, { records }) => {
    // An unknown code is no refusal: the reply is simply empty.
    const branch = findBranch(records, ifsc);
    if (!branch) return {};
    const { bank_name } = branch;
    // The bank's name doubles as the suggested name of the account.
    return {
      bank_detail: { ...branch, bank_image_url: pictureOf(bank_name), payment_account_display_name: bank_name },
    };
  }),
};
