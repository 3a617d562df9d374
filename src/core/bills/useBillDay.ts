import { useEffect } from 'react';

import { findDeed, readDeeds } from '@/core/deeds/openDeeds';
import { changeExpenseDetail, currentExpense } from '@/core/expenses/changeExpense';
import { useToday } from '@/core/hooks/useToday';
import { changePurchaseDetail, currentPurchase } from '@/core/purchases/changePurchase';
import { changeSaleDetail, currentSale } from '@/core/sales/changeSale';
import { localDay } from '@/core/values/dates';
import { useAppSelector } from '@/store';
import { AddExpenseModes } from '@/store/modes';

import { billDeed, firstBegun, type BillKind } from './billDeed';

/** Each open bill, its date while that is a moment, and how another one is set. What a refused save has made due goes with the old one. */
const kinds = {
  sale: {
    current: currentSale,
    moment: () => currentSale().sale_detail.sale_invoice_date,
    set: (moment: Date) => changeSaleDetail({ sale_invoice_date: moment.getTime(), sale_due_date: undefined }),
  },
  purchase: {
    current: currentPurchase,
    // Once it is begun it is of the day on its paper, whose tax belongs to that month.
    moment: () => {
      const { distributor_detail, products_purchased, purchase_detail } = currentPurchase();
      const isBegun = Boolean(distributor_detail.distributor_id) || products_purchased.length > 0;
      return isBegun ? undefined : purchase_detail.purchase_invoice_date;
    },
    set: (moment: Date) => changePurchaseDetail({ purchase_invoice_date: moment.getTime(), purchase_due_date: undefined }),
  },
  expense: {
    current: currentExpense,
    // With GST it has a paper, too.
    moment: () => {
      const {
        view_mode,
        expense_detail: { expense_date, expense_with_gst },
      } = currentExpense();
      const mayFollow = view_mode === AddExpenseModes.add && !expense_with_gst;
      return mayFollow && expense_date?.includes('T') ? Date.parse(expense_date) : undefined;
    },
    set: (moment: Date) => changeExpenseDetail({ expense_date: moment.toISOString() }),
  },
};

async function takeUp(kind: Exclude<BillKind, 'payment'>) {
  await readDeeds();
  const { current, moment, set } = kinds[kind];
  const date = moment();
  // One that was sent and got no answer may be saved as it is.
  const isSent = findDeed(billDeed(kind, firstBegun(current()))) !== undefined;
  if (typeof date === 'number' && localDay(date) !== localDay() && !isSent) set(new Date());
}

/**
 * Until somebody chooses a day, which is a text, the date of a bill is a moment. Such a bill is of the day on which it is taken
 * up: one that was begun in the evening and is paid in the morning belongs to the cash of that day, and maybe to another year.
 * Only of a purchase that is begun, and of an expense with GST, there is a paper already, which has its day.
 */
export function useBillDay(kind: Exclude<BillKind, 'payment'>, begun_at: number | undefined) {
  const today = useToday();
  // Also who says after midnight that there is no such paper pays today.
  const date = useAppSelector(() => kinds[kind].moment());
  useEffect(() => void takeUp(kind), [kind, begun_at, today, date]);
}
