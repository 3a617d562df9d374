/*
 * Tests the product search hook and the hand-over of a picked product, with the real store but
 * with the network and navigation mocked. A test prepares the store, opens the hook for an asking
 * screen, queues replies and then searches, in that order, because each queued reply goes to the
 * next request. Results are read from the hook's found state, and requests from the mock's calls.
 * The store and the mocks are shared by the tests, so both are put back before each one.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { APIResponse } from '@/api/fetchAPI';
import { told } from '@/core/messages';
import { openRoute } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { addNewSale, updateAddSaleState } from '@/store/addSale';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { api, reply } from '@test/backEnd';
import { StoreAround } from '@test/renderScreen';

import { returnProduct } from './productSearch';
import { useProductSearch } from './useProductSearch';

// Jest lifts both mocks above the imports, so the tested modules load with them in place.
jest.mock('@/api/fetchAPI');
jest.mock('@/navigation/navigation', () => ({ openRoute: jest.fn() }));

/**
 * The position serves as the id, from 0: named('Dark', 'Dust') has the ids 0 and 1.
 */
const named = (...names: string[]) => names.map((medicine_name, medicine_id) => ({ medicine_id, medicine_name }));

const onBatchScanned = jest.fn();
async function openSearch(fromScreen: RouteName) {
  const { result } = await renderHook(() => useProductSearch(fromScreen, onBatchScanned), { wrapper: StoreAround });
  return {
    // A function, because result.current is replaced with each render and a stored value would go
    // stale.
    found: () => result.current.found,
    // act waits for whatever the search returns. A search that returned its pending request would
    // keep the slow-reply test from ever getting past its first step.
    search: (way: 'searchTyped' | 'searchName' | 'searchCode' | 'searchGiven', text: string) =>
      act(async () => result.current[way](text)),
  };
}

beforeEach(() => {
  // This clears the recorded calls but not replies queued with a Once method, so a test has to use
  // up all that it queues.
  jest.clearAllMocks();
  // The answer to any request for which a test has queued nothing.
  api.mockResolvedValue(reply(200));
  store.dispatch(updateBusiness(initialBusinessState));
  store.dispatch(addNewSale());
});

test('each asking screen has its products searched where they are kept', async () => {
  // The sale's id and date should turn up in the requests below: the date wherever stock is
  // searched, the id only for the sale itself.
  store.dispatch(updateAddSaleState({ sale_detail: { sale_id: 7, sale_invoice_date: '2025-07-08' } }));
  const common = { search_text: 'mivo', existing_batches: [] };
  const ofStock = { ...common, is_in_stock: true, barcode_qty_in_packs: false, invoice_date: '2025-07-08' };
  const catalogue = 'app/medicines/search_medicines';
  // The rest of a row is the full argument list, so a request without 'node' must be made without
  // a fourth argument.
  for (const [fromScreen, ...request] of [
    ['ScrAddPurchase', catalogue, { ...common, is_in_stock: false, context: 'purchase' }, 'node'],
    ['ScrPurchaseImportCsvFile', catalogue, { ...ofStock, context: 'purchase' }, 'node'],
    ['ScrAddSales', 'medicine/search_medicines_for_sale', { ...ofStock, sale_id: 7 }],
    ['ScrBusinessReportFilter', 'medicine/search_medicines_for_sale', ofStock],
  ] as const) {
    await (await openSearch(fromScreen)).search('searchTyped', 'mivo');
    expect(api).toHaveBeenLastCalledWith(...request);
  }
});

// The rows sit on both sides of a limit: a purchase stays silent at two typed letters and asks at
// three, and a given name is searched from four. A scheme outlet asks sooner, and a picked name is
// searched even with one letter.
test.each([
  ['ScrAddSales', false, 'searchTyped', 'm', true],
  ['ScrAddSales', false, 'searchTyped', '', false],
  ['ScrAddPurchase', false, 'searchTyped', 'mi', false],
  ['ScrAddPurchase', false, 'searchTyped', 'miv', true],
  ['ScrAddPurchase', true, 'searchTyped', 'm', true],
  ['ScrAddPurchase', false, 'searchName', 'B', true],
  ['ScrPurchaseImportCsvFile', false, 'searchGiven', 'miv', false],
  ['ScrPurchaseImportCsvFile', false, 'searchGiven', 'mivo', true],
  ['ScrPurchaseImportCsvFile', true, 'searchGiven', 'miv', true],
] as const)('for %s (scheme outlet: %s) %s of "%s" asks: %s', async (fromScreen, is_pmbjay_business, way, text, asks) => {
  store.dispatch(updateBusiness({ ...initialBusinessState, business_settings: { is_pmbjay_business } }));
  const { search, found } = await openSearch(fromScreen);
  await search(way, text);
  expect(api).toHaveBeenCalledTimes(asks ? 1 : 0);
  // The text is kept even when it is too short to be searched.
  expect(found().text).toBe(text);
});

test('a slow reply never replaces the one to a newer search', async () => {
  // The promise's executor runs at once, so this is assigned before it is called, which the
  // compiler cannot see.
  let answerLate!: (reply: APIResponse<any>) => void;
  api.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)));
  api.mockResolvedValueOnce(reply(200, { medicines: named('Mivo 650') }));
  const { search, found } = await openSearch('ScrAddSales');
  await search('searchTyped', 'm');
  await search('searchTyped', 'mivo');
  // The first request is answered only now, after the second has delivered its product.
  await act(async () => answerLate(reply(200, { medicines: named('Dark', 'Dust') })));
  expect(found().products).toEqual(named('Mivo 650'));
});

test('a failed search keeps what was found, and does not call anything missing', async () => {
  const { search, found } = await openSearch('ScrAddSales');
  api.mockResolvedValueOnce(reply(500, {}, 'No Internet Connection'));
  await search('searchTyped', 'mivo');
  // Were this true, the screen would say that no product was found, though the search had merely
  // failed.
  expect(found().isAnswered).toBe(false);
  expect(told()?.text).toBe('No Internet Connection');

  api.mockResolvedValueOnce(reply(200, { medicines: named('Mivo 650'), show_create_new_medicine: true }));
  await search('searchTyped', 'miv');
  api.mockResolvedValueOnce(reply(500, {}, 'Try later'));
  await search('searchTyped', 'mi');
  // The rows of 'miv' stay, but its permission to create does not, since nothing is known about
  // 'mi'.
  expect(found()).toMatchObject({ products: named('Mivo 650'), canCreate: false, text: 'mi' });
});

test('a barcode leads a sale to its first batch and lists the batches elsewhere', async () => {
  const batches = named('Old batch', 'New batch');
  // Both kinds are in the reply, so the test shows that batches take precedence over medicines.
  const data = { batches, medicines: named('Mivo 650') };
  const sale = await openSearch('ScrAddSales');
  api.mockResolvedValueOnce(reply(200, data));
  await sale.search('searchCode', '8901234567890');
  expect(onBatchScanned).toHaveBeenCalledWith(batches[0]);
  // The batch has gone to the callback, so the sale's own search is left empty.
  expect(sale.found()).toMatchObject({ products: [], text: '' });

  const purchase = await openSearch('ScrAddPurchase');
  api.mockResolvedValueOnce(reply(200, data));
  await purchase.search('searchCode', '8901234567890');
  expect(purchase.found().products).toEqual(batches);
  // Without batches the medicines of the same reply are listed.
  api.mockResolvedValueOnce(reply(200, { ...data, batches: [] }));
  await purchase.search('searchCode', '8901234567890');
  expect(purchase.found().products).toEqual(named('Mivo 650'));
  // Both searches share this mock, so a count of one proves that the purchase never called it.
  expect(onBatchScanned).toHaveBeenCalledTimes(1);
});

test('each asking screen gets the product in its own way', () => {
  const product = { medicine_id: 7 };
  const own = { fromScreen: 'ScrSearchProduct' };
  for (const [fromScreen, params] of [
    ['ScrPurchaseBillScanPdfUpload', { fromScreen: 'ScrPurchaseBillScanPdfUpload', productDetail: product }],
    ['ScrBusinessReportFilter', { ...own, selectedProduct: product }],
    ['ScrUpdateContent', own],
    ['ScrEditSharing', own],
  ] as const) {
    returnProduct(product, fromScreen);
    expect(openRoute).toHaveBeenLastCalledWith(fromScreen, params);
  }
  // The last two screens get no product in their route params; it reaches them through the store.
  expect(store.getState().template.selectedMedicine).toEqual(product);
});
