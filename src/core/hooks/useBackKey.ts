import { useEffect, useEffectEvent } from 'react';

import { onBackKey } from '@/platform/backKey';

import { useScreenFocus } from './useScreenFocus';

/** Gives the back key to a screen while it is the one in front. Return true when it took the press. */
export function useBackKey(handler: () => boolean) {
  const isFocused = useScreenFocus();
  const press = useEffectEvent(handler);
  useEffect(() => (isFocused ? onBackKey(() => press()) : undefined), [isFocused]);
}
