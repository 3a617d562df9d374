import { balanceOf, dueOf, enter, isExpired, takeBack, today, toPaise, toRupees, type Entry } from '../books.ts';
import {
  amount,
  boolean,
  calendarDate,
  emptyOr,
  list,
  nullable,
  number,
  readFields,
  readGiven,
  record,
  text,
  wholeNumber,
  type Read,
} from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal, refuseDoubts } from '../reply.ts';
import { amountOf, rounded, saleAmount, saleProfit, saleProfits, saleWorths, taxesOf } from './billAmounts.ts';
import { billedNow, findCustomer } from './customers.ts';
import { doctorOf } from './doctors.ts';
import { partyDoubts, reratedGoods, standingOfShop, type TaxedGoods } from './gstStatus.ts';
import { settleNotes } from './notes.ts';
import { takeNumber, type SeriesKey } from './numbers.ts';
import { refuseStranger } from './patients.ts';
import {
  challanDoubts,
  deleteBillPayments,
  paymentFields,
  refuseWhilePaid,
  refuseWhileReturned,
  saveBillPayments,
  type Writer,
} from './payments.ts';
import { findPrescriptionOf } from './prescriptions.ts';
import { isRetailShop, isSchemeFollowing, showsSoldOut } from './shop.ts';
import { clockTime, rupees } from './wholes.ts';

const CARD_TERMINAL = 4;

const lineFields = {
  batch_id: wholeNumber,
  qty_packs: amount,
  qty_units: amount,
  sale_transaction_quantity: amount,
  sale_transaction_free_quantity: amount,
  sale_transaction_rate: amount,
  sale_transaction_item_discount: amount,
  sale_scheme_quantity: emptyOr(number),
  sale_scheme_free_quantity: emptyOr(number),
  sale_scheme_percent: emptyOr(number),
};

/** The figures of its batch with which a line is billed. The batch can be corrected later; its bills stay as they are. */
const figureFields = {
  batch_mrp: number,
  batch_gst_rate: number,
  hsn_code_id: wholeNumber,
  batch_primary_pack: wholeNumber,
  batch_net_purchase_rate: number,
  purchase_with_gst: boolean,
};
type Figures = Read<typeof figureFields>;
const FIGURES = Object.keys(figureFields) as (keyof Figures)[];
const sentFields = { ...figureFields, sale_line_id: wholeNumber };
type Sent = Partial<Read<typeof sentFields>>;

function readLine(value: unknown) {
  const line = record(value);
  return { ...readFields(lineFields, line), sent: readGiven<number | boolean>(sentFields, line) as Sent };
}

export const saleFields = {
  sale_id: nullable(wholeNumber),
  customer_id: wholeNumber,
  patient_id: nullable(wholeNumber),
  doctor_id: nullable(wholeNumber),
  // An empty list stands for none.
  record_id: (value: unknown) => (Array.isArray(value) && value.length === 0 ? null : nullable(wholeNumber)(value)),
  sale_is_challan: nullable(boolean),
  sale_with_gst: nullable(boolean),
  sale_invoice_date: nullable(calendarDate),
  sale_due_date: nullable(calendarDate),
  sale_bill_discount: emptyOr(number),
  sale_invoice_amount: number,
  sale_return_adjustment_amount: amount,
  custom_charge: amount,
  custom_charge_id: nullable(wholeNumber),
  custom_charge_name: nullable(text),
  products_sold: list(readLine),
  return_adjustments: list((row) => readFields({ sale_return_id: wholeNumber, amount_settled: amount }, record(row))),
  payments: list((payment) => readFields(paymentFields, record(payment))),
  overwrite_warning: nullable(boolean),
};
export type SaleRequest = Read<typeof saleFields>;

type Scheme = Record<'sale_scheme_quantity' | 'sale_scheme_free_quantity', number | null>;
type Batch = Figures & Scheme & { batch_id: number; batch_expiry_date: string; batch_no: string; medicine_name: string };
type BilledLine = {
  line: Read<typeof lineFields> & Figures;
  batch: Batch;
  /** Only says how many packs come free, and leaves price and profit of the line alone. */
  followingScheme?: Scheme;
};

/** Whole rupees; half a rupee goes to the even one, as on the phone. */
export function toWholeRupees(amount: number) {
  const paise = toPaise(amount);
  const whole = Math.floor(paise / 100);
  const rest = paise - whole * 100;
  return rest === 50 ? whole + Math.abs(whole % 2) : whole + (rest > 50 ? 1 : 0);
}

/** What is left to pay of a bill. A charge below 0 takes something off. */
export function payableOf(amount: number, adjustment: number, charge: number) {
  const payable = toWholeRupees(amount - adjustment + charge);
  if (payable < 0) throw new Refusal('The bill comes to less than ₹0. Please lower what is taken off');
  return payable;
}

/** A sale of a day to come is missing until then, though its money is there. A purchase would count as the latest, with its prices. */
export const doubtsOfDay = (day: string | null, name = 'Invoice Date') => ((day ?? '') > today() ? [`${name} is in Future`] : []);

/** The packs that a line takes from the shelf, with loose units as a fraction. */
const packsOf = ({ line }: BilledLine, isRetailer: boolean) =>
  isRetailer
    ? (line.qty_packs * line.batch_primary_pack + line.qty_units) / line.batch_primary_pack
    : line.sale_transaction_quantity + line.sale_transaction_free_quantity;

const nameOf = ({ medicine_name, batch_no }: Batch) => `${medicine_name} (batch ${batch_no})`;

/** What its user may not see, the phone leaves out. */
const agrees = (sent: Partial<Figures>, figures: Figures) =>
  FIGURES.every((name) => sent[name] === undefined || sent[name] === figures[name]);

/** What a line shows of its batch is not booked otherwise without a word. Costs are not shown, and those of today hold. */
const SHOWN = ['batch_mrp', 'batch_gst_rate', 'hsn_code_id', 'batch_primary_pack'] as const;

function refuseCorrected(sent: Partial<Figures>[], billed: BilledLine[]) {
  const corrected = billed.filter(({ line }, index) =>
    SHOWN.some((name) => sent[index][name] !== undefined && sent[index][name] !== line[name]),
  );
  const names = Array.from(new Set(corrected.map(({ batch }) => nameOf(batch))));
  if (names.length === 0) return;
  if (names.length === 1) throw new Refusal(`${names[0]} was corrected meanwhile. Please check the amount, and save again`);
  const reason = 'These were corrected meanwhile. Please check the amount, and save again';
  throw new Refusal(reason, 500, { warnings: [reason, ...names].map((warning) => ({ warning })) });
}

/**
 * The lines of `sale_id` keep their figures and schemes. Where the user has taken the batch anew, the phone sends the figures
 * of today, and where he changed the loose units of an old line, the pack size of today: they are parts of such a pack.
 */
function readLines(records: Records, business_id: number, lines: SaleRequest['products_sold'], sale_id?: number): BilledLine[] {
  if (lines.length === 0) throw new Refusal('products_sold must hold a product');
  const saved = records.rows<Figures & Scheme & { batch_id: number; sale_line_id: number; sale_scheme_percent: number | null }>(
    'SELECT * FROM sale_lines WHERE sale_id = ? ORDER BY sale_line_id',
    sale_id,
  );
  const batches = records.rows<Batch>(
    `SELECT b.*, medicine_name, sale_scheme_qty AS sale_scheme_quantity, sale_scheme_free_qty AS sale_scheme_free_quantity
     FROM json_each(?) CROSS JOIN batch_details b ON batch_id = value CROSS JOIN medicines USING (medicine_id)
     WHERE business_id = ?`,
    JSON.stringify(lines.map(({ batch_id }) => batch_id)),
    business_id,
  );
  const byId = new Map(batches.map((batch) => [batch.batch_id, batch]));
  const follows = isSchemeFollowing(records, business_id);
  return lines.map(({ sent, ...line }) => {
    const batch = byId.get(line.batch_id);
    if (!batch) throw new Refusal('batch_id must be a batch of this business');
    const quantities = [line.qty_packs, line.qty_units, line.sale_transaction_quantity, line.sale_transaction_free_quantity];
    if (quantities.some((quantity) => quantity < 0)) throw new Refusal('Quantities must not be less than 0');
    const own = saved.filter(({ batch_id }) => batch_id === line.batch_id);
    const resized = own.map((old) => ({ ...old, batch_primary_pack: batch.batch_primary_pack }));
    const billed = [...own, ...resized].find((old) => agrees(sent, old)) ?? batch;
    const figures = Object.fromEntries(FIGURES.map((name) => [name, billed[name]])) as Figures;
    const old = own.find(({ sale_line_id, sale_scheme_percent }) => sale_line_id === sent.sale_line_id && !sale_scheme_percent);
    const schemeOfToday = follows && batch.sale_scheme_free_quantity ? batch : undefined;
    const followingScheme = line.sale_scheme_percent ? undefined : (old ?? schemeOfToday);
    return { line: { ...line, ...figures }, batch, followingScheme };
  });
}

/** The series from which a sale takes its number. */
function seriesOf({ isChallan, withGst }: { isChallan: boolean; withGst: boolean }, isRetailer: boolean): SeriesKey {
  if (isChallan) return 'challan';
  return withGst || isRetailer ? 'sales' : 'non_gst_sale';
}

type People = Pick<SaleRequest, 'customer_id' | 'patient_id' | 'doctor_id' | 'record_id'>;
type Buyer = Record<'buyer_gstin' | 'buyer_state', string | null>;
export type SavedSale = People &
  Buyer & {
    business_id: number;
    sale_id: number;
    series: string;
    sale_invoice_no: string;
    sale_with_gst: boolean;
    seller_gstin: string | null;
    gst_status: string;
    names_gst: boolean;
    sale_igst_applicable: boolean;
    place_of_supply: string;
    e_invoice_status_code: number | null;
    sale_is_challan: boolean;
    custom_charge: number | null;
    goods: TaxedGoods[];
  };

export function findSale(records: Records, business_id: number, sale_id: number | null): SavedSale {
  const sale = records.row<Omit<SavedSale, 'goods'>>(
    'SELECT * FROM sales WHERE sale_id = ? AND business_id = ?',
    sale_id,
    business_id,
  );
  if (!sale) throw new Refusal('This sale does not exist any more');
  const goods = records.rows<TaxedGoods>(
    `SELECT stock_id, medicine_name, l.batch_gst_rate
     FROM sale_lines l JOIN batches USING (batch_id) JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id)
     WHERE sale_id = ? AND taxable > 0`,
    sale_id,
  );
  return { ...sale, goods };
}

/**
 * Whom the tax office is told of: the customer as he is now. A registered invoice keeps its buyer, and who was deleted since
 * stays on his bills as he was.
 */
export function buyerOf(records: Records, customer_id: number, existing?: SavedSale): Buyer {
  const own = existing?.customer_id === customer_id ? existing : undefined;
  const isKept = own?.e_invoice_status_code === 1;
  const customer = records.row<Buyer>(
    `SELECT customer_gstin AS buyer_gstin, state_of(customer_gstin, customer_state) AS buyer_state
     FROM customers WHERE customer_id = ?`,
    customer_id,
  );
  const { buyer_gstin = null, buyer_state = null } = (isKept ? own : (customer ?? own)) ?? {};
  return { buyer_gstin, buyer_state };
}

type Billed = Pick<SavedSale, 'buyer_gstin' | 'sale_with_gst' | 'sale_is_challan'>;

/** How a sale stands with the tax office. */
export function taxStandingOf(records: Records, business_id: number, sale: Billed, existing?: SavedSale) {
  const { gst_status, seller_gstin } = existing ?? standingOfShop(records, business_id);
  const needsEInvoice =
    sale.buyer_gstin &&
    gst_status === 'regular' &&
    sale.sale_with_gst &&
    !sale.sale_is_challan &&
    !isRetailShop(records, business_id);
  return {
    gst_status,
    seller_gstin,
    e_invoice_status_code:
      existing?.e_invoice_status_code === 1 ? 1 : needsEInvoice ? (existing?.e_invoice_status_code ?? 3) : null,
  };
}

/** The month of the bill can have been told to the tax office long ago, before its customer or its goods were corrected. */
export function taxDoubts(records: Records, before: SavedSale) {
  const now = findSale(records, before.business_id, before.sale_id);
  if (now.gst_status !== 'regular' || before.sale_is_challan) return [];
  const namesGst = before.names_gst && now.names_gst;
  const buyers = [before, now].map((sale) => [namesGst && sale.sale_igst_applicable, sale.buyer_gstin, sale.place_of_supply]);
  return [
    ...(before.customer_id === now.customer_id ? partyDoubts(records, 'customer', buyers) : []),
    ...(namesGst ? reratedGoods(before.goods, now.goods) : []),
  ];
}

/**
 * Doctor, patient and prescription belong to the sale's customer. A saved sale may keep those that it has: since then
 * the customer can have been deleted, and his patient become a customer.
 */
function checkPeople(records: Records, business_id: number, sale: People, existing?: People): People {
  const { customer_id, doctor_id } = sale;
  // Sales lose a prescription that is deleted, also those that were open then.
  const record_id = records.row('SELECT 1 FROM prescriptions WHERE record_id = ?', sale.record_id) ? sale.record_id : null;
  const isBusiness = records.row('SELECT 1 FROM customers WHERE customer_id = ? AND customer_is_business', customer_id);
  const patient_id = sale.patient_id || (isBusiness ? null : 0);
  const people = { customer_id, patient_id, doctor_id: doctor_id || null, record_id };
  const isSamePerson = existing?.customer_id === customer_id && (existing.patient_id ?? 0) === (patient_id ?? 0);
  if (!isSamePerson) refuseStranger(records, customer_id, patient_id);
  if (people.doctor_id && !doctorOf(records, business_id, people.doctor_id)) {
    throw new Refusal('doctor_id must be a known doctor');
  }
  if (people.record_id && !(isSamePerson && existing.record_id === record_id)) {
    findPrescriptionOf(records, business_id, people, people.record_id);
  }
  return people;
}

const goodsOf = (records: Records, sale_id: number) =>
  JSON.stringify(
    records.rows(
      `SELECT stock_id, sum(units) AS units FROM stock_movements JOIN batches USING (batch_id)
       WHERE document_kind = 'sale' AND document_id = ? GROUP BY stock_id`,
      sale_id,
    ),
  );

/** What got no answer on one phone can have been typed on a colleague's. No phone knows that. */
function billedBefore(records: Records, sale_id: number, customer: { customer_id: number; customer_name: string }) {
  const goods = goodsOf(records, sale_id);
  const before = records.rows<{ sale_id: number; sale_invoice_no: string; created_at: string }>(
    `SELECT sale_id, sale_invoice_no, created_at FROM sales JOIN saved_bills ON kind = 'sale' AND bill_id = sale_id
     WHERE customer_id = ? AND created_at > strftime('%Y-%m-%dT%H:%M:%fZ', 'now', '-1 hour')`,
    customer.customer_id,
  );
  return before
    .filter((bill) => goodsOf(records, bill.sale_id) === goods)
    .map(
      ({ sale_invoice_no, created_at }) =>
        `${customer.customer_name} was billed the same goods at ${clockTime(created_at)}: ${sale_invoice_no}`,
    );
}

/** Saves a new sale, or `existing` anew: stock, dues, number, first payment and returns move together. */
export function saveSale(records: Records, writer: Writer, request: SaleRequest, existing?: SavedSale) {
  const { business_id, business_user_id } = writer;
  const sale = billedNow(records, request);
  const isRetailer = isRetailShop(records, business_id);
  const isChallan = sale.sale_is_challan ?? false;
  const withGst = sale.sale_with_gst ?? false;
  // Only a distributor chooses: a retailer's prices include the GST, and nobody is to be spared it.
  if (isRetailer && !withGst && existing?.sale_with_gst !== false) throw new Refusal('sale_with_gst must be true');
  const billed = readLines(records, business_id, sale.products_sold, existing?.sale_id);
  const packs = billed.map((line) => packsOf(line, isRetailer));
  refuseCorrected(
    sale.products_sold.map(({ sent }) => sent),
    billed,
  );

  const content = [billed.map(({ line }) => line), isRetailer, withGst] as const;
  const worths = saleWorths(...content);
  const worth = amountOf(worths);
  if (worth !== sale.sale_invoice_amount) {
    throw new Refusal(`sale_invoice_amount must be ${worth}, the sum of the products`);
  }
  const customer = sale.customer_id === 0 ? undefined : findCustomer(records, business_id, sale.customer_id);
  const owedBefore = balanceOf(records, business_id, 'customer', sale.customer_id);
  if (existing && existing.customer_id !== sale.customer_id) refuseWhilePaid(records, { kind: 'sale', id: existing.sale_id });
  const sale_invoice_date = sale.sale_invoice_date ?? today();
  const expired = billed
    .filter(({ batch }) => isExpired(batch.batch_expiry_date, sale_invoice_date))
    .map(({ batch }) => `${nameOf(batch)} is Expired`);
  const overpriced = billed.flatMap(({ line, batch }) => {
    const pack = { ...line, qty_packs: 1, qty_units: 0, sale_transaction_quantity: 1 };
    const price = saleAmount([pack], isRetailer, withGst);
    // With its GST it can come to a paisa more.
    if (line.batch_mrp === 0 || toPaise(price) <= toPaise(line.batch_mrp) + 1) return [];
    return `${nameOf(batch)} would be sold for ${rupees(price)}, more than its MRP of ${rupees(line.batch_mrp)}`;
  });
  const unpaid = existing && isChallan ? challanDoubts(records, { kind: 'sale', id: existing.sale_id }) : [];

  const adjustment = sale.sale_return_adjustment_amount;
  const payable = payableOf(sale.sale_invoice_amount, adjustment, sale.custom_charge);
  const series = seriesOf({ isChallan, withGst }, isRetailer);
  // To the tax office the invoice of a challan is a new one.
  const invoiced = existing?.sale_is_challan ? undefined : existing;
  const buyer = buyerOf(records, sale.customer_id, invoiced);
  const billing = { ...buyer, sale_with_gst: withGst, sale_is_challan: isChallan };
  const standing = taxStandingOf(records, business_id, billing, invoiced);
  if (existing?.e_invoice_status_code === 1 && (series !== existing.series || buyer.buyer_gstin !== existing.buyer_gstin)) {
    throw new Refusal('This invoice is registered with its number and customer. Please delete it, and make another bill');
  }
  const saved = {
    business_id,
    ...checkPeople(records, business_id, sale, existing),
    ...billing,
    ...standing,
    series,
    sale_invoice_no: existing?.series === series ? existing.sale_invoice_no : takeNumber(records, business_id, series),
    sale_invoice_date,
    sale_due_date: isChallan ? null : sale.sale_due_date,
    sale_invoice_amount: sale.sale_invoice_amount,
    sale_return_adjustment_amount: adjustment,
    custom_charge: sale.custom_charge,
    custom_charge_id: sale.custom_charge_id,
    custom_charge_name: sale.custom_charge_name,
    payable_amount: payable,
    sale_profit: saleProfit(...content),
    business_user_id,
  };
  let sale_id = existing?.sale_id;
  if (sale_id === undefined) {
    sale_id = records.insert('sales', saved);
  } else {
    records.update('sales', saved, 'sale_id', sale_id);
    records.run('DELETE FROM sale_lines WHERE sale_id = ?', sale_id);
  }
  const adjusted = settleNotes(records, writer, 'sale', {
    party_id: sale.customer_id,
    id: sale_id,
    isChallan,
    adjustment,
    rows: sale.return_adjustments.map((row) => ({ id: row.sale_return_id, amount: row.amount_settled })),
  });
  const taxes = taxesOf(worths);
  const profits = saleProfits(...content);
  billed.forEach(({ line, followingScheme: scheme }, index) => {
    records.insert('sale_lines', {
      sale_id,
      ...line,
      // Without a percentage it is none of the line's own.
      ...(!line.sale_scheme_percent && {
        sale_scheme_quantity: scheme?.sale_scheme_quantity ?? null,
        sale_scheme_free_quantity: scheme?.sale_scheme_free_quantity ?? null,
      }),
      sale_transaction_quantity: isRetailer ? packs[index] : line.sale_transaction_quantity,
      profit: rounded(profits[index]),
      ...taxes[index],
    });
  });

  // The bill's own due is what is left after the returns; these lose what they have given.
  const entries: Entry[] = isChallan
    ? adjusted
    : [
        { book: 'customer', account_id: sale.customer_id, amount: payable * 100, bill: { kind: 'sale', id: sale_id } },
        ...adjusted,
        { book: 'sales', amount: toPaise(sale.sale_invoice_amount) },
        { book: 'profit', amount: toPaise(saved.sale_profit) },
      ];
  enter(
    records,
    { kind: 'sale', id: sale_id, date: saved.sale_invoice_date, ...writer },
    {
      entries,
      movements: billed.map(({ line, batch: { batch_id } }, index) =>
        isRetailer ? { batch_id, packs: -line.qty_packs, loose_units: -line.qty_units } : { batch_id, packs: -packs[index] },
      ),
      mayFallShort: showsSoldOut(records, business_id),
    },
  );
  refuseWhileReturned(records, sale_id, !withGst && existing?.sale_with_gst === true);
  const bill = { kind: 'sale', id: sale_id } as const;
  saveBillPayments(records, writer, bill, { book: 'customer', id: sale.customer_id }, isChallan ? null : sale.payments);
  const isCollected = sale.payments.some((payment) => payment.payment_account_type_id === CARD_TERMINAL);
  if (sale.customer_id === 0 && !isCollected && dueOf(records, 'sale', sale_id) > 0) {
    throw new Refusal('Please select a customer for a sale that is not paid in full');
  }
  // Only now the books say what he owes by it.
  const owed = balanceOf(records, business_id, 'customer', sale.customer_id);
  const limit = Number(customer?.credit_limit ?? 0);
  const isBeyond = limit > 0 && !isCollected && owed > Math.max(owedBefore, toPaise(limit));
  const credit = isBeyond
    ? [`${customer!.customer_name} then owes ${rupees(toRupees(owed))}. The credit limit is ${rupees(limit)}`]
    : [];
  const before = customer && !existing ? billedBefore(records, sale_id, customer) : [];
  const retaxed = existing ? taxDoubts(records, existing) : [];
  const doubts = [...doubtsOfDay(sale_invoice_date), ...expired, ...overpriced, ...retaxed, ...unpaid, ...credit, ...before];
  refuseDoubts(doubts, sale, 'Please check the sale');
  return { sale_id, sale_invoice_no: saved.sale_invoice_no };
}

/** Takes a sale back: goods, dues, its returns and its first payment. Later payments must go before. */
export function deleteSale(records: Records, sale_id: number) {
  deleteBillPayments(records, { kind: 'sale', id: sale_id });
  takeBack(records, 'sale', sale_id);
  records.run('DELETE FROM sales WHERE sale_id = ?', sale_id);
}
