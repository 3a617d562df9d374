import dayjs from 'dayjs';

import { AccountType } from '@/api/payments';
import { readAmount, roundOffDecimals, type Amount } from '@/core/values';
import type { BillKind, BillPaymentForm, PaymentDetails } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { OpenRecord } from '@/store/types';

/** What the screen of a bill knows of its payment: amounts, due date, and every member of a saved first payment. */
export type BillPaymentData = PaymentDetails & {
  payable_amount?: Amount;
  payment_total_amount?: Amount;
  payment_amount?: Amount;
  paid_so_far?: Amount;
  initial_payment_amount?: Amount;
  /** What the bill came to when that payment was entered. */
  initial_total_amount?: Amount;
  later_payment_amount?: Amount;
  sale_due_date?: unknown;
  purchase_due_date?: unknown;
};

type BillDate = number | string;

type Opening = {
  kind: BillKind;
  initialData: BillPaymentData;
  /** Of a saved bill. */
  isEdit: boolean;
  /** The buyer or seller has an account, on which a bill can stay unpaid. */
  hasAccount: boolean;
  startsOnCredit: boolean;
  invoiceDate?: BillDate;
  creditDays?: Amount;
};

/** The names that differ between the two kinds of bill. */
export const billFields = {
  sale: { invoiceDate: 'sale_invoice_date', dueDate: 'sale_due_date' },
  purchase: { invoiceDate: 'purchase_invoice_date', dueDate: 'purchase_due_date' },
} as const;

const DAY = 'YYYY-MM-DD';
const today = () => dayjs().format(DAY);
const daysAfter = (date: BillDate | undefined, days: Amount) => dayjs(date).add(readAmount(days), 'day').format(DAY);
const dayText = (date: unknown) => (date ? dayjs(date as BillDate).format(DAY) : undefined);

/** The rest of a bill after what was paid on it later. */
const restOf = ({ payable_amount, later_payment_amount }: BillPaymentData) =>
  Math.max(0, roundOffDecimals(readAmount(payable_amount) - readAmount(later_payment_amount)));

/** What the drawer proposes when it opens. */
export function openPayment(opening: Opening): { form: BillPaymentForm; isPaid: boolean } {
  const { kind, initialData, isEdit, invoiceDate, creditDays } = opening;
  const { invoiceDate: invoiceKey, dueDate: dueKey } = billFields[kind];
  const payable = readAmount(initialData.payable_amount);
  const shared = { payment_total_amount: payable, [invoiceKey]: invoiceDate };
  const now = dayjs().format('YYYY-MM-DD HH:mm:ss');
  const usualDueDate = readAmount(creditDays) ? daysAfter(invoiceDate, creditDays) : today();

  const first = readAmount(initialData.initial_payment_amount);
  // A refused save, or a draft, can have left the bill on credit.
  const staysOnCredit = opening.hasAccount && readAmount(initialData.initial_total_amount) > 0;
  if (!isEdit && first === 0 && !staysOnCredit) {
    const isPaid = !opening.hasAccount || !opening.startsOnCredit;
    const form: BillPaymentForm = {
      ...shared,
      payment_amount: isPaid ? payable : 0,
      payment_date: invoiceDate ?? now,
      [dueKey]: usualDueDate,
      transaction_records: [],
    };
    return { form, isPaid };
  }

  const rest = restOf(initialData);
  // A new bill can have one from its draft or a refused save. If that paid for all, it still does.
  const paysAll = !opening.hasAccount || (!isEdit && first >= readAmount(initialData.initial_total_amount));
  const amount = paysAll ? rest : Math.min(first, rest);
  const savedDueDate = dayText(initialData[dueKey]);
  const form: BillPaymentForm = {
    ...(initialData as OpenRecord),
    ...shared,
    payment_amount: amount,
    payment_date: initialData.payment_date ?? now,
    business_payment_account_id: initialData.business_payment_account_id || undefined,
    // A challan or a bill that was paid at once has none, and can become due now.
    [dueKey]: savedDueDate ?? (kind === 'purchase' ? daysAfter(invoiceDate, creditDays) : usualDueDate),
    transaction_records: initialData.transaction_records ?? [],
  };
  return { form, isPaid: amount > 0 };
}

/** The amount that "Paid/Cash" puts in. */
export function amountWhenPaid(kind: BillKind, isEdit: boolean, form: BillPaymentForm, initialData: BillPaymentData) {
  if (!isEdit) return readAmount(initialData.payable_amount);
  const rest = restOf({ ...initialData, later_payment_amount: initialData.paid_so_far });
  const entered = kind === 'sale' ? form.payment_amount : Math.min(readAmount(initialData.initial_payment_amount), rest);
  return entered || rest;
}

export const balanceAfter = ({ payment_total_amount, payment_amount }: BillPaymentForm, paidSoFar: Amount) =>
  roundOffDecimals(readAmount(payment_total_amount) - readAmount(paidSoFar) - readAmount(payment_amount));

/** The account chosen, laid over the form. The cheque has no id, and must not leave that of a bank behind. */
export function withAccount<Form extends PaymentDetails>(form: Form, account: PaymentAccount): Form {
  const isCheque = account.payment_account_type_id === AccountType.cheque;
  return {
    ...form,
    business_payment_account_id: account.business_payment_account_id,
    payment_account_type_id: account.payment_account_type_id,
    payment_account_display_name: account.payment_account_display_name,
    bank_account_no: account.bank_account_no,
    ...(isCheque && { cheque: { cheque_date: today(), ...form.cheque } }),
  };
}

/** How far off the due date is; nothing while a date cannot be read. */
export function dueDaysText(invoiceDate: BillDate | undefined, dueDate: BillDate | undefined): string {
  const hours = dayjs(dueDate).diff(dayjs(invoiceDate), 'hour');
  if (Number.isNaN(hours)) return '';
  const days = Math.ceil(hours / 24);
  if (days > 0) return `Due In ${days} Days`;
  return days < 0 ? `Overdue By ${-days} Days` : 'Due Today';
}

export function missingChequeField({ payment_account_type_id, cheque }: PaymentDetails): string | undefined {
  if (payment_account_type_id !== AccountType.cheque) return undefined;
  if (!cheque?.cheque_no) return 'Please Enter Cheque Number';
  return cheque.cheque_date ? undefined : 'Please Enter Cheque Date';
}

/** An unpaid bill names no account, or a terminal chosen before would be asked to collect nothing. */
export const handedOver = (form: BillPaymentForm, isPaid: boolean): BillPaymentForm =>
  isPaid
    ? { ...form }
    : {
        ...form,
        payment_amount: 0,
        business_payment_account_id: undefined,
        payment_account_type_id: undefined,
        payment_account_display_name: undefined,
        bank_account_no: undefined,
        transaction_utr: undefined,
        cheque: undefined,
      };
