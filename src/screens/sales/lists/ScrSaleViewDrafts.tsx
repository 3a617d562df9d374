/*
 * Lists the sale drafts and lets one be opened again or deleted. Reading a draft brings it up to
 * date before it is billed: newer content known to saleDrafts is laid over it, its lines get
 * current offers, and its unpaid returns are renewed. What changed on the way is collected as
 * notices, which travel with the draft to the sale screen. The store is touched only when the
 * function that a successful read returns is called.
 */
import { getSaleDraft, getSaleDrafts, getUnpaidSaleReturns, type KeptSaleDraft } from '@/api/sales';
import { DraftList } from '@/components/lists/DraftList';
import { billDeed } from '@/core/bills/billDeed';
import { renewReturns } from '@/core/bills/draftReturns';
import { findDeed, readDeeds } from '@/core/deeds/openDeeds';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { useLineContext, type LineContext } from '@/core/sales/lineContext';
import { INR, readAmount, toTitleCase } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale, NEW_SALE, updateAddSaleState, type SaleLine } from '@/store/addSale';
import { setDraftCount } from '@/store/application';
import type { Identifier } from '@/store/types';

import { saleDrafts } from '../bill/saleDrafts';
import { withoutEmpty } from '../line/freePacks';
import { buyerOf, withOffers } from '../line/saleOffers';

const load = async () => {
  const { data, ...reply } = await saleDrafts.afterWrites(getSaleDrafts);
  // Drafts that saleDrafts reports as left are taken out here, so they are missing from the rows
  // even if the server still sends them.
  const unsaved = (data.drafts ?? []).filter((draft) => !saleDrafts.isLeft(draft.sale_draft_id));
  const rows = unsaved.map((draft) => ({
    id: draft.sale_draft_id,
    party: draft.customer_name,
    detail: draft.customer_mobile_number,
    invoiceAmount: draft.sale_invoice_amount,
    payable: draft.payable_amount,
    date: draft.sale_invoice_date,
  }));
  return { ...reply, data: { rows } };
};

/**
 * The counts are one object in the store, so the others are copied along and only that of the
 * sales is replaced.
 */
const keepCount = (sale_draft_count: number) =>
  store.dispatch(setDraftCount({ ...store.getState().application.draft_counts, sale_draft_count }));

/** Puts the draft in the place of whatever is being billed. */
function open({ sale_draft_id, record_id, sale_detail: kept }: KeptSaleDraft, notices: string[]) {
  const blank = NEW_SALE();
  // Without a fresh start the prescription of the last bill would stay.
  store.dispatch(addNewSale());
  // Has to follow the reset, which would otherwise wipe the draft. Parts that the draft lacks are
  // filled with an empty value or the one of a new sale.
  store.dispatch(
    updateAddSaleState({
      products_sold: kept.products_sold ?? [],
      customer_detail: kept.customer_detail ?? {},
      patient_detail: kept.patient_detail ?? blank.patient_detail,
      doctor_detail: kept.doctor_detail ?? {},
      initial_payment: kept.initial_payment ?? blank.initial_payment,
      sale_detail: kept.sale_detail ?? blank.sale_detail,
      is_discount_in_percent: kept.is_discount_in_percent ?? blank.is_discount_in_percent,
      sale_draft_id,
      record_id,
      first_begun_at: kept.begun_at,
      offered_to: kept.offered_to,
    }),
  );
  rootNavigate(SalesScreens.ScrAddSales, { notices });
}

/** What new prices do to the lines of a draft. */
function correctionNotices(before: SaleLine[], after: SaleLine[], { amounts }: LineContext, withGst?: boolean) {
  // The cost is compared as text, free goods included: a line that gains 2 free packs at the same
  // price ends in " with 2 free" and so counts as changed.
  const costOf = (line: SaleLine) => {
    const free = readAmount(line.sale_transaction_free_quantity);
    return `${INR(amounts.calculateInvoiceSum([line], null, withGst))}${free ? ` with ${free} free` : ''}`;
  };
  // Lines are matched by their place, so both lists must have the same order and neither may have
  // dropped a line yet.
  return after.flatMap((line, index) => {
    const [cost, former] = [costOf(line), costOf(before[index])];
    const product = `${toTitleCase(line.medicine_name ?? '')} (${amounts.addSaleQuantityString([line])})`;
    return cost === former ? [] : [`${product} now costs ${cost}, no longer ${former}`];
  });
}

async function read(id: Identifier, context: LineContext) {
  const { data, statusCode, message } = await saleDrafts.afterWrites(() => getSaleDraft(id));
  if (statusCode !== 200) return { failure: message };
  if (!data.sale_draft) return { failure: 'The draft is deleted already' };
  // The newer content comes last in the spread and wins over what the server sent.
  const draft = { ...data.sale_draft, ...saleDrafts.newest(data.sale_draft.sale_detail.begun_at) };
  const { begun_at, customer_detail = {}, patient_detail = {}, sale_detail, offered_to } = draft.sale_detail;
  const drafted = draft.sale_detail.products_sold ?? [];
  if (saleDrafts.isEnded(begun_at)) return { failure: 'This sale is saved already' };
  // Must be awaited before the lookup below, which gives its answer at once from what has been
  // read.
  await readDeeds();
  // A save without an answer may have gone through with these lines, and taken their goods.
  const isSent = findDeed(billDeed('sale', begun_at ?? 0)) !== undefined;
  // A draft that may have been sent keeps its lines exactly as they were, and so has no price
  // notices either.
  const products_sold = isSent ? drafted : withOffers(drafted, data.batches ?? [], context);
  const notices = isSent ? [] : [data.notice, ...correctionNotices(drafted, products_sold, context, sale_detail?.sale_with_gst)];
  const renewed = await renewReturns({
    kind: 'sale',
    begun_at,
    returns: customer_detail.unpaid_settlements,
    load: () => getUnpaidSaleReturns({ customer_id: customer_detail.customer_id, sale_id: sale_detail?.sale_id }),
  });
  // Returns that could not be renewed stop the opening, so the draft is not billed with an
  // outdated adjustment.
  if (renewed?.failure !== undefined) return { failure: renewed.failure };
  // Empty lines go only now, after the notices have compared the lines by place. The buyer is
  // noted anew if the lines were sent or batches came with the draft, otherwise the former one
  // stays. Without renewed returns the customer and sale details remain as drafted.
  const kept = {
    ...draft.sale_detail,
    products_sold: withoutEmpty(products_sold, context),
    offered_to: isSent || data.batches ? buyerOf({ customer_detail, patient_detail }) : offered_to,
    ...(renewed && {
      customer_detail: { ...customer_detail, unpaid_settlements: renewed.unpaid_settlements },
      sale_detail: { ...sale_detail, sale_return_adjustment_amount: renewed.amount },
    }),
  };
  // Missing and empty notices turn into empty arrays, which flatMap removes, so only real texts
  // are shown.
  const told = [...notices, renewed?.notice].flatMap((notice) => notice || []);
  return { open: () => open({ ...draft, sale_detail: kept }, told) };
}

async function remove(id: Identifier) {
  const reply = await saleDrafts.erase(id);
  // Only a deletion that succeeded is counted, and the reply does not wait for the tracking.
  if (reply.statusCode === 200) void trackMarketingEvent(MarketingEvent.Sale_AddDraft_Deleted);
  return reply;
}

/** Bills that were begun and never saved. */
export function ScrSaleViewDrafts() {
  const context = useLineContext();
  return <DraftList type="Sale" load={load} onCount={keepCount} read={(id) => read(id, context)} remove={remove} />;
}
