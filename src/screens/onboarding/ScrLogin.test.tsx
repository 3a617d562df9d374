/*
 * Checks where the login screen sends a device, and how it lays out its title by window width.
 * Navigation, window size, marketing and biometrics are mocked, while the store is real, so each
 * test first puts the store into the state it needs.
 */
import { screen, waitFor } from '@testing-library/react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { sync_device_node } from '@/core/marketing';
import { openRoute } from '@/navigation/navigation';
import * as biometrics from '@/platform/biometrics';
import { store } from '@/store';
import { setDeviceToken, updateFingerprintStatus, updatePasscode } from '@/store/device';
import { renderScreen } from '@test/renderScreen';

import { ScrLogin } from './ScrLogin';

// Only openRoute is replaced; the rest of the module stays real for the code that imports it.
jest.mock('@/navigation/navigation', () => ({ ...jest.requireActual('@/navigation/navigation'), openRoute: jest.fn() }));
jest.mock('@/core/hooks/useDrawArea', () => ({ useDrawArea: jest.fn(() => ({ width: 390, height: 844 })) }));
jest.mock('@/core/marketing');
jest.mock('@/platform/biometrics');

beforeEach(() => jest.mocked(openRoute).mockClear());

/**
 * The defaults describe a device that can unlock with a finger, so each case names just what
 * differs. An empty string counts as given and is not replaced by its default.
 */
const set = ({ token = 't', mpin = 'm', finger = true, hardware = true, enrolled = true }) => {
  store.dispatch(setDeviceToken(token));
  store.dispatch(updatePasscode(mpin));
  store.dispatch(updateFingerprintStatus(finger));
  jest.mocked(biometrics.hasHardware).mockResolvedValue(hardware);
  jest.mocked(biometrics.isEnrolled).mockResolvedValue(enrolled);
};

test.each([
  ['ScrFingerPrint', {}],
  ['ScrMpin', { finger: false }],
  ['ScrMpin', { hardware: false }],
  ['ScrMpin', { enrolled: false }],
])('a device with a token and an MPIN goes on to %s: %o', async (route, state) => {
  set(state);
  await renderScreen(<ScrLogin />);
  await waitFor(() => expect(openRoute).toHaveBeenCalledWith(route));
});

test.each([{ token: '' }, { mpin: '' }])('a device without one of them stays: %o', async (state) => {
  set(state);
  // The registration brings a token while the screen shows: it counts from the next focus on.
  jest.mocked(sync_device_node).mockImplementation(async () => void store.dispatch(setDeviceToken('new')));
  await renderScreen(<ScrLogin />);
  // The sign-in text is awaited first; the check below would otherwise pass merely because nothing
  // had happened yet.
  expect(await screen.findByText('Login via Mobile Number')).toBeOnTheScreen();
  expect(openRoute).not.toHaveBeenCalled();
});

// The widths sit on both sides of each border: 600 and 1024 still belong to the tablet layout, 599
// and 1025 do not.
test.each([
  [599, true],
  [600, false],
  [1024, false],
  [1025, true],
])('on a window %d wide the title stands in a header: %s', async (width, hasHeader) => {
  // Without an MPIN the screen draws its form instead of passing through.
  set({ mpin: '' });
  jest.mocked(useDrawArea).mockReturnValue({ width, height: 900, isNarrow: false });
  await renderScreen(<ScrLogin />);
  // The matches come in the order of the tree, so their sequence tells whether the title stands
  // above the logo's name, as in a header, or below it.
  const texts = screen.getAllByText(/Login or Sign up|Orvanta/).map(({ children }) => children[0]);
  expect(texts).toEqual(hasHeader ? ['Login or Sign up', 'Orvanta'] : ['Orvanta', 'Login or Sign up']);
});
