/*
 * Shows the distributors in a searchable, filtered list, with a banner above it that leads to the
 * purchase drafts. The list loads its pages and filters through the two functions given to it, and
 * every loaded distributor becomes a balance row with district, registration and last transaction.
 * The label of the last transaction is added only when there is one. Pressing a row puts the
 * distributor in the store and then opens the profile.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import MapPin from 'lucide-react-native/icons/map-pin';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Truck from 'lucide-react-native/icons/truck';

import { getDistributorFilters, getDistributorsPage } from '@/api/distributors';
import { DraftsBanner } from '@/components/lists/DraftsBanner';
import { PartyBalanceRow } from '@/components/lists/PartyBalanceRow';
import { PartyList } from '@/components/lists/PartyList';
import type { PartyTab } from '@/components/lists/TradeHome';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectDistributor, type Distributor } from '@/store/distributor';

/**
 * A composition dealer without a GSTIN shows the words for his kind instead of a number. For
 * others the text is the GSTIN as it is, even when it is missing.
 */
const registrationOf = ({ is_composition_dealer, distributor_gstin }: Distributor) => {
  const { parties } = ovStrings;
  return is_composition_dealer
    ? { icon: BadgePercent, label: parties.composition_dealer, text: distributor_gstin || parties.composition_dealer }
    : { icon: ReceiptText, label: parties.gst_registered, text: distributor_gstin };
};

const openDistributor = (distributor: Distributor) => {
  // The route is opened without parameters, so the choice has to be in the store before the
  // profile appears.
  store.dispatch(selectDistributor(distributor));
  openRoute(PurchaseScreens.ScrDistributorProfile);
};

/** The distributors of the business, each with what is open. */
export const DistributorTab = ({ drafts, ...tab }: PartyTab) => (
  <PartyList
    {...tab}
    header={<DraftsBanner count={drafts} onPress={() => openRoute(PurchaseScreens.ScrPurchaseViewDrafts)} />}
    placeholder={ovStrings.parties.search_distributors}
    loadPage={getDistributorsPage}
    loadFilters={getDistributorFilters}
    keyOf={({ distributor_id }) => distributor_id ?? 0}
    emptyIcon={Truck}
    renderRow={(distributor) => (
      <PartyBalanceRow
        name={distributor.distributor_name}
        mark={<TagMedicineVerified isVerified={distributor.is_verified} />}
        balance={distributor.total_net}
        facts={[
          { icon: MapPin, text: distributor.district_name },
          registrationOf(distributor),
          { text: distributor.last_transaction && `${ovStrings.parties.last_txn}: ${distributor.last_transaction}` },
        ]}
        onPress={() => openDistributor(distributor)}
      />
    )}
  />
);
