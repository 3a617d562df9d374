import { useEffect, useEffectEvent } from 'react';

import { useScreenFocus } from './useScreenFocus';

export const RETRY_PAUSE = 2000;

/**
 * Repeats a renewal that failed: once after a pause, and again at each visit. Only a second failure is worth a word: the
 * first often follows a save, and its message would pass for the end of that.
 */
export function useSecondTry(hasFailed: boolean, renew: () => void) {
  const isInFront = useScreenFocus();
  const start = useEffectEvent(renew);
  useEffect(() => {
    if (!hasFailed || !isInFront) return;
    const timer = setTimeout(() => start(), RETRY_PAUSE);
    return () => clearTimeout(timer);
  }, [hasFailed, isInFront]);
}

/** Says that it was not a deed of the user that failed. */
export const notRenewed = (message: string) => `Could not refresh. ${message}`.trim();
