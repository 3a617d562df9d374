/*
 * Gives each tab its stack of screens. The exported components differ only in the tab name they
 * pass to TabStack, which picks the routes, watches the permission and listens for the back key
 * while it is mounted. The home tab also loads the events if the store has none yet.
 */
import { useEffect } from 'react';

import { getAllEvents } from '@/core/marketing';
import { byHand } from '@/core/messages';
import { isPermissionAllowed } from '@/core/values';
import { quickActionBackNavigationSuper } from '@/navigation/navigation';
import { tabGates, tabRoutes, type TabName } from '@/navigation/stackRoutes';
import { onBackKey } from '@/platform/backKey';
import { store, useAppSelector } from '@/store';

import { getScreen } from './screens';
import { ScreenStack } from './ScreenStack';

/**
 * The fallback returns false, unlike the one in AppHeader: without a quick action to undo, the key
 * press is not taken here.
 */
const passBackKeyOn = quickActionBackNavigationSuper(() => false);

function TabStack({ tab }: { tab: TabName }) {
  useEffect(() => onBackKey(() => byHand(passBackKeyOn)), []);

  // Selected, not only asked: the compiler keeps the answer of a plain call as long as the tab stands.
  const isRefused = useAppSelector(() => {
    // A tab without a gate is open to everybody.
    const gate = tabGates[tab];
    return gate !== undefined && !isPermissionAllowed(gate);
  });
  return <ScreenStack routes={isRefused ? ['ScrNoPermission'] : tabRoutes[tab]} getScreen={getScreen} />;
}

export function HomeStackScreen() {
  useEffect(() => {
    if (store.getState().events.length === 0) void getAllEvents();
  }, []);
  return <TabStack tab="HomeStack" />;
}

export const PurchaseStackScreen = () => <TabStack tab="PurchaseStack" />;
export const StockStackScreen = () => <TabStack tab="StockStack" />;
export const SaleStackScreen = () => <TabStack tab="SalesStack" />;
export const MoreStackScreen = () => <TabStack tab="MoreStack" />;
