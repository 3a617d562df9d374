import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

import { createWatched } from './watched';

/** Tells the user how a deed went. `useSnackbar` gives it. */
export type Messages = { showSuccess: (text: string) => void; showFailure: (text: string) => void };

export const FAILURE_TIME = 5000;

const told = createWatched<string[]>([]);
/** What `tellAnywhere` has told, while it can be read. */
export const useToldAnywhere = () => useSyncExternalStore(told.subscribe, told.get);
export const forgetTold = (text: string) => told.set(told.get().filter((other) => other !== text));

/** Whoever looks at another application meanwhile reads it at his return. */
function whenInFront(act: () => void) {
  if (AppState.currentState !== 'background') return act();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return;
    subscription.remove();
    act();
  });
}

/**
 * Tells a failure on the screen or drawer that the user has in front of him, whatever it is. `useSnackbar` does so with a
 * failure that comes after its own screen was left.
 */
export function tellAnywhere(text: string) {
  // A screen puts its title before what may be told already.
  if (!text || told.get().some((other) => text.endsWith(other))) return;
  told.set([...told.get(), text]);
  whenInFront(() => setTimeout(() => forgetTold(text), FAILURE_TIME));
}

let isReading = false;

/**
 * Takes what was read for a screen. That this failed is news only there: elsewhere it would pass for the end of what the
 * user has done.
 */
export function takeRead(take: () => void) {
  isReading = true;
  try {
    take();
  } finally {
    isReading = false;
  }
}

/** Whether a failure told now answers something that the user has done. */
export const isOfDeed = () => !isReading;
