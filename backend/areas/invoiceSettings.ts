import { forBusiness, type Area } from '../endpoint.ts';
import type { Records } from '../records.ts';

const nextNumber = (records: Records, business_id: number, series: string) => {
  const row = records.row<{ prefix: string | null; next_number: number }>(
    'SELECT * FROM number_series WHERE business_id = ? AND series = ?',
    business_id,
    series,
  );
  return { prefix: row?.prefix ?? undefined, seq: row?.next_number ?? 1 };
};

const DEFAULTS = {
  invoice_page_size: 'a5',
  invoice_print_copies: 1,
  invoice_remarks_note_for_customer: 'Keep medicines below 25 °C',
  invoice_remarks_return_policy: 'Goods are taken back within 7 days with this bill',
  invoice_remarks_offer_for_next_visit: '',
  invoice_remarks_dispute_jurisdiction: '',
  invoice_remove_online_store_link: false,
};
const RECEIPT_DEFAULTS = { invoice_thermal_default_printer: false, invoice_thermal_open_cash_drawer: false };

type Stored = { invoice_setting: string; thermal_invoice: string };

const storedSettings = (records: Records, business_id: number) =>
  records.row<Stored>('SELECT * FROM invoice_settings WHERE business_id = ?', business_id)!;

/** What the business prints on its invoices. Contact number and payment code are those of its profile. */
export const invoiceSettingOf = (records: Records, business_id: number) => ({
  ...DEFAULTS,
  ...records.row<{ invoice_show_payment_qr: boolean; invoice_contact_number: string }>(
    'SELECT invoice_show_payment_qr, invoice_contact_number FROM businesses WHERE business_id = ?',
    business_id,
  )!,
  ...(JSON.parse(storedSettings(records, business_id).invoice_setting) as Partial<typeof DEFAULTS>),
});

export const invoiceSettings: Area = {
  'python business/get_thermal_invoice_settings': forBusiness({}, (_, { records, login }) => ({
    thermal_invoice: {
      ...RECEIPT_DEFAULTS,
      ...(JSON.parse(storedSettings(records, login.business_id).thermal_invoice) as object),
    },
  })),

  'python business/get_invoice_settings': forBusiness({}, (_, { records, login }) => ({
    invoice: invoiceSettingOf(records, login.business_id),
  })),

  'python business/get_prefix_sequence': forBusiness({}, (_, { records, login: { business_id } }) => {
    const [sales, nonGst, challan, expense] = ['sales', 'non_gst_sale', 'challan', 'expense'].map((series) =>
      nextNumber(records, business_id, series),
    );
    return {
      prefix_sequence: {
        sales_prefix: sales.prefix,
        sales_seq: sales.seq,
        non_gst_sale_prefix: nonGst.prefix,
        non_gst_sale_seq: nonGst.seq,
        challan_prefix: challan.prefix,
        challan_seq: challan.seq,
        expense_prefix: expense.prefix,
        expense_seq: expense.seq,
      },
    };
  }),
};
