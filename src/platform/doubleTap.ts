import type { GestureResponderEvent } from 'react-native';

/** Two taps closer together than this, in milliseconds and points, were meant for one thing. */
const PAUSE = 300;
const REACH = 40;

type Touch = { timestamp: number; pageX: number; pageY: number };

let closings = 0;
let closedAt = 0;
let last: Touch = { timestamp: -PAUSE, pageX: 0, pageY: 0 };
let closingsAtFirst = 0;

/** A phone's taps come with each press. */
export const watchTaps = () => {};

/** To be called as a window or a screen gives way to what lies below it. */
export function noteClosing(isWindow: boolean) {
  closings += 1;
  if (isWindow) closedAt = Date.now();
}

const repeats = (touch: Touch) =>
  touch.timestamp - last.timestamp < PAUSE && Math.hypot(touch.pageX - last.pageX, touch.pageY - last.pageY) < REACH;

/**
 * Whether a press is the second tap of a double tap whose first one has brought up what it hits: a new control
 * (`isNew`), or one below a window or screen that has closed since.
 */
export function isStrayTap({ nativeEvent }: GestureResponderEvent, isNew: boolean) {
  const touch = nativeEvent.changedTouches?.[0];
  // A press by key or by a screen reader has none.
  if (!touch) return false;
  const isRepeated = repeats(touch);
  if (!isRepeated) closingsAtFirst = closings;
  // The dialogs of libraries have buttons of their own, whose taps nobody hears of here.
  const isStray = (isRepeated && (isNew || closings !== closingsAtFirst)) || Date.now() - closedAt < PAUSE;
  // Measured against a tap that did nothing, all that follow in its rhythm would do nothing, either.
  if (!isStray) last = touch;
  return isStray;
}
