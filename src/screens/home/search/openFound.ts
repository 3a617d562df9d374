/*
 * Opens the page that belongs to a found bill, party or composition. A party or composition is put
 * in the store before its page is opened, while a bill travels in the call itself. Most calls pass
 * backToHere() along, and payments name fromScreen instead.
 */
import type { FoundBill, FoundComposition, FoundParty } from '@/api/search';
import { viewPurchase } from '@/core/purchases/openPurchase';
import { viewSale } from '@/core/sales/openSale';
import { backToHere, navigateToStackThenPage, rootNavigate } from '@/navigation/navigation';
import { HomeScreens, MoreScreens, PurchaseScreens, RootStack, SalesScreens, StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectCustomer } from '@/store/customer';
import { selectDistributor } from '@/store/distributor';
import { selectStock } from '@/store/stock';

const fromScreen = HomeScreens.ScrHome;

/**
 * The kinds are compared letter for letter. A payment without its summary id, or a kind not named
 * here, opens nothing.
 */
export function openBill(bill: FoundBill) {
  const { payment_in_sales_summary_id, payment_out_purchase_summary_id } = bill;
  const openPayment = (initial: boolean, transaction: FoundBill) =>
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrLaterPaymentViewMode, initial, { transaction, fromScreen });
  if (bill.txn_type === 'Sales') viewSale(bill, backToHere());
  else if (bill.txn_type === 'Purchases') viewPurchase(bill, backToHere());
  else if (bill.txn_type === 'Payment In' && payment_in_sales_summary_id) openPayment(true, bill);
  else if (bill.txn_type === 'Payment Out' && payment_out_purchase_summary_id) {
    // Only the id is handed over here, whereas a payment in passes the whole bill.
    openPayment(false, { payment_out_purchase_summary_id });
  }
}

export function openParty(party: FoundParty) {
  // A party with neither id opens nothing.
  if (party.distributor_id) {
    store.dispatch(selectDistributor(party));
    navigateToStackThenPage(RootStack.PurchaseStack, PurchaseScreens.ScrDistributorProfile, false, backToHere());
  } else if (party.customer_id) {
    store.dispatch(selectCustomer(party));
    navigateToStackThenPage(RootStack.SalesStack, SalesScreens.ScrSaleViewCustomer, false, backToHere());
  }
}

export function openComposition(composition: FoundComposition) {
  // Dispatching is synchronous, so the choice is in the store before the navigation starts.
  store.dispatch(selectStock(composition));
  const screen = StockScreens.ScrStockViewProductSubstitutes;
  rootNavigate(RootStack.StockStack, { screen, params: backToHere(), isAnother: true });
}
