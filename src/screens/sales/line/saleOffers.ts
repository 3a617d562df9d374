import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { getSaleOffers } from '@/api/sales';
import type { StockBatch } from '@/api/stock';
import { changeLines } from '@/core/sales/changeLines';
import { billAsked, changeSale, currentSale } from '@/core/sales/changeSale';
import { lineContext, type LineContext } from '@/core/sales/lineContext';
import { areSame, hasSay, isBilled, priced, quantitiesOf, withinLimits, withOffer } from '@/core/sales/linePrice';
import { saleBuyer } from '@/core/sales/saleCustomer';
import { readAmount } from '@/core/values/money';
import type { SaleLine, SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { repriced, withFree, withoutEmpty } from './freePacks';

const keyOf = (customer_id?: Identifier, patient_id?: Identifier | null) => `${Number(customer_id ?? 0)} ${Number(patient_id ?? 0)}`;

type Buyer = Pick<SaleState, 'customer_detail' | 'patient_detail' | 'billed_to'>;
/** For whom the open bill is. */
export const buyerOf = ({ customer_detail, patient_detail }: Buyer) =>
  keyOf(customer_detail.customer_id, patient_detail.patient_id);

/** A saved line costs its buyer what it was billed with; where discounts are locked, for no more than was billed. */
function isAsBilled(line: SaleLine, sale: Buyer, { isLocked, amounts }: LineContext, batch_id = line.batch_id) {
  const saved = isBilled(line) ? line : line.as_billed;
  if (saved?.batch_id !== batch_id || sale.billed_to !== buyerOf(sale)) return false;
  const paidPacksOf = (one: SaleLine) => amounts.productQuantity({ ...one, sale_transaction_free_quantity: 0 });
  return !isLocked || paidPacksOf(line) <= paidPacksOf({ ...saved, ...saved.billed });
}

/** It comes back with the free packs that it had, beside as many as are billed by now. */
const backAsBilled = ({ as_billed, ...line }: SaleLine) =>
  as_billed ? withFree({ ...as_billed, ...quantitiesOf(line) }, readAmount(as_billed.sale_transaction_free_quantity)) : line;

/** Whether the line has another price than it can be billed with. */
const isRefused = (line: SaleLine, sale: Buyer, context: LineContext) =>
  isAsBilled(line, sale, context) !== isBilled(line) ||
  (context.isLocked && hasSay(line) && !areSame(line, priced(line, context)));

export const isForOther = ({ offered_to = keyOf(), ...sale }: SaleState) => offered_to !== buyerOf(sale);

/** Whether lines of the open bill may have another price for whom it is by now. */
export const awaitsOffers = (sale: SaleState) =>
  sale.view_mode !== Mode.view &&
  sale.products_sold.length > 0 &&
  (isForOther(sale) || sale.products_sold.some((line) => isRefused(line, sale, lineContext())));

/** The line from that batch, with the price that it has for the buyer of the bill. What was typed stays. */
export function offeredFrom(batch: StockBatch | undefined, line: SaleLine, sale: Buyer, context: LineContext): SaleLine {
  if (isAsBilled(line, sale, context, batch?.batch_id)) return priced(backAsBilled(line), context);
  return batch ? withinLimits(withOffer(isBilled(line) ? { ...line, as_billed: line } : line, batch, context), context) : line;
}

/** The lines of a bill, each with its price where its batch is offered. */
export function withOffers(sale: Buyer & Pick<SaleState, 'products_sold'>, batches: StockBatch[], context: LineContext) {
  const batchOf = (line: SaleLine) => batches.find(({ batch_id }) => batch_id === line.batch_id);
  const offered = sale.products_sold.map((line) => offeredFrom(batchOf(line), line, sale, context));
  return repriced(sale.products_sold, offered, context);
}

/** Batches have come as they are now, and the open bill may hold older figures of them. Gives what the user has to know of it. */
export function followBatches(batches: StockBatch[], context = lineContext()) {
  const sale = currentSale();
  const { products_sold, customer_detail, patient_detail } = sale;
  const lines = withOffers(sale, batches, context);
  if (lines.some((line, index) => line !== products_sold[index])) changeLines(() => withoutEmpty(lines, context));
  const costOf = (line: SaleLine) => `${context.amounts.productTaxable(line).toFixed(2)} ${readAmount(line.sale_transaction_free_quantity)}`;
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
  const notice = followBatches(data.batches ?? []);
  changeSale({ offered_to });
  return notice ? { notice } : {};
}

/** A bill can be refused for prices that have changed while it was paid: the user is told which, and has them by the next save. */
export async function withOffersOfNow<Reply extends object>(saving: Promise<APIResponse<Reply>>): Promise<APIResponse<Reply>> {
  const reply = await saving;
  const { notice } = reply.statusCode === 403 ? await renewOffers() : {};
  return notice ? { ...reply, message: notice, answer: undefined } : reply;
}
