/*
 * Searches compositions within the current business and reports the picked one, wrapped as
 * initialData. Picking does not close the drawer; that is left to the owner. While it is not
 * visible the search is not mounted, so each opening starts empty.
 */
import { getCompositions, type Composition } from '@/api/medicines';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchDrawer } from '@/components/search/SearchDrawer';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';

type Props = {
  visible?: boolean;
  onClose: () => void;
  /** The drawer stays until its owner closes it. */
  onItemSelected: (selected: { initialData: Composition }) => void;
};

/** Picks what a product is made of. */
export const SearchCompositionsDrawer = ({ visible, ...props }: Props) => (visible ? <CompositionSearch {...props} /> : null);

/**
 * It depends on being mounted only while visible: the typed text and the rows live in its search
 * hook and go when it is unmounted. Only the id and the name of a row are passed on, not its other
 * fields.
 */
function CompositionSearch({ onClose, onItemSelected }: Props) {
  const business_id = useAppSelector((state) => state.business.business.business_id);
  const search = usePickerSearch((search_text) => getCompositions({ search_text, business_id }));
  return (
    <SearchDrawer
      isFullHeight
      modalTitle={ovStrings.stock.search_composition}
      onCloseModal={onClose}
      placeholder="eg. Paracetamol 500"
      autoFocus
      search={search}
      emptyText={ovStrings.stock.no_composition_found}
      rows={search.shown.data.compositions}
      keyOf={(row) => row.composition_id}
      renderRow={({ composition_id, composition_name }) => (
        <PickerRow
          name={composition_name}
          onPress={() => onItemSelected({ initialData: { composition_id, composition_name } })}
        />
      )}
    />
  );
}
