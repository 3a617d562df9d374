import { useSyncExternalStore } from 'react';

import { createWatched } from './watched';

/** Tells the user how a deed went. `useSnackbar` gives it. */
export type Messages = { showSuccess: (text: string) => void; showFailure: (text: string) => void };

const told = createWatched<string[]>([]);

/**
 * Tells a failure on the screen or drawer that the user has in front of him, whatever it is. `useSnackbar` does so with a
 * failure that comes after its own screen was left.
 */
export function tellAnywhere(text: string) {
  if (text && !told.get().includes(text)) told.set([...told.get(), text]);
}

/** What was told so and can still be read. */
export const useToldAnywhere = () => useSyncExternalStore(told.subscribe, told.get);
export const forgetTold = (text: string) => told.set(told.get().filter((other) => other !== text));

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
