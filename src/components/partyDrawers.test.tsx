/*
 * Drives the address, bank and opening balance drawers through their labelled fields and the Save
 * button. The look-up call is replaced by a promise that stays open until the test answers it by
 * its search text. A test can therefore choose the order of the replies, or save while one is
 * still pending. The mocks and the reply map are shared by the tests and emptied before each one.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { renderScreen } from '@test/renderScreen';

import { DrawerAddAddress } from './DrawerAddAddress';
import { DrawerAddBankDetails } from './DrawerAddBankDetails';
import { DrawerAddOpeningBalance } from './DrawerAddOpeningBalance';

// Jest hoists these calls above the imports, so the drawers load with the replaced modules.
jest.mock('@/api/fetchAPI', () => ({ fetchAPI: jest.fn() }));
jest.mock('./AppScanQr', () => ({ BarCodeTypes: {}, AppScanQr: () => null }));

const onSave = jest.fn();
const close = jest.fn();
const drawer = { isModalVisible: true, onCloseModal: close };
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const save = () => fireEvent.press(screen.getByRole('button', { name: 'Save' }));

/** The replies to look-ups, given when a test says so. */
const replies = new Map<string, (reply: object) => void>();
/**
 * Throws when nothing has been looked up under that text, so answering also proves that the
 * request went out. The async act lets the drawer finish its work on the reply before the next
 * step.
 */
const answer = (text: string, data: object, statusCode = 200, message = '') =>
  act(async () => replies.get(text)!({ statusCode, data, message }));

beforeEach(() => {
  jest.clearAllMocks();
  replies.clear();
  // A second look-up of the same text replaces the first resolver, so an answer reaches the newest
  // request.
  jest
    .mocked(fetchAPI)
    .mockImplementation(
      (_path, request) =>
        new Promise((resolve) => replies.set((request as { search_text: string }).search_text, resolve as never)),
    );
});

const delhi = { pincodes: [{ pincode: 110001, pincode_id: 7, district_name: 'New Delhi', state_name: 'Delhi' }] };
/**
 * The tests expect id 9, from the record that equals the typed 411001, and not the neighbour that
 * came along with it.
 */
const pune = {
  pincodes: [
    { pincode: 411001, pincode_id: 9, district_name: 'Pune', state_name: 'Maharashtra' },
    { pincode: 411002, pincode_id: 10, district_name: 'Another', state_name: 'Maharashtra' },
  ],
};

test('a late reply does not overwrite the place of the pin code typed since', async () => {
  await renderScreen(<DrawerAddAddress {...drawer} onSave={onSave} />);
  await type('Pincode', '110001');
  await type('Pincode', '411001');
  await answer('411001', pune);
  // The first request is answered last; its New Delhi must not replace Pune.
  await answer('110001', delhi);
  await save();
  expect(onSave.mock.calls[0][0]).toMatchObject({ pincode: '411001', pincode_id: 9, district_name: 'Pune' });
  // Jest numbers the calls of all mocks in one sequence, so this proves that the record is handed
  // over before the drawer closes.
  expect(onSave.mock.invocationCallOrder[0]).toBeLessThan(close.mock.invocationCallOrder[0]!);
});

test('saving waits for the place of the pin code, goes on without one that does not come, and asks again the next time', async () => {
  await renderScreen(<DrawerAddAddress {...drawer} onSave={onSave} />);
  await type('Pincode', '110001');
  await save();
  // Typed after Save was pressed, yet expected in the saved record: the drawer has to read the
  // form when the reply arrives, not at the press.
  await type('Address Line', 'Shop 14');
  expect(onSave).not.toHaveBeenCalled();
  await answer('110001', delhi);
  expect(onSave.mock.calls).toEqual([[expect.objectContaining({ address_line: 'Shop 14', district_name: 'New Delhi' })]]);

  await type('Pincode', '411001');
  await save();
  await answer('411001', {}, 500, 'Try later');
  expect(onSave).toHaveBeenCalledTimes(2);
  expect(onSave).toHaveBeenLastCalledWith(expect.objectContaining({ pincode: '411001', district_name: '' }));

  // Nothing was typed since the failure, so this press itself has to repeat the look-up.
  await save();
  await answer('411001', pune);
  expect(onSave).toHaveBeenCalledTimes(3);
  expect(onSave).toHaveBeenLastCalledWith(expect.objectContaining({ pincode: '411001', district_name: 'Pune' }));
});

test('what belongs to another pin code is handed back empty', async () => {
  const data = { address_line: 'Shop 14', pincode: 110001, pincode_id: 7, district_name: 'New Delhi', district_id: 3 };
  await renderScreen(<DrawerAddAddress {...drawer} data={data} onSave={onSave} />);
  // Nothing was typed yet: opening with a stored pin code starts a look-up, and its search text is
  // a string although the record holds a number.
  await answer('110001', delhi);
  await save();
  expect(onSave).toHaveBeenLastCalledWith({ ...data, state_name: 'Delhi' });

  await type('Pincode', '41100');
  // Five digits start no look-up; the single call is the one from opening.
  expect(fetchAPI).toHaveBeenCalledTimes(1);
  await save();
  expect(onSave).toHaveBeenLastCalledWith({
    address_line: 'Shop 14',
    pincode: '41100',
    pincode_id: null,
    district_name: '',
    district_id: null,
    state_name: '',
    state_id: null,
  });
});

test('an owner that redraws with an equal record does not wipe half-typed text, another value does', async () => {
  const address = (address_line: string) => <DrawerAddAddress {...drawer} data={{ address_line }} onSave={onSave} />;
  await renderScreen(address('Shop 14'));
  await type('Address Line', 'Shop 15');
  // The record is a new object with the same value, so comparing by identity would wipe Shop 15.
  await screen.rerender(address('Shop 14'));
  expect(screen.getByLabelText('Address Line')).toHaveDisplayValue('Shop 15');
  await screen.rerender(address('Shop 16'));
  expect(screen.getByLabelText('Address Line')).toHaveDisplayValue('Shop 16');
});

test('the bank follows the IFSC code that the field holds', async () => {
  await renderScreen(<DrawerAddBankDetails {...drawer} onSaveCustomer={onSave} />);
  const branch = { bank_branch_ifsc_code: 'NVDH0000001', bank_name: 'Navdhara Bank', bank_branch_name: 'Fort' };
  await type('Bank IFSC Code', 'SGMT0000123');
  // Looked up as typed, in lower case, while the branch in the reply has its code in capitals; the
  // two must still match.
  await type('Bank IFSC Code', 'nvdh0000001');
  await answer('SGMT0000123', {}, 500, 'Try later');
  expect(screen.queryByText('Try later')).toBeNull();
  await answer('nvdh0000001', { ifsccodes: [branch] });
  expect(screen.getByText('Navdhara Bank')).toBeOnTheScreen();

  // One character short of a full code: the bank found before must go, and saving does not wait
  // for a reply.
  await type('Bank IFSC Code', 'NVDH000000');
  await save();
  expect(onSave.mock.calls[0][0]).toMatchObject({ bank_branch_ifsc_code: 'NVDH000000', bank_name: '' });

  await type('Bank IFSC Code', 'NVDH0000002');
  await answer('NVDH0000002', {}, 500, 'Try later');
  expect(screen.getByText('Try later')).toBeOnTheScreen();
});

const now = new Date();
/**
 * Date carries a day outside the month over, so -1 on the 1st gives the last day of the month
 * before. Local parts are used because toISOString gives the UTC day, which can differ.
 */
const localDay = (day: number) => {
  const date = new Date(now.getFullYear(), now.getMonth(), now.getDate() + day);
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0')).join('-');
};

// Each row breaks one rule and keeps the rest valid, so the message shows which check refused it.
test.each([
  ['an untouched zero', undefined, localDay(-1), 'Please Fill opening balance first'],
  ['a lone point', '.', localDay(-1), 'Please Fill opening balance first'],
  ['no date', '500', undefined, 'Please Fill opening balance date first'],
  ['tomorrow', '500', localDay(1), 'Opening Balance Date Cannot be in Future'],
])('an opening balance with %s is refused', async (_, typed, openingBalanceDate, message) => {
  await renderScreen(<DrawerAddOpeningBalance {...drawer} data={{ openingBalance: 0, openingBalanceDate }} onSave={onSave} />);
  expect(screen.getByText('Add Opening Balance')).toBeOnTheScreen();
  if (typed) await type('Opening Balance', typed);
  await save();
  expect(screen.getByText(message)).toBeOnTheScreen();
  expect(close).not.toHaveBeenCalled();
});

// Commas are dropped and the amount is saved as a string. A typed 0 is accepted, unlike the
// untouched 0 above.
test.each([
  ['1,25,500.50', '125500.50'],
  ['0', '0'],
])('an opening balance typed as %s is saved as %s, also today', async (typed, openingBalance) => {
  const data = { openingBalance: 500, openingBalanceDate: localDay(0) };
  await renderScreen(<DrawerAddOpeningBalance {...drawer} data={data} onSave={onSave} />);
  await type('Opening Balance', typed);
  await save();
  expect(onSave).toHaveBeenCalledWith({ openingBalance, openingBalanceDate: localDay(0) });
});
