import { localDay } from '@/core/values';
import type { PaymentDetails } from '@/store/billPayment';

/** A form's date begins with today: that is not typed. */
export const dateAgain = <Day extends number | string>(typed?: Day, saved?: Day) =>
  saved && localDay(typed) === localDay() ? saved : typed;

type Details = Pick<PaymentDetails, 'transaction_utr' | 'transaction_remarks' | 'transaction_records'>;

/** For `typedAgain` of what moves money: what was left empty on the second form stays as it was saved. */
export const detailsAgain = (typed: Details, saved: Details = {}): Details => ({
  transaction_utr: typed.transaction_utr || saved.transaction_utr,
  transaction_remarks: typed.transaction_remarks || saved.transaction_remarks,
  transaction_records: typed.transaction_records?.length
    ? typed.transaction_records
    : (saved.transaction_records ?? typed.transaction_records),
});

/** The payment of a bill that is typed again: it was made when that was sent. A reference belongs to the account that it names. */
export function paymentAgain<Typed extends PaymentDetails>(typed: Typed, sent: PaymentDetails = {}): Typed {
  const isSameAccount = String(typed.business_payment_account_id) === String(sent.business_payment_account_id);
  const isSameDay = typed.payment_date && sent.payment_date && localDay(typed.payment_date) === localDay(sent.payment_date);
  return {
    ...typed,
    ...detailsAgain(typed, isSameAccount ? sent : { ...sent, transaction_utr: undefined }),
    payment_date: isSameDay ? sent.payment_date : typed.payment_date,
  };
}
