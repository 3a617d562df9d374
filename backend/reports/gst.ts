import { isRegular } from '../tables/books.ts';
import type { Column, Report } from './report.ts';
import { boughtLines, expenseItems, returnedLines, soldLines } from './sources.ts';

const taxes: Column[] = [
  ['Taxable Value', 'sum(taxable)', 'money'],
  ['IGST', 'sum(igst)', 'money'],
  ['CGST', 'sum(cgst)', 'money'],
  ['SGST', 'sum(sgst)', 'money'],
];
const figures = 'day, taxable, igst, cgst, sgst';
const ofDocument = `${figures}, amount, gst_rate, buyer_gstin, customer_id`;
const total: Column = ['Total Amount', 'sum(amount)', 'money'];

export const gstReports: Report[] = [
  {
    id: 601,
    name: 'HSN Summary',
    description: 'Sales and their tax by HSN code',
    category: 'GST',
    endpoint: 'reports/hsn_summary',
    hasOwnSpreadsheet: false,
    source: soldLines,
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
    description: 'Tax invoices and credit notes with the GSTIN of each customer',
    category: 'GST',
    endpoint: 'reports/gstr1_sales',
    onlyDownloadable: true,
    source: `(
      SELECT *, coalesce(customer_name, 'Cash Sale') AS buyer FROM (
        SELECT ${ofDocument}, bill_id, sale_invoice_no AS bill_no, 0 AS is_note FROM ${soldLines}
        UNION ALL SELECT ${ofDocument}, sale_return_id, credit_note_no, 1
        FROM ${returnedLines('sale', 'gst_rate', 'buyer_gstin', 'customer_id', 'credit_note_no')}
      ) LEFT JOIN customers USING (customer_id) WHERE gst_rate IS NOT NULL
    )`,
    day: 'day',
    views: [
      {
        columns: [
          ['GSTIN', "coalesce(buyer_gstin, 'Unregistered')"],
          ['Customer', 'buyer'],
          ['Bill No', 'bill_no'],
          ['Date', 'day', 'day'],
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
    // Net of what came back and went back. What a shop sold before it was registered is in no return, and nobody without a
    // GSTIN has paid in the GST on his bill.
    source: `(
      SELECT *, iif(igst + cgst + sgst <> 0, '3.1 (a) Outward taxable supplies', '3.1 (c) Outward supplies without tax') AS part
      FROM (
        SELECT ${figures} FROM ${soldLines} WHERE gst_status <> 'unregistered'
        UNION ALL SELECT ${figures} FROM ${returnedLines('sale')} WHERE gst_status <> 'unregistered'
      )
      UNION ALL
      SELECT *, '4 (A)(5) Input tax credit on purchases and expenses'
      FROM (
        SELECT ${figures} FROM ${boughtLines} WHERE ${isRegular} AND distributor_gstin > ''
        UNION ALL SELECT ${figures} FROM ${returnedLines('purchase')}
        UNION ALL SELECT ${figures} FROM ${expenseItems} WHERE ${isRegular} AND party_gstin > ''
      ) WHERE igst + cgst + sgst <> 0
    )`,
    day: 'day',
    views: [{ columns: [['Details', 'part'], ...taxes], group: 'part', order: 'part' }],
  },
];
