/*
 * Checks how a payment's ids are worked out, how its mode is put into words, and the whole receipt
 * text for a payment out, line breaks included.
 */
import { paymentIds, paymentMode } from './savedPayment';
import { receiptMessage } from './receiptMessage';

jest.mock('@/api/fetchAPI');

test('a payment is found by its own id, or by the code of its kind', () => {
  // The code posrs matches one name only, so 57 lands under that name and the others are dropped.
  expect(paymentIds({ pay_id_type: 'posrs', payment_summary_id: 57 })).toEqual({ payment_out_sale_return_summary_id: 57 });
  // The 12 stands under its own name already, while 99 goes to the name whose code is pops.
  expect(paymentIds({ payment_in_sales_summary_id: 12, payment_summary_id: 99, pay_id_type: 'pops' })).toEqual({
    payment_in_sales_summary_id: 12,
    payment_out_purchase_summary_id: 99,
  });
});

test('the mode names the account, the cheque or the notes', () => {
  const transaction = { payment_account_type_id: 2, payment_account_display_name: 'Shop', bank_account_no: '001234471' };
  // The label ends in the last four digits of 001234471. Account type 0 must count as a cheque,
  // and customer id 0 as a customer, so neither may be tested for truthiness.
  expect([
    paymentMode({ transaction }),
    paymentMode({ transaction: { payment_account_type_id: 0 } }),
    paymentMode({ payment: { customer_id: 0 } }),
    paymentMode({ payment: { distributor_id: 3 } }),
  ]).toEqual(['Shop - 4471', 'Cheque', 'Credit Note', 'Debit Note']);
});

test('the message for a payment out', () => {
  // Without is_payment_in the payment counts as one going out.
  const payment = {
    party_name: 'Asha',
    payment_invoice_no: 'PO/1',
    payment_date: '2026-01-05',
    payment_amount: 10.5,
    payment_receipt_url: 'https://r',
    party_due: -5,
  };
  expect(receiptMessage(payment, { business_name: 'Shop', business_user_mobile_number: 98 })).toBe(
    "Kind Attn: *Asha*,\n\nWe've just made you a Payment!\n\nReceipt Number: *PO/1*\nPayment Date: *2026-01-05*\nPayment Amount: *Rs. 10.5*\nHere's your Payment Receipt: https://r\n\nYour Updated Account Balance: *Rs. -5*\n\n*Shop*\n98\n\nPS: Reply back to this message to make the links active\n\n",
  );
});
