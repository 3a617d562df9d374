/*
 * Checks how the payment of a bill is opened, changed, handed over and saved, with the clock held
 * still. Most cases start from a sale with a few changes, turn it into a form by `openPayment` or
 * `paymentWith`, and read the sums from `figuresOf`. The cases of a paid bill go on through
 * `handedOver` and `paymentsWith`, so they cover what ends up in the saved payments. The last
 * tests deal with cheques, the text for due days and the dates of payments.
 */
import { accountLabel } from '@/core/accountLabel';
import { asSaved, paymentOfForm, paymentsOf, paymentsWith } from '@/core/bills/firstPayment';
import type { BillPaymentForm } from '@/store/billPayment';

import {
  accountOf,
  dueDaysText,
  figuresOf,
  handedOver,
  missingChequeField,
  openPayment,
  paymentWith,
  type BillPaymentData,
} from './billPayment';

// Jest lifts this above the imports, so the modules loaded there already get the mock.
jest.mock('@/api/fetchAPI');
// Months count from 0, so 4 is May. Today is the 10th, while the bills are of the 1st by default,
// which keeps today and the bill's day apart.
beforeAll(() => jest.useFakeTimers({ now: new Date(2024, 4, 10, 15, 0) }));
afterAll(() => jest.useRealTimers());

/**
 * Taken from the function itself, so the cases follow its signature.
 */
type Opening = Parameters<typeof openPayment>[0];
/** With what the bill was paid with, if it is a saved one. */
const openingOf = (changes: Partial<Opening>, initialData: BillPaymentData): Opening => ({
  kind: 'sale',
  isEdit: false,
  hasAccount: true,
  startsOnCredit: false,
  invoiceDate: '2024-05-01',
  initialData,
  ...changes,
});
/**
 * Boils an opened bill down to four values: whether it is paid, the amount, the due date and the
 * balance. Without data of its own it is a new bill of 1000.
 */
const open = (changes: Partial<Opening>, initialData: BillPaymentData = { payable_amount: 1000 }) => {
  const opening = openingOf(changes, initialData);
  const { form, isPaid } = openPayment(opening);
  // A sale and a purchase name their due date differently, so whichever is set is taken.
  return [isPaid, form.payment_amount, form.sale_due_date ?? form.purchase_due_date, figuresOf(form, opening).balance];
};
/**
 * A saved bill of 1000 with a first payment and the sum of later ones. After 400 and 100, the
 * balance is 500.
 */
const saved = (first: number, later: number): BillPaymentData => ({
  payable_amount: 1000,
  payments: [{ payment_amount: first }],
  later_payment_amount: later,
});
/**
 * An unpaid bill whose due date was counted from an earlier day. If the distance fits the credit
 * days, the due date moves with the bill: 30 days from 23 April become 30 days from 1 May, which
 * is the 31st. A date that fits no such rule, like 20 May, stays as typed.
 */
const dueFrom = (due_counted_from: string, sale_due_date: string) => ({ ...saved(0, 0), due_counted_from, sale_due_date });
/**
 * `total` is what the bill came to when the draft was made. With 800 of 800 all was paid, so it
 * opens with the full 1000 of today; 400 of 1000 was a part and stays 400. Both due dates are set,
 * so that it serves sales and purchases.
 */
const draft = (first: number, total: number): BillPaymentData => ({
  ...saved(first, 0),
  initial_total_amount: total,
  sale_due_date: '2024-06-09',
  purchase_due_date: '2024-06-09',
});

// The customer's own days win over the general ones: with 15 against 9, a bill of the 1st is due
// on the 16th. His 0 stands for the end of the month, not for the day of the bill. An edit makes
// room for later payments: with 700 of 1000 paid later, the first payment of 400 comes down to
// 300.
test.each([
  ['a new sale', {}, undefined, [true, 1000, '2024-05-10', 0]],
  ['on credit', { startsOnCredit: true, creditDays: 9 }, undefined, [false, 0, '2024-05-10', 1000]],
  [
    'to a customer with days of his own',
    { startsOnCredit: true, creditDays: 9, agreedDays: 15 },
    undefined,
    [false, 0, '2024-05-16', 1000],
  ],
  ['or the end of the month', { startsOnCredit: true, creditDays: 9, agreedDays: 0 }, undefined, [false, 0, '2024-05-31', 1000]],
  ['or none', { startsOnCredit: true, creditDays: 9, agreedDays: null }, undefined, [false, 0, '2024-05-10', 1000]],
  ['left on credit by a refused save, or in a draft', {}, draft(0, 900), [false, 0, '2024-06-09', 1000]],
  ['a cash sale never is', { startsOnCredit: true, hasAccount: false }, undefined, [true, 1000, '2024-05-10', 0]],
  [
    'a purchase with credit days',
    { kind: 'purchase', startsOnCredit: true, creditDays: '30' },
    undefined,
    [false, 0, '2024-05-31', 1000],
  ],
  [
    'a purchase whose draft has a payment',
    { kind: 'purchase', startsOnCredit: true },
    draft(400, 1000),
    [true, 400, '2024-06-09', 600],
  ],
  [
    'a payment of all, also when the bill has grown since',
    { startsOnCredit: true },
    draft(800, 800),
    [true, 1000, '2024-06-09', 0],
  ],
  ['an edit leaves a part paid bill so', { isEdit: true }, saved(400, 100), [false, 0, '2024-05-10', 500]],
  ['an edit takes no more than the rest', { isEdit: true }, saved(400, 700), [true, 300, '2024-05-10', 0]],
  [
    'an edit leaves nothing due where nothing was',
    { isEdit: true },
    { ...saved(800, 100), initial_total_amount: 900 },
    [true, 100, '2024-05-10', 0],
  ],
  ['an edited cash sale is paid whole', { isEdit: true, hasAccount: false }, saved(400, 100), [true, 500, '2024-05-10', 0]],
  ['a challan that becomes an unpaid invoice', { isEdit: true, creditDays: 9 }, saved(0, 0), [false, 0, '2024-05-10', 1000]],
  ['a saved due date', { isEdit: true }, { ...saved(0, 0), sale_due_date: '2024-06-01' }, [false, 0, '2024-06-01', 1000]],
  // The bill was of another day when it was saved.
  [
    'one that follows its date',
    { isEdit: true, creditDays: 30 },
    dueFrom('2024-04-23', '2024-05-23'),
    [false, 0, '2024-05-31', 1000],
  ],
  [
    'at the end of the month',
    { isEdit: true, agreedDays: 0 },
    dueFrom('2024-04-23', '2024-04-30'),
    [false, 0, '2024-05-31', 1000],
  ],
  ['on the day of the bill', { isEdit: true }, dueFrom('2024-04-23', '2024-04-23'), [false, 0, '2024-05-01', 1000]],
  ['never before that', { isEdit: true }, dueFrom('2024-04-23', '2024-04-25'), [false, 0, '2024-05-01', 1000]],
  ['one that was typed', { isEdit: true, creditDays: 30 }, dueFrom('2024-04-23', '2024-05-20'), [false, 0, '2024-05-20', 1000]],
] as const)('%s', (_, changes, data, expected) => {
  expect(open(changes, data)).toEqual(expected);
});

// Expected are, in order: paid or not, the amount in the form, paid so far, paying now and the
// balance. A bill of 1000 with 500 and 160 paid has 660 so far, and another 193 leaves 147. If a
// bill with 800 and 100 paid falls to 700, the first payment becomes 600 and 200 goes back. A form
// without an amount gets one worked out, but an amount that is present as undefined means the
// field was emptied, and stays so.
test.each<[string, BillPaymentData, Parameters<typeof paymentWith>[0], (number | boolean | undefined)[]]>([
  ['all', { payable_amount: 1200 }, { form: {} }, [true, 1200, 0, 1200, 0]],
  ['on credit', { payable_amount: 1200 }, { isPaid: false, form: {} }, [false, 0, 0, 0, 1200]],
  ['a part', { payable_amount: 1200 }, { form: { payment_amount: 500 } }, [true, 500, 0, 500, 700]],
  [
    'all of a bill that has grown',
    { payable_amount: 1200 },
    { isAll: true, form: { payment_amount: 500 } },
    [true, 1200, 0, 1200, 0],
  ],
  ['a part that is more by now', { payable_amount: 300 }, { form: { payment_amount: 500 } }, [true, 300, 0, 300, 0]],
  ['nothing typed yet', { payable_amount: 1200 }, { form: { payment_amount: undefined } }, [true, undefined, 0, 0, 1200]],
  // Saved with 800, and 100 paid later. What is missing by now is paid beside that, or stays open.
  ['a saved bill that has grown', { ...saved(800, 100), initial_total_amount: 900 }, { form: {} }, [true, 100, 900, 100, 0]],
  ['the same on credit', { ...saved(800, 100), initial_total_amount: 900 }, { isPaid: false, form: {} }, [false, 0, 900, 0, 100]],
  ['a part paid one', saved(500, 160), { isPaid: true, form: { payment_amount: 193 } }, [true, 193, 660, 193, 147]],
  ['one that is less by now', { ...saved(800, 100), payable_amount: 700 }, { form: {} }, [true, 600, 900, -200, 0]],
  ['one that was unpaid', saved(0, 100), { isPaid: true, form: {} }, [true, 900, 100, 900, 0]],
])('what the user has chosen stays, all else follows the bill as it is now: %s', (_, initialData, draft, expected) => {
  // Having payments, even an empty list, is what makes a bill a saved one here.
  const opening = openingOf({ isEdit: initialData.payments !== undefined }, initialData);
  const { form, isPaid } = paymentWith(draft, opening);
  const { paidSoFar, payingNow, balance } = figuresOf(form, opening);
  expect([isPaid, form.payment_amount, paidSoFar, payingNow, balance]).toEqual(expected);
});

/**
 * The accounts are numbered by place, from 1, so the result shows which of the old payments was
 * kept.
 */
const paid = (...amounts: number[]) =>
  amounts.map((payment_amount, place) => ({ payment_amount, business_payment_account_id: place + 1 }));
/**
 * None of the old payments has this number, so it marks the account that was chosen now.
 */
const byUpi = { business_payment_account_id: 9 };
// oxfmt-ignore
test.each<[string, number, number[], Parameters<typeof paymentWith>[0], [amounts: unknown[][], due?: string, choosesAccount?: boolean]]>([
  ['raised, and the rest paid by another account', 900, [500], { form: byUpi }, [[[500, 1], [400, 9]], undefined, true]],
  ['raised again', 1000, [500, 400], { form: byUpi }, [[[500, 1], [400, 2], [100, 9]], undefined, true]],
  ['raised, with the rest on credit', 900, [500], { isPaid: false, form: {} }, [[[500, 1], [0, undefined]], '2024-05-10', false]],
  ['lowered', 450, [500], { form: {} }, [[[450, 1]], undefined, false]],
  ['lowered, after another account was chosen and given up', 450, [500], { form: byUpi }, [[[450, 1]], undefined, false]],
  ['lowered after it was raised', 450, [500, 400], { form: {} }, [[[450, 1], [0, 2]], undefined, false]],
  ['with another account for what was paid', 500, [500], { form: byUpi }, [[[500, 9]], undefined, true]],
  ['never paid after all', 500, [500], { isPaid: false, form: {} }, [[[0, undefined]], '2024-05-10', false]],
])('a paid bill is %s', (_, payable_amount, amounts, draft, expected) => {
  // The first amount is the bill's initial payment, and the others were added when it was raised.
  const [initial_payment, ...added_payments] = paid(...amounts);
  const initial_total_amount = amounts.reduce((sum, amount) => sum + amount, 0);
  // The total is the sum of the payments, so the bill was fully paid before its amount changed.
  const opening = openingOf({ isEdit: true }, { payable_amount, payments: [initial_payment, ...added_payments], initial_total_amount });
  const { form, isPaid } = paymentWith(draft, opening);
  const handed = handedOver(form, isPaid, opening);
  // Puts the form together with the payments saved before. If 500 was paid and the bill rises to
  // 900, the old 500 stays with account 1 and 400 is added with account 9. If 500 and 400 were
  // paid and it falls to 450, the first becomes 450 and the second 0.
  const after = paymentsWith(handed, { initial_payment, added_payments }, {});
  const payments = [after.initial_payment, ...(after.added_payments ?? [])];
  expect([
    payments.map((payment) => [payment.payment_amount, payment.business_payment_account_id]),
    handed.sale_due_date,
    figuresOf(form, opening).choosesAccount,
  ]).toEqual(expected);
});

// One form is led from a bank account to a cheque, then to a cheque again, and at last to credit,
// as a user might change his mind.
test('a cheque leaves no bank behind and keeps its number; an unpaid bill names no account', () => {
  const bank = {
    business_payment_account_id: 5,
    payment_account_type_id: 2,
    payment_account_display_name: 'Shop',
    bank_account_no: '0011234471',
  };
  // The account's fields are spread last and so replace those of the form. To clear an old field,
  // `accountOf` has to return it as undefined, since a key left out would let the old value stand.
  const withAccount = (form: BillPaymentForm, account: object) => ({ ...form, ...accountOf(account, form) });
  const byBank = withAccount({ payment_amount: 10, transaction_utr: 'U1' }, bank);
  // The label ends in the last four digits of the account number.
  expect(accountLabel(byBank, '-')).toBe('Shop-4471');
  // The type id is 0, so a plain test for truth would take a cheque for no account.
  const cheque = { payment_account_type_id: 0, payment_account_display_name: 'Cheque' };
  const byCheque = withAccount(byBank, cheque);
  // The bank's id 5 is gone, and the cheque starts with today's date by the fixed clock.
  expect([byCheque.business_payment_account_id, byCheque.cheque]).toEqual([undefined, { cheque_date: '2024-05-10' }]);
  expect(missingChequeField(byCheque)).toBe('Please Enter Cheque Number');
  // Choosing a cheque once more must not wipe out the number and date that were already typed.
  const again = withAccount({ ...byCheque, cheque: { cheque_no: '7', cheque_date: '2024-04-01' } }, cheque);
  expect(again.cheque).toEqual({ cheque_no: '7', cheque_date: '2024-04-01' });
  // The reference typed for the bank payment is not sent along with a cheque.
  expect([paymentOfForm(byBank).transaction_utr, paymentOfForm(byCheque).transaction_utr]).toEqual(['U1', undefined]);
  // On credit the amount of 10 becomes 0. `toMatchObject` also wants the undefined keys to be
  // present, so the account and cheque must be cleared and not just left out.
  expect(handedOver(again, false, openingOf({}, {}))).toMatchObject({
    payment_amount: 0,
    payment_account_type_id: undefined,
    cheque: undefined,
  });
});

// Days are counted by the calendar, not by hours: from 23:30 on the 1st to the 10th is little more
// than eight days of time, but nine days due. An unreadable invoice date gives an empty text.
test.each([
  [new Date(2024, 4, 1, 23, 30).getTime(), '2024-05-10', 'Due In 9 Days'],
  ['2024-05-01', '2024-05-10', 'Due In 9 Days'],
  [new Date(2024, 4, 1, 15).getTime(), '2024-05-01', 'Due Today'],
  [new Date(2024, 4, 1, 15).getTime(), '2024-04-30', 'Overdue By 1 Days'],
  ['no date', '2024-04-30', ''],
])('an invoice of %p due on %p: %p', (invoice, due, text) => {
  expect(dueDaysText(invoice, due)).toBe(text);
});

test('each payment that was made on the day of its bill moves with that, and no other does', () => {
  // `asSaved` gets the day of the bill, against which each payment's day is compared. Two of them
  // are of that day, at different times, and the third is of two days later.
  const [initial_payment, ...added_payments] = ['2024-05-01 09:30:00', '2024-05-01 18:00:00', '2024-05-03 10:00:00'].map(
    (payment_date) => asSaved({ payment_date }, '2024-05-01'),
  );
  // The bill moves back to 28 April. The two payments of its day go along and keep their time,
  // such as 09:30, while the third stays on 3 May.
  const moved = paymentsOf({ initial_payment, added_payments }, '2024-04-28').map(({ payment_date }) => payment_date);
  expect(moved).toEqual(['2024-04-28 09:30:00', '2024-04-28 18:00:00', '2024-05-03 10:00:00']);
});
