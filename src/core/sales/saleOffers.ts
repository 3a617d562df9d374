import { isUnanswered, type APIResponse } from '@/api/fetchAPI';
import { getSaleOffers } from '@/api/sales';
import type { SaleLine, SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { changeLines } from './changeLines';
import { billAsked, changeSale, currentSale } from './changeSale';
import { lineContext, type LineContext } from './lineContext';
import { areSame, hasSay, isBilled, priced, quantitiesOf, withOffer } from './linePrice';
import { saleBuyer } from './saleCustomer';

const keyOf = (customer_id?: Identifier, patient_id?: Identifier | null) => `${Number(customer_id ?? 0)} ${Number(patient_id ?? 0)}`;

/** For whom the open bill is. */
export const buyerOf = ({ customer_detail, patient_detail }: Pick<SaleState, 'customer_detail' | 'patient_detail'>) =>
  keyOf(customer_detail.customer_id, patient_detail.patient_id);

/** A saved line costs its buyer what it was billed with; where discounts are locked, for no more than was billed. */
function isAsBilled(line: SaleLine, sale: SaleState, { isLocked, amounts }: LineContext) {
  const saved = isBilled(line) ? line : line.as_billed;
  if (!saved || sale.billed_to !== buyerOf(sale)) return false;
  return !isLocked || amounts.productQuantity(line) <= amounts.productQuantity({ ...saved, ...saved.billed });
}

/** Whether the line has another price than it can be billed with. */
const isRefused = (line: SaleLine, sale: SaleState, context: LineContext) =>
  isAsBilled(line, sale, context) !== isBilled(line) ||
  (context.isLocked && !isBilled(line) && hasSay(line) && !areSame(line, priced(line, context)));

export const isForOther = ({ offered_to = keyOf(), ...sale }: SaleState) => offered_to !== buyerOf(sale);

/** Whether lines of the open bill may have another price for whom it is by now. */
export const awaitsOffers = (sale: SaleState) =>
  sale.view_mode !== Mode.view &&
  sale.products_sold.length > 0 &&
  (isForOther(sale) || sale.products_sold.some((line) => isRefused(line, sale, lineContext())));

/**
 * Prices the lines of the open bill for whom it is by now: what was typed stays. Gives what the user has to know of it, or why
 * the prices could not be asked for.
 */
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

  const context = lineContext();
  const priceOf = (line: SaleLine): SaleLine => {
    if (isAsBilled(line, sale, context)) return line.as_billed ? { ...line.as_billed, ...quantitiesOf(line) } : line;
    const batch = data.batches?.find(({ batch_id }) => batch_id === line.batch_id);
    if (!batch) return line;
    const offered = withOffer(isBilled(line) ? { ...line, as_billed: line } : line, batch, context);
    return areSame(line, offered) ? line : offered;
  };
  const lines = sale.products_sold.map(priceOf);
  const costOf = (line: SaleLine) => context.amounts.productTaxable(line).toFixed(2);
  const count = lines.filter((line, index) => costOf(line) !== costOf(sale.products_sold[index])).length;
  if (lines.some((line, index) => line !== sale.products_sold[index])) changeLines(() => lines);
  changeSale({ offered_to });
  const name = sale.patient_detail.patient_name || sale.customer_detail.customer_name || 'Cash Sale';
  return count === 0 ? {} : { notice: `${count} ${count === 1 ? 'product has' : 'products have'} another price for ${name}` };
}

/** A bill can be refused for prices that have changed while it was paid: the user is told which, and has them by the next save. */
export async function withOffersOfNow<Reply extends object>(saving: Promise<APIResponse<Reply>>): Promise<APIResponse<Reply>> {
  const reply = await saving;
  const { notice } = reply.statusCode === 403 ? await renewOffers() : {};
  return notice ? { ...reply, message: notice, answer: undefined } : reply;
}
