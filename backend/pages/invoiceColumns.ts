/*
 * Turns the invoice settings of a business into the columns of its bill, each with a heading and a
 * function that makes one cell. columnsOf pairs every candidate column with a flag and then drops
 * those whose flag is off, so headings and cells stay in step. Closures over the settings work out
 * prices, discounts and amounts, by other rules for a retailer than for a distributor. Nothing is
 * kept between calls.
 */
import { escaped, expiryText, goodsText, grouped, percentText } from '../texts.ts';
import type { InvoiceSetting } from '../trade/invoiceSettings.ts';

export type InvoiceLine = {
  medicine_name: string;
  medicine_company_name: string | null;
  prescription_type: string | null;
  stock_location: string | null;
  hsn_code: string | null;
  batch_no: string;
  batch_expiry_date: string;
  batch_primary_pack: number;
  batch_mrp: number;
  batch_gst_rate: number;
  /** Loose units are a fraction of one. */
  packs: number;
  /**
   * Whole packs and loose units as sold, the same quantity that packs holds as one number: 1 pack
   * and 3 units of a pack of 10 are 1.3 packs.
   */
  qty_packs: number;
  qty_units: number;
  freePacks: number;
  /** Of a pack: a retailer's with GST, a distributor's before it. */
  sale_transaction_rate: number;
  /**
   * In percent, taken off what the scheme leaves. A retailer's discount is worked out from MRP and
   * rate instead.
   */
  sale_transaction_item_discount: number;
  scheme: string;
  sale_scheme_percent: number | null;
  /**
   * For the whole line, not for one pack; Net Rate divides it by packs.
   */
  taxable: number;
  gst: number;
};

/**
 * What a cell returns is put out as HTML, so text from the records has to be escaped inside it.
 * The index counts from 0.
 */
type Column = { head: string; cell: (line: InvoiceLine, index: number) => string | number; isText?: boolean };

/** As it was sold: "2" packs, or "1 pack, 3 units", which nobody takes for a factor of the price. */
export const soldText = ({ packs, qty_packs, qty_units }: InvoiceLine) =>
  qty_units > 0 ? goodsText(qty_packs, qty_units) : String(packs);

/**
 * Rounds because a fraction of a pack is seldom exact: 0.29 of a pack of 100 comes to
 * 28.999999999999996 and must read 29.
 */
export const inUnits = (packs: number, { batch_primary_pack }: InvoiceLine) => Math.round(packs * batch_primary_pack);

/** Name and, in small letters below it, what would be too wide for columns of their own. */
function productCell(line: InvoiceLine, setting: InvoiceSetting) {
  const schedule = line.prescription_type?.toUpperCase();
  // An entry is either its text or something falsy (setting off, null, empty), which the filter
  // drops before joining.
  const notes = [
    setting.invoice_show_company_name && line.medicine_company_name,
    setting.invoice_ret_show_drug_schedule && schedule && (schedule === 'OTC' ? schedule : `Schedule ${schedule}`),
    setting.invoice_show_stock_location && line.stock_location,
  ].filter(Boolean) as string[];
  // The notes are escaped after joining, so that the tags around them remain markup.
  return `${escaped(line.medicine_name)}${notes.length ? `<br><small>${escaped(notes.join(' · '))}</small>` : ''}`;
}

/** The columns that the business has chosen, as cells of HTML. */
export function columnsOf(setting: InvoiceSetting, isRetailer: boolean, isTaxed: boolean, lines: InvoiceLine[]): Column[] {
  // Prices are kept per pack. Without the setting they are shown per unit: 120 for a pack of 10
  // becomes 12. Despite its name the setting counts for distributors too.
  const per = (price: number, line: InvoiceLine) =>
    grouped(setting.invoice_ret_is_mrp_in_packs ? price : price / line.batch_primary_pack);
  // Money off one pack. For a distributor the scheme comes first: a rate of 100 with 10 % scheme
  // leaves 90, and 5 % discount on that is 4.5. The 10 of the scheme is not part of it.
  const discountOf = (line: InvoiceLine) => {
    if (isRetailer) return line.batch_mrp - line.sale_transaction_rate;
    const afterScheme = line.sale_transaction_rate * (1 - (line.sale_scheme_percent ?? 0) / 100);
    return (afterScheme * line.sale_transaction_item_discount) / 100;
  };
  // MRP 120 sold at 108 gives 10 %. An MRP of 0 gives 0 instead of a division by zero.
  const discountInPercent = (line: InvoiceLine) =>
    isRetailer ? (line.batch_mrp > 0 ? (discountOf(line) / line.batch_mrp) * 100 : 0) : line.sale_transaction_item_discount;
  // Unless the settings ask for the sale rate or the taxable value, this is the amount before
  // discount: 2 packs of MRP 120 make 240, whatever they were sold for.
  const amount = (line: InvoiceLine) => {
    if (isRetailer)
      return line.packs * (setting.invoice_ret_show_amt_wrt_sale_rate ? line.sale_transaction_rate : line.batch_mrp);
    return setting.invoice_dist_show_amt_wrt_net_rate ? line.taxable : line.packs * line.sale_transaction_rate;
  };
  // A retailer gets one discount column, as percent or as money for the line; a distributor can
  // show both side by side.
  const discount: [boolean, Column][] = isRetailer
    ? [
        [
          setting.invoice_ret_show_item_discount,
          setting.invoice_ret_is_item_discount_in_percent
            ? { head: 'Disc %', cell: (line) => percentText(discountInPercent(line)) }
            : { head: 'Disc', cell: (line) => grouped(line.packs * discountOf(line)) },
        ],
      ]
    : [
        [setting.invoice_dist_show_item_discount_value, { head: 'Disc', cell: (line) => grouped(line.packs * discountOf(line)) }],
        [
          setting.invoice_dist_show_item_discount_percent,
          { head: 'Disc %', cell: (line) => percentText(discountInPercent(line)) },
        ],
        [setting.invoice_dist_show_scheme, { head: 'Scheme', cell: (line) => escaped(line.scheme) }],
        // Without the scheme that lowers its price nobody can work out an amount again.
        [
          setting.invoice_dist_show_scheme_percent || lines.some((line) => line.sale_scheme_percent),
          { head: 'Sch %', cell: (line) => percentText(line.sale_scheme_percent ?? 0) },
        ],
      ];
  // The order here is the order on the sheet, so a new column goes where it should be printed.
  const columns: [isShown: boolean, column: Column][] = [
    [true, { head: '#', cell: (_, index) => index + 1, isText: true }],
    [true, { head: 'Product', cell: (line) => productCell(line, setting), isText: true }],
    [setting.invoice_show_hsn_code, { head: 'HSN', cell: (line) => escaped(line.hsn_code), isText: true }],
    [true, { head: 'Batch', cell: (line) => escaped(line.batch_no), isText: true }],
    [true, { head: 'Exp', cell: (line) => expiryText(line.batch_expiry_date) }],
    [
      true,
      {
        head: 'Qty',
        // On a narrow sheet packs and units stand in two lines.
        cell: (line) =>
          setting.invoice_ret_is_qty_in_packs ? soldText(line).replace(/(?<=\d) /g, '\u00a0') : inUnits(line.packs, line),
      },
    ],
    [
      !isRetailer && setting.invoice_dist_show_free_quantity,
      {
        head: 'Free',
        // No free goods give 0, which is falsy and becomes a dash.
        cell: (line) => (setting.invoice_ret_is_qty_in_packs ? line.freePacks : inUnits(line.freePacks, line)) || '-',
      },
    ],
    [true, { head: 'MRP', cell: (line) => per(line.batch_mrp, line) }],
    [
      !isRetailer || setting.invoice_ret_show_sale_rate,
      { head: isRetailer ? 'Rate' : 'PTR', cell: (line) => per(line.sale_transaction_rate, line) },
    ],
    ...discount,
    [
      !isRetailer && setting.invoice_dist_show_net_rate,
      {
        head: 'Net Rate',
        // A line without packs gives 0 rather than dividing by zero. Taxable 400 for 5 packs is
        // 80, or 8 per unit of a pack of 10.
        cell: (line) => per(line.packs > 0 ? line.taxable / line.packs : 0, line),
      },
    ],
    [isTaxed, { head: 'GST', cell: (line) => `${line.batch_gst_rate}%` }],
    [isTaxed && !isRetailer && setting.invoice_dist_show_gst_amount, { head: 'GST Amt', cell: (line) => grouped(line.gst) }],
    [true, { head: 'Amount', cell: (line) => grouped(amount(line)) }],
  ];
  return columns.filter(([isShown]) => isShown).map(([, column]) => column);
}
