import { createContext, useContext, useEffect, useEffectEvent, useRef } from 'react';
import { ScrollView, View, type ScrollViewProps } from 'react-native';

import { useReducedMotion } from '@/core/hooks/useReducedMotion';

const RevealContext = createContext<(part: View) => void>(() => {});

/** Scrolling content whose sections come into view when they open below its edge: see `useRevealed`. */
export function RevealingScroll({ children, ...props }: ScrollViewProps) {
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const shown = useRef({ top: 0, height: 0 });
  const isStill = useReducedMotion();

  const reveal = (part: View) => {
    if (!content.current) return;
    part.measureLayout(content.current, (_x, y, _width, height) => {
      // The row that opened it stays in view, however long it is.
      const top = Math.min(y, y + height - shown.current.height);
      if (top > shown.current.top) scroll.current?.scrollTo({ y: top, animated: !isStill });
    });
  };

  return (
    <ScrollView
      ref={scroll}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={100}
      {...props}
      onLayout={({ nativeEvent }) => (shown.current.height = nativeEvent.layout.height)}
      onScroll={({ nativeEvent }) => (shown.current.top = nativeEvent.contentOffset.y)}
    >
      <View ref={content} collapsable={false}>
        <RevealContext.Provider value={reveal}>{children}</RevealContext.Provider>
      </View>
    </ScrollView>
  );
}

/** For a section of a `RevealingScroll`: the ref belongs to the view around its row and its content. */
export function useRevealed(isOpen: boolean) {
  const part = useRef<View>(null);
  const wasOpen = useRef(isOpen);
  const reveal = useContext(RevealContext);
  const show = useEffectEvent(() => {
    if (part.current) reveal(part.current);
  });
  useEffect(() => {
    if (isOpen && !wasOpen.current) show();
    wasOpen.current = isOpen;
  }, [isOpen]);
  return part;
}
