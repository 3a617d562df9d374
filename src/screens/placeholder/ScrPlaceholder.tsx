import { StyleSheet, View } from 'react-native';
import { useRoute } from '@react-navigation/native';

import { openRoute, quickActionBackNavigationSuper, goBack } from '@/navigation/navigation';
import {
  LandingScreens,
  MainScreens,
  MoreScreens,
  PurchaseScreens,
  UniversalSearchScreens,
} from '@/navigation/routes';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';

type WayOut = { title: string; run: () => void };

const back = quickActionBackNavigationSuper(() => {
  goBack();
  return true;
});

const open = (title: string, route: string, fromScreen: string): WayOut => ({
  title,
  run: () => openRoute(route, { fromScreen }),
});

/** The ways out of screens that are not built yet, by route. */
const waysOut: Record<string, WayOut[]> = {
  [PurchaseScreens.ScrViewPurchases]: [
    open('Add Purchase', PurchaseScreens.ScrAddPurchase, PurchaseScreens.ScrViewPurchases),
  ],
  [PurchaseScreens.ScrAddPurchase]: [
    open(ovStrings.bills.search_to_add, UniversalSearchScreens.ScrSearchProduct, PurchaseScreens.ScrAddPurchase),
    { title: 'Back', run: back },
  ],
  [MoreScreens.ScrAccountSettings]: [
    open(ovStrings.change_language, LandingScreens.ScrLanguageSelection, MoreScreens.ScrAccountSettings),
    open('Reset MPIN', LandingScreens.ScrSetupMpin, MoreScreens.ScrAccountSettings),
    open('Confirm MPIN', LandingScreens.ScrMpin, MoreScreens.ScrAccountSettings),
    { title: 'Back', run: () => openRoute(MoreScreens.ScrMore) },
  ],
};

/** Stands for every screen that is still to come, and names it. */
export function ScrPlaceholder() {
  const { name } = useRoute();
  const buttons = waysOut[name] ?? (MainScreens.includes(name) ? [] : [{ title: 'Back', run: back }]);
  return (
    <View style={styles.screen}>
      <AtomText text={name} theme="headline_3" textAlign="center" />
      {buttons.map(({ title, run }) => (
        <AtomButton key={title} title={title} state="outline" onPress={run} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'center', padding: 16, gap: 16 },
});
