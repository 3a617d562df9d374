import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { saleRateOf } from '@/core/sales/saleRate';
import { INR, readAmount, readDecimal, roundOffDecimals, toNumber, type Amount } from '@/core/values/money';
import { isRetailer } from '@/store/business';

import { DiscountKind, GstChoice, purchaseRateOf, type BatchContext, type BatchForm } from './batchForm';

const purchases = new PurchasesAnalytics();
const isIncludingGst = ({ gstChoice }: BatchContext) => gstChoice === GstChoice.including;

/** A purchase rate as it is kept: without GST, however it was typed. An empty one stays empty. */
export function rateWithoutGst(rate: Amount, { batch_gst_rate }: BatchForm, context: BatchContext) {
  if (!isIncludingGst(context) || !rate) return rate ?? undefined;
  return roundOffDecimals((readAmount(rate) * 100) / (100 + readAmount(batch_gst_rate)));
}

/** The line's discount in percent. Rupees are taken off the rate without GST, as in the saved line. */
function discountPercent(form: BatchForm, context: BatchContext) {
  const discount = form.purchase_transaction_item_discount;
  if (context.discountKind === DiscountKind.percent) return discount;
  const purchase_transaction_rate = rateWithoutGst(form.purchase_transaction_rate, form, context);
  return purchases.productDiscountPercentage({ ...form, purchase_transaction_rate }, discount);
}

/** What one pack costs in the end, with GST unless the bill has none. */
export function netPurchaseRate(form: BatchForm, context: BatchContext) {
  const gstFactor = isIncludingGst(context) ? 1 : 1 + readAmount(form.batch_gst_rate) / 100;
  // Of a batch that was bought without GST.
  if (!context.isPurchase) return readAmount(form.batch_net_purchase_rate) * (form.purchase_with_gst === false ? 1 : gstFactor);

  const line = { ...form, purchase_transaction_item_discount: discountPercent(form, context) };
  return purchases.productNetRate(line, 0, context.purchase_with_gst && !isIncludingGst(context));
}

/** In percent of what the batch sells for; 0 while that or the purchase rate is unknown. */
export const profitMargin = (form: BatchForm, context: BatchContext) =>
  purchases.productProfitMargin(form, netPurchaseRate(form, context), context.business);

/** Rate times quantity: without GST, discount, scheme and free packs. */
export function amountText(form: BatchForm, context: BatchContext) {
  const purchase_transaction_rate = rateWithoutGst(purchaseRateOf(form, context), form, context);
  const loosePart = toNumber(form.loose_units, false, true) / (toNumber(form.batch_primary_pack, false, true) || 1);
  const purchase_transaction_quantity = context.isPurchase
    ? form.purchase_transaction_quantity
    : toNumber(form.number_of_packs, false, true) + loosePart;
  return INR(purchases.productPrice({ purchase_transaction_rate, purchase_transaction_quantity })) ?? '-';
}

export const schemePercent = (scheme: BatchForm) => purchases.productScheme(scheme);

/** Rates that were worked out never lower what a known batch sells for. A lower MRP does. */
export function withKnownRates(rates: BatchForm, { batch_id, as_read, batch_mrp }: BatchForm): BatchForm {
  if (!batch_id || !as_read) return rates;
  const mrp = readAmount(batch_mrp);
  const least: Record<string, number> = {
    batch_sale_rate: readAmount(as_read.batch_sale_rate) && saleRateOf({ ...as_read, batch_mrp }),
    // This one is a part of the MRP, and falls with it.
    batch_price_to_retailer: mrp < readAmount(as_read.batch_mrp) ? 0 : readAmount(as_read.batch_price_to_retailer),
  };
  return Object.fromEntries(
    Object.entries(rates).map(([name, rate]) => [name, least[name] > readAmount(rate as Amount) ? least[name] : rate]),
  );
}

/** The selling rates that follow from MRP, purchase rate and the margin wanted for the product. */
export function proposedRates(form: BatchForm, context: BatchContext): Partial<BatchForm> {
  // A purchase of a distributor starts without a rate of its own.
  const rate = readAmount(purchaseRateOf(form, context)) ? purchaseRateOf(form, context) : form.batch_net_purchase_rate;
  const mrp = readAmount(form.batch_mrp);
  if (!readAmount(rate) || !mrp) return {};

  const proposed: Partial<BatchForm> = {};
  const settings = context.saleSettings;
  const margin = readAmount(form.margin_for_sale_rate);
  if (margin) {
    const afterMargin = 1 - margin / 100;
    const gstFactor = 1 + readAmount(form.batch_gst_rate) / 100;
    const saleRate = roundOffDecimals((readAmount(rate) * (isIncludingGst(context) ? 1 : gstFactor)) / afterMargin);
    const isKnown = !Number.isNaN(readDecimal(form.batch_gst_rate));
    if (settings && !(isKnown && saleRate <= mrp)) proposed.batch_sale_rate = form.batch_mrp;
    // The product's last one was that of another batch, which may have a higher MRP.
    else if (settings)
      proposed.batch_sale_rate = saleRateOf({
        batch_sale_rate: Math.max(saleRate, readAmount(form.db_sale_rate)),
        batch_mrp: mrp,
      });

    const priceToRetailer = roundOffDecimals((mrp * afterMargin) / gstFactor);
    proposed.batch_price_to_retailer = priceToRetailer <= mrp ? priceToRetailer : rateWithoutGst(rate, form, context);
  }
  if (settings?.show_suggested_retail_price) {
    const discount = readAmount(form.discount_for_srp);
    proposed.batch_suggested_retail_price = discount ? roundOffDecimals(mrp * (1 - discount / 100)) : form.batch_mrp;
  }
  return withKnownRates(proposed, form);
}

/**
 * The sale rate of a pharmacy where nobody types it: the MRP, unless a known batch has sold for less before. While the settings are
 * unknown, what is there stays.
 */
export function untypedRate(
  form: BatchForm,
  { business, saleSettings, isLocked }: Pick<BatchContext, 'business' | 'saleSettings' | 'isLocked'>,
) {
  const isHidden = saleSettings && !saleSettings.show_sale_rate;
  if (!isRetailer(business) || !(isHidden || isLocked)) return {};
  const { batch_sale_rate: before, batch_mrp } = form.as_read ?? {};
  const wasReduced = !isHidden && form.batch_id && before && readAmount(before) < readAmount(batch_mrp);
  return { batch_sale_rate: wasReduced && readAmount(before) < readAmount(form.batch_mrp) ? before : form.batch_mrp };
}

/** The record to be sent or written: purchase rates without GST, discounts in percent. */
export function convertForSaving(form: BatchForm, context: BatchContext): BatchForm {
  return {
    ...form,
    batch_net_purchase_rate: rateWithoutGst(form.batch_net_purchase_rate, form, context),
    purchase_transaction_rate: rateWithoutGst(form.purchase_transaction_rate, form, context),
    ...(context.isPurchase && { purchase_transaction_item_discount: discountPercent(form, context) }),
  };
}
