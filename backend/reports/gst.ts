import type { Column, Report } from './report.ts';
import { boughtLines, expenseItems, returnedLines, soldLines } from './sources.ts';

/** Half of the tax within a state is the centre's; an odd paisa goes to it. */
const taxes: Column[] = [
  ['Taxable Value', 'sum(taxable)', 'money'],
  ['IGST', 'sum(gst) FILTER (WHERE is_interstate)', 'money'],
  ['CGST', '(sum(gst) FILTER (WHERE NOT is_interstate) + 1) / 2', 'money'],
  ['SGST', 'sum(gst) FILTER (WHERE NOT is_interstate) - (sum(gst) FILTER (WHERE NOT is_interstate) + 1) / 2', 'money'],
];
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
          ['GST %', 'batch_gst_rate', 'percent'],
          ['Units', 'sum(units)', 'number'],
          ...taxes,
          total,
        ],
        group: 'hsn_code, batch_gst_rate',
        order: 'hsn_code, batch_gst_rate',
        stats: [...taxes, total],
      },
    ],
  },
  {
    id: 602,
    name: 'GSTR-1 Sales',
    description: 'Tax invoices with the GSTIN of each customer',
    category: 'GST',
    endpoint: 'reports/gstr1_sales',
    onlyDownloadable: true,
    source: soldLines,
    day: 'day',
    views: [
      {
        columns: [
          ['GSTIN', "coalesce(customer_gstin, 'Unregistered')"],
          ['Customer', 'customer_name'],
          ['Bill No', 'sale_invoice_no'],
          ['Date', 'day', 'day'],
          ['GST %', 'batch_gst_rate', 'percent'],
          ...taxes,
          total,
        ],
        group: 'bill_id, batch_gst_rate',
        order: 'customer_gstin IS NULL, day, bill_id, batch_gst_rate',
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
    // Net of what came back and went back.
    source: `(
      SELECT day, iif(gst <> 0, '3.1 (a) Outward taxable supplies', '3.1 (c) Outward supplies without tax') AS part, taxable, gst, is_interstate
      FROM (
        SELECT day, taxable, gst, is_interstate FROM ${soldLines}
        UNION ALL SELECT day, taxable, gst, is_interstate FROM ${returnedLines('sale')}
      )
      UNION ALL
      SELECT day, '4 (A)(5) Input tax credit on purchases and expenses', taxable, gst, is_interstate
      FROM (
        SELECT day, taxable, gst, is_interstate FROM ${boughtLines}
        UNION ALL SELECT day, taxable, gst, is_interstate FROM ${returnedLines('purchase')}
        UNION ALL SELECT day, taxable, gst, is_interstate FROM ${expenseItems}
      ) WHERE gst <> 0
    )`,
    day: 'day',
    views: [{ columns: [['Details', 'part'], ...taxes], group: 'part', order: 'part' }],
  },
];
