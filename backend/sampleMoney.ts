/*
 * Adds money traffic to a shop that already has accounts, payments and a ledger. First it moves
 * money between till, banks and wallet over the last 60 days. Then it takes recent cash payments
 * and saves them again as payments by cheque, clearing every second one. The accounts found at the
 * start serve both halves.
 */
import { today, toRupees, type BillKind } from './books.ts';
import type { Records } from './records.ts';
import { AccountType, findAccounts } from './trade/accounts.ts';
import { saveMovement } from './trade/accountTransactions.ts';
import { clearCheque } from './trade/cheques.ts';
import { moment, savePayment, type Writer } from './trade/payments.ts';

const at = (daysAgo: number, time: string) => moment(`${today(daysAgo)} ${time}`);
/**
 * Spread before the fields that differ, so that a later key can replace an empty one.
 */
const noProof = { transaction_utr: '', transaction_remarks: '', transaction_records: '[]' };

/** How the sample shops carry their money between till and banks, and what they were paid by cheque. */
export function addMoneyMoves(records: Records, writer: Writer) {
  const accounts = findAccounts(records, writer.business_id);
  const ofType = (type: number) =>
    accounts.filter((account) => account.payment_account_type_id === type).map((account) => account.business_payment_account_id);
  // Depends on the order that findAccounts gives: the first bank account is the one for daily use,
  // the second is where savings go.
  const [[cash], [bank, savings], [wallet]] = [AccountType.cash, AccountType.bank, AccountType.wallet].map(ofType);

  // A null side stands for money that enters or leaves without a counterpart, such as interest or
  // charges, and marks the entry as an adjustment. Only moves between two accounts other than the
  // till get a transfer number: 43 from wallet to bank gives 518640000301.
  const move = (from: number | null, to: number | null, transaction_amount: number, date: string, transaction_remarks = '') =>
    saveMovement(records, writer, {
      transaction_debit_account_id: from,
      transaction_credit_account_id: to,
      is_adjustment_entry: from === null || to === null,
      transaction_amount,
      transaction_date: date,
      image_url: '',
      ...noProof,
      transaction_utr: [from, to].some((id) => id === cash || id === null) ? '' : String(518640000000 + transaction_amount * 7),
      transaction_remarks,
    });
  // Enough of the last week for a second page of a statement.
  for (let daysAgo = 60; daysAgo > 0; daysAgo--) {
    // Leaves days 60, 54 and so on down to 12, with one deposit each, and all of the last seven
    // days with six moves each: 9 + 42 = 51 moves.
    if (daysAgo > 7 && daysAgo % 6 !== 0) continue;
    move(cash, bank, 1500 + daysAgo * 25, at(daysAgo, '19:55'), 'Evening deposit');
    if (daysAgo <= 7) {
      move(wallet, bank, 40 + daysAgo, at(daysAgo, '21:10'), 'Settlement of the day');
      move(bank, savings, 500, at(daysAgo, '11:05'), 'Rent put aside');
      move(bank, cash, 200 + daysAgo, at(daysAgo, '09:20'), 'Change for the till');
      move(null, bank, 12.5, at(daysAgo, '23:30'), 'INTEREST CREDITED');
      move(bank, null, 5.9, at(daysAgo, '23:45'), 'SMS CHARGES');
    }
  }

  type Paid = {
    payment_id: number;
    is_incoming: boolean;
    party_book: 'customer' | 'distributor';
    party_id: number;
    payment_amount: number;
    payment_date: string;
    initial_bill_kind: BillKind | null;
    initial_bill_id: number | null;
  };
  // Incoming payments that belong to an initial bill are left out, outgoing ones are not. The
  // payment id settles ties between equal dates, so the choice is stable.
  const newest = (isIncoming: boolean, count: number) =>
    records.rows<Paid>(
      `SELECT * FROM payments WHERE business_id = ? AND is_incoming = ? AND party_id <> 0 AND business_payment_account_id = ?
         AND (initial_bill_kind IS NULL OR NOT is_incoming)
       ORDER BY payment_date DESC, payment_id DESC LIMIT ?`,
      writer.business_id,
      isIncoming,
      cash,
      count,
    );
  const banks = [bank, savings, cash];
  for (const [index, paid] of [...newest(true, 8), ...newest(false, 4)].entries()) {
    // Saving the payment again needs to know which bills it settled, so that is read from the
    // ledger first. Ledger amounts carry a sign, hence abs.
    const settled = records.rows<{ kind: BillKind; id: number; amount: number }>(
      `SELECT bill_kind AS kind, bill_id AS id, abs(amount) AS amount FROM ledger
       WHERE document_kind = 'payment' AND document_id = ? AND bill_id IS NOT NULL`,
      paid.payment_id,
    );
    // The spread row keeps the payment id, by which the new cheque is found afterwards. Its stored
    // amount is turned into rupees for the details, while the settled amounts stay as the ledger
    // has them.
    savePayment(records, writer, {
      ...paid,
      settled,
      initialBill: paid.initial_bill_kind ? { kind: paid.initial_bill_kind, id: paid.initial_bill_id! } : undefined,
      details: {
        payment_amount: toRupees(paid.payment_amount),
        payment_date: paid.payment_date,
        business_payment_account_id: null,
        transaction_utr: null,
        transaction_remarks: null,
        transaction_records: null,
        cheque: {
          cheque_no: String(123 + index * 311).padStart(6, '0'),
          cheque_micr: '411002004',
          cheque_date: paid.payment_date.slice(0, 10),
        },
      },
    });
    const { cheque_id } = records.row<{ cheque_id: number }>(
      'SELECT cheque_id FROM cheques WHERE payment_id = ?',
      paid.payment_id,
    )!;
    // All but two came within the days that the register shows at first.
    const daysAgo = index === 2 || index === 9 ? 20 : index % 6;
    // Odd places are cleared and even ones stay open. Incoming cheques 1, 3, 5 and 7 go to
    // savings, bank, cash and savings; outgoing ones are always drawn on the first bank account.
    if (index % 2 === 1) {
      clearCheque(records, writer, cheque_id, {
        ...noProof,
        business_payment_account_id: paid.is_incoming ? banks[index % 3] : bank,
        transaction_date: at(daysAgo, '12:15'),
        transaction_utr: index % 4 === 1 ? String(518900000000 + index) : '',
      });
    }
    records.update('cheques', { came_on: at(daysAgo, '12:15'), is_external: index === 4 }, 'cheque_id', cheque_id);
  }
}
