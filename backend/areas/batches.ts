import {
  correctPackSize, correctStock, enter, isExpired, quantityOf, refuseShortages, today, type Changes,
} from '../books.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import {
  boolean, calendarDate, emptyOr, filledText, nullable, number, optional, packSize, text, wholeNumber, type Read,
} from '../fields.ts';
import type { Records, Value } from '../records.ts';
import { Refusal, Reply } from '../reply.ts';
import { similarityTo } from '../similarity.ts';
import { asRead } from '../trade/purchaseCorrections.ts';
import { stockOf } from '../trade/purchaseLines.ts';

const batchRecord = {
  business_id: wholeNumber,
  business_user_id: wholeNumber,
  medicine_id: wholeNumber,
  batch_id: nullable(wholeNumber),
  batch_no: filledText,
  batch_expiry_date: calendarDate,
  batch_primary_pack: packSize,
  batch_mrp: number,
  batch_net_purchase_rate: number,
  batch_sale_rate: emptyOr(number),
  batch_price_to_retailer: emptyOr(number),
  batch_suggested_retail_price: emptyOr(number),
  batch_gst_rate: number,
  hsn_code: optional(nullable(text)),
  hsn_code_id: wholeNumber,
  number_of_packs: optional(emptyOr(wholeNumber)),
  loose_units: optional(emptyOr(wholeNumber)),
  is_quantity_unchanged: optional(boolean),
  addition_id: optional(wholeNumber),
  stock_location: nullable(text),
  update_stock_location: optional(boolean),
  overwrite_warning: nullable(boolean),
};

type Details = Record<string, Value>;
type Addition = { addition_id: number; batch_id: number; added_on: string; details_before: string | null; details_set: string };

const detailsOf = (records: Records, batch_id: number) =>
  records.row<Details>('SELECT * FROM batches WHERE batch_id = ?', batch_id)!;

function setDetails(records: Records, batch_id: number, { batch_primary_pack, ...details }: Details, resized: Changes) {
  records.update('batches', details, 'batch_id', batch_id);
  correctPackSize(records, batch_id, Number(batch_primary_pack), resized);
}

/** What an addition has set of its batch is as it was before, unless somebody has changed it since. */
function restoreDetails(records: Records, { batch_id, ...addition }: Addition, resized: Changes) {
  if (addition.details_before === null) return;
  const before = JSON.parse(addition.details_before) as Details;
  const set = JSON.parse(addition.details_set) as Details;
  const now = detailsOf(records, batch_id);
  const restored = Object.keys(set).map((name) => [name, now[name] === set[name] ? before[name] : now[name]]);
  setDetails(records, batch_id, Object.fromEntries(restored) as Details, resized);
}

/** What an addition by this id has become: refused if its batch was deleted since. */
export function additionOf(records: Records, business_id: number, addition_id: number) {
  const addition = records.row<Addition & { stock_id: number }>(
    `SELECT a.*, stock_id FROM batch_additions a JOIN shelf_batches USING (batch_id) WHERE addition_id = ? AND business_id = ?`,
    addition_id,
    business_id,
  );
  if (!addition) throw new Refusal('This batch does not exist any more');
  return addition;
}

/**
 * A new batch, or the batch `batch_id`, whose quantity is then raised by an addition, or set by a correction. One that
 * is marked so leaves the packs and units that are there. An addition with an `addition_id` takes the place of that one,
 * whose batch is as if it had never come.
 */
function saveBatch(records: Records, login: Login, batch: Read<typeof batchRecord>, isAddition: boolean) {
  const neededRate = login.business_type_id === 1 ? 'batch_sale_rate' : 'batch_price_to_retailer';
  if (batch[neededRate] === null) throw new Refusal(`Please enter the ${login.business_type_id === 1 ? 'sale rate' : 'price to retailer'}`);
  if (batch.business_user_id !== login.business_user_id) {
    throw new Refusal('business_user_id must be the user of access_token');
  }
  const hsn = records.row<{ hsn_code: string }>('SELECT hsn_code FROM hsn_codes WHERE hsn_code_id = ?', batch.hsn_code_id);
  if (!hsn) throw new Refusal('hsn_code_id must be an HSN code');
  // While a code is typed that does not exist, the form keeps the id of the last one that does.
  if (batch.hsn_code !== undefined && batch.hsn_code !== hsn.hsn_code) throw new Refusal('Please add a Valid Batch HSN Code');
  if (isExpired(batch.batch_expiry_date) && !batch.overwrite_warning) {
    return new Reply(501, 'Please check the batch', { warnings: [{ warning: 'Batch is Expired' }] });
  }

  const { batch_primary_pack } = batch;
  const isKnown = records.row('SELECT 1 FROM batch_details WHERE batch_id = ? AND business_id = ?', batch.batch_id, login.business_id);
  if (batch.batch_id !== null && !isKnown) throw new Refusal('This batch does not exist any more');
  const typed = (batch.number_of_packs ?? 0) * batch_primary_pack + (batch.loose_units ?? 0);
  const isTyped = isAddition || !batch.is_quantity_unchanged;
  if (isTyped && typed < 0) throw new Refusal('The quantity must not be less than 0');

  const stock_id = stockOf(records, login.business_id, batch.medicine_id);
  const saved = {
    stock_id,
    batch_no: batch.batch_no.toUpperCase(),
    batch_expiry_date: batch.batch_expiry_date,
    batch_mrp: batch.batch_mrp,
    batch_net_purchase_rate: batch.batch_net_purchase_rate,
    batch_sale_rate: batch.batch_sale_rate,
    batch_price_to_retailer: batch.batch_price_to_retailer,
    batch_suggested_retail_price: batch.batch_suggested_retail_price,
    batch_gst_rate: batch.batch_gst_rate,
    hsn_code_id: batch.hsn_code_id,
    purchase_with_gst: true,
    batch_primary_pack,
  };
  const resized: Changes = new Map();
  const former = isAddition && batch.addition_id ? additionOf(records, login.business_id, batch.addition_id) : undefined;
  if (former) restoreDetails(records, former, resized);
  // The batch that it made gets what was typed since: some of it can be sold.
  const own_id = former?.details_before === null && former.stock_id === stock_id ? former.batch_id : null;
  const known_id = batch.batch_id ?? own_id;
  const before = known_id === null || known_id === own_id ? null : JSON.stringify(detailsOf(records, known_id));
  if (known_id !== null) {
    const { batch_net_purchase_rate, purchase_with_gst } = detailsOf(records, known_id);
    // A rate that is typed here is without GST, which counts as cost from then on.
    if (batch_net_purchase_rate === saved.batch_net_purchase_rate) saved.purchase_with_gst = purchase_with_gst as boolean;
    setDetails(records, known_id, saved, resized);
  }
  const batch_id = known_id ?? records.insert('batches', saved);

  let addition_id: number | undefined;
  if (isAddition) {
    const addition = {
      batch_id, added_on: former?.added_on ?? today(), details_before: before, details_set: JSON.stringify(saved),
    };
    if (former) records.update('batch_additions', addition, 'addition_id', former.addition_id);
    addition_id = former?.addition_id ?? records.insert('batch_additions', addition);
    const { business_id, business_user_id } = login;
    const movements = [{ batch_id, packs: batch.number_of_packs ?? 0, loose_units: batch.loose_units ?? 0 }];
    enter(
      records,
      { kind: 'addition', id: addition_id, business_id, date: addition.added_on, business_user_id },
      { movements, resized },
    );
    const isEmptied = former?.details_before === null && former.batch_id !== batch_id && quantityOf(records, former.batch_id) === 0;
    if (isEmptied) records.update('batches', { is_deleted: true }, 'batch_id', former.batch_id);
  } else if (isTyped) correctStock(records, batch_id, typed - quantityOf(records, batch_id), login.business_user_id);
  else refuseShortages(records, resized);

  if (batch.update_stock_location || batch.stock_location) {
    records.update('stocks', { stock_location: batch.stock_location ?? '' }, 'stock_id', stock_id);
  }
  // A product that was created without an HSN code takes it from its first batch.
  records.run(
    'UPDATE medicines SET hsn_code_id = ? WHERE medicine_id = ? AND hsn_code_id IS NULL',
    batch.hsn_code_id,
    batch.medicine_id,
  );
  const batch_detail = records.row<object>('SELECT * FROM batch_details WHERE batch_id = ?', batch_id);
  return { batch_detail, addition_id };
}

export const batches: Area = {
  'python stock/add_new_batch': forBusiness(batchRecord, (batch, { records, login }) =>
    saveBatch(records, login, batch, true),
  ),

  'python stock/update_batch': forBusiness(batchRecord, (batch, { records, login }) => {
    if (batch.batch_id === null) throw new Refusal('batch_id must be a whole number');
    return saveBatch(records, login, batch, false);
  }),

  // Without quantities and location: the batch form takes over every field as if it had been typed.
  'python stock/search_batches_by_medicine': forBusiness(
    { search_text: text, medicine_id: wholeNumber },
    ({ search_text, medicine_id }, { records, login }) => {
      const wanted = search_text.trim().toUpperCase();
      const similarity = similarityTo(wanted);
      const found = records
        .rows<{ batch_no: string }>(
          `SELECT batch_id, batch_no, quantity > 0 AS in_stock, batch_primary_pack, batch_expiry_date,
             batch_expiry_month, batch_expiry_year, batch_mrp, batch_net_purchase_rate, batch_purchase_rate,
             batch_sale_rate, batch_price_to_retailer, batch_suggested_retail_price, batch_gst_rate,
             hsn_code_id, hsn_code
           FROM shelf_batches WHERE business_id = ? AND medicine_id = ? ORDER BY in_stock DESC, batch_expiry_date`,
          login.business_id,
          medicine_id,
        )
        .map((batch) => ({ ...batch, as_read: asRead(batch), similarity: Math.round(similarity(batch.batch_no) * 100) }));
      if (wanted === '') return { batches: found };
      return {
        batches: found
          .filter((batch) => batch.batch_no.includes(wanted) || batch.similarity >= 50)
          .sort((a, b) => b.similarity - a.similarity),
      };
    },
  ),
};
