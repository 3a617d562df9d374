/*
 * Searches HSN codes as the user types, within the current business, and sends the picked one to
 * the route named in the params. The caller's initialData makes a round trip: it arrives with the
 * params and goes back with the code added.
 */
import { getHsnGstRates, type HsnCode } from '@/api/medicines';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import { openRoute, type ParamsOf } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

/** Picks an HSN code, with its GST rate, for the screen that asks. */
export function ScrSearchHSNCodes() {
  const { backScreenName, initialData } = useParams<'ScrSearchHSNCodes'>();
  const business_id = useAppSelector((state) => state.business.business.business_id);
  const search = usePickerSearch((search_text) => getHsnGstRates({ search_text, business_id }));

  // The three code fields come after the spread, so they replace older ones in initialData while
  // its other fields return unchanged. With { medicine_id: 7, hsn_code: "3004" } and a pick of
  // "0304", the answer holds 7 and "0304".
  const pick = ({ hsn_code_id, hsn_code, hsn_gst_rate }: HsnCode) => {
    const answer = { initialData: { ...initialData, hsn_code_id, hsn_code, hsn_gst_rate } };
    // No screen asks for a code so far, so none declares that it takes one.
    openRoute(backScreenName, answer as ParamsOf<RouteName>);
  };

  return (
    <MoleculeScreen title={ovStrings.stock.search_hsn} helpSection={false}>
      <SearchList
        placeholder="eg. 3004"
        autoFocus
        search={search}
        rows={search.shown.data.hsn_codes}
        keyOf={(row) => row.hsn_code_id}
        renderRow={(row) => <PickerRow name={row.hsn_code} matchText={search.searchText} onPress={() => pick(row)} />}
        emptyText={ovStrings.stock.no_hsn_found}
      />
    </MoleculeScreen>
  );
}
