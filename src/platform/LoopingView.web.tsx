/*
 * Runs an endless animation with the browser's own `animate`. Rendering turns the ranges into
 * keyframes, and an effect starts the motion, or holds it still, and cancels it before the next
 * one.
 */
import { useEffect, useRef } from 'react';
import { View } from 'react-native';

import { useReducedMotion } from '@/core/hooks/useReducedMotion';

import type { LoopProps } from './loopMotion';

const withUnit = (moves: LoopProps['moves'], value: number | string) => (moves === 'translateY' ? `${value}px` : value);

/** The browser moves it by itself. Moved by script, a bell costs a cheap phone half its time. */
export function LoopingView({ duration, isRunning = true, rest = 0, moves, style, children, ...steps }: LoopProps) {
  const runs = !useReducedMotion() && isRunning;
  const view = useRef<View>(null);
  // Kept as text so that equal steps compare equal: a new array at each render would restart the
  // motion.
  const keyframes = JSON.stringify(
    steps.inputRange.map((offset, step) => {
      const value = withUnit(moves, steps.outputRange[step]);
      return moves === 'opacity' ? { offset, opacity: value } : { offset, transform: `${moves}(${value})` };
    }),
  );
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const motion = element.animate(JSON.parse(keyframes) as Keyframe[], { duration, iterations: Infinity });
    if (!runs) {
      motion.pause();
      // `rest` is a share of one round: 0.25 of 2000 ms holds it at 500 ms.
      motion.currentTime = rest * duration;
    }
    return () => motion.cancel();
  }, [keyframes, duration, runs, rest]);
  return (
    <View ref={view} style={style}>
      {children}
    </View>
  );
}
