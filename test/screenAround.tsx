/*
 * Takes the place of a navigator for code that reads React Navigation's context. The wrapper
 * component and the two functions that turn the focus share one flag and two sets of listeners.
 */
import type { ReactNode } from 'react';
import { NavigationContext } from '@react-navigation/native';
import { act } from '@testing-library/react-native';

/** A screen around what is tested, that a test covers with another one and brings back. */
export function screenAround() {
  let isFocused = true;
  const listeners = { focus: new Set<() => void>(), blur: new Set<() => void>() };
  const navigation = {
    isFocused: () => isFocused,
    addListener: (name: 'focus' | 'blur', listener: () => void) => {
      listeners[name].add(listener);
      return () => listeners[name].delete(listener);
    },
  };
  const turn = (toFront: boolean) =>
    act(async () => {
      // Set before the listeners run, so that one asking isFocused() already gets the new state.
      isFocused = toFront;
      for (const listener of listeners[toFront ? 'focus' : 'blur']) listener();
    });
  return {
    Screen: ({ children }: { children: ReactNode }) => (
      <NavigationContext.Provider value={navigation as never}>{children}</NavigationContext.Provider>
    ),
    cover: () => turn(false),
    uncover: () => turn(true),
  };
}
