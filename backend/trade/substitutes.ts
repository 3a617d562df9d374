/*
 * Finds what a business sells of the same composition and measures each price against one chosen
 * product. The ids come from the products table, productRecords brings the figures for all of them
 * in a single call, and the result is then split into the product itself and the rest. The rest
 * get their deviations from that product before they are sorted, so it has to be worked out first.
 */
import type { Records } from '../records.ts';
import { productRecords } from './stockFigures.ts';
import { isRetailShop } from './shop.ts';

type Record = {
  medicine_id: number;
  medicine_primary_pack: number;
  mrp: number;
  batch_sale_rate: number | null;
  price_to_retailer: number | null;
  batch_net_rate: number | null;
  is_stock_in_out: boolean;
  earliest_expiry_dt: string | null;
};

const round = (value: number) => Math.round(value * 100) / 100;

/** In percent, above 0 where the other one is cheaper. */
const deviation = (own: number | null | undefined, other: number | null) => (own && other ? round((1 - other / own) * 100) : 0);

function withRates(product: Record) {
  // Null falls back to the MRP, while a batch sale rate of 0 stays 0. A rate of 45 for a pack of
  // 10 becomes 4.5 per unit.
  const sale_rate = product.batch_sale_rate ?? product.mrp;
  return {
    ...product,
    sale_rate,
    sale_rate_per_unit: round(sale_rate / product.medicine_primary_pack),
    net_rate: product.batch_net_rate,
  };
}

const perUnit = (rates?: Pick<Record, 'price_to_retailer' | 'medicine_primary_pack'>) =>
  rates?.price_to_retailer ? rates.price_to_retailer / rates.medicine_primary_pack : null;

/** Everything else made of the same: what lies on the shelf first, then by what a unit costs the buyer. */
export function substitutesOf(records: Records, business_id: number, composition_id: number | null, medicine_id?: number) {
  // With a null composition_id the comparison matches no row, so products without a composition
  // are not taken for substitutes of each other.
  const found = records.rows<{ medicine_id: number }>(
    'SELECT medicine_id FROM products WHERE business_id = ? AND composition_id = ? AND NOT is_banned ORDER BY medicine_name',
    business_id,
    composition_id,
  );
  // The product itself is added because the query leaves it out when it is banned. The Set keeps
  // it from being asked for twice when the query did find it.
  const ids = new Set(found.map((row) => row.medicine_id)).add(medicine_id ?? -1);
  const all = productRecords(records, business_id, Array.from(ids)) as unknown as Record[];
  // Stays undefined without a medicine_id or when no record came back for it; the deviations below
  // are then 0.
  const product = all.filter((record) => record.medicine_id === medicine_id).map(withRates)[0];
  // Decides the price that sorts within the same stock state: the sale rate per unit for a retail
  // shop, the price to retailer per unit for others. There a missing price counts as Infinity and
  // goes last; two missing ones subtract to NaN, which is falsy, so medicine_id decides.
  const isRetailer = isRetailShop(records, business_id);
  const substitutes = all
    .filter((record) => record.medicine_id !== medicine_id)
    .map((record) => {
      const rates = withRates(record);
      // 5 per unit here against 4 for the substitute gives 20, against 6 gives -20.
      const sale_rate_deviation = deviation(product?.sale_rate_per_unit, rates.sale_rate_per_unit);
      // Packs differ in size.
      const price_to_retailer_deviation = deviation(perUnit(product), perUnit(rates));
      return { ...rates, sale_rate_deviation, price_to_retailer_deviation };
    })
    .sort(
      (a, b) =>
        Number(b.is_stock_in_out) - Number(a.is_stock_in_out) ||
        (isRetailer ? a.sale_rate_per_unit - b.sale_rate_per_unit : (perUnit(a) ?? Infinity) - (perUnit(b) ?? Infinity)) ||
        a.medicine_id - b.medicine_id,
    );
  return { product, substitutes };
}
