/*
 * Pins the wording of `reminderText`, once with everything filled in and once with nearly
 * everything missing.
 */
import { reminderText } from './reminder';

/**
 * Payable and balance differ, so a mix-up of the two would show in the text.
 */
const sale = {
  sale_invoice_no: 'SLV-01279',
  sale_invoice_date: '2025-07-02',
  payable_amount: 8640,
  balance_due: 6140.5,
  payment_remarks: 'Due in 12 days',
};

test('the reminder names the bill, what is open on it and how to pay', () => {
  // The space, `&` and `#` in the name must be encoded in the link but stay readable in the
  // message.
  const text = reminderText(sale, 'Raghavendra Rao', {
    business_name: 'Asha & Sons #1',
    business_bank_detail_upi: 'asha@practice',
    invoice_contact_number: '9800000011',
  });
  // Compared whole, so blank lines and the space after the business name count too.
  expect(text).toBe(`Greetings *Raghavendra Rao*,

This is a Friendly *Payment Reminder* from *Asha & Sons #1* 
Please find your *Due Invoices* below:

Invoice No : *SLV-01279*
Invoice Date : 02-Jul-25
Payable Amt : Rs. 8640
Balance Amt : *Rs. 6140.5*
Status : *Due in 12 days*

==================================
Overall Balance Amt: *Rs. 6140.5*

You can *Pay Us* using the following link: upi://pay?pa=asha@practice&pn=Asha%20%26%20Sons%20%231&am=6140.5&cu=INR

Call us on *9800000011* or *Reply Back* for any Questions

Sent via Orvanta Pharmacy Software`);
});

test('what is missing leaves no trace', () => {
  const text = reminderText({ ...sale, payment_remarks: '' }, undefined, {});
  expect(text).not.toMatch(/undefined|Pay Us|Call us|Status|Greetings/);
});
