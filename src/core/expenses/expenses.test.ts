/*
 * Checks two things: the arithmetic that turns expense lines into the amount to pay, and the life
 * of the one open expense. The second part runs on the real store, so a test starts with whatever
 * the one before it left open or put aside. Expenses are opened through `addNewExpense`,
 * `enterExpense` and `viewExpense`, changed in between, and then read back with `currentExpense`.
 */
import { store } from '@/store';
import { updateBusiness } from '@/store/business';
import { resetBusinessData } from '@/store/resetBusinessData';

import { changeExpense, changeExpenseParty, currentExpense } from './changeExpense';
import {
  getExpenseItemAmount,
  getExpenseRoundOff,
  getExpenseSubtotal,
  getExpenseTotalAmount,
  getExpenseTotalAmountRounded,
  getExpenseTotalQuantity,
  getServiceGSTAmountSum,
  getServiceTaxableSum,
} from './expenseAmounts';
import { addNewExpense, enterExpense, viewExpense } from './openExpense';

/**
 * Quantity and GST rate may be text as well as numbers, and both forms must give the same figures
 * in the table below. Without `gst` the rate is undefined, which counts as no GST.
 */
const line = (quantity: number | string, rate: number, gst?: number | string) => ({
  expense_transaction_quantity: quantity,
  expense_transaction_rate: rate,
  expense_gst_rate: gst,
});

// For two pieces at 50.25 the taxable sum is 100.5, 18 % of it is 18.09, the total 118.59, the
// payable amount 119 and the round-off 0.41. An exact half goes to the even rupee in both cases
// here: 100.5 becomes 100, and 117.5 becomes 118. An empty quantity with a rate that is not a
// number must come to zeros, not to NaN.
test.each([
  [line(1, 99.99, 18), true, { taxable: 99.99, gst: 18, total: 117.99, payable: 118, roundOff: 0.01 }],
  [line(1, 99.99, '18'), true, { taxable: 99.99, gst: 18, total: 117.99, payable: 118, roundOff: 0.01 }],
  [line(1, 99.99, 18), false, { taxable: 99.99, gst: 0, total: 99.99, payable: 100, roundOff: 0.01 }],
  [line(2, 50.25, 18), true, { taxable: 100.5, gst: 18.09, total: 118.59, payable: 119, roundOff: 0.41 }],
  [line(2, 50.25, 18), false, { taxable: 100.5, gst: 0, total: 100.5, payable: 100, roundOff: -0.5 }],
  [line(1, 117.5), true, { taxable: 117.5, gst: 0, total: 117.5, payable: 118, roundOff: 0.5 }],
  [line(1, 100.4, 18), true, { taxable: 100.4, gst: 18.07, total: 118.47, payable: 118, roundOff: -0.47 }],
  [line('', NaN), true, { taxable: 0, gst: 0, total: 0, payable: 0, roundOff: 0 }],
])('%o comes to the rupee, with GST %s', (item, withGst, figures) => {
  const lines = [item];
  // The round-off is the payable amount less the total, so it is negative when rounding goes down:
  // 118 - 118.47 = -0.47.
  expect({
    taxable: getServiceTaxableSum(lines),
    gst: getServiceGSTAmountSum(lines, withGst),
    total: getExpenseTotalAmount(lines, withGst),
    payable: getExpenseTotalAmountRounded(lines, withGst),
    roundOff: getExpenseRoundOff(lines, withGst),
  }).toEqual(figures);
  expect(getExpenseSubtotal(lines)).toBe(figures.taxable);
});

test('a rate that holds the GST is brought back; quantities count as they are held', () => {
  // Here the rate includes the GST: 3 × 100 = 300, and 300 / 1.12 = 267.86. Likewise 118 / 1.18 =
  // 100, while the line without a GST rate keeps its 118.
  const amounts = [line(3, 100, 12), line(2, 59, 18), line(2, 59)].map((item) => getExpenseItemAmount(item, true));
  expect(amounts).toEqual([267.86, 100, 118]);
  // The plain sum would be 8; 7.5 holds that 1.5 as a number and '1.5' as text are not counted
  // alike.
  expect(getExpenseTotalQuantity([line(2, 1), line('3', 1), {}, line(1.5, 1), line('1.5', 1)])).toBe(7.5);
  expect(getExpenseTotalQuantity(undefined)).toBe(0);
});

test('a new expense leaves nothing of the last one, and a party nothing of the one before', () => {
  changeExpense({ products: [line(1, 1)], payment: { transaction_utr: 'X' } });
  // `total` is put in to show that only the id and the name are taken from a category, while a
  // party is spread in whole.
  addNewExpense({ expense_category_id: 2, expense_category: 'Rent', total: 5 } as object, { party_id: 4, party_gstin: '27' });
  expect(currentExpense()).toMatchObject({ view_mode: 'add', products: [], payment: {} });
  expect(currentExpense().expense_detail).toMatchObject({ expense_category: 'Rent', party_id: 4, expense_with_gst: false });
  expect(currentExpense().expense_detail).not.toHaveProperty('total');

  changeExpenseParty({ party_id: 5, party_name: 'Tea Stall' });
  // The GSTIN of party 4 must not stay with party 5, which brings none, yet the category chosen
  // before is kept.
  expect(currentExpense().expense_detail).toMatchObject({ party_id: 5, party_gstin: undefined, expense_category_id: 2 });

  const before = store.getState().addExpense;
  viewExpense({});
  // Without an id nothing is opened, so the store must still hold the very same object, not just
  // an equal one.
  expect(store.getState().addExpense).toBe(before);
  viewExpense({ expense_id: 9 });
  expect(currentExpense()).toMatchObject({ view_mode: 'view', expense_detail: { expense_id: 9 } });
  expect(currentExpense().expense_detail.party_id).toBeUndefined();
});

test('an expense that was broken off is gone on with, one that was given up or saved is not', () => {
  // The test before put its Rent expense aside on viewing number 9, and `enterExpense` could
  // otherwise go on with that one.
  store.dispatch(resetBusinessData());
  enterExpense();
  changeExpense({ products: [line(1, 70)] });
  const { begun_at } = currentExpense();
  // After a restart, other expenses are looked at first.
  viewExpense({ expense_id: 9 });
  // The first view puts the entered expense aside. The second finds a viewed one open, which is
  // not put aside, so the entered one must still be waiting.
  viewExpense({ expense_id: 8 });
  enterExpense();
  // Going on gives the expense a new `begun_at`; its first one lives on in `first_begun_at`.
  expect(currentExpense()).toMatchObject({ first_begun_at: begun_at, view_mode: 'add', products: [line(1, 70)] });
  expect(currentExpense().expense_detail.expense_id).toBeUndefined();

  // Another user of the phone begins his own, and the first finds his again.
  const { business } = store.getState();
  // With another user id `currentBusiness` no longer matches the `entered_by` of the expense put
  // aside, so an empty one is begun.
  store.dispatch(updateBusiness({ ...business, business: { ...business.business, business_user_id: 77 } }));
  enterExpense();
  expect(currentExpense().products).toEqual([]);
  store.dispatch(updateBusiness(business));
  enterExpense();
  expect(currentExpense()).toMatchObject({ first_begun_at: begun_at, products: [line(1, 70)] });

  // A done expense is not put aside, so the next entry has nothing to go back to.
  changeExpense({ is_done: true });
  enterExpense();
  expect(currentExpense()).toMatchObject({ products: [], is_done: false });
});
