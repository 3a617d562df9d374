import { createSelector } from '@reduxjs/toolkit';

import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { store, useAppSelector, type RootState } from '@/store';

/** Apart from the rest of the bill's header: a key stroke in the invoice number must not sum up 300 lines. */
const amountsOf = createSelector(
  [
    ({ addPurchase }: RootState) => addPurchase.products_purchased,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_bill_discount,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_return_adjustment_amount,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.custom_charge,
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_with_gst,
  ],
  (lines, discount, adjustment, charge, withGst) => {
    const amounts = new PurchasesAnalytics();
    const payable = [lines, discount, adjustment, charge, withGst] as const;
    return {
      subtotal: amounts.calculateSubtotal(lines),
      discount: amounts.calculateDiscountSum(lines, discount),
      discountPercent: amounts.calculateDiscountSumPercentage(lines, discount),
      taxable: amounts.calculateTaxableSum(lines, discount),
      gst: amounts.calculateGSTSum(lines, discount, withGst),
      invoice: amounts.calculateInvoiceSum(lines, discount, withGst),
      payable: amounts.calculatePayableRounded(...payable),
      roundOff: amounts.calculatePayableRoundOff(...payable),
    };
  },
);

export const currentPayable = () => amountsOf(store.getState()).payable;

/** What the open bill comes to. */
export const usePurchaseAmounts = () => useAppSelector(amountsOf);
