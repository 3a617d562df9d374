import type { GestureResponderEvent } from 'react-native';

const PAUSE = 350;
const REACH = 24;

let closings = 0;
let closingsAtFirst = 0;
let isTouch = false;
let last = { timeStamp: -PAUSE, clientX: 0, clientY: 0 };
let isRepeated = false;
let isStray = false;

export function noteClosing(_isWindow: boolean) {
  closings += 1;
}

/** A browser counts the clicks of a mouse, but not on every phone the taps. */
const repeats = (event: MouseEvent) =>
  event.detail > 1 ||
  (isTouch &&
    event.timeStamp - last.timeStamp < PAUSE &&
    Math.hypot(event.clientX - last.clientX, event.clientY - last.clientY) < REACH);

/** Hears of a tap before anything else, so that it also holds for fields, links and the controls of libraries. */
export function watchTaps() {
  window.addEventListener('pointerdown', (event) => (isTouch = event.pointerType !== 'mouse'), true);
  window.addEventListener(
    'mousedown',
    (event) => {
      isRepeated = repeats(event);
      last = event;
      if (!isRepeated) closingsAtFirst = closings;
      isStray = isRepeated && closings !== closingsAtFirst;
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

export const isStrayTap = ({ nativeEvent }: GestureResponderEvent, isNew: boolean) =>
  isNew && isRepeated && (nativeEvent as unknown as MouseEvent | undefined)?.detail !== 0;
