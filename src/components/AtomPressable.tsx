import { useState, type ReactNode, type Ref } from 'react';
import { Platform, Pressable, StyleSheet, View, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

import { byHand } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { isStrayTap, watchTaps } from '@/platform/doubleTap';

type AtomPressableProps = Omit<PressableProps, 'style' | 'children' | 'onPress'> & {
  ref?: Ref<View>;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  /** Without it, or while `disabled`, presses are swallowed. */
  onPress?: (() => void) | null;
  /** The ground is dark: a press lightens it. */
  onDark?: boolean;
  /** A press shows nothing: for layers that are no control by themselves. */
  isPlain?: boolean;
};

const isBrowser = Platform.OS === 'web';
const TARGET = 44;

type KeyEvent = { key: string; repeat: boolean; target: unknown; currentTarget: unknown; preventDefault(): void };

// The types of `Pressable` know neither prop.
const keyboardProps = (
  role: string,
  onPress: AtomPressableProps['onPress'],
  focusable: boolean,
  isDisabled: boolean,
): object => ({
  // Null keeps even a drawer, which looks for something to give the focus to, away from it.
  tabIndex: !focusable ? null : isDisabled ? -1 : 0,
  // The browser's library lets Space press buttons only; a choice, a tab or a switch would scroll the page instead.
  onKeyDown: (event: KeyEvent) => {
    if (role === 'button' || event.key !== ' ' || event.target !== event.currentTarget) return;
    event.preventDefault();
    if (!event.repeat) onPress?.();
  },
});

/**
 * A phone's ripple keeps to round corners only where the overflow is cut, which would also cut the larger target
 * drawn inside: there the target is enlarged from outside, as far as the style tells the size.
 */
const roundRipple = ({ width, height, minHeight = height }: ViewStyle) => {
  const slop = (size: unknown) => (typeof size === 'number' ? Math.max(0, (TARGET - size) / 2) : 0);
  const [x, y] = [slop(width), slop(minHeight)];
  return { hitSlop: { left: x, right: x, top: y, bottom: y } };
};

const isKeyboardFocus = (target: unknown) =>
  !isBrowser || (target as { matches?: (selector: string) => boolean }).matches?.(':focus-visible') === true;

watchTaps();
let pressCount = 0;

/**
 * The one pressable: it shows the press, shows the focus to keyboard users, and can be hit in a square of 44 points
 * however small it is drawn. Give it an `aria-label` when it holds no text.
 */
export function AtomPressable(props: AtomPressableProps) {
  const { children, style, onPress, onDark, isPlain, disabled, ...others } = props;
  const { focusable: givenFocusable, role = 'button', onFocus, onBlur, ...rest } = others;
  // Not as a default above: the compiler would leave this component out.
  const focusable = givenFocusable ?? !others['aria-hidden'];
  const [isFocused, setIsFocused] = useState(false);
  const isDisabled = Boolean(disabled);
  const press = isDisabled ? undefined : onPress;
  const [pressesBefore] = useState(() => pressCount);
  const pressedColor = onDark ? themeColors.translucentBorder : themeColors.primaryAccent;
  const flatStyle: ViewStyle = StyleSheet.flatten(style) ?? {};
  const { borderRadius } = flatStyle;
  // Its neighbours and the edges of the list would hide a ring around it.
  const isRow = !borderRadius && Boolean(flatStyle.paddingHorizontal || flatStyle.padding);
  const isRound = Platform.OS === 'android' && !isPlain && Boolean(borderRadius);

  return (
    <Pressable
      // In a browser the press of a `disabled` one would fall through to whatever lies below, and the library writes
      // over `aria-disabled`.
      {...(isBrowser ? { accessibilityDisabled: isDisabled || others['aria-disabled'] } : { disabled: !press || undefined })}
      {...(isRound ? roundRipple(flatStyle) : {})}
      {...rest}
      {...(isBrowser ? keyboardProps(role, press, focusable, isDisabled) : { focusable: focusable && !isDisabled })}
      role={role}
      onPress={
        press &&
        ((event) => {
          if (isStrayTap(event, pressesBefore === pressCount)) return;
          pressCount += 1;
          byHand(press);
        })
      }
      android_ripple={press && !isPlain ? { color: pressedColor, foreground: true } : null}
      onFocus={(event) => {
        setIsFocused(isKeyboardFocus(event.target));
        onFocus?.(event);
      }}
      onBlur={(event) => {
        setIsFocused(false);
        onBlur?.(event);
      }}
      style={[
        isBrowser && !press && styles.still,
        style,
        isRound && styles.round,
        isFocused ? styles.focused : styles.unfocused,
        isFocused && isRow && styles.focusedRow,
      ]}
    >
      {({ pressed }) => (
        <>
          {/* Without `collapsable` a phone would leave out a view that draws nothing. */}
          <View collapsable={false} style={styles.target} />
          {children}
          {pressed && press && !isPlain && Platform.OS !== 'android' ? (
            <View style={[styles.pressed, { backgroundColor: pressedColor, borderRadius }]} />
          ) : null}
        </>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  target: {
    position: 'absolute',
    top: '50%',
    left: '50%',
    width: '100%',
    height: '100%',
    minWidth: TARGET,
    minHeight: TARGET,
    transform: [{ translateX: '-50%' }, { translateY: '-50%' }],
  },
  pressed: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, pointerEvents: 'none' },
  focused: { outlineColor: themeColors.secondary, outlineStyle: 'solid', outlineWidth: 2, outlineOffset: 2 },
  focusedRow: { outlineOffset: -2 },
  // Without a style of its own a browser draws its ring as soon as a key is pressed.
  unfocused: { outlineStyle: 'solid', outlineWidth: 0 },
  round: { overflow: 'hidden' },
  still: { cursor: 'auto' },
});
