import { useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import dayjs from 'dayjs';

import { localDay } from '../values/dates';

/**
 * A shop's phone is taken up in the morning where it was left in the evening, and no screen changes its focus for that. Its
 * timers stand still while it sleeps. Where it stays awake the day changes a minute late: figures that are asked for at once
 * would be those of yesterday if the clock of the back end is slow.
 */
function subscribe(onChange: () => void) {
  let midnight: ReturnType<typeof setTimeout>;
  const wait = () => {
    midnight = setTimeout(
      () => {
        onChange();
        wait();
      },
      dayjs().endOf('day').diff() + 60_000,
    );
  };
  wait();
  const subscription = AppState.addEventListener('change', onChange);
  return () => {
    clearTimeout(midnight);
    subscription.remove();
  };
}

/** The day as "YYYY-MM-DD". Whatever a screen shows of today follows from this, or it would be yesterday's from midnight on. */
export const useToday = () => useSyncExternalStore(subscribe, () => localDay());

/** The same while the application is in front, and nothing while it is not. */
export const useForegroundDay = () =>
  useSyncExternalStore(subscribe, () => (AppState.currentState === 'background' ? undefined : localDay()));

/** Both taken in, as "YYYY-MM-DD". */
export type Days = { from_date: string; to_date: string };

export const lastDays = (today: string, count: number, unit: 'day' | 'month' = 'day'): Days => ({
  from_date: localDay(dayjs(today).subtract(count, unit).toDate()),
  to_date: today,
});

/** The days of a list, and how to choose others: by what they are on any day, so that "the last week" moves on with it. */
export function useDays(begin: (today: string) => Days) {
  const today = useToday();
  const [daysAt, setDaysAt] = useState(() => begin);
  return [daysAt(today), (next: typeof begin) => setDaysAt(() => next)] as const;
}
