import { useState } from 'react';
import { View, type ViewProps } from 'react-native';

import { useKeyboardTop } from '@/core/hooks/useKeyboardShown';

type Props = ViewProps & { /** Where the parent begins in the window. */ parentTop?: number };

/**
 * Ends its content above the phone's keyboard. React Native's own view for that hears only of a keyboard that opens
 * after it came; but when one screen follows another, the new one's field often takes over an open keyboard.
 */
export function KeyboardRoom({ parentTop = 0, style, ...props }: Props) {
  const keyboardTop = useKeyboardTop() ?? Infinity;
  const [bottom, setBottom] = useState(0);
  return (
    <View
      {...props}
      onLayout={({ nativeEvent: { layout } }) => setBottom(layout.y + layout.height)}
      style={[style, { paddingBottom: Math.max(0, parentTop + bottom - keyboardTop) }]}
    />
  );
}
