import { useEffect, useEffectEvent } from 'react';

import { onBackKeyOfWindow } from '@/platform/backKey';

/** A browser's back button closes a window, as the phone's back key does by itself through the window. */
export function useBrowserBack(isOpen: boolean, close: () => void) {
  const answer = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    return onBackKeyOfWindow(() => {
      answer();
      return true;
    });
  }, [isOpen]);
}
