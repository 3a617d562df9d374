import { useEffect, useState } from 'react';
import { Platform } from 'react-native';

/** In a browser gives the keyboard's focus back to what had it before this component came. */
export function useFocusReturn() {
  // Read while drawing: a field inside may take the focus before any effect runs.
  const [opener] = useState(() => (Platform.OS === 'web' ? (document.activeElement as HTMLElement | null) : null));
  useEffect(
    () => () => {
      if (opener && opener !== document.body && document.contains(opener)) opener.focus({ preventScroll: true });
    },
    [opener],
  );
}
