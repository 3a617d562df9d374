import type { Product } from '@/api/stock';
import { navigateToStackThenPage, navigationRef, tabInFront } from '@/navigation/navigation';
import { HomeScreens, RootStack, StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectStock } from '@/store/stock';

/** Parameters with which back leads to the screen in front now, in whatever tab, with all that is open over it. */
export const backToHere = () => ({
  isQuickAction: true,
  quickActionStack: tabInFront(),
  quickActionScreen: navigationRef.getCurrentRoute()?.name,
});

/** What the details and the screens that they open have to know of the way to them. */
export type DetailsWay = {
  /** A bill is being typed underneath: no other may take its place. */
  isOverSale?: boolean;
};

/** Everything about an item that can be changed. */
export function openDetails(product: Product, way: DetailsWay = {}) {
  store.dispatch(selectStock(product));
  const params = { isOverSale: Boolean(way.isOverSale), ...backToHere() };
  navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrProductDetails, false, params);
}

/** What can be sold in place of a product. */
export function openSubstitutes(product: Product, fromScreen: string = HomeScreens.ScrHomePopularBrands) {
  store.dispatch(selectStock(product));
  navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrStockViewProductSubstitutes, false, {
    fromScreen,
    toScreen: fromScreen,
    ...backToHere(),
  });
}
