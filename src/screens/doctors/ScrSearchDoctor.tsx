import { useEffect, useState } from 'react';
import MapPin from 'lucide-react-native/icons/map-pin';
import Stethoscope from 'lucide-react-native/icons/stethoscope';

import { searchDoctors, type Doctor } from '@/api/doctors';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PartyBadge } from '@/components/party/PartyBadge';
import { PartyRow } from '@/components/party/PartyRow';
import { CreateRow } from '@/components/search/CreateRow';
import { DistrictBand } from '@/components/search/DistrictBand';
import { SearchList } from '@/components/search/SearchList';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useLatest } from '@/core/hooks/useLatest';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { toPlainNumber, toTitleCase } from '@/core/values';
import { openRoute, tabInFront } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

import { handOverDoctor, returnToAsker, type District } from './doctorRoutes';

/** Finds a doctor for the open bill, the sale settings or a report: whoever asks gets the answer. */
export function ScrSearchDoctor() {
  // The district search comes back without an asker.
  const opening = useHeldParams<'ScrSearchDoctor'>((params) => Boolean(params.fromScreen || params.addDoctorInfo));
  return <DoctorSearch key={useOpening(opening)} {...opening} />;
}

/** A doctor who was just added can take the back end's search a moment. */
const SECOND_LOOK = 400;

function DoctorSearch({ fromScreen: asker, addDoctorInfo }: ParamsByRoute['ScrSearchDoctor']) {
  const { bills } = ovStrings;
  const business: District = useAppSelector((state) => state.businessProfile.business_profile);
  const [chosen, setChosen] = useState<District | undefined>(addDoctorInfo);
  const { district_id, district_name } = chosen ?? business;
  const search = usePickerSearch((search_text) => searchDoctors({ search_text, district_id }), {
    firstText: addDoctorInfo?.doctor_name,
    scope: district_id,
  });
  const { searchText, shown } = search;
  const doctors = shown.hasFailed ? [] : shown.data.doctors;

  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_SearchDoctor_Landed), []);
  useReturnedParams(useParams<'ScrSearchDoctor'>(), ({ districtObj }) => {
    if (districtObj) setChosen(districtObj);
  });
  const latestSearch = useLatest(search);
  useEffect(() => {
    if (!addDoctorInfo) return;
    const timer = setTimeout(() => latestSearch.current.searchAgain(), SECOND_LOOK);
    return () => clearTimeout(timer);
  }, [addDoctorInfo, latestSearch]);

  const goBack = useBackStep(() => {
    if (asker) returnToAsker(asker);
    return asker !== undefined;
  });
  // The form puts the title before it.
  const typedName = toTitleCase(searchText.trim().replace(/^dr(\.\s*|\s+)/i, ''));
  const typedNumber = /^\d+$/.exec(toPlainNumber(searchText))?.[0];
  const found = typedNumber
    ? { doctor_name: '', mobile_no: typedNumber.length === 10 ? typedNumber : '' }
    : { doctor_name: typedName };
  const addDoctor = () => {
    const params: ParamsByRoute['ScrAddDoctor'] = {
      fromScreen: SalesScreens.ScrSearchDoctor,
      toScreen: asker,
      searchTab: tabInFront(),
      initiallyFilledInfo: { ...found, district_id, district_name },
    };
    openRoute(SalesScreens.ScrAddDoctor, params);
  };

  return (
    <MoleculeScreen title={bills.search_doctor} helpSection={false} onBackPress={goBack}>
      <DistrictBand title="District or city of doctor" district_name={district_name} screen={SalesScreens.ScrSearchDoctor} />
      <SearchList
        search={search}
        searchField={{ componentTitle: bills.search_doctor }}
        placeholder={bills.search_doctor}
        rows={doctors}
        keyOf={(row) => row.doctor_id}
        renderRow={(row) => <DoctorRow doctor={row} onPress={() => handOverDoctor(asker, row)} />}
        emptyText={bills.no_doctor_found}
        emptyIcon={Stethoscope}
        createRow={
          doctors?.length === 0 ? (
            <CreateRow name={typedNumber ?? `Dr. ${typedName}`} action={bills.click_to_add_new} onPress={addDoctor} />
          ) : null
        }
      />
    </MoleculeScreen>
  );
}

const DoctorRow = ({ doctor, onPress }: { doctor: Doctor; onPress: () => void }) => (
  <PartyRow
    name={doctor.doctor_name}
    icon={Stethoscope}
    caption={doctor.specialization_name ? `Specialization :${doctor.specialization_name}` : undefined}
    onPress={onPress}
  >
    {doctor.district_name ? <PartyBadge icon={MapPin} text={doctor.district_name} /> : null}
  </PartyRow>
);
