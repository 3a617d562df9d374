import { StyleSheet } from 'react-native';

import { RowList } from '@/components/RowList';

import { SearchProductItem } from '../SearchProductItem';
import type { Product } from '../types';

type Props = {
  products: Product[];
  searchText: string;
  onPick: (product: Product) => void;
  /** The scan button stands over the list's end: the last row can be scrolled out from under it. */
  hasFloatingButton?: boolean;
};

/** What a search has found, as rows to pick from. */
export const ProductResults = ({ products, searchText, onPick, hasFloatingButton }: Props) => (
  <RowList
    data={products}
    // A code can find several batches of one product.
    keyExtractor={(product, index) => `${index} ${product.medicine_id}`}
    renderItem={({ item, index }) => (
      <SearchProductItem
        item={item}
        textToHighlight={searchText}
        last={index === products.length - 1}
        onPress={() => onPick(item)}
      />
    )}
    style={styles.list}
    contentContainerStyle={hasFloatingButton && styles.aboveButton}
  />
);

const styles = StyleSheet.create({
  list: { flex: 1 },
  aboveButton: { paddingBottom: 88 },
});
