import { enter, isExpired, takeBack, today, toPaise, type Changes } from '../books.ts';
import {
  amount,
  boolean,
  calendarDate,
  emptyOr,
  list,
  nullable,
  number,
  readFields,
  record,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import { isGstinSound } from '../gstin.ts';
import type { Records } from '../records.ts';
import { Refusal, refuseDoubts } from '../reply.ts';
import { mispriced, strikeTerms } from './batchTerms.ts';
import { amountOf, purchaseWorths, taxesOf } from './billAmounts.ts';
import { bringBackDistributor, findDistributor } from './distributors.ts';
import { whoRemains } from './dues.ts';
import { claimDoubts, standingOfShop } from './gstStatus.ts';
import { settleNotes } from './notes.ts';
import { challanDoubts, deleteBillPayments, paymentFields, refuseWhilePaid, saveBillPayments, type Writer } from './payments.ts';
import { enterGoods, linesOf, readLine } from './purchaseLines.ts';
import { doubtsOfDay, payableOf } from './sales.ts';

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
  is_discount_percent: nullable(boolean),
  purchase_return_adjustment_amount: amount,
  payments: nullable(list((payment) => readFields(paymentFields, record(payment)))),
  custom_charge: amount,
  custom_charge_id: nullable(wholeNumber),
  purchase_invoice_amount: number,
  return_adjustments: list((row) => readFields({ purchase_return_id: wholeNumber, amount_settled: amount }, record(row))),
  overwrite_warning: nullable(boolean),
};
export type PurchaseRequest = Read<typeof purchaseFields>;

type Numbered = Pick<PurchaseRequest, 'purchase_id' | 'purchase_invoice_no' | 'purchase_invoice_date'>;

/** Whether another bill of the distributor has this number. In April he begins with 1 again. */
export const hasBill = (records: Records, distributor_id: number, bill: Numbered) =>
  records.row(
    `SELECT 1 FROM purchases WHERE distributor_id = ? AND upper(purchase_invoice_no) = upper(?) AND purchase_id IS NOT ?
       AND strftime('%Y', purchase_invoice_date, '-3 months') = strftime('%Y', ?, '-3 months')`,
    distributor_id,
    bill.purchase_invoice_no.trim(),
    bill.purchase_id,
    bill.purchase_invoice_date ?? today(),
  ) !== undefined;

function doubtsOf(records: Records, purchase: PurchaseRequest) {
  const doubts = purchase.products_purchased.flatMap((line) => [
    ...(isExpired(line.batch_expiry_date) ? [`${line.medicine_name} (batch ${line.batch_no}) is Expired`] : []),
    ...(line.batch_mrp > 0 && line.purchase_transaction_rate > line.batch_mrp
      ? [`Purchase Rate of ${line.medicine_name} is more than its MRP`]
      : []),
  ]);
  doubts.push(...doubtsOfDay(purchase.purchase_invoice_date));
  if (hasBill(records, purchase.distributor.distributor_id, purchase)) doubts.push('Invoice Number Already Exists');
  return doubts;
}

/** With which GSTIN the distributor billed, and from where. He can move: a saved invoice keeps the GSTIN on it, with its state. */
export const sellerOf = (records: Records, purchase_id: number | null, distributor_id: number) =>
  records.row<{ purchase_igst_applicable: boolean; seller_gstin: string | null }>(
    `SELECT coalesce(p.purchase_igst_applicable, d.purchase_igst_applicable) AS purchase_igst_applicable,
       coalesce(seller_gstin, distributor_gstin) AS seller_gstin
     FROM distributor_records d LEFT JOIN purchases p ON purchase_id = ? AND p.distributor_id = d.distributor_id
       AND seller_gstin IS NOT NULL AND NOT purchase_is_challan
     WHERE d.distributor_id = ?`,
    purchase_id,
    distributor_id,
  )!;

/** Saves a new purchase, or the one that the request names anew: goods, dues, payment and returns move together. */
export function savePurchase(records: Records, writer: Writer, request: PurchaseRequest) {
  const { business_id, business_user_id } = writer;
  const { id: distributor_id } = whoRemains(records, { book: 'distributor', id: request.distributor.distributor_id });
  const former = linesOf(records, request.purchase_id);
  const { products_purchased: lines } = request;
  const purchase = { ...request, distributor: { distributor_id } };
  const isChallan = purchase.purchase_is_challan ?? false;
  const withGst = purchase.purchase_with_gst ?? false;
  if (lines.length === 0) throw new Refusal('products_purchased must hold a product');
  if (purchase.purchase_invoice_no.trim() === '') throw new Refusal('Please Enter Invoice No First');
  const existing = purchase.purchase_id === null ? undefined : findPurchase(records, business_id, purchase.purchase_id);
  // The old bills of a deleted one can still be corrected.
  if (existing?.distributor_id !== distributor_id) {
    findDistributor(records, business_id, distributor_id);
    bringBackDistributor(records, distributor_id);
    if (existing) refuseWhilePaid(records, { kind: 'purchase', id: existing.purchase_id });
  }

  const discount = purchase.purchase_bill_discount ?? 0;
  if (discount > 100) throw new Refusal('Bill Discount cannot be more than the bill');
  const worths = purchaseWorths(lines, discount, withGst);
  const worth = amountOf(worths);
  if (worth !== purchase.purchase_invoice_amount)
    throw new Refusal(`purchase_invoice_amount must be ${worth}, the sum of the products`);
  const adjustment = purchase.purchase_return_adjustment_amount;
  if (adjustment > 0 && adjustment >= purchase.purchase_invoice_amount) {
    throw new Refusal('Adjustment cannot be more than Invoice Amount');
  }
  const doubts = doubtsOf(records, purchase);
  const billed = sellerOf(records, purchase.purchase_id, distributor_id);
  // A mistyped one was never on the bill.
  const seller = isGstinSound(billed.seller_gstin ?? '') ? billed : sellerOf(records, null, distributor_id);
  const payable = payableOf(purchase.purchase_invoice_amount, adjustment, purchase.custom_charge);
  const saved = {
    business_id,
    distributor_id,
    purchase_invoice_no: purchase.purchase_invoice_no.trim(),
    purchase_invoice_date: purchase.purchase_invoice_date ?? today(),
    purchase_due_date: isChallan ? null : purchase.purchase_due_date,
    purchase_is_challan: isChallan,
    purchase_with_gst: withGst,
    ...seller,
    // The invoice of a challan is a new one.
    gst_status: (existing?.purchase_is_challan === false ? existing : standingOfShop(records, business_id)).gst_status,
    purchase_bill_discount: purchase.purchase_bill_discount,
    is_discount_percent: purchase.is_discount_percent ?? true,
    purchase_invoice_amount: purchase.purchase_invoice_amount,
    purchase_return_adjustment_amount: adjustment,
    custom_charge: purchase.custom_charge,
    custom_charge_id: purchase.custom_charge_id,
    payable_amount: payable,
    business_user_id,
  };
  const purchase_id = purchase.purchase_id ?? records.insert('purchases', saved);
  records.update('purchases', saved, 'purchase_id', purchase_id);

  const resized: Changes = new Map();
  const goods = enterGoods(
    records,
    { business_id, purchase_id, distributor_id, purchase_with_gst: withGst, discount, former, resized, doubts },
    lines,
  );
  const sellers = [billed, seller].map(({ purchase_igst_applicable, seller_gstin }) => [purchase_igst_applicable, seller_gstin]);
  doubts.push(
    ...(isChallan
      ? challanDoubts(records, { kind: 'purchase', id: purchase_id })
      : claimDoubts(records, 'distributor', saved, worths, sellers)),
  );
  records.run('DELETE FROM purchase_lines WHERE purchase_id = ?', purchase_id);
  const taxes = taxesOf(worths);
  goods.forEach(({ batch_id, billed }, index) =>
    records.insert('purchase_lines', { purchase_id, batch_id, ...billed, ...taxes[index] }),
  );
  const adjusted = settleNotes(records, writer, 'purchase', {
    party_id: distributor_id,
    id: purchase_id,
    isChallan,
    adjustment,
    rows: purchase.return_adjustments.map((row) => ({ id: row.purchase_return_id, amount: row.amount_settled })),
  });

  const bill = { kind: 'purchase', id: purchase_id } as const;
  enter(
    records,
    { ...bill, date: saved.purchase_invoice_date, ...writer },
    {
      movements: goods,
      resized,
      entries: isChallan
        ? adjusted
        : [
            { book: 'distributor', account_id: distributor_id, amount: -payable * 100, bill },
            ...adjusted,
            { book: 'purchases', amount: toPaise(purchase.purchase_invoice_amount) },
          ],
    },
  );
  doubts.push(...mispriced(records, [...goods, ...former]));
  refuseDoubts(doubts, purchase, 'Please check the purchase');
  saveBillPayments(
    records,
    writer,
    bill,
    { book: 'distributor', id: distributor_id },
    isChallan ? null : (purchase.payments ?? []),
  );
  return { purchase_id };
}

type SavedPurchase = Record<string, unknown> & {
  purchase_id: number;
  distributor_id: number;
  gst_status: string;
  purchase_is_challan: boolean;
};

export function findPurchase(records: Records, business_id: number, purchase_id: number) {
  const purchase = records.row<SavedPurchase>(
    'SELECT * FROM purchases WHERE purchase_id = ? AND business_id = ?',
    purchase_id,
    business_id,
  );
  if (!purchase) throw new Refusal('This purchase does not exist any more');
  return purchase;
}

/** Takes a purchase back with its goods, unless some of them are sold. */
export function deletePurchase(records: Records, purchase: { purchase_id: number; overwrite_warning: boolean | null }) {
  const { purchase_id } = purchase;
  deleteBillPayments(records, { kind: 'purchase', id: purchase_id });
  const lines = linesOf(records, purchase_id);
  const resized: Changes = new Map();
  for (const { batch_id } of lines) strikeTerms(records, batch_id, resized, purchase);
  takeBack(records, 'purchase', purchase_id, resized);
  refuseDoubts(mispriced(records, lines), purchase, 'Please check the purchase');
  records.run('DELETE FROM purchases WHERE purchase_id = ?', purchase_id);
}
