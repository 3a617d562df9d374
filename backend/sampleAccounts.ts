/*
 * Gives a sample shop two bank accounts, a wallet and a card terminal, then books opening debts to
 * its first distributors. Accounts and debts share one date, 365 days back, and one writer, a user
 * of the business. The business, a user of it and branches of both named banks must be in the
 * database before this runs, since their rows are read without a fallback.
 */
import { enter, today } from './books.ts';
import type { Records } from './records.ts';
import { AccountType, saveAccount } from './trade/accounts.ts';

/** Where the sample shops keep their money besides the till. */
export function addAccounts(records: Records, business_id: number) {
  const writer = records.row<{ business_id: number; business_user_id: number }>(
    'SELECT business_id, business_user_id FROM business_users WHERE business_id = ? LIMIT 1',
    business_id,
  )!;
  const { business_name } = records.row<{ business_name: string }>(
    'SELECT business_name FROM businesses WHERE business_id = ?',
    business_id,
  )!;
  const branch = (bank: string) =>
    records.row<{ branch_id: number }>('SELECT branch_id FROM bank_branches WHERE bank_name = ? LIMIT 1', bank)!.branch_id;
  const opening_balance_date = today(365);
  const bank = { payment_account_type_id: AccountType.bank, account_holder_name: business_name, opening_balance_date };
  // The tuple takes its first type from the third parameter of saveAccount, so a change there
  // shows up here. The number beside each account is its opening balance.
  const accounts: [Parameters<typeof saveAccount>[2], number][] = [
    [
      {
        ...bank,
        payment_account_display_name: 'Navdhara Bank',
        bank_account_no: '004512098761',
        bank_branch_id: branch('Navdhara Bank'),
        is_current_bank_account: true,
      },
      84250.5,
    ],
    [
      {
        ...bank,
        payment_account_display_name: 'Sagarmitra Bank',
        bank_account_no: '33110004471',
        bank_branch_id: branch('Sagarmitra Bank'),
        is_current_bank_account: false,
      },
      12000,
    ],
    [
      {
        payment_account_type_id: AccountType.wallet,
        payment_account_display_name: 'Practice Pay',
        upi_address: 'shop.counter@practice',
        opening_balance_date,
      },
      1500,
    ],
    [
      {
        payment_account_type_id: AccountType.cardTerminal,
        payment_account_display_name: 'Counter Terminal',
        opening_balance_date,
      },
      0,
    ],
  ];
  for (const [account, opening] of accounts) saveAccount(records, writer, account, opening);

  // What the shop owed its suppliers when it began to keep these books.
  const distributors = records.rows<{ distributor_id: number }>(
    'SELECT distributor_id FROM distributors WHERE business_id = ? ORDER BY distributor_id LIMIT 2',
    business_id,
  );
  // Two distributors get -1845050 and -1965050; with fewer distributors there are fewer entries.
  for (const [index, { distributor_id: id }] of distributors.entries()) {
    // The opening debt is both the document and the bill it leaves open, so one kind and id serve
    // for both.
    const bill = { kind: 'opening_distributor', id } as const;
    const entry = { book: 'distributor', account_id: id, amount: -(1845050 + index * 120000), bill } as const;
    enter(records, { ...bill, date: opening_balance_date, ...writer }, { entries: [entry] });
  }
}
