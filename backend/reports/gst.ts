/*
 * Defines the GST reports as data: SQL to select from, and the columns, groups and order of each
 * view. All three build on `supplies`, which puts returned lines with negative figures below the
 * sold ones, so that a plain sum is already net. GSTR-3B adds purchases, purchase returns and
 * expenses to it as a second part.
 */
import { isRegular } from '../tables/books.ts';
import type { Column, Report } from './report.ts';
import { boughtLines, expenseItems, returnedLines, soldLines } from './sources.ts';

/**
 * These are aggregates over whatever the view groups by; used as stats they add up the whole
 * selection.
 */
const taxes: Column[] = [
  ['Taxable Value', 'sum(taxable)', 'money'],
  ['IGST', 'sum(igst)', 'money'],
  ['CGST', 'sum(cgst)', 'money'],
  ['SGST', 'sum(sgst)', 'money'],
];
/**
 * UNION ALL matches columns by position, so every branch of GSTR-3B starts with this same list and
 * ends with its label.
 */
const figures = 'day, taxable, igst, cgst, sgst';
/**
 * Opens both halves of `supplies`; what follows it there must line up too. Amounts of returns are
 * already below zero, so only units are negated: 10 units back count as -10.
 */
const ofLine = `${figures}, amount, gst_rate, buyer_gstin, place_of_supply, customer_id, hsn_code`;
/**
 * Stands apart from `taxes` because the source of GSTR-3B has no amount column.
 */
const total: Column = ['Total Amount', 'sum(amount)', 'money'];

/** What every return tells of sales, net of the goods that came back. What a shop sold before it was registered is in none. */
const supplies = `(
  SELECT ${ofLine}, units, bill_id, sale_invoice_no AS bill_no, 0 AS is_note FROM ${soldLines} WHERE gst_status <> 'unregistered'
  UNION ALL SELECT ${ofLine}, -units, sale_return_id, credit_note_no, 1
  FROM ${returnedLines('sale', 'gst_rate', 'buyer_gstin', 'place_of_supply', 'customer_id', 'hsn_code_id', 'units', 'credit_note_no')}
  JOIN hsn_codes USING (hsn_code_id) WHERE gst_status <> 'unregistered'
)`;

/**
 * GSTR-1 groups by is_note as well, or bill 7 and credit note 7 would merge. A bill with goods at
 * 5 % and 12 % takes two rows. `buyer_gstin IS NULL` is 0 or 1, which puts customers with a GSTIN
 * first.
 */
export const gstReports: Report[] = [
  {
    id: 601,
    name: 'HSN Summary',
    description: 'Sales less credit notes, and their tax, by HSN code',
    category: 'GST',
    endpoint: 'reports/hsn_summary',
    hasOwnSpreadsheet: false,
    source: supplies,
    day: 'day',
    views: [
      {
        columns: [
          ['HSN Code', "coalesce(hsn_code, '-')"],
          ['GST %', 'gst_rate', 'percent'],
          ['Units', 'sum(units)', 'number'],
          ...taxes,
          total,
        ],
        group: 'hsn_code, gst_rate',
        order: 'hsn_code, gst_rate',
        stats: [...taxes, total],
      },
    ],
  },
  {
    id: 602,
    name: 'GSTR-1 Sales',
    description: 'Bills and credit notes with the GSTIN of each customer',
    category: 'GST',
    endpoint: 'reports/gstr1_sales',
    onlyDownloadable: true,
    source: `(SELECT *, coalesce(customer_name, 'Cash Sale') AS buyer FROM ${supplies} LEFT JOIN customers USING (customer_id))`,
    day: 'day',
    views: [
      {
        columns: [
          ['GSTIN', "coalesce(buyer_gstin, 'Unregistered')"],
          ['Customer', 'buyer'],
          ['Bill No', 'bill_no'],
          ['Date', 'day', 'day'],
          ['Place of Supply', 'place_of_supply'],
          ['GST %', 'gst_rate', 'percent'],
          ...taxes,
          total,
        ],
        group: 'is_note, bill_id, gst_rate',
        order: 'buyer_gstin IS NULL, is_note, day, bill_id, gst_rate',
      },
    ],
  },
  {
    id: 603,
    name: 'GSTR-3B',
    description: 'The monthly return as a spreadsheet',
    category: 'GST',
    // The application knows the way to this spreadsheet by itself.
    endpoint: 'report/get_gstr3b',
    isPython: true,
    hasOwnSpreadsheet: true,
    // Nobody without a GSTIN has paid in the GST on his bill.
    source: `(
      SELECT ${figures}, iif(igst + cgst + sgst <> 0, '3.1 (a) Outward taxable supplies', '3.1 (c) Outward supplies without tax') AS part
      FROM ${supplies}
      UNION ALL
      SELECT *, '4 (A)(5) Input tax credit on purchases and expenses'
      FROM (
        SELECT ${figures} FROM ${boughtLines} WHERE ${isRegular} AND seller_gstin > ''
        UNION ALL SELECT ${figures} FROM ${returnedLines('purchase')}
        UNION ALL SELECT ${figures} FROM ${expenseItems} WHERE ${isRegular} AND party_gstin > ''
      ) WHERE igst + cgst + sgst <> 0
    )`,
    day: 'day',
    views: [{ columns: [['Details', 'part'], ...taxes], group: 'part', order: 'part' }],
  },
];
