/*
 * Turns the data of one invoice into a page for paper, a plain text receipt for a thermal printer,
 * and a page that shows this receipt. invoicePage joins a head, a table and an end, while
 * receiptText builds its lines itself; both take their sums from totals and their notes from
 * remarksOf, so the two forms agree. receiptJob and receiptPage work on a finished receipt, so
 * receiptText has to run before them. Nothing is stored or looked up here: all content comes from
 * the invoice and its settings.
 */
import { dayText, escaped, grouped, inWords, percentText } from '../texts.ts';
import { receiptWidths, type InvoiceSetting, type ReceiptSetting } from '../trade/invoiceSettings.ts';
import { columnsOf, inUnits, soldText, type InvoiceLine } from './invoiceColumns.ts';

/**
 * Amounts are in rupees with a fraction, not in hundredths. They arrive already worked out; what
 * is derived from them here is the rounding, the savings and the price of a receipt's line.
 */
export type InvoiceData = {
  isRetailer: boolean;
  setting: InvoiceSetting;
  business: {
    name: string;
    address: string;
    gstin: string | null;
    /** What a composition dealer has to say, else empty. */
    taxNote: string;
    licence: string;
    cin: string;
    hfrId: string;
    proprietor: string;
    storeUrl: string;
    bank: { holder: string; account: string; ifsc: string; name: string };
  };
  /** With IGST `supply` says where it goes, else it is empty. */
  customer: {
    name: string;
    address: string;
    phone: string;
    licence?: string | null;
    gstin: string | null;
    supply: string;
    netBalance: number;
  };
  patient?: string;
  doctor?: { name: string; address: string };
  billedBy: string;
  title: string;
  number: string;
  date: string;
  dueDate: string | null;
  lines: InvoiceLine[];
  /** Of the goods, with GST. */
  amount: number;
  taxable: number;
  /** None on paper that names no GST. */
  taxes: [name: string, amount: number][];
  adjustment: number;
  charge: { name: string; amount: number };
  payable: number;
  /** Nothing is owed on a challan. */
  settled?: { paid: number; balance: number };
  /** What the goods would cost at their printed price. */
  worthAtMrp: number;
  /** The picture of a code with which the customer pays. */
  paymentCode?: string;
  /** How the government registered the invoice; `code` is the picture by which anybody can check it. */
  registration?: { irn: string; number: string; date: string; code: string };
};

type PageSize = 'a4' | 'a5' | 'a6';
/**
 * In pixels, and an upper bound: in a narrow window the page takes 2.3 percent of its width
 * instead.
 */
const TEXT_SIZES: Record<PageSize, number> = { a4: 12, a5: 10, a6: 8 };
/** In landscape. The page size A6 has no name of its own. */
const SHEETS: Record<PageSize, string> = { a4: 'a4 landscape', a5: 'a5 landscape', a6: '148mm 105mm' };
/** With more columns the text of the table gives way. */
const ROOMY_COLUMNS = 9;

/**
 * A number is formatted later by totalText, while a text is shown as it stands. A strong row is
 * bold on the page and has a rupee sign.
 */
type Total = [label: string, amount: number | string, isStrong?: boolean];

/**
 * Compares the goods at their printed price with what they cost here: 200 against 180 saves 20, or
 * 10 percent. With both settings on, the percentage follows the amount in brackets. A
 * distributor's bill has no such row, nor has a bill that saves nothing.
 */
function savings({ isRetailer, setting, worthAtMrp, amount }: InvoiceData): Total[] {
  const [inAmount, inPercent] = [setting.invoice_ret_show_customer_savings, setting.invoice_ret_show_customer_savings_in_percent];
  const saved = Math.round((worthAtMrp - amount) * 100) / 100;
  if (!isRetailer || (!inAmount && !inPercent) || saved <= 0) return [];
  // Something has been saved at this point, so with an amount of zero or more the printed worth is
  // above zero and can be divided by.
  const percent = percentText((saved / worthAtMrp) * 100);
  return [['You Saved', inAmount ? grouped(saved) + (inPercent ? ` (${percent})` : '') : percent]];
}

/**
 * The rows in the order in which they are printed. What stands in parts adds up to the payable
 * amount with the help of Round Off; the rows after that only report and take no part in the sum.
 */
function totals(invoice: InvoiceData): Total[] {
  const { isRetailer, setting, amount, taxable, taxes, adjustment, charge, payable, settled, customer } = invoice;
  // A retailer can hide the split into taxes. The goods then appear as one amount that includes
  // GST.
  const showsTaxes = taxes.length > 0 && (!isRetailer || setting.invoice_ret_show_gst_total);
  const parts: [label: string, amount: number][] = showsTaxes ? [['Taxable', taxable], ...taxes] : [['Total', amount]];
  // A new row that changes what is owed has to go into parts, before Round Off is worked out.
  // Otherwise its amount would turn up as a rounding. With 104.60 in parts and 105 payable, the
  // rounding is 0.40.
  if (adjustment) parts.push(['Sale Return', -adjustment]);
  if (charge.amount) parts.push([charge.name || 'Charge', charge.amount]);
  return [
    ...parts,
    // Without the trace that would make it "-0.00".
    ['Round Off', Math.round((payable - parts.reduce((sum, [, part]) => sum + part, 0)) * 100) / 100 + 0],
    [settled ? 'Payable' : 'Net Amount', payable, true],
    ...(settled ? [['Paid', settled.paid] as Total, ['Balance', settled.balance, true] as Total] : []),
    ...savings(invoice),
    ...(setting.invoice_show_customer_pending_balance ? [['Net Balance', customer.netBalance] as Total] : []),
  ];
}
/**
 * The sign put here is the one that receiptText replaces for the printer, so the two have to
 * change together.
 */
const totalText = ([, amount, isStrong]: Total) =>
  typeof amount === 'string' ? amount : (isStrong ? '₹' : '') + grouped(amount);

/**
 * Notes that are empty or hold only spaces are dropped, so they leave no gap between the others.
 */
const remarksOf = ({ setting }: InvoiceData) =>
  [
    setting.invoice_remarks_note_for_customer,
    setting.invoice_remarks_return_policy,
    setting.invoice_remarks_offer_for_next_visit,
    setting.invoice_remarks_dispute_jurisdiction,
  ].filter((line) => line.trim());

/**
 * A pair without a value leaves no line at all. Callers rely on this when they write a setting and
 * a value joined by &&: a setting that is off gives false. Values are escaped, but labels are not,
 * so a label has to be fixed text.
 */
const facts = (pairs: [label: string, value: string | null | undefined | false][]) =>
  pairs.map(([label, value]) => (value ? `<div>${label}${escaped(value)}</div>` : '')).join('');
/**
 * The style is put in as it stands and has to be fixed text; the address is escaped.
 */
const picture = (address: string, style: string) => `<img src="${escaped(address)}" alt="" style="${style}">`;

function headOf(invoice: InvoiceData) {
  const { isRetailer, setting, business, customer } = invoice;
  const logo = setting.invoice_header_logo_url;
  // A retailer may leave out the customer, and then his address, phone and patient go too. GSTIN
  // and licence do not depend on this setting, and a distributor's invoice names the customer
  // regardless of it.
  const isNamed = !isRetailer || setting.invoice_show_customer_name;
  return `<div class="two"><div class="shop">${logo ? picture(logo, 'max-width:7em;max-height:5em') : ''}
<div><h1>${escaped(business.name)}</h1>${facts([
    ['', business.address],
    ['Phone: ', setting.invoice_contact_number],
    ['Email: ', setting.invoice_email],
    ['GSTIN: ', business.gstin],
    ['', business.taxNote],
    ['D.L. No: ', business.licence],
    ['CIN: ', !isRetailer && setting.invoice_dist_show_cin && business.cin],
    ['HFR ID: ', setting.invoice_show_hfr_id && business.hfrId],
    ['Proprietor: ', setting.invoice_show_proprietor && business.proprietor],
  ])}</div></div><div><h2>${escaped(invoice.title)}</h2><div>No: <b>${escaped(invoice.number)}</b></div>
<div>Date: <b>${dayText(invoice.date)}</b></div>${invoice.dueDate ? `<div>Due Date: ${dayText(invoice.dueDate)}</div>` : ''}</div></div>
<div class="two left"><div>${isNamed ? `<div>Bill To</div><b>${escaped(customer.name)}</b>` : ''}${facts([
    ['', isNamed && customer.address],
    ['Phone: ', isNamed && customer.phone],
    ['GSTIN: ', customer.gstin],
    ['D.L. No: ', customer.licence],
    ['', customer.supply],
  ])}</div><div>${facts([
    ['Patient: ', isNamed && invoice.patient],
    ['Doctor: ', invoice.doctor?.name],
    ['', invoice.doctor?.address],
  ])}</div></div>`;
}

function tableOf({ setting, isRetailer, lines, taxes }: InvoiceData) {
  const columns = columnsOf(setting, isRetailer, taxes.length > 0, lines);
  // Up to nine columns keep the full size. Beyond that the text shrinks in proportion: twelve
  // columns give 0.93 * 9 / 12, which is written as 0.70em.
  const size = columns.length <= ROOMY_COLUMNS ? 1 : (0.93 * ROOMY_COLUMNS) / columns.length;
  // Head and body share this builder, so their cells have the same order and alignment. The
  // content goes into the cell as it is, which means that head and cell of a column have to give
  // finished HTML.
  const row = (tag: string, content: (column: (typeof columns)[number]) => string | number) =>
    `<tr>${columns.map((column) => `<${tag}${column.isText ? '' : ' class="n"'}>${content(column)}</${tag}>`).join('')}</tr>`;
  return `<table class="lines" style="font-size:${size.toFixed(2)}em"><thead>${row('th', ({ head }) => head)}</thead><tbody>
${lines.map((line, index) => row('td', ({ cell }) => cell(line, index))).join('\n')}
</tbody></table>`;
}

/** Beside the totals, where it takes no line of the table from the sheet. Its text keeps the two codes apart for a scanner. */
const registrationOf = ({ registration }: InvoiceData) =>
  registration
    ? `<div class="shop irn"><div><b>e-Invoice</b>${facts([
        ['IRN: ', registration.irn],
        ['Ack No: ', registration.number],
        ['Ack Date: ', registration.date],
      ])}</div>${picture(registration.code, 'width:9em')}</div>`
    : '';

function codesOf(invoice: InvoiceData) {
  const { setting, business, paymentCode } = invoice;
  const { holder, account, ifsc, name } = business.bank;
  // The setting alone is not enough: without an account number there is no block, even if a bank
  // or holder is known.
  const bank =
    setting.invoice_show_bank_det && account
      ? `<div><b>Bank Details</b>${facts([
          ['', name],
          ['A/c No: ', account],
          ['IFSC: ', ifsc],
          ['Name: ', holder],
        ])}</div>`
      : '';
  const code = paymentCode ? `<div>${picture(paymentCode, 'width:7.5em;display:block')}Scan to Pay</div>` : '';
  const codes = code + bank + registrationOf(invoice);
  // With none of the three blocks the empty text is returned, so that no empty box takes up a
  // margin on the sheet.
  return codes && `<div class="pay">${codes}</div>`;
}

/** Two columns: neither waits for the longer one, as it did where the signature stood below both. */
function endOf(invoice: InvoiceData) {
  const { setting, business, billedBy } = invoice;
  const signature = setting.invoice_signature_url;
  // The third entry of a total decides on bold type for both of its cells.
  const sums = totals(invoice).map((total) => {
    const [open, close] = total[2] ? ['<b>', '</b>'] : ['', ''];
    return `<tr><td>${open}${escaped(total[0])}${close}</td><td class="n">${open}${totalText(total)}${close}</td></tr>`;
  });
  // The words are made from the amount without its sign. If returns outweigh the goods, the minus
  // is seen in the totals alone.
  return `<div class="end"><div>Amount in words:<br><b>${escaped(inWords(Math.abs(invoice.payable)))} Rupees Only</b>
${codesOf(invoice)}<div class="notes">${remarksOf(invoice).map(escaped).join('<br>')}${facts([
    ['Billed by: ', setting.invoice_show_business_user && billedBy],
    ['Order online: ', !setting.invoice_remove_online_store_link && business.storeUrl],
  ])}${setting.invoice_show_branding ? '<small>Billed with Orvanta</small>' : ''}</div></div>
<div class="sign"><table class="sum"><tbody>${sums.join('')}</tbody></table>For ${escaped(business.name)}
<div class="box">${signature ? picture(signature, 'max-width:12em;max-height:4em') : ''}</div>Authorised Signatory</div></div>`;
}

/** The invoice as a page for paper. On a screen one copy is enough. */
export function invoicePage(invoice: InvoiceData, size: PageSize) {
  const { setting, isRetailer } = invoice;
  const theme = setting.invoice_theme_color;
  // Only a retailer's A4 stands upright. A distributor's A4 and both smaller sizes lie on their
  // side, as SHEETS says.
  const isUpright = size === 'a4' && isRetailer;
  // Built once and repeated at the end by the number of copies; a 0 there leaves the body empty.
  // In print each further copy starts a new sheet, and on a screen the style hides all but the
  // first.
  const copy = `<section>${headOf(invoice)}${tableOf(invoice)}${endOf(invoice)}</section>`;
  return `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escaped(invoice.number)}</title><style>
@page { size: ${isUpright ? 'a4 portrait' : SHEETS[size]}; margin: ${size === 'a6' ? 5 : 8}mm }
body { font: min(${TEXT_SIZES[size]}px, 2.3vw)/1.45 Poppins, Roboto, "Noto Sans", Arial, sans-serif; color: #212121; margin: 16px }
h1 { font-size: 1.5em; line-height: 1.3; margin: 0 } h2 { font-size: 1.25em; margin: 0 }
.two { display: flex; justify-content: space-between; gap: 16px; padding: .8em 0; border-bottom: 1px solid #999 }
.two > :last-child { text-align: right; white-space: nowrap } .shop { display: flex; gap: 12px; align-items: flex-start }
.left > :last-child { text-align: left; white-space: normal; min-width: 45% }
table { border-collapse: collapse; width: 100%; margin: .8em 0 } thead { background: #eee }
.lines td, .lines th { border: 1px solid #999; padding: .4em .35em; text-align: left } small { color: #555 }
.n, .lines .n { text-align: right } .n { white-space: nowrap } .lines .n { white-space: normal } .end .sum { width: auto; margin: 0 0 .5em auto; text-align: left }
.sum td { padding: 0 0 0 1.2em; white-space: nowrap } .end { display: flex; justify-content: space-between; gap: 24px }
/* The totals are always whole; the name below them gives way to what stands beside it. */
.sign { flex-shrink: 99; text-align: right } .box { min-height: 3em }
.pay { display: flex; flex-wrap: wrap; gap: 16px } .pay, .notes { margin-top: 1em }
.irn { flex: 1 1 25em; overflow-wrap: anywhere }
tr, .end { break-inside: avoid } section + section { break-before: page } @media screen { section + section { display: none } }
/* An ordinary bill has room on one sheet. */
@media print { body { margin: 0; line-height: 1.3 } .two { padding: .4em 0 } table { margin: .5em 0 } .lines td, .lines th { padding: .2em .35em } .pay, .notes { margin-top: .5em } }
${theme ? `h1, h2 { color: ${theme} } thead { border-bottom: 3px solid ${theme} } .two { border-color: ${theme} }` : ''}
</style></head><body>${copy.repeat(setting.invoice_print_copies)}</body></html>`;
}

/** The receipt line by line, for a printer of so many characters. */
export function receiptText(invoice: InvoiceData, { invoice_thermal_paper_width_mm }: ReceiptSetting) {
  const { setting, business, customer, registration } = invoice;
  // A paper width that the table does not know is treated as one of 42 characters.
  const width = receiptWidths[invoice_thermal_paper_width_mm] ?? 42;
  // A text of 20 characters on a width of 42 gets 11 spaces before it. One longer than the line
  // gets none; without the lower bound the repeat would throw.
  const centred = (text: string) => ' '.repeat(Math.max(0, Math.floor((width - text.length) / 2))) + text;
  /** Long texts go on in the next line, between two words. */
  const wrapped = (text: string) => text.match(new RegExp(`\\S.{0,${width - 1}}(?=\\s|$)|\\S{${width}}`, 'g')) ?? [];
  // Fills the line exactly and keeps at least one space between the two sides by cutting the left
  // one. With 42 characters and an amount of 8, the left text may have 33 and is padded to 34. The
  // amount is never cut.
  const spread = (left: string, right: string) => left.slice(0, width - right.length - 1).padEnd(width - right.length) + right;
  const rule = '-'.repeat(width);
  // Without a number this is the empty text, in which wrapped finds nothing to match. So a missing
  // value leaves no blank line, and the same holds for an empty tax note or supply.
  const gstinOf = ({ gstin }: { gstin: string | null }) => (gstin ? `GSTIN: ${gstin}` : '');
  const isNamed = !invoice.isRetailer || setting.invoice_show_customer_name;
  // Each entry is one printed line. Longer texts go through wrapped and pairs through spread, to
  // stay within the width of the paper.
  return [
    ...[business.name, business.address, setting.invoice_contact_number, gstinOf(business), business.taxNote]
      .flatMap(wrapped)
      .map(centred),
    rule,
    centred(invoice.title),
    spread(invoice.number, dayText(invoice.date)),
    ...(isNamed ? wrapped(customer.name) : []),
    // A tax invoice between businesses has to name it; a till's receipt is kept short.
    ...(invoice.isRetailer ? [] : wrapped(customer.address)),
    ...wrapped(gstinOf(customer)),
    ...wrapped(customer.supply),
    ...(registration ? [`IRN: ${registration.irn}`, `Ack No: ${registration.number}`].flatMap(wrapped) : []),
    rule,
    ...invoice.lines.flatMap((line) => {
      // The price before discounts. A distributor's discount is printed as a line of its own below
      // it.
      const price = line.packs * line.sale_transaction_rate;
      // A retailer's rate includes the discount.
      const discounts = invoice.isRetailer
        ? []
        : [line.sale_scheme_percent ?? 0, line.sale_transaction_item_discount].filter(Boolean);
      // Counted in packs, the rate is named only if no loose units were sold, as packs times rate
      // would not explain the price then. Counted in units, the rate is divided by the pack: 50
      // for a pack of 10 is printed as 5 for each unit.
      const sold = setting.invoice_ret_is_qty_in_packs
        ? soldText(line) + (line.qty_units > 0 ? '' : ` x ${grouped(line.sale_transaction_rate)}`)
        : `${inUnits(line.packs, line)} x ${grouped(line.sale_transaction_rate / line.batch_primary_pack)}`;
      // One to several lines for a product: its name, then quantity and price, then free goods and
      // discounts if there are any. The discount's amount is what lies between price and taxable
      // value: 100 and 90 give -10, however many percentages are named.
      return [
        ...wrapped(line.medicine_name),
        spread(`  ${sold}`, grouped(price)),
        ...(line.freePacks > 0
          ? [`  and ${setting.invoice_ret_is_qty_in_packs ? line.freePacks : inUnits(line.freePacks, line)} free`]
          : []),
        ...(discounts.length > 0
          ? [spread(`  less ${discounts.map(percentText).join(', ')}`, `-${grouped(price - line.taxable)}`)]
          : []),
      ];
    }),
    rule,
    // Receipt printers know no rupee sign.
    ...totals(invoice).map((total) => spread(total[0], totalText(total).replace('₹', 'Rs '))),
    rule,
    ...remarksOf(invoice).flatMap(wrapped).map(centred),
    centred('Thank you'),
  ].join('\n');
}

/** What the printer gets: all copies, each with some paper to tear it off. */
export function receiptJob(receipt: string, setting: ReceiptSetting) {
  const { invoice_thermal_receipt_copies, invoice_thermal_extra_lines_at_print_end } = setting;
  // "<" begins a command, and nothing here gives one. Its substitute looks the same.
  const text = receipt.replaceAll('<', '‹');
  // The receipt does not end with a line break, so the first one finishes its last line and the
  // others feed paper: 3 extra lines make 4 breaks. They stand inside the repeated text, so that
  // each copy gets them.
  return (text + '\n'.repeat(1 + invoice_thermal_extra_lines_at_print_end)).repeat(invoice_thermal_receipt_copies);
}

/** The same receipt to look at. */
export const receiptPage = (invoice: InvoiceData, receipt: string) => `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escaped(invoice.number)}</title>
<style>@page { size: 80mm auto; margin: 4mm } body { margin: 16px auto; width: fit-content }
pre { font: min(13px, 3.4vw)/1.5 "Roboto Mono", Menlo, monospace; margin: 0 }</style></head>
<body><pre>${escaped(receipt)}</pre>${invoice.registration ? picture(invoice.registration.code, 'width:9em') : ''}</body></html>`;
