/*
 * Searches companies within the current business and returns the picked one merged into the
 * caller's record. If the back end allows it and the drawer was not opened for an edit or a report
 * filter, the typed name can be created, and the new company then takes the same way back as a
 * picked one. A failed search or creation selects nothing.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Building2 from 'lucide-react-native/icons/building-2';

import { addMedicineCompany, getMedicineCompanies, type MedicineCompany } from '@/api/medicines';
import { CreateRow } from '@/components/search/CreateRow';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchDrawer } from '@/components/search/SearchDrawer';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { useBusy } from '@/core/hooks/useBusy';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure, useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import type { Mode } from '@/store/modes';
import type { OpenRecord } from '@/store/types';

type Props = {
  visible?: boolean;
  /** With "edit" no company can be created. */
  mode?: Mode;
  /** Comes back with the picked company in it. */
  initialData?: OpenRecord;
  /** The route of the screen around. */
  baseScreen?: string;
  onClose: () => void;
  /** The drawer stays until its owner closes it. */
  onItemSelected: (selected: { selectedMedicineCompany: MedicineCompany }) => void;
};

/**
 * In milliseconds: how long the drawer is up before its field asks for the focus.
 */
const FOCUS_DELAY = 400;

/** Picks the company that makes a product, or creates it. */
export function SearchMedicineCompaniesDrawer({ visible, ...props }: Props) {
  const isFocused = useScreenFocus();
  // A report's filter starts afresh whenever the user comes back to it.
  const visit = props.baseScreen === MoreScreens.ScrBusinessReportFilter ? String(isFocused) : '';
  return visible ? <CompanySearch key={visit} {...props} /> : null;
}

function CompanySearch({ mode, initialData, baseScreen, onClose, onItemSelected }: Props) {
  const business_id = useAppSelector((state) => state.business.business.business_id);
  const search = usePickerSearch((search_text) => getMedicineCompanies({ search_text, business_id }));
  const { searchText, shown } = search;
  const [isUp, setIsUp] = useState(false);
  // If the drawer goes away before the delay is over, the timer is cleared and does not set state
  // on a component that is gone.
  useEffect(() => {
    const timer = setTimeout(() => setIsUp(true), FOCUS_DELAY);
    return () => clearTimeout(timer);
  }, []);

  // The company's id and name come after the spread and replace those in the record. With {
  // medicine_name: "MIVO" } and company 7, the owner gets the medicine's name and the company's
  // two fields in one object.
  const pick = ({ medicine_company_id, medicine_company_name }: Partial<MedicineCompany>) =>
    onItemSelected({
      selectedMedicineCompany: { ...initialData, medicine_company_id, medicine_company_name } as MedicineCompany,
    });
  const showSuccess = useSuccess();
  // The text is sent as typed, but what gets picked is the company from the reply, with its id and
  // the name as stored.
  const [isCreating, create] = useBusy(() =>
    search.ask(addMedicineCompany(searchText), ({ data, statusCode, message }) => {
      // Any other status ends here with the back end's message, so the drawer stays open with
      // nothing picked.
      if (statusCode !== 200) return showFailure(message);
      showSuccess('Company Added');
      pick(data);
    }),
  );

  // Both conditions must hold, and the answer to the search must allow a new company too. The row
  // is also hidden while a creation is running, so that a second press cannot add the company
  // twice.
  const mayCreate = mode !== 'edit' && baseScreen !== MoreScreens.ScrBusinessReportFilter;
  return (
    <SearchDrawer
      isFullHeight
      modalTitle={ovStrings.stock.search_company}
      onCloseModal={onClose}
      placeholder="eg. Cipla"
      autoFocus={isUp}
      search={search}
      emptyText={ovStrings.stock.no_company_found}
      emptyIcon={Building2}
      rows={shown.hasFailed ? [] : shown.data.medicine_companies}
      keyOf={(row) => row.medicine_company_id}
      renderRow={(row) => (
        <PickerRow name={row.medicine_company_name} matchText={shown.text} onPress={() => pick(row)}>
          <View style={{ marginLeft: 5 }}>
            <TagMedicineVerified isVerified={row.company_is_verified} />
          </View>
        </PickerRow>
      )}
      createRow={
        mayCreate && shown.data.show_create_new_medicine_company && !isCreating ? (
          <CreateRow name={searchText} action={ovStrings.stock.create_company} onPress={create} />
        ) : null
      }
    />
  );
}
