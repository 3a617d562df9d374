import Package from 'lucide-react-native/icons/package';
import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { useNavigation, useRoute } from '@react-navigation/native';

import type { SoldProduct } from '@/api/medicines';
import { goBack, openRoute, quickActionBackNavigationSuper } from '@/app/navigation';
import { PurchaseScreens, SalesScreens, UniversalSearchScreens } from '@/app/routes';
import { AppScanQr } from '@/components/AppScanQr';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { useAppDispatch } from '@/store';
import { selectedMedicine } from '@/store/medicineDetails';
import { selectStock } from '@/store/stock';

import { AddBatchDrawer } from './AddBatchDrawer';
import { AddProductDrawer } from './AddProductDrawer';
import { CreateRow } from './search/CreateRow';
import { ProductResults } from './search/ProductResults';
import { returnProduct, searchEvents } from './search/productSearch';
import { saleLine } from './search/saleLine';
import { ScanButton } from './search/ScanButton';
import { SearchBand } from './search/SearchBand';
import { SoldProducts } from './search/SoldProducts';
import { TextChoices } from './search/TextChoices';
import { useProductSearch } from './search/useProductSearch';
import { useSoldProducts } from './search/useSoldProducts';
import type { Batch, Product } from './types';

type Params = { fromScreen?: string; searchText?: string };

type OpenDrawer = { name: 'sale line' | 'product'; product: Product } | { name: 'batch'; product: Batch } | null;

/** Finds one product of the catalogue for the screen that asks, and hands it on in that screen's way. */
export function ScrSearchProduct() {
  const params = useRoute().params as Params | undefined;
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const isFocused = useScreenFocus();
  const { height } = useDrawArea();
  const { snackbar, showFailure } = useSnackbar();
  const [drawer, setDrawer] = useState<OpenDrawer>(null);
  const [isScanning, setIsScanning] = useState(false);
  // The screen stays in its stack and may be opened again without a word about who asks.
  const [fromScreen, setFromScreen] = useState(params?.fromScreen);
  if (params?.fromScreen && params.fromScreen !== fromScreen) setFromScreen(params.fromScreen);

  const search = useProductSearch(fromScreen, {
    onFailure: showFailure,
    onBatchScanned: (product) => setDrawer({ name: 'sale line', product }),
  });
  const { text, products, suggestions, canCreate, wasAnswered } = search.found;
  const sold = useSoldProducts(fromScreen, showFailure);
  const { soldProducts } = sold;

  const searchGiven = useEffectEvent(() => search.searchGiven(params?.searchText ?? ''));
  useEffect(() => {
    if (isFocused) searchGiven();
  }, [isFocused, params]);

  const leave = () => {
    if (fromScreen) openRoute(fromScreen);
    else goBack();
    return true;
  };
  useBackKey(quickActionBackNavigationSuper(leave));

  const pick = (product: Product) => {
    const event = fromScreen && searchEvents[fromScreen]?.selected;
    if (event) void trackMarketingEvent(event);
    if (fromScreen === SalesScreens.ScrAddSales) {
      dispatch(selectStock(product));
      setDrawer({ name: 'sale line', product });
    } else if (fromScreen === PurchaseScreens.ScrAddPurchase) {
      const batch = {
        ...product,
        db_sale_rate: product.batch_sale_rate,
        db_net_purchase_rate: product.batch_net_purchase_rate,
        batch_mrp: product.mrp,
        batch_expiry_date: undefined,
      };
      dispatch(selectStock(product));
      dispatch(selectedMedicine(batch));
      setDrawer({ name: 'batch', product: batch });
    } else {
      returnProduct(product, fromScreen);
    }
  };
  const pickSold = (item: SoldProduct) => {
    const { sale_transaction_quantity: _soldBefore, ...product } = item;
    dispatch(selectStock(item));
    setDrawer({ name: 'sale line', product });
  };

  const isLoading = search.isSlow || (sold.isSlow && products.length === 0);
  const closeDrawer = () => setDrawer(null);
  const SelectBatchDrawer = saleLine.Drawer;
  return (
    <>
      <MoleculeScreen
        title={ovStrings.bills.search_product_to_add}
        helpSection={false}
        onBackPress={leave}
        snackbar={snackbar}
      >
        <SearchBand
          placeholder="Ex. Dolo Tab 650mg"
          autoFocus={isFocused}
          value={text}
          onTypeComplete={search.searchTyped}
        />
        <View style={styles.content}>
          {isLoading ? (
            <AtomSkeletonLoader type="list" length={height / 100} />
          ) : products.length > 0 ? (
            <ProductResults products={products} searchText={text} onPick={pick} hasFloatingButton={!text} />
          ) : (
            <ScrollView
              contentContainerStyle={styles.filling}
              keyboardShouldPersistTaps="handled"
              keyboardDismissMode="on-drag"
            >
              <SoldProducts products={soldProducts} onPick={pickSold} />
              {wasAnswered && suggestions.length === 0 ? (
                <MoleculeEmptyList text={ovStrings.bills.no_product_found} icon={Package} />
              ) : null}
              {text && suggestions.length > 0 ? (
                <TextChoices
                  heading={ovStrings.dashboard.did_you_mean}
                  texts={suggestions}
                  onPick={search.searchName}
                />
              ) : null}
            </ScrollView>
          )}
          {text ? null : (
            <ScanButton
              onPress={() => {
                Keyboard.dismiss();
                setIsScanning(true);
              }}
            />
          )}
        </View>
        {text && canCreate ? (
          <CreateRow
            name={toTitleCase(text)}
            action={ovStrings.bills.click_to_add_new}
            onPress={() => setDrawer({ name: 'product', product: { medicine_name: toTitleCase(text) } })}
          />
        ) : null}
      </MoleculeScreen>

      {drawer?.name === 'sale line' && SelectBatchDrawer ? (
        <SelectBatchDrawer
          visible
          product={drawer.product}
          fromScreen={UniversalSearchScreens.ScrSearchProduct}
          navigation={navigation}
          onClose={closeDrawer}
        />
      ) : null}
      {drawer?.name === 'batch' ? (
        <AddBatchDrawer
          visible
          batch_data={drawer.product}
          baseScreen={PurchaseScreens.ScrAddPurchase}
          onClose={closeDrawer}
        />
      ) : null}
      {drawer?.name === 'product' ? (
        <AddProductDrawer
          visible
          selectedProduct={drawer.product}
          primaryScreen={fromScreen}
          onClose={closeDrawer}
        />
      ) : null}
      <AppScanQr
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        scannerTitle={ovStrings.dashboard.scan_barcode}
        showHeaderLeft
        autoClose
        onScanned={({ data }) => search.searchCode(data)}
        onTypeComplete={search.searchCode}
      />
    </>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  filling: { flexGrow: 1 },
});
