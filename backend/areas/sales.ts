/*
 * Answers the requests about sales: saving, deleting and reading them, registering their
 * e-invoices, listing unpaid returns and keeping drafts. Saving and deleting run through
 * `savesWhole` and the functions of `../trade/sales.ts`, while the replies for reading are put
 * together here from the sale, its lines and its payments. Queries below the handlers often go by
 * `sale_id` alone, so a handler has to call `findSale` with the business first. Payments are added
 * up in paise and sent in rupees. A draft is kept as JSON text and completed with the present
 * state of its customer or batches when it is read.
 */
import { savesWhole, type Context } from '../asRead.ts';
import { balanceOf, dueOf, toPaise, toRupees } from '../books.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import { boolean, nullable, number, oneOf, optional, readFields, record, wholeNumber } from '../fields.ts';
import type { Records } from '../records.ts';
import { Refusal, refuseDoubts, Reply } from '../reply.ts';
import { WITHOUT_ACCOUNT } from '../tables/transactions.ts';
import { netRateOf } from '../tables/views.ts';
import { saleAmount } from '../trade/billAmounts.ts';
import { stateOf } from '../trade/changes.ts';
import { begunAt, draftsOf, keepDraft, saveDrafted } from '../trade/drafts.ts';
import { EInvoiceStatus, eInvoiceOf, registeredContent, registerInvoice } from '../trade/eInvoices.ts';
import { noteRows, notesSummary } from '../trade/notes.ts';
import { offeredBatches, type Buyer } from '../trade/offers.ts';
import {
  buyerOf,
  deleteSale,
  findSale,
  saleFields,
  saveSale,
  taxDoubts,
  toWholeRupees,
  type SaleRequest,
} from '../trade/sales.ts';
import { doctorOf } from '../trade/doctors.ts';
import { partyDetail, whoRemains } from '../trade/dues.ts';
import { patientOf } from '../trade/patients.ts';
import { refuseGifts } from '../trade/prices.ts';
import { productsOf } from '../trade/products.ts';
import { isRetailShop, showsSoldOut } from '../trade/shop.ts';

/**
 * Names just the columns that the code here relies on; the others pass through to the reply
 * untyped.
 */
type SaleRow = Record<string, unknown> & {
  sale_id: number;
  customer_id: number;
  patient_id: number | null;
  doctor_id: number | null;
  record_id: number | null;
  sale_return_adjustment_amount: number;
  payable_amount: number;
  e_invoice_status_code: number | null;
  e_invoice: string | null;
};
type Line = Record<string, unknown> & {
  medicine_id: number;
  batch_id: number;
  available_for_sale: number;
  units: number;
  batch_primary_pack: number;
};
/**
 * A row as stored: the amount in paise, `transaction_records` as JSON text, and `cheque_no` null
 * where no cheque belongs to the payment.
 */
type PaymentRow = { payment_id: number; payment_amount: number; transaction_records: string; cheque_no: string | null };

/** The lines with all that the sale screen and the line editor read of their products and batches. */
export function linesOf(records: Records, business_id: number, sale_id: number) {
  const isRetailer = isRetailShop(records, business_id);
  // A distributor's rate is raised by GST before the net rate is set against it, a retailer's is
  // taken as it stands. With a net rate of 84, a sale rate of 100 and 12 % GST the margin is 25
  // for the distributor and 16 for the retailer. A zero on either side ends as a margin of 0
  // through `nullif` and `coalesce`.
  const gst = '(1 + l.batch_gst_rate / 100)';
  // Reckoned from the line and not from the batch, so that the margin belongs to the bill even
  // after the batch has been changed.
  const netRate = netRateOf('l');
  // The batch as it stands now; laid over it what was billed then.
  const lines = records.rows<Line>(
    `SELECT b.*, l.*, h.hsn_code, l.sale_transaction_item_discount AS product_discount,
       l.batch_net_purchase_rate AS batch_purchase_rate,
       ${netRate} AS batch_net_rate,
       coalesce(round((1 - nullif(${netRate}, 0) / nullif(sale_transaction_rate * ${isRetailer ? 1 : gst}, 0)) * 100, 2), 0) AS margin
     FROM sale_lines l JOIN batch_details b USING (batch_id) JOIN hsn_codes h ON h.hsn_code_id = l.hsn_code_id
     WHERE sale_id = ? ORDER BY sale_line_id`,
    sale_id,
  );
  // A product sold from two batches stands on two lines but is asked for once.
  const products = productsOf(records, business_id, Array.from(new Set(lines.map((line) => line.medicine_id))));
  const byId = new Map(products.map((product) => [product.medicine_id, product]));
  // Stock that leaves has negative units, hence the minus. A retailer counts in units, a
  // distributor in packs: 25 units of a pack of 10 are 2.5, and the `* 1.0` keeps SQLite from
  // cutting that down to 2.
  const taken = records.rows<{ batch_id: number; own: number }>(
    `SELECT batch_id, -sum(units) / ${isRetailer ? 1 : '(batch_primary_pack * 1.0)'} AS own
     FROM stock_movements JOIN batches USING (batch_id) WHERE document_kind = 'sale' AND document_id = ? GROUP BY batch_id`,
    sale_id,
  );
  const ownOf = new Map(taken.map(({ batch_id, own }) => [batch_id, own]));
  return lines.map((line) => {
    // What the sale holds is there for it to bill again.
    const own = ownOf.get(line.batch_id) ?? 0;
    // The order matters: fields of the line win over those of the product, and the corrected stock
    // over both. With 20 left and 5 held by this sale, 25 are available. If two lines share a
    // batch, both show the full 25, not a share of it.
    return { ...byId.get(line.medicine_id), ...line, available_for_sale: line.available_for_sale + own };
  });
}

/**
 * Meant for a query that calls `payments` p and joins accounts and cheques to it. A payment
 * without an account gets the type 0 instead of null.
 */
const PAYMENT_COLUMNS = `payment_date, payment_amount, coalesce(payment_account_type_id, 0) AS payment_account_type_id,
  p.business_payment_account_id, transaction_utr, transaction_remarks, transaction_records,
  payment_account_display_name, bank_account_no, cheque_no, cheque_micr, cheque_date`;

/** What was paid together with a bill and with its changes, as the payment drawer reads it, and what was paid `paid` besides. */
export function paidWith(records: Records, kind: string, id: number, paid: number) {
  // Selects by the bill with which a payment was entered, not by the bills it settles. The order
  // by id makes the earliest one the initial payment.
  const payments = records.rows<PaymentRow & Record<string, unknown>>(
    `SELECT ${PAYMENT_COLUMNS} FROM payments p LEFT JOIN payment_accounts USING (business_payment_account_id)
     LEFT JOIN cheques USING (payment_id) WHERE initial_bill_kind = ? AND initial_bill_id = ? ORDER BY p.payment_id`,
    kind,
    id,
  );
  // Without payments `initial_payment` is an empty object and not undefined. The three cheque
  // columns are taken out of each row and come back as `cheque` only where there is one, which
  // then also replaces the name of the account.
  const [initial_payment = {}, ...added_payments] = payments.map(
    ({ cheque_no, cheque_micr, cheque_date, ...details }, place) => ({
      ...details,
      payment_amount: toRupees(details.payment_amount),
      transaction_records: JSON.parse(details.transaction_records) as unknown,
      is_initial_payment: place === 0,
      ...(cheque_no !== null && { payment_account_display_name: 'Cheque', cheque: { cheque_no, cheque_micr, cheque_date } }),
    }),
  );
  // Both sums are in paise: if 90000 is paid and 50000 and 10000 came with the bill, 300 rupees
  // were paid later.
  const own = payments.reduce((sum, { payment_amount }) => sum + payment_amount, 0);
  return { initial_payment, added_payments, later_payment_amount: toRupees(paid - own) };
}

/** Every payment settled against a bill, the first one included. */
export const paymentsOf = (records: Records, kind: string, id: number) =>
  records
    .rows<{ payment_in_sales_summary_id: number; payment_date: string; amount: number }>(
      `SELECT p.payment_id AS payment_in_sales_summary_id, payment_date, payment_no AS payment_invoice_no,
         coalesce(payment_account_display_name, ${WITHOUT_ACCOUNT}) AS pay_acc_header, bank_account_no AS pay_acc_footer,
         payment_account_type_id,
         p.payment_id = (SELECT min(payment_id) FROM payments WHERE initial_bill_kind = ?1 AND initial_bill_id = ?2) AS is_initial_payment,
         -sum(amount) AS amount
       FROM ledger JOIN payments p ON document_kind = 'payment' AND document_id = payment_id
       LEFT JOIN payment_accounts USING (business_payment_account_id) LEFT JOIN cheques USING (payment_id)
       WHERE bill_kind = ?1 AND bill_id = ?2 GROUP BY payment_id ORDER BY payment_date, payment_id`,
      kind,
      id,
    )
    .map(({ amount, ...payment }) => ({ ...payment, amount_settled: toRupees(Math.abs(amount)) }));

function detailsOf(records: Records, login: Login, sale_id: number) {
  const { business_id } = login;
  // The result is not used; the call stands first because the queries that follow ask for
  // `sale_id` without the business.
  findSale(records, business_id, sale_id);
  const sale = records.row<SaleRow>('SELECT * FROM sales WHERE sale_id = ?', sale_id)!;
  // These two columns are left out of the details because `eInvoiceOf` reports on them under a key
  // of its own.
  const { e_invoice: _, e_invoice_status_code: __, ...sale_detail } = sale;
  const all_payments = paymentsOf(records, 'sale', sale_id);
  // Each amount goes back to paise before it is added, so that fractions of a rupee cannot pile up
  // rounding errors.
  const paid = all_payments.reduce((sum, { amount_settled }) => sum + toPaise(amount_settled), 0);
  // May find nobody; the reply then names the customer 0, "Cash Sale".
  const customer = records.row<{ customer_name: string }>(
    'SELECT * FROM customer_records WHERE customer_id = ?',
    sale.customer_id,
  );
  return {
    sale_detail: {
      ...sale_detail,
      paid_amount: toRupees(paid),
      payable_due: toRupees(dueOf(records, 'sale', sale_id)),
      draft_begun_at: begunAt(records, 'sale', business_id, sale_id),
    },
    customer_detail: customer ?? { customer_id: 0, customer_name: 'Cash Sale' },
    patient_details: patientDetails(records, sale),
    doctor_detail: doctorOf(records, business_id, sale.doctor_id) ?? {},
    products_sold: linesOf(records, business_id, sale_id),
    all_payments,
    ...paidWith(records, 'sale', sale_id, paid),
    e_invoice: eInvoiceOf(sale),
    record_id: sale.record_id ?? undefined,
    as_read: stateOf(records, login.business_id, 'sale', sale_id),
  };
}

/** A business buys for nobody in particular. */
function patientDetails(records: Records, { customer_id, patient_id }: SaleRow) {
  const patient = patientOf(records, customer_id, patient_id);
  // The stored id is passed on even if no patient is found for it, null included.
  if (!patient) return { patient_id };
  // Picks the fields by name, so that new columns of a patient do not reach the reply unnoticed.
  const { patient_name, relationship_name, patient_gender, patient_age } = patient;
  return { patient_id: patient.patient_id, patient_name, relationship_name, patient_gender, patient_age };
}

/**
 * Any status other than success counts as not registered, null included.
 */
const isEInvoiced = ({ e_invoice_status_code }: { e_invoice_status_code: number | null }) =>
  e_invoice_status_code === EInvoiceStatus.success;

/**
 * Only a new sale carries `draft_begun_at`. The saving itself is handed to `saveDrafted` as a
 * function, so that it runs within the handling of the draft, and after the gifts have been
 * checked.
 */
const add = savesWhole('sale', { ...saleFields, draft_begun_at: nullable(number) }, (sale, { records, login }) => {
  if (sale.sale_id !== null) throw new Refusal('sale_id must be left out of a new sale');
  refuseGifts(records, login, sale);
  return saveDrafted(records, 'sale', login.business_id, sale, () => saveSale(records, login, sale));
});

/** An e-invoice follows its bill, also where another phone has registered it since the bill was opened. */
function change(sale: SaleRequest, { records, login }: Pick<Context, 'records' | 'login'>) {
  // Read before the save, because the check of gifts, the save and the comparison of the e-invoice
  // all need the sale as it was.
  const existing = findSale(records, login.business_id, sale.sale_id);
  refuseGifts(records, login, sale, existing);
  // Has to be taken before `saveSale` overwrites the bill. It is false for a sale without an
  // e-invoice, which skips the registering below.
  const registered = isEInvoiced(existing) && registeredContent(records, existing.sale_id);
  const reply = saveSale(records, login, sale, existing);
  // Registers again only if the save altered what the e-invoice contains; any other change leaves
  // the registration alone. The sale is read afresh for it, since `existing` still holds the state
  // before the save.
  if (registered && registeredContent(records, existing.sale_id) !== registered) {
    registerInvoice(records, findSale(records, login.business_id, existing.sale_id));
  }
  return reply;
}

const edit = savesWhole('sale', saleFields, change);

const remove = savesWhole(
  'sale',
  { sale_id: wholeNumber, overwrite_warning: nullable(boolean) },
  ({ sale_id }, { records, login }) => {
    // `deleteSale` is not told the business, so the sale must be looked up within it first.
    findSale(records, login.business_id, sale_id);
    deleteSale(records, sale_id);
    return {};
  },
);

type Draft = { sale_draft_id: number; record_id: number | null; sale_detail: string };
/**
 * Every part is optional and loosely typed: a draft is stored as the phone sent it, perhaps half
 * filled in, and is not checked against `saleFields`.
 */
type DraftContent = {
  products_sold?: Record<string, any>[];
  customer_detail?: Record<string, unknown>;
  patient_detail?: Record<string, unknown>;
  sale_detail?: Record<string, any>;
};

/** What the list says of a draft: whose it is by now, and what its lines come to. */
function draftEntry(records: Records, business_id: number, draft: Draft) {
  const { products_sold = [], customer_detail = {}, sale_detail = {} } = JSON.parse(draft.sale_detail) as DraftContent;
  // Turns whatever a draft holds into a number: "12.5" becomes 12.5, while an empty text, a
  // missing field or letters become 0.
  const figure = (value: unknown) => Number(value) || 0;
  const isRetailer = isRetailShop(records, business_id);
  // Only the fields that the amount needs are passed on, each as a number. A missing or zero pack
  // size counts as 1, not as 0.
  const amount = saleAmount(
    products_sold.map((line) => ({
      batch_gst_rate: figure(line.batch_gst_rate),
      batch_primary_pack: figure(line.batch_primary_pack) || 1,
      qty_packs: figure(line.qty_packs),
      qty_units: figure(line.qty_units),
      sale_transaction_quantity: figure(line.sale_transaction_quantity),
      sale_transaction_rate: figure(line.sale_transaction_rate),
      sale_transaction_item_discount: figure(line.sale_transaction_item_discount),
      sale_scheme_percent: figure(line.sale_scheme_percent),
    })),
    isRetailer,
    Boolean(sale_detail.sale_with_gst),
  );
  // The adjustment for returns is taken off and the extra charge added before rounding: an amount
  // of 500.40 with 100 and 20 gives 420.40 for `toWholeRupees`. The invoice amount stays
  // unrounded.
  const { sale_return_adjustment_amount: adjustment, custom_charge } = sale_detail;
  // The id in the draft may have given way to another since, which `whoRemains` finds. A draft
  // without a customer asks for the id 0.
  const customer = records.row<Record<string, unknown>>(
    'SELECT customer_name, customer_mobile_number FROM customers WHERE customer_id = ? AND business_id = ?',
    whoRemains(records, { book: 'customer', id: figure(customer_detail.customer_id) }).id,
    business_id,
  );
  // Name and number come together from one source: the customer's row if there is one, else the
  // draft.
  const { customer_name, customer_mobile_number } = customer ?? customer_detail;
  // An empty name becomes "Cash Sale" for a retail shop and is left out for a distributor.
  return {
    sale_draft_id: draft.sale_draft_id,
    customer_name: customer_name || (isRetailer ? 'Cash Sale' : undefined),
    customer_mobile_number,
    sale_invoice_amount: amount,
    payable_amount: toWholeRupees(amount - figure(adjustment) + figure(custom_charge)),
    sale_invoice_date: sale_detail.sale_invoice_date as unknown,
  };
}

/**
 * `quantity` is in single units and not in packs, as the comparison with the drafted units shows.
 */
type DraftedBatch = Record<string, unknown> & { batch_id: number; batch_primary_pack: number; quantity: number };

/**
 * Whoever may not see costs drafts a bill without them; with them the next reader sees what it earns. What has become of
 * its batches since is said now and not after the payment: in `batches` how they are offered today, and in `notice` which of
 * them have too little left.
 */
function withBatches(records: Records, business_id: number, lines: Record<string, unknown>[], buyer: Buyer) {
  const isRetailer = isRetailShop(records, business_id);
  const batch_ids = lines.map(({ batch_id }) => batch_id);
  // One JSON parameter carries any number of ids. A batch that is gone or belongs to another
  // business yields no row: its line stays as drafted, and the notice does not mention it.
  const batches = records.rows<DraftedBatch>(
    `SELECT batch_id, quantity, batch_primary_pack, purchase_with_gst,
       batch_net_purchase_rate, batch_purchase_rate, batch_net_rate, margin
     FROM batch_details WHERE business_id = ? AND batch_id IN (SELECT value FROM json_each(?))`,
    business_id,
    JSON.stringify(batch_ids),
  );
  const byId = new Map(batches.map((batch) => [batch.batch_id, batch]));
  // One batch may stand on several lines, and only their sum can be compared with the stock.
  // `Number` also accepts an id drafted as text.
  const linesOfBatch = ({ batch_id }: DraftedBatch) => lines.filter((line) => Number(line.batch_id) === batch_id);
  const amount = (value: unknown) => Number(value) || 0;
  // Counts in units for both kinds of shop. With a pack of 10, a retailer's 2 packs and 5 units
  // are 25; a distributor's 3 packs and 1 free are 40, for free packs leave the stock too.
  const short = batches.filter((batch) => {
    const units = linesOfBatch(batch).map((line) =>
      isRetailer
        ? amount(line.qty_packs) * batch.batch_primary_pack + amount(line.qty_units)
        : (amount(line.sale_transaction_quantity) + amount(line.sale_transaction_free_quantity)) * batch.batch_primary_pack,
    );
    // The sum can do without a starting value because a batch was read only for the id of some
    // line. Taking exactly what is left is not short.
    return units.reduce((sum, taken) => sum + taken) > batch.quantity;
  });
  const names = short
    .map((batch) => linesOfBatch(batch)[0])
    .map((line) => `${String(line.medicine_name)}, batch ${String(line.batch_no)}`);
  // The drafted line is laid over the batch, so that today's figures fill in what the draft lacks
  // and never replace what was entered. The notice is dropped where `showsSoldOut` holds, however
  // little is left.
  return {
    products_sold: lines.map((line) => ({ ...byId.get(Number(line.batch_id)), ...line })),
    batches: offeredBatches(records, business_id, { batch_ids }, 'FIFO', null, buyer),
    notice: names.length === 0 || showsSoldOut(records, business_id) ? undefined : `Not enough stock of ${names.join(' and ')}`,
  };
}

export const sales: Area = {
  'python sale/add_sale': add,
  'python sale/add_distribution_sale': add,
  'python sale/edit_sale': edit,
  'python sale/edit_distribution_sale': edit,
  'python sale/delete_sale': remove,
  'python sale/delete_distribution_sale': remove,

  'python sale/get_sale_details': forBusiness({ sale_id: wholeNumber }, ({ sale_id }, { records, login }) =>
    detailsOf(records, login, sale_id),
  ),

  'python sale/generate_sale_e_invoice': forBusiness(
    { sale_id: wholeNumber, overwrite_warning: nullable(boolean) },
    ({ sale_id, ...word }, { records, login }) => {
      const sale = findSale(records, login.business_id, sale_id);
      // Two things must come together: a status that is not null, and a buyer with a GSTIN.
      const isNeeded = sale.e_invoice_status_code !== null && buyerOf(records, sale.customer_id, sale).buyer_gstin;
      if (!isNeeded) throw new Refusal('This sale needs no e-invoice');
      if (isEInvoiced(sale)) return new Reply(201, 'The e-invoice is there already');
      const fault = registerInvoice(records, sale);
      refuseDoubts(taxDoubts(records, sale), word, 'Please check the sale');
      // A fault in registering is no refusal: the reply is a 201 that gives the reason and calls
      // the e-invoice pending.
      return fault ? new Reply(201, `E-Invoicing is pending: ${fault}`) : {};
    },
  ),

  'python sale/update_e_invoiced_sale': savesWhole(
    'sale',
    {
      sale_id: wholeNumber,
      mode: oneOf('edit', 'delete'),
      edit_sale_payload: optional(record),
      overwrite_warning: nullable(boolean),
    },
    ({ sale_id, mode, edit_sale_payload, overwrite_warning }, context) => {
      const sale = findSale(context.records, context.login.business_id, sale_id);
      if (!isEInvoiced(sale)) throw new Refusal('sale_id must be a sale with an e-invoice');
      // The payload is read in this mode only, so a deletion need not send one. `sale_id` and
      // `overwrite_warning` of the request itself are laid over it, so the sale that is changed is
      // the one checked above.
      if (mode === 'edit')
        return change({ ...readFields(saleFields, edit_sale_payload ?? {}), sale_id, overwrite_warning }, context);
      deleteSale(context.records, sale_id);
      return {};
    },
  ),

  'python sale/get_unpaid_sale_returns_summary': forBusiness(
    { customer_id: wholeNumber, sale_id: nullable(wholeNumber) },
    ({ customer_id, sale_id }, { records, login }) => {
      const { count, sum } = notesSummary(records, login.business_id, 'sale', customer_id, sale_id);
      return { sale_return_count: count, sale_return_sum: sum };
    },
  ),

  'python sale/get_unpaid_sale_returns': forBusiness(
    { customer_id: wholeNumber, sale_id: nullable(wholeNumber) },
    ({ customer_id: given_id, sale_id }, { records, login: { business_id } }) => {
      // The rows, the details and the balance below all go by this id, so that they speak of the
      // same customer.
      const { id: customer_id } = whoRemains(records, { book: 'customer', id: given_id });
      const return_adjustments = noteRows(records, business_id, 'sale', customer_id, sale_id);
      // Added up in paise, then sent with the sign turned: dues of 50 and 30 rupees give -80.
      const due = return_adjustments.reduce((sum, { refundable_due }) => sum + toPaise(refundable_due), 0);
      return {
        return_adjustments,
        party_detail: {
          ...partyDetail(records, business_id, { book: 'customer', id: customer_id }),
          customer_total_net: toRupees(balanceOf(records, business_id, 'customer', customer_id)),
          customer_sale_return_due: toRupees(-due),
        },
      };
    },
  ),

  'node sale/sync_sale_draft': forBusiness(
    { business_user_id: number, sale_draft_id: nullable(wholeNumber), record_id: nullable(wholeNumber), sale_detail: record },
    ({ sale_draft_id, record_id, sale_detail }, { records, login }) => ({
      sale_draft_id: keepDraft(records, 'sale', login, { id: sale_draft_id, content: sale_detail, record_id }),
    }),
  ),

  'node sale/delete_sale_draft': forBusiness(
    { sale_draft_id: wholeNumber },
    ({ sale_draft_id }, { records, login: { business_id } }) => {
      // Deleting a draft that is already gone gives the same empty reply, so a request can be
      // repeated.
      records.run('DELETE FROM sale_drafts WHERE sale_draft_id = ? AND business_id = ?', sale_draft_id, business_id);
      return {};
    },
  ),

  'node sale/get_sale_draft': forBusiness(
    { sale_draft_id: nullable(wholeNumber) },
    ({ sale_draft_id }, { records, login: { business_id } }) => {
      // Without an id the reply is a short entry for each draft; with one it is the whole content
      // of that draft.
      if (sale_draft_id === null) {
        return { drafts: draftsOf<Draft>(records, 'sale', business_id).map((draft) => draftEntry(records, business_id, draft)) };
      }
      const [draft] = draftsOf<Draft>(records, 'sale', business_id, sale_draft_id);
      if (!draft) throw new Refusal('The draft is deleted already');
      const { products_sold: lines = [], ...rest } = JSON.parse(draft.sale_detail) as DraftContent;
      // Where customer and patient have a field of the same name, the patient's counts.
      const buyer: Buyer = { ...rest.customer_detail, ...rest.patient_detail };
      // The completed lines go back into the draft's content, while `batches` and `notice` stand
      // beside the draft in the reply, since they are no part of it.
      const { products_sold, ...since } = withBatches(records, business_id, lines, buyer);
      return {
        sale_draft: { sale_draft_id, record_id: draft.record_id ?? undefined, sale_detail: { ...rest, products_sold } },
        ...since,
      };
    },
  ),
};
