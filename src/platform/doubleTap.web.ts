import type { GestureResponderEvent } from 'react-native';

const PAUSE = 350;
const REACH = 24;

let closings = 0;
let closingsAtFirst = 0;
let isTouch = false;
/** The latest taps that did something: measured against others, all that follow in their rhythm would do nothing. */
let last = { timeStamp: -PAUSE, clientX: 0, clientY: 0 };
let lastButOne = last;
let isRepeated = false;
let isStray = false;

export function noteClosing(_isWindow: boolean) {
  closings += 1;
}

/** A browser counts the clicks of a mouse, but not on every phone the taps. */
const repeats = (event: MouseEvent) =>
  (event.detail > 1 && !isStray) ||
  ((isTouch || event.detail > 1) &&
    event.timeStamp - last.timeStamp < PAUSE &&
    Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < REACH);

/** Hears of a tap before anything else, so that it also holds for fields, links and the controls of libraries. */
export function watchTaps() {
  window.addEventListener('pointerdown', (event) => (isTouch = event.pointerType !== 'mouse'), true);
  window.addEventListener(
    'mousedown',
    (event) => {
      isRepeated = repeats(event);
      if (!isRepeated) closingsAtFirst = closings;
      isStray = isRepeated && closings !== closingsAtFirst;
      if (!isStray) [lastButOne, last] = [last, event];
      // No field below takes the focus, either.
      if (isStray) event.preventDefault();
    },
    true,
  );
  window.addEventListener(
    'click',
    (event) => {
      // A press by key counts no clicks.
      if (!isStray || event.detail === 0) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
}

export function isStrayTap({ nativeEvent }: GestureResponderEvent, isNew: boolean) {
  if (!isNew || !isRepeated || (nativeEvent as unknown as MouseEvent | undefined)?.detail === 0) return false;
  last = lastButOne;
  isStray = true;
  return true;
}
