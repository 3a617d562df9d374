/*
 * Picks the back-end search for a product by the screen that asks, evens out the reply, and
 * carries the chosen product back to that screen. The route name of the asking screen steers both
 * ways: it decides which API call and flags searchProducts uses, and how returnProduct hands the
 * product over. The date of the sale's invoice is read from the store at each search, so callers
 * don't pass it.
 */
import dayjs from 'dayjs';

import { searchMedicines, searchMedicinesForSale, type FoundProducts } from '@/api/medicines';
import { MarketingEvent } from '@/core/marketingEvents';
import { billAsked } from '@/core/sales/changeSale';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens, PurchaseScreens, SalesScreens, StockScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectPromoTemplateMedicine } from '@/store/template';

import type { Product } from '../types';

/** What is reported of a search, by the screen that it is made for. */
export const searchEvents: Record<string, { landed: string; selected: string } | undefined> = {
  [SalesScreens.ScrAddSales]: {
    landed: MarketingEvent.Sale_SearchProduct_Landed,
    selected: MarketingEvent.Sale_SearchProduct_Selected,
  },
  [PurchaseScreens.ScrAddPurchase]: {
    landed: MarketingEvent.Purchase_SearchProduct_Landed,
    selected: MarketingEvent.Purchase_SearchProduct_Selected,
  },
};

/** These map a line of a distributor's bill or file to the product. */
export const mappingScreens: RouteName[] = [
  PurchaseScreens.ScrPurchaseBillScanPdfUpload,
  PurchaseScreens.ScrPurchaseImportCsvFile,
];

/**
 * A reply may lack any of these fields. readFound({}) therefore gives two empty lists and
 * canCreate false, which useFoundProducts takes as its starting state.
 */
export const readFound = (data: Partial<FoundProducts>) => ({
  products: data.medicines ?? [],
  suggestions: (data.did_you_mean_suggestions ?? []).map(({ medicine_name }) => medicine_name),
  canCreate: data.show_create_new_medicine ?? false,
});

const invoiceDate = () => {
  const { sale_invoice_date } = store.getState().addSale.sale_detail;
  return sale_invoice_date ? dayjs(sale_invoice_date).format('YYYY-MM-DD') : undefined;
};

/** Searches by name or barcode where the asking screen's products are kept. */
export function searchProducts(search_text: string, fromScreen: RouteName | undefined) {
  const search = { search_text, existing_batches: [] };
  if (fromScreen === PurchaseScreens.ScrAddPurchase) {
    return searchMedicines({ ...search, is_in_stock: false, context: 'purchase' });
  }
  // Mapping screens search the stock too, but in the purchase context. In a sale the fields of
  // billAsked are spread last and win over equal names; for other screens the spread of false adds
  // nothing.
  const ofStock = { ...search, is_in_stock: true, barcode_qty_in_packs: false, invoice_date: invoiceDate() };
  return fromScreen && mappingScreens.includes(fromScreen)
    ? searchMedicines({ ...ofStock, context: 'purchase' })
    : searchMedicinesForSale({ ...ofStock, ...(fromScreen === SalesScreens.ScrAddSales && billAsked()) });
}

/** Returns to the asking screen with the product, in the way in which that screen takes it. */
export function returnProduct(product: Product, fromScreen: RouteName | undefined) {
  const fromHere = { fromScreen: UniversalSearchScreens.ScrSearchProduct };
  // A route that no branch below names ends the same way: nothing is opened and nothing is stored.
  if (!fromScreen) return;
  if (mappingScreens.includes(fromScreen)) {
    openRoute(fromScreen, { fromScreen, productDetail: product });
  } else if (fromScreen === MoreScreens.ScrBusinessReportFilter) {
    openRoute(fromScreen, { ...fromHere, selectedProduct: product });
  } else if (fromScreen === StockScreens.ScrUpdateContent || fromScreen === StockScreens.ScrEditSharing) {
    // This product travels through the store and not in the route parameters, so it is put there
    // before the screen opens.
    store.dispatch(selectPromoTemplateMedicine(product));
    openRoute(fromScreen, fromHere);
  }
}
