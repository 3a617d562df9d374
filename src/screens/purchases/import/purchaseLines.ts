import type { ImportedProduct, PurchaseStockDetails } from '@/api/purchaseImport';
import { readAmount, readDecimal, roundOffDecimals } from '@/core/values';
import { shopRates, type BatchContext } from '@/screens/catalogue';
import type { PurchaseLine } from '@/store/addPurchase';
import { isRetailer } from '@/store/business';

import { expiryOf, mappedId, type ImportRow } from './importRow';

/** What the rates of new lines depend on. */
export type Terms = Pick<BatchContext, 'business' | 'saleSettings' | 'isLocked' | 'purchase_with_gst'>;

/** What a new batch sells for, by the margin and the discount that the business wants for its product. */
function sellingRates(line: PurchaseLine, terms: Terms): PurchaseLine {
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
    rates.batch_price_to_retailer = margin && price <= mrp ? price : line.purchase_transaction_rate;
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
export function purchaseLineOf(row: ImportRow, details: PurchaseStockDetails, terms: Terms, changes: PurchaseLine = {}): ImportedProduct {
  const { key: _key, main_mapping, mappings: _mappings, close_mapping: _close, similarity: _similarity, ...product } = row;
  const { value: _value, label, ...mapped } = main_mapping ?? {};
  const line: ImportedProduct = {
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
  const { batch_id, batch_sale_rate, batch_price_to_retailer, batch_suggested_retail_price } = details;
  // What the shop sells already goes on selling for what it does.
  const known = { batch_sale_rate, batch_price_to_retailer, batch_suggested_retail_price };
  const rates = { ...(batch_id ? known : sellingRates(line, terms)), ...shopRates(line, terms) };
  return { ...line, ...rates, proposed_rates: rates };
}
