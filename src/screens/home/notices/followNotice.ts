/*
 * Opens what a notice points to: a ticket, a payment request or a deep link, tried in that order.
 * A payment request is not a page but a drawer, raised through the store.
 */
import type { Notice } from '@/api/notices';
import { paymentRequestId } from '@/core/paymentRequest';
import { backToHere, navigateToDeepLink, navigateToStackThenPage, openRoute } from '@/navigation/navigation';
import { HomeScreens, MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { setDeepLinkNavigationState } from '@/store/application';
import { setShowInitiatePaymentPermissionDrawer, setTransactionIdInitiatePayment } from '@/store/initiatePaymentPermission';

/** Shows the request of a card terminal to which the address leads, if it leads to one. */
export function raisePaymentRequest(address: string): boolean {
  const id = paymentRequestId(address);
  // Only null means that the address is no payment request; the caller then goes on to treat it as
  // a link.
  if (id === null) return false;
  // The id is stored before the drawer is told to show.
  store.dispatch(setTransactionIdInitiatePayment(id));
  store.dispatch(setShowInitiatePaymentPermissionDrawer(true));
  store.dispatch(setDeepLinkNavigationState({ path: '' }));
  return true;
}

/** Opens what a notice is about. */
export function followNotice(notice: Notice) {
  // Without an address nothing opens, not even a ticket.
  if (!notice.press_action_url) return;
  if (notice.ticket_id) {
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrViewTicketDetails, false, {
      ticket_details: notice,
      ...backToHere(),
    });
  } else if (raisePaymentRequest(notice.press_action_url)) openRoute(HomeScreens.ScrHome);
  else navigateToDeepLink(notice.press_action_url);
}
