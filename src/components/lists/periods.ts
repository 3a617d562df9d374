import dayjs from 'dayjs';

import type { Days } from '@/core/hooks/useToday';

/** A period as the home screen chooses it. */
type Period = { id?: number; title?: string; data_key?: string };

/** "Last 7 Days" goes seven days back and so takes in eight, "Last 30 Days" takes in 31. */
export function daysOf({ id }: Period, day: string): Days {
  const today = dayjs(day);
  const lastMonth = today.subtract(1, 'month');
  const ranges: Record<number, [dayjs.Dayjs, dayjs.Dayjs]> = {
    2: [today.subtract(1, 'day'), today.subtract(1, 'day')],
    3: [today.subtract(7, 'day'), today],
    4: [today.subtract(30, 'day'), today],
    5: [today.startOf('month'), today.endOf('month')],
    6: [lastMonth.startOf('month'), lastMonth.endOf('month')],
  };
  const [from, to] = ranges[id ?? 0] ?? [today, today];
  return { from_date: from.format('YYYY-MM-DD'), to_date: to.format('YYYY-MM-DD') };
}

export const hasPeriod = (range: unknown): range is Period =>
  typeof range === 'object' && range !== null && Object.keys(range).length > 0;
