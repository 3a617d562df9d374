import { getPincodes, type Pincode } from '@/api/geography';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import { openRoute, type ParamsOf } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';

/** Hands the picked pin code as `pincodeObj` to the screen that its parameter names. */
export function ScrSearchPincode() {
  const params = useParams<'ScrSearchPincode'>();
  const search = usePickerSearch(getPincodes);
  const { data, hasFailed } = search.shown;

  const pick = (pincodeObj: Pincode) => {
    // No screen asks for one so far, so none declares that it takes one.
    if (params.screen) openRoute(params.screen, { pincodeObj } as ParamsOf<RouteName>);
  };

  return (
    <MoleculeScreen title="Add Pincode" helpSection={false}>
      <SearchList
        search={search}
        rows={hasFailed ? [] : data.pincodes}
        keyOf={(row) => row.pincode_id}
        renderRow={(row) => <PickerRow name={`${row.pincode} , ${row.district_name}`} onPress={() => pick(row)} />}
        emptyText={ovStrings.no_pincode_found}
      />
    </MoleculeScreen>
  );
}
