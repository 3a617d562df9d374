import type { Form } from '../asRead.ts';
import { anyText, boolean, emptyOr, oneOf, readGiven, text, wholeNumber, type Reader } from '../fields.ts';
import { keepFile } from '../files.ts';
import type { Records, Value } from '../records.ts';
import { isRetailShop } from './shop.ts';

const pageSizes = { retailer: ['a4', 'a5', 'a6', '3-inch'], distributor: ['a4', 'a5', '3-inch'] };

/** What a business prints until it decides otherwise. */
const DEFAULTS = {
  invoice_page_size: 'a5',
  invoice_print_copies: 1,
  invoice_email: '',
  invoice_remarks_note_for_customer: '',
  invoice_remarks_return_policy: '',
  invoice_remarks_offer_for_next_visit: '',
  invoice_remarks_dispute_jurisdiction: '',
  invoice_header_logo_url: null as string | null,
  invoice_theme_color: null as string | null,
  invoice_signature_url: null as string | null,
  invoice_show_bank_det: false,
  invoice_show_company_name: false,
  invoice_ret_show_drug_schedule: false,
  invoice_show_stock_location: false,
  invoice_show_hsn_code: false,
  invoice_ret_is_qty_in_packs: true,
  invoice_ret_is_mrp_in_packs: true,
  invoice_dist_show_free_quantity: true,
  invoice_ret_show_sale_rate: true,
  invoice_ret_show_item_discount: false,
  invoice_ret_is_item_discount_in_percent: true,
  invoice_ret_show_amt_wrt_sale_rate: true,
  invoice_dist_show_item_discount_value: false,
  invoice_dist_show_item_discount_percent: true,
  invoice_dist_show_scheme: false,
  invoice_dist_show_scheme_percent: false,
  invoice_dist_show_gst_amount: false,
  invoice_dist_show_net_rate: false,
  invoice_dist_show_amt_wrt_net_rate: true,
  invoice_show_customer_pending_balance: false,
  invoice_ret_show_customer_savings: false,
  invoice_ret_show_customer_savings_in_percent: false,
  invoice_dist_show_cin: false,
  invoice_show_business_user: false,
  invoice_show_branding: true,
  invoice_ret_show_gst_total: true,
  invoice_remove_online_store_link: false,
  invoice_show_proprietor: false,
  invoice_show_hfr_id: false,
  invoice_show_customer_name: true,
};
/** These two are members of the business's profile as well, and stand there. */
type OfProfile = { invoice_show_payment_qr: boolean; invoice_contact_number: string };
export type InvoiceSetting = typeof DEFAULTS & OfProfile;

const RECEIPT_DEFAULTS = {
  invoice_thermal_default_printer: false,
  invoice_thermal_paper_width_mm: 80,
  invoice_thermal_receipt_copies: 1,
  invoice_thermal_extra_lines_at_print_end: 1,
  invoice_thermal_auto_cut_paper: true,
  invoice_thermal_open_cash_drawer: false,
};
export type ReceiptSetting = typeof RECEIPT_DEFAULTS;

/** Characters to a line, by the width of the paper in millimetres. */
export const receiptWidths: Record<number, number> = { 58: 32, 80: 42 };

type Stored = { invoice_setting: string; thermal_invoice: string };
const storedSettings = (records: Records, business_id: number) => {
  const stored = records.row<Stored>('SELECT * FROM invoice_settings WHERE business_id = ?', business_id)!;
  return {
    invoice: JSON.parse(stored.invoice_setting) as Partial<typeof DEFAULTS>,
    receipt: JSON.parse(stored.thermal_invoice) as Partial<ReceiptSetting>,
  };
};

export const invoiceSettingOf = (records: Records, business_id: number): InvoiceSetting => ({
  ...DEFAULTS,
  ...records.row<OfProfile>(
    'SELECT invoice_show_payment_qr, invoice_contact_number FROM businesses WHERE business_id = ?',
    business_id,
  )!,
  ...storedSettings(records, business_id).invoice,
});

export const receiptSettingOf = (records: Records, business_id: number): ReceiptSetting => ({
  ...RECEIPT_DEFAULTS,
  ...storedSettings(records, business_id).receipt,
});

export const pageSizesOf = (records: Records, business_id: number) =>
  pageSizes[isRetailShop(records, business_id) ? 'retailer' : 'distributor'];

const shortText: Reader<string> = (value) => {
  const read = emptyOr(text)(value) ?? '';
  if (read.length > 48) throw 'a text of at most 48 characters';
  return read;
};
const count = oneOf(1, 2, 3);

/** It goes into the style of a page, where any other text could do harm. */
const color: Reader<string | null> = (value) => {
  const read = emptyOr(text)(value);
  if (read !== null && !/^#([\da-f]{3}|[\da-f]{6})$/i.test(read)) throw 'a colour as # and hexadecimal digits';
  return read;
};

function readerOf(name: string, records: Records, business_id: number): Reader<Value> {
  if (name === 'invoice_page_size') return oneOf(...pageSizesOf(records, business_id));
  if (name === 'invoice_print_copies') return count;
  if (name === 'invoice_theme_color') return color;
  if (name.startsWith('invoice_remarks_')) return shortText;
  if (name.endsWith('_url')) {
    return (value) => {
      const read = emptyOr(text)(value);
      return read === null ? null : keepFile(records, business_id, read);
    };
  }
  return name === 'invoice_email' || name === 'invoice_contact_number' ? anyText : boolean;
}

function readReceiptMember(name: string): Reader<Value> {
  if (name === 'invoice_thermal_paper_width_mm')
    return (value) => oneOf(...Object.keys(receiptWidths).map(Number))(wholeNumber(value));
  return name.endsWith('_copies') || name.endsWith('_at_print_end') ? count : boolean;
}

const shapeOf = (names: string[], readerFor: (name: string) => Reader<Value>) =>
  Object.fromEntries(names.map((name) => [name, readerFor(name)]));

export function changeInvoiceSetting(records: Records, business_id: number, body: Record<string, unknown>) {
  const names = [...Object.keys(DEFAULTS), 'invoice_show_payment_qr', 'invoice_contact_number'];
  const changes = readGiven(
    shapeOf(names, (name) => readerOf(name, records, business_id)),
    body,
  );
  const { invoice_show_payment_qr, invoice_contact_number, ...own } = changes;
  const ofProfile = Object.entries({ invoice_show_payment_qr, invoice_contact_number }).filter(
    ([, value]) => value !== undefined,
  );
  if (ofProfile.length > 0) records.update('businesses', Object.fromEntries(ofProfile), 'business_id', business_id);
  const invoice_setting = JSON.stringify({ ...storedSettings(records, business_id).invoice, ...own });
  records.update('invoice_settings', { invoice_setting }, 'business_id', business_id);
}

const receiptFields = shapeOf(Object.keys(RECEIPT_DEFAULTS), readReceiptMember);
export const receiptForm: Form<typeof receiptFields> = {
  fields: receiptFields,
  find: ({ records, login }) => receiptSettingOf(records, login.business_id),
  isPartial: true,
};

export function changeReceiptSetting(records: Records, business_id: number, changes: Record<string, Value>) {
  const thermal_invoice = JSON.stringify({ ...storedSettings(records, business_id).receipt, ...changes });
  records.update('invoice_settings', { thermal_invoice }, 'business_id', business_id);
}
