import { accountLabel } from '@/core/accountLabel';
import { paymentOfForm } from '@/core/bills/firstPayment';
import type { BillPaymentForm } from '@/store/billPayment';

import {
  accountOf, dueDaysText, figuresOf, handedOver, missingChequeField, openPayment, paymentWith, type BillPaymentData,
} from './billPayment';

jest.mock('@/api/fetchAPI');
beforeAll(() => jest.useFakeTimers({ now: new Date(2024, 4, 10, 15, 0) }));
afterAll(() => jest.useRealTimers());

const opening = { kind: 'sale', isEdit: false, hasAccount: true, startsOnCredit: false, invoiceDate: '2024-05-01' } as const;
const open = (changes: Partial<Parameters<typeof openPayment>[0]>, initialData: BillPaymentData = { payable_amount: 1000 }) => {
  const { form, isPaid } = openPayment({ ...opening, initialData, ...changes });
  return [isPaid, form.payment_amount, form.sale_due_date ?? form.purchase_due_date, figuresOf(form, initialData.paid_so_far, []).balance];
};
const saved = (first: number, later: number): BillPaymentData => ({
  payable_amount: 1000, initial_payment_amount: first, payment_amount: first, later_payment_amount: later, paid_so_far: later,
});
const draft = (first: number, total: number): BillPaymentData => ({
  ...saved(first, 0), initial_total_amount: total, sale_due_date: '2024-06-09', purchase_due_date: '2024-06-09',
});

test.each([
  ['a new sale', {}, undefined, [true, 1000, '2024-05-10', 0]],
  ['on credit', { startsOnCredit: true, creditDays: 9 }, undefined, [false, 0, '2024-05-10', 1000]],
  ['left on credit by a refused save, or in a draft', {}, draft(0, 900), [false, 0, '2024-06-09', 1000]],
  ['a cash sale never is', { startsOnCredit: true, hasAccount: false }, undefined, [true, 1000, '2024-05-10', 0]],
  ['a purchase with credit days', { kind: 'purchase', startsOnCredit: true, creditDays: '30' }, undefined, [false, 0, '2024-05-31', 1000]],
  ['a purchase whose draft has a payment', { kind: 'purchase', startsOnCredit: true }, draft(400, 1000), [true, 400, '2024-06-09', 600]],
  ['a payment of all, also when the bill has grown since', { startsOnCredit: true }, draft(800, 800), [true, 1000, '2024-06-09', 0]],
  ['an edit keeps the part that was paid', { isEdit: true }, saved(400, 100), [true, 400, '2024-05-10', 500]],
  ['an edit takes no more than the rest', { isEdit: true }, saved(400, 700), [true, 300, '2024-05-10', 0]],
  ['an edit leaves nothing due where nothing was', { isEdit: true }, { ...saved(800, 100), initial_total_amount: 900 }, [true, 900, '2024-05-10', 0]],
  ['an edited cash sale is paid whole', { isEdit: true, hasAccount: false }, saved(400, 100), [true, 900, '2024-05-10', 0]],
  ['a challan that becomes an unpaid invoice', { isEdit: true, creditDays: 9 }, saved(0, 0), [false, 0, '2024-05-10', 1000]],
  ['a saved due date', { isEdit: true }, { ...saved(0, 0), sale_due_date: '2024-06-01' }, [false, 0, '2024-06-01', 1000]],
] as const)('%s', (_, changes, data, expected) => {
  expect(open(changes, data)).toEqual(expected);
});

test('what the user has chosen stays when the bill grows, all else follows it', () => {
  const follow = (draft: Parameters<typeof paymentWith>[0], initialData: BillPaymentData, isEdit = false) => {
    const { form, isPaid } = paymentWith(draft, { ...opening, isEdit, initialData });
    const payments = isEdit ? [{ is_initial_payment: true, amount_settled: initialData.initial_payment_amount }] : [];
    const { paidSoFar, payingNow, balance } = figuresOf(form, initialData.paid_so_far, payments);
    return [isPaid, form.payment_amount, paidSoFar, payingNow, balance];
  };
  const grown = { payable_amount: 1200 };
  expect(follow({ form: {} }, grown)).toEqual([true, 1200, 0, 1200, 0]);
  expect(follow({ isPaid: false, form: {} }, grown)).toEqual([false, 0, 0, 0, 1200]);
  expect(follow({ form: { payment_amount: 500 } }, grown)).toEqual([true, 500, 0, 500, 700]);
  expect(follow({ form: { payment_amount: 500 } }, { payable_amount: 300 })).toEqual([true, 300, 0, 300, 0]);
  expect(follow({ form: { payment_amount: undefined } }, grown)).toEqual([true, undefined, 0, 0, 1200]);

  // 900 were paid, 100 of them later; the bill grows to 1000, and what is missing is paid now.
  expect(follow({ form: {} }, { ...saved(800, 100), initial_total_amount: 900 }, true)).toEqual([true, 900, 900, 100, 0]);
  expect(follow({ isPaid: true, form: {} }, saved(0, 100), true)).toEqual([true, 900, 100, 900, 0]);
});

test('a cheque leaves no bank behind and keeps its number; an unpaid bill names no account', () => {
  const bank = { business_payment_account_id: 5, payment_account_type_id: 2, payment_account_display_name: 'Shop', bank_account_no: '0011234471' };
  const withAccount = (form: BillPaymentForm, account: object) => ({ ...form, ...accountOf(account, form) });
  const byBank = withAccount({ payment_amount: 10, transaction_utr: 'U1' }, bank);
  expect(accountLabel(byBank, '-')).toBe('Shop-4471');
  const cheque = { payment_account_type_id: 0, payment_account_display_name: 'Cheque' };
  const byCheque = withAccount(byBank, cheque);
  expect([byCheque.business_payment_account_id, byCheque.cheque]).toEqual([undefined, { cheque_date: '2024-05-10' }]);
  expect(missingChequeField(byCheque)).toBe('Please Enter Cheque Number');
  const again = withAccount({ ...byCheque, cheque: { cheque_no: '7', cheque_date: '2024-04-01' } }, cheque);
  expect(again.cheque).toEqual({ cheque_no: '7', cheque_date: '2024-04-01' });
  expect([paymentOfForm(byBank).transaction_utr, paymentOfForm(byCheque).transaction_utr]).toEqual(['U1', undefined]);
  expect(handedOver(again, false)).toMatchObject({ payment_amount: 0, payment_account_type_id: undefined, cheque: undefined });
});

test.each([
  [new Date(2024, 4, 1, 15).getTime(), '2024-05-10', 'Due In 9 Days'],
  ['2024-05-01', '2024-05-10', 'Due In 9 Days'],
  [new Date(2024, 4, 1, 15).getTime(), '2024-05-01', 'Due Today'],
  [new Date(2024, 4, 1, 15).getTime(), '2024-04-30', 'Overdue By 1 Days'],
  ['no date', '2024-04-30', ''],
])('an invoice of %p due on %p: %p', (invoice, due, text) => {
  expect(dueDaysText(invoice, due)).toBe(text);
});
