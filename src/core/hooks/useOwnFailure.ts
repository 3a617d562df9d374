import { NOT_AVAILABLE, showOwnFailure } from '../messages';
import { useIsShown } from './useIsShown';

/**
 * Tells what went wrong by itself: a list could not be read, a draft not written. Once the user has left its screen that is no
 * news, and would pass for the end of something that he did. That the back end cannot do it yet is news only where the user waits
 * for the answer: `isAwaited`.
 */
export function useOwnFailure(isAwaited = false) {
  const isShown = useIsShown();
  return (text: string, isRed?: boolean) => {
    if (isShown() && (isAwaited || text !== NOT_AVAILABLE)) showOwnFailure(text, isRed);
  };
}
