import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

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
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  half: { flex: 1 },
});
