import { Linking } from 'react-native';

/** Hands an address to the system, which also brings the application's own links back to it. */
export const openAddress = (url: string) => Linking.openURL(url);

let listener: ((url: string) => void) | undefined;
let waiting: string | undefined;

// Heard from the start: the press on a notification can start the application, and brings its link before any screen
// is drawn.
Linking.addEventListener('url', ({ url }) => {
  if (listener) listener(url);
  else waiting = url;
});

/** Calls the listener with each of the application's own links that arrives while it runs. */
export const onOwnAddress = (newListener: (url: string) => void) => {
  listener = newListener;
  if (waiting !== undefined) newListener(waiting);
  waiting = undefined;
  return () => {
    listener = undefined;
  };
};

export const openOwnAddress = openAddress;

/** The link with which the application was opened; the navigation container asks the system itself. */
export const takeOpeningPath = (): string | undefined => undefined;
