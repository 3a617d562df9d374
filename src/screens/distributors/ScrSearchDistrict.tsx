/*
 * Searches districts and sends the tapped one to the screen that asked for it. The search hook
 * supplies both the typed text and the rows, and the answer travels back as a route parameter, so
 * the asking screen has to take it from there.
 */
import MapPin from 'lucide-react-native/icons/map-pin';

import { getDistricts, type District } from '@/api/geography';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';

/** Hands the picked district as `districtObj` to the screen that its parameter names, and nothing else. */
export function ScrSearchDistrict() {
  const params = useParams<'ScrSearchDistrict'>();
  const isFocused = useScreenFocus();
  const search = usePickerSearch(getDistricts, { waitsForTyping: true });
  // After a failure the list gets an empty array, whatever `data` holds then.
  const { data, hasFailed } = search.shown;

  // Without a `screen` parameter a tap does nothing. The distributor form, for instance, passes
  // its own route here and takes all three district fields from the object.
  const pick = (districtObj: District) => {
    if (params.screen) openRoute(params.screen, { districtObj });
  };

  return (
    <MoleculeScreen title="Search District" helpSection={false}>
      <SearchList
        search={search}
        placeholder="District Name"
        autoFocus={isFocused}
        rows={hasFailed ? [] : data.districts}
        keyOf={(row) => row.district_id}
        renderRow={(row) => (
          <PickerRow icon={MapPin} name={`${row.district_name}, ${row.state_name}`} onPress={() => pick(row)} />
        )}
        emptyText={ovStrings.bills.no_district_found}
        emptyIcon={MapPin}
      />
    </MoleculeScreen>
  );
}
