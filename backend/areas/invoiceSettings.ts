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

export const invoiceSettings: Area = {
  'python business/get_invoice_settings': forBusiness({}, (_, { records, login }) => ({
    invoice: records.row(
      `SELECT invoice_show_payment_qr, invoice_contact_number, business_bank_detail_upi FROM businesses WHERE business_id = ?`,
      login.business_id,
    ),
  })),

  'python business/get_prefix_sequence': forBusiness({}, (_, { records, login: { business_id } }) => {
    const [sales, nonGst, challan] = ['sales', 'non_gst_sale', 'challan'].map((series) =>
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
      },
    };
  }),
};
