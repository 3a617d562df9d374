import { readAmount, roundOffDecimals, type Amount } from '@/core/values';

import { figure, type Typed } from './figures';

/** A batch or a sale line. The MRP is with GST, the price to retailer (PTR) and the purchase rates are without. */
export type PtrProduct = {
  batch_mrp?: Amount;
  batch_gst_rate?: Amount;
  batch_price_to_retailer?: Amount;
  sale_transaction_rate?: Amount;
  /** The purchase rate on which the own margin and markup are reckoned. */
  inp_rate?: Amount;
  batch_purchase_rate?: Amount;
};

/** A sale line without a purchase rate of its own has its batch's. */
export const costOf = (product: PtrProduct) => readAmount(product.inp_rate) || readAmount(product.batch_purchase_rate);

function ptrConversions(product: PtrProduct) {
  const mrpWithoutGst = (readAmount(product.batch_mrp) * 100) / (100 + readAmount(product.batch_gst_rate));
  const rate = costOf(product);
  return {
    getPTRFromRM: (margin: number) => roundOffDecimals(mrpWithoutGst * (1 - 0.01 * margin)),
    getRMFromPTR: (ptr: number) => roundOffDecimals(100 * (1 - ptr / mrpWithoutGst)),
    getPTRFromYMargin: (margin: number) => roundOffDecimals(rate / (1 - margin / 100)),
    getYMarginFromPTR: (ptr: number) => roundOffDecimals(100 * (1 - rate / ptr)),
    getPTRFromMarkup: (markup: number) => roundOffDecimals(rate * (1 + 0.01 * markup)),
    getYMarkupFromPTR: (ptr: number) => roundOffDecimals(100 * (ptr / rate - 1)),
  };
}

export type PtrField = 'batch_price_to_retailer' | 'retailers_margin' | 'your_margin' | 'your_markup';

/**
 * The record with its new figures, and the PTR as its field shows it. That one is with GST where the user chose so;
 * the record never holds it like that.
 */
export function calculatePtr<Product extends PtrProduct>(product: Product, typed: Typed<PtrField>, isWithGst: boolean) {
  const convert = ptrConversions(product);
  const ptrFrom = {
    retailers_margin: convert.getPTRFromRM,
    your_margin: convert.getPTRFromYMargin,
    your_markup: convert.getPTRFromMarkup,
  };
  const gstFactor = isWithGst ? 1 + readAmount(product.batch_gst_rate) / 100 : 1;

  let ptr: number;
  let shownPtr: Amount;
  if (!typed || typed.field === 'batch_price_to_retailer') {
    // The 0 that stands in an emptied field gives way to what is typed next.
    shownPtr = typed ? typed.text.replace(/^0+(?=\d)/, '') || 0 : product.batch_price_to_retailer;
    ptr = readAmount(shownPtr) / gstFactor;
  } else {
    ptr = ptrFrom[typed.field](readAmount(typed.text));
    shownPtr = figure(ptr * gstFactor);
  }

  const batch_price_to_retailer = isWithGst && shownPtr ? figure(ptr) : shownPtr;
  const isNewPtr = Boolean(typed || (isWithGst && shownPtr));
  const record = {
    ...product,
    retailers_margin: figure(convert.getRMFromPTR(ptr)),
    your_margin: figure(convert.getYMarginFromPTR(ptr)),
    your_markup: figure(convert.getYMarkupFromPTR(ptr)),
    ...(typed && { [typed.field]: typed.text }),
    batch_price_to_retailer,
    sale_transaction_rate: isNewPtr ? batch_price_to_retailer : product.sale_transaction_rate,
  };
  return { record, shownPtr };
}
