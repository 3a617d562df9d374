import Stethoscope from 'lucide-react-native/icons/stethoscope';

import { searchSpecializations, type Specialization } from '@/api/doctors';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { openRoute } from '@/navigation/navigation';

const NONE = 'No Specialization Found';

/** Hands what a doctor is specialised in to the screen that its parameter names. */
export function ScrSearchSpecialization() {
  const params = useParams<'ScrSearchSpecialization'>();
  const search = usePickerSearch(searchSpecializations);
  const { data, hasFailed } = search.shown;
  const pick = (specializationObj: Specialization) => {
    if (params.screen) openRoute(params.screen, { specializationObj });
  };
  return (
    <MoleculeScreen title="Add specialization" helpSection={false}>
      <SearchList
        search={search}
        placeholder="Search Specialization"
        rows={hasFailed ? [] : data.specializations}
        keyOf={(row) => row.specialization_id}
        renderRow={(row) => (
          <PickerRow icon={Stethoscope} name={row.specialization_name} matchText={search.shown.text} onPress={() => pick(row)} />
        )}
        emptyText={NONE}
        textWithoutEntries={NONE}
        emptyIcon={Stethoscope}
      />
    </MoleculeScreen>
  );
}
