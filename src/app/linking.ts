import {
  getStateFromPath,
  type LinkingOptions,
  type NavigationState,
  type PartialState,
  type PathConfigMap,
} from '@react-navigation/native';

import { isIdentityChecked } from '@/core/identityCheck';
import { keepNewSale } from '@/core/sales/openSale';
import {
  backToHere,
  interruptWith,
  liesBeneath,
  linkPrefixes,
  pathOfOwnLink,
  rootNavigate,
  routeInFront,
  tabsAreDue,
} from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { setApplicationDeepLink, setDeepLinkNavigationState } from '@/store/application';
import { isStoredBusinessOpen } from '@/store/resetBusinessData';

type Names = Record<RouteName | TabName, any>;
type LinkState = PartialState<NavigationState<Names>>;
type LinkConfig = { screens: PathConfigMap<Names> };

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
      initialRouteName: 'ScrViewSales' satisfies RouteName,
      screens: {
        ScrAddSales: 'sale/add',
        ScrSaleViewSaleInvoice: 'sale/view-invoice/:sale_id',
      },
    },
    StockStack: {
      initialRouteName: 'ScrViewStocks' satisfies RouteName,
      screens: {
        ScrSearchToAddProduct: 'stock/add',
        ScrPromoteOnSocialMedia: 'socialmedia/promote',
      },
    },
    PurchaseStack: {
      initialRouteName: 'ScrViewPurchases' satisfies RouteName,
      screens: {
        ScrViewPurchases: 'purchase/view',
        ScrAddPurchase: 'purchase/add',
        ScrPurchaseBillScanPdfUpload: 'purchase/add-scan',
      },
    },
    MoreStack: {
      initialRouteName: 'scrMore' satisfies RouteName,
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

const single = (name: RouteName): LinkState => ({ routes: [{ name }] });

/** What a link may open: first comes whatever step of the sign-in is missing. */
const passGate = (path: string, options: LinkConfig): LinkState | undefined => {
  const { business, passport, device } = store.getState();
  const parse = () => getStateFromPath(path, options) as LinkState | undefined;
  const isSignInLink = path.includes('authenticate');

  if (!isSignInLink && !tabsAreDue() && passport.auth_token && device.passcode) {
    // Whoever only has to unlock, or to choose a business, finds it open after that.
    store.dispatch(setApplicationDeepLink({ deepLinkPresent: true, deepLinkUrl: path }));
    return undefined;
  }
  if (!passport.access_token) return isSignInLink ? parse() : single('ScrLogin');
  if (!device.passcode) return single('ScrSetupMpin');
  if (!business.business?.business_id || !isStoredBusinessOpen({ business, device })) {
    return single('ScrChooseBusiness');
  }
  if (isSignInLink) return single('ScrHome');
  const state = parse();
  if (!state) store.dispatch(setDeepLinkNavigationState({ path }));
  return state;
};

const AFTER_PROOF: (RouteName | TabName)[] = ['ScrChooseBusiness', 'ScrSetupMpin', 'ScrBusinessType'];

/** No link leads round the lock: the login screen goes on to the unlock, or to a new one-time password. */
const holdLock = (state: LinkState | undefined): LinkState | undefined => {
  const isProved = tabsAreDue() || isIdentityChecked();
  return state && !isProved && AFTER_PROOF.includes(state.routes[0].name) ? single('ScrLogin') : state;
};

/** What a link tells a screen beside its path. All else that screens are opened with are records, and names that only they know. */
const LINK_TEXT = /^(drawer|new_expense|report_category_name)=/;

/** The application's bare address is no link, whatever an advertisement has added to it. */
const toPath = (address: string) => {
  const [path, query = ''] = address.replace(/^\/+/, '').split(/[?#]/);
  const told = query.split('&').filter((text) => LINK_TEXT.test(text));
  return path && told.length > 0 ? `${path}?${told.join('&')}` : path;
};

export const linking = {
  prefixes: linkPrefixes,
  config,
  getStateFromPath(address: string, options?: LinkConfig) {
    const path = toPath(address);
    return path && options ? holdLock(passGate(path, options)) : undefined;
  },
  // The container follows only the link that opened the application; `followLink` takes the later ones.
  subscribe: () => undefined,
} satisfies LinkingOptions<Record<string, any>>;

/** These stand once: a list is its tab's first screen, and what is typed into a bill lies in the store. */
const SINGLE: string[] = ['ScrViewPurchases', 'ScrAddSales', 'ScrAddPurchase', 'ScrAddExpense'] satisfies RouteName[];

/**
 * Follows a link in the running application. Back leads to the screen in front, which is found as it was left: it can be a
 * half-filled form.
 */
export function followLink(url: string) {
  const route = linking.getStateFromPath(pathOfOwnLink(url) ?? url, config)?.routes[0];
  if (!route) return;
  const { name, params } = route.state?.routes.at(-1) ?? route;
  if (name === SalesScreens.ScrAddSales) keepNewSale();
  if (!route.state) return params ? rootNavigate(route.name, params) : interruptWith(route.name as RouteName);
  const front = routeInFront();
  const shown: Record<string, unknown> = { ...front?.params };
  if (front?.name === name && Object.entries(params ?? {}).every(([key, value]) => shown[key] === value)) return;
  const isSingle = SINGLE.includes(name);
  const closesFront = isSingle && liesBeneath(route.name as TabName, name as RouteName, front?.name as RouteName);
  rootNavigate(route.name, {
    screen: name as RouteName,
    params: { ...params, ...(!closesFront && backToHere()) },
    isAnother: !isSingle,
  });
}

/** Follows the link that came before the unlock, if there is one. */
export function followWaitingLink() {
  const { deepLinkPresent, deepLinkUrl } = store.getState().application.deepLinkDetails;
  if (!deepLinkPresent) return;
  store.dispatch(setApplicationDeepLink({ deepLinkPresent: false, deepLinkUrl: '' }));
  followLink(deepLinkUrl);
}
