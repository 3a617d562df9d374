import { createSlice, type PayloadAction, type Store } from '@reduxjs/toolkit';

import { markPurchaseDrafted, type PurchaseState } from './addPurchase';
import { markSaleDrafted, type SaleState } from './addSale';
import type { BusinessState } from './business';
import type { DeviceState } from './device';
import { Mode } from './modes';
import { isStoredBusinessOpen } from './resetBusinessData';

type OpenBills = { addSale: SaleState; addPurchase: PurchaseState };
export type BillSlice = keyof OpenBills;
type Bill = OpenBills[BillSlice];

/** The moment that names a bill from its first line on, however often it is reopened from its draft. */
export const firstBegun = ({ begun_at, first_begun_at }: { begun_at?: number; first_begun_at?: number }) =>
  first_begun_at ?? begun_at ?? 0;

/** `of` names the business and the user whose bill it is, as `device.last_user` does. */
type OwnBill = { slice: BillSlice; of?: string; bill: Bill };
type LeftBill = OwnBill & { left_at: number };

const isBill = ({ slice, bill }: OwnBill, other: OwnBill) => slice === other.slice && firstBegun(bill) === firstBegun(other.bill);

/** So long the back end keeps a draft, and the phone what belongs to a bill that is not saved. */
export const KEPT_DAYS = 7;
export const KEPT_MS = KEPT_DAYS * 24 * 60 * 60 * 1000;
const isKept = ({ left_at }: LeftBill) => Date.now() - left_at < KEPT_MS;

/** New, and neither saved nor written to the drafts as it is, by what answers have told. */
function isUnsaved(bill: Bill) {
  const [lines, id] =
    'products_sold' in bill
      ? [bill.products_sold, bill.sale_detail.sale_id]
      : [bill.products_purchased, bill.purchase_detail.purchase_id];
  return bill.view_mode === Mode.add && id === undefined && lines.length > 0 && !bill.is_drafted;
}

/**
 * Those that gave way to another one, until the drafts have them. Each stands here once, as it was typed last on this phone, or is
 * the open bill.
 */
const slice = createSlice({
  name: 'leftBills',
  initialState: [] as LeftBill[],
  reducers: {
    replaceBill(state, { payload: { left, opened } }: PayloadAction<{ left: LeftBill; opened: OwnBill }>) {
      const others = (state as LeftBill[]).filter((one) => isKept(one) && !isBill(one, left) && !isBill(one, opened));
      return isUnsaved(left.bill) ? [...others, left] : others;
    },
    forgetBill: (state, { payload }: PayloadAction<{ slice: BillSlice; name: number }>) =>
      (state as LeftBill[]).filter(({ slice, bill }) => slice !== payload.slice || firstBegun(bill) !== payload.name),
    /** All data of this business are deleted, whoever has typed them. */
    forgetBillsOfBusiness: (state, { payload }: PayloadAction<number>) =>
      state.filter(({ of }) => !of?.startsWith(`${payload}/`)),
  },
});

const { replaceBill } = slice.actions;
export const { forgetBill, forgetBillsOfBusiness } = slice.actions;
export default slice.reducer;

type State = OpenBills & {
  leftBills: LeftBill[];
  device: DeviceState;
  business: BusinessState;
  passport: { access_token?: string };
};

/**
 * There is one open sale and one open purchase, and many ways put another in its place: a new one, another business, a log-out.
 * What was typed waits here until the drafts have it.
 */
export function keepReplacedBills(store: Pick<Store<State>, 'getState' | 'dispatch' | 'subscribe'>) {
  let last = store.getState();
  store.subscribe(() => {
    const before = last;
    const now = store.getState();
    last = now;
    for (const slice of ['addSale', 'addPurchase'] as const) {
      if (firstBegun(before[slice]) === firstBegun(now[slice])) continue;
      const left = { slice, of: before.device.last_user, left_at: Date.now(), bill: before[slice] };
      store.dispatch(replaceBill({ left, opened: { slice, bill: now[slice] } }));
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

/** The drafts have this bill as it is. */
export const settleBill = (slice: BillSlice, bill: Bill) => (dispatch: Store['dispatch'], getState: () => State) => {
  if (bill !== getState()[slice]) dispatch(forgetBill({ slice, name: firstBegun(bill) }));
  else dispatch(slice === 'addSale' ? markSaleDrafted() : markPurchaseDrafted());
};
