import { readAmount } from '@/core/values/money';
import type { SaleState } from '@/store/addSale';

import { lineContext } from './lineContext';
import { areSame, priced } from './linePrice';
import { SalesAnalytics } from './SalesAnalytics';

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

/**
 * The bill after its discount has gone into the lines, on top of what each of them gives by itself: so a second
 * one takes the place of the first.
 */
export function withSpreadDiscount(sale: Discounted, context = lineContext()) {
  const bill_discount = readAmount(billDiscountOf(sale, context.amounts).percent);
  const products_sold = sale.products_sold.map((line) => {
    const discounted = priced(line, context, bill_discount);
    return line.bill_discount === bill_discount && areSame(line, discounted) ? line : discounted;
  });
  return { products_sold, ...withoutBillDiscount(sale) };
}
