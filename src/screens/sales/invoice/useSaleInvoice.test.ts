/*
 * Runs the hook against a set reply and follows pageSize and shownSize through good and failed
 * loads.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiEndpoints } from '@/api/apiEndpoints';
import type { InvoiceRoute } from '@/api/saleInvoices';
import { answer, reply } from '@test/backEnd';
import { StoreAround } from '@test/renderScreen';

import { useSaleInvoice } from './useSaleInvoice';

jest.mock('@/api/fetchAPI');

test('a page size that could not be loaded is not marked as the one that is shown and saved', async () => {
  const path = apiEndpoints.sale_get_sale_invoice_details;
  // The reply names a5 as the business's own size, so the hook loads once more for it before both
  // values agree.
  answer({ [path]: reply(200, { invoice: { invoice_page_size: 'a5' } }) });
  const route = { sale_id: 1 } as InvoiceRoute;
  const { result } = await renderHook(() => useSaleInvoice(route), { wrapper: StoreAround });
  await waitFor(() => expect(result.current).toMatchObject({ pageSize: 'a5', shownSize: 'a5' }));
  await act(async () => result.current.choosePageSize('a6'));
  expect(result.current).toMatchObject({ pageSize: 'a6', shownSize: 'a6' });

  // Without a reply for the path the load of a4 fails, and the mark returns to a6.
  answer({});
  await act(async () => result.current.choosePageSize('a4'));
  expect(result.current).toMatchObject({ pageSize: 'a6', shownSize: 'a6' });
  // The receipt came with the last reply.
  await act(async () => result.current.choosePageSize('3-inch'));
  // A failed load does not undo the choice of a receipt.
  expect(result.current).toMatchObject({ pageSize: '3-inch', shownSize: '3-inch' });
});
