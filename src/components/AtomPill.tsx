/*
 * Draws a short text on a coloured, rounded ground, with the margins taken from the remaining
 * props.
 */
import { StyleSheet, View } from 'react-native';

import { textGrowth } from '@/core/textGrowth';
import { themeColors, themeFontFamily, themeFontSizes } from '@/core/theme';

import { AtomText, marginsOf, type FontProperty, type Margins } from './AtomText';

type Props = Margins & {
  text?: string;
  color?: string;
  radius?: number;
  height?: number;
  fontProperty?: FontProperty;
};

/**
 * A given `fontProperty` replaces this one as a whole; nothing is merged, so it has to bring its
 * own colour and size.
 */
const standardFont: FontProperty = {
  customStyle: {
    color: themeColors.light,
    fontFamily: themeFontFamily.medium,
    fontSize: themeFontSizes.tiny,
    lineHeight: 20,
  },
};

/** A small rounded label for a state such as "Paid". */
export function AtomPill({ text, color = themeColors.primary, radius = 6, height, fontProperty, ...margins }: Props) {
  // `height` is a lower bound that may grow with the text: 24 at a `textGrowth` of 1.5 allows 24
  // to 36. Without it the pill is at least 20 high and has no upper bound.
  return (
    <View
      style={[
        styles.pill,
        { backgroundColor: color, borderRadius: radius },
        height !== undefined && { minHeight: height, maxHeight: height * textGrowth },
        marginsOf(margins),
      ]}
    >
      <AtomText text={text} textAlign="center" fontProperty={fontProperty ?? standardFont} />
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { minHeight: 20, paddingHorizontal: 11, alignItems: 'center', justifyContent: 'center' },
});
