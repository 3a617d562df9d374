/*
 * Checks the rules of the distributor form twice over: first as plain functions on form values,
 * then through the rendered screen. The screen tests run on fake timers against a mocked back end,
 * so the order in which answers arrive is set by the test. The route parameters sit in one shared
 * object, and each screen test sets them before it renders.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { openRoute } from '@/navigation/navigation';
import { store } from '@/store';
import { updateBusinessProfile } from '@/store/businessProfile';
import { Distributor, selectDistributor } from '@/store/distributor';
import { api, reply } from '@test/backEnd';
import { passTime } from '@test/passTime';
import { renderScreen } from '@test/renderScreen';

import {
  chooseGstType,
  enterGstin,
  findProblem,
  formOf,
  fromAddress,
  fromBalance,
  isLocked,
  newForm,
  toRequest,
  withRegistered,
} from './distributorForm';
import { ScrAddDistributor } from './ScrAddDistributor';

/**
 * Jest lifts `jest.mock` above the other code and lets its factory use outer variables only if
 * their names begin with `mock`. `useRoute` returns this same object, so replacing its `params`
 * before rendering is enough.
 */
const mockRoute = { params: {} };
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useRoute: () => mockRoute,
}));
jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: jest.fn() }));
// The other navigation functions stay real; these two are replaced so that the calls can be
// counted and no screen really changes.
jest.mock('@/navigation/navigation', () => ({
  ...jest.requireActual<object>('@/navigation/navigation'),
  openRoute: jest.fn(),
  forgetScreens: jest.fn(),
}));

/**
 * It has 15 characters, so the slice to 14 below is one short and the text with an added 1 is one
 * too long.
 */
const GSTIN = '24AABCD1234E1ZE';
const pune = { district_id: 4, district_name: 'Pune', state_name: 'Maharashtra' };
/**
 * This form was not built by `withRegistered`, so it carries no `entry`: a changed number takes
 * away the mark but has no earlier values to bring back.
 */
const verified = formOf({ ...Distributor(), distributor_gstin: GSTIN, is_verified: true, distributor_name: 'Asha', ...pune });

test('the verified mark goes with the number, and a text that is too long changes nothing', () => {
  expect(enterGstin(verified, GSTIN.slice(0, 14))).toEqual({ is_verified: false, distributor_gstin: GSTIN.slice(0, 14) });
  expect(enterGstin(verified, `${GSTIN}1`)).toEqual({});
});

// `withRegistered` keeps the form from before the look-up in `entry`, and a changed number or GST
// type restores from it. Here the name goes from Own Name to Other Firm and back, the district
// from 4 to 9 and back to 4.
test('with a wrong GSTIN goes what the register said of it, and the own name, district and address are back', () => {
  const own = { ...newForm(), distributor_name: 'Own Name', distributor_address: '1 Mall Road', ...pune };
  const satara = { district_id: 9, district_name: 'Satara', state_name: 'Maharashtra' };
  const found = {
    ...verified,
    distributor_name: 'Other Firm',
    distributor_mobile_number: null,
    ...satara,
  } as unknown as Distributor;
  const registered = withRegistered({ ...own, distributor_gstin: GSTIN }, found);
  expect(registered).toMatchObject({ distributor_name: 'Other Firm', ...satara });
  // `enterGstin` returns only the changed fields, so the test lays them over the form as a change
  // on the screen would.
  const corrected = { ...registered, ...enterGstin(registered, GSTIN.slice(0, 14)) };
  expect(corrected).toMatchObject({ distributor_name: 'Own Name', distributor_address: '1 Mall Road', ...pune });
  expect({ ...registered, ...chooseGstType(registered, false, {}) }).toMatchObject({ distributor_name: 'Own Name', ...pune });
  // An address typed after the look-up is the user's own. The result must not mention it at all,
  // or laying the change over the form would overwrite it, while the untouched name still goes
  // back.
  const retyped = { ...registered, distributor_address: 'New Road 5' };
  expect(enterGstin(retyped, '')).toMatchObject({ distributor_name: 'Own Name' });
  expect(enterGstin(retyped, '')).not.toHaveProperty('distributor_address');
  // `entry` serves only to undo a look-up within the form, so it is left out of what is sent.
  expect(toRequest(registered)).not.toHaveProperty('entry');
});

test('district, its name and its state change together; a PIN code leaves them', () => {
  // Without a GSTIN the district of the business is taken. If the business has none, the key
  // itself must be missing, since a key with undefined would wipe the chosen district.
  expect(chooseGstType(newForm(), false, pune)).toMatchObject({ isRegistered: false, distributor_gstin: '', ...pune });
  expect(chooseGstType(newForm(), false, {})).not.toHaveProperty('district_id');
  const cleared = { district_id: undefined, district_name: undefined, state_name: undefined };
  expect(chooseGstType(newForm(), true, pune)).toEqual({
    isRegistered: true,
    distributor_gstin: '',
    is_verified: false,
    ...cleared,
  });
  // The address names Mumbai but has no district id. Taking over the name alone would leave it
  // beside the id of another district, so the result holds no district field.
  const address = { address_line: '1 Mall Road', pincode: '400001', pincode_id: 7, district_name: 'Mumbai', district_id: null };
  expect(fromAddress(address, true)).toEqual({
    distributor_address: '1 Mall Road',
    distributor_address_line_1: undefined,
    distributor_address_line_2: undefined,
    pincode: '400001',
    pincode_id: 7,
  });
});

test('what the register says is locked, all else only until the GSTIN is known', () => {
  // The last entry asks for a field that the register does not supply, such as the mobile number.
  const fields = ['district_id', 'distributor_name', 'distributor_address', undefined] as const;
  const locksOf = (form: typeof verified) => fields.map((field) => isLocked(form, field));
  // A registered firm without a number locks everything. Once verified, the filled district and
  // name are locked, but the empty address stays open. Without the mark, or without a GSTIN at
  // all, nothing is locked.
  expect(locksOf(newForm())).toEqual([true, true, true, true]);
  expect(locksOf(verified)).toEqual([true, true, false, false]);
  expect(locksOf({ ...verified, is_verified: false })).toEqual([false, false, false, false]);
  expect(locksOf({ ...newForm(), isRegistered: false })).toEqual([false, false, false, false]);
});

// `findProblem` reports the first failing rule, so the order of its list shows here: the missing
// GSTIN comes first, and the mobile number is asked for only when the firm is not registered. A
// name of one blank counts as missing.
test('a distributor needs a GSTIN or a mobile number; a balance is kept in whole rupees', () => {
  const named = { ...newForm(), distributor_name: 'Asha', ...pune };
  expect(findProblem(named)).toBe('Please fill Distributor GSTIN');
  expect(findProblem({ ...named, isRegistered: false })).toBe('Please fill Mobile Number');
  expect(findProblem({ ...verified, distributor_name: ' ' })).toBe('Please fill Distributor Name');
  expect(findProblem({ ...verified, district_id: undefined })).toBe('Please select a District');
  expect(findProblem(verified)).toBeUndefined();
  // The fraction is cut, not rounded: 2500.75 gives 2500, where rounding would give 2501.
  expect(fromBalance('2500.75', '2026-04-01').distributor_opening_balance).toBe(2500);
  // `toRequest` itself adds only purchase_with_gst, as a strict true or false; the other two
  // values come from the defaults of `Distributor()`.
  expect(toRequest(named)).toMatchObject({ purchase_with_gst: false, is_active: true, purchase_igst_applicable: false });
});
const type = (field: string, text: string) => fireEvent.changeText(screen.getByPlaceholderText(field), text);
const valueOf = (field: string) => screen.getByPlaceholderText(field).props.value as string;

describe('the form', () => {
  // Clearing the mocks resets the recorded calls, on which the counts below depend. It does not
  // remove implementations, so each test sets its own answers.
  beforeEach(() => {
    jest.useFakeTimers();
    jest.clearAllMocks();
    store.dispatch(updateBusinessProfile({ business_profile: pune }));
  });
  afterEach(() => jest.useRealTimers());

  test('a look-up counts for the GSTIN that is in the field, and leaves what was typed meanwhile', async () => {
    // View 1 is the adding mode and view 2 the editing one.
    mockRoute.params = { view: 1 };
    const firms: Record<string, string> = { [GSTIN]: 'Slow Firm', '27AAXFK4132K1ZT': 'Right Firm' };
    // The first number is answered after 900 ms and the second after 300, so the outdated answer
    // arrives last and must not replace Right Firm.
    api.mockImplementation(async (_path, request) => {
      const gstin = request!.distributor_gstin as string;
      await new Promise((resolve) => setTimeout(resolve, firms[gstin] === 'Slow Firm' ? 900 : 300));
      if (!firms[gstin]) return reply(500, {}, 'Not valid');
      return reply(200, {
        distributor: { distributor_gstin: gstin, distributor_name: firms[gstin], is_verified: true, ...pune },
      });
    });
    await renderScreen(<ScrAddDistributor />);
    // The button appears only once the form has a district, which a new form lacks until the
    // look-up brings one.
    expect(screen.queryByText('Save')).toBeNull();
    await type('Search GSTIN Here', GSTIN);
    await type('Search GSTIN Here', '27AAXFK4132K1ZT');
    await type('Number of Distributor', '9812345678');
    await passTime(1000);
    expect(valueOf('Name of Distributor')).toBe('Right Firm');
    expect(valueOf('Number of Distributor')).toBe('9812345678');

    // An unknown number is refused after 300 ms. The field is emptied and the name from the
    // earlier look-up is gone, but the mobile number typed by hand stays.
    await type('Search GSTIN Here', '27AAXFK4132K1ZX');
    await passTime(300);
    expect(valueOf('Search GSTIN Here')).toBe('');
    expect(valueOf('Number of Distributor')).toBe('9812345678');
    expect(valueOf('Name of Distributor')).toBe('');
  });

  test('two taps add one distributor, who goes into the purchase as the back end knows him', async () => {
    mockRoute.params = { view: 1 };
    const found = { distributor_gstin: GSTIN, distributor_name: 'Asha Agencies', is_verified: true, ...pune };
    // The saving path answers with an id and the IGST flag, which the look-up does not have. That
    // tells the two records apart in the last check.
    api.mockImplementation(async (path) =>
      path === 'app/distributor/sync_distributor'
        ? reply(200, { distributor: { ...found, distributor_id: 91, purchase_igst_applicable: true }, is_auto_assigned: false })
        : reply(200, { distributor: found }),
    );
    await renderScreen(<ScrAddDistributor />);
    await type('Search GSTIN Here', GSTIN);
    await passTime(0);
    // Two taps fall before any time passes and a third after 600 ms, when the button may already
    // read Loading. Only one saving request may result.
    const save = screen.getByRole('button', { name: 'Save' });
    await fireEvent.press(save);
    await fireEvent.press(save);
    await passTime(600);
    await fireEvent.press(screen.getByRole('button', { name: /Save|Loading/ }));
    await passTime(600);
    expect(api.mock.calls.filter(([path]) => path === 'app/distributor/sync_distributor')).toHaveLength(1);
    expect(openRoute).toHaveBeenCalledTimes(1);
    expect(openRoute).toHaveBeenCalledWith('ScrAddPurchase', {
      selectedDistributor: expect.objectContaining({
        distributor_id: 91,
        purchase_igst_applicable: true,
        distributor_name: 'Asha Agencies',
      }),
    });
  });

  test('a record that did not come cannot be saved over', async () => {
    mockRoute.params = { view: 2 };
    // Only the id is in the store, so the editing screen has to fetch the rest.
    store.dispatch(selectDistributor({ distributor_id: 5 }));
    // Just the first request fails. The screen then offers no Update button, because saving would
    // replace the stored record with a nearly empty form; the retry brings both record and button.
    api.mockResolvedValueOnce(reply(500, {}, 'Out for tea'));
    await renderScreen(<ScrAddDistributor />);
    await passTime(0);
    expect(screen.getByText('Out for tea')).toBeOnTheScreen();
    expect(screen.queryByText('Update')).toBeNull();
    api.mockResolvedValue(reply(200, { distributor: { ...toRequest(verified), distributor_id: 5 } }));
    await fireEvent.press(screen.getByText('Try Again'));
    await passTime(0);
    expect(screen.getByText('Update')).toBeOnTheScreen();
    expect(api).toHaveBeenLastCalledWith('distributor/get_distributor_details', { distributor_id: 5 });
  });
});
