import { createSlice, original, type PayloadAction, type Store } from '@reduxjs/toolkit';

import { markPurchaseDrafted, type PurchaseState } from './addPurchase';
import { markSaleDrafted, type SaleState } from './addSale';
import type { BusinessState } from './business';
import type { DeviceState } from './device';
import { Mode } from './modes';
import { isStoredBusinessOpen } from './resetBusinessData';

type OpenBills = { addSale: SaleState; addPurchase: PurchaseState };
export type BillSlice = keyof OpenBills;
type Bill = OpenBills[BillSlice];

/** `of` names the business and the user whose bill it was, as `device.last_user` does. */
type LeftBill = { slice: BillSlice; of?: string; left_at: number; bill: Bill };

/** As long as the draft would be there. */
const KEPT_MS = 7 * 24 * 60 * 60 * 1000;
const isKept = ({ left_at }: LeftBill) => Date.now() - left_at < KEPT_MS;

const slice = createSlice({
  name: 'leftBills',
  initialState: [] as LeftBill[],
  reducers: {
    leaveBill: (state, { payload }: PayloadAction<LeftBill>) => [...(state as LeftBill[]).filter(isKept), payload],
    forgetLeftBill(state, { payload }: PayloadAction<Bill>) {
      const place = original(state)!.findIndex(({ bill }) => bill === payload);
      if (place >= 0) state.splice(place, 1);
    },
    /** All data of this business are deleted, whoever has typed them. */
    forgetBillsOfBusiness: (state, { payload }: PayloadAction<number>) =>
      state.filter(({ of }) => !of?.startsWith(`${payload}/`)),
  },
});

export const { leaveBill, forgetLeftBill, forgetBillsOfBusiness } = slice.actions;
export default slice.reducer;

type State = OpenBills & {
  leftBills: LeftBill[];
  device: DeviceState;
  business: BusinessState;
  passport: { access_token?: string };
};

/** Of the open bill: the drafts have it as it is now. */
export const markDrafted = (slice: BillSlice) => (slice === 'addSale' ? markSaleDrafted() : markPurchaseDrafted());

/** New, and neither saved nor written to the drafts as it is, by what answers have told. */
function isUnsaved(bill: Bill) {
  const [lines, id] =
    'products_sold' in bill
      ? [bill.products_sold, bill.sale_detail.sale_id]
      : [bill.products_purchased, bill.purchase_detail.purchase_id];
  return bill.view_mode === Mode.add && id === undefined && lines.length > 0 && !bill.is_drafted;
}

/**
 * There is one open sale and one open purchase, and many ways put another in its place: a new one, another business, a log-out.
 * What was typed waits here until the drafts have it.
 */
export function keepReplacedBills(store: Pick<Store<State>, 'getState' | 'dispatch' | 'subscribe'>) {
  let last = store.getState();
  store.subscribe(() => {
    const before = last;
    last = store.getState();
    for (const slice of ['addSale', 'addPurchase'] as const) {
      const bill = before[slice];
      if (last[slice].begun_at === bill.begun_at || !isUnsaved(bill)) continue;
      store.dispatch(leaveBill({ slice, of: before.device.last_user, left_at: Date.now(), bill }));
    }
  });
}

/** Who works in the open business: nobody during a sign-in. */
export const userInside = (state: State) =>
  state.passport.access_token && isStoredBusinessOpen(state) ? state.device.last_user : undefined;

/** What he has typed and not saved: the open bill, then those that gave way. */
export function unsavedBills(state: State, slice: BillSlice): Bill[] {
  const user = userInside(state);
  if (user === undefined) return [];
  const left = state.leftBills.filter((one) => one.slice === slice && one.of === user && isKept(one));
  return [state[slice], ...left.map(({ bill }) => bill).reverse()].filter(isUnsaved);
}
