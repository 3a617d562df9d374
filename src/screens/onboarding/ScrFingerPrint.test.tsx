/*
 * Checks the fingerprint screen against mocked hardware, session and navigation. The tests cover a
 * refused, a failing and a successful prompt, a prompt that stays unanswered, and a device without
 * an enrolled finger. In each case a way to the MPIN has to remain or be taken.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { deviceMpinandFingerPrintLoginFlow } from '@/core/session';
import { openRoute } from '@/navigation/navigation';
import * as biometrics from '@/platform/biometrics';
import { renderScreen } from '@test/renderScreen';

import { ScrFingerPrint } from './ScrFingerPrint';

// Only `openRoute` is replaced; the rest of the module stays real for the code that is rendered.
jest.mock('@/navigation/navigation', () => ({ ...jest.requireActual('@/navigation/navigation'), openRoute: jest.fn() }));
jest.mock('@/core/marketing');
jest.mock('@/core/session');
jest.mock('@/platform/biometrics');

const { hasHardware, isEnrolled, authenticate } = jest.mocked(biometrics);

// `clearAllMocks` forgets calls but keeps set return values, so the defaults are set again.
// Otherwise the `isEnrolled` answer of one test would reach the next.
beforeEach(() => {
  jest.clearAllMocks();
  hasHardware.mockResolvedValue(true);
  isEnrolled.mockResolvedValue(true);
  jest.mocked(deviceMpinandFingerPrintLoginFlow).mockResolvedValue(true);
});

test('a finger that is not recognised, or a prompt that fails, leaves the ways to try again and to the MPIN', async () => {
  // Three answers used in order: refused for the first prompt, an error for the second, success
  // for the third.
  authenticate.mockResolvedValueOnce(false).mockRejectedValueOnce(new Error('busy')).mockResolvedValueOnce(true);
  await renderScreen(<ScrFingerPrint />);
  await fireEvent.press(await screen.findByText('Authentication Failed'));
  await fireEvent.press(await screen.findByText('Use Password instead'));
  expect(openRoute).toHaveBeenCalledWith('ScrMpin');
  // Neither failure may log the user in.
  expect(deviceMpinandFingerPrintLoginFlow).not.toHaveBeenCalled();

  await fireEvent.press(screen.getByText('Try Again'));
  expect(await screen.findByText('Authentication Success')).toBeOnTheScreen();
  expect(deviceMpinandFingerPrintLoginFlow).toHaveBeenCalledTimes(1);
});

test('whoever left the application while it asked for a finger, and gets no answer any more, can go on with the MPIN', async () => {
  // A promise that never settles stands for a prompt whose answer is lost.
  authenticate.mockReturnValue(new Promise(() => {}));
  await renderScreen(<ScrFingerPrint />);
  await fireEvent.press(screen.getByText('Use Password instead'));
  expect(openRoute).toHaveBeenCalledWith('ScrMpin');
});

test('without an enrolled finger the MPIN is asked for at once', async () => {
  isEnrolled.mockResolvedValue(false);
  await renderScreen(<ScrFingerPrint />);
  // Waits, because the enrolment answer arrives asynchronously. Checking afterwards that no prompt
  // appeared is then meaningful.
  await waitFor(() => expect(openRoute).toHaveBeenCalledWith('ScrMpin'));
  expect(authenticate).not.toHaveBeenCalled();
});
