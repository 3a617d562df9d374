import type { SaleLine, SaleState } from '@/store/addSale';

/** What lines take of their batches, as the back end wants it to count what is left. */
export const takenBatches = (lines: SaleLine[]) =>
  lines.map((line) => ({
    batch_id: line.batch_id,
    qty_packs: line.qty_packs,
    qty_units: line.qty_units,
    sale_transaction_quantity: line.sale_transaction_quantity,
    sale_transaction_free_quantity: line.sale_transaction_free_quantity,
    batch_primary_pack: line.batch_primary_pack,
  }));

/** The bill's other batches of a line's product. */
export const getExistingBatches = (
  { stock_id, batch_id }: Pick<SaleLine, 'batch_id' | 'stock_id'>,
  { products_sold }: Pick<SaleState, 'products_sold'>,
) => takenBatches(products_sold.filter((line) => line.stock_id === stock_id && line.batch_id !== batch_id));
