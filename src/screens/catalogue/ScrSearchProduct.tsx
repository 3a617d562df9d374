/*
 * Lets the user find, scan or create a product, and then acts by the screen that asked. A sale
 * opens the drawer that selects a batch, a purchase opens the one that adds a batch, and any other
 * screen gets the product through returnProduct. Both drawer paths first put the product into the
 * stock slice of the store. A single drawer state holds which drawer is open and for what, so two
 * can never be open together.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import type { SoldProduct } from '@/api/medicines';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { ifAllowed } from '@/core/refusals';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens, SalesScreens, UniversalSearchScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectedMedicine } from '@/store/medicineDetails';
import { selectStock } from '@/store/stock';

import { AddBatchDrawer } from './AddBatchDrawer';
import { AddProductDrawer } from './AddProductDrawer';
import { returnProduct, searchEvents } from './search/productSearch';
import { ProductSearchFrame } from './search/ProductSearchFrame';
import { saleLine } from './search/saleLine';
import { SoldProducts } from './search/SoldProducts';
import { useProductSearch } from './search/useProductSearch';
import { useSoldProducts } from './search/useSoldProducts';
import type { Batch, Product } from './types';

/**
 * The name decides the type of the product: only "batch" carries a Batch, and checking the name
 * before drawing is what lets the compiler accept it.
 */
type OpenDrawer = { name: 'sale line' | 'product'; product: Product } | { name: 'batch'; product: Batch } | null;

/** Finds one product of the catalogue for the screen that asks, and hands it on in that screen's way. */
export function ScrSearchProduct() {
  const params = useParams<'ScrSearchProduct'>();
  const isFocused = useScreenFocus();
  const [drawer, setDrawer] = useState<OpenDrawer>(null);
  // The screen stays in its stack and may be opened again without a word about who asks.
  const [fromScreen, setFromScreen] = useState(params.fromScreen);
  // Set while rendering, so React draws again with the new value before any child sees the old
  // one. Params without fromScreen leave it alone: opened by a sale and then again with only a
  // text, the screen still serves the sale.
  if (params.fromScreen && params.fromScreen !== fromScreen) setFromScreen(params.fromScreen);

  const search = useProductSearch(fromScreen, (product) => setDrawer({ name: 'sale line', product }));
  const sold = useSoldProducts(fromScreen);

  // An effect event reads the latest params and search without making them a reason to run the
  // effect.
  const searchGiven = useEffectEvent(() => search.searchGiven(params.searchText ?? ''));
  // Runs when the screen gains focus and when new params arrive while it has it. Without a text in
  // the params an empty one is passed on.
  useEffect(() => {
    if (isFocused) searchGiven();
  }, [isFocused, params]);

  // Returns true only when there was a screen to open, so with no known asker the step is not
  // claimed here.
  const stepBack = useBackStep(() => {
    if (fromScreen) openRoute(fromScreen);
    return Boolean(fromScreen);
  });

  const pick = (product: Product) => {
    const event = fromScreen && searchEvents[fromScreen]?.selected;
    if (event) void trackMarketingEvent(event);
    if (fromScreen === SalesScreens.ScrAddSales) {
      store.dispatch(selectStock(product));
      setDrawer({ name: 'sale line', product });
    } else if (fromScreen === PurchaseScreens.ScrAddPurchase) {
      // The product's rates and price are copied to the names a batch uses, so an mrp of 33.6 is
      // also its batch_mrp. The expiry date is cleared after the spread, since a new batch must
      // not take over an old date.
      const batch = {
        ...product,
        db_sale_rate: product.batch_sale_rate,
        db_net_purchase_rate: product.batch_net_purchase_rate,
        batch_mrp: product.mrp,
        batch_expiry_date: undefined,
      };
      store.dispatch(selectStock(product));
      store.dispatch(selectedMedicine(batch));
      setDrawer({ name: 'batch', product: batch });
    } else {
      returnProduct(product, fromScreen);
    }
  };
  const pickSold = (item: SoldProduct) => {
    // The drawer gets the product without the quantity of the last sale, which would otherwise
    // pass for part of the new line. The store gets the whole item.
    const { sale_transaction_quantity: _soldBefore, ...product } = item;
    store.dispatch(selectStock(item));
    setDrawer({ name: 'sale line', product });
  };

  // For a sale it needs a batch as well; a purchase brings one.
  const create = (medicine_name: string) => setDrawer({ name: 'product', product: { medicine_name } });

  const closeDrawer = () => setDrawer(null);
  // Read at each render and not at import, because it is filled from elsewhere. As long as it is
  // empty, no drawer is drawn for a sale line.
  const SelectBatchDrawer = saleLine.Drawer;
  return (
    <>
      <ProductSearchFrame
        placeholder="Ex. Dolo Tab 650mg"
        search={search}
        isLoading={sold.isSlow}
        onPick={pick}
        onCreate={fromScreen === SalesScreens.ScrAddSales ? ifAllowed('stock_edit', create) : create}
        onBackPress={stepBack}
      >
        <SoldProducts products={sold.soldProducts} onPick={pickSold} />
      </ProductSearchFrame>

      {drawer?.name === 'sale line' && SelectBatchDrawer ? (
        <SelectBatchDrawer
          visible
          product={drawer.product}
          fromScreen={UniversalSearchScreens.ScrSearchProduct}
          onClose={closeDrawer}
        />
      ) : null}
      {drawer?.name === 'batch' && (
        <AddBatchDrawer visible batch_data={drawer.product} baseScreen={PurchaseScreens.ScrAddPurchase} onClose={closeDrawer} />
      )}
      {drawer?.name === 'product' && (
        <AddProductDrawer visible selectedProduct={drawer.product} primaryScreen={fromScreen} onClose={closeDrawer} />
      )}
    </>
  );
}
