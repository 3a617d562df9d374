import dayjs, { type Dayjs } from 'dayjs';

import type { Days } from '@/core/hooks/useToday';
import { ovStrings } from '@/core/strings';
import { localDay } from '@/core/values';

/** A "YYYY-MM-DD" text, a date-time text or a date. */
export type DateValue = string | Date | null;

/** The local calendar day of a value; nothing for what is no date. */
export function dayOf(value: DateValue | undefined): Date | undefined {
  const day = value ? dayjs(value).startOf('day') : undefined;
  return day?.isValid() ? day.toDate() : undefined;
}

/** A range takes in the whole of its last day. */
export const endOfDay = (value: DateValue): Date => dayjs(value).endOf('day').toDate();

export type DateRangeOption = {
  option_id: number;
  title: string;
  from_date?: Date;
  to_date?: Date;
  isCustom: boolean;
};

export const CUSTOM_OPTION = 6;

/** The choices of the preset drawer, as they are on a day. */
export function dateRangeOptions(day: string): DateRangeOption[] {
  const texts = ovStrings.more.businessReport;
  const today = dayjs(day);
  const lastMonth = today.subtract(1, 'month');
  const quarter = today.startOf('month').subtract(today.month() % 3, 'month');
  const ranges: [title: string, from?: Dayjs, to?: Dayjs][] = [
    [texts.today, today, today],
    [texts.last_seven_days, today.subtract(7, 'day'), today],
    [texts.this_month, today.startOf('month'), today.endOf('month')],
    [texts.last_month, lastMonth.startOf('month'), lastMonth.endOf('month')],
    [texts.this_quater, quarter, quarter.add(2, 'month').endOf('month')],
    [texts.custom],
  ];
  return ranges.map(([title, from, to], index) => ({
    option_id: index + 1,
    title,
    from_date: from?.toDate(),
    to_date: to?.toDate(),
    isCustom: index + 1 === CUSTOM_OPTION,
  }));
}

/** The days of a chosen option. Those of a preset move on with the day. */
export function daysOfOption(option: Partial<DateRangeOption>, day: string): Days {
  const preset = dateRangeOptions(day).find(({ option_id, isCustom }) => option_id === option.option_id && !isCustom);
  const { from_date, to_date } = preset ?? option;
  return { from_date: localDay(from_date ?? day), to_date: localDay(to_date ?? day) };
}

export const rangeText = ({ from_date, to_date }: { from_date?: DateValue; to_date?: DateValue }) =>
  `${dayjs(from_date).format('DD/MM/YYYY')} - ${dayjs(to_date).format('DD/MM/YYYY')}`;
