import { useBackKey } from '@/core/hooks/useBackKey';
import { forgetScreens, goBack, openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';

const { ScrAddBankAccount, ScrAddWalletAccount, ScrCashAndBank } = MoreScreens;

/** Opens what comes after an account form, which itself is gone then. */
function leaveFor(route: string, params?: { fromScreen: string }) {
  openRoute(route, params);
  forgetScreens(RootStack.MoreStack, [ScrAddBankAccount, ScrAddWalletAccount]);
}

/**
 * The ways out of an account form. The payment drawer of a bill that opened it is offered again when its screen hears
 * from where the user comes.
 */
export function useAccountReturn(fromScreen: string | undefined, ownRoute: string) {
  const returnFrom = (route: string) => {
    if (fromScreen) leaveFor(fromScreen, { fromScreen: route });
    return fromScreen !== undefined;
  };
  useBackKey(quickActionBackNavigationSuper(() => returnFrom(ownRoute)));
  return {
    stepBack: () => {
      if (!returnFrom(ScrAddBankAccount)) goBack();
    },
    finish: () => {
      if (!returnFrom(ScrAddBankAccount)) leaveFor(ScrCashAndBank);
    },
  };
}
