import {
  AccountType, addPayment, changePayment, getPaymentDetails,
  type NewPayment, type PartyDetail, type SavedPayment, type SavedPaymentReply, type SettledBill, type SettlementRow,
} from '@/api/payments';
import { dateAgain, detailsAgain } from '@/core/deeds/detailsAgain';
import { deedParty } from '@/core/deeds/openDeeds';
import type { Deed } from '@/core/deeds/saveDeed';
import { INR, readAmount, roundOffDecimals, withoutGrouping } from '@/core/values';
import type { PaymentAccount } from '@/store/cashAndBank';

import type { EntityInfo } from './party';

/** What was settled stays so as far as the amount reaches; the rest goes to what is ticked now. */
function staySettled(amount: number, rows: (SettledBill | SettlementRow)[]): SettlementRow[] {
  let left = amount;
  const settled = new Map<string, SettlementRow>();
  for (const row of rows) {
    const part = Math.min(left, readAmount(row.amount_settled));
    if (part <= 0) continue;
    left = roundOffDecimals(left - part);
    const id = String(row.sale_id ?? row.purchase_id ?? row.sale_return_id ?? row.purchase_return_id);
    settled.set(id, { ...row, amount_settled: roundOffDecimals((settled.get(id)?.amount_settled ?? 0) + part) });
  }
  return [...settled.values()];
}

const sumOf = (rows: (SettledBill | SettlementRow)[]) =>
  roundOffDecimals(rows.reduce((sum, row) => sum + readAmount(row.amount_settled), 0));

/** The amount as it was typed, as far as there are bills for it, and notes that give it; and where it goes. */
export function payAgain(typed: NewPayment, saved: Partial<SavedPayment>): NewPayment {
  const { payment } = typed;
  const bills = [...(saved.payment_transactions ?? []), ...typed.payment_transactions];
  const notes = payment.is_credit_or_debit_note
    ? [...(saved.return_adjustments ?? []), ...(typed.return_adjustments ?? [])]
    : undefined;
  const payment_amount = Math.min(payment.payment_amount ?? 0, sumOf(bills), notes ? sumOf(notes) : Infinity);
  return {
    ...typed,
    payment: { ...payment, payment_amount },
    payment_transactions: staySettled(payment_amount, bills),
    return_adjustments: notes && staySettled(payment_amount, notes),
  };
}

export function typedAgain(
  typed: NewPayment,
  saved: Partial<SavedPayment>,
  { business_payment_account_id, payment_account_type_id }: PaymentAccount,
): NewPayment {
  const { payment: before, transaction } = saved;
  const again = payAgain(typed, saved);
  const { payment } = again;
  const hasReference = business_payment_account_id && payment_account_type_id !== AccountType.cash;
  const { cheque } = payment;
  return {
    ...again,
    payment: {
      ...payment,
      ...detailsAgain(payment, { ...transaction, ...(!hasReference && { transaction_utr: undefined }) }),
      payment_date: dateAgain(payment.payment_date, before?.payment_date),
      cheque: cheque && {
        ...cheque,
        cheque_date: dateAgain(cheque.cheque_date, transaction?.cheque_date),
        cheque_micr: cheque.cheque_micr || transaction?.cheque_micr,
      },
    },
  };
}

/** `too_much` comes from `useSettlement`: how the typed amount begins, where the form has cut it. */
export const paymentDeed = (
  account: PaymentAccount,
  { entity_type, entity_id }: EntityInfo,
  { party_name }: PartyDetail,
  too_much?: string,
): Deed<NewPayment, SavedPaymentReply, SavedPayment> => ({
  kind: 'payment',
  lineOf: ({ payment }) => INR(payment.payment_amount) ?? '',
  party: deedParty(entity_type, entity_id, `${entity_type === 'customer' ? 'from' : 'to'} ${party_name}`),
  uncut: (request, line) => {
    const payment_amount = readAmount(withoutGrouping(line));
    const isTyped = too_much && String(payment_amount).startsWith(too_much);
    return isTyped ? { ...request, payment: { ...request.payment, payment_amount } } : undefined;
  },
  add: addPayment,
  read: getPaymentDetails,
  change: changePayment,
  typedAgain: (again, saved) => typedAgain(again, saved, account),
});
