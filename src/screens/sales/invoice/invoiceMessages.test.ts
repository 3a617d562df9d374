/*
 * Builds both customer messages from one sample invoice and compares the whole text, so a changed
 * space or line break fails here as well. The same record is then varied: another sender, a hidden
 * shop link, and an empty record.
 */
import type { SaleInvoice } from '@/api/saleInvoices';

import { invoiceMessage, reminderMessage } from './invoiceMessages';

/**
 * payable_amount is 0, so the invoice message goes on to total_invoice_amount and shows Rs. 99.5.
 */
const invoice: SaleInvoice = {
  sale_detail: {
    sale_invoice_no: 'Invoice/12',
    sale_invoice_date: '2026-12-25',
    payable_amount: 0,
    total_invoice_amount: 99.5,
    balance: 40,
    payment_status: 'partly paid',
    invoice_url: 'https://i.example/12',
  },
  customer_detail: { customer_name: 'Asha & Co', customer_net: 140 },
  invoice: { invoice_contact_number: '9800000000' },
  business_profile: { online_store_url: 'https://s.example', business_bank_detail_upi: 'shop@upi' },
};
const sender = { business_name: 'Corner Medicals', isRetailer: true };

test('the invoice message names amount, dues and links; only a pharmacy offers its shop', () => {
  expect(invoiceMessage(invoice, sender)).toBe(
    'Greetings *Asha & Co*,\n\nThank you for purchasing with us\n\nInvoice Number: *Invoice/12*\n' +
      'Invoice Date: *2026-12-25*\nInvoice Amount: *Rs. 99.5*\nBalance Amount: *Rs. 40*\nTotal Outstanding: *Rs. 140*\n\n' +
      "Here's your Invoice: https://i.example/12\n\n*Corner Medicals*\n9800000000\n\n" +
      'You can also Shop with us Online: https://s.example\n\nPS: Reply back to this message to make the links active\n\n',
  );
  expect(invoiceMessage(invoice, { ...sender, isRetailer: false })).not.toContain('Shop with us');
  // The sender is still a retailer here and the shop address is still in the record, so the flag
  // alone takes the line away.
  const hidden = { ...invoice, invoice: { invoice_remove_online_store_link: true } };
  expect(invoiceMessage(hidden, sender)).not.toContain('Shop with us');
});

test('the reminder leaves out what the record lacks, and never says "undefined"', () => {
  // The sample has no sale_due_date, so no such line is expected. The space in "Partly Paid *"
  // stands before the missing remarks.
  expect(reminderMessage(invoice, sender)).toBe(
    'Greetings from *Corner Medicals* \n\nThis is a Gentle Reminder for you to settle your Due Payment mentioned below:\n\n' +
      'Invoice No : *Invoice/12*\nInvoice Date : *2026-12-25*\nBalance Due : *Rs. 40*\nStatus : *Partly Paid *\n' +
      'You can now pay us directly via UPI. Our UPI Address: shop@upi\n \n\nYour Overall Balance Due: Rs. 140\n\nPowered by Orvanta\n',
  );
  expect(reminderMessage({}, sender) + invoiceMessage({}, sender)).not.toMatch(/undefined|null/);
});
