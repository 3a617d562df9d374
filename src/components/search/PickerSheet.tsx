import { useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { RadioRow } from '@/components/RadioRow';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import type { Identifier } from '@/store/types';

import { SearchDrawer } from './SearchDrawer';

export type PickerProps<Row> = {
  visible?: boolean;
  /** Gets the picked row whole. The sheet stays until its owner hides it. */
  onPress: (row: Row) => void;
  onClose: () => void;
};

type Props<Row, Data> = PickerProps<Row> & {
  title: string;
  placeholder: string;
  load: (search_text: string) => Promise<APIResponse<Data>>;
  rowsOf: (data: Partial<Data>, hasFailed: boolean) => Row[] | undefined;
  idOf: (row: Row) => Identifier;
  nameOf: (row: Row) => string;
  /** Of the row that is marked at first. */
  givenId?: Identifier;
  failuresAre?: NonNullable<Parameters<typeof usePickerSearch>[1]>['failuresAre'];
  /** Searches before it is first shown, and goes on with its last search when it is shown again. */
  isKept?: boolean;
};

const HEADER_HEIGHT = 56;

/** Searches a list of the back end for one entry, and marks the one picked before. */
export const PickerSheet = <Row, Data extends object>(props: Props<Row, Data>) =>
  props.visible || props.isKept ? <OpenSheet {...props} /> : null;

function OpenSheet<Row, Data extends object>(props: Props<Row, Data>) {
  const { load, rowsOf, idOf, nameOf, givenId, failuresAre, onPress } = props;
  const { height } = useDrawArea();
  const search = usePickerSearch(load, { failuresAre: props.visible ? failuresAre : 'silent' });
  const [marked, setMarked] = useState({ givenId, id: givenId });
  if (marked.givenId !== givenId) setMarked({ givenId, id: givenId });
  return (
    <SearchDrawer
      isModalVisible={Boolean(props.visible)}
      modalTitle={props.title}
      closeButtonText={ovStrings.stock.dismiss}
      onCloseModal={props.onClose}
      childContainerStyles={{ height: 0.9 * height - HEADER_HEIGHT }}
      placeholder={props.placeholder}
      search={search}
      rows={rowsOf(search.shown.data, search.shown.hasFailed)}
      keyOf={idOf}
      renderRow={(row) => (
        <RadioRow
          name={nameOf(row)}
          isChecked={idOf(row) === marked.id}
          onPress={() => {
            setMarked({ givenId, id: idOf(row) });
            onPress(row);
          }}
        />
      )}
    />
  );
}
