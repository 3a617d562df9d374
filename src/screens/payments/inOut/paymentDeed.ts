import {
  AccountType,
  addPayment,
  changePayment,
  getPaymentDetails,
  type NewPayment,
  type PartyDetail,
  type SavedPayment,
  type SavedPaymentReply,
  type SettledBill,
  type SettlementRow,
} from '@/api/payments';
import { dateAgain, detailsAgain } from '@/core/deeds/detailsAgain';
import { deedParty } from '@/core/deeds/openDeeds';
import type { Deed } from '@/core/deeds/saveDeed';
import { INR, readAmount, roundOffDecimals, withoutGrouping } from '@/core/values';
import type { PaymentAccount } from '@/store/cashAndBank';

import { idOf } from '../settlement/settlementRules';
import type { EntityInfo } from './party';

/** What was settled, then what is ticked now. A form loaded before the first payment arrived does not know what that has left open. */
function together(saved: SettledBill[] = [], typed: SettlementRow[] = []): SettlementRow[] {
  const rows = new Map<string, SettlementRow>();
  const open = new Map(
    saved.map((row) => [idOf(row), roundOffDecimals(readAmount(row.payable_amount) - readAmount(row.previous_paid))]),
  );
  for (const row of [...saved, ...typed]) {
    const sum = roundOffDecimals((rows.get(idOf(row))?.amount_settled ?? 0) + readAmount(row.amount_settled));
    rows.set(idOf(row), { ...row, amount_settled: Math.min(sum, open.get(idOf(row)) || Infinity) });
  }
  return [...rows.values()];
}

/** The first of them, as far as the amount reaches. */
function cutTo(amount: number, rows: SettlementRow[]) {
  let left = amount;
  return rows.flatMap((row) => {
    const amount_settled = Math.min(left, row.amount_settled ?? 0);
    left = roundOffDecimals(left - amount_settled);
    return amount_settled > 0 ? { ...row, amount_settled } : [];
  });
}

const sumOf = (rows: SettlementRow[]) => roundOffDecimals(rows.reduce((sum, row) => sum + (row.amount_settled ?? 0), 0));

/** The amount as it was typed, as far as there are bills for it, and notes that give it; and where it goes. */
export function payAgain(typed: NewPayment, saved: Partial<SavedPayment>): NewPayment {
  const { payment } = typed;
  const bills = together(saved.payment_transactions, typed.payment_transactions);
  const notes = payment.is_credit_or_debit_note ? together(saved.return_adjustments, typed.return_adjustments) : undefined;
  const payment_amount = Math.min(payment.payment_amount ?? 0, sumOf(bills), notes ? sumOf(notes) : Infinity);
  return {
    ...typed,
    payment: { ...payment, payment_amount },
    payment_transactions: cutTo(payment_amount, bills),
    return_adjustments: notes && cutTo(payment_amount, notes),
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
    const isCut = too_much && String(payment_amount).startsWith(too_much);
    // Paise come with a ticked invoice, and cannot be typed.
    const hasPaise = Math.floor(payment_amount) === request.payment.payment_amount;
    return isCut || hasPaise ? { ...request, payment: { ...request.payment, payment_amount } } : undefined;
  },
  add: addPayment,
  read: getPaymentDetails,
  change: changePayment,
  typedAgain: (again, saved) => typedAgain(again, saved, account),
});
