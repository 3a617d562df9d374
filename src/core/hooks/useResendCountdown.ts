import { useEffect, useState } from 'react';

/** Counts down to 0, shows that for a second, and then lets choose how to ask for another password. */
export function useResendCountdown(start = 20) {
  const [seconds, setSeconds] = useState(start);
  const isOver = seconds < 0;
  useEffect(() => {
    if (isOver) return;
    const timer = setInterval(() => setSeconds((left) => left - 1), 1000);
    return () => clearInterval(timer);
  }, [isOver]);
  return { seconds, isOver, restart: () => setSeconds(start) };
}
