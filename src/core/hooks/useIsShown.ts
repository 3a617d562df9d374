import { useContext, useEffect, useRef } from 'react';
import { NavigationContext } from '@react-navigation/native';

/** For what comes later, as an answer does: whether the component is still there. The next form can stand in its place. */
export function useIsDrawn() {
  const isDrawn = useRef(true);
  useEffect(() => {
    isDrawn.current = true;
    return () => {
      isDrawn.current = false;
    };
  }, []);
  return () => isDrawn.current;
}

/** Whether the user also has its screen in front of him. */
export function useIsShown() {
  const navigation = useContext(NavigationContext);
  const isDrawn = useIsDrawn();
  return () => isDrawn() && (navigation?.isFocused() ?? true);
}
