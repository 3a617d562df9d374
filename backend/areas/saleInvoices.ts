/*
 * Puts together all that is shown, printed or sent for one sale: an invoice page, a receipt page,
 * a job for the thermal printer and the figures beside them. detailsOf is the centre: it checks
 * the sale, reads the sale, parties, settings and lines, fills one InvoiceData and hands it to the
 * page writers, so all papers show the same numbers. Amounts of the sale row are used as rupees,
 * whereas line taxes, dues and ledger balances go through toRupees first. The two endpoints at the
 * end check that the buyer can be reached by phone or e-mail.
 */
import { balanceOf, dueOf, toRupees } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, nullable, oneOf, optional, text, wholeNumber } from '../fields.ts';
import { invoicePage, receiptJob, receiptPage, receiptText, type InvoiceData } from '../pages/invoice.ts';
import { inUnits, type InvoiceLine } from '../pages/invoiceColumns.ts';
import { qrPicture } from '../qrPicture.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { toldOf } from '../tables/books.ts';
import { SALE_TYPE } from '../tables/transactions.ts';
import { dayText, goodsText } from '../texts.ts';
import { doctorOf } from '../trade/doctors.ts';
import { eInvoiceOf } from '../trade/eInvoices.ts';
import { invoiceSettingOf, receiptSettingOf } from '../trade/invoiceSettings.ts';
import { patientOf } from '../trade/patients.ts';
import { findSale } from '../trade/sales.ts';
import { isRetailShop } from '../trade/shop.ts';
import { linesOf } from './sales.ts';

/**
 * The amounts here are already in rupees: they go to the invoice unconverted and are compared with
 * converted balances. sale_type and billed_by are added by the query in detailsOf.
 */
type Sale = {
  sale_id: number;
  business_id: number;
  customer_id: number;
  patient_id: number | null;
  doctor_id: number | null;
  sale_invoice_no: string;
  sale_invoice_date: string;
  sale_due_date: string | null;
  sale_invoice_amount: number;
  sale_return_adjustment_amount: number;
  custom_charge: number;
  custom_charge_name: string | null;
  payable_amount: number;
  sale_is_challan: boolean;
  names_gst: boolean;
  seller_gstin: string | null;
  buyer_gstin: string | null;
  sale_type: string;
  place_of_supply: string | null;
  sale_igst_applicable: boolean;
  gst_status: string;
  billed_by: string | null;
  e_invoice_status_code: number | null;
  e_invoice: string | null;
};
/**
 * Tax figures of one line in stored units. They are kept unconverted so that sums over the lines
 * are rounded once at most.
 */
type Told = Record<'taxable' | 'gst' | 'igst' | 'cgst' | 'sgst', number>;
/**
 * A line before invoiceLine has given it packs, freePacks and scheme, which the raw row lacks.
 */
type Line = Omit<InvoiceLine, 'packs' | 'freePacks' | 'scheme'> &
  Record<'sale_transaction_quantity' | 'sale_transaction_free_quantity', number> &
  Record<'sale_scheme_quantity' | 'sale_scheme_free_quantity', number | null>;
/**
 * The open record lets the whole customer row pass through to the answer, while the named fields
 * are those that the code here relies on.
 */
type Customer = Record<string, unknown> & {
  customer_name: string;
  customer_mobile_number: string;
  customer_drug_license_no?: string | null;
};
/**
 * address, bank and proprietor are composed by the query in businessOf; the others are columns of
 * the business.
 */
type Business = Record<
  | 'business_name'
  | 'business_drug_license_no'
  | 'business_cin'
  | 'business_hfr_id'
  | 'business_acc_no'
  | 'business_acc_holder'
  | 'bank_branch_ifsc_code'
  | 'business_bank_detail_upi'
  | 'address'
  | 'proprietor'
  | 'online_store_url',
  string
> & { bank: string | null };

/**
 * Turns a stored line into a printed one. With a rate of 100, a GST rate of 12, 10 packs and GST
 * of 120, a distributor's paper that names no GST shows a rate of 112 and a value of 1120, so
 * quantity by rate still agrees with the line.
 */
function invoiceLine(line: Line, told: Told, isRetailer: boolean, names_gst: boolean): InvoiceLine {
  // Despite the name of the column this may be a fraction for a retailer who sells loose units.
  const packs = line.sale_transaction_quantity;
  // Where the paper names no GST, a distributor's rates cover it, as a retailer's do anyway: the lines add up to the total.
  const coversGst = !isRetailer && !names_gst && line.gst > 0;
  // The spread must stay first: rate, taxable and gst below replace the raw values of the same
  // names. A scheme of 10 with 1 free reads "10+1", with no free quantity "10+0", and a null or
  // zero scheme "-".
  return {
    ...line,
    packs,
    freePacks: line.sale_transaction_free_quantity,
    scheme: line.sale_scheme_quantity ? `${line.sale_scheme_quantity}+${line.sale_scheme_free_quantity ?? 0}` : '-',
    sale_transaction_rate: line.sale_transaction_rate * (coversGst ? 1 + line.batch_gst_rate / 100 : 1),
    // The paisa that CGST and SGST cannot share is in the bill's taxable value alone: this is quantity by rate.
    taxable: toRupees(line.taxable + (coversGst ? line.gst : 0)),
    gst: toRupees(told.gst),
  };
}

/** Loose units from two batches of a product can make up a pack. */
function totalQuantity(lines: InvoiceLine[]) {
  // Pack size is part of the key, because units of packs of 10 and of 15 cannot be added into
  // common packs.
  const products = Map.groupBy(lines, ({ medicine_name, batch_primary_pack }) => `${medicine_name} ${batch_primary_pack}`);
  let [packs, units] = [0, 0];
  // Units are carried into packs within one product and never across products: 7 loose of one and
  // 6 of another, both in packs of 10, stay 13 units.
  for (const same of products.values()) {
    // The packs of all batches are summed before the conversion. Where that comes to 25 units of a
    // pack of 10, the product adds 2 packs and 5 units.
    const sold = inUnits(
      same.reduce((sum, line) => sum + line.packs, 0),
      same[0],
    );
    packs += Math.floor(sold / same[0].batch_primary_pack);
    units += sold % same[0].batch_primary_pack;
  }
  // The result is a plain number while nothing is loose and a text otherwise, so readers of
  // total_qty must accept both.
  return units > 0 ? goodsText(packs, units) : packs;
}

const addressOf = (...parts: unknown[]) => parts.filter(Boolean).join(', ');

/** A link that opens the customer's payment application with everything filled in. */
function paymentLink(business: Business, number: string, balance: number) {
  // pa must stay first: the replace below changes only the first "%40", which is then the one in
  // the payment address and not one in a business name.
  const parts = { pa: business.business_bank_detail_upi, pn: business.business_name, cu: 'INR', tn: number };
  // A settled or overpaid sale gives null, which spreads to nothing, so the link carries no
  // amount. A balance of 1180.5 is written as "1180.50".
  const amount = balance > 0 ? { am: balance.toFixed(2) } : null;
  const pairs = Object.entries({ ...parts, ...amount }).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  // The address keeps its "@": not every application decodes it.
  return `upi://pay?${pairs.join('&').replace('%40', '@')}`;
}

/** What the code of a registered invoice tells: who sold to whom, for how much, and under which number it is known. */
function registrationOf(sale: Sale) {
  // The acknowledgement fields fall back to '' so that a registration lacking them still prints.
  const { irn, ack_no = '', ack_date = '' } = eInvoiceOf(sale);
  // The number decides: without it the sale counts as unregistered and the invoice shows no
  // registration block.
  if (!irn) return undefined;
  // The key names are part of the content of the code, so renaming one changes what a scanner
  // reads.
  const told = {
    SellerGstin: sale.seller_gstin,
    BuyerGstin: sale.buyer_gstin,
    DocNo: sale.sale_invoice_no,
    DocDt: dayText(sale.sale_invoice_date),
    TotInvVal: sale.payable_amount,
    Irn: irn,
    IrnDt: ack_date,
  };
  return { irn, number: ack_no, date: ack_date, code: qrPicture(JSON.stringify(told)) };
}

/** What the customer buys again and again, with the day on which the last pack runs out. */
const followups = (records: Records, customer_id: number) =>
  records.rows(
    `SELECT medicine_name, front_medicine_image_url, back_medicine_image_url, prescription_type,
       medicine_is_verified, medicine_company_name, composition_name,
       date(max(sale_invoice_date), printf('+%d days',
         max(7, (julianday(max(sale_invoice_date)) - julianday(min(sale_invoice_date))) / (count(*) - 1)))) AS next_refill_date,
       max(1, round(avg(sale_transaction_quantity))) AS next_refill_quantity_in_units
     FROM sale_lines JOIN sales USING (sale_id) JOIN batches USING (batch_id) JOIN products USING (stock_id)
     WHERE customer_id = ? AND sale_invoice_date > date('now', '-200 days')
     GROUP BY medicine_id HAVING count(*) > 2 ORDER BY next_refill_date LIMIT 3`,
    customer_id,
  );

/**
 * LEFT JOINs keep a business whose pincode or bank branch is not filled in. nullif turns blank
 * address lines into null and concat_ws skips nulls, so no stray commas appear. LIMIT 1 allows for
 * several users with role 1.
 */
const businessOf = (records: Records, business_id: number) =>
  records.row<Business>(
    `SELECT businesses.*, concat_ws(', ', nullif(business_address_line_1, ''), nullif(business_address_line_2, ''),
       district_name, pincode) AS address, concat_ws(', ', bank_name, bank_branch_name) AS bank,
       (SELECT business_user_name FROM business_users u
        WHERE u.business_id = businesses.business_id AND business_user_role_id = 1 LIMIT 1) AS proprietor
     FROM businesses LEFT JOIN pincodes ON pincode_id = business_pincode_id LEFT JOIN districts USING (district_id)
       LEFT JOIN bank_branches USING (bank_branch_ifsc_code)
     WHERE business_id = ?`,
    business_id,
  )!;

/**
 * GSTIN and tax status come from the sale, the rest from the business as it is now, so a reprint
 * takes up a new address or bank account. The composition note is left off a challan.
 */
const letterhead = (business: Business, { seller_gstin, gst_status, sale_is_challan }: Sale) => ({
  name: business.business_name,
  address: business.address,
  gstin: seller_gstin,
  taxNote:
    gst_status === 'composition' && !sale_is_challan ? 'Composition taxable person, not eligible to collect tax on supplies' : '',
  licence: business.business_drug_license_no,
  cin: business.business_cin,
  hfrId: business.business_hfr_id,
  proprietor: business.proprietor,
  storeUrl: business.online_store_url,
  bank: {
    holder: business.business_acc_holder,
    account: business.business_acc_no,
    ifsc: business.bank_branch_ifsc_code,
    name: business.bank ?? '',
  },
});

/**
 * Order matters: the check on the sale comes first, then the reads, then the invoice built from
 * them, and last the pages built from the invoice.
 */
function detailsOf(records: Records, business_id: number, sale_id: number, pageSize: string) {
  // The result is not used; the call is there for its check against the business. The queries
  // below select by sale_id alone, so without it the sale of another business could be read.
  findSale(records, business_id, sale_id);
  const sale = records.row<Sale>(
    `SELECT sales.*, ${SALE_TYPE}, business_user_name AS billed_by
     FROM sales LEFT JOIN business_users USING (business_user_id)
     WHERE sale_id = ?`,
    sale_id,
  )!;
  const isRetailer = isRetailShop(records, business_id);
  const business = businessOf(records, business_id);
  // Undefined for a sale without a customer record. known stays apart from customer so that
  // address and patient are taken just from a real record.
  const known = records.row<Customer>('SELECT * FROM customer_records WHERE customer_id = ?', sale.customer_id);
  // Stands in for the missing customer with id 0 and an empty number, so the answer has the same
  // shape for a cash sale.
  const customer = known ?? { customer_id: 0, customer_name: 'Cash Sale', customer_mobile_number: '' };
  const setting = invoiceSettingOf(records, business_id);
  const doctor = doctorOf(records, business_id, sale.doctor_id);
  // The cast gives up type checking here: a column renamed in linesOf would not be reported by the
  // compiler.
  const sold = linesOf(records, business_id, sale_id) as unknown as Line[];
  // Calculated with the sale's own GST flags. ORDER BY sale_line_id is needed because the rows are
  // matched to the lines by position.
  const told = records.rows<Told>(
    `SELECT ${toldOf('names_gst', 'sale_igst_applicable')} FROM sale_lines JOIN sales USING (sale_id)
     WHERE sale_id = ? ORDER BY sale_line_id`,
    sale_id,
  );
  // Line and tax row are paired by index, which holds only while linesOf returns the same lines in
  // the same order. Otherwise taxes land on the wrong product, or told[index] is undefined and
  // this throws.
  const lines = sold.map((line, index) => invoiceLine(line, told[index], isRetailer, sale.names_gst));
  // Adds in stored units and converts the total, so the sums do not gather rounding errors from
  // the lines.
  const sumOf = (part: keyof Told) => toRupees(told.reduce((sum, line) => sum + line[part], 0));

  // What is still owed on this sale. A challan counts as owing nothing, which also makes its
  // payment_status "paid".
  const balance = sale.sale_is_challan ? 0 : toRupees(dueOf(records, 'sale', sale_id));
  // The customer's balance over the whole account, unlike the balance above, which is for this
  // sale alone.
  const netBalance = toRupees(balanceOf(records, business_id, 'customer', sale.customer_id));
  const receiptSetting = receiptSettingOf(records, business_id);
  // A paper that names no GST lists no taxes; otherwise it shows either one IGST row or CGST and
  // SGST. With 1180 payable and a balance of 180, settled shows 1000 as paid, while a challan
  // leaves it out. The payment code needs three things: the setting, a UPI address and a sale that
  // is not a challan.
  const invoice: InvoiceData = {
    isRetailer,
    setting,
    business: letterhead(business, sale),
    customer: {
      name: customer.customer_name,
      address: addressOf(known?.customer_address, known?.customer_district, known?.customer_state, known?.pincode),
      phone: customer.customer_mobile_number,
      licence: customer.customer_drug_license_no,
      gstin: sale.buyer_gstin,
      supply: sale.names_gst && sale.sale_igst_applicable ? `Place of Supply: ${sale.place_of_supply}` : '',
      netBalance,
    },
    patient: isRetailer && known ? patientOf(records, sale.customer_id, sale.patient_id)?.patient_name : undefined,
    doctor: doctor && { name: `Dr. ${doctor.doctor_name}`, address: addressOf(doctor.hospital_name, doctor.doctor_address) },
    billedBy: sale.billed_by ?? '',
    title: sale.sale_type,
    number: sale.sale_invoice_no,
    date: sale.sale_invoice_date,
    dueDate: sale.sale_due_date,
    lines,
    amount: sale.sale_invoice_amount,
    taxable: sumOf('taxable'),
    taxes: !sale.names_gst
      ? []
      : sale.sale_igst_applicable
        ? [['IGST', sumOf('igst')]]
        : [
            ['CGST', sumOf('cgst')],
            ['SGST', sumOf('sgst')],
          ],
    adjustment: sale.sale_return_adjustment_amount,
    charge: { name: sale.custom_charge_name ?? '', amount: sale.custom_charge },
    payable: sale.payable_amount,
    settled: sale.sale_is_challan ? undefined : { paid: sale.payable_amount - balance, balance },
    worthAtMrp: lines.reduce((sum, line) => sum + line.packs * line.batch_mrp, 0),
    paymentCode:
      setting.invoice_show_payment_qr && business.business_bank_detail_upi && !sale.sale_is_challan
        ? qrPicture(paymentLink(business, sale.sale_invoice_no, balance))
        : undefined,
    registration: registrationOf(sale),
  };
  // The size asked for wins, and '' falls back to the setting.
  const paper = pageSize || setting.invoice_page_size;
  // Made once and used for both the receipt page and the printer job, so the preview matches the
  // print.
  const receipt = receiptText(invoice, receiptSetting);
  // Both kinds of paper are returned whatever the size; a size other than a4 or a6, such as
  // 3-inch, gives the invoice page in a5. The sale is spread first so that its dates are replaced
  // by readable ones. Of 500 payable, a balance of 0 is "paid", 200 "partly paid" and 500
  // "unpaid".
  return {
    invoice_html: invoicePage(invoice, paper === 'a4' || paper === 'a6' ? paper : 'a5'),
    thermal_invoice_html: receiptPage(invoice, receipt),
    thermal_invoice: receiptJob(receipt, receiptSetting),
    sale_detail: {
      ...sale,
      // Shown and sent as they are.
      sale_invoice_date: dayText(sale.sale_invoice_date),
      sale_due_date: sale.sale_due_date && dayText(sale.sale_due_date),
      balance,
      total_invoice_amount: sale.sale_invoice_amount,
      total_products: lines.length,
      total_qty: isRetailer ? totalQuantity(lines) : lines.reduce((sum, { packs }) => sum + packs, 0),
      invoice_url: `https://invoices.example/${business_id}/${sale_id}`,
      payment_status: balance === 0 ? 'paid' : balance < sale.payable_amount ? 'partly paid' : 'unpaid',
      payment_remarks: balance === 0 ? '' : `₹${balance} pending`,
    },
    customer_detail: {
      ...customer,
      customer_net: netBalance,
    },
    customer_followups: isRetailer && sale.customer_id !== 0 ? followups(records, sale.customer_id) : [],
    invoice: setting,
    business_profile: {
      business_bank_detail_upi: business.business_bank_detail_upi,
      online_store_url: business.online_store_url,
    },
  };
}

/** Who gets the invoice. */
function buyerOf(records: Records, business_id: number, sale_id: number) {
  // Same check as in detailsOf, needed because the query below does not look at the business.
  findSale(records, business_id, sale_id);
  // The inner join gives undefined for a sale without a customer row, so callers read the result
  // with "?.".
  return records.row<Customer>('SELECT customers.* FROM sales JOIN customers USING (customer_id) WHERE sale_id = ?', sale_id);
}

export const saleInvoices: Area = {
  // The pages follow the business itself: a link cannot know what kind it is.
  'python sale/get_sale_invoice_details': forBusiness(
    {
      sale_id: wholeNumber,
      is_business_distributor: nullable(boolean),
      page_size: oneOf('', 'a4', 'a5', 'a6', '3-inch'),
      toScreen: optional(text),
      from_screen: optional(text),
    },
    ({ sale_id, page_size }, { records, login }) => detailsOf(records, login.business_id, sale_id, page_size),
  ),

  'python sms/send_invoice_sms': forBusiness({ sale_id: wholeNumber }, ({ sale_id }, { records, login }) => {
    // One test refuses a sale without a customer, a null number and an empty one alike.
    if (!buyerOf(records, login.business_id, sale_id)?.customer_mobile_number)
      throw new Refusal('The customer has no mobile number');
    return {};
  }),

  'python sale/email_distribution_sale_invoice': forBusiness(
    { sale_id: wholeNumber, email_send_flag: boolean },
    ({ sale_id }, { records, login }) => {
      if (!buyerOf(records, login.business_id, sale_id)?.customer_email) throw new Refusal('The customer has no e-mail address');
      return {};
    },
  ),
};
