/*
 * Searches the catalogue for a product to put in the place of an existing one, starting from the
 * text the caller gives. Each answer is read into products, suggestions and whether a new product
 * may be created, and the drawer draws one of four states from it: loading, failed, results, or
 * suggestions. A picked product goes straight to the owner. A created one does not: its name is
 * searched, and the user picks it from the results.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { searchMedicines } from '@/api/medicines';
import { AtomLoader } from '@/components/AtomLoader';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { DrawnLater } from '@/components/RowList';
import { CreateRow } from '@/components/search/CreateRow';
import { SearchBand } from '@/components/search/SearchBand';
import { TextChoices } from '@/components/search/TextChoices';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { dragToDismiss } from '@/platform/dragToDismiss';

import { AddProductDrawer } from './AddProductDrawer';
import { ProductResults } from './search/ProductResults';
import { readFound } from './search/productSearch';
import type { Product } from './types';

/**
 * While it is not visible nothing is mounted, so each opening starts with a new search and the
 * given text.
 */
type Props = {
  visible?: boolean;
  /** The record whose product is to be replaced. */
  existing_medicine_details: Product;
  search_text?: string;
  /** The modal stays until its owner closes it. */
  onPress: (product: Product) => void;
  onClose: () => void;
};

/** Finds the product that takes the place of another one. */
export const ProductModal = ({ visible, ...props }: Props) => (visible ? <ReplacementSearch {...props} /> : null);

function ReplacementSearch({ existing_medicine_details: existing, search_text = '', onPress, onClose }: Props) {
  const { searchText, search, shown, isAnswered, isSlow, ...field } = usePickerSearch(
    (text) => searchMedicines({ search_text: text }),
    { firstText: search_text },
  );
  // The drawer for a new product lies over this one, so the search and its text are still there
  // when it closes.
  const [isCreating, setIsCreating] = useState(false);

  const found = readFound(shown.data);
  // A product cannot replace itself. If it is the only one found, the list counts as empty and the
  // suggestions are shown instead, if there are any.
  const others = found.products.filter(({ medicine_id }) => medicine_id !== existing.medicine_id);
  // The same title-cased name is shown in the row that offers to create it and is handed to the
  // drawer that does.
  const newName = toTitleCase(searchText);
  return (
    <MoleculeBottomDrawer
      isModalVisible
      isFullHeight
      hasOwnScroll
      modalTitle={`Replace "${existing.medicine_name ?? ''}"`}
      onCloseModal={onClose}
      footer={
        isAnswered && found.canCreate && !isSlow ? (
          <CreateRow name={newName} action={ovStrings.bills.click_to_add_new} onPress={() => setIsCreating(true)} />
        ) : null
      }
    >
      <SearchBand placeholder="eg. Dolo" autoFocus value={searchText} onChangeText={field.onChangeText} onTypeComplete={search} />
      <DrawnLater>
        {isSlow ? (
          <View style={styles.rest}>
            <AtomLoader />
          </View>
        ) : shown.hasFailed ? (
          <MoleculeTryAgain onTryAgain={field.searchAgain} />
        ) : others.length > 0 ? (
          <ProductResults products={others} searchText={searchText} onPick={onPress} />
        ) : (
          <ScrollView style={styles.rest} keyboardShouldPersistTaps="handled" {...dragToDismiss}>
            {searchText && found.suggestions.length > 0 ? (
              <TextChoices heading={ovStrings.dashboard.did_you_mean} texts={found.suggestions} onPick={search} />
            ) : null}
          </ScrollView>
        )}
      </DrawnLater>
      <AddProductDrawer
        visible={isCreating}
        selectedProduct={{ medicine_name: newName }}
        onClose={() => setIsCreating(false)}
        // Going on from here would lose the record whose product is being replaced.
        onProductAdded={({ medicine_name }) => {
          setIsCreating(false);
          // The new product is looked up by the name it was saved under, which may differ from the
          // typed one. Without a name the current text is searched again, so the list is fresh in
          // both cases.
          search(medicine_name ?? searchText);
        }}
      />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  rest: { flex: 1 },
});
