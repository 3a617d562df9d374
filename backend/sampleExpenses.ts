/*
 * Invents the running expenses of a shop from one table of kinds. Categories come first, then
 * parties for each kind, then a plan of dated expenses that is sorted and saved one by one through
 * the trade modules. Random picks are seeded by the business, so the same data gives the same
 * expenses. Customers and payment accounts must exist before addExpenses runs, because they decide
 * its time span and where the money comes from.
 */
import { today } from './books.ts';
import { repeatableRandom } from './data/catalogue.ts';
import { firstNames, shopPlaces } from './data/names.ts';
import { gstinOf } from './gstin.ts';
import type { Records } from './records.ts';
import { AccountType, findAccounts } from './trade/accounts.ts';
import { clearCheque } from './trade/cheques.ts';
import { expenseAmount, saveExpense, saveExpenseParty, type ExpenseRequest } from './trade/expenses.ts';
import { moment, type Writer } from './trade/payments.ts';

/**
 * One row drives everything about a kind of expense: its category, its parties, how often it comes
 * and how it is paid. A new row needs no other code, but its place in the table matters for
 * category ids and dates.
 */
type Kind = {
  category: string;
  /** What the parties of this kind are called, after an invented name. */
  parties: string[];
  /**
   * A missing quantity counts as 1.
   */
  items: [name: string, rate: number, quantity?: number][];
  /** In days, between two of these expenses. */
  every: number;
  /**
   * Also the key into accountIds, so a new way of paying needs an entry there.
   */
  paidBy: 'cash' | 'bank' | 'wallet' | 'cheque';
  /** Bills with GST name the code and the rate of their items. */
  hsn?: { code: string; rate: number };
};

// oxfmt-ignore
const kinds: Kind[] = [
  { category: 'Tea and Snacks', parties: ['Tea Stall', 'Bakery'], items: [['Tea', 10, 6], ['Biscuits', 25, 2]], every: 8, paidBy: 'cash' },
  { category: 'Rent', parties: ['Properties'], items: [['Shop Rent', 4500]], every: 30, paidBy: 'bank' },
  { category: 'Electricity', parties: ['Vidyut Mandal'], items: [['Electricity Bill', 1284.5]], every: 30, paidBy: 'bank' },
  { category: 'Telephone and Internet', parties: ['Broadband', 'Telecom'], items: [['Broadband', 499.15]], every: 30, paidBy: 'bank', hsn: { code: '998422', rate: 18 } },
  { category: 'Salary', parties: ['Kakade', 'Bhosale'], items: [['Helper Wages', 1800]], every: 30, paidBy: 'cash' },
  { category: 'Stationery', parties: ['Stationers', 'Xerox Centre'], items: [['Printer Paper', 262.7, 2], ['Bill Rolls', 38.25, 5]], every: 24, paidBy: 'cash', hsn: { code: '48025690', rate: 18 } },
  { category: 'Repairs and Maintenance', parties: ['Electricals', 'Cooling Services'], items: [['Fridge Service', 650], ['LED Bulb', 99.99, 3]], every: 45, paidBy: 'cheque', hsn: { code: '998719', rate: 18 } },
  { category: 'Transport', parties: ['Tempo Service', 'Couriers'], items: [['Local Delivery', 120]], every: 15, paidBy: 'cash' },
  { category: 'Cleaning', parties: ['House Keeping', 'Soap Traders'], items: [['Floor Cleaner', 84.75, 2], ['Sweeping', 300]], every: 30, paidBy: 'cash' },
  { category: 'Professional Fees', parties: ['Tax Consultants', 'Associates'], items: [['GST Return Filing', 750]], every: 90, paidBy: 'cheque', hsn: { code: '998221', rate: 18 } },
  { category: 'Marketing', parties: ['Printers', 'Flex Works', 'Media'], items: [['Pamphlets', 0.8, 200]], every: 60, paidBy: 'wallet' },
  { category: 'Miscellaneous', parties: ['Hardware', 'Flowers', 'Water Supply', 'Photo Studio'], items: [['Drinking Water', 35, 4]], every: 20, paidBy: 'cash' },
];

/**
 * Has to fill an empty table, in the order of the kinds: addExpenses takes the place in the list
 * plus 1 as the category id, so Tea and Snacks must become 1 and Rent 2.
 */
export function addCategories(records: Records) {
  for (const { category } of kinds) records.insert('expense_categories', { expense_category: category });
}

/** A year of what a shop pays besides its goods, the oldest first. A small one began to write it down this season. */
export function addExpenses(records: Records, writer: Writer) {
  const { business_id } = writer;
  const random = repeatableRandom(business_id + 71);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)];
  // The first two characters of a GSTIN are the state code; a business without one falls back to
  // 09. Parties get the same state as the shop.
  const { district_id, state_code } = records.row<{ district_id: number; state_code: string }>(
    `SELECT district_id, coalesce(substr(business_gstin, 1, 2), '09') AS state_code
     FROM businesses JOIN pincodes ON pincode_id = business_pincode_id WHERE business_id = ?`,
    business_id,
  )!;
  const customers = records.row<{ count: number }>('SELECT count(*) AS count FROM customers WHERE business_id = ?', business_id)!;
  // The size of the shop is judged by its customers: 101 of them give 360 days of expenses, 100
  // give only 90.
  const days = customers.count > 100 ? 360 : 90;
  const accounts = findAccounts(records, business_id);
  // Fails when the shop has no account of the type, so cash, bank and wallet accounts must all be
  // there.
  const accountOf = (type: number) =>
    accounts.find((account) => account.payment_account_type_id === type)!.business_payment_account_id;
  // A cheque names no account when it is written; the bank comes in only when clearInTime clears
  // it.
  const accountIds = {
    cash: accountOf(AccountType.cash),
    bank: accountOf(AccountType.bank),
    wallet: accountOf(AccountType.wallet),
    cheque: null,
  };

  // Counts on across all kinds, so that party numbers, and the GSTINs and phone numbers made from
  // them, do not repeat within a shop.
  let partyCount = 0;
  // Parties are saved while planning, because each planned expense needs the id of its party.
  const planned = kinds.flatMap((kind, index) => {
    const parties = kind.parties.map((ending) => {
      const number = partyCount++;
      const isPerson = kind.category === 'Salary';
      const { party_id } = saveExpenseParty(records, business_id, {
        party_id: null,
        party_name: `${isPerson ? firstNames[number * 2] : shopPlaces[number % shopPlaces.length]} ${ending}`,
        party_gstin: kind.hsn ? gstinOf(state_code, `AAGF${'KRSTM'[number % 5]}${4000 + number}L`) : null,
        party_contact: number % 6 === 5 ? null : `97000${business_id % 10}${String(number + 31).padStart(4, '0')}`,
        party_email: null,
        party_address: null,
        pincode: null,
        pincode_id: null,
        district_id,
        is_verified: Boolean(kind.hsn),
        is_composition_dealer: false,
        overwrite_warning: null,
      });
      return party_id;
    });
    // Rounding up gives each kind at least one expense: 90 days of tea every 8 days make 12, and a
    // fee every 90 days makes 1. Rent, at index 1, falls 1, 31 and 61 days ago. Parties take
    // turns, except for the kind that comes every 8 days, which stays with its first one.
    return Array.from({ length: Math.ceil(days / kind.every) }, (_, times) => ({
      kind,
      expense_category_id: index + 1,
      party_id: kind.every === 8 ? parties[0] : parties[times % parties.length],
      // Cheques are older than the days that their register shows at first.
      daysAgo: (kind.paidBy === 'cheque' ? 8 : index % 5) + times * kind.every,
    }));
  });
  // Saving from the oldest on lets the invoice, cheque and transfer numbers below rise with the
  // date, as they are made from the place in this order.
  planned.sort((one, other) => other.daysAgo - one.daysAgo);

  planned.forEach(({ kind, expense_category_id, party_id, daysAgo }, number) => {
    // Drawn after sorting, so adding a kind or changing an interval shifts the picks of later
    // expenses too.
    const item = pick(kind.items);
    // Wrapping the single item in a list lets the parameter pattern name its parts and fill in the
    // quantity.
    const products: ExpenseRequest['products'] = [item].map(([expense_item_name, expense_transaction_rate, quantity = 1]) => ({
      expense_item_name,
      expense_transaction_rate,
      expense_transaction_quantity: quantity,
      expense_gst_rate: kind.hsn?.rate ?? null,
      hsn_code: kind.hsn?.code ?? null,
      expense_hsn_code_id: null,
    }));
    const expense_date = today(daysAgo);
    const expense_with_gst = Boolean(kind.hsn);
    // The minute runs from 10 to 59, so it has two digits without padding and expenses close
    // together in the plan get different times. The amount is worked out from the same products
    // and GST flag that are saved with it.
    const expense_id = saveExpense(records, writer, {
      expense_id: null,
      products,
      party_id,
      expense_with_gst,
      expense_amount: expenseAmount(products, expense_with_gst),
      expense_round_off: 0,
      expense_no: 'Expense/1',
      expense_category_id,
      expense_date,
      invoice_no: expense_with_gst ? `INV-${2100 + number}` : null,
      payment_date: moment(`${expense_date} 08:${String(10 + (number % 50))}`),
      business_payment_account_id: accountIds[kind.paidBy],
      transaction_utr: kind.paidBy === 'bank' ? String(519200000000 + number * 13) : null,
      transaction_remarks: null,
      transaction_records: null,
      cheque:
        kind.paidBy === 'cheque'
          ? { cheque_no: String(700100 + number), cheque_micr: '411002004', cheque_date: expense_date }
          : null,
      overwrite_warning: true,
    });
    // Needs the id that saveExpense returned, because the cheque is looked up by its expense.
    if (kind.paidBy === 'cheque') clearInTime(records, writer, expense_id, daysAgo, accountIds.bank);
  });
}

/** What was given more than a month ago has left the bank by now. */
function clearInTime(records: Records, writer: Writer, expense_id: number, daysAgo: number, bank: number) {
  const { cheque_id } = records.row<{ cheque_id: number }>(
    'SELECT cheque_id FROM cheque_register WHERE expense_id = ?',
    expense_id,
  )!;
  // A cheque from 53 days ago is cleared and came 49 days ago, four days after it was written. One
  // from 8 days ago stays open and came on the day it was written.
  const isCleared = daysAgo > 30;
  const came_on = moment(`${today(isCleared ? daysAgo - 4 : daysAgo)} 12:15`);
  if (isCleared) {
    clearCheque(records, writer, cheque_id, {
      business_payment_account_id: bank,
      transaction_date: came_on,
      transaction_utr: '',
      transaction_remarks: '',
      transaction_records: '[]',
    });
  }
  // Runs for open and cleared cheques alike, and after the clearing, so that this date is the one
  // that remains.
  records.update('cheques', { came_on }, 'cheque_id', cheque_id);
}
