import { useEffect, useState } from 'react';

const START = 300;

/** Five minutes from the moment it is started, as "4:59". It stays at "0:00". */
export function useCountdown(isStarted: boolean) {
  const [seconds, setSeconds] = useState(START);
  const isOver = seconds === 0;
  useEffect(() => {
    if (!isStarted || isOver) return;
    const timer = setInterval(() => setSeconds((left) => Math.max(0, left - 1)), 1000);
    return () => clearInterval(timer);
  }, [isStarted, isOver]);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
