/*
 * Derives a sale rate, customer discount, margin and markup from whichever one was typed last.
 * Everything passes through the rate: a typed percentage is turned into a rounded rate, and the
 * figures are then reckoned back from it, so that they agree with the price shown.
 */
import { readAmount, roundOffDecimals, type Amount } from '@/core/values';

import { figure, type Typed } from './figures';

/** All three are with GST; the net rate is what one pack costs in the end. */
export type SaleRateProduct = { batch_mrp?: Amount; batch_sale_rate?: Amount; batch_net_rate?: Amount };

function saleRateConversions(product: SaleRateProduct) {
  const mrp = readAmount(product.batch_mrp);
  const net = readAmount(product.batch_net_rate);
  return {
    getSaleRateFromDiscount: (discount: number) => roundOffDecimals(mrp * (1 - 0.01 * discount)),
    getCustomerDiscountFromSaleRate: (rate: number) => roundOffDecimals(100 * (1 - rate / mrp)),
    // The margin is a share of the rate, not of the cost: 80 at 25 gives 8000 / 75 = 106.67. At
    // 100 the divisor is 0 and the field ends up empty.
    getSaleRateFromMargin: (margin: number) => roundOffDecimals((net * 100) / (100 - margin)),
    getMarginFromSaleRate: (rate: number) => roundOffDecimals(((rate - net) * 100) / rate),
    getSaleRateFromMarkup: (markup: number) => roundOffDecimals(net * (1 + 0.01 * markup)),
    getMarkupFromSaleRate: (rate: number) => roundOffDecimals(100 * (rate / net - 1)),
  };
}

export type SaleRateField = 'batch_sale_rate' | 'discount' | 'profit_margin' | 'markup';

/** The record with its new figures. Without a sale rate the product is sold at its MRP. */
export function calculateSaleRate<Product extends SaleRateProduct>(product: Product, typed: Typed<SaleRateField>) {
  const convert = saleRateConversions(product);
  const rateFrom = {
    batch_sale_rate: (rate: number) => rate,
    discount: convert.getSaleRateFromDiscount,
    profit_margin: convert.getSaleRateFromMargin,
    markup: convert.getSaleRateFromMarkup,
  };
  // A rate that reads as 0 counts as missing too.
  const given = readAmount(product.batch_sale_rate) ? product.batch_sale_rate : product.batch_mrp;
  // An emptied rate field is reckoned as 0 and does not fall back on the MRP.
  const rate = typed ? rateFrom[typed.field](readAmount(typed.text)) : readAmount(given);
  // The typed text is spread last, or '12.' would turn into 12 under the user's fingers.
  return {
    ...product,
    batch_sale_rate: typed ? figure(rate) : given,
    discount: figure(convert.getCustomerDiscountFromSaleRate(rate)),
    profit_margin: figure(convert.getMarginFromSaleRate(rate)),
    markup: figure(convert.getMarkupFromSaleRate(rate)),
    ...(typed && { [typed.field]: typed.text }),
  };
}
