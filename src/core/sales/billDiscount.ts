import { readAmount, roundOffDecimals } from '@/core/values/money';
import { store } from '@/store';
import type { SaleLine, SaleState } from '@/store/addSale';
import { BusinessType } from '@/store/business';

import { rangeOf } from './billedLine';
import { SalesAnalytics, salesBusinessType } from './SalesAnalytics';

type Discounted = Pick<SaleState, 'products_sold' | 'sale_detail' | 'is_discount_in_percent'>;

/**
 * The bill discount in both its forms. The one that was not typed follows from the lines as they are: a bill grows by
 * scanning, too, and 20 rupees off must stay 20 rupees.
 */
export function billDiscountOf(sale: Discounted, amounts = new SalesAnalytics()) {
  const { sale_bill_discount: percent, sale_bill_discount_amount: rupees } = sale.sale_detail;
  return sale.is_discount_in_percent
    ? { percent, rupees: amounts.calculateBillDiscountAmount(sale.products_sold, percent) || '' }
    : { percent: amounts.calculateBillDiscountPercentage(sale.products_sold, rupees) || '', rupees };
}

const none = { sale_bill_discount: null, sale_bill_discount_amount: null };

/** The bill after its discount was typed, in percent or in rupees. */
export function withTypedDiscount(sale: Discounted, text: string, is_discount_in_percent: boolean) {
  if (!text) return { sale_detail: { ...sale.sale_detail, ...none } };
  const typed = is_discount_in_percent ? { sale_bill_discount: text } : { sale_bill_discount_amount: text };
  const typedSale = { ...sale, is_discount_in_percent, sale_detail: { ...sale.sale_detail, ...typed } };
  const { percent, rupees } = billDiscountOf(typedSale);
  return {
    is_discount_in_percent,
    sale_detail: { ...typedSale.sale_detail, sale_bill_discount: percent, sale_bill_discount_amount: rupees },
  };
}

export const withoutBillDiscount = (sale: Discounted) => ({ sale_detail: { ...sale.sale_detail, ...none } });

const within = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

type Priced = Partial<
  Pick<
    SaleLine,
    | 'batch_mrp' | 'sale_transaction_rate' | 'sale_transaction_item_discount' | 'product_discount' | 'product_rate'
    | 'min_sale_discount' | 'max_sale_discount' | 'sale_line_id' | 'billed'
  >
>;
type Seller = { isRetail: boolean; amounts: SalesAnalytics };

/** A line with a bill discount on top of what it gives by itself, within its range unless that is ignored or left already. */
export function withBillDiscount<Line extends Priced>(line: Line, percent: number, ignoresRange: boolean, seller: Seller): Line {
  const { min_sale_discount, max_sale_discount } = rangeOf(line);
  const [least, most] = ignoresRange ? [0, 0] : [readAmount(min_sale_discount), readAmount(max_sale_discount)];
  const given = readAmount(line.product_discount);
  const discount = roundOffDecimals(within(within(percent + given, least, Math.max(most || 100, given)), 0, 100), 6);
  if (discount === line.sale_transaction_item_discount) return line;
  const discounted = { ...line, sale_transaction_item_discount: discount };
  if (!seller.isRetail) return discounted;
  // The discount of a typed rate is rounded, and would not lead back to it.
  const own = discount === given ? line.product_rate : undefined;
  return { ...discounted, sale_transaction_rate: own ?? seller.amounts.productGetSaleRateFromDiscount(discounted) };
}

/**
 * The bill after its discount has gone into the lines, on top of what each of them gives by itself: so a second
 * one takes the place of the first.
 */
export function withSpreadDiscount(sale: Discounted, ignoresRanges: boolean) {
  const isRetail = salesBusinessType(store.getState()) !== BusinessType.distributor;
  const amounts = new SalesAnalytics();
  const percent = readAmount(billDiscountOf(sale, amounts).percent);
  const products_sold = sale.products_sold.map((line) => withBillDiscount(line, percent, ignoresRanges, { isRetail, amounts }));
  return { products_sold, ...withoutBillDiscount(sale) };
}
