import { useDeferredValue, useState } from 'react';

import { useScreenFocus } from './useScreenFocus';

/**
 * `useScreenFocus` a moment late: whoever leaves does not wait for this screen to tidy up. Each leaving is told, also to
 * a screen whose user is back before that moment: it tidies up then.
 */
export function useLateFocus(): boolean {
  const isInFront = useScreenFocus();
  const [now, setNow] = useState({ isInFront, leavings: 0 });
  if (now.isInFront !== isInFront) setNow({ isInFront, leavings: now.leavings + (isInFront ? 0 : 1) });
  const told = useDeferredValue(now);
  const hasUntoldLeaving = now.leavings !== told.leavings;
  return told.isInFront && !(isInFront && hasUntoldLeaving);
}
