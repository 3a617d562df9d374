/*
 * Searches the shared catalogue of medicines and adds to it, along with its companies, forms and
 * compositions. The searches first settle which medicine ids fit and in what order, then
 * productsOf turns the ids into products as this business sees them. A search by text tries a
 * barcode, then the name, then similar names. Where extra values are joined to the products, this
 * is done by position, so the order of the ids must survive until then.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import {
  boolean,
  calendarDate,
  filledText,
  list,
  nullable,
  number,
  oneOf,
  optional,
  packSize,
  readFields,
  record,
  text,
  wholeNumber,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { similarityTo } from '../similarity.ts';
import { billFields, billOf, withOwnGoods } from '../trade/askingBill.ts';
import { productsOf } from '../trade/products.ts';

/**
 * Also the limit for what a customer has bought.
 */
const ROWS_IN_SEARCH = 30;
const ROWS_IN_PICKER = 50;

/**
 * Finds names that hold every word typed, in any order: "para 500" finds "PARACETAMOL TAB 500".
 * Names that begin with the whole text come first, then those the business stocks. With isInStock
 * the stocked ones lead instead; the others still follow, as this ranks and does not filter.
 */
function findByName(records: Records, business_id: number, searchText: string, isInStock: boolean) {
  const wanted = searchText.trim().toUpperCase();
  // Splitting gives at least one word even for blank text, so WHERE is never left without a
  // condition. The cap of ten bounds the length of the query.
  const words = wanted.split(/\s+/).slice(0, 10);
  // Values are bound in the order of their marks: the business in the join, each word, then the
  // whole text in ORDER BY.
  const found = records.rows<{ medicine_id: number }>(
    `SELECT m.medicine_id FROM medicines m
     LEFT JOIN stocks s ON s.medicine_id = m.medicine_id AND s.business_id = ?
     WHERE ${words.map(() => 'instr(upper(medicine_name), ?) > 0').join(' AND ')}
     ORDER BY ${isInStock ? 's.stock_id IS NULL,' : ''}
       instr(upper(medicine_name), ?) <> 1, s.stock_id IS NULL, medicine_name
     LIMIT ${ROWS_IN_SEARCH}`,
    business_id,
    ...words,
    wanted,
  );
  return productsOf(
    records,
    business_id,
    found.map(({ medicine_id }) => medicine_id),
  );
}

/** The business's own code for an item counts like the one printed on the pack. */
export function findByBarcode(records: Records, business_id: number, code: string | number) {
  // Up to 15 digits a number is exact in JavaScript; longer ones could be rounded to another code.
  // Anything else finds nothing rather than failing.
  if (!/^\d{1,15}$/.test(String(code))) return [];
  // Codes are compared as numbers, so leading zeros make no difference. UNION drops the second hit
  // when a product matches by both codes, and only the business's own code is limited to the
  // business.
  const found = records.rows<{ medicine_id: number }>(
    `SELECT medicine_id FROM medicines WHERE pack_barcode = ?
     UNION SELECT medicine_id FROM stocks WHERE barcode = ? AND business_id = ?`,
    Number(code),
    Number(code),
    business_id,
  );
  return productsOf(
    records,
    business_id,
    found.map(({ medicine_id }) => medicine_id),
  );
}

/** Names like the one that found nothing, cut to as many words. */
function didYouMean(records: Records, searchText: string) {
  // One word typed is compared with first words only, so the strength and form that follow in a
  // full name do not lower the score.
  const words = searchText.trim().split(/\s+/).length;
  const names = records.rows<{ medicine_name: string }>('SELECT medicine_name FROM medicines');
  // Many names share a beginning, and the set lets each be suggested once.
  const beginnings = new Set(names.map(({ medicine_name }) => medicine_name.split(' ', words).join(' ')));
  const similarity = similarityTo(searchText);
  // A score of exactly 0.5 is not enough; at most five remain, the closest first.
  return Array.from(beginnings, (medicine_name) => ({ medicine_name, score: similarity(medicine_name) }))
    .filter(({ score }) => score > 0.5)
    .sort((a, b) => b.score - a.score)
    .slice(0, 5)
    .map(({ medicine_name }) => ({ medicine_name }));
}

/** What the customer buys most often, each with its last sale. */
function findSoldTo(records: Records, business_id: number, customer_id: number) {
  // The query for sales looks at the customer alone, so this check is what keeps another
  // business's sales out.
  if (!records.row('SELECT 1 FROM customers WHERE customer_id = ? AND business_id = ?', customer_id, business_id)) {
    throw new Refusal('customer_id must be a customer of the business');
  }
  // Beside max() the other columns are those of the sale with that date.
  const sold = records.rows<{ medicine_id: number }>(
    `SELECT medicine_id, max(sale_invoice_date) AS sale_invoice_date, sale_transaction_rate,
       sale_transaction_item_discount, sale_transaction_quantity
     FROM sale_lines JOIN sales USING (sale_id) JOIN batches USING (batch_id) JOIN stocks USING (stock_id)
     WHERE customer_id = ?
     GROUP BY medicine_id ORDER BY count(*) DESC, 2 DESC, medicine_id LIMIT ${ROWS_IN_SEARCH}`,
    customer_id,
  );
  const products = productsOf(
    records,
    business_id,
    sold.map(({ medicine_id }) => medicine_id),
  );
  // Joined by position: this relies on productsOf giving one product for each id, in the order
  // asked. The values of the sale win over product fields of the same name.
  return products.map((product, index) => ({ ...product, ...sold[index] }));
}

/**
 * Read from the body only when no customer is named, because a search by customer needs no
 * search_text.
 */
export const productSearch = {
  search_text: text,
  existing_batches: optional(list(record)),
  is_in_stock: optional(boolean),
  context: optional(oneOf('purchase', 'sale')),
  barcode_qty_in_packs: optional(boolean),
  invoice_date: optional(calendarDate),
};

/**
 * Text of 8 characters or more is tried as a barcode first. If that finds nothing, the same text
 * is searched as a name, so a long name loses nothing by it.
 */
export function searchProducts(
  records: Records,
  business_id: number,
  { search_text, is_in_stock = false }: { search_text: string; is_in_stock?: boolean },
) {
  // Fewer digits are part of a name, as in "500".
  const withCode = search_text.length < 8 ? [] : findByBarcode(records, business_id, search_text);
  const medicines = withCode.length > 0 ? withCode : findByName(records, business_id, search_text, is_in_stock);
  // Looks for the whole name in the entire catalogue, since the search result is cut to its limit
  // and might not show it.
  const isKnown = records.row('SELECT 1 FROM medicines WHERE upper(medicine_name) = ?', search_text.trim().toUpperCase());
  // Only a hit by code fills batches, and only with products in stock. Creating a medicine is
  // offered even beside similar results, as long as the text is not blank, no code matched and no
  // medicine has exactly this name.
  return {
    medicines,
    batches: withCode.filter((product) => product.is_in_stock),
    did_you_mean_suggestions: medicines.length === 0 ? didYouMean(records, search_text) : [],
    show_create_new_medicine: search_text.trim() !== '' && withCode.length === 0 && !isKnown,
  };
}

/** Entries of a catalogue list whose name holds the text, those that begin with it first. */
const findEntries = (records: Records, table: string, name: string, searchText: string) =>
  records.rows(
    `SELECT * FROM ${table} WHERE instr(upper(${name}), upper(?)) > 0
     ORDER BY instr(upper(${name}), upper(?)) <> 1, ${name} LIMIT ${ROWS_IN_PICKER}`,
    searchText.trim(),
    searchText.trim(),
  );

/**
 * Gives undefined when there is no such company, which lets add_medicine go on to insert one.
 */
const companyNamed = (records: Records, name: string) =>
  records.row<{ medicine_company_id: number }>(
    'SELECT medicine_company_id FROM medicine_companies WHERE medicine_company_name = ?',
    name,
  )?.medicine_company_id;

/**
 * The lists are shared by all businesses, so the handlers take only search_text from this.
 */
const ofBusiness = { search_text: text, business_id: optional(wholeNumber) };

/**
 * In search_medicines, customer_id decides between two answers: without it the text is searched,
 * with it come the products this customer has bought, fitted to the bill by withOwnGoods.
 */
export const medicines: Area = {
  'node app/medicines/search_medicines': forBusiness(
    { customer_id: optional(wholeNumber), ...billFields },
    ({ customer_id, ...bill }, { records, login: { business_id }, body }) =>
      customer_id === undefined
        ? searchProducts(records, business_id, readFields(productSearch, body))
        : { medicines: withOwnGoods(records, findSoldTo(records, business_id, customer_id), billOf(records, business_id, bill)) },
  ),

  'node app/medicines/get_medicine_suggestions': forBusiness(
    {
      medicine_name: filledText,
      medicine_company_name: filledText,
      medicine_company_id: nullable(wholeNumber),
      medicine_primary_pack: packSize,
      mrp: number,
      composition_name: nullable(text),
      composition_id: nullable(wholeNumber),
      medicine_form_id: nullable(wholeNumber),
    },
    (wanted, { records, login: { business_id } }) => {
      const similarity = similarityTo(wanted.medicine_name);
      // The name weighs 7 tenths; company, pack and an MRP within 10% of the catalogue's weigh one
      // each. A name similarity of 0.6 gives 4.2, and with all three others (4.2 + 3) / 10 = 0.72,
      // which is kept. Alone it gives 0.42 and is dropped.
      const scores = records
        .rows<{
          medicine_id: number;
          medicine_name: string;
          medicine_company_name: string;
          medicine_primary_pack: number;
          mrp: number;
        }>('SELECT * FROM medicines JOIN medicine_companies USING (medicine_company_id)')
        .map((medicine) => ({
          medicine_id: medicine.medicine_id,
          // In tenths, which add up exactly.
          score_composite:
            (7 * similarity(medicine.medicine_name) +
              Number(medicine.medicine_company_name.toUpperCase() === wanted.medicine_company_name.toUpperCase()) +
              Number(medicine.medicine_primary_pack === wanted.medicine_primary_pack) +
              Number(Math.abs(medicine.mrp - wanted.mrp) <= medicine.mrp * 0.1)) /
            10,
        }))
        .filter(({ score_composite }) => score_composite > 0.5)
        .sort((a, b) => b.score_composite - a.score_composite)
        .slice(0, 5);
      const products = productsOf(
        records,
        business_id,
        scores.map(({ medicine_id }) => medicine_id),
      );
      // Joined by position again, so the products must come back in the order of the scores.
      return { medicine_suggestions: products.map((product, index) => ({ ...product, ...scores[index] })) };
    },
  ),

  'node app/medicines/add_medicine': forBusiness(
    {
      business_id: wholeNumber,
      medicine_company: record,
      medicine_name: filledText,
      medicine_primary_pack: packSize,
      mrp: number,
      composition_id: nullable(wholeNumber),
      medicine_form_id: nullable(wholeNumber),
      pmbjay_drug_code: nullable(text),
    },
    ({ business_id, medicine_company, pmbjay_drug_code, ...medicine }, { records }) => {
      const { medicine_company_id, medicine_company_name } = readFields(
        { medicine_company_id: optional(wholeNumber), medicine_company_name: filledText },
        medicine_company,
      );
      // A given id is used first, then a company of that name, and only then is one inserted. A
      // company inserted here has no products yet, so the check for an existing product cannot
      // refuse after an insert.
      const company =
        medicine_company_id ??
        companyNamed(records, medicine_company_name) ??
        records.insert('medicine_companies', { medicine_company_name });
      // Name in any case, company and pack size together make a product. The same name in packs of
      // 10 and 15 is two products, while a different MRP does not make a new one.
      const existing = records.row<{ medicine_id: number }>(
        'SELECT medicine_id FROM medicines WHERE upper(medicine_name) = ? AND medicine_company_id = ? AND medicine_primary_pack = ?',
        medicine.medicine_name.toUpperCase(),
        company,
        medicine.medicine_primary_pack,
      );
      if (existing) {
        // The refusal carries the product found, so the caller receives it with the message.
        const [found] = productsOf(records, business_id, [existing.medicine_id]);
        throw new Refusal('This product already exists', 500, { medicine: found });
      }
      // The remaining fields are inserted under their own names, so a field added to the request
      // must also be a column of medicines. That is why business_id is taken out above.
      const medicine_id = records.insert('medicines', {
        ...medicine,
        medicine_company_id: company,
        pmbjay_drug_code: pmbjay_drug_code ?? '',
      });
      return { medicine: productsOf(records, business_id, [medicine_id])[0] };
    },
  ),

  'node app/medicines/get_medicine_forms': forBusiness(ofBusiness, ({ search_text }, { records }) => ({
    medicine_forms: findEntries(records, 'medicine_forms', 'medicine_form', search_text),
  })),

  'python medicine/get_compositions': forBusiness(ofBusiness, ({ search_text }, { records }) => ({
    compositions: findEntries(records, 'compositions', 'composition_name', search_text),
  })),

  'node app/medicines/get_medicine_companies': forBusiness(ofBusiness, ({ search_text }, { records }) => ({
    medicine_companies: findEntries(records, 'medicine_companies', 'medicine_company_name', search_text),
    show_create_new_medicine_company: search_text.trim() !== '' && !companyNamed(records, search_text.trim()),
  })),

  'node app/medicines/add_medicine_company': forBusiness(
    { medicine_company_name: filledText },
    ({ medicine_company_name }, { records }) => {
      // Refuses a name that exists, whereas add_medicine quietly uses the company found.
      if (companyNamed(records, medicine_company_name)) throw new Refusal('This company already exists');
      const medicine_company_id = records.insert('medicine_companies', { medicine_company_name });
      return { medicine_company_id, medicine_company_name };
    },
  ),

  'python medicine/get_hsn_gst_rates': forBusiness(
    { search_text: optional(text), business_id: optional(wholeNumber) },
    ({ search_text }, { records }) => ({
      hsn_codes: records.rows(
        'SELECT * FROM hsn_codes WHERE instr(hsn_code, ?) = 1 ORDER BY hsn_code',
        search_text?.trim() ?? '',
      ),
      hsn_gst_rates: records.rows('SELECT DISTINCT hsn_gst_rate FROM hsn_codes ORDER BY hsn_gst_rate'),
    }),
  ),
};
