/*
 * Fills the tables that the other samples build on: the catalogue of medicines, and for a shop its
 * distributors, categories, stock and batches. addCatalogue comes first and once, as addStocks
 * picks from the medicines it inserted. Choices within a shop follow one generator seeded by its
 * id, so the order of the draws is part of the result. Quantities are booked through correctStock
 * rather than written to a table.
 */
import { correctStock, today } from './books.ts';
import { makeCatalogue, repeatableRandom } from './data/catalogue.ts';
import { companies } from './data/companies.ts';
import { addressOf } from './data/content.ts';
import { everydayMedicines } from './data/everydayMedicines.ts';
import { hsnCodes, shortHsnCodes } from './data/hsnCodes.ts';
import { medicineForms } from './data/medicineForms.ts';
import { packPicture } from './data/packPictures.ts';
import { gstinOf } from './gstin.ts';
import type { Records } from './records.ts';
import { enterTerms, makeBatch } from './trade/batchTerms.ts';
import { rounded } from './trade/billAmounts.ts';

const POPULAR_COMPANIES = 24;
/** How many days ago the shops began to use the application: a day before their year of trade. */
const BOOKED_IN = 366;
const CATEGORIES = ['Cold Storage', 'Daily Needs', 'Fast Moving', 'Mother and Baby', 'Surgical'];
const DISTRIBUTOR_PLACES =
  'Anjanvel Bhavgiri Chandanpur Devrukhi Girivana Hariyant Indraveni Jalsagar Kamalkot Malhargad Panchvela Sonvihir'.split(' ');
const DISTRIBUTOR_KINDS = ['Medico Agencies', 'Pharma Traders', 'Drug House', 'Surgicals and Pharma'];

export function addCatalogue(records: Records) {
  // Kept in the order of companies, because a medicine finds the id of its company by position.
  const companyIds = companies.map((medicine_company_name, index) =>
    records.insert('medicine_companies', {
      medicine_company_name,
      company_is_verified: true,
      medicine_company_image_url: index < POPULAR_COMPANIES ? addressOf(`brand-${index + 1}`) : '',
    }),
  );
  const formIds = new Map(
    Object.entries(medicineForms).map(([medicine_form, form_primary_pack]) => [
      medicine_form,
      records.insert('medicine_forms', { medicine_form, form_primary_pack }),
    ]),
  );
  const hsnIds = new Map(
    Object.entries(hsnCodes).map(([hsn_code, hsn_gst_rate]) => [
      hsn_code,
      records.insert('hsn_codes', { hsn_code, hsn_gst_rate }),
    ]),
  );
  // These codes stay out of hsnIds, so medicines are linked only to the full codes above.
  for (const [hsn_code, hsn_gst_rate] of shortHsnCodes()) records.insert('hsn_codes', { hsn_code, hsn_gst_rate });
  const compositionIds = new Map<string, number>();
  makeCatalogue().forEach((product, index) => {
    // Takes out what is stored as an id or under another column name; the rest goes into the row
    // unchanged.
    const { company, composition, form, hsn_code, barcode, ...medicine } = product;
    // Many products can share a composition, which must be inserted only once.
    if (!compositionIds.has(composition)) {
      compositionIds.set(composition, records.insert('compositions', { composition_name: composition }));
    }
    // The MRP includes GST. With an MRP of 112 and 12 percent GST, 100 remains, so the retailer
    // pays 80 and the stockist 72.
    const withoutGst = product.mrp / (1 + hsnCodes[hsn_code] / 100);
    records.insert('medicines', {
      ...medicine,
      medicine_company_id: companyIds[companies.indexOf(company)],
      composition_id: compositionIds.get(composition),
      medicine_form_id: formIds.get(form),
      hsn_code_id: hsnIds.get(hsn_code),
      price_to_retailer: rounded(withoutGst * 0.8),
      price_to_stockist: rounded(withoutGst * 0.72),
      pack_barcode: barcode,
      front_medicine_image_url: index % 3 === 0 ? packPicture(form) : '',
    });
  });
}

function addDistributors(records: Records, business_id: number) {
  const business = records.row<{ district_id: number; business_gstin: string | null }>(
    `SELECT district_id, business_gstin FROM businesses JOIN pincodes ON pincode_id = business_pincode_id
     WHERE business_id = ?`,
    business_id,
  )!;
  const stateCode = business.business_gstin?.slice(0, 2) ?? '09';
  // Four kinds in twelve places make 48 distributors. The number in the GSTIN runs from 4100 to
  // 4147 without repeating.
  return DISTRIBUTOR_KINDS.flatMap((kind, kindIndex) =>
    DISTRIBUTOR_PLACES.map((place, index) =>
      records.insert('distributors', {
        business_id,
        distributor_name: `${place} ${kind}`,
        distributor_gstin: gstinOf(stateCode, `AAXF${place[0]}${4100 + kindIndex * 12 + index}K`),
        district_id: business.district_id,
        distributor_mobile_number: `97000${kindIndex}${String(index + 11).padStart(4, '0')}`,
        distributor_email_address: `orders@${place.toLowerCase()}.example`,
        is_verified: index % 3 !== 0,
        is_composition_dealer: index === 5,
      }),
    ),
  );
}

type Medicine = {
  medicine_id: number;
  medicine_name: string;
  medicine_primary_pack: number;
  mrp: number;
  price_to_retailer: number;
  price_to_stockist: number;
  hsn_code_id: number;
  hsn_gst_rate: number;
};

/** Puts `count` brands spread over the whole catalogue in stock, and the everyday medicines; most with several batches. */
export function addStocks(records: Records, business_id: number, count: number) {
  const random = repeatableRandom(business_id);
  // Both ends are included: from(1, 4) gives 1, 2, 3 or 4.
  const from = (lowest: number, highest: number) => lowest + Math.floor(random() * (highest - lowest + 1));
  const distributors = addDistributors(records, business_id);
  const categories = CATEGORIES.map((category_name) => records.insert('stock_categories', { business_id, category_name }));
  // A product that is no brand begins with what it is made of.
  const medicines = records.rows<Medicine & { is_brand: boolean }>(
    `SELECT *, instr(medicine_name, upper(composition_name)) <> 1 AS is_brand
     FROM medicines JOIN hsn_codes USING (hsn_code_id) JOIN compositions USING (composition_id) ORDER BY medicine_id`,
  );
  const brands = medicines.filter(({ is_brand }) => is_brand);
  // A name that the catalogue does not have is dropped, as flatMap flattens the empty list away.
  const everyday = everydayMedicines.flatMap((name) => medicines.find(({ medicine_name }) => medicine_name === name) ?? []);
  // A row or nothing, used only as a yes or no.
  const isRetailer = records.row('SELECT 1 FROM businesses WHERE business_id = ? AND business_type_id = 1', business_id);
  const [year, month] = today().split('-').map(Number);

  // Creates the stock row first, because every batch refers to it.
  const addToStock = (medicine: Medicine) => {
    const stock_id = records.insert('stocks', {
      business_id,
      medicine_id: medicine.medicine_id,
      business_stock_category_id: random() < 0.9 ? categories[from(0, categories.length - 1)] : null,
      stock_location: random() < 0.7 ? `${'ABCDEF'[from(0, 5)]}${from(1, 24)}` : '',
      packs_sold_per_day: from(1, 40) / 20,
      max_sale_discount: [0, 10, 15, 20][from(0, 3)],
      preferred_distributor_id: random() < 0.3 ? distributors[from(0, distributors.length - 1)] : null,
      margin_for_sale_rate: random() < 0.3 ? [10, 15, 20][from(0, 2)] : null,
      discount_for_srp: random() < 0.2 ? 10 : null,
    });
    // Drawn once per product, so all its batches are empty together; they still exist with their
    // prices and dates.
    const isSoldOut = random() < 0.08;
    for (let batch = from(1, 4); batch > 0; batch--) {
      // Some batches expired up to two months ago. Date.UTC also accepts the negative months this
      // gives early in the year.
      const expiry = new Date(Date.UTC(year, month - 1 + from(-2, 28), 1));
      // Batch 4 is made first at 0.94 of the price, batch 1 last at the full price.
      const priceLevel = 1 - (batch - 1) * 0.02;
      const packs = from(1, isRetailer ? 25 : 400);
      // Loose units stay below a full pack: with packs of 10 they run from 0 to 9. Other
      // businesses hold whole packs only.
      const looseUnits = isRetailer && medicine.medicine_primary_pack > 1 ? from(0, medicine.medicine_primary_pack - 1) : 0;
      const batch_mrp = rounded(medicine.mrp * priceLevel);
      const purchaseRate = isRetailer ? medicine.price_to_retailer : medicine.price_to_stockist;
      // Prices are all scaled by the same level, so they keep their proportions. A quarter of the
      // batches sell at 8 percent below their MRP.
      const terms = {
        distributor_id: distributors[from(0, distributors.length - 1)],
        batch_no: `${'BCDGKLMNPRTVX'[from(0, 12)]}${'ABCDEFGH'[from(0, 7)]}${from(1000, 99999)}`,
        batch_expiry_date: expiry.toISOString().slice(0, 10),
        batch_primary_pack: medicine.medicine_primary_pack,
        batch_mrp,
        batch_net_purchase_rate: rounded(purchaseRate * priceLevel),
        batch_sale_rate: random() < 0.75 ? batch_mrp : rounded(batch_mrp * 0.92),
        batch_price_to_retailer: rounded(medicine.price_to_retailer * priceLevel),
        batch_suggested_retail_price: batch_mrp,
        batch_gst_rate: medicine.hsn_gst_rate,
        hsn_code_id: medicine.hsn_code_id,
        purchase_with_gst: true,
      };
      const batch_id = makeBatch(records, { stock_id, batch_no: terms.batch_no }, terms);
      enterTerms(records, batch_id, terms, new Map());
      // Stock is counted in units, not packs: 3 packs of 10 and 4 loose units are entered as 34.
      // The batch must exist by now, and the date lies before the year of trade so that sales find
      // the goods there.
      correctStock(
        records,
        batch_id,
        isSoldOut ? 0 : packs * medicine.medicine_primary_pack + looseUnits,
        undefined,
        today(BOOKED_IN),
      );
    }
  };
  for (let item = 0; item < count; item++) {
    // Cuts the brands into equal stretches and takes one from each. With 1000 brands and a count
    // of 100, item 0 comes from places 0 to 9 and item 1 from 10 to 19, so none is taken twice as
    // long as count does not exceed the number of brands.
    addToStock(brands[Math.floor(((item + random()) * brands.length) / count)]);
  }
  everyday.forEach(addToStock);
}
