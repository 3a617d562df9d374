import type { SettledBill, SettlementRow } from '@/api/payments';
import { roundOffDecimals, readAmount } from '@/core/values/money';

/** The member by which a tap finds its row. */
export type RowKey = 'sale_id' | 'purchase_id' | 'credit_note_no' | 'debit_note_no';

/** An opening balance has none. */
export const idOf = (row: SettlementRow | SettledBill) =>
  String(row.sale_id ?? row.purchase_id ?? row.sale_return_id ?? row.purchase_return_id);

const dueOf = (row: SettlementRow) => readAmount(row.balance_due);

type Settled = Required<Pick<SettlementRow, 'is_selected' | 'amount_settled' | 'is_disabled'>>;

/** A party can have hundreds of invoices: a row that stays as it is stays the same record, and is not drawn again. */
function settle(row: SettlementRow, settled: Settled): SettlementRow {
  const isSame =
    row.is_selected === settled.is_selected &&
    row.amount_settled === settled.amount_settled &&
    row.is_disabled === settled.is_disabled;
  return isSame ? row : { ...row, ...settled, curr_balance_due: roundOffDecimals(dueOf(row) - settled.amount_settled) };
}

/** Spreads an amount over the rows in their order. Those that it reaches come first. */
export function selectInvoicesAutomaticallyBasedOnAmount(amount: number, rows: SettlementRow[]): SettlementRow[] {
  let rest = amount;
  const spread = rows.map((row) => {
    const amount_settled = Math.max(0, Math.min(dueOf(row), rest));
    const is_selected = amount_settled > 0;
    rest = roundOffDecimals(rest - amount_settled);
    return settle(row, { is_selected, amount_settled, is_disabled: !is_selected });
  });
  return [...spread.filter((row) => row.is_selected), ...spread.filter((row) => !row.is_selected)];
}

/**
 * The rows as they are read again, with the ticks as they were. Where another phone has settled or deleted what they were to
 * pay, the amount goes on to the next ones, as far as these take it.
 */
export function settleAgain(read: SettlementRow[], before: SettlementRow[], amount: number) {
  const now = new Map(read.map((row) => [idOf(row), row]));
  const known = new Set(before.map(idOf));
  const rows = [
    ...before.flatMap(({ is_selected = false, amount_settled = 0, is_disabled = false, ...row }) => {
      const found = now.get(idOf(row));
      return found ? settle(found, { is_selected, amount_settled, is_disabled }) : [];
    }),
    ...read.filter((row) => !known.has(idOf(row))),
  ];
  const isSelected = (row: SettlementRow) => Boolean(row.is_selected);
  const ticked = rows.filter(isSelected);
  const isStillOpen = ticked.every((row) => dueOf(row) >= (row.amount_settled ?? 0));
  if (isStillOpen && ticked.length === before.filter(isSelected).length) return { rows, amount };
  const left = Math.min(amount, roundOffDecimals(rows.reduce((sum, row) => sum + dueOf(row), 0)));
  const inTurn = [...ticked, ...rows.filter((row) => !isSelected(row))];
  return { rows: selectInvoicesAutomaticallyBasedOnAmount(left, inTurn), amount: left, isAmountLed: true };
}

/** The part of the amount that no row takes yet. */
export function calculateAmtToBeSettled(rows: SettlementRow[] = [], amount: number, isAmountLed: boolean): number {
  if (!isAmountLed) return amount;
  const settled = rows.reduce((sum, row) => sum + (row.is_selected ? (row.amount_settled ?? 0) : 0), 0);
  return roundOffDecimals(amount - settled);
}

export type TickResult =
  | { isError: true; message: string }
  | { isError?: false; settlements: SettlementRow[]; recalculated_transaction_amt?: number };

/**
 * Ticks or unticks a row; `tapped` holds the new choice. While the amount leads, a row takes at most what is left of it;
 * otherwise it counts whole, and the amount follows.
 */
export function onInvoiceRowSelect(
  rows: SettlementRow[],
  tapped: SettlementRow,
  amount: number,
  isAmountLed: boolean,
  key: RowKey,
): TickResult {
  const is_selected = Boolean(tapped.is_selected);
  const isTapped = (row: SettlementRow) => row[key] === tapped[key];

  if (!isAmountLed) {
    let total = amount;
    const settlements = rows.map((row) => {
      if (!isTapped(row)) return row;
      total += is_selected ? dueOf(row) : -dueOf(row);
      return settle(row, { is_selected, amount_settled: is_selected ? dueOf(row) : 0, is_disabled: Boolean(row.is_disabled) });
    });
    return { settlements, recalculated_transaction_amt: roundOffDecimals(total) };
  }

  const chosen = rows.map((row) => (isTapped(row) ? { ...row, is_selected } : row));
  let pending = calculateAmtToBeSettled(chosen, amount, true);
  if (pending < 0) return { isError: true, message: `${pending} amount left to be settled` };
  const ticked = chosen.map((row) => {
    if (!isTapped(row)) return row;
    if (!is_selected) return settle(row, { is_selected, amount_settled: 0, is_disabled: false });
    const amount_settled = Math.min(dueOf(row), pending);
    if (amount_settled <= 0) return row;
    pending = roundOffDecimals(pending - amount_settled);
    return settle(row, { is_selected, amount_settled, is_disabled: false });
  });
  const settlements = ticked.map((row) => {
    const is_disabled = !row.is_selected && pending === 0;
    return Boolean(row.is_disabled) === is_disabled ? row : { ...row, is_disabled };
  });
  return { settlements };
}

/** The screens only ever clear all rows: when the amount is emptied. */
export function onAllInvoiceSelectedOrUnselected(select: boolean, rows: SettlementRow[]) {
  const settlements = rows.map((row) =>
    settle(row, { is_selected: select, amount_settled: select ? dueOf(row) : 0, is_disabled: false }),
  );
  const recalculated_transaction_amt = select ? roundOffDecimals(rows.reduce((sum, row) => sum + dueOf(row), 0)) : 0;
  return { settlements, recalculated_transaction_amt };
}
