/*
 * Tests the settings drawer through what a user types and presses, with the network call replaced
 * by a mock. The mock answers by the end of the path: the read gives `record`, each update takes
 * the next entry of `answers`, and everything else gets a product list. The tests then look at the
 * bodies sent, the messages shown and the calls of `onClose`. One further test checks the plain
 * calculations without rendering.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';
import { store } from '@/store';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { renderScreen } from '@test/renderScreen';

import type { Product } from '../types';
import { marginAfterDiscount } from './marginAfterDiscount';
import { StockProductSettings } from './StockProductSettings';
import { readWholeNumber } from './wholeNumber';

jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: jest.fn() }));
// Keeps the scanner out of the render; barcodes are entered by typing here.
jest.mock('@/components/AppScanQr', () => ({ AppScanQr: () => null }));
// The closing delay passes only when a test advances the clock.
jest.useFakeTimers();

/**
 * The figures matter below: margin 30 is the basis of the margin after discount, 20 is the maximum
 * a locked field must return to, and the ids 4 and 7 identify the item in each body.
 */
const record = {
  stock_id: 4,
  medicine_id: 7,
  medicine_name: 'Mivo',
  is_in_stock: true,
  barcode: 890,
  stock_location: 'B1',
  min_sale_discount: 0,
  max_sale_discount: 20,
  margin: 30,
};
const onClose = jest.fn();
/** What the next updates are answered. */
let answers: { statusCode: number; message?: string }[];
/** The flags of each update, and what else a test looks at. */
const updates = () =>
  jest
    .mocked(fetchAPI)
    .mock.calls.filter(([path]) => path.endsWith('update_stock_settings'))
    .map(([, body]) => body as Record<string, unknown>);
/**
 * Flags travel as keys of the body beside the values, so they are told apart by their prefix.
 */
const flagsOf = (body: object) => Object.keys(body).filter((name) => name.startsWith('update_'));

beforeEach(() => {
  jest.clearAllMocks();
  answers = [];
  // The store is shared by the tests, and the last one locks the discounts, so each starts by
  // unlocking them.
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  jest.mocked(fetchAPI).mockImplementation(async (path) => {
    if (path.endsWith('get_stock_settings')) return { statusCode: 200, data: [record], message: '' } as never;
    // An update for which no answer is left spreads `undefined`, which adds nothing. It then has
    // no status code and counts as refused.
    if (path.endsWith('update_stock_settings')) return { data: {}, message: '', ...answers.shift()! };
    return { statusCode: 200, data: { medicines: [{ medicine_id: 9, medicine_name: 'BRAVANOX' }] }, message: '' } as never;
  });
});

const open = (stockDetail: Product = record) =>
  renderScreen(<StockProductSettings visible fromScreen="ScrViewStocks" stockDetail={stockDetail} onClose={onClose} />);
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
const openTab = (name: string) => fireEvent.press(screen.getByRole('tab', { name }));

test('each tab keeps its changes while another is open, and sends them until they are taken', async () => {
  answers = [
    { statusCode: 500, message: 'Try later' },
    { statusCode: 200 },
    { statusCode: 200 },
    { statusCode: 201, message: 'Sent' },
  ];
  await open();
  await type('Stock Location', 'c2');
  await type('Item Barcode', '1234567890123456');
  expect(screen.getByText('Invalid Code')).toBeOnTheScreen();
  await openTab('Discount');
  await type('Minimum Discount', '1');
  await type('Minimum Discount', '10');
  // (30 - 10) / (1 - 0.1) = 22.22.
  expect(screen.getByLabelText('Margin After Min Discount')).toHaveDisplayValue('22.22%');
  await press('Update');
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  await press('Update');
  // The refused update is sent again unchanged, because its flag was kept. The rack typed on the
  // other tab is in neither body.
  expect(updates()).toEqual([
    { ...record, stock_ids: [4], min_sale_discount: '10', update_min_sale_discount: true },
    { ...record, stock_ids: [4], min_sale_discount: '10', update_min_sale_discount: true },
  ]);
  expect(screen.getByText('Updated Successfully')).toBeOnTheScreen();

  await openTab('Product');
  await press('Update');
  await press('Update');
  // The rack alone is flagged: the 16-digit barcode was never stored, and the discount saved from
  // the other tab isn't part of this form, so the record's 0 is sent without a flag.
  expect(updates()[2]).toEqual({ ...record, stock_ids: [4], stock_location: 'C2', update_stock_location: true });
  // Once taken, the flag is gone, and pressing again sends the values with no flag.
  expect(flagsOf(updates()[3])).toEqual([]);
});

const switchProduct = async () => {
  await press(/^Product Name/);
  // The mock returns the name in capitals, but the list shows it in title case.
  await fireEvent.press(await screen.findByText(/Bravanox/));
  await press('Continue');
};

test('a failed switch gives the old product back and keeps the other changes; a successful one closes', async () => {
  answers = [{ statusCode: 500, message: 'Try later' }, { statusCode: 200 }];
  await open();
  await type('Item Barcode', '0891');
  await switchProduct();
  expect(updates()[0]).toMatchObject({ medicine_id: 9, medicine_name: 'BRAVANOX', secondary_medicine_id: 7, barcode: 891 });
  // The form showed the new product during the request and put the old one back after the refusal.
  expect(screen.getByRole('button', { name: 'Product Name, Mivo' })).toBeOnTheScreen();
  await switchProduct();
  // Both attempts carry the same flags: the barcode's was kept, and the one for the switch is
  // added anew to each request rather than stored.
  expect(updates().map(flagsOf)).toEqual(Array(2).fill(['update_barcode', 'update_switch_medicine_id']));

  expect(onClose).not.toHaveBeenCalled();
  // Exactly the closing delay of the drawer.
  await act(async () => jest.advanceTimersByTime(400));
  expect(onClose).toHaveBeenCalledWith(true, { ...record, medicine_id: 9, medicine_name: 'BRAVANOX', barcode: 891 });
});

test('who leaves while changes are being saved is kept by a refusal only', async () => {
  let answer = (_reply: object) => {};
  await open();
  const updateAndLeave = async () => {
    // Leaves the request open until the test calls `answer`. It is queued after the drawer has
    // opened, or the first read would use it up.
    jest.mocked(fetchAPI).mockReturnValueOnce(new Promise((resolve) => (answer = resolve as never)));
    await press('Update');
    await press('Back');
  };
  await updateAndLeave();
  await act(async () => answer({ statusCode: 500, data: {}, message: 'Try later' }));
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  expect(onClose).not.toHaveBeenCalled();
  await updateAndLeave();
  await act(async () => answer({ statusCode: 200, data: {}, message: '' }));
  // `onClose` is a mock that hides nothing, so the drawer stays rendered and can be used for the
  // third round.
  expect(onClose).toHaveBeenCalledTimes(1);
  await updateAndLeave();
  // The second press of back closes at once, although this last request is never answered.
  await press('Back');
  expect(onClose).toHaveBeenCalledTimes(2);
});

test('without a record nothing is sent: an item without stock says so, a failed load is made up for', async () => {
  await open({ medicine_id: 7 });
  expect(screen.getByText('Product Not in Stock')).toBeOnTheScreen();
  await act(async () => jest.advanceTimersByTime(2000));
  await press('Update');
  expect(screen.getByText('Product Not in Stock')).toBeOnTheScreen();
  // Neither the read nor the update gets as far as a request without a `stock_id`.
  expect(fetchAPI).not.toHaveBeenCalled();

  // Fails the first read only; "Try Again" falls back on the general mock and gets the record.
  jest.mocked(fetchAPI).mockResolvedValueOnce({ statusCode: 500, data: {}, message: 'Try later' });
  await open();
  expect(screen.getByText('Try later')).toBeOnTheScreen();
  await press('Try Again');
  expect(screen.getByLabelText('Stock Location')).toHaveDisplayValue('B1');
  expect(updates()).toEqual([]);
});

test('figures of the tabs', () => {
  // For 25 and 10 this is 15 / 0.9 = 16.67. An unreadable discount counts as 0, a margin of 0
  // gives no text, and a discount of 100 would divide by zero, so it gives none either.
  expect(
    [
      [25, 10],
      [30, '10'],
      [30, 'x'],
      [0, 10],
      [30, 100],
    ].map(([m, d]) => marginAfterDiscount(m, d)),
  ).toEqual(['16.67%', '22.22%', '30%', '', '']);
  // Reading stops at the decimal point, and grouping commas are dropped first. A text that begins
  // with a letter or with more than 15 digits is refused, while an empty one stays empty.
  expect(['0890', '12.7', '1,200', '', 'A12', '1234567890123456'].map(readWholeNumber)).toEqual([
    890,
    12,
    1200,
    '',
    undefined,
    undefined,
  ]);
  const sales = new SalesAnalytics();
  // The share of free goods in the total: 2 / (10 + 2) = 16.67%. Empty input and a total of zero
  // give 0.
  expect(
    [
      ['10', '2'],
      [10, 0],
      [null, ''],
      [2, -2],
    ].map(([s, f]) => sales.getSaleSchemePercentage(s, f)),
  ).toEqual([16.67, 0, 0, 0]);
});

test('a discount typed before they were locked is not sent, and the rest of its tab is', async () => {
  answers = [{ statusCode: 403, message: 'Discount Locked, Contact Owner' }, { statusCode: 200 }];
  await open();
  await openTab('Discount');
  await type('Maximum Discount', '44');
  await press(/^Online Store Discount/);
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Listed on Online Store' }));
  await press('Update');
  await act(() => store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: true })));
  // While locked, the form hides the typed 44 and shows the record's 20.
  expect(screen.getByRole('button', { name: /^Maximum Discount/ })).toHaveTextContent(/20/);
  await press('Update');
  // The flag for the maximum discount is held back in the second update, and the online listing,
  // whose name has nothing of a discount, still goes out.
  expect(updates().map(flagsOf)).toEqual([
    ['update_max_sale_discount', 'update_stock_listed_online'],
    ['update_stock_listed_online'],
  ]);
  expect(updates()[1]).toMatchObject({ max_sale_discount: 20, stock_listed_online: true });
});
