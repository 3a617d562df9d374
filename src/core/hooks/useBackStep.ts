import { goBack, quickActionBackNavigationSuper } from '@/navigation/navigation';

import { useBackKey } from './useBackKey';

/**
 * For a screen that has a say when the user goes back: hand the result to its `onBackPress`, so that the arrow and the
 * phone's back key do the same. `leave` returns false to let the step happen as usual.
 */
export function useBackStep(leave: () => boolean) {
  useBackKey(quickActionBackNavigationSuper(leave));
  return () => {
    if (!leave()) goBack();
  };
}
