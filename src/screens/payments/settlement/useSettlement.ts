import { useEffect, useEffectEvent, useState } from 'react';

import type { SettlementRow } from '@/api/payments';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { showFailure } from '@/core/messages';
import { readDecimal, roundOffDecimals } from '@/core/values';

import {
  calculateAmtToBeSettled,
  onAllInvoiceSelectedOrUnselected,
  onInvoiceRowSelect,
  selectInvoicesAutomaticallyBasedOnAmount,
  settleAgain,
  type RowKey,
} from './settlementRules';

/** What the back end has listed: the open rows, and what the party's due comes to. */
type OpenRows = { rows: SettlementRow[]; due: number };

type State = {
  reply?: object;
  due: number;
  rows: SettlementRow[];
  amount: number;
  /** More was typed than is due: its first digits, after which the field goes on from the due. */
  tooMuch?: string;
  /** The amount was typed or handed over, and the rows follow it; otherwise the ticks make it. */
  isAmountLed: boolean;
};

export const TOO_MUCH = 'Cannot Settle More than Due Amount';

const spread = (rows: SettlementRow[], amount: number) =>
  amount > 0 ? selectInvoicesAutomaticallyBasedOnAmount(amount, rows) : rows;

/**
 * An amount set against open rows. What was typed before the rows came is kept, and spread over them then.
 */
export function useSettlement<Reply extends object>(
  reply: Reply | undefined,
  read: (reply: Reply) => OpenRows,
  key: RowKey,
  givenAmount?: number,
) {
  const showOwnFailure = useOwnFailure();
  const [state, setState] = useState<State>({ due: 0, rows: [], amount: givenAmount ?? 0, isAmountLed: Boolean(givenAmount) });
  let current = state;
  if (reply && reply !== state.reply) {
    const loaded = read(reply);
    // A given amount comes from notes and stands, whatever the invoices can take of it.
    const first = givenAmount ? state.amount : Math.min(state.amount, Math.abs(loaded.due));
    current = {
      ...state,
      reply,
      due: loaded.due,
      tooMuch: !state.reply && first < state.amount ? String(state.amount) : undefined,
      ...(state.reply ? settleAgain(loaded.rows, state.rows, state.amount) : { rows: spread(loaded.rows, first), amount: first }),
      ...(givenAmount && { amount: givenAmount }),
    };
    setState(current);
  }
  const { rows, amount, isAmountLed, tooMuch } = current;
  const tellOfCut = useEffectEvent(() => {
    if (tooMuch) showOwnFailure(TOO_MUCH);
  });
  useEffect(() => tellOfCut(), [reply]);

  const untick = (amount = 0) => {
    const { settlements } = onAllInvoiceSelectedOrUnselected(false, rows);
    setState({ ...current, rows: settlements, amount, isAmountLed: amount > 0, tooMuch: undefined });
  };

  const typeAmount = (text: string) => {
    if (text === '') return untick();
    const typed = Math.trunc(readDecimal(text)) || 0;
    const limit = reply ? Math.abs(current.due) : Infinity;
    const isTooMuch = typed > limit;
    if (isTooMuch) showOwnFailure(TOO_MUCH);
    const taken = Math.min(typed, limit);
    const isGoneOn = tooMuch !== undefined && text.startsWith(String(amount));
    setState({
      ...current,
      rows: spread(rows, taken),
      amount: taken,
      isAmountLed: true,
      tooMuch: isTooMuch ? (isGoneOn ? tooMuch : String(typed)) : undefined,
    });
  };

  const tick = (row: SettlementRow) => {
    if (row.is_disabled) return showFailure('Payment Amount Settled Already');
    const result = onInvoiceRowSelect(rows, row, amount, isAmountLed, key);
    if (result.isError) return showFailure(result.message);
    const { settlements, recalculated_transaction_amt = amount } = result;
    setState({ ...current, rows: settlements, amount: recalculated_transaction_amt });
  };

  const pending = reply && isAmountLed ? calculateAmtToBeSettled(rows, amount, true) : 0;
  return {
    rows,
    due: current.due,
    amount,
    /** Set where the amount was cut to what is due. */
    tooMuch,
    pending,
    selectedCount: rows.filter((row) => row.is_selected).length,
    /** What the rows take of the amount. */
    settled: amount > 0 ? roundOffDecimals(amount - pending) : 0,
    typeAmount,
    tick,
    /** What was typed stays, and is pending. */
    untick: () => untick(isAmountLed ? amount : 0),
    /** Why the user cannot go on yet. */
    problem: () => {
      if (!amount) return 'Please Enter the Amount to be Settled';
      if (!reply) return 'Please wait until the list has loaded';
      return pending > 0 ? `₹ ${pending} Amount Pending to be Settled` : undefined;
    },
  };
}

export type Settlement = ReturnType<typeof useSettlement>;

/** The party's due once this is settled. Dues are signed from the business's side; a payment brings them towards 0. */
export const dueAfter = ({ due, settled }: Pick<Settlement, 'due' | 'settled'>, isReceived: boolean) =>
  roundOffDecimals(isReceived ? due - settled : due + settled);
