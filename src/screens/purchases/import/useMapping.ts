import { startTransition, useRef, useState } from 'react';
import type { FlatList } from 'react-native';

import { showFuzzyMappings, type ImportedProduct, type MappingCandidate } from '@/api/purchaseImport';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { showFailure } from '@/core/messages';
import { noteClosing } from '@/platform/doubleTap';

import { candidateOf, type ImportRow } from './importRow';

/** The imported products, and how each one is tied to a product of the catalogue. */
export function useMapping() {
  const [rows, setRows] = useState<ImportRow[]>([]);
  const [products, setProducts] = useState<ImportedProduct[]>([]);
  const [isLoading, setIsLoading] = useState(false);
  const [failure, setFailure] = useState<string>();
  /** The row for which a product is being searched or created, by its printed name. */
  const wantedFor = useRef<{ name?: string }>(null);
  const listRef = useRef<FlatList<ImportRow>>(null);
  const isStill = useReducedMotion();
  const { ask, forget } = useNewestReply();
  const showOwnFailure = useOwnFailure();

  // A removed row is still drawn for a moment, in which the mapping can be finished.
  const removed = useRef(new Set<ImportRow['key']>());
  const keptRows = () => rows.filter(({ key }) => !removed.current.has(key));

  const clear = () => {
    forget();
    wantedFor.current = null;
    removed.current.clear();
    setRows([]);
    setProducts([]);
    setIsLoading(false);
    setFailure(undefined);
  };

  const loadFuzzyMappings = (imported: ImportedProduct[]) => {
    clear();
    setProducts(imported);
    setIsLoading(true);
    void ask(showFuzzyMappings(imported), ({ statusCode, data, message }) => {
      if (statusCode === 200) {
        startTransition(() => {
          setIsLoading(false);
          setRows(imported.map((product, key) => ({ ...product, ...data[key], key })));
        });
      } else {
        setIsLoading(false);
        setFailure(message || 'Something went wrong');
        showOwnFailure(message);
      }
    });
  };

  const changeRow = (key: number | undefined, change: Partial<ImportRow>) =>
    setRows((old) => old.map((row) => (row.key === key ? { ...row, ...change } : row)));

  return {
    rows,
    keptRows,
    /** There is something to be mapped, though its rows may be removed or not loaded. */
    hasProducts: products.length > 0,
    isLoading,
    failure,
    loadFuzzyMappings,
    loadAgain: () => loadFuzzyMappings(products),
    clear,
    selectProduct: ({ key }: ImportRow, main_mapping: MappingCandidate) => changeRow(key, { main_mapping }),
    removeRow: ({ key }: ImportRow) => {
      // The next card moves up under the finger.
      noteClosing(false);
      removed.current.add(key);
      startTransition(() => setRows((old) => old.filter((row) => row.key !== key)));
    },
    lookFor: (row: ImportRow) => {
      wantedFor.current = { name: row.csv_medicine_name };
    },
    /** Of all rows with the same printed name. */
    onProductCreated: (product: Parameters<typeof candidateOf>[0]) => {
      const wanted = wantedFor.current;
      wantedFor.current = null;
      if (!wanted) return;
      const main_mapping = candidateOf(product);
      setRows((old) => old.map((row) => (row.csv_medicine_name === wanted.name ? { ...row, main_mapping } : row)));
    },
    listRef,
    /** Whether all is mapped; else it says what is not. */
    validatePurchase: () => {
      const kept = keptRows();
      if (kept.length === 0) {
        showFailure('No products were found in your invoice, Please Check Again');
        return false;
      }
      const unmapped = kept.findIndex(({ main_mapping }) => !main_mapping);
      if (unmapped < 0) return true;
      showFailure(`Medicine not selected for Row: ${unmapped + 1}`);
      listRef.current?.scrollToIndex({ index: unmapped, animated: !isStill });
      return false;
    },
  };
}

export type Mapping = ReturnType<typeof useMapping>;
