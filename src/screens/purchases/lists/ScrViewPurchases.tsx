/*
 * Joins the purchase side's home page with the drawer that starts a new purchase. TradeHome gets
 * the texts, the count loader, the day screen and the distributor tab, while this component keeps
 * just whether the drawer is open. The drawer opens by the page's button or by a param from
 * another screen, and saving it starts a purchase with the chosen field.
 */
import { useState } from 'react';

import { getTotalDistributorCount } from '@/api/distributors';
import { EHeaderPageName } from '@/components/AppHeader';
import { DrawerAddPurchase } from '@/components/DrawerAddPurchase';
import { TradeHome } from '@/components/lists/TradeHome';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { checkShowNotificationPermissionDrawer } from '@/core/notificationPermission';
import { startPurchase } from '@/core/purchases/openPurchase';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens } from '@/navigation/routes';

import { DistributorTab } from './DistributorTab';

const loadCount = async () => {
  const { data, statusCode } = await getTotalDistributorCount();
  // A failed request gives no count at all, which keeps it apart from a true 0.
  return statusCode === 200 ? { count: data.distributor_total_count ?? 0 } : {};
};

/** Where buying begins: the distributors with their balances, the days, and a new purchase. */
export function ScrViewPurchases() {
  const [isAdding, setIsAdding] = useState(false);
  // The two params are tested separately, so one return can both ask about notifications and open
  // the drawer.
  useReturnedParams(useParams<'ScrViewPurchases'>(), ({ from_screen, drawer }) => {
    if (from_screen === PurchaseScreens.ScrAddPurchase) void checkShowNotificationPermissionDrawer();
    if (drawer === 'DrawerAddPurchase') setIsAdding(true);
  });
  return (
    <>
      <TradeHome
        type="Purchase"
        title={ovStrings.parties.parties}
        page_name={EHeaderPageName.view_purchase}
        watch_video_title="Purchase"
        partyLabel={ovStrings.parties.distributor}
        byDateLabel={ovStrings.parties.by_date}
        loadCount={loadCount}
        dayScreen={PurchaseScreens.ScrPurchaseDateDetails}
        buttonText={ovStrings.parties.add_purchase}
        onButtonPress={() => setIsAdding(true)}
        renderParties={(tab) => <DistributorTab {...tab} />}
      />
      <DrawerAddPurchase
        isModalVisible={isAdding}
        onCloseModal={() => setIsAdding(false)}
        onSave={({ field }) => {
          startPurchase(field);
          setIsAdding(false);
        }}
      />
    </>
  );
}
