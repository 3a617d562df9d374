import { AccountType, paymentIdNames, type NamedPayment, type PaymentIds, type SavedPayment } from '@/api/payments';
import { accountLabel } from '@/core/accountLabel';
import type { Amount, OpenRecord } from '@/store/types';

export function paymentIds(named: NamedPayment): PaymentIds {
  const ids = Object.entries(paymentIdNames).map(([name, code]) => {
    const id = (named[name as keyof PaymentIds]) || (named.pay_id_type === code ? named.payment_summary_id : undefined);
    return [name, id];
  });
  return Object.fromEntries(ids.filter(([, id]) => id)) as PaymentIds;
}

/** An invoice or note as the saved payment shows it. */
export type PaidRow = {
  invoice_no?: string;
  invoice_date?: string;
  payable_amount?: Amount;
  previous_paid?: Amount;
  amount_settled?: Amount;
  payable_due?: Amount;
  is_opening_balance?: boolean;
};

const firstSet = (row: OpenRecord, names: string[]) => names.map((name) => row[name]).find(Boolean) as string | undefined;
const noteNames = ['credit_note_no', 'debit_note_no'];
const noteDates = ['sale_return_date', 'purchase_return_date'];

export const paidInvoice = (row: OpenRecord): PaidRow => ({
  ...row,
  invoice_no: firstSet(row, ['sale_invoice_no', 'purchase_invoice_no', ...noteNames]),
  invoice_date: firstSet(row, ['sale_invoice_date', 'purchase_invoice_date', ...noteDates]),
});

export const usedNote = (row: OpenRecord): PaidRow => ({
  ...row,
  invoice_no: firstSet(row, noteNames),
  invoice_date: firstSet(row, noteDates),
  payable_amount: row.refundable_amount as Amount,
  previous_paid: row.previous_refunded as Amount,
  payable_due: row.refundable_due as Amount,
});

/** A customer's payment; the cash customer has the id 0. */
export const isOfCustomer = ({ payment }: Partial<SavedPayment>) =>
  payment?.customer_id !== undefined && payment.customer_id !== null;

export function paymentMode(saved: Partial<SavedPayment>): string {
  const { transaction } = saved;
  if (!transaction) return isOfCustomer(saved) ? 'Credit Note' : 'Debit Note';
  if (transaction.payment_account_type_id === AccountType.cheque) return 'Cheque';
  return accountLabel(transaction);
}
