/*
 * Defines the purchase register and the register of debit notes. The first selects one row for
 * each product line of a bill, and its views group these by bill or by product; the second has one
 * row for each note and needs no group.
 */
import type { Column, Report } from './report.ts';
import { besidesGoods, boughtLines } from './sources.ts';

/**
 * Being aggregates, these serve both as columns of a grouped view and as stats above it.
 */
const amounts: Column[] = [
  ['Taxable Amount', 'sum(taxable)', 'money'],
  ['GST', 'sum(gst)', 'money'],
  ['Total Amount', 'sum(amount)', 'money'],
];
/**
 * The source repeats bill_id on each line, so DISTINCT is needed: a bill with three products
 * counts once.
 */
const stats: Column[] = [['Bills', 'count(DISTINCT bill_id)', 'number'], ...amounts];
/**
 * For views grouped by bill_id, where count(*) is the number of product lines. Charges are spread
 * over the lines in the source: 30 rupees on three lines are 1000 paise each, and the sum gives
 * 3000 again.
 */
const bills: Column[] = [
  ['Bill No', 'purchase_invoice_no'],
  ['Date', 'day', 'day'],
  ['Products', 'count(*)', 'number'],
  ...amounts,
  ...besidesGoods,
];

/**
 * Product Wise leaves out charges and rounding, which belong to a bill and are split by number of
 * lines, not by product. The return register negates the amount because the books hold returns
 * below zero; its rows and total then read as positive figures.
 */
export const purchaseReports: Report[] = [
  {
    id: 201,
    name: 'Purchase Register',
    description: 'Every purchase by distributor, bill or product',
    category: 'Purchase',
    endpoint: 'reports/purchase_register',
    source: boughtLines,
    day: 'day',
    conditions: { distributor: 'distributor_id = ?', medicine: 'medicine_id = ?', company: 'medicine_company_id = ?' },
    views: [
      {
        alias: 'Distributor Wise',
        filters: ['distributor'],
        columns: bills,
        group: 'bill_id',
        order: 'day DESC, bill_id DESC',
        stats: [...stats, ...besidesGoods],
        sections: {
          key: 'distributor_id',
          columns: [
            ['Distributor', 'distributor_name'],
            ['GSTIN', "coalesce(distributor_gstin, '-')"],
          ],
          order: 'distributor_name',
        },
      },
      {
        alias: 'Bill Wise',
        filters: ['distributor'],
        columns: [['Distributor', 'distributor_name'], ...bills],
        group: 'bill_id',
        order: 'day DESC, bill_id DESC',
        stats: [...stats, ...besidesGoods],
      },
      {
        alias: 'Product Wise',
        filters: ['distributor', 'medicine', 'company'],
        columns: [
          ['Product', 'medicine_name'],
          ['Company', 'medicine_company_name'],
          ['Packs', 'sum(packs)', 'number'],
          ['Free Packs', 'sum(free_packs)', 'number'],
          ...amounts,
        ],
        group: 'medicine_id',
        order: 'sum(amount) DESC',
        stats,
      },
    ],
  },
  {
    id: 202,
    name: 'Purchase Return Register',
    description: 'Debit notes to distributors',
    category: 'Purchase',
    endpoint: 'reports/purchase_returns',
    source: `(
      SELECT r.*, entry_date AS day, -amount AS amount, distributor_name
      FROM ledger JOIN purchase_returns r ON purchase_return_id = document_id JOIN distributors USING (distributor_id)
      WHERE ledger.business_id = ?1 AND book = 'purchases' AND document_kind = 'purchase_return'
    )`,
    day: 'day',
    conditions: { distributor: 'distributor_id = ?' },
    filters: ['distributor'],
    views: [
      {
        columns: [
          ['Debit Note No', 'debit_note_no'],
          ['Date', 'day', 'day'],
          ['Distributor', 'distributor_name'],
          ['Amount', 'amount', 'money'],
          ['Remarks', 'remarks'],
        ],
        order: 'day DESC, purchase_return_id DESC',
        stats: [
          ['Debit Notes', 'count(*)', 'number'],
          ['Total Amount', 'sum(amount)', 'money'],
        ],
      },
    ],
  },
];
