import type { ImportedProduct, PurchaseStockDetails } from '@/api/purchaseImport';
import { saleRateOf } from '@/core/sales/saleRate';
import { readAmount, readDecimal, roundOffDecimals } from '@/core/values';
import { untypedRate, withKnownRates, type BatchContext } from '@/screens/catalogue';
import type { PurchaseLine } from '@/store/addPurchase';
import { isRetailer } from '@/store/business';

import { expiryOf, mappedId, type ImportRow } from './importRow';

/** What the rates of new lines depend on. */
export type Terms = Pick<BatchContext, 'business' | 'saleSettings' | 'purchase_with_gst'>;

/** What a batch sells for, by the margin and the discount that the business wants for its product. */
function sellingRates(line: PurchaseStockDetails, terms: Terms): PurchaseLine {
  const rate = readAmount(line.purchase_transaction_rate);
  const mrp = readAmount(line.batch_mrp);
  const margin = readAmount(line.margin_for_sale_rate);
  const discount = readAmount(line.discount_for_srp);
  const gstFactor = 1 + readAmount(line.batch_gst_rate) / 100;
  const rates: PurchaseLine = { batch_sale_rate: line.batch_sale_rate, batch_price_to_retailer: line.batch_price_to_retailer };

  if (margin && terms.saleSettings?.show_sale_rate) {
    // A margin of the whole price has no rate: the MRP is the highest there is.
    rates.batch_sale_rate =
      margin < 100 ? roundOffDecimals((rate * (terms.purchase_with_gst ? gstFactor : 1)) / (1 - margin / 100)) : mrp;
  }
  if (!readAmount(rates.batch_price_to_retailer)) {
    const price = roundOffDecimals((mrp * (1 - margin / 100)) / gstFactor);
    // The last one can lie below what the goods cost by now.
    const known = Math.max(readAmount(line.price_to_retailer), rate);
    rates.batch_price_to_retailer = margin && price <= mrp ? price : known;
  }
  const isMissing = isRetailer(terms.business) && !readAmount(rates.batch_sale_rate);
  if (isMissing || readAmount(rates.batch_sale_rate) > readDecimal(line.batch_mrp)) rates.batch_sale_rate = line.batch_mrp;
  if (discount) rates.batch_suggested_retail_price = roundOffDecimals(mrp * (1 - discount / 100));
  return rates;
}

const filled = (record: object) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined && value !== null && value !== ''));

/**
 * The line that an imported row becomes. What the row does not say comes from the stock details of its product;
 * `changes` are what one kind of import has of its own.
 */
export function purchaseLineOf(
  row: ImportRow,
  details: PurchaseStockDetails,
  terms: Terms,
  changes: PurchaseLine = {},
): ImportedProduct {
  const { key: _key, main_mapping, mappings: _mappings, close_mapping: _close, similarity: _similarity, ...product } = row;
  const { value: _value, label, ...mapped } = main_mapping ?? {};
  const line: ImportedProduct & PurchaseStockDetails = {
    ...details,
    ...filled(mapped),
    ...filled(product),
    medicine_name: label,
    medicine_id: mappedId(row),
    stock_location: row.stock_location || main_mapping?.stock_location || details.stock_location,
    // Many files do not say it; strips would be counted as single tablets. 0 is one that could not be read: it stays,
    // until it is filled in.
    batch_primary_pack: row.batch_primary_pack ?? details.batch_primary_pack ?? details.medicine_primary_pack,
    purchase_transaction_scheme: row.purchase_transaction_scheme || 0,
    purchase_transaction_item_discount: roundOffDecimals(readAmount(row.purchase_transaction_item_discount)),
    margin_for_sale_rate: details.margin_for_sale_rate,
    discount_for_srp: details.discount_for_srp,
    batch_expiry_date: expiryOf(row) ?? details.batch_expiry_date ?? '',
    batch_expiry_date_format: 'YYYY-MM-DD',
    ...changes,
  };
  if (!details.batch_id) return { ...line, ...sellingRates(line, terms), ...untypedRate(line, terms) };

  // How a bill puts pack, code and GST changes no known batch: only what is typed does.
  const { batch_primary_pack, hsn_code, hsn_code_id, batch_sale_rate, batch_price_to_retailer } = details;
  const as_read = { ...details.as_read, batch_gst_rate: readAmount(line.batch_gst_rate) };
  const known = { ...line, batch_primary_pack, hsn_code, hsn_code_id, as_read };
  // A known batch without a margin sells as before, and free packs change no price.
  const isKept = !readAmount(line.margin_for_sale_rate) || !readAmount(line.purchase_transaction_rate);
  const rates = isKept
    ? { batch_sale_rate: saleRateOf({ batch_sale_rate, batch_mrp: line.batch_mrp }), batch_price_to_retailer }
    : withKnownRates(sellingRates({ ...line, batch_price_to_retailer: undefined }, terms), known);
  // The bill's own price is no worked-out one.
  if (readAmount(row.batch_price_to_retailer)) rates.batch_price_to_retailer = row.batch_price_to_retailer;
  return { ...known, ...rates, ...untypedRate(known, terms) };
}
