/*
 * Reads and saves how a business prints its invoices and receipts and how it numbers its
 * documents. The settings themselves are kept by the trade modules; the handlers here shape
 * requests and answers around them. The number series go out with keys made from the names in
 * numberSeries, and the same keys must come back when they are saved.
 */
import { savesFields, withAsRead } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { emptyOr, list, number, readFields, record, text } from '../fields.ts';
import { Refusal } from '../reply.ts';
import {
  changeInvoiceSetting,
  changeReceiptSetting,
  invoiceSettingOf,
  pageSizesOf,
  receiptForm,
  receiptSettingOf,
  receiptWidths,
} from '../trade/invoiceSettings.ts';
import { nextNumber, numberSeries, setSeries, type SeriesKey } from '../trade/numbers.ts';
import { isRetailShop } from '../trade/shop.ts';

/**
 * Reading and saving both go through this list, so a series added to numberSeries appears in both.
 */
const seriesKeys = Object.keys(numberSeries) as SeriesKey[];

const seriesRow = {
  seq_key: text,
  // The fallback turns a prefix without a value into text, whereas seq_value may stay without one.
  prefix_value: (value: unknown) => emptyOr(text)(value) ?? '',
  seq_value: emptyOr(number),
};

export const invoiceSettings: Area = {
  'python business/get_thermal_invoice_settings': forBusiness({}, (_, { records, login }) => ({
    thermal_invoice: withAsRead(receiptForm, receiptSettingOf(records, login.business_id)),
    thermal_paper_width_possible_values: Object.keys(receiptWidths).map((width) => `${width} mm`),
  })),

  'python business/update_thermal_invoice_settings': savesFields(receiptForm, (changes, { records, login }) => {
    changeReceiptSetting(records, login.business_id, changes);
    return {};
  }),

  'python business/get_invoice_settings': forBusiness({}, (_, { records, login }) => ({
    invoice: invoiceSettingOf(records, login.business_id),
    options_for_page_size: pageSizesOf(records, login.business_id).map((page_size) => ({ page_size })),
  })),

  'python business/update_invoice_settings': forBusiness({}, (_, { records, login, body }) => {
    // No fields are declared for this request, so the body goes on whole and changeInvoiceSetting
    // has to read it.
    changeInvoiceSetting(records, login.business_id, body);
    return {};
  }),

  // Once for the forms that show the number to come, once as the list in which the series are set.
  'python business/get_prefix_sequence': forBusiness({}, (_, { records, login: { business_id } }) => {
    const isRetailer = isRetailShop(records, business_id);
    // Each entry joins the key with the prefix and number that come next in that series.
    const series = seriesKeys.map((key) => ({ key, ...nextNumber(records, business_id, key) }));
    const flat = series.flatMap(({ key, prefix, number }) => [
      [`${key}_prefix`, prefix],
      [`${key}_seq`, number],
    ]);
    // prefix_sequence holds every series, while the list leaves out those marked isForDistributors
    // when the shop is a retailer. The mark counts by being present, whatever its value. A series
    // without a prefix in numberSeries gets no prefix_key or prefix_value in its row.
    return {
      prefix_sequence: Object.fromEntries(flat) as object,
      prefixes_sequences: series
        .filter(({ key }) => !isRetailer || !('isForDistributors' in numberSeries[key]))
        .map(({ key, prefix, number }) => ({
          name: numberSeries[key].name,
          ...('prefix' in numberSeries[key] && { prefix_key: `${key}_prefix`, prefix_value: prefix }),
          seq_key: `${key}_seq`,
          seq_value: number,
          is_selected: false,
        })),
    };
  }),

  'python business/update_prefix_sequence': forBusiness(
    { prefixes_sequences: list(record) },
    ({ prefixes_sequences }, { records, login: { business_id } }) => {
      // Rows are saved one by one, and a series that is not in the request is left alone.
      for (const row of prefixes_sequences) {
        const { seq_key, prefix_value, seq_value } = readFields(seriesRow, row);
        // Compares with the built key instead of cutting the ending off, so only a known series
        // can reach setSeries.
        const key = seriesKeys.find((series) => `${series}_seq` === seq_key);
        if (!key) throw new Refusal(`seq_key must be that of a series, as ${seriesKeys[0]}_seq`);
        setSeries(records, business_id, key, { prefix: prefix_value, number: seq_value });
      }
      return {};
    },
  ),
};
