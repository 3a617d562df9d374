import { enter, toPaise, toRupees } from '../books.ts';
import { entryPictures } from '../data/entryPictures.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import type { Writer } from './payments.ts';

export const AccountType = { cheque: 0, cash: 1, bank: 2, wallet: 3, cardTerminal: 4 } as const;

type Account = Record<string, unknown> & {
  business_payment_account_id: number;
  payment_account_type_id: number;
  payment_account_display_name: string;
  upi_address: string;
  bank_name: string | null;
  balance: number;
  opening: number;
};

/** The applications behind UPI addresses, by what follows the "@". All invented. */
const UPI_APPS: Record<string, string> = { practice: 'Practice Pay', navdhara: 'Navdhara UPI', rupaya: 'Rupaya' };
const OTHER_UPI_APP = 'UPI Wallet';

export function upiAppOf(upi_address: string) {
  const [, handle] = /^[\w.-]{2,}@([a-z][a-z0-9]{2,})$/.exec(upi_address.trim().toLowerCase()) ?? [];
  return handle && (UPI_APPS[handle] ?? OTHER_UPI_APP);
}

const pictureKey = (name: string) => `logo-${name.toLowerCase().replaceAll(' ', '-')}`;
/** Of a bank or UPI application; as in `files.ts`. */
export const pictureOf = (name?: string | null) => (name ? `practice-file:${pictureKey(name)}` : '');

const tile = (ground: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 56 56"><rect width="56" height="56" rx="8" fill="${ground}"/>${content}</svg>`;

/** Logos for all banks and UPI applications, which are their initials, and the pictures of a statement. */
export function addLogos(records: Records, business_id: number) {
  const add = (file_key: string, picture: string) =>
    records.insert('files', { file_key, business_id, media_type: 'image/svg+xml', content: Buffer.from(picture) });
  const banks = records.rows<{ bank_name: string }>('SELECT DISTINCT bank_name FROM bank_branches');
  for (const name of [...banks.map(({ bank_name }) => bank_name), ...Object.values(UPI_APPS), OTHER_UPI_APP]) {
    const initials = name
      .split(' ')
      .map((word) => word[0])
      .join('')
      .slice(0, 2);
    add(
      pictureKey(name),
      tile(
        '#DEC4E2',
        `<text x="28" y="35" text-anchor="middle" font-family="sans-serif" font-weight="bold" font-size="20" fill="#60096A">${initials}</text>`,
      ),
    );
  }
  for (const [name, outline] of Object.entries(entryPictures)) {
    const pen = 'fill="none" stroke="#60096A" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"';
    add(`entry-${name}`, tile('#F3EAF4', `<g transform="translate(16 16)" ${pen}>${outline}</g>`));
  }
}

/** The accounts as lists and forms show them: each balance is the sum of the ledger. */
export function findAccounts(records: Records, business_id: number, condition = 'true', ...values: Value[]) {
  const accounts = records.rows<Account>(
    `SELECT a.*, bank_branch_ifsc_code, bank_name, bank_branch_name,
       (SELECT max(moment) FROM account_entries e WHERE e.business_id = a.business_id
         AND e.business_payment_account_id = a.business_payment_account_id AND NOT is_opening_balance_entry) AS last_transaction_dt,
       (SELECT coalesce(sum(amount), 0) FROM ledger WHERE ledger.business_id = a.business_id AND book = 'money'
         AND account_id = a.business_payment_account_id) AS balance,
       (SELECT coalesce(sum(amount), 0) FROM ledger WHERE document_kind = 'opening_account'
         AND document_id = a.business_payment_account_id) AS opening
     FROM payment_accounts a LEFT JOIN bank_branches ON branch_id = bank_branch_id
     WHERE a.business_id = ? AND NOT is_deleted AND (${condition})
     ORDER BY payment_account_type_id, business_payment_account_id`,
    business_id,
    ...values,
  );
  return accounts.map(({ balance, opening, ...account }) => {
    const wallet_name = upiAppOf(account.upi_address) ?? '';
    const picture = pictureOf(account.bank_name || wallet_name);
    return {
      ...account,
      wallet_name,
      bank_image_url: pictureOf(account.bank_name),
      pay_accs_image_url: picture,
      account_balance: toRupees(balance),
      opening_balance: toRupees(opening),
    };
  });
}

/** What lies in all accounts, in paise. */
export const moneyInAccounts = (records: Records, business_id: number) =>
  records.row<{ total: number }>(
    `SELECT coalesce(sum(amount), 0) AS total FROM ledger
     JOIN payment_accounts ON business_payment_account_id = account_id
     WHERE ledger.business_id = ? AND book = 'money' AND NOT is_deleted`,
    business_id,
  )!.total;

export function findAccount(records: Records, business_id: number, id: number | null) {
  const [account] = findAccounts(records, business_id, 'a.business_payment_account_id = ?', id);
  if (!account) throw new Refusal('This account does not exist any more');
  return account;
}

type AccountToSave = {
  id?: number;
  payment_account_type_id: number;
  payment_account_display_name: string;
  account_holder_name?: string;
  bank_account_no?: string;
  bank_branch_id?: number | null;
  is_current_bank_account?: boolean | null;
  upi_address?: string;
  opening_balance_date: string;
};

/** Saves an account, new or changed, with what it held on its first day. Gives its id. */
export function saveAccount(records: Records, writer: Writer, { id, ...account }: AccountToSave, openingBalance: number) {
  const saved = { ...account, business_id: writer.business_id };
  if (id === undefined) id = records.insert('payment_accounts', saved);
  else records.update('payment_accounts', saved, 'business_payment_account_id', id);
  enter(
    records,
    { kind: 'opening_account', id, date: account.opening_balance_date, ...writer },
    {
      entries: [{ book: 'money', account_id: id, amount: toPaise(openingBalance) }],
    },
  );
  return id;
}
