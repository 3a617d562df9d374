import { useEffect, useEffectEvent } from 'react';

import { onBackKey } from '@/platform/backKey';

import { byHand } from '../messages';
import { useScreenFocus } from './useScreenFocus';

/**
 * Gives the back key to a screen while it is the one in front, or to a layer over it while that is open. Return true
 * when it took the press.
 */
export function useBackKey(handler: () => boolean, isOpen = true) {
  const isFocused = useScreenFocus();
  const isInFront = isFocused && isOpen;
  const press = useEffectEvent(handler);
  useEffect(() => (isInFront ? onBackKey(() => byHand(press)) : undefined), [isInFront]);
}
