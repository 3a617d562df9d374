import { createHash } from 'node:crypto';

import { today } from '../books.ts';
import { repeatableRandom } from '../data/catalogue.ts';
import type { Records } from '../records.ts';
import { rounded } from './billAmounts.ts';
import { printedName } from './printedNames.ts';

const PRODUCTS_ON_PAGE = 6;
/** Nothing in the catalogue is called so. */
const UNKNOWN = ['Q-HERB NIGHT OIL 60ML', 'ZEST GUMMIES 30S', 'PURE JAMUN JUICE 1L', 'XTRA GRIP KNEE CAP L'];

type Medicine = {
  medicine_name: string;
  medicine_primary_pack: number;
  mrp: number;
  price_to_retailer: number;
  price_to_stockist: number;
  hsn_code: string;
  hsn_gst_rate: number;
};

/**
 * No picture is read here: any file gives a sample bill of the business's own goods, the same one each time. On every
 * page one name stands twice, for two batches, and one is unknown.
 */
export function sampleBill(records: Records, business_id: number, isRetailer: boolean, pages: string[]) {
  const random = repeatableRandom(createHash('sha256').update(pages.join()).digest().readUInt32BE());
  const from = (lowest: number, highest: number) => lowest + Math.floor(random() * (highest - lowest + 1));
  const own = records.rows<Medicine>(
    `SELECT medicines.*, hsn_code, hsn_gst_rate FROM stocks JOIN medicines USING (medicine_id) JOIN hsn_codes USING (hsn_code_id)
     WHERE business_id = ? ORDER BY stock_id`,
    business_id,
  );
  // The first bill of a new business is what fills its shelves.
  const goods =
    own.length >= PRODUCTS_ON_PAGE
      ? own
      : records.rows<Medicine>(
          'SELECT medicines.*, hsn_code, hsn_gst_rate FROM medicines JOIN hsn_codes USING (hsn_code_id) ORDER BY medicine_id LIMIT 200',
        );
  const distributors = records.rows<object>(
    'SELECT * FROM distributor_records WHERE business_id = ? AND NOT is_deleted ORDER BY distributor_id',
    business_id,
  );
  const thisYear = Number(today().slice(0, 4));

  const lineOf = (medicine: Medicine, csv_medicine_name: string) => {
    const billed = from(1, 4) * 5;
    return {
      csv_medicine_name,
      batch_no: `${'BCDGKLMNP'[from(0, 8)]}${'ABCDEFGH'[from(0, 7)]}${from(1000, 9999)}`,
      batch_expiry_date: `${String(from(1, 12)).padStart(2, '0')}/${(thisYear + from(1, 3)) % 100}`,
      batch_expiry_date_format: 'MM/YY',
      batch_mrp: medicine.mrp,
      purchase_transaction_rate: isRetailer ? medicine.price_to_retailer : medicine.price_to_stockist,
      purchase_transaction_quantity: billed,
      purchase_transaction_free_quantity: billed === 20 ? 2 : 0,
      purchase_transaction_item_discount: random() < 0.3 ? 2.5 : null,
      purchase_transaction_scheme: null,
      // As read off the paper.
      batch_gst_rate: String(medicine.hsn_gst_rate),
      hsn_code: medicine.hsn_code,
      batch_primary_pack: medicine.medicine_primary_pack,
      batch_price_to_retailer: isRetailer ? null : rounded(medicine.price_to_retailer),
      batch_sale_rate: isRetailer ? medicine.mrp : null,
    };
  };
  const products = pages.flatMap(() => {
    const first = from(0, goods.length - 1);
    const page = Array.from({ length: PRODUCTS_ON_PAGE - 2 }, (_, place) => goods[(first + place * 13) % goods.length]);
    const lines = page.map((medicine) => lineOf(medicine, printedName(medicine.medicine_name, medicine.medicine_primary_pack)));
    return [
      ...lines,
      lineOf(page[1], lines[1].csv_medicine_name),
      lineOf({ ...page[0], medicine_primary_pack: 1 }, UNKNOWN[from(0, UNKNOWN.length - 1)]),
    ];
  });
  const [year, month, day] = today(from(0, 6)).split('-');
  return {
    products,
    purchase_invoice_no: ` ${'ABCDE'[from(0, 4)]}-${from(10_000, 99_999)} `,
    purchase_invoice_date: `${day}/${month}/${year}`,
    invoice_date_format: 'DD/MM/YYYY',
    purchase_is_challan: false,
    distributor_details: distributors[from(0, distributors.length - 1)],
  };
}

/** As many as its objects tell; 1 where they are packed. */
export const pagesOfPdf = (base64: string) => {
  const text = Buffer.from(base64, 'base64').toString('latin1');
  const count = text.match(/\/Type\s*\/Page\b/g)?.length ?? 1;
  return Array.from({ length: Math.min(count, 20) }, () => base64);
};
