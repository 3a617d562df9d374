import { english } from './english';

const { stock, more, parties, bills, dashboard } = english;

/**
 * English texts too: the English table with a few texts added, worded differently or missing
 * (`undefined`).
 */
export const hindi = {
  ...english,
  refer_pharmacies: 'Refer Pharmacies',
  stock: { ...stock, account_balance: 'Account Balance', your_markup: undefined },
  more: {
    ...more,
    permission: { ...more.permission, quotation: 'Quotation' },
    invoiceInfo: {
      ...more.invoiceInfo,
      amt_wrt_sale_rate: 'Amount wrt Sale Rate',
      amt_wrt_ptr: 'Amount wrt PTR',
      product_mrp: 'Product MRP',
    },
    businessReport: { ...more.businessReport, patient_name: 'Patient Name' },
    cashAndBank: {
      ...more.cashAndBank,
      balance_as_on_date: 'Balance as on date',
      current_bal: undefined,
    },
  },
  parties: { ...parties, account_balance: 'Account Balance', quotation: undefined },
  bills: { ...bills, print_now: 'Print Now', next_medicine: undefined, disclaimer: undefined, new_sale: undefined },
  dashboard: { ...dashboard },
};
