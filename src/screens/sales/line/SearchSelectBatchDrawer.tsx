/*
 * Lets the user pick another batch for a line, search the list by batch number, or correct and add
 * batches. BatchChoice loads the batches on opening, filters them on the device, and hands a
 * picked one to the owner along with the full list. A saved edit loads the list again and reports
 * it through onBatchesChanged, so that the line and the drawer agree. The search text, the editor
 * and the loaded list live as long as the drawer is visible.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import { getStockBatches, type StockBatch } from '@/api/stock';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { DrawerDiscountInfo } from '@/components/bill/DrawerDiscountInfo';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { MoleculeWindow } from '@/components/MoleculeWindow';
import { SearchBand } from '@/components/search/SearchBand';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ifAllowed } from '@/core/refusals';
import type { LineContext } from '@/core/sales/lineContext';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { dragToDismiss } from '@/platform/dragToDismiss';
import { AddBatchDrawer } from '@/screens/catalogue';
import { CardStockBatches } from '@/screens/stock';
import { Mode } from '@/store/modes';

import { InfoMark } from './InfoMark';
import type { LineForm } from './saleLine';
import { batchesQuery } from './useSaleLine';

type Props = {
  /**
   * While this is not set BatchChoice is not mounted, so each opening starts with a new load and
   * an empty search.
   */
  visible?: boolean;
  /** The line that is to be billed from another batch. */
  product: LineForm;
  context: LineContext;
  /** Also gets all batches of the list. */
  onBatchSelected: (batch: StockBatch, batches: StockBatch[]) => void;
  /** A batch was corrected or added here. */
  onBatchesChanged: (batches: StockBatch[]) => void;
  onClose: () => void;
};

/**
 * The batch has the type of a line because the form gets the product's fields along with those of
 * the batch.
 */
type Editor = { mode: Mode; batch: LineForm };

/** Finds another batch of the product for a line of the bill, or makes one. */
export const SearchSelectBatchDrawer = ({ visible, ...props }: Props) => (visible ? <BatchChoice {...props} /> : null);

function BatchChoice({ product, context, onClose, ...owner }: Props) {
  const { height } = useDrawArea();
  const { isSlow, ask } = useNewestReply();
  // Undefined until the first good reply; an empty array means that the product has no batches to
  // list.
  const [loaded, setLoaded] = useState<StockBatch[]>();
  const [failure, setFailure] = useState<string>();
  const [wanted, setWanted] = useState('');
  const [editor, setEditor] = useState<Editor>();
  const [isExplaining, setIsExplaining] = useState(false);
  const { show_zero_qty_batches } = context.settings;

  // isChange is true only after a save in the editor. The first load and a new try leave the line
  // alone.
  const load = (isChange = false) => {
    // Without a stock_id there is nothing to ask for, and the list then says that no batch was
    // found.
    if (!product.stock_id) return;
    const request = getStockBatches({ ...batchesQuery(product), show_zero_qty_batches });
    void ask(request, ({ statusCode, data, message }) => {
      // A good reply clears the last failure. After a bad one the loaded batches are kept, but the
      // failure is shown in their place.
      setFailure(statusCode === 200 ? undefined : message);
      if (statusCode !== 200) return;
      const { batches = [] } = data;
      setLoaded(batches);
      // A new batch shows whatever was searched before.
      setWanted('');
      // Comes after the check of the status, so the owner never gets a list from a failed reply.
      if (isChange) owner.onBatchesChanged(batches);
    });
  };
  const start = useEffectEvent(() => load());
  // The setting is part of the query, so a change of it needs a new list. Other props do not start
  // a load.
  useEffect(() => start(), [show_zero_qty_batches]);
  // void makes the effect return undefined; React would otherwise get the promise where it expects
  // a cleanup function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_ChangeSelectedBatch_Landed), []);

  const pick = (batch: StockBatch) => {
    // Rows exist only once there is a list, so this mainly assures the type of what is handed
    // over.
    if (!loaded) return;
    void trackMarketingEvent(MarketingEvent.Sale_ChangeSelectedBatch_Selected);
    // The owner gets the whole list, not the rows left by the search.
    owner.onBatchSelected(batch, loaded);
  };
  // Editing and adding share this one check of the right 'stock_edit'.
  const openEditor = ifAllowed('stock_edit', setEditor);
  // The batch is spread last, so its values win over those of the line, which may belong to
  // another batch.
  const edit = (batch: StockBatch) => openEditor({ mode: Mode.edit, batch: { ...product, ...batch } });
  // The form starts from the line, but without what identifies the batch billed so far and without
  // its stock. Other fields, such as the MRP, stay as a start.
  const add = () =>
    openEditor({
      mode: Mode.add,
      batch: {
        ...product,
        batch_id: undefined,
        number_of_packs: undefined,
        loose_units: undefined,
        batch_no: undefined,
        batch_expiry_date: undefined,
      },
    });

  // The case of letters does not count: 'b1' finds 'AB12'. Before the first reply this stays
  // undefined, which keeps the empty notice from showing too early.
  const batches = loaded?.filter(({ batch_no = '' }) => batch_no.toLowerCase().includes(wanted.toLowerCase()));
  // The checkbox in the strip only shows the setting and cannot be pressed here; the mark beside
  // it explains it. Below the search a slow load comes first, then a failure, then the list.
  return (
    <>
      <MoleculeWindow
        title={ovStrings.bills.change_batch}
        onClose={onClose}
        bottomButton={{ title: 'Add Batch', onPress: add }}
        bottomStrip={
          <View style={styles.strip}>
            <View
              role="checkbox"
              aria-checked={show_zero_qty_batches === true}
              aria-disabled
              aria-label="Showing Zero Qty Batches"
              style={styles.setting}
            >
              <CheckboxInRow isChecked={show_zero_qty_batches} isDisabled checkBoxCustomStyles={styles.box} />
              <AtomText text="Showing Zero Qty Batches" fontProperty={{ fontTheme: 'headline_4' }} />
            </View>
            <InfoMark label="About zero qty batches" onPress={() => setIsExplaining(true)} />
          </View>
        }
      >
        <SearchBand placeholder={ovStrings.bills.search_batch_placeholder} onTypeComplete={setWanted} />
        {isSlow ? (
          <AtomSkeletonLoader type="list" length={height / 100} />
        ) : failure !== undefined ? (
          <MoleculeTryAgain message={failure} onTryAgain={() => load()} />
        ) : (
          <FlatList
            data={batches}
            keyExtractor={({ batch_id }) => String(batch_id)}
            renderItem={({ item }) => <CardStockBatches data={item} onItemClicked={edit} onPress={() => pick(item)} />}
            ListEmptyComponent={
              batches || !product.stock_id ? <MoleculeEmptyList text={ovStrings.bills.no_batch_found} icon={Package} /> : null
            }
            style={styles.list}
            contentContainerStyle={styles.content}
            keyboardShouldPersistTaps="handled"
            {...dragToDismiss}
          />
        )}
      </MoleculeWindow>
      {editor && (
        <AddBatchDrawer
          visible
          batch_data={editor.batch}
          primaryMode={editor.mode}
          secondaryMode={Mode.add}
          baseScreen="ScrChangeBatch"
          onClose={(isSaved) => {
            setEditor(undefined);
            // Closing without a save changes nothing, so the list and the search stay as they are.
            if (isSaved) load(true);
          }}
        />
      )}
      <DrawerDiscountInfo type="zero_qty_batches" isModalVisible={isExplaining} onCloseModal={() => setIsExplaining(false)} />
    </>
  );
}

/**
 * flexGrow lets the content of a short or empty list fill the height, which gives the empty notice
 * the whole space.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1 },
  strip: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray,
  },
  setting: { flexDirection: 'row', alignItems: 'center' },
  box: { marginTop: 0, marginRight: 12 },
});
