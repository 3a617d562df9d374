import { Platform, StyleSheet, Text, type Role, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { MAX_GROWTH, textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily, themeFontProperties, type FontTheme } from '@/core/theme';

import { AtomPressable } from './AtomPressable';

export type FontProperty = { fontTheme?: FontTheme; customStyle?: TextStyle };

export type Margins = { marginTop?: number; marginBottom?: number; marginLeft?: number; marginRight?: number };

export const marginsOf = ({ marginTop, marginBottom, marginLeft, marginRight }: Margins): Margins => ({
  marginTop,
  marginBottom,
  marginLeft,
  marginRight,
});

const hasMargins = ({ marginTop, marginBottom, marginLeft, marginRight }: Margins) =>
  marginTop !== undefined || marginBottom !== undefined || marginLeft !== undefined || marginRight !== undefined;

type AtomTextProps = Margins & {
  text?: string | number | false | null;
  fontProperty?: FontProperty;
  theme?: keyof typeof themes;
  customStyles?: StyleProp<TextStyle>;
  underline?: boolean;
  borderColor?: string;
  lineThrough?: boolean;
  ellipsis?: boolean;
  numberOfLines?: number;
  textAlign?: 'left' | 'center' | 'right';
  isRequired?: boolean;
  onPress?: () => void;
  /** What a screen reader shall take the text for, a heading for instance. */
  role?: Role;
  /** How far it may grow with the phone's text size, where it shares a fixed width with others. */
  maxGrowth?: number;
};

// Registered: a browser then sets one name for each of the many texts of a screen, and not a dozen properties.
const themes = StyleSheet.create({
  ...themeFontProperties,
  valid: { color: themeColors.green },
  invalid: { color: themeColors.red },
  disabled: { color: themeColors.gray4 },
  link: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
});

/** The style of a text drawn with `fontProperty`. */
export const fontStyle = (fontProperty?: FontProperty): StyleProp<TextStyle> => [
  styles.face,
  themes[fontProperty?.fontTheme ?? 'default'],
  fontProperty?.customStyle,
];

/** What a row of a list is about: its name, its number, its amount. */
export const ROW_FONT: FontProperty = {
  fontTheme: 'headline_4',
  customStyle: { fontFamily: themeFontFamily.semi_bold },
};

/** What stands out in blue: a link, a choice that is made. */
export const LINK_FONT: FontProperty = {
  fontTheme: 'headline_4',
  customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
};

/** What explains another text, in grey. */
export const NOTE_FONT: FontProperty = { fontTheme: 'headline_5', customStyle: { color: themeColors.gray4 } };

/** A fact among others, a little stronger than running text. */
export const FACT_FONT: FontProperty = { fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.medium } };

/** What fits into its lines is not cut as it grows: it gets one more. */
export const grownLines = (lines?: number) => lines && (textGrowth > 1 ? lines + 1 : lines);

const belongsToText = /^(color|font|line|letter|text|include|vertical|writing|userSelect)/;

/** Margins, widths and the like belong to the pressable around a text, type and colour to the text in it. */
const splitStyle = (style: TextStyle) => {
  const entries = Object.entries(style);
  const pick = (ofText: boolean) =>
    Object.fromEntries(entries.filter(([name]) => belongsToText.test(name) === ofText)) as TextStyle;
  return { box: pick(false) as ViewStyle, text: pick(true) };
};

/** The one text of the application. */
export function AtomText(props: AtomTextProps) {
  const { text, theme, onPress } = props;
  if (text === undefined || text === null || text === false || text === '') return null;

  const style: StyleProp<TextStyle> = [
    hasMargins(props) && marginsOf(props),
    fontStyle(props.fontProperty),
    theme && themes[theme],
    props.customStyles,
    props.underline && styles.underline,
    props.textAlign && { textAlign: props.textAlign },
    props.borderColor !== undefined && { borderColor: props.borderColor },
    theme === 'disabled' && themes.disabled,
    props.lineThrough && styles.lineThrough,
  ];
  const lines = props.ellipsis ? 1 : props.numberOfLines;
  const draw = (textStyle: StyleProp<TextStyle>) => (
    <Text
      role={onPress ? undefined : props.role}
      style={textStyle}
      numberOfLines={props.maxGrowth ? lines : grownLines(lines)}
      maxFontSizeMultiplier={props.maxGrowth ?? MAX_GROWTH}
    >
      {text}
      {props.isRequired && <Text style={styles.required}>*</Text>}
    </Text>
  );
  if (!onPress) return draw(style);

  const { box, text: textStyle } = splitStyle(StyleSheet.flatten(style));
  return (
    <AtomPressable onPress={onPress} style={box}>
      {draw(textStyle)}
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  // Phones set the face too low in its line with the padding that the font file asks for.
  face: Platform.OS === 'android' ? { includeFontPadding: false } : {},
  underline: { borderBottomWidth: 1, borderColor: themeColors.primary },
  lineThrough: { textDecorationLine: 'line-through' },
  required: { color: themeColors.red },
});
