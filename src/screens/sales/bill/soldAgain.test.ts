/*
 * Checks how a sale that is typed again, after its save went unanswered, is matched with what was
 * first sent, and how its payment is fitted to the new total. Lines are priced by the real pricing
 * code against the shared store, passed through salePayload to stand for the first try, and given
 * to linesAgain beside the newly typed ones. The business type in the store decides which quantity
 * field and price a line gets, so a test that builds lines has to set it first.
 */
import { lineContext } from '@/core/sales/lineContext';
import { priced } from '@/core/sales/linePrice';
import { store } from '@/store';
import { NEW_SALE, type SaleLine } from '@/store/addSale';
import { BusinessType, updateBusiness } from '@/store/business';
import { updateUserPermissionsObject } from '@/store/userPermissions';

import { salePayload } from './salePayload';
import { goodsText, linesAgain, paidAgain } from './soldAgain';

const sellAs = (business_type_id: number) => {
  const { business } = store.getState();
  store.dispatch(updateBusiness({ ...business, business: { ...business.business, business_type_id } }));
};
// Once is enough, as no test here changes these permissions; the business type does change and is
// set inside the tests.
beforeAll(
  () => void store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false, sale_discount_limit_ignore: true })),
);

/** The first batch was cheaper, and is used up by now. */
const MRP: Record<number, number> = { 1: 100, 2: 100, 3: 120 };
type Change = Partial<SaleLine>;
/**
 * The bill discount is taken out of the changes because priced expects it as an argument of its
 * own. For a retailer, batch 1 sells at 100 * 0.9 = 90, which is 10% off; a bill discount of 5
 * makes that 85 and 15%.
 */
const line = (batch_id: number, packs: number, { bill_discount, ...changes }: Change = {}) => {
  const mrp = MRP[batch_id];
  const batch = {
    batch_id,
    medicine_id: 7,
    batch_mrp: mrp,
    batch_sale_rate: mrp * 0.9,
    batch_price_to_retailer: mrp * 0.7,
    batch_primary_pack: 10,
  };
  const quantity = lineContext().isRetail ? { qty_packs: packs } : { sale_transaction_quantity: packs };
  return priced({ ...batch, ...quantity, typed: {}, ...changes }, lineContext(), bill_discount) as SaleLine;
};
const sent = (lines: SaleLine[]) =>
  salePayload({ ...NEW_SALE(), products_sold: lines }, { type: BusinessType.retailer, schemeFollowsQuantity: false })
    .products_sold;
/**
 * The earlier lines go through salePayload, so linesAgain gets them in the shape of a request.
 * With the default of percent it returns before it rescales discounts given in rupees.
 */
const again = (typed: SaleLine[], before: SaleLine[], is_discount_in_percent = true) =>
  linesAgain({ ...NEW_SALE(), products_sold: typed, is_discount_in_percent }, sent(before));

type Row = [batch: number, packs: number, rate: number, discount?: number];
const other = { medicine_id: 8 };

// oxfmt-ignore
test.each<[string, typed: () => SaleLine[], before: () => SaleLine[], Row[]]>([
  ['its first batch is used up', () => [line(3, 2)], () => [line(1, 2)], [[1, 2, 90, 10]]],
  ['it came from two batches', () => [line(3, 1, other), line(3, 5)], () => [line(1, 2), line(2, 3)], [[3, 1, 108, 10], [1, 2, 90, 10], [2, 3, 90, 10]]],
  ['it comes from two batches now', () => [line(2, 2), line(3, 3)], () => [line(1, 5)], [[1, 5, 90, 10]]],
  ['there is more of it', () => [line(3, 3)], () => [line(1, 2)], [[3, 3, 108, 10]]],
  ['a price is typed', () => [line(3, 2, { typed: { rate: 80 } })], () => [line(1, 2, { typed: { discount: 5 } })], [[1, 2, 80, 20]]],
  ['a discount is typed', () => [line(3, 2, { typed: { discount: 30 } })], () => [line(1, 2)], [[1, 2, 70, 30]]],
  ['it had a price of its own', () => [line(3, 2)], () => [line(1, 2, { typed: { rate: 85 } })], [[1, 2, 85, 15]]],
  ['the bill has the same discount', () => [line(3, 2, { bill_discount: 5 })], () => [line(1, 2, { bill_discount: 5 })], [[1, 2, 85, 15]]],
  ['the bill has another discount', () => [line(3, 2, { bill_discount: 20 })], () => [line(1, 2, { bill_discount: 5 })], [[1, 2, 70, 30]]],
])('typed again after a lost answer, a product is as it was sent, but for what was typed: %s', (_, typed, before, rows) => {
  // The rows hold functions because a line is priced the moment it is built, and that must wait
  // for the business type.
  sellAs(BusinessType.retailer);
  // With another bill discount, the sent line first gets back its own 10% and then loses the new
  // 20 instead of the former 5: 100 - 30 = 70.
  const lines = again(typed(), before());
  expect(lines.map((one) => [one.batch_id, one.qty_packs, one.sale_transaction_rate, one.sale_transaction_item_discount])).toEqual(rows);
});

test('so many rupees off the bill stay so many', () => {
  // The share is scaled by the two sums: 5 * 240 / 200 = 6, which comes off the sent batch's rate
  // of 90.
  sellAs(BusinessType.retailer);
  // ₹12 of ₹240, and of ₹200.
  expect(again([line(3, 2, { bill_discount: 5 })], [line(1, 2)], false)).toMatchObject([
    { batch_id: 1, bill_discount: 6, sale_transaction_rate: 84 },
  ]);
});

/**
 * Only the mark in `typed` lets a different number of free packs replace the sent one; without it
 * the sent lines keep theirs.
 */
const free = (packs: number, isTyped = false): Change => ({
  sale_transaction_free_quantity: packs,
  typed: isTyped ? { free: true } : {},
});

// In the last row, of 3 free packs the sent batch takes min(3, 1) = 1, and the 2 that are left go
// on an added line of batch 3 that sells nothing.
test.each<[string, typed: Change, before: Change, [batch: number, packs: number, free: number][]]>([
  ['their batch gives none now', free(0), free(1), [[1, 10, 1]]],
  ['fewer are typed', free(0, true), free(1), [[1, 10, 0]]],
  [
    'more are typed than were sent',
    free(3, true),
    free(1),
    [
      [1, 10, 1],
      [3, 0, 2],
    ],
  ],
])('a distributor’s free packs are as they were sent or typed since: %s', (_, typed, before, rows) => {
  sellAs(BusinessType.distributor);
  const [now, then] = [[line(3, 10, typed)], [line(1, 10, before)]];
  // Free packs must not count among the goods here, or linesAgain would take the sales for
  // different ones and return the typed line.
  expect(goodsText({ products_sold: now })).toBe(goodsText({ products_sold: then }));
  const lines = again(now, then);
  expect(lines.map((one) => [one.batch_id, one.sale_transaction_quantity, one.sale_transaction_free_quantity])).toEqual(rows);
  // Batch 1 goes to a retailer at 100 * 0.7 = 70; batch 3 would give 84.
  expect(lines[0].sale_transaction_rate).toBe(70);
});

test('a sale typed again is known by its products and packs, from whatever batches and at whatever price', () => {
  sellAs(BusinessType.retailer);
  const of = (...lines: SaleLine[]) => goodsText({ products_sold: lines });
  const [sold, second] = [line(1, 1, { qty_units: 5 }), line(1, 1, other)];
  // Both sides hold one and a half packs of product 7, at ten units a pack, and one pack of
  // product 8. That product 8 stands between the two batches changes nothing.
  expect(of(line(2, 0, { qty_units: 5 }), second, line(3, 1))).toBe(of(sold, second));
  expect(of(sold, { ...second, qty_packs: 2 })).not.toBe(of(sold, second));
});

test.each([
  ['all of it', 240, 200, undefined],
  ['what it came to at first', 200, 200, undefined],
  ['a part', 50, 50, '2026-05-09'],
  ['nothing', 0, 0, '2026-05-09'],
])('what was paid for a bill that comes to less than it was typed for: %s', (_, payment_amount, expected, sale_due_date) => {
  // A payment of the whole 240 shrinks to 200, and one of 200 now covers the bill, so both lose
  // the due date. Smaller amounts stay as they are and keep it.
  const form = { payment_total_amount: 240, payment_amount, sale_due_date: '2026-05-09' };
  expect(paidAgain(form, 200)).toEqual({ payment_total_amount: 200, payment_amount: expected, sale_due_date });
});
