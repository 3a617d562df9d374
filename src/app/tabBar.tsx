import { StyleSheet, View } from 'react-native';
import type { BottomTabBarButtonProps, BottomTabNavigationOptions } from '@react-navigation/bottom-tabs';
import { getFocusedRouteNameFromRoute, type ParamListBase, type RouteProp } from '@react-navigation/native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MainScreens } from '@/navigation/routes';
import { tabRoutes, type TabName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import type { UserRight } from '@/store/userPermissions';

const TAB_BAR_HEIGHT = 64;

export const AppStackStyles = {
  headerShown: false,
  tabBarShowLabel: false,
  tabBarHideOnKeyboard: true,
  tabBarActiveTintColor: themeColors.primary,
  tabBarInactiveTintColor: themeColors.gray4,
  tabBarLabelStyle: { fontSize: themeFontSizes.small, fontFamily: themeFontFamily.medium },
  tabBarStyle: { height: TAB_BAR_HEIGHT, backgroundColor: themeColors.light, borderTopColor: themeColors.gray5 },
  tabBarItemStyle: { height: TAB_BAR_HEIGHT, padding: 0 },
} satisfies BottomTabNavigationOptions;

// `display` takes it from the keyboard and from screen readers too.
const hiddenBar = { tabBarStyle: { maxHeight: 0, opacity: 0, display: 'none' } } satisfies BottomTabNavigationOptions;

/**
 * Shows the tab bar on the tabs' main screens and hides it on all others. Set after a change of screens, it would have all tabs
 * drawn a second time.
 */
export function showHideBottomNavigation({ route }: { route: RouteProp<ParamListBase> }): BottomTabNavigationOptions {
  const name = getFocusedRouteNameFromRoute(route);
  return name === undefined || MainScreens.includes(name) ? AppStackStyles : { ...AppStackStyles, ...hiddenBar };
}

export const tabs: { name: TabName; label: string; permission?: UserRight }[] = [
  { name: 'HomeStack', label: 'Home' },
  { name: 'PurchaseStack', label: 'Purchase', permission: 'purchase_view' },
  { name: 'StockStack', label: 'Stock', permission: 'stock_view' },
  { name: 'SalesStack', label: 'Sales', permission: 'sale_view' },
  { name: 'MoreStack', label: 'More' },
];

// Stricter than the stacks: a key that a filled map lacks is refused here too.
const mayOpenTab = (permission: UserRight | undefined) => {
  const permissions = store.getState().userPermissions.user_permissions_object ?? {};
  return !permission || Object.keys(permissions).length === 0 || Boolean(permissions[permission]);
};

type Props = BottomTabBarButtonProps & { onRefused: (mayGo: () => boolean, go: () => void) => void };

/** A tab's button. A press always leads to the tab's first screen, also from a deeper one of the same tab. */
export function CustomTabButton({ onRefused, children, style, ...props }: Props) {
  const { width } = useDrawArea();
  const isSelected = Boolean(props['aria-selected'] ?? props.accessibilityState?.selected);
  const label = props['aria-label'] ?? props.accessibilityLabel;
  const tab = tabs.find((entry) => entry.label === label);

  const openTab = () => {
    if (!tab) return;
    const mayGo = () => mayOpenTab(tab.permission);
    const go = () => navigateToStackThenPage(tab.name, tabRoutes[tab.name][0], true);
    if (mayGo()) go();
    else onRefused(mayGo, go);
  };
  return (
    <AtomPressable role="tab" aria-label={label} aria-selected={isSelected} onPress={openTab} style={[style, styles.button]}>
      <View style={styles.icon}>{children}</View>
      <AtomText
        text={label}
        maxGrowth={1}
        fontProperty={{
          customStyle: {
            color: isSelected ? themeColors.primary : themeColors.gray4,
            fontFamily: themeFontFamily.medium,
            fontSize: width < 360 ? themeFontSizes.extraSmall : themeFontSizes.small,
            lineHeight: 20,
          },
        }}
      />
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  button: { flex: 1, height: TAB_BAR_HEIGHT, alignItems: 'center', justifyContent: 'center', gap: 2 },
  icon: { height: 24, alignItems: 'center', justifyContent: 'center' },
});
