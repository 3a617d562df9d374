import { useState, type ReactNode } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';

import { AppScanQr } from '@/components/AppScanQr';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import type { AtomSnackbarProps } from '@/components/AtomSnackbar';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { CreateRow } from '@/components/search/CreateRow';
import { SearchBand } from '@/components/search/SearchBand';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';

import type { Product } from '../types';
import { ProductResults } from './ProductResults';
import { ScanButton } from './ScanButton';

type Props = {
  placeholder: string;
  text: string;
  onSearch: (text: string) => void;
  /** A code from the camera, or typed where the camera is of no use. */
  onScanned: (code: string) => void;
  onCodeTyped: (code: string) => void;
  isLoading: boolean;
  products: Product[];
  onPick: (product: Product) => void;
  /** Shown while there are no products. */
  children: ReactNode;
  canCreate: boolean;
  onCreate: (medicine_name: string) => void;
  onBackPress?: () => void;
  snackbar: AtomSnackbarProps;
};

/** A screen that finds a product by a part of its name or by its barcode, and offers to create a missing one. */
export function ProductSearchFrame(props: Props) {
  const { text, products, canCreate } = props;
  const { height } = useDrawArea();
  const isFocused = useScreenFocus();
  const [isScanning, setIsScanning] = useState(false);
  const newName = toTitleCase(text);
  return (
    <>
      <MoleculeScreen
        title={ovStrings.bills.search_product_to_add}
        helpSection={false}
        onBackPress={props.onBackPress}
        snackbar={props.snackbar}
      >
        <SearchBand
          placeholder={props.placeholder}
          autoFocus={isFocused}
          value={text}
          onTypeComplete={props.onSearch}
        />
        <View style={styles.content}>
          {props.isLoading ? (
            <AtomSkeletonLoader type="list" length={height / 100} />
          ) : products.length > 0 ? (
            <ProductResults products={products} searchText={text} onPick={props.onPick} hasFloatingButton={!text} />
          ) : (
            <ScrollView
              contentContainerStyle={styles.filling}
              keyboardShouldPersistTaps="handled"
              keyboardDismissMode="on-drag"
            >
              {props.children}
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
            name={newName}
            action={ovStrings.bills.click_to_add_new}
            onPress={() => props.onCreate(newName)}
          />
        ) : null}
      </MoleculeScreen>
      <AppScanQr
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        scannerTitle={ovStrings.dashboard.scan_barcode}
        showHeaderLeft
        autoClose
        onScanned={({ data }) => props.onScanned(data)}
        onTypeComplete={props.onCodeTyped}
      />
    </>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1 },
  filling: { flexGrow: 1 },
});
