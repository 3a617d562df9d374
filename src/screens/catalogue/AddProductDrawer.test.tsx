/*
 * Drives the product form through the screen as a user would, with requests and navigation mocked
 * but the store real. The cases follow a product from the comparison of names to its creation, or
 * to a suggested product being taken instead, and check where the user is led afterwards. A module
 * variable holds the suggestions that the mocked server gives, and single replies can be held back
 * to test what happens while a request is running.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { fetchAPI, type APIResponse } from '@/api/fetchAPI';
import { openRoute } from '@/navigation/navigation';
import { store } from '@/store';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { renderScreen } from '@test/renderScreen';

import { AddProductDrawer } from './AddProductDrawer';

jest.mock('@/api/fetchAPI');
// Navigation is replaced by bare mocks, so a test can read where the form wanted to go without a
// navigator being mounted.
jest.mock('@/navigation/navigation', () => ({ openRoute: jest.fn(), rootNavigate: jest.fn() }));

const SUGGEST = 'app/medicines/get_medicine_suggestions';
const ADD = 'app/medicines/add_medicine';
/**
 * The array index serves as the id, so 'Mivo 650' has id 0 and 'Mivo 500' has id 1. The score of
 * 0.5 is what the drawer shows as 50% Match.
 */
const known = ['Mivo 650', 'Mivo 500', 'Mivo Syrup', 'Mivo Gel'].map((medicine_name, medicine_id) => ({
  medicine_id,
  medicine_name,
  score_composite: 0.5,
}));
const created = { medicine_id: 99, medicine_name: 'MIVO NEW' };
/**
 * Besides the fields of the form it carries csv_medicine_name, which belongs to the imported line
 * and must not reach the request that creates the product.
 */
const fromFile = {
  req_med_name: 'MIVO NEW',
  req_med_company_name: 'ASHA LABS',
  req_med_primary_pack: 10,
  req_med_mrp: '45.50',
  csv_medicine_name: 'mivo n.',
};

/**
 * The mock reads this when a request arrives, not when it is set up, so a test can still assign it
 * after beforeEach has run.
 */
let suggestions: object[] = [];
const requests = (path: string) => jest.mocked(fetchAPI).mock.calls.filter(([asked]) => asked === path);
/**
 * Waits 150 ms of real time inside act. It is for checks that something did not happen, where
 * there is no event that waitFor could wait for.
 */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 150)));
const isLedOn = () => waitFor(() => expect(openRoute).toHaveBeenCalled());
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

beforeEach(() => {
  // Clears the recorded calls, on which the counts of requests in each test rely; the
  // implementation is set again below.
  jest.clearAllMocks();
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  suggestions = [];
  jest.mocked(fetchAPI).mockImplementation(async (path) => {
    // Answers by path, and a path that is not listed gets an empty object, so other requests
    // succeed without data.
    const data = { [SUGGEST]: { medicine_suggestions: suggestions }, [ADD]: { medicine: created } }[path] ?? {};
    return { statusCode: 200, message: '', data } as APIResponse<any>;
  });
});

/** Leaves the next request without an answer until the returned function is called. */
const holdNextReply = () => {
  // The promise runs its executor at once, so answer is already assigned when the function that
  // calls it is returned.
  let answer!: (reply: APIResponse<any>) => void;
  // Holds for one call only; the next request gets the path-based answer again. The late reply
  // carries no suggestions, which the form treats as no similar product.
  jest.mocked(fetchAPI).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  return () => answer({ statusCode: 200, data: {}, message: '' });
};

/**
 * The props come after onClose and visible, so a test could replace either of them.
 */
const open = async (props: object) => {
  const onClose = jest.fn();
  const view = await renderScreen(<AddProductDrawer visible onClose={onClose} {...props} />);
  return { onClose, ...view };
};

test('a line of an imported file becomes a product once and gets it back', async () => {
  const { onClose } = await open({ primaryScreen: 'ScrPurchaseImportCsvFile', selectedProduct: fromFile });
  const answer = holdNextReply();
  await press('Create Product');
  // The second press comes while the comparison is still unanswered. The button may by then be
  // named Loading, hence the pattern. Exactly one request of each kind afterwards proves that the
  // press started nothing new.
  await press(/Create Product|Loading/);
  answer();
  await isLedOn();
  expect(requests(SUGGEST)).toHaveLength(1);
  expect(requests(ADD)).toHaveLength(1);
  const [, body] = requests(ADD)[0];
  expect(body).toMatchObject({
    medicine_company: { medicine_company_id: undefined, medicine_company_name: 'ASHA LABS' },
    medicine_name: 'MIVO NEW',
    medicine_primary_pack: 10,
    mrp: '45.50',
  });
  expect(body).not.toHaveProperty('csv_medicine_name');
  expect(store.getState().medicineDetails).toEqual(created);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(openRoute).toHaveBeenCalledWith('ScrPurchaseImportCsvFile', {
    fromScreen: 'ScrPurchaseImportCsvFile',
    productDetail: created,
  });
});

test('a product that is recognised is taken instead of being created', async () => {
  suggestions = known;
  const { onClose } = await open({ primaryScreen: 'ScrViewStocks', selectedProduct: fromFile });
  await press('Create Product');
  // Four products are suggested but only three are offered.
  expect(screen.getAllByText('50% Match')).toHaveLength(3);
  await press('Close');
  // Closing the suggestions must leave the form open and lead nowhere, so time is given for a
  // wrong call to show up.
  await settle();
  expect(onClose).not.toHaveBeenCalled();

  // The names are compared again on a second press, so the suggestions come back after they were
  // closed.
  await press('Create Product');
  await press('Select Mivo 500');
  await isLedOn();
  expect(requests(ADD)).toHaveLength(0);
  // The chosen product is handed on with the MRP from the file, 45.50, which the suggestion itself
  // does not have.
  expect(openRoute).toHaveBeenCalledWith('ScrViewStocks', {
    open_product_settings: true,
    productDetail: { ...known[1], mrp: '45.50' },
  });
});

test('without a screen that waits for it, a batch of the new product is entered next', async () => {
  suggestions = known;
  await open({ primaryScreen: 'ScrViewStocks', open_add_batch: true, selectedProduct: fromFile });
  await press('Create Product');
  // Turning down all suggestions creates the product. With open_add_batch set, the batch form then
  // opens in place of a navigation.
  await press('My Product is Not Listed Here');
  expect(await screen.findByText('Add New Batch')).toBeOnTheScreen();
  expect(requests(ADD)).toHaveLength(1);
  expect(openRoute).not.toHaveBeenCalled();
});

test('whoever leaves while names are compared creates nothing', async () => {
  const { unmount } = await open({ primaryScreen: 'ScrViewStocks', selectedProduct: fromFile });
  const answer = holdNextReply();
  await press('Create Product');
  // The form goes away between the question and its answer, so the reply arrives with nobody left
  // to act on it.
  await unmount();
  answer();
  await settle();
  expect(requests(ADD)).toHaveLength(0);
  expect(openRoute).not.toHaveBeenCalled();
});

test('what is missing is named in order, and a form brings its units per pack', async () => {
  await open({ selectedProduct: { medicine_name: 'Mivo New' } });
  // The name is given, so the company is the first missing field and the only one named.
  await press('Create Product');
  expect(screen.getByText('Please fill Product Company')).toBeOnTheScreen();

  // Letters are dropped from the units, so '12abc' leaves 12.
  await fireEvent.changeText(screen.getByLabelText('Unit(s) per pack'), '12abc');
  expect(screen.getByDisplayValue('12')).toBeOnTheScreen();
  const medicine_forms = [{ medicine_form_id: 1, medicine_form: 'Syrup', form_primary_pack: null }];
  // Queued just before the press, because the next request is the one for the list of forms.
  jest.mocked(fetchAPI).mockResolvedValueOnce({ statusCode: 200, message: '', data: { medicine_forms } });
  await press(/^Product Form/);
  await fireEvent.press(screen.getByRole('radio', { name: 'Syrup' }));
  // Syrup has no pack size of its own, so choosing it empties the 12 typed before instead of
  // leaving units that belonged to another form.
  expect(screen.queryByDisplayValue('12')).toBeNull();
});
