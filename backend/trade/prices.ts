import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rounded } from './billAmounts.ts';
import { offeredBatches, withinRange, type Buyer } from './offers.ts';
import { permissionMap } from './permissions.ts';
import { isRetailShop, isSchemeFollowing, type SaleRequest } from './sales.ts';

type Line = SaleRequest['products_sold'][number];
type BilledLine = Line & { batch_mrp: number };
type Offer = {
  batch_id: number;
  batch_mrp: number;
  batch_sale_rate: number | null;
  batch_price_to_retailer: number | null;
  sale_transaction_item_discount?: number;
  sale_scheme_qty: number;
  sale_scheme_free_qty: number;
  min_sale_discount: number;
  max_sale_discount: number;
};
type Item = { batch_id: number; stock_id: number; medicine_name: string };

const less = (price: number, percent: number) => price * (1 - percent / 100);
/** Half a paisa is lost in rounding. */
const TRACE = 0.006;

/** What a pack costs in the end. A retailer's discount is in his rate already. */
const priceOf = (line: Line, isRetailer: boolean) =>
  isRetailer
    ? line.sale_transaction_rate
    : less(less(line.sale_transaction_rate, line.sale_scheme_percent ?? 0), line.sale_transaction_item_discount);

const discountOf = ({ batch_mrp, sale_transaction_rate, sale_transaction_item_discount }: BilledLine, isRetailer: boolean) =>
  isRetailer ? 100 * (1 - sale_transaction_rate / batch_mrp) : sale_transaction_item_discount;

/** What the phone makes of an offered batch: its discount as it comes, or brought into the product's range. */
function pricesOf(offer: Offer, isRetailer: boolean): number[] {
  const { batch_mrp, sale_transaction_item_discount: given = 0, sale_scheme_qty: billed, sale_scheme_free_qty: free } = offer;
  if (isRetailer) {
    const rate = given > 0 ? rounded(less(batch_mrp, given)) : (offer.batch_sale_rate ?? batch_mrp);
    return [rate, rounded(less(batch_mrp, withinRange(100 * (1 - rate / batch_mrp), offer)))];
  }
  const scheme = billed && free ? rounded(100 * (1 - billed / (billed + free))) : 0;
  return [given, withinRange(given, offer)].flatMap((discount) =>
    [scheme, 0].map((percent) => less(less(offer.batch_price_to_retailer ?? 0, percent), discount)),
  );
}

/**
 * For whom the seller can have chosen while he added the lines, who counts now first: for nobody yet, for the customer himself,
 * or for any patient of his.
 */
function buyersOf(records: Records, { customer_id, patient_id }: SaleRequest): Buyer[] {
  if (!customer_id) return [{}];
  const patients = records.rows<Buyer>(
    `SELECT customer_id, min(patient_id) AS patient_id FROM patients
     WHERE customer_id = ? AND NOT is_deleted AND patient_discount > 0 GROUP BY patient_discount`,
    customer_id,
  );
  return [{ customer_id, patient_id }, { customer_id }, ...patients, {}];
}

const freeOf = (lines: Line[]) => lines.reduce((sum, line) => sum + line.sale_transaction_free_quantity, 0);

type Scheme = { billed: number | null; free: number | null };

/** At most, whatever part of a scheme the shop lets count. */
function earned(quantity: number, { billed, free }: Scheme) {
  if (!billed || !free) return 0;
  const schemes = rounded(quantity / billed);
  const rest = rounded(schemes % 1);
  const part = rest > 0.6 ? 0.75 : rest >= 0.4 ? 0.5 : rest >= 0.2 ? 0.25 : 0;
  return free * (Math.floor(schemes) + part);
}

/**
 * The free packs that a product may come with where they follow from the billed ones: those of today's scheme, or of one that its
 * saved lines have, and what these had beyond it.
 */
function freePacks({ sale_scheme_qty, sale_scheme_free_qty }: Offer, lines: Line[], saved: Line[]) {
  const schemes: Scheme[] = [
    { billed: sale_scheme_qty, free: sale_scheme_free_qty },
    ...saved.flatMap(({ sale_scheme_quantity: billed, sale_scheme_free_quantity: free, sale_scheme_percent }) =>
      sale_scheme_percent ? [] : { billed, free },
    ),
  ];
  const earnedBy = ({ sale_transaction_quantity }: Line) =>
    Math.max(...schemes.map((scheme) => earned(sale_transaction_quantity, scheme)));
  // Who pays less by a scheme gets nothing free on top. The quantity of one line can be spread over several batches.
  const earnedByAll = (all: Line[]) => {
    const following = all.filter(({ sale_scheme_percent }) => !sale_scheme_percent);
    const sale_transaction_quantity = following.reduce((sum, line) => sum + line.sale_transaction_quantity, 0);
    return Math.max(
      following.reduce((sum, line) => sum + earnedBy(line), 0),
      following.length > 0 ? earnedBy({ ...following[0], sale_transaction_quantity }) : 0,
    );
  };
  return earnedByAll(lines) + Math.max(freeOf(saved) - earnedByAll(saved), 0);
}

/**
 * Refuses what a user may not give away. With locked discounts a line costs what its batch is offered for, to this
 * customer, a patient of his or anybody, or what it cost on the saved bill. Others keep to the product's limit, unless they may ignore it.
 */
export function refuseGifts(records: Records, login: Login, sale: SaleRequest, sale_id?: number) {
  const { is_sale_discount_locked: isLocked, sale_discount_limit_ignore: ignoresLimits } = permissionMap(records, login);
  if (!isLocked && ignoresLimits) return;
  // Each only once: a product can have several lines.
  const faults = new Set<string>();
  if (isLocked && sale.custom_charge < 0) faults.add('A charge cannot be below ₹0');

  const { business_id } = login;
  const isRetailer = isRetailShop(records, business_id);
  const saved = records.rows<BilledLine>('SELECT * FROM sale_lines WHERE sale_id = ?', sale_id);
  const items = records.rows<Item>(
    `SELECT batch_id, stock_id, medicine_name FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id)
     WHERE business_id = ? AND batch_id IN (SELECT value FROM json_each(?))`,
    business_id,
    JSON.stringify([...sale.products_sold, ...saved].map(({ batch_id }) => batch_id)),
  );
  const byBatch = new Map(items.map((item) => [item.batch_id, item]));
  const stockOf = ({ batch_id }: Line) => byBatch.get(batch_id)?.stock_id;
  const savedOf = Map.groupBy(saved, stockOf);
  const follows = isSchemeFollowing(records, business_id);
  const buyers = buyersOf(records, sale);
  for (const [stock_id, lines] of Map.groupBy(sale.products_sold, stockOf)) {
    if (stock_id === undefined) continue; // of no batch that could be sold
    const { medicine_name } = byBatch.get(lines[0].batch_id)!;
    const before = savedOf.get(stock_id) ?? [];
    const offers = buyers.flatMap(
      (buyer) => offeredBatches(records, business_id, stock_id, undefined, sale_id, buyer) as unknown as Offer[],
    );
    for (const line of lines) {
      const isOfBatch = ({ batch_id }: { batch_id: number }) => batch_id === line.batch_id;
      const offered = offers.filter(isOfBatch);
      const billed = before.filter(isOfBatch);
      const prices = [
        ...offered.flatMap((offer) => pricesOf(offer, isRetailer)),
        ...billed.map((old) => priceOf(old, isRetailer)),
      ];
      const price = priceOf(line, isRetailer);
      if (prices.some((usual) => Math.abs(usual - price) < TRACE)) continue;
      if (isLocked) {
        faults.add(`${medicine_name} ${prices.length > 0 ? `costs ₹${prices[0].toFixed(2)}` : 'has no such batch any more'}`);
        continue;
      }
      const limit = offered[0]?.max_sale_discount ?? 0;
      const most = Math.max(limit, ...billed.map((old) => discountOf(old, isRetailer)));
      // A line of the saved bill keeps its MRP, and the phone says which one it has.
      const mrp = line.sent.batch_mrp ?? billed[0]?.batch_mrp ?? offered[0]?.batch_mrp ?? 0;
      // The phone sees a discount with two decimals, of a price in whole paise.
      const discount = rounded(discountOf({ ...line, batch_mrp: mrp }, isRetailer));
      const isBeyond = discount > most + TRACE && (!isRetailer || price < less(mrp, most) - TRACE);
      if (limit > 0 && isBeyond) faults.add(`The discount on ${medicine_name} cannot be more than ${rounded(most)} %`);
    }
    const allowed = Math.max(freeOf(before), follows && offers.length > 0 ? freePacks(offers[0], lines, before) : 0);
    if (isLocked && !isRetailer && freeOf(lines) > allowed + TRACE) {
      faults.add(`${medicine_name} comes with ${Math.floor(allowed) || 'no'} free packs`);
    }
  }
  if (faults.size === 0) return;
  const [fault, ...others] = faults;
  if (others.length === 0) {
    throw new Refusal(isLocked ? `Your discounts are locked: ${fault}. Please add it anew` : fault, 403);
  }
  const reason = `${isLocked ? 'Your discounts are locked. ' : ''}Please correct these, or add them anew`;
  throw new Refusal(reason, 403, { warnings: [reason, ...faults].map((warning) => ({ warning })) });
}
