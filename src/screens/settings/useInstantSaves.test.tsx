/*
 * Checks how `useInstantSaves` queues choices, rolls back a refused one and reports the outcome,
 * with the back end's answers released by hand.
 */
import { act, renderHook } from '@testing-library/react-native';

import { afterSaves } from '@/api/saves';
import { updateInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { hideMessage, told } from '@/core/messages';
import { api, reply } from '@test/backEnd';

import { useInstantSaves } from './useInstantSaves';

// babel-jest lifts this above the imports, so the settings API already gets the mock.
jest.mock('@/api/fetchAPI');

test('quick choices go one after the other; a refused one gives way and is told for its whole time, and who leaves waits for the last', async () => {
  // Holds one resolver per request: `answers[0](500)` refuses the first save whenever the test
  // wants.
  const answers: ((status: number) => void)[] = [];
  api.mockImplementation(() => new Promise((resolve) => answers.push((status) => resolve(reply(status, {}, 'Refused')))));
  const { result } = await renderHook(() =>
    useInstantSaves<InvoiceSetting>({
      stored: { invoice_page_size: 'a5', invoice_print_copies: 1 },
      save: updateInvoiceSetting,
      onSaved: (showSuccess) => showSuccess('Saved'),
    }),
  );
  await act(async () => {
    result.current.choose({ invoice_page_size: 'a4' });
    result.current.choose({ invoice_print_copies: 3 });
  });
  // Both choices show at once, yet only one request is out: the second waits its turn.
  expect(result.current.shown).toEqual({ invoice_page_size: 'a4', invoice_print_copies: 3 });
  expect(answers).toHaveLength(1);
  const asked = jest.fn();
  const reading = afterSaves(async () => asked());

  await act(async () => answers[0](500));
  expect(told()?.text).toBe('Refused');
  expect(result.current.shown).toEqual({ invoice_page_size: 'a5', invoice_print_copies: 3 });
  expect(asked).not.toHaveBeenCalled();
  // Only the second choice's own change is sent, so the refused 'a4' does not travel along.
  expect(api).toHaveBeenLastCalledWith('business/update_invoice_settings', { invoice_print_copies: 3 });

  await act(async () => answers[1](200));
  await reading;
  expect(asked).toHaveBeenCalled();
  expect(result.current.confirmed).toEqual({ invoice_page_size: 'a5', invoice_print_copies: 3 });
  // The later success must not cover the refusal; only after `hideMessage` can 'Saved' appear.
  expect(told()?.text).toBe('Refused');

  hideMessage();
  await act(async () => result.current.choose({ invoice_page_size: 'a4' }));
  await act(async () => answers[2](200));
  expect(told()?.text).toBe('Saved');
});
