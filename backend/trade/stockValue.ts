import { toPaise, toRupees } from '../books.ts';
import type { Records } from '../records.ts';

/** What the goods on the shelf have cost, in rupees, less those that were sold before they were booked in. */
export const valueOfStock = (records: Records, business_id: number) =>
  toRupees(
    toPaise(
      records.row<{ value: number }>(
        `SELECT coalesce(sum(quantity * 1.0 / batch_primary_pack * batch_net_purchase_rate
           * iif(purchase_with_gst, 1 + batch_gst_rate / 100, 1)), 0) AS value
         FROM batches JOIN stocks USING (stock_id) WHERE business_id = ?`,
        business_id,
      )!.value,
    ),
  );
