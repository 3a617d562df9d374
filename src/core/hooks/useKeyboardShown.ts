import { useSyncExternalStore } from 'react';
import { Keyboard } from 'react-native';

const subscribe = (onChange: () => void) => {
  const subscriptions = [Keyboard.addListener('keyboardDidShow', onChange), Keyboard.addListener('keyboardDidHide', onChange)];
  return () => subscriptions.forEach((subscription) => subscription.remove());
};
const keyboardTop = () => (Keyboard.isVisible() ? Keyboard.metrics()?.screenY : undefined);

/** The upper edge of the phone's keyboard in the window; nothing while it is closed. A browser never tells. */
export const useKeyboardTop = () => useSyncExternalStore(subscribe, keyboardTop);

/** True while the phone's keyboard covers the lower part of the screen. */
export const useKeyboardShown = () => useKeyboardTop() !== undefined;
