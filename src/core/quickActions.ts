/*
 * Gives each quick action its icon, its press handler and, for some, a title, in one table looked
 * up by key. A press runs through navigateToPage, which opens the screen and then counts the press
 * in the store under the entry's key. The two actions that begin a bill first replace the open
 * one, which is kept in the store and outlasts its screen. Icons are elements made once, when the
 * module loads.
 */
import { createElement, type ReactElement } from 'react';
import { Dimensions, Platform, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import FileUp from 'lucide-react-native/icons/file-up';
import Headset from 'lucide-react-native/icons/headset';
import Megaphone from 'lucide-react-native/icons/megaphone';
import Monitor from 'lucide-react-native/icons/monitor';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import ReceiptIndianRupee from 'lucide-react-native/icons/receipt-indian-rupee';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import Store from 'lucide-react-native/icons/store';
import Tags from 'lucide-react-native/icons/tags';
import Wallet from 'lucide-react-native/icons/wallet';

import { rootNavigate } from '@/navigation/navigation';
import { HomeScreens, MoreScreens, PurchaseScreens, RootStack, SalesScreens, StockScreens } from '@/navigation/routes';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { addNewSale } from '@/store/addSale';
import { type ActionKey, clickAction, type QuickAction } from '@/store/quickActions';

import { COLUMN_WIDTH } from './hooks/useDrawArea';
import { themeColors } from './theme';

export { ActionKeys, reducerQuickActions } from '@/store/quickActions';

const { width } = Dimensions.get('window');
/**
 * Taken once on loading, so a later turn or resize does not change it. On the web a wide window
 * would blow the icons up, hence the cap at COLUMN_WIDTH. A phone window 400 wide gives a square
 * of 44 with an icon of 22 in it.
 */
const ICON_SIZE = 0.11 * (Platform.OS === 'web' ? Math.min(width, COLUMN_WIDTH) : width);

/**
 * Built with createElement because a .ts file cannot contain JSX.
 */
export const drawIcon = (icon: LucideIcon) =>
  createElement(
    View,
    {
      style: {
        width: ICON_SIZE,
        height: ICON_SIZE,
        borderRadius: 8,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: themeColors.blueAccentBgSec,
      },
    },
    createElement(icon, { size: ICON_SIZE / 2, color: themeColors.secondary }),
  );

/** Opens a screen above its tab's first one, from where the back key returns to the home screen. */
function navigateToPage(stack: TabName, screen: RouteName, entry: Pick<QuickAction, 'key'>) {
  // `initial: false` puts the stack's first screen below this one even if the stack has not been
  // opened before; without it the target would itself become the first.
  rootNavigate(stack, {
    screen,
    initial: false,
    params: { fromScreen: HomeScreens.ScrHome, isQuickAction: true },
  });
  store.dispatch(clickAction(entry));
}

/**
 * The entry is handed in with the press, and its key decides what is counted; the key in the table
 * is not looked at.
 */
type Action = { title?: string; icon: ReactElement; action: (entry: Pick<QuickAction, 'key'>) => void };

const opens = (icon: LucideIcon, stack: TabName, screen: RouteName): Action => ({
  icon: drawIcon(icon),
  action: (entry) => navigateToPage(stack, screen, entry),
});

/** What each quick action looks like and does. */
export const ActionData: Record<ActionKey, Action> = {
  add_stock: {
    ...opens(PackagePlus, RootStack.StockStack, StockScreens.ScrSearchToAddProduct),
    title: 'Add Item to Stock',
  },
  add_purchase: {
    title: 'Import Purchases',
    icon: drawIcon(FileUp),
    action(entry) {
      // Has to come before navigating: otherwise the screen would open on a purchase left from
      // before, perhaps one that was only to be read.
      store.dispatch(addNewPurchase());
      navigateToPage(RootStack.PurchaseStack, PurchaseScreens.ScrAddPurchase, entry);
    },
  },
  add_sale: {
    title: 'Create Sale Bill',
    icon: drawIcon(ReceiptIndianRupee),
    action(entry) {
      store.dispatch(addNewSale());
      navigateToPage(RootStack.SalesStack, SalesScreens.ScrAddSales, entry);
    },
  },
  help_support: opens(Headset, RootStack.MoreStack, MoreScreens.ScrHelpAndSupportList),
  tapsight: opens(ScanBarcode, RootStack.HomeStack, HomeScreens.ScrScanBarcodeScanText),
  business_reports: opens(ChartColumn, RootStack.MoreStack, MoreScreens.ScrBusinessReport),
  users_devices: opens(MonitorSmartphone, RootStack.MoreStack, MoreScreens.ScrUserDevice),
  promote_item: opens(Megaphone, RootStack.StockStack, StockScreens.ScrPromoteOnSocialMedia),
  product_category: opens(Tags, RootStack.StockStack, StockScreens.ScrManageCategories),
  edit_profile: opens(Store, RootStack.MoreStack, MoreScreens.ScrBusinessProfile),
  business_expense: opens(Wallet, RootStack.MoreStack, MoreScreens.ScrViewExpenses),
  ov_web: opens(Monitor, RootStack.MoreStack, MoreScreens.ScrOrvantaOnDesktop),
};
