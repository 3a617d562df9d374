/*
 * Enlarges a sample database for the first business by buying medicines it does not stock yet. The
 * bytes are opened as a database in memory, the missing medicines become purchase lines, and the
 * lines are cut into bills that go through savePurchase like real ones. The result is a new set of
 * bytes.
 */
import { today } from './books.ts';
import { Records } from './records.ts';
import { purchaseAmount } from './trade/billAmounts.ts';
import type { Writer } from './trade/payments.ts';
import { savePurchase } from './trade/purchases.ts';

const LINES_IN_BILL = 60;

type Medicine = {
  medicine_id: number;
  medicine_name: string;
  medicine_primary_pack: number;
  mrp: number;
  price_to_retailer: number;
  hsn_code_id: number;
  hsn_gst_rate: number;
};

/** The first day of a month, counted from this one. */
const monthAhead = (months: number) => {
  // Date.UTC carries months beyond December into the next year: three months from November 2025
  // gives 2026-02-01.
  const [year, month] = today().split('-').map(Number);
  return new Date(Date.UTC(year, month - 1 + months, 1)).toISOString().slice(0, 10);
};

/** Buys products that the first business does not deal in yet, each in one to three batches, until it has `count` items. */
function fillShelf(records: Records, count: number) {
  const writer = records.row<Writer>(
    'SELECT business_id, min(business_user_id) AS business_user_id FROM business_users WHERE business_id = 1',
  )!;
  const distributors = records.rows<{ distributor_id: number }>(
    'SELECT distributor_id FROM distributors WHERE business_id = ?',
    writer.business_id,
  );
  // The limit is what is still missing from the wanted number. It is held at 0 because SQLite
  // reads a negative limit as no limit, which would buy the whole rest of the catalogue.
  const medicines = records.rows<Medicine>(
    `SELECT * FROM medicines JOIN hsn_codes USING (hsn_code_id)
     WHERE medicine_id NOT IN (SELECT medicine_id FROM stocks WHERE business_id = ?1)
     ORDER BY medicine_id LIMIT max(0, ?2 - (SELECT count(*) FROM stocks WHERE business_id = ?1))`,
    writer.business_id,
    count,
  );
  // The third medicine has batches S3A, S3B and S3C with 23, 24 and 25 packs. Expiry runs from one
  // month back to 28 months ahead, so some batches, such as S1A, have already expired.
  const lines = medicines.flatMap((medicine, index) =>
    Array.from({ length: 1 + (index % 3) }, (_, batch) => ({
      ...medicine,
      batch_id: null,
      batch_no: `S${index + 1}${'ABC'[batch]}`,
      batch_expiry_date: monthAhead(((index * 7 + batch * 5) % 30) - 1),
      batch_mrp: medicine.mrp,
      batch_primary_pack: medicine.medicine_primary_pack,
      batch_gst_rate: medicine.hsn_gst_rate,
      batch_sale_rate: medicine.mrp,
      batch_price_to_retailer: medicine.price_to_retailer,
      batch_suggested_retail_price: medicine.mrp,
      hsn_code: null,
      stock_location: `${'ABCDEF'[index % 6]}${1 + (index % 24)}`,
      purchase_transaction_rate: medicine.price_to_retailer,
      purchase_transaction_quantity: 1 + ((index * 11 + batch) % 25),
      purchase_transaction_free_quantity: 0,
      purchase_transaction_item_discount: 0,
      purchase_transaction_scheme: 0,
      purchase_transaction_scheme_quantity: null,
      purchase_transaction_scheme_free_quantity: null,
      as_read: undefined,
    })),
  );
  // The batches of one medicine can fall into two bills, as the cut goes by lines. Distributors
  // take turns, so there must be at least one, and the dates start again at yesterday after 300
  // bills.
  for (let first = 0; first < lines.length; first += LINES_IN_BILL) {
    const products_purchased = lines.slice(first, first + LINES_IN_BILL);
    const bill = first / LINES_IN_BILL;
    savePurchase(records, writer, {
      purchase_id: null,
      distributor: distributors[bill % distributors.length],
      products_purchased,
      purchase_with_gst: true,
      purchase_is_challan: false,
      purchase_invoice_no: `SHELF/${bill + 1}`,
      purchase_due_date: null,
      purchase_invoice_date: today(1 + (bill % 300)),
      purchase_bill_discount: null,
      is_discount_percent: null,
      purchase_return_adjustment_amount: 0,
      payments: null,
      custom_charge: 0,
      custom_charge_id: null,
      purchase_invoice_amount: purchaseAmount(products_purchased, 0, true),
      return_adjustments: [],
      overwrite_warning: true,
    });
  }
}

/** The given database, in which the first business deals in as many products as a large pharmacy. */
export function withFullShelf(samples: Uint8Array, stockItems: number) {
  const records = new Records(':memory:', () => samples);
  records.together(() => fillShelf(records, stockItems));
  // Has to come before close, since a database in memory ends with its connection.
  const bytes = records.asBytes();
  records.close();
  return bytes;
}
