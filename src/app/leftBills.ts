import { firstBegun } from '@/core/bills/billDeed';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { Mode } from '@/store/modes';
import { unsavedBills, userInside } from '@/store/unsavedBills';

// Loaded with the first bill that is left, not with the application.
const drafts = {
  addSale: () => (require('@/screens/sales/bill/saleDrafts') as typeof import('@/screens/sales/bill/saleDrafts')).saleDrafts,
  addPurchase: () =>
    (require('@/screens/purchases/bill/purchaseDrafts') as typeof import('@/screens/purchases/bill/purchaseDrafts'))
      .purchaseDrafts,
};
const slices = ['addSale', 'addPurchase'] as const;

/**
 * What somebody has typed and not saved goes to the drafts as soon as he works in its business: the bills that gave way to
 * others, and at the start the open ones, since a killed application can leave some that no draft holds. Returns what ends the watch.
 */
export function keepLeftBills() {
  const { addPurchase, endedDrafts } = store.getState();
  for (const slice of slices) if (endedDrafts.some((draft) => draft.slice === slice)) void drafts[slice]().removeEnded();
  // Saved in its last moment: it must not be offered again as a new one.
  if (addPurchase.view_mode === Mode.add && addPurchase.purchase_detail.purchase_id !== undefined)
    store.dispatch(addNewPurchase());

  let user: string | undefined;
  let known = store.getState().leftBills;
  const keep = () => {
    const state = store.getState();
    const before = known;
    const isSameUser = userInside(state) === user;
    if (isSameUser && state.leftBills === before) return;
    user = userInside(state);
    known = state.leftBills;
    for (const slice of slices) {
      const isNew = (bill: object) => !isSameUser || (bill !== state[slice] && !before.some((left) => left.bill === bill));
      const bill = unsavedBills(state, slice).find(isNew);
      if (bill) void drafts[slice]().keep(firstBegun(bill));
    }
  };
  keep();
  return store.subscribe(keep);
}
