import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

/** What the columns of distributors' files are called, in small letters without blanks and signs. */
const COLUMNS = {
  csv_medicine_name: ['itemname', 'item', 'productname', 'product', 'medicine', 'medicinename', 'description', 'particulars'],
  batch_no: ['batch', 'batchno', 'batchnumber'],
  batch_expiry_date: ['expiry', 'exp', 'expdate', 'expirydate'],
  batch_mrp: ['mrp'],
  purchase_transaction_rate: ['rate', 'purchaserate', 'price'],
  purchase_transaction_quantity: ['qty', 'quantity', 'billedqty'],
  purchase_transaction_free_quantity: ['free', 'freeqty', 'fqty'],
  purchase_transaction_item_discount: ['disc', 'discount', 'discpercent', 'discountpercent'],
  purchase_transaction_scheme: ['scheme', 'schemepercent'],
  batch_gst_rate: ['gst', 'gstpercent', 'gstrate', 'tax', 'taxpercent'],
  batch_price_to_retailer: ['ptr', 'pricetoretailer'],
  batch_primary_pack: ['pack', 'unitsperpack', 'packing'],
  hsn_code: ['hsn', 'hsncode'],
  invoice_no: ['invoiceno', 'invoicenumber', 'billno'],
  invoice_date: ['invoicedate', 'billdate'],
};
/** The heading row of the sample distributor whose files are known from the beginning. */
export const SAMPLE_HEADING = 'Item Name,Pack,Batch No,Expiry,MRP,Rate,Qty,Free,Disc %,GST %,HSN Code,Invoice No,Invoice Date';
type Column = keyof typeof COLUMNS;
const TEXTS: Column[] = ['csv_medicine_name', 'batch_no', 'batch_expiry_date', 'hsn_code', 'invoice_no', 'invoice_date'];

const columnNamed = (heading: string): Column | undefined => {
  const plain = heading
    .toLowerCase()
    .replace(/%/g, 'percent')
    .replace(/[^a-z]/g, '');
  return (Object.keys(COLUMNS) as Column[]).find((column) => COLUMNS[column].includes(plain));
};

/** The cells of each row; a quoted one may hold commas, quotes and line ends. */
export function cellsOf(text: string): string[][] {
  const rows: string[][] = [[]];
  const cell = /("(?:[^"]|"")*"|[^",\r\n]*)(,|\r?\n|$)/y;
  while (cell.lastIndex < text.length) {
    const match = cell.exec(text);
    if (!match) throw new Refusal('This file cannot be read. Please upload a CSV file');
    const [, content, end] = match;
    rows.at(-1)!.push((content.startsWith('"') ? content.slice(1, -1).replace(/""/g, '"') : content).trim());
    if (end !== ',' && cell.lastIndex < text.length) rows.push([]);
  }
  return rows.filter((cells) => cells.some((content) => content !== ''));
}

const PATTERNS: [RegExp, string][] = [
  [/^\d{4}-\d\d-\d\d$/, 'YYYY-MM-DD'],
  [/^\d\d?([/.-])\d\d?\1\d{4}$/, 'DD/MM/YYYY'],
  [/^\d\d?([/.-])\d\d?\1\d\d$/, 'DD/MM/YY'],
  [/^\d\d?([/.-])[a-z]{3}\1\d{4}$/i, 'DD/MMM/YYYY'],
  [/^\d\d?([/.-])\d{4}$/, 'MM/YYYY'],
  [/^\d\d?([/.-])\d\d$/, 'MM/YY'],
  [/^[a-z]{3}([/.-])\d\d$/i, 'MMM/YY'],
  [/^[a-z]{3}([/.-])\d{4}$/i, 'MMM/YYYY'],
];

/** How a printed date is to be read; null for one that is no date. */
export function patternOf(date: string) {
  const found = PATTERNS.find(([shape]) => shape.test(date));
  return found ? found[1].replaceAll('/', found[0].exec(date)?.[1] ?? '/') : null;
}

/** "10", "1x10", "10'S", "10 TAB", "5x2ML": how many there are, then perhaps what they are, or how much each one holds. */
const PACK =
  /^(?:(\d+) ?[x*×] ?)?(\d+)(?:\.0+)? ?(?:(ml|l|gm?|kg)|['’]?s|(?:tab(?:let)?|cap(?:sule)?|unit|pc|no|vial|amp|tube|bottle)s?)?\.?$/i;

/** The units of a pack as printed; 0 where that does not say it, so that somebody fills it in. */
export function unitsOf(pack: string) {
  const [, outer = 1, inner = 0, measure] = PACK.exec(pack) ?? [];
  const counts = [Number(outer), measure ? 1 : Number(inner)];
  // Of "10x10" nobody knows whether the strip is billed or the box.
  return counts.includes(1) ? counts[0] * counts[1] : 0;
}

const decode = (base64: string) => {
  const text = Buffer.from(base64, 'base64')
    .toString('utf8')
    .replace(/^\uFEFF/, '');
  if (text.includes('\0')) throw new Refusal('This file cannot be read. Please upload a CSV file');
  return text;
};

function figureOf(column: Column, content: string) {
  if (column === 'batch_primary_pack') return unitsOf(content);
  const figure = Number(content.replace(/[,%₹\s]/g, ''));
  return Number.isNaN(figure) ? null : figure;
}

type Method = { purchase_csv_import_method_id: number };

export const learnHeading = (records: Records, business_id: number, distributor_id: number, heading: string) =>
  records.insert('purchase_csv_import_methods', { business_id, distributor_id, heading: heading.toLowerCase() });

/** Reads a distributor's file by its heading row. A heading row that is new to him is learnt, for the next upload. */
export function readCsvBill(records: Records, business_id: number, distributor_id: number, base64: string) {
  const [headings, ...rows] = cellsOf(decode(base64));
  const columns = (headings ?? []).map(columnNamed);
  if (!columns.includes('csv_medicine_name')) throw new Refusal('No column with product names was found in this file');
  const heading = headings.join();
  const method = records.row<Method>(
    'SELECT * FROM purchase_csv_import_methods WHERE business_id = ? AND distributor_id = ? AND heading = ?',
    business_id,
    distributor_id,
    heading.toLowerCase(),
  );
  if (!method) {
    learnHeading(records, business_id, distributor_id, heading);
    return { is_auto_mapping_successful: false };
  }

  const named = rows.map((cells) => {
    const read: Partial<Record<Column, string | number | null>> = {};
    columns.forEach((column, place) => {
      if (!column) return;
      const content = cells[place] ?? '';
      read[column] = TEXTS.includes(column) ? content : content === '' ? null : figureOf(column, content);
    });
    return read;
  });
  const products = named
    .filter(({ csv_medicine_name }) => csv_medicine_name)
    .map(({ invoice_no: _no, invoice_date: _date, ...product }) => {
      const hsn = records.row<{ hsn_code_id: number; hsn_gst_rate: number }>(
        'SELECT * FROM hsn_codes WHERE hsn_code = ?',
        product.hsn_code as string | undefined,
      );
      return {
        ...product,
        batch_expiry_date_format: patternOf(String(product.batch_expiry_date ?? '')),
        batch_gst_rate: product.batch_gst_rate ?? hsn?.hsn_gst_rate ?? null,
        hsn_code_id: hsn?.hsn_code_id ?? null,
      };
    });
  if (products.length === 0) throw new Refusal('No products were found in this file');
  const { invoice_no = '', invoice_date = '' } = named[0];
  return {
    is_auto_mapping_successful: true,
    purchase_csv_import_method_id: method.purchase_csv_import_method_id,
    products,
    invoice_no,
    invoice_date,
    invoice_date_format: patternOf(String(invoice_date)),
  };
}
