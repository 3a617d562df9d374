/*
 * Runs four saves in a row through the hook and compares the body of each request with what had
 * changed since the last confirmed one.
 */
import { act, renderHook } from '@testing-library/react-native';

import { api, reply } from '@test/backEnd';

import { useInvoiceForm } from './useInvoiceForm';

jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing');
jest.mock('@/navigation/navigation');
jest.mock('@/core/hooks/useStay', () => ({ useStay: () => async () => false }));

test('only what was changed is saved, and what is typed back after a lost answer', async () => {
  const { result } = await renderHook(() => useInvoiceForm({ invoice_email: 'a', invoice_signature_url: 'one' }));
  const save = async (email: string, statusCode = 200) => {
    api.mockResolvedValue(reply(statusCode));
    await act(async () => result.current.change({ invoice_email: email }));
    await act(async () => result.current.save());
    return api.mock.lastCall?.[1];
  };
  expect(await save('a')).toEqual({});
  expect(await save('b', 500)).toEqual({ invoice_email: 'b' });
  // The 500 has dropped the email from what counts as stored, so even the value given at first is
  // sent again.
  expect(await save('a')).toEqual({ invoice_email: 'a' });
  expect(await save('a')).toEqual({});
});
