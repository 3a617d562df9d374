import type { ComponentProps, ReactElement } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { useDrawArea } from '@/core/hooks/useDrawArea';

import { SearchBand } from './SearchBand';

export type SearchListProps<Row> = {
  placeholder?: string;
  autoFocus?: boolean;
  onSearch: (text: string) => void;
  /** Whatever else this search field needs. */
  searchField?: ComponentProps<typeof SearchBand>;
  rows?: Row[];
  keyOf: (row: Row) => string | number;
  renderRow: (row: Row) => ReactElement;
  /** Shown in place of rows, unless it is left out. */
  emptyText?: string;
  /** A picture of what is missing. */
  emptyIcon?: LucideIcon;
  /** Placeholders stand in for the rows. */
  isLoading: boolean;
};

/** A search field over what it finds, which comes in one piece. */
export function SearchList<Row>(props: SearchListProps<Row>) {
  const { keyOf, renderRow, emptyText } = props;
  const { height } = useDrawArea();
  return (
    <>
      <SearchBand
        placeholder={props.placeholder}
        autoFocus={props.autoFocus}
        onTypeComplete={props.onSearch}
        {...props.searchField}
      />
      {props.isLoading ? (
        <AtomSkeletonLoader type="list" length={height / 100} />
      ) : (
        <FlatList
          data={props.rows}
          keyExtractor={(row) => String(keyOf(row))}
          renderItem={({ item }) => renderRow(item)}
          ListEmptyComponent={emptyText ? <MoleculeEmptyList text={emptyText} icon={props.emptyIcon} /> : null}
          style={styles.list}
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1 },
});
