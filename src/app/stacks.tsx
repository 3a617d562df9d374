import { useEffect, useRef } from 'react';
import { useIsFocused, useNavigationState } from '@react-navigation/native';

import { getAllEvents } from '@/core/marketing';
import { isPermissionAllowed } from '@/core/values';
import { quickActionBackNavigationSuper } from '@/navigation/navigation';
import { tabGates, tabNames, tabRoutes, type TabName } from '@/navigation/stackRoutes';
import { onBackKey } from '@/platform/backKey';
import { store, useAppSelector } from '@/store';

import { getScreen } from './screens';
import { ScreenStack } from './ScreenStack';
import { showHideBottomNavigation, type TabNavigation } from './tabBar';

type TabProps = { navigation: TabNavigation };

const passBackKeyOn = quickActionBackNavigationSuper(() => false);

function TabStack({ tab, navigation }: TabProps & { tab: TabName }) {
  const isFocused = useIsFocused();
  const ownState = useNavigationState((state) => state.routes[tabNames.indexOf(tab)].state);

  const isBarShown = useRef<boolean>(undefined);
  useEffect(() => {
    if (isFocused) isBarShown.current = showHideBottomNavigation(navigation, isBarShown.current);
  }, [isFocused, ownState, navigation]);
  useEffect(() => onBackKey(passBackKeyOn), []);

  // Selected, not only asked: the compiler keeps the answer of a plain call as long as the tab stands.
  const isRefused = useAppSelector(() => {
    const gate = tabGates[tab];
    return gate !== undefined && !isPermissionAllowed(gate);
  });
  return <ScreenStack routes={isRefused ? ['ScrNoPermission'] : tabRoutes[tab]} getScreen={getScreen} />;
}

export function HomeStackScreen({ navigation }: TabProps) {
  useEffect(() => {
    if (store.getState().events.length === 0) void getAllEvents();
  }, []);
  return <TabStack tab="HomeStack" navigation={navigation} />;
}

export const PurchaseStackScreen = ({ navigation }: TabProps) => <TabStack tab="PurchaseStack" navigation={navigation} />;
export const StockStackScreen = ({ navigation }: TabProps) => <TabStack tab="StockStack" navigation={navigation} />;
export const SaleStackScreen = ({ navigation }: TabProps) => <TabStack tab="SalesStack" navigation={navigation} />;
export const MoreStackScreen = ({ navigation }: TabProps) => <TabStack tab="MoreStack" navigation={navigation} />;
