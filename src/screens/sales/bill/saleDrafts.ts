import { deleteSaleDraft, getSaleDrafts, syncSaleDraft, type SaleDraft } from '@/api/sales';
import { firstBegun } from '@/core/bills/billDeed';
import { createDraftWriter } from '@/core/bills/draftWriter';
import { MarketingEvent } from '@/core/marketingEvents';
import { changeSale } from '@/core/sales/changeSale';
import { store } from '@/store';
import { addNewSale, type SaleLine, type SaleState } from '@/store/addSale';

import { withoutBatches } from './salePayload';

const businessUser = () => store.getState().business.business_user.business_user_id;

export const toSaleDraft = (sale: SaleState): Omit<SaleDraft, 'business_user_id'> => ({
  record_id: sale.record_id,
  sale_detail: {
    begun_at: firstBegun(sale),
    products_sold: withoutBatches(sale.products_sold),
    customer_detail: sale.customer_detail,
    patient_detail: sale.patient_detail,
    doctor_detail: sale.doctor_detail,
    sale_detail: sale.sale_detail,
    initial_payment: sale.initial_payment,
    is_discount_in_percent: sale.is_discount_in_percent,
    offered_to: sale.offered_to,
  },
});

/** What is billed in a line. The rest tells of its batch, and changes with each bill. */
const BILLED: (keyof SaleLine)[] = [
  'batch_id',
  'qty_packs',
  'qty_units',
  'sale_transaction_quantity',
  'sale_transaction_free_quantity',
  'sale_transaction_rate',
  'sale_transaction_item_discount',
  'sale_scheme_quantity',
  'sale_scheme_free_quantity',
  'batch_mrp',
  'batch_gst_rate',
  'batch_primary_pack',
];
/** To be compared with those that were sent before. */
export const linesText = ({ products_sold }: Pick<SaleState, 'products_sold'>) => JSON.stringify(products_sold, BILLED);

/** Beyond the sale screen's life: a draft may still be on its way when the screen is left or its sale is saved. */
export const saleDrafts = createDraftWriter<SaleState, Omit<SaleDraft, 'business_user_id'>>({
  slice: 'addSale',
  toDraft: toSaleDraft,
  idOf: ({ sale_draft_id }) => sale_draft_id,
  write: async (draft, sale_draft_id) => {
    const reply = await syncSaleDraft({ business_user_id: businessUser(), ...draft, sale_draft_id });
    return { ...reply, id: reply.data.sale_draft_id };
  },
  remove: deleteSaleDraft,
  list: async () => {
    const reply = await getSaleDrafts();
    return { ...reply, ids: (reply.data.drafts ?? []).map(({ sale_draft_id }) => sale_draft_id) };
  },
  keepId: (sale_draft_id) => changeSale({ sale_draft_id }),
  beginAfresh: () => store.dispatch(addNewSale()),
  count: 'sale_draft_count',
  events: {
    created: MarketingEvent.Sale_AddDraft_Added,
    rewritten: MarketingEvent.Sale_AddDraft_Edited,
    removed: MarketingEvent.Sale_AddDraft_Saved,
  },
});
