import type { Records } from '../records.ts';

type Product = {
  medicine_id: number;
  medicine_name: string;
  stock_id: number | null;
  is_in_stock: boolean;
  is_loose_billing_disabled: boolean;
  mrp: number | null;
  price_to_retailer: number | null;
};

/** The products as the business sees them, in the order of their ids in the list. */
export function productsOf(records: Records, business_id: number, medicineIds: number[]) {
  const products = records.rows<Product>(
    'SELECT * FROM products WHERE business_id = ? AND medicine_id IN (SELECT value FROM json_each(?))',
    business_id,
    JSON.stringify(medicineIds),
  );
  const byId = new Map(products.map((product) => [product.medicine_id, product]));
  return medicineIds.flatMap((medicine_id) => byId.get(medicine_id) ?? []);
}
