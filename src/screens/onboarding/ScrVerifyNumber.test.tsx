/*
 * Mounts the number screen in a working navigator, with marketing and the session requests mocked.
 * One group of cases checks which digits the field keeps, and the last test checks which reply may
 * open the next screen. `ScrOtp` is an empty component here, so reaching it shows only in the name
 * of the current route.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { sendLoginOtp } from '@/api/session';
import { navigationRef } from '@/navigation/navigation';
import { renderScreen } from '@test/renderScreen';

import { ScrVerifyNumber } from './ScrVerifyNumber';

jest.mock('@/core/marketing');
jest.mock('@/api/session');

const Stack = createNativeStackNavigator();
const Nothing = () => null;

beforeEach(async () => {
  // The reset also forgets earlier calls, which the tests below inspect. By default a request
  // never settles, so no reply can interfere.
  jest
    .mocked(sendLoginOtp)
    .mockReset()
    .mockReturnValue(new Promise(() => {}));
  await renderScreen(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name="ScrVerifyNumber" component={ScrVerifyNumber} />
        <Stack.Screen name="ScrOtp" component={Nothing} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
});

const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Enter Phone Number'), text);

test.each([
  ['98765 4321', '987654321'],
  ['0098', '98'],
  ['12a4', '124'],
  ['+91 90000', '90000'],
])('of "%s" the field keeps "%s"', async (text, kept) => {
  // Gives the field a value first, so that the second text has to replace something.
  await type('7');
  await type(text);
  expect(screen.getByLabelText('Enter Phone Number')).toHaveProp('value', kept);
  expect(sendLoginOtp).not.toHaveBeenCalled();
});

test('the tenth digit sends, and only the answer to the number in the field opens the next screen', async () => {
  // Each request queues its own release, which lets the test answer one after the field has
  // changed.
  const replies: (() => void)[] = [];
  const reply = { statusCode: 200, message: '', data: {} };
  jest.mocked(sendLoginOtp).mockImplementation(() => new Promise((resolve) => replies.push(() => resolve(reply))));
  await type('9000000001');
  // Nine digits send nothing but make the first request outdated. The next full number is
  // therefore the second request, `replies[1]`.
  await type('900000000');
  await act(() => replies[0]());
  expect(navigationRef.getCurrentRoute()?.name).toBe('ScrVerifyNumber');
  await type('9000000002');
  await act(() => replies[1]());
  expect(navigationRef.getCurrentRoute()?.name).toBe('ScrOtp');
  expect(jest.mocked(sendLoginOtp).mock.calls.map(([{ mobile_number }]) => mobile_number)).toEqual([9000000001, 9000000002]);
});
