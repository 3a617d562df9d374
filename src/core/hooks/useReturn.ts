import { useEffect, useEffectEvent, useRef } from 'react';

import { useScreenFocus } from './useScreenFocus';

/** Runs `onReturn` each time the user comes back to the screen, not at its opening. */
export function useReturn(onReturn: () => void) {
  const isInFront = useScreenFocus();
  const hasLeft = useRef(false);
  const run = useEffectEvent(onReturn);
  useEffect(() => {
    if (!isInFront) hasLeft.current = true;
    else if (hasLeft.current) run();
  }, [isInFront]);
}
