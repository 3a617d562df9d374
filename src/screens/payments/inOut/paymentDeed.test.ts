import type { SavedPayment } from '@/api/payments';

import { paymentDeed, typedAgain } from './paymentDeed';

const rowsOf = (amounts: Record<number, number>) =>
  Object.entries(amounts).map(([id, amount_settled]) => ({ sale_id: Number(id), amount_settled }));

const saved: Partial<SavedPayment> = {
  payment: { payment_date: '2026-12-30 18:05:00' },
  transaction: { transaction_utr: 'UTR9', transaction_remarks: 'By his son' },
  return_adjustments: [],
};

const bank = { business_payment_account_id: 5, payment_account_type_id: 2 };
const cash = { business_payment_account_id: 1, payment_account_type_id: 1 };

test.each([
  ['as it was saved', bank, { 78: 88, 1757: 212 }, 300, { 1757: 300 }, { 78: 88, 1757: 212 }],
  ['less, in cash', cash, { 78: 88, 1757: 212 }, 60.5, { 1757: 60.5 }, { 78: 60.5 }],
  ['more, of the same invoice too', bank, { 1757: 100.1 }, 650.3, { 1757: 533.9, 2494: 116.4 }, { 1757: 634, 2494: 16.3 }],
])(
  'a payment typed again stays on its invoices as far as it reaches: %s',
  (_, account, before, payment_amount, ticked, expected) => {
    const note = { sale_return_id: 5, amount_settled: payment_amount };
    const { payment, payment_transactions, return_adjustments } = typedAgain(
      {
        payment: {
          payment_amount,
          payment_date: new Date().toISOString(),
          transaction_remarks: 'By his wife',
          is_credit_or_debit_note: true,
        },
        payment_transactions: rowsOf(ticked),
        return_adjustments: [note],
      },
      { ...saved, payment_transactions: rowsOf(before) },
      account,
    );
    expect(Object.fromEntries(payment_transactions.map((row) => [row.sale_id, row.amount_settled]))).toEqual(expected);
    expect(return_adjustments).toEqual([note]);
    expect(payment).toMatchObject({
      payment_date: '2026-12-30 18:05:00',
      transaction_utr: account === cash ? undefined : 'UTR9',
      transaction_remarks: 'By his wife',
    });
  },
);

test.each([
  ['was more than is due now', '1000', false, 750, 1000],
  ['began like this, and went on from what is due', '10', false, 750, 1000],
  ['is not the first', '2000', false, 750, undefined],
  ['is just what is due now', undefined, false, 750, undefined],
  ['is more than the notes of now give', '1000', true, 600, 600],
])('what was typed again %s', (_, too_much, is_credit_or_debit_note, payment_amount, expected) => {
  const again = {
    payment: { payment_amount, is_credit_or_debit_note },
    payment_transactions: rowsOf({ 1757: payment_amount }),
    return_adjustments: [{ sale_return_id: 5, amount_settled: payment_amount }],
  };
  const { lineOf, uncut } = paymentDeed(bank, { entity_type: 'customer', entity_id: 59 }, { party_name: 'Asha' }, too_much);
  const typed = uncut!(again, lineOf({ ...again, payment: { payment_amount: 1000 } }));
  const { payment, payment_transactions } = typedAgain(typed ?? again, { payment_transactions: rowsOf({ 78: 1000 }) }, bank);
  expect(typed && payment.payment_amount).toBe(expected);
  expect(payment_transactions).toEqual([expect.objectContaining({ sale_id: 78, amount_settled: expected ?? payment_amount })]);
});

test('a form loaded before the first payment had arrived settles no invoice twice, and paise are meant where they cannot be typed', () => {
  const first = { sale_id: 78, amount_settled: 88, payable_amount: 88, previous_paid: 0 };
  const typed = { payment: { payment_amount: 500 }, payment_transactions: rowsOf({ 78: 88, 1757: 412 }) };
  const { payment, payment_transactions } = typedAgain(typed, { payment_transactions: [first] }, bank);
  expect([payment.payment_amount, ...payment_transactions.map((row) => row.amount_settled)]).toEqual([500, 88, 412]);

  const { uncut } = paymentDeed(bank, { entity_type: 'customer', entity_id: 59 }, { party_name: 'Asha' });
  const whole = { payment: { payment_amount: 356 }, payment_transactions: rowsOf({ 78: 356 }) };
  expect([uncut!(whole, '₹356.04')?.payment.payment_amount, uncut!(whole, '₹357.04')]).toEqual([356.04, undefined]);
});
