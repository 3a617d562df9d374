/*
 * Defines the sales reports as data: each names its SQL source, the conditions for its filters and
 * one or more views. The sales, schedule drug, doctor and free goods reports select from
 * soldLines, with one row for each product line, so a view either groups these rows or lists them
 * as they are. Sale returns and branch sales select from the ledger instead, where amounts are
 * signed and returns stand below zero. Column expressions must fit the view: aggregates where it
 * groups, plain columns where it does not.
 */
import type { Column, Report } from './report.ts';
import { besidesGoods, soldLines } from './sources.ts';

/**
 * Between whole numbers SQLite's division drops the remainder: 25 units in packs of 10 are 2
 * packs, and `loose` shows the other 5. The pack size is the product's own, which is one value
 * within a group by medicine_id. Views that show single lines divide by batch_primary_pack
 * instead, since a line belongs to one batch.
 */
const packs: Column = ['Packs', 'sum(units) / medicine_primary_pack', 'number'];
/**
 * The counterpart of `packs`, and it must use the same divisor: 25 % 10 leaves 5, and 2 packs of
 * 10 with 5 loose units make 25 again. Showing one without the other would lose part of the
 * quantity.
 */
const loose: Column = ['Loose Units', 'sum(units) % medicine_primary_pack', 'number'];
/**
 * The source has these figures in paise already, so they are summed as they are. Line Wise lists
 * the same columns without sum, because it has no group and an aggregate would fold all its lines
 * into one row. There MRP and rate are multiplied by 100, being in rupees: 12.50 becomes 1250.
 */
const amounts: Column[] = [
  ['Taxable Amount', 'sum(taxable)', 'money'],
  ['GST', 'sum(gst)', 'money'],
  ['Total Amount', 'sum(amount)', 'money'],
];
/**
 * DISTINCT keeps a bill with four products from counting as four. The same stats stand above
 * grouped and ungrouped views, as they are computed from the lines of the source and not from the
 * rows shown. With nothing selected the count is 0, but the sums are NULL.
 */
const soldStats: Column[] = [['Bills', 'count(DISTINCT bill_id)', 'number'], ...amounts];

/** Bills and credit notes as the books have them, of one business or of several. */
const entries = `(
  SELECT l.business_id, business_name, entry_date AS day, document_kind, amount FROM ledger l JOIN businesses USING (business_id)
  WHERE l.business_id IN (SELECT value FROM json_each(?1)) AND book = 'sales'
)`;
/**
 * Works on signed entries: a sale of 100000 and a return of -20000 give 100000 in sales, 20000 in
 * returns and 80000 net. Only the returns are negated, for display; the net figure needs the sign
 * as it is in the books. Bills counts sales alone, so a credit note does not raise it. Where a
 * group has no returns, the filtered sum is NULL, not 0.
 */
const netSales: Column[] = [
  ['Bills', "count(*) FILTER (WHERE document_kind = 'sale')", 'number'],
  ['Sales', "sum(amount) FILTER (WHERE document_kind = 'sale')", 'money'],
  ['Returns', "-sum(amount) FILTER (WHERE document_kind = 'sale_return')", 'money'],
  ['Net Sales', 'sum(amount)', 'money'],
];

/**
 * Doctor sections use coalesce(doctor_id, 0) as key, since NULL equals nothing in SQL and sales
 * without a doctor could not be matched to their section. Free Goods Given adds up free packs per
 * bill and product before it filters, so a billed line without free packs of its own still counts
 * in "Packs in All" when another line of that product on the bill had some. Branch Sales is the
 * one report here that sets isOverBranches, because its source reads ?1 with json_each and needs a
 * JSON list, not a single id.
 */
export const salesReports: Report[] = [
  {
    id: 101,
    name: 'Sales Register',
    description: 'Every sale by bill, customer, product or line',
    category: 'Sales',
    endpoint: 'reports/sales_register',
    source: soldLines,
    day: 'day',
    conditions: {
      customer: 'customer_id = ?',
      medicine: 'medicine_id = ?',
      company: 'medicine_company_id = ?',
    },
    views: [
      {
        alias: 'Bill Wise',
        filters: ['customer'],
        columns: [
          ['Bill No', 'sale_invoice_no'],
          ['Date', 'day', 'day'],
          ['Customer', 'customer_name'],
          ['Mobile No', 'customer_mobile_number'],
          ['Products', 'count(*)', 'number'],
          ...amounts,
          ...besidesGoods,
        ],
        group: 'bill_id',
        order: 'day DESC, bill_id DESC',
        stats: [...soldStats, ...besidesGoods],
      },
      {
        alias: 'Customer Wise',
        filters: ['customer'],
        columns: [
          ['Customer', 'customer_name'],
          ['Mobile No', 'customer_mobile_number'],
          ['Bills', 'count(DISTINCT bill_id)', 'number'],
          ...amounts,
          ...besidesGoods,
        ],
        group: 'customer_id',
        order: 'sum(amount) DESC',
        stats: [...soldStats, ...besidesGoods],
      },
      {
        alias: 'Product Wise',
        filters: ['medicine', 'company'],
        columns: [['Product', 'medicine_name'], ['Company', 'medicine_company_name'], packs, loose, ...amounts],
        group: 'medicine_id',
        order: 'sum(amount) DESC',
        stats: soldStats,
      },
      {
        alias: 'Line Wise',
        columns: [
          ['Bill No', 'sale_invoice_no'],
          ['Date', 'day', 'day'],
          ['Customer', 'customer_name'],
          ['Product', 'medicine_name'],
          ['Company', 'medicine_company_name'],
          ['Batch', 'batch_no'],
          ['Expiry', 'batch_expiry_date', 'month'],
          ['HSN Code', 'hsn_code'],
          ['Packs', 'units / batch_primary_pack', 'number'],
          ['Loose Units', 'units % batch_primary_pack', 'number'],
          ['MRP', 'batch_mrp * 100', 'money'],
          ['Rate', 'sale_transaction_rate * 100', 'money'],
          ['GST %', 'gst_rate', 'percent'],
          ['Taxable Amount', 'taxable', 'money'],
          ['GST', 'gst', 'money'],
          ['Total Amount', 'amount', 'money'],
        ],
        order: 'day DESC, bill_id DESC, line_id',
        stats: soldStats,
      },
    ],
  },
  {
    id: 102,
    name: 'Schedule Drug Register',
    description: 'Scheduled drugs sold, with patient and doctor',
    category: 'Sales',
    endpoint: 'reports/schedule_register',
    isPython: true,
    onlyFor: 'retailer',
    source: soldLines,
    day: 'day',
    conditions: { schedule_drug: 'prescription_type = ?', doctor: 'doctor_id = ?', medicine: 'medicine_id = ?' },
    filters: ['schedule_drug', 'doctor', 'medicine'],
    needed: ['schedule_drug'],
    views: [
      {
        columns: [
          ['Date', 'day', 'day'],
          ['Bill No', 'sale_invoice_no'],
          ['Product', 'medicine_name'],
          ['Batch', 'batch_no'],
          ['Expiry', 'batch_expiry_date', 'month'],
          ['Packs', 'units / batch_primary_pack', 'number'],
          ['Loose Units', 'units % batch_primary_pack', 'number'],
          ['Patient', "coalesce(nullif(patient_name, ''), '-')"],
          ['Doctor', "coalesce(doctor_name, '-')"],
          ['Doctor Reg No', "coalesce(nullif(doctor_reg_no, ''), '-')"],
        ],
        order: 'day DESC, bill_id DESC, line_id',
      },
    ],
  },
  {
    id: 103,
    name: 'Doctor Wise Sales',
    description: 'What was sold on the prescriptions of each doctor',
    category: 'Sales',
    endpoint: 'reports/doctor_sales',
    onlyFor: 'retailer',
    source: soldLines,
    day: 'day',
    conditions: { doctor: 'doctor_id = ?' },
    views: [
      {
        alias: 'Summary',
        columns: [
          ['Doctor', "coalesce(doctor_name, 'Without Doctor')"],
          ['Bills', 'count(DISTINCT bill_id)', 'number'],
          ...amounts,
        ],
        group: 'doctor_id',
        order: 'doctor_id IS NULL, sum(amount) DESC',
        stats: soldStats,
      },
      {
        alias: 'Bill Wise',
        filters: ['doctor'],
        columns: [
          ['Bill No', 'sale_invoice_no'],
          ['Date', 'day', 'day'],
          ['Patient', 'patient_name'],
          ['Products', 'count(*)', 'number'],
          ...amounts,
        ],
        group: 'bill_id',
        order: 'day DESC, bill_id DESC',
        stats: soldStats,
        sections: {
          key: 'coalesce(doctor_id, 0)',
          columns: [
            ['Doctor', "coalesce(doctor_name, 'Without Doctor')"],
            ['Reg No', "coalesce(doctor_reg_no, '-')"],
          ],
          order: 'doctor_id IS NULL, doctor_name',
        },
      },
    ],
  },
  {
    id: 104,
    name: 'Free Goods Given',
    description: 'Free packs that went out with the bills',
    category: 'Sales',
    endpoint: 'reports/free_goods',
    onlyFor: 'distributor',
    // The free packs of a bill can have come from another batch than the billed ones. A bill has one day: named here, too, it
    // keeps the database from reading the bills of all others.
    source: `(SELECT * FROM (SELECT *, sum(free_packs) OVER (PARTITION BY day, bill_id, medicine_id) AS given FROM ${soldLines}) WHERE given > 0)`,
    day: 'day',
    conditions: { customer: 'customer_id = ?', company: 'medicine_company_id = ?' },
    filters: ['customer', 'company'],
    views: [
      {
        columns: [
          ['Product', 'medicine_name'],
          ['Company', 'medicine_company_name'],
          ['Free Packs', 'sum(free_packs)', 'number'],
          ['Packs in All', 'sum(units / batch_primary_pack)', 'number'],
        ],
        group: 'medicine_id',
        order: 'sum(free_packs) DESC, medicine_name',
      },
    ],
  },
  {
    id: 105,
    name: 'Sale Return Register',
    description: 'Credit notes given to customers',
    category: 'Sales',
    endpoint: 'reports/sale_returns',
    source: `(
      SELECT r.*, entry_date AS day, -amount AS amount, coalesce(customer_name, 'Cash Sale') AS customer_name
      FROM ledger JOIN sale_returns r ON sale_return_id = document_id LEFT JOIN customers USING (customer_id)
      WHERE ledger.business_id = ?1 AND book = 'sales' AND document_kind = 'sale_return'
    )`,
    day: 'day',
    conditions: { customer: 'customer_id = ?' },
    filters: ['customer'],
    views: [
      {
        columns: [
          ['Credit Note No', 'credit_note_no'],
          ['Date', 'day', 'day'],
          ['Customer', 'customer_name'],
          ['Amount', 'amount', 'money'],
          ['Remarks', 'remarks'],
        ],
        order: 'day DESC, sale_return_id DESC',
        stats: [
          ['Credit Notes', 'count(*)', 'number'],
          ['Total Amount', 'sum(amount)', 'money'],
        ],
      },
    ],
  },
  {
    id: 106,
    name: 'Branch Sales',
    description: 'Sales and returns of your businesses side by side',
    category: 'Sales',
    endpoint: 'reports/branch_sales',
    source: entries,
    isOverBranches: true,
    day: 'day',
    conditions: { branches: 'business_id = ?' },
    views: [
      {
        alias: 'Summary',
        filters: ['branches'],
        columns: [['Branch', 'business_name'], ...netSales],
        group: 'business_id',
        order: 'business_name',
        stats: netSales,
      },
      {
        alias: 'Day Wise',
        filters: ['branches'],
        columns: [['Date', 'day', 'day'], ...netSales],
        group: 'day',
        order: 'day DESC',
        stats: netSales,
        sections: { key: 'business_id', columns: [['Branch', 'business_name']], order: 'business_name' },
      },
    ],
  },
];
