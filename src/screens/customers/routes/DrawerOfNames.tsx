/*
 * Searches a list of names and lets the user pick, delete, edit or create one, while the caller
 * supplies the requests and the functions that read a row. Opening, typing, a retry, a deletion
 * and a closed editor all lead to `search`, whose reply puts rows or a failure into `found`.
 * `removed` holds the row that awaits a confirmation, and `editor` decides whether the list or the
 * editor is on view. Changes are not patched into the rows: the list is asked again with the
 * current text.
 */
import { useEffect, useEffectEvent, useState, type ReactElement } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import type { APIResponse } from '@/api/fetchAPI';
import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { listLine } from '@/components/lists/listRow';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { SearchBand } from '@/components/search/SearchBand';
import { SearchHint } from '@/components/search/SearchHint';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { dragToDismiss } from '@/platform/dragToDismiss';

type Props<Row> = DrawerProps & {
  searchTitle: string;
  placeholder: string;
  autoFocus?: boolean;
  isCapitalizedInput?: boolean;
  /**
   * Gets the text as typed, and an empty one at the opening. A status other than 200 counts as a
   * failure.
   */
  load: (search_text: string) => Promise<APIResponse<Row[]>>;
  /** What the list shows when nothing was found for a text. */
  whenNoneFound?: (searchText: string) => Row[];
  /**
   * Called only after the user has confirmed. With a status other than 200 the row counts as not
   * removed.
   */
  remove: (row: Row) => Promise<APIResponse<object>>;
  removeQuestion: string;
  /** It is gone: whoever has picked it before has to let go of it. */
  onRemoved?: (row: Row) => void;
  /**
   * Becomes the key of the list item, so it has to differ between rows and stay the same for a row
   * from one reply to the next.
   */
  keyOf: (row: Row) => string;
  nameOf: (row: Row) => string | undefined;
  detailOf?: (row: Row) => string | undefined;
  isNew?: (row: Row) => boolean | undefined;
  /**
   * A pick does not close the drawer; whoever owns it decides that.
   */
  onPick: (row: Row) => void;
  createTitle: string;
  /** Beside the button for a new one, while one is picked. */
  takeOff?: { title: string; onPress: () => void };
  /** The drawer that edits a row, or creates one. */
  renderEditor: (row: Row | undefined, onClose: () => void) => ReactElement;
};

/** A short list of the business's own names, to pick from and to keep. It loads when its owner opens, hidden or not. */
export function DrawerOfNames<Row extends object>(props: Props<Row>) {
  const { load, remove, keyOf, onPick, renderEditor, isModalVisible, onCloseModal } = props;
  const { height } = useDrawArea();
  const { isSlow, ask } = useNewestReply();
  const [searchText, setSearchText] = useState('');
  // `rows` is undefined until the first good reply. That sets "not loaded yet" apart from an empty
  // list, and only the latter shows the hint that nothing was found.
  const [found, setFound] = useState<{ rows?: Row[]; failure?: string }>({});
  // Null is no editor, `{}` an editor for a new row, and `{ row }` one for that row. The wrapping
  // object is needed because a bare undefined could not tell the first two apart.
  const [editor, setEditor] = useState<{ row?: Row } | null>(null);
  const [removed, setRemoved] = useState<Row | null>(null);

  // The text comes as an argument and is not read from `searchText`: while the user types, the new
  // state is visible only in the next render, and the request would lag one character behind.
  const search = (text: string) =>
    void ask(load(text), ({ data, statusCode, message }) => {
      // The former rows are kept, but the retry message is drawn in their place as long as
      // `failure` is set.
      if (statusCode !== 200) return setFound((old) => ({ ...old, failure: message || 'Something went wrong' }));
      // Without any the reply has no list.
      const rows = Array.isArray(data) ? (data as Row[]) : [];
      // The whole object is replaced, which also drops a former failure. `whenNoneFound` is asked
      // only about an empty list: an area search for "North" without a hit can so show one row
      // made of that text.
      setFound({ rows: rows.length > 0 ? rows : (props.whenNoneFound?.(text) ?? []) });
    });
  const searchAtOpening = useEffectEvent(() => search(''));
  // The effect event always sees the latest props and state, so the effect needs no dependencies
  // and runs at mount, not at each render.
  useEffect(() => searchAtOpening(), []);
  const searchAfterFailure = useEffectEvent(() => {
    if (found.failure) search(searchText);
  });
  // When the drawer comes into view, a list that had failed is asked again, perhaps one that
  // failed while it was still hidden. A loaded list is left alone, and at mount there is no
  // failure yet, so the first request is not doubled.
  useEffect(() => {
    if (isModalVisible) searchAfterFailure();
  }, [isModalVisible]);

  // The owner hears of the removal before the list is asked again. After a failure neither
  // happens, and the row stays.
  const [isRemoving, removeRow] = useBusy(async (row: Row) => {
    const { statusCode, message } = await remove(row);
    if (statusCode !== 200) return showFailure(message);
    props.onRemoved?.(row);
    search(searchText);
  });

  const create = { title: props.createTitle, onPress: () => setEditor({}) };
  // An icon has no text, so the label is what a screen reader says. The callers put the row's name
  // into it, as in "Delete North", to tell the rows' buttons apart.
  const iconButton = (label: string, Icon: typeof Pencil, onPress: () => void) => (
    <AtomPressable aria-label={label} onPress={onPress} style={styles.icon}>
      <Icon size={20} color={themeColors.secondary} />
    </AtomPressable>
  );
  const renderRow = (row: Row) => {
    const name = props.nameOf(row) ?? '';
    return (
      <View style={[styles.row, props.isNew?.(row) && { backgroundColor: themeColors.yellowLight }]}>
        <AtomPressable onPress={() => onPick(row)} style={styles.name}>
          <AtomText text={name} fontProperty={ROW_FONT} numberOfLines={2} />
          <AtomText text={props.detailOf?.(row)} theme="headline_5" ellipsis />
        </AtomPressable>
        {iconButton(`Delete ${name}`, Trash2, () => setRemoved(row))}
        {iconButton(`Edit ${name}`, Pencil, () => setEditor({ row }))}
      </View>
    );
  };

  // The list drawer hides while the editor is open, and both hide when the owner closes. Text,
  // rows and `editor` live in this component, not in the drawers, so they survive that: reopening
  // in the middle of an edit returns to the editor.
  return (
    <>
      <MoleculeBottomDrawer
        isModalVisible={isModalVisible && !editor}
        onCloseModal={onCloseModal}
        modalTitle={props.modalTitle}
        childContainerStyles={{ height: 0.65 * height }}
        footer={
          props.takeOff ? (
            <DrawerAnswers left={props.takeOff} right={create} />
          ) : (
            <View style={styles.create}>
              <AtomButton state="primary" {...create} />
            </View>
          )
        }
      >
        <SearchBand
          componentTitle={props.searchTitle}
          placeholder={props.placeholder}
          autoFocus={props.autoFocus}
          isCapitalizedInput={props.isCapitalizedInput}
          value={searchText}
          onChangeText={(text) => {
            setSearchText(text);
            search(text);
          }}
        />
        {isSlow || isRemoving ? (
          <AtomSkeletonLoader type="list" length={4} />
        ) : found.failure ? (
          <MoleculeTryAgain message={found.failure} onTryAgain={() => search(searchText)} />
        ) : (
          <FlatList
            data={found.rows}
            keyExtractor={keyOf}
            renderItem={({ item }) => renderRow(item)}
            ListEmptyComponent={found.rows && <SearchHint text={`None found: “${props.createTitle}” adds one`} />}
            keyboardShouldPersistTaps="handled"
            {...dragToDismiss}
          />
        )}
        {removed ? (
          <MoleculeConfirmationDrawer
            isModalVisible
            confirmationDescription={props.removeQuestion}
            onCloseModal={() => setRemoved(null)}
            onDelete={() => {
              // The question closes before the request starts. `removed` still holds the row on
              // the next line, since setting state does not change the constant of this render.
              setRemoved(null);
              removeRow(removed);
            }}
          />
        ) : null}
      </MoleculeBottomDrawer>
      {isModalVisible && editor
        ? renderEditor(editor.row, () => {
            // The editor calls this after a save and after a cancel alike, so the list is asked
            // again in both cases.
            setEditor(null);
            search(searchText);
          })
        : null}
    </>
  );
}

const styles = StyleSheet.create({
  row: { ...listLine, minHeight: 56, gap: 24, paddingVertical: 0, backgroundColor: themeColors.light },
  name: { flex: 1, minHeight: 48, justifyContent: 'center', paddingVertical: 8 },
  icon: { borderRadius: 4 },
  create: { padding: 16 },
});
