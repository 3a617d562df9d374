import { useEffect, useRef, useState } from 'react';

import { takeBack, toldBy } from '../messages';

/** Quick replies replace what is shown without a flash of placeholders in between. */
const PATIENCE = 200;

/**
 * For searches that overtake each other: `ask` hands on only the reply to the newest request, and none once the
 * component is gone. `isSlow` tells that it is time to show placeholders.
 */
export function useNewestReply() {
  const [isSlow, setIsSlow] = useState(false);
  const newest = useRef(0);
  const message = useRef<ReturnType<typeof toldBy>>(undefined);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(
    () => () => {
      newest.current += 1;
      clearTimeout(timer.current);
    },
    [],
  );

  const ask = <Reply>(reply: Promise<Reply>, take: (reply: Reply) => void) => {
    const request = ++newest.current;
    takeBack(message.current);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setIsSlow(true), PATIENCE);
    return reply.then((received) => {
      if (request !== newest.current) return;
      clearTimeout(timer.current);
      setIsSlow(false);
      message.current = toldBy(() => take(received));
    });
  };
  /** What is under way counts no more. */
  const forget = () => {
    newest.current += 1;
    clearTimeout(timer.current);
    setIsSlow(false);
  };
  return { isSlow, ask, forget };
}
