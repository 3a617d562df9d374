import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

/** True while the phone's keyboard covers the lower part of the screen. A browser never tells. */
export function useKeyboardShown() {
  const [isShown, setIsShown] = useState(() => Keyboard.isVisible());
  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', () => setIsShown(true)),
      Keyboard.addListener('keyboardDidHide', () => setIsShown(false)),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);
  return isShown;
}
