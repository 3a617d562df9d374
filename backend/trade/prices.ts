import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { saleRateOf } from './batchTerms.ts';
import { rounded } from './billAmounts.ts';
import { billedNow } from './customers.ts';
import { offeredBatches, type OfferedBatch } from './offers.ts';
import { permissionMap } from './permissions.ts';
import type { SavedSale, SaleRequest } from './sales.ts';
import { isRetailShop } from './shop.ts';

type Offer = OfferedBatch & {
  batch_mrp: number;
  batch_sale_rate: number | null;
  sale_transaction_item_discount?: number;
  min_sale_discount: number;
  max_sale_discount: number;
};
type Price = { sale_transaction_rate: number; sale_transaction_item_discount: number };

const less = (price: number, percent: number) => price * (1 - percent / 100);

/** What counts of a price: a retailer's rate, and of a distributor's price, which anybody may set, what its discount leaves in percent. */
const costOf = (price: Price, isRetailer: boolean) =>
  isRetailer ? price.sale_transaction_rate : 100 - price.sale_transaction_item_discount;

/** The same of an offered batch where nobody types another price, as the phone bills it. */
export function offeredCost(offer: Offer, isRetailer: boolean) {
  const { batch_mrp, sale_transaction_item_discount: given, min_sale_discount: least, max_sale_discount: most } = offer;
  if (!isRetailer) return 100 - (given ?? 0);
  const discount = least > 0 && least === most ? least : given;
  return rounded(discount === undefined ? saleRateOf(offer) : less(batch_mrp, discount));
}

/**
 * Refuses discounts that a user may not give: any of his own where his discounts are locked, else those beyond the product's limit.
 * What the shop gives this buyer by itself, and what a saved bill has given, is nobody's gift.
 */
export function refuseGifts(records: Records, login: Login, request: SaleRequest, existing?: SavedSale) {
  const { is_sale_discount_locked: isLocked, sale_discount_limit_ignore: ignoresLimits } = permissionMap(records, login);
  if (!isLocked && ignoresLimits) return;
  const { business_id } = login;
  const sale = billedNow(records, request);
  const isRetailer = isRetailShop(records, business_id);
  const batch_ids = sale.products_sold.map(({ batch_id }) => batch_id);
  const offers = offeredBatches(records, business_id, { batch_ids }, undefined, existing?.sale_id, sale) as Offer[];
  const saved = records.rows<Price & { batch_id: number }>('SELECT * FROM sale_lines WHERE sale_id = ?', existing?.sale_id);
  const gifts = sale.products_sold.flatMap((line) => {
    const isOfBatch = ({ batch_id }: { batch_id: number }) => batch_id === line.batch_id;
    const offer = offers.find(isOfBatch);
    // It was deleted and is sold out, which is refused anyway.
    if (!offer) return [];
    const full = isRetailer ? (line.sent.batch_mrp ?? offer.batch_mrp) : 100;
    const allowed = saved.filter(isOfBatch).map((old) => costOf(old, isRetailer));
    const least = Math.min(
      offeredCost(offer, isRetailer),
      ...allowed,
      ...(isLocked ? [] : [less(full, offer.max_sale_discount || 100)]),
    );
    // A rate is rounded to a paisa, and a discount to two decimals.
    const trace = 0.006 + less(full, 99.995);
    if (costOf(line, isRetailer) > least - trace) return [];
    const { name } = records.row<{ name: string }>(
      'SELECT medicine_name AS name FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id) WHERE batch_id = ?',
      line.batch_id,
    )!;
    return `The discount on ${name} cannot be more than ${rounded(100 * (1 - least / full))} %`;
  });
  // It takes something off the whole bill.
  if (isLocked && sale.custom_charge < Math.min(existing?.custom_charge ?? 0, 0)) gifts.unshift('A charge cannot be below ₹0');
  // Each only once: a product can have several lines. Warnings would ask the user before his phone can read the offers anew.
  const faults = Array.from(new Set(gifts)).join('. ');
  if (faults) throw new Refusal(isLocked ? `Your discounts are locked: ${faults}` : faults, 403);
}
