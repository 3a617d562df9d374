import { navigateToStackThenPage } from '@/navigation/navigation';
import { RootStack, SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale, NEW_SALE, updateAddSaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

/** Opens a saved sale to be read; the screen loads it. */
export function viewSale(sale?: { sale_id?: Identifier | null }) {
  if (!sale?.sale_id) return;
  // An update alone would leave what the last bill had beyond a fresh one, such as its prescription.
  store.dispatch(addNewSale());
  store.dispatch(
    updateAddSaleState({ view_mode: Mode.view, sale_detail: { ...NEW_SALE().sale_detail, sale_id: sale.sale_id } }),
  );
  navigateToStackThenPage(RootStack.SalesStack, SalesScreens.ScrAddSales);
}
