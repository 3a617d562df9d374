/*
 * Draws the product search screen around a search state that its caller holds: text and results
 * are read from search.found, and typing, picked suggestions and codes go back through the
 * functions beside it. The body shows placeholders, or the found rows, or a scrolling area with a
 * message and the caller's children. A row for creating the product can stand below any of these
 * once the search allows it and is not slow. The frame itself remembers only whether the scanner
 * is open.
 */
import { useState, type ReactNode } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import { AppScanQr } from '@/components/AppScanQr';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { DrawnLater } from '@/components/RowList';
import { CreateRow } from '@/components/search/CreateRow';
import { ScanButton } from '@/components/search/ScanButton';
import { SearchBand } from '@/components/search/SearchBand';
import { SearchHint } from '@/components/search/SearchHint';
import { TextChoices } from '@/components/search/TextChoices';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { dragToDismiss } from '@/platform/dragToDismiss';

import type { Product } from '../types';
import { ProductResults } from './ProductResults';
import type { ProductSearchState } from './useFoundProducts';

type Props = {
  placeholder: string;
  search: ProductSearchState;
  /** Something else loads what belongs on the empty screen. */
  isLoading?: boolean;
  /** The camera has read a code, which is looked up in any case. */
  onScanned?: () => void;
  /**
   * Gets the row just as it was found, which after a code can be a batch.
   */
  onPick: (product: Product) => void;
  /** Shown while there are no products. */
  children?: ReactNode;
  /**
   * Gets the name in title case and not as it was typed.
   */
  onCreate: (medicine_name: string) => void;
  onBackPress?: () => void;
};

/** A screen that finds a product by a part of its name or by its barcode, and offers to create a missing one. */
export function ProductSearchFrame(props: Props) {
  const { search } = props;
  // The text can be empty while there are products, as after a scanned code; the scan button then
  // stays over the list.
  const { text, products, suggestions, isAnswered, canCreate, failed } = search.found;
  const { height } = useDrawArea();
  const isFocused = useScreenFocus();
  // Set by the scan button and cleared by the scanner through its close callback.
  const [isScanning, setIsScanning] = useState(false);
  // Worked out once, so that the name on the create row is the very one handed to onCreate.
  // Searching and highlighting keep the typed text.
  const newName = toTitleCase(text);
  // The order of the cases matters. A slow search hides even earlier rows, whereas the caller's
  // own loading gives way to them. Products come before a failure, so a failed search that kept
  // its rows still shows them, and the offer to try again appears only without any. Suggestions
  // come before the message that nothing was found.
  return (
    <>
      <MoleculeScreen title={ovStrings.bills.search_product_to_add} helpSection={false} onBackPress={props.onBackPress}>
        <SearchBand
          placeholder={props.placeholder}
          autoFocus={isFocused}
          value={text}
          onChangeText={search.onChangeText}
          onTypeComplete={search.searchTyped}
        />
        <View style={styles.content}>
          {text ? null : (
            <ScanButton
              onPress={() => {
                // The search field may still hold the keyboard, which is put away before the
                // scanner opens.
                Keyboard.dismiss();
                setIsScanning(true);
              }}
            />
          )}
          <DrawnLater>
            {search.isSlow || (props.isLoading && products.length === 0) ? (
              <AtomSkeletonLoader type="list" length={height / 100} />
            ) : products.length > 0 ? (
              <ProductResults products={products} searchText={text} onPick={props.onPick} hasFloatingButton={!text} />
            ) : (
              <ScrollView contentContainerStyle={styles.filling} keyboardShouldPersistTaps="handled" {...dragToDismiss}>
                {failed ? (
                  <MoleculeTryAgain onTryAgain={search.searchAgain} />
                ) : text && suggestions.length > 0 ? (
                  <TextChoices heading={ovStrings.dashboard.did_you_mean} texts={suggestions} onPick={search.searchName} />
                ) : isAnswered ? (
                  <MoleculeEmptyList text={ovStrings.bills.no_product_found} icon={Package} />
                ) : (
                  !text && <SearchHint text="Type a product’s name, or scan its barcode" />
                )}
                {/* Last, or it would pass for what was found. */}
                {props.children}
              </ScrollView>
            )}
          </DrawnLater>
        </View>
        {canCreate && !search.isSlow ? (
          <CreateRow name={newName} action={ovStrings.bills.click_to_add_new} onPress={() => props.onCreate(newName)} />
        ) : null}
      </MoleculeScreen>
      <AppScanQr
        inWindow
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        scannerTitle={ovStrings.dashboard.scan_barcode}
        showHeaderLeft
        autoClose
        onScanned={({ data }) => {
          // Called before the lookup starts, so the caller knows of the scan before any result can
          // arrive. A code typed in the scanner goes straight to searchCode without this call.
          props.onScanned?.();
          search.searchCode(data);
        }}
        onTypeComplete={search.searchCode}
      />
    </>
  );
}

/**
 * With flexGrow a short message can fill the whole height, while longer children still scroll.
 */
const styles = StyleSheet.create({
  content: { flex: 1 },
  filling: { flexGrow: 1 },
});
