import { useContext } from 'react';
import { NavigationContext } from '@react-navigation/native';

import { showSuccess } from '../messages';
import { useIsDrawn, useIsShown } from './useIsShown';

/**
 * For the step that follows the answer to a save, after a pause in which its message is read:
 * `if (await stay(1200, 'Saved')) openRoute(...)`. Whoever has left the screen by then is busy elsewhere: he must not be pulled
 * away, nor told so over the next form. False where the form still waits behind another screen, undefined where it is gone:
 * what lies under its name then is the next one.
 */
export function useStay() {
  const navigation = useContext(NavigationContext);
  const isDrawn = useIsDrawn();
  const isShown = useIsShown();
  return (milliseconds: number, message = '') =>
    new Promise<boolean | undefined>((resolve) => {
      let isHere = isShown();
      if (isHere) showSuccess(message);
      const stop = navigation?.addListener('blur', () => {
        isHere = false;
      });
      setTimeout(() => {
        stop?.();
        resolve(isDrawn() ? isHere : undefined);
      }, milliseconds);
    });
}
