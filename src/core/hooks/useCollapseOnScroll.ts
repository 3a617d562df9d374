import { useRef, useState } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

const SCROLLED_DOWN = 5;

/** A list's floating button gives way while the list scrolls down and comes back as soon as it scrolls up. */
export function useCollapseOnScroll() {
  const [isCollapsed, setIsCollapsed] = useState(false);
  const lastOffset = useRef(0);
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const offset = Math.max(nativeEvent.contentOffset.y, 0);
    // The end of a movement is reported once more at the same place.
    if (offset === lastOffset.current) return;
    setIsCollapsed(offset > SCROLLED_DOWN && offset > lastOffset.current);
    lastOffset.current = offset;
  };
  return { isCollapsed, onScroll, expand: () => setIsCollapsed(false) };
}
