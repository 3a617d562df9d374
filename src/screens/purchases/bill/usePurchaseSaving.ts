import { Keyboard } from 'react-native';

import { timeOuts } from '@/api/apiEndpoints';
import { deletePurchase, getPurchaseDetails, savePurchase, type PurchaseRequest, type SavedPurchaseReply } from '@/api/purchases';
import { useBillRequest } from '@/components/bill/useBillRequest';
import { begunOf, billDeed, firstBegun } from '@/core/bills/billDeed';
import { deedParty, settleDeed } from '@/core/deeds/openDeeds';
import { saveDeed } from '@/core/deeds/saveDeed';
import { useIsShown } from '@/core/hooks/useIsShown';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { quietly, type Messages } from '@/core/messages';
import { changePurchase, changePurchaseDetail, currentPurchase, followBatches } from '@/core/purchases/changePurchase';
import { openRoute, returnOr } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import type { BillPaymentForm } from '@/store/billPayment';
import { Mode } from '@/store/modes';

import { linesText, purchaseDrafts } from './purchaseDrafts';
import { purchasePayload, withPayment } from './purchasePayload';

const isStillOpen = (bill: number | undefined) => currentPurchase().begun_at === bill;

/** All that changes what the back end holds of a purchase. */
export function usePurchaseSaving({ showSuccess, showFailure }: Messages) {
  const { isBusy, send, warningsDrawer } = useBillRequest(showFailure);
  const stay = useStay();
  const isShown = useIsShown();

  /** The bill is done with. It must not come back as a new one: the next way to this screen finds a fresh purchase. */
  async function leave(bill: number | undefined, openNext: () => void) {
    if (await stay(timeOuts.successNavigationTimeout)) openNext();
    if (isStillOpen(bill)) store.dispatch(addNewPurchase());
  }

  function save(form: BillPaymentForm) {
    // What is typed under the loader would be lost.
    Keyboard.dismiss();
    changePurchase((purchase) => withPayment(purchase, form));
    let purchase = currentPurchase();
    const { begun_at: bill, view_mode, purchase_detail, distributor_detail } = purchase;
    const { distributor_id, distributor_name } = distributor_detail;
    if (!purchase_detail.purchase_invoice_no) return showFailure('Please Enter Invoice No First');
    if (!distributor_id) return showFailure('Please Distributor First');

    const payload = purchasePayload(purchase);
    const isEdit = view_mode === Mode.edit;
    send<SavedPurchaseReply>({
      send: async (overwrite_warning) => {
        const request = { ...payload, overwrite_warning };
        const addition = () => ({ ...request, draft_begun_at: firstBegun(purchase) });
        const reply = await (isEdit
          ? savePurchase('edit', request)
          : saveDeed<PurchaseRequest, SavedPurchaseReply>(
              billDeed('purchase', firstBegun(purchase)),
              {
                kind: 'purchase',
                lineOf: () => `Bill ${purchase_detail.purchase_invoice_no}`,
                party: deedParty('distributor', distributor_id, `of ${distributor_name}`),
                add: (added, sent) => savePurchase('add', added, sent),
                read: (saved) => getPurchaseDetails(saved.purchase_id ?? 0),
                change: ({ purchase_id }) => {
                  if (isStillOpen(bill)) {
                    changePurchase({ view_mode: Mode.edit });
                    changePurchaseDetail({ purchase_id });
                  }
                  return savePurchase('edit', { ...request, purchase_id });
                },
                become: (deed) => {
                  void purchaseDrafts.end(firstBegun(purchase), purchase.purchase_draft_id, linesText(purchase));
                  const name = { first_begun_at: begunOf(deed), purchase_draft_id: undefined };
                  if (isStillOpen(bill)) changePurchase(name);
                  purchase = { ...purchase, ...name };
                  return addition();
                },
              },
              addition(),
              isShown,
            ));
        if (reply.statusCode !== 200 && isStillOpen(bill)) followBatches(reply.data);
        return reply;
      },
      finish: async ({ data }) => {
        const isOpen = isStillOpen(bill);
        if (isShown()) settleDeed(billDeed('purchase', firstBegun(purchase)));
        const draft = isOpen ? currentPurchase().purchase_draft_id : undefined;
        const ended = purchaseDrafts.end(firstBegun(purchase), draft, linesText(purchase));
        void ended.then((failure) => failure && quietly(() => showFailure(failure)));
        if (!isOpen) return;
        changePurchaseDetail({ purchase_id: data.purchase_id ?? purchase_detail.purchase_id });
        const { Purchase_AddPurchase_Added, Purchase_AddPurchase_Edited } = MarketingEvent;
        void trackMarketingEvent(isEdit ? Purchase_AddPurchase_Edited : Purchase_AddPurchase_Added);
        showSuccess('Purchase Synced Successfully');
        const openList = () => openRoute(PurchaseScreens.ScrViewPurchases, { from_screen: PurchaseScreens.ScrAddPurchase });
        // A saved one can have been opened over a sale that is still being typed.
        await leave(bill, isEdit ? () => returnOr(openList) : openList);
      },
    });
  }

  function remove() {
    const { begun_at: bill, purchase_detail } = currentPurchase();
    send<SavedPurchaseReply>({
      send: () => deletePurchase(purchase_detail.purchase_id),
      finish: async () => {
        settleDeed(billDeed('purchase', firstBegun(currentPurchase())));
        showSuccess('Purchase Deleted Successfully');
        await leave(bill, () => returnOr(() => openRoute(PurchaseScreens.ScrViewPurchases)));
      },
    });
  }

  return { isBusy, warningsDrawer, save, remove };
}
