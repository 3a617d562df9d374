/*
 * Sends three taps at one point, 270 milliseconds apart, through `isStrayTap` as presses on a new
 * control.
 */
import type { GestureResponderEvent } from 'react-native';

import { isStrayTap } from './doubleTap';

test('of taps in a fast rhythm the second one does not press what the first has brought up, and the third does', () => {
  const tapAt = (timestamp: number) =>
    isStrayTap(
      { nativeEvent: { changedTouches: [{ timestamp, pageX: 50, pageY: 50 }] } } as unknown as GestureResponderEvent,
      true,
    );
  // The tap at 1270 is stray and not remembered, so 1540 is measured from 1000: 540 milliseconds,
  // beyond the pause of 300.
  expect([1000, 1270, 1540].map(tapAt)).toEqual([false, true, false]);
});
