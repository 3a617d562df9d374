/*
 * Follows a long bill across two screens: pages are collected in one, and the params it passes to
 * openRoute are given to the import screen, which must send the remaining pages in a single
 * request.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { getImageFromDocScanner } from '@/core/deviceServices';
import { openRoute } from '@/navigation/navigation';
import { answer, api, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import { ScrAddMultipleImages } from './ScrAddMultipleImages';
import { ScrPurchaseBillScanPdfUpload } from './ScrPurchaseBillScanPdfUpload';

jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing');
jest.mock('@/navigation/navigation', () => ({
  ...jest.requireActual('@/navigation/navigation'),
  openRoute: jest.fn(),
}));
jest.mock('@/core/deviceServices', () => ({ getImageFromDocScanner: jest.fn(), checkPermission: jest.fn() }));
jest.mock('@/components/AppScanQr', () => ({ AppScanQr: () => null, BarCodeTypes: {} }));

/**
 * Results of the coming scans in order, one taken per call; null stands for a scan without a
 * picture, as does an empty queue.
 */
const scanned: (string[] | null)[] = [];
jest.mocked(getImageFromDocScanner).mockImplementation(async (take) => take(scanned.shift() ?? null));

test('the pages of a long bill are collected, replaced and removed, and then read as one bill', async () => {
  // The null is used up on opening. The pages then become one, two, three; replacing the second
  // gives one, zwei, three, and deleting the third leaves one, zwei.
  scanned.push(null, ['one'], ['two', 'three'], ['zwei']);
  await renderScreen(<ScrAddMultipleImages />);
  const press = async (name: string, place = 0) => {
    await fireEvent.press(screen.getAllByRole('button', { name })[place]);
  };
  expect(screen.getByRole('button', { name: 'Go to Purchase' })).toBeTruthy();
  await press('Upload Images here');
  await press('Add Next Page');
  expect(screen.getByRole('button', { name: 'Page 3' })).toBeTruthy();
  await press('Reupload', 1);
  await press('Delete', 2);
  expect(screen.queryByRole('button', { name: 'Page 3' })).toBeNull();
  await press('Scan Now');

  // Navigation is mocked, so the second screen is rendered by hand with the params of the last
  // call.
  const [route, params] = jest.mocked(openRoute).mock.lastCall!;
  expect(route).toBe('ScrPurchaseBillScanPdfUpload');
  answer({ 'invoice/detect': reply(200, { invoice: { products: [] } }) });
  await renderScreen(<ScrPurchaseBillScanPdfUpload route={{ params: params as object }} />);
  // Lets the reply of the mocked back end arrive and be rendered.
  await act(async () => {});
  expect(api).toHaveBeenCalledWith('invoice/detect', { img_base_64: ['one', 'zwei'] }, 'node');
  expect(screen.getByText('No products were found in your invoice, Please Check Again')).toBeTruthy();
});
