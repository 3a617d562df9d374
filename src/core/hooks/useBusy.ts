import { useRef, useState } from 'react';

import { hideMessage } from '../messages';

/**
 * Runs an action one at a time: what is pressed while it runs does nothing, so that no second tap saves twice. What was told
 * before gives way, or it would pass for a word on this one. Keep a wait before navigating inside the action.
 */
export function useBusy<Args extends unknown[]>(
  action: (...args: Args) => Promise<void>,
): [isBusy: boolean, run: (...args: Args) => void] {
  const [isBusy, setIsBusy] = useState(false);
  // A second tap can come before the redraw that shows the spinner.
  const isRunning = useRef(false);
  const run = (...args: Args) => {
    if (isRunning.current) return;
    isRunning.current = true;
    hideMessage();
    setIsBusy(true);
    void action(...args).finally(() => {
      isRunning.current = false;
      setIsBusy(false);
    });
  };
  return [isBusy, run];
}
