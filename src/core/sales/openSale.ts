import { navigateToStackThenPage, type ParamsOf } from '@/navigation/navigation';
import { RootStack, SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale, NEW_SALE, updateAddSaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

/** Makes a saved sale the open bill, to be read; the sale screen loads it. */
export function takeSavedSale(sale_id: Identifier | undefined) {
  // An update alone would leave what the last bill had beyond a fresh one, such as its prescription.
  store.dispatch(addNewSale());
  store.dispatch(updateAddSaleState({ view_mode: Mode.view, sale_detail: { ...NEW_SALE().sale_detail, sale_id } }));
}

/** For a way to the sale screen that brings no bill: only a new one that is not saved yet can be gone on with. */
export function keepNewSale() {
  const { view_mode, sale_detail } = store.getState().addSale;
  if (view_mode !== Mode.add || sale_detail.sale_id !== undefined) store.dispatch(addNewSale());
}

/** Opens a saved sale to be read. */
export function viewSale(sale?: { sale_id?: Identifier | null }, params: ParamsOf<'ScrAddSales'> = {}) {
  if (!sale?.sale_id) return;
  takeSavedSale(sale.sale_id);
  navigateToStackThenPage(RootStack.SalesStack, SalesScreens.ScrAddSales, false, params);
}
