import { useLayoutEffect, useRef, type RefObject } from 'react';

/** The newest value, for callbacks that run later or that must keep their identity. Never read it while drawing. */
export function useLatest<T>(value: T): RefObject<T> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
