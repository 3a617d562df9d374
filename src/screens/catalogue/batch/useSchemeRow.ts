import { useRef } from 'react';
import type { ScrollView } from 'react-native';

/** The scheme's row stands at the end of the form: what it opens comes into view. */
export function useSchemeRow(isOpen: boolean, setIsOpen: (isOpen: boolean) => void) {
  const ref = useRef<ScrollView>(null);
  const scrollsToEnd = useRef(false);
  return {
    toggleScheme: () => {
      scrollsToEnd.current = true;
      setIsOpen(!isOpen);
    },
    /** For the `ScrollView` around the form. */
    scroll: {
      ref,
      onContentSizeChange: () => {
        if (scrollsToEnd.current) ref.current?.scrollToEnd();
        scrollsToEnd.current = false;
      },
    },
  };
}
