import { createContext, useCallback, useContext, useSyncExternalStore } from 'react';
import { NavigationContext } from '@react-navigation/native';

/** Whether the tab around is the open one of its screen. */
export const PanelInFront = createContext(true);

/** Whether the screen around is the one in front, and its tab the open one. Outside of any screen the answer is yes. */
export function useScreenFocus(): boolean {
  const isPanelInFront = useContext(PanelInFront);
  const navigation = useContext(NavigationContext);
  const subscribe = useCallback(
    (onChange: () => void) => {
      const stops = [navigation?.addListener('focus', onChange), navigation?.addListener('blur', onChange)];
      return () => stops.forEach((stop) => stop?.());
    },
    [navigation],
  );
  return useSyncExternalStore(subscribe, () => navigation?.isFocused() ?? true) && isPanelInFront;
}
