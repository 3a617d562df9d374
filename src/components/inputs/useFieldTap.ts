import { useRef } from 'react';
import { Platform, type GestureResponderEvent } from 'react-native';

/** A finger that travels further than this scrolls; it does not tap. */
const TAP_REACH = 10;

/**
 * Notices taps on the whole box of a text field, and leaves those on a control inside the box to that control.
 * On the phone a text field keeps its touches to itself, so it gets handlers of its own; a browser's click needs one.
 */
export function useFieldTap(onTap: () => void, focus: () => void) {
  const start = useRef({ x: 0, y: 0 });
  const tapBox = () => {
    focus();
    onTap();
  };
  if (Platform.OS === 'web') return { box: { onClick: tapBox }, input: {} };
  return {
    box: { onStartShouldSetResponder: () => true, onResponderRelease: tapBox },
    input: {
      onPressIn: ({ nativeEvent }: GestureResponderEvent) => {
        start.current = { x: nativeEvent.pageX, y: nativeEvent.pageY };
      },
      onPress: ({ nativeEvent }: GestureResponderEvent) => {
        const isTap =
          Math.abs(nativeEvent.pageX - start.current.x) <= TAP_REACH &&
          Math.abs(nativeEvent.pageY - start.current.y) <= TAP_REACH;
        if (isTap) onTap();
      },
    },
  };
}
