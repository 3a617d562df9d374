/*
 * Lists purchase drafts and lets one be reopened or deleted, with DraftList as the frame that gets
 * the functions. Drafts are fetched through purchaseDrafts.afterWrites, and what purchaseDrafts
 * knows of a draft is set against the reply. Reading a draft yields either a failure text or an
 * open function; the purchase in the store is replaced when that function runs, not before.
 */
import { getPurchaseDraft, getPurchaseDrafts, getUnpaidPurchaseReturns, type PurchaseDraft } from '@/api/purchases';
import { DraftList } from '@/components/lists/DraftList';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { renewReturns } from '@/core/bills/draftReturns';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { rootNavigate } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewPurchase, purchaseModel, updatePurchase } from '@/store/addPurchase';
import { setDraftCount } from '@/store/application';
import type { Identifier } from '@/store/types';

import { purchaseDrafts } from '../bill/purchaseDrafts';

const load = async () => {
  const { data, ...reply } = await purchaseDrafts.afterWrites(getPurchaseDrafts);
  // A reply without drafts gives an empty list. Drafts that isLeft reports are dropped before rows
  // are made of them.
  const unsaved = (data.drafts ?? []).filter((draft) => !purchaseDrafts.isLeft(draft.purchase_draft_id));
  // A draft without basic details still gets a row, with no party, amounts or date, so it can be
  // opened or deleted.
  const rows = unsaved.map(({ purchase_draft_id, purchase_detail, basic_draft_detail = {} }) => {
    const { distributor_gstin, is_verified } = purchase_detail.distributor_detail ?? {};
    return {
      id: purchase_draft_id,
      party: basic_draft_detail.distributor_name,
      mark: <TagMedicineVerified isVerified={is_verified} />,
      detail: distributor_gstin,
      invoiceAmount: basic_draft_detail.purchase_invoice_amount,
      payable: basic_draft_detail.payable_amount,
      date: basic_draft_detail.purchase_invoice_date,
    };
  });
  return { ...reply, data: { rows } };
};

/**
 * The other counts are spread in first, because the action carries the whole draft_counts object
 * and would otherwise lose them.
 */
const keepCount = (purchase_draft_count: number) =>
  store.dispatch(setDraftCount({ ...store.getState().application.draft_counts, purchase_draft_count }));

/** Puts the draft in the place of whatever is being entered. */
function open({ purchase_draft_id, purchase_detail: kept }: PurchaseDraft, notice?: string) {
  // Stands in for what the draft lacks: without a kept initial_payment, for example, the model's
  // own is used.
  const blank = purchaseModel();
  // An update alone would leave what the last purchase had beyond the model, such as its import method.
  store.dispatch(addNewPurchase());
  store.dispatch(
    updatePurchase({
      ...blank,
      products_purchased: kept.products_purchased ?? [],
      distributor_detail: kept.distributor_detail ?? {},
      initial_payment: kept.initial_payment ?? blank.initial_payment,
      purchase_detail: kept.purchase_detail ?? blank.purchase_detail,
      is_discount_percent: kept.is_discount_percent ?? blank.is_discount_percent,
      purchase_draft_id,
      first_begun_at: kept.begun_at,
    }),
  );
  rootNavigate(PurchaseScreens.ScrAddPurchase, { notices: notice ? [notice] : [] });
}

async function read(id: Identifier) {
  const { data, statusCode, message } = await purchaseDrafts.afterWrites(() => getPurchaseDraft(id));
  if (statusCode !== 200) return { failure: message };
  if (!data.purchase_draft) return { failure: 'The draft is deleted already' };
  // What newest returns is spread last, so its fields win over those of the reply. The checks and
  // the renewal below work on this merged draft.
  const draft = { ...data.purchase_draft, ...purchaseDrafts.newest(data.purchase_draft.purchase_detail.begun_at) };
  const { begun_at, distributor_detail, purchase_detail } = draft.purchase_detail;
  // Asked before the returns are renewed, so a purchase already saved costs no further request and
  // cannot be entered twice from here.
  if (purchaseDrafts.isEnded(begun_at)) return { failure: 'This purchase is saved already' };
  const { distributor_id, unpaid_settlements: returns } = distributor_detail ?? {};
  // There are three outcomes: nothing, and the draft opens as it is; a failure, whose text is
  // passed on; or new settlements with their amount and perhaps a notice.
  const renewed = await renewReturns({
    kind: 'purchase',
    begun_at,
    returns,
    load: () => getUnpaidPurchaseReturns({ distributor_id, purchase_id: purchase_detail?.purchase_id }),
  });
  if (!renewed) return { open: () => open(draft) };
  if (renewed.failure !== undefined) return { failure: renewed.failure };
  const { unpaid_settlements, amount, notice } = renewed;
  // The returns and their amount come from the same renewal and must be replaced together. Copies
  // are made, so the draft read above stays unchanged.
  const kept = {
    ...draft.purchase_detail,
    distributor_detail: { ...distributor_detail, unpaid_settlements },
    purchase_detail: { ...purchase_detail, purchase_return_adjustment_amount: amount },
  };
  // The notice travels with the draft and is shown by way of the entry screen's notices.
  return { open: () => open({ ...draft, purchase_detail: kept }, notice) };
}

async function remove(id: Identifier) {
  const reply = await purchaseDrafts.erase(id);
  // Not awaited, so the reply does not wait for the tracking.
  void trackMarketingEvent(MarketingEvent.Purchase_AddDraft_Deleted);
  return reply;
}

/** Purchases that were begun and never saved. */
export const ScrPurchaseViewDrafts = () => (
  <DraftList type="Purchase" load={load} onCount={keepCount} read={read} remove={remove} />
);
