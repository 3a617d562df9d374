import { Animated } from 'react-native';

import { useLoop } from '@/core/hooks/useLoop';

import type { LoopProps } from './loopMotion';

/** Something that moves without end. It rests when the phone asks for less motion. */
export function LoopingView({ duration, isRunning, rest, moves, inputRange, outputRange, style, children }: LoopProps) {
  const value = useLoop(duration, { isRunning, rest }).interpolate({ inputRange, outputRange });
  return (
    <Animated.View style={[style, moves === 'opacity' ? { opacity: value } : { transform: [{ [moves]: value }] as never }]}>
      {children}
    </Animated.View>
  );
}
