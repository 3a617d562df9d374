import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';

import { searchBatchesByMedicine, type FoundBatch } from '@/api/stock';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { SearchDrawer } from '@/components/search/SearchDrawer';
import { useSnackbar } from '@/components/useSnackbar';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

import { CardSearchBatches } from './CardSearchBatches';

type Props = {
  visible?: boolean;
  /** Accepted for its callers: the drawer always lies over the dimmed screen. */
  transparent?: boolean;
  medicine_id?: Identifier;
  medicine_name?: string;
  /** The batch number typed so far. */
  search_text?: string;
  /** Gets a batch of the product, or a new number alone. */
  onBatchSelected: (batch: FoundBatch & { is_new_batch: boolean }) => void;
  onClose: () => void;
};

/** Picks one of a product's batches by its number, or starts a new one. */
export const SearchBatchesDrawer = ({ visible, ...props }: Props) => (visible ? <BatchSearch {...props} /> : null);

function BatchSearch({ medicine_id, medicine_name, search_text = '', onBatchSelected, onClose }: Props) {
  const business = useAppSelector((state) => state.business.business);
  const { snackbar, showFailure } = useSnackbar();
  const { isSlow, ask } = useNewestReply();
  const [typedText, setTypedText] = useState(search_text);
  const [searchText, setSearchText] = useState(search_text);
  // A text and what was found for it belong together.
  const [found, setFound] = useState<{ text: string; batches?: FoundBatch[] }>({ text: '' });

  const search = useEffectEvent(() => {
    void ask(searchBatchesByMedicine({ search_text: searchText, medicine_id }), ({ data, statusCode, message }) => {
      if (statusCode === 200) {
        setFound((old) => ({ text: searchText, batches: data.batches ?? old.batches }));
      } else if (message) {
        setFound({ text: searchText });
        showFailure(message);
      }
    });
  });
  useEffect(() => search(), [searchText]);

  const pick = (batch: FoundBatch, is_new_batch: boolean) => {
    onBatchSelected({ ...batch, is_new_batch });
    onClose();
  };
  const newNumber = typedText.trim();
  return (
    <SearchDrawer
      isFullHeight
      disableTouchOutsideToClose
      modalTitle={`Search Batches for ${medicine_name ?? ''}`}
      onCloseModal={onClose}
      placeholder="Search Stock Batches"
      autoFocus
      onSearch={(text) => setSearchText(text.toUpperCase())}
      searchField={{
        value: searchText,
        isCapitalizedInput: true,
        onChangeText: (text) => setTypedText(text.toUpperCase()),
      }}
      isLoading={isSlow}
      snackbar={snackbar}
      emptyText={found.text && found.batches ? ovStrings.bills.no_batch_found : undefined}
      rows={found.batches}
      keyOf={(batch) => batch.batch_id ?? batch.batch_no ?? ''}
      renderRow={(batch) => (
        <CardSearchBatches
          batch_details={batch}
          business={business}
          textToHighlight={found.text}
          onPress={() => pick(batch, false)}
        />
      )}
      // Follows every letter: who has typed a new number need not wait for the search.
      footer={
        newNumber ? (
          <AtomPressable onPress={() => pick({ batch_no: newNumber }, true)} style={styles.create}>
            <AtomText text={`Create Batch '${newNumber}'`} ellipsis fontProperty={createFont} customStyles={styles.text} />
            <Plus size={24} color={themeColors.secondary} />
          </AtomPressable>
        ) : null
      }
    />
  );
}

const createFont = { fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } } as const;

const styles = StyleSheet.create({
  create: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray5,
    backgroundColor: themeColors.light,
  },
  text: { flex: 1 },
});
