/*
 * Offers three ways from an open bill to screens of the More stack. They share one helper, which
 * closes the drawer and then navigates, naming the sale screen as the one to come back to.
 */
import Headset from 'lucide-react-native/icons/headset';
import ListOrdered from 'lucide-react-native/icons/list-ordered';
import Settings from 'lucide-react-native/icons/settings';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

/** What can be set or asked while a bill is open. Each of the screens returns to it. */
export function DrawerSaleHelpAndSettings(drawer: DrawerProps) {
  // Gives back a handler and does not navigate at once: open(...) is called while the drawer is
  // being drawn, and only the inner function waits for the press.
  const open = (screen: RouteName) => () => {
    // Closed before leaving, or the drawer would still be open over the bill when the user
    // returns.
    drawer.onCloseModal?.();
    navigateToStackThenPage(RootStack.MoreStack, screen, true, { toScreen: SalesScreens.ScrAddSales });
  };
  return (
    <DrawerOptions
      {...drawer}
      modalTitle={ovStrings.setting_and_help}
      options={[
        {
          title: 'Sale Settings',
          details: 'These may affect the Sale Calculation',
          icon: Settings,
          onPress: open(MoreScreens.ScrSaleSettings),
        },
        {
          title: 'Prefixes & Sequences',
          details: 'This will affect Invoice Number',
          icon: ListOrdered,
          onPress: open(MoreScreens.ScrPrefixNumber),
        },
        {
          title: 'Need Help & Support',
          details: 'Have a Question? Ask us Anything',
          icon: Headset,
          onPress: open(MoreScreens.ScrHelpAndSupportList),
        },
      ]}
    />
  );
}
