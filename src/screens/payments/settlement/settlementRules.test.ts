/*
 * Runs the settlement rules on small lists of dues: spreading an amount, ticking with the amount
 * or the ticks in the lead, clearing, and carrying ticks over to a list read again. The helpers
 * build rows and reduce results to short tuples. Some tests feed one result into the next step, so
 * the order of their calls matters.
 */
import type { SettlementRow } from '@/api/payments';

import {
  calculateAmtToBeSettled,
  onAllInvoiceSelectedOrUnselected,
  onInvoiceRowSelect,
  selectInvoicesAutomaticallyBasedOnAmount,
  settleAgain,
  type TickResult,
} from './settlementRules';

/**
 * Ids count from 1 in the order of the dues, and the tests pick rows by them.
 */
const open = (...dues: number[]): SettlementRow[] => dues.map((balance_due, index) => ({ sale_id: index + 1, balance_due }));
/**
 * Due, part settled, and whether the row is out of reach; the tick itself is not compared.
 */
const settled = (rows: SettlementRow[]) => rows.map((row) => [row.balance_due, row.amount_settled, row.is_disabled]);
/**
 * Narrows the result to its rows. A refusal throws, so that the test fails with the rule's own
 * message.
 */
const rowsOf = (result: TickResult) => {
  if (result.isError) throw new Error(result.message);
  return result.settlements;
};
/**
 * Hands over a copy of the row with the new choice, as a press on the card does.
 */
const tick = (rows: SettlementRow[], id: number, is_selected: boolean, amount: number, isAmountLed: boolean) =>
  onInvoiceRowSelect(rows, { ...rows.find(({ sale_id }) => sale_id === id), is_selected }, amount, isAmountLed, 'sale_id');

// oxfmt-ignore
test.each([
  [700, [500, 300, 200], [[500, 500, false], [300, 200, false], [200, 0, true]], 0],
  [100, [0, 300], [[300, 100, false], [0, 0, true]], 0],
  [1200, [500, 300], [[500, 500, false], [300, 300, false]], 400],
  // Without rounding a trace would stay pending, and nobody could go on.
  [300.3, [100.1, 200.2], [[100.1, 100.1, false], [200.2, 200.2, false]], 0],
])('%p over dues of %p', (amount, dues, expected, pending) => {
  const rows = selectInvoicesAutomaticallyBasedOnAmount(amount, open(...dues));
  expect(settled(rows)).toEqual(expected);
  // Of 1200 the dues of 500 and 300 take 800, which leaves 400 pending.
  expect(calculateAmtToBeSettled(rows, amount, true)).toBe(pending);
});

test('while the amount leads, an unticked row gives its part back and the next one takes at most that', () => {
  // The first row takes 500 and the second the 200 that are left, so the third is out of reach.
  const spread = selectInvoicesAutomaticallyBasedOnAmount(700, open(500, 300, 200));
  // The freed 200 are pending again, which brings the third row back within reach.
  const unticked = rowsOf(tick(spread, 2, false, 700, true));
  expect(settled(unticked)).toEqual([
    [500, 500, false],
    [300, 0, false],
    [200, 0, false],
  ]);
  // The third row takes those 200. Nothing is pending then, so the unticked second row goes out of
  // reach.
  const ticked = rowsOf(tick(unticked, 3, true, 700, true));
  expect(settled(ticked)).toEqual([
    [500, 500, false],
    [300, 0, true],
    [200, 200, false],
  ]);
  expect(spread[0]).toBe(ticked[0]); // not drawn again
});

test('while the ticks lead, they make the amount, paise included', () => {
  // The amount starts at 0 and goes to 150.25, then 400.75, and back to 250.5 once the first row
  // is unticked.
  const rows = open(150.25, 250.5);
  const one = tick(rows, 1, true, 0, false) as { settlements: SettlementRow[]; recalculated_transaction_amt: number };
  expect(one.recalculated_transaction_amt).toBe(150.25);
  const both = tick(one.settlements, 2, true, 150.25, false) as typeof one;
  expect(both.recalculated_transaction_amt).toBe(400.75);
  const second = tick(both.settlements, 1, false, 400.75, false) as typeof one;
  expect([second.recalculated_transaction_amt, settled(second.settlements)]).toEqual([
    250.5,
    [
      [150.25, 0, false],
      [250.5, 250.5, false],
    ],
  ]);
  expect(settled(onAllInvoiceSelectedOrUnselected(false, both.settlements).settlements)).toEqual([
    [150.25, 0, false],
    [250.5, 0, false],
  ]);
});

// oxfmt-ignore
test.each([
  ['as it was, with a new invoice below', [500, 300, 200, 90], 700, [[500, 500], [300, 200], [200, 0], [90, undefined]]],
  ['the first one settled: the next ones take the amount', [undefined, 300, 500], 700, [[300, 300], [500, 400]]],
  ['a part of it settled, and too little left', [100, 300, 200], 600, [[100, 100], [300, 300], [200, 200]]],
])('read again: %s', (_, dues, amount, expected) => {
  // Leaves 500 on the first row, 200 on the second and nothing on the third.
  const before = selectInvoicesAutomaticallyBasedOnAmount(700, open(500, 300, 200));
  // An undefined due drops its row, yet the others keep the ids of their positions.
  const read = dues.flatMap((balance_due, index) => (balance_due === undefined ? [] : { sale_id: index + 1, balance_due }));
  // With the first row gone, the ticked second one takes 300 and the third 400. In the last case
  // the dues come to 600, so the amount is cut from 700 to that.
  const again = settleAgain(read, before, 700);
  expect([again.amount, again.rows.map((row) => [row.balance_due, row.amount_settled])]).toEqual([amount, expected]);
});
