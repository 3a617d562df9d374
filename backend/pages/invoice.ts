import { dayText, escaped, expiryText, grouped, inWords } from './html.ts';

export type InvoiceLine = {
  medicine_name: string;
  batch_no: string;
  batch_expiry_date: string;
  quantity: string;
  batch_mrp: number;
  sale_transaction_rate: number;
  batch_gst_rate: number;
  /** As billed: a retailer's with GST, a distributor's before it. */
  amount: number;
};
export type InvoiceData = {
  business: { name: string; address: string; phone: string; gstin: string | null; licence: string };
  customer: { name: string; phone: string; gstin: string | null };
  patient?: string;
  doctor?: string;
  title: string;
  number: string;
  date: string;
  dueDate: string | null;
  lines: InvoiceLine[];
  taxable: number;
  gst: number;
  isIgst: boolean;
  adjustment: number;
  charge: { name: string; amount: number };
  payable: number;
  paid: number;
  balance: number;
  remarks: string;
};

type PageSize = 'a4' | 'a5' | 'a6';
const TEXT_SIZES: Record<PageSize, number> = { a4: 12, a5: 10, a6: 8 };

const cells = (tag: string, values: (string | number)[], fromRight: number) =>
  values.map((value, index) => `<${tag}${index >= fromRight ? ' class="n"' : ''}>${escaped(value)}</${tag}>`).join('');

const roundOff = ({ taxable, gst, adjustment, charge, payable }: InvoiceData) =>
  Math.round((payable - (taxable + gst - adjustment + charge.amount)) * 100) / 100;

function totals(invoice: InvoiceData): [label: string, amount: string, isStrong?: boolean][] {
  const { taxable, gst, isIgst, adjustment, charge, payable, paid, balance } = invoice;
  const half = Math.round(gst * 50) / 100;
  const rows: [string, number, boolean?][] = [
    ['Taxable', taxable],
    ...(isIgst ? [['IGST', gst] as [string, number]] : ([['CGST', gst - half], ['SGST', half]] as [string, number][])),
    ...(adjustment ? [['Sale Return', -adjustment] as [string, number]] : []),
    ...(charge.amount ? [[charge.name || 'Charge', charge.amount] as [string, number]] : []),
    ['Round Off', roundOff(invoice)],
    ['Payable', payable, true],
    ['Paid', paid],
    ['Balance', balance, true],
  ];
  return rows.map(([label, amount, isStrong]) => [label, (isStrong ? '₹' : '') + grouped(amount), isStrong]);
}

/** The invoice as a page for paper. */
export function invoicePage(invoice: InvoiceData, size: PageSize) {
  const { business, customer } = invoice;
  const isWide = size !== 'a6';
  const heads = ['#', 'Product', 'Batch', 'Exp', 'Qty', ...(isWide ? ['MRP'] : []), 'Rate', 'GST', 'Amount'];
  const rows = invoice.lines.map((line, index) =>
    cells(
      'td',
      [
        index + 1, line.medicine_name, line.batch_no, expiryText(line.batch_expiry_date), line.quantity,
        ...(isWide ? [grouped(line.batch_mrp)] : []), grouped(line.sale_transaction_rate), `${line.batch_gst_rate}%`,
        grouped(line.amount),
      ],
      3,
    ),
  );
  const facts = (pairs: [string, string | null | undefined][]) =>
    pairs.map(([label, value]) => (value ? `<div>${label}${escaped(value)}</div>` : '')).join('');
  return `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escaped(invoice.number)}</title><style>
@page { size: ${size} ${size === 'a4' ? 'portrait' : 'landscape'}; margin: 8mm }
body { font: min(${TEXT_SIZES[size]}px, 2.3vw)/1.45 Poppins, Roboto, "Noto Sans", Arial, sans-serif; color: #212121; margin: 16px }
h1 { font-size: 1.5em; line-height: 1.3; margin: 0 } h2 { font-size: 1.25em; margin: 0 }
.two { display: flex; justify-content: space-between; gap: 16px; padding: .8em 0; border-bottom: 1px solid #999 }
.two > :last-child { text-align: right; white-space: nowrap }
.left > :last-child { text-align: left; white-space: normal; min-width: 45% }
table { border-collapse: collapse; width: 100%; margin: .8em 0 } thead { background: #eee }
.lines td, .lines th { border: 1px solid #999; padding: .4em .35em; text-align: left }
.n, .lines .n { text-align: right; white-space: nowrap } .sum { width: auto; margin: 0 0 0 auto }
.sum td { padding: 0 0 0 1.2em; white-space: nowrap } .end { display: flex; justify-content: space-between; gap: 24px; margin-top: 2em }
</style></head><body>
<div class="two"><div><h1>${escaped(business.name)}</h1>${facts([
    ['', business.address], ['Phone: ', business.phone], ['GSTIN: ', business.gstin], ['D.L. No: ', business.licence],
  ])}</div><div><h2>${escaped(invoice.title)}</h2><div>No: <b>${escaped(invoice.number)}</b></div>
<div>Date: <b>${dayText(invoice.date)}</b></div>${invoice.dueDate ? `<div>Due Date: ${dayText(invoice.dueDate)}</div>` : ''}</div></div>
<div class="two left"><div><div>Bill To</div><b>${escaped(customer.name)}</b>${facts([
    ['Phone: ', customer.phone], ['GSTIN: ', customer.gstin],
  ])}</div><div>${facts([['Patient: ', invoice.patient], ['Doctor: ', invoice.doctor]])}</div></div>
<table class="lines"><thead><tr>${cells('th', heads, 3)}</tr></thead><tbody>
${rows.map((row) => `<tr>${row}</tr>`).join('\n')}
</tbody></table>
<div style="display:flex;justify-content:space-between;gap:16px"><div>Amount in words:<br><b>${escaped(inWords(Math.abs(invoice.payable)))} Rupees Only</b></div>
<table class="sum"><tbody>${totals(invoice)
    .map(([label, amount, isStrong]) => {
      const [open, close] = isStrong ? ['<b>', '</b>'] : ['', ''];
      return `<tr><td>${open}${escaped(label)}${close}</td><td class="n">${open}${amount}${close}</td></tr>`;
    })
    .join('')}</tbody></table></div>
<div class="end"><div>${escaped(invoice.remarks).replaceAll('\n', '<br>')}</div>
<div style="text-align:right">For ${escaped(business.name)}<br><br><br>Authorised Signatory</div></div>
</body></html>`;
}

const WIDTH = 42;
const centred = (text: string) => ' '.repeat(Math.max(0, Math.floor((WIDTH - text.length) / 2))) + text;
/** Long texts go on in the next line, between two words. */
const wrapped = (text: string) => text.match(new RegExp(`\\S.{0,${WIDTH - 1}}(?=\\s|$)|\\S{${WIDTH}}`, 'g')) ?? [];
const spread = (left: string, right: string) =>
  left.slice(0, WIDTH - right.length - 1).padEnd(WIDTH - right.length) + right;

/** The receipt line by line, for a printer of 42 characters. */
export function receiptText(invoice: InvoiceData) {
  const rule = '-'.repeat(WIDTH);
  return [
    ...[invoice.business.name, invoice.business.address, invoice.business.phone].flatMap(wrapped).map(centred),
    rule,
    spread(invoice.number, dayText(invoice.date)),
    invoice.customer.name,
    rule,
    ...invoice.lines.flatMap((line) => [
      line.medicine_name.slice(0, WIDTH),
      spread(`  ${line.quantity} x ${grouped(line.sale_transaction_rate)}`, grouped(line.amount)),
    ]),
    rule,
    // Receipt printers know no rupee sign.
    ...totals(invoice).map(([label, amount]) => spread(label, amount.replace('₹', 'Rs '))),
    rule,
    centred('Thank you'),
  ].join('\n');
}

/** The same receipt to look at. */
export const receiptPage = (invoice: InvoiceData) => `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escaped(invoice.number)}</title>
<style>@page { size: 80mm auto; margin: 4mm } body { margin: 16px auto; width: fit-content }
pre { font: min(13px, 3.4vw)/1.5 "Roboto Mono", Menlo, monospace; margin: 0 }</style></head>
<body><pre>${escaped(receiptText(invoice))}</pre></body></html>`;
