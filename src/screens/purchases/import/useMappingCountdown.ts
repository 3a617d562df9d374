import { useEffect, useEffectEvent, useState } from 'react';

/** How long the back end may take to learn how a distributor's file is read. */
const LONGEST_MAPPING = 15 * 60 * 1000;

/** The time that is left until a file should be mapped, in seconds; -1 while no mapping is waited for. */
export function useMappingCountdown(onEnd: () => void) {
  const [endsAt, setEndsAt] = useState<number>();
  const [now, setNow] = useState(0);
  const left = endsAt === undefined ? -1 : Math.max(0, Math.ceil((endsAt - now) / 1000));

  const tick = useEffectEvent(() => {
    const time = Date.now();
    setNow(time);
    if (endsAt === undefined || time < endsAt) return;
    setEndsAt(undefined);
    onEnd();
  });
  // By the clock: a phone at rest keeps its timers waiting.
  useEffect(() => {
    if (endsAt === undefined) return;
    const timer = setInterval(() => tick(), 1000);
    return () => clearInterval(timer);
  }, [endsAt]);

  return {
    left,
    start: () => {
      const time = Date.now();
      setNow(time);
      // The request was sent a second ago.
      setEndsAt(time - 1000 + LONGEST_MAPPING);
    },
    stop: () => setEndsAt(undefined),
  };
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

export const minutesAndSeconds = (seconds: number) => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
