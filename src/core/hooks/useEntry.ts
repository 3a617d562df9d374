import { useEffect, useState } from 'react';
import { Animated, type EasingFunction } from 'react-native';

import { offThread } from '../offThread';
import { useReducedMotion } from './useReducedMotion';

/** Runs from 0 to 1 once, for what comes into view; at once when the phone asks for less motion. */
export function useEntry(duration: number, easing: EasingFunction) {
  const isStill = useReducedMotion();
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const entry = Animated.timing(progress, {
      toValue: 1,
      duration: isStill ? 0 : duration,
      easing,
      ...offThread,
    });
    entry.start();
    return () => entry.stop();
  }, [progress, isStill, duration, easing]);
  return progress;
}
