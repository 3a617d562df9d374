import type { StyleProp, ViewStyle } from 'react-native';
import type { ReactNode } from 'react';

export type LoopProps = {
  /** Of one round, in ms. */
  duration: number;
  isRunning?: boolean;
  /** Where in the round it stands while it does not run, from 0 to 1. */
  rest?: number;
  /** What moves, and its values at points of the round from 0 to 1. */
  moves: 'opacity' | 'rotate' | 'scaleX' | 'translateY';
  inputRange: number[];
  outputRange: number[] | string[];
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};
