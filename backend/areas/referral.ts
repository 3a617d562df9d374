/*
 * Serves a business its referral wallet: the totals with the businesses it referred, the list of
 * wallet entries, the bank accounts for referrals and a saved referral key. Money is summed and
 * subtracted as stored and passes through toRupees on its way out, so the search and the answers
 * work with rupees. Each query is bound to the business_id of the login, never to one sent in the
 * request. The two read helpers at the top do the SQL, and the handlers filter and shape their
 * rows.
 */
import { dayOf, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, calendarDate, filledText, oneOf, optional, nullable, text } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { findBranch } from '../trade/places.ts';
import { referralKeyOf } from '../trade/referral.ts';

/**
 * One row as the database holds it, before conversion to rupees. The business and invoice fields
 * are null for an entry that has no referred business or no invoice behind it.
 */
type Entry = {
  credit: number;
  debit: number;
  business_name: string | null;
  invoice_no: string | null;
  invoice_amount: number | null;
  transaction_date: string;
};

/**
 * Newest first. The LEFT JOIN keeps entries without a referred business, which an inner join would
 * drop from the statement.
 */
const entriesOf = (records: Records, business_id: number) =>
  records
    .rows<Entry>(
      `SELECT credit, debit, business_name, invoice_no, invoice_amount, transaction_date
       FROM referral_entries e LEFT JOIN businesses b ON b.business_id = referred_business_id
       WHERE e.business_id = ? ORDER BY transaction_date DESC`,
      business_id,
    )
    .map(({ credit, debit, invoice_amount, ...entry }) => ({
      ...entry,
      credit: toRupees(credit),
      debit: toRupees(debit),
      invoice_amount: invoice_amount === null ? null : toRupees(invoice_amount),
    }));

/**
 * Gives one row for each referred business: the join to users with role 1 could repeat a business,
 * and GROUP BY folds that. The credits are summed in a subquery, so such repeats cannot inflate
 * them. Credits of 5000 and 2500 give credited 7500 and a true flag; no credit gives 0 and false.
 */
const followupsOf = (records: Records, business_id: number) =>
  records
    .rows<{ credited: number }>(
      `SELECT business_name, business_user_name, mobile_number AS business_user_mobile_number,
         (SELECT coalesce(sum(credit), 0) FROM referral_entries e
          WHERE e.business_id = r.business_id AND e.referred_business_id = r.referred_business_id) AS credited
       FROM referrals r JOIN businesses b ON b.business_id = referred_business_id
         JOIN business_users u ON u.business_id = referred_business_id AND business_user_role_id = 1 JOIN users USING (user_id)
       WHERE r.business_id = ? GROUP BY referred_business_id ORDER BY referred_business_id DESC`,
      business_id,
    )
    .map(({ credited, ...followup }) => ({ ...followup, credited_flag: credited > 0, amount: toRupees(credited) }));

export const referral: Area = {
  'python referral/get_user_referral_details': forBusiness({}, (_, { records, login: { business_id } }) => {
    // An aggregate without GROUP BY returns one row even for a business with no entries, which is
    // why the "!" holds; coalesce turns its null sums into 0.
    const sums = records.row<{ credit: number; debit: number }>(
      'SELECT coalesce(sum(credit), 0) AS credit, coalesce(sum(debit), 0) AS debit FROM referral_entries WHERE business_id = ?',
      business_id,
    )!;
    // The balance is subtracted in stored units and converted once, while total_earning leaves the
    // debits out.
    return {
      referral_key: referralKeyOf(business_id),
      wallet_balance: toRupees(sums.credit - sums.debit),
      total_earning: toRupees(sums.credit),
      followups: followupsOf(records, business_id),
    };
  }),

  // Asked without any field at first.
  'python referral/get_referral_transactions': forBusiness(
    {
      // Both a missing field and an explicit null mean deposits and withdrawals together.
      view_by_id: (value) => (value === undefined || value === null ? null : oneOf(1, 2)(value)),
      search_text: nullable(text),
      from_date: optional(calendarDate),
      to_date: optional(calendarDate),
    },
    ({ view_by_id, search_text, from_date = '', to_date = '9999' }, { records, login }) => {
      // A blank search becomes '', which every string includes, so it keeps all entries.
      const wanted = (search_text ?? '').trim().toLowerCase();
      // A zero credit or debit is turned into null and then '', so that searching for "0" does not
      // hit the unused side of an entry. Matching is by part: "15" finds 150 as well as an invoice
      // number containing it. The business name is not searched.
      const isFound = ({ invoice_no, ...amounts }: Entry) =>
        [invoice_no, amounts.credit || null, amounts.debit || null, amounts.invoice_amount].some((value) =>
          String(value ?? '')
            .toLowerCase()
            .includes(wanted),
        );
      // Filters after the conversion, so amounts are matched as the user sees them.
      const statements = entriesOf(records, login.business_id).filter((entry) => {
        // Days are compared as strings; the defaults '' and '9999' sort before and after the days
        // in use, which leaves that end open.
        const day = dayOf(new Date(entry.transaction_date));
        // view_by_id 1 keeps entries without a debit, 2 keeps those with one.
        const isDeposit = entry.debit === 0;
        return (view_by_id === null || isDeposit === (view_by_id === 1)) && day >= from_date && day <= to_date && isFound(entry);
      });
      return { statements };
    },
  ),

  'python referral/get_referral_user_bank_details': forBusiness({}, (_, { records, login }) => ({
    referral_user_banks: records.rows(
      'SELECT * FROM referral_user_banks JOIN bank_branches USING (branch_id) WHERE business_id = ? ORDER BY referral_user_bank_id',
      login.business_id,
    ),
  })),

  'python referral/sync_referral_user_bank_details': forBusiness(
    {
      bank_account_no: filledText,
      is_current_account: boolean,
      bank_account_holder_name: filledText,
      bank_branch_ifsc_code: filledText,
      pan: filledText,
    },
    ({ bank_branch_ifsc_code, ...account }, { records, login: { business_id } }) => {
      // From the code alone: a branch named beside it could be that of another code.
      const branch = findBranch(records, bank_branch_ifsc_code);
      // Must come before the delete: an unknown code then leaves the saved account as it was.
      if (!branch) throw new Refusal('No bank branch has this IFSC Code');
      // Delete and insert together act as a replacement, so sending the same account number again
      // updates it instead of listing it twice. Other accounts of the business stay.
      records.run(
        'DELETE FROM referral_user_banks WHERE business_id = ? AND bank_account_no = ?',
        business_id,
        account.bank_account_no,
      );
      records.insert('referral_user_banks', { business_id, ...account, branch_id: branch.branch_id });
      return {};
    },
  ),

  'node referral/save_firebase_referral_key': forBusiness(
    { firebase_referral_key: filledText },
    ({ firebase_referral_key }, { records, login: { business_id } }) => {
      // A row that clashes on a unique key is replaced, so a later key takes the place of the
      // earlier one.
      records.run(
        'INSERT OR REPLACE INTO referral_links (business_id, firebase_referral_key) VALUES (?, ?)',
        business_id,
        firebase_referral_key,
      );
      return {};
    },
  ),
};
