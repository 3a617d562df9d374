import {
  getActionFromState,
  getStateFromPath,
  type LinkingOptions,
  type NavigationState,
  type PartialState,
  type PathConfigMap,
} from '@react-navigation/native';

import { isIdentityChecked } from '@/core/identityCheck';
import { onOwnAddress } from '@/platform/openAddress';
import { store } from '@/store';
import { setApplicationDeepLink, setDeepLinkNavigationState } from '@/store/application';
import { isStoredBusinessOpen } from '@/store/resetBusinessData';

import { findTab, linkPrefixes, navigationRef } from './navigation';
import { tabRoutes } from './stackRoutes';

type LinkState = PartialState<NavigationState>;
type LinkConfig = { screens: PathConfigMap<Record<string, any>> };

/** The paths that open a screen, first those of the sign-in, then by tab. */
const config: LinkConfig = {
  screens: {
    ScrOtp: 'authenticate/:mobile/:otp',
    ScrBusinessType: 'authenticate/register',
    ScrSetupMpin: 'authenticate/setup-mpin',
    ScrVerifyNumber: 'authenticate/mobile',
    ScrChooseBusiness: 'business/select',
    ScrLogin: 'authenticate',
    ScrHome: 'home/view',
    SalesStack: {
      initialRouteName: 'ScrViewSales',
      screens: {
        ScrAddSales: 'sale/add',
        ScrSaleViewSaleInvoice: 'sale/view-invoice/:sale_id',
      },
    },
    StockStack: {
      initialRouteName: 'ScrViewStocks',
      screens: {
        ScrSearchToAddProduct: 'stock/add',
        ScrPromoteOnSocialMedia: 'socialmedia/promote',
      },
    },
    PurchaseStack: {
      initialRouteName: 'ScrViewPurchases',
      screens: {
        ScrViewPurchases: 'purchase/view',
        ScrAddPurchase: 'purchase/add',
        ScrPurchaseBillScanPdfUpload: 'purchase/add-scan',
      },
    },
    MoreStack: {
      initialRouteName: 'scrMore',
      screens: {
        ScrAddNewUser: 'users/add',
        ScrBusinessProfile: 'business/profile',
        ScrHelpAndSupportList: 'helpandsupport',
        ScrHelpAndSupportSearch: 'helpandsupport/search/:search_text',
        ScrHelpAndSupportDetails: 'helpandsupport/details/:faq_id',
        ScrViewTicketDetails: 'tickets/details/:ticket_id',
        ScrViewAllTickets: 'tickets',
        ScrTicketType: 'tickets/add',
        ScrInvoiceInfo: 'more/invoice',
        ScrOrvantaOnDesktop: 'home/desktop-app',
        ScrBusinessReport: 'reports/view',
        ScrAddExpense: 'expense/add',
        ScrAddBankAccount: 'cash-and-bank/bank/add',
        ScrCashAndBank: 'cash-and-bank',
        ScrReferral: 'referral/refer',
      },
    },
  },
};

const single = (name: string): LinkState => ({ routes: [{ name }] });

/** What a link may open: first comes whatever step of the sign-in is missing. */
const passGate = (path: string, options: LinkConfig): LinkState | undefined => {
  const { business, passport, device } = store.getState();
  const parse = () => getStateFromPath(path, options) as LinkState | undefined;
  const isSignInLink = path.includes('authenticate');

  if (!passport.access_token) return isSignInLink ? parse() : single('ScrLogin');
  if (!device.passcode) return single('ScrSetupMpin');
  if (!business.business?.business_id || !isStoredBusinessOpen({ business, device })) {
    return single('ScrChooseBusiness');
  }
  if (isSignInLink) return single('ScrHome');

  store.dispatch(setApplicationDeepLink({ deepLinkPresent: true, deepLinkUrl: path }));
  store.dispatch(setDeepLinkNavigationState({ path }));
  return parse();
};

/** No link leads round the lock: the login screen goes on to the unlock, or to a new one-time password. */
const holdLock = (state: LinkState | undefined): LinkState | undefined => {
  const { isAuthenticated, passcode } = store.getState().device;
  const name = state?.routes[0].name;
  const isLocked = !isAuthenticated && Boolean(passcode);
  if (isLocked && (name === 'ScrChooseBusiness' || name === 'ScrSetupMpin' || name === 'ScrBusinessType')) {
    return single('ScrLogin');
  }
  if (name === 'ScrSetupMpin' && !isAuthenticated && !isIdentityChecked()) return single('ScrLogin');
  return state;
};

/** While the tabs show, a single screen is found only inside the tab that has it. */
const placeInTab = (state: LinkState | undefined): LinkState | undefined => {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  const name = state?.routes[0].name;
  if (!root?.routeNames.includes('HomeStack') || !name || name in tabRoutes) return state;
  const tab = findTab(name, undefined);
  if (!tab) return state;
  const first = tabRoutes[tab][0];
  const routes = name === first ? state.routes : [{ name: first }, ...state.routes];
  return { routes: [{ name: tab, state: { routes } }] } as LinkState;
};

// Tells which screen lies below another in a tab; no path leads into the home tab's stack.
const withFirstScreens: LinkConfig = {
  screens: { ...config.screens, HomeStack: { initialRouteName: 'ScrHome', screens: {} } },
};

const moveTo = (state: LinkState) => getActionFromState(state, withFirstScreens);

export const linking = {
  prefixes: linkPrefixes,
  config,
  getStateFromPath: (path: string, options?: LinkConfig) =>
    path && options ? placeInTab(holdLock(passGate(path, options))) : undefined,
  getActionFromState: moveTo,
} satisfies LinkingOptions<Record<string, any>>;

/** Follows the links that a browser's page opens itself; a phone brings them to the container through the system. */
export const followOwnLinks = () =>
  onOwnAddress((url) => {
    const prefix = linkPrefixes.find((own) => url.toLowerCase().startsWith(own)) ?? '';
    const state = linking.getStateFromPath(url.slice(prefix.length), linking.config);
    const action = state && moveTo(state);
    const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
    if (action && root) navigationRef.dispatch({ ...action, target: root.key });
  });
