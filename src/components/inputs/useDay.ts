import { useMemo } from 'react';

import { dayOf, type DateValue } from './dateRanges';

/**
 * The day of a value, as the same object until the day changes: the date dialogs take a new object for a new
 * preselection, and would throw away what was picked meanwhile.
 */
export function useDay(value: DateValue | undefined): Date | undefined {
  const time = dayOf(value)?.getTime();
  return useMemo(() => (time === undefined ? undefined : new Date(time)), [time]);
}
