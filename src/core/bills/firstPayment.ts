import dayjs from 'dayjs';

import { AccountType, type FirstPayment } from '@/api/payments';
import { readAmount, roundOffDecimals, type Amount } from '@/core/values/money';
import type { Payment } from '@/store/addSale';
import type { BillPaymentForm, PaymentDetails } from '@/store/billPayment';

type BillDate = number | string | Date | null | undefined;

/** The local day of a bill's date, which is a moment, a day or nothing. */
export const billDay = (date: BillDate) => (date && dayjs(date).isValid() ? dayjs(date).format('YYYY-MM-DD') : undefined);

/** Cash and cheques have no reference: one that was typed for a bank chosen before is not theirs. */
export const referenceOf = ({ payment_account_type_id: type, transaction_utr }: PaymentDetails) =>
  type === AccountType.cash || type === AccountType.cheque ? undefined : transaction_utr;

/** A bill keeps its first payment as entered, also over a refused save. */
export function paymentOfForm({ cheque, ...form }: BillPaymentForm) {
  const { business_payment_account_id } = form;
  return {
    payment_date: form.payment_date,
    payment_amount: form.payment_amount,
    business_payment_account_id,
    // With the account's name: the drawer shows it again after a refused save.
    payment_account_type_id: form.payment_account_type_id,
    payment_account_display_name: form.payment_account_display_name,
    bank_account_no: form.bank_account_no,
    transaction_utr: referenceOf(form),
    transaction_remarks: form.transaction_remarks,
    transaction_records: form.transaction_records,
    cheque:
      !business_payment_account_id && cheque?.cheque_no
        ? { cheque_no: cheque.cheque_no, cheque_micr: cheque.cheque_micr, cheque_date: cheque.cheque_date }
        : undefined,
  };
}

/** What was paid on the day of the saved bill was paid with it: where that day is corrected, so is this one. */
export const asSaved = (payment: Payment, day: BillDate): Payment => ({
  ...payment,
  is_of_bill_day: billDay(payment.payment_date) === billDay(day),
});
const onBillDay = (payment: Payment, day: BillDate): Payment =>
  payment.is_of_bill_day && payment.payment_date ? { ...payment, payment_date: movedTo(day, payment.payment_date) } : payment;

/** The time of a payment on the day of its bill: until one is chosen, that is the moment at which the bill was taken up. */
export function movedTo(day: BillDate, time: number | string) {
  if (billDay(time) === billDay(day)) return time;
  return typeof day === 'number' ? day : `${billDay(day)} ${dayjs(time).format('HH:mm:ss')}`;
}

type Paid = { initial_payment: Payment; added_payments?: Payment[] };

/** Nothing that is chosen in the payment step helps then. Saved without one, the bill is refused with what is in its way. */
export const isOverpaidLater = (later_payment_amount: Amount, payable: number) =>
  readAmount(later_payment_amount) > Math.max(payable, 0);
export const NOTHING_ADDED: BillPaymentForm = { is_added: true };

/** What is paid together with a bill and its changes, on the day of the bill where it was. */
export const paymentsOf = ({ initial_payment, added_payments = [] }: Paid, day: BillDate) =>
  [initial_payment, ...added_payments].map((payment) => onBillDay(payment, day));

/** From the last one on they are lowered, so that together they come to less. */
export function lowered(payments: Payment[], amount: number): Payment[] {
  let left = amount;
  return payments.map((payment) => {
    const payment_amount = Math.min(left, readAmount(payment.payment_amount));
    left = roundOffDecimals(left - payment_amount);
    return { ...payment, payment_amount };
  });
}

/**
 * The bill's payments after its drawer was left with `form`: what is added to a saved bill leaves the others alone. What the
 * form lacks replaces an older payment all the same: a challan's is empty.
 */
export function paymentsWith(form: BillPaymentForm, { initial_payment, added_payments = [] }: Paid, of: Partial<Payment>): Paid {
  if (form.is_added) return { initial_payment, added_payments: [...added_payments, paymentOfForm(form)] };
  if (added_payments.length === 0) {
    return { initial_payment: { ...of, is_of_bill_day: initial_payment.is_of_bill_day, ...paymentOfForm(form) } };
  }
  const [first, ...others] = lowered([initial_payment, ...added_payments], readAmount(form.payment_amount));
  return { initial_payment: first, added_payments: others };
}

/** A payment as the back end takes it; nothing when nothing is paid. */
export function paymentToSend(payment: Payment): FirstPayment | undefined {
  if (!(readAmount(payment.payment_amount) > 0)) return undefined;
  const { cheque } = payment;
  return {
    payment_amount: payment.payment_amount,
    payment_date: payment.payment_date,
    business_payment_account_id: payment.business_payment_account_id,
    transaction_utr: payment.transaction_utr,
    transaction_remarks: payment.transaction_remarks,
    transaction_records: payment.transaction_records,
    cheque: cheque?.cheque_no ? cheque : undefined,
  };
}
