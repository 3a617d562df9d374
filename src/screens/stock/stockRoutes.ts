import type { Product } from '@/api/stock';
import { ifAllowed } from '@/core/refusals';
import { backToHere, rootNavigate } from '@/navigation/navigation';
import { HomeScreens, RootStack, StockScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectStock } from '@/store/stock';

/** What the details and the screens that they open have to know of the way to them. */
export type DetailsWay = {
  /** A bill is being typed underneath: no other may take its place. */
  isOverSale?: boolean;
};

const openForProduct = ifAllowed('stock_view', (product: Product, screen: RouteName, params: object) => {
  store.dispatch(selectStock(product));
  // Another product's can lie underneath, on the way that led here.
  rootNavigate(RootStack.StockStack, { screen, params: { ...params, ...backToHere() }, isAnother: true });
});

/** Everything about an item that can be changed. */
export const openDetails = (product: Product, { isOverSale }: DetailsWay = {}) =>
  openForProduct(product, StockScreens.ScrProductDetails, { isOverSale: Boolean(isOverSale) });

/** What can be sold in place of a product. */
export const openSubstitutes = (product: Product, fromScreen: RouteName = HomeScreens.ScrHomePopularBrands) =>
  openForProduct(product, StockScreens.ScrStockViewProductSubstitutes, { fromScreen, toScreen: fromScreen });
