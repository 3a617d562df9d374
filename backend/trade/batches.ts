import { withAsRead, type Context, type Form } from '../asRead.ts';
import { correctStock, enter, isExpired, quantityOf, refuseShortages, today, type Changes } from '../books.ts';
import {
  boolean,
  calendarDate,
  emptyOr,
  filledText,
  nullable,
  number,
  optional,
  packSize,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal, refuseDoubts } from '../reply.ts';
import { goodsText } from '../texts.ts';
import { enterTerms, makeBatch, newsIn, mispriced, saleRateOf, strikeTerms } from './batchTerms.ts';
import { permissionMap } from './permissions.ts';
import { stockOf } from './purchaseLines.ts';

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
  addition_id: optional(wholeNumber),
  stock_location: nullable(text),
  update_stock_location: optional(boolean),
  overwrite_warning: nullable(boolean),
};

type Batch = Record<string, unknown> & { quantity: number; batch_primary_pack: number };

function findBatch(view: 'batch_details' | 'shelf_batches', { records, login }: Pick<Context, 'records' | 'login'>, id: number) {
  const batch = records.row<Batch>(`SELECT * FROM ${view} WHERE batch_id = ? AND business_id = ?`, id, login.business_id);
  if (!batch) throw new Refusal('This batch does not exist any more');
  return batch;
}

const formOf = (view: 'batch_details' | 'shelf_batches'): Form<typeof batchRecord> => ({
  fields: batchRecord,
  id: 'batch_id',
  find: (context, id) => {
    // What is counted or added stays as it was typed.
    const { number_of_packs, loose_units } = context.body;
    return { ...findBatch(view, context, id), number_of_packs, loose_units };
  },
  together: [['hsn_code', 'hsn_code_id', 'batch_gst_rate']],
});
export const batchForm = formOf('shelf_batches');
/** An addition brings back a deleted batch. */
export const additionForm = formOf('batch_details');

type Goods = { number_of_packs?: unknown; loose_units?: unknown };
const amountsOf = ({ number_of_packs, loose_units }: Goods): [number, number] => [
  Number(number_of_packs ?? 0),
  Number(loose_units ?? 0),
];
const shelfText = (units: number, size: number) => goodsText(Math.floor(units / size), units % size, ' and ');

/** What came or went since a batch was read: its packs can have been counted before that or after. */
function doubtsAboutCount(read: Goods, { quantity, batch_primary_pack: size }: Batch) {
  const [packs, units] = amountsOf(read);
  const more = quantity - packs * size - units;
  if (more === 0) return [];
  const goods = shelfText(Math.abs(more), size);
  const change = more > 0 ? 'came in' : `${/^1 \w+$/.test(goods) ? 'was' : 'were'} sold`;
  return [`${goods} ${change} meanwhile. Please count again`];
}

/** The same goods can have been booked in before. */
const doubtsAboutNumber = (records: Records, { stock_id, batch_no }: { stock_id: number; batch_no: string }) =>
  records
    .rows<Batch>('SELECT * FROM shelf_batches WHERE stock_id = ? AND batch_no = ? AND quantity > 0', stock_id, batch_no)
    .map(
      ({ quantity, batch_primary_pack }) => `${batch_no} is in stock already, with ${shelfText(quantity, batch_primary_pack)}`,
    );

/** What an addition by this id has become: refused if its batch was deleted since. */
export function additionOf(records: Records, business_id: number, addition_id: number) {
  const addition = records.row<{ batch_id: number; stock_id: number; entered_on: string; has_made_batch: boolean }>(
    `SELECT batch_id, stock_id, entered_on,
       entry_id = (SELECT min(entry_id) FROM batch_terms first WHERE first.batch_id = b.batch_id) AS has_made_batch
     FROM batch_terms JOIN shelf_batches b USING (batch_id) WHERE entry_id = ? AND purchase_id IS NULL AND business_id = ?`,
    addition_id,
    business_id,
  );
  if (!addition) throw new Refusal('This batch does not exist any more');
  return addition;
}

/**
 * A new batch, or the batch `batch_id`, whose quantity is then raised by an addition, or set by a correction. An addition with
 * an `addition_id` takes the place of that one, whose batch is as if it had never come.
 */
export function saveBatch(context: Context, entered: Read<typeof batchRecord>, isAddition: boolean) {
  const { records, login, body } = context;
  const resized: Changes = new Map();
  const entry_id = isAddition ? (entered.addition_id ?? null) : undefined;
  const former = entry_id ? additionOf(records, login.business_id, entry_id) : undefined;
  if (former) strikeTerms(records, former.batch_id, resized, { entry_id });
  const known =
    entered.batch_id === null ? undefined : findBatch(isAddition ? 'batch_details' : 'shelf_batches', context, entered.batch_id);
  const isRetailer = login.business_type_id === 1;
  const batch = { ...entered };
  // By a pharmacy's sale rate he could give any discount: a batch sells for its MRP, unless it has sold for less before.
  if (isRetailer && permissionMap(records, login).is_sale_discount_locked) {
    const before = Number(known?.batch_sale_rate ?? Infinity);
    batch.batch_sale_rate = saleRateOf({
      batch_sale_rate: before < Number(known?.batch_mrp) ? before : null,
      batch_mrp: batch.batch_mrp,
    });
  }
  if (batch[isRetailer ? 'batch_sale_rate' : 'batch_price_to_retailer'] === null) {
    throw new Refusal(`Please enter the ${isRetailer ? 'sale rate' : 'price to retailer'}`);
  }
  if (batch.business_user_id !== login.business_user_id) {
    throw new Refusal('business_user_id must be the user of access_token');
  }
  const hsn = records.row<{ hsn_code: string }>('SELECT hsn_code FROM hsn_codes WHERE hsn_code_id = ?', batch.hsn_code_id);
  if (!hsn) throw new Refusal('hsn_code_id must be an HSN code');
  // While a code is typed that does not exist, the form keeps the id of the last one that does.
  if (batch.hsn_code !== undefined && batch.hsn_code !== hsn.hsn_code) throw new Refusal('Please add a Valid Batch HSN Code');

  const stock_id = stockOf(records, login.business_id, batch.medicine_id);
  const [packs, units] = [batch.number_of_packs ?? 0, batch.loose_units ?? 0];
  const typed = packs * batch.batch_primary_pack + units;
  const read = (body.as_read ?? known) as Goods;
  const isTyped = isAddition || String(amountsOf(read)) !== String([packs, units]);
  // One that was sold before it was booked in stands below 0 until somebody counts it.
  if (isTyped && typed < 0) throw new Refusal('The quantity must not be less than 0');
  // A rate that is typed here is without GST, which counts as cost from then on.
  const terms = {
    ...batch,
    purchase_with_gst: known?.batch_net_purchase_rate === batch.batch_net_purchase_rate ? undefined : true,
  };
  const named = { stock_id, batch_no: batch.batch_no.toUpperCase() };
  // The batch that it made gets what was typed since: some of it can be sold.
  const own_id = former?.has_made_batch && former.stock_id === stock_id ? former.batch_id : null;
  const known_id = batch.batch_id ?? own_id;
  const batch_id = known_id ?? makeBatch(records, named, terms);
  records.update('batches', named, 'batch_id', batch_id);
  const entry = enterTerms(records, batch_id, known ? newsIn(terms, known) : terms, resized, { entry_id });
  const addition_id = isAddition ? entry : undefined;
  const recount = known && isTyped && !isAddition ? doubtsAboutCount(read, known) : [];
  const doubts = [
    ...recount,
    ...(isExpired(batch.batch_expiry_date) ? ['Batch is Expired'] : []),
    ...(known_id === null ? doubtsAboutNumber(records, named) : []),
    ...mispriced(records, [{ batch_id }, ...(former ? [former] : [])]),
  ];
  // His word on a count is that he has read what there is now.
  const as_read =
    recount.length > 0 ? { ...read, number_of_packs: known?.number_of_packs, loose_units: known?.loose_units } : undefined;
  refuseDoubts(doubts, { overwrite_warning: batch.overwrite_warning && !as_read }, 'Please check the batch', as_read);

  if (addition_id) {
    const { business_id, business_user_id } = login;
    const movements = [{ batch_id, packs, loose_units: units }];
    enter(
      records,
      { kind: 'addition', id: addition_id, business_id, date: former?.entered_on ?? today(), business_user_id },
      { movements, resized },
    );
  } else if (isTyped) correctStock(records, batch_id, typed - quantityOf(records, batch_id), login.business_user_id);
  else refuseShortages(records, resized);

  if (batch.update_stock_location || batch.stock_location) {
    records.update('stocks', { stock_location: batch.stock_location ?? '' }, 'stock_id', stock_id);
  }
  const batch_detail = withAsRead(batchForm, findBatch('batch_details', context, batch_id));
  return { batch_id, batch_detail, addition_id };
}
