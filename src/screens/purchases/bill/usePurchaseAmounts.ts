import { createSelector } from '@reduxjs/toolkit';

import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { store, useAppSelectorLater, type RootState } from '@/store';

type Summed = Parameters<PurchasesAnalytics['calculatePayable']>;

/** Apart from the rest of the bill's header: a key stroke in the invoice number must not sum up 300 lines. */
const summedOf = createSelector(
  [
    ({ addPurchase }: RootState) => addPurchase.products_purchased,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_bill_discount,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_return_adjustment_amount,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.custom_charge,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_with_gst,
  ],
  (...summed): Summed => summed,
);

function sumUp(summed: Summed) {
  const [lines, discount, , , withGst] = summed;
  const amounts = new PurchasesAnalytics();
  return {
    subtotal: amounts.calculateSubtotal(lines),
    discount: amounts.calculateDiscountSum(lines, discount),
    discountPercent: amounts.calculateDiscountSumPercentage(lines, discount),
    taxable: amounts.calculateTaxableSum(lines, discount),
    gst: amounts.calculateGSTSum(lines, discount, withGst),
    invoice: amounts.calculateInvoiceSum(lines, discount, withGst),
    payable: amounts.calculatePayableRounded(...summed),
    roundOff: amounts.calculatePayableRoundOff(...summed),
  };
}

const sums = new WeakMap<Summed, ReturnType<typeof sumUp>>();

/** Several parts of the screen show the same sums: they are worked out once for all of them. */
function amountsOf(summed: Summed) {
  const amounts = sums.get(summed) ?? sumUp(summed);
  sums.set(summed, amounts);
  return amounts;
}

/** The newest figure, for what is paid and saved. */
export const currentPayable = () => amountsOf(summedOf(store.getState())).payable;

/** What the open bill comes to, to be shown: a moment later than what is typed, which must not wait for it. */
export const usePurchaseAmounts = () => amountsOf(useAppSelectorLater(summedOf));
