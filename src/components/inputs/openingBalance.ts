import dayjs from 'dayjs';

import { withoutGrouping } from '@/core/values/money';

import type { DateValue } from './dateRanges';

export type OpeningBalance = { openingBalance?: number | string | null; openingBalanceDate?: DateValue };

const AMOUNT = /^[+-]?(\d+\.?\d*|\.\d+)$/;

/** The amount as it is saved: a given number as it is, typed text without its grouping; null when there is none. */
export function readOpeningBalance(value: OpeningBalance['openingBalance']): number | string | null {
  if (typeof value === 'number') return value || null;
  const text = withoutGrouping(value ?? '');
  return AMOUNT.test(text) ? text : null;
}

/** What keeps an opening balance from being saved. */
export function openingBalanceProblem({ openingBalance, openingBalanceDate }: OpeningBalance): string | undefined {
  if (readOpeningBalance(openingBalance) === null) return 'Please Fill opening balance first';
  if (!openingBalanceDate) return 'Please Fill opening balance date first';
  if (dayjs(openingBalanceDate).isAfter(dayjs())) return 'Opening Balance Date Cannot be in Future';
  return undefined;
}
