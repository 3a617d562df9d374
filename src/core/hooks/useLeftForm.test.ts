/*
 * Draws the hook by itself, with the test deciding when a save is answered and when a night
 * passes. What one drawing leaves behind reaches the next through the module's map, so the steps
 * of the first test depend on their order.
 */
import { act, renderHook } from '@testing-library/react-native';

import { localDay } from '../values/dates';
import { useLeftForm } from './useLeftForm';

test('a form left during its save is found again as it was typed, once, unless it was saved', async () => {
  const open = () => renderHook(() => useLeftForm('ticket', () => ''));
  const leaveDuringSave = async (text: string) => {
    const { result, unmount } = await open();
    await act(async () => result.current[1](text));
    let end: (statusCode: number) => void = () => {};
    const saved = result.current[2](
      new Promise<{ statusCode: number }>((resolve) => (end = (statusCode) => resolve({ statusCode }))),
    );
    await unmount();
    return (statusCode: number) => {
      end(statusCode);
      return saved;
    };
  };
  const typed = async () => {
    const { result, unmount } = await open();
    await unmount();
    return result.current[0];
  };
  await (
    await leaveDuringSave('No paper')
  )(500);
  // The first drawing deletes the kept text as soon as it has taken it over, so the second begins
  // empty.
  expect([await typed(), await typed()]).toEqual(['No paper', '']);
  await (
    await leaveDuringSave('No ink')
  )(200);
  expect(await typed()).toBe('');
});

test('a form that nobody has begun to fill begins anew in the morning', async () => {
  // Months count from 0: this is 31 March at 20:00, and 24 hours later it is 1 April.
  jest.useFakeTimers({ now: new Date(2027, 2, 31, 20) });
  const { result } = await renderHook(() => useLeftForm(undefined, () => ({ date: localDay(), amount: '' })));
  const sleep = () => act(async () => jest.advanceTimersByTime(24 * 60 * 60 * 1000));
  await sleep();
  expect(result.current[0].date).toBe('2027-04-01');
  // Typing drops `begunOn`, so the second night leaves the form and its date alone.
  await act(async () => result.current[1]((old) => ({ ...old, amount: '5' })));
  await sleep();
  expect(result.current[0]).toEqual({ date: '2027-04-01', amount: '5' });
});
