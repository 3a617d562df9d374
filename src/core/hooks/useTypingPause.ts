import { useEffect, useRef } from 'react';

import { useLatest } from './useLatest';

/**
 * Reports the last text of a burst of typing once, `delay` milliseconds after its last change.
 * `typed` starts the wait afresh, `cancel` drops what is pending, `pendingText` tells what that is.
 */
export function useTypingPause(onPause: (text: string) => void, delay: number, deliverWhenRemoved: boolean) {
  const latestOnPause = useLatest(onPause);
  const pending = useRef<{ text: string; timer: ReturnType<typeof setTimeout> } | null>(null);

  const cancel = () => {
    if (pending.current) clearTimeout(pending.current.timer);
    pending.current = null;
  };
  const deliver = () => {
    const text = pending.current?.text;
    cancel();
    if (text !== undefined) latestOnPause.current(text);
  };
  const typed = (text: string) => {
    cancel();
    pending.current = { text, timer: setTimeout(deliver, delay) };
  };
  const pendingText = () => pending.current?.text;

  const removed = useLatest(deliverWhenRemoved ? deliver : cancel);
  useEffect(() => () => removed.current(), [removed]);

  return { typed, cancel, pendingText };
}
