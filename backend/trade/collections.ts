import { AccountType, findAccounts, saveAccount } from './accounts.ts';
import { openBills } from './dues.ts';
import { notify } from './notices.ts';
import { reservePaymentId, savePayment, shopTime, type PaymentToSave, type Writer } from './payments.ts';
import { today, toRupees } from '../books.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

/** The customer pays by the time the phone asks for the third time. */
const ASKED_UNTIL_PAID = 3;

type Collection = {
  credit_transaction_id: number;
  payment_id: number;
  payment: string;
  transaction_status: 'unattempted' | 'success' | 'failed';
  times_asked: number;
  created_at: string;
  ended_at: string | null;
};

/** Has a terminal or a QR code collect a payment, which counts once the money is there. */
export function startCollection(records: Records, writer: Writer, payment: PaymentToSave) {
  const settled = payment.settled.reduce((sum, { amount }) => sum + amount, 0);
  // Without a bill nothing would show that the party is one of this business.
  if (settled <= 0) throw new Refusal('The amount must be above 0');
  if (toRupees(settled) !== payment.details.payment_amount) throw new Refusal('The settled amounts must add up to the payment');
  const payment_id = reservePaymentId(records, writer);
  const credit_transaction_id = records.insert('collections', {
    business_id: writer.business_id,
    payment_id,
    payment: JSON.stringify(payment),
  });
  const name = payment.is_incoming ? 'payment_in_sales_summary_id' : 'payment_out_purchase_summary_id';
  return { credit_transaction_id, [name]: payment_id };
}

function findCollection(records: Records, { business_id }: Writer, id: number) {
  const collection = records.row<Collection>(
    'SELECT * FROM collections WHERE credit_transaction_id = ? AND business_id = ?',
    id,
    business_id,
  );
  if (!collection) throw new Refusal('This payment request does not exist');
  return collection;
}

const end = (records: Records, id: number, transaction_status: string) =>
  records.update('collections', { transaction_status, ended_at: new Date().toJSON() }, 'credit_transaction_id', id);

/** Whether its bills are open still: they can have been paid another way, changed or deleted since. */
function isStillDue(records: Records, { business_id }: Writer, { party_book, party_id, settled }: PaymentToSave) {
  if (party_book === 'expense_party') return true;
  const open = openBills(records, business_id, { book: party_book, id: party_id });
  return settled.every(({ kind, id, amount }) =>
    open.some((bill) => bill.bill_kind === kind && bill.bill_id === id && bill.due >= amount),
  );
}

/** Where whoever collects for the shop keeps its money. Begins with the first payment, and is called as the phone calls it. */
function walletOf(records: Records, writer: Writer) {
  const upi_address = `collect.${writer.business_id}@practice`;
  const [wallet] = findAccounts(records, writer.business_id, 'upi_address = ?', upi_address);
  const account = { payment_account_type_id: AccountType.wallet, payment_account_display_name: 'Cashfree Wallet', upi_address };
  return wallet?.business_payment_account_id ?? saveAccount(records, writer, { ...account, opening_balance_date: today() }, 0);
}

/** How a collection stands. Only somebody who waits for it brings it on. */
export function askCollection(records: Records, writer: Writer, id: number, is_accepted: boolean) {
  const collection = findCollection(records, writer, id);
  if (is_accepted && collection.transaction_status === 'unattempted') {
    const times_asked = collection.times_asked + 1;
    records.update('collections', { times_asked }, 'credit_transaction_id', id);
    if (times_asked >= ASKED_UNTIL_PAID) {
      const payment = JSON.parse(collection.payment) as PaymentToSave;
      // The customer must not pay twice: the terminal takes nothing for what is paid already.
      const isDue = isStillDue(records, writer, payment);
      if (isDue) {
        const details = { ...payment.details, business_payment_account_id: walletOf(records, writer) };
        savePayment(records, writer, { ...payment, details, payment_id: collection.payment_id, isReserved: true });
      }
      end(records, id, isDue ? 'success' : 'failed');
    }
  }
  return findCollection(records, writer, id);
}

export function endCollection(records: Records, writer: Writer, id: number) {
  if (findCollection(records, writer, id).transaction_status === 'success') {
    throw new Refusal('This payment has been received already');
  }
  end(records, id, 'failed');
}

/** The collection as the phone shows it. */
export function toPosModal(records: Records, business_id: number, collection: Collection) {
  const { credit_transaction_id: id, created_at, ended_at, transaction_status: status } = collection;
  const { details, party_id } = JSON.parse(collection.payment) as PaymentToSave;
  const { business_name } = records.row<{ business_name: string }>(
    'SELECT business_name FROM businesses WHERE business_id = ?',
    business_id,
  )!;
  const customer = records.row<{ customer_name: string }>('SELECT customer_name FROM customers WHERE customer_id = ?', party_id);
  const endedOn = ended_at && shopTime(ended_at);
  return {
    transaction_status: status,
    transaction_amount: details.payment_amount,
    merchant_name: business_name,
    merchant_id: `M${String(business_id).padStart(6, '0')}`,
    customer_name: customer?.customer_name ?? 'Cash Sale',
    txn_no: `TXN-${id}`,
    txn_type: 'Sale',
    transaction_created_on: shopTime(created_at),
    partner_transaction_id: `PT${100000 + id}`,
    ...(status === 'success' && { transaction_rrn: String(530000000000 + id), transaction_approved_on: endedOn }),
    ...(status === 'failed' && { transaction_failed_on: endedOn }),
  };
}

/** A request that waits for its link, "payments/pos/1": the oldest open bill of the first customer who has one. */
export function addSampleRequest(records: Records, writer: Writer) {
  const customers = records.rows<{ customer_id: number }>(
    'SELECT customer_id FROM customers WHERE business_id = ?',
    writer.business_id,
  );
  for (const { customer_id } of customers) {
    const [bill] = openBills(records, writer.business_id, { book: 'customer', id: customer_id });
    if (!bill || bill.bill_kind !== 'sale') continue;
    const { credit_transaction_id } = startCollection(records, writer, {
      is_incoming: true,
      party_book: 'customer',
      party_id: customer_id,
      settled: [{ kind: 'sale', id: bill.bill_id, amount: bill.due }],
      details: {
        payment_amount: toRupees(bill.due),
        payment_date: null,
        business_payment_account_id: null,
        transaction_utr: null,
        transaction_remarks: null,
        transaction_records: null,
        cheque: null,
      },
    });
    notify(records, writer.business_id, {
      title: `Collect ₹${toRupees(bill.due).toFixed(2)} by card`,
      subtitle: 'Payment Request',
      body: 'The desktop asks this phone to take the card payment of an open bill.',
      press_action_url: `orvanta://payments/pos/${credit_transaction_id}`,
    });
    return;
  }
}
