/*
 * Searches the batches of one product by number and hands the chosen one, or a new number, to the
 * owner with a flag that tells them apart. Everything typed is turned into capitals before it is
 * kept or searched. Either choice reports the batch first and then closes the drawer.
 */
import { searchBatchesByMedicine, type FoundBatch } from '@/api/stock';
import { CreateRow } from '@/components/search/CreateRow';
import { SearchDrawer } from '@/components/search/SearchDrawer';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

import { CardSearchBatches } from './CardSearchBatches';

type Props = {
  visible?: boolean;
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

function BatchSearch({ medicine_id, medicine_name, search_text, onBatchSelected, onClose }: Props) {
  const business = useAppSelector((state) => state.business.business);
  const search = usePickerSearch((text) => searchBatchesByMedicine({ search_text: text, medicine_id }), {
    firstText: search_text,
  });
  // The text comes from the same answer as the rows, so the highlighted part fits them even while
  // the user types on.
  const { text, data, hasFailed } = search.shown;

  // The flag is set after the spread, so it wins over any the batch may carry.
  const pick = (batch: FoundBatch, is_new_batch: boolean) => {
    onBatchSelected({ ...batch, is_new_batch });
    onClose();
  };
  // Spaces around the number are dropped, so " B12 " is offered as "B12", and spaces alone offer
  // nothing.
  const newNumber = search.searchText.trim();
  return (
    <SearchDrawer
      isFullHeight
      disableTouchOutsideToClose
      modalTitle={`Search Batches for ${medicine_name ?? ''}`}
      onCloseModal={onClose}
      search={search}
      placeholder="Search Stock Batches"
      autoFocus
      searchField={{
        isCapitalizedInput: true,
        // Both handlers need the capitals: this one for the text in the field, the next for the
        // text that is searched. Otherwise the new number and the search could differ in case.
        onChangeText: (typed) => search.onChangeText(typed.toUpperCase()),
        onTypeComplete: (typed) => search.search(typed.toUpperCase()),
      }}
      emptyText={ovStrings.bills.no_batch_found}
      hint="Type a batch number to find or add it"
      rows={hasFailed ? [] : data.batches}
      keyOf={(batch) => batch.batch_id ?? batch.batch_no ?? ''}
      renderRow={(batch) => (
        <CardSearchBatches batch_details={batch} business={business} textToHighlight={text} onPress={() => pick(batch, false)} />
      )}
      createRow={
        newNumber ? (
          <CreateRow isActionFirst action="Create Batch" name={newNumber} onPress={() => pick({ batch_no: newNumber }, true)} />
        ) : null
      }
    />
  );
}
