/*
 * Moves a faked clock over two midnights: a range made from today follows the day, a chosen one
 * stays.
 */
import { act, renderHook } from '@testing-library/react-native';

import { lastDays, useDays, useToday } from './useToday';

test('a list left open over midnight takes in the new day, unless other days were chosen', async () => {
  // Months count from 0, so this is 31 March. Four hours later it is 00:30, past the extra minute
  // that `useToday` waits after midnight.
  jest.useFakeTimers({ now: new Date(2027, 2, 31, 20, 30) });
  const { result } = await renderHook(() => ({ today: useToday(), days: useDays((today) => lastDays(today, 6)) }));
  const {
    days: [days, choose],
  } = result.current;
  expect(days).toEqual({ from_date: '2027-03-25', to_date: '2027-03-31' });

  await act(async () => jest.advanceTimersByTime(4 * 60 * 60 * 1000));
  expect(result.current.today).toBe('2027-04-01');
  expect(result.current.days[0]).toEqual({ from_date: '2027-03-26', to_date: '2027-04-01' });

  const chosen = { from_date: '2027-02-01', to_date: '2027-02-28' };
  await act(async () => choose(() => chosen));
  await act(async () => jest.advanceTimersByTime(24 * 60 * 60 * 1000));
  expect(result.current.today).toBe('2027-04-02');
  expect(result.current.days[0]).toEqual(chosen);
  // February 2026 has no 31st, so the subtraction stops at its last day.
  expect(lastDays('2026-08-31', 6, 'month').from_date).toBe('2026-02-28');
});
