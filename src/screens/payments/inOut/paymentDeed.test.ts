/*
 * Checks when `paymentDeed` takes a newly typed payment for the one sent before, by amount, cut
 * amount and party.
 */
import { paymentDeed } from './paymentDeed';

// Columns after the name: amount sent, `too_much`, amount typed now, same party, expected. In the
// paise row 356.04 is floored to 356 and matches; 1000 does not begin with '2000', nor equal 750.
test.each([
  ['was more than is due now', 1000, '1000', 750, true, true],
  ['began like this, and went on from what is due', 1000, '10', 750, true, true],
  ['is not the first', 1000, '2000', 750, true, false],
  ['is just what is due now', 1000, undefined, 750, true, false],
  ['lacks the paise, which come with a ticked invoice', 356.04, undefined, 356, true, true],
  ['is the same amount from somebody else', 1000, undefined, 1000, false, false],
  ['is all that somebody else owes', 1000, '1000', 750, false, false],
])('a payment is known again by its amount: what is typed now %s', (_, sent, too_much, typed, isSameParty, expected) => {
  const { isSame } = paymentDeed({ entity_type: 'customer', entity_id: 59 }, { party_name: 'Asha' }, too_much);
  const [first, second] = [sent, typed].map((payment_amount) => ({ payment: { payment_amount }, payment_transactions: [] }));
  expect(isSame!(first, second, isSameParty)).toBe(expected);
});
