import { getSaleDraft, getSaleDrafts, getUnpaidSaleReturns, type KeptSaleDraft } from '@/api/sales';
import { DraftList } from '@/components/lists/DraftList';
import { renewReturns } from '@/core/bills/draftReturns';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { rootNavigate } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale, NEW_SALE, updateAddSaleState } from '@/store/addSale';
import { setDraftCount } from '@/store/application';
import type { Identifier } from '@/store/types';

import { saleDrafts } from '../bill/saleDrafts';

const load = async () => {
  const { data, ...reply } = await saleDrafts.afterWrites(getSaleDrafts);
  const rows = (data.drafts ?? []).map((draft) => ({
    id: draft.sale_draft_id,
    party: draft.customer_name,
    detail: draft.customer_mobile_number,
    invoiceAmount: draft.sale_invoice_amount,
    payable: draft.payable_amount,
    date: draft.sale_invoice_date,
  }));
  return { ...reply, data: { rows } };
};

const keepCount = (sale_draft_count: number) =>
  store.dispatch(setDraftCount({ ...store.getState().application.draft_counts, sale_draft_count }));

/** Puts the draft in the place of whatever is being billed. */
function open({ sale_draft_id, record_id, sale_detail: kept }: KeptSaleDraft, notice?: string) {
  const blank = NEW_SALE();
  // Without a fresh start the prescription of the last bill would stay.
  store.dispatch(addNewSale());
  store.dispatch(
    updateAddSaleState({
      products_sold: kept.products_sold ?? [],
      customer_detail: kept.customer_detail ?? {},
      patient_detail: kept.patient_detail ?? blank.patient_detail,
      doctor_detail: kept.doctor_detail ?? {},
      initial_payment: kept.initial_payment ?? blank.initial_payment,
      sale_detail: kept.sale_detail ?? blank.sale_detail,
      sale_draft_id,
      record_id,
      first_begun_at: kept.begun_at,
      is_saved_elsewhere: kept.is_saved_elsewhere,
    }),
  );
  rootNavigate(SalesScreens.ScrAddSales, { notice });
}

async function read(id: Identifier) {
  const { data, statusCode, message } = await getSaleDraft(id);
  if (statusCode !== 200) return { failure: message };
  const draft = data.sale_draft;
  if (!draft) return { failure: 'The draft is deleted already' };
  const { begun_at, customer_detail, sale_detail } = draft.sale_detail;
  if (saleDrafts.isEnded(begun_at)) return { failure: 'This sale is saved already' };
  const renewed = await renewReturns({
    kind: 'sale',
    begun_at,
    returns: customer_detail?.unpaid_settlements,
    load: () => getUnpaidSaleReturns({ customer_id: customer_detail?.customer_id, sale_id: sale_detail?.sale_id }),
  });
  if (!renewed) return { open: () => open(draft, data.notice) };
  if (renewed.failure !== undefined) return { failure: renewed.failure };
  const { unpaid_settlements, amount, notice } = renewed;
  const kept = {
    ...draft.sale_detail,
    customer_detail: { ...customer_detail, unpaid_settlements },
    sale_detail: { ...sale_detail, sale_return_adjustment_amount: amount },
  };
  const notices = [data.notice, notice].filter(Boolean).join('. ');
  return { open: () => open({ ...draft, sale_detail: kept }, notices) };
}

async function remove(id: Identifier) {
  const reply = await saleDrafts.erase(id);
  if (reply.statusCode === 200) void trackMarketingEvent(MarketingEvent.Sale_AddDraft_Deleted);
  return reply;
}

/** Bills that were begun and never saved. */
export const ScrSaleViewDrafts = () => (
  <DraftList type="Sale" load={load} onCount={keepCount} read={read} remove={remove} />
);
