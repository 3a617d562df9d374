import type { PartyDetail, PartyId, SavedPaymentReply } from '@/api/payments';
import { hideMessage, showSuccess } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { forgetScreens, liesBeneath, navigateToStackThenPage, openRoute, rootNavigate } from '@/navigation/navigation';
import { tabRoutes } from '@/navigation/stackRoutes';
import { MoreScreens, PurchaseScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

/** The party of a payment in (from a customer) or out (to a distributor). */
export type EntityInfo = { entity_id: Identifier; entity_type: 'customer' | 'distributor' };

export const isFromCustomer = (entity: Partial<EntityInfo> | undefined) => entity?.entity_type === 'customer';

export const partyId = ({ entity_id, entity_type }: EntityInfo): PartyId =>
  entity_type === 'customer' ? { customer_id: entity_id } : { distributor_id: entity_id };

export const profileOf = (isCustomer: boolean) =>
  isCustomer ? SalesScreens.ScrSaleViewCustomer : PurchaseScreens.ScrDistributorProfile;

/** What he owes on bills, or is owed. */
export const billsDue = ({ customer_sale_due, distributor_purchase_due }: PartyDetail, isCustomer: boolean) =>
  (isCustomer ? customer_sale_due : distributor_purchase_due) ?? 0;

export const dueColor = (due: number) => (due < 0 ? themeColors.redError : themeColors.systemGreen);

const steps = [
  MoreScreens.ScrSelectPayMode,
  MoreScreens.ScrCreditDebitNoteSettle,
  MoreScreens.ScrAddPaymentInOut,
  MoreScreens.ScrAddTxnDetails,
];

/** Once a payment is saved, or given up, no way back may lead to its filled forms. */
export const forgetPaymentSteps = () => forgetScreens(RootStack.MoreStack, steps);

/**
 * Back to the party. A bill that was opened from the profile and lies over it stays open, and shows instead. So does a
 * saved one that is being changed: what is typed there has no draft, and another bill of the party would take its place.
 */
export function openProfile(isCustomer: boolean) {
  const tab = isCustomer ? RootStack.SalesStack : RootStack.PurchaseStack;
  const bill = isCustomer ? SalesScreens.ScrAddSales : PurchaseScreens.ScrAddPurchase;
  const { addSale, addPurchase } = store.getState();
  const isChanged = (isCustomer ? addSale : addPurchase).view_mode === Mode.edit;
  const beneath = isChanged ? tabRoutes[tab][0] : profileOf(isCustomer);
  if (liesBeneath(tab, beneath, bill)) rootNavigate(tab);
  else navigateToStackThenPage(tab, profileOf(isCustomer));
  forgetPaymentSteps();
}

/** The receipt of a payment just saved; it leads on to the party's profile. `word` tells what it does not say. */
export function openReceipt(isCustomer: boolean, saved: Partial<SavedPaymentReply>, party_detail: PartyDetail, word = '') {
  const { payment_in_sales_summary_id, payment_out_purchase_summary_id } = saved;
  // The receipt says the same, and its buttons would lie under the message.
  hideMessage();
  openRoute(MoreScreens.ScrViewPaymentReceipt, {
    payment: isCustomer ? { payment_in_sales_summary_id } : { payment_out_purchase_summary_id },
    party_detail,
    from_screen: profileOf(isCustomer),
  });
  forgetPaymentSteps();
  showSuccess(word);
}
