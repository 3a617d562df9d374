import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { Mode } from '@/store/modes';

/**
 * A killed application can leave bills in the store that no draft holds yet, and the next new bill takes their place.
 * So they go to the drafts as soon as the tabs are there.
 */
export function keepLeftBills() {
  const { addSale, addPurchase } = store.getState();
  const isNewSale = addSale.view_mode === Mode.add && addSale.sale_detail.sale_id === undefined;
  // Needed by nobody else at the start.
  if (isNewSale && addSale.products_sold.length > 0) {
    const { saleDrafts, toSaleDraft } = require('@/screens/sales/bill/saleDrafts') as SaleDrafts;
    void saleDrafts.keep(addSale.begun_at ?? 0, toSaleDraft(addSale), addSale.sale_draft_id);
  }
  if (addPurchase.view_mode !== Mode.add) return;
  if (addPurchase.purchase_detail.purchase_id !== undefined) {
    // Saved in its last moment: it must not be offered again as a new one.
    store.dispatch(addNewPurchase());
  } else if (addPurchase.products_purchased.length > 0) {
    const { purchaseDrafts, toPurchaseDraft } = require('@/screens/purchases/bill/purchaseDrafts') as PurchaseDrafts;
    void purchaseDrafts.keep(addPurchase.begun_at ?? 0, toPurchaseDraft(addPurchase), addPurchase.purchase_draft_id);
  }
}
type SaleDrafts = typeof import('@/screens/sales/bill/saleDrafts');
type PurchaseDrafts = typeof import('@/screens/purchases/bill/purchaseDrafts');
