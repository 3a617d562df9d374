import { followLines } from '@/core/bills/linePlaces';
import { store } from '@/store';
import { updatePurchase, type PurchaseDetail, type PurchaseLine, type PurchaseState } from '@/store/addPurchase';
import { dateOfFirstLine } from '@/store/dateOfFirstLine';

import { withBillDiscount } from './billDiscount';

// The open purchase lies in the store, and many screens write into it. `changePurchaseDistributor` changes who sends it,
// `PurchasesAnalytics` does its sums.

/** The open bill at this moment: the user goes on while replies are under way, and other screens write into it too. */
export const currentPurchase = () => store.getState().addPurchase;

/** Changes the open bill as it is now. Lines that stay must stay the same objects, or all of them are drawn again. */
export function changePurchase(change: Partial<PurchaseState> | ((purchase: PurchaseState) => Partial<PurchaseState>)) {
  const before = currentPurchase().products_purchased;
  store.dispatch(updatePurchase(typeof change === 'function' ? change(currentPurchase()) : change));
  followLines(before, currentPurchase().products_purchased);
}

export const changePurchaseDetail = (detail: Partial<PurchaseDetail>) =>
  changePurchase((purchase) => ({ purchase_detail: { ...purchase.purchase_detail, ...detail } }));

/** The bill discount as typed stays, its other form follows. */
export const changePurchaseLines = (change: (lines: PurchaseLine[]) => PurchaseLine[], detail: Partial<PurchaseDetail> = {}) =>
  changePurchase((purchase) => {
    const { products_purchased: before, purchase_detail } = purchase;
    const purchase_invoice_date = dateOfFirstLine(purchase_detail.purchase_invoice_date, before);
    return withBillDiscount({
      ...purchase,
      products_purchased: change(before),
      purchase_detail: { ...purchase_detail, purchase_invoice_date, ...detail },
    });
  });
