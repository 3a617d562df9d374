import { useContext, useEffect, useState } from 'react';
import { NavigationContext } from '@react-navigation/native';
import { Animated, Platform, StyleSheet } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { COLUMN_WIDTH, useDrawArea } from '@/core/hooks/useDrawArea';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { bringToFront, hideMessage, useMessageAt } from '@/core/messages';
import { offThread } from '@/core/offThread';
import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';

type Props = {
  /** From the upper edge, where something that is needed lies at the foot: the fields of a drawer, the switch of a camera. */
  top?: number;
};

const FADE_TIME = 500;
/** Room for each refusal there is; not for a fault of the back end that comes as a whole page. */
const MOST_LINES = 10;
/** Below it a message above the lower edge would cover the very field that it speaks of. */
const LOW_WINDOW = 600;

let drawn = 0;

/**
 * The bar in which a screen or drawer shows what `showSuccess` and `showFailure` tell while it is in front. Their frames hold one,
 * drawn before their content: what opens in that lies over them.
 */
export function AtomSnackbar({ top }: Props) {
  const screen = useContext(NavigationContext);
  const isInFront = useScreenFocus();
  const [place] = useState(() => ({ screen, order: ++drawn }));
  useEffect(() => (isInFront ? bringToFront(place) : undefined), [isInFront, place]);
  const message = useMessageAt(place);
  return message && <Bar {...message} top={top} />;
}

function Bar({ text, failed, isHeard, top }: Props & { text: string; failed: boolean; isHeard?: boolean }) {
  const isKeyboardShown = useKeyboardShown();
  const isLow = useDrawArea().height < LOW_WINDOW;
  const insets = useContext(SafeAreaInsetsContext);
  const isStill = useReducedMotion();
  const [opacity] = useState(() => new Animated.Value(isStill ? 1 : 0));
  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: 1,
      duration: FADE_TIME,
      ...offThread,
    });
    fade.start();
    return () => fade.stop();
  }, [opacity]);
  return (
    <Animated.View
      {...(!isHeard && { role: 'alert', 'aria-live': failed ? 'assertive' : 'polite' })}
      // It lies over something that may be wanted.
      onStartShouldSetResponder={() => true}
      onResponderRelease={hideMessage}
      style={[
        styles.bar,
        top || isLow || isKeyboardShown ? { top: (top ?? 8) + (insets?.top ?? 0) } : styles.atFoot,
        Platform.OS === 'web' && styles.inColumn,
        { opacity, borderTopColor: failed ? themeColors.red : themeColors.green },
      ]}
    >
      <AtomText
        text={text}
        numberOfLines={MOST_LINES}
        textAlign="center"
        fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.light, flex: 1 } }}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 16,
    right: 16,
    zIndex: 10,
    flexDirection: 'row',
    padding: 16,
    borderRadius: 8,
    borderTopWidth: 8,
    backgroundColor: themeColors.dark,
    boxShadow: `0 4px 16px ${themeColors.primaryAccent}`,
  },
  atFoot: { bottom: 78 },
  // A drawer's own area is the whole window.
  inColumn: { maxWidth: COLUMN_WIDTH - 2 * 16, marginHorizontal: 'auto' },
});
