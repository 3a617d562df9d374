/*
 * Tests the screen for the one-time code inside a real navigator, so that the route reached can be
 * read from the navigation itself. The session calls and marketing are mocked. Covered are links
 * that bring their own number and code, a second link during an unanswered first one, and the
 * countdown before a code can be sent again.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { sendLoginOtp } from '@/api/session';
import { authenticateUser } from '@/core/session';
import { navigationRef, openRoute } from '@/navigation/navigation';
import { store } from '@/store';
import { setInstallationFingerprint } from '@/store/device';
import { renderScreen } from '@test/renderScreen';

import { ScrOtp } from './ScrOtp';

jest.mock('@/core/marketing');
jest.mock('@/core/session');
jest.mock('@/api/session');

const Stack = createNativeStackNavigator();
/**
 * Stands in for the next screen; the tests need only its route.
 */
const Nothing = () => null;

const show = (params?: object) =>
  renderScreen(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name="ScrOtp" component={ScrOtp} initialParams={params} />
        <Stack.Screen name="ScrSetupMpin" component={Nothing} />
      </Stack.Navigator>
    </NavigationContainer>,
  );

const answer = (statusCode: number) =>
  jest.mocked(authenticateUser).mockResolvedValue({ statusCode, message: 'Not now', data: {} });

// Clearing drops the recorded calls, which the exact comparison of calls below relies on, but it
// leaves mock implementations in place.
beforeEach(() => {
  jest.clearAllMocks();
  store.dispatch(setInstallationFingerprint('phone'));
});

// Each row holds the status, the expected route and how often the message shows. 200 and 202 both
// go on and pass their status along; 500 stays and shows the message, 404 stays without it.
test.each([
  [200, { name: 'ScrSetupMpin', params: { authStatusCode: 200 } }, 0],
  [202, { name: 'ScrSetupMpin', params: { authStatusCode: 202 } }, 0],
  [500, { name: 'ScrOtp' }, 1],
  [404, { name: 'ScrOtp' }, 0],
])('a link authenticates once with its own values; after %d', async (status, route, messages) => {
  answer(status);
  await show({ mobile: '9000000001', otp: '654321' });
  // Waits until the sign-in is over, so that the checks below do not look at a state in between.
  await waitFor(() => expect(screen.queryByLabelText('Loading')).toBeNull());
  // Compares the whole list of calls, so a second authentication would fail the test just as wrong
  // values would.
  expect(jest.mocked(authenticateUser).mock.calls).toEqual([[{ mobile_number: '9000000001', mobile_number_otp: '654321' }]]);
  expect(navigationRef.getCurrentRoute()).toMatchObject(route);
  expect(screen.queryAllByText('Not now')).toHaveLength(messages);
});

test('another link signs in at once, also while the last one gets no answer', async () => {
  // This promise never settles, and it serves only the first call; the second link gets the answer
  // set below.
  jest.mocked(authenticateUser).mockReturnValueOnce(new Promise(() => {}));
  await show({ mobile: '9000000001', otp: '654321' });
  answer(200);
  await act(async () => openRoute('ScrOtp', { mobile: '9000000002', otp: '123456' }));
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('ScrSetupMpin'));
  expect(authenticateUser).toHaveBeenLastCalledWith({ mobile_number: '9000000002', mobile_number_otp: '123456' });
});

test('one countdown: from 20, choices after 21 seconds, and a resend starts it again', async () => {
  jest.useFakeTimers();
  jest.mocked(sendLoginOtp).mockResolvedValue({ statusCode: 500, message: 'Not now', data: {} });
  await show({ mobile: 9000000001 });
  // Wrapped in act, so the renders caused by the timers are finished before the next check.
  const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));
  // Here 7 of the 20 seconds are left, so the 20 seen after the press proves that the count began
  // again.
  await wait(13);
  await fireEvent.press(screen.getByText('Resend OTP in '));
  expect(screen.getByText('20 Sec')).toBeOnTheScreen();
  await wait(20);
  expect(screen.getByText('0 Sec')).toBeOnTheScreen();
  // The count reads 0 after 20 seconds, and the choices take its place only with the 21st.
  await wait(1);
  await fireEvent.press(screen.getByText('Resend on SMS'));
  expect(screen.getByText('20 Sec')).toBeOnTheScreen();
  // Two seconds take the count from 20 to 18. An earlier timer still running beside the new one
  // would have taken it further down.
  await wait(2);
  expect(screen.getByText('18 Sec')).toBeOnTheScreen();
  expect(sendLoginOtp).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});
