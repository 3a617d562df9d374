import type { Records } from '../records.ts';

/** What a business keeps when its account data are deleted: itself, its people, and how it is set up. */
export const kept = [
  'businesses',
  'business_users',
  'sale_settings',
  'invoice_settings',
  'account_settings',
  'number_series',
  'payment_accounts',
  'custom_charges',
  'notices',
  'tickets',
  'answered_requests',
  'starred_reports',
  'referrals',
  'referral_entries',
  'referral_links',
  'referral_user_banks',
  'files', // logo and signature are among them
];

/** What goes. Rows of other tables that belong to these go with them. */
export const emptied = [
  'ledger',
  'changes',
  'sales',
  'sale_returns',
  'sale_drafts',
  'saved_bills',
  'purchases',
  'purchase_returns',
  'purchase_drafts',
  'purchase_csv_import_methods',
  'payments',
  'collections',
  'account_transactions',
  'expenses',
  'expense_parties',
  'prescriptions',
  'doctor_commissions',
  'cart_products',
  'stocks',
  'stock_categories',
  'customers',
  'distributors',
  'sales_routes',
  'sales_areas',
];

export function emptyBusiness(records: Records, business_id: number) {
  // Until the end of the transaction: a row may go before the rows that name it.
  records.run('PRAGMA defer_foreign_keys = ON');
  for (const table of emptied) records.run(`DELETE FROM ${table} WHERE business_id = ?`, business_id);
  for (;;) {
    const orphans = records.rows<{ table: string; rowid: number }>('PRAGMA foreign_key_check');
    if (orphans.length === 0) return;
    for (const { table, rowid } of orphans) records.run(`DELETE FROM ${table} WHERE rowid = ?`, rowid);
  }
}
