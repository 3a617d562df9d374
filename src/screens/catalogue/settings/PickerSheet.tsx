/*
 * Shows a searchable list with radio marks, for any kind of row. Typed text goes to
 * usePickerSearch, which calls load and keeps the last reply; rowsOf turns that into rows, and
 * idOf and nameOf give each its key and label. The sheet's inner part is mounted only while
 * visible, so closing drops text, reply and mark, and opening searches from the empty text again.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import type { APIResponse } from '@/api/fetchAPI';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useSnackbar } from '@/components/useSnackbar';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import type { Identifier } from '@/store/types';

import { SearchDrawer } from '../search/SearchDrawer';
import { usePickerSearch } from '../search/usePickerSearch';

export type PickerProps<Row> = {
  visible?: boolean;
  /** Accepted for its callers: the sheet always lies over the dimmed screen. */
  transparent?: boolean;
  /** Gets the picked row whole. The sheet stays until its owner hides it. */
  onPress: (row: Row) => void;
  onClose: () => void;
};

type Props<Row, Data> = PickerProps<Row> & {
  title: string;
  placeholder: string;
  load: (search_text: string) => Promise<APIResponse<Data>>;
  /**
   * Gets an empty object before the first reply. After a failure it gets the data found before,
   * with hasFailed true.
   */
  rowsOf: (data: Partial<Data>, hasFailed: boolean) => Row[] | undefined;
  idOf: (row: Row) => Identifier;
  nameOf: (row: Row) => string;
  /**
   * Keeps the failure message off the screen; rowsOf still learns of the failure through
   * hasFailed.
   */
  isSilent?: boolean;
};

/**
 * Taken off nine tenths of the drawing height: of 800 the content gets 720 - 56 = 664.
 */
const HEADER_HEIGHT = 56;

/** Searches one of the catalogue's lists for a setting of the product. */
export const PickerSheet = <Row, Data extends object>({ visible, ...props }: Props<Row, Data>) =>
  visible ? <OpenSheet {...props} /> : null;

function OpenSheet<Row, Data extends object>(props: Props<Row, Data>) {
  const { load, rowsOf, idOf, nameOf, isSilent, onPress } = props;
  const { height } = useDrawArea();
  const { snackbar, showFailure } = useSnackbar();
  const { setSearchText, shown, isSlow } = usePickerSearch(load, (message) => !isSilent && showFailure(message));
  // The id and not the row is kept, so the mark holds when a new search brings the same row as a
  // new object. Nothing is marked at first, as the sheet is not told the current setting.
  const [picked, setPicked] = useState<Identifier>();
  return (
    <SearchDrawer
      modalTitle={props.title}
      closeButtonText={ovStrings.stock.dismiss}
      onCloseModal={props.onClose}
      childContainerStyles={{ height: 0.9 * height - HEADER_HEIGHT }}
      placeholder={props.placeholder}
      onSearch={setSearchText}
      isLoading={isSlow}
      snackbar={snackbar}
      rows={rowsOf(shown.data, shown.hasFailed)}
      keyOf={idOf}
      renderRow={(row) => (
        <MoleculeCheckboxGroup
          isRadio
          isChecked={idOf(row) === picked}
          inpLabel={nameOf(row)}
          containerStyles={styles.row}
          onPress={() => {
            setPicked(idOf(row));
            onPress(row);
          }}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: { padding: 16, borderRadius: 0, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
});
