/*
 * Builds the text of a payment receipt from the payment and its sender, choosing the greeting and
 * the announcement by the direction of the payment.
 */
import type { ReceiptPayment } from '@/api/payments';
import type { Identifier } from '@/store/types';

type Sender = { business_name?: string; business_user_mobile_number?: Identifier };

/** What WhatsApp sends with a receipt; it sets in bold what stands between asterisks. */
export function receiptMessage(payment: ReceiptPayment, { business_name, business_user_mobile_number }: Sender): string {
  const { is_payment_in, party_name } = payment;
  // The empty strings turn into blank lines when joined, and the two at the end leave the text
  // closing on two line breaks. A numeric mobile number needs no conversion, because join makes
  // text of it.
  return [
    is_payment_in ? `Dear *${party_name}*,` : `Kind Attn: *${party_name}*,`,
    '',
    is_payment_in ? "We've received your Payment!" : "We've just made you a Payment!",
    '',
    `Receipt Number: *${payment.payment_invoice_no}*`,
    `Payment Date: *${payment.payment_date}*`,
    `Payment Amount: *Rs. ${payment.payment_amount}*`,
    `Here's your Payment Receipt: ${payment.payment_receipt_url}`,
    '',
    `Your Updated Account Balance: *Rs. ${payment.party_due}*`,
    '',
    `*${business_name}*`,
    business_user_mobile_number,
    '',
    'PS: Reply back to this message to make the links active',
    '',
    '',
  ].join('\n');
}
