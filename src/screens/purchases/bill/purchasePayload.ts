/*
 * Turns a purchase into the request that saves it and tells what stands in the way. withPayment
 * has to run first when a payment form is at hand, since purchasePayload reads the payments and
 * the due day from the purchase alone. problemOf builds the same payload, so the invoice amount it
 * checks is the one that would be sent. Nothing here writes to the store.
 */
import type { PurchaseRequest } from '@/api/purchases';
import { billDay, paymentsOf, paymentsWith, paymentToSend } from '@/core/bills/firstPayment';
import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { readAmount } from '@/core/values';
import type { PurchaseState } from '@/store/addPurchase';
import type { BillPaymentForm } from '@/store/billPayment';

/** The bill with what is paid on it. */
export const withPayment = (purchase: PurchaseState, form: BillPaymentForm): PurchaseState => ({
  ...purchase,
  ...paymentsWith(form, purchase, {
    payment_mode_id: form.payment_mode_id,
    payment_total_amount: form.payment_total_amount,
  }),
  purchase_detail: {
    ...purchase.purchase_detail,
    purchase_due_date: billDay(form.purchase_due_date),
    due_counted_from: purchase.purchase_detail.purchase_invoice_date,
  },
});

/** The bill as the back end takes it, new or changed. Unset members are left out of the request. */
export function purchasePayload(purchase: PurchaseState): PurchaseRequest {
  const { purchase_detail: detail, distributor_detail, products_purchased } = purchase;
  // paymentToSend may give nothing for a payment, and the empty array makes flatMap drop it: a
  // bill on credit, with 0 paid, ends with no payments at all.
  const payments = paymentsOf(purchase, detail.purchase_invoice_date).flatMap((payment) => paymentToSend(payment) ?? []);
  // A missing day goes out as null, which stays in the JSON, while an undefined member drops out
  // of it. An import method id of 0 counts as unset, hence || and not ??.
  return {
    purchase_id: detail.purchase_id,
    distributor: distributor_detail,
    products_purchased,
    purchase_with_gst: detail.purchase_with_gst,
    purchase_is_challan: detail.purchase_is_challan,
    purchase_invoice_no: detail.purchase_invoice_no,
    purchase_due_date: billDay(detail.purchase_due_date) ?? null,
    purchase_invoice_date: billDay(detail.purchase_invoice_date) ?? null,
    purchase_bill_discount: detail.purchase_bill_discount,
    is_discount_percent: purchase.is_discount_percent,
    purchase_return_adjustment_amount: detail.purchase_return_adjustment_amount,
    payments: payments.length > 0 ? payments : undefined,
    custom_charge: detail.custom_charge,
    custom_charge_id: detail.custom_charge_id,
    purchase_csv_import_method_id: purchase.purchase_csv_import_method_id || undefined,
    // The distributor's own amount: before returns and charge.
    purchase_invoice_amount: new PurchasesAnalytics().calculateInvoiceSum(
      products_purchased,
      detail.purchase_bill_discount,
      detail.purchase_with_gst,
    ),
    return_adjustments: (distributor_detail.unpaid_settlements ?? []).filter(({ is_settled }) => is_settled === true),
  };
}

/** What keeps the purchase from being saved however it is paid. */
export function problemOf(purchase: PurchaseState) {
  if (!purchase.purchase_detail.purchase_invoice_no) return 'Please Enter Invoice No First';
  if (!purchase.distributor_detail.distributor_id) return 'Please Distributor First';
  const { purchase_return_adjustment_amount, purchase_invoice_amount } = purchasePayload(purchase);
  const adjusted = readAmount(purchase_return_adjustment_amount);
  // Without the test for more than 0, a bill of amount 0 with no adjustment would be refused, as 0
  // >= 0.
  return adjusted > 0 && adjusted >= purchase_invoice_amount ? 'Adjustment cannot be more than Invoice Amount' : undefined;
}
