import { useEffect, useEffectEvent } from 'react';
import { Platform } from 'react-native';

import { onBackKey } from '@/platform/backKey';

/** A browser's back button closes a window, as the phone's back key does by itself through the window. */
export function useBrowserBack(isOpen: boolean, close: () => void) {
  const answer = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen || Platform.OS !== 'web') return;
    return onBackKey(() => {
      answer();
      return true;
    });
  }, [isOpen]);
}
