/*
 * Draws the hook with a loader that refuses twice and then delivers, and follows one instance from
 * a failed first load over two tries to a failed renewal. The order matters: a failure counts as a
 * renewal's only once data is shown.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { APIResponse } from '@/api/fetchAPI';

import { hideMessage, told } from '../messages';
import { useLoaded } from './useLoaded';

test.each([[undefined], [7]])('a first load that fails can be tried again, with the query %s', async (query) => {
  const refusal: APIResponse<object> = { data: {}, statusCode: 500, message: 'No connection' };
  const load = jest.fn().mockResolvedValueOnce(refusal).mockResolvedValueOnce(refusal);
  load.mockResolvedValue({ data: { rows: 1 }, statusCode: 200, message: '' });
  hideMessage();
  const { result } = await renderHook(() => useLoaded(load, query, { tellsFailedReload: true }));
  expect(result.current).toMatchObject({ data: undefined, failure: 'No connection' });
  await act(async () => result.current.tryAgain());
  expect(result.current.failure).toBe('No connection');
  await act(async () => result.current.tryAgain());
  expect(result.current).toMatchObject({ data: { rows: 1 }, failure: undefined });
  // Without `tellsFailure` a failed first load is handed out as `failure` and not told in the bar.
  expect(told()).toBeUndefined();

  // The clock is replaced before the reload fails, so that the pause before the second try runs on
  // it.
  jest.useFakeTimers();
  load.mockResolvedValue(refusal);
  await act(async () => result.current.reload());
  expect(result.current).toMatchObject({ data: { rows: 1 }, failure: 'No connection' });
  expect(told()).toBeUndefined();
  await act(async () => jest.advanceTimersByTimeAsync(6000));
  expect(told()?.text).toBe('Could not refresh. No connection');
  jest.useRealTimers();
});
