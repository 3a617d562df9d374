import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { textGrowth } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';

/** A long word needs it. At larger text sizes a button that has not so much goes below the other. */
const LEAST_WIDTH = textGrowth > 1 ? 108 * textGrowth : undefined;

/** Two buttons of one width at the lower edge of a screen or sheet. */
export const ButtonPair = ({ left, right }: { left: ReactNode; right: ReactNode }) => (
  <View style={styles.bar}>
    <View style={styles.half}>{left}</View>
    <View style={styles.half}>{right}</View>
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: LEAST_WIDTH ? 'wrap' : 'nowrap',
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  half: { flex: 1, minWidth: LEAST_WIDTH },
});
