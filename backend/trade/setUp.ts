import type { Records } from '../records.ts';
import { UserRole } from './permissions.ts';

const { employee, salesman } = UserRole;

type Task = {
  title: string;
  body: string;
  action: string;
  link: string;
  /** SQL; `?1` is the business. */
  isDone: string;
  /** Who may do it beside the owner and his admins. */
  others?: number[];
  /** SQL, for a task of several parts: what of it is left, in place of the body. */
  left?: string;
};

/** What gets a business going, in order. Whether a task is done its own records tell. */
const tasks: Task[] = [
  {
    title: 'Add your products',
    body: 'Put the goods on your shelves into the stock',
    action: 'Add Product',
    link: 'stock/add',
    isDone: 'EXISTS (SELECT 1 FROM stocks WHERE business_id = ?1)',
    others: [employee],
  },
  {
    title: 'Create your first bill',
    body: 'Add a product, take the payment, share the bill',
    action: 'Create Sale',
    link: 'sale/add?new_sale=true',
    isDone: 'EXISTS (SELECT 1 FROM sales WHERE business_id = ?1)',
    others: [employee, salesman],
  },
  {
    title: 'Enter a purchase bill',
    body: 'Take its picture, and we read the items for you',
    action: 'Scan Bill',
    link: 'purchase/add-scan',
    isDone: 'EXISTS (SELECT 1 FROM purchases WHERE business_id = ?1)',
  },
  {
    title: 'Complete your business profile',
    body: 'Address and drug licence stand on every bill',
    action: 'Edit Profile',
    link: 'business/profile',
    isDone: `EXISTS (SELECT 1 FROM businesses WHERE business_id = ?1 AND business_address_line_1 > '' AND business_drug_license_no > ''
      AND is_registration_chosen)`,
    left: `SELECT 'Still to add for your bills: ' || concat_ws(', ', iif(business_address_line_1 > '', NULL, 'address'),
      iif(business_drug_license_no > '', NULL, 'drug licence'), iif(is_registration_chosen, NULL, 'GST details')) AS body
      FROM businesses WHERE business_id = ?1`,
  },
  {
    title: 'Add a bank account',
    body: 'So that payments are counted where they arrive',
    action: 'Add Account',
    link: 'cash-and-bank/bank/add',
    isDone: 'EXISTS (SELECT 1 FROM payment_accounts WHERE business_id = ?1 AND payment_account_type_id = 2 AND NOT is_deleted)',
  },
  {
    title: 'Use Orvanta on your desktop',
    body: 'Bill on a larger screen, on the same books',
    action: 'See How',
    link: 'home/desktop-app',
    isDone: 'EXISTS (SELECT 1 FROM desktop_visits WHERE ?1)',
    others: [employee, salesman],
  },
];

/** The tasks of this user, each with whether the business has done it. */
export const setUpTasks = (records: Records, business_id: number, role: number) =>
  tasks
    .filter(({ others = [] }) => role < employee || others.includes(role))
    .map(({ isDone, left, link, ...task }) => {
      const is_complete = records.row(`SELECT 1 WHERE ${isDone}`, business_id) !== undefined;
      return {
        ...task,
        ...(left && !is_complete && records.row<{ body: string }>(left, business_id)),
        link: `orvanta://${link}`,
        is_complete,
      };
    });
