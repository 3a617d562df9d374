import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

import { createWatched } from './watched';

// Beside this file: `askUser` asks over any screen, `saveDownload` keeps a file, `openWhatsApp` writes to a party, `watchBusiness`
// tells a late reply that another business is open, `createWatched` holds a value outside the components.

/** Tells the user how a deed went. `useSnackbar` gives it. */
export type Messages = { showSuccess: (text: string) => void; showFailure: (text: string) => void };

export const readingTime = (text: string) => 60 * text.length;
/** How long a failure can be read: a long one longer. */
export const failureTime = (text: string) => Math.min(Math.max(5000, readingTime(text)), 15_000);

export type Told = { text: string };
const told = createWatched<Told[]>([]);
/** What `tellAnywhere` has told, while it can be read. */
export const useToldAnywhere = () => useSyncExternalStore(told.subscribe, told.get);
/** It holds no longer. Says whether it could be read until now. */
export function untell(text: string) {
  const others = told.get().filter((other) => other.text !== text);
  const wasTold = others.length < told.get().length;
  if (wasTold) told.set(others);
  return wasTold;
}
export const forgetTold = (message: Told) => told.set(told.get().filter((other) => other !== message));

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
export function tellAnywhere(text = '') {
  // A screen puts its title before what may be told already.
  if (!text || told.get().some((other) => text.endsWith(other.text))) return;
  const message = { text };
  told.set([...told.get(), message]);
  whenInFront(() => setTimeout(() => forgetTold(message), failureTime(text)));
}

let isQuiet = false;

/**
 * Around the telling of what the user has not done himself: a list could not be read, a draft not removed. Once he has
 * left that screen it is no news, and would pass for the end of something that he did.
 */
export function quietly(tell: () => void) {
  isQuiet = true;
  try {
    tell();
  } finally {
    isQuiet = false;
  }
}

export const isNewsAnywhere = () => !isQuiet;
