/*
 * Builds the reminder as an array of lines joined at the end. Optional lines are spread in from a
 * helper that gives one entry or none, so a missing value takes its whole line with it.
 */
import dayjs from 'dayjs';

import type { SaleTransaction } from '@/api/customers';
import type { Amount } from '@/store/types';

type Sender = { business_name?: string; business_bank_detail_upi?: string | null; invoice_contact_number?: string | null };

/** The line, unless its value is missing. */
const line = (before: string, value: Amount, after = '') =>
  value === undefined || value === null || value === '' ? [] : [`${before}${String(value)}${after}`];

/** Asks a customer by WhatsApp to pay what is open on one bill. */
export function reminderText(sale: SaleTransaction, customer_name: string | undefined, sender: Sender) {
  const { business_name, business_bank_detail_upi: upi, invoice_contact_number } = sender;
  // Unencoded, an `&` in the name would end the parameter and a `#` the query.
  const payee = encodeURIComponent(business_name ?? '');
  const payLink = upi && `upi://pay?pa=${upi}&pn=${payee}&am=${sale.balance_due}&cu=INR`;
  // Without the check dayjs would turn a missing date into today's.
  const date = sale.sale_invoice_date && dayjs(sale.sale_invoice_date).format('DD-MMM-YY');
  // The bare empty texts always stay as blank lines. Link and phone lines bring their own trailing
  // break, so their blank line goes when they do.
  return [
    ...line('Greetings *', customer_name, '*,'),
    '',
    business_name ? `This is a Friendly *Payment Reminder* from *${business_name}* ` : 'This is a Friendly *Payment Reminder* ',
    'Please find your *Due Invoices* below:',
    '',
    ...line('Invoice No : *', sale.sale_invoice_no, '*'),
    ...line('Invoice Date : ', date),
    ...line('Payable Amt : Rs. ', sale.payable_amount),
    ...line('Balance Amt : *Rs. ', sale.balance_due, '*'),
    ...line('Status : *', sale.payment_remarks, '*'),
    '',
    '='.repeat(34),
    ...line('Overall Balance Amt: *Rs. ', sale.balance_due, '*'),
    '',
    ...line('You can *Pay Us* using the following link: ', payLink, '\n'),
    ...line('Call us on *', invoice_contact_number, '* or *Reply Back* for any Questions\n'),
    'Sent via Orvanta Pharmacy Software',
  ].join('\n');
}
