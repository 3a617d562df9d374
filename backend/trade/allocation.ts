import { isExpired } from '../books.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { counted } from '../texts.ts';
import { offeredBatches, type Buyer, type OfferedBatch, type Order } from './offers.ts';
import { productsOf } from './products.ts';
import { isRetailShop, showsSoldOut } from './shop.ts';
import { withStockFigures } from './stockFigures.ts';

type Wanted = { batch_id: number; qty_packs: number; qty_units: number; billed: number; free: number };

/** A quantity as it counts in a batch: loose units of a pharmacy, packs of a distributor. */
const quantityOf = ({ qty_packs, qty_units, billed, free }: Wanted, pack: number, isRetailer: boolean) =>
  isRetailer ? qty_packs * pack + qty_units : billed + free;

/** What the open bill takes of a batch. */
const takenOf = ({ batch_id, batch_primary_pack }: OfferedBatch, existing: Wanted[], isRetailer: boolean) =>
  existing.reduce((sum, line) => (line.batch_id === batch_id ? sum + quantityOf(line, batch_primary_pack, isRetailer) : sum), 0);

type Item = { isRetailer: boolean; batch_primary_pack: number; is_loose_billing_disabled?: boolean };

/**
 * Spreads a quantity over batches: first from the one asked for, then in the given order. Nobody cuts strips for a whole one: only
 * what no batch has in packs comes out of opened ones. A batch that the bill has already comes with the whole quantity that the
 * bill takes of it then, on however many lines.
 */
export function spread<Offered extends OfferedBatch>(batches: Offered[], wanted: Wanted, existing: Wanted[], item: Item) {
  const { isRetailer, batch_primary_pack, is_loose_billing_disabled } = item;
  const isAsked = ({ batch_id }: OfferedBatch) => batch_id === wanted.batch_id;
  const inOrder = [...batches.filter(isAsked), ...batches.filter((batch) => !isAsked(batch) && !batch.is_expired)];
  const parts = inOrder.map((batch) => ({ batch, taken: takenOf(batch, existing, isRetailer), share: 0 }));
  let left = quantityOf(wanted, batch_primary_pack, isRetailer);
  const packOf = (batch: OfferedBatch) => (isRetailer ? batch.batch_primary_pack : 1);
  for (const leastOf of is_loose_billing_disabled ? [packOf] : [packOf, () => 1]) {
    for (const part of parts) {
      const least = leastOf(part.batch);
      const free = Math.min(left, part.batch.available_for_sale - part.taken - part.share);
      const share = Math.max(0, Math.floor(free / least) * least);
      part.share += share;
      left -= share;
    }
  }
  let billedLeft = wanted.billed;
  const shares = parts
    .filter(({ share }) => share > 0)
    .map(({ batch, taken, share }) => {
      if (isRetailer) {
        const units = taken + share;
        return { ...batch, qty_packs: Math.floor(units / batch.batch_primary_pack), qty_units: units % batch.batch_primary_pack };
      }
      const billed = Math.min(billedLeft, share);
      billedLeft -= billed;
      const billedBefore = existing.reduce((sum, line) => (line.batch_id === batch.batch_id ? sum + line.billed : sum), 0);
      return {
        ...batch,
        sale_transaction_quantity: billedBefore + billed,
        sale_transaction_free_quantity: taken - billedBefore + share - billed,
      };
    });
  return { shares, left };
}

/** The same of the batches that an item has now. */
export function allocate(
  records: Records,
  business_id: number,
  order: Order,
  wanted: Wanted,
  existing: Wanted[],
  sale_id?: number | null,
) {
  // It can be deleted by now, and the only one.
  const asked = records.row<{ stock_id: number; batch_primary_pack: number; is_loose_billing_disabled: boolean }>(
    'SELECT stock_id, batch_primary_pack, is_loose_billing_disabled FROM batches JOIN stocks USING (stock_id) WHERE batch_id = ? AND business_id = ?',
    wanted.batch_id,
    business_id,
  );
  if (!asked) throw new Refusal('batch_id must be a batch of this business');
  const isRetailer = isRetailShop(records, business_id);
  const { shares, left } = spread(offeredBatches(records, business_id, asked, order, sale_id), wanted, existing, {
    ...asked,
    isRetailer,
  });
  if (left > 0) {
    const pack = isRetailer ? asked.batch_primary_pack : 1;
    const there = quantityOf(wanted, pack, isRetailer) - left;
    const units = there % pack ? ` and ${there % pack} units` : '';
    throw new Refusal(`Not enough stock: there are ${Math.floor(there / pack)} packs${units}`);
  }
  return shares;
}

/** One pack of the product with a code, or the loose units that are left, from the batch to be sold first that the open bill has not used up. */
export function scannedPack(
  records: Records,
  business_id: number,
  medicineIds: number[],
  existing: Wanted[],
  buyer: Buyer,
  sale_id?: number,
  invoice_date?: string,
) {
  const [product] = withStockFigures(records, productsOf(records, business_id, medicineIds));
  if (!product) throw new Refusal('No Product Found');
  const batches =
    product.stock_id === null ? [] : offeredBatches(records, business_id, { stock_id: product.stock_id }, 'FIFO', sale_id, buyer);
  const inStock = batches.filter(({ is_stock_in_out }) => is_stock_in_out);
  // A bill can be of an earlier day, on which it was still good.
  const sellable = inStock.filter(({ batch_expiry_date }) => !isExpired(batch_expiry_date, invoice_date));
  const isRetailer = isRetailShop(records, business_id);
  const leftOf = (offered: OfferedBatch) => offered.available_for_sale - takenOf(offered, existing, isRetailer);
  const isWhole = (offered: OfferedBatch) => leftOf(offered) >= (isRetailer ? offered.batch_primary_pack : 1);
  const isOpened = (offered: OfferedBatch) => isRetailer && leftOf(offered) > 0 && !product.is_loose_billing_disabled;
  const pack = sellable.find(isWhole) ?? (showsSoldOut(records, business_id) ? sellable[0] : undefined);
  const batch = pack ?? sellable.find(isOpened);
  if (!batch) {
    const areExpired = sellable.length === 0 && inStock.length > 0;
    throw new Refusal(`${product.medicine_name} is ${areExpired ? 'expired' : 'out of stock'}`);
  }
  const quantity = pack ? { qty_packs: 1, qty_units: 0 } : { qty_packs: 0, qty_units: leftOf(batch) };
  return {
    batches: [
      {
        ...product,
        ...batch,
        stock_qty_packs: batch.number_of_packs,
        stock_qty_units: batch.loose_units,
        ...quantity,
      },
    ],
    allocation_status: `${pack ? '' : `${counted(quantity.qty_units, 'unit')} of `}${product.medicine_name} added`,
  };
}
