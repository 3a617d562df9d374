import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { getSaleOffers } from '@/api/sales';
import type { StockBatch } from '@/api/stock';
import { changeLines } from '@/core/sales/changeLines';
import { billAsked, changeSale, currentSale } from '@/core/sales/changeSale';
import { lineContext, type LineContext } from '@/core/sales/lineContext';
import { isSaved, priced, withinLimits, withOffer } from '@/core/sales/linePrice';
import { saleBuyer } from '@/core/sales/saleCustomer';
import { readAmount } from '@/core/values/money';
import type { SaleLine, SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { repriced, withoutEmpty } from './freePacks';

const keyOf = (customer_id?: Identifier, patient_id?: Identifier | null) =>
  `${Number(customer_id ?? 0)} ${Number(patient_id ?? 0)}`;

/** For whom the open bill is. */
export const buyerOf = ({ customer_detail, patient_detail }: Pick<SaleState, 'customer_detail' | 'patient_detail'>) =>
  keyOf(customer_detail.customer_id, patient_detail.patient_id);

export const isForOther = ({ offered_to = keyOf(), ...sale }: SaleState) => offered_to !== buyerOf(sale);

/** Whether lines of the open bill may have another price for whom it is by now. */
export const awaitsOffers = (sale: SaleState) =>
  sale.view_mode !== Mode.view && sale.products_sold.length > 0 && isForOther(sale);

/**
 * The lines of a bill, each with its price where its batch is offered. What was typed stays. A saved line stays as it was billed,
 * but for the stock that its batch has now.
 */
export function withOffers(lines: SaleLine[], batches: StockBatch[], context: LineContext) {
  const batchOf = (line: SaleLine) => batches.find(({ batch_id }) => batch_id === line.batch_id);
  const before = lines.map((line) => {
    const { available_for_sale } = (isSaved(line) && batchOf(line)) || line;
    return available_for_sale === line.available_for_sale ? line : { ...line, available_for_sale };
  });
  const offered = before.map((line) => {
    const batch = batchOf(line);
    return batch && !isSaved(line) ? withinLimits(withOffer(line, batch, context), context) : line;
  });
  return repriced(before, offered, context);
}

/** Batches have come as they are now, and the open bill may hold older figures of them. Gives what the user has to know of it. */
export function renewLines(batches: StockBatch[], context = lineContext()) {
  const { products_sold, customer_detail, patient_detail } = currentSale();
  const lines = withOffers(products_sold, batches, context);
  if (lines.some((line, index) => line !== products_sold[index])) changeLines(() => withoutEmpty(lines, context));
  const costOf = (line: SaleLine) =>
    `${context.amounts.productTaxable(line).toFixed(2)} ${readAmount(line.sale_transaction_free_quantity)}`;
  const count = lines.filter((line, index) => costOf(line) !== costOf(products_sold[index])).length;
  const name = patient_detail.patient_name || customer_detail.customer_name || 'Cash Sale';
  return count === 0 ? undefined : `${count} ${count === 1 ? 'product has' : 'products have'} another price for ${name}`;
}

/** Prices the lines of the open bill for whom it is by now. Gives what the user has to know, or why they could not be asked for. */
export async function renewOffers(): Promise<{ notice?: string; failure?: string }> {
  const { begun_at, ...asked } = currentSale();
  const offered_to = buyerOf(asked);
  const batch_ids = asked.products_sold.map(({ batch_id }) => batch_id);
  const { data, ...reply } = await getSaleOffers({ batch_ids, ...saleBuyer(), ...billAsked() });
  const sale = currentSale();
  // A late answer belongs to the buyer for whom it was asked.
  if (sale.begun_at !== begun_at || buyerOf(sale) !== offered_to) return {};
  if (isUnanswered(reply)) return { failure: reply.message };
  // Who has no prices now is asked again before the payment, which he holds up no longer. Who does not know of them never has any.
  if (reply.statusCode !== 200 && reply.statusCode !== 404) return {};
  const notice = renewLines(data.batches ?? []);
  changeSale({ offered_to });
  return notice ? { notice } : {};
}

/** Whether the user gives something off that the shop does not give by itself. */
function isGift(line: SaleLine) {
  const { sale_transaction_item_discount: offered } = priced(line, { ...lineContext(), isLocked: true });
  return readAmount(offered) !== readAmount(line.sale_transaction_item_discount);
}

/** A bill can be refused for batches that have changed while it was paid: its lines have the figures and stock of today by the next save. */
export async function withOffersOfNow<Reply extends object>(saving: Promise<APIResponse<Reply>>): Promise<APIResponse<Reply>> {
  const hasGifts = currentSale().products_sold.some(isGift);
  const reply = await saving;
  const isForPrices = reply.statusCode === 403;
  const { notice } = isForPrices || (reply.statusCode === 500 && !isUnanswered(reply)) ? await renewOffers() : {};
  // Why a discount was refused is for those who gave one.
  const reason = isForPrices && !hasGifts ? '' : reply.message;
  return notice ? { ...reply, message: [reason, notice].filter(Boolean).join('. '), answer: undefined } : reply;
}
