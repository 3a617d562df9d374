/*
 * Shares one reduced-motion flag among all components that use the hook: `take` stores each new
 * value and wakes the listeners.
 */
import { useSyncExternalStore } from 'react';
import { AccessibilityInfo } from 'react-native';

let isReduced = false;
let isWatched = false;
const listeners = new Set<() => void>();

const take = (value: boolean) => {
  isReduced = value;
  for (const listener of listeners) listener();
};

const subscribe = (listener: () => void) => {
  // The platform is watched once and for good, so `isReduced` stays current even while no
  // component listens.
  if (!isWatched) {
    isWatched = true;
    void AccessibilityInfo.isReduceMotionEnabled().then(take);
    AccessibilityInfo.addEventListener('reduceMotionChanged', take);
  }
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};

/** True while the phone, or the browser, asks for less motion. */
export const useReducedMotion = () => useSyncExternalStore(subscribe, () => isReduced);
