/*
 * Checks the padding above a keyboard by sending the keyboard's events by hand, in a window taken
 * to be 800 high.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, StyleSheet } from 'react-native';

import { KeyboardRoom } from './KeyboardRoom';

const show = (screenY: number) =>
  act(async () => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { screenY, height: 800 - screenY } }));
const hide = () => act(async () => DeviceEventEmitter.emit('keyboardDidHide', {}));
const room = () => StyleSheet.flatten(screen.getByTestId('room').props.style).paddingBottom;

test('the content ends above a keyboard, also above one that an earlier screen has opened', async () => {
  await render(<KeyboardRoom />);
  await show(500);
  // The new key forces a fresh mount, so this instance never heard the first event.
  await screen.rerender(<KeyboardRoom key="next" testID="room" parentTop={40} />);
  // Content ends at 40 + 720 = 760, which is 260 below a keyboard top of 500.
  await fireEvent(screen.getByTestId('room'), 'layout', { nativeEvent: { layout: { y: 0, height: 720 } } });
  expect(room()).toBe(260);
  await show(450);
  expect(room()).toBe(310);
  await hide();
  expect(room()).toBe(0);
});
