/*
 * Saves and deletes the open purchase by way of useBillSaving, which gets its purchase-specific
 * parts from purchaseKind. save puts the payment form into the purchase, turns that into a request
 * and hands over the calls for adding, editing and reading; remove hands over a single call. Both
 * pass a finish step that leaves the screen with a message, so navigation belongs there and not
 * after the call.
 */
import { deletePurchase, getPurchaseDetails, savePurchase, type PurchaseRequest, type SavedPurchaseReply } from '@/api/purchases';
import { firstBegun } from '@/core/bills/billDeed';
import { useBillSaving, type SavedKind } from '@/core/bills/useBillSaving';
import { deedParty } from '@/core/deeds/openDeeds';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { takeSavedPurchase } from '@/core/purchases/openPurchase';
import { INR } from '@/core/values';
import { openRoute, returnOr } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewPurchase, type PurchaseState } from '@/store/addPurchase';
import type { BillPaymentForm } from '@/store/billPayment';
import { Mode } from '@/store/modes';

import { purchaseDrafts } from './purchaseDrafts';
import { purchasePayload, withPayment } from './purchasePayload';

const purchaseKind: SavedKind<PurchaseState> = {
  kind: 'purchase',
  current: currentPurchase,
  change: changePurchase,
  beginAfresh: () => store.dispatch(addNewPurchase()),
  openSaved: takeSavedPurchase,
  // The draft's id is kept on the open purchase. Once another bill is open, the id found there
  // would belong to that one's draft, so only begun_at then tells which draft to end.
  endDraft: (purchase, isOpen) =>
    purchaseDrafts.end(firstBegun(purchase), isOpen ? currentPurchase().purchase_draft_id : undefined),
  endLeft: (begun_at) => void purchaseDrafts.end(begun_at, undefined),
};

/**
 * isSame compares these texts too when the distributor differs, so whatever is put in or left out
 * here changes what counts as the same bill.
 */
const lineOf = ({ purchase_invoice_no, purchase_invoice_amount }: PurchaseRequest) =>
  `Bill ${purchase_invoice_no}, ${INR(purchase_invoice_amount)}`;

/** All that changes what the back end holds of a purchase. */
export function usePurchaseSaving() {
  const bill = useBillSaving(purchaseKind);

  function save(form: BillPaymentForm) {
    // The store is read when save is called, not at render, and the payment is merged before the
    // payload is built.
    const purchase = withPayment(currentPurchase(), form);
    // As a sale.
    if (purchase.view_mode === Mode.add) changePurchase(purchase);
    const { view_mode, distributor_detail } = purchase;
    const { distributor_id, distributor_name } = distributor_detail;
    // Fixed before the save, since finish runs later, when the store may have moved on.
    const isEdit = view_mode === Mode.edit;
    bill.save<PurchaseRequest, SavedPurchaseReply>(purchase, {
      request: { ...purchasePayload(purchase), overwrite_warning: false },
      lineOf,
      party: deedParty('distributor', distributor_id, `of ${distributor_name}`),
      add: (request, sent) => savePurchase('add', request, sent),
      edit: (request) => savePurchase('edit', request),
      read: getPurchaseDetails,
      // What is owed to him has changed with the first save.
      typedOf: (typed) => ({ ...typed, distributor: undefined }),
      // A distributor has no number twice. Or it went to the wrong one at first.
      isSame: (sent, typed, isSameParty) =>
        isSameParty ? sent.purchase_invoice_no === typed.purchase_invoice_no : lineOf(sent) === lineOf(typed),
      finish: async () => {
        const { Purchase_AddPurchase_Added, Purchase_AddPurchase_Edited } = MarketingEvent;
        // Not awaited: leaving the screen does not wait for the tracking.
        void trackMarketingEvent(isEdit ? Purchase_AddPurchase_Edited : Purchase_AddPurchase_Added);
        const openList = () => openRoute(PurchaseScreens.ScrViewPurchases, { from_screen: PurchaseScreens.ScrAddPurchase });
        // A saved one can have been opened over a sale that is still being typed.
        await bill.leave('Purchase Synced Successfully', isEdit ? () => returnOr(openList) : openList);
      },
    });
  }

  function remove() {
    const { purchase_id } = currentPurchase().purchase_detail;
    // act supplies read to this function, and its members go into the request beside the id.
    bill.act((read) => deletePurchase({ purchase_id, ...read }), {
      finish: async () => {
        const openList = () => openRoute(PurchaseScreens.ScrViewPurchases);
        await bill.leave('Purchase Deleted Successfully', () => returnOr(openList));
      },
    });
  }

  return { isBusy: bill.isBusy, isPerhapsDone: bill.isPerhapsDone, save, remove };
}
