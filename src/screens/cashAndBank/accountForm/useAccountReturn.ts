import { useBackKey } from '@/core/hooks/useBackKey';
import { forgetScreens, goBack, openRoute, quickActionBackNavigationSuper, returnOr } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

const { ScrAddBankAccount, ScrAddWalletAccount, ScrCashAndBank } = MoreScreens;

const forgetForms = () => forgetScreens(RootStack.MoreStack, [ScrAddBankAccount, ScrAddWalletAccount]);

/** Opens what comes after an account form, which itself is gone then. */
function leaveFor(route: RouteName, params?: { fromScreen: RouteName }) {
  openRoute(route, params);
  forgetForms();
}

/**
 * The ways out of an account form. The payment drawer of a bill that opened it is offered again when its screen hears
 * from where the user comes.
 */
export function useAccountReturn(fromScreen: RouteName | undefined, ownRoute: RouteName) {
  const returnFrom = (route: RouteName) => {
    if (fromScreen) leaveFor(fromScreen, { fromScreen: route });
    return fromScreen !== undefined;
  };
  useBackKey(quickActionBackNavigationSuper(() => returnFrom(ownRoute)));
  return {
    stepBack: () => {
      if (!returnFrom(ScrAddBankAccount)) goBack();
    },
    /** With the answer of `useStay`: nobody is led away from elsewhere, nor comes back to a form that is saved. */
    finish: (isHere: boolean | undefined) => {
      if (isHere === false) forgetForms();
      if (isHere && !returnFrom(ScrAddBankAccount)) returnOr(() => leaveFor(ScrCashAndBank));
    },
  };
}
