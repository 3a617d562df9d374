import { nullable, number, wholeNumber, type Read } from '../fields.ts';
import type { Records } from '../records.ts';
import { savedBill } from './drafts.ts';

/** The sale that asks. A phone that heard no answer to its save does not know the id. */
export const billFields = { sale_id: nullable(wholeNumber), draft_begun_at: nullable(number) };

export const billOf = (records: Records, business_id: number, { sale_id, draft_begun_at }: Read<typeof billFields>) =>
  sale_id ?? savedBill(records, 'sale', business_id, draft_begun_at)?.bill_id;

/** What a bill has taken is there for it to bill again, also if the shelf is empty. */
export function withOwnGoods<Product extends { stock_id: number | null }>(
  records: Records,
  products: Product[],
  sale_id?: number,
) {
  const own = records.rows<{ stock_id: number }>(
    `SELECT stock_id FROM stock_movements JOIN batches USING (batch_id)
     WHERE document_kind = 'sale' AND document_id = ? GROUP BY stock_id HAVING sum(units) < 0`,
    sale_id,
  );
  return products.map((product) =>
    own.some(({ stock_id }) => stock_id === product.stock_id) ? { ...product, is_stock_in_out: true } : product,
  );
}
