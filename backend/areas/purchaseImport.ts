/*
 * Helps to fill in a purchase bill from a photo, a PDF or a distributor's CSV file. The requests
 * here save nothing themselves: they turn the sent content into bill lines, match printed names to
 * products, and add what the shop already knows of each product and batch. Lookups are held to the
 * login's business.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { calendarDate, filledText, list, nullable, optional, readFields, record, text, wholeNumber } from '../fields.ts';
import { Refusal } from '../reply.ts';
import { readCsvBill } from '../trade/csvBill.ts';
import { pagesOfPdf, sampleBill } from '../trade/detection.ts';
import { mappingsOf } from '../trade/printedNames.ts';
import { productsOf } from '../trade/products.ts';
import { batchesToPick } from './batches.ts';

/**
 * Takes at least one character of the Base64 alphabet and at most two = at the end. A "data:"
 * prefix fails at its colon, and a line break fails too. The thrown string says what the value
 * must be.
 */
const base64 = (value: unknown) => {
  const content = filledText(value);
  if (!/^[A-Za-z0-9+/]+={0,2}$/.test(content)) throw 'a Base64 text without "data:"';
  return content;
};

export const purchaseImport: Area = {
  'node invoice/detect': forBusiness(
    { img_base_64: optional(list(base64)), pdf_base_64: optional(base64) },
    ({ img_base_64, pdf_base_64 }, { records, login: { business_id, business_type_id } }) => {
      // True when both are missing and when both are sent. An empty list of images counts as sent.
      if ((img_base_64 === undefined) === (pdf_base_64 === undefined)) {
        throw new Refusal('img_base_64 must be sent, or pdf_base_64, and not both');
      }
      // A PDF becomes pages first, so sampleBill gets the same kind of input either way.
      const pages = img_base_64 ?? pagesOfPdf(pdf_base_64!);
      return { invoice: sampleBill(records, business_id, business_type_id === 1, pages) };
    },
  ),

  'node app/medicines/show_fuzzy_mappings': forBusiness(
    { medicines: list((medicine) => readFields({ csv_medicine_name: filledText }, record(medicine))) },
    ({ medicines }, { records, login: { business_id } }) =>
      mappingsOf(
        records,
        business_id,
        medicines.map(({ csv_medicine_name }) => csv_medicine_name),
      ),
  ),

  'python stock/get_stock_details_for_purchase': forBusiness(
    {
      medicines: list((medicine) =>
        readFields(
          { medicine_id: wholeNumber, batch_no: nullable(text), batch_expiry_date: nullable(calendarDate) },
          record(medicine),
        ),
      ),
    },
    ({ medicines }, { records, login: { business_id } }) => {
      const products = productsOf(
        records,
        business_id,
        medicines.map(({ medicine_id }) => medicine_id),
      );
      // Products and request lines are paired by place below, so one missing product would shift
      // all the lines after it.
      if (products.length < medicines.length) throw new Refusal('medicine_id must be a product');
      // The bill has the batch's own figures, but many lack the code and what a distributor sells for.
      const isOfBatch = (name: string) => /^(batch_|mrp$|barcode$)/.test(name);
      return {
        medicines: products.map((product, place) => {
          // Relies on productsOf keeping the order of the ids it was given.
          const { medicine_id, batch_no, batch_expiry_date } = medicines[place];
          // Only year and month are compared: 2026-08-31 becomes 2026-08. Without an expiry this
          // is '', which every text starts with, so the batch number alone decides.
          const expiry = batch_expiry_date?.slice(0, 7) ?? '';
          // The order of the spreads matters: a batch that is found replaces the GST rate set
          // before it, and one that is not found adds nothing.
          return {
            ...Object.fromEntries(Object.entries(product).filter(([name]) => !isOfBatch(name))),
            // Many files do not say the GST: it would be 0, for the whole batch.
            batch_gst_rate: (product as { hsn_gst_rate?: number }).hsn_gst_rate,
            // With another expiry it is another batch.
            ...batchesToPick(records, business_id, medicine_id).find(
              (batch) => batch.batch_no === batch_no?.trim().toUpperCase() && batch.batch_expiry_date.startsWith(expiry),
            ),
          };
        }),
      };
    },
  ),

  'python distributor/get_distributor_csv_method': forBusiness(
    { distributor_id: wholeNumber },
    ({ distributor_id }, { records, login: { business_id } }) => ({
      method_found:
        records.row(
          'SELECT 1 FROM purchase_csv_import_methods WHERE business_id = ? AND distributor_id = ?',
          business_id,
          distributor_id,
        ) !== undefined,
    }),
  ),

  'python distributor/get_purchase_detail_from_csv': forBusiness(
    { distributor_id: wholeNumber, csv: base64 },
    ({ distributor_id, csv }, { records, login: { business_id } }) => {
      const isKnown = records.row(
        'SELECT 1 FROM distributors WHERE distributor_id = ? AND business_id = ?',
        distributor_id,
        business_id,
      );
      if (!isKnown) throw new Refusal('distributor_id must be a distributor of this business');
      return readCsvBill(records, business_id, distributor_id, csv);
    },
  ),
};
