/*
 * Takes, changes, shows and deletes the payments between a business and its customers or
 * distributors. A request to save is narrowed to one party, its rows are matched to bills and
 * notes of that party, and the result goes to savePayment or, for a card terminal, to
 * startCollection. Reading goes the other way: the payment is found by whichever id was sent, and
 * the ledger tells what it did to each bill. The books count in paise and the answers in rupees,
 * so amounts are converted on their way out.
 */
import { savesWhole } from '../asRead.ts';
import { balanceOf, takeBack, toPaise, toRupees, type BillKind } from '../books.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import { boolean, list, nullable, number, optional, readFields, record, text, wholeNumber, type Read } from '../fields.ts';
import { pdfOf } from '../pdf.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { dayText, escaped, grouped } from '../texts.ts';
import { AccountType } from '../trade/accounts.ts';
import { noteChange, stateOf } from '../trade/changes.ts';
import { startCollection } from '../trade/collections.ts';
import { bringBackDistributor } from '../trade/distributors.ts';
import { dueInvoices, nameBill, partyDetail, readSettled, whoRemains, type Party } from '../trade/dues.ts';
import { deletePayment, paymentFields, paymentIdNames, savePayment, shopTime, type PaymentToSave } from '../trade/payments.ts';

const partyFields = { customer_id: nullable(wholeNumber), distributor_id: nullable(wholeNumber) };

function readParty(records: Records, { customer_id, distributor_id }: Read<typeof partyFields>): Party {
  // The comparison holds when both ids are null and when both are set, and refuses either case.
  // With customer_id null and distributor_id 7 it is true === false, which passes. Just null
  // counts as left out, so an id of 0 is a customer like another here.
  if ((customer_id === null) === (distributor_id === null)) throw new Refusal('customer_id or distributor_id must be sent');
  // Callers should go on with the id of the party returned and not with the one in the request, as
  // whoRemains may answer with another.
  return whoRemains(
    records,
    customer_id === null ? { book: 'distributor', id: distributor_id! } : { book: 'customer', id: customer_id },
  );
}

const settledFields = {
  sale_id: nullable(wholeNumber),
  purchase_id: nullable(wholeNumber),
  sale_return_id: nullable(wholeNumber),
  purchase_return_id: nullable(wholeNumber),
  invoice_no: nullable(text),
  amount_settled: number,
};
/**
 * One shape serves bills and notes. Which of them a row is follows from the list it was sent in,
 * not from the row itself.
 */
const settledRows = list((row) => readFields(settledFields, record(row)));

/**
 * Gives each name in paymentIdNames a nullable reader, so a request can send the payment's id
 * under the name that its screen knows. Object.fromEntries forgets the names in its type, and the
 * cast brings them back.
 */
const idFields = Object.fromEntries(paymentIdNames.map((name) => [name, nullable(wholeNumber)])) as Record<
  (typeof paymentIdNames)[number],
  ReturnType<typeof nullable<number>>
>;

type PaymentRow = Record<string, unknown> & {
  payment_id: number;
  is_incoming: boolean;
  party_book: 'customer' | 'distributor';
  party_id: number;
  payment_no: string;
  payment_date: string;
  /**
   * In paise, as the books keep it.
   */
  payment_amount: number;
  /**
   * JSON text, parsed when the details are shown.
   */
  transaction_records: string;
  /**
   * Set when the payment was made together with a bill. Such a payment cannot be edited by itself,
   * and deleting it is noted on that bill too.
   */
  initial_bill_kind: 'sale' | 'purchase' | null;
  initial_bill_id: number | null;
};

function findPayment(records: Records, { business_id }: Login, ids: Read<typeof idFields>): PaymentRow {
  // The first id that is not null wins, in the order of paymentIdNames and not of the request;
  // further ids are ignored.
  const name = paymentIdNames.find((idName) => ids[idName] !== null);
  // The left joins keep a payment that has no account or no cheque: its account type reads 0 then,
  // and its cheque columns null. The condition on party_book means that a customer's payment asked
  // for under a purchase name is not found, although its number exists.
  const payment = records.row<PaymentRow>(
    `SELECT p.*, coalesce(payment_account_type_id, 0) AS payment_account_type_id, payment_account_display_name, bank_account_no,
       cheque_no, cheque_micr, cheque_date
     FROM payments p LEFT JOIN payment_accounts USING (business_payment_account_id) LEFT JOIN cheques USING (payment_id)
     WHERE p.payment_id = ? AND p.business_id = ? AND party_book = ?`,
    name && ids[name],
    business_id,
    // Its side of the trade decides who may ask for it.
    name?.includes('purchase') ? 'distributor' : 'customer',
  );
  if (!payment) throw new Refusal('This payment does not exist any more');
  return payment;
}

/**
 * Both directions share payment_id; the name of the key tells the caller which way the money went.
 */
const summaryId = ({ is_incoming, payment_id }: Pick<PaymentRow, 'is_incoming' | 'payment_id'>) =>
  is_incoming ? { payment_in_sales_summary_id: payment_id } : { payment_out_purchase_summary_id: payment_id };

/** What a payment did to each bill and note, as it stood right after. */
function settledBy(records: Records, { payment_id, is_incoming }: PaymentRow) {
  // Here `paid` is the payment's own entry for a bill, and `bill` runs over all entries of that
  // same bill. Those whose document_kind equals the bill_kind are the bill itself and add up to
  // its total. The others count as paid before only with a lower entry_id, so a later payment does
  // not change what this one shows. Without earlier entries the sum would be null, hence the
  // coalesce to 0.
  const rows = records.rows<{
    bill_kind: BillKind;
    bill_id: number;
    settled: number;
    total: number;
    before: number;
    date: string;
  }>(
    `SELECT paid.bill_kind, paid.bill_id, paid.amount AS settled, sum(bill.amount) FILTER (WHERE bill.document_kind = bill.bill_kind) AS total,
       coalesce(sum(bill.amount) FILTER (WHERE bill.document_kind <> bill.bill_kind AND bill.entry_id < paid.entry_id), 0) AS before,
       min(bill.entry_date) FILTER (WHERE bill.document_kind = bill.bill_kind) AS date
     FROM ledger paid JOIN ledger bill ON bill.bill_kind = paid.bill_kind AND bill.bill_id = paid.bill_id
     WHERE paid.document_kind = 'payment' AND paid.document_id = ? AND paid.bill_id IS NOT NULL
     GROUP BY paid.entry_id ORDER BY date, paid.bill_id`,
    payment_id,
  );
  const shown = rows.map(({ bill_kind, bill_id, settled, total, before, date }) => {
    // Entries carry a sign for their direction, while the screens want plain amounts. A total of
    // 50000 paise, of which -20000 came before and -10000 now, gives 500, 200 and 100.
    const [all, paid, now] = [total, before, settled].map((amount) => toRupees(Math.abs(amount)));
    // Incoming money settles a customer's bill with a negative entry, so a positive one belongs to
    // a note. For outgoing money it is the reverse: a positive entry settles a bill, a negative
    // one a note.
    return { isNote: settled > 0 === is_incoming, name: nameBill(records, bill_kind, bill_id, date), all, paid, now };
  });
  // Subtracts in paise to keep fractions of a rupee exact: 500, 200 and 100 become 50000 - 20000 -
  // 10000, which is 200 rupees left.
  const left = (row: { all: number; paid: number; now: number }) =>
    toRupees(toPaise(row.all) - toPaise(row.paid) - toPaise(row.now));
  return {
    payment_transactions: shown
      .filter(({ isNote }) => !isNote)
      .map((row) => ({
        ...row.name,
        payable_amount: row.all,
        previous_paid: row.paid,
        amount_settled: row.now,
        payable_due: left(row),
      })),
    return_adjustments: shown
      .filter(({ isNote }) => isNote)
      .map((row) => ({
        ...row.name,
        refundable_amount: row.all,
        previous_refunded: row.paid,
        amount_settled: row.now,
        refundable_due: left(row),
      })),
  };
}

const partyOf = ({ party_book, party_id }: PaymentRow): Party => ({ book: party_book, id: party_id });

const newPaymentFields = {
  ...partyFields,
  payment: record,
  payment_transactions: settledRows,
  return_adjustments: optional(settledRows),
};

/** A new payment, or what the one with this id has become. */
function save(
  { payment, payment_transactions, return_adjustments = [], ...ids }: Read<typeof newPaymentFields>,
  { records, login }: { records: Records; login: Login },
  payment_id?: number,
) {
  const party = readParty(records, ids);
  // The payment is read twice: paymentFields gives the typed details, and the next line takes the
  // note flag from the raw record, where anything but true counts as no.
  const details = readFields(paymentFields, payment);
  const isByNote = payment.is_credit_or_debit_note === true;
  const read = (row: (typeof payment_transactions)[number], isNote: boolean) =>
    readSettled(records, login.business_id, party, row, isNote);
  // The party's book decides the direction: customers pay in, distributors are paid. Without the
  // note flag, notes stays undefined and any return_adjustments sent are not even read.
  const toSave: PaymentToSave = {
    payment_id,
    is_incoming: party.book === 'customer',
    party_book: party.book,
    party_id: party.id,
    details,
    settled: payment_transactions.map((row) => read(row, false)),
    notes: isByNote ? return_adjustments.map((row) => read(row, true)) : undefined,
  };
  // A payment made up of notes moves no money, so it needs neither. For the others an account id
  // of 0 counts as none.
  if (!isByNote && !details.business_payment_account_id && !details.cheque) {
    throw new Refusal('payment must name an account or a cheque');
  }
  // A card terminal payment is not saved here: startCollection gets all that would have been
  // saved, and its answer takes the place of the summary id.
  if (details.payment_account_type_id === AccountType.cardTerminal) {
    if (payment_id !== undefined) throw new Refusal('A card terminal collects new payments only');
    return startCollection(records, login, toSave);
  }
  // For a new payment toSave.payment_id is undefined, so the id that savePayment returns has to be
  // spread over it.
  return summaryId({ ...toSave, payment_id: savePayment(records, login, toSave) });
}

export const payments: Area = {
  'node app/payments/get_due_invoices': forBusiness(partyFields, (request, { records, login: { business_id } }) => {
    const party = readParty(records, request);
    return {
      party_detail: partyDetail(records, business_id, party),
      payment_transactions: dueInvoices(records, business_id, party),
    };
  }),

  'node app/payments/add_payment': savesWhole('payment', newPaymentFields, (request, context) => save(request, context)),

  // The bills that it has paid are due again, as far as what it pays now needs them.
  'node app/payments/edit_payment': savesWhole('payment', { ...newPaymentFields, ...idFields }, (request, context) => {
    const payment = findPayment(context.records, context.login, request);
    if (payment.initial_bill_kind) throw new Refusal('This payment is changed with its bill');
    // Has to run before save, which reads the settled rows against the books. While the old
    // entries stood, a bill of 500 that this payment had cleared would have nothing left to
    // settle.
    takeBack(context.records, 'payment', payment.payment_id);
    // Passing the id on makes this a change of the same payment, and also shuts out the card
    // terminal.
    return save(request, context, payment.payment_id);
  }),

  'node app/payments/get_payment_details': forBusiness(idFields, (ids, { records, login }) => {
    const payment = findPayment(records, login, ids);
    // Nothing in the row is read as a note flag: no account and no cheque number mean a payment by
    // note, the mirror of the check in save. Spreading false adds no keys, so the transaction is
    // then left out of the answer.
    const isByNote = !payment.business_payment_account_id && !payment.cheque_no;
    return {
      payment: {
        ...summaryId(payment),
        payment_invoice_no: payment.payment_no,
        payment_date: shopTime(payment.payment_date),
        payment_amount: toRupees(payment.payment_amount),
        [`${payment.party_book}_id`]: payment.party_id,
      },
      ...(!isByNote && {
        transaction: {
          [payment.is_incoming ? 'credit_transaction_id' : 'debit_transaction_id']: payment.payment_id,
          payment_account_type_id: payment.payment_account_type_id,
          payment_account_display_name: payment.payment_account_display_name,
          bank_account_no: payment.bank_account_no,
          transaction_utr: payment.transaction_utr,
          transaction_remarks: payment.transaction_remarks,
          cheque_no: payment.cheque_no,
          cheque_micr: payment.cheque_micr,
          cheque_date: payment.cheque_date,
          transaction_records: JSON.parse(payment.transaction_records) as unknown,
        },
      }),
      party_detail: partyDetail(records, login.business_id, partyOf(payment)),
      ...settledBy(records, payment),
      as_read: stateOf(records, login.business_id, 'payment', payment.payment_id),
    };
  }),

  'node app/payments/delete_payment': savesWhole('payment', idFields, (ids, { records, login }) => {
    const payment = findPayment(records, login, ids);
    // Customer 0 is the sale without a customer, so there is no account to which the amount could
    // go back as a debt.
    if (payment.party_book === 'customer' && payment.party_id === 0) {
      throw new Refusal(
        payment.initial_bill_kind
          ? 'A cash sale is always paid. Please delete the sale instead'
          : 'Without a customer nobody would owe it. Please delete the sale instead',
      );
    }
    deletePayment(records, payment.payment_id);
    // The request names the payment alone, but the bill it came with has changed as well, so the
    // change is noted there too. The row was read before the deletion, which is why its fields are
    // still at hand.
    if (payment.initial_bill_kind) noteChange(records, login, payment.initial_bill_kind, payment.initial_bill_id!);
    if (payment.party_book === 'distributor') bringBackDistributor(records, payment.party_id);
    return {};
  }),

  'node app/payments/get_payment_invoice_details': forBusiness(
    { ...idFields, is_pdf: optional(boolean), is_email: optional(boolean) },
    ({ is_pdf, is_email, ...ids }, { records, login }) => {
      const payment = findPayment(records, login, ids);
      const party = partyDetail(records, login.business_id, partyOf(payment));
      const { payment_transactions } = settledBy(records, payment);
      const { business_name } = records.row<{ business_name: string }>(
        'SELECT business_name FROM businesses WHERE business_id = ?',
        login.business_id,
      )!;
      // Refused before a page is drawn, and just when an email was asked for; without that the
      // address may be missing.
      if (is_email && !party.party_email) throw new Refusal('Party Email not found');
      const date = shopTime(payment.payment_date).slice(0, 10);
      const amount = toRupees(payment.payment_amount);
      // A bill has its number under the sale's name or the purchase's, depending on the side, and
      // ?? takes the one that is there.
      const numberOf = (row: Record<string, unknown>) => text(row.sale_invoice_no ?? row.purchase_invoice_no);
      const heading = `${payment.is_incoming ? 'Payment Receipt' : 'Payment Voucher'} ${payment.payment_no}`;
      const notes = [business_name, party.party_name, `Date: ${dayText(date)}`, `Amount: ₹${grouped(amount)}`];
      // The PDF and the page are both functions, so only the one asked for is drawn.
      const pdf = () =>
        pdfOf({
          title: heading,
          notes,
          columns: [
            { title: 'Invoice', width: 3 },
            { title: 'Invoice amount', width: 2, isRight: true },
            { title: 'Paid now', width: 2, isRight: true },
            { title: 'Balance', width: 2, isRight: true },
          ],
          rows: payment_transactions.map((row) => [
            numberOf(row),
            grouped(row.payable_amount),
            grouped(row.amount_settled),
            grouped(row.payable_due),
          ]),
        });
      // Escapes each value itself, so callers must pass plain text: escaping it before would show
      // the entities. The tag goes in as it is and has to be a literal.
      const cells = (tag: string, values: string[]) =>
        `<tr>${values.map((value) => `<${tag}>${escaped(value)}</${tag}>`).join('')}</tr>`;
      const page = () =>
        Buffer.from(`<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<style>body{font:14px sans-serif;margin:16px;color:#323232}h1{font-size:18px}table{width:100%;border-collapse:collapse}
th,td{padding:6px 0;border-bottom:1px solid #ddd;text-align:right}th:first-child,td:first-child{text-align:left}</style>
<h1>${escaped(heading)}</h1>${notes.map((note) => `<p>${escaped(note)}</p>`).join('')}
<table>${cells('th', ['Invoice', 'Paid now', 'Balance'])}${payment_transactions
          .map((row) => cells('td', [numberOf(row), `₹${grouped(row.amount_settled)}`, `₹${grouped(row.payable_due)}`]))
          .join('')}</table>`);
      // Without is_pdf the answer is the HTML page. Both travel as Base64 under the same key.
      return {
        base64: (is_pdf ? pdf() : page()).toString('base64'),
        payment_transactions,
        payment: {
          is_payment_in: payment.is_incoming,
          payment_invoice_no: payment.payment_no,
          payment_date: date,
          payment_amount: amount,
          payment_receipt_url: `https://receipts.example/${payment.payment_id}`,
          party_name: party.party_name,
          party_mobile_number: party.party_mobile_number,
          party_email: party.party_email,
          // What is still to be paid, by whichever side: the party reads it.
          party_due: toRupees(
            (payment.is_incoming ? 1 : -1) * balanceOf(records, login.business_id, payment.party_book, payment.party_id),
          ),
        },
      };
    },
  ),
};
