import { AccountType } from '@/api/payments';
import type { SaleRequest } from '@/api/sales';
import { billDay, paymentsOf, paymentsWith, paymentToSend } from '@/core/bills/firstPayment';
import { lineContext } from '@/core/sales/lineContext';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { readAmount, roundOffDecimals } from '@/core/values/money';
import { hasOwnScheme } from '@/core/values/scheme';
import type { Payment, SaleLine, SaleState } from '@/store/addSale';
import type { BillPaymentForm } from '@/store/billPayment';

import { ownPacksOf } from '../line/freePacks';

/** The bill with what is paid on it. */
export const withPayment = (sale: SaleState, form: BillPaymentForm): SaleState => ({
  ...sale,
  ...paymentsWith(form, sale, {
    is_initial_payment: true,
    is_fully_paid: form.is_fully_paid,
    is_paid_via_upi: form.is_paid_via_upi,
    payment_in_sales_amount: form.payment_total_amount,
    cheque_date: form.cheque_date,
  }),
  sale_detail: {
    ...sale.sale_detail,
    sale_due_date: billDay(form.sale_due_date),
    due_counted_from: sale.sale_detail.sale_invoice_date,
  },
});

const paymentOf = (payment: Payment): SaleRequest['payments'][number] => ({
  // The card terminal takes its money after the save.
  ...(payment.payment_account_type_id !== AccountType.cardTerminal && paymentToSend(payment)),
  payment_account_type_id: payment.payment_account_type_id,
});

/** One copy for each line, so that a draft shares with the last one what has not changed. */
const shortLines = new WeakMap<SaleLine, SaleLine>();

function shorten(line: SaleLine) {
  const known = shortLines.get(line);
  if (known) return known;
  const { batches: _1, as_read: _2, ...short } = line;
  shortLines.set(line, Object.freeze(short));
  return short;
}

/**
 * A line carries all batches of its product for the line editor, which loads them anew, and what a form of its own needs. On a
 * long bill they would be most of a request, too much for a weak connection.
 */
export const withoutBatches = (lines: SaleLine[]) => lines.map(shorten);

/** How its price came about stays on the phone. */
function withoutTerms(line: SaleLine): SaleLine {
  const { typed: _1, saved_discount: _2, saved_rate: _3, offered_discount: _4, bill_discount: _5, ...sent } = line;
  return sent;
}

/** Where free packs follow from the billed ones, the back end works the scheme out itself. */
function withoutFollowingScheme(line: SaleLine) {
  if (hasOwnScheme(line)) return line;
  const {
    purchase_transaction_scheme_free_quantity: _1,
    purchase_transaction_scheme_quantity: _2,
    temp_transaction_scheme_free_quantity: _3,
    temp_transaction_scheme_quantity: _4,
    purchase_transaction_scheme: _5,
    sale_scheme_qty: _6,
    sale_scheme_free_qty: _7,
    sale_scheme_quantity: _8,
    sale_scheme_free_quantity: _9,
    ...rest
  } = line;
  return rest;
}

/** The bill as the back end takes it, new or changed. Unset members are left out of the request. */
export function salePayload(sale: SaleState, business: { type: number; schemeFollowsQuantity: boolean }): SaleRequest {
  const { sale_detail, products_sold, customer_detail, record_id } = sale;
  const lines = withoutBatches(products_sold).map(withoutTerms);
  return {
    sale_id: sale_detail.sale_id,
    // Nobody was chosen for the usual cash sale.
    customer_id: customer_detail.customer_id ?? 0,
    patient_id: sale.patient_detail.patient_id,
    doctor_id: sale.doctor_detail.doctor_id,
    sale_is_challan: Boolean(sale_detail.sale_is_challan),
    sale_invoice_date: billDay(sale_detail.sale_invoice_date) ?? null,
    sale_due_date: billDay(sale_detail.sale_due_date) ?? null,
    sale_bill_discount: null,
    sale_invoice_amount: new SalesAnalytics(business.type).calculateInvoiceSum(
      products_sold,
      null,
      Boolean(sale_detail.sale_with_gst),
    ),
    sale_return_adjustment_amount: sale_detail.sale_return_adjustment_amount,
    products_sold: business.schemeFollowsQuantity ? lines.map(withoutFollowingScheme) : lines,
    return_adjustments: (customer_detail.unpaid_settlements ?? []).filter(({ is_settled }) => is_settled === true),
    challans: [],
    is_fully_paid: sale.initial_payment.is_fully_paid,
    sale_with_gst: sale_detail.sale_with_gst,
    custom_charge: sale_detail.custom_charge,
    custom_charge_id: sale_detail.custom_charge_id,
    custom_charge_name: sale_detail.custom_charge_name,
    record_id: record_id ?? [],
    payments: paymentsOf(sale, sale_detail.sale_invoice_date).map(paymentOf),
  };
}

/**
 * How much is sold of each product, from whatever batches. What comes free depends on those. Ids, which are numbers, stand in
 * their order.
 */
export function goodsText({ products_sold }: Pick<SaleState, 'products_sold'>) {
  const { isRetail, amounts } = lineContext();
  const sold: Record<string, number> = {};
  for (const line of products_sold) {
    const quantity = isRetail ? amounts.productQuantity(line) : ownPacksOf(line);
    sold[line.medicine_id!] = roundOffDecimals((sold[line.medicine_id!] ?? 0) + quantity, 6);
  }
  return JSON.stringify(sold);
}

export const isAdjustmentTooHigh = ({ sale_return_adjustment_amount, sale_invoice_amount }: SaleRequest) =>
  readAmount(sale_return_adjustment_amount) > sale_invoice_amount;
