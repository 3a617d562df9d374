import type { Product } from '@/api/stock';
import { navigateToStackThenPage, navigationRef, tabInFront } from '@/navigation/navigation';
import { HomeScreens, RootStack, StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectStock } from '@/store/stock';

/** Back leads to the screen in front now, which may lie in another tab, with all that is open over it. */
function openFromHere(screen: string, params = {}) {
  navigateToStackThenPage(RootStack.StockStack, screen, false, {
    ...params,
    isQuickAction: true,
    quickActionStack: tabInFront(),
    quickActionScreen: navigationRef.getCurrentRoute()?.name,
  });
}

/** What can be sold in place of a product. */
export function openSubstitutes(product: Product, fromScreen: string = HomeScreens.ScrHomePopularBrands) {
  store.dispatch(selectStock(product));
  openFromHere(StockScreens.ScrStockViewProductSubstitutes, { fromScreen, toScreen: fromScreen });
}
