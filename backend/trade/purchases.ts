import { enter, takeBack, today, toPaise, toRupees } from '../books.ts';
import {
  amount, boolean, calendarDate, emptyOr, list, nullable, number, readFields, record, text, wholeNumber, type Read,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal, Reply } from '../reply.ts';
import { amountOf, purchaseTaxable, purchaseWorths, taxesOf, type Taxes } from './billAmounts.ts';
import { settleNotes } from './notes.ts';
import { deleteBillPayments, paymentFields, saveFirstPayment, type Writer } from './payments.ts';
import { toWholeRupees } from './sales.ts';

const lineFields = {
  medicine_id: wholeNumber,
  medicine_name: nullable(text),
  batch_id: nullable(wholeNumber),
  batch_no: nullable(text),
  // A day, or the whole moment that some screens hold.
  batch_expiry_date: (value: unknown) =>
    calendarDate(typeof value === 'string' && value !== '' ? value.slice(0, 10) : value === '' ? null : value),
  batch_mrp: amount,
  batch_primary_pack: emptyOr(wholeNumber),
  batch_gst_rate: amount,
  batch_sale_rate: emptyOr(number),
  batch_price_to_retailer: emptyOr(number),
  batch_suggested_retail_price: emptyOr(number),
  hsn_code: (value: unknown) => (value === undefined || value === null ? null : String(value as string | number)),
  hsn_code_id: nullable(wholeNumber),
  stock_location: nullable(text),
  purchase_transaction_rate: amount,
  purchase_transaction_quantity: amount,
  purchase_transaction_free_quantity: amount,
  purchase_transaction_item_discount: amount,
  purchase_transaction_scheme: amount,
  purchase_transaction_scheme_quantity: emptyOr(number),
  purchase_transaction_scheme_free_quantity: emptyOr(number),
};
type Line = Read<typeof lineFields>;

const nameOf = (line: { medicine_name?: unknown }) => nullable(text)(line.medicine_name) ?? 'the product';

/** What is missing is named with its product: a bill can have hundreds. */
function readLine(value: unknown): Line {
  const line = record(value);
  const missing = (['batch_no', 'batch_expiry_date', 'batch_mrp'] as const).find((name) => !line[name] || line[name] === '0');
  if (missing && !line.batch_id) {
    const names = { batch_no: 'Batch No', batch_expiry_date: 'Expiry Date', batch_mrp: 'MRP' };
    throw new Refusal(`Please fill the ${names[missing]} of ${nameOf(line)}`);
  }
  const read = readFields(lineFields, line);
  // Where it is left out the product's own counts; 0 is one that could not be read.
  if (read.batch_primary_pack === 0) throw new Refusal(`Please fill the Units Per Pack of ${nameOf(line)}`);
  return read;
}

export const purchaseFields = {
  purchase_id: nullable(wholeNumber),
  distributor: (value: unknown) => readFields({ distributor_id: wholeNumber }, record(value)),
  products_purchased: list(readLine),
  purchase_with_gst: nullable(boolean),
  purchase_is_challan: nullable(boolean),
  purchase_invoice_no: text,
  purchase_due_date: nullable(calendarDate),
  purchase_invoice_date: nullable(calendarDate),
  purchase_bill_discount: emptyOr(number),
  purchase_return_adjustment_amount: amount,
  payments: nullable(list((payment) => readFields(paymentFields, record(payment)))),
  custom_charge: amount,
  custom_charge_id: nullable(wholeNumber),
  purchase_invoice_amount: number,
  return_adjustments: list((row) => readFields({ purchase_return_id: wholeNumber, amount_settled: amount }, record(row))),
  overwrite_warning: nullable(boolean),
};
export type PurchaseRequest = Read<typeof purchaseFields>;

/** The item of the product, made with its first batch. */
export function stockOf(records: Records, business_id: number, medicine_id: number) {
  if (!records.row('SELECT 1 FROM medicines WHERE medicine_id = ?', medicine_id)) {
    throw new Refusal('medicine_id must be a product');
  }
  records.run('INSERT OR IGNORE INTO stocks (business_id, medicine_id) VALUES (?, ?)', business_id, medicine_id);
  return records.row<{ stock_id: number }>(
    'SELECT stock_id FROM stocks WHERE business_id = ? AND medicine_id = ?',
    business_id,
    medicine_id,
  )!.stock_id;
}

type Batch = { batch_id: number; batch_primary_pack: number };

/** The batch into which a line's goods go: the one it names, one of the same number and expiry, or a new one. */
function batchOf(records: Records, writer: Writer, distributor_id: number, line: Line, netRate: number, withGst: boolean): Batch {
  const stock_id = stockOf(records, writer.business_id, line.medicine_id);
  if (line.stock_location) records.update('stocks', { stock_location: line.stock_location }, 'stock_id', stock_id);
  const known = line.batch_id
    ? records.row<Batch>('SELECT * FROM batches WHERE batch_id = ? AND stock_id = ?', line.batch_id, stock_id)
    : records.row<Batch>(
        `SELECT * FROM batches WHERE stock_id = ? AND batch_no = upper(?)
         AND substr(batch_expiry_date, 1, 7) = substr(?, 1, 7)`,
        stock_id,
        line.batch_no,
        line.batch_expiry_date,
      );
  if (line.batch_id && !known) throw new Refusal('batch_id must be a batch of the product');
  const hsn = records.row<{ hsn_code_id: number }>(
    'SELECT hsn_code_id FROM hsn_codes WHERE hsn_code_id = ?1 OR (?1 IS NULL AND hsn_code = ?2)',
    line.hsn_code_id,
    line.hsn_code,
  );
  const rates = {
    distributor_id,
    batch_net_purchase_rate: netRate,
    purchase_with_gst: withGst,
    batch_gst_rate: line.batch_gst_rate,
    ...(line.batch_sale_rate !== null && { batch_sale_rate: line.batch_sale_rate }),
    ...(line.batch_price_to_retailer !== null && { batch_price_to_retailer: line.batch_price_to_retailer }),
    ...(line.batch_suggested_retail_price !== null && { batch_suggested_retail_price: line.batch_suggested_retail_price }),
    ...(line.batch_mrp > 0 && { batch_mrp: line.batch_mrp }),
  };
  if (known) {
    const { batch_expiry_date } = line;
    records.update('batches', { ...rates, ...(batch_expiry_date && { batch_expiry_date }) }, 'batch_id', known.batch_id);
    return known;
  }
  if (!hsn) throw new Refusal(`Please fill the HSN Code of ${nameOf(line)}`);
  const { medicine_primary_pack } = records.row<{ medicine_primary_pack: number }>(
    'SELECT medicine_primary_pack FROM medicines WHERE medicine_id = ?',
    line.medicine_id,
  )!;
  const batch_primary_pack = line.batch_primary_pack || medicine_primary_pack;
  const batch_id = records.insert('batches', {
    ...rates,
    stock_id,
    batch_no: line.batch_no!.toUpperCase(),
    batch_expiry_date: line.batch_expiry_date,
    batch_primary_pack,
    hsn_code_id: hsn.hsn_code_id,
  });
  records.run(
    'UPDATE medicines SET hsn_code_id = ? WHERE medicine_id = ? AND hsn_code_id IS NULL',
    hsn.hsn_code_id,
    line.medicine_id,
  );
  return { batch_id, batch_primary_pack };
}

export const hasBill = (records: Records, distributor_id: number, invoiceNo: string, purchase_id: number | null) =>
  records.row(
    'SELECT 1 FROM purchases WHERE distributor_id = ? AND upper(purchase_invoice_no) = upper(?) AND purchase_id IS NOT ?',
    distributor_id,
    invoiceNo.trim(),
    purchase_id,
  ) !== undefined;

function doubtsOf(records: Records, purchase: PurchaseRequest) {
  const thisMonth = today().slice(0, 7);
  const doubts = purchase.products_purchased.flatMap((line) => [
    ...(line.batch_expiry_date.slice(0, 7) < thisMonth ? [`Batch ${line.batch_no} is Expired`] : []),
    ...(line.batch_mrp > 0 && line.purchase_transaction_rate > line.batch_mrp
      ? [`Purchase Rate of ${line.medicine_name} is more than its MRP`]
      : []),
  ]);
  if (hasBill(records, purchase.distributor.distributor_id, purchase.purchase_invoice_no, purchase.purchase_id)) {
    doubts.push('Invoice Number Already Exists');
  }
  return doubts;
}

/** What is owed to a deleted distributor would stand in no list. His old bills can still be corrected. */
function checkDistributor(records: Records, business_id: number, { purchase_id, distributor: { distributor_id } }: PurchaseRequest) {
  const distributor = records.row<{ is_deleted: boolean; distributor_name: string }>(
    'SELECT is_deleted, distributor_name FROM distributors WHERE distributor_id = ? AND business_id = ?',
    distributor_id,
    business_id,
  );
  if (!distributor) throw new Refusal('distributor_id must be a distributor of this business');
  const isOwn = records.row(
    'SELECT 1 FROM purchases WHERE purchase_id = ? AND distributor_id = ?',
    purchase_id,
    distributor_id,
  );
  if (distributor.is_deleted && !isOwn) {
    throw new Refusal(`${distributor.distributor_name} is deleted or merged. Please select another distributor`);
  }
}

type Terms = { distributor_id: number; discount: number; withGst: boolean; taxes: Taxes };

/** Keeps a line of the bill, and tells what it brings into which batch. */
function saveLine(records: Records, writer: Writer, purchase_id: number, line: Line, terms: Terms) {
  const { distributor_id, discount, withGst, taxes } = terms;
  // Sums such as 2.3 + 0.7 may miss a whole number by a trace.
  const packs = Number((line.purchase_transaction_quantity + line.purchase_transaction_free_quantity).toFixed(6));
  if (packs <= 0) throw new Refusal(`Please fill the quantity of ${nameOf(line)}`);
  if (!Number.isInteger(packs)) throw new Refusal(`Qty + Free of ${nameOf(line)} should be a Whole Number`);
  // Free packs make the others cheaper.
  const netRate = toRupees(toPaise(purchaseTaxable(line, discount) / packs));
  const batch = batchOf(records, writer, distributor_id, line, netRate, withGst);
  const { purchase_transaction_rate, purchase_transaction_quantity, purchase_transaction_free_quantity } = line;
  records.insert('purchase_lines', {
    purchase_id,
    batch_id: batch.batch_id,
    medicine_id: line.medicine_id,
    purchase_transaction_rate,
    purchase_transaction_quantity,
    purchase_transaction_free_quantity,
    purchase_transaction_item_discount: line.purchase_transaction_item_discount,
    purchase_transaction_scheme: line.purchase_transaction_scheme,
    purchase_transaction_scheme_quantity: line.purchase_transaction_scheme_quantity,
    purchase_transaction_scheme_free_quantity: line.purchase_transaction_scheme_free_quantity,
    batch_mrp: line.batch_mrp,
    batch_gst_rate: line.batch_gst_rate,
    batch_primary_pack: batch.batch_primary_pack,
    batch_net_purchase_rate: netRate,
    ...taxes,
  });
  return { batch_id: batch.batch_id, units: packs * batch.batch_primary_pack };
}

/** Where the distributor billed from. He can move: a saved purchase keeps what it says. */
const isInterstate = (records: Records, { purchase_id, distributor: { distributor_id } }: PurchaseRequest) =>
  records.row<{ is_interstate: boolean }>(
    `SELECT coalesce(p.purchase_igst_applicable, d.purchase_igst_applicable) AS is_interstate
     FROM distributors d LEFT JOIN purchases p ON purchase_id = ? AND p.distributor_id = d.distributor_id
     WHERE d.distributor_id = ?`,
    purchase_id,
    distributor_id,
  )!.is_interstate;

/** Saves a new purchase, or the one that the request names anew: goods, dues, payment and returns move together. */
export function savePurchase(records: Records, writer: Writer, purchase: PurchaseRequest) {
  const { business_id, business_user_id } = writer;
  const { distributor_id } = purchase.distributor;
  const isChallan = purchase.purchase_is_challan ?? false;
  const withGst = purchase.purchase_with_gst ?? false;
  const lines = purchase.products_purchased;
  if (lines.length === 0) throw new Refusal('products_purchased must hold a product');
  if (purchase.purchase_invoice_no.trim() === '') throw new Refusal('Please Enter Invoice No First');
  checkDistributor(records, business_id, purchase);

  const discount = purchase.purchase_bill_discount ?? 0;
  if (discount > 100) throw new Refusal('Bill Discount cannot be more than the bill');
  const worths = purchaseWorths(lines, discount, withGst);
  const worth = amountOf(worths);
  if (worth !== purchase.purchase_invoice_amount) {
    throw new Refusal(`purchase_invoice_amount must be ${worth}, the sum of the products`);
  }
  const adjustment = purchase.purchase_return_adjustment_amount;
  if (adjustment > 0 && adjustment >= purchase.purchase_invoice_amount) {
    throw new Refusal('Adjustment cannot be more than Invoice Amount');
  }
  const doubts = purchase.overwrite_warning ? [] : doubtsOf(records, purchase);
  if (doubts.length > 0) {
    return new Reply(501, 'Please check the purchase', { warnings: doubts.map((warning) => ({ warning })) });
  }

  const payable = toWholeRupees(purchase.purchase_invoice_amount - adjustment + purchase.custom_charge);
  const saved = {
    business_id,
    distributor_id,
    purchase_invoice_no: purchase.purchase_invoice_no.trim(),
    purchase_invoice_date: purchase.purchase_invoice_date ?? today(),
    purchase_due_date: isChallan ? null : purchase.purchase_due_date,
    purchase_is_challan: isChallan,
    purchase_with_gst: withGst,
    purchase_igst_applicable: isInterstate(records, purchase),
    purchase_bill_discount: purchase.purchase_bill_discount,
    purchase_invoice_amount: purchase.purchase_invoice_amount,
    purchase_return_adjustment_amount: adjustment,
    custom_charge: purchase.custom_charge,
    custom_charge_id: purchase.custom_charge_id,
    payable_amount: payable,
    business_user_id,
  };
  let purchase_id = purchase.purchase_id ?? undefined;
  if (purchase_id === undefined) {
    purchase_id = records.insert('purchases', saved);
  } else {
    findPurchase(records, business_id, purchase_id);
    records.update('purchases', saved, 'purchase_id', purchase_id);
    records.run('DELETE FROM purchase_lines WHERE purchase_id = ?', purchase_id);
  }
  const adjusted = settleNotes(records, writer, 'purchase', {
    party_id: distributor_id,
    id: purchase_id,
    isChallan,
    adjustment,
    rows: purchase.return_adjustments.map((row) => ({ id: row.purchase_return_id, amount: row.amount_settled })),
  });

  const bill = { kind: 'purchase', id: purchase_id } as const;
  const taxes = taxesOf(worths, saved.purchase_igst_applicable);
  const movements = lines.map((line, index) =>
    saveLine(records, writer, bill.id, line, { distributor_id, discount, withGst, taxes: taxes[index] }),
  );
  enter(
    records,
    { ...bill, date: saved.purchase_invoice_date, ...writer },
    {
      movements,
      entries: isChallan
        ? adjusted
        : [
            { book: 'distributor', account_id: distributor_id, amount: -payable * 100, bill },
            ...adjusted,
            { book: 'purchases', amount: toPaise(purchase.purchase_invoice_amount) },
          ],
    },
  );
  saveFirstPayment(records, writer, bill, { book: 'distributor', id: distributor_id }, isChallan ? undefined : purchase.payments?.[0]);
  return { purchase_id };
}

export function findPurchase(records: Records, business_id: number, purchase_id: number) {
  const purchase = records.row<Record<string, unknown> & { distributor_id: number }>(
    'SELECT * FROM purchases WHERE purchase_id = ? AND business_id = ?',
    purchase_id,
    business_id,
  );
  if (!purchase) throw new Refusal('purchase_id must be a purchase of this business');
  return purchase;
}

/** Takes a purchase back with its goods, unless some of them are sold. */
export function deletePurchase(records: Records, purchase_id: number) {
  deleteBillPayments(records, { kind: 'purchase', id: purchase_id });
  takeBack(records, 'purchase', purchase_id);
  records.run('DELETE FROM purchases WHERE purchase_id = ?', purchase_id);
}
