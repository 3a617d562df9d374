/*
 * Draws a pressable button whose colours, border and height come from a table keyed by its state.
 * The outer component takes the press handler out of the props and passes a ref in its place, so a
 * new handler alone gives the memoized face no changed prop. When pressed, the face reads the ref
 * and calls the handler of that moment. While loading, a spinner takes the place of the content
 * and presses do nothing.
 */
import { memo, type ReactNode, type RefObject } from 'react';
import { ActivityIndicator, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useLatest } from '@/core/hooks/useLatest';
import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomText, marginsOf, type FontProperty, type Margins } from './AtomText';

/**
 * Each key equals its value, since `ButtonState` is made from the keys and callers may pass the
 * values.
 */
export const buttonStates = {
  primary: 'primary',
  secondary: 'secondary',
  tertiary: 'tertiary',
  default: 'default',
  disabled: 'disabled',
  outline: 'outline',
  dotted: 'dotted',
  reject: 'reject',
  approve: 'approve',
  smallPrimary: 'smallPrimary',
  smallOutline: 'smallOutline',
} as const;

export type ButtonState = keyof typeof buttonStates;

/**
 * Margins go to the outer box. With a state other than `default`, a left or right margin also
 * changes how the width is found.
 */
export type AtomButtonProps = Margins & {
  title?: string;
  state?: ButtonState;
  iconName?: ReactNode;
  rightComponent?: ReactNode;
  isLoading?: boolean;
  onPress?: () => void;
  /**
   * Colour of the label. It has no effect in states with a fixed label or when `fontProperty` is
   * given.
   */
  color?: string;
  /**
   * Replaces the label's font as a whole, so the colour and the semi-bold family of the state are
   * lost with it.
   */
  fontProperty?: FontProperty;
  /**
   * Changes the colour alone: a state without a border width, such as `primary`, shows no border
   * from it.
   */
  borderColor?: string;
  /**
   * Applied last, so it wins over the state, the margins and `borderColor`.
   */
  customStyle?: StyleProp<ViewStyle>;
  /** Its name for screen readers, where an icon stands in place of the title. */
  'aria-label'?: string;
};

const { light, primary, green, red, gray2, gray4, dark } = themeColors;

/**
 * `box` is laid over the base style and holds just what differs from it. `labelIsFixed` makes the
 * label ignore the caller's `color`.
 */
type Look = { box: ViewStyle; label: string; spinner: string; labelIsFixed?: boolean };

const bordered = (borderColor: string, borderStyle: 'solid' | 'dashed' = 'solid') => ({
  borderWidth: 1,
  borderColor,
  borderStyle,
});

/**
 * Being a `Record`, it fails to compile when a state is added without a look. Two values steer
 * more than their own style: a `minHeight` here limits the label to one line instead of two, and a
 * label in `light` tells the pressable that it stands on a dark ground.
 */
const looks: Record<ButtonState, Look> = {
  default: { box: { width: '50%' }, label: light, spinner: light },
  primary: { box: {}, label: light, spinner: light },
  secondary: { box: { backgroundColor: light }, label: primary, spinner: dark },
  tertiary: { box: { backgroundColor: green }, label: light, spinner: light },
  disabled: { box: { backgroundColor: gray2 }, label: gray4, spinner: dark, labelIsFixed: true },
  outline: { box: { backgroundColor: light, ...bordered(primary) }, label: primary, spinner: dark },
  dotted: { box: { backgroundColor: light, ...bordered(primary, 'dashed') }, label: primary, spinner: dark },
  reject: { box: { backgroundColor: '#FFEBEE', ...bordered(red) }, label: red, spinner: dark, labelIsFixed: true },
  approve: { box: { backgroundColor: '#E8F5E9', ...bordered(green) }, label: green, spinner: dark, labelIsFixed: true },
  smallPrimary: { box: { minHeight: 40 }, label: light, spinner: light },
  smallOutline: { box: { minHeight: 40, backgroundColor: light, ...bordered(primary) }, label: primary, spinner: dark },
};

/** The standard button: half as wide as its container unless it is given a state. */
export function AtomButton({ onPress, ...look }: AtomButtonProps) {
  const latestPress = useLatest(onPress);
  // Without a handler the face gets undefined instead of a ref, for the ref itself would look like
  // a handler and make the button pressable. Gaining or losing a handler therefore redraws the
  // face.
  return <ButtonFace {...look} latestPress={onPress && latestPress} />;
}

type FaceProps = Omit<AtomButtonProps, 'onPress'> & { latestPress?: RefObject<(() => void) | undefined> };

/** `memo` by measurement: a form makes a new `onPress` with every character typed into it. */
const ButtonFace = memo(function ButtonFace({ title, state = 'default', isLoading, latestPress, color, ...props }: FaceProps) {
  const look = looks[state];
  // A `color` of blue gives a blue label in `outline`, but `reject` keeps its red. An empty or
  // absent `color` falls back to the look.
  const font = props.fontProperty ?? {
    customStyle: { color: (!look.labelIsFixed && color) || look.label, fontFamily: themeFontFamily.semi_bold },
  };
  // Later styles win: base, state, width between margins, margins, border colour, custom style.
  // Loading takes the press away without marking the button as disabled, and it is announced as
  // busy.
  return (
    <AtomPressable
      aria-label={props['aria-label'] || title || undefined}
      aria-busy={isLoading || undefined}
      disabled={state === 'disabled'}
      onPress={latestPress && !isLoading ? () => latestPress.current?.() : undefined}
      onDark={look.label === light}
      style={[
        styles.button,
        look.box,
        state !== 'default' && Boolean(props.marginLeft || props.marginRight) && styles.betweenMargins,
        marginsOf(props),
        props.borderColor !== undefined && { borderColor: props.borderColor },
        props.customStyle,
      ]}
    >
      {isLoading ? (
        <ActivityIndicator aria-label="Loading" size="small" color={look.spinner} />
      ) : (
        <>
          {props.iconName ? <View style={[styles.icon, Boolean(title) && styles.beforeLabel]}>{props.iconName}</View> : null}
          <AtomText
            text={title}
            fontProperty={font}
            textAlign="center"
            numberOfLines={look.box.minHeight ? 1 : 2}
            customStyles={styles.label}
          />
          {props.rightComponent ? <View style={[styles.icon, styles.afterLabel]}>{props.rightComponent}</View> : null}
        </>
      )}
    </AtomPressable>
  );
});

/**
 * The base for all states. `primary` adds nothing to it, and `default` just halves the width.
 */
const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    width: '100%',
    minHeight: 56,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 10,
    backgroundColor: primary,
  },
  // The whole width and margins beside it would reach beyond the container.
  betweenMargins: { width: 'auto', alignSelf: 'stretch' },
  label: { flexShrink: 1, lineHeight: 20 },
  icon: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
  beforeLabel: { marginRight: 8 },
  afterLabel: { marginLeft: 8 },
});
