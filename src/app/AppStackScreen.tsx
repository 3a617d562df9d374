import { useEffect } from 'react';
import { AppState, StyleSheet, View } from 'react-native';
import { createBottomTabNavigator, type BottomTabBarButtonProps } from '@react-navigation/bottom-tabs';
import type { LucideIcon } from 'lucide-react-native';
import House from 'lucide-react-native/icons/house';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import Package from 'lucide-react-native/icons/package';
import ReceiptIndianRupee from 'lucide-react-native/icons/receipt-indian-rupee';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';

import { showFailure } from '@/core/messages';
import { paymentRequestId } from '@/core/paymentRequest';
import { askAgain } from '@/core/refusals';
import { fetchUserRights } from '@/core/session';
import { themeColors } from '@/core/theme';
import { dropQuestion } from '@/core/userQuestion';
import { NO_PERMISSION } from '@/core/values';
import { onRefusedRoute } from '@/navigation/navigation';
import type { TabName } from '@/navigation/stackRoutes';
import type * as PaymentRequests from '@/screens/payments/terminal/DrawerInitiatePayment';
import { store, useAppSelector } from '@/store';
import { setDeepLinkNavigationState } from '@/store/application';
import { setShowInitiatePaymentPermissionDrawer, setTransactionIdInitiatePayment } from '@/store/initiatePaymentPermission';

import { keepLeftBills } from './leftBills';
import { followWaitingLink } from './linking';
import { HomeStackScreen, MoreStackScreen, PurchaseStackScreen, SaleStackScreen, StockStackScreen } from './stacks';
import { forgetPaymentRequest } from './startApplication';
import { CustomTabButton, showHideBottomNavigation, tabs } from './tabBar';

const Tab = createBottomTabNavigator<Record<TabName, undefined>>();

const stacks = {
  HomeStack: HomeStackScreen,
  PurchaseStack: PurchaseStackScreen,
  StockStack: StockStackScreen,
  SalesStack: SaleStackScreen,
  MoreStack: MoreStackScreen,
};

const icons: Record<TabName, LucideIcon> = {
  HomeStack: House,
  PurchaseStack: ShoppingBag,
  StockStack: Package,
  SalesStack: ReceiptIndianRupee,
  MoreStack: LayoutGrid,
};

/** Acts on the path of a link that passed the gate: it may be a payment request of a card terminal. */
const takePendingPath = (path: string) => {
  const id = paymentRequestId(path);
  store.dispatch(setTransactionIdInitiatePayment(id));
  store.dispatch(setShowInitiatePaymentPermissionDrawer(id !== null));
  store.dispatch(setDeepLinkNavigationState({ path: '' }));
};

/** An active icon's lines lie over its filled shape: in one drawing the shape would cover most of them. */
const TabIcon = ({ Icon, isActive }: { Icon: LucideIcon; isActive: boolean }) => (
  <View>
    <Icon size={24} color={isActive ? 'none' : themeColors.gray4} fill={isActive ? themeColors.blueBg : 'none'} />
    {isActive && <Icon size={24} color={themeColors.secondary} style={styles.lines} />}
  </View>
);

/** An owner may have changed them while the phone lay in a pocket. */
function followPermissions() {
  const subscription = AppState.addEventListener('change', (appState) => {
    if (appState === 'active') void fetchUserRights();
  });
  return () => subscription.remove();
}

// Loaded with the first request, not with the tabs.
export function PaymentRequest({ id }: { id: string | null }) {
  const { DrawerInitiatePayment } = require('@/screens/payments/terminal/DrawerInitiatePayment') as typeof PaymentRequests;
  return <DrawerInitiatePayment isModalVisible credit_transaction_id={id} onCloseModal={forgetPaymentRequest} />;
}

/** The five tabs in which a signed-in user moves. */
export function AppStackScreen() {
  const pendingPath = useAppSelector((state) => state.application.deepLinkNavigationState?.path);
  // Here, and not with a screen: a request can come whichever tab is in front.
  useEffect(() => {
    if (pendingPath) takePendingPath(pendingPath);
  }, [pendingPath]);

  const refuse = (mayGo: () => boolean, go: () => void) => void askAgain(mayGo, go, () => showFailure(NO_PERMISSION));
  useEffect(() => onRefusedRoute(refuse));

  // A link that came before the unlock has waited for the tabs. It can be refused.
  useEffect(followWaitingLink, []);
  useEffect(keepLeftBills, []);
  useEffect(followPermissions, []);
  // Each way out ends the tabs, and the next user must not answer for the last one.
  useEffect(() => dropQuestion, []);

  const tabBarButton = (props: BottomTabBarButtonProps) => <CustomTabButton {...props} onRefused={refuse} />;
  return (
    <Tab.Navigator
      // The root keeps the whole application inside the safe area.
      safeAreaInsets={{ top: 0, right: 0, bottom: 0, left: 0 }}
      screenOptions={(screen) => ({ ...showHideBottomNavigation(screen), tabBarButton })}
    >
      {tabs.map(({ name, label }) => {
        const Icon = icons[name];
        return (
          <Tab.Screen
            key={name}
            name={name}
            component={stacks[name] as never}
            options={{
              title: label,
              tabBarAccessibilityLabel: label,
              tabBarIcon: ({ focused }) => <TabIcon Icon={Icon} isActive={focused} />,
            }}
          />
        );
      })}
    </Tab.Navigator>
  );
}

const styles = StyleSheet.create({
  lines: { position: 'absolute' },
});
