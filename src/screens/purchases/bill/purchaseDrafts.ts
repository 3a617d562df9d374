import { deletePurchaseDraft, getPurchaseDrafts, syncPurchaseDraft, type PurchaseDraft } from '@/api/purchases';
import { firstBegun } from '@/core/bills/billDeed';
import { createDraftWriter } from '@/core/bills/draftWriter';
import { MarketingEvent } from '@/core/marketingEvents';
import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { store } from '@/store';
import { addNewPurchase, type PurchaseState } from '@/store/addPurchase';
import { Mode } from '@/store/modes';

const businessUser = () => store.getState().business.business_user.business_user_id;

export const toPurchaseDraft = (purchase: PurchaseState): PurchaseDraft => ({
  business_user_id: businessUser(),
  purchase_detail: {
    begun_at: firstBegun(purchase),
    is_saved_elsewhere: purchase.is_saved_elsewhere,
    products_purchased: purchase.products_purchased,
    distributor_detail: purchase.distributor_detail,
    purchase_detail: purchase.purchase_detail,
    initial_payment: purchase.initial_payment,
  },
});

/** To be compared with those of the same bill in another tab. */
export const linesText = ({ products_purchased }: PurchaseState) => JSON.stringify(products_purchased);

/** Beyond the purchase screen's life: a draft may still be on its way when the screen is left or its bill is saved. */
export const purchaseDrafts = createDraftWriter<PurchaseDraft>({
  write: async (draft, purchase_draft_id) => {
    const reply = await syncPurchaseDraft({ ...draft, purchase_draft_id });
    return { ...reply, id: reply.data.purchase_draft_id };
  },
  remove: deletePurchaseDraft,
  list: async () => {
    const reply = await getPurchaseDrafts();
    return { ...reply, ids: (reply.data.drafts ?? []).map(({ purchase_draft_id }) => purchase_draft_id!) };
  },
  isOwn: ({ business_user_id }) => business_user_id === businessUser(),
  onCreated: (bill, purchase_draft_id) => {
    if (firstBegun(currentPurchase()) === bill) changePurchase({ purchase_draft_id });
  },
  onErased: (id) => {
    if (currentPurchase().purchase_draft_id === id) store.dispatch(addNewPurchase());
  },
  onSavedElsewhere: (bill, lines) => {
    const purchase = currentPurchase();
    const { view_mode, purchase_detail } = purchase;
    // With an id it is saved here as well, and about to leave.
    if (firstBegun(purchase) !== bill || view_mode !== Mode.add || purchase_detail.purchase_id !== undefined) return;
    if (linesText(purchase) === lines) return void store.dispatch(addNewPurchase());
    // What was typed here since is a bill of its own, if the user says so.
    const afresh = { begun_at: Date.now(), first_begun_at: undefined, purchase_draft_id: undefined };
    changePurchase({ ...afresh, is_saved_elsewhere: true });
  },
  slice: 'addPurchase',
  count: 'purchase_draft_count',
  events: {
    created: MarketingEvent.Purchase_AddDraft_Added,
    rewritten: MarketingEvent.Purchase_AddDraft_Edited,
    removed: MarketingEvent.Purchase_AddDraft_Saved,
  },
});
