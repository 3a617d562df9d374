/*
 * Keeps the purchase being typed as a draft at the back end. toPurchaseDraft picks the members to
 * send, write adds the user's id and the draft's id to them, and the reply's id is handed back.
 * keepId puts such an id on the open purchase, where idOf reads it.
 */
import { deletePurchaseDraft, getPurchaseDrafts, syncPurchaseDraft, type PurchaseDraft } from '@/api/purchases';
import { firstBegun } from '@/core/bills/billDeed';
import { createDraftWriter } from '@/core/bills/draftWriter';
import { MarketingEvent } from '@/core/marketingEvents';
import { changePurchase } from '@/core/purchases/changePurchase';
import { store } from '@/store';
import { addNewPurchase, type PurchaseState } from '@/store/addPurchase';

/**
 * Asked of the store at each write, not once at import, so a change of user is followed.
 */
const businessUser = () => store.getState().business.business_user.business_user_id;

/**
 * begun_at comes from firstBegun, the same value by which usePurchaseSaving ends a draft, so both
 * must keep using it. The user's id is left out here, as write adds it.
 */
export const toPurchaseDraft = (purchase: PurchaseState): Omit<PurchaseDraft, 'business_user_id'> => ({
  purchase_detail: {
    begun_at: firstBegun(purchase),
    products_purchased: purchase.products_purchased,
    distributor_detail: purchase.distributor_detail,
    purchase_detail: purchase.purchase_detail,
    initial_payment: purchase.initial_payment,
    is_discount_percent: purchase.is_discount_percent,
  },
});

/** Beyond the purchase screen's life: a draft may still be on its way when the screen is left or its bill is saved. */
export const purchaseDrafts = createDraftWriter<PurchaseState, Omit<PurchaseDraft, 'business_user_id'>>({
  slice: 'addPurchase',
  toDraft: toPurchaseDraft,
  idOf: ({ purchase_draft_id }) => purchase_draft_id,
  write: async (draft, purchase_draft_id) => {
    const reply = await syncPurchaseDraft({ business_user_id: businessUser(), ...draft, purchase_draft_id });
    return { ...reply, id: reply.data.purchase_draft_id };
  },
  remove: deletePurchaseDraft,
  list: async () => {
    const reply = await getPurchaseDrafts();
    // A reply without drafts gives an empty list of ids.
    return { ...reply, ids: (reply.data.drafts ?? []).map(({ purchase_draft_id }) => purchase_draft_id!) };
  },
  keepId: (purchase_draft_id) => changePurchase({ purchase_draft_id }),
  beginAfresh: () => store.dispatch(addNewPurchase()),
  count: 'purchase_draft_count',
  events: {
    created: MarketingEvent.Purchase_AddDraft_Added,
    rewritten: MarketingEvent.Purchase_AddDraft_Edited,
    removed: MarketingEvent.Purchase_AddDraft_Saved,
  },
});
