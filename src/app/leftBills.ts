import { firstBegun } from '@/core/bills/billDeed';
import { currentBusiness } from '@/core/deeds/openDeeds';
import { store } from '@/store';
import { addNewPurchase, type PurchaseState } from '@/store/addPurchase';
import { addNewSale, type SaleState } from '@/store/addSale';
import { setLastUser } from '@/store/device';
import { Mode } from '@/store/modes';

// Loaded with the first bill that is left, not with the application.
const loadSaleDrafts = () => require('@/screens/sales/bill/saleDrafts') as typeof import('@/screens/sales/bill/saleDrafts');
const loadPurchaseDrafts = () =>
  require('@/screens/purchases/bill/purchaseDrafts') as typeof import('@/screens/purchases/bill/purchaseDrafts');

function keepSale(sale: SaleState) {
  if (sale.view_mode !== Mode.add || sale.sale_detail.sale_id !== undefined || sale.products_sold.length === 0) return;
  const { saleDrafts, toSaleDraft } = loadSaleDrafts();
  void saleDrafts.keep(firstBegun(sale), toSaleDraft(sale), sale.sale_draft_id);
}

function keepPurchase(purchase: PurchaseState) {
  const { view_mode, purchase_detail, products_purchased } = purchase;
  if (view_mode !== Mode.add || purchase_detail.purchase_id !== undefined || products_purchased.length === 0) return;
  const { purchaseDrafts, toPurchaseDraft } = loadPurchaseDrafts();
  void purchaseDrafts.keep(firstBegun(purchase), toPurchaseDraft(purchase), purchase.purchase_draft_id);
}

/**
 * There is one open sale and one open purchase, and many ways through the application put another in its place. What
 * was typed goes to the drafts then; also at the start, since a killed application can leave bills that no draft holds.
 * Returns what ends the watch.
 */
export function keepLeftBills() {
  const { addSale, addPurchase, endedDrafts, device } = store.getState();
  if (endedDrafts.some(({ slice }) => slice === 'addSale')) void loadSaleDrafts().saleDrafts.removeLeft();
  if (endedDrafts.some(({ slice }) => slice === 'addPurchase')) void loadPurchaseDrafts().purchaseDrafts.removeLeft();
  keepSale(addSale);
  keepPurchase(addPurchase);
  const user = currentBusiness();
  const isOthers = device.last_user !== undefined && device.last_user !== user;
  store.dispatch(setLastUser(user));
  // Whoever worked on this phone before finds his bill among the drafts.
  if (isOthers) store.dispatch(addNewSale());
  // Saved in its last moment: it must not be offered again as a new one.
  const isSaved = addPurchase.view_mode === Mode.add && addPurchase.purchase_detail.purchase_id !== undefined;
  if (isOthers || isSaved) store.dispatch(addNewPurchase());

  let last = store.getState();
  return store.subscribe(() => {
    const before = last;
    last = store.getState();
    const isSaleReplaced = last.addSale.begun_at !== before.addSale.begun_at;
    const isPurchaseReplaced = last.addPurchase.begun_at !== before.addPurchase.begun_at;
    // Both at once are replaced only where all data of a business is forgotten, and its bills with them.
    if (isSaleReplaced && isPurchaseReplaced) return;
    if (isSaleReplaced) keepSale(before.addSale);
    if (isPurchaseReplaced) keepPurchase(before.addPurchase);
  });
}
