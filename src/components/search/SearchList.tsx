import { useState, type ComponentProps, type ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Plus from 'lucide-react-native/icons/plus';

import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { DrawnLater, RowList } from '@/components/RowList';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import type { PickerSearch } from '@/core/hooks/usePickerSearch';
import { textGrowth } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';

import { SearchBand } from './SearchBand';
import { SearchHint } from './SearchHint';

// For picking one out of many. `SearchDrawer` is the same as a drawer, `SearchBand` the field alone; `createRow` offers a new
// entry. `DrawerSearchCustomer`, `ScrSearchDistributor` and `ScrSearchDoctor` pick people.

export type SearchListProps<Row> = {
  /** From `usePickerSearch`. */
  search: PickerSearch;
  placeholder?: string;
  autoFocus?: boolean;
  /** Whatever else this search field needs. */
  searchField?: ComponentProps<typeof SearchBand>;
  /** Scrolls with the rows. */
  header?: ReactElement | null;
  rows?: Row[];
  keyOf: (row: Row) => string | number;
  renderRow: (row: Row) => ReactElement;
  /** Says that nothing was found, once the text in the field has been searched. */
  emptyText?: string;
  /** Says that there is nothing to choose from, before anything has been typed. */
  textWithoutEntries?: string;
  /** What can be typed, where the list is empty before anything was, and no button says what else to do. */
  hint?: string;
  /** A picture of what is missing. */
  emptyIcon?: LucideIcon;
  /** A button floats over the end of the list, which leaves room for it. */
  hasFloatingButton?: boolean;
  /** The usual one, which adds what is missing. */
  add?: { text: string; onPress: () => void };
  /** A `CreateRow` for what was not found. Like `emptyText` it waits until the text in the field has been searched. */
  createRow?: ReactElement | null;
};

const BUTTON_ROOM = 88;
const TWO_ROWS = 144 * textGrowth;

/** A search field over what it finds, which comes in one piece. */
export function SearchList<Row>(props: SearchListProps<Row>) {
  const { search, rows, keyOf, renderRow } = props;
  const emptyText = search.searchText === '' ? rows && props.textWithoutEntries : search.isAnswered && props.emptyText;
  const { height } = useDrawArea();
  const [room, setRoom] = useState(height);
  // Keyboard and large letters can leave room for a row or two, and the button would lie over what was found: then it
  // follows the rows.
  const isCrowded = Boolean(rows?.length) && room < TWO_ROWS + BUTTON_ROOM;
  const addButton =
    props.add && !search.isSlow ? (
      <MoleculeCollapseButton
        ButtonImage={<Plus size={24} color={themeColors.light} />}
        button_text={props.add.text}
        onPress={props.add.onPress}
        button_styles={[styles.add, isCrowded && styles.afterRows]}
      />
    ) : undefined;
  return (
    <>
      <SearchBand
        placeholder={props.placeholder}
        autoFocus={props.autoFocus}
        value={search.searchText}
        onChangeText={search.onChangeText}
        onTypeComplete={search.search}
        {...props.searchField}
      />
      {isCrowded ? null : addButton}
      <DrawnLater>
        {search.isSlow ? (
          <AtomSkeletonLoader type="list" length={height / 100} />
        ) : (
          <RowList
            data={rows}
            keyExtractor={(row) => String(keyOf(row))}
            renderItem={({ item }) => renderRow(item)}
            ListHeaderComponent={props.header}
            ListEmptyComponent={
              search.shown.hasFailed ? (
                <MoleculeTryAgain onTryAgain={search.searchAgain} />
              ) : emptyText ? (
                <MoleculeEmptyList text={emptyText} icon={props.emptyIcon} />
              ) : search.searchText === '' && !props.add && Boolean(rows) !== Boolean(search.waitsForTyping) ? (
                <SearchHint text={props.hint ?? 'Type a part of the name'} />
              ) : null
            }
            ListFooterComponent={isCrowded ? addButton : undefined}
            onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
            style={styles.list}
            contentContainerStyle={[
              styles.content,
              (props.hasFloatingButton || (props.add && !isCrowded)) && styles.roomForButton,
            ]}
          />
        )}
      </DrawnLater>
      {search.isAnswered && !search.isSlow ? props.createRow : null}
    </>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1 },
  roomForButton: { paddingBottom: BUTTON_ROOM },
  add: { right: 'auto', alignSelf: 'center' },
  afterRows: { position: 'relative', bottom: 0, marginVertical: 16 },
});
