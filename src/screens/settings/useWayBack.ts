import { useRoute } from '@react-navigation/native';

import { useHeldParams } from '@/core/hooks/useHeldParams';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

/**
 * For settings that a bill opens, too: back to whoever opened them, who learns from `fromScreen` what to read again.
 * Nothing stays in the More tab, or its next opening would lead to that bill.
 */
export function useWayBack() {
  const name = useRoute().name as RouteName;
  const { toScreen = MoreScreens.ScrMore } = useHeldParams<'ScrSaleSettings' | 'ScrPrefixNumber'>(
    (params) => params.toScreen !== undefined,
  );
  return (tellsWhence = true) => {
    openRoute(toScreen, tellsWhence ? { fromScreen: name } : undefined);
    forgetScreens(RootStack.MoreStack, [name]);
    return true;
  };
}
