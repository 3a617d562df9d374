import Package from 'lucide-react-native/icons/package';
import { useEffect, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { StockScreens } from '@/app/routes';
import { AppScanQr } from '@/components/AppScanQr';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { useAppDispatch, useAppSelector } from '@/store';
import { selectedMedicine } from '@/store/medicineDetails';
import { selectStock } from '@/store/stock';

import { AddBatchDrawer } from './AddBatchDrawer';
import { AddProductDrawer } from './AddProductDrawer';
import { CreateRow } from './search/CreateRow';
import { ProductResults } from './search/ProductResults';
import { ScanButton } from './search/ScanButton';
import { SearchBand } from './search/SearchBand';
import { TextChoices } from './search/TextChoices';
import { useStockProductSearch } from './search/useStockProductSearch';
import type { Product } from './types';

/** Finds a product of the catalogue, or creates it, to put a batch of it into the stock. */
export function ScrSearchToAddProduct() {
  const dispatch = useAppDispatch();
  const recentTexts = useAppSelector((state) => state.recentSearches.recent_search_products) ?? [];
  const isFocused = useScreenFocus();
  const { height } = useDrawArea();
  const { snackbar, showFailure } = useSnackbar();
  const [drawer, setDrawer] = useState<{ name: 'batch' | 'product'; product: Product } | null>(null);
  const [isScanning, setIsScanning] = useState(false);
  const search = useStockProductSearch(isFocused, showFailure);
  const { text, products, suggestions, canCreate, wasAnswered } = search.found;

  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Stock_SearchProduct_Landed);
  }, []);

  const pick = (product: Product) => {
    dispatch(selectStock(product));
    dispatch(selectedMedicine(product));
    setDrawer({ name: 'batch', product: { ...product, batch_expiry_date: undefined } });
  };

  return (
    <>
      <MoleculeScreen title={ovStrings.bills.search_product_to_add} helpSection={false} snackbar={snackbar}>
        <SearchBand
          // With the visit ends what was typed last and not reported yet.
          key={String(isFocused)}
          placeholder="Eg. Dolo Tab 650mg"
          autoFocus={isFocused}
          value={text}
          onTypeComplete={search.searchTyped}
        />
        <View style={styles.content}>
          {search.isSlow ? (
            <AtomSkeletonLoader type="list" length={height / 100} />
          ) : products.length > 0 ? (
            <ProductResults products={products} searchText={text} onPick={pick} hasFloatingButton={!text} />
          ) : (
            <ScrollView
              contentContainerStyle={styles.filling}
              keyboardShouldPersistTaps="handled"
              keyboardDismissMode="on-drag"
            >
              {!text && recentTexts.length > 0 ? (
                <TextChoices
                  heading={ovStrings.dashboard.recently_searched}
                  texts={recentTexts}
                  onPick={search.searchName}
                />
              ) : null}
              {text && suggestions.length > 0 ? (
                <TextChoices
                  heading={ovStrings.dashboard.did_you_mean}
                  texts={suggestions}
                  onPick={search.searchName}
                />
              ) : null}
              {text && wasAnswered && suggestions.length === 0 ? (
                <MoleculeEmptyList text={ovStrings.bills.no_product_found} icon={Package} />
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

      {drawer?.name === 'batch' ? (
        <AddBatchDrawer
          visible
          batch_data={drawer.product}
          baseScreen={StockScreens.ScrViewStocks}
          onClose={() => setDrawer(null)}
        />
      ) : null}
      {drawer?.name === 'product' ? (
        <AddProductDrawer
          visible
          selectedProduct={drawer.product}
          primaryScreen={StockScreens.ScrViewStocks}
          open_add_batch
          onClose={() => {
            setDrawer(null);
            search.searchAgain();
          }}
        />
      ) : null}
      <AppScanQr
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        scannerTitle={ovStrings.dashboard.scan_barcode}
        showHeaderLeft
        autoClose
        onScanned={({ data }) => {
          void trackMarketingEvent(MarketingEvent.Stock_ScanBarcode_Scanned);
          search.searchCode(data);
        }}
        onTypeComplete={search.searchCode}
      />
    </>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  filling: { flexGrow: 1 },
});
