/*
 * Turns saved payments into what the screens show and need: their ids, the rows of the bills they
 * settled, and the words for how they were paid. Both row builders give the same shape, so that
 * notes and invoices can be shown alike. The ids also decide which permission is asked for before
 * a payment is opened.
 */
import {
  AccountType,
  paymentIdNames,
  type NamedPayment,
  type PaymentIds,
  type SavedPayment,
  type SettledBill,
} from '@/api/payments';
import { accountLabel } from '@/core/accountLabel';
import { ifAllowed } from '@/core/refusals';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

export function paymentIds(named: NamedPayment): PaymentIds {
  const ids = Object.entries(paymentIdNames).map(([name, code]) => {
    // An id under its own name wins. Failing that, payment_summary_id is used for the one name
    // whose code equals pay_id_type: posrs with 57 gives payment_out_sale_return_summary_id 57.
    const id = named[name as keyof PaymentIds] || (named.pay_id_type === code ? named.payment_summary_id : undefined);
    return [name, id];
  });
  // Names without an id have to go, since viewPayment judges by the names that are left.
  return Object.fromEntries(ids.filter(([, id]) => id)) as PaymentIds;
}

/** Opens a payment that some list names, for whoever may view what it was for. */
export function viewPayment(transaction: NamedPayment, fromScreen: RouteName) {
  // A payment_out_purchase_summary_id leads to purchase_view; a payment without any id falls to
  // sale_view.
  const isForGoods = Object.keys(paymentIds(transaction)).some((name) => name.includes('purchase'));
  ifAllowed(isForGoods ? 'purchase_view' : 'sale_view', () =>
    openRoute(MoreScreens.ScrLaterPaymentViewMode, { transaction, fromScreen }),
  )();
}

/** An invoice or note as the saved payment shows it. */
export type PaidRow = SettledBill & { invoice_no?: string; invoice_date?: string };

/**
 * The refund amounts take the names that an invoice uses. They stand after the spread so that they
 * replace what the row held there.
 */
export const usedNote = (row: SettledBill): PaidRow => ({
  ...row,
  invoice_no: row.credit_note_no || row.debit_note_no,
  invoice_date: row.sale_return_date || row.purchase_return_date,
  payable_amount: row.refundable_amount,
  previous_paid: row.previous_refunded,
  payable_due: row.refundable_due,
});

/**
 * Amounts stay as they are here; just number and date are picked, and a note's serve where the row
 * has no invoice's.
 */
export const paidInvoice = (row: SettledBill): PaidRow => ({
  ...row,
  invoice_no: row.sale_invoice_no || row.purchase_invoice_no || row.credit_note_no || row.debit_note_no,
  invoice_date: row.sale_invoice_date || row.purchase_invoice_date || row.sale_return_date || row.purchase_return_date,
});

/** A customer's payment; the cash customer has the id 0. */
export const isOfCustomer = ({ payment }: Partial<SavedPayment>) =>
  payment?.customer_id !== undefined && payment.customer_id !== null;

export function paymentMode(saved: Partial<SavedPayment>): string {
  const { transaction } = saved;
  // Without a transaction no account was involved, so the kind of party names the note that paid.
  if (!transaction) return isOfCustomer(saved) ? 'Credit Note' : 'Debit Note';
  if (transaction.payment_account_type_id === AccountType.cheque) return 'Cheque';
  return accountLabel(transaction);
}
