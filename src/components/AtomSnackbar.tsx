import { useContext, useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { Animated, Platform, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { COLUMN_WIDTH, useDrawArea } from '@/core/hooks/useDrawArea';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { failureTime, readingTime } from '@/core/messages';
import { offThread } from '@/core/offThread';
import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';
import { LayerTitle, useSnackbarLayer } from './snackbarPlace';

export type SnackbarState = {
  text: string;
  failed: boolean;
  visible: boolean;
  /** A message with another one than the last has its full time, also when it replaces that one. */
  showing?: object;
  /** Also over the drawers that lie on its screen. */
  isOnTop?: boolean;
};

export type AtomSnackbarProps = Partial<SnackbarState> & {
  onHide?: () => void;
  /** Tells the owner whether the user can see its messages here. Gives back the undoing. */
  onDrawn?: (isInFront: boolean, title: string) => () => void;
  actionText?: string;
};

const SUCCESS_TIME = 2000;
const FADE_TIME = 500;
/** Room for each refusal there is; not for a fault of the back end that comes as a whole page. */
const MOST_LINES = 10;
/** Below it a message above the lower edge would cover the very field that it speaks of. */
const LOW_WINDOW = 600;

/** The bar in which a screen or a drawer says how an action ended. Its owner resets its record in `onHide`. */
export function AtomSnackbar(props: AtomSnackbarProps) {
  const { text = '', failed = false, visible = false, showing, isOnTop = false, actionText, onHide, onDrawn } = props;
  // New props mean that the owner has drawn the bar again; its own redraws keep them. Not a flag that follows
  // `visible`: an older update of it, still waiting, would take the first message of a press away again.
  const [hiddenProps, setHiddenProps] = useState<AtomSnackbarProps | null>(null);
  const isShown = visible && hiddenProps !== props;

  const isFocused = useScreenFocus();
  const [wasFocused, setWasFocused] = useState(isFocused);
  if (wasFocused !== isFocused) {
    setWasFocused(isFocused);
    setHiddenProps(null);
  }
  const title = useContext(LayerTitle);
  useEffect(() => onDrawn?.(isFocused, title), [onDrawn, isFocused, title]);

  const dismiss = () => {
    setHiddenProps(props);
    onHide?.();
  };
  const hide = useEffectEvent(dismiss);
  const periodNow = useEffectEvent(() => (failed ? failureTime(text) : Math.max(SUCCESS_TIME, readingTime(text))));
  // A message that merely replaces another goes with it.
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => hide(), periodNow());
    return () => clearTimeout(timer);
  }, [isShown, showing]);

  const bar = useSnackbarLayer(
    isShown ? (
      <Bar text={text} failed={failed} actionText={actionText} onDismiss={dismiss} />
    ) : null,
    { isBar: true, message: isOnTop && isFocused && isShown ? showing : undefined },
  );
  return bar && <Bars>{bar}</Bars>;
}

/** Where the messages of a screen or drawer lie, one above the other. */
export function Bars({ children, isAtTop = false }: { children: ReactNode; isAtTop?: boolean }) {
  const isKeyboardShown = useKeyboardShown();
  const isLow = useDrawArea().height < LOW_WINDOW;
  const insets = useContext(SafeAreaInsetsContext);
  return (
    <View
      style={[
        styles.bars,
        isAtTop || isLow || isKeyboardShown ? { top: 8 + (insets?.top ?? 0) } : styles.atFoot,
        Platform.OS === 'web' && styles.inColumn,
      ]}
    >
      {children}
    </View>
  );
}

type BarProps = Pick<AtomSnackbarProps, 'text' | 'failed' | 'actionText'> & { onDismiss: () => void };

export function Bar({ text, failed, actionText, onDismiss }: BarProps) {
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
      role="alert"
      aria-live={failed ? 'assertive' : 'polite'}
      // It lies over something that may be wanted.
      onStartShouldSetResponder={() => true}
      onResponderRelease={onDismiss}
      style={[styles.bar, { opacity, borderTopColor: failed ? themeColors.red : themeColors.green }]}
    >
      <AtomText
        text={text}
        numberOfLines={MOST_LINES}
        textAlign="center"
        fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.light, flex: 1 } }}
      />
      <AtomText
        text={actionText}
        marginLeft={16}
        fontProperty={{
          fontTheme: 'headline_4',
          customStyle: { color: themeColors.green, textTransform: 'uppercase' },
        }}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bars: { position: 'absolute', left: 16, right: 16, zIndex: 10, gap: 8, pointerEvents: 'box-none' },
  bar: {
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
