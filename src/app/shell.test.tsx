import { DeviceEventEmitter, Text } from 'react-native';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { webPrefix } from '@/api/config';
import { AtomSnackbar } from '@/components/AtomSnackbar';
import { openBusiness } from '@/core/session';
import { askUser, type Answer } from '@/core/userQuestion';
import { navigateToStackThenPage, navigationRef, openRoute, rootNavigate } from '@/navigation/navigation';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import { rnPersistor, store } from '@/store';
import { loginDevice, logoutDevice, setIsAuthenticated, updatePasscode } from '@/store/device';
import { setShowInitiatePaymentPermissionDrawer } from '@/store/initiatePaymentPermission';
import { updatePassport } from '@/store/passport';
import { updateUserPermissionsObject } from '@/store/userPermissions';

import { AppWrapper } from './AppWrapper';
import { followLink } from './linking';

const mockText = (text: string) => <Text>{text}</Text>;
/**
 * Jest lifts the mock calls above the imports and lets their factories refer to outer variables
 * only if the names begin with "mock", so that prefix must stay on the helpers used there.
 */
let mockBroken: string | undefined;

// Every screen only names itself and shows messages: what is tested is the way between them.
function mockNamed({ route }: { route: { name: string } }) {
  // Read again at each drawing, so clearing the variable lets the next attempt succeed. Throwing
  // while drawing sends the error to the nearest error boundary.
  if (route.name === mockBroken) throw new Error('Broken screen');
  return (
    <>
      <AtomSnackbar />
      {mockText(`at ${route.name}`)}
    </>
  );
}
// One component serves all routes, which leaves the route name as the only thing that tells the
// screens apart.
jest.mock('./screens', () => ({ getScreen: () => mockNamed }));
jest.mock('./onboardingScreens', () => ({
  onboardingScreens: { ScrSplash: () => mockNamed, ScrLogin: () => mockNamed, ScrMpin: () => mockNamed },
}));
// Printing the id lets a test see which payment request was taken.
jest.mock('@/screens/payments/terminal/DrawerInitiatePayment', () => ({
  DrawerInitiatePayment: ({ credit_transaction_id }: { credit_transaction_id: string }) =>
    mockText(`request ${credit_transaction_id}`),
}));
// With null as the referrer, reportReferrer returns before it logs or stores anything.
jest.mock('@/platform/device', () => ({ getInstallReferrer: async () => null, deviceName: () => 'Phone' }));
jest.mock('@/core/notificationPermission', () => ({ checkNotificationPermission: async () => {} }));
jest.mock('@/core/marketing', () => ({ getAllEvents: async () => [], trackMarketingEvent: async () => {} }));

/**
 * The innermost route in front, whereas the root state behind the next helper knows only the tabs.
 */
const route = () => navigationRef.getCurrentRoute()?.name;
const tab = () => navigationRef.getRootState()?.routes[navigationRef.getRootState()!.index].name;
/**
 * Lists the stack of the tab in front, lowest screen first. The tab must have been drawn already,
 * as it has no nested state before that.
 */
const lying = () =>
  navigationRef
    .getRootState()!
    .routes.find((entry) => entry.name === tab())!
    .state!.routes.map(({ name }) => name);
const allow = (permissions: Record<string, boolean>) => store.dispatch(updateUserPermissionsObject(permissions));
/**
 * Wrapped in act, so that the screens are drawn anew before the next check reads them.
 */
const pressBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));

// The order matters: startApplication sets the authenticated flag to false, so the sign-in waits
// until the stored state is back and the splash screen stands. The empty permission map refuses no
// tab, because mayOpenTab lets everything pass when the map has no keys.
beforeEach(async () => {
  allow({});
  await render(<AppWrapper />);
  await waitFor(() => expect(rnPersistor.isRestored()).toBe(true));
  await waitFor(() => expect(route()).toBe('ScrSplash'));
  await act(() => {
    store.dispatch(setIsAuthenticated(true));
    store.dispatch(loginDevice());
  });
  await waitFor(() => expect(tab()).toBe('HomeStack'));
});

test('a bare name opens in the tab that has the screen, above its first one, and returns to one that lies below', async () => {
  await act(() => openRoute('ScrSearchToAddProduct'));
  expect([tab(), lying()]).toEqual(['StockStack', ['ScrViewStocks', 'ScrSearchToAddProduct']]);
  await act(() => openRoute('ScrManageCategories'));
  await act(() => openRoute('ScrAddCategory'));
  // The search screen lies second of four here, so opening it drops the two category screens above
  // it instead of adding a fifth.
  await act(() => openRoute('ScrSearchToAddProduct'));
  expect(lying()).toEqual(['ScrViewStocks', 'ScrSearchToAddProduct']);
  // Both calls run before anything is drawn again, so the second has to build on the first one's
  // result and not on the stack last shown.
  await act(() => {
    openRoute('ScrManageCategories');
    openRoute('ScrAddCategory');
  });
  expect(lying()).toEqual(['ScrViewStocks', 'ScrSearchToAddProduct', 'ScrManageCategories', 'ScrAddCategory']);
  // The cast gets an unknown name past the types. At run time it must leave the current screen
  // standing.
  await act(() => openRoute('NoSuchRoute' as RouteName));
  expect(route()).toBe('ScrAddCategory');
});

test('a tab press returns to the first screen, refuses without permission, and the bar hides on deeper screens', async () => {
  // With true as the third argument the page stands alone in its stack, without scrMore beneath
  // it.
  await act(() => navigateToStackThenPage('MoreStack', 'ScrHelpAndSupportSearch', true));
  expect(lying()).toEqual(['ScrHelpAndSupportSearch']);
  await act(() => navigateToStackThenPage('MoreStack', 'scrMore', true));
  expect(lying()).toEqual(['scrMore']);

  // The map names only stock_view. Once it has any key, a missing one counts as refused for the
  // tab buttons, so Sales is turned down without being set to false.
  await act(() => allow({ stock_view: true }));
  await fireEvent.press(screen.getByRole('tab', { name: 'Sales' }));
  expect(screen.getByText('You Do Not Have Permission to Access this Section')).toBeOnTheScreen();
  expect(route()).toBe('scrMore');
  await fireEvent.press(screen.getByRole('tab', { name: 'Stock' }));
  expect(route()).toBe('ScrViewStocks');
});

test('names of refused areas open nothing but a notice, and a refused tab holds only its notice', async () => {
  allow({ sale_view: false, expense_view: false });
  await act(() => rootNavigate('ScrAddSales'));
  expect(screen.getByText('You Do Not Have Permission to Access this Section')).toBeOnTheScreen();
  // Naming the stack does not get round its gate: the target is refused and ScrHome stays in
  // front.
  await act(() => navigateToStackThenPage('SalesStack', 'ScrAddCustomer'));
  expect(route()).toBe('ScrHome');
  // The gate belongs to the tab and not to the screen, so this one opens in MoreStack although
  // expense_view is false.
  await act(() => navigateToStackThenPage('MoreStack', 'ScrAddExpense'));
  expect(route()).toBe('ScrAddExpense');
  // The name is asked for without a tab. With Sales refused, it opens in PurchaseStack.
  await act(() => openRoute('ScrAddCustomer'));
  expect(tab()).toBe('PurchaseStack');
  // The permission goes while the tab is in front. TabStack then swaps its routes, and the
  // customer screen disappears with them.
  await act(() => allow({ purchase_view: false }));
  expect(lying()).toEqual(['ScrNoPermission']);
});

test('the back key returns a quick action to where it came from, other screens one step', async () => {
  await act(() => navigateToStackThenPage('SalesStack', 'ScrAddSales', false, { isQuickAction: true }));
  await act(() => openRoute('ScrSearchDoctor'));
  // This returns to the sales form below the search with new parameters. The quick-action mark
  // from the first opening must outlast them, or the back key would stop at ScrViewSales instead
  // of going to HomeStack.
  await act(() => openRoute('ScrAddSales', { notices: ['Back'] }));
  expect(lying()).toEqual(['ScrViewSales', 'ScrAddSales']);
  await pressBack();
  expect([tab(), route()]).toEqual(['HomeStack', 'ScrHome']);
  // The way back may name a screen that was not open before: ScrGlobalSearch is then put above
  // ScrHome.
  const parameters = { isQuickAction: true, quickActionStack: 'HomeStack', quickActionScreen: 'ScrGlobalSearch' } as const;
  await act(() => openRoute('ScrStockViewProductSubstitutes', parameters));
  await pressBack();
  expect(lying()).toEqual(['ScrHome', 'ScrGlobalSearch']);
  // Opened again from another screen, it leads back to that one.
  await act(() => openRoute('ScrProductDetails'));
  await act(() => openRoute('ScrStockViewProductSubstitutes'));
  expect(lying()).toEqual(['ScrViewStocks', 'ScrProductDetails', 'ScrStockViewProductSubstitutes']);
  await pressBack();
  expect(route()).toBe('ScrProductDetails');
});

// Stock is entered twice and Sales once, with a side trip to the settings in MoreStack. Each quick
// action remembers its own origin, so the way back crosses the tabs in reverse order.
test('a long way through the tabs leads back step by step, and what is left does not lie about', async () => {
  const backTo = (quickActionStack: TabName, quickActionScreen: RouteName) => ({
    isQuickAction: true,
    quickActionStack,
    quickActionScreen,
  });
  // The isAnother flag adds a second details screen above the first, where a plain opening would
  // return to the one below.
  const openDetails = (params: object) =>
    act(() => rootNavigate('StockStack', { screen: 'ScrProductDetails', params, isAnother: true }));
  await openDetails(backTo('HomeStack', 'ScrHome'));
  await act(() => openRoute('ScrViewStatement'));
  await act(() => navigateToStackThenPage('SalesStack', 'ScrAddSales', false, backTo('StockStack', 'ScrViewStatement')));
  await act(() => navigateToStackThenPage('MoreStack', 'ScrSaleSettings', true));
  // Sales already holds this form, so it comes to the front again and keeps StockStack with
  // ScrViewStatement as its origin. The settings screen is therefore missing from the way back.
  await act(() => openRoute('ScrAddSales', { fromScreen: 'ScrSaleSettings' }));
  await openDetails(backTo('SalesStack', 'ScrAddSales'));
  await act(() => openRoute('ScrViewStatement'));
  // The repeated pair makes five entries in all: the stock list, then details and statement twice.
  expect(lying()).toEqual(['ScrViewStocks', ...Array(2).fill(['ScrProductDetails', 'ScrViewStatement']).flat()]);

  const seen = [];
  // Five presses are expected: the second statement to its details, across to the sales form, back
  // to the first statement, to its details, and home.
  while (tab() !== 'HomeStack') {
    await pressBack();
    seen.push(route());
  }
  expect(seen).toEqual(['ScrProductDetails', 'ScrAddSales', 'ScrViewStatement', 'ScrProductDetails', 'ScrHome']);
  // A tab without nested state counts as one. A higher number would mean that a screen was left
  // behind on the way.
  const stacks = navigationRef.getRootState()!.routes.map(({ state }) => state?.routes.length ?? 1);
  expect(stacks).toEqual([1, 1, 1, 1, 1]);
});

test('links move as screens do, and one for a payment is taken in any tab', async () => {
  await act(() => store.dispatch(updatePasscode('check')));
  await act(() => openBusiness({ access_token: 'token' }, { entry: { business_id: 7 } as never }));
  const follow = (url: string) => act(() => followLink(url));

  await follow('orvanta://sale/add');
  await act(() => openRoute('ScrSearchDoctor'));
  // The web address must act like the application's own scheme: it returns to the open form and
  // drops the doctor search above it.
  await follow(`${webPrefix}sale/add`);
  expect(lying()).toEqual(['ScrViewSales', 'ScrAddSales']);
  await follow('orvanta://tickets/details/12');
  expect(lying()).toEqual(['scrMore', 'ScrViewTicketDetails']);
  // The last part of the path arrives as a string, '12', and not as a number.
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({ ticket_id: '12' });
  await pressBack();
  expect(lying()).toEqual(['ScrViewSales', 'ScrAddSales']);
  await follow('orvanta://business/select');
  expect(lying()).toEqual(['ScrHome', 'ScrChooseBusiness']);
  await follow('orvanta://home/view');
  expect(lying()).toEqual(['ScrHome']);

  // This link changes no screen. It shows the request over whatever is in front.
  await follow('orvanta://payments/pos/77');
  expect(screen.getByText('request 77')).toBeOnTheScreen();
  // The flag lives in the shared store, so it would outlast this test.
  await act(() => store.dispatch(setShowInitiatePaymentPermissionDrawer(false)));
});

test('a link leads back to the form in which it came, and the same one twice holds nobody', async () => {
  await act(() => store.dispatch(updatePasscode('check')));
  await act(() => openBusiness({ access_token: 'token' }, { entry: { business_id: 7 } as never }));
  await act(() => navigateToStackThenPage('MoreStack', 'ScrCashAndBank'));
  await act(() => openRoute('ScrAddBankAccount'));
  const form = lying();
  const params = () => navigationRef.getCurrentRoute()?.params as Record<string, unknown> | undefined;
  // Seven links leave five screens. The repeated help and ticket 6 links add nothing, while
  // tickets 5 and 6 both stand because their parameters differ. Cash and bank opens anew above the
  // form, although the same screen also lies below it.
  for (const path of [
    'helpandsupport',
    'helpandsupport',
    'cash-and-bank',
    'tickets/details/5',
    'tickets/details/6',
    'tickets/details/6',
    'helpandsupport',
  ]) {
    await act(() => followLink(`orvanta://${path}`));
  }
  const back: unknown[] = [];
  // The limit of nine ends the loop should a back press fail to shorten the stack.
  while (lying().length > form.length && back.length < 9) {
    back.push(params()?.ticket_id ?? route());
    await pressBack();
  }
  expect(back).toEqual(['ScrHelpAndSupportList', '6', '5', 'ScrCashAndBank', 'ScrHelpAndSupportList']);
  expect(lying()).toEqual(form);
  // Home lies in another tab. Following its link twice must still take only one press to undo.
  for (const path of ['home/view', 'home/view']) await act(() => followLink(`orvanta://${path}`));
  expect(route()).toBe('ScrHome');
  await pressBack();
  expect(lying()).toEqual(form);

  // The bill stands once: nothing leads back to what its own link has closed.
  await act(() => openRoute('ScrAddExpense'));
  await act(() => openRoute('ScrSelectExpenseParty'));
  await act(() => followLink('orvanta://expense/add'));
  await pressBack();
  expect(lying()).toEqual(form);
});

test('a screen that cannot be drawn leaves the others alone, and can be tried again', async () => {
  // React reports errors caught while drawing on the console, which would fill the test output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  mockBroken = 'ScrAboutUs';
  await act(() => openRoute('ScrAddSales'));
  await act(() => openRoute('ScrAboutUs'));
  expect(screen.getByText('Something went wrong')).toBeOnTheScreen();
  // Cleared before the press, as trying again draws the same screen at once.
  mockBroken = undefined;
  await fireEvent.press(screen.getByRole('button', { name: 'Try Again' }));
  expect(screen.getByText('at ScrAboutUs')).toBeOnTheScreen();
  await act(() => openRoute('ScrAddSales'));
  expect(screen.getByText('at ScrAddSales')).toBeOnTheScreen();
  jest.restoreAllMocks();
});

test('another business finds no screen of the last one', async () => {
  await act(() => openRoute('ScrAddSales', { notices: ['Old'] }));
  await act(() => openRoute('ScrChooseBusiness'));
  // The route is asked for in the same step as the change of business, before the tabs are drawn
  // anew. It must land in the new tabs.
  await act(() => {
    openBusiness({ access_token: 'other' }, { entry: { business_id: 8 } as never });
    openRoute('ScrHome');
  });
  expect([tab(), lying()]).toEqual(['HomeStack', ['ScrHome']]);
  // Screens in tabs behind the front one can stay drawn but hidden, so the query has to include
  // hidden elements to prove that the form is gone.
  expect(screen.queryByText('at ScrAddSales', { includeHiddenElements: true })).toBeNull();
});

test('a log-out opens the login screen of the stack that is only about to show, and drops a question that was open', async () => {
  let asked!: Promise<Answer>;
  // Without void, the callback would hand the promise to act, which would wait for an answer that
  // nobody gives.
  await act(() => void (asked = askUser({ title: 'Saved already?', text: '', left: 'Another one', right: 'The same' })));
  expect(screen.getByText('Saved already?')).toBeOnTheScreen();
  // The login screen is requested before its stack has been drawn, so the request has to be kept
  // until that stack shows.
  await act(() => {
    store.dispatch(logoutDevice());
    rootNavigate('ScrLogin');
  });
  await waitFor(() => expect(route()).toBe('ScrLogin'));
  expect(screen.queryByText('Saved already?')).toBeNull();
  // The question is settled with undefined, so code waiting for the answer goes on after the
  // log-out.
  expect(await asked).toBeUndefined();
});

test('a link that came while the application was locked opens once, after the unlock', async () => {
  await act(() => openBusiness({ access_token: 'token' }, { entry: { business_id: 7 } as never }));
  // A known user with a passcode but without authentication is the locked state. A link that comes
  // now waits behind the splash screen.
  await act(() => {
    store.dispatch(updatePassport({ auth_token: 'user' }));
    store.dispatch(updatePasscode('check'));
    store.dispatch(setIsAuthenticated(false));
  });
  await act(() => followLink('orvanta://tickets/details/12'));
  expect(route()).toBe('ScrSplash');
  // Unlocking asks for ScrHome itself, yet the waiting link wins the first time. The second unlock
  // ends on ScrHome, which shows that the link was used up.
  const unlock = () =>
    act(() => {
      openBusiness({ access_token: 'token' }, { entry: { business_id: 7 } as never });
      openRoute('ScrHome');
    });
  await unlock();
  await waitFor(() => expect(route()).toBe('ScrViewTicketDetails'));
  await act(() => store.dispatch(setIsAuthenticated(false)));
  await unlock();
  await waitFor(() => expect(route()).toBe('ScrHome'));
});
