import { useEffect } from 'react';

import { noteClosing } from '@/platform/doubleTap';

import { useScreenFocus } from './useScreenFocus';

/** For windows and screens: what lies below must not get the second tap of a double tap that has closed them. */
export function useClosingNote(isWindow: boolean) {
  const isScreenInFront = useScreenFocus();
  const isUp = isWindow || isScreenInFront;
  useEffect(() => (isUp ? () => noteClosing(isWindow) : undefined), [isUp, isWindow]);
}
