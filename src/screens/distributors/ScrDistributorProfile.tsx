/*
 * Shows the distributor selected in the store, with a balance, three tabs of transactions and the
 * drawers for what can be done. The id comes from the store, and the loaded details are written
 * back there, where the start of a purchase picks them up. The tabs report their counts to this
 * screen and have it reload the details when something in them changes the balance. Editing,
 * merging and adding a purchase lead to other screens, while removal and statement bring drawers
 * of their own.
 */
import { useEffect, useState } from 'react';

import {
  deleteDistributor,
  getDistributorDetails,
  getDistributorStatement,
  PurTabId,
  type DistributorDetails,
} from '@/api/distributors';
import { AtomPill } from '@/components/AtomPill';
import { DrawerAddPurchase } from '@/components/DrawerAddPurchase';
import { DrawerPartyAction } from '@/components/party/DrawerPartyAction';
import { PartyHead, PartyProfile } from '@/components/party/PartyProfile';
import type { TransactionCounts } from '@/components/party/TransactionTab';
import { usePartyDetails } from '@/components/party/usePartyDetails';
import { usePartyRemoval } from '@/components/party/usePartyRemoval';
import { useStatementDownload } from '@/components/party/useStatementDownload';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { startPurchase } from '@/core/purchases/openPurchase';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, readAmount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens, UniversalSearchScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { selectDistributor } from '@/store/distributor';
import type { Identifier } from '@/store/types';

import { ADD_DISTRIBUTOR_MODES } from './distributorForm';
import { payDistributor, PurchaseTransactionsTabScreen } from './transactions/PurchaseTransactionsTabScreen';

/** One distributor with his bills, returns and payments, and what can be done with him. */
export function ScrDistributorProfile() {
  // With none selected the id is 0, for which the options button is not offered.
  const distributor_id = useAppSelector((state) => state.distributor.distributor_id) ?? 0;
  // The screen is used again for the next distributor: nothing of the last one stays.
  return <DistributorProfile key={distributor_id} distributor_id={distributor_id} />;
}

/** What stands open on the documents of each tab. */
const balanceNames = {
  [PurTabId.purchase]: 'distributor_purchase_due',
  [PurTabId.returns]: 'distributor_return_due',
  [PurTabId.payments]: 'distributor_total_net',
} as const;

/**
 * The sign goes into the colour: -1200 becomes the text for 1200 in red, and 1200 the same text in
 * green. Exactly 0 gives undefined, so the head shows no balance at all.
 */
function balanceOf(details: Partial<DistributorDetails>, tab: PurTabId) {
  const balance = readAmount(details[balanceNames[tab]]);
  if (balance === 0) return undefined;
  return { text: INR(Math.abs(balance)) ?? '-', color: balance > 0 ? themeColors.green : themeColors.red };
}

/**
 * A single value for both drawers, so that they can never be open together.
 */
type Drawer = 'actions' | 'purchase' | null;

function DistributorProfile({ distributor_id }: { distributor_id: Identifier }) {
  const { parties } = ovStrings;
  const { data, failure, reload, tryAgain } = usePartyDetails(
    getDistributorDetails,
    distributor_id,
    'distributor',
    ({ distributor, ...totals }) => {
      // The reply may come after another distributor was selected. Writing it then would switch
      // the selection back to this one.
      if (distributor && store.getState().distributor.distributor_id === distributor_id) {
        // Later spreads win: the id of this screen only serves where the record brings none, and a
        // total replaces a field of the same name in the record.
        store.dispatch(selectDistributor({ distributor_id, ...distributor, ...totals }));
      }
    },
  );
  const distributor = data?.distributor;
  const [tab, setTab] = useState<PurTabId>(PurTabId.purchase);
  const [counts, setCounts] = useState<TransactionCounts>({});
  const [drawer, setDrawer] = useState<Drawer>(null);
  const closeDrawer = () => setDrawer(null);

  // `void` makes the effect return undefined, since React would take any other value for a cleanup
  // function. It runs once per mount, which through the key above means once for each distributor
  // shown.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_ViewDistributor_Landed), []);

  const statement = useStatementDownload(distributor?.distributor_name, (request) =>
    getDistributorStatement({ distributor_id, ...request }),
  );
  // The id comes after the spread, so it is there even while the details are not loaded and the
  // rest is empty.
  const merge = () =>
    openRoute(UniversalSearchScreens.ScrSearchDistributor, {
      toScreen: PurchaseScreens.ScrDistributorProfile,
      merge_distributor: true,
      distributor_info: { ...distributor, distributor_id },
    });
  // Merging can be reached in two ways: from within the removal through `onMerge`, or straight
  // from the action drawer.
  const removal = usePartyRemoval({
    word: 'distributor',
    remove: () => deleteDistributor({ distributor_id, as_read: distributor?.as_read }),
    onMerge: merge,
  });

  // Stays undefined until the details are there. Its balance follows the selected tab, so changing
  // tabs changes the amount. The head is also held back while `statement.isWorking`.
  const head = distributor ? (
    <PartyHead
      name={distributor.distributor_name}
      mark={<TagMedicineVerified isVerified={distributor.is_verified} />}
      caption={distributor.distributor_gstin ? `GSTIN: ${distributor.distributor_gstin}` : undefined}
      tag={distributor.is_composition_dealer ? <AtomPill text={parties.composition} /> : undefined}
      balance={balanceOf(data, tab)}
    />
  ) : undefined;

  // A count of 0 is not shown here.
  const tabOf = (id: PurTabId, label: string) => ({ id, label, count: counts[id] || undefined });
  // Looks at the net total whichever tab is open, so the payment button does not come and go with
  // the tabs as the balance in the head does.
  const hasBalance = readAmount(data?.distributor_total_net) !== 0;
  return (
    <>
      <PartyProfile
        title={parties.distributor}
        onOptions={Number(distributor_id) !== 0 && distributor && !removal.isDeleting ? () => setDrawer('actions') : undefined}
        isLoading={removal.isDeleting}
        head={statement.isWorking ? undefined : head}
        failure={failure}
        onTryAgain={tryAgain}
        tabs={[
          tabOf(PurTabId.purchase, parties.purchase),
          tabOf(PurTabId.returns, parties.returns),
          tabOf(PurTabId.payments, parties.payments),
        ]}
        selected={tab}
        onSelect={setTab}
        renderTab={(id) => (
          <PurchaseTransactionsTabScreen
            tab={id}
            purchaseDetails={{ distributor_id }}
            updateCounts={setCounts}
            updateDistributorInfo={() => void reload()}
          />
        )}
        buttons={[
          ...(hasBalance
            ? [{ title: parties.add_payment, state: 'outline' as const, onPress: () => payDistributor(distributor_id) }]
            : []),
          {
            title: parties.add_purchase,
            state: distributor ? 'primary' : 'disabled',
            isLoading: removal.isDeleting,
            // Only opens the drawer; the purchase itself starts in its `onSave`, once a way of
            // adding it was chosen.
            onPress: () => setDrawer('purchase'),
          },
        ]}
      />
      <DrawerPartyAction
        party="distributor"
        isModalVisible={drawer === 'actions'}
        onCloseModal={closeDrawer}
        heading="Select an Action"
        onDownloadStatement={() => {
          // Closed first, so that the drawers of the statement do not have to open over this one.
          closeDrawer();
          statement.open();
        }}
        onEdit={() => {
          closeDrawer();
          // No id is passed, as the form reads the selected distributor from the store when it
          // mounts.
          openRoute(PurchaseScreens.ScrAddDistributor, { view: ADD_DISTRIBUTOR_MODES.edit });
        }}
        onUpdate={(isMerged) => {
          closeDrawer();
          // The drawer reports by this flag which of the two was chosen: true leads to the search
          // for the other distributor, false starts the removal.
          if (isMerged) merge();
          else removal.start();
        }}
      />
      <DrawerAddPurchase
        isModalVisible={drawer === 'purchase'}
        onCloseModal={closeDrawer}
        onSave={({ field }) => {
          // Read from the store at this moment, not from the render. The details were put there
          // after loading, and the button that leads here is disabled until they have arrived.
          startPurchase(field, { distributor_detail: store.getState().distributor });
          closeDrawer();
        }}
      />
      {removal.drawers}
      {statement.drawers}
    </>
  );
}
