/*
 * Describes the stock reports as data: each one names a source and gives SQL expressions for the
 * columns, order and totals of its views. The shared column lists are spread into several reports,
 * so a change to one reaches them all. Views split into sections lay a small helper's result over
 * the common product view. Nothing is queried here, and each ? in a condition stands for a value
 * given later.
 */
import type { Column, Report, View } from './report.ts';
import { shelf } from './sources.ts';

/**
 * The order counts: Old Stock takes worth[0] alone for its total.
 */
const worth: Column[] = [
  ['Stock Value', 'sum(cost)', 'money'],
  ['Value At MRP', 'sum(retail)', 'money'],
];
/**
 * Rows of the shelf are batches, so a product with three batches must count once.
 */
const stats: Column[] = [['Products', 'count(DISTINCT medicine_id)', 'number'], ...worth];
/**
 * Units are summed before they are split, so loose units of several batches make up packs: with
 * whole numbers, 7 and 8 units in packs of 10 give 1 pack and 5 loose. Name and pack size are not
 * aggregated, so a group must hold one product.
 */
const product: Column[] = [
  ['Product', 'medicine_name'],
  ['Company', 'medicine_company_name'],
  ['Packs', 'sum(units) / medicine_primary_pack', 'number'],
  ['Loose Units', 'sum(units) % medicine_primary_pack', 'number'],
  ...worth,
];
/**
 * Grouped by id, so two products of the same name keep a row each.
 */
const perProduct = { columns: product, group: 'medicine_id', order: 'medicine_name', stats };

/**
 * Returns only sections, so spreading it after perProduct leaves the columns alone. The key
 * separates the sections while the name is shown and sorted. A location is its own key; for
 * categories, coalesce gathers products without one under 0.
 */
const under = (header: string, name: string, key = name): Pick<View, 'sections'> => ({
  sections: {
    key,
    columns: [
      [header, name],
      ['Products', 'count(DISTINCT medicine_id)', 'number'],
    ],
    order: name,
  },
});

/**
 * Names in filters and needed must be keys of the same report's conditions. Ledger units carry a
 * sign: a movement of -4 shows 0 in and 4 out, and the totals split likewise.
 */
export const stockReports: Report[] = [
  {
    id: 501,
    name: 'Stock On Hand',
    description: 'All that lies on the shelf now',
    category: 'Stock',
    endpoint: 'reports/stock_on_hand',
    source: shelf,
    views: [perProduct],
  },
  {
    id: 502,
    name: 'Stock By Place And Kind',
    description: 'The shelf by location, category, form or company',
    category: 'Stock',
    endpoint: 'reports/stock_by_kind',
    source: shelf,
    conditions: {
      stock_location: 'stock_location = ?',
      stock_category: 'business_stock_category_id = ?',
      medicine_form: 'medicine_form_id = ?',
      company: 'medicine_company_id = ?',
    },
    views: [
      { alias: 'All Products', ...perProduct },
      { alias: 'Location Wise', filters: ['stock_location'], ...perProduct, ...under('Location', 'stock_location') },
      {
        alias: 'Category Wise',
        filters: ['stock_category'],
        ...perProduct,
        ...under('Category', 'category_name', 'coalesce(business_stock_category_id, 0)'),
      },
      { alias: 'Form Wise', filters: ['medicine_form'], ...perProduct, ...under('Form', 'medicine_form', 'medicine_form_id') },
      {
        alias: 'Company Wise',
        filters: ['company'],
        ...perProduct,
        ...under('Company', 'medicine_company_name', 'medicine_company_id'),
      },
    ],
  },
  {
    id: 503,
    name: 'Old Stock',
    description: 'Batches that have lain for long',
    category: 'Stock',
    endpoint: 'reports/old_stock',
    isPython: true,
    source: `(SELECT * FROM ${shelf} WHERE units > 0)`,
    conditions: { product_age: 'age >= ?', company: 'medicine_company_id = ?' },
    filters: ['product_age', 'company'],
    needed: ['product_age'],
    views: [
      {
        columns: [
          ['Product', 'medicine_name'],
          ['Batch', 'batch_no'],
          ['Age In Days', 'age', 'number'],
          ['Expiry', 'batch_expiry_date', 'month'],
          ['Packs', 'units / batch_primary_pack', 'number'],
          ['Loose Units', 'units % batch_primary_pack', 'number'],
          ['Stock Value', 'cost', 'money'],
        ],
        order: 'age DESC, medicine_name, batch_id',
        stats: [['Batches', 'count(*)', 'number'], worth[0]],
      },
    ],
  },
  {
    id: 504,
    name: 'Product Ledger',
    description: 'What came in and went out of one product',
    category: 'Stock',
    endpoint: 'reports/product_ledger',
    source: `(
      SELECT t.*, medicine_id FROM stock_timeline t JOIN stocks USING (stock_id) WHERE stocks.business_id = ?1
    )`,
    day: 'moved_on',
    conditions: { medicine: 'medicine_id = ?' },
    filters: ['medicine'],
    needed: ['medicine'],
    views: [
      {
        columns: [
          ['Date', 'moved_on', 'day'],
          ['Entry', 'txn_type'],
          ['Bill No', "coalesce(invoice_no, '-')"],
          ['Party', 'party_name'],
          ['Batch', 'batch_no'],
          ['Units In', 'max(units, 0)', 'number'],
          ['Units Out', 'max(-units, 0)', 'number'],
        ],
        order: 'moved_on DESC, movement_id DESC',
        stats: [
          ['Units In', 'sum(units) FILTER (WHERE units > 0)', 'number'],
          ['Units Out', '-sum(units) FILTER (WHERE units < 0)', 'number'],
        ],
      },
    ],
  },
  {
    id: 505,
    name: 'Stock Statement For Bank',
    description: 'The worth of the stock by HSN code',
    category: 'Stock',
    endpoint: 'reports/stock_statement',
    isPython: true,
    hasOwnSpreadsheet: true,
    source: shelf,
    views: [
      {
        columns: [['HSN Code', "coalesce(hsn_code, '-')"], ['Products', 'count(DISTINCT medicine_id)', 'number'], ...worth],
        group: 'hsn_code',
        order: 'hsn_code',
        stats,
      },
    ],
  },
];
