/*
 * Shows what rounding changes on a bill, label on the left and amount on the right. It does not
 * hide itself at zero, so whoever renders it decides when it appears.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR } from '@/core/values';

/** Stands above the bar that saves a bill: the `bottomStrip` of its `MoleculeScreen`. */
export const RoundOffStrip = ({ amount }: { amount: number }) => (
  <View style={styles.strip}>
    <AtomText text={ovStrings.bills.round_off} theme="headline_5" />
    <AtomText
      text={INR(amount)}
      fontProperty={{ fontTheme: 'headline_5', customStyle: { color: themeColors.dark, fontFamily: themeFontFamily.medium } }}
    />
  </View>
);

/**
 * `space-between` pushes the two texts to the edges, and the gap keeps 16 between them when space
 * runs short.
 */
const styles = StyleSheet.create({
  strip: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray2,
  },
});
