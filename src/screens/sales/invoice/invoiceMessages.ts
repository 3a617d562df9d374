/*
 * Puts together the plain text of two messages to a customer: one that comes with the invoice and
 * one that asks for what is due. Both take the record apart with empty defaults, turn each value
 * into a labelled line, and join the pieces. A missing value drops its line, label included, so a
 * sparse record still gives a readable text.
 */
import type { SaleInvoice } from '@/api/saleInvoices';
import { readAmount, toTitleCase } from '@/core/values';

type Sender = { business_name?: string; isRetailer: boolean };

/**
 * A 0 counts as given, so a balance of 0 is still written as "Rs. 0". An empty text does not.
 */
const given = (value: unknown) => value !== undefined && value !== null && value !== '';

/** A line whose value is missing is left out; what follows it stays. */
const line = (before: string, value: unknown, after = '', gap = '\n') =>
  given(value) ? `${before}${String(value)}${after}${gap}` : '';

/** What goes to the customer by WhatsApp with the link to the invoice. */
export function invoiceMessage({ sale_detail = {}, customer_detail = {}, ...invoice }: SaleInvoice, sender: Sender) {
  // With || a payable amount of 0 gives way too, not just a missing one: 0 and 99.5 give 99.5.
  const amount = readAmount(sale_detail.payable_amount) || readAmount(sale_detail.total_invoice_amount);
  // Only a flag that is exactly true hides the shop; a record without the flag offers it.
  const offersShop = sender.isRetailer && invoice.invoice?.invoice_remove_online_store_link !== true;
  // Each piece brings its own line breaks and the join adds none, so a dropped line leaves no gap.
  return [
    line('Greetings *', customer_detail.customer_name, '*,', '\n\n'),
    'Thank you for purchasing with us\n\n',
    line('Invoice Number: *', sale_detail.sale_invoice_no, '*'),
    line('Invoice Date: *', sale_detail.sale_invoice_date, '*'),
    line('Invoice Amount: *Rs. ', amount, '*'),
    line('Balance Amount: *Rs. ', sale_detail.balance ?? 0, '*'),
    line('Total Outstanding: *Rs. ', customer_detail.customer_net ?? 0, '*', '\n\n'),
    line("Here's your Invoice: ", sale_detail.invoice_url, '', '\n\n'),
    line('*', sender.business_name, '*'),
    line('', invoice.invoice?.invoice_contact_number, '', '\n\n'),
    offersShop ? line('You can also Shop with us Online: ', invoice.business_profile?.online_store_url, '', '\n\n') : '',
    'PS: Reply back to this message to make the links active\n\n',
  ].join('');
}

/** Asks for what is still due on one invoice. */
export function reminderMessage({ sale_detail = {}, customer_detail = {}, business_profile }: SaleInvoice, sender: Sender) {
  // The space between the two parts stays without remarks: 'partly paid' becomes 'Partly Paid '.
  const status = `${toTitleCase(sale_detail.payment_status ?? '')} ${sale_detail.payment_remarks ?? ''}`;
  return [
    line('Greetings from *', sender.business_name, '* ', '\n\n'),
    'This is a Gentle Reminder for you to settle your Due Payment mentioned below:\n\n',
    line('Invoice No : *', sale_detail.sale_invoice_no, '*'),
    line('Invoice Date : *', sale_detail.sale_invoice_date, '*'),
    line('Balance Due : *Rs. ', sale_detail.balance, '*'),
    line('Due Date : *', sale_detail.sale_due_date, '*'),
    line('Status : *', status, '*'),
    line('You can now pay us directly via UPI. Our UPI Address: ', business_profile?.business_bank_detail_upi),
    ' \n\n',
    line('Your Overall Balance Due: Rs. ', customer_detail.customer_net, '', '\n\n'),
    'Powered by Orvanta\n',
  ].join('');
}
