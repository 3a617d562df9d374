import type { BusinessSettings } from '@/store/business';

import { apiEndpoints } from './apiEndpoints';
import type { BusinessRecord } from './business';
import type { Doctor } from './doctors';
import { fetchAPI } from './fetchAPI';
import type { PageSize } from './saleInvoices';
import { afterSaves, saveInTurn } from './saves';

/** What stands on an invoice or not, and how its columns are given. */
export type InvoiceFlag =
  | 'invoice_dist_show_amt_wrt_net_rate'
  | 'invoice_dist_show_cin'
  | 'invoice_dist_show_free_quantity'
  | 'invoice_dist_show_gst_amount'
  | 'invoice_dist_show_item_discount_percent'
  | 'invoice_dist_show_item_discount_value'
  | 'invoice_dist_show_net_rate'
  | 'invoice_dist_show_scheme'
  | 'invoice_dist_show_scheme_percent'
  | 'invoice_remove_online_store_link'
  | 'invoice_ret_is_item_discount_in_percent'
  | 'invoice_ret_is_mrp_in_packs'
  | 'invoice_ret_is_qty_in_packs'
  | 'invoice_ret_show_amt_wrt_sale_rate'
  | 'invoice_ret_show_customer_savings'
  | 'invoice_ret_show_customer_savings_in_percent'
  | 'invoice_ret_show_drug_schedule'
  | 'invoice_ret_show_gst_total'
  | 'invoice_ret_show_item_discount'
  | 'invoice_ret_show_sale_rate'
  | 'invoice_show_bank_det'
  | 'invoice_show_branding'
  | 'invoice_show_business_user'
  | 'invoice_show_company_name'
  | 'invoice_show_customer_name'
  | 'invoice_show_customer_pending_balance'
  | 'invoice_show_hfr_id'
  | 'invoice_show_hsn_code'
  | 'invoice_show_proprietor'
  | 'invoice_show_stock_location';

/** What a business prints on its invoices. Any member may be missing. */
export type InvoiceSetting = { [Flag in InvoiceFlag]?: boolean } & {
  invoice_page_size?: PageSize;
  invoice_print_copies?: number;
  invoice_contact_number?: string | null;
  invoice_email?: string | null;
  invoice_remarks_note_for_customer?: string | null;
  invoice_remarks_return_policy?: string | null;
  invoice_remarks_offer_for_next_visit?: string | null;
  invoice_remarks_dispute_jurisdiction?: string | null;
  /** An address, or a new picture as a data address. */
  invoice_header_logo_url?: string | null;
  invoice_theme_color?: string | null;
  invoice_signature_url?: string | null;
  invoice_show_payment_qr?: boolean;
};

export const getInvoiceSetting = () =>
  afterSaves(() =>
    fetchAPI<{ invoice: InvoiceSetting; options_for_page_size: { page_size: string }[] }>(
      apiEndpoints.business_get_invoice_settings,
    ),
  );

/** Members that are left out keep their values. */
export const updateInvoiceSetting = (changes: InvoiceSetting) =>
  saveInTurn(() => fetchAPI(apiEndpoints.business_update_invoice_settings, changes));

/** A kind of document, with the number that the next one gets. */
export type NumberSeries = {
  name?: string;
  /** Missing where the documents have bare numbers. */
  prefix_key?: string;
  prefix_value?: string | null;
  seq_value?: number | null;
  /** Only ticked rows are saved. */
  is_selected?: boolean;
};

export const getNumberSeries = () =>
  afterSaves(() => fetchAPI<{ prefixes_sequences: NumberSeries[] }>(apiEndpoints.business_get_prefix_sequence));

export const updateNumberSeries = (prefixes_sequences: NumberSeries[]) =>
  saveInTurn(() => fetchAPI(apiEndpoints.business_update_prefix_sequence, { prefixes_sequences }));

export type SettingOption = { label: string; value?: unknown; is_selected?: boolean; warning?: string | null };

/** A setting as the back end describes it; a changed one goes back whole, with another option marked. */
export type SettingEntry = {
  section?: { name?: string; priority?: number };
  binding_key?: string;
  header?: string;
  desc?: string;
  type?: string;
  is_doctor_option?: boolean;
  is_visible_for_retailer?: boolean;
  is_visible_for_distributor?: boolean;
  options?: SettingOption[];
};

/** An empty doctor stands for none. */
export type SaleSettingList = { sale_setting: SettingEntry[]; doctor: Partial<Doctor> };

export const getSaleSettingList = () =>
  afterSaves(() =>
    fetchAPI<{ mobile_section: { sale_setting?: SettingEntry[] }; doctor: Partial<Doctor> | null }>(
      apiEndpoints.business_get_sale_settings_meta_data,
      {},
      'node',
    ),
  );

/** Settings that are left out, and a doctor who is, keep their values. */
export const syncSaleSettings = (changes: Partial<SaleSettingList>) =>
  saveInTurn(() => fetchAPI(apiEndpoints.business_sync_sale_settings, changes, 'node'));

export type ReceiptSetting = {
  invoice_thermal_default_printer?: boolean;
  invoice_thermal_paper_width_mm?: number | null;
  invoice_thermal_receipt_copies?: number | null;
  invoice_thermal_extra_lines_at_print_end?: number | null;
  invoice_thermal_auto_cut_paper?: boolean;
  invoice_thermal_open_cash_drawer?: boolean;
};

export const getReceiptSetting = () =>
  afterSaves(() =>
    fetchAPI<{ thermal_invoice: ReceiptSetting; thermal_paper_width_possible_values: string[] }>(
      apiEndpoints.business_get_thermal_printer_settings,
    ),
  );

/** The record is read only when it is its turn. */
export const updateReceiptSetting = (setting: () => ReceiptSetting) =>
  saveInTurn(() => fetchAPI(apiEndpoints.business_update_thermal_printer_settings, setting()));

/** `auto_lock_timer_in_seconds` is of the desktop application; null or 0: it stays open. */
export type AccountSetting = BusinessSettings & { auto_lock_timer_in_seconds?: number | null };

export const getAccountSettings = () =>
  afterSaves(() => fetchAPI<{ setting: AccountSetting }>(apiEndpoints.business_get_account_settings));

/** The record is read only when it is its turn. */
export const updateAccountSettings = (setting: () => AccountSetting) =>
  saveInTurn(() => fetchAPI(apiEndpoints.business_update_account_settings, setting()));

export const resetAccountData = () => fetchAPI(apiEndpoints.business_reset_business_acc_data, {}, 'node');

/** Members that are left out keep their values. */
export type ProfileChanges = BusinessRecord & {
  /** With the first GSTIN: it was the shop's all the time, and what was billed without belongs to it. */
  was_registered?: boolean;
  /** With these, emptied licence numbers are taken over, too. */
  update_business_fssai?: boolean;
  update_business_drug_license_no?: boolean;
};

/** With the record as the form was filled from it. */
export const updateBusinessProfileRecord = ({ as_read }: BusinessRecord, changes: ProfileChanges) =>
  saveInTurn(() => fetchAPI(apiEndpoints.business_update_business_profile, { ...changes, as_read }, 'node'));

/** What a shop that has never had a GSTIN has billed without. */
export type BillsBefore = { count: number; since: string };

export const validateGstin = (gstin: string) =>
  fetchAPI<{ bills_before: BillsBefore }>(apiEndpoints.business_validate_gstin, { gstin, for_business: true }, 'node');
