/*
 * Lists the imported rows as cards and connects their presses to the mapping that owns the rows.
 * Selecting and removing go straight to the mapping. Searching and creating first tell it which
 * row is meant, then open the search screen or the drawer for a new product. The list's ref
 * belongs to the mapping as well, so scrolling can be started from there.
 */
import { useState, type ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';

import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLatest } from '@/core/hooks/useLatest';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { RootStack, UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { AddProductDrawer } from '@/screens/catalogue';

import { CardImportCsv, type CardActions } from './CardImportCsv';
import type { ImportRow } from './importRow';
import type { Mapping } from './useMapping';

type Props = {
  mapping: Mapping;
  /** The import's route, to which a searched or created product comes back. */
  fromScreen: RouteName;
  head: ReactElement;
};

/** A card for each imported product. Of 300 it draws those near the window. */
export function MappingList({ mapping, fromScreen, head }: Props) {
  const { rows, listRef } = mapping;
  // The row a product is being created for; while it is set, the drawer is open.
  const [createdFor, setCreatedFor] = useState<ImportRow>();

  // A ref to the newest handlers, so the cards need not be drawn again when these change.
  const actions = useLatest<CardActions>({
    onProductSelected: mapping.selectProduct,
    onRemoveCurrentProduct: mapping.removeRow,
    onSearch: (row) => {
      // Comes before the navigation: the search screen is given the route and a search text but
      // not the row, so the mapping has to know it by then.
      mapping.lookFor(row);
      navigateToStackThenPage(RootStack.PurchaseStack, UniversalSearchScreens.ScrSearchProduct, false, {
        fromScreen,
        ...(row.main_mapping && { searchText: row.main_mapping.label }),
      });
    },
    onCreateNew: (row) => {
      mapping.lookFor(row);
      setCreatedFor(row);
    },
  });

  return (
    <>
      <FlatList
        ref={listRef}
        style={styles.list}
        data={rows}
        // Names repeat themselves.
        keyExtractor={({ key }) => String(key)}
        renderItem={({ item, index }) => <CardImportCsv productInfo={item} index={index} actions={actions} />}
        ListHeaderComponent={head}
        ListEmptyComponent={
          mapping.failure ? <MoleculeTryAgain message={mapping.failure} onTryAgain={mapping.loadAgain} /> : null
        }
        initialNumToRender={4}
        maxToRenderPerBatch={2}
        updateCellsBatchingPeriod={20}
        windowSize={5}
        removeClippedSubviews={false}
        // Its card has not been drawn yet: go near, and try again from there.
        onScrollToIndexFailed={({ index, averageItemLength }) => {
          // An estimate from the average height so far: index 40 at 250 each goes to offset 10000.
          // The second try, 100 ms later, gives the cards there time to be drawn and measured.
          // `?.` covers a list that is gone by then.
          listRef.current?.scrollToOffset({ offset: averageItemLength * index, animated: false });
          setTimeout(() => listRef.current?.scrollToIndex({ index, animated: false }), 100);
        }}
      />
      {createdFor && (
        <AddProductDrawer
          visible
          selectedProduct={{
            req_med_name: createdFor.csv_medicine_name,
            req_med_primary_pack: createdFor.batch_primary_pack || undefined,
            req_med_mrp: createdFor.batch_mrp,
          }}
          primaryScreen={fromScreen}
          onClose={() => setCreatedFor(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
