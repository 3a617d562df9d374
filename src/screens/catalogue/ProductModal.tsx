import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { searchMedicines } from '@/api/medicines';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomSnackbar } from '@/components/AtomSnackbar';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { CreateRow } from '@/components/search/CreateRow';
import { SearchBand } from '@/components/search/SearchBand';
import { TextChoices } from '@/components/search/TextChoices';
import { useSnackbar } from '@/components/useSnackbar';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';

import { AddProductDrawer } from './AddProductDrawer';
import { ProductResults } from './search/ProductResults';
import { readFound } from './search/productSearch';
import type { Product } from './types';

type Props = {
  visible?: boolean;
  /** The record whose product is to be replaced. */
  existing_medicine_details: Product;
  search_text?: string;
  /** The modal stays until its owner closes it. */
  onPress: (product: Product) => void;
  onClose: () => void;
  navigation?: object;
};

/** Finds the product that takes the place of another one. */
export const ProductModal = ({ visible, ...props }: Props) => (visible ? <ReplacementSearch {...props} /> : null);

function ReplacementSearch({ existing_medicine_details: existing, search_text = '', onPress, onClose }: Props) {
  // Every new object starts a search, also one for the same text.
  const [query, setQuery] = useState({ text: search_text, given: search_text });
  if (query.given !== search_text) setQuery({ text: search_text, given: search_text });
  const [found, setFound] = useState(readFound({}));
  const [isCreating, setIsCreating] = useState(false);
  const { snackbar, showFailure } = useSnackbar();
  const { isSlow, ask } = useNewestReply();

  const search = useEffectEvent(() => {
    void ask(searchMedicines({ search_text: query.text }), ({ data, statusCode, message }) => {
      if (statusCode === 200) {
        const reply = readFound(data);
        setFound({
          ...reply,
          products: reply.products.filter(({ medicine_id }) => medicine_id !== existing.medicine_id),
        });
      } else if (message) {
        setFound((old) => ({ ...old, products: [] }));
        showFailure(message);
      }
    });
  });
  useEffect(() => search(), [query]);

  const searchText = query.text;
  const searchFor = (text: string) => setQuery((old) => ({ ...old, text }));
  const newName = toTitleCase(searchText);
  return (
    <MoleculeBottomDrawer
      isModalVisible
      isFullHeight
      hasOwnScroll
      modalTitle={`Replace "${existing.medicine_name ?? ''}"`}
      onCloseModal={onClose}
      footer={
        searchText && found.canCreate ? (
          <CreateRow name={newName} action={ovStrings.bills.click_to_add_new} onPress={() => setIsCreating(true)} />
        ) : null
      }
    >
      <SearchBand
        placeholder="eg. Dolo"
        autoFocus
        value={searchText}
        onTypeComplete={(text) => {
          if (text !== searchText) searchFor(text);
        }}
      />
      {isSlow ? (
        <View style={styles.rest}>
          <AtomLoader />
        </View>
      ) : found.products.length > 0 ? (
        <ProductResults products={found.products} searchText={searchText} onPick={onPress} />
      ) : (
        <ScrollView style={styles.rest} keyboardShouldPersistTaps="handled" keyboardDismissMode="on-drag">
          {searchText && found.suggestions.length > 0 ? (
            <TextChoices heading={ovStrings.dashboard.did_you_mean} texts={found.suggestions} onPick={searchFor} />
          ) : null}
        </ScrollView>
      )}
      <AddProductDrawer
        visible={isCreating}
        selectedProduct={{ medicine_name: newName }}
        onClose={() => setIsCreating(false)}
        // Going on from here would lose the record whose product is being replaced.
        onProductAdded={({ medicine_name }) => {
          setIsCreating(false);
          searchFor(medicine_name ?? searchText);
        }}
      />
      <AtomSnackbar {...snackbar} />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  rest: { flex: 1 },
});
