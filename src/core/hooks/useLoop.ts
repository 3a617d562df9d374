import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';

import { offThread } from '../offThread';
import { useReducedMotion } from './useReducedMotion';

type Options = { isRunning?: boolean; /** Where it stands while it does not run. */ rest?: number };

/** Runs from 0 to 1 again and again, for drawings that move. It rests when the phone asks for less motion. */
export function useLoop(duration: number, { isRunning = true, rest = 0 }: Options = {}) {
  const isStill = useReducedMotion();
  const [progress] = useState(() => new Animated.Value(rest));
  const runs = isRunning && !isStill;
  useEffect(() => {
    if (!runs) return;
    progress.setValue(0);
    const loop = Animated.loop(Animated.timing(progress, { toValue: 1, duration, easing: Easing.linear, ...offThread }));
    loop.start();
    return () => {
      loop.stop();
      progress.setValue(rest);
    };
  }, [runs, duration, progress, rest]);
  return progress;
}
