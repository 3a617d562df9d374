import {
  AccountType, addPayment, changePayment, getPaymentDetails,
  type NewPayment, type PartyDetail, type SavedPayment, type SavedPaymentReply, type SettledBill, type SettlementRow,
} from '@/api/payments';
import type { Deed } from '@/core/deeds/saveDeed';
import { INR, localDay, readAmount, roundOffDecimals, withoutGrouping } from '@/core/values';
import type { PaymentAccount } from '@/store/cashAndBank';

/** What it has paid stays paid as far as the amount reaches; the rest goes to what is ticked now. */
function staySettled(amount = 0, saved: SettledBill[] = [], ticked: SettlementRow[] = []): SettlementRow[] {
  let left = amount;
  const rows = new Map<string, SettlementRow>();
  for (const row of [...saved, ...ticked]) {
    const part = Math.min(left, readAmount(row.amount_settled));
    if (part <= 0) continue;
    left = roundOffDecimals(left - part);
    const id = String(row.sale_id ?? row.purchase_id ?? row.sale_return_id ?? row.purchase_return_id);
    rows.set(id, { ...row, amount_settled: roundOffDecimals((rows.get(id)?.amount_settled ?? 0) + part) });
  }
  return [...rows.values()];
}

/** Once a payment is saved less is due, and the same amount, typed again, is cut to that. */
function isCut({ payment }: NewPayment, party: PartyDetail, before = 0) {
  const { payment_amount = 0, is_credit_or_debit_note } = payment;
  const dues = [party.customer_sale_due ?? party.distributor_purchase_due];
  if (is_credit_or_debit_note) dues.push(party.customer_sale_return_due ?? party.distributor_purchase_return_due);
  return payment_amount < before && dues.some((due = 0) => Math.abs(due) === payment_amount);
}

/** The amount as it was meant, and where it goes. */
export function payAgain(
  again: NewPayment,
  { payment: before, payment_transactions }: Partial<SavedPayment>,
  party: PartyDetail,
): NewPayment {
  const { payment_amount } = isCut(again, party, before?.payment_amount) ? before! : again.payment;
  return {
    ...again,
    payment: { ...again.payment, payment_amount },
    payment_transactions: staySettled(payment_amount, payment_transactions, again.payment_transactions),
  };
}

/** The dates of a form begin with today: that is not typed. */
const dateOf = <Day extends number | string>(typed?: Day, saved?: Day) =>
  saved && localDay(typed) === localDay() ? saved : typed;

export function typedAgain(
  typed: NewPayment,
  saved: Partial<SavedPayment>,
  { business_payment_account_id, payment_account_type_id }: PaymentAccount,
  party: PartyDetail,
): NewPayment {
  const { payment: before, transaction } = saved;
  const again = payAgain(typed, saved, party);
  const { payment } = again;
  const hasReference = business_payment_account_id && payment_account_type_id !== AccountType.cash;
  const { cheque, payment_amount, transaction_records } = payment;
  return {
    ...again,
    payment: {
      ...payment,
      payment_date: dateOf(payment.payment_date, before?.payment_date),
      transaction_utr: payment.transaction_utr || (hasReference ? transaction?.transaction_utr : undefined),
      transaction_remarks: payment.transaction_remarks || transaction?.transaction_remarks,
      transaction_records: transaction_records?.length ? transaction_records : transaction?.transaction_records,
      cheque: cheque && {
        ...cheque,
        cheque_date: dateOf(cheque.cheque_date, transaction?.cheque_date),
        cheque_micr: cheque.cheque_micr || transaction?.cheque_micr,
      },
    },
    return_adjustments: staySettled(payment_amount, saved.return_adjustments, again.return_adjustments),
  };
}

export const paymentDeed = (
  account: PaymentAccount,
  isCustomer: boolean,
  party: PartyDetail,
): Deed<NewPayment, SavedPaymentReply, SavedPayment> => ({
  kind: 'payment',
  lineOf: ({ payment }) => `${INR(payment.payment_amount)} ${isCustomer ? 'from' : 'to'} ${party.party_name}`,
  canMean: (line, request) =>
    line.endsWith(` ${isCustomer ? 'from' : 'to'} ${party.party_name}`) &&
    isCut(request, party, readAmount(withoutGrouping(line))),
  add: addPayment,
  read: getPaymentDetails,
  change: changePayment,
  typedAgain: (again, saved) => typedAgain(again, saved, account, party),
});
