import { navigateToStackThenPage, type RouteParams } from '@/navigation/navigation';
import { PurchaseScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { addNewPurchase, purchaseModel, updatePurchase } from '@/store/addPurchase';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

/** Opens the purchase screen on a fresh bill. */
export function initialNewPurchase(params: RouteParams = {}) {
  store.dispatch(addNewPurchase());
  navigateToStackThenPage(RootStack.PurchaseStack, PurchaseScreens.ScrAddPurchase, false, params);
}

/** Opens a saved purchase to be read; the screen loads it. */
export function viewPurchase({ purchase_id }: { purchase_id?: Identifier }) {
  if (!purchase_id) return;
  // An update alone would leave what an earlier purchase had beyond the model, such as its draft's id.
  store.dispatch(addNewPurchase());
  store.dispatch(
    updatePurchase({ view_mode: Mode.view, purchase_detail: { ...purchaseModel().purchase_detail, purchase_id } }),
  );
  navigateToStackThenPage(RootStack.PurchaseStack, PurchaseScreens.ScrAddPurchase);
}
