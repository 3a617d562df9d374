/*
 * Finds a product by text or barcode and opens the drawer that adds a batch of it to the stock; a
 * product that is not found can be created in a second drawer. The permission check wraps
 * everything. Picking fills two slices of the store before the batch drawer opens, and closing the
 * drawer for a new product repeats the search.
 */
import { useEffect, useState } from 'react';

import { TextChoices } from '@/components/search/TextChoices';
import { ViewPermission } from '@/components/ViewPermission';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { StockScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { selectedMedicine } from '@/store/medicineDetails';
import { selectStock } from '@/store/stock';

import { AddBatchDrawer } from './AddBatchDrawer';
import { AddProductDrawer } from './AddProductDrawer';
import { ProductSearchFrame } from './search/ProductSearchFrame';
import { useStockProductSearch } from './search/useStockProductSearch';
import type { Product } from './types';

/** Finds a product of the catalogue, or creates it, to put a batch of it into the stock. */
export const ScrSearchToAddProduct = () => (
  <ViewPermission permission="stock_edit" title={ovStrings.stock.add_product}>
    <Search />
  </ViewPermission>
);

/**
 * A component of its own, so that its hooks, and the landing event with them, run only once
 * ViewPermission draws its children.
 */
function Search() {
  const recentTexts = useAppSelector((state) => state.recentSearches.recent_search_products) ?? [];
  // One state for both drawers, so opening one replaces the other.
  const [drawer, setDrawer] = useState<{ name: 'batch' | 'product'; product: Product } | null>(null);
  const search = useStockProductSearch();

  // The empty list makes this count once per mount, not once per search.
  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Stock_SearchProduct_Landed);
  }, []);

  // The store gets the product as it was found, while the drawer gets a copy without an expiry
  // date, so that the date of an existing batch is not offered for the new one.
  const pick = (product: Product) => {
    store.dispatch(selectStock(product));
    store.dispatch(selectedMedicine(product));
    setDrawer({ name: 'batch', product: { ...product, batch_expiry_date: undefined } });
  };

  return (
    <>
      <ProductSearchFrame
        placeholder="Eg. Dolo Tab 650mg"
        search={search}
        onScanned={() => void trackMarketingEvent(MarketingEvent.Stock_ScanBarcode_Scanned)}
        onPick={pick}
        onCreate={(medicine_name) => setDrawer({ name: 'product', product: { medicine_name } })}
      >
        {!search.found.text && recentTexts.length > 0 && (
          <TextChoices heading={ovStrings.dashboard.recently_searched} texts={recentTexts} onPick={search.searchName} />
        )}
      </ProductSearchFrame>

      {drawer?.name === 'batch' && (
        <AddBatchDrawer
          visible
          batch_data={drawer.product}
          baseScreen={StockScreens.ScrViewStocks}
          onClose={() => setDrawer(null)}
        />
      )}
      {drawer?.name === 'product' && (
        <AddProductDrawer
          visible
          selectedProduct={drawer.product}
          primaryScreen={StockScreens.ScrViewStocks}
          open_add_batch
          onClose={() => {
            setDrawer(null);
            // The results on screen date from before the drawer was opened. Searching again lets a
            // product created meanwhile show up; the same happens when the drawer is closed
            // without creating one.
            search.searchAgain();
          }}
        />
      )}
    </>
  );
}
