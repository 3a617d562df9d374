/*
 * Joins the payment form with the reply to the sale's save into one request: a payment and a
 * single transaction that settles its amount.
 */
import dayjs from 'dayjs';

import type { NewPayment } from '@/api/payments';
import type { SavedSaleReply } from '@/api/sales';
import type { BillPaymentForm } from '@/store/billPayment';
import type { Identifier } from '@/store/types';

/**
 * Returns a shallow copy, so the form and the reply stay unchanged.
 */
const without = <From extends object, Name extends keyof From>(record: From, ...names: Name[]) =>
  Object.fromEntries(Object.entries(record).filter(([name]) => !names.includes(name as Name))) as Omit<From, Name>;

/** The payment that a card terminal is to collect for a saved sale; `saved` is what its save replied. */
export function terminalPayment(
  form: BillPaymentForm,
  saved: Partial<SavedSaleReply>,
  customer_id: Identifier | undefined,
): NewPayment {
  const { payment_amount } = form;
  const details = without(form, 'transaction_records');
  const reply = without(saved, 'as_read');
  // The order of the spreads decides who wins on a shared name: the form in the payment, the reply
  // in the transaction. Only the transaction keeps the sale_id. A sale without a customer is sent
  // with 0.
  return {
    customer_id: customer_id || 0,
    payment: without({ ...reply, ...details, payment_amount, payment_date: dayjs().format('YYYY-MM-DD') }, 'sale_id'),
    payment_transactions: [
      without(
        { ...details, amount_settled: payment_amount, ...reply },
        'payment_amount',
        'business_payment_account_id',
        'payment_account_display_name',
        'payment_account_type_id',
        'purchase_due_date',
        'sale_due_date',
        'bank_account_no',
      ),
    ],
  };
}
