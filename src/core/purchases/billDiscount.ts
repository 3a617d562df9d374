import type { PurchaseState } from '@/store/addPurchase';

import { PurchasesAnalytics } from './PurchasesAnalytics';

/** The purchase after a change of its lines or its discount: the discount as typed stays, its other form follows. */
export function withBillDiscount(purchase: PurchaseState): PurchaseState {
  const { purchase_detail, products_purchased, is_discount_percent } = purchase;
  const { purchase_bill_discount, purchase_bill_discount_amount } = purchase_detail;
  const amounts = new PurchasesAnalytics();
  const discount = is_discount_percent
    ? { purchase_bill_discount_amount: amounts.calculateBillDiscountAmount(products_purchased, purchase_bill_discount) }
    : { purchase_bill_discount: amounts.calculateBillDiscountPercentage(products_purchased, purchase_bill_discount_amount) };
  return { ...purchase, purchase_detail: { ...purchase_detail, ...discount } };
}

/** The purchase after its discount was typed, in percent or in rupees. */
export const withTypedDiscount = (purchase: PurchaseState, text: string, is_discount_percent: boolean) =>
  withBillDiscount({
    ...purchase,
    is_discount_percent,
    purchase_detail: {
      ...purchase.purchase_detail,
      ...(is_discount_percent ? { purchase_bill_discount: text } : { purchase_bill_discount_amount: text }),
    },
  });
