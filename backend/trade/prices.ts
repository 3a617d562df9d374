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
const UNKNOWN = { batch_mrp: 0, batch_primary_pack: 1, sale_scheme_qty: 0, sale_scheme_free_qty: 0 };
/** Half a paisa is lost in rounding, of each pack. */
const TRACE = 0.006;

const less = (price: number, percent: number) => price * (1 - percent / 100);

/** What an offered batch costs where nobody may type another price, as the phone bills it. */
export function offeredPrice(offer: Offer, isRetailer: boolean): Price {
  const { batch_mrp, sale_transaction_item_discount: given, min_sale_discount: least, max_sale_discount: most } = offer;
  const { sale_scheme_qty: billed, sale_scheme_free_qty: free } = offer;
  const rate = isRetailer ? rounded(Math.min(offer.batch_sale_rate || batch_mrp, batch_mrp)) : (offer.batch_price_to_retailer ?? 0);
  const discount = isRetailer && least > 0 && least === most ? least : given;
  return {
    sale_transaction_rate: isRetailer && discount !== undefined ? rounded(less(batch_mrp, discount)) : rate,
    sale_transaction_item_discount: discount ?? 0,
    sale_scheme_percent: billed && free ? rounded(100 * (1 - billed / (billed + free))) : 0,
  };
}

type Scheme = { sale_scheme_quantity: number | null; sale_scheme_free_quantity: number | null };

/** The free packs that come with these lines by the best of the schemes, whatever part of one the shop lets count. */
function earnedBy(lines: (Line | Saved)[], schemes: Scheme[]) {
  const quantity = lines.reduce((sum, line) => sum + line.sale_transaction_quantity, 0);
  const earned = schemes.map(({ sale_scheme_quantity: billed, sale_scheme_free_quantity: free }) => {
    if (!billed || !free) return 0;
    const times = rounded(quantity / billed);
    const rest = rounded(times % 1);
    return free * (Math.floor(times) + (rest > 0.6 ? 0.75 : rest >= 0.4 ? 0.5 : rest >= 0.2 ? 0.25 : 0));
  });
  return Math.max(0, ...earned);
}

const freeOf = (lines: (Line | Saved)[]) => lines.reduce((sum, line) => sum + line.sale_transaction_free_quantity, 0);

/** A bill, what its buyer is offered, and what it was saved with for the same one. */
type Bill = { lines: Line[]; offers: Offer[]; saved: Saved[]; isRetailer: boolean; nameOf: (line: Line) => string };

const ofBatch = <Row extends { batch_id: number }>(rows: Row[], { batch_id }: Line) => rows.filter((row) => row.batch_id === batch_id);

/** The goods of a line, and what they come to at any price. */
function goodsOf(line: Line, { offers, saved, isRetailer }: Bill) {
  const [[offer], billed] = [ofBatch(offers, line), ofBatch(saved, line)];
  const { batch_mrp, batch_primary_pack } = { ...UNKNOWN, ...offer, ...billed[0], ...line.sent };
  const { qty_packs, qty_units, sale_transaction_quantity, sale_scheme_percent } = line;
  const packs = isRetailer ? qty_packs + qty_units / batch_primary_pack : sale_transaction_quantity;
  const goods = { qty_packs, qty_units, sale_transaction_quantity, batch_primary_pack, batch_gst_rate: 0 };
  const worthAt = (price: Price) => saleTaxable({ ...price, ...goods }, isRetailer);
  // Where a line has no scheme, that may give it free packs instead.
  const offered = offer && { ...offeredPrice(offer, isRetailer), ...(!sale_scheme_percent && { sale_scheme_percent: 0 }) };
  return { offer, offered, billed, batch_mrp, packs, worthAt, trace: TRACE * Math.max(packs, 1) };
}

/** What lines cost that are billed neither with that nor, up to the quantity of then, as on the saved bill. */
function otherPrices(bill: Bill) {
  const left = new Map(bill.saved.map((old) => [old, old.sale_transaction_quantity]));
  return bill.lines.flatMap((line) => {
    const { offered, billed, packs, worthAt, trace } = goodsOf(line, bill);
    const costs = (worth: number) => Math.abs(worth - worthAt(line)) < trace;
    if (offered && costs(worthAt(offered))) return [];
    // Its part of what was billed: whatever was given off a whole line is not given again with each half of it.
    const shareOf = (one: Saved) => (saleTaxable({ ...one, batch_gst_rate: 0 }, bill.isRetailer) * packs) / (one.sale_transaction_quantity || 1);
    const old = billed.find((one) => left.get(one)! > packs - TRACE && costs(shareOf(one)));
    if (!old) return `${bill.nameOf(line)} ${offered ? `costs ₹${(worthAt(offered) / packs).toFixed(2)}` : 'has no such batch any more'}`;
    left.set(old, left.get(old)! - packs);
    return [];
  });
}

/** Discounts above the product's limit. What the shop asks by itself, and what the bill has given before, is no gift of the user's. */
const highDiscounts = (bill: Bill) =>
  bill.lines.flatMap((line) => {
    const { offer, offered, billed, batch_mrp, worthAt, trace } = goodsOf(line, bill);
    if (!offered || !offer.max_sale_discount) return [];
    const { sale_scheme_percent } = line;
    const sale_transaction_rate = bill.isRetailer ? batch_mrp : line.sale_transaction_rate;
    const full = worthAt({ sale_transaction_rate, sale_transaction_item_discount: 0, sale_scheme_percent });
    const given = billed.map(({ sale_transaction_item_discount, ...old }) =>
      bill.isRetailer ? 100 * (1 - old.sale_transaction_rate / old.batch_mrp) : sale_transaction_item_discount,
    );
    const most = Math.max(offer.max_sale_discount, 100 * (1 - worthAt(offered) / full), ...given);
    // The phone sees a discount with two decimals.
    const isHigh = worthAt(line) < less(full, most + 0.005) - trace;
    return isHigh ? `The discount on ${bill.nameOf(line)} cannot be more than ${rounded(most)} %` : [];
  });

/**
 * Free packs that no scheme gives, today's or that of the saved bill. More than they gave may have been billed before. Who pays
 * less by a scheme gets nothing free on top.
 */
function freeGifts({ lines, offers, saved, nameOf }: Bill, isFollowing: boolean) {
  const kindOf = (stock_id: number | undefined, { sale_scheme_percent }: Line | Saved) => `${stock_id} ${Boolean(sale_scheme_percent)}`;
  const kinds = Map.groupBy(lines, (line) => kindOf(ofBatch(offers, line)[0]?.stock_id, line));
  return Array.from(kinds).flatMap(([kind, ofProduct]) => {
    const before = saved.filter((old) => kindOf(old.stock_id, old) === kind);
    const { sale_scheme_qty, sale_scheme_free_qty } = { ...UNKNOWN, ...ofBatch(offers, ofProduct[0])[0] };
    const today = { sale_scheme_quantity: sale_scheme_qty, sale_scheme_free_quantity: sale_scheme_free_qty };
    const schemes = isFollowing && !ofProduct[0].sale_scheme_percent ? [today, ...before] : [];
    const allowed = earnedBy(ofProduct, schemes) + Math.max(freeOf(before) - earnedBy(before, schemes), 0);
    const free = Math.floor(allowed);
    return freeOf(ofProduct) > allowed + TRACE ? `${nameOf(ofProduct[0])} comes with ${free || 'no'} free pack${free === 1 ? '' : 's'}` : [];
  });
}

/**
 * Refuses what a user may not give away. With locked discounts he has no say: a line costs what its batch is offered for to this
 * buyer or, on a saved bill of the same one, what it was billed with. Others keep to the product's limit, unless they may ignore it.
 */
export function refuseGifts(records: Records, login: Login, request: SaleRequest, existing?: SavedSale) {
  const { is_sale_discount_locked: isLocked, sale_discount_limit_ignore: ignoresLimits } = permissionMap(records, login);
  if (!isLocked && ignoresLimits) return;
  const { business_id } = login;
  const sale = billedNow(records, request);
  const isSameBuyer = existing?.customer_id === sale.customer_id && (existing.patient_id ?? 0) === (sale.patient_id ?? 0);
  const batch_ids = sale.products_sold.map(({ batch_id }) => batch_id);
  const bill: Bill = {
    lines: sale.products_sold,
    offers: offeredBatches(records, business_id, { batch_ids }, undefined, existing?.sale_id, sale) as unknown as Offer[],
    saved: records.rows<Saved>(
      'SELECT l.*, stock_id FROM sale_lines l JOIN batches USING (batch_id) WHERE sale_id = ?',
      isSameBuyer ? existing.sale_id : null,
    ),
    isRetailer: isRetailShop(records, business_id),
    nameOf: ({ batch_id }) =>
      records.row<{ name: string }>(
        'SELECT medicine_name AS name FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id) WHERE batch_id = ?',
        batch_id,
      )?.name ?? 'This product',
  };
  const gifts = isLocked ? otherPrices(bill) : highDiscounts(bill);
  if (isLocked && !bill.isRetailer) gifts.push(...freeGifts(bill, isSchemeFollowing(records, business_id)));
  if (isLocked && sale.custom_charge < 0) gifts.unshift('A charge cannot be below ₹0');
  // Each only once: a product can have several lines. Warnings would ask the user before his phone can read the offers anew.
  const faults = Array.from(new Set(gifts)).join('. ');
  if (faults) throw new Refusal(isLocked ? `Your discounts are locked: ${faults}` : faults, 403);
}
