/*
 * Exercises the catalogue-wide product search and the HSN code screen with the app's store, while
 * the back end, marketing and openRoute are mocked. The product tests go through openSearch, which
 * sets the kind of business before the hook is rendered, and then look at the requests sent, the
 * state found or the message told. The HSN test draws its screen and checks the parameters given
 * to openRoute.
 */
import { act, fireEvent, renderHook, screen } from '@testing-library/react-native';

import { told } from '@/core/messages';
import { openRoute } from '@/navigation/navigation';
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { api, reply } from '@test/backEnd';
import { renderScreen, StoreAround } from '@test/renderScreen';

import { ScrSearchHSNCodes } from '../ScrSearchHSNCodes';
import { useStockProductSearch } from './useStockProductSearch';

/**
 * Jest lifts jest.mock calls above the other code and lets their factories use outer variables
 * only if the name begins with "mock". useRoute reads the object when it is called, by which time
 * it exists.
 */
const mockRoute = { params: { backScreenName: 'ScrAddCategory', initialData: { note: 'kept', hsn_code: '1' } } };
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useRoute: () => mockRoute,
}));
jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: async () => {} }));
jest.mock('@/navigation/navigation', () => ({
  ...jest.requireActual<object>('@/navigation/navigation'),
  openRoute: jest.fn(),
}));

async function openSearch(is_pmbjay_business: boolean) {
  store.dispatch(updateBusiness({ ...initialBusinessState, business_settings: { is_pmbjay_business } }));
  const { result } = await renderHook(() => useStockProductSearch(), { wrapper: StoreAround });
  return {
    // A function and not a value, because result.current is replaced on every render.
    found: () => result.current.found,
    search: (way: 'searchTyped' | 'searchCode', text: string) => act(async () => result.current[way](text)),
  };
}

beforeEach(() => {
  // This empties the recorded calls but leaves set replies in place, so the plain 200 reply is set
  // anew for each test.
  jest.clearAllMocks();
  api.mockResolvedValue(reply(200));
});

// Without drug codes a text needs three characters: "mi" and the empty text send nothing, "miv"
// does. With them even the empty text is sent.
test.each([
  [false, ['mi', 'miv', ''], ['miv']],
  [true, ['mi', ''], ['mi', '']],
])('with drug codes: %s, of %j it looks for %j', async (is_pmbjay_business, typed, asked) => {
  const { search } = await openSearch(is_pmbjay_business);
  for (const text of typed) await search('searchTyped', text);
  expect(api.mock.calls.map(([, request]) => request)).toEqual(asked.map((search_text) => ({ search_text })));
});

test('only an answered search says that a product is missing', async () => {
  const { search, found } = await openSearch(false);
  api.mockResolvedValueOnce(reply(500, {}, 'No Internet Connection'));
  await search('searchTyped', 'mivo');
  expect(told()?.text).toBe('No Internet Connection');
  expect(found().isAnswered).toBe(false);
  await search('searchTyped', 'mivo 650');
  expect(found()).toMatchObject({ isAnswered: true, products: [] });

  // Emptying the field sends no request here, so the message that follows can only come from the
  // code, whose reply has no medicines.
  await search('searchTyped', '');
  await search('searchCode', '8901234567890');
  expect(told()?.text).toBe('No Product Found');
});

test('a chosen HSN code goes back in the record that the asking screen gave', async () => {
  const codes = { hsn_codes: [{ hsn_code: '0402', hsn_code_id: 4, hsn_gst_rate: 5 }] };
  api.mockResolvedValue(reply(200, codes));
  await renderScreen(<ScrSearchHSNCodes />);
  await fireEvent.press(await screen.findByText('0402'));
  expect(openRoute).toHaveBeenCalledWith('ScrAddCategory', {
    initialData: { note: 'kept', hsn_code: '0402', hsn_code_id: 4, hsn_gst_rate: 5 },
  });
});
