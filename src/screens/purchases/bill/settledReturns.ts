/*
 * Loads the returns that a bill's adjustment stands for and, before a save, sets that adjustment
 * to their sum. loadSettledReturns gives back the very object it got when there is nothing to load
 * or the request fails; completeReturns relies on this identity to leave the store untouched.
 * While the reply is awaited the open bill can change, so completeReturns checks afterwards that
 * it is still the same one.
 */
import { getUnpaidPurchaseReturns } from '@/api/purchases';
import { LOADING_FAILED } from '@/components/bill/useSavedBill';
import { settledReturns, settledSum } from '@/core/bills/returnAdjustment';
import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { readAmount } from '@/core/values/money';
import type { PurchaseState } from '@/store/addPurchase';

type Bill = Pick<Partial<PurchaseState>, 'purchase_detail' | 'distributor_detail'>;

/** The returns of which a bill has taken its adjustment; without them these could be used again. */
export async function loadSettledReturns<Known extends Bill>(bill: Known): Promise<{ bill: Known; failure?: string }> {
  const { purchase_detail, distributor_detail } = bill;
  // Returns already on the bill are not asked for again, even if their list is empty.
  if (!readAmount(purchase_detail?.purchase_return_adjustment_amount) || distributor_detail?.unpaid_settlements) {
    return { bill };
  }
  const { statusCode, data, message } = await getUnpaidPurchaseReturns({
    distributor_id: distributor_detail?.distributor_id,
    purchase_id: purchase_detail?.purchase_id,
  });
  if (statusCode !== 200) return { bill, failure: message || LOADING_FAILED };
  const unpaid_settlements = settledReturns(data.return_adjustments ?? []);
  return { bill: { ...bill, distributor_detail: { ...distributor_detail, unpaid_settlements } } };
}

/** Before a save: what comes off the bill is what its ticked returns give. Tells what is in the way. */
export async function completeReturns(): Promise<string | undefined> {
  const before = currentPurchase();
  const { bill, failure } = await loadSettledReturns(before);
  // Read anew after the wait: the result is merged into this newer state, as spreading before
  // would undo what was typed meanwhile.
  const open = currentPurchase();
  const isSameParty = open.distributor_detail.distributor_id === before.distributor_detail.distributor_id;
  if (failure || bill === before || open.begun_at !== before.begun_at || !isSameParty) return failure;
  const { unpaid_settlements = [] } = bill.distributor_detail;
  changePurchase({
    distributor_detail: { ...open.distributor_detail, unpaid_settlements },
    purchase_detail: { ...open.purchase_detail, purchase_return_adjustment_amount: settledSum(unpaid_settlements) },
  });
  return undefined;
}
