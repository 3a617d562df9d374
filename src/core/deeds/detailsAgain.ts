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
  transaction_records: typed.transaction_records?.length ? typed.transaction_records : saved.transaction_records,
});
