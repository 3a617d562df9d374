import dayjs from 'dayjs';

import type { ExpenseRequest } from '@/api/expenses';
import { movedTo, referenceOf } from '@/core/bills/firstPayment';
import { getExpenseRoundOff, getExpenseTotalAmountRounded } from '@/core/expenses/expenseAmounts';
import { localDay } from '@/core/values';
import type { ExpenseModel } from '@/store/addExpense';

/** A chosen time, or that of the saved payment, on the day of the expense: only what was paid on another day stays there. */
export function paidAt({ payment, expense_detail: { expense_date } }: Pick<ExpenseModel, 'payment' | 'expense_detail'>) {
  const { payment_date = expense_date, is_of_bill_day } = payment;
  return payment_date && is_of_bill_day !== false ? movedTo(expense_date, payment_date) : payment_date;
}

/** An expense as the back end takes it. */
export function expensePayload({ expense_detail: detail, products, payment, ...expense }: ExpenseModel): ExpenseRequest {
  const withGst = detail.expense_with_gst === true;
  const account = payment.business_payment_account_id || undefined;
  return {
    products,
    party_id: detail.party_id,
    expense_with_gst: withGst,
    expense_amount: getExpenseTotalAmountRounded(products, withGst),
    expense_round_off: getExpenseRoundOff(products, withGst),
    expense_no: detail.expense_no,
    expense_category_id: detail.expense_category_id,
    expense_date: localDay(detail.expense_date),
    transaction_remarks: payment.transaction_remarks,
    transaction_utr: referenceOf(payment),
    business_payment_account_id: account,
    transaction_records: expense.transaction_records,
    expense_id: detail.expense_id,
    payment_date: dayjs(paidAt({ payment, expense_detail: detail })).format('YYYY-MM-DD HH:mm:ss'),
    // One that was chosen before the account stays in the form, but pays nothing.
    cheque: !account && payment.cheque?.cheque_no ? payment.cheque : undefined,
    invoice_no: withGst ? detail.invoice_no : undefined,
  };
}
