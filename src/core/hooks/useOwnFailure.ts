import { showOwnFailure } from '../messages';
import { useIsShown } from './useIsShown';

/**
 * Tells what went wrong by itself: a list could not be read, a draft not written. Once the user has left its screen that is no
 * news, and would pass for the end of something that he did.
 */
export function useOwnFailure() {
  const isShown = useIsShown();
  return (text: string, isRed?: boolean) => {
    if (isShown()) showOwnFailure(text, isRed);
  };
}
