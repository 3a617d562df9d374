/*
 * Adds and changes batches of a medicine and searches those a shop has. batchesToPick gives each
 * batch together with its as-read state for batchForm, the form by which update_batch saves it
 * again.
 */
import { savesFields, withAsRead } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { text, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { similarityTo } from '../similarity.ts';
import { pricedOn } from '../tables/views.ts';
import { additionForm, batchForm, saveBatch } from '../trade/batches.ts';
import { isRetailShop } from '../trade/shop.ts';

/** Without quantities and location: the batch form takes over every field as if it had been typed. */
export const batchesToPick = (records: Records, business_id: number, medicine_id: number) =>
  records
    .rows<{ batch_no: string; batch_expiry_date: string }>(
      `SELECT batch_id, batch_no, quantity > 0 AS in_stock, batch_primary_pack, batch_expiry_date,
         batch_expiry_month, batch_expiry_year, batch_mrp, batch_net_purchase_rate, batch_purchase_rate,
         batch_sale_rate, batch_price_to_retailer, batch_suggested_retail_price, batch_gst_rate,
         hsn_code_id, hsn_code, ${pricedOn(isRetailShop(records, business_id), 'shelf_batches')} AS priced_on
       FROM shelf_batches WHERE business_id = ? AND medicine_id = ? ORDER BY in_stock DESC, batch_expiry_date`,
      business_id,
      medicine_id,
    )
    .map((batch) => withAsRead(batchForm, batch));

export const batches: Area = {
  'python stock/add_new_batch': savesFields(additionForm, (batch, context) => saveBatch(context, batch, true)),

  'python stock/update_batch': savesFields(batchForm, (batch, context) => {
    // The form lets batch_id be null, but a change needs to know its batch.
    if (batch.batch_id === null) throw new Refusal('batch_id must be a whole number');
    return saveBatch(context, batch, false);
  }),

  'python stock/search_batches_by_medicine': forBusiness(
    { search_text: text, medicine_id: wholeNumber },
    ({ search_text, medicine_id }, { records, login }) => {
      // includes minds the case, so "ab1" typed in small letters would miss batch AB1.
      const wanted = search_text.trim().toUpperCase();
      const similarity = similarityTo(wanted);
      // A share becomes a rounded percentage: 0.496 counts as 50 and still passes the filter
      // below.
      const found = batchesToPick(records, login.business_id, medicine_id).map((batch) => ({
        ...batch,
        similarity: Math.round(similarity(batch.batch_no) * 100),
      }));
      // Without a search text every batch is returned in the order of the query: those in stock
      // first, then by expiry date.
      if (wanted === '') return { batches: found };
      // A batch that contains the text stays even when its similarity is under 50. The sort is
      // stable, so equally similar batches keep the order of the query.
      return {
        batches: found
          .filter((batch) => batch.batch_no.includes(wanted) || batch.similarity >= 50)
          .sort((a, b) => b.similarity - a.similarity),
      };
    },
  ),
};
