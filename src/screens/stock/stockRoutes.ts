import type { Product } from '@/api/stock';
import type { Messages } from '@/core/messages';
import { isPermissionAllowed, NO_PERMISSION } from '@/core/values';
import { backToHere, rootNavigate } from '@/navigation/navigation';
import { HomeScreens, RootStack, StockScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectStock } from '@/store/stock';

type Refusing = Pick<Messages, 'showFailure'>;

/** What the details and the screens that they open have to know of the way to them. */
export type DetailsWay = {
  /** A bill is being typed underneath: no other may take its place. */
  isOverSale?: boolean;
};

function openForProduct(product: Product, screen: RouteName, { showFailure }: Refusing, params: object) {
  if (!isPermissionAllowed('stock_view')) return showFailure(NO_PERMISSION);
  store.dispatch(selectStock(product));
  // Another product's can lie underneath, on the way that led here.
  rootNavigate(RootStack.StockStack, { screen, params: { ...params, ...backToHere() }, isAnother: true });
}

/** Everything about an item that can be changed. */
export const openDetails = (product: Product, messages: Refusing, { isOverSale }: DetailsWay = {}) =>
  openForProduct(product, StockScreens.ScrProductDetails, messages, { isOverSale: Boolean(isOverSale) });

/** What can be sold in place of a product. */
export const openSubstitutes = (
  product: Product,
  messages: Refusing,
  fromScreen: RouteName = HomeScreens.ScrHomePopularBrands,
) => openForProduct(product, StockScreens.ScrStockViewProductSubstitutes, messages, { fromScreen, toScreen: fromScreen });
