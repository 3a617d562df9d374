/*
 * Lets the user search distributors by text within one district and hands the tapped one to the
 * screen named by `toScreen`, which falls back to adding a purchase. The outer component holds the
 * opening parameters, while the inner one keeps the chosen district and the merge partner as
 * state. In a merge a tap only fills `partner`, which opens a confirming drawer; the request goes
 * out after a yes there. A new search is scoped by the district, so a change of district changes
 * the list as well.
 */
import { useEffect, useState } from 'react';
import MapPin from 'lucide-react-native/icons/map-pin';
import Truck from 'lucide-react-native/icons/truck';

import { mergeDistributors, searchDistributors } from '@/api/distributors';
import type { District } from '@/api/geography';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { DrawerMergeCustomer } from '@/components/party/DrawerMergeCustomer';
import { PartyBadge } from '@/components/party/PartyBadge';
import { PartyRow } from '@/components/party/PartyRow';
import { DistrictBand } from '@/components/search/DistrictBand';
import { SearchHeading } from '@/components/search/SearchHeading';
import { SearchList } from '@/components/search/SearchList';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { useBackStep } from '@/core/hooks/useBackStep';
import { followMerge } from '@/core/deeds/openDeeds';
import { useBusy } from '@/core/hooks/useBusy';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { forgetScreens, openRoute, returnOr } from '@/navigation/navigation';
import { MoreScreens, PurchaseScreens, RootStack, UniversalSearchScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import type { Distributor } from '@/store/distributor';

import { ADD_DISTRIBUTOR_MODES } from './distributorForm';

/** Finds a distributor for a bill, an import or a report, or the one into whom another is merged. */
export function ScrSearchDistributor() {
  // The district search brings back nothing but a district.
  const opening = useHeldParams<'ScrSearchDistributor'>(({ districtObj }) => !districtObj);
  // A new key makes React mount the search afresh, so a district or merge partner chosen in an
  // earlier opening does not carry over into the next one.
  return <DistributorSearch key={useOpening(opening)} {...opening} />;
}

const MERGED_PAUSE = 400;

function DistributorSearch(opening: ParamsByRoute['ScrSearchDistributor']) {
  const { toScreen = PurchaseScreens.ScrAddPurchase, merge_distributor, distributor_info } = opening;
  const { parties } = ovStrings;
  // Both conditions are needed: the profile can also be the target without the merge flag, and
  // then a tap merely returns to it.
  const isMerge = toScreen === PurchaseScreens.ScrDistributorProfile && merge_distributor === true;
  // Outside a merge this stays undefined, so the request names no distributor to be merged and the
  // row filter below keeps every row.
  const ownId = isMerge ? distributor_info?.distributor_id : undefined;
  const business: Partial<District> = useAppSelector((state) => state.businessProfile.business_profile);
  const [chosen, setChosen] = useState<District>();
  // The id and the name come from the same object, so they cannot point to different districts.
  // With a business in Pune (4) and Satara (9) picked, the search uses 9 and the band shows
  // Satara.
  const { district_id, district_name } = chosen ?? business;
  const [partner, setPartner] = useState<Distributor>();
  const search = usePickerSearch((search_text) => searchDistributors({ search_text, district_id, merge_distributor_id: ownId }), {
    scope: district_id,
  });
  // A failed search yields an empty array. The ids are compared as strings, so 7 and '7' count as
  // the same distributor.
  const { searchText, shown } = search;
  // Merged into himself a distributor would be gone.
  const rows = shown.hasFailed
    ? []
    : shown.data.distributors?.filter((row) => !ownId || String(row.distributor_id) !== String(ownId));
  const stay = useStay();

  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_SearchDistributor_Landed), []);
  // This reads the current parameters, not `opening`, whose condition passes over parameters that
  // bring a district. The target and the merge data therefore survive the trip to the district
  // search.
  useReturnedParams(useParams<'ScrSearchDistributor'>(), ({ districtObj }) => {
    if (districtObj) setChosen(districtObj);
  });
  const goBack = useBackStep(() => {
    openRoute(toScreen);
    // Without a distributor there is nothing to import: that screen is left, too.
    if (toScreen === PurchaseScreens.ScrPurchaseImportCsvFile) returnOr(() => openRoute(PurchaseScreens.ScrViewPurchases));
    return true;
  });

  // In a merge nothing is sent yet. A plain return to the profile passes no distributor; the other
  // targets receive the whole row as `selectedDistributor`.
  const pick = (distributor: Distributor) => {
    void trackMarketingEvent(MarketingEvent.Purchase_SearchDistributor_Selected);
    if (isMerge) setPartner(distributor);
    else if (toScreen === PurchaseScreens.ScrDistributorProfile) openRoute(toScreen);
    else openRoute(toScreen, { selectedDistributor: distributor });
  };
  // The opened distributor is merged into the picked one: from the profile of 5 with 8 picked, the
  // request carries distributor_id 8 and merge_distributor_id 5. Swapping them would remove the
  // wrong one. A status other than 200 shows its message and stops before any screen is forgotten.
  // After a success the result of `stay` decides only whether the purchases open; the outdated
  // screens are forgotten either way.
  const [isMerging, merge] = useBusy(async ({ distributor_id }: Distributor) => {
    if (!ownId || !distributor_id) return;
    const { statusCode, message } = await mergeDistributors({ distributor_id, merge_distributor_id: ownId });
    if (statusCode !== 200) return showFailure(message);
    void followMerge('distributor', ownId, distributor_id);
    if (await stay(MERGED_PAUSE, 'Distributor Successfully Merged')) openRoute(PurchaseScreens.ScrViewPurchases);
    // Whoever went elsewhere must not come back to a distributor who is gone.
    forgetScreens(RootStack.PurchaseStack, [UniversalSearchScreens.ScrSearchDistributor, PurchaseScreens.ScrDistributorProfile]);
  });
  // Clearing the partner closes the drawer for a yes as for a no. `partner` still holds the old
  // value within this call, so the merge gets the right distributor.
  const answer = (isWanted: boolean) => {
    setPartner(undefined);
    if (isWanted && partner) merge(partner);
  };

  const addDistributor = () =>
    openRoute(PurchaseScreens.ScrAddDistributor, {
      view: ADD_DISTRIBUTOR_MODES.add,
      // Only a bill waits for the new distributor; a merge goes on from the profile.
      toScreen: isMerge ? toScreen : PurchaseScreens.ScrAddPurchase,
    });

  // A running merge shows through the same slow flag as a search. The heading for frequent
  // distributors needs an empty search text and at least one row. A row without a district of its
  // own shows the searched one.
  return (
    <>
      <MoleculeScreen title={parties.search_distributor} helpSection={false} onBackPress={goBack}>
        <DistrictBand
          title="District or city of Distributor"
          district_name={district_name}
          screen={UniversalSearchScreens.ScrSearchDistributor}
        />
        <SearchList
          search={{ ...search, isSlow: search.isSlow || isMerging }}
          searchField={{ componentTitle: parties.search_distributor_by_name_gstin }}
          placeholder={parties.search_distributor_by_name_gstin}
          autoFocus
          header={searchText === '' && rows?.length ? <SearchHeading text={parties.frequently_added_distributors} /> : null}
          rows={rows}
          keyOf={(row) => row.distributor_id}
          renderRow={(row) => (
            <PartyRow
              name={row.distributor_name}
              mark={<TagMedicineVerified isVerified={row.is_verified} />}
              onPress={() => pick(row)}
            >
              {row.district_name || district_name ? (
                <PartyBadge icon={MapPin} text={row.district_name || district_name!} />
              ) : null}
              <PartyBadge text={`GSTIN: ${row.distributor_gstin || '-'}`} />
            </PartyRow>
          )}
          emptyText={parties.no_entries}
          textWithoutEntries={parties.no_entries}
          emptyIcon={Truck}
          add={
            toScreen === MoreScreens.ScrBusinessReportFilter
              ? undefined
              : { text: 'Add new Distributor', onPress: addDistributor }
          }
        />
      </MoleculeScreen>
      {partner && distributor_info ? (
        <DrawerMergeCustomer
          isModalVisible
          heading="Are You Sure?"
          type="Purchase"
          customer={distributor_info}
          selectedCustomer={partner}
          onUpdate={answer}
          onCloseModal={() => answer(false)}
        />
      ) : null}
    </>
  );
}
