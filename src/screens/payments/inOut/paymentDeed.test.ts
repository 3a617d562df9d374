import type { SavedPayment } from '@/api/payments';

import { paymentDeed, typedAgain } from './paymentDeed';

const rowsOf = (amounts: Record<number, number>) =>
  Object.entries(amounts).map(([id, amount_settled]) => ({ sale_id: Number(id), amount_settled }));

const saved: Partial<SavedPayment> = {
  payment: { payment_date: '2026-12-30 18:05:00' },
  transaction: { transaction_utr: 'UTR9', transaction_remarks: 'By his son' },
  return_adjustments: [],
};

const party = { customer_sale_due: 750, customer_sale_return_due: -40 };
const bank = { business_payment_account_id: 5, payment_account_type_id: 2 };
const cash = { business_payment_account_id: 1, payment_account_type_id: 1 };

test.each([
  ['as it was saved', bank, { 78: 88, 1757: 212 }, 300, { 1757: 300 }, { 78: 88, 1757: 212 }],
  ['less, in cash', cash, { 78: 88, 1757: 212 }, 60.5, { 1757: 60.5 }, { 78: 60.5 }],
  ['more, of the same invoice too', bank, { 1757: 100.1 }, 650.3, { 1757: 533.9, 2494: 116.4 }, { 1757: 634, 2494: 16.3 }],
])('a payment typed again stays on its invoices as far as it reaches: %s', (_, account, before, payment_amount, ticked, expected) => {
  const note = { sale_return_id: 5, amount_settled: payment_amount };
  const { payment, payment_transactions, return_adjustments } = typedAgain(
    {
      payment: { payment_amount, payment_date: new Date().toISOString(), transaction_remarks: 'By his wife' },
      payment_transactions: rowsOf(ticked),
      return_adjustments: [note],
    },
    { ...saved, payment_transactions: rowsOf(before) },
    account,
    party,
  );
  expect(Object.fromEntries(payment_transactions.map((row) => [row.sale_id, row.amount_settled]))).toEqual(expected);
  expect(return_adjustments).toEqual([note]);
  expect(payment).toMatchObject({
    payment_date: '2026-12-30 18:05:00', transaction_utr: account === cash ? undefined : 'UTR9', transaction_remarks: 'By his wife',
  });
});

test.each([
  ['by bank', false, 750, 1000, 1000],
  ['by note', true, 40, 60, 60],
  ['by bank, and less than is due', false, 700, 1000, undefined],
  ['by bank, and as much as the notes give', false, 40, 60, undefined],
  ['all that was due, after a smaller one', false, 750, 300, undefined],
])('an amount typed again, and cut to what is still due, means the one that was saved: %s', (_, is_credit_or_debit_note, payment_amount, before, meant) => {
  const again = { payment: { payment_amount, is_credit_or_debit_note }, payment_transactions: rowsOf({ 1757: payment_amount }) };
  const { canMean } = paymentDeed(bank, true, { ...party, party_name: 'Asha' });
  const lineFrom = (party_name: string) =>
    paymentDeed(bank, true, { party_name }).lineOf({ ...again, payment: { payment_amount: before } });
  expect(canMean!(lineFrom('Asha'), again)).toBe(meant !== undefined);
  expect(canMean!(lineFrom('Usha'), again)).toBe(false);
  const { payment, payment_transactions } = typedAgain(
    again,
    { payment: { payment_amount: before }, payment_transactions: rowsOf({ 78: before }) },
    bank,
    party,
  );
  expect(payment.payment_amount).toBe(meant ?? payment_amount);
  if (meant) expect(payment_transactions).toEqual([expect.objectContaining({ sale_id: 78, amount_settled: before })]);
});
