import { useContext } from 'react';
import { NavigationContext } from '@react-navigation/native';

/**
 * For the step that follows a message after a pause: `if (await stay(1200)) openRoute(...)`. Whoever has left the screen
 * by then is busy elsewhere and must not be pulled away.
 */
export function useStay() {
  const navigation = useContext(NavigationContext);
  return (milliseconds: number) =>
    new Promise<boolean>((resolve) => {
      let isHere = navigation?.isFocused() ?? true;
      const stop = navigation?.addListener('blur', () => {
        isHere = false;
      });
      setTimeout(() => {
        stop?.();
        resolve(isHere);
      }, milliseconds);
    });
}
