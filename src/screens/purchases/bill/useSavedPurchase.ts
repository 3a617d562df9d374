/*
 * Loads a saved purchase from the back end and turns it into the state that an open bill holds.
 * The reader takes the id from the bill that is open now, fetches its details and hands back a
 * failure text or the new state, each with a check of whether the answer still matters. The hook
 * gives this reader and the store's setter to the shared bill loader.
 */
import { getPurchaseDetails, type PurchaseDetails } from '@/api/purchases';
import { LOADING_FAILED, useSavedBill } from '@/components/bill/useSavedBill';
import { asSaved } from '@/core/bills/firstPayment';
import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import type { PurchaseState } from '@/store/addPurchase';
import { Mode } from '@/store/modes';

import { loadSettledReturns } from './settledReturns';

/** What the back end says of a saved purchase, as the open bill holds it. */
export function fromDetails(details: PurchaseDetails): Partial<PurchaseState> {
  const products_purchased = details.products_purchased ?? [];
  const purchase_detail = details.purchase_detail ?? {};
  // Worked out here from the products, then spread after `purchase_detail` below, so it replaces
  // an amount of the same name in the answer.
  const purchase_bill_discount_amount = new PurchasesAnalytics().calculateBillDiscountAmount(
    products_purchased,
    purchase_detail.purchase_bill_discount,
  );
  return {
    products_purchased,
    purchase_detail: {
      ...purchase_detail,
      purchase_bill_discount_amount,
      due_counted_from: purchase_detail.purchase_invoice_date,
    },
    distributor_detail: details.distributor_detail ?? {},
    initial_payment: asSaved(details.initial_payment ?? {}, purchase_detail.purchase_invoice_date),
    added_payments: details.added_payments?.map((payment) => asSaved(payment, purchase_detail.purchase_invoice_date)),
    all_payments: details.all_payments ?? [],
    later_payment_amount: details.later_payment_amount ?? undefined,
    is_discount_percent: details.is_discount_percent ?? true,
    as_read: details.as_read ?? undefined,
  };
}

async function readPurchase() {
  const { begun_at, purchase_detail } = currentPurchase();
  const { purchase_id } = purchase_detail;
  // A bill without an id has nothing to fetch: no request goes out and no failure is named.
  if (purchase_id === undefined) return { isWanted: () => false };
  const isWanted = () => {
    const open = currentPurchase();
    // Reads the store anew at each call. The id alone would not do: the same purchase opened a
    // second time has the same id, but `begun_at` can tell the two apart.
    return open.begun_at === begun_at && open.view_mode === Mode.view && open.purchase_detail.purchase_id === purchase_id;
  };
  const details = await getPurchaseDetails(purchase_id);
  // `||` and not `??`, so that an empty message also falls back to the general text.
  if (details.statusCode !== 200) return { isWanted, failure: details.message || LOADING_FAILED };
  return { isWanted, ...(await loadSettledReturns(fromDetails(details.data))) };
}

export const useSavedPurchase = (isViewed: boolean) =>
  useSavedBill<PurchaseState>({ kind: 'purchase', isViewed, read: readPurchase, take: changePurchase });
