import { toPaise } from '../books.ts';

/**
 * What bills come to. A bill is refused when its amount differs from the sum of its lines, and half a paisa of GST is
 * common: so each figure is worked out in the order of the phone's own sums, and rounded on the value held, as there.
 */
export const rounded = (amount: number) => Number(amount.toFixed(2));

const without = (percent: number) => 1 - percent / 100;

/** A line in rupees, not rounded but where the phone does. */
type Worth = { taxable: number; gst: number };
export const sumOf = (numbers: number[]) => numbers.reduce((sum, number) => sum + number, 0);
export const amountOf = (worths: Worth[]) => rounded(sumOf(worths.map(({ taxable, gst }) => gst + taxable)));

/** `total` given out by `weights`, in whole paise: the parts add up to it, and where no weight is there goes nothing. */
export function sharedOut(total: number, weights: number[]) {
  const whole = sumOf(weights);
  let weight = 0;
  let given = 0;
  return weights.map((own) => {
    weight += own;
    const part = whole === 0 ? 0 : Math.round((total * weight) / whole) - given;
    given += part;
    return part;
  });
}

/** What a line is stored with, in paise. Whoever shows figures of bills adds these up, and works out none anew. */
export type Taxes = Record<'taxable' | 'gst', number>;

/** The GST that the phone shows for the bill, and what is left of its amount, over its lines. */
export function taxesOf(worths: Worth[]): Taxes[] {
  const weights = worths.map(({ gst }) => gst);
  const total = toPaise(rounded(sumOf(weights)));
  const gst = sharedOut(total, weights);
  const taxable = sharedOut(
    toPaise(amountOf(worths)) - total,
    worths.map((worth) => worth.taxable),
  );
  return gst.map((tax, index) => ({ taxable: taxable[index], gst: tax }));
}

export type SaleLine = {
  batch_gst_rate: number;
  batch_primary_pack: number;
  qty_packs: number;
  qty_units: number;
  sale_transaction_quantity: number;
  sale_transaction_rate: number;
  sale_transaction_item_discount: number;
  sale_scheme_percent: number | null;
};

/** Without GST, which only a retailer's rate includes. */
export function saleTaxable(line: SaleLine, isRetailer: boolean) {
  if (isRetailer) {
    const units = line.qty_packs * line.batch_primary_pack + line.qty_units;
    return (units * (line.sale_transaction_rate / line.batch_primary_pack) * 100) / (100 + line.batch_gst_rate);
  }
  const price = line.sale_transaction_rate * line.sale_transaction_quantity;
  return price * without(line.sale_scheme_percent ?? 0) * without(line.sale_transaction_item_discount);
}

/** The GST of each line is rounded, its taxable value is not. */
export const saleWorths = (lines: SaleLine[], isRetailer: boolean, withGst: boolean) =>
  lines.map((line): Worth => {
    const taxable = saleTaxable(line, isRetailer);
    return { taxable, gst: withGst ? rounded((taxable * line.batch_gst_rate) / 100) : 0 };
  });

/** `sale_invoice_amount` */
export const saleAmount = (...bill: Parameters<typeof saleWorths>) => amountOf(saleWorths(...bill));

type EarningLine = SaleLine & {
  sale_transaction_free_quantity: number;
  sale_scheme_quantity: number | null;
  sale_scheme_free_quantity: number | null;
  batch_net_purchase_rate: number;
  purchase_with_gst: boolean;
};

/** What a line earns, in rupees. Free packs cost what they cost. */
function profitOf(line: EarningLine, isRetailer: boolean, withGst: boolean) {
  const gst = 1 + line.batch_gst_rate / 100;
  const cost = line.batch_net_purchase_rate * (line.purchase_with_gst ? gst : 1);
  const { batch_primary_pack: pack, sale_transaction_rate: rate, sale_transaction_quantity: charged } = line;
  if (isRetailer) return (line.qty_packs * pack + line.qty_units) * (rate / pack - cost / pack);
  const packs = charged + line.sale_transaction_free_quantity;
  if (packs === 0) return 0;
  const [billed, free] = [line.sale_scheme_quantity ?? 0, line.sale_scheme_free_quantity ?? 0];
  const scheme = billed && free ? rounded(100 * (1 - billed / (billed + free))) : 0;
  const price = ((rate * charged) / packs) * without(scheme) * without(line.sale_transaction_item_discount);
  return packs * (price * (withGst ? gst : 1) - cost);
}

export const saleProfits = (lines: EarningLine[], isRetailer: boolean, withGst: boolean) =>
  lines.map((line) => profitOf(line, isRetailer, withGst));

/** `sale_profit` */
export const saleProfit = (...bill: Parameters<typeof saleProfits>) => rounded(sumOf(saleProfits(...bill)));

type PurchaseLine = {
  batch_gst_rate: number;
  purchase_transaction_rate: number;
  purchase_transaction_quantity: number;
  purchase_transaction_item_discount: number;
  purchase_transaction_scheme: number;
};

export const purchaseTaxable = (line: PurchaseLine, billDiscount: number) =>
  line.purchase_transaction_rate *
  line.purchase_transaction_quantity *
  without(line.purchase_transaction_item_discount) *
  without(line.purchase_transaction_scheme) *
  without(billDiscount);

/** Nothing is rounded but the sums. */
export const purchaseWorths = (lines: PurchaseLine[], billDiscount: number, withGst: boolean) =>
  lines.map((line): Worth => {
    const taxable = purchaseTaxable(line, billDiscount);
    return { taxable, gst: withGst ? (taxable * line.batch_gst_rate) / 100 : 0 };
  });

/** `purchase_invoice_amount` */
export const purchaseAmount = (...bill: Parameters<typeof purchaseWorths>) => amountOf(purchaseWorths(...bill));
