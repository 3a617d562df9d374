/*
 * Tests the searches for a district and for a custom charge against a mocked back end, on fake
 * timers. Both read their route params from one shared object, which a test fills before it
 * renders. `openRoute` is mocked, so leaving a screen is checked as a call with its params. The
 * charge test runs twice, once for a purchase and once for a sale.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { trackMarketingEvent } from '@/core/marketing';
import { openRoute } from '@/navigation/navigation';
import { store } from '@/store';
import { addNewPurchase, updatePurchase } from '@/store/addPurchase';
import { addNewSale } from '@/store/addSale';
import { api, reply } from '@test/backEnd';
import { passTime } from '@test/passTime';
import { renderScreen } from '@test/renderScreen';

import { ScrSearchCustomCharge } from './ScrSearchCustomCharge';
import { ScrSearchDistrict } from './ScrSearchDistrict';

/**
 * Jest lifts `jest.mock` above the other code and lets its factory name an outer variable only if
 * that begins with `mock`. Tests replace `params` and keep the object, which the mocked hook hands
 * out.
 */
const mockRoute = { params: {} };
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useRoute: () => mockRoute,
}));
jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: jest.fn() }));
jest.mock('@/navigation/navigation', () => ({
  ...jest.requireActual<object>('@/navigation/navigation'),
  openRoute: jest.fn(),
}));
const type = async (field: string, text: string) => {
  await fireEvent.changeText(screen.getByPlaceholderText(field), text);
  // Lets the pause pass after which a search is sent, so that its reply is there for the next
  // expectation.
  await passTime(500);
};

beforeEach(() => {
  jest.useFakeTimers();
  // Clears the recorded calls but not the replies that were set, so each test sets its own `api`
  // reply.
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

test('a district is asked for once its name is typed, and goes back alone', async () => {
  const agra = { district_id: 7, district_name: 'Agra', state_name: 'Uttar Pradesh' };
  mockRoute.params = { screen: 'ScrAddDoctor' };
  api.mockResolvedValue(reply(200, { districts: [agra] }));
  await renderScreen(<ScrSearchDistrict />);
  await passTime(500);
  expect(api).not.toHaveBeenCalled();
  await type('District Name', 'agr');
  await fireEvent.press(screen.getByRole('button', { name: 'Agra, Uttar Pradesh' }));
  expect(openRoute).toHaveBeenCalledWith('ScrAddDoctor', { districtObj: agra });

  // Fails one call only. A failed search must offer another try and not claim that no district
  // exists.
  api.mockResolvedValueOnce(reply(500, {}, 'Try later'));
  await type('District Name', 'agrx');
  expect(screen.getByText('Try Again')).toBeOnTheScreen();
  expect(screen.queryByText('No District Found')).toBeNull();
  api.mockResolvedValue(reply(200, { districts: [] }));
  await fireEvent.press(screen.getByText('Try Again'));
  await passTime(0);
  expect(screen.getByText('No District Found')).toBeOnTheScreen();
});

// `toEqual` treats an undefined field like a missing one, so the sale row passes whether
// `customer_id` is sent as undefined or left out.
test.each([
  ['ScrAddPurchase', 'purchase', { distributor_id: 5 }],
  ['ScrAddSales', 'sale', { customer_id: undefined }],
])('from %s a charge of that side is created once, removed and picked', async (fromScreen, side, party) => {
  store.dispatch(addNewSale());
  store.dispatch(addNewPurchase());
  store.dispatch(updatePurchase({ distributor_detail: { distributor_id: 5 } }));
  const freight = { custom_charge_id: 3, custom_charge_name: 'Freight' };
  mockRoute.params = { fromScreen };
  const sync = `${side}/sync_custom_charge`;
  // The requests sent to one path, in their order; calls to other paths add an empty array and so
  // vanish.
  const sent = (path: string) => api.mock.calls.flatMap(([asked, request]) => (asked === path ? [request] : []));
  api.mockImplementation(async (path, request) => {
    // Answers after 50 ms, so that the second press on the create button falls while the first
    // request is still under way.
    if (path === sync) return new Promise((resolve) => setTimeout(() => resolve(reply(200)), 50));
    return reply(200, { custom_charges: request?.search_text ? [] : [freight], frequent_custom_charges: [freight] });
  });
  await renderScreen(<ScrSearchCustomCharge />);
  await passTime(0);
  expect(sent(`${side}/get_custom_charges`)).toEqual([{ search_text: '', ...party }]);
  expect(screen.getByText('Frequently Added Charge')).toBeOnTheScreen();

  await type('Search Custom Charge', 'Ice');
  expect(screen.queryByText(/Create Charge/)).toBeNull();
  await type('Search Custom Charge', 'Ice box');
  const create = screen.getByRole('button', { name: "Create Charge 'Ice box'" });
  await fireEvent.press(create);
  await fireEvent.press(create);
  await passTime(50);
  expect(sent(sync)).toEqual([{ custom_charge_name: 'Ice box', is_active: true }]);
  // What is shown still belongs to the text in the field.
  expect(sent(`${side}/get_custom_charges`).at(-1)).toMatchObject({ search_text: 'Ice box' });

  await fireEvent.press(screen.getByRole('button', { name: 'Clear' }));
  await passTime(0);
  await fireEvent.press(screen.getByRole('button', { name: 'Remove Freight' }));
  await passTime(50);
  // Index 1 is the removal, as the creation was sent first.
  expect(sent(sync)[1]).toEqual({ ...freight, is_active: false });
  await fireEvent.press(screen.getByRole('button', { name: 'Freight' }));
  expect(openRoute).toHaveBeenCalledWith(fromScreen, { fromScreen: 'ScrSearchCustomCharge', customChargeData: freight });
  const name = `${side === 'sale' ? 'Sale' : 'Purchase'}_SearchCustomCharge_`;
  expect(jest.mocked(trackMarketingEvent).mock.calls.map(([event]) => event)).toEqual(
    ['Landed', 'Added', 'Added', 'Selected'].map((moment) => name + moment),
  );
});
