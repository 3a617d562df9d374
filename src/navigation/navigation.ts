import { CommonActions, createNavigationContainerRef, StackActions } from '@react-navigation/native';
import type { NavigationState, PartialState } from '@react-navigation/native';

import { webPrefix } from '@/api/config';
import { openAddress, openOwnAddress } from '@/platform/openAddress';
import { store } from '@/store';
import type { UserRight } from '@/store/userPermissions';

import { HomeScreens, RootStack } from './routes';
import { onboardingRoutes, tabGates, tabNames, tabRoutes, type ParamsByRoute, type RouteName, type TabName } from './stackRoutes';

type RouteParams = object;

type TabTarget = {
  screen?: RouteName;
  initial?: boolean;
  params?: ParamsOf<RouteName>;
  /** A way back: the screen is found as it was left, and not opened anew. */
  isReturn?: boolean;
  /** Opens beside one of its name that lies there already, and shows something else. */
  isAnother?: boolean;
};

/** With what `openRoute` opens a route. A tab takes one of its screens. */
export type ParamsOf<Name extends RouteName | TabName> = Name extends TabName
  ? TabTarget
  : QuickActionParams & (Name extends keyof ParamsByRoute ? ParamsByRoute[Name] : unknown);

export const navigationRef = createNavigationContainerRef<Record<RouteName | TabName, RouteParams | undefined>>();

/** The screen that the user has before him. */
export const routeInFront = () => (navigationRef.isReady() ? navigationRef.getCurrentRoute() : undefined);

export const linkPrefixes = ['orvanta://', webPrefix];

/** What one of the application's own links says after its prefix; nothing for any other address. */
export const pathOfOwnLink = (url: string) => {
  const prefix = linkPrefixes.find((own) => url.toLowerCase().startsWith(own));
  return prefix && url.slice(prefix.length);
};

const permissions = () => store.getState().userPermissions?.user_permissions_object ?? {};

// In this order: a name that holds both "sale" and "purchase" is decided by the first.
const viewPermissions: [fragment: string, right: UserRight][] = [
  ['sale', 'sale_view'],
  ['stock', 'stock_view'],
  ['purchase', 'purchase_view'],
  ['expense', 'expense_view'],
  ['report', 'business_reports_view'],
  ['cashandbank', 'cash_and_bank_view'],
];

const mayOpen = (name: string) => {
  const lowerName = name.toLowerCase();
  const match = viewPermissions.find(([fragment]) => lowerName.includes(fragment));
  return !match || permissions()[match[1]] !== false;
};

const isTab = (name: string): name is TabName => name in tabRoutes;

const registers = (tab: TabName, name: string) => {
  const gate = tabGates[tab];
  if (gate && permissions()[gate] === false) return name === 'ScrNoPermission';
  return (tabRoutes[tab] as readonly string[]).includes(name);
};

const shownTab = (state: NavigationState) => state.routes[state.index].name as TabName;

/** The tab in which a route opens: the one in front when it has the route, else the first that has it. */
const findTab = (name: string, inFront: TabName | undefined): TabName | undefined =>
  (inFront && registers(inFront, name) ? inFront : undefined) ?? tabNames.find((tab) => registers(tab, name));

/** What a quick action tells the screen that it opens: where its back key leads. */
export type QuickActionParams = {
  isQuickAction?: boolean;
  quickActionStack?: TabName;
  quickActionScreen?: RouteName;
  /** With which that one opens again if it has been closed meanwhile. */
  quickActionParams?: RouteParams;
};

const returnOf = (params: QuickActionParams = {}): QuickActionParams => {
  const { isQuickAction, quickActionStack, quickActionScreen, quickActionParams } = params;
  return isQuickAction ? { isQuickAction, quickActionStack, quickActionScreen, quickActionParams } : {};
};

type StackRoutes = PartialState<NavigationState>['routes'];

const stackOf = (root: NavigationState | undefined, tab: TabName) =>
  root?.routes.find((route) => route.name === tab)?.state as PartialState<NavigationState> | undefined;

/** From which screen a tab was last entered. Whoever leads there again from that tab returns. */
const enteredFrom = new Map<TabName, string | undefined>();

/** What lies in a stack since its last quick action. The screens below that belong to the way there. */
const sinceQuickAction = (routes: StackRoutes) =>
  routes.slice(
    Math.max(
      0,
      routes.findLastIndex(({ params }) => (params as QuickActionParams | undefined)?.isQuickAction),
    ),
  );

const openInTab = (root: NavigationState, tab: TabName, target: TabTarget) => {
  const { screen, initial = false, isReturn = false, isAnother = false } = target;
  const isFirstScreen = screen === undefined || screen === tabRoutes[tab][0];
  const tabState = stackOf(root, tab);
  const routes = tabState?.routes ?? [];
  const inFront = shownTab(root);
  const within = isFirstScreen || isReturn || tab !== inFront ? routes : sinceQuickAction(routes);
  // The one that is left can show another record, and have the name of the one below.
  const left = isReturn && tab === inFront ? routes.at(-1) : undefined;
  const lying = isAnother ? undefined : within.findLast((route) => route.name === screen && route !== left);
  const params = isReturn && lying ? undefined : target.params;
  // A picker hands its choice to the screen below, which must not forget by that how it was opened.
  const isAnswer = lying !== undefined && !initial && (tab === inFront || enteredFrom.get(inFront) === lying.key);
  if (tab !== inFront) enteredFrom.set(tab, navigationRef.getCurrentRoute()?.key);
  if (screen !== undefined && isFirstScreen && tabState?.key && !lying) {
    // A link may have opened the tab with another screen at its bottom: nothing of it stays below the first.
    navigationRef.dispatch({
      ...CommonActions.reset({ index: 0, routes: [{ name: screen, params }] }),
      target: tabState.key,
    });
    navigationRef.dispatch(CommonActions.navigate(tab));
    return;
  }
  const screenParams = isAnswer && params ? { ...returnOf(lying.params), ...params } : params;
  // `pop` returns to a screen that already lies below instead of laying a copy on top.
  const options = { merge: (isReturn || isAnswer) && !params, pop: true };
  if (screen === undefined) {
    navigationRef.dispatch(CommonActions.navigate(tab));
  } else if (tabState?.key) {
    // Straight into the tab's own stack: of two moves in a row, its parameters would keep only the second.
    const move =
      left && lying
        ? StackActions.pop(routes.length - 1 - routes.indexOf(lying))
        : lying
          ? CommonActions.navigate(screen, screenParams, options)
          : StackActions.push(screen, screenParams);
    navigationRef.dispatch({ ...move, target: tabState.key });
    navigationRef.dispatch(CommonActions.navigate(tab));
  } else {
    const target = { screen, params: screenParams, initial: initial || isFirstScreen, ...options };
    navigationRef.dispatch(CommonActions.navigate(tab, target));
  }
};

/** Closes all screens of the tabs: after a change of business they would show what belongs to the last one. */
export function startTabsAfresh() {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!root || !tabsAreShown(root)) return;
  const routes = [{ name: RootStack.HomeStack }];
  navigationRef.dispatch({ ...CommonActions.reset({ index: 0, routes }), target: root.key });
}

// A log-out or a sign-in changes the store first; the stacks follow with the next drawing. A route asked for in
// between opens as soon as its stacks exist.
let waiting: { name: RouteName | TabName; params?: RouteParams } | undefined;

const tabsAreShown = (root: NavigationState) => root.routeNames.includes(RootStack.HomeStack);

/** Whether the user works in an open business, as against signing in. */
export const tabsAreDue = () => {
  const { device } = store.getState();
  return Boolean(device.logged_in && device.isAuthenticated);
};

/** Called whenever the navigation has changed, so also when the tabs have taken the place of the sign-in stack. */
export const openWaitingRoute = () => {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!waiting || !root || tabsAreShown(root) !== tabsAreDue()) return;
  const route = waiting;
  waiting = undefined;
  openRoute(route.name, route.params);
};

/**
 * Opens a route by its bare name, wherever it is registered: in the stack in front, in another tab, or in the
 * stacks that are about to replace these. A route that already lies below is returned to.
 */
export function openRoute<Name extends RouteName | TabName>(name: Name, params?: ParamsOf<Name>) {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  if (!root) return;
  const inTabs = tabsAreShown(root);
  if (inTabs !== tabsAreDue() && (inTabs ? (onboardingRoutes as readonly string[]).includes(name) : true)) {
    waiting = { name, params };
    return;
  }
  waiting = undefined; // overtaken
  if (!inTabs) {
    if (root.routeNames.includes(name)) navigationRef.dispatch(CommonActions.navigate(name, params, { pop: true }));
    return;
  }
  if (isTab(name)) {
    openInTab(root, name, (params ?? {}) as TabTarget);
    return;
  }
  const tab = findTab(name, shownTab(root));
  if (tab) openInTab(root, tab, { screen: name, params });
}

/** The tab that shows, for a screen that has to bring the user back to it. */
export const tabInFront = (): TabName | undefined => {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  return root && tabsAreShown(root) ? shownTab(root) : undefined;
};

/** Parameters with which back leads to the screen in front now, in whatever tab, with all that is open over it. */
export function backToHere(): QuickActionParams {
  const quickActionStack = tabInFront();
  if (!quickActionStack) return {};
  const front = navigationRef.getCurrentRoute();
  return {
    isQuickAction: true,
    quickActionStack,
    quickActionScreen: front?.name as RouteName | undefined,
    quickActionParams: front?.params,
  };
}

let refuseRoute = (_mayGo: () => boolean, _go: () => void) => {};

/** Hands in what tells the user that a press leads where he may not go, unless he may by now. */
export const onRefusedRoute = (refuse: typeof refuseRoute) => {
  refuseRoute = refuse;
};

/** Opens a route unless the user's permissions refuse its area. */
export function rootNavigate<Name extends RouteName | TabName>(name: Name, params?: ParamsOf<Name>) {
  const [mayGo, go] = [() => mayOpen(name), () => openRoute(name, params)];
  if (mayGo()) go();
  else refuseRoute(mayGo, go);
}

/** Opens a screen that comes by itself. The one in front is found again as it was left. */
export function interruptWith(name: RouteName) {
  const front = routeInFront();
  if (front?.name !== name) rootNavigate(name, backToHere());
}

export function navigateToStackThenPage<Name extends RouteName>(
  stack: TabName,
  screen: Name,
  initial = false,
  params?: ParamsOf<Name>,
) {
  rootNavigate(stack, { screen, initial, params: { ...params } });
}

/** One step back in the stack in front. */
export function goBack() {
  if (navigationRef.isReady() && navigationRef.canGoBack()) navigationRef.goBack();
}

/** Leaves the screen in front for another one, so that back does not return to a form that is done with. */
export function leaveFor(name: RouteName) {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  const stack = root?.routes[root.index].state;
  const isElsewhere = !stack?.routeNames?.includes(name) || stack.routes.some((route) => route.name === name);
  if (isElsewhere) openRoute(name);
  else replaceRoute(name);
}

/** Whether a way back to `name` would close `above`, which lies over it in the same tab. */
export function liesBeneath(tab: TabName, name: RouteName, above: RouteName) {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  const names = root?.routes.find((route) => route.name === tab)?.state?.routes.map((route) => route.name) ?? [];
  return names.includes(name) && names.indexOf(name) < names.lastIndexOf(above);
}

function closeScreens(tab: TabName, isClosed: (route: StackRoutes[number]) => boolean) {
  const root = navigationRef.isReady() ? navigationRef.getRootState() : undefined;
  const stack = stackOf(root, tab);
  if (!stack?.key) return;
  const routes = stack.routes.filter((route) => !isClosed(route));
  if (routes.length === stack.routes.length) return;
  const kept = routes.length > 0 ? routes : [{ name: tabRoutes[tab][0] }];
  navigationRef.dispatch({
    ...CommonActions.reset({ index: kept.length - 1, routes: kept } as PartialState<NavigationState>),
    target: stack.key,
  });
}

/**
 * Takes screens whose work is done out of a tab, so that no way back leads to a form that is saved already. Open what
 * comes after them first.
 */
export const forgetScreens = (tab: TabName, names: RouteName[]) =>
  closeScreens(tab, ({ name }) => (names as string[]).includes(name));

/** Puts a screen in the place of the one in front, so that back does not return to it. */
export function replaceRoute<Name extends RouteName>(name: Name, params?: ParamsOf<Name>) {
  if (navigationRef.isReady()) navigationRef.dispatch(StackActions.replace(name, params));
}

/**
 * Wraps a back step: a screen that a quick action opened returns to where the quick action said, whatever the
 * screen itself would do. Left for another tab, it does not stay behind in its own, where a way back could find it.
 */
export const quickActionBackNavigationSuper = (fallback: () => boolean) => () => {
  const front = routeInFront();
  const tab = tabInFront();
  const {
    isQuickAction,
    quickActionStack,
    quickActionScreen,
    quickActionParams: params,
  }: QuickActionParams = front?.params ?? {};
  let isDone = true;
  if (isQuickAction) {
    const screen = quickActionScreen || HomeScreens.ScrHome;
    rootNavigate(quickActionStack || RootStack.HomeStack, { screen, params, isReturn: true });
  } else {
    isDone = fallback();
  }
  if (front && tab && tab !== tabInFront() && front.name !== tabRoutes[tab][0]) {
    closeScreens(tab, ({ key }) => key === front.key);
  }
  return isDone;
};

/** Leaves the screen in front for where a quick action opened it, any other as given. */
export const returnOr = (go: () => void) =>
  quickActionBackNavigationSuper(() => {
    go();
    return true;
  })();

const outsideKinds = ['http', 'https', 'whatsapp', 'mailto', 'tel', 'market'];

/** Opens one of the application's own links, or an outside address of a kind that the application uses. */
export function navigateToDeepLink(url: string) {
  const path = pathOfOwnLink(url);
  const kind = /^([a-z][a-z0-9+.-]*):/i.exec(url)?.[1].toLowerCase() ?? '';
  // Whole addresses can hold a one-time password or a customer's number.
  console.log('url', path?.split(/[/?#]/)[0] ?? kind);
  if (path === undefined && !outsideKinds.includes(kind)) return;
  // By its own scheme: some phones hand an own web address to their browser.
  const opening = path === undefined ? openAddress(url) : openOwnAddress(linkPrefixes[0] + path);
  opening.catch(() => {});
}
