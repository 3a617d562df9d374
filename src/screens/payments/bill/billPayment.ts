import dayjs from 'dayjs';

import { AccountType } from '@/api/payments';
import { accountLabel } from '@/core/accountLabel';
import { lowered } from '@/core/bills/firstPayment';
import { INR, readAmount, readDecimal, roundOffDecimals, type Amount } from '@/core/values';
import type { Payment } from '@/store/addSale';
import type { BillKind, BillPaymentDraft, BillPaymentForm, PaymentDetails } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { OpenRecord } from '@/store/types';

/** What the screen of a bill knows of its payment. */
export type BillPaymentData = {
  payable_amount?: Amount;
  /** What was entered with the bill, and with its changes. */
  payments?: Payment[];
  /** What the bill came to then. */
  initial_total_amount?: Amount;
  /** What was paid on it besides. */
  later_payment_amount?: Amount;
  sale_due_date?: unknown;
  purchase_due_date?: unknown;
  /** Which date the bill had then. */
  due_counted_from?: unknown;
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
  /** Those of the customer go before them; 0 is the end of the month. */
  agreedDays?: Amount;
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
function dueDateOf({ invoiceDate, creditDays, agreedDays }: Opening, withoutDays = today()) {
  if (readDecimal(agreedDays) === 0) return dayjs(invoiceDate).endOf('month').format(DAY);
  const days = readAmount(agreedDays) || readAmount(creditDays);
  return days ? daysAfter(invoiceDate, days) : withoutDays;
}

/** The rest of a bill after what was paid on it later. */
const restOf = ({ payable_amount, later_payment_amount }: BillPaymentData) =>
  Math.max(0, roundOffDecimals(readAmount(payable_amount) - readAmount(later_payment_amount)));

const sumOf = (payments: Payment[] = []) =>
  roundOffDecimals(payments.reduce((sum, { payment_amount }) => sum + readAmount(payment_amount), 0));

/** What was paid together with the saved bill. A card terminal takes its money after the save. */
export const paidWith = ({ isEdit, initialData: { payments } }: Opening) =>
  isEdit ? sumOf(payments?.filter(({ payment_account_type_id: type }) => type !== AccountType.cardTerminal)) : 0;

/** What the drawer proposes when it opens. */
export function openPayment(opening: Opening): { form: BillPaymentForm; isPaid: boolean } {
  const { kind, initialData, isEdit, invoiceDate, creditDays } = opening;
  const { invoiceDate: invoiceKey, dueDate: dueKey } = billFields[kind];
  const payable = readAmount(initialData.payable_amount);
  const shared = { payment_total_amount: payable, [invoiceKey]: invoiceDate };
  const now = dayjs().format('YYYY-MM-DD HH:mm:ss');
  const usualDueDate = dueDateOf(opening);

  const entered = sumOf(initialData.payments);
  // A refused save, or a draft, can have left the bill on credit.
  const staysOnCredit = opening.hasAccount && readAmount(initialData.initial_total_amount) > 0;
  if (!isEdit && entered === 0 && !staysOnCredit) {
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
  // What left nothing to pay leaves nothing now, though the bill has grown.
  const total = readAmount(initialData.initial_total_amount);
  const paysAll = !opening.hasAccount || (total > 0 ? entered + readAmount(initialData.later_payment_amount) >= total : !isEdit);
  const kept = dayText(initialData[dueKey]);
  // Unless somebody has typed it, it follows a corrected date of the bill, and never lies before that.
  const dueFrom = (date: unknown) => dueDateOf({ ...opening, invoiceDate: date as BillDate }, dayText(date));
  const isUsual = kept && (kept === dueFrom(initialData.due_counted_from) || kept < dayjs(invoiceDate).format(DAY));
  // A challan or a bill that was paid at once has none, and can become due now.
  const unset = kind === 'purchase' ? daysAfter(invoiceDate, creditDays) : usualDueDate;
  const dueDate = isUsual ? dueFrom(invoiceDate) : (kept ?? unset);
  const missing = roundOffDecimals(rest - paidWith(opening));
  if (missing > 0 && missing < rest) {
    const form: BillPaymentForm = {
      ...shared,
      is_added: true,
      payment_amount: paysAll ? missing : 0,
      payment_date: now,
      [dueKey]: dueDate,
      transaction_records: [],
    };
    return { form, isPaid: paysAll };
  }
  const [first = {}] = initialData.payments ?? [];
  const amount = paysAll ? rest : Math.min(entered, rest);
  const form: BillPaymentForm = {
    ...(first as OpenRecord),
    ...shared,
    payment_amount: amount,
    payment_date: first.payment_date ?? now,
    business_payment_account_id: first.business_payment_account_id || undefined,
    [dueKey]: dueDate,
    transaction_records: first.transaction_records ?? [],
  };
  return { form, isPaid: amount > 0 || rest === 0 };
}

/** The payment as it is with what the user has chosen in the drawer. */
export function paymentWith({ form: typed, isPaid: choice, isAll }: Omit<BillPaymentDraft, 'bill'>, opening: Opening) {
  const proposed = openPayment(opening);
  const { payment_amount: usual, is_added } = proposed.form;
  const most = roundOffDecimals(restOf(opening.initialData) - (is_added ? paidWith(opening) : 0));
  const isPaid = choice ?? proposed.isPaid;
  const isTyped = opening.hasAccount && 'payment_amount' in typed;
  const entered = isAll ? most : typed.payment_amount;
  const amount = isTyped ? entered : usual || most;
  const { dueDate } = billFields[opening.kind];
  const form: BillPaymentForm = {
    ...proposed.form,
    ...(dueDate in typed && { [dueDate]: typed[dueDate] }),
    payment_amount: isPaid ? amount && Math.min(amount, most) : 0,
  };
  // An account that was chosen when there was something to pay says nothing of money that goes back.
  const { choosesAccount } = figuresOf(form, opening);
  if (choosesAccount) Object.assign(form, typed, { payment_amount: form.payment_amount });
  return { form, isPaid, isMissing: isPaid && most > 0 && !form.payment_amount };
}

/**
 * What the drawer says of it. Below 0 the customer gets money back, by the way it came. An account is chosen for what is paid
 * now, and can be corrected for what was paid at once.
 */
export function figuresOf({ payment_total_amount, payment_amount, is_added }: BillPaymentForm, opening: Opening) {
  const [amount, paid] = [readAmount(payment_amount), paidWith(opening)];
  const later = readAmount(opening.initialData.later_payment_amount);
  const payingNow = roundOffDecimals(is_added ? amount : amount - paid);
  return {
    paidSoFar: roundOffDecimals(later + paid),
    payingNow,
    balance: roundOffDecimals(readAmount(payment_total_amount) - later - paid - payingNow),
    choosesAccount: payingNow > 0 || (payingNow === 0 && amount > 0 && opening.initialData.payments?.length === 1),
  };
}

/** How it is paid by the account chosen. The cheque has no id, and must not leave that of a bank behind. */
export function accountOf(account: PaymentAccount, form: PaymentDetails): PaymentDetails {
  const isCheque = account.payment_account_type_id === AccountType.cheque;
  return {
    business_payment_account_id: account.business_payment_account_id,
    payment_account_type_id: account.payment_account_type_id,
    payment_account_display_name: account.payment_account_display_name,
    bank_account_no: account.bank_account_no,
    ...(isCheque && { cheque: { cheque_date: today(), ...form.cheque } }),
  };
}

/** How far off the due date is; nothing while a date cannot be read. */
export function dueDaysText(invoiceDate: BillDate | undefined, dueDate: BillDate | undefined): string {
  const days = dayjs(dueDate).startOf('day').diff(dayjs(invoiceDate).startOf('day'), 'day');
  if (Number.isNaN(days)) return '';
  if (days > 0) return `Due In ${days} Days`;
  return days < 0 ? `Overdue By ${-days} Days` : 'Due Today';
}

export function missingChequeField({ payment_account_type_id, cheque }: PaymentDetails): string | undefined {
  if (payment_account_type_id !== AccountType.cheque) return undefined;
  if (!cheque?.cheque_no) return 'Please Enter Cheque Number';
  return cheque.cheque_date ? undefined : 'Please Enter Cheque Date';
}

/** Which accounts the money goes back through, if some does. */
export function givenBack(
  { payment_amount, is_added }: BillPaymentForm,
  { kind, isEdit, initialData: { payments = [] } }: Opening,
) {
  if (!isEdit || is_added) return undefined;
  const accounts = lowered(payments, readAmount(payment_amount)).flatMap((payment, place) => {
    const amount = roundOffDecimals(readAmount(payments[place].payment_amount) - readAmount(payment.payment_amount));
    return amount > 0 ? `${accountLabel(payment)} ${INR(amount)}` : [];
  });
  return accounts.length > 0 ? `${kind === 'sale' ? 'Taken from' : 'Returned to'} ${accounts.join(', ')}` : undefined;
}

/**
 * An unpaid bill names no account, or a terminal chosen before would be asked to collect nothing. It is due some day, unless
 * nothing is left to pay.
 */
export function handedOver(form: BillPaymentForm, isPaid: boolean, opening: Opening): BillPaymentForm {
  const { dueDate } = billFields[opening.kind];
  return {
    ...form,
    [dueDate]: figuresOf(form, opening).balance > 0 ? form[dueDate] : undefined,
    ...(!isPaid && {
      payment_amount: 0,
      business_payment_account_id: undefined,
      payment_account_type_id: undefined,
      payment_account_display_name: undefined,
      bank_account_no: undefined,
      transaction_utr: undefined,
      cheque: undefined,
    }),
  };
}
