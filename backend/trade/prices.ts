import type { Login } from '../endpoint.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { rounded, saleTaxable, type SaleLine } from './billAmounts.ts';
import { billedNow } from './customers.ts';
import { offeredBatches } from './offers.ts';
import { permissionMap } from './permissions.ts';
import { type SavedSale, type SaleRequest } from './sales.ts';
import { isRetailShop, isSchemeFollowing } from './shop.ts';

type Line = SaleRequest['products_sold'][number];
type Saved = Omit<Line, 'sent'> & SaleLine & { stock_id: number; batch_mrp: number };
type Offer = {
  batch_id: number;
  stock_id: number;
  batch_mrp: number;
  batch_sale_rate: number | null;
  batch_price_to_retailer: number | null;
  batch_primary_pack: number;
  sale_transaction_item_discount?: number;
  sale_scheme_qty: number;
  sale_scheme_free_qty: number;
  min_sale_discount: number;
  max_sale_discount: number;
};
type Price = Pick<SaleLine, 'sale_transaction_rate' | 'sale_transaction_item_discount' | 'sale_scheme_percent'>;

/** A batch that the shop has no more: the line is refused anyway. */
const UNKNOWN = { batch_mrp: 0, batch_primary_pack: 1 };
/** Half a paisa is lost in rounding, of each pack. */
const TRACE = 0.006;

const less = (price: number, percent: number) => price * (1 - percent / 100);

/** What an offered batch costs where nobody may type another price, as the phone bills it. */
export function offeredPrice(offer: Offer, isRetailer: boolean): Price {
  const { batch_mrp, sale_transaction_item_discount: given, min_sale_discount: least, max_sale_discount: most } = offer;
  const { sale_scheme_qty: billed, sale_scheme_free_qty: free } = offer;
  const rate = isRetailer ? rounded(offer.batch_sale_rate || batch_mrp) : (offer.batch_price_to_retailer ?? 0);
  const usual = isRetailer ? (given ?? rounded(100 * (1 - rate / batch_mrp))) : given;
  const isLeast = (isRetailer && least > 0 && least === most) || (usual !== undefined && usual < least);
  const discount = isLeast ? least : given;
  return {
    sale_transaction_rate: isRetailer && discount !== undefined ? rounded(less(batch_mrp, discount)) : rate,
    sale_transaction_item_discount: discount ?? 0,
    sale_scheme_percent: billed && free ? rounded(100 * (1 - billed / (billed + free))) : 0,
  };
}

type Scheme = { sale_scheme_quantity: number | null; sale_scheme_free_quantity: number | null };

/** The free packs that come with these lines by the best of the schemes, whatever part of one the shop lets count. */
function earnedBy(lines: (Line | Saved)[], schemes: Scheme[]) {
  // Who pays less by a scheme gets nothing free on top.
  const quantity = lines.reduce((sum, line) => sum + (line.sale_scheme_percent ? 0 : line.sale_transaction_quantity), 0);
  const earned = schemes.map(({ sale_scheme_quantity: billed, sale_scheme_free_quantity: free }) => {
    if (!billed || !free) return 0;
    const times = rounded(quantity / billed);
    const rest = rounded(times % 1);
    return free * (Math.floor(times) + (rest > 0.6 ? 0.75 : rest >= 0.4 ? 0.5 : rest >= 0.2 ? 0.25 : 0));
  });
  return Math.max(0, ...earned);
}

const freeOf = (lines: (Line | Saved)[]) => lines.reduce((sum, line) => sum + line.sale_transaction_free_quantity, 0);

/**
 * Refuses what a user may not give away. With locked discounts he has no say: a line costs what its batch is offered for to this
 * buyer or, on a saved bill of the same one, what it was billed with, up to that quantity. Others keep to the product's limit,
 * unless they may ignore it.
 */
export function refuseGifts(records: Records, login: Login, request: SaleRequest, existing?: SavedSale) {
  const { is_sale_discount_locked: isLocked, sale_discount_limit_ignore: ignoresLimits } = permissionMap(records, login);
  if (!isLocked && ignoresLimits) return;
  const { business_id } = login;
  const isRetailer = isRetailShop(records, business_id);
  const sale = billedNow(records, request);
  const isSameBuyer = existing?.customer_id === sale.customer_id && (existing.patient_id ?? 0) === (sale.patient_id ?? 0);
  const saved = records.rows<Saved>(
    'SELECT l.*, stock_id FROM sale_lines l JOIN batches USING (batch_id) WHERE sale_id = ?',
    isSameBuyer ? existing.sale_id : null,
  );
  const batch_ids = sale.products_sold.map(({ batch_id }) => batch_id);
  const offers = offeredBatches(records, business_id, { batch_ids }, undefined, existing?.sale_id, sale) as unknown as Offer[];
  const offerOf = ({ batch_id }: Line) => offers.find((offer) => offer.batch_id === batch_id);
  const nameOf = ({ batch_id }: Line) =>
    records.row<{ name: string }>(
      'SELECT medicine_name AS name FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id) WHERE batch_id = ?',
      batch_id,
    )?.name ?? 'This product';
  // Each only once: a product can have several lines.
  const faults = new Set<string>();
  if (isLocked && sale.custom_charge < 0) faults.add('A charge cannot be below ₹0');

  const left = new Map(saved.map((old) => [old, old.sale_transaction_quantity]));
  for (const line of sale.products_sold) {
    const offer = offerOf(line);
    const billed = saved.filter(({ batch_id }) => batch_id === line.batch_id);
    const { batch_mrp, batch_primary_pack } = { ...UNKNOWN, ...offer, ...billed[0], ...line.sent };
    const { qty_packs, qty_units, sale_transaction_quantity } = line;
    const packs = isRetailer ? qty_packs + qty_units / batch_primary_pack : sale_transaction_quantity;
    const trace = TRACE * Math.max(packs, 1);
    const goods = { qty_packs, qty_units, sale_transaction_quantity, batch_primary_pack, batch_gst_rate: 0 };
    const worthAt = (price: Price) => saleTaxable({ ...price, ...goods }, isRetailer);
    const worth = worthAt(line);
    const isAt = (price: Price) => Math.abs(worthAt(price) - worth) < trace;
    // Where a line has no scheme, that may give it free packs instead.
    const offered = offer && { ...offeredPrice(offer, isRetailer), ...(!line.sale_scheme_percent && { sale_scheme_percent: 0 }) };
    if (offered && isAt(offered)) continue;
    if (isLocked) {
      const old = billed.find((one) => left.get(one)! > packs - TRACE && isAt(one));
      if (old) left.set(old, left.get(old)! - packs);
      else faults.add(`${nameOf(line)} ${offered ? `costs ₹${(worthAt(offered) / packs).toFixed(2)}` : 'has no such batch any more'}`);
    } else if (offered && offer.max_sale_discount > 0) {
      const { sale_transaction_rate, sale_scheme_percent } = line;
      const full = worthAt({
        sale_transaction_rate: isRetailer ? batch_mrp : sale_transaction_rate, sale_transaction_item_discount: 0, sale_scheme_percent,
      });
      // What the shop asks by itself, and what the bill has given before, is no gift of his.
      const given = billed.map((old) => (isRetailer ? 100 * (1 - old.sale_transaction_rate / old.batch_mrp) : old.sale_transaction_item_discount));
      const most = Math.max(offer.max_sale_discount, 100 * (1 - worthAt(offered) / full), ...given);
      // The phone sees a discount with two decimals.
      if (worth < less(full, most + 0.005) - trace) faults.add(`The discount on ${nameOf(line)} cannot be more than ${rounded(most)} %`);
    }
  }

  const follows = isSchemeFollowing(records, business_id);
  const products = Map.groupBy(isLocked && !isRetailer ? sale.products_sold : [], (line) => offerOf(line)?.stock_id);
  for (const [stock_id, lines] of products) {
    const before = saved.filter((old) => old.stock_id === stock_id);
    const { sale_scheme_qty = null, sale_scheme_free_qty = null } = offerOf(lines[0]) ?? {};
    const today = { sale_scheme_quantity: sale_scheme_qty, sale_scheme_free_quantity: sale_scheme_free_qty };
    const schemes = follows ? [today, ...before.filter((old) => !old.sale_scheme_percent)] : [];
    const allowed = earnedBy(lines, schemes) + Math.max(freeOf(before) - earnedBy(before, schemes), 0);
    if (freeOf(lines) > allowed + TRACE) faults.add(`${nameOf(lines[0])} comes with ${Math.floor(allowed) || 'no'} free packs`);
  }

  if (faults.size === 0) return;
  const [fault, ...others] = faults;
  if (others.length === 0) {
    throw new Refusal(isLocked ? `Your discounts are locked: ${fault}. Please add it anew` : fault, 403);
  }
  const reason = `${isLocked ? 'Your discounts are locked. ' : ''}Please correct these, or add them anew`;
  throw new Refusal(reason, 403, { warnings: [reason, ...faults].map((warning) => ({ warning })) });
}
