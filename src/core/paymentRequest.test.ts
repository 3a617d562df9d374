/*
 * Pins which addresses yield an id: "posts" on another site does not count, since a part there
 * must equal "pos".
 */
import { paymentRequestId } from './paymentRequest';

test.each([
  ['payments/pos/17', '17'],
  ['orvanta://payments/pos/17?from=push', '17'],
  ['/payments/pos/17/', '17'],
  ['helpandsupport/search/deposit', null],
  ['pos', null],
  ['https://blog.example/posts/gst', null],
  ['https://pay.example/pos/17', '17'],
])('%p asks for the collection %p', (address, id) => {
  expect(paymentRequestId(address)).toBe(id);
});
