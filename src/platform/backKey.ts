import { BackHandler } from 'react-native';

/** Asks `handler` at each press of the back key, the newest handler first, until one says that it took it. */
export function onBackKey(handler: () => boolean): () => void {
  // A function of its own: the system takes one that it knows already for the same, in its old place.
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => handler());
  return () => subscription.remove();
}

/** A window over the screens hears the phone's key by itself. */
export const onBackKeyOfWindow =
  (_handler: () => boolean): (() => void) =>
  () => {};
