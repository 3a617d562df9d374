/*
 * Lays out captions with their amounts in one wrapping row, spread over the width by automatic
 * margins.
 */
import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';

/**
 * The caption also serves as the React key, so it must be unique within a strip.
 */
export type Figure = { caption: string; amount?: string; color?: string };

/** What a payment leads to: captions over amounts, above the button. Long amounts take a second row. */
export const FigureStrip = ({ figures, ground }: { figures: Figure[]; ground?: string }) => (
  <View style={[styles.strip, ground ? { backgroundColor: ground } : null]}>
    {figures.map(({ caption, amount, color = themeColors.dark }, index) => (
      <View key={caption} style={[styles.figure, index > 0 && styles.next, index === figures.length - 1 && styles.last]}>
        <AtomText text={caption} theme="headline_5" />
        <AtomText
          text={amount}
          fontProperty={{ fontTheme: 'headline_4', customStyle: { color, fontFamily: themeFontFamily.semi_bold } }}
        />
      </View>
    ))}
  </View>
);

/**
 * Each figure but the first pushes itself away from the one before, so two figures stand at the
 * two edges. The last one aligns its lines to the right; a single figure is first and last at
 * once, gets no such margin and stays at the left.
 */
const styles = StyleSheet.create({
  strip: {
    minHeight: 56,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 12,
    rowGap: 4,
    paddingHorizontal: 16,
    paddingVertical: 7,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  figure: { flexShrink: 0 },
  next: { marginLeft: 'auto' },
  last: { alignItems: 'flex-end' },
});
