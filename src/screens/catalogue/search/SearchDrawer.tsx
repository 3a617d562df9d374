/*
 * Lays out a drawer with a search field over a list, and leaves both the searching and the look of
 * a row to its caller. Finished typing goes out through onSearch, and the answer comes back as new
 * rows or as isLoading, for nothing is filtered or kept here.
 */
import type { ComponentProps, ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomSnackbar, type AtomSnackbarProps } from '@/components/AtomSnackbar';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { useDrawArea } from '@/core/hooks/useDrawArea';

import { SearchBand } from './SearchBand';

/**
 * Visibility is left out because the drawer is open for as long as it is mounted; the caller
 * closes it by no longer rendering it.
 */
type Props<Row> = Omit<DrawerProps, 'isModalVisible'> & {
  placeholder: string;
  autoFocus?: boolean;
  onSearch: (text: string) => void;
  /** Whatever else this drawer's search field needs. */
  searchField?: ComponentProps<typeof SearchBand>;
  rows?: Row[];
  /**
   * Must differ between rows, as it becomes the list's key.
   */
  keyOf: (row: Row) => string | number;
  renderRow: (row: Row) => ReactElement;
  /** Shown in place of rows, unless it is left out. */
  emptyText?: string;
  /** A picture of what is missing. */
  emptyIcon?: LucideIcon;
  /** Placeholders stand in for the rows. */
  isLoading: boolean;
  snackbar: AtomSnackbarProps;
};

/** A drawer in which one entry of a long list is searched and picked. */
export function SearchDrawer<Row>(props: Props<Row>) {
  // What remains after both steps goes to the bottom drawer, so a new member of Props has to be
  // taken out here as well.
  const { placeholder, autoFocus, onSearch, searchField, isLoading, snackbar, ...others } = props;
  const { rows, keyOf, renderRow, emptyText, emptyIcon, ...drawer } = others;
  const { height } = useDrawArea();
  // The searchField props are spread last and therefore win over placeholder, autoFocus and
  // onSearch.
  return (
    <MoleculeBottomDrawer isModalVisible hasOwnScroll {...drawer}>
      <SearchBand placeholder={placeholder} autoFocus={autoFocus} onTypeComplete={onSearch} {...searchField} />
      {isLoading ? (
        <AtomSkeletonLoader type="list" length={height / 100} />
      ) : (
        <FlatList
          data={rows}
          keyExtractor={(row) => String(keyOf(row))}
          renderItem={({ item }) => renderRow(item)}
          ListEmptyComponent={emptyText ? <MoleculeEmptyList text={emptyText} icon={emptyIcon} /> : null}
          style={styles.list}
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
        />
      )}
      <AtomSnackbar {...snackbar} />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1 },
});
