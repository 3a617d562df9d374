/*
 * Answers what a bill in the making asks about products: search and scan, details, batches to
 * choose from, prices for a changed buyer and the allocation of a quantity to batches. Handlers
 * first resolve the bill with billOf and pass its id on as own_id, so that the figures are worked
 * out with regard to the bill being edited. Stock, offers and allocation are calculated in the
 * trade modules; the code here reads the fields, picks the path and shapes the answer.
 */
import { withAsRead } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import {
  amount,
  boolean,
  calendarDate,
  list,
  nullable,
  oneOf,
  optional,
  readFields,
  record,
  text,
  wholeNumber,
} from '../fields.ts';
import { Refusal } from '../reply.ts';
import { allocate, scannedPack } from '../trade/allocation.ts';
import { billFields, billOf } from '../trade/askingBill.ts';
import { additionOf, batchForm } from '../trade/batches.ts';
import { offeredBatches } from '../trade/offers.ts';
import { showsSoldOut } from '../trade/shop.ts';
import { productRecords, withStockFigures } from '../trade/stockFigures.ts';
import { findByBarcode, productSearch, searchProducts } from './medicines.ts';

/** A quantity of a batch as the lines of both kinds of business hold it. */
const quantityFields = {
  batch_id: wholeNumber,
  qty_packs: amount,
  qty_units: amount,
  sale_transaction_quantity: amount,
  sale_transaction_free_quantity: amount,
};

/**
 * Serves as a field reader itself, both for a single quantity and inside list(). It shortens the
 * two long names to billed and free, the form in which scannedPack and allocate receive them.
 */
function readQuantity(value: unknown) {
  const {
    sale_transaction_quantity: billed,
    sale_transaction_free_quantity: free,
    ...quantity
  } = readFields(quantityFields, record(value));
  return { ...quantity, billed, free };
}

/** Whose discount counts. */
const buyerFields = { customer_id: nullable(wholeNumber), patient_id: nullable(wholeNumber) };

/** What a sale asks about the products that it bills. */
export const saleProducts: Area = {
  'python medicine/search_medicines_for_sale': forBusiness(
    { ...productSearch, ...buyerFields, ...billFields, barcode: optional(text), existing_batches: optional(list(readQuantity)) },
    (
      { barcode, existing_batches = [], customer_id, patient_id, sale_id, draft_begun_at, ...search },
      { records, login: { business_id } },
    ) => {
      // Resolved before the paths part, because a scan and a search both need it.
      const own_id = billOf(records, business_id, { sale_id, draft_begun_at });
      // A scan answers in the shape of scannedPack, not with the lists of a search. The test is
      // for undefined, so an empty barcode still counts as a scan.
      if (barcode !== undefined) {
        const found = findByBarcode(records, business_id, barcode);
        // A barcode may belong to several medicines, so all their ids go along and scannedPack
        // settles on the pack, given what the bill already holds.
        const medicineIds = found.map(({ medicine_id }) => medicine_id);
        const buyer = { customer_id, patient_id };
        return scannedPack(records, business_id, medicineIds, existing_batches, buyer, own_id, search.invoice_date);
      }
      // Search results get their stock figures afterwards, for medicines and batches alike; the
      // other parts of the result pass through unchanged.
      const { medicines, batches, ...rest } = searchProducts(records, business_id, search);
      return {
        ...rest,
        medicines: withStockFigures(records, medicines, own_id),
        batches: withStockFigures(records, batches, own_id),
      };
    },
  ),

  'node app/medicines/get_medicine_details': forBusiness(
    { medicine_id: wholeNumber, ...billFields },
    ({ medicine_id, ...bill }, { records, login: { business_id } }) => {
      // Asks for a list of one id, so an unknown medicine shows up as an empty list and product as
      // undefined.
      const [product] = productRecords(records, business_id, [medicine_id], billOf(records, business_id, bill));
      if (!product) throw new Refusal('medicine_id must be a product');
      return { product };
    },
  ),

  'python stock/get_stock_batches': forBusiness(
    {
      stock_id: wholeNumber,
      is_in_stock: optional(boolean),
      batch_order: optional(oneOf('FIFO', 'LIFO')),
      is_stock_transfer: optional(boolean),
      existing_batches: optional(list(record)),
      ...buyerFields,
      invoice_date: optional(calendarDate),
      ...billFields,
      show_zero_qty_batches: optional(boolean),
      addition_id: optional(wholeNumber),
    },
    (
      { stock_id, batch_order, invoice_date, sale_id, draft_begun_at, show_zero_qty_batches, addition_id, ...buyer },
      { records, login: { business_id } },
    ) => {
      // Refuses where it is gone.
      if (addition_id) additionOf(records, business_id, addition_id);
      // The fields of the bill are taken out by name above, so that buyer holds what is left of
      // the request, including customer_id and patient_id.
      const own_id = billOf(records, business_id, { sale_id, draft_begun_at });
      const batches = offeredBatches(records, business_id, { stock_id }, batch_order, own_id, buyer);
      // The stock itself lists them all: there a sold-out batch is corrected.
      const isWhole = invoice_date === undefined || (show_zero_qty_batches ?? showsSoldOut(records, business_id));
      // Without an invoice date every batch is listed. With one, show_zero_qty_batches decides,
      // and the shop's setting steps in just where the flag is missing, since "??" lets an
      // explicit false stand. If that comes to false, batches whose is_stock_in_out is false drop
      // out.
      const listed = isWhole ? batches : batches.filter(({ is_stock_in_out }) => is_stock_in_out);
      // Each batch passes through withAsRead with the batch form, so it goes out along the same
      // field definitions that the form uses.
      return { batches: listed.map((batch) => withAsRead(batchForm, batch)) };
    },
  ),

  /** For a bill that is for somebody else by now: what its lines cost him. */
  'python sale/get_sale_offers': forBusiness(
    { batch_ids: list(wholeNumber), ...buyerFields, ...billFields },
    ({ batch_ids, sale_id, draft_begun_at, ...buyer }, { records, login: { business_id } }) => {
      const own_id = billOf(records, business_id, { sale_id, draft_begun_at });
      // Uses the same offer calculation as get_stock_batches, selected by batch ids and without a
      // batch order, so a line is priced alike on both paths.
      return { batches: offeredBatches(records, business_id, { batch_ids }, undefined, own_id, buyer) };
    },
  ),

  'python stock/allocate_batches': forBusiness(
    { batch_order: oneOf('FIFO', 'LIFO'), req_product: readQuantity, existing_batches: list(readQuantity), ...billFields },
    ({ batch_order, req_product: wanted, existing_batches, ...bill }, { records, login: { business_id } }) => {
      const own_id = billOf(records, business_id, bill);
      // The quantity wanted may be spread over several batches; existing_batches tells what the
      // bill's other lines hold.
      const batches = allocate(records, business_id, batch_order, wanted, existing_batches, own_id);
      const numbers = batches.map(({ batch_no }) => batch_no).join(', ');
      const source = batches.length > 1 ? `${batches.length} batches` : 'another batch';
      // The one asked for can be sold or deleted by now.
      const isAsked = batches.length === 1 && batches[0].batch_id === wanted.batch_id;
      // The message is empty when the one batch asked for was used, so the user hears just of a
      // change. Batches A1 and B2 give "Billed from 2 batches: A1, B2", and B2 in place of A1
      // gives "Billed from another batch: B2".
      return { batches, allocation_response: isAsked ? '' : `Billed from ${source}: ${numbers}` };
    },
  ),
};
