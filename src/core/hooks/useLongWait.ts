import { useEffect, useState } from 'react';

/** Quicker answers are simply waited for. */
const PATIENCE = 10_000;

/** Whether the user has waited for so long, since this was drawn, that he wants to know for what. */
export function useLongWait() {
  const [isLong, setIsLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLong(true), PATIENCE);
    return () => clearTimeout(timer);
  }, []);
  return isLong;
}
