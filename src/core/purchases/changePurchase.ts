import { followLines } from '@/core/bills/linePlaces';
import { store } from '@/store';
import { updatePurchase, type PurchaseDetail, type PurchaseLine, type PurchaseState } from '@/store/addPurchase';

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
  changePurchase((purchase) =>
    withBillDiscount({
      ...purchase,
      products_purchased: change(purchase.products_purchased),
      purchase_detail: { ...purchase.purchase_detail, ...detail },
    }),
  );
