/*
 * Puts the store into a given sign-in state, sends an address through `linking.getStateFromPath`
 * and compares the route that comes out, or what the store then holds. The store is the
 * application's own and outlives each test, so a test calls `set` first and then `open`, which
 * reads the state at the moment of the call.
 */
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { loginDevice, logoutDevice, setIsAuthenticated, updatePasscode } from '@/store/device';
import { updatePassport } from '@/store/passport';
import { openedBusiness } from '@/store/resetBusinessData';

import { linking } from './linking';

/**
 * `opened` falls back to `business_id`, so the stored business and the open one agree unless a row
 * parts them: 7 stored with 6 opened ends on `ScrChooseBusiness`.
 */
const set = (state: { token?: string; mpin?: string; business_id?: number; opened?: number; unlocked?: boolean }) => {
  store.dispatch(updatePassport({ access_token: state.token }));
  store.dispatch(updatePasscode(state.mpin ?? ''));
  store.dispatch(
    updateBusiness({
      ...initialBusinessState,
      business: { ...initialBusinessState.business, business_id: state.business_id ?? 0 },
    }),
  );
  store.dispatch(openedBusiness({ business_id: state.opened ?? state.business_id ?? 0 }));
  store.dispatch(setIsAuthenticated(state.unlocked ?? false));
  store.dispatch(loginDevice());
};

/** The route that a link ends on, with its parameters. */
const open = (path: string) => {
  // The last route of a level is the one in front: `tickets/details/12` gives `MoreStack` with
  // `scrMore` beneath and the ticket on top.
  let route = linking.getStateFromPath(path, linking.config)?.routes.at(-1);
  while (route?.state) route = route.state.routes.at(-1) as typeof route;
  return route && [route.name, route.params].filter(Boolean);
};

const full = { token: 't', mpin: 'm', business_id: 7, unlocked: true };

// `authenticate/register` shows two steps at work: without a token `passGate` parses it to
// `ScrBusinessType`, and `holdLock` turns that into `ScrLogin`. `ScrOtp` is not in `AFTER_PROOF`
// and passes with its parameters.
test.each([
  ['signed out', {}, 'sale/add', ['ScrLogin']],
  ['signed out', {}, 'authenticate/9000000001/123456', ['ScrOtp', { mobile: '9000000001', otp: '123456' }]],
  ['signed out', {}, 'authenticate/register', ['ScrLogin']],
  ['signed out, but with a lock', { mpin: 'm' }, 'authenticate/register', ['ScrLogin']],
  ['no token and no proof of who it is', {}, 'authenticate/setup-mpin', ['ScrLogin']],
  ['without an MPIN, unlocked', { ...full, mpin: '' }, 'sale/add', ['ScrSetupMpin']],
  ['without an MPIN after a restart', { ...full, mpin: '', unlocked: false }, 'sale/add', ['ScrLogin']],
  ['without a business', { ...full, business_id: 0 }, 'tickets', ['ScrChooseBusiness']],
  ['after a refused change of business', { ...full, opened: 6 }, 'sale/add', ['ScrChooseBusiness']],
  ['without a business, locked', { token: 't', mpin: 'm' }, 'tickets', ['ScrLogin']],
  ['in a business', full, 'authenticate/9000000001/123456', ['ScrHome']],
  ['in a business', full, 'tickets/details/12', ['ScrViewTicketDetails', { ticket_id: '12' }]],
  ['in a business', full, 'purchase/add-scan', ['ScrPurchaseBillScanPdfUpload']],
  ['in a business', full, 'sale/add?notices=abc&products_sold[]=1&fromScreen=ScrHome', ['ScrAddSales']],
  ['in a business', full, 'cash-and-bank?utm_source=sms&drawer=D', ['ScrCashAndBank', { drawer: 'D' }]],
])('%s: %o, "%s" opens %o', (_, state, path, route) => {
  set(state);
  expect(open(path)).toEqual(route);
});

test('a phone that was logged out from elsewhere gets no new MPIN by a link', () => {
  set({ mpin: 'm', unlocked: true });
  // Without a token the link still parses to `ScrSetupMpin`; it is `holdLock` that refuses it, as
  // the logout ends the unlock set above.
  store.dispatch(logoutDevice());
  expect(open('authenticate/setup-mpin')).toEqual(['ScrLogin']);
});

test('only a link that opens no screen is kept as a payment request, and an empty path is no link', () => {
  set(full);
  const requested = () => store.getState().application.deepLinkNavigationState.path;
  // In a business the first ends on `ScrHome` and the second on the help search, so neither is
  // stored as a request.
  for (const path of ['authenticate', 'helpandsupport/search/deposit']) open(path);
  expect(['', '/', '/?utm_source=sms'].map(open)).toEqual([undefined, undefined, undefined]);
  expect(requested()).toBe('');
  open('payments/pos/77');
  expect(requested()).toBe('payments/pos/77');
});

test('a link waits for the unlock, and ends with the session or the business', () => {
  const waiting = () => store.getState().application.deepLinkDetails.deepLinkUrl;
  for (const end of [logoutDevice(), openedBusiness({ business_id: 8 })]) {
    set({ ...full, unlocked: false });
    // `passGate` holds a link back only where there is an `auth_token` beside the passcode, and
    // `set` gives none.
    store.dispatch(updatePassport({ auth_token: 'u' }));
    expect(open('tickets/details/12')).toBeUndefined();
    expect(waiting()).toBe('tickets/details/12');
    store.dispatch(end as never);
    expect(waiting()).toBe('');
  }
});
